using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.PendingReward;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>Sells the pass of a year, whose gifts the player chooses then. It shows nothing itself.</summary>
public sealed class ShopSeasonPassPack : IShopPack
{
    private SeasonPassPackDescription? _desc;

    protected override bool HasPrice => _price != null;
    protected override bool HasTitle => _title != null;

    public override void Init(IQuorStoreItem? storeItem)
    {
        _desc = storeItem?.Purchasable is StoreDescription { Items: [var first, ..] } ? ShopHelpers.PurchaseDesc?.GetCustom(first) as SeasonPassPackDescription : null;
        base.Init(storeItem);
    }

    public override void OnBuyButtonClicked()
    {
        ShopAnalytics.Intend(StoreItem);
        CashShopManager.TryGetInstance?.PurchasePack(new CashShopPackDescription(StoreItem, _desc), OnPurchaseFinished, null);
    }

    public void OnInfoButtonClicked() => ShopPopup.TryGetInstance?.Show(ShopContentType.SeasonPass, StoreItem, this);

    protected override void OnPurchaseFinished(PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
        {
            ShopAnalytics.Confirm(StoreItem);
            ShopOffersManager.TryGetInstance?.OnSeasonPassBought();
            PendingRewardHelper.SetPendingRewardBought(PassGifts.Pass);
        }
        base.OnPurchaseFinished(result);
    }
}
