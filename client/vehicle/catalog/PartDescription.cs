using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A part that one car can have.</summary>
public sealed class PartDescription
{
    [DtdSerializeField] internal int _uniqueID;
    [DtdSerializeField] internal int _vehicleUniqueID = int.MaxValue;
    [DtdSerializeField] internal string _name = "Unamed";
    [DtdSerializeField] internal int _partTypeUID = int.MaxValue;
    [DtdSerializeField] internal int _level;

    public int UniqueID => _uniqueID;
    public int VehicleUniqueID => _vehicleUniqueID;
    public string Name => _name;
    public int PartTypeUID => _partTypeUID;

    /// <summary>Level 0 is what a new car has.</summary>
    public int Level => _level;

    /// <summary>The car's other parts of this type; known once the catalog is loaded.</summary>
    public PartDescriptionCollection PartCollection { get; internal set; } = null!;
}

/// <summary>The parts of one type that a car can have, by level.</summary>
public sealed class PartDescriptionCollection(PartType partType, IEnumerable<PartDescription> parts)
{
    private readonly PartDescription[] _parts = [.. parts.OrderBy(static part => part.Level)];

    public PartType PartType => partType;
    public IReadOnlyList<PartDescription> Parts => _parts;

    public PartDescription? Find(int partUID) => Array.Find(_parts, part => part.UniqueID == partUID);
    public PartDescription? FindByLevel(int level) => Array.Find(_parts, part => part.Level == level);
}
