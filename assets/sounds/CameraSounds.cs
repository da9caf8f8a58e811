/*
 * Synthesises two short whooshes from filtered noise as static clips, and lists them with their
 * asset paths for the base class.
 */
namespace Zorvik.Assets.Sounds;

/// <summary>The whoosh of a quick camera movement.</summary>
internal sealed class CameraSounds : SharedAssets
{
    public static readonly SoundClip Rising = Air("Rising air", 220f, 1500f);
    public static readonly SoundClip Falling = Air("Falling air", 1300f, 260f);

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        [("Sounds/RisingAir", Rising), ("Sounds/FallingAir", Falling)];

    private static SoundClip Air(string name, float from, float to)
    {
        const float seconds = 0.8f;
        // The filter sweeps linearly, so Rising passes 860 Hz at 0.4 s. The squared sine is 0 at
        // both ends, which avoids clicks.
        return Wave.Noise(seconds, 31)
            .BandPass(time => from + (to - from) * time / seconds, 1.2f)
            .Gain(static time => MathF.Pow(MathF.Sin(MathF.PI * time / seconds), 2f))
            .Normalize(0.35f)
            .ToClip(name);
    }
}
