namespace Zorvik.Driving;

/// <summary>Times laps from one crossing of the start line to the next. Who turns back or takes a short cut gets no time.</summary>
public sealed class LapTimer
{
    /// <summary>Of a lap that has to be driven before the line counts again.</summary>
    private const float LeastShare = 0.9f;

    private readonly CircuitLine _line;
    private int _point;
    private float _distance, _driven, _time;

    public LapTimer(CircuitLine line, Vector3 place)
    {
        _line = line;
        Restart(place);
    }

    /// <summary>Before the first crossing of the line it is 0.</summary>
    public int Lap { get; private set; }

    /// <summary>In seconds; 0 until there is one.</summary>
    public float Time => Lap > 0 ? _time : 0f;
    public float LastTime { get; private set; }
    public float BestTime { get; private set; }

    /// <summary>Metres from the start line.</summary>
    public float Distance => _distance;
    public int Point => _point;

    /// <summary>Metres driven the wrong way since the car last went forwards.</summary>
    public float Backwards { get; private set; }

    /// <summary>Raised with the time of a finished lap.</summary>
    public event Action<float>? LapFinished;

    /// <summary>Begins anew; the best time stays.</summary>
    public void Restart(Vector3 place)
    {
        _point = _line.Find(place);
        _distance = _line.DistanceAt(place, _point);
        (Lap, _driven, _time, LastTime, Backwards) = (0, 0f, 0f, 0f, 0f);
    }

    /// <summary>The car was put back beside the place where it left the road.</summary>
    public void Jump(Vector3 place)
    {
        _point = _line.Find(place);
        Move(place);
        Backwards = 0f;
    }

    public void Update(Vector3 place, float seconds)
    {
        _point = _line.Find(place, _point);
        float before = _distance, step = Move(place);
        Backwards = step > 0f ? 0f : Backwards - step;
        _time += seconds;
        bool crosses = step > 0f && _distance < before;
        if (!crosses || (Lap > 0 && _driven < _line.Length * LeastShare)) return;

        // The part of the frame that already belongs to the new lap.
        float after = seconds * Maths.Clamp01(_distance / step);
        if (Lap > 0)
        {
            LastTime = _time - after;
            if (BestTime == 0f || LastTime < BestTime) BestTime = LastTime;
            LapFinished?.Invoke(LastTime);
        }
        Lap++;
        (_driven, _time) = (_distance, after);
    }

    /// <summary>Answers the way along the lap, less than 0 for backwards.</summary>
    private float Move(Vector3 place)
    {
        float before = _distance, half = _line.Length * 0.5f;
        _distance = _line.DistanceAt(place, _point);
        float step = Maths.Repeat(_distance - before + half, _line.Length) - half;
        _driven += step;
        return step;
    }
}
