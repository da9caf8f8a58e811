using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// What a driver knows of one other car. The largest number stands for what he doesn't know. Metres, seconds, metres per second.
/// </summary>
public sealed class OpponentAvoidanceData : IComparable<OpponentAvoidanceData>
{
    /// <summary>The last distances, one for each look: a ring.</summary>
    private readonly float[] _clrDistances;
    private int _currentDistanceIndex;

    /// <summary>So many looks make the time for which the closing speed is measured.</summary>
    private readonly int _clrIndexOffset;
    private readonly float _realClrSamplingPeriod;
    private bool _hasDistance, _isMeasuredStraight;
    private float _noseToTail = float.MaxValue;
    private float _ttc = float.MaxValue;

    public OpponentAvoidanceData(Dynamics dynamics, float avoidanceUpdateRate, float clrSamplingPeriod)
    {
        Dynamics = dynamics;
        AiBehaviour = dynamics.AiBehaviour as IStatesAiBehaviour;
        _clrIndexOffset = (int)MathF.Ceiling(clrSamplingPeriod / avoidanceUpdateRate);
        _realClrSamplingPeriod = _clrIndexOffset * avoidanceUpdateRate;
        _clrDistances = new float[Math.Max(_clrIndexOffset + 2, 2 * _clrIndexOffset)];
        Reset();
    }

    public Dynamics Dynamics { get; }

    /// <summary>None for a car without a driver of this kind.</summary>
    public IStatesAiBehaviour? AiBehaviour { get; private set; }
    public RacePathfinder? RacePathfinder => AiBehaviour?.Pathfinder;
    public AvoidanceSystem? AvoidanceSystem => AiBehaviour?.AvoidanceSystem;

    /// <summary>The car is in the race.</summary>
    public bool IsValid { get; set; } = true;
    public bool IsAhead { get; set; }

    /// <summary>The driver has to give way: the other car is ahead or beside his own.</summary>
    public bool IsHavingPriority { get; set; }

    /// <summary>Alongside.</summary>
    public bool IsLateralOpponent { get; set; }
    public bool CanBeCollidedAhead { get; set; }
    public bool IsCollidableOnSameLane { get; set; }

    /// <summary>The car stands, crawls or limps in the way.</summary>
    internal bool IsObstacle;
    internal RoadObstacle Obstacle;

    /// <summary>By the driver's clock; the largest number for a car that isn't slow.</summary>
    internal float SlowSince = float.MaxValue;

    /// <summary>By the driver's clock: when a person's car was last seen to be far too slow.</summary>
    internal float LastLimping = float.MinValue;

    /// <summary>In a straight line; below 0 for cars without priority.</summary>
    public float Distance { get; set; } = float.MaxValue;

    /// <summary>From middle to middle along the road; below 0 behind.</summary>
    public float RacingLineDistanceOffset { get; set; } = float.MaxValue;

    /// <summary>Until the driver is where the other car is now.</summary>
    public float SiTime { get; set; }

    /// <summary>Until he has closed the gap.</summary>
    public float TTC { get => _ttc; set => (PreviousTTC, _ttc) = (_ttc, value); }
    public float PreviousTTC { get; private set; }
    public float CRC => _ttc - PreviousTTC;
    public float TimeToOvertake { get; set; } = float.MaxValue;
    public float RawTimeToOvertake { get; set; } = float.MaxValue;

    /// <summary>How fast the gap closes.</summary>
    public float CLR { get; private set; }
    public float PreviousCLR { get; private set; }
    public float RelativeLongitudinalVelocity { get; set; }

    /// <summary>The speed at which to stay behind it.</summary>
    public float FollowSpeed { get; set; }

    /// <summary>The gap between the two cars along the road; below 0 behind. To be set at each look.</summary>
    public float NoseToTail
    {
        get => _noseToTail;
        set
        {
            // The first distance says nothing of the speed.
            if (!_hasDistance) Array.Fill(_clrDistances, value);
            _hasDistance = true;
            PreviousCLR = CLR;
            _noseToTail = value;
            _currentDistanceIndex = (_currentDistanceIndex + 1) % _clrDistances.Length;
            _clrDistances[_currentDistanceIndex] = value;
            CLR = ComputeCLR();
        }
    }

    /// <summary>Between the two cars' boxes, on the driver's axes; 0 where they overlap.</summary>
    public Vector3 LocalOffset { get; set; }
    public Vector3 LocalOverlappingCoefficient { get; set; }
    public float LocalOffsetX => LocalOffset.X;

    /// <summary>-1 for a car on the left, 1 for one on the right.</summary>
    public float OpponentSide => Maths.Sign(LocalOffset.X != 0f ? LocalOffset.X : LocalOverlappingCoefficient.X);

    public void Reset()
    {
        IsAhead = IsHavingPriority = IsLateralOpponent = false;
        Distance = SiTime = _ttc = PreviousTTC = FollowSpeed = float.MaxValue;
        RelativeLongitudinalVelocity = CLR = PreviousCLR = 0f;
        _currentDistanceIndex = 0;
        _hasDistance = IsObstacle = false;
        (SlowSince, LastLimping) = (float.MaxValue, float.MinValue);
    }

    /// <summary>Before a distance is set: how it is measured. That the two ways differ is no speed.</summary>
    /// <param name="difference">How much longer the straight way is than the one along the road.</param>
    public void Measure(bool isStraight, float difference)
    {
        if (isStraight == _isMeasuredStraight) return;
        _isMeasuredStraight = isStraight;
        for (int i = 0; i < _clrDistances.Length; i++) _clrDistances[i] += isStraight ? difference : -difference;
    }

    /// <summary>What the gap will lose in the next second, if the closing speed goes on changing as it does.</summary>
    public float ComputeCLR()
    {
        int count = _clrDistances.Length, then = _currentDistanceIndex + count - _clrIndexOffset;
        float now = _clrDistances[_currentDistanceIndex], old = _clrDistances[then % count], older = _clrDistances[(then - 1) % count];
        float closed = old - now;
        float change = closed - (older - now) * _clrIndexOffset / (_clrIndexOffset + 1);
        float periods = 1f / _realClrSamplingPeriod, whole = MathF.Floor(periods);
        float sum = 0f;
        for (int i = 0; i < whole; i++) sum += closed + change * i;
        return sum + (closed + change * whole) * (periods - whole);
    }

    /// <summary>Cars ahead come first, the nearest before the others; then those behind, the farthest first.</summary>
    public int CompareTo(OpponentAvoidanceData? other)
    {
        if (other is null) return -1;
        if (IsAhead != other.IsAhead) return IsAhead ? -1 : 1;
        return IsAhead ? Distance.CompareTo(other.Distance) : other.Distance.CompareTo(Distance);
    }

    /// <summary>The car may be gone.</summary>
    public void Delete() => AiBehaviour = null;
}
