namespace Zorvik.Vehicle;

/// <summary>On while the vehicle slides: helps to steer against it.</summary>
public class DriftContext(Dynamics dynamics) : BaseContext(dynamics)
{
    public override bool IsActivatable() => false;

    public override void ClearVelocity()
    {
    }

    protected override void SimulateActivationState(float deltaTime)
    {
    }

    protected override void SimulateActivatedState(float deltaTime)
    {
    }

    protected override void SimulateDeactivationState(float deltaTime)
    {
    }
}
