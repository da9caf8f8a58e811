using Purchase;
using Zorvik.UI;
using static FullscreenMessageManager;

/// <summary>A message about temporary discounts.</summary>
public sealed class PromotionalPackMessage(MessageType messageType, List<DiscountContainer> packs)
    : IFullscreenMessage(messageType, UIFullscreenMessage.DisplayMode.None)
{
    public List<DiscountContainer> Packs => packs;
}

/// <summary>The message's content for several packs. A button opens the special offers in the cash shop.</summary>
public sealed class PromotionalMultiplePacksContent : IFullscreenMessageContent
{
    public override void InitializeContent(IFullscreenMessage message) { }

    // Bound to the buttons.

    public void OnCloseButtonPressed()
    {
        CloseContent();
        FullscreenMessageManager.Instance.CloseMessage();
    }

    public void OnLookButtonPressed()
    {
        OnCloseButtonPressed();
        CashShopManager.TryGetInstance?.DisplayCashShop(CashShopCategory.SpecialOffer);
    }
}

/// <summary>The message's content for one pack, which the player can buy directly.</summary>
public sealed class PromotionalSinglePackContent : IFullscreenMessageContent
{
    /// <summary>
    /// Number of levels from this object up to the container of the whole message. When purchased amounts fly to the header, they are drawn in front
    /// of everything in that container.
    /// </summary>
    private const int LevelsToAnchor = 3;

    [Authored]
    internal DiscountPanel _discountPanelTemplate = null!;

    private DiscountPanel? _discountPanel;
    private DiscountContainer? _discountDisplayed;
    private QuorPurchaseContext? _purchaseContext;

    public override void InitializeContent(IFullscreenMessage message)
    {
        // The discount may have ended while the message waited.
        if (message is not PromotionalPackMessage { Packs: [var discount] } || discount.GetDuration() <= 0)
        {
            FullscreenMessageManager.Instance.CloseMessage();
            return;
        }
        _discountDisplayed = discount;
        _discountPanel = DiscountPanel.Make(_discountPanelTemplate, Transform);
        _purchaseContext = _discountPanel.InitializePanel(
            discount,
            DiscountPanel.FindAncestor(Transform, LevelsToAnchor),
            OnPurchaseButtonPressed,
            OnCloseButtonPressed
        );
        _discountPanel.AnimationFinished += OnPurchaseAnimationFinished;
    }

    public override SceneObject? GetFirstSelectable() =>
        _discountPanel != null ? _discountPanel._buyButton.SceneObject : base.GetFirstSelectable();

    public void OnPurchaseButtonPressed(DiscountContainer discount)
    {
        if (DiscountManager.TryGetInstance is not { } discounts)
            return;
        if (discount is CustomDiscount { Type: DiscountType.Custom } custom)
            custom.DiscountPurchaseCallback?.Invoke(custom, discounts.FollowPurchase(OnPurchaseFinished));
        else if (_discountDisplayed?.Type == DiscountType.InGame && _purchaseContext is { } context)
            PurchaseHelper.SafePurchase(context, discounts.FollowPurchase(OnPurchaseFinished));
        else if (CashShopManager.TryGetInstance is { } shop && CashShopManager.GetDescriptionFromDiscountContainer(discount) is { } pack)
            shop.PurchasePack(pack, discounts.FollowPurchase(OnPurchaseFinished), null);
        else
            OnPurchaseFinished(PurchaseResult.Fail);
    }

    public void OnCloseButtonPressed(DiscountContainer? discount)
    {
        CloseContent();
        FullscreenMessageManager.Instance.CloseMessage();
    }

    public void OnPurchaseFinished(PurchaseResult result)
    {
        if (_discountPanel != null)
            _discountPanel.HandleResult(result);
    }

    /// <summary>Ends the discount after the purchase.</summary>
    public void OnPurchaseAnimationFinished(DiscountContainer? container)
    {
        if (_discountPanel != null)
            _discountPanel.AnimationFinished -= OnPurchaseAnimationFinished;
        container?.StopTimer(shouldRemoveDiscount: true);
    }

    public override void CloseContent()
    {
        base.CloseContent();
        if (_discountPanel != null)
        {
            _discountPanel.AnimationFinished -= OnPurchaseAnimationFinished;
            _discountPanel.TerminatePanel();
            Destroy(_discountPanel.SceneObject);
        }
        _discountPanel = null;
        _discountDisplayed = null;
        _purchaseContext = null;
    }

    protected override void OnDestroy()
    {
        CloseContent();
        base.OnDestroy();
    }
}
