namespace Zorvik.TrackNetwork;

/// <summary>The sound that things of one kind make as one passes them.</summary>
[Storable]
public sealed class AudioLocator
{
    [Authored] internal string _name = "", _audioType = "";
    [Authored(Optional = true)] internal SceneObject? _model;

    /// <summary>The sound's name, as in the names of the locators where such things stand.</summary>
    public string Name { get => _name; set => _name = value; }
    public SceneObject? Model { get => _model; set => _model = value; }
    public string AudioType { get => _audioType; set => _audioType = value; }
}

/// <summary>A value of the mixer that follows the player's speed.</summary>
[Storable]
public sealed class AudioMixerParameter
{
    /// <summary>How loud the sound is, by the speed in km/h.</summary>
    [Authored] internal AnimationCurve _curve = AnimationCurve.Smooth((0f, SoundMixer.Silence), (400f, 0f));
    [Authored] internal string _name = "";

    public AnimationCurve Curve { get => _curve; set => _curve = value; }
    public string Name { get => _name; set => _name = value; }
}

/// <summary>What the tracks of one environment sound like.</summary>
[Storable]
public sealed class TrackAudio
{
    [Authored] internal List<AudioLocator> _locators = [];
    [Authored(Optional = true)] internal SoundMixer? _mixer;
    [Authored] internal List<AudioMixerParameter> _vehiculeSpeedMixerParameters = [];
    [Authored] internal float _wooshMinDistance = 24f;

    public List<AudioLocator> Locators { get => _locators; set => _locators = value; }
    public SoundMixer? Mixer { get => _mixer; set => _mixer = value; }
    public List<AudioMixerParameter> VehiculeSpeedMixerParameters { get => _vehiculeSpeedMixerParameters; set => _vehiculeSpeedMixerParameters = value; }

    /// <summary>The least distance between two of these sounds, in metres.</summary>
    public float WooshMinDistance { get => _wooshMinDistance; set => _wooshMinDistance = value; }

    public AudioLocator? GetLocator(string name) => _locators.Find(locator => locator.Name == name);
}
