using Analytics;

namespace Zorvik.Kivo.Analytics;

public sealed class KivoProductAnalyticsShopService(AnalyticsManager analyticsManager)
    : IProductAnalyticsService(analyticsManager),
        IKivoShopServiceAPI
{
    public void NotEnoughCurrency(PlayerData playerData, PurchaseData purchaseData) =>
        Send(playerData, KivoShopService.PURCHASE_NOMONEY, GenerateParameters(purchaseData));

    public void PurchaseIntent(PlayerData playerData, PurchaseData purchaseData) =>
        Send(playerData, KivoShopService.PURCHASE_INTENT, GenerateParameters(purchaseData));

    public void PurchaseConfirm(PlayerData playerData, PurchaseData purchaseData) =>
        Send(playerData, KivoShopService.PURCHASE_CONFIRM, GenerateParameters(purchaseData));

    public void SeasonPassDisplay(PlayerData playerData) => Send(playerData, KivoShopService.SEASON_PASS_DISPLAY);

    public void SeasonPassSelectItem(PlayerData playerData, SeasonPassData seasonPassData) =>
        Send(playerData, KivoShopService.SEASON_PASS_ITEM_SELECTION, GenerateSeasonPassParameters(seasonPassData));

    public void VIPDailyPackCollected(PlayerData playerData) => Send(playerData, KivoShopService.VIP_DAILY_PACK_COLLECTED);

    public void VIPDisplay(PlayerData playerData) => Send(playerData, KivoShopService.VIP_DISPLAY);

    private static EventProperties GenerateParameters(PurchaseData purchase) =>
        new()
        {
            ["product_name"] = purchase.ProductName,
            ["product_uid"] = purchase.ProductUID,
            ["product_price_currency"] = purchase.CurrencyType,
            ["product_price"] = purchase.Price,
        };

    private static EventProperties GenerateSeasonPassParameters(SeasonPassData pass) =>
        new()
        {
            ["product_name"] = pass.ProductName,
            ["product_uid"] = pass.ProductUID,
            ["pass_year"] = pass.Year,
        };
}
