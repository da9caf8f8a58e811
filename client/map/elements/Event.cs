using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A named group of races on the world map. A slide of three layers shows what it is about.</summary>
public class Event : Element, IRaceEvent
{
    [DtdSerializeField] internal string _name = "";
    [DtdSerializeField] internal int _diapoBackground;
    [DtdSerializeField] internal int _diapoBlazon;
    [DtdSerializeField] internal int _diapoCars;
    [DtdSerializeField] internal int _starCountToUnlock;
    [DtdSerializeField] internal List<int> _racesUIDs = [];
    [DtdSerializeField] internal VehicleClassList _vehicleClasses = new();
    [DtdSerializeField] internal VehicleSubClassList _vehicleSubClasses = new();
    [DtdSerializeField] internal List<int> _vehicleDescriptions = [];
    [DtdSerializeField] internal int _bubblePlayerCount = 20;

    public string Name { get => _name; set => _name = value; }

    // Each is a number in the names of slide pictures.
    public int DiapoBackground { get => _diapoBackground; set => _diapoBackground = value; }
    public int DiapoBlazon { get => _diapoBlazon; set => _diapoBlazon = value; }
    public int DiapoCars { get => _diapoCars; set => _diapoCars = value; }

    /// <summary>So many stars the player needs.</summary>
    public int StarCountToUnlock => _starCountToUnlock;
    public List<int> RacesUIDs => _racesUIDs;

    // Which cars may take part. Empty lists leave them open.
    public VehicleClassList VehicleClasses => _vehicleClasses;
    public VehicleSubClassList VehicleSubClasses => _vehicleSubClasses;
    public List<int> VehicleDescriptions => _vehicleDescriptions;

    /// <summary>So many players are compared with each other.</summary>
    public int BubblePlayerCount { get => _bubblePlayerCount; set => _bubblePlayerCount = value; }

    /// <summary>It teaches new players.</summary>
    public bool IsTutorial => this is Tuto;

    // Performance indices of rivals.
    public virtual int OpponentsMinIP => 0;
    public virtual int OpponentsMaxIP => int.MaxValue;

    public ChampionshipSolo? AsChampionshipSolo() => this as ChampionshipSolo;
    public EventPvP? AsEventPvP() => this as EventPvP;
    public bool ContainsRace(int raceUniqueID) => _racesUIDs.Contains(raceUniqueID);

    /// <summary>In the order in which they are listed.</summary>
    public List<Race> ConstructVisibleRacesList() => MapElementCatalog.Current?.FindVisibleRaces(_racesUIDs) ?? [];
}

/// <summary>A championship against the machine, in which each race brings up to three stars.</summary>
public sealed class ChampionshipSolo : Event
{
    private const int None = -1;

    [DtdSerializeField] internal int _suggestedIP = None, _derbyMinIP = None, _derbyMaxIP = None;
    [DtdSerializeField] internal List<int> _neededValidatedChampionshipToUnlock = [];

    public ChampionshipSolo() => _type = MapElementType.ChampionshipSolo;

    /// <summary>The performance index that a car should have; -1 without one.</summary>
    public int SuggestedIP => _suggestedIP;
    public override int OpponentsMinIP => _derbyMinIP;
    public override int OpponentsMaxIP => _derbyMaxIP;

    /// <summary>These have to be finished first.</summary>
    public List<int> NeededValidatedChampionshipToUnlock => _neededValidatedChampionshipToUnlock;
}

public sealed class Tuto : Event
{
    public Tuto() => _type = MapElementType.Tuto;
}
