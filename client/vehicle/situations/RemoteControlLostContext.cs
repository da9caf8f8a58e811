/*
 * Turns down activation with a constant false, so no vehicle state is consulted; the simulation
 * overrides and ClearVelocity return at once and leave the vehicle untouched.
 */
namespace Zorvik.Vehicle;

/// <summary>A vehicle of another player whose messages stay away.</summary>
public class RemoteControlLostContext(Dynamics dynamics) : BaseContext(dynamics)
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
