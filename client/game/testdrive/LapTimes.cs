using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>
/// Times a car's laps by the checkpoints that it crosses, to the moment when its nose met them. Whoever leaves one out gets no lap before
/// he has crossed it; whoever turns back and comes again keeps his first time.
/// </summary>
public sealed class LapTimes
{
    private readonly Dynamics _car;

    /// <summary>Seconds since the lap began, by checkpoint. The start line's is the whole lap's.</summary>
    private readonly float[] _splits, _bestSplits;

    private int _checkpoint = -1;
    private float _start;
    private bool _isOver;

    public LapTimes(Dynamics car, int checkpointCount)
    {
        (_car, _splits, _bestSplits) = (car, new float[checkpointCount], new float[checkpointCount]);
        car.CheckpointCrossedEventHandler += OnCheckpointCrossed;
    }

    /// <summary>Before the first crossing of the line it is 0.</summary>
    public int Lap { get; private set; }

    /// <summary>In seconds; 0 until there is one. After the end it is the last lap's.</summary>
    public float Time => _isOver ? LastTime : Lap > 0 ? Now - _start : 0f;
    public float LastTime { get; private set; }
    public float BestTime => _bestSplits[0];

    /// <summary>On the car's own clock.</summary>
    private float Now => _car.FrameCount * DynamicsManager.Instance.FixedDeltaTime;

    /// <summary>Raised when the car crosses a checkpoint after there is a best lap: the seconds lost on it, below 0 when won.</summary>
    public event Action<float>? SplitTaken;

    /// <summary>Raised with the time of a finished lap.</summary>
    public event Action<float>? LapFinished;

    /// <summary>Raised when another lap counts, and when the car is back on the grid.</summary>
    public event Action? LapChanged;

    /// <summary>Begins anew; the best lap stays.</summary>
    public void Restart()
    {
        (_checkpoint, Lap, LastTime, _isOver) = (-1, 0, 0f, false);
        LapChanged?.Invoke();
    }

    /// <summary>Whatever the car does from now on doesn't count.</summary>
    public void End() => _isOver = true;

    private void OnCheckpointCrossed(object? sender, CheckpointCrossedEventArgs crossed)
    {
        if (_isOver || crossed.CheckpointIndex <= _checkpoint) return;
        _checkpoint = crossed.CheckpointIndex;
        if (Lap > 0) TakeSplit(_checkpoint % _splits.Length, crossed.Time - _start);
        if (crossed.IsLapFinished) BeginLap(crossed);
    }

    private void TakeSplit(int checkpoint, float time)
    {
        _splits[checkpoint] = time;
        if (BestTime > 0f) SplitTaken?.Invoke(time - _bestSplits[checkpoint]);
        if (checkpoint > 0) return;
        LastTime = time;
        if (BestTime == 0f || time < BestTime) _splits.CopyTo(_bestSplits, 0);
        LapFinished?.Invoke(time);
    }

    private void BeginLap(CheckpointCrossedEventArgs crossed)
    {
        Lap = crossed.RaceLapIndex + 1;
        float before = Now;
        _start = crossed.Time;
        LapChanged?.Invoke();
        // Whoever records the lap sets the car's clock back.
        _start += Now - before;
    }
}
