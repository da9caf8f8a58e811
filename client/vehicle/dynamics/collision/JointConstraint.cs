namespace Zorvik.Vehicle;

/// <summary>
/// A wanted change of velocity along one direction at one point of a body, and the impulse that brings it. It pulls
/// as well as pushes.
/// </summary>
public sealed class JointConstraint(IDynamics firstDynamics, IDynamics? secondDynamics) : IJoint
{
    /// <summary>A body that answers an impulse with less doesn't answer at all. What is divided by it would soon be no number.</summary>
    private const float MinResponse = 1e-30f;

    private float _bouncinessCoefficient;
    private float _maxImpulse;
    private IDynamics _firstDynamics = firstDynamics;
    private IDynamics? _secondDynamics = secondDynamics;
    private bool _isValid;
    private Vector3 _firstAnchor, _vector;
    private float _distanceOffset, _velocityOffset, _impulseNorm, _impulseErrorNorm;

    public IDynamics FirstDynamics => _firstDynamics;
    public IDynamics? SecondDynamics => _secondDynamics;

    /// <summary>Whether the last computation found an impulse.</summary>
    public bool IsValid { get => _isValid; set => _isValid = value; }

    /// <summary>The way from the body's position to the joint, in the world's axes.</summary>
    public Vector3 FirstAnchor { get => _firstAnchor; set => _firstAnchor = value; }
    public Vector3 SecondLocalAnchor => Vector3.Zero;

    /// <summary>1 throws the body back as fast as it came.</summary>
    public float BouncinessCoefficient { get => _bouncinessCoefficient; set => _bouncinessCoefficient = MathF.Max(0f, value); }

    /// <summary>The direction, of unit length.</summary>
    public Vector3 Vector { get => _vector; set => _vector = value; }

    /// <summary>How far the body has to be moved besides, within this step, in metres.</summary>
    public float DistanceOffset { get => _distanceOffset; set => _distanceOffset = value; }

    /// <summary>In m/s.</summary>
    public float VelocityOffset { get => _velocityOffset; set => _velocityOffset = value; }
    public float MaxImpulse { get => _maxImpulse; set => _maxImpulse = MathF.Max(0f, value); }
    public float ImpulseNorm { get => _impulseNorm; set => _impulseNorm = value; }

    /// <summary>Moves a light body without leaving it any speed. Vehicles don't use it.</summary>
    public float ImpulseErrorNorm { get => _impulseErrorNorm; set => _impulseErrorNorm = value; }
    public Vector3 Impulse => _vector * _impulseNorm;
    public Vector3 ImpulseError => _vector * _impulseErrorNorm;

    /// <summary>Computes the impulse. False when none can do it.</summary>
    public bool TryCompute()
    {
        float response = GetResponse(this, this);
        _isValid = MathF.Abs(response) >= MinResponse;
        if (!_isValid) return false;
        _impulseNorm = Limit((1f + _bouncinessCoefficient) * _velocityOffset / response);
        _impulseErrorNorm = _distanceOffset / _firstDynamics.TimeStep / response;
        return true;
    }

    /// <summary>
    /// Solves two constraints on the same body together. The determinant adds where a strict solution subtracts, which makes both impulses
    /// softer; the grip of all cars is tuned with it.
    /// </summary>
    public bool TryCompute(JointConstraint otherConstraint)
    {
        float own = GetResponse(this, this), other = GetResponse(otherConstraint, otherConstraint);
        float cross = GetResponse(otherConstraint, this);
        float determinant = cross * cross + own * other;
        _isValid = otherConstraint._isValid = MathF.Abs(determinant) >= MinResponse;
        if (!_isValid) return false;

        float scale = (1f + _bouncinessCoefficient) / determinant;
        float first = _velocityOffset, second = otherConstraint._velocityOffset;
        _impulseNorm = Limit(scale * (other * first - cross * second));
        otherConstraint._impulseNorm = otherConstraint.Limit(scale * (cross * first + own * second));

        scale = 1f / (determinant * _firstDynamics.TimeStep);
        (first, second) = (_distanceOffset, otherConstraint._distanceOffset);
        _impulseErrorNorm = scale * (other * first - cross * second);
        otherConstraint._impulseErrorNorm = scale * (cross * first + own * second);
        return true;
    }

    public bool TryApplyImpulse(float deltaTime)
    {
        if (!TryCompute()) return false;
        _firstDynamics.ApplyConstraint(this, out _);
        return true;
    }

    public void Initialize()
    {
    }

    public void Clear()
    {
    }

    public void Destroy()
    {
        _firstDynamics = null!;
        _secondDynamics = null;
    }

    private float Limit(float impulse) => Maths.Clamp(impulse, -_maxImpulse, _maxImpulse);

    /// <summary>How much one constraint's impulse of 1 changes the velocity that the other one watches.</summary>
    private float GetResponse(JointConstraint pushed, JointConstraint watched) =>
        _firstDynamics.GetImpulseToVelocityCoefficient(pushed._firstAnchor, pushed._vector, watched._firstAnchor, watched._vector);
}
