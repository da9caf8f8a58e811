using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the car dealer. The game has no world map yet that would lead to him, so its data leave him out.</summary>
internal static class DealerRecords
{
    public const int Dealer = 27100, Zone = 27101;

    /// <summary>The cars of so many teams are for sale.</summary>
    public const int Cars = 5;

    public static MapElementCatalog MakeMap()
    {
        var map = new MapElementCatalog { Name = nameof(MapElementCatalog) };
        map.AddElement(new Zone { _uniqueID = Zone, _zoneId = 1, _levelList = [Dealer] });
        map.AddElement(new CarDealer { _uniqueID = Dealer, _levelName = SceneNames.CarDealer, _baseVehicleList = [.. SeriesTeams.All.Take(Cars).Select(VehicleRecords.ModelOf)] });
        return map;
    }
}
