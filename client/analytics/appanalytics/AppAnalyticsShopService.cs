/*
 * Turns the game's shop callbacks into app analytics events. Each method picks an event name,
 * gathers its values through Describe, which translates the service's own words into property
 * names, and passes both to Send in the base class. Send drops the event when the service is
 * missing or not ready, so the methods here build their data without checking first.
 */
using Zorvik.Kivo.Analytics;
using Word = Analytics.AppAnalyticsName;

namespace Analytics;

public sealed class AppAnalyticsShopService(AnalyticsManager analyticsManager)
    : IAppAnalyticsService(analyticsManager),
        IShopServiceAPI,
        IKivoShopServiceAPI
{
    private const string ReferenceCurrency = "USD";

    /// <summary>
    /// A gain and a loss share this callback, and the sign of the amount tells them apart: 50 is
    /// sent as EarnVirtualCurrency with Value 50, and -50 as SpendVirtualCurrency with Value -50.
    /// Zero is logged but sends no event.
    /// </summary>
    public void CurrencyChanged(PlayerData playerData, string source, Consumable currency, int amount)
    {
        LogInfo(nameof(CurrencyChanged), $"Source: {source}, Value:{amount} {currency}");
        if (amount != 0)
        {
            Send(
                amount > 0 ? Word.EarnVirtualCurrency : Word.SpendVirtualCurrency,
                Describe((Word.Source, source), (Word.VirtualCurrencyName, $"{currency}"), (Word.Value, (long)amount))
            );
        }
    }

    /// <summary>Only writes to the log.</summary>
    public void RewardsReceived(PlayerData playerData, AnalyticsTransactionParameters parameters) =>
        LogInfo(nameof(RewardsReceived), $"Provider: {parameters.ProviderType.Value}");

    /// <summary>
    /// Same event as TryConfirmPurchase, so calling both for one purchase reports it twice.
    /// </summary>
    public void PurchaseConfirm(PlayerData playerData, PurchaseData purchaseData) => TryConfirmPurchase(playerData, purchaseData);

    public void TryConfirmPurchase(PlayerData playerData, PurchaseData purchaseData)
    {
        // The currency type decides both the event and its first property: real money gives
        // Purchase with an ISO code, anything else gives SpendVirtualCurrency with the currency
        // type's name.
        bool isMoney = purchaseData.CurrencyType == CurrencyType.RealMoney;
        Send(
            isMoney ? Word.Purchase : Word.SpendVirtualCurrency,
            Describe(
                isMoney ? (Word.Currency, purchaseData.ISOCurrency) : (Word.VirtualCurrencyName, $"{purchaseData.CurrencyType}"),
                (Word.Value, purchaseData.Price),
                (Word.ItemName, purchaseData.ProductName),
                (Word.ItemId, purchaseData.ProductUID)
            )
        );
    }

    /// <summary>Reports a payment with real money. The price is in US dollars if that price is known.</summary>
    public void InAppPurchaseCompleted(PlayerData playerData, AnalyticsStoreTransactionParameters parameters)
    {
        LogInfo(nameof(InAppPurchaseCompleted), parameters.MainProductID);
        EventProperties properties = Describe(
            (Word.ItemId, parameters.MainProductID),
            (Word.ItemName, parameters.AdditionalProductName),
            (Word.Source, parameters.ProviderType.Value)
        );
        properties[AppAnalyticsParameters.RaceType] = parameters.RaceType.Value;
        properties[AppAnalyticsParameters.PurchaseContext] = parameters.StoreContext.Value;
        // The event has room for one virtual currency, so just the first entry is reported. A null
        // or empty collection leaves both properties out.
        if (parameters.ProductReceived.VirtualCurrencies is { Count: > 0 } received)
        {
            properties[NameOf(Word.VirtualCurrencyName)] = received.First().Key;
            properties[NameOf(Word.Value)] = (long)received.First().Value;
        }
        if (parameters.ProductSpent.RealCurrencies is { Count: > 0 } spent)
        {
            // Without a dollar price, the first entry is taken, and its code is sent along so that
            // the price stays readable: EUR 4.99 alone is sent as EUR and 4.99.
            string currency = spent.ContainsKey(ReferenceCurrency) ? ReferenceCurrency : spent.First().Key;
            properties[NameOf(Word.Currency)] = currency;
            properties[NameOf(Word.Price)] = spent[currency];
        }
        Send(Word.Purchase, properties);
    }

    /// <summary>
    /// Assigning through the indexer lets a repeated name overwrite the earlier value, where Add
    /// would throw. That matters without a service, when NameOf gives the same fallback for each
    /// word.
    /// </summary>
    private EventProperties Describe(params ReadOnlySpan<(Word Word, object Value)> values)
    {
        var properties = new EventProperties();
        foreach ((Word word, object value) in values)
            properties[NameOf(word)] = value;
        return properties;
    }
}
