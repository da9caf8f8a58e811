using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>How much another car repels a driver, by the time until the two would touch. Seconds.</summary>
public sealed class AvoidanceInfluenceSettings
{
    /// <summary>Cars that will be side by side within so many seconds always repel.</summary>
    [DtdSerializeField] internal float _minSiTimeToAvoid = 0.2f;
    [DtdSerializeField] internal float _minAvoidanceRepulsion = 6f;
    [DtdSerializeField] internal float _ttcForMinAvoidance = 1.6f;
    [DtdSerializeField] internal float _ttcForMaxAvoidance = 0.3f;
    [DtdSerializeField] internal float _ttcAvoidanceCoef = 30f;
    [DtdSerializeField] internal List<SerializableKeyframe>? _ttcAvoidanceKeyFrames = [];

    /// <summary>Farther ahead nobody is followed.</summary>
    [DtdSerializeField] internal float _maxTtcToAvoid = 6f;

    /// <summary>Cars behind have times to contact below 0. With one below this they don't repel.</summary>
    [DtdSerializeField] internal float _minTtcForRearObstacles = -0.3f;

    internal AnimationCurve _ttcAvoidanceCurve = new();

    public float MinSiTimeToAvoid => _minSiTimeToAvoid;
    public float MinAvoidanceRepulsion => _minAvoidanceRepulsion;
    public float TtcForMinAvoidance => _ttcForMinAvoidance;
    public float MaxTtcAvoidance => _ttcAvoidanceCoef;
    public float MaxTtcToAvoid => _maxTtcToAvoid;
    public float MinTtcForRearObstacles => _minTtcForRearObstacles;

    /// <summary>How much another car repels, from the time for the most avoidance, at 0, to that for the least, at 1.</summary>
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
    public void LoadTtcAvoidanceCurve() =>
        SerializableKeyframe.ApplyToAnimationCurve(ref _ttcAvoidanceCurve, _ttcAvoidanceKeyFrames ??= []);
}
