using Zorvik.Common;
using Zorvik.Inputs;

namespace DeduzazovudIrad;

// Player input: fingers, the mouse or a stick move and zoom the camera.
public sealed partial class CameraFreeRoam
{
    private const float ZoomToggleSeconds = 0.5f;

    /// <summary>Zoom of one wheel notch, as a fraction of the range of distances.</summary>
    private const float WheelZoomRatio = 0.08f;

    [Authored]
    internal bool _useAttenuation;

    [Authored]
    internal CameraFreeRoamIntentAttenuation _attenuation = new();

    /// <summary>How far the camera zooms when two fingers move apart by the width of the screen, in metres.</summary>
    [Authored]
    internal float _distancePerPinchRatio = 20f;

    /// <summary>Metres per second, at full deflection of the stick.</summary>
    [Authored]
    internal float _stickAppliedVelocity = 30f;

    [Authored]
    internal float _stickDeadZone = 0.2f;

    [Authored]
    internal float _stickNormalDampDuration = 0.1f;

    [Authored]
    internal float _stickIntentDampDuration = 0.1f;

    // Acceleration and maximum speed of the zoom with a gamepad, in m/s² and m/s. The curves below scale the maximum speed.
    [Authored]
    internal float _gamepadZoomAcceleration = 100f;

    [Authored]
    internal float _gamepadZoomMaxSpeedByDistance = 50f;

    [Authored]
    internal AnimationCurve _gamepadZoomMaxSpeedByDistanceToMinCurve = new();

    [Authored]
    internal AnimationCurve _gamepadZoomMaxSpeedByDistanceToMaxCurve = new();

    [Authored]
    internal bool _allowRemoteZoom = true;

    private Vector2 _lastTouchPosition;
    private float _gamepadZoomVelocity;

    /// <summary>The last frame with gamepad zoom. After a gap, the zoom starts slowly again.</summary>
    private int _gamepadZoomFrame;
    private Vector3 _stickAimedNormalRaw;
    private Vector3 _stickAimedNormalDamped;
    private Vector3 _stickAimedNormalDampVelocity;
    private Vector3 _stickRoamingIntentVelocityDamped;
    private Vector3 _stickRoamingIntentVelocityDampVelocity;

    public bool IsPlaneGripped => _currentControl is ControlType.TouchGrip or ControlType.PinchGrip;

    public void OnTouch(Vector2 position, Vector2 motion, TouchPhase phase)
    {
        if (!CanMove)
            return;
        bool isOver = phase is TouchPhase.Ended or TouchPhase.Canceled;
        if (_currentControl == ControlType.None && !isOver)
            GripStarted(position, ControlType.TouchGrip);
        else if (_currentControl == ControlType.TouchGrip)
        {
            UpdateRoamingIntentVelocity(position);
            if (isOver)
                GripEnded();
        }
    }

    public void OnPinch(TouchDeviceInput.Pinch pinch)
    {
        if (_currentControl != ControlType.PinchGrip)
        {
            if ((pinch.phase is PinchPhase.Began or PinchPhase.Hold) && (CanMove || CanZoom))
                GripStarted(pinch.position, ControlType.PinchGrip);
            return;
        }
        if (CanMove)
            UpdateRoamingIntentVelocity(pinch.position);
        if (pinch.phase != PinchPhase.Ended)
        {
            if (CanZoom)
                SetWantedDistance(_wantedDistance - _distancePerPinchRatio * pinch.deltaMagnitude / Screen.Width);
        }
        else if (CanMove && Touches.Count == 1 && Touches.Get(0) is { Phase: not (TouchPhase.Ended or TouchPhase.Canceled) } left)
            GripChanged(left.Position, ControlType.TouchGrip);
        else
            GripEnded();
    }

    public void GripStarted(Vector2 screenPosition, ControlType controlType)
    {
        // A second finger takes over from the first.
        if (_currentControl != ControlType.None)
            GripEnded();
        GripChanged(screenPosition, controlType);
        CancelInertia();
    }

    public void GripChanged(Vector2 screenPosition, ControlType controlType)
    {
        _lastTouchPosition = screenPosition;
        _currentControl = controlType;
    }

    /// <summary>Releases the ground. The camera keeps moving for a while.</summary>
    public void GripEnded()
    {
        _currentControl = ControlType.None;
        _inertia = true;
        _inertiaSmoothVelocity = _currentInertiaVelocity;
    }

    /// <summary>Sets the camera's speed so that the ground stays under the finger.</summary>
    public void UpdateRoamingIntentVelocity(Vector2 screenPosition)
    {
        RayHit before = GetScreenPointToGripHit(_lastTouchPosition);
        RayHit now = GetScreenPointToGripHit(screenPosition);
        // If the finger leaves a triangle of the ground, the movement continues on the triangle's plane.
        Vector3 fingerPoint = before.Triangle == now.Triangle ? now.Point : GetScreenPointToTrianglePoint(screenPosition, before);
        _lastTouchPosition = screenPosition;
        // Without elapsed time there is no speed.
        _roamingIntentVelocity = Clock.FrameTime > 0f ? (before.Point - fingerPoint) / Clock.FrameTime : Vector3.Zero;
        if (_useAttenuation)
            _roamingIntentVelocity = _attenuation.Attenuate(_roamingIntentVelocity, Vector3.Distance(Transform.Position, fingerPoint));
    }

    public void OnGamepadRequestMove(Vector2 stick) => OnGamepadFreeMoveChange(stick);

    /// <summary>Moves the camera with the stick, along the slope of the ground. Pushing the stick up moves the camera forwards.</summary>
    public void OnGamepadFreeMoveChange(Vector2 stick)
    {
        if (!CanMove)
            return;
        stick = Utility.ApplyCircularDeadZone(stick, _stickDeadZone, 1f);
        if (stick == Vector2.Zero)
        {
            if (_currentControl == ControlType.Stick)
                GripEnded();
            return;
        }
        _stickAimedNormalRaw = GetAimColliderNormal(GetCurrentlyAimedPoint());
        bool isNew = _currentControl == ControlType.None;
        if (isNew)
        {
            _stickAimedNormalDamped = _stickAimedNormalRaw;
            _stickAimedNormalDampVelocity = Vector3.Zero;
        }
        float time = Clock.FrameTime;
        _stickAimedNormalDamped = Maths.SmoothDamp(
            _stickAimedNormalDamped,
            _stickAimedNormalRaw,
            ref _stickAimedNormalDampVelocity,
            _stickNormalDampDuration,
            time
        );
        Vector3 way = (Camera.ScreenToWorldVector(stick) with { Y = 0f }).Normalized.ProjectOnPlane(_stickAimedNormalDamped).Normalized;
        Vector3 velocity = way * (stick.Length * _stickAppliedVelocity);
        if (isNew)
        {
            _currentControl = ControlType.Stick;
            _stickRoamingIntentVelocityDamped = velocity;
            _stickRoamingIntentVelocityDampVelocity = Vector3.Zero;
        }
        _stickRoamingIntentVelocityDamped = Maths.SmoothDamp(
            _stickRoamingIntentVelocityDamped,
            velocity,
            ref _stickRoamingIntentVelocityDampVelocity,
            _stickIntentDampDuration,
            time
        );
        _roamingIntentVelocity = _stickRoamingIntentVelocityDamped;
    }

    /// <summary>Zooms all the way in, or back to the initial distance.</summary>
    public void OnGamepadRequestChangeZoom()
    {
        if (_currentControl == ControlType.Travel)
            return;
        float start = GetDistanceFromRatio(_startingDistanceRatio);
        bool isFar = _wantedDistance - _minDistance > (start - _minDistance) * 0.5f;
        AimAt(GetCurrentlyAimedPoint(), isFar ? _minDistance : start, ZoomToggleSeconds);
    }

    public void OnGamepadRequestZoom(AxisEventData data)
    {
        if (!_allowRemoteZoom)
            return;
        if (data.Direction == MoveDirection.Up)
            OnGamepadRequestZoomIn();
        else if (data.Direction == MoveDirection.Down)
            OnGamepadRequestZoomOut();
        else
            _gamepadZoomVelocity = 0f;
    }

    public void OnGamepadRequestZoomIn() => ApplyGamepadZoom(_gamepadZoomMaxSpeedByDistanceToMinCurve, -1f);

    public void OnGamepadRequestZoomOut() => ApplyGamepadZoom(_gamepadZoomMaxSpeedByDistanceToMaxCurve, 1f);

    /// <param name="way">-1 zooms in, 1 zooms out.</param>
    public void ApplyGamepadZoom(AnimationCurve speedLimit, float way)
    {
        if (!CanZoom)
            return;
        if (Clock.FrameCount - _gamepadZoomFrame > 1)
            _gamepadZoomVelocity = 0f;
        _gamepadZoomFrame = Clock.FrameCount;
        float fastest = speedLimit.Evaluate(GetRatioFromDistance(_wantedDistance)) * _gamepadZoomMaxSpeedByDistance;
        _gamepadZoomVelocity = Maths.Clamp(_gamepadZoomVelocity + _gamepadZoomAcceleration * Clock.FrameTime, 0f, fastest);
        float step = way * _gamepadZoomVelocity * Clock.FrameTime;
        SetWantedDistance(_wantedDistance + step);
        if (step != 0f)
            _zoomAppliedEvent.Alive?.Invoke();
    }

    private void ReadWheel()
    {
        if (Mouse.Scroll.Y != 0f && CanZoom && !ScrollView.IsPointedAt)
            SetWantedDistance(_wantedDistance - (_maxDistance - _minDistance) * WheelZoomRatio * Mouse.Scroll.Y);
    }

    private void SetWantedDistance(float distance) => _wantedDistance = Maths.Clamp(distance, _minDistance, _maxDistance);
}
