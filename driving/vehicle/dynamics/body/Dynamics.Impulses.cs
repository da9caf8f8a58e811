/*
 * Converts impulses into changes of the vehicle's velocity and angular velocity, using the mass
 * and inertia held in _body. An impulse at an anchor is split into a push on the whole body and a
 * turning part, and only the turning part can be weakened by the anti-pitch and anti-roll
 * coefficients. A wanted velocity change at a point takes the reverse path: TryGetImpulse works
 * out the impulse, which is then applied at the same anchor. The Add and Apply methods change the
 * motion that later calls start from, whereas the Get methods leave it untouched.
 */
namespace Zorvik.Vehicle;

/// <summary>Impulses on a vehicle. They act immediately. Anchors are offsets from the centre of mass, in world space.</summary>
public abstract partial class Dynamics
{
    /// <summary>Value that selects the vehicle's own anti-pitch or anti-roll coefficient.</summary>
    private const float OwnCoefficient = -1f;

    /// <summary>
    /// Goes through the property, not the field, so that the rigid body receives the new velocity
    /// too.
    /// </summary>
    public void AddImpulse(Vector3 impulse) => Velocity += _body.GetVelocityOffset(impulse);

    public void AddAngularImpulse(Vector3 angularImpulse) => AngularVelocity += GetAngularVelocityOffset(angularImpulse);

    /// <summary>Adds an angular impulse. The coefficients reduce pitch and roll: 1 removes them, -1 uses the vehicle's own coefficient.</summary>
    public void AddAngularImpulse(Vector3 angularImpulse, float antiPitchCoefficient, float antiRollCoefficient)
    {
        if (antiPitchCoefficient == OwnCoefficient)
            antiPitchCoefficient = _antiPitchCoefficient;
        // Skiing moves the vehicle's own coefficient towards 1: with 0.4 and a skiing coefficient
        // of 0.5, 70 % of the roll is removed. A coefficient passed by the caller ignores skiing.
        if (antiRollCoefficient == OwnCoefficient)
            antiRollCoefficient = Utils.Lerp(_antiRollCoefficient, 1f, SkiingCoefficient);
        // Takes away a share of the part around the right axis: with a coefficient of 0.25, a
        // pitch of 200 becomes 150. Yaw is never reduced. Until a rotation is set, the axes are
        // zero and nothing is removed.
        angularImpulse -= _rightVector * (antiPitchCoefficient * Vector3.Dot(_rightVector, angularImpulse));
        angularImpulse -= _forwardVector * (antiRollCoefficient * Vector3.Dot(_forwardVector, angularImpulse));
        AddAngularImpulse(angularImpulse);
    }

    public void AddImpulseAtAnchor(Vector3 impulse, Vector3 anchor, out Vector3 angularImpulse)
    {
        AddImpulse(impulse);
        // An impulse whose line passes through the centre of mass gives no rotation. An anchor of
        // (0, 0, 2) and an impulse of (10, 0, 0) give (0, 20, 0), a pure yaw.
        angularImpulse = Vector3.Cross(anchor, impulse);
        AddAngularImpulse(angularImpulse);
    }

    /// <param name="angularImpulse">The angular impulse before the reduction of pitch and roll.</param>
    public void AddImpulseAtAnchor(
        Vector3 impulse,
        Vector3 anchor,
        out Vector3 angularImpulse,
        float antiPitchCoefficient,
        float antiRollCoefficient
    )
    {
        AddImpulse(impulse);
        angularImpulse = Vector3.Cross(anchor, impulse);
        AddAngularImpulse(angularImpulse, antiPitchCoefficient, antiRollCoefficient);
    }

    /// <summary>Adds a velocity to one point of the vehicle. The point's velocity in other directions may change, too.</summary>
    public void AddVelocityAtAnchor(Vector3 velocityOffset, Vector3 anchor, out Vector3 impulse, out Vector3 angularImpulse)
    {
        angularImpulse = Vector3.Zero;
        if (TryGetImpulse(velocityOffset, anchor, out impulse))
            AddImpulseAtAnchor(impulse, anchor, out angularImpulse);
    }

    /// <summary>
    /// The impulse is sized as if the rotation weren't reduced, so with non-zero coefficients the
    /// point's velocity can change by a different amount than requested.
    /// </summary>
    public void AddVelocityAtAnchor(
        Vector3 velocityOffset,
        Vector3 anchor,
        float antiPitchCoefficient,
        float antiRollCoefficient,
        out Vector3 impulse,
        out Vector3 angularImpulse
    )
    {
        angularImpulse = Vector3.Zero;
        if (TryGetImpulse(velocityOffset, anchor, out impulse))
            AddImpulseAtAnchor(impulse, anchor, out angularImpulse, antiPitchCoefficient, antiRollCoefficient);
    }

    /// <summary>
    /// Applies the constraint's impulse with its sign unchanged at the first anchor, so the vehicle
    /// has to be the constraint's first body and the impulse must already be computed.
    /// </summary>
    public void ApplyConstraint(JointConstraint constraint, out Vector3 angularImpulse) =>
        AddImpulseAtAnchor(constraint.Impulse, constraint.FirstAnchor, out angularImpulse);

    public void ApplyConstraint(
        JointConstraint constraint,
        out Vector3 angularImpulse,
        float antiPitchCoefficient,
        float antiRollCoefficient
    ) => AddImpulseAtAnchor(constraint.Impulse, constraint.FirstAnchor, out angularImpulse, antiPitchCoefficient, antiRollCoefficient);

    // These methods return how impulses would change the velocity, without applying them.

    public Vector3 GetVelocityOffset(Vector3 impulse) => _body.GetVelocityOffset(impulse);

    public Vector3 GetAngularVelocityOffset(Vector3 angularImpulse) => _body.GetAngularVelocityOffset(angularImpulse);

    public Vector3 GetVelocityOffsetAtPosition(Vector3 impulse, Vector3 velocityOffsetAnchor, Vector3 angularVelocityOffset) =>
        _body.GetVelocityOffsetAtPosition(impulse, velocityOffsetAnchor, angularVelocityOffset);

    /// <summary>
    /// Treats the two impulses separately: turning caused by an off-centre impulse must already be
    /// contained in the angular impulse.
    /// </summary>
    public void GetVelocityOffset(
        Vector3 impulseIn,
        Vector3 angularImpulseIn,
        out Vector3 velocityOffsetOut,
        out Vector3 angularVelocityOffsetOut
    )
    {
        velocityOffsetOut = GetVelocityOffset(impulseIn);
        angularVelocityOffsetOut = GetAngularVelocityOffset(angularImpulseIn);
    }

    public void GetVelocityOffset(
        Vector3 impulseAnchorIn,
        Vector3 impulseIn,
        Vector3 velocityOffsetAnchorIn,
        out Vector3 velocityOffsetOut,
        out Vector3 angularVelocityOffsetOut
    ) =>
        GetVelocityOffset(
            impulseAnchorIn,
            impulseIn,
            Vector3.Zero,
            velocityOffsetAnchorIn,
            out velocityOffsetOut,
            out angularVelocityOffsetOut
        );

    public void GetVelocityOffset(
        Vector3 impulseAnchorIn,
        Vector3 impulseIn,
        Vector3 angularImpulseIn,
        Vector3 velocityOffsetAnchorIn,
        out Vector3 velocityOffsetOut
    ) => GetVelocityOffset(impulseAnchorIn, impulseIn, angularImpulseIn, velocityOffsetAnchorIn, out velocityOffsetOut, out _);

    public void GetVelocityOffset(
        Vector3 impulseAnchorIn,
        Vector3 impulseIn,
        Vector3 angularImpulseIn,
        Vector3 velocityOffsetAnchorIn,
        out Vector3 velocityOffsetOut,
        out Vector3 angularVelocityOffsetOut
    )
    {
        // The rotation has to come first, because the velocity change at the second anchor depends
        // on it.
        angularVelocityOffsetOut = GetAngularVelocityOffset(angularImpulseIn + Vector3.Cross(impulseAnchorIn, impulseIn));
        velocityOffsetOut = GetVelocityOffsetAtPosition(impulseIn, velocityOffsetAnchorIn, angularVelocityOffsetOut);
    }

    public float GetImpulseToVelocityCoefficient(
        Vector3 impulseAnchor,
        Vector3 impulseVector,
        Vector3 velocityOffsetAnchor,
        Vector3 velocityOffsetVector
    ) => _body.GetImpulseToVelocityCoefficient(impulseAnchor, impulseVector, velocityOffsetAnchor, velocityOffsetVector);

    private bool TryGetImpulse(Vector3 velocityOffset, Vector3 anchor, out Vector3 impulse)
    {
        impulse = Vector3.Zero;
        // Very short offsets are rejected before the division by the length; the callers then
        // report zero impulses and leave the motion alone.
        float length = velocityOffset.Length;
        if (length < Constants.Epsilon)
            return false;
        Vector3 direction = velocityOffset / length;
        // The coefficient is the velocity gained at the anchor along the direction per unit of
        // impulse, so dividing by it gives the impulse needed. For 3 m/s and a coefficient of
        // 0.002, that is 1500 N s.
        impulse = direction * (length / GetImpulseToVelocityCoefficient(anchor, direction, anchor, direction));
        return true;
    }
}
