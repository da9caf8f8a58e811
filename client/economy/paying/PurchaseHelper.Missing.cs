using MessageBoard;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Shop;
using Zorvik.Localization;

namespace Purchase;

public static partial class PurchaseHelper
{
    /// <summary>Reports to analytics that the player wants an item but can't pay for it.</summary>
    public static void SendNotEnoughMoneyAnalytics(QuorPurchaseContext context)
    {
        if (context.Purchasable is not { } purchasable)
            return;
        IQuorStoreItem? item = FindOffer(context);
        if (item is null)
        {
            PurchaseDescription? purchases = DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description;
            CustomDescription? unit = purchases?.CustomDescriptions.FirstOrDefault(custom => ReferenceEquals(custom, purchasable));
            if (unit is not null)
                item = new QuorInGameStoreItem(unit, unit.ImagePaths, Color.Black);
        }
        if (item is not null)
            ShopAnalytics.ReportMissingCurrency(item, context.GetPrices(disregardPurchaseHistory: false));
    }

    private static IQuorStoreItem? FindOffer(QuorPurchaseContext context) =>
        Array.Find(QuorStoreManager.TryGetInstance?.GetCashShopStoreItems() ?? [], item =>
            ReferenceEquals(item.Purchasable, context.Purchasable)
        );

    private static string FindName(QuorPurchaseContext[] contexts) =>
        string.Join(", ", contexts.Select(static context => FindName(context.Purchasable)).Where(static name => name.Length > 0));

    private static string FindName(IPurchasable? thing)
    {
        if (thing is null)
            return "";
        if (thing is KivoCustomizationTextureDescription look)
            return look.LocalizedName;
        string text = $"PURCHASE_{thing.GetPurchasableType()}".ToUpperInvariant();
        return LocalizationTools.Texts?.HasString(text) == true
            ? LocalizationTools.GetText(text)
            : ShopHelpers.FindTitle(
                QuorStoreManager.TryGetInstance?.GetPurchasable(thing) ?? new QuorInGameStoreItem(thing, [], Color.White)
            );
    }
}
