namespace Engine;

/// <summary>Plays the object's sound events by name. The parameters of an event can be changed while it plays.</summary>
public sealed class SoundEventPlayer : Component
{
    private const float Inaudible = 0.001f;

    /// <summary>An event of this object. Its sources are created when it first plays.</summary>
    private sealed class Channel(SoundEvent sound)
    {
        public readonly SoundEvent Sound = sound;
        public readonly string[] Parameters = sound
            .Layers.SelectMany(static layer => layer._volumes.Concat(layer._pitches))
            .Select(static curve => curve.Parameter)
            .Distinct()
            .ToArray();
        public readonly float[] Values = new float[16];
        public SoundSource[] Sources = [];
        public float Volume = 1f;
        public float Pitch = 1f;
        public bool IsOn;

        public float Follow(List<SoundCurve> curves)
        {
            float product = 1f;
            for (int i = 0; i < curves.Count; i++)
                product *= curves[i].Curve.Evaluate(Values[Array.IndexOf(Parameters, curves[i].Parameter)]);
            return product;
        }
    }

    [Authored]
    internal List<SoundEvent> _events = [];

    private readonly Dictionary<string, Channel> _channels = [];
    private float _volume = 1f;
    private SoundGroup? _group;

    /// <summary>The volume of all events of this object.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = Maths.Clamp01(value);
    }

    /// <summary>The sound group for all events of this object. If null, the groups set in content apply.</summary>
    public SoundGroup? Group
    {
        get => _group;
        set
        {
            _group = value;
            foreach (Channel channel in _channels.Values)
            {
                foreach (SoundSource source in channel.Sources)
                    source.Group = GroupOf(channel.Sound);
            }
        }
    }

    public void Add(SoundEvent sound)
    {
        _events.Add(sound);
        _channels[sound.Name] = new Channel(sound);
    }

    /// <summary>Starts or restarts an event. Returns false if there is none with this name.</summary>
    public bool Play(string name)
    {
        if (!_channels.TryGetValue(name, out Channel? channel))
            return false;
        if (channel.Sources.Length == 0)
            channel.Sources = [.. channel.Sound.Layers.Select(layer => Prepare(layer, channel.Sound))];
        channel.IsOn = true;
        ApplyCurves(channel);
        foreach (SoundSource source in channel.Sources)
            source.Play();
        return true;
    }

    /// <summary>Starts an event unless it is already playing.</summary>
    public void EnsurePlaying(string name)
    {
        if (!IsActive(name))
            Play(name);
    }

    /// <summary>Stops an event. Clips that don't loop play to their end.</summary>
    public void Stop(string name)
    {
        if (!_channels.TryGetValue(name, out Channel? channel) || !channel.IsOn)
            return;
        channel.IsOn = false;
        foreach (SoundSource source in channel.Sources)
            if (source.Loops)
                source.Stop();
    }

    /// <summary>Stops all events and their clips immediately.</summary>
    public void StopAll()
    {
        foreach (Channel channel in _channels.Values)
        {
            channel.IsOn = false;
            foreach (SoundSource source in channel.Sources)
                source.Stop();
        }
    }

    /// <summary>Returns whether an event was started and is still playing.</summary>
    public bool IsActive(string name)
    {
        if (!_channels.TryGetValue(name, out Channel? channel) || !channel.IsOn)
            return false;
        foreach (SoundSource source in channel.Sources)
            if (source.IsPlaying)
                return true;
        return channel.IsOn = false;
    }

    /// <summary>Sets a parameter of an event. Parameters that no curve uses are ignored.</summary>
    public void Set(string name, string parameter, float value)
    {
        if (!_channels.TryGetValue(name, out Channel? channel))
            return;
        int place = Array.IndexOf(channel.Parameters, parameter);
        if (place >= 0)
            channel.Values[place] = value;
    }

    public void SetVolume(string name, float volume)
    {
        if (_channels.TryGetValue(name, out Channel? channel))
            channel.Volume = volume;
    }

    public void SetPitch(string name, float pitch)
    {
        if (_channels.TryGetValue(name, out Channel? channel))
            channel.Pitch = pitch;
    }

    protected override void OnWake()
    {
        foreach (SoundEvent sound in _events)
            _channels[sound.Name] = new Channel(sound);
    }

    protected override void OnDisable() => StopAll();

    protected override void OnLateFrame()
    {
        foreach (Channel channel in _channels.Values)
            if (channel.IsOn)
                ApplyCurves(channel);
    }

    private void ApplyCurves(Channel channel)
    {
        for (int i = 0; i < channel.Sources.Length; i++)
        {
            SoundLayer layer = channel.Sound._layers[i];
            float volume = layer._volume * channel.Volume * _volume * channel.Follow(layer._volumes);
            channel.Sources[i].Volume = volume < Inaudible ? 0f : volume;
            if (volume >= Inaudible)
                channel.Sources[i].Pitch = channel.Pitch * channel.Follow(layer._pitches);
        }
    }

    private SoundSource Prepare(SoundLayer layer, SoundEvent sound)
    {
        SoundSource source = SceneObject.AddComponent<SoundSource>();
        source.PlaysOnWake = false;
        source.Clip = layer.Clip;
        source.Loops = layer.Loops;
        source.Group = GroupOf(sound);
        return source;
    }

    private SoundGroup? GroupOf(SoundEvent sound) => _group.Alive ?? sound._group.Alive;
}
