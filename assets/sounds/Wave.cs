namespace Zorvik.Assets;

/// <summary>The basic waveforms of a tone.</summary>
public enum Tone
{
    Sine,
    Triangle,
    Saw,
    Square,
}

/// <summary>An immutable mono sound. Times are in seconds, frequencies in hertz.</summary>
public sealed class Wave
{
    public const int Rate = 48_000;

    private readonly float[] _samples;

    public Wave(float[] samples) => _samples = samples;

    public ReadOnlySpan<float> Samples => _samples;
    public float Duration => (float)_samples.Length / Rate;

    public static Wave Silence(float seconds) => new(new float[(int)(seconds * Rate)]);

    public static Wave Make(float seconds, float frequency, Tone tone = Tone.Sine) => Make(seconds, _ => frequency, tone);

    /// <summary>Creates a tone whose pitch changes with time.</summary>
    public static Wave Make(float seconds, Func<float, float> frequency, Tone tone = Tone.Sine)
    {
        var samples = new float[(int)(seconds * Rate)];
        double phase = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            double step = frequency((float)i / Rate) / Rate;
            samples[i] = (float)Form(tone, phase, step);
            phase = (phase + step) % 1.0;
        }
        return new Wave(samples);
    }

    /// <summary>Creates white noise; the same seed gives the same noise.</summary>
    public static Wave Noise(float seconds, int seed = 1)
    {
        var random = new Random(seed);
        var samples = new float[(int)(seconds * Rate)];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = random.NextSingle() * 2f - 1f;
        return new Wave(samples);
    }

    public Wave Gain(float factor) => Map((sample, _) => sample * factor);

    /// <summary>Applies a volume that changes over time.</summary>
    public Wave Gain(Func<float, float> factor) => Map((sample, time) => sample * factor(time));

    /// <summary>Applies an attack, a decay to the sustain level, and a release at the very end.</summary>
    public Wave Envelope(float attack, float decay, float sustain, float release)
    {
        float end = Duration;
        return Gain(time =>
        {
            float level =
                time < attack ? time / attack : sustain + (1f - sustain) * MathF.Exp(-(time - attack) / MathF.Max(decay, 1e-4f) * 4f);
            return level * Math.Clamp((end - time) / MathF.Max(release, 1e-4f), 0f, 1f);
        });
    }

    /// <summary>Makes the sound fade out. After the given time, a tenth of its volume is left.</summary>
    public Wave WithDecay(float time) =>
        Gain(at => MathF.Pow(0.1f, at / time) * Math.Min(1f, at * 1000f) * Math.Min(1f, (Duration - at) * 200f));

    /// <summary>Adds distortion, from warm to harsh. The result stays between -1 and 1.</summary>
    public Wave Drive(float amount) => Map((sample, _) => MathF.Tanh(sample * amount));

    /// <summary>Removes frequencies above the cutoff. A resonance above 0.7 emphasises the frequencies around the cutoff.</summary>
    public Wave LowPass(float cutoff, float resonance = 0.7f) => LowPass(_ => cutoff, resonance);

    public Wave LowPass(Func<float, float> cutoff, float resonance = 0.7f) => Filter(cutoff, resonance, static (low, _, _) => low);

    public Wave HighPass(float cutoff, float resonance = 0.7f) => Filter(_ => cutoff, resonance, static (_, _, high) => high);

    /// <summary>Keeps a band around a frequency; the higher the resonance, the narrower.</summary>
    public Wave BandPass(float center, float resonance = 2f) => BandPass(_ => center, resonance);

    public Wave BandPass(Func<float, float> center, float resonance = 2f) => Filter(center, resonance, static (_, band, _) => band);

    /// <summary>Adds another sound, starting at the given time. The result is long enough for both sounds.</summary>
    public Wave Mix(Wave other, float gain = 1f, float at = 0f)
    {
        int start = (int)(at * Rate);
        var samples = new float[Math.Max(_samples.Length, start + other._samples.Length)];
        _samples.CopyTo(samples, 0);
        for (int i = 0; i < other._samples.Length; i++)
            samples[start + i] += other._samples[i] * gain;
        return new Wave(samples);
    }

    /// <summary>Blends the end into the beginning, so that the sound can be looped. The sound gets shorter by the blended time.</summary>
    public Wave Loop(float blend)
    {
        int length = (int)(blend * Rate);
        int end = _samples.Length - length;
        float[] samples = _samples[..end];
        for (int i = 0; i < length; i++)
        {
            // An equal-power blend keeps the loudness constant, because the beginning and the end are uncorrelated.
            (float sin, float cos) = MathF.SinCos((float)i / length * MathF.PI / 2f);
            samples[i] = _samples[i] * sin + _samples[end + i] * cos;
        }
        return new Wave(samples);
    }

    /// <summary>Removes the constant offset, which would cause a click when the sound starts or stops.</summary>
    public Wave Center()
    {
        float mean = _samples.Average();
        return Map((sample, _) => sample - mean);
    }

    /// <summary>Scales the sound to this peak.</summary>
    public Wave Normalize(float peak = 0.9f)
    {
        float loudest = 0f;
        foreach (float sample in _samples)
            loudest = MathF.Max(loudest, MathF.Abs(sample));
        return loudest > 0f ? Gain(peak / loudest) : this;
    }

    public SoundClip ToClip(string name) => new(name, _samples, channels: 1, Rate);

    private static double Form(Tone tone, double phase, double step) =>
        tone switch
        {
            Tone.Sine => Math.Sin(phase * Math.Tau),
            Tone.Triangle => 1.0 - 4.0 * Math.Abs(phase - 0.5),
            Tone.Saw => 2.0 * phase - 1.0 - Edge(phase, step),
            _ => (phase < 0.5 ? 1.0 : -1.0) + Edge(phase, step) - Edge((phase + 0.5) % 1.0, step),
        };

    /// <summary>Smooths a jump over two samples, because hard jumps would cause aliasing at high pitches.</summary>
    private static double Edge(double phase, double step)
    {
        if (phase < step)
            return 2.0 * (phase / step) - phase / step * (phase / step) - 1.0;
        if (phase <= 1.0 - step)
            return 0.0;
        double before = (phase - 1.0) / step;
        return before * before + 2.0 * before + 1.0;
    }

    private Wave Map(Func<float, float, float> change)
    {
        var samples = new float[_samples.Length];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = change(_samples[i], (float)i / Rate);
        return new Wave(samples);
    }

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
