using Zorvik.Inputs;

namespace DeduzazovudIrad;

// The touch surface of a television's remote is a stick without a middle: that lies where the finger was put down, and comes after one that rests.
public sealed partial class CameraFreeRoam
{
    /// <summary>How much the stick on the remote's surface does, by the length of the finger's way.</summary>
    [Authored] internal AnimationCurve _siriRemoteSensitivityCurve = new();
    [Authored] internal float _remoteTouchAppliedVelocityFactor = 1f;

    /// <summary>How far from the middle the stick on the remote's surface is pushed all the way, as a share of the surface's width.</summary>
    [Authored] internal float _remoteWidthRatioForMaxMotion = 0.2f;

    /// <summary>In seconds.</summary>
    [Authored] internal float _remoteTouchMotionSmoothDuration = 0.3f;

    /// <summary>How much slower the ground goes past from close by, as a share.</summary>
    [Authored] internal float _remoteMinDistanceSpeedFactor = 0.5f;
    [Authored] internal bool _allowRemoteMoveControl = true;

    private Vector3 _remoteTouchMotionCenter, _remoteTouchMotionArrow, _remoteTouchMotionCenterVelocity;
    private bool _remoteTouchAsBegan;

    /// <summary>The remote moves the camera. Where a sight is led over the ground, that takes the ground along.</summary>
    public bool AllowRemoteMoveControl { get => _allowRemoteMoveControl; set => _allowRemoteMoveControl = value; }

    public void OnRemoteTouch(Vector2 position, Vector2 motion, TouchPhase phase)
    {
        if (!_allowRemoteMoveControl || !CanMove || !InputManager.HasMainDevice() || !ZorvikStandaloneInputModule.IsCurrentDeviceAnAppleTVRemote()) return;
        if (ZorvikStandaloneInputModule.Module()?.ActionSet is { submit.IsPressed: true })
        {
            // Who presses wants to have what lies there, and stops.
            _roamingIntentVelocity = _currentInertiaVelocity = Vector3.Zero;
            phase = TouchPhase.Ended;
        }
        else if (!_remoteTouchAsBegan && phase is TouchPhase.Moved or TouchPhase.Stationary) phase = TouchPhase.Began;

        bool isOver = phase is TouchPhase.Ended or TouchPhase.Canceled;
        _remoteTouchMotionArrow = isOver ? Vector3.Zero : new Vector3(position.X, -position.Y, 0f) * _remoteTouchAppliedVelocityFactor;
        if (isOver || phase == TouchPhase.Began)
            (_remoteTouchMotionCenter, _remoteTouchMotionCenterVelocity, _remoteTouchAsBegan) = (_remoteTouchMotionArrow, Vector3.Zero, !isOver);
        if (isOver) _currentInertiaVelocity = _roamingIntentVelocity;
        OnGamepadFreeMoveChange(FollowFinger());
    }

    /// <summary>How far the stick is pushed.</summary>
    private Vector2 FollowFinger()
    {
        float farthest = Screen.Width * _remoteWidthRatioForMaxMotion;
        Vector3 pushed = _remoteTouchMotionArrow - _remoteTouchMotionCenter;
        if (pushed.Length > farthest) pushed = pushed.Normalized * farthest;
        _remoteTouchMotionCenter = Maths.SmoothDamp(_remoteTouchMotionArrow - pushed, _remoteTouchMotionArrow, ref _remoteTouchMotionCenterVelocity,
            _remoteTouchMotionSmoothDuration, Clock.FrameTime);
        float sensitivity = _siriRemoteSensitivityCurve.Evaluate(new Vector2(pushed.X / Screen.Width, pushed.Y / Screen.Height).Length);
        float start = GetDistanceFromRatio(_startingDistanceRatio);
        return new Vector2(pushed.X, -pushed.Y) * (sensitivity / farthest
            * Maths.Lerp(_remoteMinDistanceSpeedFactor, 1f, Maths.InverseLerp(_minDistance, start, _currentDistance)));
    }
}
