using Purchase;
using Store;
using Vehicle;

namespace Zorvik.Kivo.Shop;

// Searches the contents of the store's offers, in the order of the store.
public static partial class ShopHelpers
{
    /// <summary>Returns the displayed offers with a car. An offer is listed once for each of its bundles with a car.</summary>
    public static List<IQuorStoreItem> GetCarStoreItems() => FindOffers(ContainsCar, isShown: true);

    /// <summary>Returns all offers with a car, including those that the shop doesn't display.</summary>
    public static List<IQuorStoreItem> GetAllCarStoreItems() => FindOffers(ContainsCar, isShown: false);

    public static IQuorStoreItem? GetCarStoreItem(string carUID) =>
        GetCarStoreItems().Find(item => GetBundles(item).Any(bundle => Contains(bundle, PurchaseType.Vehicle, carUID)));

    /// <summary>Returns the bundles with a car that the shop displays, each once.</summary>
    public static List<BundleDescription> GetCarBundles() =>
        [.. GetCarStoreItems().SelectMany(GetBundles).Where(static bundle => Contains(bundle, PurchaseType.Vehicle)).Distinct()];

    /// <summary>Returns the offers with a bundle that contains only a helmet.</summary>
    public static List<IQuorStoreItem> GetHelmetsStoreItem(bool includeNotInCashShop) =>
        FindOffers(static bundle => IsHelmet(bundle), isShown: !includeNotInCashShop);

    public static IQuorStoreItem? GetHelmetStoreItem(string helmetUID, bool includeNotInCashShop) =>
        GetHelmetsStoreItem(includeNotInCashShop).Find(item => GetBundles(item).Any(bundle => IsHelmet(bundle, helmetUID)));

    public static ModelDescription? GetModelDescriptionFromStoreItem(IQuorStoreItem storeItem)
    {
        if (storeItem.Purchasable is not StoreDescription offer || RetrieveVehicleBundleFromStoreDesc(offer) is not { } bundle)
            return null;
        ModelDescription? model = DatabaseManager
            .TryGetInstance?.GetCatalog<Catalog>()
            ?.FindModelDescriptionByPurchasableBundleId(bundle.UniqueID);
        if (model is null)
            Logger.LogError("[ShopHelpers]", $"No model description found for vehicle bundle : {bundle.Name}");
        return model;
    }

    /// <summary>Returns the offer's first bundle with a car.</summary>
    public static BundleDescription? RetrieveVehicleBundleFromStoreDesc(StoreDescription desc) =>
        PurchaseDesc is not { } catalog
            ? null
            : desc
                .Items.Select(catalog.GetBundle)
                .TakeWhile(static bundle => bundle is not null)
                .FirstOrDefault(static bundle => PurchaseHelper.IsVehicleBundle(bundle!));

    public static BundleDescription? RetrieveHelmetBundleFromStoreDesc(StoreDescription desc) =>
        desc.Items is [var first, ..] ? PurchaseDesc?.GetBundle(first) : null;

    public static List<BundleDescription> RetrieveHelmetBundlesFromStoreDesc(StoreDescription desc) =>
        [.. GetBundles(desc).Where(static bundle => Contains(bundle, PurchaseType.OfficialHelmet))];

    /// <summary>Returns the part that is included with the offer's car.</summary>
    public static ItemDescription? GetPerformancePartFromStoreDesc(StoreDescription desc) =>
        RetrieveVehicleBundleFromStoreDesc(desc) is not { } car
            ? null
            : car.Items.Select(PurchaseDesc!.GetItem).FirstOrDefault(static item => item?.Type == PurchaseType.PerformancePart);

    /// <summary>Returns the ID of the first bundle or item in the offer; empty if there is none, null without a catalog.</summary>
    public static string? GetBundleIdFromStoreDescId(string storeDescId) =>
        PurchaseDesc is not { } catalog ? null
        : catalog.GetStore(storeDescId) is { Items: [var first, ..] } ? first
        : "";

    private static IEnumerable<BundleDescription> GetBundles(StoreDescription offer) =>
        PurchaseDesc is not { } catalog ? [] : offer.Items.Select(catalog.GetBundle).OfType<BundleDescription>();

    private static IEnumerable<BundleDescription> GetBundles(IQuorStoreItem item) =>
        item.Purchasable is StoreDescription offer ? GetBundles(offer) : [];

    /// <param name="uid">Null for any item.</param>
    private static bool Contains(BundleDescription bundle, PurchaseType type, string? uid = null) =>
        bundle.Items.Exists(id => (uid is null || id == uid) && PurchaseDesc?.GetItem(id)?.Type == type);

    private static bool ContainsCar(BundleDescription bundle) => Contains(bundle, PurchaseType.Vehicle);

    private static bool IsHelmet(BundleDescription bundle, string? uid = null) =>
        bundle.Items.Count == 1 && Contains(bundle, PurchaseType.OfficialHelmet, uid);

    private static List<IQuorStoreItem> FindOffers(Predicate<BundleDescription> isMeant, bool isShown)
    {
        if (QuorStoreManager.TryGetInstance is not { } store)
            return [];
        return
        [
            .. from item in store.GetStoreItems()
            where item.ShowInCashShop || !isShown
            from bundle in GetBundles(item)
            where isMeant(bundle)
            select item,
        ];
    }
}
