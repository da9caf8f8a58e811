/*
 * Gives a fixed false when asked whether it can be activated, and does no work in its simulation
 * phases or in ClearVelocity, so none moves the player.
 */
namespace Zorvik.Vehicle;

/// <summary>On while the player runs beside the road.</summary>
public class RoadSideContext(Dynamics dynamics) : BaseContext(dynamics)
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
