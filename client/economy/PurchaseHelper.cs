using Database;
using Zorvik.Common.Player;

namespace Purchase;

/// <summary>Answers what things cost and what players have bought. Nothing is sold for money yet, so nobody has paid.</summary>
public static class PurchaseHelper
{
    public static bool HasMadeRealPurchase(IPlayerProfile? profile) => GetLastRealPurchaseDate(profile) > DateTime.MinValue;

    /// <summary>The smallest date when there was none.</summary>
    public static DateTime GetLastRealPurchaseDate(IPlayerProfile? profile) => DateTime.MinValue;

    /// <summary>What one of it costs now. What the game's own currencies can't buy is beyond all price.</summary>
    public static IReadOnlyDictionary<Consumable, float> GetPrices(string purchasableId)
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description is { } catalog)
        {
            return (catalog.GetPurchasable(purchasableId) as ItemDescription)?.Prices
                ?? new Dictionary<Consumable, float> { [Consumable.KivoTicket] = float.PositiveInfinity };
        }
        Logger.LogError(nameof(PurchaseHelper), "Purchase catalog is null!");
        return new Dictionary<Consumable, float>();
    }
}
