using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Classifies contacts of the vehicle as ground, wall or opponent, and raises events for them.</summary>
public partial class BaseCollider
{
    /// <summary>Called for new and continuing contacts.</summary>
    public void OnContact(ContactReport collision)
    {
        if (Dynamics.IsMotionInitialized && TryAddCollision(collision))
            TryRaiseFxEvent();
    }

    /// <summary>Returns whether there is an obstacle in this direction, within the tolerance.</summary>
    public bool HasObstacle(Vector3 direction, float dotProductTolerance) =>
        _wallCollisionContext.HasObstacle(direction, dotProductTolerance)
        || _opponentCollisionContext.HasObstacle(direction, dotProductTolerance);

    /// <summary>Raises the events of contacts, and updates which opponents are ignored. Called once per frame.</summary>
    public virtual void Update(float deltaTime)
    {
        // Only physics steps report contacts. In a frame without a step, all contacts would seem to have ended.
        if (Dynamics.IsMotionInitialized && Dynamics.HasStepped)
            TryRaiseFxEvent();
        UpdateIgnoredOpponents(deltaTime);
    }

    /// <summary>Simulates the contacts with ground, walls and opponents. Called once per simulation update.</summary>
    public virtual void Simulate(float deltaTime)
    {
        Simulate(_groundCollisionContext, deltaTime);
        Simulate(_wallCollisionContext, deltaTime);
        Simulate(_opponentCollisionContext, deltaTime);
        if (!IsCollidingWall || Dynamics.IsOnAir || _wallCollisionContext.MaterialData is not { } wall)
            return;
        float damping = wall.GetDampingCoefficientFromCurvatureRadius(Dynamics.RacingLineAnalyzer?.CurvatureRadius ?? float.MaxValue);
        Dynamics.TryApplyAnisotropicDampingImpulse(damping, deltaTime, Vector3.Zero, 0f, Vector3.Up, -1f, 1f);
    }

    private static void Simulate(CollisionContext context, float deltaTime)
    {
        if (context.HasToBeSimulated())
            context.Simulate(deltaTime);
    }

    public bool TryAddCollision(ContactReport collision)
    {
        if (IsFinishedRival(Dynamics))
            return false;
        TrackMeshColliderToMaterial? map = Dynamics.MeshColliderToMaterial;
        if (map is null || collision.Collider is not MeshCollider meshCollider)
            return TryAddOpponentCollision(collision, map?.VehicleMaterialData);

        if (!map.TryGetMaterialDataFromMeshCollider(meshCollider, out TrackMaterialData? material))
            material = map.VehicleMaterialData;
        if (material is null || _collisionValidationEventHandler.All is null)
            return false;
        bool isValid = false;
        _collisionValidationEventHandler.All(this, material, collision, ref isValid);
        return isValid && (material.IsGround ? _groundCollisionContext : _wallCollisionContext).TryAddCollision(collision, material, null);
    }

    /// <summary>Raises the events, walls first. Raises none while the motion is locked.</summary>
    public bool TryRaiseFxEvent()
    {
        if (Dynamics.IsMotionLocked)
            return false;
        bool isRaised = false;
        if (_wallCollisionContext.TryUpdateEventArgsToRaise(out CollisionEventArgs? wall))
        {
            wall!.WallMaterialData = _wallCollisionContext.MaterialData;
            isRaised |= Dynamics.TryRaiseFxEvent(wall, true);
        }
        if (_opponentCollisionContext.TryUpdateEventArgsToRaise(out CollisionEventArgs? opponent))
        {
            opponent!.OpponentMaterialData = _opponentCollisionContext.MaterialData;
            isRaised |= Dynamics.TryRaiseFxEvent(opponent, true);
        }
        if (_groundCollisionContext.TryUpdateEventArgsToRaise(out CollisionEventArgs? ground))
        {
            ground!.GroundMaterialData = _groundCollisionContext.MaterialData;
            isRaised |= Dynamics.TryRaiseFxEvent(ground, true);
        }
        return isRaised;
    }

    private bool TryAddOpponentCollision(ContactReport collision, TrackMaterialData? vehicleMaterial)
    {
        if (Dynamics.IsOpponentCollisionIgnored || !DynamicsManager.Instance.TryGetDynamics(collision.Body, out Dynamics? opponent))
            return false;
        return !opponent.IsOpponentCollisionIgnored
            && !IsFinishedRival(opponent)
            && _opponentCollisionContext.TryAddCollision(collision, vehicleMaterial, opponent);
    }

    /// <summary>Returns whether the vehicle is a rival that has finished the race. Contacts with such vehicles don't count.</summary>
    private static bool IsFinishedRival(Dynamics dynamics) => !dynamics.IsHero && dynamics.IsRaceFinished;
}
