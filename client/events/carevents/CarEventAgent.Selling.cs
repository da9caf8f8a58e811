using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;

namespace SeasonalContent;

// The event's car can be bought, for less with each tier that the player has finished.
public abstract partial class CarEventAgent
{
    private Listeners<Action<QuorVehicleProfile>> _goalVehiclePurchasedEvent;

    /// <summary>It stands among the player's own cars now.</summary>
    public event Action<QuorVehicleProfile> GoalVehiclePurchased
    {
        add => _goalVehiclePurchasedEvent.Add(value);
        remove => _goalVehiclePurchasedEvent.Remove(value);
    }

    private BundleDescription? GoalBundle =>
        DatabaseManager.TryGetInstance?.GetCatalog<PurchaseCatalog>()?.Description?.GetBundle(CarEventDescription?.PurchasableBundleUniqueID ?? "");

    /// <summary>Here or anywhere else.</summary>
    public bool HasAlreadyPurchasedGoalVehicle(int vehicleUID) => CarEventProfile?.AlreadyPurchasedVehicles.Contains(vehicleUID) == true
        || GoalBundle is { } bundle && bundle.Items.TrueForAll(static item => InventoryHelper.IsAlreadyPossessed(item));

    public virtual bool CanPurchaseGoalVehicle(int vehicleUID) =>
        !HasAlreadyPurchasedGoalVehicle(vehicleUID) && CarEventProfile?.Vehicles.Exists(car => car.UniqueID == vehicleUID) == true;

    /// <param name="unmodified">As if no tier were finished.</param>
    public QuorPurchaseContext? GenerateGoalVehiclePurchaseContext(bool unmodified)
    {
        if (CarEventDescription is not { } description || CarEventProfile is not { } progress || progress.Vehicles.Find(static _ => true) is not { } car
            || car.FindModelDescription() is not { } model) return null;
        if (GoalBundle is not { } bundle)
        {
            Logger.LogWarning(nameof(CarEventAgent), $"Could not find associated purchasable bundle (ID : {description.PurchasableBundleUniqueID}) for event {description.Name}");
            return null;
        }
        QuorPurchaseContext context = model.GeneratePurchaseContext(car, progress, bundle);
        return unmodified ? context : context.AddModifierInput(ModifierInputType.EventTier, description.ComputeTierIndexFromRaceIndex(progress.CurrentRaceIndex));
    }

    /// <summary>Answers whether the player is asked for it.</summary>
    public bool TryPurchaseVehicle(int vehicleUID)
    {
        if (!CanPurchaseGoalVehicle(vehicleUID) || GenerateGoalVehiclePurchaseContext(unmodified: false) is not { } context) return false;
        QuorCarEventProfile progress = CarEventProfile!;
        PurchaseHelper.SafePurchase(context, result =>
        {
            if (result != PurchaseResult.Success) return;
            progress.AlreadyPurchasedVehicles.Add(vehicleUID);
            QuorPlayerProgressionHelper.SaveProfile();
            if (progress.Vehicles.Find(car => car.UniqueID == vehicleUID) is { } bought) _goalVehiclePurchasedEvent.Alive?.Invoke(bought);
        });
        return true;
    }
}
