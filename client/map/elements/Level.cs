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

public sealed class CarDealer : Level
{
    public CarDealer() => _type = MapElementType.CarDealer;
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
