/*
 * Reports the stages of a purchase, and the display or use of the season pass and VIP offers.
 * Callers get the service from `Get`, and each method passes `Report` a lambda that calls
 * `IKivoShopServiceAPI` on the adapters added in `Initialize`. Nothing here links an intent to its
 * outcome, so the caller must report each stage itself.
 */
using Analytics;

namespace Zorvik.Kivo.Analytics;

/// <summary>Reports what players intend to buy, and what they buy.</summary>
public sealed class KivoShopService(AnalyticsManager analyticsManager) : IAnalyticsService<IKivoShopServiceAPI>(analyticsManager)
{
    public const string PURCHASE_INTENT = "purchase_intent";
    public const string PURCHASE_CONFIRM = "purchase_confirm";
    /// <summary>
    /// The text differs from the constant's name, so renaming the constant leaves the value
    /// unchanged.
    /// </summary>
    public const string PURCHASE_NOMONEY = "not_enough_money";
    public const string SEASON_PASS_ITEM_SELECTION = "season_pass_item_selection";
    public const string SEASON_PASS_DISPLAY = "season_pass_display";
    public const string VIP_DISPLAY = "vip_display";
    public const string VIP_DAILY_PACK_COLLECTED = "vip_daily_pack_collected";

    /// <summary>
    /// Null if the analytics manager doesn't exist, so use it as in
    /// `Get()?.DisplayVIP(playerData)`.
    /// </summary>
    public static KivoShopService? Get() => AnalyticsManager.TryGetInstance?.GetService<KivoShopService>();

    public override void Initialize() =>
        AddAdapters(new KivoProductAnalyticsShopService(AnalyticsManager), new AppAnalyticsShopService(AnalyticsManager));

    /// <summary>
    /// `PurchaseData` is a read-only struct, so the lambda holds its own copy of the name, ID,
    /// currency and price.
    /// </summary>
    public void PurchaseIntent(PlayerData playerData, PurchaseData purchaseData) =>
        Report(playerData, api => api.PurchaseIntent(playerData, purchaseData));

    public void PurchaseConfirm(PlayerData playerData, PurchaseData purchaseData) =>
        Report(playerData, api => api.PurchaseConfirm(playerData, purchaseData));

    public void NotEnoughCurrency(PlayerData playerData, PurchaseData purchaseData) =>
        Report(playerData, api => api.NotEnoughCurrency(playerData, purchaseData));

    /// <summary>Called when the player buys a season pass or takes one of its gifts.</summary>
    public void SeasonPassItemSelection(PlayerData playerData, SeasonPassData seasonPassData) =>
        Report(playerData, api => api.SeasonPassSelectItem(playerData, seasonPassData));

    public void DisplaySeasonPass(PlayerData playerData) => Report(playerData, api => api.SeasonPassDisplay(playerData));

    public void DisplayVIP(PlayerData playerData) => Report(playerData, api => api.VIPDisplay(playerData));

    public void CollectVIPDailyPack(PlayerData playerData) => Report(playerData, api => api.VIPDailyPackCollected(playerData));
}
