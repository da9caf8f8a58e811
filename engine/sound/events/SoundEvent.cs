namespace Engine;

/// <summary>A curve over one of an event's parameters.</summary>
[Storable]
public sealed class SoundCurve
{
    [Authored]
    internal string _parameter = "";

    [Authored]
    internal AnimationCurve _curve = new();

    private SoundCurve() { }

    public SoundCurve(string parameter, AnimationCurve curve) => (_parameter, _curve) = (parameter, curve);

    public string Parameter => _parameter;
    public AnimationCurve Curve => _curve;
}

/// <summary>A clip of an event. Its curves are multiplied with volume and pitch.</summary>
[Storable]
public sealed class SoundLayer
{
    [Authored]
    internal SoundClip _clip = null!;

    [Authored]
    internal bool _loops;

    [Authored]
    internal float _volume = 1f;

    [Authored]
    internal List<SoundCurve> _volumes = [];

    [Authored]
    internal List<SoundCurve> _pitches = [];

    public SoundClip? Clip => _clip.Alive;
    public bool Loops => _loops;
}

/// <summary>
/// A sound that depends on parameters, such as an engine's revs. The game sets the parameters, and content defines how they change the sound.
/// </summary>
public sealed class SoundEvent : DataAsset
{
    [Authored]
    internal List<SoundLayer> _layers = [];

    [Authored]
    internal SoundGroup? _group;

    public IReadOnlyList<SoundLayer> Layers => _layers;
}
