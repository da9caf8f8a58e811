/*
 * Collects the layers of one sound event through chained calls and writes them to content at the
 * end. Loop and Once append a layer, Volume and Pitch attach curves to the newest one, and Build
 * stores the layers under the given name in the game's sound group.
 */
namespace Zorvik.Assets.Sounds;

/// <summary>
/// Builds a sound event: <c>new SoundEventBuilder("Engine").Loop(clip).Volume("load", (0f, 0f), (1f, 1f)).Pitch("rpm", ...)</c>. Curves apply to the
/// last added layer and are linear between their points.
/// </summary>
internal sealed class SoundEventBuilder(string name)
{
    private readonly List<SoundLayer> _layers = [];

    public SoundEventBuilder Loop(SoundClip clip, float volume = 1f) => Add(clip, volume, loops: true);

    public SoundEventBuilder Once(SoundClip clip, float volume = 1f) => Add(clip, volume, loops: false);

    /// <summary>
    /// At least one layer must exist, otherwise the index from the end throws. Repeated calls add
    /// curves instead of replacing them, so a layer can follow both "rpm" and "load".
    /// </summary>
    public SoundEventBuilder Volume(string parameter, params ReadOnlySpan<(float, float)> points)
    {
        _layers[^1]._volumes.Add(new SoundCurve(parameter, AnimationCurve.Linear(points)));
        return this;
    }

    public SoundEventBuilder Pitch(string parameter, params ReadOnlySpan<(float, float)> points)
    {
        _layers[^1]._pitches.Add(new SoundCurve(parameter, AnimationCurve.Linear(points)));
        return this;
    }

    public SoundEvent Build(ContentOutput content) => content.Data<SoundEvent>(name, sound =>
        {
            sound._layers = _layers;
            sound._group = SoundMixers.Game;
        });

    /// <summary>
    /// Returns the builder itself, so that curves can follow directly in the chain.
    /// </summary>
    private SoundEventBuilder Add(SoundClip clip, float volume, bool loops)
    {
        _layers.Add(
            new SoundLayer
            {
                _clip = clip,
                _volume = volume,
                _loops = loops,
            }
        );
        return this;
    }
}
