/*
 * Shows one active discount as a cell of the shop's list. InitializePack looks the discount up by
 * the ids of its packs and creates a DiscountPanel, which reports a press and gets the result of
 * the purchase through OnPackPurchased. The discount is ended only when the panel's animation has
 * finished. Once DiscountManager reports that it was removed, for whatever reason, Refresh reopens
 * the special offers after a few frames.
 */
using System.Collections;
using Purchase;

namespace Zorvik.UI;

/// <summary>A discount in the cash shop's list.</summary>
public sealed class DiscountPack : ICashShopPack
{
    /// <summary>
    /// Number of levels from this object up to the container of all packs. When purchased amounts fly to the header, they are drawn in front of
    /// everything in that container.
    /// </summary>
    private const int LevelsToAnchor = 3;

    private const int FramesToRefresh = 10;

    [Authored]
    internal DiscountPanel _discountPanelTemplate = null!;

    private DiscountPanel? _discountPanel;
    private DiscountContainer? _discountDisplayed;
    private bool _isRefreshing;

    // Bound to the whole cell.
    public void OnCellPressed()
    {
        if (_discountPanel != null)
            _discountPanel.OnPurchaseDiscountButtonPressed();
    }

    protected override void InitializePack()
    {
        // If the cell is initialized again, the old panel and its subscription would otherwise
        // remain beside the new ones.
        ReleasePanel();
        // Without a matching active discount, the cell stays empty and subscribes to nothing.
        if (
            CurrentPack is not { PurchasableItem: { } item } pack
            || DiscountManager.TryGetInstance is not { } discounts
            || discounts.FindActive(DiscountContainer.MakeID(item.Id, pack.ExtraPurchasableItem?.UniqueID ?? "")) is not { } discount
        )
            return;
        _discountDisplayed = discount;
        _discountPanel = DiscountPanel.Make(_discountPanelTemplate, Transform);
        _discountPanel.InitializePanel(
            discount,
            DiscountPanel.FindAncestor(Transform, LevelsToAnchor),
            OnPurchasePressed,
            closeButtonCallback: null
        );
        _discountPanel.AnimationFinished += OnAnimationFinished;
        discounts.OnDiscountFinished += OnDiscountFinished;
    }

    protected override void OnPackPurchased(PurchaseResult result)
    {
        if (_discountPanel != null)
            _discountPanel.HandleResult(result);
    }

    protected override void OnDisable()
    {
        ReleasePanel();
        base.OnDisable();
    }

    private void OnPurchasePressed(DiscountContainer discount)
    {
        // A custom discount brings its own purchase; the others use the purchase of the base
        // class.
        if (discount is CustomDiscount { Type: DiscountType.Custom } custom)
            custom.DiscountPurchaseCallback?.Invoke(custom, OnPackPurchased);
        else
            OnPurchaseButtonPressed();
    }

    private void OnAnimationFinished(DiscountContainer discount)
    {
        if (_discountPanel != null)
            _discountPanel.AnimationFinished -= OnAnimationFinished;
        discount.StopTimer(shouldRemoveDiscount: true);
    }

    private void OnDiscountFinished(DiscountContainer discount)
    {
        // The event comes for every discount, but only the one shown here counts. A second event
        // during the wait must not start another Refresh.
        if (_isRefreshing || !ReferenceEquals(discount, _discountDisplayed) || !IsActiveAndEnabled)
            return;
        _isRefreshing = true;
        StartRoutine(Refresh());
    }

    private IEnumerator Refresh()
    {
        for (int i = 0; i < FramesToRefresh; i++)
            yield return null;
        _isRefreshing = false;
        CashShopManager.TryGetInstance?.DisplayCashShop(CashShopCategory.SpecialOffer);
    }

    private void ReleasePanel()
    {
        if (DiscountManager.TryGetInstance is { } discounts)
            discounts.OnDiscountFinished -= OnDiscountFinished;
        if (_discountPanel != null)
        {
            _discountPanel.TerminatePanel();
            Destroy(_discountPanel.SceneObject);
        }
        _discountPanel = null;
        _discountDisplayed = null;
        // Allows a refresh again if the cell is reused after being disabled during the wait.
        _isRefreshing = false;
    }
}
