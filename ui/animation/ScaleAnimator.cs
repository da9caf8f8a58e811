namespace Zorvik.UI;

public enum PingPongDirection
{
    Forward = 0,
    Backward = 1,
}

/// <summary>Animates the scale of an object, once or repeatedly.</summary>
public sealed class ScaleAnimator : Component
{
    [Authored]
    internal bool _autoStart = true;

    /// <summary>If false, the values are relative to the object's own scale.</summary>
    [Authored]
    internal bool _overrideTransformScale = true;

    [Authored]
    internal bool _pingPong = true;

    [Authored]
    internal bool _repeat = true;

    [Authored]
    internal bool _smoothAnimation = true;

    [Authored]
    internal bool _forceBeginOnEnable;

    /// <summary>Seconds for one direction.</summary>
    [Authored]
    internal float _animationDuration = 1f;

    [Authored]
    internal Vector2 _beginScaleValue = Vector2.One;

    [Authored]
    internal Vector2 _endScaleValue = new(1.3f, 1.3f);

    private float _currentTime;
    private float _lerpPercentage;
    private Vector3 _beginScale = Vector3.One;
    private Vector3 _endScale = new(1.3f, 1.3f, 1f);
    private Vector3 _transformScale = Vector3.One;
    private PingPongDirection _currentPingPongDirection;
    private bool _active;

    public bool AutoStart
    {
        get => _autoStart;
        set => _autoStart = value;
    }

    public bool OverrideTransformScale
    {
        get => _overrideTransformScale;
        set => _overrideTransformScale = value;
    }

    public bool PingPong
    {
        get => _pingPong;
        set => _pingPong = value;
    }

    public bool Repeat
    {
        get => _repeat;
        set => _repeat = value;
    }

    public bool SmoothAnimation
    {
        get => _smoothAnimation;
        set => _smoothAnimation = value;
    }

    public bool ForceBeginOnEnable
    {
        get => _forceBeginOnEnable;
        set => _forceBeginOnEnable = value;
    }

    public float AnimationDuration
    {
        get => _animationDuration;
        set => _animationDuration = value;
    }

    public Vector2 BeginScaleValue
    {
        get => _beginScaleValue;
        set => _beginScaleValue = value;
    }

    public Vector2 EndScaleValue
    {
        get => _endScaleValue;
        set => _endScaleValue = value;
    }

    public void StartScaleAnimator()
    {
        _active = true;
        JumpToBegin();
    }

    public void ResetScaleAnimator() => StartScaleAnimator();

    /// <summary>Reverses the direction at the current scale. A stopped animation starts backwards from the end.</summary>
    public void ReverseScaleAnimator()
    {
        float done = _active ? _currentTime : _animationDuration;
        if (!_active || _currentPingPongDirection == PingPongDirection.Forward)
            JumpToEnd();
        else
            JumpToBegin();
        _active = true;
        _currentTime = _animationDuration - done;
    }

    /// <summary>Stops and jumps to the end of the given direction.</summary>
    public void StopScaleAnimator(PingPongDirection direction)
    {
        if (!_active)
            return;
        _active = false;
        if (direction == PingPongDirection.Backward)
            JumpToBegin();
        else
            JumpToEnd();
    }

    protected override void OnEnable()
    {
        _active = _autoStart;
        _transformScale = Transform.LocalScale;
        if (_active && _forceBeginOnEnable)
            JumpToBegin();
    }

    protected override void OnDisable() => Transform.LocalScale = _transformScale;

    protected override void OnFrame()
    {
        if (!_active)
            return;
        _currentTime += Clock.FrameTime;
        if (_currentTime > _animationDuration && !TryContinue())
            return;
        _lerpPercentage = _animationDuration > 0f ? Maths.Clamp01(_currentTime / _animationDuration) : 1f;
        if (_smoothAnimation)
            _lerpPercentage *= _lerpPercentage * (3f - 2f * _lerpPercentage);
        Apply(Vector3.Lerp(_beginScale, _endScale, _lerpPercentage));
    }

    /// <summary>Starts the next direction or repetition. Returns false if the animation has ended.</summary>
    private bool TryContinue()
    {
        bool comesBack = _pingPong && _currentPingPongDirection == PingPongDirection.Forward;
        if (comesBack)
            JumpToEnd();
        else if (_repeat)
            JumpToBegin();
        else
            StopScaleAnimator(_currentPingPongDirection);
        return _active;
    }

    private void JumpToBegin() => SetStart(_beginScaleValue, _endScaleValue, PingPongDirection.Forward);

    private void JumpToEnd() => SetStart(_endScaleValue, _beginScaleValue, PingPongDirection.Backward);

    private void SetStart(Vector2 from, Vector2 to, PingPongDirection direction)
    {
        _beginScale = new Vector3(from.X, from.Y, 1f);
        _endScale = new Vector3(to.X, to.Y, 1f);
        _currentTime = 0f;
        _currentPingPongDirection = direction;
        Apply(_beginScale);
    }

    private void Apply(Vector3 scale) => Transform.LocalScale = _overrideTransformScale ? scale : scale.Multiply(_transformScale);
}
