using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>Remembers when a car was where on its best lap, and so tells anywhere on a lap what it has won or lost.</summary>
public sealed class LapPace
{
    /// <summary>In metres: a time is kept for each.</summary>
    private const float Piece = 10f;

    private readonly Dynamics _car;
    private readonly LapTimes _laps;

    /// <summary>Seconds since the lap began, piece by piece.</summary>
    private float[] _times = [], _bestTimes = [];
    private int _count;
    private float _start = -1f;

    public LapPace(Dynamics car, LapTimes laps)
    {
        (_car, _laps) = (car, laps);
        laps.LapFinished += KeepBest;
        laps.LapChanged += Begin;
    }

    /// <summary>Seconds lost on the best lap up to here, below 0 when won; none without one.</summary>
    public float? Lost { get; private set; }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        Lost = null;
        if (_laps.Lap == 0 || _times.Length == 0) return;
        float lap = _car.RaceLapLength, way = Maths.Repeat(_car.RacingLineDistance - _start, lap), time = _laps.Time;
        // The frame that begins a lap may still stand a little before the line.
        if (_count == 0 && way > lap * 0.5f) way = 0f;
        int piece = Math.Min((int)(way / Piece), _times.Length - 2);
        float speed = MathF.Max(_car.Velocity.Length, 1f);
        for (; _count <= piece; _count++) _times[_count] = MathF.Max(0f, time - (way - _count * Piece) / speed);
        if (_bestTimes.Length > 0) Lost = time - Maths.Lerp(_bestTimes[piece], _bestTimes[piece + 1], way / Piece - piece);
    }

    private void KeepBest(float lapTime)
    {
        if (lapTime > _laps.BestTime || _times.Length == 0) return;
        _times.AsSpan(_count).Fill(lapTime);
        (_times, _bestTimes) = (_bestTimes.Length > 0 ? _bestTimes : new float[_times.Length], _times);
    }

    private void Begin()
    {
        _count = 0;
        if (_laps.Lap == 0 || _times.Length > 0) return;
        _start = _car.RacingLineDistance;
        _times = new float[(int)(_car.RaceLapLength / Piece) + 2];
    }
}
