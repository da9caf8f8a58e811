using SeasonalContent;
using Zorvik.Kivo.Event;

// What the services tell of seasons.
public sealed partial class GPEventManager
{
    private readonly Dictionary<int, GPEventSeasonOverviewProfile> _seasonOverviewProfiles = [];
    private readonly Dictionary<int, GPEventTiers> _eventTiers = [];
    private Listeners<Action> _seasonOverviewProfilesRetrieved;

    public event Action SeasonOverviewProfilesRetrieved
    {
        add => _seasonOverviewProfilesRetrieved.Add(value);
        remove => _seasonOverviewProfilesRetrieved.Remove(value);
    }

    public IReadOnlyList<ISeasonalContentProfile> SeasonalContentProfiles => _seasonalContentProfiles;

    /// <summary>The services have told all seasons.</summary>
    public bool AreSeasonOverviewProfilesRetrieved { get; private set; }
    public GPEventTiers SeasonTiers { get; private set; } = new();

    /// <summary>By its number in the catalog.</summary>
    public static GPEventSeasonDescription? FindSeason(int seasonUID) => DatabaseManager.TryGetInstance?.GetCatalog<SeasonalContentCatalog>()
        ?.ContentsDescriptions.OfType<GPEventSeasonDescription>().FirstOrDefault(season => season.UniqueID == seasonUID);

    public GPEventSeasonDescription? GetSeasonDescription(int seasonUID)
    {
        if (FindSeason(seasonUID) is { } season) return season;
        Logger.LogError(nameof(GPEventManager), $"Unable to find season description with UID {seasonUID}");
        return null;
    }

    /// <summary>On its last moment, too.</summary>
    public bool IsSeasonOnGoing(GPEventSeasonDescription? seasonDescription)
    {
        if (seasonDescription is null)
        {
            Logger.LogError(nameof(GPEventManager), "Provided season description is null");
            return false;
        }
        DateTime now = SeasonalManager.GetSeasonalUTCNow();
        return seasonDescription.AgentsOngoing.UtcStart <= now && now <= seasonDescription.AgentsOngoing.UtcEnd;
    }

    public GPEventSeasonOverviewProfile? GetSeasonOverviewProfile(int seasonUID) => _seasonOverviewProfiles.GetValueOrDefault(seasonUID);
    public void AddSeasonOverviewProfile(int seasonUID, GPEventSeasonOverviewProfile profile) => _seasonOverviewProfiles[seasonUID] = profile;

    public void TriggerSeasonOverviewProfilesRetrieved()
    {
        AreSeasonOverviewProfilesRetrieved = true;
        _seasonOverviewProfilesRetrieved.Alive?.Invoke();
    }

    public GPEventTiers? GetGPEventTiers(int eventUID) => _eventTiers.GetValueOrDefault(eventUID);

    public void SetGPEventTiersDescFromJSON(int eventUID, JSONNode? json)
    {
        if (!_eventTiers.TryGetValue(eventUID, out GPEventTiers? tiers)) _eventTiers[eventUID] = tiers = new GPEventTiers();
        tiers.SetFromJSON(json);
    }

    public void SetSeasonTiersDescFromJSON(JSONNode? json) => SeasonTiers.SetFromJSON(json);

    /// <summary>Takes the place of all that was told since the player has signed in.</summary>
    public void SetSeasonalContentsFromJSONArray(JSONArray? profiles)
    {
        _seasonalContentProfiles.Clear();
        foreach (JSONNode? node in profiles ?? [])
        {
            if (node is null) Logger.LogError(nameof(GPEventManager), $"SeasonalContent JSON is wrong : {profiles}");
            else if (SeasonalContentFactory.InstantiateProfile(node, out ISeasonalContentProfile? profile)
                && profile is not null && profile.SetFromJSON(node, null))
                _seasonalContentProfiles.Add(profile);
        }
    }

    private void ForgetSeasons()
    {
        _seasonOverviewProfiles.Clear();
        _eventTiers.Clear();
        (AreSeasonOverviewProfilesRetrieved, SeasonTiers) = (false, new GPEventTiers());
    }
}
