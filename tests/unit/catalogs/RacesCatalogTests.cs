/*
 * Tests the catalog of races, tracks and race events, and the rules that its records carry. Events
 * hold only race IDs and races only track IDs, so most lookups here follow the chain from event to
 * race to track, or back from a level name. An ID that leads nowhere is skipped and reported, and
 * the rest of the result stays usable. The helpers AddRaces and AddEvent fill the catalog, and the
 * other tests check single records: availability, previews, equality and Grand Prix objectives.
 */
using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using static GameManager;

namespace Zorvik.Tests.Catalogs;

public sealed class RacesCatalogTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so each one starts with its own
    /// catalog.
    /// </summary>
    private readonly KivoRacesCatalog _catalog = DataAsset.Create<KivoRacesCatalog>();

    [Fact]
    public void RaceEventsFindTheirRacesAndTracks()
    {
        AddRaces((3, 1), (4, 1), (5, 2), (6, 9));
        AddEvent(20, DunvikGameModes.Single, int.MaxValue, 3, 8, 3, 5);
        var raceEvent = _catalog.FindEvent(20)!;
        // The list of races keeps duplicates and the order of the event, while the list of tracks
        // names each track once. Both calls meet the unknown race 8, so the error is expected
        // twice.
        Assert.Equal([3, 3, 5], _catalog.GetEventRaceList(raceEvent).Select(static race => race.UniqueID));
        ExpectError("Cant find race 8 in event 20 ");
        Assert.Equal([1, 2], _catalog.GetEventTrackList(raceEvent).Select(static track => track.UniqueID));
        ExpectError("Cant find race 8 in event 20 ");
        // Race 4 runs on the same track as race 3, but the event does not name it, so sharing a
        // track is not enough.
        Assert.True(_catalog.IsRaceInAnEvent(_catalog.FindRace(5)) && !_catalog.IsRaceInAnEvent(_catalog.FindRace(4)));

        // The search goes backwards: Level2 belongs to track 2, race 5 uses that track, and event
        // 20 contains the race. If it fails, both IDs are 0.
        Assert.True(_catalog.TryGetIdsFromLevelName("Level2", out int eventID, out int raceID));
        Assert.Equal((20, 5), (eventID, raceID));
        Assert.False(_catalog.TryGetIdsFromLevelName("Level7", out eventID, out raceID));
        Assert.Equal(0, eventID);
        Assert.Equal(0, raceID);
        // Level names are compared with their case unless ignoreCase is set.
        Assert.Equal(-1, _catalog.GetTrackId("level2"));
        Assert.Equal("", _catalog.GetTrackName(7));
        Assert.Same(_catalog.FindTrack(2), _catalog.FindTrack("level2", ignoreCase: true));
    }

    [Fact]
    public void DuelTracksDependOnTheLeague()
    {
        AddRaces((3, 1), (4, 1), (5, 2));
        // An event is open to leagues up to its _minimumLeagueID: event 20 serves league 2 but not
        // 3, and event 21 serves leagues up to 5. Event 22 is open to all of these leagues but is
        // no duel, so its track must not appear for league 6.
        AddEvent(20, DunvikGameModes.Duel, 2, 3);
        AddEvent(21, DunvikGameModes.Duel, 5, 5, 4, 77);
        AddEvent(22, DunvikGameModes.Single, int.MaxValue, 3);
        // The tracks for duels in each league. Unknown races in an event are skipped.
        foreach ((int league, int[] tracks) in new (int, int[])[] { (2, [1, 2]), (3, [2, 1]), (5, [2, 1]), (6, []) })
        {
            Assert.Equal(league, league);
            Assert.Equal(string.Join(' ', tracks), string.Join(' ', _catalog.GetAvailableDuelTracks(league)));
        }
        // Leagues 2, 3 and 5 each reach event 21 with its unknown race 77, so the error comes
        // three times. League 6 does not reach it.
        for (int i = 0; i < 3; i++)
            ExpectError("Cant find race 77");
        Assert.Equal(-1, _catalog.GetRandomDuelTrackId(6));
        ExpectError("No duel track for league 6");
    }

    [Fact]
    public void RacesKeepTheirOrderWhenReplacedOrRemoved()
    {
        AddRaces((3, 1), (4, 1));
        // Setting a race with a known ID replaces the record and keeps its position, so 3 stays
        // ahead of 4.
        _catalog._SetRace(new KivoRace(3) { _name = "new" });
        Assert.Equal([(3, "new"), (4, "")], _catalog.ConstructRacesArray().Select(static race => (race.UniqueID, race.Name)));

        // A new race never takes the position of a removed one.
        Assert.True(_catalog.RemoveRace(3) && !_catalog.RemoveRace(3));
        AddRaces((2, 1));
        // A plain Dictionary would reuse the slot freed by race 3 and list the new race 2 first.
        Assert.Equal([4, 2], _catalog.Races.Keys);
        _catalog._SetRacesConfiguration(new KivoRacesConfiguration(4));
        // A configuration is removed only if the given ID is its own.
        Assert.False(_catalog.ResetRacesConfiguration(5));
        Assert.True(_catalog.ResetRacesConfiguration(4) && _catalog.RacesConfiguration is null);

        // Data of another catalog's type must be rejected before anything is cleared, so both
        // races are still there.
        _catalog.SetDatabaseData(new KivoDataCatalogData());
        ExpectError("Rejected content of the wrong type: KivoDataCatalogData");
        Assert.Equal(2, _catalog.Races.Count);
    }

    [Fact]
    public void TrackAvailabilityDependsOnQualityAndPreviewOnWeather()
    {
        var track = new KivoTrack(7) { _name = "Alpha", _trackPreviewPath = new("b", "a") };
        Assert.Equal("Kivo/Sprites/TrackShapes/Alpha_Track_Shape", track.ShapeSpritePath);
        Assert.Equal("ZorvikCommon/Sprites/Flags/", track.FlagSpritePath);
        Assert.True(track.IsAllowedInQuality(GraphicsQualityMode.Low));
        // Medium is forbidden, and Low is refused with it although its own entry is true. High and
        // Q20 have no entry and stay allowed.
        track._allowedQualitySettings = new() { [GraphicsQualityMode.Low] = true, [GraphicsQualityMode.Medium] = false };
        Assert.Equal(
            [false, false, false, true, true],
            new[]
            {
                GraphicsQualityMode.AutomaticOrDefault,
                GraphicsQualityMode.Low,
                GraphicsQualityMode.Medium,
                GraphicsQualityMode.High,
                GraphicsQualityMode.Q20,
            }.Select(track.IsAllowedInQuality)
        );
        var halloween = new KivoRace(1) { _weather = KivoWeather.HalloweenEvent };
        // A weather without its own preview falls back to the general preview of the track.
        Assert.Same(track.TrackPreviewPath, track.GetTrackPreviewPath(halloween));
        track._weathersTrackPreviewsPaths![KivoWeather.HalloweenEvent] = new("b", "night");
        Assert.Equal("night", track.GetTrackPreviewPath(halloween).AssetPath);
    }

    [Fact]
    public void RacesEventsAndTracksAreComparedByValue()
    {
        KivoRace race = new(12);
        KivoRace copy = race.Duplicate(12);
        copy.ClimateSettings = new() { Night = false };
        // Equality is not symmetric here: a race without climate settings accepts a copy that has
        // them, but not the other way round.
        Assert.True(race.Equals(copy) && !copy.Equals(race));
        // Adding to the copy must not lengthen the list of the first race, so the two cannot share
        // it.
        copy.MarkerTimes.Add(1f);
        Assert.Single(race.MarkerTimes);
        int[] indices = [1, 2];
        race.ReturnCheckpointIndices = indices;
        // The race keeps its own array, so a later change by the caller has no effect on it.
        indices[0] = 9;
        Assert.Equal([1, 2], race.ReturnCheckpointIndices);
        Assert.False(race.Equals(copy));

        Assert.True(new KivoRaceEvent(1) { _gameMode = DunvikGameModes.Duel }.Equals(new KivoRaceEvent(1)));
        var tracks = new[] { 1, 2 }
            .Select(static turns => new KivoTrack(1) { _weathersTrackPreviewsPaths = new() { [KivoWeather.None] = new("a", $"{turns}") } })
            .ToArray();
        Assert.False(tracks[0].Equals(tracks[1]));
    }

    [Fact]
    public void GrandPrixSessionHasAnObjectiveForEachLeague()
    {
        var session = new GPEventSessionDescription(301) { _raceUID = 44, _name = "Sprint" };
        session._objectives!._objectiveType = KivoEventObjectiveType.Time;
        session._objectives._objectiveValues = [new() { _value = 92.5f }];
        // For a time, lower is better and the limit itself counts as reached. Tiers start at 1, so
        // with one value tier 2 is invalid and gives false.
        Assert.True(session.IsObjectiveReached(92.5f, 1) && !session.IsObjectiveReached(92.6f, 1) && !session.IsObjectiveReached(1f, 2));
        ExpectError("Invalid objective leagueTier :2");
        Dictionary<string, object?> data = session.ComputeSynchronizeData();
        Assert.Equal(["UID", "name", "raceUID", "objectives"], data.Keys);
        // Times are written in ten-millionths of a second: 92.5 * 10,000,000 = 925,000,000.
        Assert.Equal("""{"type":"Time","values":[{"value":925000000}]}""", data["objectives"]!.ToString());
        session._objectives = null;
        Assert.False(session.IsObjectiveReached(1f, 1) || session.IsScoreBetter(1f, 2f) || session.IsSubScoreBetter(1f, 2f));

        var rivals = new GPEventAIParams { _aiParamsValues = [new GPEventAIParamsValueRange { _piMin = 80, _pi = 100 }] };
        // The index rises evenly with the place: for place 10 of 20 it is 80 + 20 * 9 / 19 =
        // 89.47, cut to 89. With a single rival that division would be by zero, and the result is
        // the minimum, 80.
        Assert.Equal([80, 89, 100], new[] { 1, 10, 20 }.Select(place => rivals.ComputePI(0, place, 20)));
        Assert.Equal(80, rivals.ComputePI(0, 1, 1));
    }

    /// <summary>
    /// Adds races together with the tracks they use. Track numbers from 9 on get no track record,
    /// which leaves such a race with an ID that leads nowhere. Races may share a track, so the same
    /// track can be set more than once.
    /// </summary>
    private void AddRaces(params (int Race, int Track)[] races)
    {
        foreach ((int id, int track) in races)
        {
            _catalog.AddRace(new KivoRace(id) { _trackUID = track });
            if (track < 9)
                _catalog._SetTrack(new KivoTrack(track) { _levelName = $"Level{track}" });
        }
    }

    private void AddEvent(int id, DunvikGameModes mode, int league, params int[] races) =>
        _catalog.AddRaceEvent(
            new KivoRaceEvent(id)
            {
                _gameMode = mode,
                _minimumLeagueID = league,
                _racesUIDs = [.. races],
            }
        );
}
