using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.GameSettings;

/// <summary>The penalties for careless driving, in points, and the settings of the safety rating.</summary>
public sealed class KivoSafetyRatingSettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal int _uniqueID = -1;

    /// <summary>Above this lateral acceleration a car counts as having swerved.</summary>
    [DtdSerializeField]
    internal float _maxLateralAccelerationAllowedOnCollision = 20f;

    /// <summary>Below this longitudinal acceleration a car counts as having braked.</summary>
    [DtdSerializeField]
    internal float _minLongitudinalAccelerationAllowedOnCollision = -20f;

    /// <summary>The minimum speeds of light and hard collisions with another car, and the penalties for the driver at fault.</summary>
    [DtdSerializeField]
    internal float _opponentMinLightCollisionVelocityInKmph = 10f;

    [DtdSerializeField]
    internal float _opponentLightCollisionPenalty;

    [DtdSerializeField]
    internal float _opponentMinHardCollisionVelocityInKmph = 40f;

    [DtdSerializeField]
    internal float _opponentHardCollisionPenalty = 4f;

    [DtdSerializeField]
    internal float _rivalHardCollisionPenalty = 4f;

    /// <summary>After causing a light collision, the player also gets the penalties that the other car receives within this time.</summary>
    [DtdSerializeField]
    internal float _opponentRacePenaltyInheritanceDurationInSeconds = 4f;

    /// <summary>Seconds of protection for a car after its rival has hit it.</summary>
    [DtdSerializeField]
    internal float _durationToBeUnbreakableAfterNonResponsibleCollision = 2f;

    [DtdSerializeField]
    internal float _durationToNotDetectCornerCutAfterNonResponsibleCollision = 5f;

    [DtdSerializeField]
    internal float _wallLightCollisionPenalty;

    [DtdSerializeField]
    internal float _wallMinHardCollisionVelocityInKmph = 40f;

    [DtdSerializeField]
    internal float _wallHardCollisionPenalty = 2f;

    /// <summary>The road counts as a turn below this radius.</summary>
    [DtdSerializeField]
    internal float _maxCurvatureToTurn = 300f;

    /// <summary>The maximum angle to the racing line, in degrees, at which a car still follows the line.</summary>
    [DtdSerializeField]
    internal float _maxDeltaAngleFromRacingLineToBeIntrajectory = 15f;

    [DtdSerializeField]
    internal float _maxDeltaAngleInTurnFromRacingLineToBeIntrajectory = 30f;

    [DtdSerializeField]
    internal float _wrongWayInitialPenalty = 2f;

    [DtdSerializeField]
    internal float _wrongWayPenaltyPer100m = 1f;

    /// <summary>
    /// First two values: the radii of a tight and a wide turn. Next two values: the minimum gains of a hard shortcut in these turns. In metres.
    /// </summary>
    [DtdSerializeField]
    internal float _shortcutCurvatureMin = 40f;

    [DtdSerializeField]
    internal float _shortcutCurvatureMax = 200f;

    [DtdSerializeField]
    internal float _minHardShortcutDistanceGainCurvatureMin = 1f;

    [DtdSerializeField]
    internal float _minHardShortcutDistanceGainCurvatureMax = 4f;

    [DtdSerializeField]
    internal float _ratioOnGainTimeToDetectMoreShortcut = 0.1f;

    [DtdSerializeField]
    internal float _hardShortcutPenalty = 5f;

    [DtdSerializeField]
    internal float _lightShortcutPenalty = 2f;

    [DtdSerializeField]
    internal float _outOfTrackPenalty = 1f;

    [DtdSerializeField]
    internal float _minHardShortcutTimeGain = 1f; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<SerializableKeyframe> _additionnalTimeOnPenlatyFromGainTimeKeyframes = [];

    [DtdSerializeField]
    internal float _rageQuitPenalty;

    /// <summary>
    /// Limits of the throttle after a hard shortcut or collision: the duration in seconds, and the maximum pedal position, from 0 to 1. After a
    /// shortcut, twice the time gained is added to the duration.
    /// </summary>
    [DtdSerializeField]
    internal float _enginePenaltyTimeForHardShortcut = 2.45f;

    [DtdSerializeField]
    internal float _enginePenaltyMaxPedalPositionForHardShortcut = 0.65f;

    [DtdSerializeField]
    internal float _enginePenaltyTimeForHardCollision = 2.45f;

    [DtdSerializeField]
    internal float _enginePenaltyMaxPedalPositionForHardCollision = 0.65f;

    [DtdSerializeField]
    internal float _enginePenaltyDamping;

    /// <summary>The safety history contains values of the player's recent races. A new player's history is filled with this value.</summary>
    [DtdSerializeField]
    internal float _safenessDefaultValue = 3f;

    [DtdSerializeField]
    internal int _maxSafenessValueCount = 500;

    /// <summary>
    /// Weights for the average of the safety history. X is where a section of the history ends, from 0 (newest value) to 1 (oldest). Y is the weight
    /// of the section's values.
    /// </summary>
    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection1 = new(0.01f, 1f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection2 = new(0.015f, 0.9f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection3 = new(0.02f, 0.85f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection4 = new(0.025f, 0.8f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection5 = new(0.03f, 0.75f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection6 = new(0.045f, 0.7f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection7 = new(0.06f, 0.6f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection8 = new(0.1f, 0.5f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection9 = new(0.15f, 0.4f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection10 = new(0.2f, 0.35f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection11 = new(0.25f, 0.3f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection12 = new(0.35f, 0.25f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection13 = new(0.45f, 0.2f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection14 = new(0.5f, 0.15f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection15 = new(0.75f, 0.1f);

    [DtdSerializeField]
    internal Vector2 _safenessValueCoefficientSection16 = new(1f, 0.1f);

    [DtdSerializeField]
    internal float _cleanRaceBonusFactor = 1f;

    [DtdSerializeField]
    internal float _qualificationDifficultyFactor = 1f;

    [DtdSerializeField]
    internal float _raceDifficultyFactor = 2f;

    /// <summary>
    /// The average of the safety history that gives the best rating, 1. The next two fields are the ratings for one third and two thirds of this
    /// average.
    /// </summary>
    [DtdSerializeField]
    internal float _maxSafenessValue = 30f;

    [DtdSerializeField]
    internal float _maxSafetyRatingTier1 = 0.4f;

    [DtdSerializeField]
    internal float _maxSafetyRatingTier2 = 0.7f;

    public int UniqueID => _uniqueID;
    public float MaxLateralAccelerationAllowedOnCollision => _maxLateralAccelerationAllowedOnCollision;
    public float MinLongitudinalAccelerationAllowedOnCollision => _minLongitudinalAccelerationAllowedOnCollision;
    public float OpponentMinLightCollisionVelocityInKmph => _opponentMinLightCollisionVelocityInKmph;
    public float OpponentLightCollisionPenalty => _opponentLightCollisionPenalty;
    public float OpponentMinHardCollisionVelocityInKmph => _opponentMinHardCollisionVelocityInKmph;
    public float OpponentHardCollisionPenalty => _opponentHardCollisionPenalty;
    public float RivalHardCollisionPenalty => _rivalHardCollisionPenalty;
    public float OpponentRacePenaltyInheritanceDurationInSeconds => _opponentRacePenaltyInheritanceDurationInSeconds;
    public float DurationToBeUnbreakableAfterNonResponsibleCollision => _durationToBeUnbreakableAfterNonResponsibleCollision;
    public float DurationToNotDetectCornerCutAfterNonResponsibleCollision => _durationToNotDetectCornerCutAfterNonResponsibleCollision;
    public float WallLightCollisionPenalty => _wallLightCollisionPenalty;
    public float WallMinHardCollisionVelocityInKmph => _wallMinHardCollisionVelocityInKmph;
    public float WallHardCollisionPenalty => _wallHardCollisionPenalty;
    public float MaxCurvatureToTurn => _maxCurvatureToTurn;
    public float MaxDeltaAngleFromRacingLineToBeIntrajectory => _maxDeltaAngleFromRacingLineToBeIntrajectory;
    public float MaxDeltaAngleInTurnFromRacingLineToBeIntrajectory => _maxDeltaAngleInTurnFromRacingLineToBeIntrajectory;
    public float WrongWayInitialPenalty => _wrongWayInitialPenalty;
    public float WrongWayPenaltyPer100m => _wrongWayPenaltyPer100m;
    public float ShortcutCurvatureMin => _shortcutCurvatureMin;
    public float ShortcutCurvatureMax => _shortcutCurvatureMax;
    public float MinHardShortcutDistanceGainCurvatureMin => _minHardShortcutDistanceGainCurvatureMin;
    public float MinHardShortcutDistanceGainCurvatureMax => _minHardShortcutDistanceGainCurvatureMax;
    public float RatioOnGainTimeToDetectMoreShortcut => _ratioOnGainTimeToDetectMoreShortcut;
    public float HardShortcutPenalty => _hardShortcutPenalty;
    public float LightShortcutPenalty => _lightShortcutPenalty;
    public float OutOfTrackPenalty => _outOfTrackPenalty;
    public float MinHardShortcutTimeGain => _minHardShortcutTimeGain;
    public List<SerializableKeyframe> AdditionnalTimeOnPenlatyFromGainTimeKeyframes => _additionnalTimeOnPenlatyFromGainTimeKeyframes;
    public float RageQuitPenalty => _rageQuitPenalty;
    public float EnginePenaltyTimeForHardShortcut => _enginePenaltyTimeForHardShortcut;
    public float EnginePenaltyMaxPedalPositionForHardShortcut => _enginePenaltyMaxPedalPositionForHardShortcut;
    public float EnginePenaltyTimeForHardCollision => _enginePenaltyTimeForHardCollision;
    public float EnginePenaltyMaxPedalPositionForHardCollision => _enginePenaltyMaxPedalPositionForHardCollision;
    public float EnginePenaltyDamping => _enginePenaltyDamping;
    public float SafenessDefaultValue => _safenessDefaultValue;
    public int MaxSafenessValueCount => _maxSafenessValueCount;
    public Vector2 SafenessValueCoefficientSection1 => _safenessValueCoefficientSection1;
    public Vector2 SafenessValueCoefficientSection2 => _safenessValueCoefficientSection2;
    public Vector2 SafenessValueCoefficientSection3 => _safenessValueCoefficientSection3;
    public Vector2 SafenessValueCoefficientSection4 => _safenessValueCoefficientSection4;
    public Vector2 SafenessValueCoefficientSection5 => _safenessValueCoefficientSection5;
    public Vector2 SafenessValueCoefficientSection6 => _safenessValueCoefficientSection6;
    public Vector2 SafenessValueCoefficientSection7 => _safenessValueCoefficientSection7;
    public Vector2 SafenessValueCoefficientSection8 => _safenessValueCoefficientSection8;
    public Vector2 SafenessValueCoefficientSection9 => _safenessValueCoefficientSection9;
    public Vector2 SafenessValueCoefficientSection10 => _safenessValueCoefficientSection10;
    public Vector2 SafenessValueCoefficientSection11 => _safenessValueCoefficientSection11;
    public Vector2 SafenessValueCoefficientSection12 => _safenessValueCoefficientSection12;
    public Vector2 SafenessValueCoefficientSection13 => _safenessValueCoefficientSection13;
    public Vector2 SafenessValueCoefficientSection14 => _safenessValueCoefficientSection14;
    public Vector2 SafenessValueCoefficientSection15 => _safenessValueCoefficientSection15;
    public Vector2 SafenessValueCoefficientSection16 => _safenessValueCoefficientSection16;
    public float CleanRaceBonusFactor => _cleanRaceBonusFactor;
    public float QualificationDifficultyFactor => _qualificationDifficultyFactor;
    public float RaceDifficultyFactor => _raceDifficultyFactor;
    public float MaxSafenessValue => _maxSafenessValue;
    public float MaxSafetyRatingTier1 => _maxSafetyRatingTier1;
    public float MaxSafetyRatingTier2 => _maxSafetyRatingTier2;

    /// <summary>The additional duration of a penalty, by the time gained. Has no effect.</summary>
    public AnimationCurve AdditionnalTimeOnPenlatyFromGainTime { get; private set; } = new();

    // Each tier of the rating begins where the previous one ends.
    public float MinSafetyRatingTier1 => 0f;
    public float MinSafetyRatingTier2 => _maxSafetyRatingTier1;
    public float MinSafetyRatingTier3 => _maxSafetyRatingTier2;
    public float MaxSafetyRatingTier3 => 1f;

    public void OnPreSerialize(ICatalog catalog) =>
        SerializableKeyframe.ExtractFromAnimationCurve(
            AdditionnalTimeOnPenlatyFromGainTime,
            ref _additionnalTimeOnPenlatyFromGainTimeKeyframes
        );

    public void OnPostDeserialize(ICatalog catalog)
    {
        AnimationCurve curve = AdditionnalTimeOnPenlatyFromGainTime;
        SerializableKeyframe.ApplyToAnimationCurve(ref curve, _additionnalTimeOnPenlatyFromGainTimeKeyframes);
        AdditionnalTimeOnPenlatyFromGainTime = curve;
    }
}
