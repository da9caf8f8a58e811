using Purchase;
using Zorvik.Kivo.PendingReward;

namespace Zorvik.Kivo.Shop.UI.Tile;

/// <summary>The pass with which a player chooses a car and a helmet.</summary>
public sealed class YearPassTile : SpecialOfferTile
{
    public override ShopContentType ShopPopupContent => ShopContentType.SeasonPass;

    /// <summary>Who has all cars has nothing to choose.</summary>
    public override bool IsValid() => !PendingRewardHelper.DoPlayerHavePendingReward(PassGifts.Pass) && PendingRewardHelper.IsPendingRewardAvailable(PassGifts.Pass)
        && !PurchaseHelper.DoPlayerOwnAllItems(PurchaseType.Vehicle);

    /// <summary>What sells it outlives the tile.</summary>
    public override void OnInfoButtonClicked()
    {
        if (ShopMenuPanel.Current is { } shop) PendingRewardHelper.SetupBuyPendingRewardShopState(shop.SceneObject, PassGifts.Pass);
    }

    public override void OnBuyButtonClicked() => OnInfoButtonClicked();
}
