using DeduzazovudIrad;
using Network;
using QuorProfile;
using RaceData;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.DownloadableData;
using Zorvik.Race;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>
/// The main phase of a car event, in which the player drives one race after another. Cars bought here can also be driven in other races.
/// </summary>
public sealed class CarEventAgentOngoing : CarEventAgent
{
    public enum OverrideBehaviour
    {
        Add = 0,
        Remove = 1,
    }

    [DtdSerializeField]
    internal VehicleProfileGeneratorSettings _vehicleSettings = new();

    [DtdSerializeField]
    internal bool _useWearDownModifier;

    [DtdSerializeField]
    internal float _wearDownPerBlock;

    public VehicleProfileGeneratorSettings VehicleSettings => _vehicleSettings;

    protected override SeasonalContentPhase Phase => SeasonalContentPhase.Ongoing;
    protected override VehicleProfileGeneratorSettings LoanCar => _vehicleSettings;

    /// <summary>Opens the list of the event's races above the map.</summary>
    public override void Trigger()
    {
        if (Join() && Map.Map.Current?.CarEvents?.CarEventUI is { } screen)
            screen.Show();
    }

    public override PermissionFlags GetShopPermissions() =>
        PermissionFlags.CloseUpParkedCars
        | PermissionFlags.CloseUpPimpedCars
        | PermissionFlags.SelectBuildings
        | PermissionFlags.UnselectBuildings
        | PermissionFlags.ReturnToMap
        | PermissionFlags.MoveEngineers
        | PermissionFlags.MoveCars
        | PermissionFlags.PimpVehicles
        | PermissionFlags.RepairVehicles
        | PermissionFlags.FastTrackVehicles
        | PermissionFlags.FastTrackRepair
        | PermissionFlags.CancelWorkInProgress
        | PermissionFlags.ShowWorkInProgressUI
        | PermissionFlags.ShowSelectionContextualUI
        | PermissionFlags.CollectPendingRewards;

    public override CarEventRaceData? GenerateRaceModeData()
    {
        if (CarEventDescription is not { } description || CarEventProfile is not { } progress)
            return null;
        return description.FindRaceFromGlobalIndex(progress.CurrentRaceIndex) is { } next ? GenerateRaceModeData(next) : null;
    }

    /// <param name="eventRaceDescription">One of this event's races.</param>
    public CarEventRaceData? GenerateRaceModeData(CarEventRaceDescription eventRaceDescription)
    {
        if (
            CarEventDescription is not { } description
            || MapElementCatalog.Current is not { } map
            || !map.ContainsRace(eventRaceDescription.RaceUID)
        )
            return null;
        return new CarEventRaceData(
            this,
            eventRaceDescription,
            map.ContainsEvent(description.MapElementEventId) ? map.FindEvent(description.MapElementEventId) : null,
            map.FindMapElementRace(eventRaceDescription.RaceUID),
            RaceModeModifier.CarEvent,
            parameters: null,
            _useWearDownModifier ? _wearDownPerBlock : float.MaxValue
        );
    }

    /// <param name="gaveUp">Called if the race doesn't start, for example because the player has cancelled the download.</param>
    public void LaunchRace(CarEventRaceDescription eventRaceDescription, Action gaveUp)
    {
        if (GenerateRaceModeData(eventRaceDescription) is not { Race: Zorvik.Brenik.Catalogs.Race race } data)
        {
            gaveUp();
            return;
        }
        DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(
            race,
            TestDriveHelper.GetSceneName(race),
            data,
            (isCancelled, _, level, _) =>
            {
                if (isCancelled)
                    gaveUp();
                else
                    GameManager.Instance.PushGameMode(level, race.GetGameMode(RaceModeModifier.CarEvent), data);
            }
        );
    }

    public void ChangeOverrides(OverrideBehaviour overrideBhv) => ChangePlayerExtraVehicles(overrideBhv);

    protected override void OnJoined(
        QuorCarEventProfile progress,
        SeasonalContentPhase former,
        ref ProfileUploadFlags uploadFlagsOnSeasonal,
        ref QuorHttpRestRequestPool? requestPool
    ) => ChangePlayerExtraVehicles(OverrideBehaviour.Add);

    protected override void Ended(ref ProfileUploadFlags uploadFlagsOnPlayer, ref ProfileUploadFlags uploadFlagsOnSeasonal)
    {
        base.Ended(ref uploadFlagsOnPlayer, ref uploadFlagsOnSeasonal);
        ChangePlayerExtraVehicles(OverrideBehaviour.Remove);
    }

    protected override void GoalVehiclePurchaseSucceeded(
        QuorVehicleProfile purchasedVehicleProfile,
        QuorHttpRestRequestPool? requestPool
    ) => ChangePlayerExtraVehicles(OverrideBehaviour.Add);

    /// <summary>
    /// Makes the cars bought in this event available in other races, or undoes this when the phase ends. The next phase moves them to the player's
    /// own cars.
    /// </summary>
    private void ChangePlayerExtraVehicles(OverrideBehaviour overrideBhv)
    {
        if (CarEventProfile is not { RootPlayerProfile: { } career } progress)
            return;
        foreach (QuorVehicleProfile car in progress.Vehicles)
        {
            if (!progress.AlreadyPurchasedVehicles.Contains(car.UniqueID))
                continue;
            PlayerExtraVehicle? lent = career.ExtraVehicles?.Find(extra => ReferenceEquals(extra.VehicleProfile, car));
            switch (overrideBhv)
            {
                case OverrideBehaviour.Add:
                    if (lent is null)
                        career.AddExtraVehicle(new QuorPlayerCarEventGoalVehicle(this, car));
                    break;
                case OverrideBehaviour.Remove:
                    if (lent is not null)
                        career.RemoveExtraVehicle(lent, delete: true);
                    break;
                default:
                    throw new NotImplementedException($"{overrideBhv}");
            }
        }
    }
}
