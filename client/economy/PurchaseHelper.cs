using Zorvik.Common.Player;

namespace Purchase;

/// <summary>
/// Answers what things cost and what players have bought. There is no shop yet, so nothing has a price and nobody has paid.
/// </summary>
public static class PurchaseHelper
{
    public static bool HasMadeRealPurchase(IPlayerProfile? profile) => GetLastRealPurchaseDate(profile) > DateTime.MinValue;

    /// <summary>The smallest date when there was none.</summary>
    public static DateTime GetLastRealPurchaseDate(IPlayerProfile? profile) => DateTime.MinValue;

    /// <summary>What one of it costs now.</summary>
    public static ConsumablesDictionary GetPrices(string purchasableId)
    {
        Logger.LogError(nameof(PurchaseHelper), "Cannot find a bundle or an item with this id : " + purchasableId);
        return [];
    }
}
