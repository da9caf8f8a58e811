using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>Determines how the parts of a type change the handling of cars.</summary>
public sealed class PartTypeDynamicInfluences : StoredRecord
{
    [DtdSerializeField]
    internal List<RoadType>? _influencedRoadTypes;

    [DtdSerializeField]
    internal List<PartTypeClassInfluences> _orderedClassInfluences = [];

    /// <summary>Types of road on which the parts have an influence. Null stands for all types.</summary>
    public List<RoadType>? InfluencedRoadTypes => _influencedRoadTypes;
    public List<PartTypeClassInfluences> OrderedClassInfluences => _orderedClassInfluences;
}

/// <summary>Influence of a part's levels on cars of one class.</summary>
public sealed class PartTypeClassInfluences : StoredRecord
{
    [DtdSerializeField]
    internal Class _class = Class.A;

    [DtdSerializeField]
    internal int _levelCount = 1;

    [DtdSerializeField]
    internal Dictionary<DynamicCharacteristic, LeveledInfluences> _influencesByCharacteristicMap = [];

    [DtdSerializeField]
    internal List<PartLevelDeltaModifier>? _partLevelDeltaModifier;

    public Class Class
    {
        get => _class;
        set => _class = value;
    }

    public int LevelCount
    {
        get => _levelCount;
        set => _levelCount = value;
    }

    public Dictionary<DynamicCharacteristic, LeveledInfluences> InfluencesByCharacteristicMap => _influencesByCharacteristicMap;
    public List<PartLevelDeltaModifier>? PartLevelDeltaModifier => _partLevelDeltaModifier;
}

/// <summary>
/// Corrects the influence of a part if another part has a different level. The correction is the influence that the part would gain or lose at the
/// other part's level, multiplied by <see cref="Malus"/> or <see cref="Bonus"/>.
/// </summary>
public sealed class PartLevelDeltaModifier : StoredRecord
{
    [DtdSerializeField]
    internal DynamicCharacteristic _characteristic = DynamicCharacteristic.AeroDamping;

    [DtdSerializeField]
    internal int _baseTypeUID = int.MaxValue;

    [DtdSerializeField]
    internal int _deltaTypeUID = int.MaxValue;

    [DtdSerializeField]
    internal float _malus;

    [DtdSerializeField]
    internal float _bonus;

    public DynamicCharacteristic Characteristic => _characteristic;
    public int BaseTypeUID => _baseTypeUID;

    /// <summary>Type of the other part.</summary>
    public int DeltaTypeUID => _deltaTypeUID;

    /// <summary>The factor if the other part has the lower level.</summary>
    public float Malus => _malus;

    /// <summary>The factor if the other part has the higher level.</summary>
    public float Bonus => _bonus;

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_characteristic));
}
