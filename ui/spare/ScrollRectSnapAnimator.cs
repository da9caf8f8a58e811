/*
 * Drives a paged view with a small state machine. Wait counts down and picks the direction, Change
 * moves the view by one page and returns to Wait, and Touch holds everything until the player has
 * let go for a while. OnInteract can enter Touch from any state, and Restart goes back to the
 * first page, also whenever the view reinitializes. The view's own snapping is on only during
 * Touch, because otherwise the animator sets the position itself.
 */
namespace Zorvik.UI;

/// <summary>Automatically scrolls through all pages and back. Pauses while the player touches the view.</summary>
public sealed class ScrollRectSnapAnimator : Component
{
    private enum AnimState
    {
        Wait = 0,
        Change = 1,
        Touch = 2,
    }

    [Authored(isOptional: false)]
    internal ScrollRectSnap? _scrollRectSnap;

    // In seconds.
    [Authored]
    internal float _waitTime = 1f;

    [Authored]
    internal float _changeTime = 1f;

    [Authored]
    internal float _pauseAfterTouchTime = 1f;

    [Authored]
    internal bool _inverseStartDirection;

    /// <summary>
    /// The progress of a movement (0 to 1) is multiplied by the curve's value at that progress. Without keyframes, the view jumps from page to page.
    /// </summary>
    [Authored]
    internal AnimationCurve _animationCurve = new();

    private AnimState _state;
    /// <summary>
    /// Seconds left in the current state. Enter sets it together with the state, and OnFrame counts
    /// it down before the state's method runs.
    /// </summary>
    private float _stateTimer;
    private bool _isInteract;
    /// <summary>
    /// The page where the view rests, or the page it is leaving during Change. It advances only
    /// when the movement ends.
    /// </summary>
    private int _curElement;
    private int _animDir = 1;
    private int _elementCount = 2;
    private Listeners<Action<int>> _startMoveEvent;
    private Listeners<Action<int>> _stopMoveEvent;

    /// <summary>
    /// Raised with the index of the destination page.
    /// </summary>
    public event Action<int> StartMove
    {
        add => _startMoveEvent.Add(value);
        remove => _startMoveEvent.Remove(value);
    }

    /// <summary>
    /// Raised with the index of the page reached. A movement cut short by a touch or a restart does
    /// not raise it.
    /// </summary>
    public event Action<int> StopMove
    {
        add => _stopMoveEvent.Add(value);
        remove => _stopMoveEvent.Remove(value);
    }

    public ScrollRectSnap? ScrollRectSnap
    {
        get => _scrollRectSnap;
        set => _scrollRectSnap = value;
    }

    public float WaitTime
    {
        get => _waitTime;
        set => _waitTime = value;
    }

    public float ChangeTime
    {
        get => _changeTime;
        set => _changeTime = value;
    }

    public float PauseAfterTouchTime
    {
        get => _pauseAfterTouchTime;
        set => _pauseAfterTouchTime = value;
    }

    public bool InverseStartDirection
    {
        get => _inverseStartDirection;
        set => _inverseStartDirection = value;
    }

    public AnimationCurve AnimationCurve
    {
        get => _animationCurve;
        set => _animationCurve = value;
    }

    public void Restart()
    {
        _isInteract = false;
        _curElement = 0;
        _animDir = _inverseStartDirection ? -1 : 1;
        Enter(AnimState.Wait, _waitTime);
        if (_scrollRectSnap == null)
            return;
        _elementCount = _scrollRectSnap.NbElement;
        _scrollRectSnap.EnableSnap(false);
        _scrollRectSnap.ForceItemScrollPosition(0f);
    }

    protected override void OnWake()
    {
        // Stays subscribed until destruction, unlike the touch listener, which follows enabling
        // and disabling. A reinitialized view therefore restarts the sequence even while this
        // component is disabled.
        if (_scrollRectSnap != null)
            _scrollRectSnap.Reinitialized += Restart;
    }

    protected override void OnEnable()
    {
        if (_scrollRectSnap != null)
            _scrollRectSnap.Interact += OnInteract;
    }

    protected override void OnFirstFrame() => Restart();

    protected override void OnFrame()
    {
        _stateTimer -= Clock.FrameTime;
        if (_state == AnimState.Wait)
            Wait();
        else if (_state == AnimState.Change)
            Change();
        else
            Touch();
    }

    protected override void OnDisable()
    {
        if (_scrollRectSnap == null)
            return;
        _scrollRectSnap.ForceItemScrollPosition(0f);
        _scrollRectSnap.Interact -= OnInteract;
    }

    protected override void OnDestroy()
    {
        if (_scrollRectSnap != null)
            _scrollRectSnap.Reinitialized -= Restart;
        _startMoveEvent = default;
        _stopMoveEvent = default;
    }

    private void Wait()
    {
        // With a single page or none there is nowhere to go, so the view stays in Wait.
        if (_elementCount <= 1 || _stateTimer > 0f)
            return;
        // Turns round at the ends, so three pages are shown as 0, 1, 2, 1, 0. It also brings an
        // index outside the pages back into range.
        if (_curElement >= _elementCount - 1)
        {
            _curElement = _elementCount - 1;
            _animDir = -1;
        }
        else if (_curElement < 1)
        {
            _curElement = 0;
            _animDir = 1;
        }
        Enter(AnimState.Change, _changeTime);
        _startMoveEvent.Alive?.Invoke(Math.Clamp(_curElement + _animDir, 0, _elementCount - 1));
    }

    private void Change()
    {
        // Checked before the division below, so a change time of zero finishes in its first frame
        // instead of dividing by zero.
        if (_stateTimer <= 0f)
        {
            _curElement += _animDir;
            _scrollRectSnap!.ForceItemScrollPosition(-_curElement);
            Enter(AnimState.Wait, _waitTime);
            _stopMoveEvent.Alive?.Invoke(_curElement);
            return;
        }
        // Scroll positions are negative page indices. Moving on from page 1 with a quarter of the
        // time left, part is 0.75. If the curve gives 0.8 there, the progress is 0.6 and the
        // position is -1.6.
        float part = 1f - _stateTimer / _changeTime;
        _scrollRectSnap!.ForceItemScrollPosition(-(_curElement + part * Maths.Clamp01(_animationCurve.Evaluate(part)) * _animDir));
    }

    private void Touch()
    {
        // Refilled while the player is still touching, so the pause counts from the release.
        if (_isInteract)
            _stateTimer = _pauseAfterTouchTime;
        if (_stateTimer > 0f)
            return;
        Enter(AnimState.Wait, _changeTime);
        _scrollRectSnap!.EnableSnap(false);
        // Continues from the page where the player left the view, not from the one before the
        // touch.
        _curElement = _scrollRectSnap.GetNearestSnapMarkId();
    }

    private void Enter(AnimState state, float seconds)
    {
        _state = state;
        _stateTimer = seconds;
    }

    private void OnInteract(bool isInteract)
    {
        _isInteract = isInteract;
        // A release only clears the flag. Touch then lets the pause run out and resumes the
        // sequence.
        if (!isInteract)
            return;
        Enter(AnimState.Touch, _pauseAfterTouchTime);
        _scrollRectSnap!.EnableSnap(true);
    }
}
