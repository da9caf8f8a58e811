using Purchase;
using Store;
using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>The price of a livery or sticker, shown on its image in the list.</summary>
public sealed class CustoItemPack : IShopPack
{
    private CustoTextureScrollListItem? _listItem;
    private Listeners<Action<CustoItemPack, PurchaseResult>> _onPurchaseIntentEvent;

    /// <summary>Raised after the payment, before the item has been received.</summary>
    public event Action<CustoItemPack, PurchaseResult> OnPurchaseIntentEvent
    {
        add => _onPurchaseIntentEvent.Add(value);
        remove => _onPurchaseIntentEvent.Remove(value);
    }

    public bool IsPurchaseOngoing { get; private set; }

    /// <summary>Whether to show a title. False, because there is no room for a name.</summary>
    protected override bool HasTitle => false;

    public void Init(IQuorStoreItem storeItem, CustoTextureScrollListItem listItem)
    {
        _listItem = listItem;
        Init(storeItem);
    }

    public void ForceRefreshPriceTextSize()
    {
        if (Price != null && Price.Enabled)
            UiLayout.RebuildNow(Price.UiRect);
    }

    protected override void OnResult(PurchaseResult result)
    {
        base.OnResult(result);
        if (result != PurchaseResult.Success)
            return;
        IsPurchaseOngoing = true;
        _onPurchaseIntentEvent.Alive?.Invoke(this, result);
    }

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        base.OnRewardsReceived(success, rewards);
        IsPurchaseOngoing = false;
        if (success)
            OnCustoItemBought();
    }

    protected override void OnDestroy()
    {
        _listItem = null;
        _onPurchaseIntentEvent = default;
        base.OnDestroy();
    }

    private void OnCustoItemBought()
    {
        if (_listItem == null)
            return;
        _listItem.DisplayAsAvailable();
        _listItem.IsSelectable = true;
    }
}
