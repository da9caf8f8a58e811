/*
 * Answers questions about tracks, races, events and sessions from the dictionaries in _data, and
 * edits those same dictionaries. An event lists race ids and a race names a track id, so
 * GetEventRaceList and GetEventTrackList resolve these links at each call and log the ones that
 * lead nowhere. The duel methods filter events by mode and league and then go through
 * GetEventRaceList. The explicit interface members pass calls on to the public methods and return
 * interface types.
 */
using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Catalogs;

/// <summary>The tracks, races, race events and sessions of grands prix, by id.</summary>
public sealed class KivoRacesCatalog : ICatalog<KivoRacesCatalog, KivoRacesCatalogData, KivoRacesCatalogBuilder>, IRacesCatalog
{
    /// <summary>
    /// GetTrackId and GetRandomDuelTrackId return this when they find nothing, so no stored track
    /// may have the id -1.
    /// </summary>
    public const int NoTrack = -1;

    private const string Tag = nameof(KivoRacesCatalog);

    public Dictionary<int, KivoTrack> Tracks => _data.Tracks;
    public Dictionary<int, KivoRace> Races => _data.Races;
    public Dictionary<int, KivoRaceEvent> RaceEvents => _data.RaceEvents;
    public Dictionary<int, GPEventSessionDescription> GPEventSessions => _data.GPEventSessionDescriptions;
    public KivoRacesConfiguration? RacesConfiguration => _data.RacesConfiguration;

    /// <summary>
    /// Empties the dictionaries in place, so code that holds one of them sees it become empty. The
    /// configuration becomes null and not a default one, so readers must allow for null afterwards.
    /// </summary>
    public override void Clear()
    {
        Tracks.Clear();
        Races.Clear();
        RaceEvents.Clear();
        GPEventSessions.Clear();
        _data._SetRacesConfiguration(null);
        IsCatalogLoaded = false;
    }

    /// <summary>
    /// KivoRacesCatalogBuilder adds a binder for each of these categories, so a new category needs
    /// an entry in both places.
    /// </summary>
    public override IFileCategory[] GetFileCategories() =>
        [
            IFileCategory.KivoTrack,
            IFileCategory.KivoRace,
            IFileCategory.KivoRaceEvent,
            IFileCategory.KivoRacesConfiguration,
            IFileCategory.GPEventSessionDescription,
        ];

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
        // Ordinal comparison doesn't depend on the player's culture. Without ignoreCase, "Alpha"
        // doesn't match "alpha".
        StringComparison comparison = ignoreCase ? StringComparison.OrdinalIgnoreCase : StringComparison.Ordinal;
        return Tracks.FindValue(track => string.Equals(track.LevelName, levelName, comparison));
    }

    /// <summary>Returns the id of the track with this scene; -1 if no track has it.</summary>
    public int GetTrackId(string trackSceneName) => FindTrack(trackSceneName)?.UniqueID ?? NoTrack;

    /// <summary>Returns the name of a track; empty if it is unknown.</summary>
    public string GetTrackName(int trackUID) => FindTrack(trackUID)?.Name ?? "";

    public KivoRaceEvent? FindEventFromRace(int raceUniqueID) => RaceEvents.FindValue(raceEvent => raceEvent.ContainsRace(raceUniqueID));

    public bool IsRaceInAnEvent(IRace race) => race is IUnique unique && FindEventFromRace(unique.UniqueID) is not null;

    /// <summary>
    /// Finds the first race, in dictionary order, that runs on a track with this level name and
    /// belongs to an event. If one matching track has no such race, the search goes on with the
    /// next. Upper and lower case must match.
    /// </summary>
    public bool TryGetIdsFromLevelName(string levelName, out int eventID, out int raceID)
    {
        foreach (KivoTrack track in Tracks.Values)
        {
            if (track.LevelName != levelName)
                continue;
            foreach (KivoRace race in Races.Values)
            {
                // The cheap track test comes first, since FindEventFromRace has to search the
                // events. A race outside every event is skipped, as there would be no event id to
                // return.
                if (race.TrackUID != track.UniqueID || FindEventFromRace(race.UniqueID) is not { } raceEvent)
                    continue;
                eventID = raceEvent.UniqueID;
                raceID = race.UniqueID;
                return true;
            }
        }
        // The zeros only satisfy the out parameters; callers must go by the returned false.
        eventID = 0;
        raceID = 0;
        return false;
    }

    /// <summary>Returns the races of an event, in its order. Unknown races are omitted.</summary>
    public List<KivoRace> GetEventRaceList(IRaceEvent raceEvent)
    {
        // The count is only a starting capacity, as the result can be shorter. For ids 4, 9, 6
        // with 9 unknown it holds races 4 and 6, so an index into RacesUIDs doesn't fit this list.
        var races = new List<KivoRace>(raceEvent.RacesUIDs.Count);
        foreach (int id in raceEvent.RacesUIDs)
        {
            if (Races.TryGetValue(id, out KivoRace? race))
                races.Add(race);
            else
                Log.Error($"Cant find race {id} in event {GetLogName(raceEvent)}");
        }
        return races;
    }

    /// <summary>Returns the tracks of an event, each once.</summary>
    public List<KivoTrack> GetEventTrackList(IRaceEvent raceEvent)
    {
        // Tracks come in the order in which the races first use them: races on tracks 2, 5, 2 give
        // tracks 2 and 5.
        var tracks = new List<KivoTrack>();
        foreach (KivoRace race in GetEventRaceList(raceEvent))
        {
            if (!Tracks.TryGetValue(race.TrackUID, out KivoTrack? track))
                Log.Error($"Cant find track {race.TrackUID} for race {race.UniqueID} in event {GetLogName(raceEvent)}");
            else if (!tracks.Contains(track))
                tracks.Add(track);
        }
        return tracks;
    }

    /// <summary>Returns the tracks for duels in a league. The best league has the lowest number.</summary>
    public List<int> GetAvailableDuelTracks(int league)
    {
        var tracks = new List<int>();
        foreach (KivoRaceEvent raceEvent in RaceEvents.Values)
        {
            // A higher number is a worse league, so an event is open to its minimum league and to
            // better ones. For league 3, minimums of 3 and 5 pass and 2 is skipped.
            if (raceEvent.GameMode != GameManager.DunvikGameModes.Duel || raceEvent.MinimumLeagueID < league)
                continue;
            // The ids come from the races and are not looked up in Tracks, so the result can hold
            // an id for which FindTrack returns null.
            foreach (KivoRace race in GetEventRaceList(raceEvent))
                if (!tracks.Contains(race.TrackUID))
                    tracks.Add(race.TrackUID);
        }
        return tracks;
    }

    /// <summary>Returns the kinds of duels in a league.</summary>
    /// <param name="lessons">The tutorial. Its races are excluded, since players don't return to them.</param>
    public IEnumerable<SegmentType> GetAvailableDuelSegments(int league, KivoOnBoardingSettingsDescription? lessons)
    {
        // Nothing runs until the caller enumerates the result, and each enumeration repeats the
        // whole query, including the errors that GetEventRaceList logs.
        IEnumerable<KivoRaceEvent> duels = RaceEvents.Values.Where(raceEvent =>
            raceEvent.GameMode == GameManager.DunvikGameModes.Duel && raceEvent.MinimumLeagueID >= league
        );
        // If lessons is null, the conditional call gives null for each race, so none is excluded.
        IEnumerable<KivoRace> races = duels.SelectMany(GetEventRaceList).Where(race => lessons?.FindOnBoardingRace(race.UniqueID) is null);
        return races.Select(static race => race.Segment).Distinct();
    }

    /// <summary>Returns a random track for a duel in a league; -1 if the league has none.</summary>
    public int GetRandomDuelTrackId(int league)
    {
        List<int> tracks = GetAvailableDuelTracks(league);
        if (tracks.Count > 0)
            return tracks[SharedRandom.Range(0, tracks.Count)];
        Logger.LogError(Tag, $"No duel track for league {league}");
        return NoTrack;
    }

    /// <summary>
    /// The array is new, so replacing its elements doesn't affect the dictionary, but the records
    /// in it are the stored ones.
    /// </summary>
    public KivoTrack[] ConstructTracksArray() => [.. Tracks.Values];

    public KivoRace[] ConstructRacesArray() => [.. Races.Values];

    public KivoRaceEvent[] ConstructEventsArray() => [.. RaceEvents.Values];

    public GPEventSessionDescription[] ConstructGPEventSessionsArray() => [.. GPEventSessions.Values];

    public void AddTrack(KivoTrack track) => Tracks.Add(track.UniqueID, track);

    public void AddRace(KivoRace race) => Races.Add(race.UniqueID, race);

    public void AddRaceEvent(KivoRaceEvent raceEvent) => RaceEvents.Add(raceEvent.UniqueID, raceEvent);

    public void AddGPEventSessionDescription(GPEventSessionDescription session) => GPEventSessions.Add(session.UniqueID, session);

    public bool RemoveTrack(int trackUniqueID) => Tracks.RemoveInOrder(trackUniqueID);

    /// <summary>
    /// Events keep the id of a removed race; GetEventRaceList then logs it and leaves it out.
    /// </summary>
    public bool RemoveRace(int raceUniqueID) => Races.RemoveInOrder(raceUniqueID);

    public bool RemoveRaceEvent(int eventUniqueID) => RaceEvents.RemoveInOrder(eventUniqueID);

    public bool RemoveGPEventSessionDescription(int sessionUniqueID) => GPEventSessions.RemoveInOrder(sessionUniqueID);

    // A replaced record keeps its position in the order.

    public void _SetTrack(KivoTrack track) => Tracks[track.UniqueID] = track;

    public void _SetRace(KivoRace race) => Races[race.UniqueID] = race;

    public void _SetRaceEvent(KivoRaceEvent raceEvent) => RaceEvents[raceEvent.UniqueID] = raceEvent;

    public void _SetGPEventSessionDescription(GPEventSessionDescription session) => GPEventSessions[session.UniqueID] = session;

    public void _SetRacesConfiguration(KivoRacesConfiguration configuration) => _data._SetRacesConfiguration(configuration);

    /// <summary>Removes the configuration if it has this id.</summary>
    public bool ResetRacesConfiguration(int uniqueID)
    {
        if (RacesConfiguration?.UniqueID != uniqueID)
            return false;
        _data._SetRacesConfiguration(null);
        return true;
    }

    /// <summary>
    /// Array covariance lets the KivoRace array pass as IRace[] without a copy. Storing another
    /// kind of IRace in it throws an ArrayTypeMismatchException.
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
    /// List is not covariant, so the races are copied into a new list of the interface type.
    /// </summary>
    List<IRace> IRacesCatalog.GetEventRaceList(IRaceEvent raceEvent) => [.. GetEventRaceList(raceEvent)];

    /// <summary>
    /// The id is read only if the event is also IUnique; otherwise that part of the text stays
    /// empty.
    /// </summary>
    private static string GetLogName(IRaceEvent raceEvent) => $"{(raceEvent as IUnique)?.UniqueID} {raceEvent.Name}";
}
