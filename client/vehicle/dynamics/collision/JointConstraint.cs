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

    public IDynamics FirstDynamics { get; private set; } = firstDynamics;
    public IDynamics? SecondDynamics { get; private set; } = secondDynamics;

    /// <summary>Whether the last computation found an impulse.</summary>
    public bool IsValid { get; set; }

    /// <summary>From the body's position, in the world's axes.</summary>
    public Vector3 FirstAnchor { get; set; }
    public Vector3 SecondLocalAnchor => Vector3.Zero;

    /// <summary>1 throws the body back as fast as it came.</summary>
    public float BouncinessCoefficient { get => _bouncinessCoefficient; set => _bouncinessCoefficient = MathF.Max(0f, value); }

    /// <summary>The direction, of unit length.</summary>
    public Vector3 Vector { get; set; }

    /// <summary>In metres: how far the body has to be moved besides, within this step.</summary>
    public float DistanceOffset { get; set; }

    /// <summary>In m/s.</summary>
    public float VelocityOffset { get; set; }
    public float MaxImpulse { get => _maxImpulse; set => _maxImpulse = MathF.Max(0f, value); }
    public float ImpulseNorm { get; set; }

    /// <summary>Moves a light body without leaving it any speed. Vehicles don't use it.</summary>
    public float ImpulseErrorNorm { get; set; }
    public Vector3 Impulse => Vector * ImpulseNorm;
    public Vector3 ImpulseError => Vector * ImpulseErrorNorm;

    /// <summary>False when no impulse can do it.</summary>
    public bool TryCompute()
    {
        float response = GetResponse(this, this);
        IsValid = MathF.Abs(response) >= MinResponse;
        if (!IsValid) return false;
        ImpulseNorm = Limit((1f + _bouncinessCoefficient) * VelocityOffset / response);
        ImpulseErrorNorm = DistanceOffset / FirstDynamics.TimeStep / response;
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
        IsValid = otherConstraint.IsValid = MathF.Abs(determinant) >= MinResponse;
        if (!IsValid) return false;

        float scale = (1f + _bouncinessCoefficient) / determinant;
        float first = VelocityOffset, second = otherConstraint.VelocityOffset;
        ImpulseNorm = Limit(scale * (other * first - cross * second));
        otherConstraint.ImpulseNorm = otherConstraint.Limit(scale * (cross * first + own * second));

        scale = 1f / (determinant * FirstDynamics.TimeStep);
        (first, second) = (DistanceOffset, otherConstraint.DistanceOffset);
        ImpulseErrorNorm = scale * (other * first - cross * second);
        otherConstraint.ImpulseErrorNorm = scale * (cross * first + own * second);
        return true;
    }

    public bool TryApplyImpulse(float deltaTime)
    {
        if (!TryCompute()) return false;
        FirstDynamics.ApplyConstraint(this, out _);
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
        FirstDynamics = null!;
        SecondDynamics = null;
    }

    private float Limit(float impulse) => Maths.Clamp(impulse, -_maxImpulse, _maxImpulse);

    /// <summary>What one constraint's impulse of 1 does to the velocity that the other one watches.</summary>
    private float GetResponse(JointConstraint pushed, JointConstraint watched) =>
        FirstDynamics.GetImpulseToVelocityCoefficient(pushed.FirstAnchor, pushed.Vector, watched.FirstAnchor, watched.Vector);
}
