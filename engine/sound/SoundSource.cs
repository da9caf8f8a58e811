namespace Engine;

/// <summary>Plays sounds, everywhere alike or from the place of its object.</summary>
public sealed partial class SoundSource : Component
{
    /// <summary>From here up, in hertz, the low-pass filter is off.</summary>
    public const float NoLowPass = 20000f;

    public const float MaxPitch = 3f;

    [Authored(Optional = true)] internal SoundClip? _clip;
    [Authored(Optional = true)] internal SoundGroup? _group;
    [Authored] internal bool _loops;
    [Authored] internal bool _playsOnWake = true;
    [Authored] internal bool _isMuted;
    [Authored] internal float _volume = 1f;
    [Authored] internal float _pitch = 1f;
    [Authored] internal float _pan;
    [Authored] internal float _space;
    [Authored] internal float _nearDistance = 1f;
    [Authored] internal float _farDistance = 500f;
    [Authored] internal float _lowPass = NoLowPass;

    /// <summary>Changing it ends what plays.</summary>
    public SoundClip? Clip
    {
        get => _clip == null ? null : _clip;
        set
        {
            if (ReferenceEquals(_clip, value)) return;
            StopClip();
            _clip = value;
        }
    }

    public SoundGroup? Group
    {
        get => _group == null ? null : _group;
        set => _group = value;
    }

    public bool Loops
    {
        get => _loops;
        set => _loops = value;
    }

    /// <summary>Plays the clip each time the source is enabled.</summary>
    public bool PlaysOnWake
    {
        get => _playsOnWake;
        set => _playsOnWake = value;
    }

    /// <summary>The surroundings of the source.</summary>
    public ReverbPreset Reverb { get; set; }

    /// <summary>A muted source goes on silently.</summary>
    public bool IsMuted
    {
        get => _isMuted;
        set => _isMuted = value;
    }

    /// <summary>The source's volume, from 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = Maths.Clamp01(value);
    }

    /// <summary>Speed and height of the tone: 1 as recorded, 2 an octave higher, at most 3; 0 stands still.</summary>
    public float Pitch
    {
        get => _pitch;
        set => _pitch = Maths.Clamp(value, 0f, MaxPitch);
    }

    /// <summary>-1 left, 1 right; for the flat part of the sound.</summary>
    public float Pan
    {
        get => _pan;
        set => _pan = Maths.Clamp(value, -1f, 1f);
    }

    /// <summary>0 sounds the same everywhere, 1 comes from the object's place.</summary>
    public float Space
    {
        get => _space;
        set => _space = Maths.Clamp01(value);
    }

    /// <summary>Up to this distance, in metres, the sound keeps its full volume; at twice the distance it has half.</summary>
    public float NearDistance
    {
        get => _nearDistance;
        set => _nearDistance = MathF.Max(0.01f, value);
    }

    /// <summary>The distance from which on nothing is heard.</summary>
    public float FarDistance
    {
        get => _farDistance;
        set => _farDistance = MathF.Max(0.01f, value);
    }

    /// <summary>Takes away what lies above this frequency, in hertz.</summary>
    public float LowPass
    {
        get => _lowPass;
        set => _lowPass = Maths.Clamp(value, 10f, NoLowPass);
    }
}
