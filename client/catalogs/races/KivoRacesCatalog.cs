using Zorvik.Catalogs;
using Zorvik.Kivo.Catalogs.OnBoardingSettings;
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Catalogs;

/// <summary>The tracks, races, race events and sessions of grands prix, by id.</summary>
public sealed partial class KivoRacesCatalog : ICatalog<KivoRacesCatalog, KivoRacesCatalogData, KivoRacesCatalogBuilder>
{
    private const string Tag = nameof(KivoRacesCatalog);

    public Dictionary<int, KivoTrack> Tracks => _data.Tracks;
    public Dictionary<int, KivoRace> Races => _data.Races;
    public Dictionary<int, KivoRaceEvent> RaceEvents => _data.RaceEvents;
    public Dictionary<int, GPEventSessionDescription> GPEventSessions => _data.GPEventSessionDescriptions;
    public KivoRacesConfiguration? RacesConfiguration => _data.RacesConfiguration;

    public override void Clear()
    {
        Tracks.Clear();
        Races.Clear();
        RaceEvents.Clear();
        GPEventSessions.Clear();
        _data._SetRacesConfiguration(null);
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() =>
        [
            IFileCategory.KivoTrack,
            IFileCategory.KivoRace,
            IFileCategory.KivoRaceEvent,
            IFileCategory.KivoRacesConfiguration,
            IFileCategory.GPEventSessionDescription,
        ];

    /// <summary>Returns the races of an event, in its order. Unknown races are omitted.</summary>
    public List<KivoRace> GetEventRaceList(IRaceEvent raceEvent)
    {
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
            if (raceEvent.GameMode != GameManager.DunvikGameModes.Duel || raceEvent.MinimumLeagueID < league)
                continue;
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
        IEnumerable<KivoRaceEvent> duels = RaceEvents.Values.Where(raceEvent =>
            raceEvent.GameMode == GameManager.DunvikGameModes.Duel && raceEvent.MinimumLeagueID >= league
        );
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
        return -1;
    }

    private static string GetLogName(IRaceEvent raceEvent) => $"{(raceEvent as IUnique)?.UniqueID} {raceEvent.Name}";
}
