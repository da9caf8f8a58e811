using Zorvik.UI;

namespace Zorvik.Assets.Sounds;

/// <summary>What menus sound like: short, soft and low.</summary>
internal sealed class MenuSounds : SharedAssets
{
    /// <summary>Two small wooden knocks, the second a fifth higher.</summary>
    public static readonly SoundClip Press = Knock(440f).Mix(Knock(660f), 0.7f, at: 0.035f).Normalize(0.16f).ToClip("Press");

    /// <summary>A touch of the throttle, for whoever turns the volume of the race.</summary>
    public static readonly SoundClip Throttle = new Wave([.. EngineVoice.Make(7200f, isLoaded: true).Samples[..(Wave.Rate / 2)]])
        .Envelope(0.06f, 0.5f, 0f, 0.1f).Normalize(0.4f).ToClip("Throttle");

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        [($"Sounds/{Press.Name}", Press), ($"Sounds/{Throttle.Name}", Throttle)];

    /// <summary>Plays on the object itself, whenever it is asked to.</summary>
    public static SoundSource AddSource(Component holder, SoundGroup group, SoundClip? clip = null)
    {
        var source = holder.SceneObject.AddComponent<SoundSource>();
        (source._group, source._clip, source._playsOnWake) = (group, clip, false);
        return source;
    }

    private static Wave Knock(float pitch) =>
        Wave.Make(0.12f, pitch).Mix(Wave.Make(0.12f, pitch * 4f), 0.2f).Struck(0.045f);
}
