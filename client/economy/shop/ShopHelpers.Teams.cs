using Purchase;
using Store;

namespace Zorvik.Kivo.Shop;

// Finds the contents of a team's pack by their tags: the car, the drivers' helmets and currencies.
public static partial class ShopHelpers
{
    private static readonly ServerTag[] _teamCategories = [ServerTag.Car, ServerTag.Helmet, ServerTag.KivoTickets];

    /// <param name="item">An offer or a bundle.</param>
    /// <param name="filterType">`Default` for all items except currencies, `Bundle` for the innermost bundles, or a single type of items.</param>
    /// <returns>The contents by tag; null if there is no bundle.</returns>
    public static Dictionary<ServerTag, List<TaggedPurchasable>>? GetRecursiveTeamPackContent(
        TaggedPurchasable item,
        PurchaseType filterType,
        ref Dictionary<ServerTag, List<TaggedPurchasable>>? content
    )
    {
        if (item is not IContainer)
            return null;
        content ??= [];
        switch (item)
        {
            case StoreDescription offer:
                return offer.Items is [var first, ..] && PurchaseDesc?.GetBundle(first) is { } inner
                    ? GetRecursiveTeamPackContent(inner, filterType, ref content)
                    : null;
            case BundleDescription bundle:
                foreach (string id in bundle.Items.Where(static id => PurchaseDesc?.ContainsPurchasable(id) == true))
                    AddContent(PurchaseDesc!.GetTaggedPurchasable(id)!, filterType, content);
                return content;
            default:
                Logger.LogWarning(
                    nameof(ShopHelpers),
                    "GetRecursiveTeamPackContent shall be used with a Bundle or a Store Item, other IContainer items are not supported in this version"
                );
                return null;
        }
    }

    /// <summary>Adds the item under each of its tags.</summary>
    public static void SafeAddItemIntoDictionary(TaggedPurchasable itemToAdd, Dictionary<ServerTag, List<TaggedPurchasable>>? content)
    {
        if (content is null)
        {
            Logger.LogError(nameof(ShopHelpers), "SafeAddItemIntoDictionary must not be used with a null dictionary content !");
            return;
        }
        foreach (ServerTag tag in itemToAdd.ServerTags)
        {
            if (!content.TryGetValue(tag, out List<TaggedPurchasable>? same))
            {
                same = [];
                content.Add(tag, same);
            }
            same.Add(itemToAdd);
        }
    }

    public static bool IsTeamPackContentValid(
        IQuorStoreItem storeItem,
        PurchaseType filterType,
        out Dictionary<ServerTag, List<TaggedPurchasable>>? content
    )
    {
        content = null;
        var offer = storeItem.Purchasable as StoreDescription;
        if (offer is not null && GetRecursiveTeamPackContent(offer, filterType, ref content)?.ContainsKey(ServerTag.Team) == true)
            return true;
        Logger.LogWarning(
            nameof(ShopHelpers),
            $"There is no bundle in Team Pack {offer?.UniqueID} and this might be an error related to Server Tags."
        );
        return false;
    }

    public static List<TaggedPurchasable>? GetSimpleTeamPackContent(IQuorStoreItem storeItem, PurchaseType filterType) =>
        IsTeamPackContentValid(storeItem, filterType, out Dictionary<ServerTag, List<TaggedPurchasable>>? content)
            ? content![ServerTag.Team]
            : null;

    public static List<TaggedPurchasable>? GetItemsInTeamPack(IQuorStoreItem storeItem) =>
        GetSimpleTeamPackContent(storeItem, PurchaseType.Default);

    public static List<TaggedPurchasable>? GetBundlesInTeamPack(IQuorStoreItem storeItem) =>
        GetSimpleTeamPackContent(storeItem, PurchaseType.Bundle);

    /// <summary>Returns the pack's car, helmets and currencies by tag, as far as the filter includes them.</summary>
    public static Dictionary<ServerTag, TaggedPurchasable[]>? GetCategorizedTeamPackContent(
        IQuorStoreItem storeItem,
        PurchaseType filterType
    ) =>
        IsTeamPackContentValid(storeItem, filterType, out Dictionary<ServerTag, List<TaggedPurchasable>>? content)
            ? _teamCategories.Where(content!.ContainsKey).ToDictionary(static tag => tag, tag => content[tag].ToArray())
            : null;

    public static Dictionary<ServerTag, TaggedPurchasable[]>? GetCategorizedItemsInTeamPack(IQuorStoreItem storeItem) =>
        GetCategorizedTeamPackContent(storeItem, PurchaseType.Default);

    public static Dictionary<ServerTag, TaggedPurchasable[]>? GetCategorizedBundlesInTeamPack(IQuorStoreItem storeItem) =>
        GetCategorizedTeamPackContent(storeItem, PurchaseType.Bundle);

    /// <summary>
    /// Returns the helmets in a team's pack with their prices in research points. Players who already own a helmet get its price instead.
    /// </summary>
    public static Dictionary<string, int> GetHelmetPrices(PurchaseDescription catalog, StoreDescription pack)
    {
        IEnumerable<string> contents = pack.Items.SelectMany(id => catalog.GetBundle(id)?.Items ?? []);
        IEnumerable<BundleDescription> helmets = contents
            .Select(catalog.GetBundle)
            .OfType<BundleDescription>()
            .Where(static bundle => bundle.HasTag(ServerTag.Helmet));
        return helmets.ToDictionary(static helmet => helmet.Items[0], FindPrice);

        int FindPrice(BundleDescription helmet) => (int)catalog.GetPrice(helmet.UniqueID, Consumable.ResourcePoint, 0f, PurchaseArea.World);
    }

    public static string? GetCarItemIdInTeamPack(IQuorStoreItem storeItem) => FindCar(storeItem, PurchaseType.Default);

    public static string? GetCarBundleIdInTeamPack(IQuorStoreItem storeItem) => FindCar(storeItem, PurchaseType.Bundle);

    /// <summary>For developers: logs the contents of an offer by tag.</summary>
    public static void _TestGetRecursiveTeamPackContent(string storeItemId, PurchaseType filterType)
    {
        Dictionary<ServerTag, List<TaggedPurchasable>>? content = null;
        if (PurchaseDesc?.GetStore(storeItemId) is { } offer)
            GetRecursiveTeamPackContent(offer, filterType, ref content);
        foreach ((ServerTag tag, List<TaggedPurchasable> entries) in content ?? [])
        {
            Logger.Log(nameof(ShopHelpers), $">>> {tag}  *******************");
            for (int i = 0; i < entries.Count; i++)
                Logger.Log($"#{i + 1}: ", $"{entries[i].UniqueID} {entries[i].Name}");
        }
    }

    private static string? FindCar(IQuorStoreItem storeItem, PurchaseType filterType) =>
        IsTeamPackContentValid(storeItem, filterType, out Dictionary<ServerTag, List<TaggedPurchasable>>? content)
            ? content!.GetValueOrDefault(ServerTag.Car)?[0].UniqueID
            : null;

    private static void AddContent(TaggedPurchasable entry, PurchaseType filterType, Dictionary<ServerTag, List<TaggedPurchasable>> content)
    {
        switch (entry.Type)
        {
            case PurchaseType.Vehicle
            or PurchaseType.PerformancePart
            or PurchaseType.KivoSticker
            or PurchaseType.Livery
            or PurchaseType.OfficialHelmet:
                if (filterType == PurchaseType.Default || filterType == entry.Type)
                    SafeAddItemIntoDictionary(entry, content);
                break;
            case PurchaseType.Bundle:
                Dictionary<ServerTag, List<TaggedPurchasable>>? inner = null;
                if (GetRecursiveTeamPackContent(entry, filterType, ref inner) is { Count: 0 } && filterType == PurchaseType.Bundle)
                    SafeAddItemIntoDictionary(entry, content);
                else
                    GetRecursiveTeamPackContent(entry, filterType, ref content!);
                break;
            case PurchaseType.Consumable:
                if (filterType == PurchaseType.Consumable)
                    SafeAddItemIntoDictionary(entry, content);
                break;
            default:
                Logger.LogError(
                    nameof(ShopHelpers),
                    $"GetTeamPackContent failed with item ID {entry.UniqueID} because {entry.Type} is not implemented"
                );
                break;
        }
    }
}
