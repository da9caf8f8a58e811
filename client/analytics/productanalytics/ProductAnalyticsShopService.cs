/*
 * Reports what players see and buy in the shops, such as offers, real-money purchases, item
 * purchases and discounts. The methods with an event of their own collect its properties first and
 * send it last, so an exception on the way means that no event goes out. In-app purchases and
 * visits to the cash shop start from the properties that Describe returns. Purchase also marks its
 * parameters object with a transaction type, which IsPurchaseFinished reads to tell whether the
 * purchase is done.
 */
namespace Analytics;

public sealed class ProductAnalyticsShopService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IShopServiceAPI
{
    public void TargetingMessageEvent(PlayerData playerData, string targetingMessageType, bool goesToShop, bool decline, string storeItemId)
    {
        var properties = new EventProperties
        {
            ["iap_category"] = targetingMessageType,
            ["goes_to_shop"] = goesToShop,
            ["decline_offer"] = decline,
        };
        // The key is left out when the popup had no item, so the event doesn't carry an empty
        // item_id. The string must not be null.
        if (storeItemId.Length > 0)
            properties["item_id"] = storeItemId;
        Send(playerData, "ads_popup", properties);
    }

    public void InAppPurchaseCompleted(PlayerData playerData, AnalyticsStoreTransactionParameters parameters)
    {
        EventProperties properties = Describe(parameters);
        properties["item_id"] = parameters.MainProductID;
        properties["item_name"] = parameters.AdditionalProductName;
        // Gives each real currency a property of its own: an amount of 4.99 under the key EUR
        // becomes price_EUR = 4.99.
        foreach ((string currency, float amount) in parameters.ProductSpent.RealCurrencies)
            properties[$"price_{currency}"] = amount;
        // The keys have to match Consumable, including upper and lower case, because Enum.Parse
        // throws otherwise and the event below isn't sent.
        foreach ((string currency, int amount) in parameters.ProductReceived.VirtualCurrencies)
            AddRewards(properties, Enum.Parse<Consumable>(currency), amount);
        Send(playerData, "purchase_iap", properties);
    }

    public void CashShopOpened(PlayerData playerData, CashShopOpenedParameters parameters)
    {
        EventProperties properties = Describe(parameters);
        properties["has_purchased"] = parameters.UserHasPurchased;
        // ToArray copies the IDs, so later changes to the lists in the parameters don't reach this
        // event.
        properties["items"] = parameters.StoreItemsUID.ToArray();
        properties["clicked_items"] = parameters.ClickedStoreItemsUID.ToArray();
        Send(playerData, "open_iap_shop", properties);
    }

    /// <summary>Reports a purchase. Also stores the transaction type in the parameters.</summary>
    public void Purchase(PlayerData playerData, AnalyticsTransactionParameters parameters)
    {
        // Has to be set before the properties are built, since they read it twice.
        parameters.TransactionType = TransactionType.Purchase;
        var properties = new EventProperties
        {
            ["transactionType"] = parameters.TransactionType.Value,
            ["transactionName"] = parameters.TransactionType.Value,
        };
        // The same helper describes both sides of the trade, and the received flag tells it which
        // one it is adding.
        AddProduct(properties, parameters.ProductReceived, received: true);
        AddProduct(properties, parameters.ProductSpent, received: false);
        Send(playerData, "purchase_item", properties);
    }

    public void CancelPurchase(PlayerData playerData, AnalyticsTransactionParameters parameters) => CheckPluginInitialized();

    /// <summary>Returns whether a purchase is complete, so that there is nothing left to wait for.</summary>
    public bool IsPurchaseFinished(AnalyticsTransactionParameters parameters)
    {
        // One instant item is enough: a purchase of one instant item and one other counts as
        // finished, while a purchase without items doesn't.
        if (parameters.TransactionType == TransactionType.Purchase)
            return parameters.ProductReceived.Items.Exists(static item => item.InstantPurchase);
        return parameters.TransactionType == TransactionType.TerminatePurchase;
    }

    // These events have no name of their own. They only update the player's properties.
    public void EnterPerformanceShop(PlayerData playerData) => Refresh(playerData);

    public void ExitPerformanceShop(PlayerData playerData, AnalyticsExitPerformanceShopParameters parameters) => Refresh(playerData);

    public void DiscountDisplayed(PlayerData playerData, AnalyticsDiscountDisplayedParameters parameters) =>
        Send(
            playerData,
            "discountDisplayed",
            new EventProperties
            {
                ["discountedItemName"] = parameters.DiscountedItemName,
                ["discountedItemId"] = parameters.DiscountedItemId,
                ["discountDuration"] = parameters.DiscountDuration,
                ["virtual_currency"] = parameters.VirtualCurrency,
                ["virtual_amount"] = parameters.VirtualAmount,
            }
        );

    public void EnterCarEvent(PlayerData playerData, AnalyticsEnterCarEventParameters parameters) =>
        Send(
            playerData,
            "enterCarEvent",
            new EventProperties { ["carEventId"] = parameters.CarEventId, ["carEventContext"] = parameters.Phase }
        );

    /// <summary>
    /// Returns a new object on each call, so the callers can add their own keys to it.
    /// </summary>
    private static EventProperties Describe(IAnalyticsTransactionContextualParameters place) =>
        new() { ["purchase_context"] = place.StoreContext.Value, ["race_type"] = place.RaceType.Value };
}
