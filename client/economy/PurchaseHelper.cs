using Database;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;

namespace Purchase;

/// <summary>How a purchase ended for the player.</summary>
public enum PurchaseResult
{
    Success = 0,
    Fail = 1,

    /// <summary>He didn't want to, or couldn't pay.</summary>
    Cancel = 2,
}

/// <summary>Answers what things cost and what players have bought.</summary>
public static partial class PurchaseHelper
{
    public static bool HasMadeRealPurchase(IPlayerProfile? profile) => profile is not null && InventoryHelper.GetRealPurchasesCount(profile) > 0;

    /// <summary>The smallest date when there was none. The backend doesn't tell it yet.</summary>
    public static DateTime GetLastRealPurchaseDate(IPlayerProfile? profile) => DateTime.MinValue;

    /// <summary>What one of it costs now. What the game's own currencies can't buy is beyond all price.</summary>
    public static IReadOnlyDictionary<Consumable, float> GetPrices(string purchasableId)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is { } catalog)
        {
            return catalog.GetPrices(purchasableId, input: 0f, PurchaseArea.World) ?? new Dictionary<Consumable, float>();
        }
        Logger.LogError(nameof(PurchaseHelper), "Purchase catalog is null!");
        return new Dictionary<Consumable, float>();
    }

    /// <summary>Whether a car is among what the bundle holds.</summary>
    public static bool IsVehicleBundle(BundleDescription bundle) =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is { } catalog
        && bundle.Items.Exists(id => catalog.GetItem(id) is { Type: PurchaseType.Vehicle });

    /// <summary>Whether there is nothing of this kind left to buy.</summary>
    public static bool DoPlayerOwnAllItems(PurchaseType purchaseType) =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is { } catalog && catalog.StoreDescriptions
            .Where(offer => offer.Items.Exists(id => Holds(catalog, id, purchaseType))).All(static offer => InventoryHelper.IsAlreadyPossessed(offer.UniqueID));

    private static bool Holds(PurchaseDescription catalog, string id, PurchaseType type) =>
        catalog.GetItem(id)?.Type == type || catalog.GetBundle(id)?.Items.Exists(item => catalog.GetItem(item)?.Type == type) == true;
}
