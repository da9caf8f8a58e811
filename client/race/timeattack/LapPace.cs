using Zorvik.Vehicle;

namespace Zorvik.Race;

/// <summary>Records the times of a lap, and compares them with the best lap at any point.</summary>
public sealed class LapPace
{
    /// <summary>Length of the segments for which a time is stored, in metres.</summary>
    private const float SegmentLength = 10f;

    private readonly Dynamics _car;

    // Seconds since the lap began, by segment.
    private float[] _times = [];
    private float[] _bestTimes = [];

    private int _count;
    private float _start = -1f;
    private float _bestTime = float.MaxValue;

    public LapPace(Dynamics car) => _car = car;

    /// <summary>How far the current lap is behind the best lap, in seconds. Negative if the current lap is faster; null without a best lap.</summary>
    public float? TimeLost { get; private set; }

    /// <summary>Starts a lap. All laps are measured from the position at which the first lap started.</summary>
    public void Begin()
    {
        _count = 0;
        TimeLost = null;
        if (_times.Length > 0)
            return;
        _start = _car.RacingLineDistance;
        _times = new float[(int)(_car.RaceLapLength / SegmentLength) + 2];
    }

    /// <summary>Discards the current lap. The best one is kept.</summary>
    public void Stop()
    {
        _count = -1;
        TimeLost = null;
    }

    /// <summary>Stores the time of the current lap. Called once per frame.</summary>
    public void Update(float time)
    {
        if (_times.Length == 0 || _count < 0)
        {
            TimeLost = null;
            return;
        }
        float lap = _car.RaceLapLength;
        float way = Maths.Repeat(_car.RacingLineDistance - _start, lap);
        // In the first frame of a lap the car may still be slightly before the line.
        if (_count == 0 && way > lap * 0.5f)
            way = 0f;
        int piece = Math.Min((int)(way / SegmentLength), _times.Length - 2);
        // In the last frame of a lap, the car may already be past the line. Ignore that position.
        if (piece < _count - _times.Length / 2)
            return;
        float speed = MathF.Max(_car.Velocity.Length, 1f);
        for (; _count <= piece; _count++)
            _times[_count] = MathF.Max(0f, time - (way - _count * SegmentLength) / speed);
        TimeLost = _bestTimes.Length == 0 ? null : time - Maths.Lerp(_bestTimes[piece], _bestTimes[piece + 1], way / SegmentLength - piece);
    }

    /// <summary>Keeps the lap as the best one if none was faster.</summary>
    public void Finish(float lapTime)
    {
        if (lapTime >= _bestTime || _times.Length == 0 || _count < 0)
            return;
        _bestTime = lapTime;
        _times.AsSpan(_count).Fill(lapTime);
        float[] reused = _bestTimes.Length > 0 ? _bestTimes : new float[_times.Length];
        _bestTimes = _times;
        _times = reused;
    }
}
