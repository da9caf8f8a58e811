/*
 * Refuses activation by answering false from IsActivatable, whatever state the vehicle is in; its
 * simulation steps and ClearVelocity are empty, so calling them changes nothing.
 */
namespace Zorvik.Vehicle;

/// <summary>The player touches a wall or a vehicle.</summary>
public class CollisionInvolvingHeroContext(Dynamics dynamics) : BaseContext(dynamics)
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
