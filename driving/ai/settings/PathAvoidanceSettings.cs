using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>
/// Settings that make an AI car's path move sideways faster when another car is alongside. The approaching settings apply while the path moves
/// towards that car, the avoiding settings otherwise. Each `DistanceCoefRange` contains two distances to that car, as multiples of the lateral
/// caution distance (the gap that drivers keep to other cars). The `EmergencyCoefRange` below it contains the coefficients for these distances.
/// </summary>
public sealed class PathAvoidanceSettings
{
    [DtdSerializeField]
    internal Vector2 _approachingLateralCautionDistanceCoefRange = new(0.2f, 1.5f);

    [DtdSerializeField]
    internal Vector2 _approachingEmergencyCoefRange = new(0f, 0.1f);

    [DtdSerializeField]
    internal Vector2 _avoidingLateralCautionDistanceCoefRange = new(0.2f, 3f);

    [DtdSerializeField]
    internal Vector2 _avoidingEmergencyCoefRange = new(0.2f, 0.05f);

    /// <summary>
    /// The distance in metres at which the first value of <see cref="_emergencyBonusCoefRange"/> applies. The second value applies at the caution
    /// distance.
    /// </summary>
    [DtdSerializeField]
    internal float _emergencyBonusMinDistance = 0.2f;

    [DtdSerializeField]
    internal Vector2 _emergencyBonusCoefRange = new(2f, 1f);

    public Vector2 ApproachingLateralCautionDistanceCoefRange => _approachingLateralCautionDistanceCoefRange;
    public Vector2 ApproachingEmergencyCoefRange => _approachingEmergencyCoefRange;
    public Vector2 AvoidingLateralCautionDistanceCoefRange => _avoidingLateralCautionDistanceCoefRange;
    public Vector2 AvoidingEmergencyCoefRange => _avoidingEmergencyCoefRange;
    public float EmergencyBonusMinDistance => _emergencyBonusMinDistance;
    public Vector2 EmergencyBonusCoefRange => _emergencyBonusCoefRange;
}
