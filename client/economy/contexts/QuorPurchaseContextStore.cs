using Store;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>The purchase of an item from the store.</summary>
public sealed class QuorPurchaseContextStore(IQuorStoreItem storeItem, params ReadOnlySpan<object?> customData)
    : QuorPurchaseContext(storeItem.Purchasable, count: 1, instantPurchase: true, customData)
{
    public const string ContextTag = "Store.";

    public IQuorStoreItem StoreItem { get; set; } = storeItem;

    /// <summary>An additional item that the purchase includes.</summary>
    public ItemDescription? AdditionalItem { get; set; }

    public override string GenerateContext() => ContextTag + Purchasable?.GetItemId();

    public override JSONClass ToJSONString()
    {
        JSONClass json = base.ToJSONString();
        if (AdditionalItem is { } item)
            json[Keys.AdditionalItem.Value] = item.GetItemId();
        return json;
    }
}
