using MessageBoard;
using Network;
using Purchase;
using QuorProfile;
using RaceData;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.DownloadableData;
using Zorvik.Race;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>Leads the player through one phase of a car event. His progress is part of the world map's record, so it is known once that is open.</summary>
public abstract partial class CarEventAgent : SeasonalContentAgent
{
    [DtdSerializeField] internal string _mapIconSpritePath = "";

    /// <summary>Empty for the map's own sign.</summary>
    public string MapIconSpritePath => _mapIconSpritePath;

    /// <summary>While it is active.</summary>
    public CarEventDescription? CarEventDescription => ContentDescription as CarEventDescription;

    /// <summary>None before <see cref="Join"/>.</summary>
    public QuorCarEventProfile? CarEventProfile { get; private set; }

    public virtual bool HasMapIcon => true;

    protected abstract SeasonalContentPhase Phase { get; }

    /// <summary>The car that the event lends. None where it lends none any more.</summary>
    protected virtual VehicleProfileGeneratorSettings? LentCar => null;

    /// <summary>Finds how far the player is, or lets him begin. False as long as he hasn't opened the map.</summary>
    public bool Join()
    {
        if (CarEventDescription is not { } description || QuorPlayerProgressionHelper.FindProfile() is not { } career) return false;
        CarEventProfile = career.GetOrCreateCarEvent(description);
        CarEventProfile.Phase = Phase;
        if (CarEventProfile.Vehicles.Count == 0 && LentCar?.GenerateRandomProfile() is { } car)
        {
            car.UniqueID = career.AllocateNextVehicleUID();
            CarEventProfile.Vehicles.Add(car);
        }
        if (CarEventProfile.IsDirty()) QuorPlayerProgressionHelper.SaveProfile();
        return true;
    }

    /// <summary>The player has pressed the event's icon.</summary>
    public virtual void Trigger()
    {
    }

    /// <summary>None where nothing is left to drive.</summary>
    public virtual CarEventRaceData? GenerateRaceModeData() => null;

    public override void Delete()
    {
        base.Delete();
        CarEventProfile = null;
    }

    protected override void Started(ISeasonalContentDescription description, IPlayerProfile playerProfile,
        ref ProfileUploadFlags uploadFlagsOnPlayer, ref ProfileUploadFlags uploadFlagsOnSeasonal, ref QuorHttpRestRequestPool? requestPool)
    {
        base.Started(description, playerProfile, ref uploadFlagsOnPlayer, ref uploadFlagsOnSeasonal, ref requestPool);
        Join();
    }
}

/// <summary>Before the event begins, its car can be tried.</summary>
public sealed class CarEventAgentPreview : CarEventAgent
{
    [DtdSerializeField] internal VehicleProfileGeneratorSettings _vehicleSettings = new();
    [DtdSerializeField] internal int _raceUID;

    public VehicleProfileGeneratorSettings VehicleSettings => _vehicleSettings;

    protected override SeasonalContentPhase Phase => SeasonalContentPhase.Preview;
    protected override VehicleProfileGeneratorSettings LentCar => _vehicleSettings;

    public override void Trigger()
    {
        if (!Join() || CarEventDescription is not { } description) return;
        ConfirmDialogManager.TryGetInstance?.QueueDialog("CAREVENT_TESTDRIVE", answer =>
        {
            if (answer.Result == DialogButtonResult.Confirm) LaunchTestDrive();
        }, removeCloseButton: false, removeDefaultButton: false, shouldCloseMessageBoardAfterClick: true)
            ?.AddReplacementString(DialogTextPart.Body, "%%carName%%", CarEventHelpers.GetVehicleName(description, Phase));
    }

    public void LaunchTestDrive()
    {
        if (GenerateRaceModeData() is { } data) TestDriveHelper.LaunchTestDrive(data);
    }

    public override bool CanPurchaseGoalVehicle(int vehicleUID) => false;

    public override CarEventRaceData? GenerateRaceModeData() => MapElementCatalog.Current is { } map && map.ContainsRace(_raceUID)
        ? new(this, null, null, map.FindMapElementRace(_raceUID), RaceModeModifier.TestDrive, RaceDataPresets.Default | RaceModeDataParameters.PracticeMode, float.MaxValue)
        : null;
}

/// <summary>The event itself: the player drives its next race.</summary>
public sealed class CarEventAgentOngoing : CarEventAgent
{
    [DtdSerializeField] internal VehicleProfileGeneratorSettings _vehicleSettings = new();
    [DtdSerializeField] internal bool _useWearDownModifier;
    [DtdSerializeField] internal float _wearDownPerBlock;

    public VehicleProfileGeneratorSettings VehicleSettings => _vehicleSettings;

    protected override SeasonalContentPhase Phase => SeasonalContentPhase.Ongoing;
    protected override VehicleProfileGeneratorSettings LentCar => _vehicleSettings;

    /// <summary>His way through the event opens over the map.</summary>
    public override void Trigger()
    {
        if (Join() && Map.Map.Current?.CarEvents?.CarEventUI is { } screen) screen.Show();
    }

    public override CarEventRaceData? GenerateRaceModeData()
    {
        if (CarEventDescription is not { } description || CarEventProfile is not { } progress || description.FindRace(progress.CurrentRaceIndex) is not { } race) return null;
        MapElementCatalog map = MapElementCatalog.Current!;
        return new CarEventRaceData(this, description.FindRaceFromGlobalIndex(progress.CurrentRaceIndex),
            map.ContainsEvent(description.MapElementEventId) ? map.FindEvent(description.MapElementEventId) : null, race, RaceModeModifier.CarEvent, parameters: null,
            _useWearDownModifier ? _wearDownPerBlock : float.MaxValue);
    }

    /// <param name="gaveUp">The player didn't want to wait for its content, or the event has ended meanwhile.</param>
    public void LaunchRace(Action gaveUp)
    {
        if (GenerateRaceModeData() is not { Race: Zorvik.Brenik.Catalogs.Race race } data)
        {
            gaveUp();
            return;
        }
        DownloadableDataProgressionManager.DownloadDataTagsFromIRaceHelper(race, TestDriveHelper.GetSceneName(race), data, (isCancelled, _, level, _) =>
        {
            if (isCancelled) gaveUp();
            else GameManager.Instance.PushGameMode(level, race.GetGameMode(RaceModeModifier.CarEvent), data);
        });
    }
}

/// <summary>The event is over, and its icon is gone.</summary>
public sealed class CarEventAgentResults : CarEventAgent
{
    public override bool HasMapIcon => false;

    protected override SeasonalContentPhase Phase => SeasonalContentPhase.Results;

    /// <summary>Who has finished a tier on the last evening gets its prize all the same.</summary>
    public void PayFinishedTiers()
    {
        if (CarEventDescription is not { } description || CarEventProfile is not { } progress) return;
        foreach (CarEventTierDescription tier in description.RacingTiers.Take(description.ComputeTierIndexFromRaceIndex(progress.CurrentRaceIndex)))
            if (tier.GetPurchasableTierDescription() is { } prize && new QuorPurchaseContext(prize, 1, true, progress) is { IsOwned: false } unpaid) PurchaseHelper.SafePurchase(unpaid);
    }
}
