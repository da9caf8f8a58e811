using Purchase;
using Store;
using Vehicle;

namespace Zorvik.Kivo.Shop;

// What the store's offers hold. Offers are looked at in the store's order.
public static partial class ShopHelpers
{
    /// <summary>Offers with a car that the shop shows; one for each bundle with a car in it.</summary>
    public static List<IQuorStoreItem> GetCarStoreItems() => FindOffers(ContainsCar, isShown: true);

    /// <summary>All offers with a car, also those that the shop doesn't show.</summary>
    public static List<IQuorStoreItem> GetAllCarStoreItems() => FindOffers(ContainsCar, isShown: false);

    public static IQuorStoreItem? GetCarStoreItem(string carUID) =>
        GetCarStoreItems().Find(item => BundlesOf(item).Any(bundle => Contains(bundle, PurchaseType.Vehicle, carUID)));

    /// <summary>Each once.</summary>
    public static List<BundleDescription> GetCarBundles() =>
        [.. GetCarStoreItems().SelectMany(BundlesOf).Where(static bundle => Contains(bundle, PurchaseType.Vehicle)).Distinct()];

    /// <summary>Offers of a helmet and nothing else.</summary>
    public static List<IQuorStoreItem> GetHelmetsStoreItem(bool includeNotInCashShop) => FindOffers(static bundle => IsHelmet(bundle), isShown: !includeNotInCashShop);

    public static IQuorStoreItem? GetHelmetStoreItem(string helmetUID, bool includeNotInCashShop) => GetHelmetsStoreItem(includeNotInCashShop)
        .Find(item => BundlesOf(item).Any(bundle => IsHelmet(bundle, helmetUID)));

    public static ModelDescription? GetModelDescriptionFromStoreItem(IQuorStoreItem storeItem)
    {
        if (storeItem.Purchasable is not StoreDescription offer || RetrieveVehicleBundleFromStoreDesc(offer) is not { } bundle) return null;
        ModelDescription? model = DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.FindModelDescriptionByPurchasableBundleId(bundle.UniqueID);
        if (model is null) Logger.LogError("[ShopHelpers]", $"No model description found for vehicle bundle : {bundle.Name}");
        return model;
    }

    /// <summary>The first bundle of an offer that has a car in it. Nobody looks behind an id that is no bundle's.</summary>
    public static BundleDescription? RetrieveVehicleBundleFromStoreDesc(StoreDescription desc) => PurchaseDesc is not { } catalog ? null
        : desc.Items.Select(catalog.GetBundle).TakeWhile(static bundle => bundle is not null).FirstOrDefault(static bundle => PurchaseHelper.IsVehicleBundle(bundle!));

    public static BundleDescription? RetrieveHelmetBundleFromStoreDesc(StoreDescription desc) => desc.Items is [var first, ..] ? PurchaseDesc?.GetBundle(first) : null;

    public static List<BundleDescription> RetrieveHelmetBundlesFromStoreDesc(StoreDescription desc) =>
        [.. BundlesOf(desc).Where(static bundle => Contains(bundle, PurchaseType.OfficialHelmet))];

    /// <summary>The part that comes with the offer's car.</summary>
    public static ItemDescription? GetPerformancePartFromStoreDesc(StoreDescription desc) => RetrieveVehicleBundleFromStoreDesc(desc) is not { } car ? null
        : car.Items.Select(PurchaseDesc!.GetItem).FirstOrDefault(static item => item?.Type == PurchaseType.PerformancePart);

    /// <summary>What the offer holds first. Null without a catalog.</summary>
    public static string? GetBundleIdFromStoreDescId(string storeDescId) =>
        PurchaseDesc is not { } catalog ? null : catalog.GetStore(storeDescId) is { Items: [var first, ..] } ? first : "";

    private static IEnumerable<BundleDescription> BundlesOf(StoreDescription offer) => PurchaseDesc is not { } catalog ? [] : offer.Items.Select(catalog.GetBundle).OfType<BundleDescription>();
    private static IEnumerable<BundleDescription> BundlesOf(IQuorStoreItem item) => item.Purchasable is StoreDescription offer ? BundlesOf(offer) : [];

    /// <param name="uid">Null for any.</param>
    private static bool Contains(BundleDescription bundle, PurchaseType type, string? uid = null) =>
        bundle.Items.Exists(id => (uid is null || id == uid) && PurchaseDesc?.GetItem(id)?.Type == type);

    private static bool ContainsCar(BundleDescription bundle) => Contains(bundle, PurchaseType.Vehicle);
    private static bool IsHelmet(BundleDescription bundle, string? uid = null) => bundle.Items.Count == 1 && Contains(bundle, PurchaseType.OfficialHelmet, uid);

    private static List<IQuorStoreItem> FindOffers(Predicate<BundleDescription> isMeant, bool isShown) => QuorStoreManager.TryGetInstance is not { } store ? []
        : [.. from item in store.GetStoreItems()
              where item.ShowInCashShop || !isShown
              from bundle in BundlesOf(item)
              where isMeant(bundle)
              select item];
}
