using Store;
using Zorvik.Kivo.Catalogs.GameSettings;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>Advertises a promotion of currencies, and leads to where they are sold.</summary>
public sealed class ShopNavigationTile : IShopTile
{
    [Authored]
    internal ShopContentType _promoContentType = ShopContentType.CarPack;

    public override TileType TileType => TileType.ShopNavigation;
    public override ShopContentType ShopPopupContent => ShopContentType.Count;

    /// <summary>Shows the promotion. The tile doesn't sell anything itself.</summary>
    public override bool Initialise(IQuorStoreItem? desc, PriorityLoad priorityLoad)
    {
        StartLoading();
        if (ShopHelpers.GetDateBasedPromoByContentType(_promoContentType, ignoreDate: false) is [var promotion, ..])
            Show(promotion);
        else
            Logger.Log(GetType().Name, "No currency promotion currently available");
        StopLoading();
        return true;
    }

    public override void OnInfoButtonClicked()
    {
        if (_promoContentType is ShopContentType.CreditPack or ShopContentType.ResourcePack)
            ShopMenuPanel.Current?.ShowSection(ShopSectionCategory.CurrencyTab);
    }

    public override void OnBuyButtonClicked() => OnInfoButtonClicked();

    private void Show(KivoDateBasedPromoDescription promotion)
    {
        Discount?.SceneObject.SetActive(promotion.Percentage > 0);
        if (promotion.Percentage > 0)
            Discount?.Initialize(promotion.Percentage);
        Banner?.ShowPromoCountdown(promotion.EndDate, "", null);
    }
}
