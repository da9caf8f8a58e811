namespace Zorvik.Inputs;

/// <summary>One way in which a device shakes.</summary>
public abstract class VibrationData : DataAsset
{
    /// <summary>A motor plays the highest only.</summary>
    [Authored] internal float _priority = 1f;
    [Authored] internal bool _isLoop;

    public float Priority => _priority;
    public bool IsLoop => _isLoop;

    /// <summary>Fetches what isn't stored with it.</summary>
    public virtual void Load()
    {
    }
}

/// <summary>Shakes evenly for some time.</summary>
public sealed class TimeVibrationData : VibrationData
{
    /// <summary>In seconds.</summary>
    [Authored] internal float _duration = 0.5f;

    // How strong slow and quick shakes are, from 0 to 1; frequencies in Hz, for motors that know them.
    [Authored] internal float _amplitudeLow = 0.5f;
    [Authored] internal float _frequencyLow = 0.5f;
    [Authored] internal float _amplitudeHigh = 0.5f;
    [Authored] internal float _frequencyHigh = 0.5f;

    public float Duration => _duration;
    public float AmplitudeLow => _amplitudeLow;
    public float FrequencyLow => _frequencyLow;
    public float AmplitudeHigh => _amplitudeHigh;
    public float FrequencyHigh => _frequencyHigh;
}
