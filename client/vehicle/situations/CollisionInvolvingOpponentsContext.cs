/*
 * Reports that it can't be activated without looking at the vehicle at all, and its overrides for
 * the three simulation phases and for ClearVelocity have no effect.
 */
namespace Zorvik.Vehicle;

/// <summary>A vehicle other than the player's touches another one.</summary>
public class CollisionInvolvingOpponentsContext(Dynamics dynamics) : BaseContext(dynamics)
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
