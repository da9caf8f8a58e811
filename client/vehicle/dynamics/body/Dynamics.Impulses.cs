namespace Zorvik.Vehicle;

/// <summary>Everything that changes a vehicle's motion is an impulse, and acts at once.</summary>
public abstract partial class Dynamics
{
    public void AddImpulse(Vector3 impulse) { }
    public void AddAngularImpulse(Vector3 angularImpulse) { }

    /// <summary>-1 stands for the vehicle's own coefficient; 1 takes away the whole pitch or roll.</summary>
    public void AddAngularImpulse(Vector3 angularImpulse, float antiPitchCoefficient, float antiRollCoefficient) { }
    public void AddImpulseAtAnchor(Vector3 impulse, Vector3 anchor, out Vector3 angularImpulse) => angularImpulse = default;

    public void AddImpulseAtAnchor(Vector3 impulse, Vector3 anchor, out Vector3 angularImpulse, float antiPitchCoefficient, float antiRollCoefficient) =>
        angularImpulse = default;

    public float GetImpulseToVelocityCoefficient(Vector3 impulseAnchor, Vector3 impulseVector, Vector3 velocityOffsetAnchor, Vector3 velocityOffsetVector) => 0f;
    public void ApplyConstraint(JointConstraint constraint, out Vector3 angularImpulse) => angularImpulse = default;
    public void ApplyConstraint(JointConstraint constraint, out Vector3 angularImpulse, float antiPitchCoefficient, float antiRollCoefficient) => angularImpulse = default;

    public void ApplyDampingImpulse(float damping, float deltaTime, float maxValueScale) { }

    public bool TryApplyAnisotropicDampingImpulse(float damping, float deltaTime, Vector3 appliedVelocityAxis, float appliedVelocityDirection,
        Vector3 unappliedVelocityAxis, float unappliedVelocityDirection, float maxValueScale) => false;

    public void ApplyAngularDampingImpulse(float angularDamping, float deltaTime, float maxValueScale) { }

    /// <summary>Damps everything but the turning about one local axis.</summary>
    public void ApplyAngularDampingImpulse(float angularDamping, float deltaTime, Vector3 localAxisFilter, float maxValueScale) { }

    /// <summary>Damps the turning about one local axis.</summary>
    public void ApplyAngularDampingImpulse(float angularDamping, Vector3 localAxis, float deltaTime, float maxValueScale) { }
    public bool TryApplyExtraDampingCoefficientToOneTon(float deltaTime) => false;
}
