using Zorvik.Inputs;

namespace DeduzazovudIrad;

// Treats the touch surface of a TV remote as a stick. The stick's centre starts at the first touch and slowly follows the finger.
public sealed partial class CameraFreeRoam
{
    /// <summary>Sensitivity of the emulated stick, by the finger's distance from its centre.</summary>
    [Authored]
    internal AnimationCurve _siriRemoteSensitivityCurve = new();

    [Authored]
    internal float _remoteTouchAppliedVelocityFactor = 1f;

    /// <summary>How far the finger must be from the stick's centre for full deflection, as a fraction of the screen's width.</summary>
    [Authored]
    internal float _remoteWidthRatioForMaxMotion = 0.2f;

    /// <summary>Seconds in which the stick's centre moves to the finger.</summary>
    [Authored]
    internal float _remoteTouchMotionSmoothDuration = 0.3f;

    /// <summary>The camera's speed when it is zoomed in completely, as a fraction of the normal speed.</summary>
    [Authored]
    internal float _remoteMinDistanceSpeedFactor = 0.5f;

    [Authored]
    internal bool _allowRemoteMoveControl = true;

    private Vector3 _remoteTouchMotionCenter;
    private Vector3 _remoteTouchMotionArrow;
    private Vector3 _remoteTouchMotionCenterVelocity;
    private bool _remoteTouchAsBegan;

    /// <summary>Whether the remote moves the camera directly. If false, the remote moves a cursor, and the camera follows the cursor.</summary>
    public bool AllowRemoteMoveControl
    {
        get => _allowRemoteMoveControl;
        set => _allowRemoteMoveControl = value;
    }

    public void OnRemoteTouch(Vector2 position, Vector2 motion, TouchPhase phase)
    {
        if (
            !_allowRemoteMoveControl
            || !CanMove
            || !InputManager.HasMainDevice()
            || !ZorvikStandaloneInputModule.IsCurrentDeviceAnAppleTVRemote()
        )
            return;
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is { submit.IsPressed: true })
        {
            // A press selects something, so the camera stops.
            _roamingIntentVelocity = _currentInertiaVelocity = Vector3.Zero;
            phase = TouchPhase.Ended;
        }
        else if (!_remoteTouchAsBegan && phase is TouchPhase.Moved or TouchPhase.Stationary)
            phase = TouchPhase.Began;

        bool isOver = phase is TouchPhase.Ended or TouchPhase.Canceled;
        _remoteTouchMotionArrow = isOver ? Vector3.Zero : new Vector3(position.X, -position.Y, 0f) * _remoteTouchAppliedVelocityFactor;
        if (isOver || phase == TouchPhase.Began)
        {
            _remoteTouchMotionCenter = _remoteTouchMotionArrow;
            _remoteTouchMotionCenterVelocity = Vector3.Zero;
            _remoteTouchAsBegan = !isOver;
        }
        if (isOver)
            _currentInertiaVelocity = _roamingIntentVelocity;
        OnGamepadFreeMoveChange(UpdateRemoteStick());
    }

    /// <summary>Returns the deflection of the emulated stick.</summary>
    private Vector2 UpdateRemoteStick()
    {
        float farthest = Screen.Width * _remoteWidthRatioForMaxMotion;
        Vector3 pushed = _remoteTouchMotionArrow - _remoteTouchMotionCenter;
        if (pushed.Length > farthest)
            pushed = pushed.Normalized * farthest;
        _remoteTouchMotionCenter = Maths.SmoothDamp(
            _remoteTouchMotionArrow - pushed,
            _remoteTouchMotionArrow,
            ref _remoteTouchMotionCenterVelocity,
            _remoteTouchMotionSmoothDuration,
            Clock.FrameTime
        );
        float sensitivity = _siriRemoteSensitivityCurve.Evaluate(new Vector2(pushed.X / Screen.Width, pushed.Y / Screen.Height).Length);
        float start = GetDistanceFromRatio(_startingDistanceRatio);
        return new Vector2(pushed.X, -pushed.Y)
            * (
                sensitivity
                / farthest
                * Maths.Lerp(_remoteMinDistanceSpeedFactor, 1f, Maths.InverseLerp(_minDistance, start, _currentDistance))
            );
    }
}
