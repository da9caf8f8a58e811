using Database;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Network;

namespace Purchase;

/// <summary>The kind of customer that a player is.</summary>
public enum PayementType
{
    NonPayer = 0,

    /// <summary>Has bought an offer of the store.</summary>
    Payer = 1,
}

/// <summary>Buys items, and returns their prices and whether the player owns them.</summary>
public static partial class PurchaseHelper
{
    public static bool HasMadeRealPurchase(IPlayerProfile? profile) =>
        profile is not null && InventoryHelper.GetRealPurchasesCount(profile) > 0;

    public static PayementType GetPlayerPayementType(IPlayerProfile? profile) =>
        HasMadeRealPurchase(profile) ? PayementType.Payer : PayementType.NonPayer;

    /// <summary>Returns the date of the player's last purchase of a store offer; <see cref="DateTime.MinValue"/> if there is none.</summary>
    public static DateTime GetLastRealPurchaseDate(IPlayerProfile? profile) =>
        (profile as KivoPlayerProfile)?.ShopProfile.LatestIAPPurchaseDate ?? DateTime.MinValue;

    /// <summary>Returns an item's price in each currency. For an offer or an unknown ID, the price in tickets is infinite.</summary>
    public static IReadOnlyDictionary<Consumable, float> GetPrices(string purchasableId)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is { } catalog)
        {
            return catalog.GetPrices(purchasableId, input: 0f, PurchaseArea.World) ?? new Dictionary<Consumable, float>();
        }
        Logger.LogError(nameof(PurchaseHelper), "Purchase catalog is null!");
        return new Dictionary<Consumable, float>();
    }

    /// <summary>Returns whether the bundle contains a car.</summary>
    public static bool IsVehicleBundle(BundleDescription bundle) =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is { } catalog
        && bundle.Items.Exists(id => catalog.GetItem(id) is { Type: PurchaseType.Vehicle });

    /// <summary>Returns whether the player owns all items of this type in the cash shop. Team packs and discounted offers don't count.</summary>
    public static bool DoPlayerOwnAllItems(PurchaseType purchaseType) =>
        FindSold(purchaseType).All(static sold => IsOwned(sold.Offer, sold.Item));

    /// <summary>
    /// Returns whether a purchase is free because it contains the only car that the player lacks, and they have a pass whose car they haven't chosen
    /// yet. The services apply the same rule to everything that contains a car and no other item, except parts.
    /// </summary>
    internal static bool IsLastCarOfPass(IPurchasable thing)
    {
        if (
            KivoPlayerProfile.Current?.SeasonPassesData.Values.Any(static pass => pass is SeasonPassData { IsCarChosen: false }) != true
            || DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog
        )
            return false;
        List<string> content = thing is StoreDescription offer ? offer.Items : [thing.GetItemId()];
        return Open(catalog, content).Where(static item => item?.Type != PurchaseType.PerformancePart).ToArray()
                is [{ Type: PurchaseType.Vehicle } car]
            && FindSold(PurchaseType.Vehicle).All(sold => sold.Item == car || IsOwned(sold.Offer, sold.Item));
    }

    public static bool DoPlayerOwnAnyItems(PurchaseType purchaseType) =>
        FindSold(purchaseType).Any(static sold => IsOwned(sold.Offer, sold.Item));

    /// <summary>For support: returns which cars in the shop the player owns. The keys are the short codes of the offers.</summary>
    public static Dictionary<string, object> GetOfficialCarsOwned()
    {
        const int cars = 8;
        var owned = new Dictionary<string, object>(cars);
        foreach ((StoreDescription offer, ItemDescription car) in FindSold(PurchaseType.Vehicle))
        {
            if (owned.TryAdd(offer.ShortCode, IsOwned(offer, car) ? "yes" : "no"))
                Logger.Log(offer.ShortCode, owned[offer.ShortCode]);
        }
        return owned;
    }

    /// <summary>Puts on a new helmet immediately, and shows it to other players.</summary>
    public static void WearHelmet(int helmet)
    {
        if (KivoPlayerProfile.Current is { } player)
            player.Helmet = helmet;
        UpdatePlayerDetails();
    }

    /// <summary>Updates the player's name and appearance for other players.</summary>
    public static void UpdatePlayerDetails()
    {
        if (KivoPlayerProfile.Current is not { } player)
        {
            Logger.LogError(nameof(PurchaseHelper), "UpdatePlayerEquipedHelmet cannot process without KivoPlayerProfile");
            return;
        }
        GSManager.Instance.AddRequest(
            new GSChangePlayerDetailsRequest(
                player,
                player.Nickname.ToUpperInvariant(),
                player.ShortName.ToUpperInvariant(),
                player.Number,
                player.Helmet,
                player.FlagCountryCode.ToUpperInvariant(),
                player.GamerTagBannerUID,
                player.GamerTagBadgeUID,
                callback: null
            )
        );
    }

    public static bool IsPriceContainOtherNonNullConsumable(ConsumablesDictionary prices, Consumable consumable) =>
        prices.Any(price => price.Key != consumable && price.Value > 0f);

    /// <summary>Returns the items of a type that the cash shop sells, with the offers that contain them.</summary>
    private static IEnumerable<(StoreDescription Offer, ItemDescription Item)> FindSold(PurchaseType type) =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is not { } catalog
            ? []
            : from offer in catalog.StoreDescriptions
            where offer.ShowInCashShop && !offer.HasTag(ServerTag.Team) && !offer.IsPromo
            from item in Open(catalog, offer.Items)
            where item?.Type == type
            select (offer, item);

    /// <summary>Returns items, and those in bundles. Bundles in other bundles are null.</summary>
    private static IEnumerable<ItemDescription?> Open(PurchaseDescription catalog, List<string> ids) =>
        ids.SelectMany(id => catalog.GetBundle(id)?.Items ?? [id]).Select(catalog.GetItem);

    /// <summary>Returns whether the player owns the offer, or only the item, for example as a gift.</summary>
    private static bool IsOwned(StoreDescription offer, ItemDescription item) =>
        InventoryHelper.IsAlreadyPossessed(offer.UniqueID) || InventoryHelper.IsAlreadyPossessed(item.UniqueID, item.Type);
}
