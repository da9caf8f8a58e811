/*
 * Finds tracks, races, events and grand prix sessions in the catalog's collections, which are
 * keyed by ID. Lookups by ID go straight to the key, while those by scene or by race go through
 * the values. The public methods return the Kivo types, and the explicit IRacesCatalog members at
 * the end forward to them for callers that know only the interfaces.
 */
using Zorvik.Catalogs;

namespace Zorvik.Kivo.Catalogs;

// Looks up races, tracks and events.
public sealed partial class KivoRacesCatalog : IRacesCatalog
{
    /// <summary>
    /// GetTrackId returns this for an unknown scene, so no track may have the ID -1, or callers
    /// couldn't tell the two cases apart.
    /// </summary>
    public const int NoTrack = -1;

    public bool ContainsTrack(int trackUniqueID) => Tracks.ContainsKey(trackUniqueID);

    public bool ContainsRace(int raceUniqueID) => Races.ContainsKey(raceUniqueID);

    public bool ContainsEvent(int eventUniqueID) => RaceEvents.ContainsKey(eventUniqueID);

    public bool ContainsGPEventSessionDescription(int sessionUniqueID) => GPEventSessions.ContainsKey(sessionUniqueID);

    public KivoTrack? FindTrack(int trackUniqueID) => Tracks.GetValueOrDefault(trackUniqueID);

    public KivoRaceEvent? FindEvent(int eventUniqueID) => RaceEvents.GetValueOrDefault(eventUniqueID);

    public GPEventSessionDescription? FindGPEventSessionDescription(int sessionUniqueID) =>
        GPEventSessions.GetValueOrDefault(sessionUniqueID);

    /// <summary>Returns a race, which must exist. Check with <see cref="ContainsRace"/> first.</summary>
    public KivoRace FindRace(int raceUniqueID) => Races[raceUniqueID];

    public KivoTrack? FindTrack(string levelName) => FindTrack(levelName, ignoreCase: false);

    public KivoTrack? FindTrack(string levelName, bool ignoreCase)
    {
        // Both comparisons are ordinal, so the result doesn't depend on the language of the
        // device.
        StringComparison comparison = ignoreCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        return Tracks.FindValue(track => string.Equals(track.LevelName, levelName, comparison));
    }

    /// <summary>Returns the id of the track with this scene; -1 if no track has it.</summary>
    public int GetTrackId(string trackSceneName) => FindTrack(trackSceneName)?.UniqueID ?? NoTrack;

    /// <summary>Returns the name of a track; empty if it is unknown.</summary>
    public string GetTrackName(int trackUID) => FindTrack(trackUID)?.Name ?? "";

    /// <summary>
    /// Returns a single event even if several contain the race, so don't rely on which one it is.
    /// </summary>
    public KivoRaceEvent? FindEventFromRace(int raceUniqueID) => RaceEvents.FindValue(raceEvent => raceEvent.ContainsRace(raceUniqueID));

    /// <summary>
    /// A race without a unique ID can't be listed in an event, so it gives false without a search.
    /// </summary>
    public bool IsRaceInAnEvent(IRace race) => race is IUnique unique && FindEventFromRace(unique.UniqueID) is not null;

    public bool TryGetIdsFromLevelName(string levelName, out int eventID, out int raceID)
    {
        // Goes on after a track without a suitable race, because several tracks can share a scene.
        // If tracks 4 and 7 do, race 20 on track 4 has no event and race 31 on track 7 is in event
        // 3, the result is event 3 and race 31.
        foreach (KivoTrack track in Tracks.Values)
        {
            if (track.LevelName != levelName)
                continue;
            foreach (KivoRace race in Races.Values)
            {
                // The comparison of IDs comes first, so that the slower search through the events
                // runs only for races on this track.
                if (race.TrackUID != track.UniqueID || FindEventFromRace(race.UniqueID) is not { } raceEvent)
                    continue;
                eventID = raceEvent.UniqueID;
                raceID = race.UniqueID;
                return true;
            }
        }
        eventID = 0;
        raceID = 0;
        return false;
    }

    /// <summary>
    /// The array is new but holds the catalog's own tracks. Callers can add or remove tracks in the
    /// catalog while looping over it, but a change to a track itself shows everywhere.
    /// </summary>
    public KivoTrack[] ConstructTracksArray() => [.. Tracks.Values];

    public KivoRace[] ConstructRacesArray() => [.. Races.Values];

    public KivoRaceEvent[] ConstructEventsArray() => [.. RaceEvents.Values];

    public GPEventSessionDescription[] ConstructGPEventSessionsArray() => [.. GPEventSessions.Values];

    /// <summary>
    /// Explicit, because the return type differs from that of the public method. The result is
    /// still a KivoRace[], so storing another kind of IRace in it throws an
    /// ArrayTypeMismatchException.
    /// </summary>
    IRace[] IRacesCatalog.ConstructRacesArray() => ConstructRacesArray();

    IRace? IRacesCatalog.FindRace(int raceUniqueID) => FindRace(raceUniqueID);

    ITrack[] IRacesCatalog.ConstructTracksArray() => ConstructTracksArray();

    ITrack? IRacesCatalog.FindTrack(int trackUniqueID) => FindTrack(trackUniqueID);

    ITrack? IRacesCatalog.FindTrack(string levelName) => FindTrack(levelName);

    IRaceEvent[] IRacesCatalog.ConstructEventsArray() => ConstructEventsArray();

    IRaceEvent? IRacesCatalog.FindEvent(int eventUniqueID) => FindEvent(eventUniqueID);

    IRaceEvent? IRacesCatalog.FindEventFromRace(int raceUniqueID) => FindEventFromRace(raceUniqueID);

    /// <summary>
    /// Unlike arrays, a list of a class can't be used as a list of its interface, so the races are
    /// copied into a new one. Adding to it doesn't change the event.
    /// </summary>
    List<IRace> IRacesCatalog.GetEventRaceList(IRaceEvent raceEvent) => [.. GetEventRaceList(raceEvent)];
}
