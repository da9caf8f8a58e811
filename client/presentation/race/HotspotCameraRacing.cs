/// <summary>A camera that is fixed to a point on the car, such as the bumper or the driver's eyes.</summary>
[FrameOrder(100)]
public sealed class HotspotCameraRacing : ICameraRacing
{
    [Authored]
    internal string _cameraHotspotName = "H_Cam_";

    /// <summary>Whether the field of view is constant. Otherwise, it depends on the car's speed.</summary>
    [Authored]
    internal bool _fixedFov;

    /// <summary>Downward tilt, in degrees.</summary>
    [Authored]
    internal float _pitch;

    /// <summary>Whether the car has the hotspot that this camera needs.</summary>
    public bool HasHotspot { get; private set; }

    /// <summary>
    /// Applies the stored values without computing new ones, so it also works when a rewind starts.
    /// With a fixed field of view, the camera's own value stays and FovOffset has no effect.
    /// </summary>
    public override void UpdateTransform()
    {
        if (!_fixedFov)
            Camera.FieldOfView = _currentCameraFov + FovOffset;
        Transform.LocalRotation = Quaternion.Euler(_pitch, 0f, ComputeTilt());
    }

    public override void SetTargetRacer(Racer? racer)
    {
        base.SetTargetRacer(racer);
        // An active camera has already searched through ResetCamera and Initialize. An inactive
        // one must search here, so that HasHotspot is right before the camera is enabled.
        if (!IsActiveAndEnabled)
            FindHotspot();
    }

    /// <summary>
    /// Ignores restart, because the camera sits rigidly on the hotspot and has no smooth movement
    /// to skip. The field of view starts at its low-speed value until the next late frame.
    /// </summary>
    protected override void Initialize(bool restart)
    {
        FindHotspot();
        _currentTargetVelocity = Vector3.Zero;
        _currentCameraTilt = 0f;
        _currentCameraFov = Settings.FovAtLowSpeed;
        UpdateTransform();
    }

    protected override void OnLateFrame()
    {
        if (_targetVehicleActor == null || _paused)
            return;
        _currentTargetVelocity = _targetVehicleActor.Dynamics.Velocity;
        CameraRacingSettings.Data settings = Settings;
        _currentSpeedRatio = Maths.InverseLerp(settings.VelocityForLowSpeed, settings.VelocityForHighSpeed, _currentTargetVelocity.Length);
        if (!_fixedFov)
            _currentCameraFov = Maths.Lerp(settings.FovAtLowSpeed, settings.FovAtHighSpeed, _currentSpeedRatio);
        UpdateTransform();
    }

    /// <summary>
    /// Sets HasHotspot to false first, so that a missing car or child transform leaves it false. In
    /// both cases the camera keeps its current parent.
    /// </summary>
    private void FindHotspot()
    {
        HasHotspot = false;
        if (_targetVehicleActor == null)
            return;
        Target = _targetVehicleActor.Transform;
        if (Target.FindChildRecursively(_cameraHotspotName, false) is not { } hotspot)
        {
            Log.Warning(
                $"Hotspot for this camera was not found ! {_targetVehicleActor.SceneObject} must have a child transform named \"{_cameraHotspotName}\""
            );
            return;
        }
        HasHotspot = true;
        Transform.SetParent(hotspot, keepWorldPlace: false);
        Transform.LocalPosition = Vector3.Zero;
    }

    /// <summary>
    /// Rolls against the steering: with the default maximum of 15 degrees, a steering position of
    /// 0.5 gives -7.5. Without a racer, a touch controller or tilt steering, the result is 0.
    /// </summary>
    private float ComputeTilt() =>
        _targetRacer?.TouchController is { IsSteeredByTilt: true }
            ? -_maxTiltCorrection * _targetRacer.TouchController.SteeringControlPosition
            : 0f;
}
