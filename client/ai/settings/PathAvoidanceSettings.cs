using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>
/// Settings for how fast a path moves sideways when another car is alongside. The approaching settings apply when the path moves towards that car,
/// the avoiding settings otherwise. Each emergency range contains the coefficients for the two distances in the matching distance range. These
/// distances are multiples of the lateral caution distance, the gap that drivers keep to other cars.
/// </summary>
public sealed class PathAvoidanceSettings
{
    [DtdSerializeField] internal Vector2 _approachingLateralCautionDistanceCoefRange = new(0.2f, 1.5f);
    [DtdSerializeField] internal Vector2 _approachingEmergencyCoefRange = new(0f, 0.1f);
    [DtdSerializeField] internal Vector2 _avoidingLateralCautionDistanceCoefRange = new(0.2f, 3f);
    [DtdSerializeField] internal Vector2 _avoidingEmergencyCoefRange = new(0.2f, 0.05f);

    /// <summary>
    /// The distance in metres at which the first value of <see cref="_emergencyBonusCoefRange"/> applies. The second value applies at the caution
    /// distance.
    /// </summary>
    [DtdSerializeField] internal float _emergencyBonusMinDistance = 0.2f;
    [DtdSerializeField] internal Vector2 _emergencyBonusCoefRange = new(2f, 1f);

    public Vector2 ApproachingLateralCautionDistanceCoefRange => _approachingLateralCautionDistanceCoefRange;
    public Vector2 ApproachingEmergencyCoefRange => _approachingEmergencyCoefRange;
    public Vector2 AvoidingLateralCautionDistanceCoefRange => _avoidingLateralCautionDistanceCoefRange;
    public Vector2 AvoidingEmergencyCoefRange => _avoidingEmergencyCoefRange;
    public float EmergencyBonusMinDistance => _emergencyBonusMinDistance;
    public Vector2 EmergencyBonusCoefRange => _emergencyBonusCoefRange;
}
