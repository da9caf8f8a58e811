using Jobs;
using Network;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>
/// The phase after a car event. If the player has bought the event's car, it moves to the player's own cars. Otherwise, the player can still buy it.
/// </summary>
public sealed partial class CarEventAgentResults : CarEventAgent
{
    [DtdSerializeField]
    internal VehicleProfileGeneratorSettings _vehicleSettings = new();

    public VehicleProfileGeneratorSettings VehicleSettings => _vehicleSettings;

    public override bool HasMapIcon => false;

    protected override SeasonalContentPhase Phase => SeasonalContentPhase.Results;
    protected override VehicleProfileGeneratorSettings LoanCar => _vehicleSettings;

    public static bool IsInMap => GameManager.TryGetInstance?.CurrentGameMode is Map.Map;

    /// <summary>Moves the bought cars to the player's own cars. If a car is still being worked on, it follows when the work has ended.</summary>
    public void TryTransferPurchasedVehicles(QuorHttpRestRequestPool? requestPool)
    {
        TryTransferPurchasedVehicles();
        UploadProgress(requestPool);
    }

    public override void Delete()
    {
        base.Delete();
        DeleteDiscounts();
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
}
