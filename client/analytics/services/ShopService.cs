/*
 * Sends shop, purchase and currency events to the four adapters that Initialize adds. Earning and
 * spending share the adapter method CurrencyChanged and differ only in the sign: earning 50
 * arrives as 50, spending 50 as -50. Callers therefore pass a positive amount to both.
 * SubscriptionRenewed is the exception to the path through Report, because it addresses the
 * attribution adapter alone.
 */
namespace Analytics;

/// <summary>Reports what players earn, spend and buy.</summary>
public sealed class ShopService(AnalyticsManager analyticsManager) : IAnalyticsService<IShopServiceAPI>(analyticsManager)
{
    public override void Initialize() =>
        AddAdapters(
            new ProductAnalyticsShopService(AnalyticsManager),
            new SocialNetworkShopService(AnalyticsManager),
            new AttributionShopService(AnalyticsManager),
            new AppAnalyticsShopService(AnalyticsManager)
        );

    /// <param name="source">What the player received the currency for, such as an achievement.</param>
    public void CurrencyEarned(PlayerData playerData, string source, Consumable currency, int amount) =>
        Report(playerData, api => api.CurrencyChanged(playerData, source, currency, amount));

    /// <param name="amount">The amount spent. External services receive it as a negative number.</param>
    public void SpentCredits(PlayerData playerData, string source, Consumable currency, int amount) =>
        Report(playerData, api => api.CurrencyChanged(playerData, source, currency, -amount));

    /// <summary>
    /// Reaches the adapters as InAppPurchaseCompleted, with a different parameter type from the
    /// purchases below.
    /// </summary>
    public void StorePurchase(PlayerData playerData, AnalyticsStoreTransactionParameters parameters) =>
        Report(playerData, api => api.InAppPurchaseCompleted(playerData, parameters));

    /// <summary>
    /// Purchase, CancelPurchase and TerminatePurchase take the same parameter type, so calling the
    /// wrong one compiles and reports the wrong event.
    /// </summary>
    public void Purchase(PlayerData playerData, AnalyticsTransactionParameters parameters) =>
        Report(playerData, api => api.Purchase(playerData, parameters));

    public void CancelPurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) =>
        Report(playerData, api => api.CancelPurchase(playerData, parameters));

    public void TerminatePurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) =>
        Report(playerData, api => api.TerminatePurchase(playerData, parameters));

    public void CashShopOpened(PlayerData playerData, CashShopOpenedParameters parameters) =>
        Report(playerData, api => api.CashShopOpened(playerData, parameters));

    /// <summary>
    /// Carries only the player. The length of the visit is known on leaving and travels with
    /// ExitPerformanceShop.
    /// </summary>
    public void EnterPerformanceShop(PlayerData playerData) => Report(playerData, api => api.EnterPerformanceShop(playerData));

    /// <summary>
    /// The text reads parameters before Report starts, so parameters must not be null. A time of 42
    /// gives "ExitPerformanceShop: / Time=42".
    /// </summary>
    public void ExitPerformanceShop(PlayerData playerData, AnalyticsExitPerformanceShopParameters parameters) =>
        Report(
            playerData,
            api => api.ExitPerformanceShop(playerData, parameters),
            $"{nameof(ExitPerformanceShop)}: / Time={parameters.TimeInPerformanceShopInSeconds}"
        );

    public void DiscountDisplayed(PlayerData playerData, AnalyticsDiscountDisplayedParameters parameters) =>
        Report(playerData, api => api.DiscountDisplayed(playerData, parameters));

    public void EnterCarEvent(PlayerData playerData, AnalyticsEnterCarEventParameters parameters) =>
        Report(playerData, api => api.EnterCarEvent(playerData, parameters));

    /// <summary>Called when the player has accepted or declined a message.</summary>
    public void TargetingMessageEvent(
        PlayerData playerData,
        string targetingMessageType,
        bool goesToShop,
        bool decline,
        string storeItemId
    ) => Report(playerData, api => api.TargetingMessageEvent(playerData, targetingMessageType, goesToShop, decline, storeItemId));

    /// <summary>Called when the player's subscription was renewed.</summary>
    public void SubscriptionRenewed(PlayerData playerData)
    {
        // The next call goes straight to one adapter and not through Report, so the player's
        // choice has to be checked here.
        if (!AnalyticsManager.AreAnalyticsEnabled(playerData))
            return;
        (GetSpecificAPI(AnalyticsAPI.Attribution) as AttributionShopService)?.SubscriptionRenew();
        // Also runs if the attribution adapter is absent or of another type: the cast then gives
        // null, and only the adapter call is skipped.
        FireEvent_dbg(nameof(SubscriptionRenewed));
    }
}
