/*
 * Holds the things on the world map in one list and looks them up by number, type or membership.
 * Each lookup scans the list, and AddElement keeps numbers unique by removing the previous holder
 * first. The builder hands the catalog's own add and remove methods to a file binder, so changes
 * from files follow the same rule.
 */
using Database;
using Zorvik.Serialization;

namespace Zorvik.Brenik.Catalogs.MapElement;

public sealed class MapElementCatalogData : IDatabaseData
{
    [DtdSerializeField] internal List<Element> _elements = [];

    public Type GetCatalogType() => typeof(MapElementCatalog);

    public void OnPreSerialize(ICatalog catalog)
    {
    }

    public void OnPostDeserialize(ICatalog catalog)
    {
    }
}

/// <summary>All that is on the world map, in the order in which it was added. A number stands for one thing.</summary>
public sealed class MapElementCatalog : ICatalog<MapElementCatalog, MapElementCatalogData, MapElementCatalogBuilder>
{
    /// <summary>None in a game without a world map.</summary>
    public static MapElementCatalog? Current => DatabaseManager.TryGetInstance?.GetCatalog<MapElementCatalog>();

    /// <summary>
    /// The live list, not a copy. Adding to it directly would bypass the replacement in AddElement.
    /// </summary>
    public List<Element> Elements => _data._elements;

    public List<Zone> ConstructZonesList() => [.. _data._elements.OfType<Zone>()];

    /// <summary>
    /// A number held by another type counts as absent: for a race's number this is false.
    /// </summary>
    public bool ContainsEvent(int id) => Get<Event>(id) is not null;
    public bool ContainsRace(int id) => Get<Race>(id) is not null;
    public bool ContainsLevel(int id) => Get<Level>(id) is not null;
    public bool IsChampionshipSolo(int id) => Get<ChampionshipSolo>(id) is not null;

    // What isn't there is told in the log.
    public Event? FindEvent(int id) => Find<Event>(id, "event");
    public Race? FindRace(int id) => Find<Race>(id, "race");
    public Zone? FindZone(int id) => Find<Zone>(id, "zone");
    public Level? FindLevel(int id) => Find<Level>(id, "level");
    public TrackElement? FindTrack(int id) => Find<TrackElement>(id, "track");

    public ChampionshipSolo? FindChampionshipSolo(int id)
    {
        // FindEvent has already logged a missing number, so only the wrong kind of event is logged
        // below.
        if (FindEvent(id) is not { } found) return null;
        if (found is ChampionshipSolo championship) return championship;
        Log.Error($"event ({id}) not a championship");
        return null;
    }

    /// <summary>
    /// The first match in catalog order wins, and null comes back without a log entry if there is
    /// none.
    /// </summary>
    public Zone? FindZoneFromEvent(int eventId) => _data._elements.OfType<Zone>().FirstOrDefault(zone => zone._eventList.Contains(eventId));
    public Event? FindEventFromRace(int raceId) => _data._elements.OfType<Event>().FirstOrDefault(each => each._racesUIDs.Contains(raceId));

    /// <summary>
    /// Keeps the order and the repetitions of the numbers given. Those that are unknown, hidden or
    /// not races are left out silently.
    /// </summary>
    public List<Race> FindVisibleRaces(IEnumerable<int> ids) => [.. ids.Select(Get<Race>).OfType<Race>().Where(static race => race.IsVisible)];

    /// <summary>What takes the place of another moves to the end.</summary>
    public void AddElement(Element element)
    {
        // Things that still have the default number, int.MaxValue, replace each other as well.
        RemoveElement(element.UniqueID);
        _data._elements.Add(element);
    }

    public bool RemoveElement(int uniqueId) => _data._elements.RemoveAll(element => element.UniqueID == uniqueId) > 0;

    public override void Clear()
    {
        // Empties the same list instance, so whoever holds Elements sees it empty too.
        _data._elements.Clear();
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.MapElement];

    /// <summary>
    /// Finds by number first and casts afterwards, so a wrong type gives null.
    /// </summary>
    private T? Get<T>(int id) where T : Element => _data._elements.Find(element => element.UniqueID == id) as T;

    private T? Find<T>(int id, string kind) where T : Element
    {
        T? found = Get<T>(id);
        if (found is null) Log.Error($"{kind} ({id}) not present in this catalog");
        return found;
    }
}

/// <summary>Reads the map from its files, with one thing in each.</summary>
public sealed class MapElementCatalogBuilder : ICatalogBuilder<MapElementCatalog, MapElementCatalogBuilder>
{
    protected override string OperationName => "Load MapElement catalog";

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (MapElementCatalog)catalog;
        // Add throws if a binder for this category is already registered.
        handlers.Add(IFileCategory.MapElement,
            new CatalogBuilderGenericFileBinder<MapElementCatalog, Element>(() => own.Elements, own.AddElement, own.RemoveElement));
    }
}
