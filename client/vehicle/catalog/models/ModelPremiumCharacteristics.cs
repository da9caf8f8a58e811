using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Advantages of a model over the other models of its car.</summary>
public sealed class ModelPremiumCharacteristics : StoredRecord
{
    [DtdSerializeField]
    internal float _defaultInfluence;

    [DtdSerializeField]
    internal Dictionary<DynamicCharacteristic, float> _customInfluences = [];

    /// <summary>Influence on all characteristics without a value of their own.</summary>
    public float DefaultInfluence => _defaultInfluence;

    public bool HasInfluence() => _customInfluences.Count > 0 || _defaultInfluence != 0f;

    public float ComputeInfluence(DynamicCharacteristic characteristic) =>
        _customInfluences.GetValueOrDefault(characteristic, _defaultInfluence);
}
