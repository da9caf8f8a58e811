/*
 * Lists the purchase, shop and currency events that an adapter may forward. Default bodies handle
 * those it leaves out, and all but one return nothing, so callers can't tell from the call whether
 * an event was supported.
 */
using Zorvik.Kivo.Analytics;

namespace Analytics;

/// <summary>Reports what players earn and buy.</summary>
public interface IShopServiceAPI : IAnalyticsServiceAPI
{
    /// <summary>
    /// The two flags stand side by side and have the same type, so swapping them compiles. Named
    /// arguments help at the call.
    /// </summary>
    void TargetingMessageEvent(PlayerData playerData, string targetingMessageType, bool goesToShop, bool decline, string storeItemId) =>
        ThrowNotImplemented();
    void InAppPurchaseCompleted(PlayerData playerData, AnalyticsStoreTransactionParameters parameters) => ThrowNotImplemented();
    void TryConfirmPurchase(PlayerData playerData, PurchaseData purchaseData) => ThrowNotImplemented();
    void Purchase(PlayerData playerData, AnalyticsTransactionParameters parameters) => ThrowNotImplemented();
    void CancelPurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) => ThrowNotImplemented();
    void TerminatePurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) => ThrowNotImplemented();

    /// <summary>
    /// The only query among the events. An adapter that doesn't implement it answers false,
    /// provided that ThrowNotImplemented returns, so false can mean either unfinished or
    /// unsupported.
    /// </summary>
    bool IsPurchaseFinished(AnalyticsTransactionParameters parameters)
    {
        ThrowNotImplemented();
        return false;
    }

    void CashShopOpened(PlayerData playerData, CashShopOpenedParameters parameters) => ThrowNotImplemented();
    void EnterPerformanceShop(PlayerData playerData) => ThrowNotImplemented();
    void ExitPerformanceShop(PlayerData playerData, AnalyticsExitPerformanceShopParameters parameters) => ThrowNotImplemented();
    void DiscountDisplayed(PlayerData playerData, AnalyticsDiscountDisplayedParameters parameters) => ThrowNotImplemented();
    void RewardsReceived(PlayerData playerData, AnalyticsTransactionParameters parameters) => ThrowNotImplemented();

    /// <param name="amount">Negative if it was spent.</param>
    void CurrencyChanged(PlayerData playerData, string source, Consumable currency, int amount) => ThrowNotImplemented();
    void EnterCarEvent(PlayerData playerData, AnalyticsEnterCarEventParameters parameters) => ThrowNotImplemented();
}
