/*
 * Shows how much of one currency a pack gives, how much of that is a bonus, and whether a
 * promotion applies. Init finds the pack's item description, accepts exactly one reward, and
 * passes the amounts to Fill as placeholder values for the localized texts. The promotion layer is
 * decided last, from the type of the reward.
 */
using System.Globalization;
using Purchase;
using Store;
using Zorvik.UI;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The amount of a currency in a pack, including the bonus.</summary>
public sealed class ShopPopupConsumablePackContent : IShopPopupContent
{
    [Authored]
    internal LocalizedRichText _content = null!;

    [Authored]
    internal LocalizedRichText _bonusDescription = null!;

    [Authored]
    internal Color _colorBonus = Color.White;

    [Authored]
    internal AsyncSpriteLoader _icon = null!;

    [Authored]
    internal PromoLayerUI _promoUI = null!;

    public override void Init(IQuorStoreItem item)
    {
        // Offers contain their currencies in a bundle.
        ItemDescription? pack = item.Purchasable is StoreDescription { Items: [var first, ..] }
            ? ShopHelpers.PurchaseDesc?.GetBundle(first)
            : item.Purchasable as ItemDescription;
        // A missing description or an empty reward list ends here silently, while more than one
        // reward is logged as an error below.
        if (pack?.Rewards is not [var reward, ..] rewards)
            return;
        if (rewards.Count > 1)
        {
            Logger.LogError(
                GetType().Name,
                "Trying to initialize a shop pack with a description containing more than 1 reward, this is not possible."
            );
            return;
        }
        if (item.ImagePaths is [var picture, ..])
            _icon.LoadSprite(picture, PriorityLoad.Instant, null, forceReleaseOnDestroy: false);
        Fill(_content, ("%%count%%", $"{reward.Value}"), ("%%details%%", FormatHelper.GetConsumableIcon(reward.Type)));
        // The reward's value already includes the bonus. With a value of 1200 and a bonus of 200,
        // the main text shows 1200 and the bonus text shows 1000 and 200. Without a bonus entry
        // this is 0 and the bonus text is hidden.
        int bonus = pack.GetBonusRewardByType(reward.Type)?.Value ?? 0;
        _bonusDescription.SceneObject.SetActive(bonus > 0);
        Fill(
            _bonusDescription,
            ("%%tag1start%%", $"<color=#{ColorHelper.ColorToHexCode(_colorBonus)}>"),
            ("%%tag1end%%", "</color>"),
            ("%%count%%", $"{reward.Value - bonus}"),
            ("%%count2%%", $"{bonus}")
        );
        ShopContentType type = reward.Type == Consumable.KivoTicket ? ShopContentType.CreditPack : ShopContentType.ResourcePack;
        // The layer is hidden only if a grouped promotion runs for this type but gives this item
        // no original price. With no such promotion, Init is still called and gets to decide for
        // the single item.
        if (
            ShopHelpers.GetGroupedDateBasedPromoByContentType(type) is { } promotion
            && !ShopHelpers.TryGetOriginalPrice(item, promotion, out _)
        )
            _promoUI.Hide();
        else
            _promoUI.Init(item.Id, type);
    }

    private static void Fill(LocalizedRichText text, params ReadOnlySpan<(string Name, string Value)> values)
    {
        foreach ((string name, string value) in values)
            text.AddReplacementString(name, value.ToString(CultureInfo.InvariantCulture));
    }
}
