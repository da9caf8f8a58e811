using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>How strongly another car repels a driver. This depends on the time until the two cars touch, in seconds.</summary>
public sealed class AvoidanceInfluenceSettings
{
    /// <summary>Cars repel a driver who would reach their current position within this time.</summary>
    [DtdSerializeField]
    internal float _minSiTimeToAvoid = 0.2f;

    [DtdSerializeField]
    internal float _minAvoidanceRepulsion = 6f;

    [DtdSerializeField]
    internal float _ttcForMinAvoidance = 1.6f;

    [DtdSerializeField]
    internal float _ttcForMaxAvoidance = 0.3f;

    [DtdSerializeField]
    internal float _ttcAvoidanceCoef = 30f;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _ttcAvoidanceKeyFrames = [];

    /// <summary>Drivers don't slow down for cars with a longer time to contact.</summary>
    [DtdSerializeField]
    internal float _maxTtcToAvoid = 6f;

    /// <summary>
    /// Drivers ignore cars behind them with a shorter time to contact. Negative times are always ignored, so only positive values have an effect.
    /// </summary>
    [DtdSerializeField]
    internal float _minTtcForRearObstacles = -0.3f;

    internal AnimationCurve _ttcAvoidanceCurve = new();

    public float MinSiTimeToAvoid => _minSiTimeToAvoid;
    public float MinAvoidanceRepulsion => _minAvoidanceRepulsion;
    public float TtcForMinAvoidance => _ttcForMinAvoidance;
    public float MaxTtcAvoidance => _ttcAvoidanceCoef;
    public float MaxTtcToAvoid => _maxTtcToAvoid;
    public float MinTtcForRearObstacles => _minTtcForRearObstacles;

    /// <summary>
    /// The repulsion by the time to contact. On the time axis, 0 is <see cref="_ttcForMaxAvoidance"/> and 1 is <see cref="_ttcForMinAvoidance"/>.
    /// </summary>
    public AnimationCurve TtcAvoidanceCurve => _ttcAvoidanceCurve;

    public float GetTtcAvoidance(AnimationCurve ttcAvoidanceCurve, float ttc) =>
        ttcAvoidanceCurve.Evaluate((ttc - _ttcForMaxAvoidance) / (_ttcForMinAvoidance - _ttcForMaxAvoidance)) * _ttcAvoidanceCoef;

    public void OnPreSerialize(GeneralAiSettingsContainer container, object? data)
    {
        SaveTtcAvoidanceCurve();
    }

    public void OnPostDeserialize(GeneralAiSettingsContainer container, object? data)
    {
        LoadTtcAvoidanceCurve();
    }

    public void SaveTtcAvoidanceCurve() => SerializableKeyframe.ExtractFromAnimationCurve(_ttcAvoidanceCurve, ref _ttcAvoidanceKeyFrames);

    public void LoadTtcAvoidanceCurve()
    {
        _ttcAvoidanceKeyFrames ??= [];
        SerializableKeyframe.ApplyToAnimationCurve(ref _ttcAvoidanceCurve, _ttcAvoidanceKeyFrames);
    }
}
