using Zorvik.Catalogs;

namespace Purchase;

/// <summary>
/// Something that players can buy. Its record is in a separate catalog. The purchase catalog defines how it is sold, under the record's id.
/// </summary>
/// <param name="usualState">
/// Returned by <see cref="GetConsumableState"/> while there is no purchase catalog: before it's loaded, and outside a running game.
/// </param>
/// <param name="givesAtOnce">Returned by <see cref="IsInstantRewards"/> in the same cases.</param>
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
