namespace Engine;

/// <summary>A low-pass filter with 12 dB per octave that stays stable when its frequency changes.</summary>
internal sealed class SoundFilter
{
    private const float Damping = 1.4142f;

    private float _firstA;
    private float _firstB;
    private float _secondA;
    private float _secondB;

    public void Reset() => _firstA = _firstB = _secondA = _secondB = 0f;

    /// <summary>Filters one or two channels. The frequency is a fraction of the sample rate; the second channel may be empty.</summary>
    public void Apply(Span<float> first, Span<float> second, float frequency)
    {
        float g = MathF.Tan(MathF.PI * MathF.Min(frequency, 0.45f));
        float scale = 1f / (1f + g * (g + Damping));
        Run(first, g, scale, ref _firstA, ref _firstB);
        Run(second, g, scale, ref _secondA, ref _secondB);
    }

    private static void Run(Span<float> samples, float g, float scale, ref float a, ref float b)
    {
        for (int i = 0; i < samples.Length; i++)
        {
            float high = (samples[i] - (g + Damping) * a - b) * scale;
            float band = g * high + a;
            a = g * high + band;
            float low = g * band + b;
            b = g * band + low;
            samples[i] = low;
        }
    }
}
