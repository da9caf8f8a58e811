/*
 * Impulses change the velocities at once, through the mass and inertia held in _body, while the
 * position and rotation only follow when Simulate integrates them. ApplyConstraint splits a solved
 * constraint: its impulse goes to the real velocities and its error part to a second pair.
 * Simulate moves the body by the sum of both pairs and then zeroes the error pair. The offset and
 * coefficient methods only predict a change and leave the state as it is.
 */
namespace Zorvik.Vehicle;

/// <summary>Impulses on a part that has broken off. Error impulses move the part in the current step, but don't change its velocity.</summary>
public sealed partial class LiteDynamics
{
    public Vector3 Velocity { get; set; }
    public Vector3 AngularVelocity { get; set; }
    /// <summary>
    /// Must be added to before Simulate moves the body, because it is zeroed right after that.
    /// </summary>
    public Vector3 VelocityError { get; set; }
    public Vector3 AngularVelocityError { get; set; }

    public void AddImpulse(Vector3 impulse) => Velocity += _body.GetVelocityOffset(impulse);

    public void AddAngularImpulse(Vector3 angularImpulse) => AngularVelocity += GetAngularVelocityOffset(angularImpulse);

    public void AddImpulseAtAnchor(Vector3 impulse, Vector3 anchor, out Vector3 angularImpulse)
    {
        AddImpulse(impulse);
        // The anchor is the lever arm and comes first; swapping the two would reverse the turn.
        // Anchor (1, 0, 0) and impulse (0, 2, 0) give (0, 0, 2).
        angularImpulse = Vector3.Cross(anchor, impulse);
        AddAngularImpulse(angularImpulse);
    }

    public void AddImpulseError(Vector3 impulseError) => VelocityError += _body.GetVelocityOffset(impulseError);

    public void AddAngularImpulseError(Vector3 angularImpulseError) =>
        AngularVelocityError += GetAngularVelocityOffset(angularImpulseError);

    public void AddImpulseErrorAtAnchor(Vector3 impulseError, Vector3 anchor)
    {
        AddImpulseError(impulseError);
        AddAngularImpulseError(Vector3.Cross(anchor, impulseError));
    }

    public void ApplyConstraint(JointConstraint constraint, out Vector3 angularImpulse)
    {
        AddImpulseAtAnchor(constraint.Impulse, constraint.FirstAnchor, out angularImpulse);
        AddImpulseErrorAtAnchor(constraint.ImpulseError, constraint.FirstAnchor);
    }

    /// <summary>
    /// A turn of (0, 0, 2) adds (0, 2, 0) at anchor (1, 0, 0).
    /// </summary>
    public Vector3 GetVelocityAtAnchor(Vector3 anchor) => Velocity + Vector3.Cross(AngularVelocity, anchor);

    public Vector3 GetVelocityOffset(Vector3 impulse) => _body.GetVelocityOffset(impulse);

    public Vector3 GetAngularVelocityOffset(Vector3 angularImpulse) => _body.GetAngularVelocityOffset(angularImpulse);

    public Vector3 GetVelocityOffsetAtPosition(Vector3 impulse, Vector3 velocityOffsetAnchor, Vector3 angularVelocityOffset) =>
        _body.GetVelocityOffsetAtPosition(impulse, velocityOffsetAnchor, angularVelocityOffset);

    public void GetVelocityOffset(
        Vector3 impulseAnchorIn,
        Vector3 impulseIn,
        Vector3 velocityOffsetAnchorIn,
        out Vector3 velocityOffsetOut,
        out Vector3 angularVelocityOffsetOut
    )
    {
        // The turn comes first, because the velocity change at the other anchor includes its
        // share.
        angularVelocityOffsetOut = GetAngularVelocityOffset(Vector3.Cross(impulseAnchorIn, impulseIn));
        velocityOffsetOut = GetVelocityOffsetAtPosition(impulseIn, velocityOffsetAnchorIn, angularVelocityOffsetOut);
    }

    public float GetImpulseToVelocityCoefficient(
        Vector3 impulseAnchor,
        Vector3 impulseVector,
        Vector3 velocityOffsetAnchor,
        Vector3 velocityOffsetVector
    ) => _body.GetImpulseToVelocityCoefficient(impulseAnchor, impulseVector, velocityOffsetAnchor, velocityOffsetVector);
}
