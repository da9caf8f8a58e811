using Network;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>
/// Records the laps of a car. From then on a ghost drives the best one again on each lap, so that the player sees where he wins or loses.
/// The device keeps it for the next drive.
/// </summary>
public sealed class LapGhost
{
    private readonly CarDynamics _car;
    private readonly CarDynamics _ghost;
    private readonly LapTimes _laps;
    private readonly string _fileName;
    private byte[]? _best;
    private float _bestTime = float.PositiveInfinity;
    private int _lap;
    private bool _isWanted = true, _isNew;

    /// <param name="ghost">The same car once more. It hits nothing, and is nobody's rival.</param>
    /// <param name="fileName">What the best lap is kept under: one for each circuit, car and player.</param>
    public LapGhost(CarDynamics car, CarDynamics ghost, LapTimes laps, string fileName)
    {
        (_car, _ghost, _laps, _fileName) = (car, ghost, laps, fileName);
        ghost.HasCollision = false;
        DynamicsManager.Instance.TryRemoveDynamics(ghost);
        ghost.SceneObject.SetActive(false);
        if (GhostRenderManager.TryGetInstance is { } ghosts)
        {
            ghosts.Target = car.SceneObject.Transform;
            ghosts.InitializeGhosts([ghost.SceneObject.Transform], maxTransparentGhosts: 1);
            ghosts.ShowAllGhosts();
        }
        laps.LapChanged += BeginLap;
        if (FileManager.TryGetInstance?.IsFileAvailable(fileName, alsoExcludedFiles: false) == true)
        {
            var stored = new GhostReader();
            stored.GhostLoadedEventHandler += OnLoaded;
            stored.Load(fileName);
        }
    }

    /// <summary>The recording of the best lap; none before there is one.</summary>
    public byte[]? Best => _best;
    public CarDynamics Car => _ghost;
    public bool IsVisible => _ghost.SceneObject.ActiveSelf;

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (IsVisible && !_ghost.IsReadingReplay) Hide();
    }

    /// <summary>The player wants to see it, or to be alone. Called back in the middle of a lap, it is where it would be.</summary>
    public void Toggle()
    {
        _isWanted = !_isWanted;
        if (_isWanted) TryShow(_laps.Time);
        else Hide();
    }

    /// <summary>Writes a new best lap. It takes longer than a frame, so it waits until nobody drives.</summary>
    public void Save()
    {
        if (!_isNew || FileManager.TryGetInstance is not { } files) return;
        _isNew = false;
        var ghost = new Ghost { Duration = _bestTime, VehicleDynamicsReplayContent = _best };
        var file = new IFile { Name = _fileName, Category = IFileCategory.CarGhost, BytesContent = DtdTools.Serialize(ghost) };
        files.Local.SaveLocalFile(file, IFileDirtyStatus.Clean);
    }

    public void Destroy() => EngineObject.DestroyNow(_ghost.SceneObject);

    private void BeginLap()
    {
        bool isLapDone = _laps.Lap == _lap + 1 && _lap > 0;
        _lap = _laps.Lap;
        bool isRecorded = _car.TryStopWritingReplay(out byte[]? lap, disposeReplayWriter: false);
        if (isRecorded && isLapDone && _laps.LastTime < _bestTime) (_best, _bestTime, _isNew) = (lap, _laps.LastTime, true);
        Hide();
        if (_lap == 0) return;
        if (_car.TryStartWritingReplay(ReplayMode.Keyframe, hasRewindMode: false)) _car.FrameCount = _car.ReplayWriter!.FrameCount;
        TryShow(lapTime: 0f);
    }

    private void OnLoaded(object? sender, GhostLoadedEventArgs loading)
    {
        if (loading.IsSuccess && sender is GhostReader { Duration: > 0f } ghost && ghost.Duration < _bestTime)
            (_best, _bestTime) = (ghost.Replay, ghost.Duration);
    }

    private void TryShow(float lapTime)
    {
        if (_best is null || _lap == 0 || !_isWanted) return;
        _ghost.SceneObject.SetActive(true);
        if (!_ghost.TryStartReadingReplay(isMotionLocked: false, _best, hasRewindMode: false))
        {
            // Any lap is better than one that can't be read.
            (_best, _bestTime) = (null, float.PositiveInfinity);
            Hide();
            return;
        }
        using Lock.Scope hold = _ghost.HoldStill();
        BaseReplayReader reader = _ghost.ReplayReader!;
        // The first frame only places it; then it catches up with the lap.
        if (reader.FrameCount == 0f) reader.TryRead(1f);
        int frames = (int)(lapTime / DynamicsManager.Instance.FixedDeltaTime + 0.01f);
        if (frames == 0) return;
        reader.TryRead(frames);
        // So far from the start it is looked for on the whole line.
        _ghost.RacingLineAnalyzer!.TryInitialize(isOnWrongWay: false, widthLimit: true, restart: false, initializeRaceData: true, null);
    }

    private void Hide()
    {
        _ghost.TryStopReadingReplay(disposeReplayReader: false);
        _ghost.SceneObject.SetActive(false);
    }
}
