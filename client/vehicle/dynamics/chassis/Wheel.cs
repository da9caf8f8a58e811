using Zorvik.Serialization;

namespace Zorvik.Vehicle;

/// <summary>A road wheel with its suspension and its contact with the ground.</summary>
public sealed class Wheel(Dynamics dynamics) : Hub(dynamics)
{
    public LiteDynamics? BrokenWheelDynamics => null;
    public RayHit RaycastHit => default;
    public Plane Ground => default;

    public void UpdateGround(float deltaTime, DynamicsSimulationMode mode) { }
    public bool TryBreakJoint() => false;

    public override void UpdateRec(float deltaTime) { }
    public override void PostDeserializeVariablesRec() { }
}
