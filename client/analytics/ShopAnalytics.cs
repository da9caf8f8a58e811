/*
 * Translates shop items into PurchaseData and passes them, with the current player's data, to the
 * shop analytics service. The item's StoreType decides the route: in-game items are priced from a
 * dictionary of consumables, others from their local price and currency symbol. The services are
 * looked up for each report, and a null one skips the report before any PurchaseData is built.
 */
using Analytics;
using Purchase;
using Store;
using Zorvik.GameManagement;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports what players view and buy in the shop, if they allow it.</summary>
internal static class ShopAnalytics
{
    private static KivoShopService? Shop => KivoShopService.Get();
    private static PlayerData Player => IPlayerProfileGameContext.GetAnalyticsPlayerData();

    /// <summary>
    /// A null item is ignored, so callers may pass the result of a failed lookup.
    /// </summary>
    public static void ReportPurchaseIntent(IQuorStoreItem? item)
    {
        if (item is not null)
            Shop?.PurchaseIntent(Player, GeneratePurchaseData(item));
    }

    public static void Confirm(IQuorStoreItem? item)
    {
        if (item is not null)
            Shop?.PurchaseConfirm(Player, GeneratePurchaseData(item));
    }

    /// <summary>Called when the player can't afford an item.</summary>
    public static void ReportMissingCurrency(IQuorStoreItem item, ConsumablesDictionary prices) =>
        Shop?.NotEnoughCurrency(
            Player,
            item.StoreType == QuorStoreType.InGame ? GeneratePurchaseData(item, prices) : GeneratePurchaseData(item)
        );

    public static void ReportSeasonPassShown() => Shop?.DisplaySeasonPass(Player);

    public static void ReportSeasonPassChosen(IQuorStoreItem item, string seasonPassUID) =>
        Shop?.SeasonPassItemSelection(Player, new SeasonPassData(item.Name, item.Id, seasonPassUID));

    public static void ReportVIPShown() => Shop?.DisplayVIP(Player);

    public static void ReportVIPBoxCollected() => Shop?.CollectVIPDailyPack(Player);

    public static void ChooseCard() => KivoMainMenuService.Get()?.ChooseCard(Player);

    /// <summary>
    /// Items outside the in-game store carry their ISO currency symbol along with the price, since
    /// real money alone doesn't tell which currency is meant.
    /// </summary>
    private static PurchaseData GeneratePurchaseData(IQuorStoreItem item)
    {
        if (item.StoreType != QuorStoreType.InGame)
            return new PurchaseData(item.Name, item.Id, CurrencyType.RealMoney, (float)item.PriceInLocalCurrency, item.IsoCurrencySymbol);
        return GeneratePurchaseData(item, item.GetPrices());
    }

    /// <summary>
    /// Only one price fits into PurchaseData, so the last one in the dictionary's enumeration order
    /// is taken. With 50 KivoTicket followed by 200 ResourcePoint, the report says 200
    /// ResourcePoints.
    /// </summary>
    private static PurchaseData GeneratePurchaseData(IQuorStoreItem item, IReadOnlyDictionary<Consumable, float> prices)
    {
        // Free items are reported with a price of 0 in real money.
        (CurrencyType currency, float price) = prices
            .Select(static price => (ToType(price.Key), price.Value))
            .LastOrDefault((CurrencyType.RealMoney, 0f));
        return new PurchaseData(item.Name, item.Id, currency, price);
    }

    /// <summary>
    /// A consumable without a case here throws out of the reporting call, so a new currency for
    /// in-game prices needs its own case first.
    /// </summary>
    private static CurrencyType ToType(Consumable currency) =>
        currency switch
        {
            Consumable.KivoTicket => CurrencyType.KivoCredits,
            Consumable.ResourcePoint => CurrencyType.ResourcePoints,
            _ => throw new NotImplementedException($"Purchases with {currency} aren't supported"),
        };
}
