using Zorvik.Catalogs;

namespace Zorvik.Brenik.Catalogs.MapElement;

// Lookups by ID. Unknown IDs are logged: callers that expect them must check Contains… first.
public sealed partial class MapElementCatalog
{
    public bool ContainsZone(Zone zone) => ContainsZone(zone.UniqueID);

    public bool ContainsZone(int zoneUniqueID) => _data.Zones.ContainsKey(zoneUniqueID);

    public bool ContainsTrack(TrackElement track) => ContainsTrack(track.UniqueID);

    public bool ContainsTrack(int trackUID) => _data.Tracks.ContainsKey(trackUID);

    public bool ContainsRace(Race race) => ContainsRace(race.UniqueID);

    public bool ContainsRace(int raceUID) => _data.Races.ContainsKey(raceUID);

    public bool ContainsLevel(Level level) => ContainsLevel(level.UniqueID);

    public bool ContainsLevel(int levelId) => _data.Levels.ContainsKey(levelId);

    public bool ContainsEvent(Event mapEvent) => ContainsEvent(mapEvent.UniqueID);

    public bool ContainsEvent(int eventUID) => _data.Events.ContainsKey(eventUID);

    public Zone? FindZone(int zoneUniqueID) => Find(_data.Zones, zoneUniqueID, "zone");

    public Level? FindLevel(int levelUniqueID) => Find(_data.Levels, levelUniqueID, "level");

    public Race? FindMapElementRace(int raceUniqueID) => Find(_data.Races, raceUniqueID, "race");

    public Event? FindMapElementEvent(int eventUniqueID) => Find(_data.Events, eventUniqueID, "event");

    public IRace? FindRace(int raceUID) => FindMapElementRace(raceUID);

    public ITrack? FindTrack(int trackUID) => Find(_data.Tracks, trackUID, "track");

    public IRaceEvent? FindEvent(int uniqueID) => FindMapElementEvent(uniqueID);

    // The Add methods log an error if the ID is already in use. To replace an element, call AddElement.

    public void AddZone(Zone zone) => Add(_data.Zones, zone, "zone");

    public void RemoveZone(Zone zone) => Remove(_data.Zones, zone, "zone");

    public void AddTrack(TrackElement track) => Add(_data.Tracks, track, "track");

    public void RemoveTrack(TrackElement track) => Remove(_data.Tracks, track, "track");

    public void AddRace(Race race) => Add(_data.Races, race, "race");

    public void RemoveRace(Race race) => Remove(_data.Races, race, "race");

    public void AddLevel(Level level) => Add(_data.Levels, level, "level");

    public void RemoveLevel(Level level) => Remove(_data.Levels, level, "level");

    public void AddEvent(Event mapEvent) => Add(_data.Events, mapEvent, "event");

    public void RemoveEvent(Event mapEvent) => Remove(_data.Events, mapEvent, "event");

    public void RemoveEvents(List<Event> events) => events.ForEach(RemoveEvent);

    // Each call returns a new collection.

    public Zone[] ConstructZonesArray() => [.. _data.Zones.Values];

    public List<Zone> ConstructZonesList() => [.. _data.Zones.Values];

    public Level[] ConstructLevelsArray() => [.. _data.Levels.Values];

    public Event[] ConstructMapElementEventsArray() => [.. _data.Events.Values];

    public ITrack[] ConstructTracksArray() => [.. _data.Tracks.Values];

    public IRace[] ConstructRacesArray() => [.. _data.Races.Values];

    public IRaceEvent[] ConstructEventsArray() => [.. _data.Events.Values];

    private static T? Find<T>(Dictionary<int, T> elements, int id, string kind)
        where T : Element
    {
        if (elements.TryGetValue(id, out T? found))
            return found;
        Log.Error($"{kind} ({id}) not present in this catalog");
        return null;
    }

    private static void Add<T>(Dictionary<int, T> elements, T element, string kind)
        where T : Element
    {
        if (!elements.TryAdd(element.UniqueID, element))
            Log.Error($"{kind} ({element.UniqueID}) already present in this catalog");
    }

    private static void Remove<T>(Dictionary<int, T> elements, T element, string kind)
        where T : Element
    {
        if (!elements.RemoveInOrder(element.UniqueID))
            Log.Error($"{kind} ({element.UniqueID}) not present in this catalog");
    }
}
