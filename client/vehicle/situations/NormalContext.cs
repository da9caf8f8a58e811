namespace Zorvik.Vehicle;

/// <summary>On while the vehicle is not in the air: keeps it stable.</summary>
public class NormalContext(Dynamics dynamics) : BaseContext(dynamics)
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
