namespace Zorvik.Common;

/// <summary>A cosine over time. Its amplitude and frequency (in Hz) depend on an input, such as a speed.</summary>
public partial class Oscillator
{
    private float _minAbscissa;
    private float _maxAbscissa = 1f;
    private float _amplitudeAtMinAbscissa;
    private float _amplitudeAtMaxAbscissa;
    private float _frequencyAtMinAbscissa;
    private float _frequencyAtMaxAbscissa;
    private float _elapsedTime;

    public float MaxAbscissa
    {
        set => _maxAbscissa = value;
    }

    public float AmplitudeAtMaxAbscissa
    {
        set => _amplitudeAtMaxAbscissa = value;
    }

    public float FrequencyAtMaxAbscissa
    {
        set => _frequencyAtMaxAbscissa = MathF.Max(0f, value);
    }

    public void Start() => _elapsedTime = 0f;

    /// <summary>Advances the time, which wraps after 2π seconds regardless of the frequency.</summary>
    public void UpdateState(float deltaTime) => _elapsedTime = (_elapsedTime + deltaTime) % Constants._2Pi;

    public float GetAmplitude(float abscissa) =>
        Utils.ClampedIntervalLerp(abscissa, _minAbscissa, _maxAbscissa, _amplitudeAtMinAbscissa, _amplitudeAtMaxAbscissa);

    public float GetFrequency(float abscissa) =>
        Utils.ClampedIntervalLerp(abscissa, _minAbscissa, _maxAbscissa, _frequencyAtMinAbscissa, _frequencyAtMaxAbscissa);

    /// <summary>Returns the angular frequency in radians per second.</summary>
    public float GetPulse(float abscissa) => Constants._2Pi * GetFrequency(abscissa);

    public float GetValue(float abscissa) => GetAmplitude(abscissa) * MathF.Cos(GetPulse(abscissa) * _elapsedTime);
}
