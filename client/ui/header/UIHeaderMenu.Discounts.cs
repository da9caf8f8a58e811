namespace Zorvik.UI;

// What costs less for a while is advertised below the header.
public sealed partial class UIHeaderMenu
{
    private void ShowDiscountBanner()
    {
        if (DiscountBannerUIContainer is not null || DiscountManager.TryGetInstance is not { ActiveDiscounts.Count: > 0 } discounts) return;
        discounts.OnDiscountFinished += OnDiscountFinished;
        DiscountBannerUIContainer = new BundledMenuContainer<IMenu>(Transform.Parent, UIDiscountBanner.Path, static banner => (banner as UIDiscountBanner)?.InitializeUI(OnDiscountBannerPressed));
        DiscountBannerUIContainer.LoadMenu();
    }

    private static void OnDiscountBannerPressed(DiscountContainer discount) => CashShopManager.TryGetInstance?.DisplaySpecificDiscount(discount);

    private void OnDiscountFinished(DiscountContainer discount)
    {
        if (DiscountBannerUIContainer?.ContainedMenu is UIDiscountBanner banner && ReferenceEquals(banner.DiscountDisplayed, discount)) banner.SetDiscountConsumed();
    }
}
