using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Collisions of a vehicle. The wheels carry the vehicle, so normally its body doesn't collide with the ground.</summary>
public abstract partial class Dynamics
{
    private const float ObstacleTolerance = 0.2f;

    private TrackMeshColliderToMaterial? _meshColliderToMaterial;

    /// <summary>The surfaces of the track. Null outside of a race.</summary>
    public TrackMeshColliderToMaterial? MeshColliderToMaterial
    {
        get => _meshColliderToMaterial;
        set
        {
            if (_meshColliderToMaterial is not null)
                _meshColliderToMaterial.AddedWallMeshColliderEventHandler -= HandleAddedWallMeshColliderEvent;
            _meshColliderToMaterial = value;
            if (value is null)
                return;
            _collider.TryIgnoreGroundCollision(IsGroundCollisionIgnored, DamageablePartColliders);
            _collider.TryIgnoreWallCollision(IsWallCollisionIgnored, DamageablePartColliders);
            value.AddedWallMeshColliderEventHandler += HandleAddedWallMeshColliderEvent;
        }
    }

    public bool HasCollision
    {
        get => Has(Flag.HasCollision);
        set
        {
            Set(Flag.HasCollision, value);
            HasRigidBodyCollision = value;
        }
    }

    /// <summary>Whether the rigid body collides at all. Doesn't affect broken-off parts.</summary>
    public bool HasRigidBodyCollision
    {
        get => Has(Flag.HasRigidBodyCollision);
        set
        {
            bool state = false;
            if (_rigidbody is not null)
            {
                foreach (Collider collider in _transform!.FindComponentsRecursively<Collider>())
                {
                    if (IsBroken(collider))
                        continue;
                    state = value;
                    if (collider.Enabled == value)
                        continue;
                    collider.Enabled = value;
                    collider.SceneObject.SetActive(true);
                }
                _rigidbody.DetectsCollisions = state;
            }
            Set(Flag.HasRigidBodyCollision, state);
        }
    }

    public float FrictionCoefficient
    {
        get => FirstMaterial?.DynamicFriction ?? 0f;
        set
        {
            foreach (Collider collider in _transform!.FindComponentsRecursively<Collider>())
                if (collider.SharedMaterial is not null)
                {
                    collider.Material.StaticFriction = value;
                    collider.Material.DynamicFriction = value;
                }
        }
    }

    public float BouncinessCoefficient
    {
        get => FirstMaterial?.Bounciness ?? 0f;
        set
        {
            foreach (Collider collider in _transform!.FindComponentsRecursively<Collider>())
                if (collider.SharedMaterial is not null)
                    collider.Material.Bounciness = value;
        }
    }

    private PhysicsMaterial? FirstMaterial => _transform!.FindComponentRecursively<Collider>()?.SharedMaterial;

    protected override void OnContactStart(ContactReport contact) => OnContact(contact);

    protected override void OnContactStay(ContactReport contact) => OnContact(contact);

    public void DisableOpponentCollision() => DynamicsManager.Instance.IgnoreOpponentCollision(this, true);

    public void EnableOpponentCollision() => DynamicsManager.Instance.IgnoreOpponentCollision(this, false);

    public void DisableOpponentCollision(bool isOpponentCollisionDisabled)
    {
        if (Common.IsOnMainThread())
            DynamicsManager.Instance.IgnoreOpponentCollision(this, isOpponentCollisionDisabled);
        else
            PostToMainThread(() => DynamicsManager.Instance.IgnoreOpponentCollision(this, isOpponentCollisionDisabled));
    }

    /// <param name="dynamics">The other vehicle.</param>
    /// <param name="preventer">The object that disables the collisions. Null stands for this vehicle.</param>
    public void DisableCollisionWith(Dynamics? dynamics, object? preventer)
    {
        if (dynamics is null || _collider is null)
            Logger.LogError("Dynamics", "Invalid Dynamics to DisableCollisionWith");
        else
            _collider.AddIgnoreDynamicsCollider(dynamics, preventer ?? this);
    }

    public void EnableCollisionWith(Dynamics? dynamics, object? preventer)
    {
        if (dynamics is null || _collider is null)
            Logger.LogError("Dynamics", "Invalid Dynamics to EnableCollisionWith");
        else
            _collider.RemoveIgnoreDynamicsCollider(dynamics, preventer ?? this);
    }

    public void DisableGroundCollision() => IgnoreGroundCollision(true);

    public void EnableGroundCollision() => IgnoreGroundCollision(false);

    public void DisableGroundCollision(bool isGroundCollisionDisabled)
    {
        if (Common.IsOnMainThread())
            IgnoreGroundCollision(isGroundCollisionDisabled);
        else
            PostToMainThread(() => IgnoreGroundCollision(isGroundCollisionDisabled));
    }

    public void DisableWallCollision() => IgnoreWallCollision(true);

    public void EnableWallCollision() => IgnoreWallCollision(false);

    public void DisableWallCollision(bool isWallCollisionDisabled)
    {
        if (Common.IsOnMainThread())
            IgnoreWallCollision(isWallCollisionDisabled);
        else
            PostToMainThread(() => IgnoreWallCollision(isWallCollisionDisabled));
    }

    /// <summary>
    /// Updates whether contacts block the vehicle's way forwards and backwards. Contacts only count while the vehicle hardly moves.
    /// </summary>
    public void UpdateObstacleStates()
    {
        bool isStanding = IsMovingVerySlowly;
        HasObstacleAhead = isStanding && _collider.HasObstacle(ForwardVector, ObstacleTolerance);
        HasObstacleBehind = isStanding && _collider.HasObstacle(-ForwardVector, ObstacleTolerance);
    }

    private void IgnoreGroundCollision(bool isIgnored)
    {
        IsGroundCollisionIgnored = isIgnored;
        _collider.TryIgnoreGroundCollision(isIgnored, DamageablePartColliders);
    }

    /// <summary>
    /// Disables or enables collisions with walls. While they are disabled, the vehicle's body passes through all walls. Parts that can break off only
    /// pass through walls that are added later.
    /// </summary>
    private void IgnoreWallCollision(bool isIgnored)
    {
        IsWallCollisionIgnored = isIgnored;
        _collider.TryIgnoreWallCollision(isIgnored, isIgnored ? null : DamageablePartColliders);
    }

    /// <summary>
    /// Lets the parts that can break off pass through a new wall while collisions with walls are disabled. The vehicle's body already does.
    /// </summary>
    private void HandleAddedWallMeshColliderEvent(TrackMeshColliderToMaterial sender, MeshCollider wallMeshCollider)
    {
        if (!IsWallCollisionIgnored)
            return;
        foreach (Collider part in DamageablePartColliders ?? [])
            part.IgnoreWall(wallMeshCollider);
    }

    private void OnContact(ContactReport contact)
    {
        lock (_simulationUpdateLocker)
        {
            FinishQueuedUpdate();
            if (!_isDestroyed && IsInstantiated)
                _collider.OnContact(contact);
        }
    }

    /// <summary>Runs an action on the main thread, unless the vehicle is destroyed by then.</summary>
    private void PostToMainThread(Action work) =>
        global::Engine.MainThread.Post(() =>
        {
            if (!_isDestroyed)
                work();
        });
}
