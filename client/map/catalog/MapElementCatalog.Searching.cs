using Zorvik.Catalogs;

namespace Zorvik.Brenik.Catalogs.MapElement;

// Most of these searches go through all elements, so don't call them every frame.
public sealed partial class MapElementCatalog
{
    public Zone? FindZoneByZoneId(int zoneId) => _data.Zones.FindValue(zone => zone.ZoneId == zoneId);

    public Zone? FindZoneFromEvent(int eventUniqueID) => _data.Zones.FindValue(zone => zone.ContainEvent(eventUniqueID));

    public Zone? FindZoneFromLevel(int levelUniqueID) => _data.Zones.FindValue(zone => zone.ContainLevel(levelUniqueID));

    public Zone? FindZoneFromRace(int raceId) =>
        FindEventFromRace(raceId, excludeDailyEvent: false) is { } found ? FindZoneFromEvent(found.UniqueID) : null;

    public ITrack? FindTrack(string levelName) => _data.Tracks.FindValue(track => track.LevelName == levelName);

    public Level? FindLevelByLevelName(string levelname) => _data.Levels.FindValue(level => level.LevelName == levelname);

    /// <summary>Finds a level and its ID by name. The ID is 0 if there is no such level.</summary>
    public Level? TryGetLevelIdFromLevelName(string levelName, out int levelId)
    {
        Level? found = FindLevelByLevelName(levelName);
        levelId = found?.UniqueID ?? 0;
        return found;
    }

    /// <summary>Returns the name of a race's track, or an empty string if either is missing.</summary>
    public string GetTrackName(int raceUID) => FindRace(raceUID) is { } race && FindTrack(race.TrackUID) is { } track ? track.Name : "";

    public List<Race> ContructRaceListUsingTrack(int trackId) =>
        trackId <= 0 ? [] : [.. _data.Races.Values.Where(race => race.TrackUID == trackId)];

    /// <summary>Returns whether the race belongs to an event, a car event or local multiplayer.</summary>
    public bool IsRaceInAnEvent(IRace race) =>
        race is IUnique { UniqueID: var id }
        && (
            FindEventFromRace(id, excludeDailyEvent: false) is not null
            || CarEventConfiguration.ContainsRace(id)
            || LocalMultiplayerConfiguration.ContainsRace(id)
        );

    public IRaceEvent? FindEventFromRace(int raceUID) => FindEventFromRace(raceUID, excludeDailyEvent: false);

    public Event? FindEventFromRace(int raceID, bool excludeDailyEvent) =>
        _data.Events.FindValue(each => each.ContainsRace(raceID) && !(excludeDailyEvent && each is DailyEvent));

    public List<Event> FindEventsByType(MapElementType type) => [.. _data.Events.Values.Where(each => each.Type == type)];

    public ChampionshipSolo? FindChampionshipSolo(int eventUniqueID)
    {
        if (FindMapElementEvent(eventUniqueID) is not { } found)
            return null;
        if (found is ChampionshipSolo championship)
            return championship;
        Log.Error($"event ({eventUniqueID}) not a championshîpSolo");
        return null;
    }

    public bool IsChampionshipSolo(int eventUniqueID) => _data.Events.GetValueOrDefault(eventUniqueID) is ChampionshipSolo;

    /// <summary>Finds the championship that contains a race. Only searches the championships that belong to a zone.</summary>
    public ChampionshipSolo? FindChampionshipSoloFromRaceId(int raceUniqueID)
    {
        foreach (Zone zone in _data.Zones.Values)
        {
            foreach (int id in zone._eventList)
                if (FindMapElementEvent(id) is { Type: MapElementType.ChampionshipSolo } found && found.ContainsRace(raceUniqueID))
                    return found as ChampionshipSolo;
        }
        return null;
    }

    public Event[] GetAvailablesEvents() => [.. _data.Events.Values.Where(static each => each.IsVisible)];

    public int[] GetAvailablesEventIds() => [.. GetAvailablesEvents().Select(static each => each.UniqueID)];

    public List<IRace> GetEventRaceList(IRaceEvent raceEvent) => [.. ListRaces(raceEvent)];

    public List<Race> GetMapElementRaceList(Event mapEvent, bool onlyVisibles) =>
        [.. ListRaces(mapEvent).Where(race => !onlyVisibles || race.IsVisible)];

    /// <summary>Finds an event with a race in this scene. Both IDs are 0 if there is none.</summary>
    public bool TryGetIdsFromLevelName(string levelName, out int eventId, out int raceId)
    {
        foreach (TrackElement track in _data.Tracks.Values.Where(track => track.LevelName == levelName))
        {
            foreach (Race race in _data.Races.Values)
            {
                if (race.TrackUID != track.UniqueID || FindEventFromRace(race.UniqueID, excludeDailyEvent: false) is not { } found)
                    continue;
                eventId = found.UniqueID;
                raceId = race.UniqueID;
                return true;
            }
        }
        eventId = 0;
        raceId = 0;
        return false;
    }

    /// <summary>Returns the visible races with these IDs. Skips unknown IDs without logging them.</summary>
    internal List<Race> FindVisibleRaces(IEnumerable<int> ids) =>
        [.. ids.Select(id => _data.Races.GetValueOrDefault(id)).OfType<Race>().Where(static race => race.IsVisible)];

    private IEnumerable<Race> ListRaces(IRaceEvent raceEvent)
    {
        foreach (int id in raceEvent.RacesUIDs)
        {
            if (_data.Races.TryGetValue(id, out Race? race))
                yield return race;
            else
                Log.Info($"cant find race {id} in event {(raceEvent as IUnique)?.UniqueID} {raceEvent.Name}");
        }
    }
}
