using DeduzazovudIrad;
using Jobs;
using Network;
using QuorProfile;
using RaceData;
using Zorvik.Common.Player;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>Leads the player through one phase of a car event. His progress is part of the world map's record, so it is known once that is open.</summary>
public abstract partial class CarEventAgent : SeasonalContentAgent
{
    /// <summary>Where the event takes place, if not over the map.</summary>
    [DtdSerializeField] internal string _sceneName = "";
    [DtdSerializeField] internal string _mapIconSpritePath = "";

    // What is shown on the way to a race and to the event's shop, and to newcomers.
    [DtdSerializeField] internal string _raceTransitionContentPath = "", _eventShopTransitionContentPath = "", _tutorialTeaserMenuPath = ""; // Stored; nothing reads them.

    public string SceneName => _sceneName;

    /// <summary>Empty for the map's own sign.</summary>
    public string MapIconSpritePath => _mapIconSpritePath;

    /// <summary>While it is active.</summary>
    public CarEventDescription? CarEventDescription => ContentDescription as CarEventDescription;

    /// <summary>None before <see cref="Join"/>.</summary>
    public QuorCarEventProfile? CarEventProfile { get; private set; }

    /// <summary>The event's cars, and what is done to them, are its own.</summary>
    public override IJobsOwnerProfile? AgentOwnerProfile => CarEventProfile;

    public virtual bool HasMapIcon => true;

    protected abstract SeasonalContentPhase Phase { get; }

    /// <summary>The car that the event lends.</summary>
    protected abstract VehicleProfileGeneratorSettings LoanCar { get; }

    /// <summary>Finds how far the player is, or lets him begin. False as long as he hasn't opened the map.</summary>
    public bool Join()
    {
        (ProfileUploadFlags player, ProfileUploadFlags seasonal) = (ProfileUploadFlags.Nothing, ProfileUploadFlags.Nothing);
        QuorHttpRestRequestPool? pool = null;
        if (!TryBind(ref player, ref seasonal, ref pool)) return false;
        UploadProfiles(player, seasonal, pool, forcePerformPool: true);
        return true;
    }

    /// <summary>The player has pressed the event's icon.</summary>
    public virtual void Trigger()
    {
    }

    /// <summary>What he may do where the event's cars stand.</summary>
    public virtual PermissionFlags GetShopPermissions() => PermissionFlags.ReturnToMap;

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
        TryBind(ref uploadFlagsOnPlayer, ref uploadFlagsOnSeasonal, ref requestPool);
    }

    /// <summary>The player has come into this phase, or is there again: nothing may happen twice.</summary>
    /// <param name="former">Where he was before.</param>
    protected virtual void OnJoined(QuorCarEventProfile progress, SeasonalContentPhase former, ref ProfileUploadFlags uploadFlagsOnSeasonal, ref QuorHttpRestRequestPool? requestPool)
    {
    }

    private bool TryBind(ref ProfileUploadFlags uploadFlagsOnPlayer, ref ProfileUploadFlags uploadFlagsOnSeasonal, ref QuorHttpRestRequestPool? requestPool)
    {
        if (CarEventDescription is not { } description || QuorPlayerProgressionHelper.FindProfile() is not { } career) return false;
        QuorCarEventProfile progress = CarEventProfile = career.GetOrCreateCarEvent(description);
        if (JobsManager.TryGetInstance is { } jobs && !jobs.KnowsOwner(progress)) jobs.PopulateFromProfile(progress);
        SeasonalContentPhase former = progress.Phase;
        progress.Phase = Phase;
        LendCar(career, progress);
        OnJoined(progress, former, ref uploadFlagsOnSeasonal, ref requestPool);
        if (!progress.IsDirty()) return true;
        uploadFlagsOnPlayer |= ProfileUploadFlags.SeasonalContent;
        QuorPlayerProgressionHelper.SaveProfile();
        return true;
    }

    /// <summary>Cars don't travel between devices. One that was bought elsewhere keeps its number here.</summary>
    private void LendCar(QuorPlayerProfile career, QuorCarEventProfile progress)
    {
        bool isBought = progress.AlreadyPurchasedVehicles.Count > 0;
        if (progress.Vehicles.Count > 0 || isBought && Phase == SeasonalContentPhase.Results || LoanCar.GenerateRandomProfile() is not { } car) return;
        car.UniqueID = isBought ? progress.AlreadyPurchasedVehicles[0] : career.AllocateNextVehicleUID();
        progress.Vehicles.Add(car);
    }
}
