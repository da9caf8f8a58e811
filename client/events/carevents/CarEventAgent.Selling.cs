using Jobs;
using Network;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;

namespace SeasonalContent;

// The event's car can be bought, for less with each tier that the player has finished.
public abstract partial class CarEventAgent
{
    private Listeners<Action<QuorVehicleProfile>> _goalVehiclePurchasedEvent;

    /// <summary>The car is the player's now.</summary>
    public event Action<QuorVehicleProfile> GoalVehiclePurchased
    {
        add => _goalVehiclePurchasedEvent.Add(value);
        remove => _goalVehiclePurchasedEvent.Remove(value);
    }

    private BundleDescription? GoalBundle =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetBundle(CarEventDescription?.PurchasableBundleUniqueID ?? "");

    /// <summary>Here or anywhere else. What comes with the car can be had again and again.</summary>
    public bool HasAlreadyPurchasedGoalVehicle(int vehicleUID) => CarEventProfile?.AlreadyPurchasedVehicles.Contains(vehicleUID) == true
        || GoalBundle is { } bundle && bundle.Items.Exists(static item => InventoryHelper.IsAlreadyPossessed(item, PurchaseType.Vehicle));

    public virtual bool CanPurchaseGoalVehicle(int vehicleUID) => !HasAlreadyPurchasedGoalVehicle(vehicleUID) && FindCar(vehicleUID) is not null;

    /// <summary>None without a car to buy.</summary>
    /// <param name="unmodified">As if no tier were finished.</param>
    public QuorPurchaseContext? GenerateGoalVehiclePurchaseContext(bool unmodified)
    {
        if (CarEventDescription is not { } description || CarEventProfile is not { Vehicles: [var car, ..] } progress || car.FindModelDescription() is not { } model) return null;
        BundleDescription? bundle = GoalBundle;
        if (bundle is null)
            Logger.LogWarning(nameof(CarEventAgent), $"Could not find associated purchasable bundle (ID : {description.PurchasableBundleUniqueID}) for event {description.Name}");
        QuorPurchaseContext context = model.GeneratePurchaseContext(car, progress, bundle);
        return unmodified ? context : context.AddModifierInput(ModifierInputType.EventTier, description.ComputeTierIndexFromRaceIndex(progress.CurrentRaceIndex));
    }

    /// <summary>Answers whether the player is asked for it.</summary>
    public bool TryPurchaseVehicle(int vehicleUID)
    {
        if (!CanPurchaseGoalVehicle(vehicleUID) || GenerateGoalVehiclePurchaseContext(unmodified: false) is not { } context) return false;
        (QuorCarEventProfile progress, QuorVehicleProfile car) = (CarEventProfile!, FindCar(vehicleUID)!);
        PurchaseHelper.SafePurchase(context, result => OnGoalVehiclePurchaseResult(result, car, progress));
        return true;
    }

    /// <summary>What was being done to the car has ended.</summary>
    /// <param name="success">It was done.</param>
    public void OnGoalVehiclePurchasedCurrentJobFinished(bool success, QuorVehicleProfile purchasedVehicleProfile)
    {
        if (success) GoalVehiclePurchaseSucceeded(purchasedVehicleProfile, requestPool: null);
    }

    protected virtual void GoalVehiclePurchaseSucceeded(QuorVehicleProfile purchasedVehicleProfile, QuorHttpRestRequestPool? requestPool)
    {
    }

    protected virtual void GoalVehiclePurchaseFailed(QuorVehicleProfile vehicleProfile)
    {
    }

    protected QuorVehicleProfile? FindCar(int vehicleUID) => CarEventProfile?.Vehicles.Find(car => car.UniqueID == vehicleUID);

    /// <param name="progress">The event may have gone on to its next phase meanwhile.</param>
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
        if (JobsHelper.FindVehicleCurrentJob(progress, car, discardFinishedJob: true) is { } job) job.Finished += isDone => OnGoalVehiclePurchasedCurrentJobFinished(isDone, car);
        else OnGoalVehiclePurchasedCurrentJobFinished(success: true, car);
    }
}
