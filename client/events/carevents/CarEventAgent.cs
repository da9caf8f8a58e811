using DeduzazovudIrad;
using Jobs;
using Network;
using Purchase;
using QuorProfile;
using RaceData;
using Zorvik.Common.Player;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>Leads the player through one phase of a car event, and sells the event's car.</summary>
public abstract class CarEventAgent : SeasonalContentAgent
{
    /// <summary>The event's own scene; empty if the event takes place on the map. Stored, but not used.</summary>
    [DtdSerializeField]
    internal string _sceneName = "";

    [DtdSerializeField]
    internal string _mapIconSpritePath = "";

    // Paths of content. Stored; nothing reads them.
    [DtdSerializeField]
    internal string _raceTransitionContentPath = "";

    [DtdSerializeField]
    internal string _eventShopTransitionContentPath = "";

    /// <summary>A teaser for new players.</summary>
    [DtdSerializeField]
    internal string _tutorialTeaserMenuPath = "";

    private Listeners<Action<QuorVehicleProfile>> _goalVehiclePurchasedEvent;

    /// <summary>Raised when the player has bought the car.</summary>
    public event Action<QuorVehicleProfile> GoalVehiclePurchased
    {
        add => _goalVehiclePurchasedEvent.Add(value);
        remove => _goalVehiclePurchasedEvent.Remove(value);
    }

    public string SceneName => _sceneName;

    /// <summary>The path of the event's icon on the map. Empty for the map's default icon.</summary>
    public string MapIconSpritePath => _mapIconSpritePath;

    /// <summary>The event; null before the agent has started and after it was deleted.</summary>
    public CarEventDescription? CarEventDescription => ContentDescription as CarEventDescription;

    /// <summary>The player's progress in the event; null until the phase has started and the player has opened the map.</summary>
    public QuorCarEventProfile? CarEventProfile { get; private set; }

    /// <summary>The player's progress in the event, with the event's cars and the work on them.</summary>
    public override IJobsOwnerProfile? AgentOwnerProfile => CarEventProfile;

    public virtual bool HasMapIcon => true;

    protected abstract SeasonalContentPhase Phase { get; }

    /// <summary>The car that the event lends.</summary>
    protected abstract VehicleProfileGeneratorSettings LoanCar { get; }

    private BundleDescription? GoalBundle =>
        DatabaseManager
            .TryGetInstance?.GetCatalog<PurchaseCatalog>()
            ?.Description?.GetBundle(CarEventDescription?.PurchasableBundleUniqueID ?? "");

    /// <summary>Finds or creates the player's progress. Returns false if the player hasn't opened the map yet.</summary>
    public bool Join()
    {
        ProfileUploadFlags player = ProfileUploadFlags.Nothing;
        ProfileUploadFlags seasonal = ProfileUploadFlags.Nothing;
        QuorHttpRestRequestPool? pool = null;
        if (!TryBind(ref player, ref seasonal, ref pool))
            return false;
        UploadProfiles(player, seasonal, pool, forcePerformPool: true);
        return true;
    }

    /// <summary>Called when the player has pressed the event's icon.</summary>
    public virtual void Trigger() { }

    /// <summary>Returns what the player may do in the event's garage.</summary>
    public virtual PermissionFlags GetShopPermissions() => PermissionFlags.ReturnToMap;

    /// <summary>Returns the next race, or null if there is none left.</summary>
    public virtual CarEventRaceData? GenerateRaceModeData() => null;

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

    public override void Delete()
    {
        base.Delete();
        CarEventProfile = null;
    }

    protected override void Started(
        ISeasonalContentDescription description,
        IPlayerProfile playerProfile,
        ref ProfileUploadFlags uploadFlagsOnPlayer,
        ref ProfileUploadFlags uploadFlagsOnSeasonal,
        ref QuorHttpRestRequestPool? requestPool
    )
    {
        base.Started(description, playerProfile, ref uploadFlagsOnPlayer, ref uploadFlagsOnSeasonal, ref requestPool);
        TryBind(ref uploadFlagsOnPlayer, ref uploadFlagsOnSeasonal, ref requestPool);
    }

    /// <summary>
    /// Called each time the player joins the phase, for example after each restart of the game. Overrides must support repeated calls.
    /// </summary>
    /// <param name="former">The phase that the player joined last. This can be the current phase.</param>
    protected virtual void OnJoined(
        QuorCarEventProfile progress,
        SeasonalContentPhase former,
        ref ProfileUploadFlags uploadFlagsOnSeasonal,
        ref QuorHttpRestRequestPool? requestPool
    ) { }

    protected virtual void GoalVehiclePurchaseSucceeded(
        QuorVehicleProfile purchasedVehicleProfile,
        QuorHttpRestRequestPool? requestPool
    ) { }

    protected virtual void GoalVehiclePurchaseFailed(QuorVehicleProfile vehicleProfile) { }

    protected QuorVehicleProfile? FindCar(int vehicleUID) => CarEventProfile?.Vehicles.Find(car => car.UniqueID == vehicleUID);

    private bool TryBind(
        ref ProfileUploadFlags uploadFlagsOnPlayer,
        ref ProfileUploadFlags uploadFlagsOnSeasonal,
        ref QuorHttpRestRequestPool? requestPool
    )
    {
        if (CarEventDescription is not { } description || QuorPlayerProgressionHelper.FindProfile() is not { } career)
            return false;
        QuorCarEventProfile progress = career.GetOrCreateCarEvent(description);
        CarEventProfile = progress;
        if (JobsManager.TryGetInstance is { } jobs && !jobs.KnowsOwner(progress))
            jobs.PopulateFromProfile(progress);
        SeasonalContentPhase former = progress.Phase;
        progress.Phase = Phase;
        LendCar(career, progress);
        OnJoined(progress, former, ref uploadFlagsOnSeasonal, ref requestPool);
        if (!progress.IsDirty())
            return true;
        uploadFlagsOnPlayer |= ProfileUploadFlags.SeasonalContent;
        QuorPlayerProgressionHelper.SaveProfile();
        return true;
    }

    /// <summary>
    /// Adds the event's car to the player's progress if it is missing. Cars aren't synchronised between devices. If the player bought the car on
    /// another device, it gets the same ID here.
    /// </summary>
    private void LendCar(QuorPlayerProfile career, QuorCarEventProfile progress)
    {
        bool isBought = progress.AlreadyPurchasedVehicles.Count > 0;
        bool isOver = isBought && Phase == SeasonalContentPhase.Results;
        if (progress.Vehicles.Count > 0 || isOver || LoanCar.GenerateRandomProfile() is not { } car)
            return;
        car.UniqueID = isBought ? progress.AlreadyPurchasedVehicles[0] : career.AllocateNextVehicleUID();
        progress.Vehicles.Add(car);
    }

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
