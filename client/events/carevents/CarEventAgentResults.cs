using Jobs;
using Network;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;
using Zorvik.UI;

namespace SeasonalContent;

/// <summary>
/// The phase after a car event. If the player has bought the event's car, it moves to the player's own cars. Otherwise, the player can still buy it.
/// </summary>
public sealed class CarEventAgentResults : CarEventAgent
{
    private const string AnnouncedKey = "CarEventOfferAnnounced";

    [DtdSerializeField]
    internal VehicleProfileGeneratorSettings _vehicleSettings = new();

    private Dictionary<QuorVehicleProfile, CustomDiscount>? _currentDiscounts;
    private Action<PurchaseResult>? _purchaseFinishedCallback;

    public VehicleProfileGeneratorSettings VehicleSettings => _vehicleSettings;

    public override bool HasMapIcon => false;

    public static bool IsInMap => GameManager.TryGetInstance?.CurrentGameMode is Map.Map;

    protected override SeasonalContentPhase Phase => SeasonalContentPhase.Results;
    protected override VehicleProfileGeneratorSettings LoanCar => _vehicleSettings;

    /// <summary>Moves the bought cars to the player's own cars. If a car is still being worked on, it follows when the work has ended.</summary>
    public void TryTransferPurchasedVehicles(QuorHttpRestRequestPool? requestPool)
    {
        TryTransferPurchasedVehicles();
        UploadProgress(requestPool);
    }

    /// <summary>Offers the event's car at the reduced price that the player has reached.</summary>
    public void AddAllDiscounts()
    {
        bool isAnnounced = StoredPrefsHelper.TryGetInt(AnnouncedKey, out int announced) && announced == CarEventDescription?.UniqueID;
        foreach (QuorVehicleProfile car in CarEventProfile?.Vehicles.ToArray() ?? [])
            if (CanPurchaseGoalVehicle(car.UniqueID))
                AddDiscount(car, displayFullscreen: !isAnnounced);
    }

    /// <summary>Offers the car at a discount. Players without a finished tier get none, nor do players whose pass includes the car.</summary>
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
            cheaper.GetPrices(disregardPurchaseHistory: false),
            usual.GetPrices(disregardPurchaseHistory: false)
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

    public override void Delete()
    {
        base.Delete();
        foreach (CustomDiscount offer in _currentDiscounts?.Values.ToArray() ?? [])
            DiscountManager.RemoveDiscount(offer);
        _currentDiscounts = null;
        _purchaseFinishedCallback = null;
    }

    protected override void OnJoined(
        QuorCarEventProfile progress,
        SeasonalContentPhase former,
        ref ProfileUploadFlags uploadFlagsOnSeasonal,
        ref QuorHttpRestRequestPool? requestPool
    )
    {
        if (former == SeasonalContentPhase.Ongoing)
            foreach (QuorVehicleProfile car in progress.Vehicles)
                JobsHelper.FindVehicleCurrentJob(progress, car, discardFinishedJob: true)?.PromotionalFastTrack();
        if (former != SeasonalContentPhase.Results)
            uploadFlagsOnSeasonal |= ProfileUploadFlags.SeasonalContent;
        if (GameManager.TryGetInstance is not { } game)
            return;
        AddAllDiscounts();
        game.GameModeStarted += OnGameModeStartedAddDiscounts;
        if (IsInMap)
            TryTransferPurchasedVehicles();
        else
            game.GameModeStarted += OnGameModeStartedTransferPurchasedVehicles;
    }

    protected override void Ended(ref ProfileUploadFlags uploadFlagsOnPlayer, ref ProfileUploadFlags uploadFlagsOnSeasonal)
    {
        base.Ended(ref uploadFlagsOnPlayer, ref uploadFlagsOnSeasonal);
        foreach (QuorVehicleProfile car in CarEventProfile?.Vehicles.ToArray() ?? [])
            RemoveDiscount(car);
        if (GameManager.TryGetInstance is not { } game)
            return;
        game.GameModeStarted -= OnGameModeStartedAddDiscounts;
        game.GameModeStarted -= OnGameModeStartedTransferPurchasedVehicles;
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

    /// <summary>Adds the discounts again if a sign-in has removed them.</summary>
    private void OnGameModeStartedAddDiscounts(IGameMode gameMode) => AddAllDiscounts();

    private void TryTransferPurchasedVehicles()
    {
        if (CarEventProfile is not { } progress)
            return;
        foreach (int id in progress.AlreadyPurchasedVehicles.ToArray())
        {
            if (FindCar(id) is not { } car)
                continue;
            if (KivoPlayerProfile.Current?.Vehicles.Exists(own => own.UniqueID == id) == true)
            {
                Logger.LogWarning(
                    nameof(CarEventAgentResults),
                    $"Trying to transfer an event vehicle corresponding to an already purchased goal vehicle (UID : {id}). "
                        + "Problem is : that vehicle is in both event & player vehicles, that's fishy."
                );
                continue;
            }
            if (JobsHelper.FindVehicleCurrentJob(progress, car, discardFinishedJob: false) is not { } job)
                TransferGoalVehicleToPlayer(car);
            else if (job.IsFinished())
                job.AcknowledgeCompletion(rewardsCallback: (_, _) => OnTransferredVehicleJobAcknowledged(car, requestPool: null));
            else
                job.Finished += _ => TryTransferPurchasedVehicles(requestPool: null);
        }
    }

    private void TransferGoalVehicleToPlayer(QuorVehicleProfile purchasedVehicleProfile)
    {
        if (
            CarEventProfile is not { } progress
            || !progress.Vehicles.Exists(car => ReferenceEquals(car, purchasedVehicleProfile))
            || KivoPlayerProfile.Current is not { } player
        )
            return;
        int former = purchasedVehicleProfile.UniqueID;
        progress.Vehicles.RemoveAll(car => ReferenceEquals(car, purchasedVehicleProfile));
        player.AddPurchasedCar(purchasedVehicleProfile);
        // The car has a new ID now, which the selection on the map must use too.
        if (progress.RootPlayerProfile is { } career && career.LastSelectedVehicleId == former)
            career.LastSelectedVehicleId = purchasedVehicleProfile.UniqueID;
        QuorPlayerProgressionHelper.SaveProfile();
    }

    private void OnTransferredVehicleJobAcknowledged(QuorVehicleProfile car, QuorHttpRestRequestPool? requestPool)
    {
        TransferGoalVehicleToPlayer(car);
        UploadProgress(requestPool);
    }

    private void OnGameModeStartedTransferPurchasedVehicles(IGameMode gameMode)
    {
        if (gameMode is not Map.Map)
            return;
        GameManager.Instance.GameModeStarted -= OnGameModeStartedTransferPurchasedVehicles;
        TryTransferPurchasedVehicles(requestPool: null);
    }

    private void UploadProgress(QuorHttpRestRequestPool? requestPool) =>
        UploadProfiles(ProfileUploadFlags.SeasonalContent, ProfileUploadFlags.SeasonalContent, requestPool, forcePerformPool: false);

    private void InvokeCallback(PurchaseResult result)
    {
        Action<PurchaseResult>? callback = _purchaseFinishedCallback;
        _purchaseFinishedCallback = null;
        callback?.Invoke(result);
    }
}
