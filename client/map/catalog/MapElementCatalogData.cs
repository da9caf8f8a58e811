/*
 * Holds the state of MapElementCatalog in a form that can be serialized. The fields carry the
 * serialized values, and the properties pass them on without checks, so the rules for IDs and
 * order are kept by MapElementCatalog.AddElement. For saving, ToStored leaves out events marked
 * DontSaveInCatalog. The two serialization hooks pass the call on to the reward configuration.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>The elements of the world map by ID, in the order in which they were added.</summary>
[DtdPreviousNameSpace("MapElement")]
public sealed class MapElementCatalogData : IDatabaseData
{
    /// <summary>
    /// The order matters: GetPreviousDistrictMinStar works by index, and UpdateDistrictMinStars
    /// raises each minimum above the one before.
    /// </summary>
    [DtdSerializeField]
    internal List<DistrictPvP> _districtsPvP = [];

    /// <summary>Leagues from the lowest level to the highest.</summary>
    [DtdSerializeField]
    internal List<League> _leagues = [];

    [DtdSerializeField]
    internal LeagueConfiguration? _leagueConfiguration = new();

    /// <summary>
    /// The key must equal the element's UniqueID, here and in the dictionaries below, because
    /// RemoveElement deletes by key.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<int, Zone> _zones = [];

    [DtdSerializeField]
    internal Dictionary<int, TrackElement> _tracks = [];

    [DtdSerializeField]
    internal Dictionary<int, Race> _races = [];

    [DtdSerializeField]
    internal Dictionary<int, Level> _levels = [];

    [DtdSerializeField]
    internal Dictionary<int, Event> _events = [];

    [DtdSerializeField]
    internal DailyEventsConfiguration _dailyEventsConfiguration = new();

    [DtdSerializeField]
    internal RewardConfiguration _rewardConfiguration = new();

    /// <summary>
    /// Isn't null at first, but MapElementCatalog.RemoveElement can set it to null, so readers must
    /// check.
    /// </summary>
    [DtdSerializeField]
    internal ProgressionPathsConfiguration? _progressionPaths = new();

    [DtdSerializeField]
    internal CarEventConfiguration _carEventConfiguration = new();

    [DtdSerializeField]
    internal LocalMultiplayerConfiguration _localMultiplayerConfiguration = new();

    /// <summary>
    /// Gives out the list itself, so changes by a caller change the catalog.
    /// </summary>
    public List<DistrictPvP> DistrictsPvP
    {
        get => _districtsPvP;
        set => _districtsPvP = value;
    }

    public List<League> Leagues
    {
        get => _leagues;
        set => _leagues = value;
    }

    /// <summary>The configuration, or null after its removal from the catalog.</summary>
    public LeagueConfiguration? LeagueConfiguration
    {
        get => _leagueConfiguration;
        set => _leagueConfiguration = value;
    }

    public Dictionary<int, Zone> Zones
    {
        get => _zones;
        set => _zones = value;
    }

    public Dictionary<int, TrackElement> Tracks
    {
        get => _tracks;
        set => _tracks = value;
    }

    public Dictionary<int, Race> Races
    {
        get => _races;
        set => _races = value;
    }

    public Dictionary<int, Level> Levels
    {
        get => _levels;
        set => _levels = value;
    }

    public Dictionary<int, Event> Events
    {
        get => _events;
        set => _events = value;
    }

    public DailyEventsConfiguration DailyEventsConfiguration
    {
        get => _dailyEventsConfiguration;
        set => _dailyEventsConfiguration = value;
    }

    public RewardConfiguration RewardConfiguration
    {
        get => _rewardConfiguration;
        set => _rewardConfiguration = value;
    }

    /// <inheritdoc cref="LeagueConfiguration"/>
    public ProgressionPathsConfiguration? ProgressionPaths
    {
        get => _progressionPaths;
        set => _progressionPaths = value;
    }

    public CarEventConfiguration CarEventConfiguration
    {
        get => _carEventConfiguration;
        set => _carEventConfiguration = value;
    }

    public LocalMultiplayerConfiguration LocalMultiplayerConfiguration
    {
        get => _localMultiplayerConfiguration;
        set => _localMultiplayerConfiguration = value;
    }

    public Type GetCatalogType() => typeof(MapElementCatalog);

    /// <summary>
    /// Uses the reward configuration of this object, which a copy from ToStored shares.
    /// </summary>
    public void OnPreSerialize(ICatalog catalog) => _rewardConfiguration.OnPreSerialize(catalog);

    public void OnPostDeserialize(ICatalog catalog) => _rewardConfiguration.OnPostDeserialize(catalog);

    /// <summary>Returns the data to store, without the events that the servers send each time.</summary>
    internal MapElementCatalogData ToStored()
    {
        // Without such events the live object itself is returned and nothing is copied, so the
        // caller must not change the result.
        if (!_events.Values.Any(static each => each.DontSaveInCatalog))
            return this;
        // This copy is shallow: the other collections and the configurations are shared with the
        // live catalog.
        var stored = (MapElementCatalogData)MemberwiseClone();
        // Replaces the dictionary of the copy alone. With events 1, 2 and 3, of which 2 is marked,
        // the copy gets 1 and 3 and the catalog keeps all three.
        stored._events = _events.Where(static each => !each.Value.DontSaveInCatalog).ToDictionary();
        return stored;
    }
}
