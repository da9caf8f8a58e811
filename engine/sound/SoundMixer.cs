namespace Engine;

/// <summary>A set of named parameters that the game changes at runtime, such as the volume of all music.</summary>
public sealed class SoundMixer : DataAsset
{
    /// <summary>Name of the parameter for the mixer's own volume, in decibels. Without this parameter, the mixer plays at full volume.</summary>
    public const string MasterVolume = "MasterVolume";

    /// <summary>At this level or below, in decibels, sounds are inaudible.</summary>
    public const float Silence = -80f;

    [Storable]
    internal sealed class Parameter
    {
        [Authored]
        internal string _name = "";

        [Authored]
        internal float _value;
    }

    [Authored]
    internal List<Parameter> _parameters = [];

    internal float Gain => TryGet(MasterVolume, out float volume) ? ToGain(volume) : 1f;

    /// <summary>Adds a parameter or changes its value.</summary>
    public void Define(string name, float value)
    {
        if (!Set(name, value))
            _parameters.Add(new Parameter { _name = name, _value = value });
    }

    /// <summary>Sets a parameter. Returns false if the mixer doesn't have it.</summary>
    public bool Set(string name, float value)
    {
        if (Find(name) is not { } parameter)
            return false;
        parameter._value = value;
        return true;
    }

    public bool TryGet(string name, out float value)
    {
        Parameter? parameter = Find(name);
        value = parameter?._value ?? 0f;
        return parameter is not null;
    }

    internal static float ToGain(float decibels) => decibels <= Silence ? 0f : MathF.Pow(10f, decibels / 20f);

    private Parameter? Find(string name)
    {
        for (int i = 0; i < _parameters.Count; i++)
            if (_parameters[i]._name == name)
                return _parameters[i];
        return null;
    }
}

/// <summary>The output of sound sources: a channel of a mixer with its own volume.</summary>
public sealed class SoundGroup : DataAsset
{
    [Authored]
    internal SoundMixer? _mixer;

    [Authored]
    internal string _volumeParameter = "";

    [Authored]
    internal float _volume;

    public SoundMixer? Mixer
    {
        get => _mixer.Alive;
        set => _mixer = value;
    }

    /// <summary>The group's volume in decibels, added to the mixer's parameter.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = value;
    }

    /// <summary>The mixer's parameter for the volume of this group, in decibels; may be empty.</summary>
    public string VolumeParameter
    {
        get => _volumeParameter;
        set => _volumeParameter = value;
    }

    internal float Gain
    {
        get
        {
            float gain = SoundMixer.ToGain(_volume);
            if (_mixer == null)
                return gain;
            if (_volumeParameter.Length > 0 && _mixer.TryGet(_volumeParameter, out float level))
                gain *= SoundMixer.ToGain(level);
            return gain * _mixer.Gain;
        }
    }
}
