using DeduzazovudIrad;
using Jobs;
using Network;
using QuorProfile;
using RaceData;
using Zorvik.Common.Player;
using Zorvik.Serialization;

namespace SeasonalContent;

/// <summary>Leads the player through one phase of a car event. The player's progress is only available after they have opened the map.</summary>
public abstract partial class CarEventAgent : SeasonalContentAgent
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
}
