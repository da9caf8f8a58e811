using Purchase;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.Catalogs;

/// <summary>Everything that players can buy, win or receive. Prices assume that players earn about 3000 points and 30 tickets in an hour.</summary>
internal static partial class PurchaseRecords
{
    // Value of a ticket in points. If a player has too few points for a purchase, a ticket replaces only PointsForTicket points.
    private const int TicketWorth = 100;
    private const int PointsForTicket = 50;

    private const ServerTag Season = ServerTag.Year2020;

    public static PurchaseCatalogData Build()
    {
        var catalog = new PurchaseDescription { _uniqueID = SeriesIds.Purchases };
        AddCars(catalog);
        AddHelmets(catalog);
        AddTeams(catalog);
        AddMoney(catalog);
        AddPasses(catalog);
        AddParts(catalog);
        AddPartPacks(catalog);
        AddLeaguePacks(catalog);
        AddHolidayPacks(catalog);
        AddEventPacks(catalog);
        AddUnits(catalog);
        foreach (Type area in Areas)
            GathersAttribute.Call(area, nameof(IPurchaseEntries.AddTo), catalog);
        PurchaseChecks.Check(catalog);
        return new PurchaseCatalogData { Description = catalog };
    }

    private static IEnumerable<Type> Areas
    {
        [Gathers(typeof(IPurchaseEntries))]
        get => new GathersAttribute(typeof(IPurchaseEntries)).Types;
    }

    // Helpers for creating entries.

    /// <summary>Adds an item that can be owned once. It has the same ID as the record that describes the item.</summary>
    public static ItemDescription AddItem(PurchaseDescription catalog, int id, PurchaseType type, string name, params List<ServerTag> tags)
    {
        var item = new ItemDescription
        {
            _uniqueID = $"{id}",
            _name = name,
            _type = type,
            _consumableState = ConsumableState.BoughtOnce,
            _instantRewards = true,
            _serverTags = tags,
        };
        catalog._itemDescriptionsDico.Add(item.UniqueID, item);
        return item;
    }

    /// <summary>Adds a bundle that can be bought once.</summary>
    public static BundleDescription AddBundle(
        PurchaseDescription catalog,
        string id,
        string name,
        List<string> items,
        params List<ServerTag> tags
    )
    {
        var bundle = new BundleDescription
        {
            _uniqueID = id,
            _name = name,
            _items = items,
            _consumableState = ConsumableState.BoughtOnce,
            _instantRewards = true,
            _serverTags = tags,
        };
        catalog._bundleDescriptionsDico.Add(id, bundle);
        return bundle;
    }

    /// <summary>Adds an offer to the game's own store.</summary>
    public static StoreDescription AddOffer(
        PurchaseDescription catalog,
        string id,
        string name,
        Consumable currency,
        int price,
        List<string> items,
        params List<ServerTag> tags
    )
    {
        var offer = new StoreDescription
        {
            _uniqueID = id,
            _name = name,
            _type = PurchaseType.Store,
            _consumableState = ConsumableState.BoughtOnce,
            _instantRewards = true,
            _storePrices = new() { [currency] = price },
            _items = items,
            _serverTags = tags,
        };
        catalog._storeDescriptionsDico.Add(id, offer);
        return offer;
    }

    /// <summary>Adds a cheaper copy of an offer, which the store shows during a promotion.</summary>
    private static void AddDiscount(PurchaseDescription catalog, StoreDescription offer, int percentage = PromotionPercentage)
    {
        (Consumable currency, float price) = offer._storePrices.First();
        StoreDescription twin = AddOffer(
            catalog,
            $"{offer.UniqueID}.promo",
            offer.Name,
            currency,
            Discount(price, percentage),
            offer.Items,
            [.. offer.ServerTags, ServerTag.Discount]
        );
        twin._promotedIAP = offer.UniqueID;
        twin._consumableState = offer.ConsumableStateItem;
        twin._imagesPath = offer._imagesPath;
    }

    /// <summary>Returns the reduced price, rounded up but always below the old price.</summary>
    private static int Discount(float price, int percentage = PromotionPercentage) =>
        (int)MathF.Min(MathF.Ceiling(price * (100 - percentage) / 100f), price - 1f);

    private static int ToTickets(int points) => (int)Math.Ceiling(points / (double)TicketWorth);

    private static ServerTag LeagueTag(int league) => ServerTag.League0 + (byte)league;
}
