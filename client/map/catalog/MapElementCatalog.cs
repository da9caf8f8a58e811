/*
 * Keeps the world map's elements in one data object and controls how they enter, leave and are
 * saved. The file binders of MapElementCatalogBuilder call AddElement, RemoveElement and the set
 * and reset methods, which put an element into the collection or configuration slot for its kind.
 * RaiseLoadedEvent then works out the dependencies of championships, which needs the zones, events
 * and progression paths to be in place. The searches read the same data, so they see a change at
 * once. GetDatabaseData hands out what is to be saved.
 */
using Database;
using Zorvik.Catalogs;

namespace Zorvik.Brenik.Catalogs.MapElement;

/// <summary>All elements of the world map. IDs are unique across all types.</summary>
public sealed partial class MapElementCatalog : ICatalog<MapElementCatalog, MapElementCatalogData, MapElementCatalogBuilder>, IRacesCatalog
{
    [Authored]
    internal bool _sortElements; // Stored; nothing reads it.

    /// <summary>The loaded catalog, or null in a game without a world map.</summary>
    public static MapElementCatalog? Current => DatabaseManager.TryGetInstance?.GetCatalog<MapElementCatalog>();

    public bool SortElements
    {
        get => _sortElements;
        set => _sortElements = value;
    }

    /// <summary>
    /// These properties read _data on each call, so a replaced configuration shows up at once,
    /// while a reference kept from before still points to the old object.
    /// </summary>
    public DailyEventsConfiguration DailyEventsConfiguration => _data.DailyEventsConfiguration;
    public RewardConfiguration RewardConfiguration => _data.RewardConfiguration;
    public ProgressionPathsConfiguration? ProgressionPathsConfiguration => _data.ProgressionPaths;
    public CarEventConfiguration CarEventConfiguration => _data.CarEventConfiguration;
    public LocalMultiplayerConfiguration LocalMultiplayerConfiguration => _data.LocalMultiplayerConfiguration;
    public LeagueConfiguration? LeagueConfiguration => _data.LeagueConfiguration;

    /// <summary>Adds an element, or replaces the element with the same ID.</summary>
    public void AddElement(Element element)
    {
        int id = element.UniqueID;
        // Both the category and the class must match. Events such as ChampionshipSolo have a Type
        // of their own, so GetCategoryType reduces it to the category before the comparison.
        switch (Element.GetCategoryType(element.Type), element)
        {
            case (MapElementType.Level, Level level):
                Replace(_data.Levels, level);
                break;
            case (MapElementType.Track, TrackElement track):
                Replace(_data.Tracks, track);
                break;
            case (MapElementType.Event, Event each):
                Replace(_data.Events, each);
                break;
            case (MapElementType.Race, Race race):
                Replace(_data.Races, race);
                break;
            case (MapElementType.Zone, Zone zone):
                Replace(_data.Zones, zone);
                break;
            case (MapElementType.DistrictPvP, DistrictPvP district):
                // Districts are kept in a list, so the old entry must go first or the ID would
                // occur twice. A replaced district moves to the end, which changes the index that
                // GetPreviousDistrictMinStar works with.
                RemoveDistrictPvP(id);
                _data.DistrictsPvP.Add(district);
                break;
            case (MapElementType.League, League league):
                _data.Leagues.RemoveAll(each => each.UniqueID == id);
                _data.Leagues.Add(league);
                // Restores the ascending order that ConstructLeaguesArray promises, because Add
                // puts the league last. List.Sort is unstable, so leagues of equal level may swap
                // places.
                _data.Leagues.Sort(static (a, b) => a.Level.CompareTo(b.Level));
                break;
            case (MapElementType.LeagueConfiguration, LeagueConfiguration leagues):
                _data.LeagueConfiguration = leagues;
                break;
            case (MapElementType.ProgressionPathsConfiguration, ProgressionPathsConfiguration paths):
                _data.ProgressionPaths = paths;
                break;
            case (MapElementType.CarEventConfiguration, CarEventConfiguration cars):
                _data.CarEventConfiguration = cars;
                break;
            case (MapElementType.LocalMultiplayerConfiguration, LocalMultiplayerConfiguration players):
                _data.LocalMultiplayerConfiguration = players;
                break;

            // The map has no e-sports events.
            case (MapElementType.ESportsEventConfiguration, ESportsEventConfiguration):
                break;
            default:
                // Also reached when category and class disagree. The element is then logged but
                // not stored.
                Log.Error($"AddElement : unknown type {element.Type}");
                break;
        }

        // Moves the element to the end, as if it were new.
        static void Replace<T>(Dictionary<int, T> elements, T element)
            where T : Element
        {
            // A plain Dictionary.Remove would free a slot that the next Add fills. With IDs 5, 7
            // and 9, adding 7 again must give 5, 9, 7.
            elements.RemoveInOrder(element.UniqueID);
            elements.Add(element.UniqueID, element);
        }
    }

    /// <summary>Removes an element. Returns false if the element doesn't exist or can't be removed.</summary>
    public bool RemoveElement(int uniqueId)
    {
        // Stops at the first collection that holds the ID, which is enough because IDs are unique
        // across types.
        if (
            _data.Zones.RemoveInOrder(uniqueId)
            || _data.Tracks.RemoveInOrder(uniqueId)
            || _data.Races.RemoveInOrder(uniqueId)
            || _data.Events.RemoveInOrder(uniqueId)
            || _data.Levels.RemoveInOrder(uniqueId)
            || RemoveDistrictPvP(uniqueId)
            || _data.Leagues.RemoveAll(league => league.UniqueID == uniqueId) > 0
        )
            return true;
        // A missing configuration gives null here, which equals no ID. Car events and local
        // multiplayer have no such branch, so their IDs return false.
        if (_data.LeagueConfiguration?.UniqueID == uniqueId)
            _data.LeagueConfiguration = null;
        else if (_data.ProgressionPaths?.UniqueID == uniqueId)
            _data.ProgressionPaths = null;
        else
            return false;
        return true;
    }

    public void SetDailyEventsConfiguration(DailyEventsConfiguration configuration) => _data.DailyEventsConfiguration = configuration;

    public void SetRewardConfiguration(RewardConfiguration configuration) => _data.RewardConfiguration = configuration;

    /// <summary>Restores the defaults if the configuration has this ID.</summary>
    public bool ResetDailyEventsConfiguration(int uniqueId)
    {
        // An outdated ID must not wipe the current configuration: with 8 set, a call with 7
        // changes nothing and returns false.
        if (DailyEventsConfiguration.UniqueID != uniqueId)
            return false;
        DailyEventsConfiguration.Clear();
        return true;
    }

    /// <summary>Clears the configuration's ID if it equals the given ID. The other values are kept.</summary>
    public bool ResetRewardConfiguration(int uniqueId)
    {
        if (RewardConfiguration.UniqueID != uniqueId)
            return false;
        RewardConfiguration.Clear();
        return true;
    }

    public override IDatabaseData GetDatabaseData() => _data.ToStored();

    /// <summary>Removes all elements except the configurations of leagues, progression paths, car events and local multiplayer.</summary>
    public override void Clear()
    {
        _data.Zones.Clear();
        _data.Tracks.Clear();
        _data.Races.Clear();
        _data.Levels.Clear();
        _data.Events.Clear();
        _data.DistrictsPvP.Clear();
        _data.Leagues.Clear();
        DailyEventsConfiguration.Clear();
        RewardConfiguration.Clear();
        IsCatalogLoaded = false;
    }

    /// <summary>
    /// These are the categories for which MapElementCatalogBuilder registers binders, so change
    /// both together.
    /// </summary>
    public override IFileCategory[] GetFileCategories() =>
        [IFileCategory.MapElement, IFileCategory.DailyEventsConfiguration, IFileCategory.RewardConfiguration];

    /// <summary>Computes the requirements of championships before it raises the event.</summary>
    public override void RaiseLoadedEvent()
    {
        ComputeNeededChampionships();
        base.RaiseLoadedEvent();
    }

    internal void ComputeNeededChampionships()
    {
        // Without progression paths, for example after RemoveElement took them out, there is
        // nothing to compute.
        if (ProgressionPathsConfiguration is not { } paths)
            return;
        // Zones that are unavailable, hidden or a preview are skipped, and so are hidden
        // championships below, so their dependencies aren't computed here.
        foreach (Zone zone in _data.Zones.Values.Where(static zone => zone is { IsAvailable: true, IsVisible: true, Preview: false }))
        {
            foreach (int id in zone._eventList)
                if (FindMapElementEvent(id) is ChampionshipSolo { IsVisible: true } championship)
                    paths.ComputeDirectPathDependanciesForChampionship(championship, this);
        }
    }

    internal void LoadRewardConfiguration(RewardConfiguration configuration)
    {
        // The curves are loaded before the configuration becomes visible through the catalog.
        // SetRewardConfiguration alone doesn't load them.
        configuration.LoadCurves();
        SetRewardConfiguration(configuration);
    }

    /// <summary>
    /// Builds a new list, so the caller may add or remove elements while going through it. The
    /// configurations aren't included, although AddElement accepts some of them.
    /// </summary>
    internal List<Element> ConstructElementsList() =>
        [
            .. _data.Zones.Values,
            .. _data.Tracks.Values,
            .. _data.Races.Values,
            .. _data.Events.Values,
            .. _data.Levels.Values,
            .. _data.DistrictsPvP,
            .. _data.Leagues,
        ];
}
