using Store;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>A pack that may have a temporary promotion.</summary>
public abstract class IPromotableShopPack : IShopPack
{
    [Authored]
    internal PromoLayerUI? _promoPanel;

    /// <summary>The previous price, which is struck through.</summary>
    [Authored]
    internal Label? _oldPrice;

    public override void Init(IQuorStoreItem? storeItem)
    {
        base.Init(storeItem);
        if (storeItem is not null)
            SetupPromo();
    }

    protected abstract void SetupPromo();
}
