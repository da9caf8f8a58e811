namespace Zorvik.Inputs;

/// <summary>A TV remote with a touch surface for taps, swipes and menu navigation.</summary>
public sealed class SiriRemoteInputDevice : EngineInputDevice
{
    /// <summary>Seconds within which a second tap counts as a double tap.</summary>
    private const float _doubleTapDelay = 0.2f;

    /// <summary>Taps up to this distance from the centre have no direction. The edge is at 1.</summary>
    private const float _tapToNavigateThreshold = 0.6f;

    /// <summary>Distance that a finger moves per step in a menu, as a fraction of the surface's size.</summary>
    private const float _touchNavigateThreshold = 0.4f;

    private readonly TouchDeviceInput.Toucher _toucher = new() { Kind = TouchKind.Indirect };
    private readonly TouchDeviceInput.Swiper _swiper = new() { Kind = TouchKind.Indirect };
    private Vector2 _potentialTapStartPos;
    private Vector2 _accumulatedTouchMotion;
    private float _lastTaptime;
    private bool _doubleTapStart;
    private bool _isWaitingForSecondTap;
    private Listeners<Action> _tapEvent;
    private Listeners<Action> _doubleTapEvent;
    private Listeners<Action<Vector2>> _moveEvent;
    private Listeners<Action<Vector2, Vector2, TouchPhase>> _touchEvent;
    private Listeners<Action<Vector2, Vector2, float>> _swipeEvent;
    private Listeners<Action<Vector2, Vector2, float>> _swipeNavigationEvent;

    public SiriRemoteInputDevice()
    {
        _toucher.SetTouchCallback(OnToucherTouch);
        _toucher.SetPotentialTapStartCallback(OnToucherStartTap);
        _toucher.SetTapCallback(OnToucherTap);
        _swiper.SetSwipeCallback(OnSwiperSwipe);
    }

    public event Action OnTap
    {
        add => _tapEvent.Add(value);
        remove => _tapEvent.Remove(value);
    }

    public event Action OnDoubleTap
    {
        add => _doubleTapEvent.Add(value);
        remove => _doubleTapEvent.Remove(value);
    }

    /// <summary>Raised for each step in a menu.</summary>
    public event Action<Vector2> OnMove
    {
        add => _moveEvent.Add(value);
        remove => _moveEvent.Remove(value);
    }

    /// <summary>Raised with the position, motion and phase of a finger on the remote.</summary>
    public event Action<Vector2, Vector2, TouchPhase> OnTouch
    {
        add => _touchEvent.Add(value);
        remove => _touchEvent.Remove(value);
    }

    /// <summary>Raised with a swipe's start, movement and duration in seconds.</summary>
    public event Action<Vector2, Vector2, float> OnSwipe
    {
        add => _swipeEvent.Add(value);
        remove => _swipeEvent.Remove(value);
    }

    public event Action<Vector2, Vector2, float> OnSwipeNavigation
    {
        add => _swipeNavigationEvent.Add(value);
        remove => _swipeNavigationEvent.Remove(value);
    }

    private static MenuContextManager Menus => MenuContextContainer.Instance.MenuContextManager;

    private bool IsTapCentered =>
        MathF.Abs(_potentialTapStartPos.X) < _tapToNavigateThreshold && MathF.Abs(_potentialTapStartPos.Y) < _tapToNavigateThreshold;

    public bool IsTouching() => _toucher.GetTouchCount() > 0;

    public override void Update(ulong updateTick, float deltaTime)
    {
        base.Update(updateTick, deltaTime);
        // Raise a pending tap before a new tap can replace it.
        RaiseSingleTap();
        _toucher.Update();
        _swiper.Update();
    }

    private void RaiseSingleTap()
    {
        if (!_isWaitingForSecondTap || Clock.GameTime - _lastTaptime < _doubleTapDelay)
            return;
        _isWaitingForSecondTap = false;
        RequestActivation();
        _tapEvent.Alive?.Invoke();
    }

    private void OnToucherTouch(TouchData touch)
    {
        RequestActivation();
        if (!Menus.CanUseTouchNavigation())
        {
            _accumulatedTouchMotion = Vector2.Zero;
            _touchEvent.Alive?.Invoke(touch.Position, touch.DeltaPosition, touch.Phase);
            return;
        }
        _accumulatedTouchMotion = touch.IsHeld
            ? _accumulatedTouchMotion + new Vector2(touch.DeltaPosition.X / Screen.Width, touch.DeltaPosition.Y / Screen.Height)
            : Vector2.Zero;
        if (_accumulatedTouchMotion.Length <= _touchNavigateThreshold)
            return;
        Vector2 way = _accumulatedTouchMotion.Normalized;
        _accumulatedTouchMotion = Vector2.Zero;
        _moveEvent.Alive?.Invoke(way);
    }

    /// <summary>Stores where a tap begins: 0 is the centre of the surface, 1 its edge.</summary>
    private void OnToucherStartTap(Vector2 position) =>
        _potentialTapStartPos = new Vector2(position.X / Screen.Width, position.Y / Screen.Height) * 2f - Vector2.One;

    private void OnToucherTap(Vector2 position)
    {
        RequestActivation();
        bool isSecond = _doubleTapStart && Clock.GameTime - _lastTaptime < _doubleTapDelay;
        _doubleTapStart = !isSecond;
        _lastTaptime = Clock.GameTime;
        if (isSecond)
            ProcessDoubleTap();
        else
            ProcessSingleTap();
    }

    /// <summary>Handles a tap. A tap near an edge moves the menu's selection in that direction.</summary>
    private void ProcessSingleTap()
    {
        if (IsTapCentered)
            _isWaitingForSecondTap = true;
        else
            _moveEvent.Alive?.Invoke(new Vector2(Edge(_potentialTapStartPos.X), Edge(_potentialTapStartPos.Y)));
    }

    private void ProcessDoubleTap()
    {
        if (!IsTapCentered || !_isWaitingForSecondTap)
            return;
        _isWaitingForSecondTap = false;
        _doubleTapEvent.Alive?.Invoke();
    }

    private void OnSwiperSwipe(Vector2 start, Vector2 movement, float duration)
    {
        RequestActivation();
        (Menus.CanUseSwipeNavigation() ? _swipeNavigationEvent : _swipeEvent).Alive?.Invoke(start, movement, duration);
    }

    private static float Edge(float place) => MathF.Abs(place) > _tapToNavigateThreshold ? MathF.Sign(place) : place;
}
