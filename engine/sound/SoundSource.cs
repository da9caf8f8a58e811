namespace Engine;

/// <summary>Plays sounds, either the same everywhere or from the position of its object.</summary>
public sealed partial class SoundSource : Component
{
    /// <summary>At this frequency in hertz or above, the low-pass filter is off.</summary>
    public const float NoLowPass = 20000f;

    public const float MaxPitch = 3f;

    [Authored]
    internal SoundClip? _clip;

    [Authored]
    internal SoundGroup? _group;

    [Authored]
    internal bool _loops;

    [Authored]
    internal bool _playsOnWake = true;

    [Authored]
    internal bool _isMuted;

    [Authored]
    internal float _volume = 1f;

    [Authored]
    internal float _pitch = 1f;

    [Authored]
    internal float _pan;

    [Authored]
    internal float _space;

    [Authored]
    internal float _nearDistance = 1f;

    [Authored]
    internal float _farDistance = 500f;

    [Authored]
    internal float _lowPass = NoLowPass;

    /// <summary>The clip that <see cref="Play"/> starts. Changing it stops the current one.</summary>
    public SoundClip? Clip
    {
        get => _clip.Alive;
        set
        {
            if (ReferenceEquals(_clip, value))
                return;
            StopClip();
            _clip = value;
        }
    }

    public SoundGroup? Group
    {
        get => _group.Alive;
        set => _group = value;
    }

    public bool Loops
    {
        get => _loops;
        set => _loops = value;
    }

    /// <summary>Whether the clip plays whenever the source is enabled.</summary>
    public bool PlaysOnWake
    {
        get => _playsOnWake;
        set => _playsOnWake = value;
    }

    /// <summary>The reverb of the source's surroundings.</summary>
    public ReverbPreset Reverb { get; set; }

    /// <summary>Whether the source is muted. Its sounds continue silently.</summary>
    public bool IsMuted
    {
        get => _isMuted;
        set => _isMuted = value;
    }

    /// <summary>Volume from 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = Maths.Clamp01(value);
    }

    /// <summary>Playback speed and pitch: 1 as recorded, 2 an octave higher, at most 3. At 0 the sound pauses.</summary>
    public float Pitch
    {
        get => _pitch;
        set => _pitch = Maths.Clamp(value, 0f, MaxPitch);
    }

    /// <summary>Balance from -1 (left) to 1 (right), for the part of the sound that isn't spatial.</summary>
    public float Pan
    {
        get => _pan;
        set => _pan = Maths.Clamp(value, -1f, 1f);
    }

    /// <summary>How much the sound depends on the position: at 0 it is the same everywhere, at 1 it comes from the object.</summary>
    public float Space
    {
        get => _space;
        set => _space = Maths.Clamp01(value);
    }

    /// <summary>Up to this distance, in metres, the sound has its full volume. At twice the distance, the volume is half.</summary>
    public float NearDistance
    {
        get => _nearDistance;
        set => _nearDistance = MathF.Max(0.01f, value);
    }

    /// <summary>Distance in metres from which the sound is inaudible.</summary>
    public float FarDistance
    {
        get => _farDistance;
        set => _farDistance = MathF.Max(0.01f, value);
    }

    /// <summary>Cutoff frequency of the low-pass filter, in hertz.</summary>
    public float LowPass
    {
        get => _lowPass;
        set => _lowPass = Maths.Clamp(value, 10f, NoLowPass);
    }
}
