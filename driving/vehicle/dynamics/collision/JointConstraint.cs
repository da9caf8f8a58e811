namespace Zorvik.Vehicle;

/// <summary>Computes the impulse that changes a body's velocity as required, at one point and in one direction.</summary>
public sealed class JointConstraint(IDynamics firstDynamics, IDynamics? secondDynamics) : IJoint
{
    /// <summary>Minimum response of a body to an impulse. Dividing by a smaller one could overflow.</summary>
    private const float MinResponse = 1e-30f;

    private float _bouncinessCoefficient;
    private float _maxImpulse;
    private IDynamics _firstDynamics = firstDynamics;
    private IDynamics? _secondDynamics = secondDynamics;
    private bool _isValid;
    private Vector3 _firstAnchor;
    private Vector3 _vector;
    private float _distanceOffset;
    private float _velocityOffset;
    private float _impulseNorm;
    private float _impulseErrorNorm;

    public IDynamics FirstDynamics => _firstDynamics;
    public IDynamics? SecondDynamics => _secondDynamics;

    /// <summary>Whether the last computation has found an impulse.</summary>
    public bool IsValid
    {
        get => _isValid;
        set => _isValid = value;
    }

    /// <summary>Offset from the body's centre of mass to the joint, in world space.</summary>
    public Vector3 FirstAnchor
    {
        get => _firstAnchor;
        set => _firstAnchor = value;
    }

    public Vector3 SecondLocalAnchor => Vector3.Zero;

    /// <summary>Bounciness of the contact. At 1, the body bounces back as fast as it arrived.</summary>
    public float BouncinessCoefficient
    {
        get => _bouncinessCoefficient;
        set => _bouncinessCoefficient = MathF.Max(0f, value);
    }

    /// <summary>Direction of the change, as a unit vector.</summary>
    public Vector3 Vector
    {
        get => _vector;
        set => _vector = value;
    }

    /// <summary>Additional distance by which the body must be moved in this step, in metres.</summary>
    public float DistanceOffset
    {
        get => _distanceOffset;
        set => _distanceOffset = value;
    }

    /// <summary>In m/s.</summary>
    public float VelocityOffset
    {
        get => _velocityOffset;
        set => _velocityOffset = value;
    }

    public float MaxImpulse
    {
        get => _maxImpulse;
        set => _maxImpulse = MathF.Max(0f, value);
    }

    public float ImpulseNorm
    {
        get => _impulseNorm;
        set => _impulseNorm = value;
    }

    /// <summary>Strength of the impulse that moves a <see cref="LiteDynamics"/> without changing its velocity. Not used for vehicles.</summary>
    public float ImpulseErrorNorm
    {
        get => _impulseErrorNorm;
        set => _impulseErrorNorm = value;
    }

    public Vector3 Impulse => _vector * _impulseNorm;
    public Vector3 ImpulseError => _vector * _impulseErrorNorm;

    /// <summary>Computes the impulse. Returns false if there is no solution.</summary>
    public bool TryCompute()
    {
        float response = GetResponse(this, this);
        _isValid = MathF.Abs(response) >= MinResponse;
        if (!_isValid)
            return false;
        _impulseNorm = Limit((1f + _bouncinessCoefficient) * _velocityOffset / response);
        _impulseErrorNorm = _distanceOffset / _firstDynamics.TimeStep / response;
        return true;
    }

    /// <summary>
    /// Solves two constraints on the same body together. An exact solution would subtract the terms with `cross` in the determinant and in the second
    /// impulse. They are added here, because the grip of all cars is tuned for this result.
    /// </summary>
    public bool TryCompute(JointConstraint otherConstraint)
    {
        float own = GetResponse(this, this);
        float other = GetResponse(otherConstraint, otherConstraint);
        float cross = GetResponse(otherConstraint, this);
        float determinant = cross * cross + own * other;
        _isValid = otherConstraint._isValid = MathF.Abs(determinant) >= MinResponse;
        if (!_isValid)
            return false;

        float scale = (1f + _bouncinessCoefficient) / determinant;
        float first = _velocityOffset;
        float second = otherConstraint._velocityOffset;
        _impulseNorm = Limit(scale * (other * first - cross * second));
        otherConstraint._impulseNorm = otherConstraint.Limit(scale * (cross * first + own * second));

        scale = 1f / (determinant * _firstDynamics.TimeStep);
        first = _distanceOffset;
        second = otherConstraint._distanceOffset;
        _impulseErrorNorm = scale * (other * first - cross * second);
        otherConstraint._impulseErrorNorm = scale * (cross * first + own * second);
        return true;
    }

    public bool TryApplyImpulse(float deltaTime)
    {
        if (!TryCompute())
            return false;
        _firstDynamics.ApplyConstraint(this, out _);
        return true;
    }

    public void Initialize() { }

    public void Clear() { }

    public void Destroy()
    {
        _firstDynamics = null!;
        _secondDynamics = null;
    }

    private float Limit(float impulse) => Maths.Clamp(impulse, -_maxImpulse, _maxImpulse);

    /// <summary>Returns how much an impulse of 1 at the first constraint changes the velocity at the second.</summary>
    private float GetResponse(JointConstraint pushed, JointConstraint watched) =>
        _firstDynamics.GetImpulseToVelocityCoefficient(pushed._firstAnchor, pushed._vector, watched._firstAnchor, watched._vector);
}
