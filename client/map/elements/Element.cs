using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Something on the world map.</summary>
public class Element : IUnique
{
    [DtdSerializeField] internal int _uniqueID = int.MaxValue;
    [DtdSerializeField] internal MapElementType _type;
    [DtdSerializeField] internal bool _isVisible = true;

    public int UniqueID => _uniqueID;

    /// <summary>Players neither see nor count the others.</summary>
    public bool IsVisible => _isVisible;

    public MapElementType Type
    {
        get => _type;
        set => _type = value;
    }
}
