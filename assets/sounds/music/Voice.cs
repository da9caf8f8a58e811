namespace Zorvik.Assets.Sounds;

/// <summary>An instrument that plays notes.</summary>
/// <param name="Sound">Creates a note from its pitch in hertz and its length in seconds. The note may ring for longer.</param>
/// <param name="IsWide">Whether each note is played twice, slightly detuned, for the left and right sides.</param>
internal sealed record Voice(Func<float, float, Wave> Sound, bool IsWide = false, float Pan = 0f)
{
    private const float Detuned = 1.006f;

    /// <summary>Deep and round, with a sharp attack.</summary>
    public static readonly Voice Bass = new(
        static (pitch, time) =>
            Wave.Make(time + 0.04f, pitch, Tone.Saw)
                .Mix(Wave.Make(time + 0.04f, pitch * Detuned, Tone.Square), 0.5f)
                .LowPass(at => 220f + pitch * 2f + 1500f * MathF.Exp(-at * 16f), 1.1f)
                .Mix(Wave.Make(time + 0.04f, pitch), 0.9f)
                .Drive(1.3f)
                .Envelope(0.004f, 0.5f, 0.7f, 0.04f)
    );

    /// <summary>A growling sound for fast basses that must be audible over engines.</summary>
    public static readonly Voice Growl = new(
        static (pitch, time) =>
            Wave.Make(time + 0.03f, pitch, Tone.Saw)
                .Mix(Wave.Make(time + 0.03f, pitch * 1.011f, Tone.Saw), 0.8f)
                .LowPass(at => 350f + 2600f * MathF.Exp(-at * 11f), 1.8f)
                .Drive(2.2f)
                .Mix(Wave.Make(time + 0.03f, pitch), 0.7f)
                .Envelope(0.003f, 0.4f, 0.65f, 0.03f)
    );

    /// <summary>A soft background.</summary>
    public static readonly Voice Pad = new(
        static (pitch, time) =>
            Saws(pitch, time + 0.9f, 0.997f, 1f, 1.0043f)
                .LowPass(at => 1100f + 900f * MathF.Sin(MathF.Min(at, 2f) * 1.2f), 0.7f)
                .HighPass(160f)
                .Envelope(0.35f, 3f, 0.85f, 0.9f),
        IsWide: true
    );

    /// <summary>Strings with short strokes.</summary>
    public static readonly Voice Strings = new(
        static (pitch, time) =>
            Saws(pitch, time + 0.12f, 0.9965f, 1.0037f)
                .LowPass(at => 1600f + 3200f * MathF.Exp(-at * 9f), 0.8f)
                .HighPass(120f)
                .Envelope(0.018f, 0.3f, 0.55f, 0.12f),
        IsWide: true
    );

    /// <summary>Plucked, bright and short.</summary>
    public static readonly Voice Pluck = new(
        static (pitch, time) =>
            Wave.Make(time + 0.5f, pitch, Tone.Saw)
                .Mix(Wave.Make(time + 0.5f, pitch * Detuned, Tone.Triangle), 0.8f)
                .LowPass(at => pitch * 2f + 6500f * MathF.Exp(-at * 13f), 1f)
                .HighPass(180f)
                .WithDecay(0.34f),
        IsWide: true
    );

    /// <summary>A softly struck glass.</summary>
    public static readonly Voice Bell = new(
        static (pitch, time) =>
            Wave.Make(time + 1.4f, pitch)
                .WithDecay(1.1f)
                .Mix(Wave.Make(1.2f, pitch * 2.005f).WithDecay(0.6f), 0.35f)
                .Mix(Wave.Make(0.5f, pitch * 5.41f).WithDecay(0.12f), 0.14f),
        IsWide: true
    );

    /// <summary>An instrument for the melody.</summary>
    public static readonly Voice Lead = new(
        static (pitch, time) =>
        {
            // Held notes get a vibrato, like a singer's.
            float Swaying(float at) => pitch * (1f + 0.0045f * Math.Clamp((at - 0.22f) * 4f, 0f, 1f) * MathF.Sin(at * 35f));
            return Wave.Make(time + 0.1f, Swaying, Tone.Saw)
                .Mix(Wave.Make(time + 0.1f, at => Swaying(at) * Detuned, Tone.Square), 0.55f)
                .LowPass(at => 2600f + pitch + 4500f * MathF.Exp(-at * 7f), 0.9f)
                .HighPass(250f)
                .Envelope(0.012f, 0.6f, 0.7f, 0.1f);
        },
        IsWide: true
    );

    /// <summary>Brass that gets brighter after the attack.</summary>
    public static readonly Voice Brass = new(
        static (pitch, time) =>
            Saws(pitch, time + 0.14f, 0.9975f, 1f, 1.0035f)
                .LowPass(at => 500f + pitch + 4200f * Math.Min(1f, at * 14f) * MathF.Exp(-at * 2.2f), 0.8f)
                .Envelope(0.03f, 0.9f, 0.75f, 0.14f),
        IsWide: true
    );

    /// <summary>A fully distorted electric guitar that plays root, fifth and octave.</summary>
    public static readonly Voice Guitar = new(
        static (pitch, time) =>
            Saws(pitch, time + 0.08f, 1f, 1.4983f, 2.003f)
                .LowPass(3200f)
                .Drive(5f)
                .LowPass(5000f, 0.9f)
                .HighPass(110f)
                .Envelope(0.006f, 1.6f, 0.6f, 0.08f),
        IsWide: true
    );

    /// <param name="tuning">A factor for the pitch, which detunes the right side of a wide instrument.</param>
    public Wave Play(float pitch, float time, float tuning) => Sound(pitch * tuning, time);

    private static Wave Saws(float pitch, float time, params ReadOnlySpan<float> tunings)
    {
        Wave all = Wave.Silence(time);
        foreach (float tuning in tunings)
            all = all.Mix(Wave.Make(time, pitch * tuning, Tone.Saw), 1f / tunings.Length);
        return all;
    }
}
