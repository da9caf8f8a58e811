using System.Globalization;
using Purchase;
using Vehicle;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Customization.UI;

// Cars that have to be bought before they can be driven.
public sealed partial class CustoPanelPreviewer
{
    private const string PricePlaceholder = "%%price%%";

    [Authored(Optional = true)] internal SceneObject? _buyButton;
    [Authored(Optional = true)] internal LocalizedRichText? _buyButtonText;
    [Authored(Optional = true)] internal Image? _lockedCar;

    private QuorPurchaseContext? _context;

    // Bound to the button, which tells the price.
    public void OnBuyButtonClicked()
    {
        if (_context is { } car) PurchaseHelper.SafePurchase(car, resultCallback: null, OnRewardsReceived, noPremiumConfirmation: true);
    }

    private static void GiveRewards(List<RewardList>? rewards)
    {
        if (KivoPlayerProfile.Current is { } player) rewards?.ForEach(list => list.ApplyRewardsToProfile(player, silent: false));
    }

    /// <summary>The player may look at another car by now.</summary>
    private void OnRewardsReceived(bool success, List<RewardList>? rewards)
    {
        if (!success) return;
        GiveRewards(rewards);
        if (this != null) CheckButtons();
    }

    /// <summary>False for a car that the player needn't buy.</summary>
    private bool ShowPrice()
    {
        BundleDescription? offer = FindOffer();
        _context = offer is null ? null : new QuorPurchaseContext(offer);
        if (_context is { } car && _buyButtonText != null)
            _buyButtonText!.AddReplacementString(PricePlaceholder, FormatHelper.FormatPrice(car, FormatHelper.ConsumablesSeparator.None, FormatHelper.ConsumablesFormatting.Default, setFreeTextifEmpty: true));
        if (_buyButton != null) _buyButton!.SetActive(offer is not null);
        if (_lockedCar != null) _lockedCar!.Enabled = offer is not null;
        return offer is not null;
    }

    private BundleDescription? FindOffer() => DatabaseManager.TryGetInstance is { } database
        && database.GetCatalog<Catalog>()?.FindModelDescription(DisplayedModelDescUID) is { } model
        && !InventoryHelper.IsAlreadyPossessed(model.VehicleDescription.UniqueID.ToString(CultureInfo.InvariantCulture), PurchaseType.Vehicle)
            ? database.GetCatalog<PurchaseCatalog>()?.Description?.GetBundle(model.PurchasableBundleUniqueID) : null;
}
