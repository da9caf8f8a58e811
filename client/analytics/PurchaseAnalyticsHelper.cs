/*
 * Turns purchases, refunds and currency changes into records for the ShopService. The Send methods
 * first ask TryGetShopService and send nothing if it returns null, which is where tracking
 * permission is enforced. Those for transactions then fill a record, with what the player got
 * under ProductReceived and what was paid under ProductSpent, and pass it on with the current
 * player data. Virtual currencies end up in one private Add, which sums them by name.
 */
using Purchase;
using Store;
using Zorvik.GameManagement;
using Zorvik.Kivo.Race;
using static GameManager;

namespace Analytics;

/// <summary>Reports payments and purchases, if the player allows it.</summary>
public static class PurchaseAnalyticsHelper
{
    /// <summary>The currency of <see cref="StoreDescription.Price"/>.</summary>
    private const string ReferenceCurrency = "USD";

    /// <summary>
    /// Built anew at each access, so an event describes the player as of the moment it is sent.
    /// </summary>
    private static PlayerData Player => IPlayerProfileGameContext.GetAnalyticsPlayerData();

    /// <summary>Returns the service for events of the shop, or null while events may not be reported.</summary>
    public static ShopService? TryGetShopService() =>
        AnalyticsManager.TryGetInstance is { IsPlayerTracked: true } analytics ? analytics.GetService<ShopService>() : null;

    /// <param name="amount">Negative if it was spent.</param>
    public static void SendCurrencyEarnedAnalytics(string source, Consumable currency, int amount)
    {
        if (TryGetShopService() is not { } service)
            return;
        // The sign picks the event, and the amount sent is not negative: 50 is reported as 50
        // earned, -30 as 30 spent. Zero goes to SpentCredits.
        if (amount > 0)
            service.CurrencyEarned(Player, source, currency, amount);
        else
            service.SpentCredits(Player, source, currency, -amount);
    }

    /// <summary>Reports a purchase with real money.</summary>
    public static void SendStorePurchaseAnalytics(IQuorStoreItem item, ItemDescription? additionalItem)
    {
        if (TryGetShopService() is not { } service)
            return;
        // Without an additional item, the id of the main item fills the additional name.
        var record = new AnalyticsStoreTransactionParameters
        {
            MainProductID = item.Id,
            AdditionalProductName = additionalItem?.Name ?? item.Id,
        };
        FillContextualPurchaseParameters(record);
        // The local price has to be stored before the reference price, because TryAdd doesn't
        // overwrite. A purchase in EUR gets two entries, EUR and USD; one in USD keeps only the
        // local price, so it isn't replaced by the price of the offer.
        record.ProductSpent.RealCurrencies[item.IsoCurrencySymbol] = (float)item.PriceInLocalCurrency;
        if (item.Purchasable is StoreDescription offer)
            record.ProductSpent.RealCurrencies.TryAdd(ReferenceCurrency, offer.Price);
        record.ProductReceived.Items.Add(new AnalyticsTransactionItem(item.Name, $"{item.StoreType}", 1, InstantPurchase: true));
        // The item is already listed above, so only its rewards are added here, as virtual
        // currencies.
        if (item.Purchasable is { } thing)
            AddRewards(record.ProductReceived, PurchaseContextFactory.GenerateContext(thing, null));
        service.StorePurchase(Player, record);
    }

    public static void SendPurchaseAnalytics(QuorPurchaseContext[] contexts, ConsumablesDictionary finalUserSpentCurrencies)
    {
        if (TryGetShopService() is not { } service)
            return;
        AnalyticsTransactionParameters record = CreateTransactionParameters();
        // Rewards are included only for purchases that take effect at once. Those of the others
        // are reported by SendTerminatePurchaseAnalytics when the work ends; adding them here as
        // well would count them twice.
        foreach (QuorPurchaseContext context in contexts)
            AddProductReceivedToParameters(record, context, context.InstantPurchase);
        AddProductSpentToParameters(record, finalUserSpentCurrencies);
        service.Purchase(Player, record);
    }

    /// <summary>
    /// The contexts are the purchases that are cancelled, and the dictionary holds what the player
    /// gets back.
    /// </summary>
    public static void SendCancelPurchaseAnalytics(QuorPurchaseContext[] contexts, ConsumablesDictionary finalUserRefundedCurrencies)
    {
        if (TryGetShopService() is not { } service)
            return;
        AnalyticsTransactionParameters record = CreateTransactionParameters();
        // The items are listed to show what was cancelled, but their rewards are left out, so that
        // the currencies received consist of the refund alone.
        foreach (QuorPurchaseContext context in contexts)
            AddProductReceivedToParameters(record, context, includeRewards: false);
        AddProductReceivedToParameters(record, finalUserRefundedCurrencies);
        service.CancelPurchase(Player, record);
    }

    /// <summary>Reports the end of work that the player has already paid for, such as a repair.</summary>
    public static void SendTerminatePurchaseAnalytics(QuorPurchaseContext[] contexts)
    {
        if (TryGetShopService() is not { } service)
            return;
        AnalyticsTransactionParameters record = CreateTransactionParameters();
        // Rewards are included whatever InstantPurchase says. Nothing is entered as spent, because
        // the payment belongs to the earlier purchase event.
        foreach (QuorPurchaseContext context in contexts)
            AddProductReceivedToParameters(record, context, includeRewards: true);
        service.TerminatePurchase(Player, record);
    }

    /// <summary>Reports a visit to the cash shop. Called when the player has left it.</summary>
    public static void SendCashShopOpenedAnalytics(bool userHasPurchased, ISet<string> itemsIdClicked)
    {
        if (TryGetShopService() is not { } service)
            return;
        var record = new CashShopOpenedParameters { UserHasPurchased = userHasPurchased, ClickedStoreItemsUID = itemsIdClicked };
        FillContextualPurchaseParameters(record);
        // Lists what was on offer beside what was clicked. Items sold for in-game currency are
        // skipped, and without a store manager the list gets no entries.
        foreach (IQuorStoreItem item in QuorStoreManager.TryGetInstance?.GetStoreItems() ?? [])
            if (item.StoreType != QuorStoreType.InGame)
                record.StoreItemsUID.Add(item.Id);
        service.CashShopOpened(Player, record);
    }

    /// <summary>
    /// The player data isn't even collected when there is no service, since the call is skipped
    /// together with its argument.
    /// </summary>
    public static void SendSubscriptionRenewalAnalytics() => TryGetShopService()?.SubscriptionRenewed(Player);

    /// <summary>Stores whether the player is in a race, and of which type.</summary>
    public static void FillContextualPurchaseParameters(IAnalyticsTransactionContextualParameters record)
    {
        IGameMode? mode = GameManager.TryGetInstance?.CurrentGameMode;
        // Also leaves when no mode is active, since null doesn't match the pattern. The record
        // then keeps the context and race type it came with.
        if (mode is not { RuntimeData.ModeType: DunvikGameModes.Duel or DunvikGameModes.GrandPrix or DunvikGameModes.Single })
            return;
        record.StoreContext = StoreContext.Race;
        // The type can only be read from a mode that implements IKivoRaceMode; for others the
        // context is still Race, but RaceType stays as it was.
        if (mode is IKivoRaceMode race)
            record.RaceType = race.RetrieveRaceType();
    }

    public static AnalyticsTransactionParameters CreateTransactionParameters() => new();

    public static void AddProductReceivedToParameters(
        AnalyticsTransactionParameters record,
        QuorPurchaseContext context,
        bool includeRewards
    )
    {
        // The item and the rewards are independent: a context without a purchasable adds no item
        // but can still add rewards.
        if (context.Purchasable is { } thing)
        {
            record.ProductReceived.Items.Add(
                new AnalyticsTransactionItem(thing.GetName(), $"{thing.GetPurchasableType()}", context.Count, context.InstantPurchase)
            );
        }
        if (includeRewards)
            AddRewards(record.ProductReceived, context);
    }

    /// <summary>
    /// Used for refunds, which count as received.
    /// </summary>
    public static void AddProductReceivedToParameters(AnalyticsTransactionParameters record, ConsumablesDictionary receivedCurrencies) =>
        AddCurrencies(record.ProductReceived, receivedCurrencies);

    public static void AddProductSpentToParameters(AnalyticsTransactionParameters record, ConsumablesDictionary spentCurrencies) =>
        AddCurrencies(record.ProductSpent, spentCurrencies);

    private static void AddRewards(AnalyticsTransactionProduct product, QuorPurchaseContext context)
    {
        foreach (Reward reward in context.GetRewards(disregardPurchaseHistory: false))
            Add(product, reward.Type, reward.Value);
    }

    private static void AddCurrencies(AnalyticsTransactionProduct product, ConsumablesDictionary currencies)
    {
        // The cast drops the fraction of each amount towards zero before it is summed, so 12.9
        // counts as 12.
        foreach ((Consumable currency, float amount) in currencies)
            Add(product, currency, (int)amount);
    }

    /// <summary>
    /// Adds to what is already there instead of replacing it, because several contexts or rewards
    /// can bring the same currency. Rewards of 100 and 50 give 150; a currency not yet listed
    /// starts from 0.
    /// </summary>
    private static void Add(AnalyticsTransactionProduct product, Consumable currency, int amount) =>
        product.VirtualCurrencies[$"{currency}"] = product.VirtualCurrencies.GetValueOrDefault($"{currency}") + amount;
}

/// <summary>Reports visits to the world map's performance shop. Nothing uses it.</summary>
public static class ShopAnalyticsHelper
{
    /// <summary>
    /// Shares the permission check of the purchase events, so both kinds are switched off together.
    /// </summary>
    public static ShopService? TryGetShopService() => PurchaseAnalyticsHelper.TryGetShopService();

    public static void SendShopEnteredAnalytics() =>
        TryGetShopService()?.EnterPerformanceShop(IPlayerProfileGameContext.GetAnalyticsPlayerData());
}
