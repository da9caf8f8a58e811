using Purchase;
using Vehicle;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the car dealer and his prices. The game has no world map yet that would lead to him, so its data leave him out.</summary>
internal static class DealerRecords
{
    public const int Dealer = 27100, Zone = 27101;

    /// <summary>The cars of so many teams are for sale.</summary>
    public const int Cars = 5;

    public static MapElementCatalog MakeMap()
    {
        var map = new MapElementCatalog { Name = nameof(MapElementCatalog) };
        map.AddElement(new Zone { _uniqueID = Zone, _zoneId = 1, _levelList = [Dealer] });
        map.AddElement(new CarDealer { _uniqueID = Dealer, _levelName = SceneNames.CarDealer, _baseVehicleList = [.. Enumerable.Range(0, Cars).Select(ModelOf)] });
        return map;
    }

    /// <summary>The slower cars cost research points, the best ones tickets.</summary>
    public static void AddPrices(Catalog cars, PurchaseDescription offers)
    {
        for (int team = 0; team < Cars; team++)
        {
            ModelDescription model = cars.FindModelDescription(ModelOf(team))!;
            (Consumable currency, float price) = SeriesTeams.All[team].Tier == 0 ? (Consumable.KivoTicket, 120f - 20f * team) : (Consumable.ResourcePoint, 9000f - 500f * team);
            model._purchasableBundleUniqueID = $"kivo.car.{model.UniqueID}";
            var bundle = new BundleDescription { _uniqueID = model._purchasableBundleUniqueID, _name = model.Name };
            foreach (PriceRule rule in bundle._priceRules.Values) rule._prices[currency] = price;
            offers._bundleDescriptionsDico[bundle.UniqueID] = bundle;
        }
    }

    /// <summary>The one that players can buy.</summary>
    private static int ModelOf(int team) => SeriesIds.Cars + team * SeriesIds.CarsPerTeam + SeriesIds.CarsPerTeam - 1;
}
