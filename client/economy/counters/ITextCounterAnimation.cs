namespace Zorvik.UI.Animation;

/// <summary>Animates how an amount leaves or reaches a counter.</summary>
public abstract class ITextCounterAnimation : Component
{
    private static readonly List<ITextCounterAnimation> _animationsPlaying = [];

    /// <summary>The amount of the next animation.</summary>
    private protected float _amount;

    private bool _isStarted;
    private bool _isFinished;
    private bool _isPaused;
    private Tween? _pulse;
    private Listeners<Action> _lastIncrementLeavedEvent;
    private Listeners<Action> _animationFinishedEvent;

    public event Action LastIncrementLeavedEvent
    {
        add => _lastIncrementLeavedEvent.Add(value);
        remove => _lastIncrementLeavedEvent.Remove(value);
    }

    public event Action AnimationFinishedEvent
    {
        add => _animationFinishedEvent.Add(value);
        remove => _animationFinishedEvent.Remove(value);
    }

    public bool IsStarted => _isStarted;
    public bool IsFinished => _isFinished;
    public bool IsPaused => _isPaused;

    public static void PauseAll()
    {
        foreach (ITextCounterAnimation animation in _animationsPlaying)
            animation.Pause();
    }

    public static void UnpauseAll()
    {
        foreach (ITextCounterAnimation animation in _animationsPlaying)
            animation.Unpause();
    }

    /// <summary>Stops sending further parts of the amount. Parts that are already moving still reach their target.</summary>
    public void Pause() => _isPaused = true;

    public void Unpause() => _isPaused = false;

    public void SetAmount(float amount) => _amount = amount;

    public void StartAnimation(float amount)
    {
        _amount = amount;
        StartAnimation();
    }

    public virtual void StartAnimation()
    {
        if (_isStarted)
            SkipAnimation();
        _isStarted = true;
        _isFinished = false;
        _animationsPlaying.Add(this);
    }

    public virtual void SkipAnimation() => AnimationFinished();

    protected virtual void LastIncrementLeaved() => _lastIncrementLeavedEvent.Alive?.Invoke();

    protected virtual void AnimationFinished()
    {
        _isStarted = false;
        _isFinished = true;
        _animationsPlaying.Remove(this);
        _animationFinishedEvent.Alive?.Invoke();
    }

    /// <summary>Completes the animation, so that no amount is lost when the screen closes.</summary>
    protected override void OnDisable()
    {
        if (_isStarted)
            SkipAnimation();
    }

    protected override void OnDestroy() => _lastIncrementLeavedEvent = _animationFinishedEvent = default;

    /// <summary>Enlarges and shrinks an object once. A pulse that is still running is completed first.</summary>
    private protected Tween Pulse(Transform target, Vector3 scale, float growSeconds, float shrinkSeconds, Ease ease)
    {
        _pulse?.Kill(complete: true);
        _pulse = new TweenSequence()
            .Append(Tween.Scale(target, scale, growSeconds).With(ease))
            .Append(Tween.Scale(target, Vector3.One, shrinkSeconds).With(ease));
        return _pulse;
    }

    private protected void EndPulse() => _pulse?.Kill(complete: true);
}
