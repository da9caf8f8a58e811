using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>An element of the world map.</summary>
[DtdPreviousNameSpace("MapElement")]
public class Element : StoredRecord, IUnique
{
    public const int NoId = int.MaxValue;

    [DtdSerializeField]
    internal int _uniqueID = NoId;

    [DtdSerializeField]
    internal Vector3 _position;

    [DtdSerializeField]
    internal MapElementType _type;

    [DtdSerializeField]
    internal bool _isVisible = true;

    public int UniqueID => _uniqueID;

    /// <summary>Position in the map's scene.</summary>
    public Vector3 Position
    {
        get => _position;
        set => _position = value;
    }

    public MapElementType Type
    {
        get => _type;
        set => _type = value;
    }

    /// <summary>Invisible elements are neither shown nor counted.</summary>
    public bool IsVisible
    {
        get => _isVisible;
        set => _isVisible = value;
    }

    /// <summary>Returns the category in which the catalog stores elements of this type.</summary>
    public static MapElementType GetCategoryType(MapElementType type)
    {
        switch (type)
        {
            case MapElementType.Track:
                return MapElementType.Track;
            case MapElementType.RaceTimeAttack or MapElementType.RaceCheckpoint or MapElementType.RaceDerby or MapElementType.Duel:
                return MapElementType.Race;
            case MapElementType.EventPvP
            or MapElementType.ChampionshipSolo
            or MapElementType.Tuto
            or MapElementType.DailyEventPvP
            or MapElementType.DailyEventSolo
            or MapElementType.EventRanked
            or MapElementType.CarEvent
            or MapElementType.ESportsEvent:
                return MapElementType.Event;
            case MapElementType.DeduzazovudIrad or MapElementType.CarDealer:
                return MapElementType.Level;
            case MapElementType.Zone
            or MapElementType.DistrictPvP
            or MapElementType.League
            or MapElementType.LeagueConfiguration
            or MapElementType.ProgressionPathsConfiguration
            or MapElementType.CarEventConfiguration
            or MapElementType.ESportsEventConfiguration
            or MapElementType.LocalMultiplayerConfiguration:
                return type;
            default:
                Log.Error($"GetCategoryType : missing category {type}");
                return MapElementType.None;
        }
    }

    public void SetUniqueId(int id) => _uniqueID = id;

    public bool HasUniqueId() => _uniqueID != NoId;

    /// <summary>Copies everything but the ID from another element of the same type.</summary>
    public virtual void Clone(Element source)
    {
        _position = source._position;
        _type = source._type;
        _isVisible = source._isVisible;
    }

    public bool IsRace() => this is Race;

    public Event? AsEvent() => this as Event;

    public Level? AsLevel() => this as Level;

    /// <summary>Returns the data that the servers need.</summary>
    /// <param name="catalog">Contains the element's races and events.</param>
    public virtual JSONClass ToJSONString(MapElementCatalog catalog) =>
        new()
        {
            [Keys.Type.Value] = JSONNode.Text(_type),
            [Keys.UID.Value] = JSONNode.Text(_uniqueID),
            [Keys.Visible.Value] = JSONNode.Text(_isVisible),
        };

    /// <summary>Reads the element from JSON. Only supported by elements that the servers send.</summary>
    public virtual bool SetFromJSON(JSONNode json)
    {
        Log.Warning($"[MapElement.Element] SetFromJSON not implemented for {GetType().FullName}");
        return false;
    }
}
