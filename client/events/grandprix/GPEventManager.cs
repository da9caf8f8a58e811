using SeasonalContent;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;

/// <summary>Manages the seasons of grands prix, and the player's progress in them.</summary>
public sealed partial class GPEventManager : KivoEventManager<GPEventManager>
{
    private KivoEventContainer? _kivoEventContainer;

    /// <summary>The current phase of each season that is announced, open, or showing its results.</summary>
    public List<GPEventSeasonAgent> ActiveSeasonAgents { get; } = [];

    public override KivoEventContainer KivoEventContainer
    {
        get => _kivoEventContainer ??= new GPEventSeasonContainer();
        set => _kivoEventContainer = value;
    }

    /// <summary>The grand prix that the player started last; null if there is none.</summary>
    public GPEventDescription? CurrentEvent => KivoEventContainer.CurrentEvent as GPEventDescription;

    /// <summary>The current phase of the season that the player viewed last; null if no phase is active.</summary>
    public GPEventSeasonAgent? CurSeasonAgent => Seasons?.CurSeasonAgent;

    private GPEventSeasonContainer? Seasons
    {
        get
        {
            if (KivoEventContainer is GPEventSeasonContainer seasons)
                return seasons;
            LogError("Container is not a GPEventSeasonContainer. This should not happened.");
            return null;
        }
    }

    /// <summary>
    /// Selects the season that the player is viewing. If another season was selected before, clears `CurrentEvent` and `SeasonalContentProfiles`.
    /// </summary>
    public void SetCurSeasonAgent(GPEventSeasonAgent? agent) => Seasons?.SetCurSeasonAgent(agent);

    /// <inheritdoc cref="SetCurSeasonAgent"/>
    public void SetCurSeason(GPEventSeasonDescription season) => Seasons?.SetCurSeason(season.UniqueID);

    /// <summary>Returns the ID of the season that the player viewed last, or -1 for none. The season may have ended.</summary>
    public int GetCurSeasonID() => Seasons?.GetCurSeasonID() ?? None;

    public GPEventSeasonDescription? GetCurSeasonDescription() => FindSeason(GetCurSeasonID());

    /// <summary>Returns a grand prix that is open on this track now. Prefers the season that the player viewed last.</summary>
    public GPEventDescription? FindEvent(KivoTrack track)
    {
        IEnumerable<GPEventSeasonDescription> openSeasons = SeasonalContentCatalog
            .ContentsDescriptions.OfType<GPEventSeasonDescription>()
            .Where(static season => season.IsOpen(SeasonalManager.GetSeasonalUTCNow()))
            .OrderByDescending(season => season.UniqueID == GetCurSeasonID())
            .ThenBy(static season => season.AgentsOngoing.UtcStart);
        IEnumerable<GPEventDescription> events = openSeasons
            .SelectMany(static season => season.GPEventDescriptionUIDs)
            .Select(SeasonalContentCatalog.FindSeasonalContent)
            .OfType<GPEventDescription>();
        return events.FirstOrDefault(grandPrix =>
            grandPrix.IsOpen(SeasonalManager.GetSeasonalUTCNow()) && grandPrix.GetFirstTrack(out _) == track
        );
    }

    /// <summary>
    /// Returns the player's progress in a grand prix. Prefers `SeasonalContentProfiles` to the copy in the player's profile, which is usually older.
    /// </summary>
    public override GPEventProfile? GetCurrentGPEventProfile(int gpEventProfileUID) =>
        KivoEventContainer.GetCurrentGPEventProfile(gpEventProfileUID) ?? FindOwn<GPEventProfile>(gpEventProfileUID);

    public override GPEventSeasonProfile? GetEventSeasonProfile(int gpEventProfileUID) =>
        KivoEventContainer.GetEventSeasonProfile(gpEventProfileUID) ?? FindOwn<GPEventSeasonProfile>(gpEventProfileUID);

    public override GPEventSeasonProfile? GetCurrentEventSeasonProfile() =>
        KivoEventContainer.GetCurrentEventSeasonProfile() ?? GetEventSeasonProfile(GetCurSeasonID());

    /// <summary>
    /// Adds a profile to `SeasonalContentProfiles` if it isn't there yet. When the services later replace this list, the game copies the previous
    /// points from the old list, so that it can still show an increase.
    /// </summary>
    public void AddProfileIfMissing(ISeasonalContentProfile profile)
    {
        if (SeasonalContentProfiles?.Contains(profile) != true)
            AddSeasonalContentProfile(profile);
    }

    public void StartSession(int gpEventUID, int serieID, int sessionIndex)
    {
        if (SeasonalContentCatalog.FindSeasonalContent(gpEventUID) is GPEventDescription description)
            StartSession(description, serieID, sessionIndex);
    }

    private static T? FindOwn<T>(int descriptionUID)
        where T : IKivoEventProfile
    {
        return GameManager.TryGetInstance?.PlayerProfile is { } player
            ? GPEventHelper.GetKivoEventProfile(player, descriptionUID) as T
            : null;
    }
}
