namespace Zorvik.Assets;

public sealed partial class Wave
{
    /// <summary>Removes frequencies above the cutoff. A resonance above 0.7 emphasises the frequencies around the cutoff.</summary>
    public Wave LowPass(float cutoff, float resonance = 0.7f) => LowPass(_ => cutoff, resonance);

    public Wave LowPass(Func<float, float> cutoff, float resonance = 0.7f) => Filter(cutoff, resonance, static (low, _, _) => low);

    public Wave HighPass(float cutoff, float resonance = 0.7f) => Filter(_ => cutoff, resonance, static (_, _, high) => high);

    /// <summary>Keeps a band around a frequency; the higher the resonance, the narrower.</summary>
    public Wave BandPass(float center, float resonance = 2f) => BandPass(_ => center, resonance);

    public Wave BandPass(Func<float, float> center, float resonance = 2f) => Filter(center, resonance, static (_, band, _) => band);

    /// <summary>Applies a state-variable filter, which remains stable while its frequency changes.</summary>
    private Wave Filter(Func<float, float> cutoff, float resonance, Func<float, float, float, float> choose)
    {
        float first = 0f;
        float second = 0f;
        float damping = 1f / resonance;
        return Map(
            (sample, time) =>
            {
                float g = MathF.Tan(MathF.PI * Math.Clamp(cutoff(time), 10f, Rate * 0.45f) / Rate);
                float high = (sample - (damping + g) * first - second) / (1f + g * (g + damping));
                float band = g * high + first;
                float low = g * band + second;
                first = g * high + band;
                second = g * band + low;
                return choose(low, band * damping, high);
            }
        );
    }
}
