using Zorvik.Kivo.Analytics;

namespace Analytics;

/// <summary>What players earn and buy.</summary>
public interface IShopServiceAPI : IAnalyticsServiceAPI
{
    void TargetingMessageEvent(PlayerData playerData, string targetingMessageType, bool goesToShop, bool decline, string storeItemId) => Refuse();
    void InAppPurchaseCompleted(PlayerData playerData, AnalyticsStoreTransactionParameters parameters) => Refuse();
    void TryConfirmPurchase(PlayerData playerData, PurchaseData purchaseData) => Refuse();
    void Purchase(PlayerData playerData, AnalyticsTransactionParameters parameters) => Refuse();
    void CancelPurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) => Refuse();
    void TerminatePurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) => Refuse();

    bool IsPurchaseFinished(AnalyticsTransactionParameters parameters)
    {
        Refuse();
        return false;
    }

    void CashShopOpened(PlayerData playerData, CashShopOpenedParameters parameters) => Refuse();
    void EnterPerformanceShop(PlayerData playerData) => Refuse();
    void ExitPerformanceShop(PlayerData playerData, AnalyticsExitPerformanceShopParameters parameters) => Refuse();
    void DiscountDisplayed(PlayerData playerData, AnalyticsDiscountDisplayedParameters parameters) => Refuse();
    void RewardsReceived(PlayerData playerData, AnalyticsTransactionParameters parameters) => Refuse();

    /// <param name="amount">What was spent is below 0.</param>
    void CurrencyChanged(PlayerData playerData, string source, Consumable currency, int amount) => Refuse();
    void EnterCarEvent(PlayerData playerData, AnalyticsEnterCarEventParameters parameters) => Refuse();
}
