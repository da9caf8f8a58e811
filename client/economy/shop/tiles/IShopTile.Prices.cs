using Store;
using Zorvik.Kivo.Catalogs.GameSettings;
using static Zorvik.Common.FormatHelper;

namespace Zorvik.Kivo.Shop.UI.Tile;

// The tile's prices and promotions.
public abstract partial class IShopTile
{
    /// <param name="promoPrice">Empty if there is only one price.</param>
    protected virtual void SetupPricing(string realPrice, string promoPrice)
    {
        if (promoPrice.Length > 0)
            Footer?.Initialize(promoPrice, realPrice, forcePricePromoColor: false);
        else
            Footer?.Initialize(realPrice, "", forcePricePromoColor: false);
        Discount?.SceneObject.SetActive(false);
    }

    protected virtual void SetupPricing()
    {
        if (Footer is not { } footer)
            Logger.LogError(GetType().Name, "Footer is missing");
        else if (StoreItem is { } item)
            footer.Initialize(ShopHelpers.FormatPrice(item), "", forcePricePromoColor: false);
        Discount?.SceneObject.SetActive(false);
    }

    /// <param name="isFakePromo">Whether the item is always sold at this price. If so, no original price is computed from the discount.</param>
    /// <param name="forcedEndDate">For a promotion without an end of its own.</param>
    protected virtual void SetupPromoPricing(KivoPromoDescription promoDesc, bool isFakePromo, DateTime? forcedEndDate = null)
    {
        if (IsFullSize && Banner is { } banner && ((promoDesc as KivoDateBasedPromoDescription)?.EndDate ?? forcedEndDate) is { } end)
            banner.ShowPromoCountdown(end, "", null);
        int percentage = SetupPromoFooter(promoDesc, isFakePromo);
        if (percentage < 1 || Discount is not { } badge)
            return;
        badge.SceneObject.SetActive(true);
        badge.Initialize(percentage);
    }

    private int SetupPromoFooter(KivoPromoDescription promoDesc, bool isFakePromo)
    {
        if (Footer is not { } footer || StoreItem is not { } item)
        {
            Logger.LogError(GetType().Name, "Footer or item is missing");
            return 0;
        }
        IQuorStoreItem? usual = StoreDescription is { PromotedIAP.Length: > 0 } offer
            ? QuorStoreManager.TryGetInstance?.GetStoreItem(offer.PromotedIAP)
            : null;
        if (usual is not null)
        {
            footer.Initialize(ShopHelpers.FormatPrice(item), ShopHelpers.FormatPrice(usual), forcePricePromoColor: false);
            return KivoPromoDescription.ComputeDiscount(item.PriceInLocalCurrency, usual.PriceInLocalCurrency);
        }
        // The original price of a free item can't be computed from the discount.
        if (isFakePromo || item.StoreType != QuorStoreType.InGame || promoDesc.DiscountRatio >= 1f)
            footer.Initialize(ShopHelpers.FormatPrice(item), "", forcePricePromoColor: true);
        else
        {
            Consumable currency = Enum.Parse<Consumable>(item.IsoCurrencySymbol);
            if (!ShopHelpers.TryGetOriginalPrice(item, promoDesc, out float before))
            {
                footer.Initialize(ShopHelpers.FormatPrice(item), "", forcePricePromoColor: false);
                return 0;
            }
            footer.Initialize(
                ShopHelpers.FormatPrice(item),
                FormatPrice(currency, before, setFreeTextifEmpty: true),
                forcePricePromoColor: false
            );
        }
        return promoDesc.Percentage;
    }
}
