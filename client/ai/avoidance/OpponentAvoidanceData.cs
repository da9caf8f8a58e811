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
    private bool _isAhead, _isHavingPriority, _isLateralOpponent, _canBeCollidedAhead, _isCollidableOnSameLane, _isValid = true;
    private float _distance = float.MaxValue, _racingLineDistanceOffset = float.MaxValue, _siTime, _timeToOvertake = float.MaxValue;
    private float _rawTimeToOvertake = float.MaxValue, _relativeLongitudinalVelocity, _followSpeed, _previousTtc, _clr, _previousCLR;
    private Vector3 _localOffset, _localOverlappingCoefficient;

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

    /// <summary>The other car's driver; none for a car without a driver of this kind.</summary>
    public IStatesAiBehaviour? AiBehaviour { get; private set; }
    public RacePathfinder? RacePathfinder => AiBehaviour?.Pathfinder;
    public AvoidanceSystem? AvoidanceSystem => AiBehaviour?.AvoidanceSystem;

    /// <summary>The car is in the race.</summary>
    public bool IsValid { get => _isValid; set => _isValid = value; }
    public bool IsAhead { get => _isAhead; set => _isAhead = value; }

    /// <summary>The driver has to give way: the other car is ahead or beside his own.</summary>
    public bool IsHavingPriority { get => _isHavingPriority; set => _isHavingPriority = value; }

    /// <summary>The other car is alongside.</summary>
    public bool IsLateralOpponent { get => _isLateralOpponent; set => _isLateralOpponent = value; }
    public bool CanBeCollidedAhead { get => _canBeCollidedAhead; set => _canBeCollidedAhead = value; }
    public bool IsCollidableOnSameLane { get => _isCollidableOnSameLane; set => _isCollidableOnSameLane = value; }

    /// <summary>The car stands, crawls or limps in the way.</summary>
    internal bool IsObstacle;
    internal RoadObstacle Obstacle;

    /// <summary>When the car became slow, by the driver's clock; the largest number for a car that isn't slow.</summary>
    internal float SlowSince = float.MaxValue;

    /// <summary>When a person's car was last seen to be far too slow, by the driver's clock.</summary>
    internal float LastSlowTime = float.MinValue;

    /// <summary>The distance in a straight line; below 0 for cars without priority.</summary>
    public float Distance { get => _distance; set => _distance = value; }

    /// <summary>The way along the road from middle to middle; below 0 behind.</summary>
    public float RacingLineDistanceOffset { get => _racingLineDistanceOffset; set => _racingLineDistanceOffset = value; }

    /// <summary>Seconds until the driver is where the other car is now.</summary>
    public float SiTime { get => _siTime; set => _siTime = value; }

    /// <summary>The time to contact: seconds until the driver has closed the gap.</summary>
    public float TTC { get => _ttc; set => (_previousTtc, _ttc) = (_ttc, value); }
    public float PreviousTTC => _previousTtc;
    public float CRC => _ttc - _previousTtc;
    public float TimeToOvertake { get => _timeToOvertake; set => _timeToOvertake = value; }
    public float RawTimeToOvertake { get => _rawTimeToOvertake; set => _rawTimeToOvertake = value; }

    /// <summary>The closing rate: how fast the gap closes.</summary>
    public float CLR => _clr;
    public float PreviousCLR => _previousCLR;
    public float RelativeLongitudinalVelocity { get => _relativeLongitudinalVelocity; set => _relativeLongitudinalVelocity = value; }

    /// <summary>The speed at which to stay behind it.</summary>
    public float FollowSpeed { get => _followSpeed; set => _followSpeed = value; }

    /// <summary>The gap between the two cars along the road; below 0 behind. To be set at each look.</summary>
    public float NoseToTail
    {
        get => _noseToTail;
        set
        {
            // The first distance says nothing of the speed.
            if (!_hasDistance) Array.Fill(_clrDistances, value);
            _hasDistance = true;
            _previousCLR = _clr;
            _noseToTail = value;
            _currentDistanceIndex = (_currentDistanceIndex + 1) % _clrDistances.Length;
            _clrDistances[_currentDistanceIndex] = value;
            _clr = ComputeCLR();
        }
    }

    /// <summary>The distance between the two cars' boxes, on the driver's axes; 0 where they overlap.</summary>
    public Vector3 LocalOffset { get => _localOffset; set => _localOffset = value; }
    public Vector3 LocalOverlappingCoefficient { get => _localOverlappingCoefficient; set => _localOverlappingCoefficient = value; }
    public float LocalOffsetX => _localOffset.X;

    /// <summary>-1 for a car on the left, 1 for one on the right.</summary>
    public float OpponentSide => Maths.Sign(_localOffset.X != 0f ? _localOffset.X : _localOverlappingCoefficient.X);

    public void Reset()
    {
        _isAhead = _isHavingPriority = _isLateralOpponent = false;
        _distance = _siTime = _ttc = _previousTtc = _followSpeed = float.MaxValue;
        _relativeLongitudinalVelocity = _clr = _previousCLR = 0f;
        _currentDistanceIndex = 0;
        _hasDistance = IsObstacle = false;
        (SlowSince, LastSlowTime) = (float.MaxValue, float.MinValue);
    }

    /// <summary>The car has left the race, or is to be ignored: it is nowhere, as far as the driver knows.</summary>
    public void Invalidate()
    {
        Reset();
        (_isValid, _noseToTail) = (false, float.MaxValue);
    }

    /// <summary>Says how the next distance is measured, before it is set. That the two ways differ is no speed.</summary>
    /// <param name="difference">How much longer the straight way is than the one along the road.</param>
    public void SetMeasurementMode(bool isStraight, float difference)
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
        if (_isAhead != other.IsAhead) return _isAhead ? -1 : 1;
        return _isAhead ? _distance.CompareTo(other.Distance) : other.Distance.CompareTo(_distance);
    }

    /// <summary>Lets go of the other car, which may be gone.</summary>
    public void Delete() => AiBehaviour = null;
}
