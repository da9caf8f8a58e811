namespace Zorvik.Catalogs;

/// <summary>Finds races, tracks and events for the race framework and the screens.</summary>
public interface IRacesCatalog
{
    bool ContainsRace(int raceUniqueID);
    IRace[] ConstructRacesArray();
    IRace? FindRace(int raceUniqueID);
    bool IsRaceInAnEvent(IRace race);

    bool ContainsTrack(int trackUniqueID);
    ITrack[] ConstructTracksArray();
    ITrack? FindTrack(int trackUniqueID);
    ITrack? FindTrack(string levelName);
    string GetTrackName(int trackUniqueID);

    bool ContainsEvent(int eventUniqueID);
    IRaceEvent[] ConstructEventsArray();
    IRaceEvent? FindEvent(int eventUniqueID);
    IRaceEvent? FindEventFromRace(int raceUniqueID);
    List<IRace> GetEventRaceList(IRaceEvent raceEvent);

    /// <summary>Finds a race that takes place in this scene and belongs to an event. Both IDs are 0 if there is no such race.</summary>
    bool TryGetIdsFromLevelName(string levelName, out int eventID, out int raceID);
}
