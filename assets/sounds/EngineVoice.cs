namespace Zorvik.Assets.Sounds;

/// <summary>The sound of a six-cylinder engine at constant revs, as a seamless loop. Each ignition makes the exhaust resonate.</summary>
internal static class EngineVoice
{
    private const int Cylinders = 6;

    /// <summary>When each cylinder fires, as a fraction of two revolutions. The slightly uneven times make the engine growl.</summary>
    private static readonly float[] _strokes = [0f, 0.158f, 1f / 3f, 0.491f, 2f / 3f, 0.825f];

    /// <summary>The resonances of the exhaust: frequency, sharpness, strength under load and without.</summary>
    private static readonly (float Frequency, float Sharpness, float Loaded, float Free)[] _pipes =
    [
        (140f, 1.2f, 0.5f, 0.6f),
        (420f, 2.2f, 1f, 0.7f),
        (880f, 3f, 0.85f, 0.35f),
        (1700f, 3.5f, 0.5f, 0.12f),
        (3100f, 4f, 0.3f, 0.04f),
    ];

    public static Wave Make(float rpm, bool isLoaded)
    {
        int cycle = (int)MathF.Round(Wave.Rate * 120f / rpm);
        int cycles = (int)MathF.Ceiling(1.3f * Wave.Rate / cycle);
        int length = cycle * cycles;
        float[] knocks = Knock(cycle, cycles, isLoaded, new Random((int)rpm + (isLoaded ? 1 : 0)));
        float[] sound = new float[length];
        foreach ((float frequency, float sharpness, float loaded, float free) in _pipes)
        {
            // Only the second repetition is kept. It begins with the resonance of the first, so it loops seamlessly.
            float[] ringing = [.. new Wave([.. knocks, .. knocks]).BandPass(frequency, sharpness).Samples[length..]];
            for (int i = 0; i < length; i++)
                sound[i] += ringing[i] * (isLoaded ? loaded : free);
        }
        return new Wave(sound).Normalize().Drive(isLoaded ? 2.2f : 1.2f).Center().Normalize(0.8f);
    }

    /// <summary>Varies the revs of an idling engine by about 2%. The sound still loops seamlessly.</summary>
    public static Wave VaryRevs(Wave voice)
    {
        const int rounds = 4;
        ReadOnlySpan<float> once = voice.Samples;
        float[] sound = new float[once.Length * rounds];
        for (int i = 0; i < sound.Length; i++)
        {
            float turn = MathF.Tau * i / sound.Length;
            float place =
                i + Wave.Rate * (0.0035f * MathF.Sin(turn * 2f) + 0.0015f * MathF.Sin(turn * 5f) + 0.0003f * MathF.Sin(turn * 13f));
            int before = (int)MathF.Floor(place);
            sound[i] = Maths.Lerp(once[Wrap(before, once.Length)], once[Wrap(before + 1, once.Length)], place - before);
        }
        return new Wave(sound);

        static int Wrap(int i, int length) => (i % length + length) % length;
    }

    private static float[] Knock(int cycle, int cycles, bool isLoaded, Random random)
    {
        float[] knocks = new float[cycle * cycles];
        // The strength varies between the cylinders and from stroke to stroke.
        float[] own = [.. Enumerable.Range(0, Cylinders).Select(_ => 0.85f + random.NextSingle() * 0.3f)];
        float roughness = isLoaded ? 0.16f : 0.45f;
        int width = Math.Max(6, cycle / 40);
        for (int turn = 0; turn < cycles; turn++)
        {
            for (int cylinder = 0; cylinder < Cylinders; cylinder++)
            {
                int start = turn * cycle + (int)(_strokes[cylinder] * cycle);
                float strength = own[cylinder] * (1f - roughness * random.NextSingle());
                for (int i = 0; i < width * 3; i++)
                {
                    float t = (float)i / width;
                    float hiss = (random.NextSingle() - 0.5f) * (isLoaded ? 0.5f : 0.3f);
                    knocks[(start + i) % knocks.Length] += strength * MathF.Exp(-t * 1.6f) * (MathF.Min(1f, t * 4f) + hiss);
                }
            }
        }
        return knocks;
    }
}
