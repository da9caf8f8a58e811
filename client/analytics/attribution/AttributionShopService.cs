/*
 * Passes renewals and purchases to the attribution service through Track in the base class. A
 * renewal is a bare token, while a purchase also carries its product id, price and currency.
 */
using Zorvik.Kivo.Analytics;

namespace Analytics;

/// <summary>Reports renewed subscriptions.</summary>
public sealed class AttributionShopService(AnalyticsManager analyticsManager) : IAttributionService(analyticsManager), IShopServiceAPI
{
    public void SubscriptionRenew()
    {
        // Checks IsEnabled directly, so an unavailable service is skipped without a log entry.
        if (Service.IsEnabled)
            Track(AttributionTokens.VIP_RENEWAL);
    }
}

/// <summary>Reports payments with real money. The game has none, so it creates no such service.</summary>
public sealed class KivoAttributionShopService(AnalyticsManager analyticsManager)
    : IAttributionService(analyticsManager),
        IKivoShopServiceAPI
{
    public void PurchaseConfirm(PlayerData playerData, PurchaseData purchaseData)
    {
        if (CheckPluginInitialized())
        {
            Track(
                new AttributionEvent(
                    AttributionTokens.PURCHASE_CONFIRM,
                    purchaseData.ProductUID,
                    purchaseData.Price,
                    purchaseData.ISOCurrency
                )
            );
        }
        else if (!Service.IsStarted)
        {
            // Reached when the service was not started, after CheckPluginInitialized has logged
            // its warning. A service that was started but is unavailable drops the purchase
            // without this error.
            Logger.LogError(GetType().Name, $"{Provider} service has not been initialized");
        }
    }
}
