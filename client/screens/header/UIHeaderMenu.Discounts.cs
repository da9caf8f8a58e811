namespace Zorvik.UI;

// The banner below the header that advertises temporary discounts.
public sealed partial class UIHeaderMenu
{
    private void ShowDiscountBanner()
    {
        if (DiscountBannerUIContainer is not null || DiscountManager.TryGetInstance is not { ActiveDiscounts.Count: > 0 } discounts)
            return;
        discounts.OnDiscountFinished += OnDiscountFinished;
        DiscountBannerUIContainer = new BundledMenuContainer<IMenu>(Transform.Parent, UIDiscountBanner.Path, static banner =>
            (banner as UIDiscountBanner)?.InitializeUI(OnDiscountBannerPressed)
        );
        DiscountBannerUIContainer.LoadMenu();
    }

    /// <summary>Opens the discount in the cash shop. Discounts that the shop doesn't have are offered in a message.</summary>
    private static void OnDiscountBannerPressed(DiscountContainer discount)
    {
        if (CashShopManager.GetDescriptionFromDiscountContainer(discount) is null)
            DiscountManager.TryGetInstance?.DisplayFullscreenDiscountMessage([discount]);
        else
            CashShopManager.TryGetInstance?.DisplaySpecificDiscount(discount);
    }

    private void OnDiscountFinished(DiscountContainer discount)
    {
        if (DiscountBannerUIContainer?.ContainedMenu is UIDiscountBanner banner && ReferenceEquals(banner.DiscountDisplayed, discount))
            banner.SetDiscountConsumed();
    }
}
