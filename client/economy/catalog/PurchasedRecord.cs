using Zorvik.Catalogs;

namespace Purchase;

/// <summary>Something that players can buy, with a record in its own catalog. The purchase catalog defines how it is sold.</summary>
/// <param name="usualState">The result of <see cref="GetConsumableState"/> while the purchase catalog isn't loaded.</param>
/// <param name="givesAtOnce">The result of <see cref="IsInstantRewards"/> while the purchase catalog isn't loaded.</param>
public abstract class PurchasedRecord(ConsumableState usualState = ConsumableState.PaidOnce, bool givesAtOnce = false)
    : StoredRecord,
        IPurchasable
{
    public abstract string GetItemId();
    public abstract string GetName();
    public abstract PurchaseType GetPurchasableType();

    public bool IsInstantRewards() => FindPurchases()?.IsInstantRewards(GetItemId()) ?? givesAtOnce;

    public ConsumableState GetConsumableState() => FindPurchases()?.GetConsumableState(GetItemId()) ?? usualState;

    public bool PlaceInInventory() => FindPurchases()?.PlaceInInventory(GetItemId()) ?? false;

    private protected PurchaseDescription? FindPurchases()
    {
        if (!GameLoop.IsRunning || DatabaseManager.TryGetInstance is not { } database)
            return null;
        if (database.GetCatalog<PurchaseCatalog>()?.GetDescription() is { } purchases)
            return purchases;
        Logger.LogError(GetType().Name, "Purchase catalog is null!");
        return null;
    }
}
