using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Something on the world map.</summary>
public class Element : IUnique
{
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;
    [DtdSerializeField] internal MapElementType _type;

    public int UniqueID => _uniqueID;

    public MapElementType Type
    {
        get => _type;
        set => _type = value;
    }
}
