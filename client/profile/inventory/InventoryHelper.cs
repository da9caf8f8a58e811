using System.Globalization;
using Purchase;
using Vehicle;
using Zorvik.Common.Player;

namespace Zorvik.Kivo.Player;

/// <summary>Checks what a player owns and has paid.</summary>
public static class InventoryHelper
{
    /// <param name="purchaseType">The default matches any item with this ID.</param>
    /// <param name="forcedProfile">Null for the player on this device.</param>
    public static bool IsAlreadyPossessed(
        string itemUid,
        PurchaseType purchaseType = PurchaseType.Default,
        IPlayerProfile? forcedProfile = null
    )
    {
        if (FindInventory(forcedProfile) is { } inventory)
            return purchaseType == PurchaseType.Default ? inventory.IsItemOwned(itemUid) : inventory.IsItemOwned(itemUid, purchaseType);
        Logger.LogError(nameof(InventoryHelper), "Unable to call IsAlreadyPossessed : KivoPlayerProfile or KivoInventoryProfile is null !");
        return false;
    }

    /// <summary>Returns whether the player owns what a purchase contains. Items that can be bought repeatedly never count as owned.</summary>
    public static bool IsAlreadyPossessed(QuorPurchaseContext context) =>
        context.Purchasable is { } thing
        && thing.GetConsumableState() is not (ConsumableState.Consumable or ConsumableState.Subscription)
        && IsAlreadyPossessed(thing.GetItemId());

    public static int GetRealPurchasesCount(IPlayerProfile? playerProfile) =>
        FindInventoryOrWarn(playerProfile)?.GetRealPurchasesCount() ?? 0;

    /// <summary>Returns how much the player has paid with real money, in US dollars.</summary>
    public static float GetTotalRealCurrencySpent(IPlayerProfile? playerProfile) =>
        FindInventoryOrWarn(playerProfile)?.GetTotalRealCurrencySpent() ?? 0f;

    /// <summary>Returns the models of the cars that the player owns.</summary>
    public static List<int> GetPlayerCarModelDescriptionUids()
    {
        var models = new List<int>();
        foreach (Description car in DatabaseManager.TryGetInstance?.GetCatalog<Catalog>()?.Descriptions ?? [])
        {
            if (!IsAlreadyPossessed(car.UniqueID.ToString(CultureInfo.InvariantCulture), PurchaseType.Vehicle))
                continue;
            if (car.ModelDescriptions.FirstOrDefault() is { } model)
                models.Add(model.UniqueID);
            else
                Logger.LogError(nameof(InventoryHelper), $"No Car Model Description attached to the Catalog Data UID {car.UniqueID}");
        }
        return models;
    }

    private static KivoInventoryProfile? FindInventory(IPlayerProfile? profile) =>
        ((profile ?? GameManager.TryGetInstance?.PlayerProfile) as KivoPlayerProfile)?.KivoInventoryProfile;

    private static KivoInventoryProfile? FindInventoryOrWarn(IPlayerProfile? profile)
    {
        if (profile is KivoPlayerProfile player)
            return player.KivoInventoryProfile;
        Logger.LogWarning(nameof(InventoryHelper), "KivoPlayerProfile or KivoInventoryProfile is null !");
        return null;
    }
}
