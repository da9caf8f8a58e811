using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>The settings that all driving states share. In metres, seconds and metres per second.</summary>
public class DrivingStateSettings(int uniqueID) : FSMStateSettings(uniqueID)
{
    [DtdSerializeField]
    internal DrivingSettings? _drivingSettings;

    // Speeds at which a driver's planned path moves sideways: back to the racing line, and to avoid, overtake or block other cars. In an emergency,
    // the second speed is multiplied by up to the third value.
    [DtdSerializeField]
    internal float _lateralDistanceDecreaseSpeed = 0.01f;

    [DtdSerializeField]
    internal float _lateralFastMoveSpeed = 0.3f;

    [DtdSerializeField]
    internal float _emergencyLateralSpeedCoef = 10f;

    /// <summary>Positions with less repulsion than this on the avoidance map count as free.</summary>
    [DtdSerializeField]
    internal float _pathMinAvoidanceInfluence = 40f;

    [DtdSerializeField]
    internal PathAvoidanceSettings _pathAvoidanceSettings = new();

    // The emergency coefficients determine the time in which a car is to reach its planned speed. The shorter this time, the harder the driver
    // presses the pedals.
    [DtdSerializeField]
    internal float _speedChangeEmergencyCoef = 2f;

    [DtdSerializeField]
    internal float _maxSpeedChangeEmergencyCoef = 0.5f;

    [DtdSerializeField]
    internal float _lightCurveBrakingDeltaSpeed = -2f;

    [DtdSerializeField]
    internal float _accelerationEmergencyCoef = 0.9f;

    [DtdSerializeField]
    internal float _pathCurvatureRadiusCoefForSteeringTargetVelocity = 0.15f;

    // How drivers change their speed behind another car.
    [DtdSerializeField]
    internal float _followSpeedEmergencyCoef = 0.3f;

    /// <summary>The closing speeds at which the first and the second value of <see cref="_followSpeedClrCoefRange"/> apply.</summary>
    [DtdSerializeField]
    internal Vector2 _followSpeedClrRange = new(0f, 10f);

    [DtdSerializeField]
    internal Vector2 _followSpeedClrCoefRange = new(2.5f, 0f);

    [DtdSerializeField]
    internal float _maxFollowSpeedEmergency = 0.5f;

    /// <summary>Fraction of the maximum braking that drivers use.</summary>
    [DtdSerializeField]
    internal float _maxBrakingDecelerationCoef = 0.7f;

    /// <summary>Drivers who are closer to a bend than this don't dive down the inside.</summary>
    [DtdSerializeField]
    internal float _diveBombCheckDistance = 60f;

    public DrivingSettings? DrivingSettings => _drivingSettings;
    public float LateralDistanceDecreaseSpeed => _lateralDistanceDecreaseSpeed;
    public float LateralFastMoveSpeed => _lateralFastMoveSpeed;
    public float EmergencyLateralSpeedCoef => _emergencyLateralSpeedCoef;
    public float PathMinAvoidanceInfluence => _pathMinAvoidanceInfluence;
    public PathAvoidanceSettings PathAvoidanceSettings => _pathAvoidanceSettings;
    public float SpeedChangeEmergencyCoef => _speedChangeEmergencyCoef;
    public float MaxSpeedChangeEmergencyCoef => _maxSpeedChangeEmergencyCoef;
    public float LightCurveBrakingDeltaSpeed => _lightCurveBrakingDeltaSpeed;
    public float AccelerationEmergencyCoef => _accelerationEmergencyCoef;
    public float PathCurvatureRadiusCoefForSteeringTargetVelocity => _pathCurvatureRadiusCoefForSteeringTargetVelocity;
    public float FollowSpeedEmergencyCoef => _followSpeedEmergencyCoef;
    public Vector2 FollowSpeedClrRange => _followSpeedClrRange;
    public Vector2 FollowSpeedClrCoefRange => _followSpeedClrCoefRange;
    public float MaxFollowSpeedEmergency => _maxFollowSpeedEmergency;
    public float MaxBrakingDecelerationCoef => _maxBrakingDecelerationCoef;
    public float DiveBombCheckDistance => _diveBombCheckDistance;

    // From the driving settings.
    public float VelocityCurvatureRadiusCoef => _drivingSettings!.VelocityCurvatureRadiusCoef;
    public float SteeringCurvatureRadiusCoef => _drivingSettings!.SteeringCurvatureRadiusCoef;
    public float BrakingPointsDistanceMultiplier => _drivingSettings!.BrakingPointsDistanceMultiplier;
    public float BrakingPointsCurvatureRadiusCoef => _drivingSettings!.BrakingPointsCurvatureRadiusCoef;
    public float ZigzagVelocityCoef => _drivingSettings!.ZigzagVelocityCoef;
    public float FakedVelocityCoef => _drivingSettings!.FakedVelocityCoef;
    public float FakedBrakingPointsCurvatureRadiusCoef =>
        _drivingSettings!.FakedBrakingPointsCurvatureRadiusCoef * _drivingSettings.BrakingPointsCurvatureRadiusCoef;
}
