namespace Zorvik.Vehicle;

/// <summary>Tyre model of an axle: its friction on the road, and the effect of the brakes on its wheels.</summary>
public sealed partial class Axle
{
    private float _maxLateralFriction;
    private float _lateralFrictionScale = 1f;
    private float _lateralFrictionScaleLevel;
    private float _longitudinalFrictionScale = 1f;
    private float _longitudinalFrictionScaleLevel;
    private float _brakingSlipRatioScale = 1f;
    private float _brakingSlipRatioScaleLevel;
    private float _frictionScale = 1f;
    internal AnimationCurve _lateralFrictionCurve = new();
    internal AnimationCurve _longitudinalFrictionCurve = new();
    internal float _startLateralFrictionScale = 1f;
    internal float _endLateralFrictionScale = 1f;
    internal float _startLongitudinalFrictionScale = 1f;
    internal float _endLongitudinalFrictionScale = 1f;
    internal float _startBrakingSlipRatioScale = 1f;
    internal float _endBrakingSlipRatioScale = 1f;

    // The description sets these values. Each scale has a start and an end value; the vehicle's settings choose a value between them.

    /// <summary>Friction over the slip angle in degrees.</summary>
    public AnimationCurve LateralFrictionCurve => _lateralFrictionCurve;
    public float StartLateralFrictionScale => _startLateralFrictionScale;
    public float EndLateralFrictionScale => _endLateralFrictionScale;

    /// <summary>Friction over the slip ratio.</summary>
    public AnimationCurve LongitudinalFrictionCurve => _longitudinalFrictionCurve;
    public float StartLongitudinalFrictionScale => _startLongitudinalFrictionScale;
    public float EndLongitudinalFrictionScale => _endLongitudinalFrictionScale;

    /// <summary>Scale of both frictions over the speed in km/h.</summary>
    internal AnimationCurve _frictionScaleAgainstVelocityInKmphCurve = new();

    /// <summary>Slip ratio of the wheels with the brake fully applied, over the speed in km/h. -1 locks them.</summary>
    internal AnimationCurve _brakingSlipRatioCurve = new();
    internal float _brakingSlipRatioCurveMinVelocityInKmph = 15f;
    public float StartBrakingSlipRatioScale => _startBrakingSlipRatioScale;
    public float EndBrakingSlipRatioScale => _endBrakingSlipRatioScale;

    public float LateralFrictionScale => _lateralFrictionScale;
    public float LongitudinalFrictionScale => _longitudinalFrictionScale;

    /// <summary>Factor of the lateral and the longitudinal friction. Depends on the speed.</summary>
    public float FrictionScale
    {
        get => _frictionScale;
        set => _frictionScale = MathF.Max(0f, value);
    }

    // Levels of the vehicle's settings, from 0 to 1.

    public float LateralFrictionScaleLevel
    {
        set =>
            _lateralFrictionScale = GetScale(value, _startLateralFrictionScale, _endLateralFrictionScale, out _lateralFrictionScaleLevel);
    }

    public float LongitudinalFrictionScaleLevel
    {
        set =>
            _longitudinalFrictionScale = GetScale(
                value,
                _startLongitudinalFrictionScale,
                _endLongitudinalFrictionScale,
                out _longitudinalFrictionScaleLevel
            );
    }

    public float BrakingSlipRatioScaleLevel
    {
        set =>
            _brakingSlipRatioScale = GetScale(
                value,
                _startBrakingSlipRatioScale,
                _endBrakingSlipRatioScale,
                out _brakingSlipRatioScaleLevel
            );
    }

    /// <summary>Maximum lateral impulse of the axle in a step, in N s.</summary>
    public float MaxLateralFrictionImpulse => GetMaxLateralFrictionImpulse(LeftWheel.LoadImpulse + RightWheel.LoadImpulse);

    /// <summary>Returns the maximum lateral impulse of the tyres under a load. Both are in N s.</summary>
    public float GetMaxLateralFrictionImpulse(float loadImpulse) => _maxLateralFriction * _lateralFrictionScale * loadImpulse;

    public override float LateralFriction
    {
        set => base.LateralFriction = LeftWheel.LateralFriction = RightWheel.LateralFriction = value;
    }

    public override float LongitudinalFriction
    {
        set => base.LongitudinalFriction = LeftWheel.LongitudinalFriction = RightWheel.LongitudinalFriction = value;
    }

    public override float OneStepExtraLateralFrictionScale
    {
        set =>
            base.OneStepExtraLateralFrictionScale =
                LeftWheel.OneStepExtraLateralFrictionScale =
                RightWheel.OneStepExtraLateralFrictionScale =
                    value;
    }

    public override float OneStepExtraLongitudinalFrictionScale
    {
        set =>
            base.OneStepExtraLongitudinalFrictionScale =
                LeftWheel.OneStepExtraLongitudinalFrictionScale =
                RightWheel.OneStepExtraLongitudinalFrictionScale =
                    value;
    }

    public override float LateralSlippingCoefficient
    {
        set => base.LateralSlippingCoefficient = LeftWheel.LateralSlippingCoefficient = RightWheel.LateralSlippingCoefficient = value;
    }

    public override float LongitudinalSlippingCoefficient
    {
        set =>
            base.LongitudinalSlippingCoefficient =
                LeftWheel.LongitudinalSlippingCoefficient =
                RightWheel.LongitudinalSlippingCoefficient =
                    value;
    }

    public override float BrakingAcceleration
    {
        set => base.BrakingAcceleration = LeftWheel.BrakingAcceleration = RightWheel.BrakingAcceleration = value;
    }

    public void SetDynamicSettings(DynamicSettings settings)
    {
        LateralFrictionScaleLevel = settings[DynamicSettingsLevelType.LateralFriction];
        LongitudinalFrictionScaleLevel = settings[DynamicSettingsLevelType.LongitudinalFriction];
        BrakingSlipRatioScaleLevel = settings[DynamicSettingsLevelType.Braking];
        RaiseTuningLevels();
    }

    // The next two methods compute the friction from the current slip. The friction of a vehicle that hardly moves is 1.

    public override void UpdateLateralFriction() =>
        LateralFriction = _dynamics.IsMovingVerySlowly
            ? 1f
            : _lateralFrictionCurve.Evaluate(MathF.Abs(SlipAngleInDeg))
                * _lateralFrictionScale
                * _frictionScale
                * (1f + _dynamics.ExtraLateralFriction);

    public override void UpdateLongitudinalFriction() =>
        LongitudinalFriction = _dynamics.IsMovingVerySlowly
            ? 1f
            : _longitudinalFrictionCurve.Evaluate(MathF.Abs(SlipRatio))
                * _longitudinalFrictionScale
                * _frictionScale
                * (1f + _dynamics.ExtraLongitudinalFriction);

    public void SetFrictionScaleFromCurve(float absVelocityInKmph) =>
        FrictionScale = _frictionScaleAgainstVelocityInKmphCurve.Evaluate(absVelocityInKmph);

    public void SetBrakingSlipRatioFromCurve(float absVelocityInKmph) =>
        BrakingSlipRatio = GetBrakingSlipRatioFromCurve(absVelocityInKmph) * _brakingSlipRatioScale;

    /// <summary>Returns the slip ratio with the brake fully applied. At low speed, the ratio gradually approaches -1 (locked wheels).</summary>
    public float GetBrakingSlipRatioFromCurve(float absVelocityInKmph)
    {
        float first = _brakingSlipRatioCurveMinVelocityInKmph;
        return absVelocityInKmph < first
            ? -1f + (_brakingSlipRatioCurve.Evaluate(first) + 1f) * absVelocityInKmph / first
            : _brakingSlipRatioCurve.Evaluate(absVelocityInKmph);
    }

    private static float GetScale(float value, float start, float end, out float level)
    {
        level = Maths.Clamp01(value);
        return Utils.Lerp(start, end, level);
    }
}
