namespace Zorvik.Inputs;

/// <summary>
/// The low-frequency and the high-frequency vibration of one motor. Amplitudes range from 0 to 1. Frequencies are in Hz; -1 means the motor's own
/// frequency.
/// </summary>
public readonly record struct VibrationControlDesc(float AmplitudeLow, float FrequencyLow, float AmplitudeHigh, float FrequencyHigh)
{
    public static readonly VibrationControlDesc zero = new(0f, 0f);
    public static readonly VibrationControlDesc one = new(1f, 1f);

    public VibrationControlDesc(float amplitudeLow, float amplitudeHigh)
        : this(amplitudeLow, -1f, amplitudeHigh, -1f) { }

    public override string ToString() => $"Low({AmplitudeLow} {FrequencyLow}Hz), High({AmplitudeHigh} {FrequencyHigh}Hz)";
}
