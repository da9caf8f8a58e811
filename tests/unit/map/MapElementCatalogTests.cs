/*
 * Tests how the map catalog takes in elements, replaces and deletes them, links them by id and
 * reads daily events from JSON. The constructor registers an empty catalog and fills _files with
 * the builder's file binders. The loading test sends serialized records through these binders with
 * the Load methods, while the others add elements to _map directly, several of them through
 * AddRelatedElements. ExpectError names the log text right after the call that should cause it, so
 * a refused element shows up as a logged error and not as an exception.
 */
using Database;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Tests.WorldMap;

public sealed class MapElementCatalogTests : GameTest
{
    private readonly MapElementCatalog _map = DataAsset.Create<MapElementCatalog>();
    /// <summary>
    /// Holds one binder for each file category. The Load methods and the deletions look binders up
    /// here, so a category that the builder doesn't handle throws.
    /// </summary>
    private readonly Dictionary<IFileCategory, ICatalogBuilderFileBinder> _files = [];

    public MapElementCatalogTests()
    {
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(_map);
        new MapElementCatalogBuilder().PopulateHandledFileBinders(_map, _files);
    }

    [Fact]
    public void InvalidMapFileIsSkipped()
    {
        Load(new League { _uniqueID = 1, _level = LeagueLevel.Main });
        Load(new League { _uniqueID = 2, _level = LeagueLevel.Rookie });
        Load(new Zone { _uniqueID = 3, _zoneId = 1 });
        // Half of a valid file can't be read. Id 4 is used for all the refused files, so none of
        // them can replace an element that was loaded properly.
        byte[] cut = DtdTools.Serialize(new Zone { _uniqueID = 4 });
        Load(IFileCategory.MapElement, cut[..(cut.Length / 2)]);
        ExpectError("Can't read file");
        Load(new Zone { _uniqueID = 4, _type = MapElementType.League });
        ExpectError("AddElement : unknown type League");
        // No type is set here, so it stays None. That leads to two errors: one when the category
        // is looked up and one when the element is added.
        Load(new Zorvik.Brenik.Catalogs.MapElement.Level { _uniqueID = 4 });
        ExpectError("GetCategoryType : missing category None");
        ExpectError("AddElement : unknown type None");
        Load(new ESportsEventConfiguration { _uniqueID = 4 });
        // Has the same unique id as the first zone but another zone id. The later file replaces
        // the earlier one, which is why one zone with ZoneId 2 is expected below.
        Load(new Zone { _uniqueID = 3, _zoneId = 2 });
        // With a single keyframe the curve is flat, so its value of 0.5 also holds at level 1,
        // where it is read below.
        Load(
            new RewardConfiguration { _uniqueId = 5, _raceBonusRatioByAssistanceKeyframes = [new(new Keyframe(0f, 0.5f, 0f, 0f))] },
            IFileCategory.RewardConfiguration
        );
        Load(new DailyEventsConfiguration { _uniqueId = 6, _eventsDuration = 7f }, IFileCategory.DailyEventsConfiguration);
        // This configuration is an Element, so it is loaded as a map element and not through a
        // category of its own, unlike the two before it.
        Load(new LeagueConfiguration { _uniqueID = 7, _starNeeded = 3 });

        // The Rookie league comes before the Main league although it was loaded after it, so the
        // array isn't in the order of loading.
        Assert.Equal([2, 1], _map.ConstructLeaguesArray().Select(static league => league.UniqueID));
        Assert.Equal([2], _map.ConstructZonesArray().Select(static zone => zone.ZoneId));
        Assert.Equal(0.5f, _map.RewardConfiguration.GetRaceBonusRatioByAssistanceLevel(1f));
        Assert.Equal(7f, _map.DailyEventsConfiguration.EventDuration);
        Assert.Equal(3, _map.LeagueConfiguration!.StarsNeeded);

        // Without their files, rewards and daily events use default values. Deleted leagues are gone.
        (IFileCategory Kind, int Id)[] deleted =
        [
            (IFileCategory.RewardConfiguration, 5),
            (IFileCategory.DailyEventsConfiguration, 6),
            (IFileCategory.MapElement, 7),
            (IFileCategory.MapElement, 1),
        ];
        foreach ((IFileCategory kind, int id) in deleted)
            _files[kind].DeleteFilesIncremental([new MetaFile(id, "gone", kind)]);
        // The default also gives 0.5 at level 1, the same as the deleted file. The missing unique
        // id is what proves that the default is in use.
        Assert.False(_map.RewardConfiguration.HasUniqueId());
        Assert.Equal(0.5f, _map.RewardConfiguration.GetRaceBonusRatioByAssistanceLevel(1f));
        Assert.Equal(360f, _map.DailyEventsConfiguration.EventDuration);
        Assert.Null(_map.LeagueConfiguration);
        Assert.Single(_map.ConstructLeaguesArray());
    }

    [Fact]
    public void ProgressionPathsSetTheRequiredChampionships()
    {
        _map.AddElement(new Zone { _uniqueID = 1, _eventList = [10, 11, 12, 13] });
        _map.AddElement(
            new Zone
            {
                _uniqueID = 2,
                _preview = true,
                _eventList = [14],
            }
        );
        // All five start with the requirement 99, which isn't a championship here. It shows which
        // lists are rewritten and which are left alone.
        for (int id = 10; id <= 14; id++)
            _map.AddElement(new ChampionshipSolo { _uniqueID = id, _neededValidatedChampionshipToUnlock = [99] });
        _map.AddElement(new ProgressionPathsConfiguration { _pathList = [Path(10, 11, 12), Path(12, 13), Path(10, 11, 13, 14)] });
        int calls = 0;
        // The handler is added twice and the event is raised twice, yet one call is expected. The
        // second raise also shows that the requirements don't pile up.
        MapElementCatalogBuilder.CatalogLoadedEvent += OnLoaded;
        MapElementCatalogBuilder.CatalogLoadedEvent += OnLoaded;
        for (int i = 0; i < 2; i++)
            _map.RaiseLoadedEvent();
        string[] required =
        [
            .. _map.ConstructMapElementEventsArray()
                .Select(static each =>
                    $"{each.UniqueID}: {string.Join(' ', each.AsChampionshipSolo()!.NeededValidatedChampionshipToUnlock)}"
                ),
        ];
        // A championship needs the one before it in each path. 13 follows 12 in the second path
        // and 11 in the third, so it needs both. 11 follows 10 in two paths, but 10 is listed
        // once. 10 starts its paths, so its list is emptied. 14 is in the preview zone and keeps
        // 99.
        Assert.Equal(["10: ", "11: 10", "12: 11", "13: 12 11", "14: 99"], required);
        Assert.Equal(1, calls);

        static ProgressionPath Path(params int[] ids) => new() { _championshipList = [.. ids] };
        void OnLoaded(ICatalog catalog) => calls++;
    }

    /// <summary>
    /// Adds races 20 to 22, which belong to the championship 31 in zone 40 and to the daily event 30 in district 41. Only 20 and 21 have a track.
    /// </summary>
    private void AddRelatedElements()
    {
        _map.AddElement(
            new TrackElement
            {
                _uniqueID = 1,
                Name = "Larkmoor",
                LevelName = "Lark",
                RoadType = RoadType.Circuit,
            }
        );
        // Race 22 gets track id 0, which means no track, and race 21 is not visible. Track and
        // visibility lookups can therefore be told apart.
        foreach (int id in new[] { 20, 21, 22 })
        {
            _map.AddElement(
                new MapRace(MapElementType.RaceDerby)
                {
                    _uniqueID = id,
                    _trackId = id == 22 ? 0 : 1,
                    _isVisible = id != 21,
                }
            );
        }
        _map.AddEvent(new DailyEventSolo { _uniqueID = 30, Race = 20 });
        // There is no race 77. It is listed to show that race lists leave out ids that can't be
        // found.
        _map.AddElement(
            new ChampionshipSolo
            {
                _uniqueID = 31,
                Name = "Cup",
                _races = [20, 77, 21],
            }
        );
        _map.AddElement(
            new Zone
            {
                _uniqueID = 40,
                _eventList = [31],
                _levelList = [50],
            }
        );
        _map.AddElement(new DistrictPvP { _uniqueID = 41, _eventList = [30] });
        _map.AddElement(new CarDealer { _uniqueID = 50, _levelName = "Shop" });
        _map.AddElement(new LocalMultiplayerConfiguration { _localMultiplayerRaces = [22] });
    }

    [Fact]
    public void CatalogFindsRelatedRacesEventsAndZones()
    {
        AddRelatedElements();
        // Race 20 belongs to both events. With false the daily event is found, with true it is
        // passed over for the championship.
        Assert.Equal(30, _map.FindEventFromRace(20, false)!.UniqueID);
        Assert.Equal(31, _map.FindEventFromRace(20, true)!.UniqueID);
        Assert.Equal(31, _map.FindChampionshipSoloFromRaceId(20)!.UniqueID);
        // Goes from the race to its event and then to the area that lists this event: 20 to 30 to
        // 41 here, and 21 to 31 to 40 in the next line.
        Assert.Equal(41, _map.FindDistrictFromRace(20)!.UniqueID);
        Assert.Equal(40, _map.FindZoneFromRace(21)!.UniqueID);
        Assert.Equal(40, _map.FindZoneFromLevel(50)!.UniqueID);
        Assert.Equal(50, _map.FindLevelByLevelName("Shop")!.UniqueID);
        // Two of the three listed ids remain because 77 is missing. Of these, race 21 isn't
        // visible, so the next check finds one.
        Assert.Equal(2, _map.GetEventRaceList(_map.FindEvent(31)!).Count);
        Assert.Single(_map.GetMapElementRaceList(_map.FindMapElementEvent(31)!, onlyVisibles: true));
        // No event lists race 22. It counts because the local multiplayer configuration contains
        // it.
        Assert.True(_map.IsRaceInAnEvent(_map.FindRace(22)!));
        Assert.False(_map.IsRaceInAnEvent(new MapRace { _uniqueID = 23 }));
    }

    [Fact]
    public void CatalogFindsTheTrackOfARace()
    {
        AddRelatedElements();
        Assert.Equal("Larkmoor", _map.GetTrackName(20));
        // Race 22 stores track id 0, but 0 stands for no track and must not match it.
        Assert.Empty(_map.ContructRaceListUsingTrack(0));
        Assert.Equal(2, _map.ContructRaceListUsingTrack(1).Count);
        Assert.True(_map.TryGetIdsFromLevelName("Lark", out int eventId, out int raceId));
        Assert.Equal((30, 20), (eventId, raceId));
        // Level names are case-sensitive. A failed search also resets both results to 0, so the
        // ids from the search above don't remain.
        Assert.False(_map.TryGetIdsFromLevelName("lark", out eventId, out raceId));
        Assert.Equal((0, 0), (eventId, raceId));

        // The entry holds a race id and is never given the catalog, so it depends on the one
        // registered in the constructor. Without a known race it falls back to a fixed name and to
        // the normal road type.
        var entry = new ArcadeConfiguration { _regularRaceUID = 21 };
        Assert.Equal("Larkmoor", entry.GetName());
        Assert.Equal(RoadType.Circuit, entry.GetRoadType());
        Assert.Equal("No Name Set", new ArcadeConfiguration().GetName());
        Assert.Equal(RoadType.Normal, new ArcadeConfiguration { _regularRaceUID = 5 }.GetRoadType());
    }

    /// <summary>No error is logged if the caller only checks whether an entry exists.</summary>
    [Fact]
    public void MissingEntryIsLogged()
    {
        AddRelatedElements();
        Assert.False(_map.ContainsRace(5));
        Assert.Null(_map.FindRace(5));
        ExpectError("race (5) not present in this catalog");
        // Event 30 exists but is a daily event, so the result is null with a different message
        // from the one for a missing id.
        Assert.Null(_map.FindChampionshipSolo(30));
        ExpectError("event (30) not a championshîpSolo");
    }

    [Fact]
    public void DailyEventsAreNotStored()
    {
        AddRelatedElements();
        Event daily = Assert.Single(_map.GetDailyEvents());
        // An id can be used once, even by another kind of daily event. The second event is refused
        // and the first one stays.
        _map.AddEvent(new DailyEventPvP { _uniqueID = 30 });
        ExpectError("event (30) already present in this catalog");
        Assert.Same(daily, Assert.Single(_map.GetDailyEvents()));

        var stored = (MapElementCatalogData)_map.GetDatabaseData();
        // The stored data has the championship but not daily event 30, although both are in the
        // catalog.
        Assert.Equal([31], stored.Events.Keys);
        _map.RemoveEvents(_map.GetDailyEvents());
        Assert.False(_map.ContainsEvent(30));
    }

    [Fact]
    public void DistrictStarRangesFollowEachOther()
    {
        foreach ((int id, int stars) in new[] { (1, 0), (2, 0), (3, 5), (4, 2) })
        {
            _map.AddElement(
                new DistrictPvP
                {
                    _uniqueID = id,
                    StarMin = stars,
                    StarMax = 10 * id,
                }
            );
        }
        _map.UpdateDistrictMinStars();
        // A minimum that isn't above the one before it is raised to that one plus 1. The second
        // goes from 0 to 1, the third stays at 5, and the fourth goes from 2 to 6.
        Assert.Equal([0, 1, 5, 6], _map.ConstructDistrictPvPArray().Select(static district => district.StarMin));
        // The argument is a position in the list. The first district has none before it, which
        // gives -1. Despite the method's name, the 10 in the next line is the StarMax of the first
        // district.
        Assert.Equal(-1, _map.GetPreviousDistrictMinStar(0));
        Assert.Equal(10, _map.GetPreviousDistrictMinStar(1));
    }

    // Each case: changed data, whether the data is valid, the resulting event, and the expected log lines.
    [Theory]
    [InlineData(
        "'rarity':'epic','rewards':[{'type':'XP','values':'5'}],'complete':'True'",
        true,
        "Checkpoint 7 12 5/3/2019 14 Epic 1 True"
    )]
    [InlineData("'rarity':'Rare'", true, "Checkpoint 7 12 5/3/2019 14 Rare 0 False", "Rewards not found", "Complete parameter not found")]
    [InlineData("'rewards':[],'complete':'False'", false, "Checkpoint 7 12 5/3/2019 14 Common 0 False", "Rarity not found in json.")]
    [InlineData(
        "'rarity':'Mythic','rewards':[],'complete':'False'",
        false,
        "Checkpoint 7 12 5/3/2019 14 Common 0 False",
        "unknown DailyEventRarity: Mythic"
    )]
    [InlineData(
        "'gameMode':'Boats','rarity':'Rare'",
        false,
        "TimeAttack -1 2147483647 1/1/1 0 Common 0 False",
        "unknown RaceModeType: Boats"
    )]
    [InlineData("'seed':null", false, "TimeAttack -1 2147483647 1/1/1 0 Common 0 False")]
    [InlineData(
        "'start':'2019-03-05 14:00:00.000','rarity':'Rare','rewards':[],'complete':'False'",
        true,
        "Checkpoint 7 12 1/1/1970 0 Rare 0 False"
    )]
    public void DailyEventIsReadFromJson(string changed, bool isWhole, string expected, params string[] errors)
    {
        // Starts from a record that each case changes. Dates are read with the day first, so 05-03
        // is 5 March. The cooldown value x can't be read as a date, but that doesn't make the
        // event invalid.
        JSONNode json = JSONNode.Parse(
            "{'UID':'12','race':'7','start':'05-03-2019 14:00:00.000','end':'06-03-2019 14:00:00.000','endDailyEventCoolDown':'x','gameMode':'checkpoint','seed':'3'}".Replace(
                '\'',
                '"'
            )
        )!;
        foreach ((string key, JSONNode? value) in (JSONClass)JSONNode.Parse($"{{{changed}}}".Replace('\'', '"'))!)
            json[key] = value;
        var daily = (DailyEventSolo)_map.InstantiateDailyEvent(json);
        // A bad game mode or seed stops the reading before anything is stored, so the event keeps
        // its default values. A bad rarity is met later, when race, id and start are already set.
        // A start date in the wrong format becomes 1/1/1970 and the event stays valid.
        Assert.Equal(isWhole, daily.SetFromJSON(json));
        foreach (string error in errors)
            ExpectError(error);
        DateTime start = daily.StartDate;
        Assert.Equal(
            expected,
            $"{daily.RaceMode} {daily.Race} {daily.UniqueID} {start.Day}/{start.Month}/{start.Year} {start.Hour} {daily.Rarity} {daily.Rewards.Count} {daily.Complete}"
        );
    }

    [Fact]
    public void DailyEventConvertsItsRaceToItsOwnRaceMode()
    {
        JSONNode versus = JSONNode.Parse("""{"pvp":"True"}""")!;
        JSONNode nothing = new JSONClass();
        Assert.True(
            DailyEventPvP.IsDailyEventPvP(versus)
                && !DailyEventSolo.IsDailyEventSolo(versus)
                && _map.InstantiateDailyEvent(versus) is DailyEventPvP
        );
        Assert.False(DailyEventPvP.IsDailyEventPvP(nothing) || DailyEventSolo.IsDailyEventSolo(nothing));
        // Both checks above run, because the first one returns false, and each logs its own error.
        for (int i = 0; i < 2; i++)
            ExpectError("PVP Information not found in json.");

        var gates = new DailyEventPvP { _uniqueID = 12, RaceMode = RaceModeType.Checkpoint };
        Assert.Equal("""{"type":"DailyEventPvP","UID":"12"}""", gates.ToJSONString(_map).ToString());
        MapRace derby = new(MapElementType.RaceDerby) { _uniqueID = 4, _trackId = 9 };
        MapRace race = derby;
        // CheckRace takes the race by reference and may put a converted one in its place, with the
        // same id and track. If the type already fits, as in the second call, the same object must
        // come back.
        gates.CheckRace(ref race);
        Assert.Equal(MapElementType.RaceCheckpoint, race.Type);
        Assert.Equal(4, race.UniqueID);
        Assert.Equal(9, race.TrackUID);
        MapRace same = race;
        gates.CheckRace(ref same);
        Assert.Same(race, same);
        gates.RaceMode = RaceModeType.Derby;
        gates.CheckRace(ref derby);
        Assert.Equal(MapElementType.RaceDerby, derby.Type);
    }

    private void Load(Element element) => Load(IFileCategory.MapElement, DtdTools.Serialize(element));

    private void Load(object record, IFileCategory category) => Load(category, DtdTools.Serialize(record));

    /// <summary>
    /// Passes the bytes to the binder of the category, as for a file that was read from disk. The
    /// other two overloads serialize a record and end up here.
    /// </summary>
    private void Load(IFileCategory category, byte[] content) =>
        _files[category]
            .LoadFile(
                new IFile
                {
                    Name = "file",
                    Category = category,
                    BytesContent = content,
                }
            );
}
