/*
 * Changes the catalog's records in the dictionaries that _data holds, so the catalog's lookups see
 * each edit at once. Records are stored under their own UniqueID, which therefore must not change
 * while they are in the catalog. The Add methods throw an ArgumentException for an id that is
 * already present, while the _Set methods overwrite its record. The configuration is a single
 * object and not a dictionary entry, so it has a setter and a reset of its own.
 */
namespace Zorvik.Kivo.Catalogs;

// Adds and removes records. A replaced record keeps its position in the order.
public sealed partial class KivoRacesCatalog
{
    public void AddTrack(KivoTrack track) => Tracks.Add(track.UniqueID, track);

    public void AddRace(KivoRace race) => Races.Add(race.UniqueID, race);

    public void AddRaceEvent(KivoRaceEvent raceEvent) => RaceEvents.Add(raceEvent.UniqueID, raceEvent);

    public void AddGPEventSessionDescription(GPEventSessionDescription session) => GPEventSessions.Add(session.UniqueID, session);

    public bool RemoveTrack(int trackUniqueID) => Tracks.RemoveInOrder(trackUniqueID);

    public bool RemoveRace(int raceUniqueID) => Races.RemoveInOrder(raceUniqueID);

    public bool RemoveRaceEvent(int eventUniqueID) => RaceEvents.RemoveInOrder(eventUniqueID);

    public bool RemoveGPEventSessionDescription(int sessionUniqueID) => GPEventSessions.RemoveInOrder(sessionUniqueID);

    public void _SetTrack(KivoTrack track) => Tracks[track.UniqueID] = track;

    public void _SetRace(KivoRace race) => Races[race.UniqueID] = race;

    public void _SetRaceEvent(KivoRaceEvent raceEvent) => RaceEvents[raceEvent.UniqueID] = raceEvent;

    public void _SetGPEventSessionDescription(GPEventSessionDescription session) => GPEventSessions[session.UniqueID] = session;

    public void _SetRacesConfiguration(KivoRacesConfiguration configuration) => _data._SetRacesConfiguration(configuration);

    /// <summary>Removes the configuration if it has this id.</summary>
    public bool ResetRacesConfiguration(int uniqueID)
    {
        // Without a configuration the left side is null, which differs from every int, so the
        // method returns false.
        if (RacesConfiguration?.UniqueID != uniqueID)
            return false;
        _data._SetRacesConfiguration(null);
        return true;
    }
}
