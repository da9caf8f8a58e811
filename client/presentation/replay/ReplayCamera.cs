using Vehicle;
using Zorvik.TrackCommon;

/// <summary>A replay camera beside the track or on a car. Components on the same object control its position and direction.</summary>
[FrameOrder(100)]
public sealed class ReplayCamera : Component
{
    public enum TargetTriggers
    {
        Player = 0,
        TargetLooked = 1,
        TargetPositionning = 2,
    }

    /// <summary>
    /// Which car the camera shows if <see cref="Initialize"/> receives none. Only <see cref="TargetTriggers.Player"/> has an effect.
    /// </summary>
    [Authored]
    internal TargetTriggers _targetTrigger;

    [Authored]
    internal bool _previewMode; // Stored; nothing reads it.

    [Authored]
    internal AnimatorController? _controller;

    [Authored]
    internal bool _dontUseForFallback;

    [Authored]
    internal IReplayCameraTargeting? _targeting;

    [Authored]
    internal IReplayCameraPositioning? _positioning;

    [Authored]
    internal bool _isDebug;

    private ReplayCameraDerive? _cameraDerive;
    private Actor? _vehicleActorTarget;
    private Transform? _originalParent;
    private bool _cameraEnabled;

    public Camera? Camera { get; set; }
    public IReplayCameraPositioning? Positioning => _positioning;
    public IReplayCameraTargeting? Targeting => _targeting;

    /// <summary>Whether a replay never switches to this camera. It can still begin with this camera.</summary>
    public bool DontUseForFallback => _dontUseForFallback;
    public bool PreviewMode
    {
        get => _previewMode;
        set => _previewMode = value;
    }

    /// <summary>Whether to show a ghost and hide the players' cars.</summary>
    public bool IsDebug
    {
        get => _isDebug;
        set => _isDebug = value;
    }

    /// <summary>The camera's position along the track, counted in blocks or in road segments, depending on the track.</summary>
    public float SplineTime { get; internal set; }
    public SceneObject? VehicleTarget => _vehicleActorTarget.Alive?.SceneObject;

    // The adjacent cameras along the track.
    public ReplayCamera? NextCamera { get; set; }
    public ReplayCamera? PreviousCamera { get; set; }

    public void Initialize(Actor? actor)
    {
        Camera = GetComponent<Camera>();
        if (Camera is null)
        {
            Logger.LogError(nameof(ReplayCamera), $"{Name} : no camera component found");
            return;
        }
        _originalParent = Transform.Parent;
        _cameraDerive = GetComponent<ReplayCameraDerive>();
        if (CurrentTrack.HasInstance)
            SplineTime = CurrentTrack.NewNearestBlock()?.GetTime(Transform.Position) ?? 0f;
        if (actor != null)
            _vehicleActorTarget = actor;
        else if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race)
            FindTarget(race);
        if (IsActiveAndEnabled)
            StartFollowing();
    }

    /// <summary>Called when the replay has switched to this camera.</summary>
    public void Activate()
    {
        if (_controller != null && GetComponent<Animator>() is null)
            SceneObject.AddComponent<Animator>().Controller = _controller;
    }

    public void Deactivate() { }

    public void SetVehicleActorTarget(Actor? actor) => _vehicleActorTarget = actor;

    /// <summary>Detaches the camera from the car or the anchor with which it moved.</summary>
    public void ReattachToOriginalParent()
    {
        Transform.SetParent(_originalParent.Alive, keepWorldPlace: false);
        _positioning?.ReattachToOriginalParent();
        _targeting?.ReattachToOriginalParent();
    }

    protected override void OnEnable() => StartFollowing();

    protected override void OnLateFrame()
    {
        _positioning?.UpdateCamera();
        _targeting?.UpdateCamera();
        _cameraDerive?.UpdateCameraDerive(Clock.FrameTime);
    }

    protected override void OnDisable()
    {
        if (!_cameraEnabled)
            return;
        _cameraEnabled = false;
        CameraManager.TryGetInstance?.PopCamera(CameraTransition.Cut);
    }

    protected override void OnDestroy()
    {
        _targeting = null;
        _positioning = null;
        _cameraDerive = null;
        _vehicleActorTarget = null;
        _originalParent = null;
        Camera = null;
        NextCamera = null;
        PreviousCamera = null;
    }

    private void FindTarget(IRaceMode race)
    {
        Racer[] players = [.. race.Racers.Where(static racer => racer.Type == ActorType.RacePlayer)];
        if (_isDebug)
            foreach (Racer player in players)
                player.Actor?.SceneObject.SetActive(false);
        if (_targetTrigger != TargetTriggers.Player)
            return;
        _vehicleActorTarget =
            players.Length > 0 && !_isDebug ? players[0].Actor : VehicleManager.Instance.GhostVehicleActors.FirstOrDefault();
    }

    private void StartFollowing()
    {
        if (Camera == null)
            return;
        _positioning ??= GetComponent<IReplayCameraPositioning>();
        _targeting ??= GetComponent<IReplayCameraTargeting>();
        if (_vehicleActorTarget != null)
        {
            _positioning?.Initialize(Camera, _vehicleActorTarget);
            _targeting?.Initialize(Camera, _vehicleActorTarget);
        }
        if (_cameraEnabled)
            return;
        _cameraEnabled = true;
        CameraManager.Instance.PushCamera(Camera, CameraTransition.Cut);
    }
}
