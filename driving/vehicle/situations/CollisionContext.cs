/*
 * Turns contact reports into impact, friction and exit events for one vehicle. TryAddCollision
 * queues the reports, and TryUpdateEventArgsToRaise drains the queue into the current contact
 * points and fills one of two reused event objects from them. The points stay until the next such
 * call or Clear, so HasObstacle can test directions against them. Both lists are changed under one
 * lock, because contacts can arrive while a step runs. The context's state separates the
 * sequences: until it is disabled, further contacts count as friction, and the reset on Disabled
 * makes the next contact an impact again.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>
/// Contacts of a vehicle with the ground, walls or other vehicles. Short interruptions don't end a contact. Contacts are added on the main thread,
/// while steps may run on worker threads.
/// </summary>
public sealed class CollisionContext : BaseContext
{
    /// <summary>How long the context stays active after the last contact, in seconds.</summary>
    private const float TailTime = 0.2f;

    /// <summary>In metres. Contact points with a smaller distance on each axis count as the same point.</summary>
    private const float SamePoint = 1f;

    private readonly Lock _locker = new();

    // New contacts, and the points of the last processed contacts. The capacities avoid allocations during a race.
    private readonly List<ContactReport> _collisions = new(8);
    private readonly List<ContactPoint> _contactPoints = new(16);
    private readonly CollisionEventArgs _impactEventArgs;
    private readonly CollisionEventArgs _frictionEventArgs;

    /// <summary>
    /// Event object that was filled last. Clear leaves it set, so that the exit can still be
    /// reported once the context is disabled.
    /// </summary>
    private CollisionEventArgs? _eventArgsToRaise;
    /// <summary>
    /// Count means that no contact has been processed since the last Clear, which makes the next
    /// one an impact.
    /// </summary>
    private CollisionType _collisionType = CollisionType.Count;
    /// <summary>
    /// Remembers a processed contact until the context is activated, because the contact points may
    /// be gone by the time the state is checked.
    /// </summary>
    private bool _isActivatable;
    private Collider? _thisCollider;
    private TrackMaterialData? _materialData;
    private Dynamics? _opponentDynamics;

    public CollisionContext(Dynamics dynamics)
        : base(dynamics)
    {
        _impactEventArgs = new CollisionEventArgs(dynamics);
        _frictionEventArgs = new CollisionEventArgs(dynamics);
    }

    /// <summary>Material of the ground, wall or vehicle that was touched last.</summary>
    public TrackMaterialData? MaterialData => _materialData;
    public Dynamics? OpponentDynamics => _opponentDynamics;
    public bool HasCollision => _collisions.Count > 0 || _contactPoints.Count > 0;

    /// <summary>Adds a contact. Returns false if it is already queued.</summary>
    public bool TryAddCollision(ContactReport collision, TrackMaterialData? materialData, Dynamics? opponentDynamics)
    {
        lock (_locker)
        {
            // A rejected duplicate leaves the material and the opponent as they are. An accepted
            // contact replaces both, so they belong to the latest one.
            if (_collisions.Contains(collision))
                return false;
            _collisions.Add(collision);
            _materialData = materialData;
            _opponentDynamics = opponentDynamics;
            return true;
        }
    }

    /// <summary>Returns whether a contact blocks movement in the direction.</summary>
    public bool HasObstacle(Vector3 direction, float dotProductTolerance)
    {
        if (_contactPoints.Count == 0)
            return false;
        lock (_locker)
        {
            // For unit vectors, a normal straight against the direction gives -1. A tolerance of
            // 0.3 puts the limit at -0.7, so normals up to about 45 degrees off that line still
            // block the movement.
            for (int i = 0; i < _contactPoints.Count; i++)
                if (Vector3.Dot(_contactPoints[i].Normal, direction) < dotProductTolerance - 1f)
                    return true;
        }
        return false;
    }

    /// <summary>Determines the next event: an impact first, then friction for each further contact, and one exit at the end.</summary>
    public bool TryUpdateEventArgsToRaise(out CollisionEventArgs? eventArgsToRaise)
    {
        // The context may still be disabled when the first contact arrives, so a pending contact
        // is enough to enter here. During the tail time this branch runs without contacts and
        // returns false, but raises no exit.
        if (HasCollision || !IsDisabled)
        {
            bool isTouching = TryUpdateContactPoints();
            if (isTouching)
            {
                // Contacts in steps 1 and 2, none in step 3 and one in step 4 give impact,
                // friction, nothing and friction, as long as the context isn't disabled in the
                // gap.
                bool isFirst = _collisionType == CollisionType.Count;
                _collisionType = isFirst ? CollisionType.Impact : CollisionType.Friction;
                UpdateEventArgsToRaise(isFirst ? _impactEventArgs : _frictionEventArgs, _collisionType);
                _isActivatable = true;
            }
            eventArgsToRaise = _eventArgsToRaise;
            return isTouching;
        }
        // Reached when the context is disabled and no contact is left. An object already marked as
        // Exit yields null, so the exit isn't repeated in later steps.
        eventArgsToRaise = _eventArgsToRaise is null or { CollisionType: CollisionType.Exit } ? null : _eventArgsToRaise;
        if (eventArgsToRaise is null)
            return false;
        eventArgsToRaise.CollisionType = CollisionType.Exit;
        return true;
    }

    public void Clear()
    {
        lock (_locker)
        {
            _collisions.Clear();
            _contactPoints.Clear();
        }
        _isActivatable = false;
        _collisionType = CollisionType.Count;
        _thisCollider = null;
        _opponentDynamics = null;
        _materialData = null;
        _impactEventArgs.Clear();
        _frictionEventArgs.Clear();
    }

    public override void PostDeserializeDescription()
    {
        base.PostDeserializeDescription();
        // Set after the base call, so that these times win over loaded values. Activation has no
        // delay, and the deactivation phase bridges short gaps between contacts.
        ActivationTime = 0f;
        DeactivationTime = TailTime;
    }

    public override void WriteDescriptionFile(TextWriter fileWriter)
    {
        fileWriter.WriteLine("----- Start CollisionContext -----");
        base.WriteDescriptionFile(fileWriter);
        fileWriter.WriteLine("------ End CollisionContext ------");
    }

    public override void Start()
    {
        base.Start();
        Clear();
    }

    public override bool IsActivatable() => (_isActivatable || HasCollision) && base.IsActivatable();

    public override bool IsDeactivatable() => base.IsDeactivatable() && (IsDeactivationForced || !HasCollision);

    public override bool TrySetState(ContextState state)
    {
        // Data may change only after the base class has accepted the new state. A refused change
        // must leave a running contact untouched.
        if (!base.TrySetState(state))
            return false;
        if (state == ContextState.Disabled)
            Clear();
        else if (state == ContextState.Activated)
            _isActivatable = false;
        return true;
    }

    public override void Destroy()
    {
        // Must come before the event objects are destroyed, as Clear still uses them.
        Clear();
        _impactEventArgs.Destroy();
        _frictionEventArgs.Destroy();
        base.Destroy();
    }

    public override void ClearVelocity() { }

    protected override void SimulateActivationState(float deltaTime) { }

    protected override void SimulateActivatedState(float deltaTime) { }

    protected override void SimulateDeactivationState(float deltaTime) { }

    /// <summary>Collects the points of the queued contacts. Returns false if there are none.</summary>
    private bool TryUpdateContactPoints()
    {
        // One lock covers both reading and emptying the queue. A contact added in between would
        // otherwise be cleared without being processed.
        lock (_locker)
        {
            // Emptied even if nothing is queued, so that old points don't keep HasCollision true
            // after the contact has ended.
            _contactPoints.Clear();
            if (_collisions.Count == 0)
                return false;
            foreach (ContactReport collision in _collisions)
            {
                foreach (ref readonly ContactPoint point in collision.Points)
                {
                    // The first point of a cluster stands for it. Of points at x = 0, 0.6 and 1.2
                    // m with equal y and z, the second is dropped and the third kept, as it is
                    // compared with kept points only.
                    if (HasContactAt(point.Position))
                        continue;
                    _contactPoints.Add(point);
                    _thisCollider = point.OwnCollider;
                }
            }
            _collisions.Clear();
            return true;
        }
    }

    private bool HasContactAt(Vector3 position)
    {
        for (int i = 0; i < _contactPoints.Count; i++)
            if (_contactPoints[i].Position.IsEqualTo(position, SamePoint))
                return true;
        return false;
    }

    private void UpdateEventArgsToRaise(CollisionEventArgs data, CollisionType collisionType)
    {
        data.CollisionType = collisionType;
        data.ThisCollider = _thisCollider;
        data.OpponentDynamics = _opponentDynamics;

        ComputeContactData(out Vector3 anchor, out Vector3 normal);
        data.Position = _dynamics.Position + anchor;
        data.Normal = normal;
        data.LocalPosition = _dynamics.GetLocalVector(anchor);
        data.LocalNormal = _dynamics.GetLocalVector(normal);

        Vector3 velocity = _dynamics.GetUncorrectedVelocityAtPosition(data.Position);
        // Against another vehicle the relative velocity counts: two cars that move side by side at
        // the same speed hardly hit each other.
        if (_opponentDynamics is not null)
            velocity -= _opponentDynamics.GetUncorrectedVelocityAtPosition(data.Position);
        float normalVelocity = Vector3.Dot(velocity, normal);
        // Velocity change along the normal per unit of impulse at the anchor. Dividing the closing
        // speed by it gives the impulse: 3 m/s and a coefficient of 0.01 give 300. The check below
        // prevents a division by almost zero.
        float coefficient = MathF.Abs(_dynamics.GetImpulseToVelocityCoefficient(anchor, normal, anchor, normal));
        if (coefficient > Constants.Epsilon)
            data.NormalImpulse = MathF.Abs(normalVelocity) / coefficient;

        // Removing the normal part leaves the sliding part. A velocity of (3, 0, 20) and a normal
        // of (-1, 0, 0) give a normal velocity of -3 and a sliding velocity of (0, 0, 20).
        Vector3 sliding = velocity - normal * normalVelocity;
        float slidingVelocity = sliding.Length;
        data.TangentialVelocityInKmph = slidingVelocity * Constants.MpsToKmph;
        data.Tangent = slidingVelocity > Constants.Epsilon ? sliding / slidingVelocity : Vector3.Zero;
        data.LocalTangent = _dynamics.GetLocalVector(data.Tangent);

        float normalVelocityInKmph = MathF.Abs(normalVelocity) * Constants.MpsToKmph;
        float absVelocityInKmph = _dynamics.Velocity.Length * Constants.MpsToKmph;
        data.NormalVelocityInKmph = normalVelocityInKmph;
        data.AbsVelocityInKmph = absVelocityInKmph;
        // The numerator is relative to the opponent, while the denominator is the vehicle's own
        // speed. The ratio can therefore exceed 1, for example 50 / 10 when a slow car is rammed,
        // and the setter limits it to 1. A standing vehicle gets 0.
        data.SlowdownCoefficient = absVelocityInKmph > 0f ? normalVelocityInKmph / absVelocityInKmph : 0f;
        _eventArgsToRaise = data;
    }

    /// <summary>Computes the average normal of the contact points, and their centre on the vehicle's body.</summary>
    /// <param name="anchor">The centre, relative to the vehicle's position.</param>
    private void ComputeContactData(out Vector3 anchor, out Vector3 normal)
    {
        Vector3 position = Vector3.Zero;
        normal = Vector3.Zero;
        foreach (ContactPoint point in _contactPoints)
        {
            position += point.Position;
            normal += point.Normal;
        }
        // A single point is used as it is. Several normals add up to a longer vector, so their sum
        // is normalised instead of divided by the count.
        if (_contactPoints.Count > 1)
        {
            position /= _contactPoints.Count;
            normal = normal.Normalized;
        }
        // Only the direction from the vehicle to the centre matters here. The collider projects it
        // onto the body in local space, and the result is turned back into world axes, still
        // relative to the vehicle's position.
        Vector3 localDirection = _dynamics.GetLocalVector((position - _dynamics.Position).Normalized);
        anchor = _dynamics.GetVector(_dynamics.Collider.GetLocalProjectionPosition(localDirection));
    }
}
