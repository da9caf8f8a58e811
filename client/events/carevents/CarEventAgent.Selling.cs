using Jobs;
using Network;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;

namespace SeasonalContent;

// Sells the event's car. Its price decreases with each tier that the player has finished.
public abstract partial class CarEventAgent
{
    private Listeners<Action<QuorVehicleProfile>> _goalVehiclePurchasedEvent;

    /// <summary>Raised when the player has bought the car.</summary>
    public event Action<QuorVehicleProfile> GoalVehiclePurchased
    {
        add => _goalVehiclePurchasedEvent.Add(value);
        remove => _goalVehiclePurchasedEvent.Remove(value);
    }

    private BundleDescription? GoalBundle =>
        DatabaseManager
            .TryGetInstance?.GetCatalog<PurchaseCatalog>()
            ?.Description?.GetBundle(CarEventDescription?.PurchasableBundleUniqueID ?? "");

    /// <summary>Returns whether the player already owns the event's car. The other items of its bundle don't count.</summary>
    public bool HasAlreadyPurchasedGoalVehicle(int vehicleUID)
    {
        if (CarEventProfile?.AlreadyPurchasedVehicles.Contains(vehicleUID) == true)
            return true;
        return GoalBundle is { } bundle
            && bundle.Items.Exists(static item => InventoryHelper.IsAlreadyPossessed(item, PurchaseType.Vehicle));
    }

    public virtual bool CanPurchaseGoalVehicle(int vehicleUID) =>
        !HasAlreadyPurchasedGoalVehicle(vehicleUID) && FindCar(vehicleUID) is not null;

    /// <summary>Returns a purchase of the car, or null if there is no car to buy.</summary>
    /// <param name="unmodified">Whether to use the full price, without the reduction for finished tiers.</param>
    public QuorPurchaseContext? GenerateGoalVehiclePurchaseContext(bool unmodified)
    {
        if (
            CarEventDescription is not { } description
            || CarEventProfile is not { Vehicles: [var car, ..] } progress
            || car.FindModelDescription() is not { } model
        )
            return null;
        BundleDescription? bundle = GoalBundle;
        if (bundle is null)
        {
            Logger.LogWarning(
                nameof(CarEventAgent),
                $"Could not find associated purchasable bundle (ID : {description.PurchasableBundleUniqueID}) for event {description.Name}"
            );
        }
        QuorPurchaseContext context = model.GeneratePurchaseContext(car, progress, bundle);
        return unmodified
            ? context
            : context.AddModifierInput(ModifierInputType.EventTier, description.ComputeTierIndexFromRaceIndex(progress.CurrentRaceIndex));
    }

    /// <summary>Asks the player to buy the car. Returns false if the car can't be bought.</summary>
    public bool TryPurchaseVehicle(int vehicleUID)
    {
        if (!CanPurchaseGoalVehicle(vehicleUID) || GenerateGoalVehiclePurchaseContext(unmodified: false) is not { } context)
            return false;
        QuorCarEventProfile progress = CarEventProfile!;
        QuorVehicleProfile car = FindCar(vehicleUID)!;
        PurchaseHelper.SafePurchase(context, result => OnGoalVehiclePurchaseResult(result, car, progress));
        return true;
    }

    /// <summary>Called when the work on the purchased car has ended, or immediately if the car needs no work.</summary>
    /// <param name="success">Whether the work was completed.</param>
    public void OnGoalVehiclePurchasedCurrentJobFinished(bool success, QuorVehicleProfile purchasedVehicleProfile)
    {
        if (success)
            GoalVehiclePurchaseSucceeded(purchasedVehicleProfile, requestPool: null);
    }

    protected virtual void GoalVehiclePurchaseSucceeded(
        QuorVehicleProfile purchasedVehicleProfile,
        QuorHttpRestRequestPool? requestPool
    ) { }

    protected virtual void GoalVehiclePurchaseFailed(QuorVehicleProfile vehicleProfile) { }

    protected QuorVehicleProfile? FindCar(int vehicleUID) => CarEventProfile?.Vehicles.Find(car => car.UniqueID == vehicleUID);

    /// <param name="progress">
    /// The player's progress at the start of the purchase. If the event's phase has ended since then, <see cref="CarEventProfile"/> is null.
    /// </param>
    private void OnGoalVehiclePurchaseResult(PurchaseResult result, QuorVehicleProfile car, QuorCarEventProfile progress)
    {
        if (result != PurchaseResult.Success)
        {
            GoalVehiclePurchaseFailed(car);
            return;
        }
        progress.AlreadyPurchasedVehicles.Add(car.UniqueID);
        QuorPlayerProgressionHelper.SaveProfile();
        QuorPlayerHelper.UploadProfilesPooled(ProfileUploadFlags.SeasonalContent, ignoreDirty: false, callback: null);
        _goalVehiclePurchasedEvent.Alive?.Invoke(car);
        if (JobsHelper.FindVehicleCurrentJob(progress, car, discardFinishedJob: true) is { } job)
            job.Finished += isDone => OnGoalVehiclePurchasedCurrentJobFinished(isDone, car);
        else
            OnGoalVehiclePurchasedCurrentJobFinished(success: true, car);
    }
}
