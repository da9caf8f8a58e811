using System.Collections;
using System.Globalization;
using Purchase;
using Store;
using Vehicle;
using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

// Cars that have to be bought.
public sealed partial class CustoPanelPreviewer
{
    private const string PricePlaceholder = "%%price%%";

    [Authored]
    internal SceneObject? _buyButton;

    [Authored]
    internal SceneObject? _infoButton;

    [Authored]
    internal LocalizedRichText? _buyButtonText;

    [Authored]
    internal Image? _lockedCar;

    private QuorPurchaseContext? _context;

    /// <summary>Whether a purchase has been paid but the car hasn't arrived yet.</summary>
    private bool _isPurchaseOngoing;

    /// <summary>The offer for the displayed car, or null if it needn't be bought.</summary>
    private IQuorStoreItem? _currentCarStoreItem;

    // Bound to the buttons that buy the car and that show more information about it.

    public void OnBuyButtonClicked()
    {
        if (_context is not { } car)
            return;
        // Offer the free car of the player's pass first.
        if (PassGifts.IsCarAvailable)
        {
            ShopMenuPanel.SetupPendingRewardIfNeeded();
            return;
        }
        IQuorStoreItem? sold = _currentCarStoreItem;
        ShopAnalytics.ReportPurchaseIntent(sold);
        PurchaseHelper.SafePurchase(
            car,
            result =>
            {
                if (result != PurchaseResult.Success)
                    return;
                ShopAnalytics.Confirm(sold);
                _isPurchaseOngoing = true;
                WaitingIndicator.TryGetInstance?.DisplayWaiting(WaitForPurchase(), blockRaycasts: true);
            },
            OnRewardsReceived,
            noPremiumConfirmation: true
        );
    }

    public void OnInfoButtonClicked() => ShopPopup.TryGetInstance?.Show(ShopContentType.CarPack, _currentCarStoreItem, OnBuyButtonClicked);

    private static void ApplyRewards(List<RewardList>? rewards)
    {
        if (KivoPlayerProfile.Current is { } player)
            rewards?.ForEach(list => list.ApplyRewardsToProfile(player, silent: false));
    }

    private void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        _isPurchaseOngoing = false;
        if (!success)
            return;
        ApplyRewards(rewards);
        if (this != null)
            CheckButtons();
    }

    private IEnumerator WaitForPurchase()
    {
        while (_isPurchaseOngoing && this != null)
            yield return null;
    }

    /// <summary>Shows the price of the displayed car. Returns false if the car needn't be bought.</summary>
    private bool ShowPrice()
    {
        BundleDescription? offer = FindOffer();
        _context = offer is null ? null : new QuorPurchaseContext(offer);
        _currentCarStoreItem = offer is null
            ? null
            : QuorStoreManager.TryGetInstance?.GetPurchasable(offer) ?? new QuorInGameStoreItem(offer, [], Color.White);
        if (_context is { } car && _buyButtonText != null)
        {
            _buyButtonText.AddReplacementString(
                PricePlaceholder,
                FormatHelper.FormatPrice(
                    car,
                    FormatHelper.ConsumablesSeparator.None,
                    FormatHelper.ConsumablesFormatting.Default,
                    setFreeTextifEmpty: true
                )
            );
        }
        if (_buyButton != null)
            _buyButton.SetActive(offer is not null);
        if (_infoButton != null)
            _infoButton.SetActive(offer is not null);
        if (_lockedCar != null)
            _lockedCar.Enabled = offer is not null;
        return offer is not null;
    }

    private BundleDescription? FindOffer()
    {
        if (
            DatabaseManager.TryGetInstance is not { } database
            || database.GetCatalog<Catalog>()?.FindModelDescription(DisplayedModelDescUID) is not { } model
        )
            return null;
        string carId = model.VehicleDescription.UniqueID.ToString(CultureInfo.InvariantCulture);
        if (InventoryHelper.IsAlreadyPossessed(carId, PurchaseType.Vehicle))
            return null;
        return database.GetCatalog<PurchaseCatalog>()?.Description?.GetBundle(model.PurchasableBundleUniqueID);
    }
}
