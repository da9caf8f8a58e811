namespace Engine;

/// <summary>One clip of a player, with its own clock, speed and weight.</summary>
public sealed class ClipState
{
    private readonly ClipPlayer _player;
    private double _time;
    private bool _isEnabled;

    internal ClipBinding? Binding;

    /// <summary>The clip began in this frame, which still shows its first pose.</summary>
    internal bool IsNew;

    internal ClipState(ClipPlayer player, AnimationClip clip, string name)
    {
        (_player, Clip, Name) = (player, clip, name);
        WrapMode = clip.WrapMode;
    }

    public AnimationClip Clip { get; }
    public string Name { get; }

    /// <summary>How fast the clip plays. 0 holds the pose, less than 0 plays backwards.</summary>
    public float Speed { get; set; } = 1f;

    /// <summary>How much the clip counts beside others that are enabled too.</summary>
    public float Weight { get; set; } = 1f;

    /// <summary>How the state goes on at the clip's end; the clip's own way unless set.</summary>
    public WrapMode WrapMode { get; set; }

    public float Length => Clip.Length;

    /// <summary>Seconds since its start. Runs on through the rounds of a loop.</summary>
    public float Time
    {
        get => (float)_time;
        set => _time = value;
    }

    /// <summary>The time since its start, with 1 for the whole length.</summary>
    public float NormalizedTime
    {
        get => Length > 0f ? (float)(_time / Length) : 0f;
        set => _time = value * (double)Length;
    }

    /// <summary>Whether the clip moves its object. It goes on by itself while its player is enabled.</summary>
    public bool Enabled
    {
        get => _isEnabled;
        set
        {
            if (_isEnabled == value) return;
            _isEnabled = IsNew = value;
            if (value) _player.Await();
        }
    }

    internal bool Loops => WrapMode is WrapMode.Loop or WrapMode.PingPong;

    /// <summary>Moves on by a frame. Answers false when it has reached its end, where it is shown once more.</summary>
    internal bool Advance(SceneObject target, out float shown)
    {
        double from = _time;
        bool isFirst = IsNew;
        if (!isFirst) _time += Clock.FrameTime * Speed;
        IsNew = false;
        bool goesOn = true;
        if (!Loops && WrapMode != WrapMode.ClampForever)
        {
            goesOn = Speed >= 0f ? _time < Length || Speed == 0f : _time > 0.0;
            // A clip without a length has one picture, and one that begins at its end has its last.
            if (!goesOn) _time = Speed >= 0f ? Length : 0.0;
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
