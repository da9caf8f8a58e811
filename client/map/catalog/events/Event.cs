using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A named group of races on the world map.</summary>
public class Event : Element, IRaceEvent
{
    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal List<int> _races = [];

    [DtdSerializeField]
    internal VehicleClassList _vehicleClasses = new();

    [DtdSerializeField]
    internal VehicleSubClassList _vehicleSubClasses = new();

    [DtdSerializeField]
    internal List<int> _vehicleDescriptions = [];

    [DtdSerializeField]
    internal int _bubblePlayerCount = 20;

    [DtdSerializeField]
    internal int _diapoBackground;

    [DtdSerializeField]
    internal int _diapoBlazon;

    [DtdSerializeField]
    internal int _diapoCars;

    [DtdSerializeField]
    internal int _starCountToUnlock;

    [DtdSerializeField]
    internal RoadType _roadType;

    [DtdSerializeField, NotCompared]
    internal bool _isTimeEvent;

    public string Name
    {
        get => _name;
        set => _name = value;
    }

    public List<int> RacesUIDs
    {
        get => _races;
        set => _races = value;
    }

    // A car may take part if it matches one of these lists. If all three lists are empty, every car may take part.
    public VehicleClassList VehicleClasses => _vehicleClasses;
    public VehicleSubClassList VehicleSubClasses => _vehicleSubClasses;
    public List<int> VehicleDescriptions => _vehicleDescriptions;

    /// <summary>Number of players who are ranked together.</summary>
    public int BubblePlayerCount
    {
        get => _bubblePlayerCount;
        set => _bubblePlayerCount = value;
    }

    // Indices of the event's images in the lists of ChampionshipDiapoNames.
    public int DiapoBackground
    {
        get => _diapoBackground;
        set => _diapoBackground = value;
    }

    public int DiapoBlazon
    {
        get => _diapoBlazon;
        set => _diapoBlazon = value;
    }

    public int DiapoCars
    {
        get => _diapoCars;
        set => _diapoCars = value;
    }

    /// <summary>Number of stars that the player needs.</summary>
    public int StarCountToUnlock
    {
        get => _starCountToUnlock;
        set => _starCountToUnlock = value;
    }

    public RoadType RoadType
    {
        get => _roadType;
        set => _roadType = value;
    }

    /// <summary>Whether the event has a start and an end.</summary>
    public bool IsTimeEvent => _isTimeEvent;

    /// <summary>Whether the event teaches new players.</summary>
    public bool IsTutorial => this is Tuto;
    public bool IsEventChampionship => this is ChampionshipSolo;

    /// <summary>Whether the event isn't stored, because the servers send it each time.</summary>
    public virtual bool DontSaveInCatalog => false;
    public virtual bool IsPlayerEligibleForEvent => true;

    // Performance indices of the rivals. Only championships have their own.
    public virtual int OpponentsMinIP
    {
        get => 0;
        set { }
    }

    public virtual int OpponentsMaxIP
    {
        get => int.MaxValue;
        set { }
    }

    public TimeEvent? AsTimeEvent() => this as TimeEvent;

    public EventPvP? AsEventPvP() => this as EventPvP;

    public EventPvP? GetAsPvpEvent() => AsEventPvP();

    public ChampionshipSolo? AsChampionshipSolo() => this as ChampionshipSolo;

    public StaticEvent? AsStaticEvent() => this as StaticEvent;

    public Tuto? AsTuto() => this as Tuto;

    public void AddRace(int raceId)
    {
        if (!_races.Contains(raceId))
            _races.Add(raceId);
    }

    public void RemoveRace(int raceId) => _races.Remove(raceId);

    public bool ContainsRace(int raceUniqueID) => _races.Contains(raceUniqueID);

    /// <summary>Returns the visible races in their listed order.</summary>
    public List<Race> ConstructVisibleRacesList(MapElementCatalog catalog) => catalog.FindVisibleRaces(_races);

    /// <inheritdoc cref="ConstructVisibleRacesList(MapElementCatalog)"/>
    public List<Race> ConstructVisibleRacesList() => MapElementCatalog.Current is { } map ? ConstructVisibleRacesList(map) : [];

    public override void Clone(Element source)
    {
        base.Clone(source);
        var other = (Event)source;
        _name = other._name;
        _races = [.. other._races];
        _vehicleDescriptions = [.. other._vehicleDescriptions];
        _vehicleClasses.Clone(other._vehicleClasses);
        _vehicleSubClasses.Clone(other._vehicleSubClasses);
        _bubblePlayerCount = other._bubblePlayerCount;
        _starCountToUnlock = other._starCountToUnlock;
        _roadType = other._roadType;
        _diapoBackground = other._diapoBackground;
        _diapoBlazon = other._diapoBlazon;
        _diapoCars = other._diapoCars;
    }

    /// <summary>Returns the data that the servers need. Leaves out invisible and unknown races.</summary>
    public override JSONClass ToJSONString(MapElementCatalog catalog)
    {
        JSONClass json = base.ToJSONString(catalog);
        json[Keys.Name.Value] = _name;
        json[Keys.BubblePlayerCount.Value] = JSONNode.Text(_bubblePlayerCount);
        json[Keys.StarCountToUnlock.Value] = JSONNode.Text(_starCountToUnlock);
        json[Keys.Races.Value] = CatalogTools.LintIntToJSONArray(_races.Where(id => catalog.FindMapElementRace(id) is { IsVisible: true }));
        json[Keys.CarClasses.Value] = _vehicleClasses.ToJSONArray();
        json[Keys.CarSubClasses.Value] = _vehicleSubClasses.ToJSONArray();
        json[Keys.CarModels.Value] = CatalogTools.LintIntToJSONArray(_vehicleDescriptions);
        return json;
    }
}

/// <summary>An event without a start or end date.</summary>
public class StaticEvent : Event;

/// <summary>The tutorial races.</summary>
public sealed class Tuto : StaticEvent
{
    public Tuto() => _type = MapElementType.Tuto;
}

/// <summary>Races in borrowed cars.</summary>
public sealed class CarEvent : Event
{
    public CarEvent() => _type = MapElementType.CarEvent;
}
