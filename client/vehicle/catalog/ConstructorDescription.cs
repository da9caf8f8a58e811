using Zorvik.Catalogs;

namespace Vehicle;

/// <summary>A maker of cars.</summary>
[Storable]
public sealed class ConstructorDescription : StoredRecord
{
    [Authored] internal int _uniqueID;
    [Authored] internal string _name = "Unamed";

    public int UniqueID => _uniqueID;
    public string Name => _name;
}
