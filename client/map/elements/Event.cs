using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A named group of races on the world map. A slide of three layers shows what it is about.</summary>
public class Event : Element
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

    public ChampionshipSolo? AsChampionshipSolo() => this as ChampionshipSolo;

    /// <summary>In the order in which they are listed.</summary>
    public List<Race> ConstructVisibleRacesList() => MapElementCatalog.Current?.FindVisibleRaces(_racesUIDs) ?? [];
}

/// <summary>A championship against the machine, in which each race brings up to three stars.</summary>
public sealed class ChampionshipSolo : Event
{
    [DtdSerializeField] internal List<int> _neededValidatedChampionshipToUnlock = [];

    public ChampionshipSolo() => _type = MapElementType.ChampionshipSolo;

    /// <summary>These have to be finished first.</summary>
    public List<int> NeededValidatedChampionshipToUnlock => _neededValidatedChampionshipToUnlock;
}

/// <summary>What an e-sports event races.</summary>
public sealed class ESportsEvent : Event
{
    public ESportsEvent() => _type = MapElementType.ESportsEvent;
}
