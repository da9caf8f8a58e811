using Purchase;
using Store;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.PendingReward;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>Sells the pass of a year. The player chooses a car and a helmet directly after the purchase.</summary>
public sealed class ShopSeasonPassPack : IShopPack
{
    private SeasonPassPackDescription? _desc;

    // The title and the price are optional.
    protected override bool HasTitle => _title != null;
    protected override bool HasPrice => _price != null;

    public override void Init(IQuorStoreItem? storeItem)
    {
        _desc = storeItem?.Purchasable is StoreDescription { Items: [var first, ..] }
            ? ShopHelpers.PurchaseDesc?.GetCustom(first) as SeasonPassPackDescription
            : null;
        base.Init(storeItem);
    }

    public override void OnBuyButtonClicked()
    {
        ShopAnalytics.ReportPurchaseIntent(StoreItem);
        CashShopManager.TryGetInstance?.PurchasePack(new CashShopPackDescription(StoreItem, _desc), OnPurchaseFinished, null);
    }

    public void OnInfoButtonClicked()
    {
        ShopPopup.TryGetInstance?.Show(ShopContentType.SeasonPass, StoreItem, this);
        ShopAnalytics.ReportSeasonPassShown();
    }

    protected override void OnPurchaseFinished(PurchaseResult result)
    {
        if (result == PurchaseResult.Success)
        {
            ShopAnalytics.Confirm(StoreItem);
            ShopOffersManager.TryGetInstance?.OnSeasonPassBought();
            if (_desc is { } pass)
                PendingRewardHelper.SetPendingRewardBought($"{pass.SeasonYear}");
        }
        base.OnPurchaseFinished(result);
    }
}
