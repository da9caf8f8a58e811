using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;

/// <summary>Knows the seasons of grands prix, in which of them the player is, and how far he has come.</summary>
public sealed partial class GPEventManager : KivoEventManager<GPEventManager>
{
    private KivoEventContainer? _kivoEventContainer;

    /// <summary>Seasons that are announced, open, or show their results.</summary>
    public List<GPEventSeasonAgent> ActiveSeasonAgents { get; } = [];

    public override KivoEventContainer KivoEventContainer
    {
        get => _kivoEventContainer ??= new GPEventSeasonContainer();
        set => _kivoEventContainer = value;
    }

    /// <summary>None outside of a grand prix.</summary>
    public GPEventDescription? CurrentEvent => KivoEventContainer.CurrentEvent as GPEventDescription;

    /// <summary>Agent of the player's season, whichever of its phases runs.</summary>
    public GPEventSeasonAgent? CurSeasonAgent => Seasons?.CurSeasonAgent;

    private GPEventSeasonContainer? Seasons
    {
        get
        {
            if (KivoEventContainer is GPEventSeasonContainer seasons) return seasons;
            LogError("Container is not a GPEventSeasonContainer. This should not happened.");
            return null;
        }
    }

    /// <summary>The player looks at a season. What was told of another is forgotten.</summary>
    public void SetCurSeasonAgent(GPEventSeasonAgent? agent) => Seasons?.SetCurSeasonAgent(agent);

    /// <inheritdoc cref="SetCurSeasonAgent"/>
    public void SetCurSeason(GPEventSeasonDescription season) => Seasons?.SetCurSeason(season.UniqueID);

    /// <summary>Stays when the season is over: what was driven until then belongs to it. -1 before the player has looked at one.</summary>
    public int GetCurSeasonID() => Seasons?.GetCurSeasonID() ?? None;

    public GPEventSeasonDescription? GetCurSeasonDescription() => FindSeason(GetCurSeasonID());

    /// <summary>
    /// The grand prix that can be driven on a track now: that of the player's season, else of the one that is open for the longest time.
    /// </summary>
    public GPEventDescription? FindEvent(KivoTrack track) => SeasonalContentCatalog.ContentsDescriptions.OfType<GPEventSeasonDescription>()
        .Where(static season => season.IsOpen(SeasonalManager.GetSeasonalUTCNow()))
        .OrderByDescending(season => season.UniqueID == GetCurSeasonID()).ThenBy(static season => season.AgentsOngoing.UtcStart)
        .SelectMany(season => season.GPEventDescriptionUIDs).Select(SeasonalContentCatalog.FindSeasonalContent).OfType<GPEventDescription>()
        .FirstOrDefault(grandPrix => grandPrix.IsOpen(SeasonalManager.GetSeasonalUTCNow()) && grandPrix.GetFirstTrack(out _) == track);

    /// <summary>What was told since the player has signed in is newer than what was known then.</summary>
    public override GPEventProfile? GetCurrentGPEventProfile(int gpEventProfileUID) => KivoEventContainer.GetCurrentGPEventProfile(gpEventProfileUID)
        ?? FindOwn<GPEventProfile>(gpEventProfileUID);

    public override GPEventSeasonProfile? GetEventSeasonProfile(int gpEventProfileUID) => KivoEventContainer.GetEventSeasonProfile(gpEventProfileUID)
        ?? FindOwn<GPEventSeasonProfile>(gpEventProfileUID);

    public override GPEventSeasonProfile? GetCurrentEventSeasonProfile() => KivoEventContainer.GetCurrentEventSeasonProfile()
        ?? GetEventSeasonProfile(GetCurSeasonID());

    /// <summary>
    /// The player's own list is read anew with each look at the menu. What has just changed has to last longer, for it is still to be shown.
    /// </summary>
    public void Hold(ISeasonalContentProfile profile)
    {
        if (SeasonalContentProfiles?.Contains(profile) != true) AddSeasonalContentProfile(profile);
    }

    public void StartSession(int gpEventUID, int serieID, int sessionIndex)
    {
        if (SeasonalContentCatalog.FindSeasonalContent(gpEventUID) is GPEventDescription description) StartSession(description, serieID, sessionIndex);
    }

    private static T? FindOwn<T>(int descriptionUID) where T : IKivoEventProfile => GameManager.TryGetInstance?.PlayerProfile is { } player
        ? GPEventHelper.GetKivoEventProfile(player, descriptionUID) as T : null;
}
