namespace Engine;

/// <summary>The state of one clip of a <see cref="ClipPlayer"/>: its time, speed and weight.</summary>
public sealed class ClipState
{
    private readonly ClipPlayer _player;
    private double _time;
    private bool _isEnabled;

    internal ClipBinding? Binding;

    /// <summary>Whether the clip's first frame is still to come. The time doesn't advance in that frame.</summary>
    internal bool IsNew;

    internal ClipState(ClipPlayer player, AnimationClip clip, string name)
    {
        _player = player;
        Clip = clip;
        Name = name;
        WrapMode = clip.WrapMode;
    }

    public AnimationClip Clip { get; }
    public string Name { get; }

    /// <summary>Playback speed. 0 holds the pose, negative values play backwards.</summary>
    public float Speed { get; set; } = 1f;

    /// <summary>Weight of the clip when it is mixed with other enabled clips.</summary>
    public float Weight { get; set; } = 1f;

    /// <summary>What happens at the clip's end. Defaults to the clip's own mode.</summary>
    public WrapMode WrapMode { get; set; }

    public float Length => Clip.Length;

    /// <summary>Seconds since the start. Keeps increasing over the repetitions of a loop.</summary>
    public float Time
    {
        get => (float)_time;
        set => _time = value;
    }

    /// <summary>Time since the start, as a multiple of the clip's length.</summary>
    public float NormalizedTime
    {
        get => Length > 0f ? (float)(_time / Length) : 0f;
        set => _time = value * (double)Length;
    }

    /// <summary>Whether the clip animates its object. Its time advances while the <see cref="ClipPlayer"/> is enabled.</summary>
    public bool Enabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled == value)
                return;
            IsNew = value;
            _isEnabled = value;
            if (value)
                _player.Register();
        }
    }

    internal bool Loops => WrapMode is WrapMode.Loop or WrapMode.PingPong;

    /// <summary>Advances by one frame. Returns false in the clip's last frame.</summary>
    internal bool Advance(SceneObject target, out float shown)
    {
        double from = _time;
        bool isFirst = IsNew;
        if (!isFirst)
            _time += Clock.FrameTime * Speed;
        IsNew = false;
        bool goesOn = true;
        if (!Loops && WrapMode != WrapMode.ClampForever)
        {
            goesOn = Speed >= 0f ? _time < Length || Speed == 0f : _time > 0.0;
            // End exactly at the last pose.
            if (!goesOn)
                _time = Speed >= 0f ? Length : 0.0;
        }
        shown = Clip.Wrap(_time, WrapMode);
        ClipEvents.Collect(target, Clip, WrapMode, from, _time, isFirst);
        return goesOn;
    }

    internal void End()
    {
        _isEnabled = false;
        _time = 0.0;
    }
}
