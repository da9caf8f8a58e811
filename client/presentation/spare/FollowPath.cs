using Zorvik.TrackCommon;

/// <summary>What the follower does at the end of the path.</summary>
public enum FollowPathWrapMode
{
    /// <summary>The follower starts again.</summary>
    Loop = 0,
    PingPong = 1,

    /// <summary>The follower returns to its start and stops.</summary>
    Once = 2,

    /// <summary>The follower stops at the end.</summary>
    Clamp = 3,
}

/// <summary>
/// Moves an object along a spline at constant speed, facing ahead. The object's initial pose and its animation are relative to the spline.
/// </summary>
public sealed class FollowPath : Engine.Component
{
    [Authored]
    internal Spline _spline = null!;

    /// <summary>Metres per second.</summary>
    [Authored]
    internal float _speed = 0.02f;

    [Authored]
    internal float _initialDistance;

    [Authored]
    internal FollowPathWrapMode _wrapMode;

    /// <summary>Whether the follower doesn't tilt on slopes.</summary>
    [Authored]
    internal bool _lockY;

    [Authored]
    internal bool _playOnStart = true;

    [Authored]
    internal bool _enableAnimations;

    private (Vector3 Position, Quaternion Rotation) _initialPose;
    private bool _playing;
    private bool _pause;
    private bool _pauseNextUpdate;
    private bool _backwardDirection;

    public float Distance { get; private set; }

    /// <summary>The spline's time at <see cref="Distance"/>.</summary>
    public float LinearTime { get; private set; }
    public float SplineLength => _spline != null ? _spline.LinearSpline.Length : 0f;
    public float TotalTime => SplineLength / _speed;

    public bool Play
    {
        get => _playing;
        set
        {
            if (value)
                StartPlay();
            else
                StopPlay();
        }
    }

    public void StartPlay()
    {
        if (_playing)
            ResetPose();
        Distance = _initialDistance;
        _initialPose = (Transform.LocalPosition, Transform.LocalRotation);
        _playing = true;
        _pause = false;
    }

    /// <summary>Stops the movement and resets the object to its initial pose.</summary>
    public void StopPlay()
    {
        if (_playing)
            ResetPose();
        _playing = false;
    }

    protected override void OnFirstFrame()
    {
        if (_playOnStart)
            StartPlay();
    }

    protected override void OnFrame()
    {
        // The animation of this frame starts from the initial pose.
        if (_playing && !_pause && _enableAnimations)
            ResetPose();
    }

    protected override void OnLateFrame()
    {
        if (!_playing || _pause || _spline == null)
            return;
        UpdateTransform();
        if (_pauseNextUpdate)
        {
            _pauseNextUpdate = false;
            _pause = true;
        }
        else
            Advance(Clock.FrameTime * _speed);
    }

    private void UpdateTransform()
    {
        LinearTime = _spline.LinearSpline.GetLinearTime(Distance);
        Vector3 ahead = _spline.GetTangent(LinearTime);
        if (_lockY)
            ahead = (ahead with { Y = 0f }).Normalized;
        Quaternion turn = ahead == Vector3.Zero ? Quaternion.Identity : Quaternion.LookRotation(ahead);
        (Vector3 position, Quaternion rotation) = _enableAnimations ? (Transform.LocalPosition, Transform.LocalRotation) : _initialPose;
        Transform.LocalPosition = _spline.GetPosition(LinearTime) + turn * position;
        Transform.LocalRotation = turn * rotation;
    }

    private void Advance(float step)
    {
        float next = Distance + (_backwardDirection ? -step : step);
        bool isAtEnd = next > SplineLength;
        if (next < 0f || (isAtEnd && _wrapMode == FollowPathWrapMode.PingPong))
        {
            _backwardDirection = !_backwardDirection;
            next = Distance + (_backwardDirection ? -step : step);
        }
        else if (isAtEnd && _wrapMode == FollowPathWrapMode.Loop)
            next = 0f;
        else if (isAtEnd && _wrapMode == FollowPathWrapMode.Once)
        {
            next = _initialDistance;
            _pauseNextUpdate = true;
        }
        else if (isAtEnd)
            _pause = true;
        Distance = next;
    }

    private void ResetPose() => (Transform.LocalPosition, Transform.LocalRotation) = _initialPose;
}
