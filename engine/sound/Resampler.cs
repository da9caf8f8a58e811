using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>Reads a clip at any speed up to <see cref="MaxStep"/>. Filters prevent aliasing, which is audible in engine sounds.</summary>
internal static class Resampler
{
    public const float MaxStep = 8f;

    private const int Taps = 16;
    private const int Before = Taps / 2 - 1;
    private const int Phases = 256;

    // The highest speed of each filter. Higher speeds need a lower cutoff frequency to prevent aliasing.
    private static readonly float[] _steps = [1.02f, 1.3f, 1.6f, 2f, 2.6f, 3.5f, MaxStep];
    private static readonly float[][] _filters = [.. _steps.Select(MakeFilter)];

    /// <summary>Returns the maximum number of source frames needed for a block.</summary>
    public static int MaxSourceFrames(int frames) => (int)(frames * MaxStep) + Taps + 2;

    /// <summary>Reads part of a clip into the scratch arrays. Position and step are in frames of the clip.</summary>
    public static void Read(SoundClip clip, double position, double step, bool loops, int frames, VoiceMixer.Scratch scratch)
    {
        step = Math.Min(step, MaxStep);
        int start = (int)position - Before;
        int count = (int)(position - (int)position + step * frames) + Taps + 1;
        double offset = position - (int)position;
        for (int channel = 0; channel < clip.Channels; channel++)
        {
            Fetch(clip.Samples, clip.Frames, clip.Channels, channel, start, loops, scratch.Source.AsSpan(0, count));
            Convert(scratch.Source, offset, step, (channel == 0 ? scratch.First : scratch.Second).AsSpan(0, frames));
        }
    }

    private static void Fetch(short[] samples, int length, int channels, int channel, int start, bool loops, Span<float> source)
    {
        const float scale = 1f / 32768f;
        int i = 0;
        while (i < source.Length)
        {
            int at = start + i;
            if (loops && length > 0)
                at = (at % length + length) % length;
            if (at < 0 || at >= length)
            {
                // Sounds that don't loop have silence before and after them.
                int silent = at < 0 ? Math.Min(-at, source.Length - i) : source.Length - i;
                source.Slice(i, silent).Clear();
                i += silent;
                continue;
            }
            int run = Math.Min(source.Length - i, length - at);
            ref short from = ref samples[at * channels + channel];
            for (int k = 0; k < run; k++)
                source[i + k] = Unsafe.Add(ref from, k * channels) * scale;
            i += run;
        }
    }

    private static void Convert(float[] source, double offset, double step, Span<float> target)
    {
        int band = 0;
        while (band < _steps.Length - 1 && step > _steps[band])
            band++;
        ref float filter = ref MemoryMarshal.GetArrayDataReference(_filters[band]);
        ref float samples = ref MemoryMarshal.GetArrayDataReference(source);
        for (int i = 0; i < target.Length; i++)
        {
            double at = offset + step * i;
            int whole = (int)at;
            ref float taps = ref Unsafe.Add(ref filter, (int)((at - whole) * Phases + 0.5) * Taps);
            ref float around = ref Unsafe.Add(ref samples, whole);
            target[i] = Vector256.Sum(
                Vector256.LoadUnsafe(ref taps) * Vector256.LoadUnsafe(ref around)
                    + Vector256.LoadUnsafe(ref taps, 8) * Vector256.LoadUnsafe(ref around, 8)
            );
        }
    }

    /// <summary>Creates a sinc filter with a Blackman window for every phase between two samples. The taps of each phase add up to 1.</summary>
    private static float[] MakeFilter(float step)
    {
        double cutoff = step < 1.1f ? 0.95 : 0.95 / step;
        float[] filter = new float[(Phases + 1) * Taps];
        double[] taps = new double[Taps];
        for (int phase = 0; phase <= Phases; phase++)
        {
            double sum = 0.0;
            for (int tap = 0; tap < Taps; tap++)
            {
                double x = tap - Before - (double)phase / Phases;
                double angle = Math.PI * x * cutoff;
                double window = 0.42 + 0.5 * Math.Cos(Math.PI * x / (Taps / 2)) + 0.08 * Math.Cos(2.0 * Math.PI * x / (Taps / 2));
                taps[tap] = (Math.Abs(angle) < 1e-9 ? 1.0 : Math.Sin(angle) / angle) * (Math.Abs(x) >= Taps / 2 ? 0.0 : window);
                sum += taps[tap];
            }
            for (int tap = 0; tap < Taps; tap++)
                filter[phase * Taps + tap] = (float)(taps[tap] / sum);
        }
        return filter;
    }
}
