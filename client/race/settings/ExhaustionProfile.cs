using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.AI.Internal;

/// <summary>The exhaustion of the first or the last rival on the grid. The values of the other rivals are interpolated between these two.</summary>
public sealed class ExhaustionProfile : StoredRecord, IDeletable
{
    [DtdSerializeField]
    internal float _minOffset;

    [DtdSerializeField]
    internal float _maxOffset;

    [DtdSerializeField]
    internal List<SerializableKeyframe> _exhaustionKeyframes = [];

    /// <summary>How tired the rival is, by the completed fraction of the race.</summary>
    internal AnimationCurve _exhaustionCurve = new();

    /// <summary>Returns the rival's exhaustion in metres. The rival slows down as if it were this much further ahead of the player.</summary>
    /// <param name="raceCompletion">The completed fraction of the race.</param>
    public float Evaluate(float raceCompletion) => Maths.Lerp(_minOffset, _maxOffset, _exhaustionCurve.Evaluate(raceCompletion));

    public static float LerpAndEvaluate(ExhaustionProfile a, ExhaustionProfile b, float t, float raceCompletion) =>
        Maths.Lerp(a.Evaluate(raceCompletion), b.Evaluate(raceCompletion), t);

    public void OnPreSerialize(ICatalog catalog) =>
        SerializableKeyframe.ExtractFromAnimationCurve(_exhaustionCurve, ref _exhaustionKeyframes);

    public void OnPostDeserialize(ICatalog catalog) =>
        SerializableKeyframe.ApplyToAnimationCurve(ref _exhaustionCurve, _exhaustionKeyframes);

    public void Delete() => _exhaustionCurve = new AnimationCurve();
}
