using Network;
using Purchase;
using QuorProfile;
using Zorvik.UI;

namespace SeasonalContent;

// After the event, offers the car at the reduced price that the player has reached.
public sealed partial class CarEventAgentResults
{
    private const string AnnouncedKey = "CarEventOfferAnnounced";

    private Dictionary<QuorVehicleProfile, CustomDiscount>? _currentDiscounts;
    private Action<PurchaseResult>? _purchaseFinishedCallback;

    public void AddAllDiscounts()
    {
        bool isAnnounced = StoredPrefsHelper.TryGetInt(AnnouncedKey, out int announced) && announced == CarEventDescription?.UniqueID;
        foreach (QuorVehicleProfile car in CarEventProfile?.Vehicles.ToArray() ?? [])
            if (CanPurchaseGoalVehicle(car.UniqueID))
                AddDiscount(car, displayFullscreen: !isAnnounced);
    }

    /// <summary>Offers the car at a discount. Players without a finished tier get none.</summary>
    /// <param name="displayFullscreen">Whether to advertise it, instead of only listing it.</param>
    public void AddDiscount(QuorVehicleProfile discountProfile, bool displayFullscreen)
    {
        if (
            DiscountManager.TryGetInstance is not { } discounts
            || CarEventDescription is not { } description
            || GenerateGoalVehiclePurchaseContext(unmodified: false) is not { } cheaper
            || GenerateGoalVehiclePurchaseContext(unmodified: true) is not { } usual
        )
            return;
        int percent = CarEventUI.ComputeRebate(
            cheaper.GetPrices(disregardPurchaseHistory: true),
            usual.GetPrices(disregardPurchaseHistory: true)
        );
        if (percent <= 0)
            return;
        string bundle = description.PurchasableBundleUniqueID;
        DiscountContainer? active = discounts.FindActive(DiscountContainer.MakeID(bundle, ""));
        if (active is CustomDiscount && _currentDiscounts?.GetValueOrDefault(discountProfile) == active)
            return;
        active ??= new DiscountContainer(
            DiscountType.InGame,
            bundle,
            "",
            description.DiscountImagePath,
            ZorvikTime.UtcNow + (UtcEnd - SeasonalManager.GetSeasonalUTCNow()),
            percent,
            description.DiscountLocalizedKey
        );
        CustomDiscount offer = discounts.ReplaceDiscountWithCustomVersion(active);
        offer.SetupCustomDiscount((container, callback) => OnDiscountPurchased(discountProfile, container, callback), cheaper, usual);
        _currentDiscounts ??= [];
        _currentDiscounts[discountProfile] = offer;
        if (!displayFullscreen)
            return;
        StoredPrefsHelper.SetInt(AnnouncedKey, description.UniqueID);
        discounts.Announce(offer);
    }

    public void RemoveDiscount(QuorVehicleProfile discountProfile)
    {
        if (DiscountManager.TryGetInstance is null || _currentDiscounts?.Remove(discountProfile, out CustomDiscount? offer) != true)
            return;
        DiscountManager.RemoveDiscount(offer);
        if (_currentDiscounts.Count == 0)
            _currentDiscounts = null;
    }

    /// <param name="purchaseFinishedCallback">Called once with the result.</param>
    public void OnDiscountPurchased(
        QuorVehicleProfile goalVehicleProfile,
        DiscountContainer container,
        Action<PurchaseResult> purchaseFinishedCallback
    )
    {
        _purchaseFinishedCallback = purchaseFinishedCallback;
        if (!TryPurchaseVehicle(goalVehicleProfile.UniqueID))
            InvokeCallback(PurchaseResult.Fail);
    }

    protected override void GoalVehiclePurchaseSucceeded(QuorVehicleProfile purchasedVehicleProfile, QuorHttpRestRequestPool? requestPool)
    {
        RemoveDiscount(purchasedVehicleProfile);
        InvokeCallback(PurchaseResult.Success);
        if (IsInMap)
            TryTransferPurchasedVehicles(requestPool);
        else if (GameManager.TryGetInstance is { } game)
            game.GameModeStarted += OnGameModeStartedTransferPurchasedVehicles;
    }

    protected override void GoalVehiclePurchaseFailed(QuorVehicleProfile vehicleProfile) => InvokeCallback(PurchaseResult.Fail);

    private void InvokeCallback(PurchaseResult result)
    {
        Action<PurchaseResult>? callback = _purchaseFinishedCallback;
        _purchaseFinishedCallback = null;
        callback?.Invoke(result);
    }

    /// <summary>Adds the discounts again if a sign-in has removed them.</summary>
    private void OnGameModeStartedAddDiscounts(IGameMode gameMode) => AddAllDiscounts();

    private void DeleteDiscounts()
    {
        foreach (CustomDiscount offer in _currentDiscounts?.Values.ToArray() ?? [])
            DiscountManager.RemoveDiscount(offer);
        _currentDiscounts = null;
        _purchaseFinishedCallback = null;
    }
}
