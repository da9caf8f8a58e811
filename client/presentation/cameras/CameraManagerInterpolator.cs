/// <summary>Blends between two cameras by moving a third one, which draws meanwhile.</summary>
[FrameOrder(300)]
public sealed class CameraManagerInterpolator : Component, IPausable
{
    private const int AllLayers = -1;

    /// <summary>Seconds.</summary>
    [Authored]
    internal float _transitionDuration = 1f;

    [Authored]
    internal EasingType _easingType = EasingType.Sine;

    [Authored]
    internal EasingType _orbitalRotationEasing = EasingType.Sine;

    [Authored]
    internal EasingType _orbitalDistanceEasing = EasingType.Cubic;

    [Authored]
    internal float _cullingMaskSwitchRatio = 0.25f;

    private CameraManagerFrame? _interpolatedFrame;
    private CameraInterpolationAlgorithm _interpolationAlgorithm;
    private float _interpolationRatio;
    private float _interpolationDuration;
    private bool _paused;
    private bool _switchedToTargetCullingMask;
    private Camera? _selfCamera;
    /// <summary>
    /// Set only when the starting camera keeps moving during the blend and is not the
    /// interpolator's own. Otherwise the start is a fixed snapshot.
    /// </summary>
    private Camera? _startingCamera;
    private Camera? _targetCamera;
    private int _targetCameraCullingMask;
    private CameraInterpolationOrbitalPOIData? _orbitalPOIAlgorithmData;
    private CameraInterpolationData? _startingCameraData;
    private CameraInterpolationData? _targetCameraData;

    public event Action<CameraInterpolationEventType>? Interpolation;

    public float TransitionDuration
    {
        get => _transitionDuration;
        set => _transitionDuration = value;
    }

    public EasingType EasingType
    {
        get => _easingType;
        set => _easingType = value;
    }

    public EasingType OrbitalRotationEasing
    {
        get => _orbitalRotationEasing;
        set => _orbitalRotationEasing = value;
    }

    public EasingType OrbitalDistanceEasing
    {
        get => _orbitalDistanceEasing;
        set => _orbitalDistanceEasing = value;
    }

    /// <summary>Fraction of the blend from which on the target's culling mask is used.</summary>
    public float CullingMaskSwitchRatio
    {
        get => _cullingMaskSwitchRatio;
        set => _cullingMaskSwitchRatio = Maths.Clamp01(value);
    }

    public bool Interpolating { get; private set; }

    private Camera OwnCamera
    {
        get
        {
            if (_selfCamera == null)
                _selfCamera = GetComponent<Camera>();
            return _selfCamera!;
        }
    }

    /// <summary>Returns the combined culling mask of a camera and its children.</summary>
    public static int GetChildrenCullingMask(Camera? camera) =>
        camera == null
            ? AllLayers
            : camera.GetComponentsInChildren<Camera>(includeInactive: true).Aggregate(0, static (mask, part) => mask | part.CullingMask);

    /// <summary>
    /// Has to run before the first Interpolate, which relies on the frame to switch cameras. The
    /// frame's constructor calls it right after cloning.
    /// </summary>
    public void Setup(CameraManagerFrame frame) => _interpolatedFrame = frame;

    public void Interpolate(
        CameraTransition transition,
        Camera starting,
        Camera target,
        float durationOverride,
        CameraInterpolationAlgorithm algorithm
    )
    {
        // Ends a running blend, with its Interpolate_Ended event, before the new one is set up.
        // This does not move the own camera, so if that is the new start, the data read below
        // still holds the view on screen.
        StopInterpolation();
        bool isOrbit = algorithm == CameraInterpolationAlgorithm.Orbital_POI;
        _startingCameraData = new CameraInterpolationData(
            starting,
            transition is CameraTransition.Interpolation_UpdateLeaving or CameraTransition.Interpolation_UpdateBoth,
            isOrbit
        );
        _targetCameraData = new CameraInterpolationData(
            target,
            transition is CameraTransition.Interpolation_UpdateTarget or CameraTransition.Interpolation_UpdateBoth,
            isOrbit
        );
        _interpolationAlgorithm = algorithm;
        _interpolationRatio = 0f;
        Interpolating = true;
        _switchedToTargetCullingMask = false;
        // Zero is a valid override: the blend then completes in its first unpaused late frame.
        _interpolationDuration = durationOverride >= 0f ? durationOverride : _transitionDuration;
        // An orbit needs a point at both ends. If either line of sight hits nothing, this stays
        // null and Blend moves in a straight line.
        _orbitalPOIAlgorithmData =
            isOrbit && _startingCameraData.HasPOI && _targetCameraData.HasPOI
                ? new CameraInterpolationOrbitalPOIData(_startingCameraData, _targetCameraData)
                : null;
        Transform.SetPositionAndRotation(_startingCameraData.Position, _startingCameraData.Rotation);
        OwnCamera.CullingMask = GetChildrenCullingMask(starting);
        OwnCamera.FieldOfView = _startingCameraData.FOV;
        OwnCamera.Depth = _startingCameraData.Depth;

        // True when a new target arrives in mid-blend. The start is then this interpolator's own
        // camera, which must neither be switched off nor refreshed from, as the blend would feed
        // on its own output.
        bool isRedirected = starting == OwnCamera;
        _startingCamera = !isRedirected && _startingCameraData.Updatable ? starting : null;
        // The starting camera stops drawing, but its object stays on if it has to keep moving.
        if (!isRedirected)
            _interpolatedFrame!._ActivateCamera(starting, _startingCameraData.Updatable, isCameraEnabled: false);
        _targetCamera = target;
        // Read once here and applied in OnLateFrame when the blend passes the switch ratio.
        _targetCameraCullingMask = GetChildrenCullingMask(target);
        _interpolatedFrame!._ActivateCamera(target, _targetCameraData.Updatable, isCameraEnabled: false);
        // From here on the own camera draws and is the frame's CurrentCamera until the blend
        // finishes or is stopped.
        _interpolatedFrame._ActivateCamera(OwnCamera, isObjectActive: true, isCameraEnabled: true);
        Interpolation?.Invoke(
            isRedirected ? CameraInterpolationEventType.Interpolate_TopCameraChanged : CameraInterpolationEventType.Interpolate_Started
        );
    }

    /// <summary>Stops the blend. No camera draws afterwards until another one is activated.</summary>
    public void StopInterpolation()
    {
        if (!Interpolating)
            return;
        // Both ends get their camera component enabled again, since Interpolate had disabled it,
        // while their objects go off.
        if (_targetCamera != null)
            _interpolatedFrame!._ActivateCamera(_targetCamera, isObjectActive: false, isCameraEnabled: true);
        if (_startingCamera != null)
            _interpolatedFrame!._ActivateCamera(_startingCamera, isObjectActive: false, isCameraEnabled: true);
        // Comes before the own camera is turned off. That can run OnDisable and so this method
        // again, which then returns at once because Interpolating is false.
        Reset();
        Interpolation?.Invoke(CameraInterpolationEventType.Interpolate_Ended);
        _interpolatedFrame!._ActivateCamera(OwnCamera, isObjectActive: false, isCameraEnabled: false);
    }

    public void OnGamePaused() => _paused = true;

    public void OnGameResumed() => _paused = false;

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    /// <summary>
    /// A blend can start while the game is paused. It then holds at its starting view until
    /// OnGameResumed.
    /// </summary>
    protected override void OnEnable() => _paused = GameManager.TryGetInstance?.IsPaused() == true;

    protected override void OnDisable() => StopInterpolation();

    protected override void OnDestroy()
    {
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
        _interpolatedFrame = null;
        Interpolation = null;
    }

    protected override void OnLateFrame()
    {
        if (!Interpolating || _paused)
            return;
        Interpolation?.Invoke(CameraInterpolationEventType.Interpolate_PreUpdate);
        // The ratio grows by the frame's share of the duration: 0.02 seconds of a 2 second blend
        // add 0.01. A duration of zero goes straight to 1 and avoids the division.
        _interpolationRatio =
            _interpolationDuration <= 0f ? 1f : Maths.Clamp01(_interpolationRatio + Clock.FrameTime / _interpolationDuration);
        // Both ends are read again before blending, so the view follows cameras that move during
        // the transition.
        Refresh(_startingCameraData!, _startingCamera);
        Refresh(_targetCameraData!, _targetCamera);
        Blend(_startingCameraData!, _targetCameraData!);
        Interpolation?.Invoke(CameraInterpolationEventType.Interpolate_PostUpdate);
        // Compares the plain ratio, not the eased one, and switches once per blend. At 0.25, a 2
        // second blend changes its layers after half a second.
        if (!_switchedToTargetCullingMask && _interpolationRatio >= _cullingMaskSwitchRatio)
        {
            OwnCamera.CullingMask = _targetCameraCullingMask;
            _switchedToTargetCullingMask = true;
        }
        // The last step has already placed the camera at ratio 1, so the handover happens from the
        // target's view.
        if (_interpolationRatio >= 1f)
            Finish();
    }

    private static void Refresh(CameraInterpolationData end, Camera? camera)
    {
        // An end that is fixed, or whose camera was destroyed, keeps its last known values and the
        // blend goes on.
        if (end.Updatable && camera != null)
            end.Refresh(camera);
    }

    private void Blend(CameraInterpolationData start, CameraInterpolationData target)
    {
        float blend = Easing.EaseInOut(_interpolationRatio, _easingType);
        // HasPOI is checked each frame because a refresh can lose the point.
        // CameraInterpolationData does not look for it again, so the rest of the blend is then a
        // straight one.
        if (_orbitalPOIAlgorithmData is { } orbit && start.HasPOI && target.HasPOI)
        {
            if (start.Updatable || target.Updatable)
                orbit.Refresh(start, target);
            float swing = orbit.TransitionFullAngle * Easing.EaseInOut(_interpolationRatio, _orbitalRotationEasing);
            // When closing up, most of the distance is covered early. When moving away, it is
            // covered late. Either way the camera is near the point for more of the swing.
            blend = orbit.ClosingUp
                ? Easing.EaseOut(_interpolationRatio, _orbitalDistanceEasing)
                : Easing.EaseIn(_interpolationRatio, _orbitalDistanceEasing);
            Vector3 point = Vector3.Lerp(start.POIHitInfo.Point, target.POIHitInfo.Point, blend);
            Quaternion rotation = start.Rotation * Quaternion.AngleAxis(swing, orbit.TransitionAxis);
            float distance = Maths.Lerp(start.POIHitInfo.Distance, target.POIHitInfo.Distance, blend);
            // Steps back from the point along the view direction. At ratio 0 this gives the start
            // position and at 1 the target position, since each point lies straight ahead of its
            // camera at that distance.
            Transform.SetPositionAndRotation(point - rotation * Vector3.Forward * distance, rotation);
        }
        else
        {
            Transform.SetPositionAndRotation(
                Vector3.Lerp(start.Position, target.Position, blend),
                Quaternion.Slerp(start.Rotation, target.Rotation, blend)
            );
        }
        // In an orbit, blend now holds the distance easing, so the field of view and depth change
        // in step with the distance.
        OwnCamera.FieldOfView = Maths.Lerp(start.FOV, target.FOV, blend);
        OwnCamera.Depth = Maths.Lerp(start.Depth, target.Depth, blend);
    }

    private void Finish()
    {
        // Copied first, because Reset clears both fields.
        Camera? starting = _startingCamera;
        Camera? target = _targetCamera;
        Reset();
        // If the target was destroyed during the blend, no camera draws until another one is activated.
        if (target != null)
            _interpolatedFrame!._ActivateCamera(target, isObjectActive: true, isCameraEnabled: true);
        // The target is already drawing here, so the frame's current camera and listener have
        // moved on and turning this one off does not affect them.
        _interpolatedFrame!._ActivateCamera(OwnCamera, isObjectActive: false, isCameraEnabled: false);
        if (starting != null)
            _interpolatedFrame._ActivateCamera(starting, isObjectActive: false, isCameraEnabled: true);
        Interpolation?.Invoke(CameraInterpolationEventType.Interpolate_Ended);
    }

    /// <summary>
    /// Drops the references to both cameras and their data, but leaves the own camera's position
    /// and lens as they are. Interpolate depends on that when it redirects a blend.
    /// </summary>
    private void Reset()
    {
        Interpolating = false;
        _interpolationAlgorithm = CameraInterpolationAlgorithm.Linear;
        _interpolationRatio = 0f;
        _interpolationDuration = _transitionDuration;
        _switchedToTargetCullingMask = false;
        _targetCameraCullingMask = 0;
        _startingCamera = null;
        _targetCamera = null;
        _startingCameraData = null;
        _targetCameraData = null;
        _orbitalPOIAlgorithmData = null;
    }
}
