/*
 * Computes the engine's torque from its revs, throttle and tuning. The curves are described for an
 * engine without rev tuning, so revs are multiplied by the inverse rev scale before a curve is
 * read. GetTorque picks the curves by engine state and blends between braking and full-throttle
 * torque; GetPosition turns that blend around to find the balancing throttle. The three levels,
 * each from 0 to 1, are set through SetDynamicSettings and turned into factors in their setters,
 * which the torque methods then use.
 */
namespace Zorvik.Vehicle;

/// <summary>What the engine gives, and how it is tuned. The curves stand against the revs of an engine that isn't.</summary>
public sealed partial class Engine
{
    /// <summary>
    /// The scale and its inverse are a pair, both renewed in the setter of RpmLevel. Changing one
    /// alone would make curve lookups disagree with the reported scale.
    /// </summary>
    private float _rpmScale = 1f, _invRpmScale = 1f, _rpmLevel;
    private float _lowRpmTorqueCurveScale = 1f, _lowRpmTorqueCurveScaleLevel;
    private float _highRpmTorqueCurveScale = 1f, _highRpmTorqueCurveScaleLevel;
    private float _oneStepExtraTorqueScale, _extraTorqueScale;
    private float _torque;

    /// <summary>The turbo's share of the last torque.</summary>
    private float _turboTorque;

    // In Nm.
    internal AnimationCurve StarterTorqueCurve { get; set; } = new();
    internal AnimationCurve NoThrottleTorqueCurve { get; set; } = new();
    internal AnimationCurve TorqueCurve { get; set; } = new();
    internal AnimationCurve LowRpmTorqueCurve { get; set; } = new();
    internal AnimationCurve HighRpmTorqueCurve { get; set; } = new();

    // Factors at the lowest and at the highest tuning level.
    internal float StartLowRpmTorqueCurveScale { get; set; } = 1f;
    internal float EndLowRpmTorqueCurveScale { get; set; } = 1f;
    internal float StartHighRpmTorqueCurveScale { get; set; } = 1f;
    internal float EndHighRpmTorqueCurveScale { get; set; } = 1f;
    internal float StartRpmScale { get; set; } = 1f;
    internal float EndRpmScale { get; set; } = 1f;

    /// <summary>How an engine that nothing holds changes its velocity without and with full throttle, in rad/s².</summary>
    internal float Deceleration { get; set; }
    internal float Acceleration { get; set; }

    internal float DescribedIdleVelocity { get; set; }
    internal float DescribedRedLine { get; set; }
    internal float DescribedMaxVelocity { get; set; }

    /// <summary>Seconds from no throttle to full, against the vehicle's speed in km/h.</summary>
    internal AnimationCurve PedalPressingTimeCurve { get; set; } = new();

    public float RpmScale => _rpmScale;

    public float RpmLevel
    {
        get => _rpmLevel;
        set
        {
            // Clamped first, so the scale stays between its start and end. With 1 and 1.2 as ends,
            // level 0.5 gives 1.1, and a level of 3 counts as 1 and gives 1.2.
            _rpmLevel = Maths.Clamp01(value);
            _rpmScale = Utils.Lerp(StartRpmScale, EndRpmScale, _rpmLevel);
            _invRpmScale = _rpmScale.GetFiniteInverse();
            // Revs depend on this scale, so the settings are flagged as outdated. The setters of
            // the two torque levels do not raise the flag.
            HasSettingsOutdated = true;
        }
    }

    public float LowRpmTorqueCurveScaleLevel
    {
        get => _lowRpmTorqueCurveScaleLevel;
        set
        {
            _lowRpmTorqueCurveScaleLevel = Maths.Clamp01(value);
            // The ends are read now, not on each use: if they change later, this factor stays
            // until the level is set again.
            _lowRpmTorqueCurveScale = Utils.Lerp(StartLowRpmTorqueCurveScale, EndLowRpmTorqueCurveScale, _lowRpmTorqueCurveScaleLevel);
        }
    }

    public float HighRpmTorqueCurveScaleLevel
    {
        get => _highRpmTorqueCurveScaleLevel;
        set
        {
            _highRpmTorqueCurveScaleLevel = Maths.Clamp01(value);
            _highRpmTorqueCurveScale = Utils.Lerp(StartHighRpmTorqueCurveScale, EndHighRpmTorqueCurveScale, _highRpmTorqueCurveScaleLevel);
        }
    }

    /// <summary>More torque, as a share; -1 takes all of it. The first is for one step only.</summary>
    public float OneStepExtraTorqueScale { get => _oneStepExtraTorqueScale; set => _oneStepExtraTorqueScale = MathF.Max(-1f, value); }
    /// <summary>
    /// The floor of -1 keeps the factor 1 + scale from going below zero, so a penalty can remove
    /// the full-throttle torque but not turn it around.
    /// </summary>
    public float ExtraTorqueScale { get => _extraTorqueScale; set => _extraTorqueScale = MathF.Max(-1f, value); }

    public float GetTorque()
    {
        float rpm = Rpm;
        // The starter has its own curve, and the throttle plays no part while it turns the engine.
        if (_state == EngineState.Starting) return GetStarterTorqueFromCurve(rpm);
        float noThrottle = GetNoThrottleTorqueFromCurve(rpm);
        // With -40 Nm at no throttle, 200 Nm at full and a throttle of 0.25, the result is 20 Nm.
        // A limited or stopped engine gets the braking torque alone, whatever the throttle.
        return _state is EngineState.Started or EngineState.Stalling
            ? Maths.Lerp(noThrottle, GetMaxThrottleTorqueFromCurve(rpm), _position)
            : noThrottle;
    }

    /// <summary>
    /// Nm times rad/s gives watts: 200 Nm at 300 rad/s are 60000 W before the conversion. It uses
    /// the stored torque and does not compute a new one.
    /// </summary>
    public float GetPowerInHp() => _torque * Velocity * Constants.WattToHp;

    public float GetStarterTorqueFromCurve(float rpm) => StarterTorqueCurve.Evaluate(rpm * _invRpmScale);

    /// <summary>The engine brakes; it never pushes.</summary>
    public float GetNoThrottleTorqueFromCurve(float rpm) =>
        rpm >= 0f ? MathF.Min(NoThrottleTorqueCurve.Evaluate(rpm * _invRpmScale), 0f) : 0f;

    public float GetMaxThrottleTorqueFromCurve(float rpm)
    {
        // Written as a negated comparison so that NaN ends here too, along with revs above the
        // maximum.
        if (!(rpm <= MaxRpm)) return 0f;
        float describedRpm = rpm * _invRpmScale;
        // The main curve counts for no less than its value at idle, nor less than zero. If it
        // gives 120 Nm at idle and 80 at the present revs, 120 is used.
        float torque = MathF.Max(0f, MathF.Max(TorqueCurve.Evaluate(IdleRpm * _invRpmScale), TorqueCurve.Evaluate(describedRpm)));
        float low = LowRpmTorqueCurve.Evaluate(describedRpm) * _lowRpmTorqueCurveScale;
        float high = HighRpmTorqueCurve.Evaluate(describedRpm) * _highRpmTorqueCurveScale;
        // Only the high-rev part waits for the turbo; pressure beyond 1 adds nothing. The stored
        // share is taken before efficiency and extra torque, and each call overwrites it,
        // including one made through GetPosition.
        if (HasTurboCompressor) _turboTorque = high *= MathF.Min(1f, _turboCompressor.PressureCoefficient);
        // The two extras multiply instead of adding up: 0.2 and 0.1 give a factor of 1.32, not
        // 1.3.
        return (torque + low + high) * _gearBox.GetEfficiency() * (1f + _oneStepExtraTorqueScale) * (1f + _extraTorqueScale);
    }

    /// <summary>The throttle at which the engine neither pushes nor brakes.</summary>
    public float GetPosition(float rpm)
    {
        // Solves the blend in GetTorque for zero: with -40 Nm braking and 200 Nm at full throttle,
        // -40 / -240 gives about 0.17.
        float noThrottle = GetNoThrottleTorqueFromCurve(rpm), range = noThrottle - GetMaxThrottleTorqueFromCurve(rpm);
        // Equal torques would mean a division by zero, so they give 0. Above the maximum revs full
        // throttle yields 0 Nm, and the answer is 1 wherever the engine brakes.
        return range == 0f ? 0f : noThrottle / range;
    }

    public void SetDynamicSettings(DynamicSettings settings)
    {
        // Goes through the properties, not the fields, so that each level is clamped and its
        // factor renewed.
        RpmLevel = settings[DynamicSettingsLevelType.EngineRpm];
        LowRpmTorqueCurveScaleLevel = settings[DynamicSettingsLevelType.EngineLowRpmTorqueCurve];
        HighRpmTorqueCurveScaleLevel = settings[DynamicSettingsLevelType.EngineHighRpmTorqueCurve];
    }

    public void UpdateLevelingDataRange(LevelingDataRange levelingDataRange)
    {
        // The highest revs hold the present scale already. Ratings were made that way, so it stays.
        levelingDataRange.StartEngineMaxRpm = MaxRpm * StartRpmScale;
        levelingDataRange.EndEngineMaxRpm = MaxRpm * EndRpmScale;
        levelingDataRange.EngineMaxTorque = TorqueCurve.GetMaxValue();
        // Peaks of the curves, before any tuning factor. A low-rev peak of 50 Nm with factors 1
        // and 1.5 is reported as 50, 50 and 75.
        float low = LowRpmTorqueCurve.GetMaxValue(), high = HighRpmTorqueCurve.GetMaxValue();
        levelingDataRange.EngineLowRpmMaxAdditionalTorque = low;
        levelingDataRange.StartEngineLowRpmMaxAdditionalTorque = low * StartLowRpmTorqueCurveScale;
        levelingDataRange.EndEngineLowRpmMaxAdditionalTorque = low * EndLowRpmTorqueCurveScale;
        levelingDataRange.EngineHighRpmMaxAdditionalTorque = high;
        levelingDataRange.StartEngineHighRpmMaxAdditionalTorque = high * StartHighRpmTorqueCurveScale;
        levelingDataRange.EndEngineHighRpmMaxAdditionalTorque = high * EndHighRpmTorqueCurveScale;
    }
}
