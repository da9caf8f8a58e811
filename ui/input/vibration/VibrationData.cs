namespace Zorvik.Inputs;

/// <summary>A vibration effect.</summary>
public abstract class VibrationData : DataAsset
{
    /// <summary>Priority of the effect. A motor plays only the vibration with the highest priority.</summary>
    [Authored]
    internal float _priority = 1f;

    [Authored]
    internal bool _isLoop;

    public float Priority => _priority;
    public bool IsLoop => _isLoop;

    /// <summary>Loads data that isn't stored in the asset.</summary>
    public virtual void Load() { }
}

/// <summary>A constant vibration.</summary>
public sealed class TimeVibrationData : VibrationData
{
    /// <summary>In seconds.</summary>
    [Authored]
    internal float _duration = 0.5f;

    // Amplitudes range from 0 to 1. Frequencies are in Hz, but gamepads ignore them.
    [Authored]
    internal float _amplitudeLow = 0.5f;

    [Authored]
    internal float _frequencyLow = 0.5f;

    [Authored]
    internal float _amplitudeHigh = 0.5f;

    [Authored]
    internal float _frequencyHigh = 0.5f;

    public float Duration => _duration;
    public float AmplitudeLow => _amplitudeLow;
    public float FrequencyLow => _frequencyLow;
    public float AmplitudeHigh => _amplitudeHigh;
    public float FrequencyHigh => _frequencyHigh;
}
