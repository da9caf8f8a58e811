using Analytics;
using Store;
using Zorvik.GameManagement;

namespace Zorvik.Kivo.Analytics;

/// <summary>Tells what players look at and buy in the shop, if they allow it.</summary>
internal static class ShopAnalytics
{
    private static KivoShopService? Shop => KivoShopService.Get();
    private static PlayerData Player => IPlayerProfileGameContext.GetAnalyticsPlayerData();

    public static void Intend(IQuorStoreItem? item)
    {
        if (item is not null) Shop?.PurchaseIntent(Player, GeneratePurchaseData(item));
    }

    public static void Confirm(IQuorStoreItem? item)
    {
        if (item is not null) Shop?.PurchaseConfirm(Player, GeneratePurchaseData(item));
    }

    public static void ShowSeasonPass() => Shop?.DisplaySeasonPass(Player);
    public static void ChooseSeasonPass(IQuorStoreItem item, string seasonPassUID) => Shop?.SeasonPassItemSelection(Player, new SeasonPassData(item.Name, item.Id, seasonPassUID));
    public static void ShowVIP() => Shop?.DisplayVIP(Player);
    public static void CollectVIPBox() => Shop?.CollectVIPDailyPack(Player);
    public static void ChooseCard() => KivoMainMenuService.Get()?.ChooseCard(Player);

    private static PurchaseData GeneratePurchaseData(IQuorStoreItem item)
    {
        if (item.StoreType != QuorStoreType.InGame)
            return new PurchaseData(item.Name, item.Id, CurrencyType.RealMoney, (float)item.PriceInLocalCurrency, item.IsoCurrencySymbol);
        // What costs nothing counts as if it cost no money.
        (CurrencyType currency, float price) = item.GetPrices().Select(static price => (ToType(price.Key), price.Value)).LastOrDefault((CurrencyType.RealMoney, 0f));
        return new PurchaseData(item.Name, item.Id, currency, price);
    }

    private static CurrencyType ToType(Consumable currency) => currency switch
    {
        Consumable.KivoTicket => CurrencyType.KivoCredits,
        Consumable.ResourcePoint => CurrencyType.ResourcePoints,
        _ => throw new NotImplementedException($"Nothing is sold for {currency}"),
    };
}
