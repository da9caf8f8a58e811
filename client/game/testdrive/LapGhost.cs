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

    /// <summary>The player wants to see it.</summary>
    public bool IsWanted { get; set; } = true;

    /// <summary>Once a frame, after the timer.</summary>
    public void Update()
    {
        if (_timer.Lap != _lap) BeginLap();
        if (IsVisible && !(IsWanted && _ghost.IsReadingReplay)) Hide();
    }

    public void Destroy() => EngineObject.DestroyNow(_ghost.SceneObject);

    private void BeginLap()
    {
        bool isLapDone = _timer.Lap == _lap + 1 && _lap > 0;
        _lap = _timer.Lap;
        if (_car.TryStopWritingReplay(out byte[]? lap, disposeReplayWriter: false) && isLapDone && _timer.LastTime == _timer.BestTime) _best = lap;
        if (_lap == 0)
        {
            Hide();
            return;
        }
        _car.TryStartWritingReplay(ReplayMode.Keyframe, hasRewindMode: false);
        if (_best is null || !IsWanted) return;
        _ghost.SceneObject.SetActive(true);
        _ghost.TryStartReadingReplay(isMotionLocked: false, _best, hasRewindMode: false);
    }

    private void Hide()
    {
        _ghost.TryStopReadingReplay(disposeReplayReader: false);
        _ghost.SceneObject.SetActive(false);
    }
}
