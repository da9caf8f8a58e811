using Zorvik.Catalogs;

namespace Purchase;

/// <summary>A record of another catalog that players can buy. How it is sold stands in the purchase catalog, under its number.</summary>
/// <param name="usualState">Where nothing can be bought: before the catalogs are there, and outside a running game.</param>
/// <param name="givesAtOnce">The same.</param>
public abstract class PurchasedRecord(ConsumableState usualState = ConsumableState.PaidOnce, bool givesAtOnce = false) : StoredRecord, IPurchasable
{
    public abstract string GetItemId();
    public abstract string GetName();
    public abstract PurchaseType GetPurchasableType();

    public bool IsInstantRewards() => FindPurchases()?.IsInstantRewards(GetItemId()) ?? givesAtOnce;
    public ConsumableState GetConsumableState() => FindPurchases()?.GetConsumableState(GetItemId()) ?? usualState;
    public bool PlaceInInventory() => FindPurchases()?.PlaceInInventory(GetItemId()) ?? false;

    private protected PurchaseDescription? FindPurchases()
    {
        if (!GameLoop.IsRunning || DatabaseManager.TryGetInstance is not { } database) return null;
        if (database.GetCatalog<PurchaseCatalog>()?.GetDescription() is { } purchases) return purchases;
        Logger.LogError(GetType().Name, "Purchase catalog is null!");
        return null;
    }
}
