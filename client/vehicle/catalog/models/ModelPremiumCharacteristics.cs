using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>What a model does better than the others of its car.</summary>
public sealed class ModelPremiumCharacteristics : StoredRecord
{
    [DtdSerializeField] internal float _defaultInfluence;
    [DtdSerializeField] internal Dictionary<DynamicCharacteristic, float> _customInfluences = [];

    /// <summary>The influence on all that has no value of its own.</summary>
    public float DefaultInfluence => _defaultInfluence;

    public bool HasInfluence() => _customInfluences.Count > 0 || _defaultInfluence != 0f;
    public float ComputeInfluence(DynamicCharacteristic characteristic) =>
        _customInfluences.GetValueOrDefault(characteristic, _defaultInfluence);
}
