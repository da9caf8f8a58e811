using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Influence on one characteristic, by level.</summary>
public sealed class LeveledInfluences : StoredRecord, ICloneable
{
    [DtdSerializeField]
    internal DynamicCharacteristic _characteristic = DynamicCharacteristic.AeroDamping;

    [DtdSerializeField]
    internal List<float> _influences = [];

    public LeveledInfluences() { }

    public LeveledInfluences(LeveledInfluences other) => (_characteristic, _influences) = (other._characteristic, [.. other._influences]);

    public DynamicCharacteristic Characteristic
    {
        get => _characteristic;
        set => _characteristic = value;
    }

    public int GetLevelCount() => _influences.Count;

    /// <summary>Returns the influence at a level. Above the highest level, the influence stays the same.</summary>
    public float GetInfluence(int level) => _influences.Count == 0 ? 0f : _influences[Math.Min(level, _influences.Count - 1)];

    public object Clone() => new LeveledInfluences(this);
}
