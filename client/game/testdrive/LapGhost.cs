using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>
/// Records the laps of a car. From then on a ghost drives the best one again on each lap, so that the player sees where he wins or loses.
/// </summary>
public sealed class LapGhost
{
    private readonly CarDynamics _car;
    private readonly CarDynamics _ghost;
    private readonly LapTimer _timer;
    private byte[]? _best;
    private int _lap;
    private bool _isWanted = true;

    /// <param name="ghost">The same car once more. It hits nothing.</param>
    public LapGhost(CarDynamics car, CarDynamics ghost, LapTimer timer)
    {
        (_car, _ghost, _timer) = (car, ghost, timer);
        GhostLook.Wear(ghost.SceneObject);
        ghost.HasCollision = false;
        ghost.SceneObject.SetActive(false);
    }

    /// <summary>The recording of the best lap; none before there is one.</summary>
    public byte[]? Best => _best;
    public CarDynamics Car => _ghost;
    public bool IsVisible => _ghost.SceneObject.ActiveSelf;

    /// <summary>Once a frame, after the timer.</summary>
    public void Update()
    {
        if (_timer.Lap != _lap) BeginLap();
        if (IsVisible && !_ghost.IsReadingReplay) Hide();
    }

    /// <summary>The player wants to see it, or to be alone. Called back in the middle of a lap, it is where it would be.</summary>
    public void Toggle()
    {
        _isWanted = !_isWanted;
        if (_isWanted) TryShow();
        else Hide();
    }

    public void Destroy() => EngineObject.DestroyNow(_ghost.SceneObject);

    private void BeginLap()
    {
        bool isLapDone = _timer.Lap == _lap + 1 && _lap > 0;
        _lap = _timer.Lap;
        bool isRecorded = _car.TryStopWritingReplay(out byte[]? lap, disposeReplayWriter: false);
        if (isRecorded && isLapDone && _timer.LastTime == _timer.BestTime) _best = lap;
        Hide();
        if (_lap == 0) return;
        _car.TryStartWritingReplay(ReplayMode.Keyframe, hasRewindMode: false);
        TryShow();
    }

    private void TryShow()
    {
        if (_best is null || _lap == 0 || !_isWanted) return;
        _ghost.SceneObject.SetActive(true);
        if (!_ghost.TryStartReadingReplay(isMotionLocked: false, _best, hasRewindMode: false)) return;
        using Lock.Scope hold = _ghost.HoldStill();
        BaseReplayReader reader = _ghost.ReplayReader!;
        // The first frame only places it; then it catches up with the lap.
        if (reader.FrameCount == 0f) reader.TryRead(1f);
        int frames = (int)(_timer.Time / DynamicsManager.Instance.FixedDeltaTime + 0.01f);
        if (frames > 0) reader.TryRead(frames);
    }

    private void Hide()
    {
        _ghost.TryStopReadingReplay(disposeReplayReader: false);
        _ghost.SceneObject.SetActive(false);
    }
}
