namespace Zorvik.Vehicle;

/// <summary>A vehicle that leans on two wheels.</summary>
public partial class MotorCycleDynamics : Dynamics
{
}
