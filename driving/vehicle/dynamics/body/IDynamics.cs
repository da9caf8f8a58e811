namespace Zorvik.Vehicle;

/// <summary>
/// A body that can be pushed: a vehicle, or a part that has broken off. Anchors are offsets from its centre of mass, in world space.
/// </summary>
public interface IDynamics
{
    /// <summary>Seconds per simulation step.</summary>
    float TimeStep { get; }

    Vector3 Position { get; }

    /// <summary>Recomputes the inertia from the body's shape.</summary>
    void UpdateInertiaTensor();

    void AddImpulseAtAnchor(Vector3 impulse, Vector3 anchor, out Vector3 angularImpulse);
    Vector3 GetVelocityAtAnchor(Vector3 anchor);
    Vector3 GetLocalVector(Vector3 vector);
    Vector3 GetPoint(Vector3 localVector);
    Vector3 GetVector(Vector3 localVector);

    /// <summary>
    /// Returns how much an impulse of 1 at one anchor changes the velocity at another anchor. The impulse acts along the first vector, and the change
    /// is measured along the second.
    /// </summary>
    float GetImpulseToVelocityCoefficient(
        Vector3 impulseAnchor,
        Vector3 impulseVector,
        Vector3 velocityOffsetAnchor,
        Vector3 velocityOffsetVector
    );

    void ApplyConstraint(JointConstraint constraint, out Vector3 angularImpulse);
}
