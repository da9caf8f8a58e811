using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A place on the world map, for example a car dealer or a track.</summary>
public class Level : Element
{
    [DtdSerializeField]
    internal string _levelName = "New Level";

    /// <summary>The scene that contains the place.</summary>
    public string LevelName
    {
        get => _levelName;
        set => _levelName = value;
    }

    public CarDealer? AsCarDealer() => this as CarDealer;

    public DeduzazovudIrad? AsPerformanceShop() => this as DeduzazovudIrad;

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.LevelName.Value] = _levelName;
        return json;
    }
}

/// <summary>The performance shop.</summary>
public sealed class DeduzazovudIrad : Level
{
    public DeduzazovudIrad() => _type = MapElementType.DeduzazovudIrad;
}
