using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>Something on the world map.</summary>
[DtdPreviousNameSpace("MapElement")]
public class Element : StoredRecord, IUnique
{
    public const int NoId = int.MaxValue;

    [DtdSerializeField] internal int _uniqueID = NoId;
    [DtdSerializeField] internal Vector3 _position;
    [DtdSerializeField] internal MapElementType _type;
    [DtdSerializeField] internal bool _isVisible = true;

    public int UniqueID => _uniqueID;

    /// <summary>Place in the map's own scene.</summary>
    public Vector3 Position { get => _position; set => _position = value; }
    public MapElementType Type { get => _type; set => _type = value; }

    /// <summary>Players neither see nor count the others.</summary>
    public bool IsVisible { get => _isVisible; set => _isVisible = value; }

    /// <summary>With what else the catalog keeps things of a type; none for types that no single thing has.</summary>
    public static MapElementType GetCategoryType(MapElementType type)
    {
        switch (type)
        {
            case MapElementType.Track: return MapElementType.Track;
            case MapElementType.RaceTimeAttack or MapElementType.RaceCheckpoint or MapElementType.RaceDerby or MapElementType.Duel:
                return MapElementType.Race;
            case MapElementType.EventPvP or MapElementType.ChampionshipSolo or MapElementType.Tuto or MapElementType.DailyEventPvP
                or MapElementType.DailyEventSolo or MapElementType.EventRanked or MapElementType.CarEvent or MapElementType.ESportsEvent:
                return MapElementType.Event;
            case MapElementType.DeduzazovudIrad or MapElementType.CarDealer: return MapElementType.Level;
            case MapElementType.Zone or MapElementType.DistrictPvP or MapElementType.League or MapElementType.LeagueConfiguration
                or MapElementType.ProgressionPathsConfiguration or MapElementType.CarEventConfiguration or MapElementType.ESportsEventConfiguration
                or MapElementType.LocalMultiplayerConfiguration:
                return type;
            default:
                Log.Error($"GetCategoryType : missing category {type}");
                return MapElementType.None;
        }
    }

    public void SetUniqueId(int id) => _uniqueID = id;
    public bool HasUniqueId() => _uniqueID != NoId;

    /// <summary>Takes over what another one of the same kind says, but for its number.</summary>
    public virtual void Clone(Element source) => (_position, _type, _isVisible) = (source._position, source._type, source._isVisible);

    public bool IsRace() => this is Race;
    public Event? AsEvent() => this as Event;
    public Level? AsLevel() => this as Level;

    /// <summary>What the servers need to know of it.</summary>
    /// <param name="catalog">Where its races and events are found.</param>
    public virtual JSONClass ToJSONString(MapElementCatalog catalog) => new()
    {
        [Keys.Type.Value] = JSONNode.Text(_type),
        [Keys.UID.Value] = JSONNode.Text(_uniqueID),
        [Keys.Visible.Value] = JSONNode.Text(_isVisible),
    };

    /// <summary>Only what servers hand out is read from them.</summary>
    public virtual bool SetFromJSON(JSONNode json)
    {
        Log.Warning($"[MapElement.Element] SetFromJSON not implemented for {GetType().FullName}");
        return false;
    }
}
