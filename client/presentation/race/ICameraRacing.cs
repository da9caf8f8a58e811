/*
 * Base for racing cameras: it binds a camera to a racer's car, chooses the settings for that car
 * and stores camera values for rewinding. SetTargetRacer swaps the car and its event handlers, and
 * Initialize, written by each subclass, places the camera. ResetCamera leads there when the camera
 * is enabled, when an active camera gets a new racer, and when the car respawns or is moved.
 * Subclasses fill the shared protected fields, and the rewind methods save and restore three of
 * them.
 */
using Vehicle;
using Zorvik.Serialization;

/// <summary>A camera that shows one racer. It restarts when the racer's car is put at another position.</summary>
public abstract class ICameraRacing : Component, IPausable, IRewinderUserData
{
    /// <summary>
    /// Three floats of 4 bytes each. It must match what TryWriteRewindData writes and
    /// TryReadRewindData reads.
    /// </summary>
    private const int RewindDataSize = 12;

    /// <summary>Maximum roll of the camera while the player tilts the device to steer, in degrees.</summary>
    [Authored]
    internal float _maxTiltCorrection = 15f;

    [Authored]
    internal RaceModeCameraType _cameraType = RaceModeCameraType.Follow;

    protected Racer? _targetRacer;
    protected Actor? _targetVehicleActor;
    protected Vector3 _currentTargetVelocity;
    protected float _currentCameraFov;
    protected float _currentCameraTilt;
    protected float _currentSpeedRatio;
    protected bool _paused;

    private Camera? _camera;
    /// <summary>
    /// Null makes Current fall back to the default settings at the next access.
    /// </summary>
    private CameraRacingSettings? _currentSettings;

    /// <summary>The car that the camera follows.</summary>
    public Transform? Target { get; set; }
    public float MaxTiltCorrection => _maxTiltCorrection;
    public SceneObject Owner => SceneObject;

    /// <summary>The engine's camera on the same object.</summary>
    public Camera Camera
    {
        get
        {
            if (_camera == null)
                _camera = GetComponent<Camera>();
            return _camera!;
        }
    }

    public Actor? TargetVehicleActor => _targetVehicleActor;

    /// <summary>Offset of the field of view, in degrees.</summary>
    public float FovOffset { get; set; }

    /// <summary>
    /// Only FollowFar uses the far settings; any other camera type gets the near ones.
    /// </summary>
    public CameraRacingSettings.Data Settings => _cameraType == RaceModeCameraType.FollowFar ? Current.FarCamera : Current.NearCamera;

    private CameraRacingSettings Current
    {
        get
        {
            if (_currentSettings == null)
                _currentSettings = CameraRacingSettings.Default;
            return _currentSettings;
        }
    }

    public virtual void OnGamePaused() => _paused = true;

    public virtual void OnGameResumed() => _paused = false;

    /// <param name="restart">Whether the camera jumps to its new position instead of moving there smoothly.</param>
    protected abstract void Initialize(bool restart);

    public virtual void UpdateTransform() { }

    /// <summary>
    /// Setting the same racer again does nothing. With null, the camera loses its car and settings
    /// but keeps its parent transform.
    /// </summary>
    public virtual void SetTargetRacer(Racer? racer)
    {
        if (ReferenceEquals(_targetRacer, racer))
            return;
        // Must run before the fields change, because Listen works on the current
        // _targetVehicleActor and would otherwise leave the handlers on the old car.
        if (IsActiveAndEnabled)
            Listen(false);
        _targetRacer = racer;
        _targetVehicleActor = racer?.Actor;
        _currentSettings = null;
        if (_targetVehicleActor is { } car)
        {
            Transform.SetParent(car.Transform, keepWorldPlace: false);
            _currentSettings = FindSettings(car, racer!.View?.ViewType == RacerViewType.Split_2);
        }
        // A disabled camera stops here. OnEnable resets it and attaches the handlers later.
        if (!IsActiveAndEnabled)
            return;
        Listen(true);
        ResetCamera(false);
    }

    public void ResetCamera(bool restart)
    {
        if (_targetVehicleActor != null)
            Initialize(restart);
    }

    public virtual void DestroyRewindData() { }

    public virtual int GetRewindDataSize() => RewindDataSize;

    /// <summary>
    /// Writes field of view, tilt and speed ratio in the order in which TryReadRewindData reads
    /// them. For an inactive object, UpdateTransform runs first, so that a subclass can refresh its
    /// state.
    /// </summary>
    public virtual bool TryWriteRewindData(SerializationWriter writer)
    {
        if (!SceneObject.ActiveInHierarchy)
            UpdateTransform();
        writer.Write(_currentCameraFov);
        writer.Write(_currentCameraTilt);
        writer.Write(_currentSpeedRatio);
        return true;
    }

    /// <summary>
    /// Only stores the values and doesn't touch the engine's camera; a subclass applies them, as
    /// HotspotCameraRacing does with the field of view in UpdateTransform.
    /// </summary>
    public virtual bool TryReadRewindData(SerializationReader reader, float timeOffset)
    {
        _currentCameraFov = reader.ReadSingle();
        _currentCameraTilt = reader.ReadSingle();
        _currentSpeedRatio = reader.ReadSingle();
        return true;
    }

    public virtual void StartRewinding() => UpdateTransform();

    public virtual void StopRewinding() { }

    protected override void OnEnable()
    {
        ResetCamera(true);
        Listen(true);
    }

    protected override void OnDisable() => Listen(false);

    protected override void OnFirstFrame() => PauseManager.Instance.RegisterPausable(this);

    protected override void OnDestroy()
    {
        // Detaches before the car reference is cleared, because Listen does nothing without a car.
        Listen(false);
        _targetRacer = null;
        _targetVehicleActor = null;
        if (PauseManager.HasInstance)
            PauseManager.Instance.UnregisterPausable(this);
    }

    protected virtual void OnCarMoved() => ResetCamera(true);

    /// <summary>
    /// Prefers the split-screen settings for a half-screen view, then the car's normal racing
    /// settings. Returns null if the car has no gameplay description, there is no database or
    /// neither ID is known, and Current then uses the default.
    /// </summary>
    private static CameraRacingSettings? FindSettings(Actor car, bool isHalfScreen)
    {
        if (
            car.ModelDescription?.VehicleDescription.GameplayDescription is not { } gameplay
            || DatabaseManager.TryGetInstance is not { } database
        )
            return null;
        if (isHalfScreen && database.HasCameraRacingSettings(gameplay.DualSplitCameraSettingsUID))
            return database.GetCameraRacingSettingsById(gameplay.DualSplitCameraSettingsUID);
        if (database.HasCameraRacingSettings(gameplay.RacingCameraSettingsUID))
            return database.GetCameraRacingSettingsById(gameplay.RacingCameraSettingsUID);
        return null;
    }

    /// <summary>
    /// Removes the handlers before adding them, so repeated calls with true don't subscribe twice
    /// and one move doesn't reset the camera twice.
    /// </summary>
    private void Listen(bool isListening)
    {
        if (_targetVehicleActor == null)
            return;
        _targetVehicleActor.RespawnEventHandler -= OnCarRespawned;
        _targetVehicleActor.TransformSetEventHandler -= OnCarMoved;
        if (!isListening)
            return;
        _targetVehicleActor.RespawnEventHandler += OnCarRespawned;
        _targetVehicleActor.TransformSetEventHandler += OnCarMoved;
    }

    private void OnCarRespawned(Transform place) => ResetCamera(true);
}
