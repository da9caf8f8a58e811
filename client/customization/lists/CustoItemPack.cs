using Purchase;
using Store;
using Zorvik.Kivo.Shop.UI;

namespace Zorvik.Kivo.Customization.UI;

/// <summary>What a livery or a sticker costs, on its picture in the list. Whoever buys it can choose it then.</summary>
public sealed class CustoItemPack : IShopPack
{
    private CustoTextureScrollListItem? _listItem;
    private Listeners<Action<CustoItemPack, PurchaseResult>> _onPurchaseIntentEvent;

    /// <summary>The player has paid, and waits for the thing.</summary>
    public event Action<CustoItemPack, PurchaseResult> OnPurchaseIntentEvent
    {
        add => _onPurchaseIntentEvent.Add(value);
        remove => _onPurchaseIntentEvent.Remove(value);
    }

    public bool IsPurchaseOngoing { get; private set; }

    /// <summary>The list has no room for a name.</summary>
    protected override bool HasTitle => false;

    public void Init(IQuorStoreItem storeItem, CustoTextureScrollListItem listItem)
    {
        _listItem = listItem;
        Init(storeItem);
    }

    public void ForceRefreshPriceTextSize()
    {
        if (Price != null && Price.Enabled) UiLayout.RebuildNow(Price.UiRect);
    }

    protected override void OnResult(PurchaseResult result)
    {
        base.OnResult(result);
        if (result != PurchaseResult.Success) return;
        IsPurchaseOngoing = true;
        _onPurchaseIntentEvent.Alive?.Invoke(this, result);
    }

    protected override void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        base.OnRewardsReceived(success, rewards);
        IsPurchaseOngoing = false;
        if (success) OnCustoItemBought();
    }

    protected override void OnDestroy()
    {
        (_listItem, _onPurchaseIntentEvent) = (null, default);
        base.OnDestroy();
    }

    private void OnCustoItemBought()
    {
        if (_listItem == null) return;
        _listItem.DisplayAsAvailable();
        _listItem.IsSelectable = true;
    }
}
