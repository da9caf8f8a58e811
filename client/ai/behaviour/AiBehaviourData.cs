namespace Zorvik.Ai;

/// <summary>The speeds that a driver plans with, in m/s. Emergency coefficients say how hard the pedals are used.</summary>
public class AiBehaviourData
{
    /// <summary>What the anticipated speed comes from.</summary>
    public enum VelocityComputationOrigin
    {
        None = 0,
        SteeringTarget = 1,
        CurveData = 2,
        BrakingPoints = 3,
    }

    private readonly float _maxVelocity;
    private bool _isSlowingDownToAvoidOpponent;

    /// <param name="maxVelocity">Of the car.</param>
    public AiBehaviourData(float maxVelocity)
    {
        _maxVelocity = maxVelocity;
        Reset();
    }

    public float LongitudinalVelocity { get; set; }

    // Along the path.
    public float PathAnticipatedVelocity { get; set; }
    public float PathVelocityChangeEmergencyCoef { get; set; }
    public bool IsBrakingBeforeCurve { get; private set; }

    /// <summary>The same, as the other drivers see it.</summary>
    public bool IsShownBrakingBeforeCurve { get; private set; }
    public RacePathCurveData? CurrentCurveData { get; set; }

    /// <summary>How much of that curve is driven, from 0 to 1.</summary>
    public float CurveCompletion { get; set; }
    public VelocityComputationOrigin LastVelocityComputationOrigin { get; set; }

    // Behind another car.
    public float FollowSpeed { get; private set; }
    public float FollowVelocityChangeEmergencyCoef { get; private set; }
    public bool WasPreviouslyBrakingToAvoidOpponent { get; private set; }

    public bool IsSlowingDownToAvoidOpponent
    {
        get => _isSlowingDownToAvoidOpponent;
        set => (WasPreviouslyBrakingToAvoidOpponent, _isSlowingDownToAvoidOpponent) = (_isSlowingDownToAvoidOpponent, value);
    }

    public bool HasJustStartedSlowingDown => _isSlowingDownToAvoidOpponent && !WasPreviouslyBrakingToAvoidOpponent;

    /// <summary>What the active state wants.</summary>
    public float RequestedVelocity { get; set; }
    public float RequestedEmergencyCoef { get; set; }

    /// <summary>In seconds of the driver's clock.</summary>
    public float LastBrakingVelocityUpdateTime { get; set; }
    public float LastRawWallAnticipationSteeringCoef { get; set; }

    public virtual void Reset()
    {
        LongitudinalVelocity = float.MaxValue;
        PathAnticipatedVelocity = 0f;
        IsBrakingBeforeCurve = false;
        FollowSpeed = RequestedVelocity = _maxVelocity;
        PathVelocityChangeEmergencyCoef = FollowVelocityChangeEmergencyCoef = RequestedEmergencyCoef = 1f;
        WasPreviouslyBrakingToAvoidOpponent = _isSlowingDownToAvoidOpponent = false;
        LastBrakingVelocityUpdateTime = 0f;
        LastRawWallAnticipationSteeringCoef = 1f;
    }

    public void OnPreUpdateAI(IStatesAiBehaviour aiBehaviour) => LongitudinalVelocity = aiBehaviour.Dynamics.LongitudinalVelocity;

    public void UpdateFollowSpeed(float followSpeed, float emergencyCoef, float time) =>
        (FollowSpeed, FollowVelocityChangeEmergencyCoef) = (followSpeed, emergencyCoef);

    public void OnPreCurveBrakingStarted() => IsBrakingBeforeCurve = true;
    public void OnPreCurveBrakingEnded() => IsBrakingBeforeCurve = false;
    public void ShowBraking() => IsShownBrakingBeforeCurve = IsBrakingBeforeCurve;
}
