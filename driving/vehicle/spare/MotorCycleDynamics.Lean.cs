namespace Zorvik.Vehicle;

/// <summary>
/// Lean of a motorcycle, positive to the right. At low speed, the handlebar determines the lean; at high speed, the rider. Angles are in radians.
/// </summary>
public partial class MotorCycleDynamics
{
    /// <summary>Minimum lean for the computation of the lean rate, in radians. With 0, an upright motorcycle would never start to lean.</summary>
    private const float MinLeanForRate = 0.5f;

    /// <summary>In m/s.</summary>
    private const float MinVelocityToSteer = 0.001f;

    // All curves are over the speed in km/h.
    private readonly AnimationCurve _gyroscopicEffectCurve = new(new Keyframe(0f, 15f), new Keyframe(300f, 30f));
    private readonly AnimationCurve _maxLateralLeanVelocityCurve = new(new Keyframe(0f, 4f), new Keyframe(300f, 8f));
    private readonly AnimationCurve _maxRiderLieDownOffsetCurve = AnimationCurve.Constant(0.5f);
    private readonly AnimationCurve _maxRiderSitUpOffsetCurve = AnimationCurve.Constant(0.5f);
    private readonly AnimationCurve _maxLateralLeanAngleCurve = new(new Keyframe(0f, Constants.Pi_4), new Keyframe(300f, Constants.Pi_2));

    private float _velocityInKmphForBlendingCoefficientToZero = 10f;
    private float _velocityInKmphForBlendingCoefficientToOne = 50f;
    private float _gyroscopicEffect = 5f;
    private float _maxLateralLeanVelocity = 2f;
    private float _maxLateralLeanAngle = Constants.Pi_4;
    private float _maxRiderLieDownOffset = 0.5f;
    private float _maxRiderSitUpOffset = 0.5f;
    private Vector3 _riderLocalPosition;
    private float _blendingCoefficient;

    /// <summary>What determines the lean: 0 for the handlebar, 1 for the rider.</summary>
    public float BlendingCoefficient => _blendingCoefficient;

    public float VelocityInKmphForBlendingCoefficientToZero
    {
        get => _velocityInKmphForBlendingCoefficientToZero;
        set => _velocityInKmphForBlendingCoefficientToZero = MathF.Max(0f, value);
    }

    public float VelocityInKmphForBlendingCoefficientToOne
    {
        get => _velocityInKmphForBlendingCoefficientToOne;
        set => _velocityInKmphForBlendingCoefficientToOne = MathF.Max(0f, value);
    }

    public float GyroscopicEffect
    {
        get => _gyroscopicEffect;
        set => _gyroscopicEffect = MathF.Max(0f, value);
    }

    /// <summary>Maximum speed of leaning to the side, in radians per second.</summary>
    public float MaxLateralLeanVelocity
    {
        get => _maxLateralLeanVelocity;
        set => _maxLateralLeanVelocity = MathF.Max(0f, value);
    }

    public float MaxLateralLeanAngle
    {
        get => _maxLateralLeanAngle;
        set => _maxLateralLeanAngle = MathF.Max(0f, value);
    }

    public float MaxRiderLieDownOffset
    {
        get => _maxRiderLieDownOffset;
        set => _maxRiderLieDownOffset = Maths.Clamp01(value);
    }

    public float MaxRiderSitUpOffset
    {
        get => _maxRiderSitUpOffset;
        set => _maxRiderSitUpOffset = Maths.Clamp01(value);
    }

    /// <summary>Requested position of the rider. X: to the side. Z: positive to lie down on the tank, negative to sit up.</summary>
    public Vector3 RiderLocalPosition
    {
        get => _riderLocalPosition;
        set => _riderLocalPosition = value;
    }

    public float RiderLateralPosition
    {
        get => _riderLocalPosition.X;
        set => _riderLocalPosition.X = value;
    }

    public float RiderLongitudinalPosition
    {
        get => _riderLocalPosition.Z;
        set => _riderLocalPosition.Z = value;
    }

    /// <summary>Offset of the rider's body from the seat.</summary>
    public Vector3 RiderLocalOffset { get; set; }

    // The Get methods return the values of the curves for a speed. The Set methods apply them to the motorcycle.

    public float GetGyroscopicEffectFromCurve(float velocityInKmph) => _gyroscopicEffectCurve.Evaluate(velocityInKmph);

    public float GetMaxLateralLeanVelocityFromCurve(float velocityInKmph) => _maxLateralLeanVelocityCurve.Evaluate(velocityInKmph);

    public float GetMaxRiderLieDownOffsetFromCurve(float velocityInKmph) => _maxRiderLieDownOffsetCurve.Evaluate(velocityInKmph);

    public float GetMaxRiderSitUpOffsetFromCurve(float velocityInKmph) => _maxRiderSitUpOffsetCurve.Evaluate(velocityInKmph);

    public float GetMaxLateralLeanAngleFromCurve(float velocityInKmph) => _maxLateralLeanAngleCurve.Evaluate(velocityInKmph);

    public void SetGyroscopicEffectFromCurve(float velocityInKmph) => GyroscopicEffect = GetGyroscopicEffectFromCurve(velocityInKmph);

    public void SetMaxLateralLeanVelocityFromCurve(float velocityInKmph) =>
        MaxLateralLeanVelocity = GetMaxLateralLeanVelocityFromCurve(velocityInKmph);

    public void SetMaxRiderLieDownOffsetFromCurve(float velocityInKmph) =>
        MaxRiderLieDownOffset = GetMaxRiderLieDownOffsetFromCurve(velocityInKmph);

    public void SetMaxRiderSitUpOffsetFromCurve(float velocityInKmph) =>
        MaxRiderSitUpOffset = GetMaxRiderSitUpOffsetFromCurve(velocityInKmph);

    public void SetMaxLateralLeanAngleFromCurve(float velocityInKmph) =>
        MaxLateralLeanAngle = GetMaxLateralLeanAngleFromCurve(velocityInKmph);

    public override float GetCurvatureRadiusFromSteeringAngle(float steeringAngle)
    {
        float tangent = MathF.Tan(steeringAngle);
        return MathF.Abs(tangent) > Constants.Epsilon ? _twoWheelElement.WheelBase / tangent : float.MaxValue;
    }

    public float GetLateralLeanAngleFromSteeringAngle()
    {
        float radius = GetCurvatureRadiusFromSteeringAngle(SteeringControl.Angle) * Constants.G;
        return MathF.Abs(radius) <= Constants.Epsilon
            ? 0f
            : 0.7f * MathF.Atan(LongitudinalVelocity.Square() / radius) - 0.05f * _twoWheelElement.RearWheel.LateralVelocity;
    }

    /// <summary>Returns the radius of the turn that matches the current lean. Positive to the left, `float.MaxValue` for a straight line.</summary>
    public float GetCurvatureRadiusFromLateralLeanAngle()
    {
        float lean = _twoWheelElement.RearWheel.LateralLeanAngle;
        float pull = Constants.G * MathF.Sin(lean);
        return MathF.Abs(pull) > Constants.Epsilon ? -LongitudinalVelocity.Square() * MathF.Cos(lean) / pull : float.MaxValue;
    }

    public float GetNormalAngularVelocityFromLateralLeanAngle()
    {
        float radius = GetCurvatureRadiusFromLateralLeanAngle();
        return radius != float.MaxValue && MathF.Abs(radius) > Constants.Epsilon ? -LongitudinalVelocity / radius : 0f;
    }

    public float GetSteeringAngleFromLateralLeanAngle()
    {
        float radius = GetCurvatureRadiusFromLateralLeanAngle();
        return MathF.Abs(radius) <= Constants.Epsilon
            ? 0f
            : Maths.Clamp(MathF.Atan(_twoWheelElement.WheelBase / radius), -Constants.Pi_4, Constants.Pi_4);
    }

    /// <summary>Turns the handlebar in the direction of the front wheel's movement. Only on the main thread.</summary>
    public void UpdateSteeringPosition()
    {
        Vector3 anchor = GetVector(new Vector3(0f, 0f, _twoWheelElement.FrontWheelLocalPosition));
        Vector3 velocity = GetLocalVector(GetVelocityAtAnchor(anchor));
        SteeringControl.UpdatePositionFromAngle(MathF.Abs(velocity.Z) > MinVelocityToSteer ? MathF.Atan(velocity.X / velocity.Z) : 0f);
    }

    private void SimulateEmpirically()
    {
        float velocityInKmph = MathF.Abs(LongitudinalVelocity) * Constants.MpsToKmph;
        _blendingCoefficient = Utils.ClampedIntervalLerp(
            velocityInKmph,
            _velocityInKmphForBlendingCoefficientToZero,
            _velocityInKmphForBlendingCoefficientToOne,
            0f,
            1f
        );
        SetGyroscopicEffectFromCurve(velocityInKmph);
        SetMaxLateralLeanVelocityFromCurve(velocityInKmph);
        SetMaxRiderLieDownOffsetFromCurve(velocityInKmph);
        SetMaxRiderSitUpOffsetFromCurve(velocityInKmph);
        SetMaxLateralLeanAngleFromCurve(velocityInKmph);
        RiderLateralPosition = SteeringControl.Position;
        UpdateRiderLocalOffset();
        ReviseAngularVelocityEmpirically();
    }

    /// <summary>Updates the rider's posture. The rider lies down to accelerate, and sits up to brake.</summary>
    private void UpdateRiderLocalOffset()
    {
        float position = RiderLongitudinalPosition;
        float share = BrakingControl.Position * _maxRiderSitUpOffset;
        if (position > 0f)
            share = Engine.IsActive ? _maxRiderLieDownOffset : 0f;
        RiderLocalOffset = new Vector3(0f, 0f, position * share);
    }

    private void ReviseAngularVelocityEmpirically()
    {
        float blend = _blendingCoefficient;
        Vector3 normal = GetVector(_twoWheelElement.ContactLocalNormal);
        Vector3 longitudinal = GetVector(_twoWheelElement.ContactLocalLongitudinal);
        Vector3 turn = AngularVelocity;
        if (_gyroscopicEffect > 0f)
        {
            float targetRate = _gyroscopicEffect * GetNormalAngularVelocityFromLateralLeanAngle();
            turn += normal * (blend * (targetRate - Vector3.Dot(turn, normal)));
        }
        float lean = (1f - blend) * GetLateralLeanAngleFromSteeringAngle() + blend * RiderLateralPosition * _maxLateralLeanAngle;
        lean = Maths.Clamp(lean, -_maxLateralLeanAngle, _maxLateralLeanAngle);
        float rate = GetLeanRate(lean, _twoWheelElement.RearWheel.LateralLeanAngle);
        AngularVelocity = turn + longitudinal * (rate - Vector3.Dot(turn, longitudinal));
    }

    /// <summary>Returns how fast the motorcycle should tilt, in radians per second. Unlike the lean, negative to the right.</summary>
    internal float GetLeanRate(float wantedLean, float lean)
    {
        float most = _maxLateralLeanAngle;
        if (most == 0f)
            return 0f;
        float way = (wantedLean - lean) * MathF.Max(MathF.Abs(lean), MinLeanForRate) / most;
        return -Utils.ClampedIntervalLerp(way, -most, most, -_maxLateralLeanVelocity, _maxLateralLeanVelocity);
    }
}
