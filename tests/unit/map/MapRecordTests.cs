/*
 * Checks the records that make up the world map: how they turn into JSON, survive storage,
 * compare, clone, and take values from other records or from overrides. The constructor registers
 * an empty map catalog with DatabaseManager, and tests add elements to that same catalog, because
 * some values, such as a race's event or its opponent limits, come from other records in it. xUnit
 * makes a new instance for each test, so each starts with its own _map. AddElementsOfAllKinds
 * supplies the samples for the JSON test and the storage test. ExpectError names an error that the
 * steps before it must have logged.
 */
#pragma warning disable CS0618 // Stored races may still be of the former kinds.
using Database;
using Purchase;
using RaceData;
using Vehicle;
using Zorvik.AI;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Catalogs;
using Zorvik.Common;
using Zorvik.Serialization;
using Zorvik.Tests.Localization;
using Zorvik.UI;
using Cars = Vehicle.Catalog;
using MapRace = Zorvik.Brenik.Catalogs.Race;
using PlayerPosition = Zorvik.Kivo.Race.PlayerStartRank.PlayerPosition;
using Target = Zorvik.Brenik.Catalogs.Race.OverrideTarget;

namespace Zorvik.Tests.WorldMap;

/// <summary>The data of the objects on the world map.</summary>
public sealed class MapRecordTests : GameTest
{
    private readonly MapElementCatalog _map = DataAsset.Create<MapElementCatalog>();

    /// <summary>
    /// The two texts are the singular and the plural heading that the dealer test expects, as in
    /// "Class  B1" and "Classes  A,  B".
    /// </summary>
    public MapRecordTests()
    {
        TestTexts.Load(("CARDEALER_CATEGORY", "Class"), ("CARDEALER_CATEGORIES", "Classes"));
        DatabaseManager.Instance.Catalogs.Add(_map);
    }

    /// <summary>
    /// Some expected values aren't stored in the record itself: race 1 gets event 2 because
    /// championship 2 lists it, while race 5 is in no championship and gets -1. Championship 2
    /// lists races 1, 3 and 9 but sends just 1, since 3 is invisible and 9 isn't in the catalog,
    /// which logs the expected error.
    /// </summary>
    [Fact]
    public void MapElementsAreSentAsJson()
    {
        Element[] all = AddElementsOfAllKinds();
        var culture = System.Globalization.CultureInfo.CurrentCulture;
        // German writes 0.5 as 0,5, so the text '0.5' below appears only if numbers are formatted
        // without regard to the current culture. The spread into an array finishes all conversions
        // before the old culture returns.
        System.Globalization.CultureInfo.CurrentCulture = new("de-DE");
        string[] sent = [.. all.Select(element => $"{element.ToJSONString(_map)}".Replace('"', '\''))];
        System.Globalization.CultureInfo.CurrentCulture = culture;
        ExpectError("race (9) not present in this catalog");
        Assert.Equal(
            "{'type':'RaceDerby','UID':'1','visible':'True','track':'7','coolDown':'0','playableInCheckpoint':'False','playableInDerby':'True','event':'2',"
                + "'rewards':"
                + $"{new RewardPool().ToJSONString()}".Replace('"', '\'')
                + ",'races':['5']}",
            Find<MapRace>()
        );
        // The reward of 5 XP is sent, and the KivoTicket with value 0 is left out.
        Assert.Equal(
            "{'type':'ChampionshipSolo','UID':'2','visible':'True','name':'Cup','bubblePlayerCount':'20','starCountToUnlock':'0','races':['1'],'carClasses':['B'],"
                + "'carSubClasses':[],'carModels':[],'rewards':[{'type':'XP','values':'5'}]}",
            Find<ChampionshipSolo>()
        );
        Assert.Contains("'dayBefore':'0','dayActivated':'1','dayAfter':'1','rewards':{'dailyRewards':{", Find<EventPvP>());
        Assert.Contains("'event':'-1','races':[]", Find<RaceDerby>());
        Assert.Equal(
            "{'type':'CarDealer','UID':'6','visible':'True','levelName':'New Level','baseVehicleList':['8'],'changeVehicleList':['9']}",
            Find<CarDealer>()
        );
        Assert.Contains("'zoneId':'2','starCountToUnlock':'0','available':'True','preview':'False','events':[],'levels':[]}", Find<Zone>());
        // StarMin alone fills both min and starCountToUnlock, and eventCount is the length of the
        // event list.
        Assert.Contains("'min':'12','max':'0','starCountToUnlock':'12','eventCount':'1','events':['4']", Find<DistrictPvP>());
        // The sample league doesn't set its down points, so they show their default, the lowest
        // float.
        Assert.Contains("'upPoints':'0.5','downPoints':'-3.4028235E+38','level':'Starter'", Find<League>());
        Assert.Contains("'competitions':{'competitions':[]},'timeZones':[{'UID':'3'", Find<League>());
        Assert.Contains(
            "'BTParameters':{'k':'0.0001','betaSquare':'17.36111','initialPoints':'25','initialVariance':'69.44444'},'minuteDelay':'10'}",
            Find<LeagueConfiguration>()
        );

        // The texts in sent have the same order as all, so the index of the first element of type
        // T also finds its text. Without such an element the index is -1 and the access throws.
        string Find<T>() => sent[Array.FindIndex(all, static element => element is T)];
    }

    [Fact]
    public void StoredMapElementsAreEqualUnlessTheyHaveMoved()
    {
        foreach (Element element in AddElementsOfAllKinds())
        {
            Element read = DtdTools.Deserialize<Element>(DtdTools.Serialize(element))!;
            Assert.Equal(element, read);
            // A shift of 0.000001 lies within the tolerance of the comparison. The next shift adds
            // to it, and the total of 0.001001 must count as a move.
            read.Position += new Vector3(0.000001f, 0f, 0f);
            Assert.Equal(element, read);
            read.Position += new Vector3(0.001f, 0f, 0f);
            Assert.NotEqual(element, read);
        }
    }

    /// <summary>Adds an element of each kind to the catalog, and returns them.</summary>
    private Element[] AddElementsOfAllKinds()
    {
        var solo = new ChampionshipSolo
        {
            _uniqueID = 2,
            Name = "Cup",
            _races = [1, 3, 9],
            _completeRewards = [new(Consumable.XP, 5), new(Consumable.KivoTicket, 0)],
        };
        solo._vehicleClasses.AddByte(Class.B);
        var versus = new EventPvP { _uniqueID = 4 };
        versus.DailyRewards.SetRewardsByDefault();
        // The elements refer to each other by ID, for example championship 2 to races 1 and 3, and
        // district 10 to event 4. Their order doesn't matter for that, because they are read after
        // all of them have been added. A new kind belongs in this array, since both the JSON test
        // and the storage test go through it.
        Element[] all =
        [
            new MapRace(MapElementType.RaceDerby)
            {
                _uniqueID = 1,
                _trackId = 7,
                _neededRacesToUnlock = [5],
                _position = new(1f, 2f, 3f),
                _instantReward = new RewardPool(),
            },
            solo,
            new MapRace(MapElementType.Duel) { _uniqueID = 3, _isVisible = false },
            versus,
            new RaceDerby { _uniqueID = 5, _opponentCount = 3 },
            new CarDealer
            {
                _uniqueID = 6,
                _baseVehicleList = [8],
                _changingVehicleList = [9],
            },
            new TrackElement { _uniqueID = 7, Name = "Larkmoor" },
            new Zone { _uniqueID = 8, _zoneId = 2 },
            new DistrictPvP
            {
                _uniqueID = 10,
                StarMin = 12,
                _eventList = [4],
            },
            new League
            {
                _uniqueID = 11,
                _timeZones = [new(3)],
                _upPoints = 0.5f,
            },
            new LeagueConfiguration { _uniqueID = 12 },
            new ProgressionPathsConfiguration { _uniqueID = 13 },
            new LocalMultiplayerConfiguration { _uniqueID = 14, _arcadeConfigurations = [new() { _regularRaceUID = 1 }] },
        ];
        foreach (Element element in all)
            _map.AddElement(element);
        return all;
    }

    /// <summary>
    /// Equality must ignore the values set in the first three lines, whereas _diapoCars must count.
    /// Bonus points compare by content, whatever the order in which the entries were added.
    /// </summary>
    [Fact]
    public void DerivedValuesDoNotAffectEqualityOfMapRecords()
    {
        Assert.Equal(new ChampionshipSolo { _neededValidatedChampionshipToUnlock = [3] }, new ChampionshipSolo());
        Assert.Equal(new EventPvP { _canPractice = true }, new EventPvP());
        Assert.Equal(new RewardConfiguration { _uniqueId = 1 }, new RewardConfiguration());
        Assert.NotEqual(new Event { _diapoCars = 1 }, new Event());
        // Floats near 100 lie about 0.0000076 apart, so the literal 100.0000001f is stored as
        // exactly 100.
        Assert.Equal(new LeagueELOParameters { _deltaPointsRange = new(-100f, 100.0000001f) }, new LeagueELOParameters());
        Assert.Equal(new LeagueBonusPoints { _bonus = { [1] = 2f, [2] = 3f } }, new LeagueBonusPoints { _bonus = { [2] = 3f, [1] = 2f } });
    }

    /// <summary>
    /// A race takes its values from three levels: its own fields, the championship that lists it,
    /// and overrides, which win over both.
    /// </summary>
    [Fact]
    public void RaceOverridesAffectOnlyTheCopiedRace()
    {
        var race = new MapRace(MapElementType.RaceDerby) { _uniqueID = 1 };
        _map.AddElement(race);
        Assert.Equal(1, race.LapCount);
        Assert.Equal(7, race.OpponentCount);
        Assert.Equal(-1, race.TrackUID);
        Assert.Equal(0, race.OpponentsMinIP);
        Assert.Equal(int.MaxValue, race.OpponentsMaxIP);
        Assert.True(race.PlayableInDerby);
        Assert.False(race.PlayableInCheckpoint);
        // Adding a championship that lists race 1 is enough to change the limits of the race. As a
        // derby, it takes the derby pair 100 and 200 in place of 0 and int.MaxValue.
        _map.AddElement(
            new ChampionshipSolo
            {
                _uniqueID = 2,
                _races = [1],
                _derbyMinIP = 100,
                _derbyMaxIP = 200,
            }
        );
        Assert.Equal((100, 200), (race.OpponentsMinIP, race.OpponentsMaxIP));
        // Zero is a valid override. If it were taken for a missing one, the limit would stay at
        // 100.
        race.MinIPOverride = 0;
        Assert.Equal(0, race.OpponentsMinIP);

        // RaceModeData hands out a copy of the race, so nothing that is set on the copy may show
        // in the race itself.
        var copy = (MapRace)new RaceModeData(null, race).Race!;
        copy.SetOverride(Target.LapCount, 3);
        // This override makes GetInstantReward return null instead of a reward.
        copy.SetOverride(Target.Rewards, "none");
        copy.SetOverride(Target.AiSetup, new AiSetup(0f, 0f, 0f, 0f, 0f, 0, 0));
        copy.OpponentCount = 2;
        Assert.Equal(3, copy.LapCount);
        Assert.Equal(0f, copy.AiSetup!.BestAiRatio);
        Assert.Equal(2, copy.OpponentCount);
        Assert.Equal(1, copy.UniqueID);
        Assert.Null(copy.GetInstantReward());
        Assert.Equal(1, race.LapCount);
        Assert.Equal(1f, race.AiSetup!.BestAiRatio);
        Assert.Equal(7, race.OpponentCount);
        // The first removal returns true, the second finds nothing left and returns false, and the
        // lap count falls back to the race's own 1. The operands run from left to right, so their
        // order matters.
        Assert.True(copy.RemoveOverride(Target.LapCount) && !copy.RemoveOverride(Target.LapCount) && copy.LapCount == 1);

        // Overrides don't affect equality.
        race.SetOverride(Target.LapCount, 5);
        var other = DtdTools.Deserialize<MapRace>(DtdTools.Serialize(race))!;
        Assert.True(race.Equals(other) && other.Equals(race));
    }

    /// <summary>
    /// CloneRace takes the rules from a record of another class, here RaceDerby, but the receiver
    /// keeps its ID and its type. The game mode follows the kept type, so this clone of a derby is
    /// driven as Checkpoint.
    /// </summary>
    [Fact]
    public void ClonedRaceKeepsItsRules()
    {
        var derby = new RaceDerby
        {
            _uniqueID = 5,
            _opponentCount = 3,
            _playerStartingPosition = PlayerPosition.First,
            _markerTimes = [1f],
            _trackId = 4,
        };
        derby.CreateInstantRewardPool().RewardRules[0].Rewards[0].Value = 9;
        var race = new MapRace(MapElementType.RaceCheckpoint) { _uniqueID = 6 };
        race.CloneRace(derby);
        // The marker is added after cloning, so the race has a single marker only if its list is
        // separate from the derby's.
        derby.MarkerTimes.Add(2f);
        Assert.Equal(6, race.UniqueID);
        Assert.Equal(MapElementType.RaceCheckpoint, race.Type);
        Assert.Equal(3, race.OpponentCount);
        Assert.Equal(PlayerPosition.First, race.PlayerStartingPosition);
        Assert.Equal(4, race.TrackUID);
        Assert.Single(race.MarkerTimes);
        Assert.Equal(9, ((RewardPool)race.GetInstantReward()!).RewardRules[0].Rewards[0].Value);
        // The modifier VsFriends takes precedence over the type, which would give Checkpoint.
        Assert.Equal(GameManager.DunvikGameModes.TimeAttack, race.GetGameMode(RaceModeModifier.VsFriends));
        Assert.Equal(GameManager.DunvikGameModes.Checkpoint, race.GetGameMode(RaceModeModifier.None));
        Assert.Equal(GameManager.DunvikGameModes.Derby, derby.GetGameMode(RaceModeModifier.None));
        // A race that is made without a type has no game mode to return, so the call throws.
        Assert.Throws<NotImplementedException>(() => new MapRace().GetGameMode(RaceModeModifier.None));
        Assert.Equal(RoadType.Normal, race.GetRoadType());
        Assert.Throws<PurchaseKivoReworkException>(race.CreateInstantRewardStar);
    }

    /// <summary>
    /// No purchase catalog is registered here, so these are the answers given without one. The race
    /// has no name and calls itself by its ID, as in "Race 3", while the event returns its Name.
    /// </summary>
    [Fact]
    public void RaceAndContestEntriesArePurchasable()
    {
        IPurchasable[] sold = [new MapRace { _uniqueID = 3 }, new EventPvP { _uniqueID = 4021, Name = "Cup" }];
        Assert.Equal(
            [("3", "Race 3", PurchaseType.Race), ("4021", "Cup", PurchaseType.EventPVP)],
            sold.Select(static each => (each.GetItemId(), each.GetName(), each.GetPurchasableType()))
        );
        foreach (IPurchasable each in sold)
        {
            Assert.False(each.IsInstantRewards());
            Assert.Equal(ConsumableState.PaidOnce, each.GetConsumableState());
            Assert.False(each.PlaceInInventory());
            // Three errors are expected for each item, as many as the queries just made.
            for (int i = 0; i < 3; i++)
                ExpectError("Purchase catalog is null!");
        }
        Assert.Throws<PurchaseKivoReworkException>(() => ((EventPvP)sold[1]).FreeTickets);

        // There is no store that could sell the race, so only the failure is reported.
        List<string> results = [];
        ((MapRace)sold[0]).PurchaseRaceAccess(() => results.Add("bought"), () => results.Add("refused"));
        ((MapRace)sold[0]).PurchaseRaceAccess(() => results.Add("bought"), null);
        // The second attempt has no failure callback and must get by without it, so "refused"
        // appears once.
        Assert.Equal(["refused"], results);
        ClearErrors();
    }

    /// <summary>
    /// Model 1 has constructor 0 and subclass B1, model 2 has constructor 1 and A1, and model 3 has
    /// constructor 2 and B3. Description IDs are ten times the model IDs, so a mix-up of the two
    /// would show.
    /// </summary>
    [Fact]
    public void DealersAndZonesListEachEntryOnce()
    {
        Cars cars = DataAsset.Create<Cars>();
        foreach ((int model, SubClass subClass) in new[] { (1, SubClass.B1), (2, SubClass.A1), (3, SubClass.B3) })
        {
            cars.AddDescription(
                new Description
                {
                    _uniqueID = 10 * model,
                    _gameplayDescription = new() { SubClass = subClass, ConstructorUID = model - 1 },
                    _modelDescriptions = [new() { _uniqueID = model }],
                }
            );
        }
        cars.RaiseLoadedEvent();
        DatabaseManager.Instance.Catalogs.Add(cars);
        var dealer = new CarDealer { _baseVehicleList = [1, 0, -4, int.MaxValue], _changingVehicleList = [2, 1, 3, 77] };
        // The base models come first, then the changing ones. IDs of zero and below are dropped,
        // but the repeated 1 and the unknown models 77 and int.MaxValue stay.
        Assert.Equal([1, int.MaxValue, 2, 1, 3, 77], dealer.GetTotalVehicleList());
        // With this check, models that the catalog lacks are skipped. Constructor 0 of model 1 is
        // left out as well, which leaves 1 and 2.
        Assert.Equal([1, 2], dealer.GetConstructorList(checkVehicleExist: true));
        // Cars of two classes are summed up by class under the plural heading, and A comes before
        // B although the dealer names a B car first. The dealer with the single model 1 further
        // down gets its subclass and the singular heading.
        Assert.Equal("Classes  A,  B", dealer.GetClassOrSubClassListString(true));
        Assert.Equal(" A,  B", dealer.GetClassListString(false));
        Assert.Equal("Classes  A1,  B1,  B3", dealer.GetSubClassListString(true));
        dealer = new CarDealer { _baseVehicleList = [1] };
        Assert.Equal("Class  B1", dealer.GetClassOrSubClassListString(true));
        Assert.Equal("", dealer.GetCategoryText(0));

        var zone = new Zone();
        zone.AddEvent(3);
        zone.AddEvent(3);
        ExpectError("event (3) already present in this zone");
        // EventList returns a copy, so writing to it doesn't change the zone.
        zone.EventList[0] = 4;
        Assert.Equal([3], zone.EventList);
        // ID 3 is an event of this zone but not a level. The two lists are separate.
        zone.RemoveLevel(3);
        ExpectError("level (3) not in this zone");
        var leagues = new LeagueConfiguration();
        leagues.RemoveEvent(1);
        ExpectError("event (1) not in this league");
        Assert.True(new TrackElement { LevelName = "ForestSTREAMING" }.IsStreaming() && !new TrackElement().IsStreaming());
    }

    /// <summary>Dealers that sell the lowest wanted class come first. If certain cars are wanted, the dealers keep the order of the map.</summary>
    [Theory]
    [InlineData(new[] { SubClass.B2, SubClass.A3 }, new Class[0], new int[0], "1800:11 1801:13 4400:12")]
    [InlineData(new SubClass[0], new[] { Class.A }, new int[0], "1800:11 1801:13")]
    [InlineData(new[] { SubClass.B2 }, new Class[0], new[] { 20, 30 }, "0:11 1:12 2:13")]
    [InlineData(new SubClass[0], new Class[0], new int[0], "")]
    public void DealersAreFoundByTheRequiredCar(SubClass[] subClasses, Class[] classes, int[] cars, string found)
    {
        Cars catalog = DataAsset.Create<Cars>();
        foreach ((int model, SubClass subClass) in new[] { (1, SubClass.C1), (2, SubClass.A3), (3, SubClass.B2) })
        {
            catalog.AddDescription(
                new Description
                {
                    _uniqueID = 10 * model,
                    _gameplayDescription = new() { SubClass = subClass },
                    _modelDescriptions = [new() { _uniqueID = model }],
                }
            );
        }
        catalog.RaiseLoadedEvent();
        DatabaseManager.Instance.Catalogs.Add(catalog);
        // Dealer 11 sells C1 and A3, 12 sells B2, and 13 sells A3. Dealer 14 sells both A3 and B2
        // but is invisible, so it must not be found in any case.
        foreach ((int id, int[] models) in new[] { (11, new[] { 1, 2 }), (12, [3]), (13, [2]), (14, [2, 3]) })
        {
            _map.AddLevel(
                new CarDealer
                {
                    _uniqueID = id,
                    _baseVehicleList = [.. models],
                    _isVisible = id != 14,
                }
            );
        }

        // The cars are description IDs, so 20 and 30 mean models 2 and 3. The filter for B2 has no
        // effect in that case: dealer 11 is found through model 2, although it sells no B2.
        var filter = new UIVehicleSelectorFilter { FilteredDescriptions = [.. cars] };
        foreach (SubClass each in subClasses)
            filter.FilteredSubClasses.AddByte(each);
        foreach (Class each in classes)
            filter.FilteredClasses.AddByte(each);
        // A SortedList refuses equal keys. Dealers 11 and 13 both reach 1800 through A3, so the
        // later one moves on to 1801.
        SortedList<int, CarDealer> dealers = [];
        UIVehicleSelectorCarDealersHub.AppendInterestingDealers(filter, dealers);
        Assert.Equal(found, string.Join(' ', dealers.Select(static each => $"{each.Key}:{each.Value.UniqueID}")));
    }

    [Fact]
    public void ChampionshipLimitsVehicleClassesAndCanBeCloned()
    {
        var cup = new ChampionshipSolo
        {
            _races = [1],
            _completeRewards = [new(Consumable.XP, 1)],
            _neededValidatedChampionshipToUnlock = [8],
        };
        // A championship without vehicle classes counts as class A.
        Assert.Equal(Class.A, cup.GetEventClass());
        cup._vehicleClasses.AddByte(Class.C);
        cup._vehicleSubClasses.AddByte(SubClass.D2);
        Assert.Equal(Class.C, cup.GetEventClass());
        // C3 is allowed because the whole class C is, and D2 because it is listed itself. Neither
        // holds for D1.
        Assert.True(cup.IsSubClassCanDoChampionship(SubClass.C3));
        Assert.True(cup.IsSubClassCanDoChampionship(SubClass.D2));
        Assert.False(cup.IsSubClassCanDoChampionship(SubClass.D1));
        var copy = new ChampionshipSolo { _uniqueID = 5 };
        copy.Clone(cup);
        // Race 1 came with the clone and isn't added twice, so the copy ends with two races. The
        // changes to the copy must leave the cup with its one race and its reward of 1.
        copy.AddRace(1);
        copy.AddRace(2);
        copy.CompleteRewards[0].Value = 2;
        Assert.Equal(5, copy.UniqueID);
        Assert.Equal(2, copy.RacesUIDs.Count);
        Assert.Single(cup.RacesUIDs);
        Assert.Equal(1, cup.CompleteRewards[0].Value);
        Assert.Equal(8, copy.NeededValidatedChampionshipToUnlock[0]);
        Assert.Null(new Tuto().AsChampionshipSolo());
        Assert.Same(cup, cup.AsStaticEvent());
        var plain = new Event { OpponentsMinIP = 5 };
        // A plain event ignores the 5 assigned to its lower limit and reports the full range,
        // while a championship without limits of its own reports -1.
        Assert.Equal(0, plain.OpponentsMinIP);
        Assert.Equal(int.MaxValue, plain.OpponentsMaxIP);
        Assert.Equal(-1, cup.OpponentsMinIP);
    }

    [Fact]
    public void RewindsReduceTheRaceBonus()
    {
        var bonus = new RewardConfiguration
        {
            _raceBonusRatioByRewardKeyframes = [new(new Keyframe(0f, 1f, 0f, 0f)), new(new Keyframe(3f, 0.4f, 0f, 0f))],
        };
        // LoadCurves builds the curve from the keyframes, and until then the ratio is 0.
        Assert.Equal(0f, bonus.GetRaceBonusRatioByRewindUsed(0));
        bonus.LoadCurves();
        Assert.Equal(1f, bonus.GetRaceBonusRatioByRewindUsed(0));
        Assert.Equal(0.4f, bonus.GetRaceBonusRatioByRewindUsed(3));
        // Past the last keyframe, at 3 rewinds, the curve holds its value, so 5 rewinds also give
        // 0.4.
        Assert.Equal(0.4f, bonus.GetRaceBonusRatioByRewindUsed(5));
        // With the list gone, the two keyframes counted below can come only from the curve.
        bonus._raceBonusRatioByRewardKeyframes = null;
        bonus.SaveCurves();
        Assert.Equal(2, bonus._raceBonusRatioByRewardKeyframes!.Count);
    }

    [Fact]
    public void IntegerListsAreStoredWithTheirLength()
    {
        var stored = new MemoryStream();
        var writer = new System.IO.BinaryWriter(stored);
        CatalogTools.WriteInt16List(writer, [4, -5]);
        CatalogTools.WriteInt32List(writer, [70000]);
        // Each list starts with its length in two bytes, low byte first. The short -5 is 0xFFFB
        // and becomes FB FF, and the int 70000 is 0x00011170 and becomes 70 11 01 00.
        Assert.Equal([2, 0, 4, 0, 0xFB, 0xFF, 1, 0, 0x70, 0x11, 1, 0], stored.ToArray());
        stored.Position = 0;
        var reader = new SafeBinaryReader(stored);
        List<short> shorts = [1];
        List<int> ints = [];
        CatalogTools.ReadInt16List(reader, shorts);
        CatalogTools.ReadInt32List(reader, ints);
        // ReadInt16List appends to the list it is given, so the 1 that was there stays in front.
        // EqualsIntList must also notice a difference in length.
        Assert.True(shorts is [1, 4, -5] && CatalogTools.EqualsIntList(ints, [70000]) && !CatalogTools.EqualsIntList(ints, [70000, 1]));
    }
}
