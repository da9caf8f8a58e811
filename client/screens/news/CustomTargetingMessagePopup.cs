using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Shop;
using Zorvik.Notifications;
using Zorvik.UI;

namespace Zorvik.Kivo.TargetingMessage.UI;

/// <summary>Message content that also sets up parts of the popup around it.</summary>
public abstract class CustomTargetingMessagePopup : Component
{
    public abstract void Initialize(TargetingMessagePopup targetingMessagePopup, string uid);
}

/// <summary>Asks for permission to send notifications.</summary>
public sealed class TargetingMessageGetNotification : CustomTargetingMessagePopup
{
    public override void Initialize(TargetingMessagePopup targetingMessagePopup, string uid) =>
        targetingMessagePopup.CancelButtonLocalizedTextButton.SetUniqueId("TARGETING_MESSAGE_REMIND_ME_LATER");

    public static void CustomValidateAction(Action closePopup)
    {
        closePopup();
        PushManager.TryGetInstance?.AskForEnableNotif(null);
    }
}

/// <summary>Shows the discount for a group of items.</summary>
public sealed class TargetingMessageGroupedPromoUI : CustomTargetingMessagePopup
{
    [Authored]
    internal Label _promoValue = null!;

    [Authored]
    internal ShopContentType _promoType = ShopContentType.Count;

    public override void Initialize(TargetingMessagePopup targetingMessagePopup, string uid)
    {
        KivoDateBasedPromoDescription? promotion = ShopHelpers.GetGroupedDateBasedPromoByContentType(_promoType);
        targetingMessagePopup.PromoLayerUI.Init(promotion, computePromoPercentage: true);
        _promoValue.Text = promotion is null ? "" : $"- {promotion.ComputeRelatedItemsHighestDiscount()}%";
    }
}
