using Zorvik.Catalogs;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.AssistanceSettings;

/// <summary>Settings for how much the driving aids help, by the performance of the car.</summary>
public sealed class KivoAssistanceSettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal List<SerializableKeyframe>? _progressiveBrakingAssistanceKeyFrames = [];

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _progressiveStabilityAssistanceKeyFrames = [];

    private AnimationCurve _progressiveBrakingAssistanceCurve = new();
    private AnimationCurve _progressiveStabilityAssistanceCurve = new();

    /// <summary>How much the braking aid helps, by the car's performance index.</summary>
    public AnimationCurve ProgressiveBrakingAssistanceCurve => _progressiveBrakingAssistanceCurve;

    /// <summary>How much the stability aid helps, by the car's `Lightweight` stat.</summary>
    public AnimationCurve ProgressiveStabilityAssistanceCurve => _progressiveStabilityAssistanceCurve;

    public float GetProgressiveBrakingAssistanceCoefficient() => _progressiveBrakingAssistanceCurve.Evaluate(ComputeCarStats().VehiclePI);

    public float GetProgressiveStabilityAssistanceCoefficient() =>
        _progressiveStabilityAssistanceCurve.Evaluate(ComputeCarStats().Lightweight);

    public void OnPreSerialize(ICatalog catalog)
    {
        SerializableKeyframe.ExtractFromAnimationCurve(_progressiveBrakingAssistanceCurve, ref _progressiveBrakingAssistanceKeyFrames);
        SerializableKeyframe.ExtractFromAnimationCurve(_progressiveStabilityAssistanceCurve, ref _progressiveStabilityAssistanceKeyFrames);
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
        _progressiveBrakingAssistanceKeyFrames ??= [];
        _progressiveStabilityAssistanceKeyFrames ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _progressiveBrakingAssistanceCurve, _progressiveBrakingAssistanceKeyFrames);
        SerializableKeyframe.ApplyToAnimationCurve(ref _progressiveStabilityAssistanceCurve, _progressiveStabilityAssistanceKeyFrames);
    }

    /// <summary>Returns the performance stats of the player's car with its current parts.</summary>
    private static RuntimePerformanceStats ComputeCarStats() =>
        RnDHelpers.GetRnDProfile() is not { } research ? default : RnDHelpers.ComputeCarStats(research);
}
