namespace Zorvik.UI;

/// <summary>Animates the opacity of a canvas group between two values, once or repeatedly.</summary>
public sealed class AlphaAnimator : Component
{
    private enum PingPongDirection
    {
        Forward = 0,
        Backward = 1,
    }

    [Authored]
    internal CanvasGroup? _currentCanvasGroup;

    [Authored]
    internal bool _autoStart = true;

    /// <summary>Whether to return to the first value.</summary>
    [Authored]
    internal bool _pingPong = true;

    [Authored]
    internal bool _repeat = true;

    [Authored]
    internal bool _smoothAnimation = true;

    [Authored]
    internal bool _forceBeginOnEnable;

    [Authored]
    internal float _beginAlphaValue = 1f;

    [Authored]
    internal float _endAlphaValue;

    /// <summary>Seconds for one direction.</summary>
    [Authored]
    internal float _animationDuration = 1f;

    private bool _active;
    private float _currentTime;
    private float _beginAlpha = 1f;
    private float _endAlpha;
    private PingPongDirection _currentPingPongDirection;
    private Listeners<Action> _animationEndedEvent;

    public event Action AnimationEnded
    {
        add => _animationEndedEvent.Add(value);
        remove => _animationEndedEvent.Remove(value);
    }

    public CanvasGroup? CurrentCanvasGroup
    {
        get => _currentCanvasGroup;
        set => _currentCanvasGroup = value;
    }

    public bool AutoStart
    {
        get => _autoStart;
        set => _autoStart = value;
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

    public float BeginAlphaValue
    {
        get => _beginAlphaValue;
        set => _beginAlphaValue = Maths.Clamp01(value);
    }

    public float EndAlphaValue
    {
        get => _endAlphaValue;
        set => _endAlphaValue = Maths.Clamp01(value);
    }

    public float AnimationDuration
    {
        get => _animationDuration;
        set => _animationDuration = value;
    }

    private CanvasGroup Group
    {
        get
        {
            if (_currentCanvasGroup == null)
                _currentCanvasGroup = GetComponent<CanvasGroup>() ?? SceneObject.AddComponent<CanvasGroup>();
            return _currentCanvasGroup;
        }
    }

    public void StartAlphaAnimator()
    {
        _active = true;
        ForceBeginValue();
    }

    public void ResetAlphaAnimator() => StartAlphaAnimator();

    public void ForceBeginValue() => SetStart(_beginAlphaValue, _endAlphaValue, PingPongDirection.Forward);

    public void ForceEndValue() => SetStart(_endAlphaValue, _beginAlphaValue, PingPongDirection.Backward);

    /// <summary>Stops the animation at one of the two values.</summary>
    /// <param name="direction">True stops at the first value, false at the second.</param>
    public void StopAlphaAnimator(bool direction)
    {
        _active = false;
        if (direction)
            ForceBeginValue();
        else
            ForceEndValue();
        _animationEndedEvent.Alive?.Invoke();
    }

    protected override void OnFirstFrame()
    {
        _active |= _autoStart;
        ForceBeginValue();
    }

    protected override void OnEnable()
    {
        if (_active && _forceBeginOnEnable)
            ForceBeginValue();
    }

    protected override void OnFrame()
    {
        if (!_active)
            return;
        _currentTime += Clock.FrameTime;
        if (_currentTime > _animationDuration)
        {
            bool isBack = !_pingPong || _currentPingPongDirection == PingPongDirection.Backward;
            if (isBack && !_repeat)
            {
                StopAlphaAnimator(_pingPong);
                return;
            }
            if (isBack)
                ForceBeginValue();
            else
                ForceEndValue();
        }
        float way = _animationDuration > 0f ? _currentTime / _animationDuration : 0f;
        if (_smoothAnimation)
            way = way * way * (3f - 2f * way);
        Group.Alpha = Maths.Lerp(_beginAlpha, _endAlpha, way);
    }

    protected override void OnDestroy() => _animationEndedEvent = default;

    private void SetStart(float alpha, float next, PingPongDirection direction)
    {
        _beginAlpha = alpha;
        _endAlpha = next;
        _currentTime = 0f;
        _currentPingPongDirection = direction;
        Group.Alpha = alpha;
    }
}
