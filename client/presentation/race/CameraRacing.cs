using Zorvik.Vehicle;

/// <summary>Follows a car from behind. The camera swings in bends, and the player can look around.</summary>
[FrameOrder(100)]
public sealed partial class CameraRacing : ICameraRacing
{
    private const string PendulumOffsetsHotspotName = "H_Cam_Race";

    /// <summary>Values below this count as zero, in any unit.</summary>
    private const float Epsilon = float.Epsilon;

    // Speeds in m/s, times in seconds, distances in metres, angles in degrees.
    [Authored]
    internal float _velocityUnderWhichPureDrag = 3f;

    [Authored]
    internal float _velocityOverWhichPureDamp = 10f;

    [Authored]
    internal float _DragToDampBlendDuration = 0.5f;

    [Authored]
    internal float _velocityDampingDuration = 1f;

    [Authored]
    internal float _minDistanceEvenDragged = 1f;

    [Authored]
    internal float _pendulumStartAttenuateAngle = 5f;

    [Authored]
    internal float _pendulumMaxAttenuatedAngle = 20f;

    [Authored]
    internal float _pendulumAngleAttenuationPow = 2f;

    [Authored]
    internal float _pendulumDampingDuration = 2f;

    [Authored]
    internal AnimationCurve _accelFeedbackTransitionTime = new(new Keyframe(0f, 0f));

    [Authored]
    internal AccelerationChangeScanner _accelChangeScanner = new();

    [Authored]
    internal SmallScreenParams _smallScreenParams = new();

    private bool _smallScreenParamsEnabled;
    private float _curDragToDampRatio;
    private float _dragToDampSmoothDampSpeed;
    private float _distanceAtLowSpeed = 1f;
    private float _distanceAtHighSpeed = 5f;
    private float _fovAtLowSpeed = 70f;
    private float _fovAtHighSpeed = 80f;
    private float _currentTargetSpeed;
    private float _dampedTargetSpeed;
    private float _targetSpeedDampSpeed;
    private float _currentCameraAltitude;
    private float _currentCameraDistance;
    private float _currentCameraPitch;
    private Vector3 _previousDragPosition;
    private Vector3 _lookAtPosition;
    private Vector3 _pendulumOrigin;
    private Vector3 _pendulumPosition;
    private Vector3 _pendulumPositionDampVelocity;
    private Vector3 _pendulumDir;
    private float _pendulumAngle;
    private float _pendulumAltitudeOffset;
    private float _pendulumDistanceOffset;
    private float _curSpeed;
    private float _curAccel;
    private float _accelCurPitchOffset;
    private float _accelPitchOffsetDampSpeed;
    private float _accelCurDistToTargetOffset;
    private float _accelDistToTargetOffsetDampSpeed;
    private float _accelCurFovOffset;
    private float _accelFovOffsetDampSpeed;
    private long _lastFrameUpdated = long.MinValue;

    /// <summary>
    /// The last frame in which the camera restarts. After the car was moved, the camera also restarts in the next frame, because the car may be shown
    /// at its new position only then.
    /// </summary>
    private long _lastFrameToRestart = long.MinValue;

    public float OffsetedCameraAltitude => _currentCameraAltitude + _pendulumAltitudeOffset;
    public float OffsetedCameraDistance => _currentCameraDistance + _pendulumDistanceOffset + _accelCurDistToTargetOffset;

    private Dynamics Car => _targetVehicleActor!.Dynamics;

    /// <summary>Updates the camera immediately, for callers that can't wait for the end of the frame.</summary>
    public void ForceUpdate()
    {
        if (_targetVehicleActor is { HasDynamics: true } && !_paused)
            UpdateTransform();
    }

    public bool IsSmallScreen(out float screenSize)
    {
        screenSize = Zorvik.Graphics.GraphicsQualityManager.ComputeScreenPhysicalSize();
        return screenSize > 0f && screenSize < _smallScreenParams._smallScreenLimit;
    }

    /// <summary>Updates the camera at most once per frame.</summary>
    public override void UpdateTransform()
    {
        if (_targetVehicleActor is not { HasDynamics: true } || _lastFrameUpdated == Clock.FrameCount)
            return;
        _lastFrameUpdated = Clock.FrameCount;
        base.UpdateTransform();
        if (Clock.FrameCount <= _lastFrameToRestart)
        {
            Restart();
            return;
        }
        Measure();
        SwingPendulum();
        UpdateAccelerationOffsets();
        Vector3 position = Follow();
        Vector3 lookAt = ComputeLookAt();
        ReadRoad();
        (Vector3 around, Vector3 aside) = LookAround(position, lookAt);
        Place(position + around, lookAt + aside);
        _accelChangeScanner.AddVelocityValue(_curSpeed);
        _lookAtPosition = lookAt;
    }

    protected override void Initialize(bool restart)
    {
        if (_targetVehicleActor is not { HasDynamics: true } actor)
            return;
        if (!_smallScreenParamsEnabled && (IsSmallScreen(out float size) || _smallScreenParams._forceSmallScreen))
        {
            Log.Info($"Small screen detected ({size} inches). Switching to small screen configuration.");
            _smallScreenParamsEnabled = true;
        }
        ApplySettings();
        Target = actor.Transform;
        _pendulumAltitudeOffset = 0f;
        _pendulumDistanceOffset = 0f;
        if (Target.FindChildRecursively(PendulumOffsetsHotspotName, false) is { } hotspot)
        {
            Vector3 place = Target.InverseTransformPoint(hotspot.Position);
            _pendulumAltitudeOffset = place.Y;
            _pendulumDistanceOffset = -place.Z;
        }
        // A camera that was active in the last frame continues without a restart.
        if (restart || _lastFrameUpdated + 1 < Clock.FrameCount)
            Restart();
    }

    protected override void OnCarMoved()
    {
        base.OnCarMoved();
        _lastFrameToRestart = Clock.FrameCount + 1;
    }

    protected override void OnLateFrame() => ForceUpdate();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DestroyRewindData();
        _accelChangeScanner.Delete();
    }

    private void Restart()
    {
        _accelChangeScanner.Reset(Car.Velocity.Length);
        _curDragToDampRatio = 0f;
        _dragToDampSmoothDampSpeed = 0f;
        _currentTargetSpeed = 0f;
        _dampedTargetSpeed = 0f;
        _targetSpeedDampSpeed = 0f;
        _currentCameraAltitude = Settings.AltitudeAtLowSpeed;
        _currentCameraDistance = _distanceAtLowSpeed;
        _currentCameraPitch = Settings.PitchAtLowSpeed;
        _ground = Target!.Position.Y;
        _freeDistance = float.MaxValue;
        Vector3 forward = Target.Forward;
        _pendulumOrigin = _pendulumPosition = CarPosition + Vector3.Up * OffsetedCameraAltitude;
        _previousDragPosition = _pendulumOrigin - forward * OffsetedCameraDistance;
        _lookAtPosition = ComputeLookAt();
        _pendulumPositionDampVelocity = Vector3.Zero;
        _pendulumDir = -forward;
        _pendulumAngle = 0f;
        _currentTargetVelocity = Vector3.Zero;
        _currentCameraTilt = 0f;
        _currentSpeedRatio = 0f;
        _currentCameraFov = _fovAtLowSpeed;
        _curSpeed = 0f;
        _curAccel = 0f;
        _accelCurPitchOffset = 0f;
        _accelPitchOffsetDampSpeed = 0f;
        _accelCurDistToTargetOffset = 0f;
        _accelDistToTargetOffsetDampSpeed = 0f;
        _accelCurFovOffset = 0f;
        _accelFovOffsetDampSpeed = 0f;
        ResetLook();
        Place(_previousDragPosition, _lookAtPosition);
    }

    private void ApplySettings()
    {
        CameraRacingSettings.Data settings = Settings;
        SmallScreenParams? small = _smallScreenParamsEnabled ? _smallScreenParams : null;
        _distanceAtLowSpeed = settings.DistanceAtLowSpeed + (small?._lowSpeedDistanceOffset ?? 0f);
        _distanceAtHighSpeed = settings.DistanceAtHighSpeed + (small?._highSpeedDistanceOffset ?? 0f);
        _fovAtLowSpeed = settings.FovAtLowSpeed + (small?._lowSpeedFOVOffset ?? 0f);
        _fovAtHighSpeed = settings.FovAtHighSpeed + (small?._highSpeedFOVOffset ?? 0f);
    }

    [Storable]
    public sealed class SmallScreenParams
    {
        [Authored]
        internal float _highSpeedDistanceOffset = 1f;

        [Authored]
        internal float _lowSpeedDistanceOffset = 1f;

        [Authored]
        internal float _highSpeedFOVOffset = -20f;

        [Authored]
        internal float _lowSpeedFOVOffset = -20f;

        /// <summary>Screens smaller than this, in inches, count as small.</summary>
        [Authored]
        internal float _smallScreenLimit = 5.5f;

        [Authored]
        internal bool _forceSmallScreen;
    }
}
