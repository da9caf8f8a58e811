using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>A driver's data about another car. Unknown values are <see cref="float.MaxValue"/>. In metres, seconds and metres per second.</summary>
public sealed class OpponentAvoidanceData : IComparable<OpponentAvoidanceData>
{
    /// <summary>The distances of the last updates, in a ring buffer.</summary>
    private readonly float[] _clrDistances;
    private int _currentDistanceIndex;

    /// <summary>Number of updates in the period over which the closing rate is measured.</summary>
    private readonly int _clrIndexOffset;
    private readonly float _realClrSamplingPeriod;
    private bool _hasDistance;
    private bool _isMeasuredStraight;
    private float _noseToTail = float.MaxValue;
    private float _ttc = float.MaxValue;
    private bool _isAhead;
    private bool _isHavingPriority;
    private bool _isLateralOpponent;
    private bool _canBeCollidedAhead;
    private bool _isCollidableOnSameLane;
    private bool _isValid = true;
    private float _distance = float.MaxValue;
    private float _racingLineDistanceOffset = float.MaxValue;
    private float _siTime;
    private float _timeToOvertake = float.MaxValue;
    private float _rawTimeToOvertake = float.MaxValue;
    private float _relativeLongitudinalVelocity;
    private float _followSpeed;
    private float _previousTtc;
    private float _clr;
    private float _previousCLR;
    private Vector3 _localOffset;
    private Vector3 _localOverlappingCoefficient;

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

    /// <summary>The other car's driver; null if it has none of this type.</summary>
    public IStatesAiBehaviour? AiBehaviour { get; private set; }
    public RacePathfinder? RacePathfinder => AiBehaviour?.Pathfinder;
    public AvoidanceSystem? AvoidanceSystem => AiBehaviour?.AvoidanceSystem;

    /// <summary>Whether the other car is in the race and isn't ignored.</summary>
    public bool IsValid
    {
        get => _isValid;
        set => _isValid = value;
    }

    public bool IsAhead
    {
        get => _isAhead;
        set => _isAhead = value;
    }

    /// <summary>Whether the driver has to give way, because the other car is ahead or alongside.</summary>
    public bool IsHavingPriority
    {
        get => _isHavingPriority;
        set => _isHavingPriority = value;
    }

    /// <summary>Whether the other car is alongside.</summary>
    public bool IsLateralOpponent
    {
        get => _isLateralOpponent;
        set => _isLateralOpponent = value;
    }

    public bool CanBeCollidedAhead
    {
        get => _canBeCollidedAhead;
        set => _canBeCollidedAhead = value;
    }

    public bool IsCollidableOnSameLane
    {
        get => _isCollidableOnSameLane;
        set => _isCollidableOnSameLane = value;
    }

    /// <summary>Whether the other car is in the way because it stands or is far too slow.</summary>
    internal bool IsObstacle;
    internal RoadObstacle Obstacle;

    /// <summary>When the car became slow, in seconds of the driver's clock; <see cref="float.MaxValue"/> while the car isn't slow.</summary>
    internal float SlowSince = float.MaxValue;

    /// <summary>When the other car was last far too slow, in seconds of the driver's clock. Only set for cars of human players.</summary>
    internal float LastSlowTime = float.MinValue;

    /// <summary>The distance in a straight line; negative if the other car is completely behind.</summary>
    public float Distance
    {
        get => _distance;
        set => _distance = value;
    }

    /// <summary>
    /// The distance between the centres; negative if the other car is behind. Measured along the driver's forward axis if the cars are near,
    /// otherwise along the road.
    /// </summary>
    public float RacingLineDistanceOffset
    {
        get => _racingLineDistanceOffset;
        set => _racingLineDistanceOffset = value;
    }

    /// <summary>Seconds until the driver reaches the other car's current position.</summary>
    public float SiTime
    {
        get => _siTime;
        set => _siTime = value;
    }

    /// <summary>Time to contact: seconds until the gap is closed. Negative if the other car is behind.</summary>
    public float TTC
    {
        get => _ttc;
        set
        {
            _previousTtc = _ttc;
            _ttc = value;
        }
    }

    public float PreviousTTC => _previousTtc;
    public float CRC => _ttc - _previousTtc;
    public float TimeToOvertake
    {
        get => _timeToOvertake;
        set => _timeToOvertake = value;
    }

    public float RawTimeToOvertake
    {
        get => _rawTimeToOvertake;
        set => _rawTimeToOvertake = value;
    }

    /// <summary>The closing rate: the speed at which the gap closes.</summary>
    public float CLR => _clr;
    public float PreviousCLR => _previousCLR;
    public float RelativeLongitudinalVelocity
    {
        get => _relativeLongitudinalVelocity;
        set => _relativeLongitudinalVelocity = value;
    }

    /// <summary>The speed at which the driver stays behind the car.</summary>
    public float FollowSpeed
    {
        get => _followSpeed;
        set => _followSpeed = value;
    }

    /// <summary>
    /// The gap to the other car; negative if that car is behind. Must be set at each update, because the closing rate depends on it.
    /// </summary>
    public float NoseToTail
    {
        get => _noseToTail;
        set
        {
            // Start with a closing rate of 0, because a single distance doesn't define a speed.
            if (!_hasDistance)
                Array.Fill(_clrDistances, value);
            _hasDistance = true;
            _previousCLR = _clr;
            _noseToTail = value;
            _currentDistanceIndex = (_currentDistanceIndex + 1) % _clrDistances.Length;
            _clrDistances[_currentDistanceIndex] = value;
            _clr = ComputeCLR();
        }
    }

    /// <summary>The gap between the cars on each axis of the driver's car; 0 where the cars overlap.</summary>
    public Vector3 LocalOffset
    {
        get => _localOffset;
        set => _localOffset = value;
    }

    public Vector3 LocalOverlappingCoefficient
    {
        get => _localOverlappingCoefficient;
        set => _localOverlappingCoefficient = value;
    }

    public float LocalOffsetX => _localOffset.X;

    /// <summary>The side on which the other car is: -1 for the left, 1 for the right.</summary>
    public float OpponentSide => Maths.Sign(_localOffset.X != 0f ? _localOffset.X : _localOverlappingCoefficient.X);

    public void Reset()
    {
        _isAhead = false;
        _isHavingPriority = false;
        _isLateralOpponent = false;
        _distance = float.MaxValue;
        _siTime = float.MaxValue;
        _ttc = float.MaxValue;
        _previousTtc = float.MaxValue;
        _followSpeed = float.MaxValue;
        _relativeLongitudinalVelocity = 0f;
        _clr = 0f;
        _previousCLR = 0f;
        _currentDistanceIndex = 0;
        IsObstacle = false;
        _hasDistance = false;
        SlowSince = float.MaxValue;
        LastSlowTime = float.MinValue;
    }

    /// <summary>Clears the data of a car that has left the race or is ignored.</summary>
    public void Invalidate()
    {
        Reset();
        _isValid = false;
        _noseToTail = float.MaxValue;
    }

    /// <summary>Converts the stored gaps if the next gap is measured differently. Has to be called before <see cref="NoseToTail"/> is set.</summary>
    /// <param name="isStraight">Whether the next gap is measured along the driver's forward axis, not along the road.</param>
    /// <param name="difference">The distance along the forward axis minus the distance along the road.</param>
    public void SetMeasurementMode(bool isStraight, float difference)
    {
        if (isStraight == _isMeasuredStraight)
            return;
        _isMeasuredStraight = isStraight;
        for (int i = 0; i < _clrDistances.Length; i++)
            _clrDistances[i] += isStraight ? difference : -difference;
    }

    /// <summary>Predicts how much the gap will shrink in the next second.</summary>
    public float ComputeCLR()
    {
        int count = _clrDistances.Length;
        int then = _currentDistanceIndex + count - _clrIndexOffset;
        float now = _clrDistances[_currentDistanceIndex];
        float old = _clrDistances[then % count];
        float older = _clrDistances[(then - 1) % count];
        float closed = old - now;
        float change = closed - (older - now) * _clrIndexOffset / (_clrIndexOffset + 1);
        float periods = 1f / _realClrSamplingPeriod;
        float whole = MathF.Floor(periods);
        float sum = 0f;
        for (int i = 0; i < whole; i++)
            sum += closed + change * i;
        return sum + (closed + change * whole) * (periods - whole);
    }

    /// <summary>
    /// Puts the cars ahead first, starting with the nearest. The others follow from the highest <see cref="Distance"/> to the lowest, so the farthest
    /// car behind is last.
    /// </summary>
    public int CompareTo(OpponentAvoidanceData? other)
    {
        if (other is null)
            return -1;
        if (_isAhead != other.IsAhead)
            return _isAhead ? -1 : 1;
        return _isAhead ? _distance.CompareTo(other.Distance) : other.Distance.CompareTo(_distance);
    }

    /// <summary>Releases the other car's driver.</summary>
    public void Delete() => AiBehaviour = null;
}
