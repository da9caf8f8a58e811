using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Disables collisions with other vehicles, the ground or walls.</summary>
public partial class BaseCollider
{
    /// <summary>Collisions stay disabled while the cars overlap at this multiple of their size.</summary>
    private const float SCALE_TO_REACTIVATE_COLLISION = 2f;

    private readonly Dictionary<Dynamics, PreventerCollision> _dynamicsToPreventCollisions = new(ReferenceEqualityComparer.Instance);
    private readonly Queue<PreventerCollision> _preventersFreePool = new();
    private readonly List<Dynamics> _tempList = [];

    private Listeners<Action<bool, BaseCollider, BaseCollider>> _collisionIgnoreStateEventHandler;

    /// <summary>
    /// Raised when collisions with an opponent are disabled or enabled. Arguments: whether they are now disabled, this collider, the opponent's
    /// collider.
    /// </summary>
    public event Action<bool, BaseCollider, BaseCollider> CollisionIgnoreStateEventHandler
    {
        add => _collisionIgnoreStateEventHandler.Add(value);
        remove => _collisionIgnoreStateEventHandler.Remove(value);
    }

    /// <summary>Disables collisions with an opponent from the next frame on.</summary>
    public void AddIgnoreDynamicsCollider(Dynamics opponentDynamics, object preventerObject)
    {
        if (!_dynamicsToPreventCollisions.TryGetValue(opponentDynamics, out PreventerCollision? preventer))
        {
            preventer = GetFreePreventer();
            _dynamicsToPreventCollisions[opponentDynamics] = preventer;
        }
        preventer.AddPreventer(preventerObject);
    }

    /// <summary>
    /// Withdraws an object's request to disable collisions with an opponent. Collisions are enabled again later, when the cars are apart.
    /// </summary>
    public void RemoveIgnoreDynamicsCollider(Dynamics opponentDynamics, object preventerObject)
    {
        if (_dynamicsToPreventCollisions.TryGetValue(opponentDynamics, out PreventerCollision? preventer))
            preventer.RemovePreventer(preventerObject);
    }

    /// <param name="preventerObject">The object that has disabled the collisions. Null matches any.</param>
    public bool IsIgnoringDynamicsCollider(Dynamics opponentDynamics, object? preventerObject) =>
        _dynamicsToPreventCollisions.TryGetValue(opponentDynamics, out PreventerCollision? preventer)
        && (preventerObject is null ? !preventer.IsEmpty() : preventer.Contains(preventerObject));

    /// <summary>Removes all requests to disable collisions with an opponent.</summary>
    public void RemoveDynamics(Dynamics opponentDynamics)
    {
        if (_dynamicsToPreventCollisions.Remove(opponentDynamics, out PreventerCollision? preventer))
            Recycle(preventer);
    }

    /// <summary>Disables or enables collisions with the ground. Returns false without a track.</summary>
    public bool TryIgnoreGroundCollision(bool isGroundCollisionIgnored, IReadOnlyCollection<Collider>? damageablePartColliders)
    {
        if (Dynamics.MeshColliderToMaterial is not { } map)
            return false;
        foreach (Collider collider in _colliders)
            map.IgnoreGroundCollision(collider, isGroundCollisionIgnored);
        foreach (Collider collider in damageablePartColliders ?? [])
            map.IgnoreGroundCollision(collider, isGroundCollisionIgnored);
        return true;
    }

    /// <summary>Disables or enables collisions with walls. Returns false without a track.</summary>
    public bool TryIgnoreWallCollision(bool isWallCollisionIgnored, IReadOnlyCollection<Collider>? damageablePartColliders)
    {
        if (Dynamics.MeshColliderToMaterial is not { } map)
            return false;
        foreach (Collider collider in _colliders)
            map.IgnoreWallCollision(collider, isWallCollisionIgnored);
        foreach (Collider collider in damageablePartColliders ?? [])
            map.IgnoreWallCollision(collider, isWallCollisionIgnored);
        return true;
    }

    private void UpdateIgnoredOpponents(float deltaTime)
    {
        if (_dynamicsToPreventCollisions.Count == 0)
            return;
        float waitingTime = DynamicsManager.Instance.DurationToReactivateGhostCollision;
        _tempList.Clear();
        foreach ((Dynamics opponent, PreventerCollision preventer) in _dynamicsToPreventCollisions)
        {
            preventer.Update(deltaTime);
            bool isWaitOver = preventer.IsEmpty() && preventer.DurationEmpty > waitingTime;
            if (opponent.IsDestroyed || (isWaitOver && CheckCollisionToBeReactivated(opponent)))
            {
                _tempList.Add(opponent);
            }
            else if (!preventer.IsEmpty() && preventer.MustInactiveCollision)
            {
                IgnoreDynamicsCollider(opponent, true);
                preventer.CollisionInactivated();
            }
        }
        foreach (Dynamics opponent in _tempList)
        {
            if (!opponent.IsDestroyed)
                IgnoreDynamicsCollider(opponent, false);
            RemoveDynamics(opponent);
        }
        _tempList.Clear();
    }

    /// <summary>Disables or enables collisions with an opponent. They stay disabled as long as one of the two cars requires it.</summary>
    private void IgnoreDynamicsCollider(Dynamics opponent, bool isOpponentColliderIgnored)
    {
        if (!isOpponentColliderIgnored && opponent.Collider._dynamicsToPreventCollisions.ContainsKey(Dynamics))
            return;
        _collisionIgnoreStateEventHandler.All?.Invoke(isOpponentColliderIgnored, this, opponent.Collider);
        if (Dynamics.Rigidbody is { } body && opponent.Rigidbody is { } other)
            body.IgnoreCollisionsWith(other, isOpponentColliderIgnored);
    }

    private PreventerCollision GetFreePreventer()
    {
        if (_preventersFreePool.TryDequeue(out PreventerCollision? preventer))
            return preventer;
        Logger.LogError(GetType().Name, "Not enough preventer in the pool, an allocation will be done");
        return new PreventerCollision();
    }

    private void Recycle(PreventerCollision preventer)
    {
        preventer.Clear();
        _preventersFreePool.Enqueue(preventer);
    }

    private bool CheckCollisionToBeReactivated(Dynamics opponent)
    {
        Vector3 scale = Vector3.One * SCALE_TO_REACTIVATE_COLLISION;
        return !IsOverlapping(in Dynamics.LocalToWorld, scale, in opponent.LocalToWorld, opponent.Collider, scale, out _, out _);
    }
}
