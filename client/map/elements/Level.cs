using Vehicle;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>A place on the world map that can be entered.</summary>
public class Level : Element
{
    [DtdSerializeField] internal string _levelName = "New Level";

    /// <summary>The scene that holds it.</summary>
    public string LevelName { get => _levelName; set => _levelName = value; }

    public CarDealer? AsCarDealer() => this as CarDealer;
}

/// <summary>A showroom. Its cars are numbers of models.</summary>
public sealed class CarDealer : Level
{
    [DtdSerializeField] internal List<int> _baseVehicleList = [];
    [DtdSerializeField] internal List<int> _changingVehicleList = [];
    [DtdSerializeField] internal int _testDriveRaceUID;

    public CarDealer() => _type = MapElementType.CarDealer;

    public List<int> BaseVehicleList { get => _baseVehicleList; set => _baseVehicleList = value; }

    /// <summary>Sold for a while only.</summary>
    public List<int> ChangingVehicleList { get => _changingVehicleList; set => _changingVehicleList = value; }

    /// <summary>Where its cars can be tried; 0 leaves that to the game's settings.</summary>
    public int TestDriveRaceUID => _testDriveRaceUID;

    /// <summary>All that have a number, with those that stand in both lists twice.</summary>
    public List<int> GetTotalVehicleList() => [.. _baseVehicleList.Concat(_changingVehicleList).Where(static model => model >= 1)];

    public List<int> GetTotalVehicleList(SubClass subClass) =>
        GetTotalVehicleList().FindAll(model => model != int.MaxValue && VehicleHelpers.GetVehicleModelSubClass(model) == subClass);

    public List<int> GetTotalVehicleList(Class vehicleClass) =>
        GetTotalVehicleList().FindAll(model => model != int.MaxValue && VehicleHelpers.GetVehicleModelClass(model) == vehicleClass);
}

/// <summary>A part of the world map, under clouds until the player has enough stars.</summary>
public sealed class Zone : Element
{
    [DtdSerializeField] internal int _zoneId;
    [DtdSerializeField] internal bool _preview;
    [DtdSerializeField] internal int _starCountToUnlock;
    [DtdSerializeField] internal List<int> _eventList = [];
    [DtdSerializeField] internal List<int> _levelList = [];

    public Zone() => _type = MapElementType.Zone;

    /// <summary>Its number on the map, from 1.</summary>
    public int ZoneId => _zoneId;

    /// <summary>Can only be looked at yet.</summary>
    public bool Preview => _preview;
    public int StarCountToUnlock => _starCountToUnlock;

    // Copies.
    public int[] EventList => [.. _eventList];
    public int[] LevelList => [.. _levelList];
}
