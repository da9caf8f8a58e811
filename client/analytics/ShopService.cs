using Zorvik.GameManagement;

namespace Analytics;

/// <summary>Counts what players earn and spend.</summary>
public abstract class ShopService
{
    /// <param name="source">What it was paid for.</param>
    public abstract void CurrencyEarned(PlayerData player, string source, Consumable currency, int amount);

    /// <param name="amount">How much was spent.</param>
    public abstract void SpentCredits(PlayerData player, string source, Consumable currency, int amount);
}

/// <summary>Tells of money, if anybody counts it.</summary>
public static class PurchaseAnalyticsHelper
{
    public static ShopService? TryGetShopService() => AnalyticsManager.TryGetInstance?.GetService<ShopService>();

    /// <param name="amount">What was spent is below 0.</param>
    public static void SendCurrencyEarnedAnalytics(string source, Consumable currency, int amount)
    {
        if (TryGetShopService() is not { } service) return;
        PlayerData player = IPlayerProfileGameContext.GetAnalyticsPlayerData();
        if (amount > 0) service.CurrencyEarned(player, source, currency, amount);
        else service.SpentCredits(player, source, currency, -amount);
    }
}
