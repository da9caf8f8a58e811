using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Settings for releasing the clutch at the start of a race. The times of the zones are in seconds after the start.</summary>
public sealed class StartContextSettings : SingletonDataAsset<StartContextSettings>
{
    [Authored]
    internal float _minZoneEngineRedLineCoefficient = 0.8f;

    [Authored]
    internal float _maxZoneEngineRedLineCoefficient = 1.2f;

    [Authored]
    internal float _timeBeforeDeactivation = 3f;

    [Authored]
    internal float _velocityDeactivation = 50f * Constants.KmphToMps;

    [Authored]
    internal float _successEngineExtraTorqueScale = 0.5f;

    [Authored]
    internal float _successExtraFrictionScale = 0.5f;

    [Authored]
    internal float _failureEngineExtraTorqueScale = -0.5f;

    [Authored]
    internal float _failureExtraFrictionScale = -0.5f;

    [Authored]
    internal float _tooEarlyZoneStartTime = -1f;

    [Authored]
    internal float _perfectZoneStartTime;

    [Authored]
    internal float _lateZoneStartTime = 0.5f;

    [Authored]
    internal float _tooLateZoneStartTime = 1f;

    /// <summary>Lower limit for the engine's revs while the car waits for the start, as a fraction of the red line.</summary>
    public float MinZoneEngineRedLineCoefficient
    {
        get => _minZoneEngineRedLineCoefficient;
        set => _minZoneEngineRedLineCoefficient = Maths.Clamp01(value);
    }

    /// <summary>Upper limit for the engine's revs while the car waits for the start, as a fraction of the red line.</summary>
    public float MaxZoneEngineRedLineCoefficient
    {
        get => _maxZoneEngineRedLineCoefficient;
        set => _maxZoneEngineRedLineCoefficient = MathF.Max(0f, value);
    }

    public float TimeBeforeDeactivation
    {
        get => _timeBeforeDeactivation;
        set => _timeBeforeDeactivation = MathF.Max(0f, value);
    }

    public float VelocityDeactivationInKmph
    {
        get => _velocityDeactivation * Constants.MpsToKmph;
        set => _velocityDeactivation = MathF.Max(0f, value) * Constants.KmphToMps;
    }

    public float SuccessEngineExtraTorqueScale
    {
        get => _successEngineExtraTorqueScale;
        set => _successEngineExtraTorqueScale = MathF.Max(0f, value);
    }

    public float SuccessExtraFrictionScale
    {
        get => _successExtraFrictionScale;
        set => _successExtraFrictionScale = MathF.Max(0f, value);
    }

    public float FailureEngineExtraTorqueScale
    {
        get => _failureEngineExtraTorqueScale;
        set => _failureEngineExtraTorqueScale = Maths.Clamp(value, -1f, 0f);
    }

    public float FailureExtraFrictionScale
    {
        get => _failureExtraFrictionScale;
        set => _failureExtraFrictionScale = Maths.Clamp(value, -1f, 0f);
    }

    /// <summary>The time before which releasing the clutch fails the start.</summary>
    public float TooEarlyZoneStartTime
    {
        get => _tooEarlyZoneStartTime;
        set => _tooEarlyZoneStartTime = MathF.Min(0f, value);
    }

    public float PerfectZoneStartTime
    {
        get => _perfectZoneStartTime;
        set => _perfectZoneStartTime = value;
    }

    /// <summary>The time until which a start is perfect.</summary>
    public float LateZoneStartTime
    {
        get => _lateZoneStartTime;
        set => _lateZoneStartTime = MathF.Max(0f, value);
    }

    /// <summary>
    /// The time after which a start counts as failed. Unlike a start that is too early, it doesn't reduce the car's torque and grip.
    /// </summary>
    public float TooLateZoneStartTime
    {
        get => _tooLateZoneStartTime;
        set => _tooLateZoneStartTime = MathF.Max(0f, value);
    }
}
