using Zorvik.Inputs;

public delegate void TouchMoveEvent(Vector2 position, Vector2 deltaPosition, TouchPhase phase);
public delegate void MultiTouchEvent(TouchData data);
public delegate void TouchPositionEvent(Vector2 position);
public delegate void PinchEvent(TouchDeviceInput.Pinch pinch);

/// <param name="movement">From the start to the end, in pixels.</param>
/// <param name="duration">In seconds.</param>
public delegate void SwipeEvent(Vector2 startPosition, Vector2 movement, float duration);

/// <summary>Reports the orientation of the device, and touches that didn't begin on a menu.</summary>
[FrameOrder(-900)]
public sealed class TouchDeviceInputManager : Singleton<TouchDeviceInputManager>
{
    private const int NoFinger = -1;

    private static Listeners<TouchMoveEvent> _touchEvent;
    private static Listeners<MultiTouchEvent> _multiTouchEvent;
    private static Listeners<TouchPositionEvent> _tapEvent;
    private static Listeners<TouchPositionEvent> _doubleTapEvent;
    private static Listeners<TouchPositionEvent> _holdEvent;
    private static Listeners<PinchEvent> _pinchedEvent;
    private static Listeners<SwipeEvent> _swipedEvent;

    [Authored]
    internal TouchDeviceInput.Toucher _toucher = new();

    [Authored]
    internal TouchDeviceInput.Swiper _swiper = new();

    [Authored]
    internal TouchDeviceInput.Pincher _pincher = new();

    [Authored]
    internal TouchDeviceInput.Accelerometer _accelerometer = new();

    private readonly Dictionary<int, bool> _UICatchTouches = [];
    private int _hadOneTouch = NoFinger;
    private bool _eventReceivedWithinFrame;
    private bool _isPinching;

    static TouchDeviceInputManager() => GameLoop.Ended += ClearListeners;

    /// <summary>Raised while a single finger is on the screen. A second finger ends the touch.</summary>
    public static event TouchMoveEvent Touch
    {
        add => _touchEvent.Add(value);
        remove => _touchEvent.Remove(value);
    }

    /// <summary>Raised in each frame for each finger whose touch didn't begin on a menu.</summary>
    public static event MultiTouchEvent MultiTouch
    {
        add => _multiTouchEvent.Add(value);
        remove => _multiTouchEvent.Remove(value);
    }

    public static event TouchPositionEvent Tap
    {
        add => _tapEvent.Add(value);
        remove => _tapEvent.Remove(value);
    }

    public static event TouchPositionEvent DoubleTap
    {
        add => _doubleTapEvent.Add(value);
        remove => _doubleTapEvent.Remove(value);
    }

    public static event TouchPositionEvent Hold
    {
        add => _holdEvent.Add(value);
        remove => _holdEvent.Remove(value);
    }

    public static event PinchEvent Pinched
    {
        add => _pinchedEvent.Add(value);
        remove => _pinchedEvent.Remove(value);
    }

    public static event SwipeEvent Swiped
    {
        add => _swipedEvent.Add(value);
        remove => _swipedEvent.Remove(value);
    }

    public TouchDeviceInput.Toucher ToucherSettings => _toucher;
    public TouchDeviceInput.Swiper SwipeSettings => _swiper;
    public TouchDeviceInput.Pincher PinchSettings => _pincher;
    public TouchDeviceInput.Accelerometer AccelerometerSettings => _accelerometer;

    /// <summary>Time of the last touch event, in real seconds since the program started.</summary>
    public float LastEventDate { get; private set; }

    /// <param name="ignoreMultiTouch">Whether to return false while several fingers touch the screen.</param>
    public static bool IsTouching(bool ignoreMultiTouch) => ignoreMultiTouch ? Touches.Count == 1 : Touches.Count > 0;

    public static Vector2 GetTouchPosition(int index) => Instance._toucher.GetTouchPosition(index);

    public static TouchPhase GetTouchPhase(int index) => Instance._toucher.GetTouchPhase(index);

    public static int GetTouchFingerId(int index) => Instance._toucher.GetTouchFingerId(index);

    public static Vector2 GetTouchPositionByFingerId(int fingerId) => Instance._toucher.GetTouchPositionByFingerId(fingerId);

    public static Vector2 GetTouchDeltaPositionByFingerId(int fingerId) => Instance._toucher.GetTouchDeltaPositionByFingerId(fingerId);

    public static TouchPhase GetTouchPhaseByFingerId(int fingerId) => Instance._toucher.GetTouchPhaseByFingerId(fingerId);

    public static bool IsTouchCatchByUI(int index) => Instance._UICatchTouches.GetValueOrDefault(GetTouchFingerId(index));

    public static bool IsPinching() => Instance._pincher.pinch.phase != PinchPhase.None;

    public static TouchDeviceInput.Pinch GetPinch() => Instance._pincher.pinch;

    // Rotation of the device, in degrees. Roll and yaw are scaled by the player's sensitivity setting.
    public static float GetDeviceRoll() => Instance._accelerometer.Roll * Instance._accelerometer.Sensitivity;

    public static float GetDeviceYaw() => Instance._accelerometer.Yaw * Instance._accelerometer.Sensitivity;

    public static float GetDevicePitch() => Instance._accelerometer.Pitch;

    /// <summary>Returns whether there is a menu at a position. While the race continues behind the menu, only selectable elements count.</summary>
    public static bool IsMenuAt(Vector2 position) =>
        EventSystem.HitAt(position).Target is { } hit
        && hit != null
        && (!GameProxy.Current.RunsBehindMenu || hit.GetComponentInParent<Selectable>() is not null);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
        _toucher.SetTouchCallback(OnTouch);
        _toucher.SetTapCallback(position => RaiseTouchEvent(_tapEvent, position));
        _toucher.SetDoubleTapCallback(position => RaiseTouchEvent(_doubleTapEvent, position));
        _toucher.SetHoldCallback(position => RaiseTouchEvent(_holdEvent, position));
        _swiper.SetSwipeCallback(OnSwipe);
        _pincher.SetPinchCallback(OnPinch);
        LastEventDate = Clock.RealTime;
        Screen.PreventsSleep = true;
    }

    protected override void OnFrame()
    {
        _eventReceivedWithinFrame = false;
        _toucher.Update();
        _swiper.Update();
        _pincher.Update();
        _accelerometer.Sample();
        ReleaseLiftedTouches();
        if (_eventReceivedWithinFrame)
            LastEventDate = Clock.RealTime;
    }

    private void OnTouch(TouchData touch)
    {
        _eventReceivedWithinFrame = true;
        if (touch.Phase == TouchPhase.Began)
            _UICatchTouches[touch.FingerId] = IsMenuAt(touch.Position);
        else if (!_UICatchTouches.ContainsKey(touch.FingerId))
        {
            // The finger was on the screen before this component started.
            _UICatchTouches[touch.FingerId] = true;
            Logger.LogWarning(
                nameof(TouchDeviceInputManager),
                $"OnTouch : _UICatchTouches does not contain finger {touch.FingerId}. Phase = {touch.Phase}"
            );
        }
        if (!_UICatchTouches[touch.FingerId])
        {
            _multiTouchEvent.Alive?.Invoke(touch);
            if (Touches.Count == 1)
                RaiseSingleTouch(touch);
            else if (_hadOneTouch != NoFinger)
                EndSingleTouch();
        }
        if (touch.IsOver && Touches.Count <= 1)
            _hadOneTouch = NoFinger;
    }

    /// <summary>
    /// Forgets whether lifted fingers began on a menu. Called last in each frame, because taps and swipes still need this information.
    /// </summary>
    private void ReleaseLiftedTouches()
    {
        for (int i = 0; i < Touches.Count; i++)
            if (Touches.Get(i) is { Phase: TouchPhase.Ended or TouchPhase.Canceled } lifted)
                _UICatchTouches[lifted.FingerId] = false;
    }

    private void RaiseSingleTouch(TouchData touch)
    {
        TouchPhase phase = _hadOneTouch == NoFinger && touch.IsHeld ? TouchPhase.Began : touch.Phase;
        _hadOneTouch = touch.FingerId;
        _touchEvent.Alive?.Invoke(touch.Position, touch.DeltaPosition, phase);
    }

    private void EndSingleTouch()
    {
        int finger = _hadOneTouch;
        _hadOneTouch = NoFinger;
        _touchEvent.Alive?.Invoke(
            _toucher.GetTouchPositionByFingerId(finger),
            _toucher.GetTouchDeltaPositionByFingerId(finger),
            TouchPhase.Canceled
        );
    }

    private void RaiseTouchEvent(Listeners<TouchPositionEvent> listeners, Vector2 position)
    {
        _eventReceivedWithinFrame = true;
        if (IsSingleTouchFree())
            listeners.Alive?.Invoke(position);
    }

    private void OnSwipe(Vector2 start, Vector2 movement, float duration)
    {
        _eventReceivedWithinFrame = true;
        if (IsSingleTouchFree())
            _swipedEvent.Alive?.Invoke(start, movement, duration);
    }

    private void OnPinch(TouchDeviceInput.Pinch pinch)
    {
        _eventReceivedWithinFrame = true;
        // If listeners have received the beginning of a pinch, they must also receive its end.
        bool isEnd = pinch.phase == PinchPhase.Ended;
        if (_UICatchTouches.ContainsValue(true) && !(isEnd && _isPinching))
            return;
        _isPinching = !isEnd;
        _pinchedEvent.Alive?.Invoke(pinch);
    }

    private bool IsSingleTouchFree() => Touches.Count <= 1 && !_UICatchTouches.ContainsValue(true);

    private static void ClearListeners()
    {
        _touchEvent = default;
        _multiTouchEvent = default;
        _pinchedEvent = default;
        _swipedEvent = default;
        _tapEvent = default;
        _doubleTapEvent = default;
        _holdEvent = default;
    }
}
