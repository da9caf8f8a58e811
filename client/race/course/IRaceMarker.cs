using Zorvik.TrackCommon;

/// <summary>
/// A line across the track, for example the start or a checkpoint. Raises an event when a car's nose crosses the line. Lap times come from the cars'
/// simulation, not from markers.
/// </summary>
public abstract partial class IRaceMarker : Component
{
    public const string GRAPHICS_SCENEOBJECT_NAME = "MarkerGraphics";

    private const int UnknownBlock = -1;

    [Authored]
    internal float _time;
    private int _blockIndex = UnknownBlock;
    private bool _destroyed;
    private RaceChrono? _raceChrono;
    private IRaceMarkerMesh? _markerMesh;

    /// <summary>Position along the track, from 0 to 1.</summary>
    public float SplineTime
    {
        get => _time;
        set
        {
            _time = value;
            UpdatePosition(value, updateOtherMarkers: true);
        }
    }

    /// <summary>Whether the marker positions itself on the track.</summary>
    public bool PositionOnSpline { get; set; } = true;

    /// <summary>Whether crossing the marker finishes a lap.</summary>
    public bool IsLapMarker { get; set; }

    /// <summary>Whether cars turn around here. Only checkpoints support it.</summary>
    public virtual bool IsReturnCheckpoint
    {
        get => false;
        set { }
    }

    /// <summary>The plane through the marker, facing along the track.</summary>
    public Plane Plane { get; private set; }
    public RaceChrono? Chrono => _raceChrono.Alive;
    public IRaceMarkerMesh? MarkerMesh => _markerMesh.Alive;

    /// <summary>Index of the track block on which the marker stands; -1 until the track is built.</summary>
    public int BlockIndex
    {
        get
        {
            if (_blockIndex == UnknownBlock && CurrentTrack.HasInstance && CurrentTrack.Deformed)
                _blockIndex = CurrentTrack.NewNearestBlock()?.Get(Transform.Position) ?? UnknownBlock;
            return _blockIndex;
        }
    }

    /// <summary>Sets the position without moving other markers.</summary>
    public void LoadTime(float time)
    {
        _time = time;
        UpdatePosition(time, updateOtherMarkers: false);
    }

    public void Init()
    {
        _raceChrono = GetComponentInParent<RaceChrono>(includeInactive: true);
        UpdatePosition(_time, updateOtherMarkers: false);
    }

    public void ShowGraphics(bool show)
    {
        if (_markerMesh != null)
            _markerMesh.SceneObject.SetActive(show);
    }

    /// <summary>Moves the marker to its position, once the track is built.</summary>
    public virtual void UpdatePosition(float time, bool updateOtherMarkers)
    {
        if (!PositionOnSpline || !CurrentTrack.HasInstance)
            return;
        if (!CurrentTrack.Deformed)
        {
            CurrentTrack.StaticPostDeformEvent += OnTrackDeformed;
            return;
        }
        Matrix4x4 center = CurrentTrack.GetTransformRoadCenter(time);
        Transform.LocalPosition = center.Position;
        Transform.LocalRotation = center.Rotation;
        Transform.LocalScale = Vector3.One;
        _blockIndex = UnknownBlock;
        PlaceMesh();
        UpdatePlane();
    }

    protected override void OnEnable()
    {
        Init();
        ClearCars();
        UpdatePlane();
        FindCars();
        CurrentTrack.BlockVisibilityChanged += OnBlockVisibilityChanged;
    }

    protected override void OnFirstFrame()
    {
        _markerMesh = GetComponentInChildren<IRaceMarkerMesh>(includeInactive: true);
        PlaceMesh();
    }

    protected override void OnDisable()
    {
        CurrentTrack.BlockVisibilityChanged -= OnBlockVisibilityChanged;
        if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted -= OnGameModeStarted;
    }

    protected override void OnDestroy()
    {
        CurrentTrack.StaticPostDeformEvent -= OnTrackDeformed;
        ClearCars();
        _destroyed = true;
        _raceChrono = null;
        _markerMesh = null;
        _markerPassedEvent = default;
    }

    private void OnTrackDeformed()
    {
        CurrentTrack.StaticPostDeformEvent -= OnTrackDeformed;
        if (!_destroyed)
            UpdatePosition(_time, updateOtherMarkers: false);
    }

    private void OnBlockVisibilityChanged(int blockIndex, bool visible)
    {
        if (CurrentTrack.Deformed && BlockIndex == blockIndex)
            ShowGraphics(visible);
    }

    private void PlaceMesh()
    {
        if (_markerMesh != null && CurrentTrack.HasInstance && CurrentTrack.Deformed)
            _markerMesh.PlaceMesh(_time);
    }

    private void UpdatePlane() => Plane = new Plane(Transform.Forward, Transform.Position);
}
