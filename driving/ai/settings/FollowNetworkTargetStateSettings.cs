using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>
/// Settings for keeping a car at its position in the other player's game. Time differences are in physics steps, distances in metres along the road.
/// </summary>
public class FollowNetworkTargetStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    // If the two games differ by less than the first two values, the car may adopt the speed that is planned in the other game. If they differ by
    // more than the third value, the car's speed isn't adjusted at all.
    [DtdSerializeField]
    internal float _deltaFrameTrustThreshold = 30f;

    [DtdSerializeField]
    internal float _deltaDistanceTrustThreshold = 7f;

    [DtdSerializeField]
    internal float _maxFrameTrustThreshold = 200f;

    // The larger the distance, the more a car speeds up or slows down.
    [DtdSerializeField]
    internal Vector2 _speedModifierDeltaDistanceRange = new(1f, 20f);

    [DtdSerializeField]
    internal Vector2 _velocityBonusCoefRange = new(1.05f, 1.4f);

    [DtdSerializeField]
    internal Vector2 _extraAccelerationBonusRange = new(0.05f, 1.5f);

    [DtdSerializeField]
    internal Vector2 _extraDampingBonusRange = new(-1f, -30f);

    [DtdSerializeField]
    internal Vector2 _speedMalusVelocityCoefRange = new(0.98f, 0.7f);

    [DtdSerializeField]
    internal Vector2 _extraAccelerationMalusRange = new(-0.05f, -1f);

    [DtdSerializeField]
    internal Vector2 _extraDampingMalusRange = new(2f, 50f);

    [DtdSerializeField]
    internal Vector2 _maxVelocityMalusRange = new(0.99f, 0.85f);

    // The farther apart the two positions are along the road, the less the car follows its lateral position in the other game.
    [DtdSerializeField]
    internal float _deltaFrameDeviationTrustThreshold = 40f;

    [DtdSerializeField]
    internal float _deltaDistanceDeviationTrustThreshold = 20f;

    [DtdSerializeField]
    internal Vector2 _lateSimulationDeviationNegativeDistanceRange = new(-4f, -20f);

    [DtdSerializeField]
    internal Vector2 _lateSimulationDeviationPositiveDistanceRange = new(2f, 6f);

    [DtdSerializeField]
    internal Vector2 _advanceSimulationDeviationNegativeDistanceRange = new(-2f, -6f);

    [DtdSerializeField]
    internal Vector2 _advanceSimulationDeviationPositiveDistanceRange = new(4f, 10f);

    [DtdSerializeField]
    internal Vector2 _lateralDeviationDistanceModifierCurvatureRange = new(500f, 50f);

    [DtdSerializeField]
    internal Vector2 _lateralDeviationDistanceModifierRange = new(1f, 0.3f);

    /// <summary>Metres per second.</summary>
    [DtdSerializeField]
    internal float _lateralDeviationChangeSpeed = 0.5f;

    [DtdSerializeField]
    internal float _lateralDeviationCancelSpeed = 0.5f;

    public float DeltaFrameTrustThreshold => _deltaFrameTrustThreshold;
    public float DeltaDistanceTrustThreshold => _deltaDistanceTrustThreshold;
    public float MaxFrameTrustThreshold => _maxFrameTrustThreshold;
    public Vector2 SpeedModifierDeltaDistanceRange => _speedModifierDeltaDistanceRange;
    public Vector2 VelocityBonusCoefRange => _velocityBonusCoefRange;
    public Vector2 ExtraAccelerationBonusRange => _extraAccelerationBonusRange;
    public Vector2 ExtraDampingBonusRange => _extraDampingBonusRange;
    public Vector2 SpeedMalusVelocityCoefRange => _speedMalusVelocityCoefRange;
    public Vector2 ExtraAccelerationMalusRange => _extraAccelerationMalusRange;
    public Vector2 ExtraDampingMalusRange => _extraDampingMalusRange;
    public Vector2 MaxVelocityMalusRange => _maxVelocityMalusRange;
    public float DeltaFrameDeviationTrustThreshold => _deltaFrameDeviationTrustThreshold;
    public float DeltaDistanceDeviationTrustThreshold => _deltaDistanceDeviationTrustThreshold;
    public Vector2 LateSimulationDeviationNegativeDistanceRange => _lateSimulationDeviationNegativeDistanceRange;
    public Vector2 LateSimulationDeviationPositiveDistanceRange => _lateSimulationDeviationPositiveDistanceRange;
    public Vector2 AdvanceSimulationDeviationNegativeDistanceRange => _advanceSimulationDeviationNegativeDistanceRange;
    public Vector2 AdvanceSimulationDeviationPositiveDistanceRange => _advanceSimulationDeviationPositiveDistanceRange;
    public Vector2 LateralDeviationDistanceModifierCurvatureRange => _lateralDeviationDistanceModifierCurvatureRange;
    public Vector2 LateralDeviationDistanceModifierRange => _lateralDeviationDistanceModifierRange;
    public float LateralDeviationChangeSpeed => _lateralDeviationChangeSpeed;
    public float LateralDeviationCancelSpeed => _lateralDeviationCancelSpeed;
}
