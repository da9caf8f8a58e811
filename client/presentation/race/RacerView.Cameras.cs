/*
 * Creates the cameras of one racer's view, switches between them and destroys them. SetupView
 * stores the split index and viewport before it calls PrepareCameras, because InstantiateCamera
 * applies them to the clones; it also needs a racer. Switching goes through ChooseCamera, whether
 * it starts in OnGameModeStart, ChangeCamera or ToggleRearCamera: it finds the camera for the
 * type, hands it to CameraManager under the view's frame tag, stores the type and raises an event
 * shared by all views. Delete pops the current camera before DestroyCameras removes the objects.
 */
using Zorvik.Graphics;
using Zorvik.Kivo.Tools;

// Cameras of the view. All are created at the start; one is active.
public partial class RacerView
{
    private CameraRacing? _racingCamera;
    private CameraRacing? _racingCameraFar;
    private HotspotCameraRacing? _bumperCamera;
    private HotspotCameraRacing? _hoodCamera;
    private HotspotCameraRacing? _internalCamera;
    private HotspotCameraRacing? _cockpitCamera;
    private HotspotCameraRacing? _rearCamera;
    private RaceModeCameraType _previousCameraType = RaceModeCameraType.Count;

    /// <summary>The player's camera, or <see cref="RaceModeCameraType.Count"/> before the race.</summary>
    public RaceModeCameraType CameraType { get; private set; } = RaceModeCameraType.Count;

    /// <summary>The camera that follows the car.</summary>
    public CameraRacing? RacingCamera => _racingCamera;
    public CameraRacing? RacingCameraFar => _racingCameraFar;
    public HotspotCameraRacing? BumperCamera => _bumperCamera;
    public HotspotCameraRacing? HoodCamera => _hoodCamera;
    public HotspotCameraRacing? InternalCamera => _internalCamera;
    public HotspotCameraRacing? CockpitCamera => _cockpitCamera;
    public HotspotCameraRacing? RearCamera => _rearCamera;
    public Camera? CurrentCamera => CameraManager.TryGetInstance?.GetFrameCurrentCamera(_cameraFrameTag);

    /// <summary>
    /// OfType drops the null fields, so loops see only cameras that were created. The array is
    /// built again on each read and reflects the fields at that moment.
    /// </summary>
    private IEnumerable<ICameraRacing> Cameras =>
        new ICameraRacing?[]
        {
            _racingCamera,
            _racingCameraFar,
            _bumperCamera,
            _hoodCamera,
            _internalCamera,
            _cockpitCamera,
            _rearCamera,
        }.OfType<ICameraRacing>();

    public void ChooseCamera(RaceModeCameraType type)
    {
        // An unchanged type causes no save, no camera cut and no event. CameraType starts as
        // Count, so the first real choice gets through.
        if (_racer is null || type == CameraType)
            return;
        // Save the selected camera, except in split screen. The rear view is never saved.
        if (ViewType == RacerViewType.FullScreen && type <= RaceModeCameraType.FollowFar)
            StoredPrefsHelper.SetInt(KivoConstants.CAMERA_VIEW_CHOICE, (int)type);
        if (FindCamera(type) is { } camera)
            CameraManager.TryGetInstance?.ReplaceCamera(camera.Camera, CameraTransition.Cut, frameTag: _cameraFrameTag);
        // Set before the event, so a listener that reads CameraType sees the new value. Listeners
        // receive only the type, not the view that changed.
        CameraType = type;
        _cameraChangedEvent.Alive?.Invoke(type);
    }

    /// <summary>Switches to the next camera. Has no effect while looking back or in a replay.</summary>
    public void ChangeCamera()
    {
        // With Follow active and no hotspot for Cockpit or Internal, the search goes Cockpit,
        // Internal, Bumper and stops at Bumper. If Bumper has none either, it arrives back at
        // Follow and ChooseCamera does nothing.
        RaceModeCameraType next = FindNext(CameraType);
        // Skip cameras for which the car has no hotspot.
        while (next != CameraType && FindCamera(next) is HotspotCameraRacing { HasHotspot: false })
            next = FindNext(next);
        ChooseCamera(next);
    }

    public void ToggleRearCamera()
    {
        if (_rearCamera is null)
            return;
        if (CameraType == RaceModeCameraType.Rear)
        {
            ChooseCamera(_previousCameraType);
            return;
        }
        // Must come before ChooseCamera, which overwrites CameraType; otherwise the way back would
        // lead to Rear itself.
        _previousCameraType = CameraType;
        ChooseCamera(RaceModeCameraType.Rear);
    }

    // These methods do nothing if the camera already looks in the wanted direction.
    public void StartLookingBack() => LookBack(true);

    public void StopLookingBack() => LookBack(false);

    public void LookBack(bool isWanted)
    {
        bool isLookingBack = CameraType == RaceModeCameraType.Rear;
        if (isLookingBack != isWanted)
            ToggleRearCamera();
    }

    public void ResetCameras(bool restart)
    {
        foreach (ICameraRacing camera in Cameras)
            camera.ResetCamera(restart);
    }

    /// <summary>Creates a camera from a template. Returns null if there is no template.</summary>
    public T? InstantiateCamera<T>(T? cameraTemplate)
        where T : ICameraRacing
    {
        if (cameraTemplate == null)
            return null;
        T camera = EngineObject.Clone(cameraTemplate, _racer!.Transform);
        camera.SetTargetRacer(_racer);
        SetupViewportAndMask(camera.Camera);
        return camera;
    }

    /// <summary>Sets the viewport, layers and tag of this view for a camera and its children.</summary>
    public void SetupViewportAndMask(Camera camera)
    {
        foreach (Camera part in camera.GetComponentsInChildren<Camera>(includeInactive: true))
        {
            if (part.GetComponent<IZorvikCamera>() is { } companion)
                companion.CameraViewPort = SplitViewport;
            else
                part.Rect = SplitViewport;
            // Clears the layer bits of all splits, then sets the bit of this view and leaves other
            // layers as they were. If SplitLayer were 10, the added bit would be 1 << 10 = 1024.
            part.CullingMask = (part.CullingMask & ~SceneLayers.AllSplits) | (1 << SplitLayer);
            // PrepareRacingLine gives its culler the same LayerName, so the two must match.
            part.Tag = LayerName;
        }
    }

    /// <summary>
    /// The cycle is Follow, Cockpit, Internal, Bumper and back to Follow. Hood and FollowFar lead
    /// into it, but nothing leads to them. Rear, Replay and Count return themselves, which ends the
    /// loop in ChangeCamera at once.
    /// </summary>
    private static RaceModeCameraType FindNext(RaceModeCameraType type) =>
        type switch
        {
            RaceModeCameraType.Follow => RaceModeCameraType.Cockpit,
            RaceModeCameraType.Cockpit or RaceModeCameraType.Hood => RaceModeCameraType.Internal,
            RaceModeCameraType.Internal or RaceModeCameraType.FollowFar => RaceModeCameraType.Bumper,
            RaceModeCameraType.Bumper => RaceModeCameraType.Follow,
            _ => type,
        };

    private ICameraRacing? FindCamera(RaceModeCameraType type) =>
        type switch
        {
            RaceModeCameraType.Bumper => _bumperCamera,
            RaceModeCameraType.Hood => _hoodCamera,
            RaceModeCameraType.Internal => _internalCamera,
            RaceModeCameraType.Cockpit => _cockpitCamera,
            RaceModeCameraType.Rear => _rearCamera,
            _ => _racingCamera,
        };

    private void PrepareCameras(RacerViewSettings? settings)
    {
        // Runs first so that a second SetupView does not leave the earlier clones behind. Null
        // settings then leave the view without cameras.
        DestroyCameras();
        if (settings is null)
            return;
        _racingCamera = InstantiateCamera(settings.RacingCameraTemplate);
        _racingCameraFar = InstantiateCamera(settings.RacingCameraFarTemplate);
        _bumperCamera = InstantiateCamera(settings.BumperCameraTemplate);
        _hoodCamera = InstantiateCamera(settings.HoodCameraTemplate);
        _internalCamera = InstantiateCamera(settings.InternalCameraTemplate);
        _cockpitCamera = InstantiateCamera(settings.CockpitCameraTemplate);
        _rearCamera = InstantiateCamera(settings.RearCameraTemplate);
    }

    private void DestroyCameras()
    {
        foreach (ICameraRacing camera in Cameras)
            if (camera != null)
                EngineObject.Destroy(camera.SceneObject);
        // With the fields cleared, Cameras is empty and a repeated call destroys nothing.
        _racingCamera = null;
        _racingCameraFar = null;
        _bumperCamera = null;
        _hoodCamera = null;
        _internalCamera = null;
        _cockpitCamera = null;
        _rearCamera = null;
    }
}
