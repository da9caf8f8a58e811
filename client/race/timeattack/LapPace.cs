using Zorvik.Vehicle;

namespace Zorvik.Race;

/// <summary>Remembers when a car was where on its best lap, and so tells anywhere on a lap what it has won or lost.</summary>
public sealed class LapPace
{
    /// <summary>The length of each piece of the lap for which a time is kept, in metres.</summary>
    private const float SegmentLength = 10f;

    private readonly Dynamics _car;

    /// <summary>Seconds since the lap began, piece by piece.</summary>
    private float[] _times = [], _bestTimes = [];
    private int _count;
    private float _start = -1f, _bestTime = float.MaxValue;

    public LapPace(Dynamics car) => _car = car;

    /// <summary>Seconds lost on the best lap up to here, below 0 when won; none without one.</summary>
    public float? TimeLost { get; private set; }

    /// <summary>The car begins a lap right now.</summary>
    public void Begin()
    {
        (_count, TimeLost) = (0, null);
        if (_times.Length > 0) return;
        _start = _car.RacingLineDistance;
        _times = new float[(int)(_car.RaceLapLength / SegmentLength) + 2];
    }

    /// <summary>Nobody is on a lap any more. The best one stays.</summary>
    public void Stop() => (_count, TimeLost) = (-1, null);

    /// <summary>Keeps the time of the running lap, once a frame.</summary>
    public void Update(float time)
    {
        if (_times.Length == 0 || _count < 0)
        {
            TimeLost = null;
            return;
        }
        float lap = _car.RaceLapLength, way = Maths.Repeat(_car.RacingLineDistance - _start, lap);
        // The frame that begins a lap may still stand a little before the line.
        if (_count == 0 && way > lap * 0.5f) way = 0f;
        int piece = Math.Min((int)(way / SegmentLength), _times.Length - 2);
        // And the one that ends it a little behind: the time is still that of the whole lap.
        if (piece < _count - _times.Length / 2) return;
        float speed = MathF.Max(_car.Velocity.Length, 1f);
        for (; _count <= piece; _count++) _times[_count] = MathF.Max(0f, time - (way - _count * SegmentLength) / speed);
        TimeLost = _bestTimes.Length == 0 ? null : time - Maths.Lerp(_bestTimes[piece], _bestTimes[piece + 1], way / SegmentLength - piece);
    }

    /// <summary>The lap counts if no other was faster.</summary>
    public void Finish(float lapTime)
    {
        if (lapTime >= _bestTime || _times.Length == 0 || _count < 0) return;
        _bestTime = lapTime;
        _times.AsSpan(_count).Fill(lapTime);
        (_times, _bestTimes) = (_bestTimes.Length > 0 ? _bestTimes : new float[_times.Length], _times);
    }
}
