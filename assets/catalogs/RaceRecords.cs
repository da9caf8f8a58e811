/*
 * Turns each circuit plan into a track, its races and its grand prix sessions, then adds the
 * events that group the races. Everything goes into one catalog object that Build creates and
 * passes on. Tracks, races and events refer to each other by ID only. A race ID is the base number
 * of its kind plus the ID of the circuit, and AddCircuit and AddEvent both compute this sum, so
 * they must keep to the same rule.
 */
using Zorvik.AI;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;
using static GameManager;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the tracks and their races.</summary>
internal static class RaceRecords
{
    /// <summary>
    /// Rivals only. With the player, 8 cars take part.
    /// </summary>
    private const int SingleRivals = 7;
    private const int SingleLaps = 3;
    private const int DuelLaps = 2;
    private const int GrandPrixLaps = 5;
    private const int TutorialLaps = 1;

    // Number of duels for new players, and the ID of their event.
    public const int TutorialRaceCount = 3;
    public const int TutorialEvent = SeriesIds.RaceEvents + 3;

    public static KivoRacesCatalogData Build()
    {
        var data = new KivoRacesCatalogData();
        data._SetRacesConfiguration(
            new KivoRacesConfiguration(SeriesIds.RacesConfiguration)
            {
                // Single races are possible on all tracks, even in the tutorial league.
                _singleModeTrackConfiguration = new() { _defaultMinLeague = KivoConstants.TUTORIAL_LEAGUE },
            }
        );
        // The order of the circuits matters, because the first TutorialRaceCount of them also get
        // a lesson.
        foreach (CircuitPlan circuit in SeriesCircuits.All)
            AddCircuit(data, circuit);
        AddEvents(data);
        return data;
    }

    private static void AddCircuit(KivoRacesCatalogData data, CircuitPlan plan)
    {
        KivoTrack track = BuildTrack(plan);
        data.Tracks.Add(track.UniqueID, track);
        // All races on the circuit use the same sector lines.
        float[] sectors = SectorLines.Find(plan.Design, plan.Road);
        AddRace(SeriesIds.SingleRaces, DunvikGameModes.Single, SegmentType.RaceStart, SingleLaps);
        AddRace(SeriesIds.DuelRaces, DunvikGameModes.Duel, SegmentType.Overtaking, DuelLaps);
        // The pattern always matches and only names the index. The plan must come from
        // SeriesCircuits.All, because the index of any other plan would be -1 and pass the test
        // too.
        if (Array.IndexOf(SeriesCircuits.All, plan) is var lesson && lesson < TutorialRaceCount)
        {
            // BuildRace turns the rolling start on for every duel, so the value for lessons can
            // only be set after this call: off for lesson 0, on for lessons 1 and 2.
            KivoRace race = AddRace(
                SeriesIds.TutorialRaces,
                DunvikGameModes.Duel,
                lesson == 0 ? SegmentType.RaceStart : SegmentType.Overtaking,
                TutorialLaps
            );
            // The first duel has a standing start, because players still learn how to start.
            race._overrideRollingStartTime = lesson > 0;
        }
        // The sessions are built from this race, so it has to exist first. AddEvents creates no
        // event for it.
        KivoRace grandPrix = AddRace(SeriesIds.GrandPrixRaces, DunvikGameModes.GrandPrix, SegmentType.RaceStart, GrandPrixLaps);
        foreach (GPEventSessionDescription session in GrandPrixRecords.BuildSessions(grandPrix, plan))
            data.GPEventSessionDescriptions.Add(session.UniqueID, session);

        // Circuit IDs must be unique and smaller than the gaps between the base numbers, or races
        // of different kinds would get the same ID.
        KivoRace AddRace(int firstId, DunvikGameModes mode, SegmentType segment, int laps)
        {
            KivoRace race = BuildRace(firstId + plan.Id, track, plan, mode, segment, laps);
            // One less than the number of lines: 4 lines make 3 checkpoints.
            race.CheckpointCount = sectors.Length - 1;
            // Copies the lines, so that the races of a circuit don't share one collection.
            race.MarkerTimes = [.. sectors];
            data.Races.Add(race.UniqueID, race);
            return race;
        }
    }

    /// <summary>
    /// The rolling start is stored as a fraction of the lap. A start 200 before the line on a road
    /// of length 4000 gives 1 - 200 / 4000 = 0.95. Only floodlit landscapes have a preview for the
    /// HalloweenEvent weather, which is the condition BuildRace uses for that weather in a grand
    /// prix.
    /// </summary>
    private static KivoTrack BuildTrack(CircuitPlan plan) =>
        new(SeriesIds.Circuits + plan.Id)
        {
            _name = plan.Name,
            _location = new LocalizedString(plan.Location),
            _flagKey = plan.Country,
            _lengthMeters = plan.Road.Length,
            _rollingStartTime = 1f - plan.RollingStart / plan.Road.Length,
            _turnsCount = plan.Turns,
            _lapBestTimeSeconds = plan.LapRecord,
            _levelName = plan.LevelName,
            _kivoTrackType = plan.Type,
            _trackPreviewPath = new ResourcePath("", plan.Design.PicturePath),
            _weathersTrackPreviewsPaths = plan.Design.Landscape.Floodlit is null
                ? []
                : new() { [KivoWeather.HalloweenEvent] = new ResourcePath("", plan.Design.PicturePath) },
        };

    /// <summary>
    /// Duels have their own distance for the rolling start, which replaces that of the track. Any
    /// mode other than Single and Duel gets a full grid, less one place for the player.
    /// </summary>
    private static KivoRace BuildRace(int id, KivoTrack track, CircuitPlan plan, DunvikGameModes mode, SegmentType segment, int laps)
    {
        (int lowest, int highest) = SeriesLeagues.IndicesOf(plan.League);
        // The league of the circuit sets the range of the rivals' performance, whatever the mode.
        // The player starts behind all rivals: from place 8 in a single race and from place 2 in a
        // duel.
        return new KivoRace(id)
        {
            _name = $"{track.Name} {mode}",
            _trackUID = track.UniqueID,
            _gameMode = mode,
            _segmentType = segment,
            _lapCount = laps,
            _overrideRollingStartTime = mode is DunvikGameModes.Duel,
            _rollingStartTime = 1f - (mode is DunvikGameModes.Duel ? plan.DuelRollingStart : plan.RollingStart) / plan.Road.Length,
            _weather =
                mode is DunvikGameModes.GrandPrix && plan.Design.Landscape.Floodlit is not null
                    ? KivoWeather.HalloweenEvent
                    : KivoWeather.None,
            _climateSettings = new CircuitClimates(plan.Design).ForRaces(),
            _opponentCount = mode switch
            {
                DunvikGameModes.Single => SingleRivals,
                DunvikGameModes.Duel => 1,
                _ => StartArea.GridPlaces - 1,
            },
            _opponentsMinIP = lowest,
            _opponentsMaxIP = highest,
            _aiSetup = MakeRivals(0.6f, 1f),
            _playerStartRank = new PlayerStartRank { _mode = PlayerStartRank.PlayerPosition.Last },
        };
    }

    /// <summary>Returns the settings for rivals whose driving quality ranges from <paramref name="worst"/> to <paramref name="best"/>.</summary>
    public static AiSetup MakeRivals(float worst, float best) =>
        new(
            worst,
            best,
            assistancesRatio: 0.9f,
            waitRatio: 0.95f,
            pursuitRatio: 1.05f,
            RaceSettingsRecords.RacingBehaviour,
            RaceSettingsRecords.Exhaustion
        );

    private static void AddEvents(KivoRacesCatalogData data)
    {
        // Better leagues have lower numbers, so int.MaxValue as the minimum league lets everyone
        // in.
        AddEvent(
            data,
            SeriesIds.RaceEvents,
            "Single races",
            DunvikGameModes.Single,
            int.MaxValue,
            SeriesIds.SingleRaces,
            SeriesCircuits.All
        );

        foreach (CircuitPlan circuit in SeriesCircuits.All)
        {
            // Each circuit has an event of its own, because its duels open with the league of that
            // circuit.
            AddEvent(
                data,
                SeriesIds.DuelEvents + circuit.Id,
                $"Duels on {circuit.Name}",
                DunvikGameModes.Duel,
                circuit.League,
                SeriesIds.DuelRaces,
                [circuit]
            );
        }
        // Takes the same circuits that get a lesson in AddCircuit. The range fails with an
        // exception if there are fewer than TutorialRaceCount circuits.
        AddEvent(
            data,
            TutorialEvent,
            "Lessons",
            DunvikGameModes.Duel,
            int.MaxValue,
            SeriesIds.TutorialRaces,
            SeriesCircuits.All[..TutorialRaceCount]
        );
    }

    /// <summary>
    /// Doesn't check that the races exist. The base number in firstRace must be one for which
    /// AddCircuit has added a race on each of these circuits.
    /// </summary>
    private static void AddEvent(
        KivoRacesCatalogData data,
        int id,
        string name,
        DunvikGameModes mode,
        int league,
        int firstRace,
        CircuitPlan[] circuits
    ) =>
        data.RaceEvents.Add(
            id,
            new KivoRaceEvent(id)
            {
                _name = name,
                _gameMode = mode,
                _minimumLeagueID = league,
                _racesUIDs = [.. circuits.Select(circuit => firstRace + circuit.Id)],
            }
        );
}
