/*
 * Prepares the replay cameras that belong to the triggers below this object and switches between
 * them. Enabling the component links the cameras into a ring and shows the default one; disabling
 * it removes the subscriptions again. A trigger or a replay restart does not switch the camera
 * directly: the request goes to ReplaySmartEditor.PushCamera, which may delay or replace it, and
 * comes back through CameraChangedEvent to ChangeCamera.
 */
using Vehicle;

/// <summary>Stores the replay cameras along a track. The game's content contains no sequencer.</summary>
public sealed class ReplayCameraSequencer : SingletonForLevel<ReplayCameraSequencer>
{
    /// <summary>The camera with which the replay begins.</summary>
    [Authored]
    internal SceneObject? _defaultCamera;

    private ReplayCamera? _default;
    private ReplayCamera[] _cameras = [];
    /// <summary>
    /// Kept so that Close unsubscribes from the same triggers that Initialize subscribed to.
    /// </summary>
    private ReplayCameraTrigger[] _cameraTriggers = [];

    public SceneObject? DefaultCamera => _defaultCamera.Alive;
    public ReplayCamera? CurrentCamera { get; private set; }

    /// <summary>The cameras, sorted by their position along the track.</summary>
    public IReadOnlyList<ReplayCamera> Cameras => _cameras;

    /// <param name="actor">The car to show. If null, each camera looks for the player's car.</param>
    public void Initialize(Actor? actor)
    {
        _cameraTriggers = GetComponentsInChildren<ReplayCameraTrigger>();
        var cameras = new List<ReplayCamera>(_cameraTriggers.Length);
        foreach (ReplayCameraTrigger trigger in _cameraTriggers)
        {
            if (trigger.Camera is { } camera)
            {
                camera.Initialize(actor);
                cameras.Add(camera);
            }
            trigger.EnterEventHandler += OnCameraTrigger;
            // The default camera may be among those hidden here, so it must be shown after this
            // loop.
            trigger.CameraSceneObject?.SetActive(false);
        }
        // Sorted before linking, because the next loop treats neighbours in the array as
        // neighbours along the track.
        _cameras = [.. cameras.OrderBy(static camera => camera.SplineTime)];
        for (int i = 0; i < _cameras.Length; i++)
        {
            // The remainder closes the ring: of three cameras, index 2 gets (2 + 1) % 3 = 0 as its
            // next. A single camera becomes its own neighbour.
            ReplayCamera next = _cameras[(i + 1) % _cameras.Length];
            _cameras[i].NextCamera = next;
            next.PreviousCamera = _cameras[i];
        }
        VehicleManager.Instance.EventHandler += HandleVehicleManagerEvent;
        if (DefaultCamera is not { } start)
            Logger.LogError(nameof(ReplayCameraSequencer), "No default camera found", this);
        else
        {
            _default = start.GetComponent<ReplayCamera>();
            _default?.Initialize(actor);
            if (_default is not null)
                ChangeCamera(_default);
        }
        if (ReplaySmartEditor.Instance is not { } editor)
            return;
        editor.CameraChangedEvent += OnSmartEditorChangedCamera;
        // The default camera is already shown by now. This call only records it and sets the
        // editor's shot timer to zero, without raising the event.
        editor.Initialize(_default, _cameras);
    }

    public void ChangeCamera(ReplayCamera camera)
    {
        // The camera may have been destroyed with its car.
        if (CurrentCamera != null)
        {
            CurrentCamera.ReattachToOriginalParent();
            CurrentCamera.SceneObject.SetActive(false);
        }
        CurrentCamera = camera;
        camera.SceneObject.SetActive(true);
        camera.Activate();
    }

    /// <summary>
    /// Searches the children anew instead of using _cameraTriggers, so it also works before
    /// Initialize has filled that array.
    /// </summary>
    public void ActivateCameras(bool active)
    {
        foreach (ReplayCameraTrigger trigger in GetComponentsInChildren<ReplayCameraTrigger>())
            trigger.CameraSceneObject?.SetActive(active);
    }

    public void Close()
    {
        if (CurrentCamera != null)
            CurrentCamera.SceneObject.SetActive(false);
        foreach (ReplayCameraTrigger trigger in _cameraTriggers)
            trigger.EnterEventHandler -= OnCameraTrigger;
        VehicleManager.Instance.EventHandler -= HandleVehicleManagerEvent;
    }

    protected override void OnEnable() => Initialize(null);

    protected override void OnDisable()
    {
        if (ReplaySmartEditor.TryGetInstance is { } editor)
            editor.CameraChangedEvent -= OnSmartEditorChangedCamera;
        Close();
    }

    private void OnCameraTrigger(ReplayCamera camera, RigidBody entered)
    {
        // Only the car that the current camera shows can request a change. Other cars that pass
        // are ignored, and so is the trigger of the camera already shown.
        if (CurrentCamera == null || CurrentCamera == camera || !ReferenceEquals(entered.SceneObject, CurrentCamera.VehicleTarget))
            return;
        ReplaySmartEditor.Instance.PushCamera(camera);
    }

    private void HandleVehicleManagerEvent(VehicleManager sender, VehicleManagerEventType eventType)
    {
        if (eventType == VehicleManagerEventType.ReplayRestart && _default != null)
            ReplaySmartEditor.Instance.PushCamera(_default);
    }

    private void OnSmartEditorChangedCamera(ReplayCamera camera) => ChangeCamera(camera);
}
