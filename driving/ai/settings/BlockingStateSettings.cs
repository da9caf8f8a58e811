/*
 * Holds the thresholds and curves that decide when a driver blocks a car behind, and how urgently.
 * Each of the three curves exists in two forms: a serialized list of keyframes, and an
 * AnimationCurve for evaluation. OnPreSerialize copies the curves to the keyframes and
 * OnPostDeserialize copies them back, so a change to one form reaches the other only through these
 * or the single Save and Load methods. The priority getters evaluate a curve that the caller
 * passes in, and scale the result with a coefficient stored here.
 */
using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for defending a position against a car behind. In metres, seconds and metres per second.</summary>
public class BlockingStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    [DtdSerializeField]
    internal float _blockingPriorityUpdatePeriod = 0.5f;

    [DtdSerializeField]
    internal float _minNoseToTailToStartBlocking = 3f;

    [DtdSerializeField]
    internal float _minVelocityToStartBlocking = 5f;

    [DtdSerializeField]
    internal float _maxTtcTimeToStartBlocking = 2f;

    [DtdSerializeField]
    internal float _maxDistanceToStartBlocking = 5f;

    [DtdSerializeField]
    internal float _maxLateralDistanceToStartBlocking = 7f;

    [DtdSerializeField]
    internal float _straightLineBlockingDistance = 5f; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _ttcPriorityCoef = 20f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _ttcPriorityCurveKeyframes = [];

    [DtdSerializeField]
    internal float _clrPriorityCoef = 20f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _clrPriorityCurveKeyframes = [];

    /// <summary>
    /// A time gap of this length gives the curve an input of 1. It is used as a divisor, so it must
    /// not be zero.
    /// </summary>
    [DtdSerializeField]
    internal float _siTimeForMaxOngoingPriority = 0.1f;

    [DtdSerializeField]
    internal float _siTimeOngoingPriorityCoef = 20f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _siTimeOngoingPriorityCurveKeyframes = [];

    [DtdSerializeField]
    internal float _minOngoingBlockingPriority = 50f;

    [DtdSerializeField]
    internal float _minIntersectionTimeToMove = 2f;

    /// <summary>
    /// The curves have no serialize attribute. Their keys are stored only through the keyframe
    /// lists above.
    /// </summary>
    internal AnimationCurve _ttcPriorityCurve = new();
    internal AnimationCurve _clrPriorityCurve = new();
    internal AnimationCurve _siTimeOngoingPriorityCurve = new();

    public float BlockingPriorityUpdatePeriod => _blockingPriorityUpdatePeriod;
    public float MinNoseToTailToStartBlocking => _minNoseToTailToStartBlocking;
    public float MinVelocityToStartBlocking => _minVelocityToStartBlocking;
    public float MaxTtcTimeToStartBlocking => _maxTtcTimeToStartBlocking;
    public float MaxDistanceToStartBlocking => _maxDistanceToStartBlocking;
    public float MaxLateralDistanceToStartBlocking => _maxLateralDistanceToStartBlocking;
    public float StraightLineBlockingDistance => _straightLineBlockingDistance;
    public float MinOngoingBlockingPriority => _minOngoingBlockingPriority;
    public float MinIntersectionTimeToMove => _minIntersectionTimeToMove;

    /// <summary>The priority of blocking by the time until the cars would touch.</summary>
    public AnimationCurve TtcPriorityCurve => _ttcPriorityCurve;

    /// <summary>The priority of blocking by the speed at which the gap closes.</summary>
    public AnimationCurve ClrPriorityCurve => _clrPriorityCurve;

    /// <summary>
    /// The priority of continuing to block. The input is the time gap to the car behind, divided by `_siTimeForMaxOngoingPriority`.
    /// </summary>
    public AnimationCurve SiTimeOngoingPriorityCurve => _siTimeOngoingPriorityCurve;

    /// <summary>
    /// The time goes into the curve unscaled, and the result isn't clamped: a curve value of 1.5
    /// gives 30 with the default coefficient of 20.
    /// </summary>
    public float GetTTCPriorityCurve(AnimationCurve ttcPriorityCurve, float ttc) => ttcPriorityCurve.Evaluate(ttc) * _ttcPriorityCoef;

    public float GetCLRPriorityCurve(AnimationCurve clrPriorityCurve, float clr) => clrPriorityCurve.Evaluate(clr) * _clrPriorityCoef;

    /// <summary>
    /// Unlike the other two priorities, this one limits the curve value to 0 to 1, so the
    /// coefficient is the upper bound. With the defaults, a gap of 0.05 s is looked up at 0.5; a
    /// curve value of 0.6 there gives a priority of 12.
    /// </summary>
    public float GetOnGoingSiPriorityCurve(AnimationCurve siTimeOngoingPriorityCurve, float siTime) =>
        Maths.Clamp01(siTimeOngoingPriorityCurve.Evaluate(siTime / _siTimeForMaxOngoingPriority)) * _siTimeOngoingPriorityCoef;

    /// <summary>
    /// Must run before the fields are written, or changes made to the curves since loading are not
    /// stored.
    /// </summary>
    public override void OnPreSerialize(GeneralAiSettingsContainer container, object? data)
    {
        SaveTtcPriorityCurve();
        SaveClrPriorityCurve();
        SaveSiTimeOngoingPriorityCurve();
    }

    /// <summary>
    /// Until this has run, the getters see curves without the stored keys.
    /// </summary>
    public override void OnPostDeserialize(GeneralAiSettingsContainer container, object? data)
    {
        LoadTtcPriorityCurve();
        LoadClrPriorityCurve();
        LoadSiTimeOngoingPriorityCurve();
    }

    public void SaveTtcPriorityCurve() => SerializableKeyframe.ExtractFromAnimationCurve(_ttcPriorityCurve, ref _ttcPriorityCurveKeyframes);

    public void SaveClrPriorityCurve() => SerializableKeyframe.ExtractFromAnimationCurve(_clrPriorityCurve, ref _clrPriorityCurveKeyframes);

    public void SaveSiTimeOngoingPriorityCurve() =>
        SerializableKeyframe.ExtractFromAnimationCurve(_siTimeOngoingPriorityCurve, ref _siTimeOngoingPriorityCurveKeyframes);

    /// <summary>
    /// A missing list becomes an empty one before it is applied. The curve is passed by reference
    /// and may be replaced, so read it from the property again after loading.
    /// </summary>
    public void LoadTtcPriorityCurve()
    {
        _ttcPriorityCurveKeyframes ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _ttcPriorityCurve, _ttcPriorityCurveKeyframes);
    }

    public void LoadClrPriorityCurve()
    {
        _clrPriorityCurveKeyframes ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _clrPriorityCurve, _clrPriorityCurveKeyframes);
    }

    public void LoadSiTimeOngoingPriorityCurve()
    {
        _siTimeOngoingPriorityCurveKeyframes ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _siTimeOngoingPriorityCurve, _siTimeOngoingPriorityCurveKeyframes);
    }
}
