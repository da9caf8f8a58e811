namespace Zorvik.Vehicle;

/// <summary>Damping of the vehicle's motion. Too strong damping stops the motion instead of reversing it.</summary>
public abstract partial class Dynamics
{
    private float _extraDampingCoefficient;

    /// <summary>Damping for a vehicle of one ton, in N s/m. Vehicles with another mass slow down equally.</summary>
    public float ExtraDampingCoefficient
    {
        get => _extraDampingCoefficient;
        set => _extraDampingCoefficient = MathF.Max(0f, value);
    }

    public void ApplyDampingImpulse(float damping, float deltaTime, float maxValueScale)
    {
        float speed = _velocity.Length;
        if (damping == 0f || speed <= Constants.Epsilon)
            return;
        if (damping * deltaTime <= _body.Mass * maxValueScale)
            AddImpulse(-damping * deltaTime * _velocity);
        else
            Velocity = Vector3.Zero;
    }

    /// <summary>
    /// Damps the motion. Can be restricted to one axis, and can exempt another axis. Returns false for a slow vehicle, which isn't damped.
    /// </summary>
    /// <param name="appliedVelocityAxis">Only the motion along this axis is damped. Zero damps all motion.</param>
    /// <param name="appliedVelocityDirection">
    /// 1 applies the restriction only while the vehicle moves in the axis's direction, -1 only while it moves in the opposite direction, 0 always.
    /// </param>
    /// <param name="unappliedVelocityAxis">The motion along this axis isn't damped. Zero exempts nothing.</param>
    /// <param name="unappliedVelocityDirection">
    /// 1 exempts only motion in the axis's direction, -1 only motion in the opposite direction, 0 both.
    /// </param>
    public bool TryApplyAnisotropicDampingImpulse(
        float damping,
        float deltaTime,
        Vector3 appliedVelocityAxis,
        float appliedVelocityDirection,
        Vector3 unappliedVelocityAxis,
        float unappliedVelocityDirection,
        float maxValueScale
    )
    {
        if (IsMovingSlowly)
            return false;
        if (damping == 0f || _velocity.Length <= Constants.Epsilon)
            return true;
        bool isStopped = damping * deltaTime > _body.Mass * maxValueScale;
        Vector3 change = isStopped ? -_velocity : -damping * deltaTime * _velocity;
        if (unappliedVelocityAxis != Vector3.Zero)
        {
            float along = Vector3.Dot(unappliedVelocityAxis, change);
            if (!PointsAlong(along, unappliedVelocityDirection))
                change -= unappliedVelocityAxis * along;
        }
        if (appliedVelocityAxis != Vector3.Zero)
        {
            float along = Vector3.Dot(appliedVelocityAxis, change);
            if (!PointsAlong(along, appliedVelocityDirection))
                change = appliedVelocityAxis * along;
        }
        if (isStopped)
            Velocity += change;
        else
            AddImpulse(change);
        return true;

        // Returns whether the change points in the direction, that is, the vehicle moves the opposite way. Always false for a direction of 0.
        static bool PointsAlong(float value, float direction) => value * direction > 0f;
    }

    public void ApplyAngularDampingImpulse(float angularDamping, float deltaTime, float maxValueScale)
    {
        if (TryGetAngularDamping(angularDamping, deltaTime, maxValueScale, out Vector3 offset))
            AngularVelocity += offset;
    }

    /// <summary>Damps the rotation, except around one local axis.</summary>
    public void ApplyAngularDampingImpulse(float angularDamping, float deltaTime, Vector3 localAxisFilter, float maxValueScale)
    {
        if (!TryGetAngularDamping(angularDamping, deltaTime, maxValueScale, out Vector3 offset))
            return;
        Vector3 filter = GetVector(localAxisFilter);
        AngularVelocity += offset - filter * Vector3.Dot(filter, offset);
    }

    /// <summary>Damps the rotation around one local axis.</summary>
    public void ApplyAngularDampingImpulse(float angularDamping, Vector3 localAxis, float deltaTime, float maxValueScale)
    {
        float speed = Vector3.Dot(GetLocalAngularVelocity(), localAxis);
        if (angularDamping == 0f || MathF.Abs(speed) <= Constants.Epsilon)
            return;
        Vector3 axis = GetVector(localAxis);
        if (MathF.Abs(speed * angularDamping * deltaTime) <= MathF.Abs(speed * Vector3.Dot(_body.InertiaTensor, localAxis) * maxValueScale))
            AddAngularImpulse(-speed * angularDamping * deltaTime * axis);
        else
            AngularVelocity -= axis * Vector3.Dot(axis, _angularVelocity);
    }

    /// <summary>Slows the vehicle, and limits its speed to the allowed range. Returns false for a slow vehicle, which isn't changed.</summary>
    public bool TryApplyExtraDampingCoefficientToOneTon(float deltaTime)
    {
        if (IsMovingSlowly)
            return false;
        Vector3 velocity = GetLocalVelocity();
        float share = MathF.Min(_extraDampingCoefficient * deltaTime, 1000f) * 0.001f;
        velocity.Z = Maths.Clamp(velocity.Z - velocity.Z * share, _minVelocity, _maxVelocity);
        SetLocalVelocity(velocity);
        return true;
    }

    // These methods return the impulse that stops the motion along an axis or around it.

    public float GetMaxDampingImpulse(Vector3 axis) => MathF.Abs(_body.Mass * Vector3.Dot(_velocity, axis));

    public float GetMaxLocalDampingImpulse(Axis localAxis) => MathF.Abs(_body.Mass * GetLocalVelocity(localAxis));

    public float GetMaxLocalDampingImpulse(Vector3 localAxis) => GetMaxDampingImpulse(GetVector(localAxis));

    public float GetMaxLocalAngularDampingImpulse(Axis localAxis) =>
        MathF.Abs(_body.InertiaTensor[(int)localAxis] * GetLocalAngularVelocity(localAxis));

    public float GetMaxLocalAngularDampingImpulse(Vector3 localAxis) =>
        MathF.Abs(Vector3.Dot(_body.InertiaTensor, localAxis) * Vector3.Dot(GetLocalAngularVelocity(), localAxis));

    /// <summary>Computes the change of the angular velocity that damps the whole rotation.</summary>
    private bool TryGetAngularDamping(float angularDamping, float deltaTime, float maxValueScale, out Vector3 offset)
    {
        offset = Vector3.Zero;
        Vector3 turning = GetLocalAngularVelocity();
        float speed = turning.Length;
        if (angularDamping == 0f || speed <= Constants.Epsilon)
            return false;
        offset =
            speed * angularDamping * deltaTime <= MathF.Abs(Vector3.Dot(_body.InertiaTensor, turning) * maxValueScale)
                ? GetAngularVelocityOffset(-angularDamping * deltaTime * _angularVelocity)
                : -_angularVelocity;
        return true;
    }
}
