using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Catalogs;

/// <summary>A group of races and the cars that may enter.</summary>
public interface IRaceEvent
{
    string Name { get; }
    MapElementType Type { get; }
    VehicleClassList VehicleClasses { get; }
    VehicleSubClassList VehicleSubClasses { get; }
    List<int> VehicleDescriptions { get; }
    int OpponentsMinIP { get; }
    int OpponentsMaxIP { get; }
    List<int> RacesUIDs { get; }
    bool IsTutorial { get; }

    bool ContainsRace(int raceUniqueID);
}
