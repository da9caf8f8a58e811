using Zorvik.Kivo.Analytics;

namespace Analytics;

/// <summary>Tells of subscriptions that go on.</summary>
public sealed class AttributionShopService(AnalyticsManager analyticsManager) : IAttributionService(analyticsManager), IShopServiceAPI
{
    public void SubscriptionRenew()
    {
        if (Service.IsEnabled) Track(AttributionTokens.VIP_RENEWAL);
    }
}

/// <summary>Tells of what was paid in money. The game asks for none, so it makes no such service.</summary>
public sealed class KivoAttributionShopService(AnalyticsManager analyticsManager) : IAttributionService(analyticsManager), IKivoShopServiceAPI
{
    public void PurchaseConfirm(PlayerData playerData, PurchaseData purchaseData)
    {
        if (CheckPluginInitialized())
            Track(new AttributionEvent(AttributionTokens.PURCHASE_CONFIRM, purchaseData.ProductUID, purchaseData.Price, purchaseData.ISOCurrency));
        else if (!Service.IsStarted) Logger.LogError(GetType().Name, $"{Provider} service has not been initialized");
    }
}
