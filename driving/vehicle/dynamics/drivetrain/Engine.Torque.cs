namespace Zorvik.Vehicle;

/// <summary>Torque of the engine and effects of its settings. The curves are defined for an <see cref="RpmScale"/> of 1.</summary>
public sealed partial class Engine
{
    private float _rpmScale = 1f;
    private float _invRpmScale = 1f;
    private float _rpmLevel;
    private float _lowRpmTorqueCurveScale = 1f;
    private float _lowRpmTorqueCurveScaleLevel;
    private float _highRpmTorqueCurveScale = 1f;
    private float _highRpmTorqueCurveScaleLevel;
    private float _oneStepExtraTorqueScale;
    private float _extraTorqueScale;
    private float _torque;

    /// <summary>The turbo's part of the torque at full throttle, as last computed.</summary>
    private float _turboTorque;

    // Torques in Nm, depending on the revs.
    internal AnimationCurve _starterTorqueCurve = new();
    internal AnimationCurve _noThrottleTorqueCurve = new();
    internal AnimationCurve _torqueCurve = new();
    internal AnimationCurve _lowRpmTorqueCurve = new();
    internal AnimationCurve _highRpmTorqueCurve = new();

    // Factors at the lowest and the highest level of the settings.
    internal float _startLowRpmTorqueCurveScale = 1f;
    internal float _endLowRpmTorqueCurveScale = 1f;
    internal float _startHighRpmTorqueCurveScale = 1f;
    internal float _endHighRpmTorqueCurveScale = 1f;
    internal float _startRpmScale = 1f;
    internal float _endRpmScale = 1f;

    /// <summary>Acceleration of an engine without load, with closed and with open throttle, in rad/s².</summary>
    internal float _deceleration;
    internal float _acceleration;

    internal float DescribedIdleVelocity { get; set; }
    internal float DescribedRedLine { get; set; }
    internal float DescribedMaxVelocity { get; set; }

    /// <summary>Seconds from closed to full throttle, depending on the vehicle's speed in km/h.</summary>
    internal AnimationCurve _pedalPressingTimeCurve = new();

    public float RpmScale => _rpmScale;

    public float RpmLevel
    {
        get => _rpmLevel;
        set
        {
            _rpmLevel = Maths.Clamp01(value);
            _rpmScale = Utils.Lerp(_startRpmScale, _endRpmScale, _rpmLevel);
            _invRpmScale = _rpmScale.GetFiniteInverse();
            HasSettingsOutdated = true;
        }
    }

    public float LowRpmTorqueCurveScaleLevel
    {
        get => _lowRpmTorqueCurveScaleLevel;
        set
        {
            _lowRpmTorqueCurveScaleLevel = Maths.Clamp01(value);
            _lowRpmTorqueCurveScale = Utils.Lerp(_startLowRpmTorqueCurveScale, _endLowRpmTorqueCurveScale, _lowRpmTorqueCurveScaleLevel);
        }
    }

    public float HighRpmTorqueCurveScaleLevel
    {
        get => _highRpmTorqueCurveScaleLevel;
        set
        {
            _highRpmTorqueCurveScaleLevel = Maths.Clamp01(value);
            _highRpmTorqueCurveScale = Utils.Lerp(
                _startHighRpmTorqueCurveScale,
                _endHighRpmTorqueCurveScale,
                _highRpmTorqueCurveScaleLevel
            );
        }
    }

    /// <summary>Increase of the engine's driving torque in the current step, as a fraction. -1 removes this torque completely.</summary>
    public float OneStepExtraTorqueScale
    {
        get => _oneStepExtraTorqueScale;
        set => _oneStepExtraTorqueScale = MathF.Max(-1f, value);
    }

    public float ExtraTorqueScale
    {
        get => _extraTorqueScale;
        set => _extraTorqueScale = MathF.Max(-1f, value);
    }

    public float GetTorque()
    {
        float rpm = Rpm;
        if (_state == EngineState.Starting)
            return GetStarterTorqueFromCurve(rpm);
        float noThrottle = GetNoThrottleTorqueFromCurve(rpm);
        return _state is EngineState.Started or EngineState.Stalling
            ? Maths.Lerp(noThrottle, GetMaxThrottleTorqueFromCurve(rpm), _position)
            : noThrottle;
    }

    public float GetPowerInHp() => _torque * Velocity * Constants.WattToHp;

    public float GetStarterTorqueFromCurve(float rpm) => _starterTorqueCurve.Evaluate(rpm * _invRpmScale);

    /// <summary>Returns the braking torque of the engine, which is never positive.</summary>
    public float GetNoThrottleTorqueFromCurve(float rpm) =>
        rpm >= 0f ? MathF.Min(_noThrottleTorqueCurve.Evaluate(rpm * _invRpmScale), 0f) : 0f;

    public float GetMaxThrottleTorqueFromCurve(float rpm)
    {
        if (!(rpm <= MaxRpm))
            return 0f;
        float describedRpm = rpm * _invRpmScale;
        float torque = MathF.Max(0f, MathF.Max(_torqueCurve.Evaluate(IdleRpm * _invRpmScale), _torqueCurve.Evaluate(describedRpm)));
        float low = _lowRpmTorqueCurve.Evaluate(describedRpm) * _lowRpmTorqueCurveScale;
        float high = _highRpmTorqueCurve.Evaluate(describedRpm) * _highRpmTorqueCurveScale;
        if (HasTurboCompressor)
        {
            high *= MathF.Min(1f, _turboCompressor.PressureCoefficient);
            _turboTorque = high;
        }
        return (torque + low + high) * _gearBox.GetEfficiency() * (1f + _oneStepExtraTorqueScale) * (1f + _extraTorqueScale);
    }

    /// <summary>Returns the throttle position at which the engine neither accelerates nor brakes.</summary>
    public float GetPosition(float rpm)
    {
        float noThrottle = GetNoThrottleTorqueFromCurve(rpm);
        float range = noThrottle - GetMaxThrottleTorqueFromCurve(rpm);
        return range == 0f ? 0f : noThrottle / range;
    }

    public void SetDynamicSettings(DynamicSettings settings)
    {
        RpmLevel = settings[DynamicSettingsLevelType.EngineRpm];
        LowRpmTorqueCurveScaleLevel = settings[DynamicSettingsLevelType.EngineLowRpmTorqueCurve];
        HighRpmTorqueCurveScaleLevel = settings[DynamicSettingsLevelType.EngineHighRpmTorqueCurve];
    }

    public void UpdateLevelingDataRange(LevelingDataRange levelingDataRange)
    {
        // `MaxRpm` already includes the current scale, so it is scaled twice here. Existing ratings are based on these values.
        levelingDataRange.StartEngineMaxRpm = MaxRpm * _startRpmScale;
        levelingDataRange.EndEngineMaxRpm = MaxRpm * _endRpmScale;
        levelingDataRange.EngineMaxTorque = _torqueCurve.GetMaxValue();
        float low = _lowRpmTorqueCurve.GetMaxValue();
        float high = _highRpmTorqueCurve.GetMaxValue();
        levelingDataRange.EngineLowRpmMaxAdditionalTorque = low;
        levelingDataRange.StartEngineLowRpmMaxAdditionalTorque = low * _startLowRpmTorqueCurveScale;
        levelingDataRange.EndEngineLowRpmMaxAdditionalTorque = low * _endLowRpmTorqueCurveScale;
        levelingDataRange.EngineHighRpmMaxAdditionalTorque = high;
        levelingDataRange.StartEngineHighRpmMaxAdditionalTorque = high * _startHighRpmTorqueCurveScale;
        levelingDataRange.EndEngineHighRpmMaxAdditionalTorque = high * _endHighRpmTorqueCurveScale;
    }
}
