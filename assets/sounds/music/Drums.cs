/*
 * Builds the drum sounds from calculated tones and noise with fixed seeds. The fields are rendered
 * once, when the class is initialised, and shared by the songs that GameMusic.Build composes in
 * parallel. This works because the Wave methods write only to new arrays. Rise is rendered on
 * every call, because its sweep depends on the duration.
 */
namespace Zorvik.Assets.Sounds;

internal static class Drums
{
    /// <summary>
    /// The pitch drops from 236 Hz towards 46 Hz. Drive follows the decay, so the loud start is
    /// distorted more than the tail, and the click is mixed in later to escape the distortion.
    /// </summary>
    public static readonly Wave Kick = Wave.Make(0.42f, static at => 46f + 190f * MathF.Exp(-at * 38f))
        .WithDecay(0.3f)
        .Drive(1.8f)
        .Mix(Wave.Noise(0.02f, 31).LowPass(3500f).WithDecay(0.006f), 0.35f)
        .Normalize();

    /// <summary>For quiet passages: hardly more than a heartbeat.</summary>
    public static readonly Wave SoftKick = Wave.Make(0.4f, static at => 44f + 70f * MathF.Exp(-at * 30f)).WithDecay(0.26f).Normalize();

    public static readonly Wave Snare = Wave.Noise(0.3f, 32)
        .HighPass(1100f)
        .LowPass(9000f)
        .WithDecay(0.14f)
        .Mix(Wave.Make(0.16f, static at => 185f + 120f * MathF.Exp(-at * 50f)).WithDecay(0.1f), 0.9f)
        .Drive(1.4f)
        .Normalize();

    /// <summary>Several people clapping, not quite together.</summary>
    public static readonly Wave Clap = Hands(0f, 0.011f, 0.019f, 0.03f).Normalize();

    /// <summary>
    /// Two high-pass filters in a row cut the low frequencies more steeply than one.
    /// </summary>
    public static readonly Wave Hat = Wave.Noise(0.08f, 34).HighPass(7500f).HighPass(6000f).WithDecay(0.032f).Normalize();
    public static readonly Wave OpenHat = Wave.Noise(0.4f, 35).HighPass(7000f).HighPass(5500f).WithDecay(0.2f).Normalize();
    public static readonly Wave Shaker = Wave.Noise(0.09f, 36).BandPass(6500f, 0.8f).Envelope(0.025f, 0.05f, 0f, 0.03f).Normalize();
    public static readonly Wave Crash = Wave.Noise(2.4f, 37)
        .HighPass(3200f)
        .WithDecay(1.1f)
        .Mix(Wave.Noise(2f, 38).BandPass(5200f, 3f).WithDecay(0.8f), 0.5f)
        .Normalize();

    public static readonly Wave LowTom = Tom(82f);
    public static readonly Wave Tom2 = Tom(110f);
    public static readonly Wave HighTom = Tom(147f);

    /// <summary>Creates a whoosh that gets higher and louder.</summary>
    public static Wave Rise(float seconds) =>
        Wave.Noise(seconds, 39)
            .BandPass(at => 350f * MathF.Pow(16f, at / seconds), 1.6f)
            .Gain(at => at / seconds * (at / seconds) * Math.Min(1f, (seconds - at) * 40f))
            .Normalize();

    /// <summary>
    /// The pitch starts at 1.7 times the given value, so 82 falls from about 139 Hz to 82 Hz.
    /// </summary>
    private static Wave Tom(float pitch) =>
        Wave.Make(0.55f, at => pitch * (1f + 0.7f * MathF.Exp(-at * 24f)))
            .WithDecay(0.34f)
            .Drive(1.5f)
            .Mix(Wave.Noise(0.05f, 40).LowPass(1800f).WithDecay(0.02f), 0.3f)
            .Normalize();

    private static Wave Hands(params ReadOnlySpan<float> moments)
    {
        Wave all = Wave.Silence(0.25f);
        for (int i = 0; i < moments.Length; i++)
        {
            // A different seed per burst keeps the claps from being copies of each other. Only the
            // last one rings on.
            all = all.Mix(
                Wave.Noise(0.2f, 50 + i).BandPass(1500f, 1.1f).WithDecay(i == moments.Length - 1 ? 0.11f : 0.012f),
                0.8f,
                moments[i]
            );
        }
        return all;
    }
}
