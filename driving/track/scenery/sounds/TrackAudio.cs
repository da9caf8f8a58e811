namespace Zorvik.TrackNetwork;

/// <summary>The sound of one kind of object when a car passes it.</summary>
[Storable]
public sealed class AudioLocator
{
    [Authored]
    internal string _name = "";

    // Stored; nothing reads it.
    [Authored]
    internal string _audioType = "";

    [Authored]
    internal SceneObject? _model;

    /// <summary>The kind of object, for example "Barrier". Equals the `BankName` of the objects' models.</summary>
    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public SceneObject? Model
    {
        get => _model;
        set => _model = value;
    }

    public string AudioType
    {
        get => _audioType;
        set => _audioType = value;
    }
}

/// <summary>A mixer parameter that depends on the player's speed.</summary>
[Storable]
public sealed class AudioMixerParameter
{
    /// <summary>The parameter's value by speed in km/h, for example a volume in decibels.</summary>
    [Authored]
    internal AnimationCurve _curve = AnimationCurve.Smooth((0f, SoundMixer.Silence), (400f, 0f));

    [Authored]
    internal string _name = "";

    public AnimationCurve Curve
    {
        get => _curve;
        set => _curve = value;
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }
}

/// <summary>The sounds of the tracks in one environment.</summary>
[Storable]
public sealed class TrackAudio
{
    [Authored]
    internal List<AudioLocator> _locators = [];

    [Authored]
    internal SoundMixer? _mixer;

    [Authored]
    internal List<AudioMixerParameter> _vehiculeSpeedMixerParameters = [];

    [Authored]
    internal float _wooshMinDistance = 24f;

    public List<AudioLocator> Locators
    {
        get => _locators;
        set => _locators = value;
    }

    public SoundMixer? Mixer
    {
        get => _mixer;
        set => _mixer = value;
    }

    public List<AudioMixerParameter> VehiculeSpeedMixerParameters
    {
        get => _vehiculeSpeedMixerParameters;
        set => _vehiculeSpeedMixerParameters = value;
    }

    /// <summary>The minimum distance between two sounds that are played when a car passes, in metres.</summary>
    public float WooshMinDistance
    {
        get => _wooshMinDistance;
        set => _wooshMinDistance = value;
    }

    public AudioLocator? GetLocator(string name) => _locators.Find(locator => locator.Name == name);
}
