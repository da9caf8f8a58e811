/*
 * Holds the values for aiming and for the steering PID controller, and keeps two curves in step
 * with the keyframe lists that are serialized in their place. Only the lists carry the
 * serialization attribute, so OnPreSerialize copies the curves into them, and OnPostDeserialize
 * rebuilds the curves from them. The public properties return the curves. A changed list therefore
 * reaches readers only after its Load method has run, and a changed curve reaches the list only
 * after its Save method has run.
 */
using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for how far ahead drivers aim, and how they return to their path. In metres, seconds and metres per second.</summary>
public sealed class PathfollowingSettings(int uniqueID) : IUniqueAiSettings
{
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>The name that authors see.</summary>
    [DtdSerializeField]
    internal string _workName = "";

    /// <summary>
    /// The serialized form of the curve over the bend radius. It may be null; loading then puts an
    /// empty list here.
    /// </summary>
    [DtdSerializeField]
    internal List<SerializableKeyframe>? _steeringDistanceByCurvatureRadiusKeyFrames = [];

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _steeringDistanceCoefByVelocityKeyFrames = [];

    /// <summary>The largest change per second of the distance at which drivers aim.</summary>
    [DtdSerializeField]
    internal float _steeringDistanceChangeSpeed = 1f;

    [DtdSerializeField]
    internal float _baseSteeringDistance = 20f;

    [DtdSerializeField]
    internal float _minSteeringDistance = 8f;

    [DtdSerializeField]
    internal float _vehicleTargetChangeSpeed = 2f;

    /// <summary>Number of steering commands that are averaged.</summary>
    [DtdSerializeField]
    internal int _steeringFilterOrder = 5;

    // The PID controller that steers the car back to its path.
    [DtdSerializeField]
    internal float _pidOffsetWallDistance = 1f;

    [DtdSerializeField]
    internal float _pidProportional = 0.99999f;

    [DtdSerializeField]
    internal float _pidIntegral = 0.7326f;

    [DtdSerializeField]
    internal float _pidDerivative = -0.4302f;

    [DtdSerializeField]
    internal float _pidMaxValue = 1f;

    [DtdSerializeField]
    internal float _pidIntegralMaxValue = 1f;

    /// <summary>
    /// The curves that readers use. They have no serialization attribute and start without keys, so
    /// until a Load method or other code fills them, they hold no tuning.
    /// </summary>
    internal AnimationCurve _steeringDistanceByCurvatureRadiusCurve = new();
    internal AnimationCurve _steeringDistanceCoefByVelocityCurve = new();

    public string WorkName => _workName;
    public float SteeringDistanceChangeSpeed => _steeringDistanceChangeSpeed;
    /// <summary>
    /// Returns _baseSteeringDistance, although the names differ.
    /// </summary>
    public float BaseSteeringAnticipationDistance => _baseSteeringDistance;
    public float MinSteeringDistance => _minSteeringDistance;
    public float VehicleTargetChangeSpeed => _vehicleTargetChangeSpeed;
    public int SteeringFilterOrder => _steeringFilterOrder;
    public float PidOffsetWallDistance => _pidOffsetWallDistance;
    public float PidProportional => _pidProportional;
    public float PidIntegral => _pidIntegral;
    public float PidDerivative => _pidDerivative;
    public float PidMaxValue => _pidMaxValue;
    public float PidIntegralMaxValue => _pidIntegralMaxValue;

    /// <summary>How far ahead drivers aim, in metres, by the radius of the bend.</summary>
    public AnimationCurve SteeringDistanceByCurvatureRadius => _steeringDistanceByCurvatureRadiusCurve;
    public AnimationCurve SteeringDistanceCoefByVelocity => _steeringDistanceCoefByVelocityCurve;

    public int UniqueID => _uniqueID;

    /// <summary>
    /// Must run before the fields are written, or edits to the curves since the last save are
    /// missing from the stored lists.
    /// </summary>
    public void OnPreSerialize(GeneralAiSettingsContainer container, object? data)
    {
        SaveSteeringDistanceByCurvatureRadiusCurve();
        SaveSteeringDistanceByVelocityCurve();
    }

    public void OnPostDeserialize(GeneralAiSettingsContainer container, object? data)
    {
        LoadSteeringDistanceByCurvatureRadiusCurve();
        LoadSteeringDistanceByvelocityCurve();
    }

    /// <summary>
    /// The list is passed by ref, so the call can put a new list in the field, also when the field
    /// is null.
    /// </summary>
    public void SaveSteeringDistanceByCurvatureRadiusCurve() =>
        SerializableKeyframe.ExtractFromAnimationCurve(
            _steeringDistanceByCurvatureRadiusCurve,
            ref _steeringDistanceByCurvatureRadiusKeyFrames
        );

    public void SaveSteeringDistanceByVelocityCurve() =>
        SerializableKeyframe.ExtractFromAnimationCurve(_steeringDistanceCoefByVelocityCurve, ref _steeringDistanceCoefByVelocityKeyFrames);

    /// <summary>
    /// A null list is first replaced by an empty one, which stays in the field. The curve is passed
    /// by ref, so the field may hold another instance afterwards; read the property again after
    /// loading instead of keeping the old curve.
    /// </summary>
    public void LoadSteeringDistanceByCurvatureRadiusCurve() =>
        SerializableKeyframe.ApplyToAnimationCurve(
            ref _steeringDistanceByCurvatureRadiusCurve,
            _steeringDistanceByCurvatureRadiusKeyFrames ??= []
        );

    public void LoadSteeringDistanceByvelocityCurve() =>
        SerializableKeyframe.ApplyToAnimationCurve(
            ref _steeringDistanceCoefByVelocityCurve,
            _steeringDistanceCoefByVelocityKeyFrames ??= []
        );
}
