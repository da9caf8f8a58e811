using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for taking bends, converting a path to steering, and avoiding walls. In metres, seconds and metres per second.</summary>
public sealed class DrivingSettings(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    // The speed in bends. The larger the coefficient for the radius, the faster drivers take bends.
    [DtdSerializeField]
    internal float _velocityCurvatureRadiusCoef = 1.05f;

    /// <summary>Whether drivers brake for the bends ahead, not only for the bend at the steering target.</summary>
    [DtdSerializeField]
    internal bool _useBrakingPoints = true;

    [DtdSerializeField]
    internal float _brakingPointsDistanceMultiplier = 1.1f;

    [DtdSerializeField]
    internal float _brakingPointsCurvatureRadiusCoef = 0.75f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _brakingPointsVelocityCoefKeyFrames = [];

    [DtdSerializeField]
    internal float _brakingPointsCurvatureDistance = 80f; // Stored; nothing reads it.

    [DtdSerializeField]
    internal Vector2 _preApexCurveEmergencyRange = new(1.5f, 1.5f);

    [DtdSerializeField]
    internal Vector2 _postApexCurveEmergencyRange = new(1.5f, 0.2f);

    // Where drivers steer to.
    [DtdSerializeField]
    internal float _steeringAnticipationTime = 0.05f;

    [DtdSerializeField]
    internal Vector2 _steeringAnticipationVelocityRange = new(35f, 60f);

    [DtdSerializeField]
    internal Vector2 _steeringAnticipationCoefRange = new(1f, 0.2f);

    [DtdSerializeField]
    internal float _steeringAnticipationStartPositionCoef = 0.3f;

    [DtdSerializeField]
    internal float _steeringCurvatureRadiusCoef = 1f;

    /// <summary>The change of the steering per second; full steering is 1.</summary>
    [DtdSerializeField]
    internal float _steeringChangeSpeed = 2f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _steeringCordFromCurvatureRadiusKeyFrames = [];

    [DtdSerializeField]
    internal float _farSteeringTargetAnticipationTime = 0.2f;

    [DtdSerializeField]
    internal Vector2 _farSteeringTargetDistanceOffsetRange = new(4f, 10f);

    /// <summary>The weight of the far steering target, from 0 to 1. The near target has the rest.</summary>
    [DtdSerializeField]
    internal float _steeringTargetsLerpCoef = 0.25f;

    [DtdSerializeField]
    internal bool _useWallAvoidanceSteering = true;

    [DtdSerializeField]
    internal WallAvoidanceSteeringSettings _wallAvoidanceSteeringSettings = new();

    [DtdSerializeField]
    internal bool _modifyCordLengthToStickToPath = true;

    [DtdSerializeField]
    internal CordLengthModifierSettings _cordLengthModifierSettings = new();

    /// <summary>
    /// Drivers steer less when the front wheels slide sideways during full braking. This is the range of the squared sideways speed.
    /// </summary>
    [DtdSerializeField]
    internal Vector2 _brakingUndersteeringRange = new(0f, 9f);

    [DtdSerializeField]
    internal Vector2 _brakingUndersteeringSteeringCoefRange = new(1f, 0.5f);

    // Two bends close together that turn in opposite directions.
    [DtdSerializeField]
    internal float _zigzagVelocityCoef = 0.8f;

    [DtdSerializeField]
    internal float _zigzagSteeringDistanceCoef = 0.8f;

    // Cars in a simplified simulation. Nothing reads the first value.
    [DtdSerializeField]
    internal float _fakedBrakingPointsCurvatureRadiusCoef = 1.1f;

    [DtdSerializeField]
    internal float _fakedVelocityCoef = 0.8f;

    [DtdSerializeField]
    internal Vector2 _simplifiedBrakingExtraAeroDampingScaleRange = new(1f, 10f);

    /// <summary>The positions of the brake pedal for the two values of <see cref="_simplifiedBrakingExtraAeroDampingScaleRange"/>.</summary>
    [DtdSerializeField]
    internal Vector2 _simplifiedExtraDampingBrakingRange = new(0.3f, 0.9f);

    [DtdSerializeField]
    internal float _simplifiedBrakingDistanceCoef = 1f;

    [DtdSerializeField]
    internal Vector2 _oversteeringRange = new(0f, 2f);

    [DtdSerializeField]
    internal float _extraLateralFriction = 1f;

    internal AnimationCurve _brakingPointsVelocityCoefCurve = new();
    internal AnimationCurve _steeringCordFromCurvatureRadiusCurve = new();

    public string WorkName => _workName;
    public float VelocityCurvatureRadiusCoef => _velocityCurvatureRadiusCoef;
    public bool UseBrakingPoints => _useBrakingPoints;
    public float BrakingPointsDistanceMultiplier => _brakingPointsDistanceMultiplier;
    public float BrakingPointsCurvatureRadiusCoef => _brakingPointsCurvatureRadiusCoef;
    public float BrakingPointsCurvatureDistance => _brakingPointsCurvatureDistance;
    public Vector2 PreApexCurveEmergencyRange => _preApexCurveEmergencyRange;
    public Vector2 PostApexCurveEmergencyRange => _postApexCurveEmergencyRange;
    public float SteeringAnticipationTime => _steeringAnticipationTime;
    public Vector2 SteeringAnticipationVelocityRange => _steeringAnticipationVelocityRange;
    public Vector2 SteeringAnticipationCoefRange => _steeringAnticipationCoefRange;
    public float SteeringAnticipationStartPositionCoef => _steeringAnticipationStartPositionCoef;
    public float SteeringCurvatureRadiusCoef => _steeringCurvatureRadiusCoef;
    public float SteeringChangeSpeed => _steeringChangeSpeed;
    public float FarSteeringTargetAnticipationTime => _farSteeringTargetAnticipationTime;
    public Vector2 FarSteeringTargetDistanceOffsetRange => _farSteeringTargetDistanceOffsetRange;
    public float SteeringTargetsLerpCoef => _steeringTargetsLerpCoef;
    public bool UseWallAvoidanceSteering => _useWallAvoidanceSteering;
    public WallAvoidanceSteeringSettings WallAvoidanceSteeringSettings => _wallAvoidanceSteeringSettings;
    public bool ModifyCordLengthToStickToPath => _modifyCordLengthToStickToPath;
    public CordLengthModifierSettings CordLengthModifierSettings => _cordLengthModifierSettings;
    public Vector2 BrakingUndersteeringRange => _brakingUndersteeringRange;
    public Vector2 BrakingUndersteeringSteeringCoefRange => _brakingUndersteeringSteeringCoefRange;
    public float ZigzagVelocityCoef => _zigzagVelocityCoef;
    public float ZigzagSteeringDistanceCoef => _zigzagSteeringDistanceCoef;
    public float FakedBrakingPointsCurvatureRadiusCoef => _fakedBrakingPointsCurvatureRadiusCoef;
    public float FakedVelocityCoef => _fakedVelocityCoef;
    public Vector2 SimplifiedBrakingExtraAeroDampingScaleRange => _simplifiedBrakingExtraAeroDampingScaleRange;
    public Vector2 SimplifiedExtraDampingBrakingRange => _simplifiedExtraDampingBrakingRange;
    public float SimplifiedBrakingDistanceCoef => _simplifiedBrakingDistanceCoef;
    public Vector2 OversteeringRange => _oversteeringRange;
    public float ExtraLateralFriction => _extraLateralFriction;

    /// <summary>The factor for the speed in a bend, by the radius of the bend. A factor of 0 makes cars stop.</summary>
    public AnimationCurve BrakingPointsVelocityCoefCurve => _brakingPointsVelocityCoefCurve;

    /// <summary>
    /// The length of a chord across a bend, by the radius of the bend, both in metres. AI drivers calculate their steering from the chord: the longer
    /// it is, the more they steer.
    /// </summary>
    public AnimationCurve SteeringCordFromCurvatureRadiusCurve => _steeringCordFromCurvatureRadiusCurve;

    public int UniqueID => _uniqueID;

    public float GetBrakingPointVelocityCoef(float curvatureRadius, AnimationCurve brakingPointVelocityCoefCurve) =>
        brakingPointVelocityCoefCurve.Evaluate(curvatureRadius);

    public void OnPreSerialize(GeneralAiSettingsContainer container, object? data)
    {
        SaveBrakingPointVelocityCoefCurve();
        SaveSteeringCordFromCurvatureRadiusCurve();
    }

    public void OnPostDeserialize(GeneralAiSettingsContainer container, object? data)
    {
        LoadBrakingPointVelocityCoefCurve();
        LoadSteeringCordFromCurvatureRadiusCurve();
    }

    public void SaveBrakingPointVelocityCoefCurve() =>
        SerializableKeyframe.ExtractFromAnimationCurve(_brakingPointsVelocityCoefCurve, ref _brakingPointsVelocityCoefKeyFrames);

    public void SaveSteeringCordFromCurvatureRadiusCurve() =>
        SerializableKeyframe.ExtractFromAnimationCurve(
            _steeringCordFromCurvatureRadiusCurve,
            ref _steeringCordFromCurvatureRadiusKeyFrames
        );

    public void LoadBrakingPointVelocityCoefCurve()
    {
        _brakingPointsVelocityCoefKeyFrames ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _brakingPointsVelocityCoefCurve, _brakingPointsVelocityCoefKeyFrames);
    }

    public void LoadSteeringCordFromCurvatureRadiusCurve()
    {
        _steeringCordFromCurvatureRadiusKeyFrames ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _steeringCordFromCurvatureRadiusCurve, _steeringCordFromCurvatureRadiusKeyFrames);
    }

    public override string ToString() => $"{_workName} (id = {_uniqueID})";
}
