namespace Zorvik.Ai;

/// <summary>
/// A driver's current speed and planned speeds, in m/s. An emergency coefficient is the time in which the car is to reach a planned speed, in
/// seconds. A smaller value is more urgent.
/// </summary>
public class AiBehaviourData
{
    /// <summary>The source of the anticipated speed.</summary>
    public enum VelocityComputationOrigin
    {
        None = 0,
        SteeringTarget = 1,
        CurveData = 2,
        BrakingPoints = 3,
    }

    private readonly float _maxVelocity;
    private bool _isSlowingDownToAvoidOpponent;
    private float _longitudinalVelocity;
    private float _pathAnticipatedVelocity;
    private float _pathVelocityChangeEmergencyCoef;
    private float _curveCompletion;
    private float _followSpeed;
    private float _followSpeedChangeEmergencyCoef;
    private float _requestedVelocity;
    private float _requestedEmergencyCoef;
    private float _lastBrakingVelocityUpdateTime;
    private float _lastRawWallAnticipationSteeringCoef;
    private bool _isBrakingBeforeCurve;
    private bool _wasPreviouslySlowingDownToAvoidOpponent;
    private RacePathCurveData? _currentCurveData;
    private VelocityComputationOrigin _velocityComputationOrigin;

    /// <param name="maxVelocity">The car's highest speed.</param>
    public AiBehaviourData(float maxVelocity)
    {
        _maxVelocity = maxVelocity;
        Reset();
    }

    public float LongitudinalVelocity
    {
        get => _longitudinalVelocity;
        set => _longitudinalVelocity = value;
    }

    // The speed that the path allows, and how the driver adapts to it.
    public float PathAnticipatedVelocity
    {
        get => _pathAnticipatedVelocity;
        set => _pathAnticipatedVelocity = value;
    }

    public float PathVelocityChangeEmergencyCoef
    {
        get => _pathVelocityChangeEmergencyCoef;
        set => _pathVelocityChangeEmergencyCoef = value;
    }

    public bool IsBrakingBeforeCurve => _isBrakingBeforeCurve;

    /// <summary>
    /// The value of <see cref="IsBrakingBeforeCurve"/> that the other drivers read. Only updated between decisions, because all drivers decide in
    /// parallel.
    /// </summary>
    public bool IsShownBrakingBeforeCurve { get; private set; }
    public RacePathCurveData? CurrentCurveData
    {
        get => _currentCurveData;
        set => _currentCurveData = value;
    }

    /// <summary>The car's progress in the current curve: -1 at the start, 0 at the apex, 1 at the end.</summary>
    public float CurveCompletion
    {
        get => _curveCompletion;
        set => _curveCompletion = value;
    }

    public VelocityComputationOrigin LastVelocityComputationOrigin
    {
        get => _velocityComputationOrigin;
        set => _velocityComputationOrigin = value;
    }

    // The speed behind another car, and how the driver adapts to it.
    public float FollowSpeed => _followSpeed;
    public float FollowVelocityChangeEmergencyCoef => _followSpeedChangeEmergencyCoef;
    public bool WasPreviouslyBrakingToAvoidOpponent => _wasPreviouslySlowingDownToAvoidOpponent;

    public bool IsSlowingDownToAvoidOpponent
    {
        get => _isSlowingDownToAvoidOpponent;
        set
        {
            _wasPreviouslySlowingDownToAvoidOpponent = _isSlowingDownToAvoidOpponent;
            _isSlowingDownToAvoidOpponent = value;
        }
    }

    public bool HasJustStartedSlowingDown => _isSlowingDownToAvoidOpponent && !_wasPreviouslySlowingDownToAvoidOpponent;

    /// <summary>The speed that the active state requests.</summary>
    public float RequestedVelocity
    {
        get => _requestedVelocity;
        set => _requestedVelocity = value;
    }

    public float RequestedEmergencyCoef
    {
        get => _requestedEmergencyCoef;
        set => _requestedEmergencyCoef = value;
    }

    /// <summary>When the speeds of the braking points were last computed, in seconds of the driver's clock.</summary>
    public float LastBrakingVelocityUpdateTime
    {
        get => _lastBrakingVelocityUpdateTime;
        set => _lastBrakingVelocityUpdateTime = value;
    }

    public float LastRawWallAnticipationSteeringCoef
    {
        get => _lastRawWallAnticipationSteeringCoef;
        set => _lastRawWallAnticipationSteeringCoef = value;
    }

    public virtual void Reset()
    {
        _longitudinalVelocity = float.MaxValue;
        _pathAnticipatedVelocity = 0f;
        _isBrakingBeforeCurve = false;
        _followSpeed = _maxVelocity;
        _requestedVelocity = _maxVelocity;
        _pathVelocityChangeEmergencyCoef = 1f;
        _followSpeedChangeEmergencyCoef = 1f;
        _requestedEmergencyCoef = 1f;
        _wasPreviouslySlowingDownToAvoidOpponent = false;
        _isSlowingDownToAvoidOpponent = false;
        _lastBrakingVelocityUpdateTime = 0f;
        _lastRawWallAnticipationSteeringCoef = 1f;
    }

    public void OnPreUpdateAI(IStatesAiBehaviour aiBehaviour) => _longitudinalVelocity = aiBehaviour.Dynamics.LongitudinalVelocity;

    public void UpdateFollowSpeed(float followSpeed, float emergencyCoef, float time)
    {
        _followSpeed = followSpeed;
        _followSpeedChangeEmergencyCoef = emergencyCoef;
    }

    public void OnPreCurveBrakingStarted() => _isBrakingBeforeCurve = true;

    public void OnPreCurveBrakingEnded() => _isBrakingBeforeCurve = false;

    public void ShowBraking() => IsShownBrakingBeforeCurve = _isBrakingBeforeCurve;
}
