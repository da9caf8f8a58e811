using System.Collections;
using Zorvik.Common;
using Zorvik.Inputs;

namespace DeduzazovudIrad;

// Handles the player's input. Dragging or a stick turns the camera. Two fingers, the wheel or a gamepad's triggers zoom.
public sealed partial class CameraCloseUp
{
    private const float ZoomSeconds = 0.5f;
    private const float MinZoomDuration = 0.0001f;

    /// <summary>One wheel notch zooms as far as a gamepad does in this time, in seconds.</summary>
    private const float SecondsPerNotch = 0.1f;

    /// <summary>Change of the camera's distance, in metres, when two fingers move apart by the width of the screen.</summary>
    [Authored]
    internal float _distancePerPinchRatio = 20f;

    // How far a drag across the whole screen turns the camera, in degrees, at the camera's smallest and greatest distance.
    [Authored]
    internal float _touchSensitivityMinDistance = 100f;

    [Authored]
    internal float _touchSensitivityMaxDistance = 300f;

    // Seconds until the camera comes to rest, and until it reaches the finger's speed.
    [Authored]
    internal float _inertiaDuration = 0.2f;

    [Authored]
    internal float _inertiaBuildDuration = 0.05f;

    // Rotation speed with the stick fully deflected, in degrees per second, and zoom speed, in metres per second.
    [Authored]
    internal float _stickAppliedVelocity = 100f;

    [Authored]
    internal float _gamepadZoomVelocity = 5f;

    [Authored]
    internal float _stickDeadZone = 0.2f;

    /// <summary>Factor for movements on the touch surface of a TV remote.</summary>
    [Authored]
    internal float _remoteAppliedVelocity = 0.475f;

    private readonly Vector3MeanBuffer _stickInputBuffer = new(3);

    // The finger's movement since the last frame in pixels, the camera's rotation speed in degrees per second, and how quickly this speed changes.
    private Vector2 _touchMotion;
    private Vector2 _currentVelocity;
    private Vector2 _currentInertiaVelocity;

    private float _timeStatic;
    private bool _touching;
    private bool _inertia;
    private bool _force;
    private RoutineEx? _zoomRoutine;
    private Listeners<Action<Vector2>> _slideEvent;

    /// <summary>Raised when a finger has moved, even if the camera is blocked.</summary>
    public event Action<Vector2> Slide
    {
        add => _slideEvent.Add(value);
        remove => _slideEvent.Remove(value);
    }

    private float CurrentSensitivity => Maths.Lerp(_touchSensitivityMinDistance, _touchSensitivityMaxDistance, _currentDistanceRatio);

    /// <param name="keepInertia">Whether the camera keeps turning for a while.</param>
    public void StopMove(bool keepInertia)
    {
        _inertia = keepInertia;
        _touching = false;
        _touchMotion = default;
        _currentInertiaVelocity = default;
        if (!keepInertia)
            _currentVelocity = default;
    }

    public void StopZoom()
    {
        RoutineManager.Stop(_zoomRoutine);
        _zoomRoutine = null;
    }

    public void OnTouch(Vector2 position, Vector2 motion, TouchPhase phase)
    {
        if (phase == TouchPhase.Began && CanMove)
        {
            StopZoom();
            _touching = true;
            _inertia = false;
        }
        else if (phase is TouchPhase.Ended or TouchPhase.Canceled)
            StopMove(keepInertia: true);
        else
        {
            _touchMotion += motion;
            if (motion != Vector2.Zero)
                _slideEvent.Alive?.Invoke(motion);
        }
    }

    public void OnRemoteTouch(Vector2 position, Vector2 motion, TouchPhase phase) =>
        OnTouch(position, new Vector2(motion.X, -motion.Y) * _remoteAppliedVelocity, phase);

    public void OnPinch(TouchDeviceInput.Pinch pinch)
    {
        StopZoom();
        // The remaining finger continues to drag.
        if (pinch.phase == PinchPhase.Ended && Touches.Count != 1)
            StopMove(keepInertia: true);
        if (!CanMove)
            return;
        if (pinch.phase == PinchPhase.Began)
        {
            _touching = true;
            _inertia = false;
        }
        if (pinch.phase != PinchPhase.Hold)
            return;
        _wantedDistance -= _distancePerPinchRatio * pinch.deltaMagnitude / Screen.Width;
        _touchMotion += pinch.deltaPosition;
    }

    public void OnGamepadRequestMove(AxisEventData data)
    {
        Vector2 stick = Utility.ApplyCircularDeadZone(data.Vector, _stickDeadZone, 1f);
        Vector3 mean = _stickInputBuffer.Add(new Vector3(stick.X, stick.Y, 0f));
        OnGamePadMove(new Vector2(mean.X, mean.Y));
    }

    public void OnGamePadMove(Vector2 stick)
    {
        if (!CanMove)
            return;
        if (stick != Vector2.Zero)
            _currentVelocity = stick * -_stickAppliedVelocity;
        _inertia = true;
    }

    public void OnGamepadRequestZoom(AxisEventData data)
    {
        if (data.Direction == MoveDirection.Up)
            ZoomBy(Clock.FrameTime);
        else if (data.Direction == MoveDirection.Down)
            ZoomBy(-Clock.FrameTime);
    }

    /// <summary>Zooms all the way in, or out again.</summary>
    public void OnGamepadRequestChangeZoom()
    {
        if (_zoomRoutine is { IsDone: false })
            return;
        bool isFar = _wantedDistance - _currentMinDistance > (_currentMaxDistance - _currentMinDistance) * 0.5f;
        _zoomRoutine = RoutineManager.Start(Zoom(isFar ? _currentMinDistance : _currentMaxDistance, ZoomSeconds));
    }

    /// <param name="distanceRatio">0 is the nearest distance.</param>
    public void ApproachTo(float distanceRatio, float duration)
    {
        StopZoom();
        _zoomRoutine = RoutineManager.Start(Zoom(Maths.Lerp(_currentMinDistance, _currentMaxDistance, distanceRatio), duration));
    }

    /// <param name="duration">In seconds.</param>
    public IEnumerator Zoom(float wantedDistance, float duration)
    {
        StopMove(keepInertia: false);
        float start = _currentDistance;
        float ratio = 0f;
        duration = MathF.Max(MinZoomDuration, duration);
        while (ratio < 1f)
        {
            if (!_paused)
            {
                ratio = Maths.Clamp01(ratio + Clock.FrameTime / duration);
                _wantedDistance = Maths.Lerp(start, wantedDistance, Easing.EaseInOut(ratio, EasingType.Cubic));
            }
            yield return null;
        }
    }

    private void SubscribeToTouches()
    {
        TouchDeviceInputManager.Touch += OnTouch;
        TouchDeviceInputManager.Pinched += OnPinch;
    }

    private void UnsubscribeFromTouches()
    {
        TouchDeviceInputManager.Touch -= OnTouch;
        TouchDeviceInputManager.Pinched -= OnPinch;
    }

    private void ReadWheel()
    {
        if (Mouse.Scroll.Y == 0f || !CanMove)
            return;
        StopZoom();
        ZoomBy(Mouse.Scroll.Y * SecondsPerNotch);
    }

    private void ZoomBy(float seconds) =>
        _wantedDistance = Maths.Clamp(_wantedDistance - _gamepadZoomVelocity * seconds, _currentMinDistance, _currentMaxDistance);

    /// <summary>Returns the rotation in this frame.</summary>
    private Vector2 ConsumeMotion()
    {
        float time = Clock.FrameTime;
        if (_touching && _touchMotion != Vector2.Zero)
        {
            Vector2 turn = _touchMotion * (CurrentSensitivity / Screen.Width);
            _timeStatic = 0f;
            _touchMotion = default;
            // Without elapsed time there is no speed.
            if (time > 0f)
                _currentVelocity = Damp(turn / time, _inertiaBuildDuration, time);
            return turn;
        }
        if (_touching)
        {
            _timeStatic += time;
            _currentVelocity = Vector2.Lerp(
                _currentVelocity,
                Vector2.Zero,
                _inertiaDuration > 0f ? Maths.Clamp01(_timeStatic / _inertiaDuration) : 1f
            );
            return Vector2.Zero;
        }
        if (_force)
        {
            _currentVelocity.Y = 0f;
            return _currentVelocity * time;
        }
        if (!_inertia || time <= 0f)
            return Vector2.Zero;
        _currentVelocity = Damp(Vector2.Zero, _inertiaDuration, time);
        _inertia = _currentVelocity != Vector2.Zero;
        return _inertia ? _currentVelocity * time : Vector2.Zero;
    }

    private Vector2 Damp(Vector2 towards, float duration, float time) =>
        new(
            Maths.SmoothDamp(_currentVelocity.X, towards.X, ref _currentInertiaVelocity.X, duration, float.PositiveInfinity, time),
            Maths.SmoothDamp(_currentVelocity.Y, towards.Y, ref _currentInertiaVelocity.Y, duration, float.PositiveInfinity, time)
        );
}
