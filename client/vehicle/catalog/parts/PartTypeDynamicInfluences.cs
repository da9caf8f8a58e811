using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>How the parts of a type change the way in which cars drive.</summary>
public sealed class PartTypeDynamicInfluences : StoredRecord
{
    [DtdSerializeField] internal List<RoadType>? _influencedRoadTypes;
    [DtdSerializeField] internal List<PartTypeClassInfluences> _orderedClassInfluences = [];

    /// <summary>The kinds of road on which the parts count.</summary>
    public List<RoadType>? InfluencedRoadTypes => _influencedRoadTypes;
    public List<PartTypeClassInfluences> OrderedClassInfluences => _orderedClassInfluences;
}

/// <summary>What the levels of a part do for cars of one class.</summary>
public sealed class PartTypeClassInfluences : StoredRecord
{
    [DtdSerializeField] internal Class _class = Class.A;
    [DtdSerializeField] internal int _levelCount = 1;
    [DtdSerializeField] internal Dictionary<DynamicCharacteristic, LeveledInfluences> _influencesByCharacteristicMap = [];
    [DtdSerializeField] internal List<PartLevelDeltaModifier>? _partLevelDeltaModifier;

    public Class Class { get => _class; set => _class = value; }
    public int LevelCount { get => _levelCount; set => _levelCount = value; }
    public Dictionary<DynamicCharacteristic, LeveledInfluences> InfluencesByCharacteristicMap => _influencesByCharacteristicMap;
    public List<PartLevelDeltaModifier>? PartLevelDeltaModifier => _partLevelDeltaModifier;
}

/// <summary>Corrects what a part does while another part of the car is better or worse than it.</summary>
public sealed class PartLevelDeltaModifier : StoredRecord
{
    [DtdSerializeField] internal DynamicCharacteristic _characteristic = DynamicCharacteristic.AeroDamping;
    [DtdSerializeField] internal int _baseTypeUID = int.MaxValue;
    [DtdSerializeField] internal int _deltaTypeUID = int.MaxValue;
    [DtdSerializeField] internal float _malus;
    [DtdSerializeField] internal float _bonus;

    public DynamicCharacteristic Characteristic => _characteristic;
    public int BaseTypeUID => _baseTypeUID;

    /// <summary>The type of the other part.</summary>
    public int DeltaTypeUID => _deltaTypeUID;

    /// <summary>The share of the gap between both levels that counts when the other part is worse.</summary>
    public float Malus => _malus;

    /// <summary>The share of the gap between both levels that counts when the other part is better.</summary>
    public float Bonus => _bonus;

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_characteristic));
}
