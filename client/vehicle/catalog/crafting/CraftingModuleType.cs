using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>The area of a car to which a module belongs.</summary>
public enum CraftingModuleTypeArea
{
    Mechanics = 0,
    Pneumatics = 1,
    Body = 2,
    Misc = 3,
}

/// <summary>An upgrade module of cars, which players improve with points.</summary>
public sealed class CraftingModuleType : StoredRecord, IUnique
{
    [DtdSerializeField]
    internal int _uniqueID = int.MaxValue;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal string _iconResourcePath = ""; // Stored; nothing reads it.

    [DtdSerializeField]
    internal CraftingModuleTypeArea _vehicleArea = CraftingModuleTypeArea.Misc; // Stored; nothing reads it.

    [DtdSerializeField]
    internal List<CraftingModuleTypeClassInfluences> _orderedClassInfluences = [];

    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public string IconResourcePath
    {
        get => _iconResourcePath;
        set => _iconResourcePath = value;
    }

    public CraftingModuleTypeArea VehicleArea
    {
        get => _vehicleArea;
        set => _vehicleArea = value;
    }

    public List<CraftingModuleTypeClassInfluences> OrderedClassInfluences => _orderedClassInfluences;
}

/// <summary>Cost and effects of a module's levels for cars of one class.</summary>
public sealed class CraftingModuleTypeClassInfluences : StoredRecord
{
    [DtdSerializeField]
    internal Class _class;

    [DtdSerializeField]
    internal int _levelCount;

    /// <summary>Cost of each level in points. The first entry is for level 0.</summary>
    [DtdSerializeField]
    internal List<int> _craftingPointCosts = [];

    [DtdSerializeField]
    internal Dictionary<DynamicCharacteristic, LeveledInfluences> _influencesByCharacteristicMap = [];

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

    public IDictionary<DynamicCharacteristic, LeveledInfluences> InfluencesByCharacteristicMap => _influencesByCharacteristicMap;

    public int GetMaxLevel() => _craftingPointCosts.Count - 1;

    /// <summary>Returns the cost of a level in points. Above the highest level, the cost stays the same.</summary>
    public int GetCPCost(int level) => _craftingPointCosts[Math.Min(level, GetMaxLevel())];
}
