using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>
/// Settings that the game loads but doesn't use: the fraction of a race's bonus that remains after rewinds, and with driving assistance.
/// </summary>
public sealed class RewardConfiguration : StoredRecord, IUnique
{
    [DtdSerializeField, NotCompared]
    internal int _uniqueId = Element.NoId;

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _raceBonusRatioByRewardKeyframes = [];

    [DtdSerializeField]
    internal List<SerializableKeyframe>? _raceBonusRatioByAssistanceKeyframes = [];

    // Built from their keyframes after loading.
    internal AnimationCurve _raceBonusRatioByReward = new();
    internal AnimationCurve _raceBonusRatioByAssistance = new();

    public int UniqueID
    {
        get => _uniqueId;
        set => _uniqueId = value;
    }

    public bool HasUniqueId() => _uniqueId != Element.NoId;

    /// <summary>Clears the ID but keeps the curves.</summary>
    public void Clear() => _uniqueId = Element.NoId;

    public float GetRaceBonusRatioByRewindUsed(int rewardUsed) => _raceBonusRatioByReward.Evaluate(rewardUsed);

    public float GetRaceBonusRatioByAssistanceLevel(float assistanceLevel) => _raceBonusRatioByAssistance.Evaluate(assistanceLevel);

    public void OnPreSerialize(ICatalog catalog) => SaveCurves();

    public void OnPostDeserialize(ICatalog catalog) => LoadCurves();

    public void SaveCurves()
    {
        SerializableKeyframe.ExtractFromAnimationCurve(_raceBonusRatioByReward, ref _raceBonusRatioByRewardKeyframes);
        SerializableKeyframe.ExtractFromAnimationCurve(_raceBonusRatioByAssistance, ref _raceBonusRatioByAssistanceKeyframes);
    }

    public void LoadCurves()
    {
        SerializableKeyframe.ApplyToAnimationCurve(ref _raceBonusRatioByReward, _raceBonusRatioByRewardKeyframes ??= []);
        SerializableKeyframe.ApplyToAnimationCurve(ref _raceBonusRatioByAssistance, _raceBonusRatioByAssistanceKeyframes ??= []);
    }
}
