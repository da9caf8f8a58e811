using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A circuit for races of the world map.</summary>
public sealed class TrackElement : Level, ITrack
{
    [DtdSerializeField]
    internal string _name = "New Level";

    [DtdSerializeField]
    internal RoadType _roadType;

    public TrackElement() => (_type, _levelName) = (MapElementType.Track, "Track_00");

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public RoadType RoadType
    {
        get => _roadType;
        set => _roadType = value;
    }

    /// <summary>Returns whether only the visible part of the circuit is kept in memory.</summary>
    public bool IsStreaming() => _levelName.Contains("streaming", StringComparison.OrdinalIgnoreCase);

    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Name.Value] = _name;
        return json;
    }
}
