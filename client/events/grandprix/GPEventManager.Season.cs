/*
 * Looks up seasons and keeps what the services send about them: overviews, reward tiers and the
 * agents of active seasons. Descriptions come from the catalog, whereas overviews and tiers are
 * stored by the Add and Set methods and stay empty until then. A season has two IDs, UniqueID in
 * the catalog and SeasonUID, which its grands prix share, and the lookups differ in which one they
 * expect. ClearPlayer drops the overviews and tiers, but keeps the catalog.
 */
using SeasonalContent;
using Zorvik.Kivo.Event;

// Data about seasons from the catalog and the services.
public sealed partial class GPEventManager
{
    private readonly Dictionary<int, GPEventSeasonOverviewProfile> _seasonOverviewProfilesList = [];
    /// <summary>
    /// Holds the tiers of single grands prix by their ID; those of the season are in SeasonTiers.
    /// </summary>
    private readonly Dictionary<int, GPEventTiers> _dictionnaryEventUIDTierDesc = [];
    private SeasonalContentCatalog? _seasonalContentCatalog;
    private Listeners<Action> _seasonOverviewProfilesRetrieved;

    public event Action SeasonOverviewProfilesRetrieved
    {
        add => _seasonOverviewProfilesRetrieved.Add(value);
        remove => _seasonOverviewProfilesRetrieved.Remove(value);
    }

    /// <summary>
    /// Cached after the first successful lookup. A failed one throws and stores nothing, so a later
    /// call tries again.
    /// </summary>
    public SeasonalContentCatalog SeasonalContentCatalog =>
        _seasonalContentCatalog ??= DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()
            ?? throw new InvalidOperationException("SeasonalContentCatalog was not found.");

    /// <summary>Whether the services have sent the overview of the seasons.</summary>
    public bool AreSeasonOverviewProfilesRetrieved { get; private set; }

    /// <summary>The tiers of the player's season. Empty until the services have sent them.</summary>
    public GPEventTiers SeasonTiers { get; private set; } = new();

    /// <summary>Returns the season with this ID in the catalog.</summary>
    public static GPEventSeasonDescription? FindSeason(int seasonUID) =>
        GPEventHelper.GetEventDescription<GPEventSeasonDescription>(seasonUID);

    /// <summary>Returns the season to which a grand prix belongs.</summary>
    public GPEventSeasonDescription? FindSeason(GPEventDescription grandPrix) =>
        SeasonalContentCatalog
            .ContentsDescriptions.OfType<GPEventSeasonDescription>()
            .FirstOrDefault(season => season.SeasonUID == grandPrix.SeasonUID);

    public override void UpdateSeasonActiveAgents()
    {
        // Hands over the shared list to be filled. Without a manager the list stays as it is, and
        // the two GetActive methods below see only what the last update left in it.
        if (SeasonalManager.TryGetInstance is { } seasons)
            seasons.RetrieveOngoingSeasonalAgents(ActiveSeasonAgents);
    }

    public GPEventSeasonAgent? GetActiveSeasonAgent(int seasonUID)
    {
        // Compares the catalog ID, whereas GetActiveSeasonDescription compares SeasonUID. Passing
        // the wrong one of the two finds nothing or another season.
        GPEventSeasonAgent? found = ActiveSeasonAgents.Find(agent =>
            agent.ContentDescription is GPEventSeasonDescription season && season.UniqueID == seasonUID
        );
        if (found is null)
            LogError($"Season UID {seasonUID} not active");
        return found;
    }

    /// <param name="seasonUID">The season's <see cref="GPEventSeasonDescription.SeasonUID"/>, not its ID in the catalog.</param>
    public GPEventSeasonDescription? GetActiveSeasonDescription(int seasonUID)
    {
        GPEventSeasonDescription? found = ActiveSeasonAgents
            .Select(static agent => agent.ContentDescription)
            .OfType<GPEventSeasonDescription>()
            .FirstOrDefault(season => season.SeasonUID == seasonUID);
        if (found is null)
            LogError($"Season UID {seasonUID} not active");
        return found;
    }

    /// <summary>
    /// Does the same lookup as FindSeason, but logs an error on a miss. Use FindSeason where a
    /// missing season is normal.
    /// </summary>
    public GPEventSeasonDescription? GetSeasonDescription(int seasonUID)
    {
        GPEventSeasonDescription? found = FindSeason(seasonUID);
        if (found is null)
            LogError($"Unable to find season description with UID {seasonUID}");
        return found;
    }

    /// <summary>Returns whether a season is running. The end date itself still counts.</summary>
    public bool IsSeasonOnGoing(GPEventSeasonDescription? seasonDescription)
    {
        if (SeasonalManager.TryGetInstance is null)
            return Miss("No seasonal manager instance found");
        // IsOpen yields null only if there is no description, so only then is Miss called. A
        // season that is merely closed returns false without an error in the log.
        return seasonDescription?.IsOpen(SeasonalManager.GetSeasonalUTCNow()) ?? Miss("Provided season description is null");

        static bool Miss(string what)
        {
            LogError(what);
            return false;
        }
    }

    public GPEventSeasonOverviewProfile? GetSeasonOverviewProfile(int seasonUID) =>
        _seasonOverviewProfilesList.GetValueOrDefault(seasonUID);

    public void AddSeasonOverviewProfile(int seasonUID, GPEventSeasonOverviewProfile profile) =>
        _seasonOverviewProfilesList[seasonUID] = profile;

    public void TriggerSeasonOverviewProfilesRetrieved()
    {
        // Set before the listeners run, so that they already see true. Add the profiles before
        // calling this method. Whoever subscribes later has to check the property first, because
        // the event isn't raised again for them.
        AreSeasonOverviewProfilesRetrieved = true;
        _seasonOverviewProfilesRetrieved.Alive?.Invoke();
    }

    public GPEventTiers? GetGPEventTiers(int eventUID) => _dictionnaryEventUIDTierDesc.GetValueOrDefault(eventUID);

    public void SetGPEventTiersDescFromJSON(int gpEventUID, JSONNode? json)
    {
        // An existing object is updated in place, so that references from GetGPEventTiers stay
        // current. An unknown ID gets an entry even if the data is null.
        if (!_dictionnaryEventUIDTierDesc.TryGetValue(gpEventUID, out GPEventTiers? tiers))
        {
            tiers = new GPEventTiers();
            _dictionnaryEventUIDTierDesc[gpEventUID] = tiers;
        }
        tiers.SetFromJSON(json);
    }

    public void SetSeasonTiersDescFromJSON(JSONNode? json) => SeasonTiers.SetFromJSON(json);

    public GPEventTierDesc? GetSeasonTierDescByTier(int tier) => SeasonTiers.GetTierDescByTier(tier);

    /// <summary>
    /// Passes the rank on unchecked; the rule that a rank below 1 has no tier is applied only by
    /// the Compute methods, through FindTier.
    /// </summary>
    public GPEventTierDesc? GetSeasonTierDescByRank(int rank) => SeasonTiers.GetTierDescByRank(rank);

    /// <summary>Returns the reward tier for a rank.</summary>
    /// <param name="eventUID">The player's season, or one of its grands prix.</param>
    public int ComputeTierFromRank(int eventUID, int rank) =>
        eventUID == GetCurSeasonID() ? ComputeSeasonTierFromRank(rank) : ComputeGPEventTierFromRank(eventUID, rank);

    public override int ComputeSeasonTierFromRank(int rank) => FindTier(SeasonTiers, rank);

    /// <summary>
    /// Gives -1 as long as no tiers have been stored for this grand prix, just as for rank 0.
    /// </summary>
    public int ComputeGPEventTierFromRank(int gpEventUID, int rank) => FindTier(GetGPEventTiers(gpEventUID), rank);

    protected override void ClearPlayer()
    {
        base.ClearPlayer();
        _seasonOverviewProfilesList.Clear();
        _dictionnaryEventUIDTierDesc.Clear();
        AreSeasonOverviewProfilesRetrieved = false;
        // Replaced instead of emptied, so whoever kept the former object still sees the previous
        // player's tiers. Read the property again after a change of player.
        SeasonTiers = new GPEventTiers();
    }

    /// <summary>Returns the tier for a rank, or -1 if there is none.</summary>
    private static int FindTier(GPEventTiers? tiers, int rank) => rank > 0 ? tiers?.GetTierDescByRank(rank)?.Tier ?? None : None;
}
