/*
 * Synthesises three plain tones as static clips, all through Tone, and lists them with their asset
 * paths for the base class.
 */
namespace Zorvik.Assets.Sounds;

/// <summary>The sounds of the start lights, and the sound that praises a good start.</summary>
internal sealed class StartSounds : SharedAssets
{
    public static readonly SoundClip Light = Tone("Start light", 440f, 0.22f);
    public static readonly SoundClip Go = Tone("Start", 880f, 0.7f);
    public static readonly SoundClip Praise = Tone("Good start", 1320f, 0.35f);

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        [("Sounds/StartLight", Light), ("Sounds/Start", Go), ("Sounds/GoodStart", Praise)];

    /// <summary>
    /// The octave mixed in at a quarter brightens the tone. All three clips share one level, so
    /// they differ in pitch and length only.
    /// </summary>
    private static SoundClip Tone(string name, float pitch, float seconds) =>
        Wave.Make(seconds, pitch)
            .Mix(Wave.Make(seconds, pitch * 2f), 0.25f)
            .Envelope(0.01f, seconds * 0.6f, 0.5f, 0.1f)
            .Normalize(0.3f)
            .ToClip(name);
}
