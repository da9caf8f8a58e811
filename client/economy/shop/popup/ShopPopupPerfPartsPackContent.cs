/*
 * Shows how the cards of a parts pack split by rarity, along with its picture and, for discounted
 * packs, the promotion layer.
 */
using Purchase;
using Store;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The contents of a pack of parts.</summary>
public sealed class ShopPopupPerfPartsPackContent : IShopPopupContent
{
    [Authored]
    internal PackPartContent _cards = null!;

    [Authored]
    internal AsyncSpriteLoader _icon = null!;

    [Authored]
    internal PromoLayerUI _promoUI = null!;

    public override void Init(IQuorStoreItem item)
    {
        if (item.Purchasable is not IShopPackDescription pack)
            return;
        if (item.ImagePaths is [var picture, ..])
            _icon.LoadSprite(picture, PriorityLoad.Instant, null, forceReleaseOnDestroy: false);
        // Whatever isn't guaranteed to be better counts as regular: at most 10 parts with 2 rare
        // and 1 epic leaves 7 regular. The guaranteed parts must not exceed MaxPartCount, or the
        // number turns negative.
        int better = pack.GuaranteedRareParts + pack.GuaranteedEpicParts + pack.GuaranteedLegendaryParts;
        _cards.SetCardRepartition(
            pack.MaxPartCount - better,
            pack.GuaranteedRareParts,
            pack.GuaranteedEpicParts,
            pack.GuaranteedLegendaryParts
        );
        if (pack.HasTag(ServerTag.Discount))
            _promoUI.Init(item.Id, ShopContentType.PerformancePartsPack);
        else
            _promoUI.Hide();
    }
}
