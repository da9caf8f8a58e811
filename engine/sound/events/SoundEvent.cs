namespace Engine;

/// <summary>Follows one of an event's parameters.</summary>
[Storable]
public sealed class SoundCurve
{
    [Authored] internal string _parameter = "";
    [Authored] internal AnimationCurve _curve = new();

    private SoundCurve()
    {
    }

    public SoundCurve(string parameter, AnimationCurve curve) => (_parameter, _curve) = (parameter, curve);

    public string Parameter => _parameter;
    public AnimationCurve Curve => _curve;
}

/// <summary>One clip of an event. Its curves multiply its volume and its pitch.</summary>
[Storable]
public sealed class SoundLayer
{
    [Authored] internal SoundClip? _clip;
    [Authored] internal bool _loops;
    [Authored] internal float _volume = 1f;
    [Authored] internal List<SoundCurve> _volumes = [];
    [Authored] internal List<SoundCurve> _pitches = [];

    public SoundClip? Clip => _clip == null ? null : _clip;
    public bool Loops => _loops;
}

/// <summary>
/// A sound that changes with what happens: an engine with its revs, tyres with their slip. The game plays it by its name and sets its
/// parameters; how it sounds then is the content's.
/// </summary>
public sealed class SoundEvent : DataAsset
{
    [Authored] internal List<SoundLayer> _layers = [];
    [Authored(Optional = true)] internal SoundGroup? _group;

    public IReadOnlyList<SoundLayer> Layers => _layers;
}
