/*
 * Checks the player's career, from its file on disk to the merging of data from the services.
 * Start builds a game with a small map and one player but leaves the career closed; OpenCareer
 * then loads savegame.json or begins a new career. QuorPlayerProgressionHelper works on the open
 * career, so the tests open it before they set stars or zones. Restart builds a new game over the
 * same data folder. The last tests read map, league and retry data straight from JSON and need no
 * career.
 */
using System.Globalization;
using Database;
using QuorProfile;
using SeasonalContent;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Tests.Storage;

namespace Zorvik.Tests.Profile;

/// <summary>Tests how the career on the world map is stored. Zone 1 is open from the start, and zone 2 needs five stars.</summary>
public sealed class CareerRecordTests : StorageTest
{
    /// <summary>
    /// Every game that Start builds gets this same object, so the player's ID outlives a restart.
    /// </summary>
    private readonly KivoPlayerProfile _player = new() { ServerUID = "p1" };
    private IPlayerProfileGameContext _players = null!;

    public CareerRecordTests() => Start();

    private string SavedFile => PathOf("savegame.json");

    [Fact]
    public void CareerIsLoadedUnchangedAfterARestart()
    {
        // FindProfile can be asked before a career is open and then gives null.
        Assert.Null(QuorPlayerProgressionHelper.FindProfile());
        QuorPlayerProfile career = _players.OpenCareer();
        Assert.Same(career, QuorPlayerProgressionHelper.GetProfile());
        Assert.True(QuorPlayerProgressionHelper.IsZoneDiscovered(1) && QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(1));
        QuorPlayerProgressionHelper.SetRaceStars(10, 101, 2);
        // The zone first gets an empty record, in which the discovery is then noted.
        QuorPlayerProgressionHelper.AddEmptyZoneIfNeeded(2);
        QuorPlayerHelper.SaveDiscover(2, discover: true, callback: null);
        career.LastSelectedVehicleId = 12;
        career.MapProfile.LeagueProfile.Points = 1250.5;
        career.AutoLevelProfile.TimeRatios = [1.5f, 0.75f];
        career.MapProfile.DailyEventsProfile.GetOrCreateDailyEvent(20);
        career.FlashEventsProfile.MarkAsRevealed(20);
        career._AddChallenge(new QuorChallengeProfile("p1", "Ada", "p2", "Ben", default, [101, 102], 3, 50));
        QuorCarEventProfile cars = career.GetOrCreateCarEvent(new CarEventDescription(70));
        cars.CurrentRaceIndex = 4;
        cars.AlreadyPurchasedVehicles.Add(6);
        cars.Vehicles.Add(
            new QuorVehicleProfile
            {
                UniqueID = 6,
                DescUniqueID = 1,
                ModelDescUniqueID = 2,
            }
        );

        // Restart in a country with a decimal comma.
        CultureInfo.CurrentCulture = new CultureInfo("fr-FR");
        // The game stops and starts again under this culture. Numbers such as 1250.5 and 0.75 come
        // back only if writing and reading agree on their format. The test asks for no save after
        // its last changes, so they have to reach the file by the time the game has stopped.
        Restart();
        career = _players.OpenCareer();
        Assert.Equal(2, career.Stars);
        Assert.Equal(12, career.LastSelectedVehicleId);
        Assert.Equal(1250.5, career.MapProfile.LeagueProfile.Points);
        // The career has only 2 of the 5 stars that zone 2 needs, so this answer rests on the
        // stored zone and not on the star count.
        Assert.True(QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(2));
        Assert.True(QuorPlayerProgressionHelper.IsZoneDiscovered(2));
        Assert.Equal([1.5f, 0.75f], career.AutoLevelProfile.TimeRatios!);
        Assert.True(career.FlashEventsProfile.IsRevealed(20) && career.HasChallengeWithOpponent("p2"));
        Assert.Equal([101, 102], career.Challenges[0].RacesUIDs);
        cars = career.FindCarEvent(70)!;
        Assert.Equal(4, cars.CurrentRaceIndex);
        Assert.True(cars.AlreadyPurchasedVehicles.Contains(6));
        Assert.Equal(2, cars.Vehicles[0].ModelDescUniqueID);
        // Loading must not count as a change, or each start would leave a career that looks
        // unsaved.
        Assert.False(career.IsProfileDirty());
    }

    /// <summary>Tests four files: an old one without stars, one with an invalid race, one of another player, and a damaged one.</summary>
    [Theory]
    [InlineData("""{ "IPlayerProfile": { "lastSelectedCarId": "5" } }""", 5, 0, 0)]
    [InlineData(
        """
            { "IPlayerProfile": { "authLogin": "p1", "lastSelectedCarId": "5" }, "QuorZoneProgressionProfile": [{ "UID": "1", "discovered": "True", "events": [
                { "UID": "10", "races": [{ "UID": "101", "stars": "2" }, { "UID": "102" }, { "UID": "103", "stars": "3" }] }] }] }
            """,
        5,
        5,
        0
    )]
    [InlineData("""{ "IPlayerProfile": { "authLogin": "p2", "lastSelectedCarId": "5" } }""", 0, 0, 0)]
    [InlineData("""{ "IPlayerProfile": { "authLogin": "p1", "lastSel""", 0, 0, 1)]
    public void IncompleteCareerIsLoadedAndADamagedOneSetAside(string file, int car, int stars, int aside)
    {
        // The constructor has started the game but not opened the career, so the file can still be
        // put in place before it is read.
        File.WriteAllText(SavedFile, file);
        // Only the warnings that come from opening the career are counted below.
        Warnings.Clear();
        QuorPlayerProfile career = _players.OpenCareer();
        // The first file names no player and is still used, for p1. The file of p2 is ignored: p1
        // begins with car 0 and no stars, and the file is not set aside, since it is not damaged.
        Assert.Equal(car, career.LastSelectedVehicleId);
        // Race 102 has no star count. It is left out alone, and the races around it still count: 2
        // + 3 = 5.
        Assert.Equal(stars, career.Stars);
        Assert.Equal("p1", career.AuthLogin);
        Assert.True(career.IsSigned());
        Assert.True(QuorPlayerProgressionHelper.IsZoneDiscovered(1));
        // The file set aside has to hold exactly the damaged text, so that nothing of it is lost.
        Assert.Equal(aside, Directory.GetFiles(DataFolder, "savegame.json.damaged*").Count(path => File.ReadAllText(path) == file));
        // The damaged file and the invalid race give one warning each. Only the row with the
        // invalid race expects stars, so `stars > 0` picks it out. A new row with stars but no
        // invalid race would need another condition.
        Assert.Equal(aside + (stars > 0 ? 1 : 0), Warnings.Count);
    }

    [Fact]
    public void PlayersOnOneDeviceHaveSeparateCareers()
    {
        _player.ServerUID = "";
        QuorPlayerProfile unnamed = _players.OpenCareer();
        QuorPlayerProgressionHelper.SetRaceStars(10, 101, 2);
        // The first player to sign in takes over the career that was begun before, as the same
        // object with its 2 stars.
        SignIn("p1");
        Assert.Same(unnamed, _players.Career);
        SignIn("p2");
        // Another player's sign-in closes the career but opens none. OpenCareer then begins one
        // for p2 without stars, and p1's stars are back after the next change.
        Assert.Null(_players.Career);
        Assert.Equal((0, "p2"), (_players.OpenCareer().Stars, _players.Career!.AuthLogin));
        SignIn("p1");
        Assert.Equal((2, "p1"), (_players.OpenCareer().Stars, _players.Career.AuthLogin));

        void SignIn(string id)
        {
            _player.ServerUID = id;
            // CheckCareer is not public, so it is looked up by name. If it is renamed, this still
            // compiles, but the lookup gives null and the test fails when it runs.
            typeof(IPlayerProfileGameContext)
                .GetMethod("CheckCareer", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!
                .Invoke(_players, [_player]);
        }
    }

    [Fact]
    public void SigningInMergesProgressFromTheServices()
    {
        QuorPlayerProfile career = _players.OpenCareer();
        QuorPlayerProgressionHelper.SetRaceStars(10, 101, 2);
        QuorPlayerProgressionHelper.SetRaceStars(10, 102, 1);
        const string serverProgress = """
            [{ "UID": "1", "discovered": "False", "events": [{ "UID": "10", "races": [{ "UID": "101", "stars": "1" }, { "UID": "102", "stars": "3" }] }] },
             { "UID": "2", "discovered": "True", "events": [] }]
            """;
        // The better result of each race wins: race 101 keeps the local 2 over 1, and race 102
        // takes 3 over 1, which makes 5 stars. A zone once discovered stays so, although the
        // services send False for zone 1.
        Assert.True(career.MergeProgressionFromJSON((JSONArray)JSONNode.Parse(serverProgress)!));
        Assert.Equal(5, career.Stars);
        Assert.True(QuorPlayerProgressionHelper.IsZoneDiscovered(1));
        Assert.True(QuorPlayerProgressionHelper.IsZoneDiscovered(2));
        // The services know only 1 star for race 101, so the local 2 still have to be sent.
        Assert.True(career.HasUnsentProgress);
        // Merging the career's own progress plays the part of services that know everything, so
        // nothing is left to send.
        Assert.True(career.MergeProgressionFromJSON(career.ProgressionToJSONString()));
        Assert.False(career.HasUnsentProgress);

        career.GetOrCreateCarEvent(new CarEventDescription(70)).CurrentRaceIndex = 4;
        career.FindCarEvent(70)!.AlreadyPurchasedVehicles.Add(6);
        JSONNode events = JSONNode.Parse(
            """[{ "seasonalContentDescriptionUID": "70", "currentRaceIndex": "2", "alreadyPurchasedVehicles": ["8"] }]"""
        )!;
        // The merge keeps the higher race index, 4 over 2, and joins the two lists of purchased
        // vehicles, 6 and 8.
        Assert.True(career.SetSeasonalContentFromJSON((JSONArray)events));
        Assert.Equal(4, career.FindCarEvent(70)!.CurrentRaceIndex);
        Assert.True(career.FindCarEvent(70)!.AlreadyPurchasedVehicles.Contains(6));
        Assert.True(career.FindCarEvent(70)!.AlreadyPurchasedVehicles.Contains(8));

        career.MapProfile.AddZone(new QuorZoneProfile(2, 5));
        // The response names only zone 1. Zone 2, added just before, must not be removed by it.
        Assert.True(career.MapProfile.SetPVEFromJSON(JSONNode.Parse("""{ "pve": [{ "UID": "1", "zoneId": "1" }] }""")));
        Assert.Equal([1, 2], career.MapProfile.Zones.Select(static zone => zone.UID));
    }

    /// <summary>An event with two tiers, one with one race and one with two.</summary>
    [Fact]
    public void CarEventCanOnlyBeJoinedOnceThePlayersCareerIsOpen()
    {
        CarEventRaceDescription[] races = [.. Enumerable.Range(1, 3).Select(static id => new CarEventRaceDescription { _raceUID = id })];
        var description = new CarEventDescription(70)
        {
            _racingTiers = [new() { _tierRaces = [races[0]] }, new() { _tierRaces = [races[1], races[2]] }],
        };
        // Race 0 belongs to tier 0, and races 1 and 2 to tier 1. Index 3 lies behind the last race
        // and gives 2, the number of tiers, which is no valid tier index.
        Assert.Equal([0, 1, 1, 2], Enumerable.Range(0, 4).Select(description.ComputeTierIndexFromRaceIndex));
        CarEventAgentOngoing agent = description.AgentOngoing;
        // The event can start without a career. Joining fails until OpenCareer has been called,
        // because the progress is kept there.
        Assert.True(agent.Start(description, _player));
        Assert.False(agent.Join());

        QuorCarEventProfile progress = _players.OpenCareer().GetOrCreateCarEvent(description);
        progress.Vehicles.Add(new QuorVehicleProfile { UniqueID = 6 });
        Assert.True(agent.Join());
        // The agent has to use the career's own record and not a second one, or its progress would
        // not be stored with the career.
        Assert.Same(progress, agent.CarEventProfile);
        Assert.Equal(SeasonalContentPhase.Ongoing, progress.Phase);

        // Once driven, a race is no longer the player's next one.
        var data = new RaceData.CarEventRaceData(agent, races[0], null, null, RaceData.RaceModeModifier.CarEvent, null, 0f);
        Assert.True(data.IsNextRace);
        data.IncrementRaceIndex();
        // The index goes from 0 to 1, which points to the second race, while `data` still stands
        // for the first.
        Assert.Equal((1, false), (progress.CurrentRaceIndex, data.IsNextRace));
        Assert.Same(progress.Vehicles[0], data.PlayerVehicles[0].VehicleProfile);
        // The ghost keeps index 0, that of the race it was driven in, although the career has
        // already moved on to 1.
        Assert.Equal("0", data.GenerateCustomGhostInfo()!.ToJSONString()[Network.QuorServer.Parameters.CurrentRaceIndex.Value].AsText);
        agent.Delete();

        // The only race of the first tier is done.
        SeasonalContentCatalog contents = DataAsset.Create<SeasonalContentCatalog>();
        // The conditions below hold only IDs, so the event has to be in the database before they
        // are evaluated.
        contents.AddSeasonalContent(description);
        DatabaseManager.Instance.Catalogs.Add(contents);
        Assert.Equal([true, false], new[] { 1, 2 }.Select(static race => new CarEventCondition { _raceUID = race }.Evaluate()));
        // Tier 0 is done with its single race. Tier 1 still has both races open. Tier 2 does not
        // exist and counts as not done, without an error.
        Assert.Equal(
            [true, false, false],
            new[] { 0, 1, 2 }.Select(static tier =>
                new CarEventCondition
                {
                    _validationType = CarEventCondition.ValidationType.RaceInTierDone,
                    _carEventId = 70,
                    _tierIndexInCarEvent = tier,
                }.Evaluate()
            )
        );
        // Race 2 is not done, so the inverted condition holds.
        Assert.True(new CarEventCondition { _raceUID = 2, _invertCondition = true }.Evaluate());
    }

    [Fact]
    public void CarsInThePlayersInventoryAreAvailableOnTheMap()
    {
        // The model ID is ten times the car's ID, so the two cannot be mixed up unnoticed: car 5
        // appears as model 50.
        Catalog cars = DataAsset.Create<Catalog>();
        foreach (int id in new[] { 5, 6 })
        {
            cars.AddDescription(
                new Description
                {
                    _uniqueID = id,
                    _gameplayDescription = new() { SubClass = SubClass.B1 },
                    _modelDescriptions = [new() { _uniqueID = id * 10 }],
                }
            );
        }
        cars.RaiseLoadedEvent();
        DatabaseManager.Instance.Catalogs.Add(cars);
        var heard = new List<string>();
        _player.VehiclesChanged += (car, change) => heard.Add($"{car.ModelDescUniqueID} {change}");
        Own(5);
        // The first inventory fills the profile without any event.
        Assert.Empty(heard);
        Assert.Equal([50], QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true).Select(static car => car.ModelDescUniqueID));
        Own(5, 6);
        // The second inventory reports both cars as added, even model 50, which the player had
        // before. A listener must therefore accept a car it already knows.
        Assert.Equal(["50 Add", "60 Add"], heard);
        var lent = new PlayerExtraVehicle(new QuorVehicleProfile { ModelDescUniqueID = 70 }, null);
        // An extra vehicle belongs to the career and not to the inventory. It is listed only when
        // the caller asks for extra vehicles.
        _players.OpenCareer().AddExtraVehicle(lent);
        Assert.Equal(
            [50, 60, 70],
            QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true).Select(static car => car.ModelDescUniqueID)
        );
        // An inventory replaces the one before, so car 5 is gone after this.
        Own(6);
        Assert.Equal([60], QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false).Select(static car => car.ModelDescUniqueID));

        void Own(params int[] models)
        {
            // Each car becomes an object of its own with its ID as the key, so 5 and 6 give `{
            // "5": 1 },{ "6": 1 }`.
            string cars = string.Join(',', models.Select(static id => $"{{ \"{id}\": 1 }}"));
            JSONNode? inventory = JSONNode.Parse($$"""{ "inventory": { "Vehicle": [{{cars}}] } }""");
            Assert.True(_player.KivoInventoryProfile.SetFromJSON(inventory));
        }
    }

    /// <summary>
    /// An event without dates has started and never finishes. A registered event needs an instance,
    /// and each event needs an ID. An event that was not read counts as finished and not started.
    /// The dates expect the test to run after the start of 2018 and before the end of 2097.
    /// </summary>
    [Theory]
    [InlineData("""{ "event": 7 }""", true, true, false)]
    [InlineData("""{ "event": 7, "start": "31-12-2017 23:59:59.999" }""", true, true, false)]
    [InlineData("""{ "event": 7, "start": "31-12-2017 23:59:59.999", "end": "2018-01-01" }""", true, true, true)]
    [InlineData(
        """{ "event": 7, "start": "31-12-2097 23:59:59.999", "end": "31-12-2098 00:00:00.000", "registered": true, "instance": "a" }""",
        true,
        false,
        false
    )]
    [InlineData("""{ "event": 7, "registered": true }""", false, false, true)]
    [InlineData("""{ "registered": false }""", false, false, true)]
    public void MapEventsStartAndEndOnTheDatesFromTheServices(string eventData, bool isRead, bool hasStarted, bool hasFinished)
    {
        var map = new QuorMapProfile();
        Assert.Equal(isRead, map.SetPVPFromJSON(JSONNode.Parse($$"""{ "pvp": [{ "UID": 3, "events": [{{eventData}}] }] }""")));
        // Each entry of `pvp` is a district, a group of events. A district with an invalid event is left out completely.
        Assert.Equal(isRead, map.ContainsEvent(7));
        Assert.Equal(hasStarted, map.IsEventStarted(7));
        Assert.Equal(hasFinished, map.IsEventFinished(7));
        Assert.Equal(eventData.Contains("instance") ? 1 : 0, map.GetInstances().Count);
        // Only the row that is registered without an instance logs this error. The row without an
        // event ID holds no `true`, and the other registered row is read.
        if (eventData.Contains("true") && !isRead)
            ExpectError("A registered available events needs an instance");
        // With this argument, the instance is kept even for an event that the map has not read.
        map.SetInstanceToEvent(7, "b", createIfDoesNotExist: true);
        Assert.Equal("b", map.GetInstanceFromEvent(7));
    }

    [Fact]
    public void IncompleteResponseLeavesTheLeagueUnchanged()
    {
        const string whole = """
            { "league": "pro", "active": "True", "totalGamePlayed": "3", "points": "1250", "maximumPoints": "1300", "variance": "1", "skillPoints": "2",
              "rank": "4", "count": "9", "events": [{ "event": 12 }, { "event": 15 }] }
            """;
        var league = new QuorLeagueProfile();
        int updateCount = 0;
        league.ProfileUpdated += _ => updateCount++;
        Assert.True(league.SetFromJSON(JSONNode.Parse(whole)));
        // The first broken response lacks `count`, and the second names an unknown league. Their
        // other values are valid, so a reader that stored values before checking them all could
        // leave a mixture behind.
        foreach (string broken in new[] { whole.Replace("\"count\"", "\"c\""), whole.Replace("pro", "galactic") })
            Assert.False(league.SetFromJSON(JSONNode.Parse(broken)));
        Assert.Equal("League Profile : Pro : 1250, [12, 15, ]", league.ToString());
        // Only the whole response raised the event; the two refused ones did not.
        Assert.Equal(1, updateCount);
        // The points are already 1250, but setting them raises the event all the same.
        league.Points = 1250;
        Assert.Equal(2, updateCount);
    }

    [Theory]
    [InlineData("3#5#", "1#", 0)]
    [InlineData("3##5#", "1#2#4#", 2)]
    [InlineData("3#x#", "1#2#", 1)]
    public void DailyEventRetriesAreReadAsPairsOfEventAndCount(string events, string counts, int pairs)
    {
        var level = new QuorAutoLevelProfile();
        // The two lists belong together by position. Two events with one count do not match, so no
        // pair is read. An empty or unreadable event drops only its own pair: `3##5#` still gives
        // two, and `3#x#` gives one. The call succeeds in each case.
        Assert.True(level.SetFromJSON(new JSONClass { ["dailyEventRetriesKeys"] = events, ["dailyEventRetriesValues"] = counts }));
        Assert.Equal(pairs, level.DailyEventsRetryCount!.Count);
        // Where pairs are read, event 3 has the count 1. Without pairs it is missing and gives 0.
        Assert.Equal(pairs > 0 ? 1 : 0, level.DailyEventsRetryCount.GetValueOrDefault(3));
    }

    /// <summary>
    /// The data folder stays the same, so the new game finds the files of the old one. `_players`
    /// is replaced, and a career fetched earlier belongs to the stopped game and has to be opened
    /// again.
    /// </summary>
    private void Restart()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder });
        Start();
    }

    /// <summary>
    /// Runs for each test and again in Restart. It does not open the career, so that a test can
    /// first write a file or change the player's ID.
    /// </summary>
    private void Start()
    {
        _players = new SceneObject("Game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!;
        _players.PlayerProfile = _player;
        // Zone 1 holds event 10, whose races the tests give stars to. Zone 2 has no events and
        // waits for 5 stars. The daily event 20 belongs to no zone.
        MapElementCatalog map = DataAsset.Create<MapElementCatalog>();
        map.AddElement(
            new Zone
            {
                _uniqueID = 1,
                _zoneId = 1,
                _eventList = [10],
            }
        );
        map.AddElement(
            new Zone
            {
                _uniqueID = 2,
                _zoneId = 2,
                _starCountToUnlock = 5,
            }
        );
        map.AddElement(new ChampionshipSolo { _uniqueID = 10 });
        map.AddElement(new DailyEventSolo { _uniqueID = 20 });
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(map);
    }
}
