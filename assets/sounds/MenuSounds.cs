using Zorvik.UI;
using static Zorvik.UI.UISoundManager;

namespace Zorvik.Assets.Sounds;

/// <summary>The sounds of the user interface.</summary>
internal sealed class MenuSounds : SharedAssets
{
    /// <summary>Menus must be audible over music and engines.</summary>
    private const float Loudness = 2.5f;

    /// <summary>Two small wooden knocks, the second a fifth higher.</summary>
    public static readonly SoundClip Press = Knock(440f).Mix(Knock(660f), 0.7f, at: 0.035f).Normalize(0.16f * Loudness).ToClip("Press");

    /// <summary>A short burst of throttle, played when the player changes the volume of the race.</summary>
    public static readonly SoundClip Throttle = new Wave([.. EngineVoice.Make(7200f, isLoaded: true).Samples[..(Wave.Rate / 2)]])
        .Envelope(0.06f, 0.5f, 0f, 0.1f)
        .Normalize(0.4f)
        .ToClip("Throttle");

    /// <summary>A short tick, for example of a list that scrolls or a counter that runs.</summary>
    public static readonly SoundClip Rattle = Wave.Make(0.07f, 1300f).WithDecay(0.006f).Normalize(0.03f * Loudness).ToClip("Rattle");

    /// <summary>A heavy impact.</summary>
    public static readonly SoundClip Stamp = Wave.Make(0.3f, 82f)
        .Mix(Wave.Make(0.3f, 164f), 0.5f)
        .Mix(Knock(330f), 0.5f)
        .WithDecay(0.07f)
        .Normalize(0.24f * Loudness)
        .ToClip("Stamp");
    public static readonly SoundClip Fall = Air("Fall", 0.4f, 2200f, 240f);

    /// <summary>A small coin. It is quiet, because many of them follow each other.</summary>
    public static readonly SoundClip Coin = Wave.Make(0.2f, 1568f)
        .Mix(Wave.Make(0.2f, 2637f), 0.5f)
        .WithDecay(0.06f)
        .Normalize(0.035f * Loudness)
        .ToClip("Coin");

    /// <summary>The flap of the rear wing, which closes when DRS is turned off.</summary>
    public static readonly SoundClip Flap = Wave.Noise(0.16f)
        .BandPass(900f, 1.2f)
        .Mix(Wave.Make(0.16f, 180f), 0.8f)
        .WithDecay(0.07f)
        .Normalize(0.14f * Loudness)
        .ToClip("Flap");

    /// <summary>A dull explosion high up, followed by crackling.</summary>
    public static readonly SoundClip Firework = MakeFirework();

    /// <summary>Pitches rise when something opens or succeeds, and fall when it closes or fails.</summary>
    public static readonly (UISoundAction Action, SoundClip Clip)[] All =
    [
        (UISoundAction.Confirm, Press),
        (UISoundAction.Back, Knocks("Back", 0.13f, 660f, 440f)),
        (UISoundAction.Open, Knocks("Open", 0.13f, 330f, 440f, 660f)),
        (UISoundAction.Close, Knocks("Close", 0.13f, 660f, 440f, 330f)),
        (UISoundAction.Navigate, Knocks("Navigate", 0.05f, 880f)),
        (UISoundAction.Slider, Knocks("Slider", 0.05f, 1100f)),
        (UISoundAction.Transition, Air("Transition", 0.45f, 300f, 2400f)),
        (UISoundAction.ActionValid, Knocks("Valid", 0.16f, 523f, 784f)),
        (UISoundAction.ActionWrong, Knocks("Wrong", 0.16f, 233f, 220f)),
        (UISoundAction.Locked, Knocks("Locked", 0.14f, 196f, 196f)),
        (UISoundAction.ActionRelease, Knocks("Release", 0.08f, 587f)),
        (UISoundAction.SlideIn, Air("Slide in", 0.22f, 500f, 1900f)),
        (UISoundAction.SlideOut, Air("Slide out", 0.22f, 1900f, 500f)),
        (UISoundAction.Congratulations, Knocks("Congratulations", 0.2f, 523f, 659f, 784f, 1047f, 1319f)),
        (UISoundAction.TxtInfoSlideIn, Air("Text in", 0.14f, 900f, 2600f)),
        (UISoundAction.TxtInfoSlideOut, Air("Text out", 0.14f, 2600f, 900f)),
        (UISoundAction.ChangePerfStats, Knocks("Stats", 0.07f, 990f, 1110f)),
    ];

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        All.Select(static sound => sound.Clip)
            .Concat([Throttle, Rattle, Stamp, Fall, Coin, Flap, Firework])
            .Select(static clip => ($"Sounds/{clip.Name}", (EngineObject)clip));

    /// <summary>Returns the sound of an action, for menus that play it themselves.</summary>
    public static SoundClip Of(UISoundAction action) => Array.Find(All, each => each.Action == action).Clip;

    /// <summary>Adds a sound source that only plays on request.</summary>
    public static SoundSource AddSource(Component holder, SoundGroup group, SoundClip? clip = null)
    {
        var source = holder.SceneObject.AddComponent<SoundSource>();
        source._group = group;
        source._clip = clip;
        source._playsOnWake = false;
        return source;
    }

    /// <summary>Creates small wooden knocks in quick succession.</summary>
    private static SoundClip Knocks(string name, float strength, params ReadOnlySpan<float> pitches)
    {
        Wave wave = Knock(pitches[0]);
        for (int i = 1; i < pitches.Length; i++)
            wave = wave.Mix(Knock(pitches[i]), 0.8f, at: i * 0.05f);
        return wave.Normalize(strength * Loudness).ToClip(name);
    }

    /// <summary>Creates a whoosh that rises or falls.</summary>
    private static SoundClip Air(string name, float seconds, float from, float to) =>
        Wave.Noise(seconds)
            .BandPass(time => from + (to - from) * time / seconds, 1.6f)
            .Gain(time => MathF.Sin(MathF.PI * time / seconds))
            .Normalize(0.07f * Loudness)
            .ToClip(name);

    private static SoundClip MakeFirework()
    {
        const int sparks = 26;
        Wave burst = Wave.Noise(1.5f).LowPass(240f).WithDecay(0.4f).Normalize(1f);
        var random = new Random(sparks);
        for (int i = 0; i < sparks; i++)
        {
            float time = 0.2f + random.NextSingle();
            burst = burst.Mix(
                Wave.Noise(0.03f, seed: i).BandPass(2000f + 2500f * random.NextSingle()).WithDecay(0.012f),
                0.5f * (1.4f - time),
                at: time
            );
        }
        return burst.Normalize(0.16f * Loudness).ToClip("Firework");
    }

    private static Wave Knock(float pitch) => Wave.Make(0.12f, pitch).Mix(Wave.Make(0.12f, pitch * 4f), 0.2f).WithDecay(0.045f);
}
