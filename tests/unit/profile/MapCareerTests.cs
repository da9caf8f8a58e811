using System.Reflection;
using Database;
using Network;
using Purchase;
using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;
using Zorvik.Tests.Net;
using Zorvik.Tests.Vehicle;
using Zorvik.UI;
using Zorvik.Vehicle;
using static QuorChallengeProfile;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Tests.Profile;

/// <summary>Tests the career on a world map with two zones and the preview of a third one. Zone 1 is open, and zone 2 needs 12 stars.</summary>
public sealed class MapCareerTests : GameTest
{
    private readonly GameManager _game = new SceneObject("Game").AddComponent<GameManager>();
    private readonly QuorPlayerProfile _player = new() { AuthLogin = "ada" };

    public MapCareerTests()
    {
        MapElementCatalog map = DataAsset.Create<MapElementCatalog>();
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(map);
        map.AddElement(
            new Zone
            {
                _uniqueID = 1,
                _zoneId = 1,
                _eventList = [10, 11],
                _levelList = [31],
            }
        );
        map.AddElement(
            new Zone
            {
                _uniqueID = 2,
                _zoneId = 2,
                _starCountToUnlock = 12,
                _eventList = [12, 20],
                _levelList = [32],
            }
        );
        map.AddElement(
            new Zone
            {
                _uniqueID = 3,
                _zoneId = 3,
                _preview = true,
            }
        );
        map.AddElement(new ChampionshipSolo { _uniqueID = 10, _races = [101, 102, 103, 104, 105, 106] });
        map.AddElement(
            new ChampionshipSolo
            {
                _uniqueID = 11,
                _starCountToUnlock = 5,
                _neededValidatedChampionshipToUnlock = [12],
                _races = [110],
            }
        );
        map.AddElement(new ChampionshipSolo { _uniqueID = 12, _starCountToUnlock = 3 });
        map.AddElement(new Event { _uniqueID = 20, _type = MapElementType.EventPvP });
        map.AddElement(new CarDealer { _uniqueID = 31 });
        map.AddElement(new CarDealer { _uniqueID = 32 });
        // After races 101 and 102, the path branches: race 103 is on one side, and races 104 and 105 are on the other.
        (int Race, int[] Needed)[] races = [(101, []), (102, [101]), (103, [102]), (104, [102]), (105, [104]), (110, [])];
        foreach ((int race, int[] needed) in races)
        {
            map.AddElement(
                new MapRace
                {
                    _uniqueID = race,
                    _type = MapElementType.RaceCheckpoint,
                    _neededRacesToUnlock = [.. needed],
                }
            );
        }
        map.AddElement(
            new MapRace
            {
                _uniqueID = 106,
                _type = MapElementType.RaceCheckpoint,
                _isVisible = false,
            }
        );
        _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;
        QuorPlayerProgressionHelper.UnlockAndDiscoverZonesWithNoStarNeeded(_player);
    }

    public override void Dispose()
    {
        ClearErrors();
        base.Dispose();
    }

    [Fact]
    public void StarsUnlockTheNextRacesOfAChampionship()
    {
        Assert.Equal([101], Open());
        QuorPlayerProgressionHelper.AddRaceStars(10, 101, 2);
        QuorPlayerProgressionHelper.AddRaceStars(10, 101, 2);
        Assert.Equal(3, QuorPlayerProgressionHelper.GetRaceStars(10, 101));
        Assert.Equal([101, 102], Open());
        QuorPlayerProgressionHelper.SetRaceStars(10, 102, 1);
        Assert.Equal([101, 102, 103, 104], Open());
        Assert.Equal([101, 102, 104, 105, 103], QuorPlayerProgressionHelper.GetSortedRaces(10).ConvertAll(static race => race.UniqueID));
        Assert.Equal(102, Next(103)!.UniqueID);
        Assert.Equal(104, Next(102)!.UniqueID);
        Assert.Equal(2, QuorPlayerProgressionHelper.GetRaceOrderNumberInProgression(103));
        Assert.Equal(-1, QuorPlayerProgressionHelper.GetRaceOrderNumberInProgression(106 + 1));

        QuorPlayerProgressionHelper.GetChampionshipStars(10, out int stars, out int all);
        Assert.Equal(4, stars);
        Assert.Equal(15, all);
        Assert.Equal(4, _player.Stars);
        Assert.Equal(1, QuorPlayerProgressionHelper.GetFullRaceStarCount());
        Assert.Equal(2, QuorPlayerProgressionHelper.GetFinishedRaces().Count);
        Assert.Equal(4, QuorPlayerProgressionHelper.GetTotalUnlockedRaceCount());
        Assert.False(QuorPlayerProgressionHelper.IsChampionshipSoloFinished(10));
        QuorPlayerProgressionHelper.GiveAllStars();
        Assert.True(QuorPlayerProgressionHelper.IsChampionshipSoloFinished(10));
        Assert.Equal(QuorPlayerProgressionHelper.GetTotalGameStars(), _player.Stars);
        QuorPlayerProgressionHelper.RemoveAllStars();
        Assert.Equal(0, _player.Stars);

        IEnumerable<int> Open() => QuorPlayerProgressionHelper.GetUnlockedRaceIdListForChampionship(10, _player.Stars).Order();
        static MapRace? Next(int race) => QuorPlayerProgressionHelper.GetIdealUnfinishedNextRace(10, new MapRace { _uniqueID = race });
    }

    /// <summary>Championships come after the championships that they require, and need at least as many stars.</summary>
    [Fact]
    public void ChampionshipsAreUnlockedInOrder()
    {
        Assert.Equal(
            [(10, 0), (12, 12), (11, 12)],
            QuorPlayerProgressionHelper
                .GetChampionshipSoloUnlockOrderAndNeededStars(null)
                .ConvertAll(static each => (each.Championship.UniqueID, each.NeededStars))
        );
        Assert.Equal(
            10,
            QuorPlayerProgressionHelper.GetNextUnfinishedChampionshipSoloId(0, zoneDiscovered: true, mustHaveCar: false, reverse: false)
        );
        Assert.Equal(
            -1,
            QuorPlayerProgressionHelper.GetNextUnfinishedChampionshipSoloId(10, zoneDiscovered: false, mustHaveCar: false, reverse: false)
        );
        Assert.Equal(
            -1,
            QuorPlayerProgressionHelper.GetNextUnfinishedChampionshipSoloId(0, zoneDiscovered: false, mustHaveCar: true, reverse: false)
        );
        QuorPlayerProgressionHelper.GiveAllStars();
        Assert.Equal(
            -1,
            QuorPlayerProgressionHelper.GetNextUnfinishedChampionshipSoloId(0, zoneDiscovered: false, mustHaveCar: false, reverse: false)
        );
        QuorPlayerProgressionHelper.GetFirstChampionshipRaceIds(1, out int championship, out int race);
        Assert.Equal((10, 102), (championship, race));
    }

    [Fact]
    public void ZonesUnlockTheirDealersAndEvents()
    {
        Assert.Equal(
            [31],
            QuorPlayerProgressionHelper.GetCarDealers(unlocked: true, discovered: true).ConvertAll(static dealer => dealer.UniqueID)
        );
        Assert.True(QuorPlayerProgressionHelper.IsLevelAvailable(31));
        Assert.False(QuorPlayerProgressionHelper.IsLevelAvailable(32));
        _player.MapProfile.Zones.Add(new QuorZoneProfile(3));
        Assert.True(QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(1));
        Assert.False(QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(2));
        Assert.False(QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(3));

        QuorPlayerProgressionHelper.AddEmptyZoneIfNeeded(2);
        QuorEventProfile dates = _player.MapProfile.Zones[^1].GetOrCreateEvent(20);
        Assert.Same(dates, _player.MapProfile.GetEvent(20));
        dates.StartDate = ZorvikTime.UtcNow.AddHours(-1);
        dates.EndDate = ZorvikTime.UtcNow.AddHours(1);
        Assert.True(QuorPlayerProgressionHelper.HasEventStarted(20) && QuorPlayerProgressionHelper.IsRaceUnlocked(20, 101));
        dates.StartDate = ZorvikTime.UtcNow.AddMinutes(1);
        Assert.False(QuorPlayerProgressionHelper.HasEventStarted(20) || QuorPlayerProgressionHelper.IsRaceUnlocked(20, 101));
        Assert.Equal(GameManager.DunvikGameModes.Checkpoint, QuorPlayerProgressionHelper.GetRaceGameMode(101, RaceModeModifier.None));
        Assert.Equal(GameManager.DunvikGameModes.TimeAttack, QuorPlayerProgressionHelper.GetRaceGameMode(101, RaceModeModifier.VsFriends));
        Assert.Equal(GameManager.DunvikGameModes.TimeAttack, QuorPlayerProgressionHelper.GetRaceGameMode(5, RaceModeModifier.None));
    }

    /// <summary>Only the dealer of zone 2 sells the cheapest car. This dealer isn't open yet.</summary>
    [Fact]
    public void OnlyUnlockedDealersSellCars()
    {
        Catalog cars = DataAsset.Create<Catalog>();
        var offers = new PurchaseDescription();
        (int Model, SubClass SubClass, float Price)[] sold =
        [
            (1, SubClass.B1, 500f),
            (2, SubClass.B2, 300f),
            (3, SubClass.C1, 200f),
            (4, SubClass.B1, 100f),
        ];
        foreach ((int model, SubClass subClass, float price) in sold)
        {
            cars.AddDescription(
                new Description
                {
                    _uniqueID = 10 * model,
                    _gameplayDescription = new() { SubClass = subClass },
                    _modelDescriptions = [new() { _uniqueID = model, _purchasableBundleUniqueID = $"{model}" }],
                }
            );
            offers.AddBundle($"{model}");
            offers.GetBundle($"{model}")!.SetDefaultPrice(Consumable.ResourcePoint, price);
            _player.Vehicles.Add(
                new QuorVehicleProfile
                {
                    UniqueID = 90 + model,
                    DescUniqueID = 10 * model,
                    ModelDescUniqueID = model,
                }
            );
        }
        cars.RaiseLoadedEvent();
        PurchaseCatalog shop = DataAsset.Create<PurchaseCatalog>();
        shop.SetDescription(offers);
        DatabaseManager.Instance.Catalogs.AddRange([cars, shop]);
        MapElementCatalog map = DatabaseManager.Instance.GetCatalog<MapElementCatalog>()!;
        map.FindLevel(31)!.AsCarDealer()!.BaseVehicleList = [1, 3, int.MaxValue];
        map.FindLevel(31)!.AsCarDealer()!.ChangingVehicleList = [2];
        map.FindLevel(32)!.AsCarDealer()!.BaseVehicleList = [4, 1];

        Assert.Equal([1, 2], VehicleHelpers.GetTotalVehicleInDiscoveredCarDealer(Class.B));
        Assert.Equal(2, VehicleHelpers.GetCheapestAvailableCarModelId(Class.B));
        Assert.Equal(1, VehicleHelpers.GetCheapestAvailableCarModelId(SubClass.B1));
        Assert.Equal(-1, VehicleHelpers.GetCheapestAvailableCarModelId(Class.D));
        Assert.Equal([31], Sellers(1, isOpen: true));
        Assert.Equal([31, 32], Sellers(1, isOpen: false));
        Assert.Equal([], Sellers(2, isOpen: false));

        // These cars have no ratings, so the first one of each class is returned.
        Assert.Equal(92, VehicleHelpers.GetPlayerVehicleWithHighestIP(SubClass.B2, RoadType.Normal, includeExtra: false)!.UniqueID);
        Assert.Equal(91, VehicleHelpers.GetPlayerVehicleWithHighestIP(Class.B, RoadType.Normal, includeExtra: false)!.UniqueID);
        Assert.Null(VehicleHelpers.GetPlayerVehicleWithHighestIP(Class.D, RoadType.Normal, includeExtra: false));

        static List<int> Sellers(int model, bool isOpen) =>
            VehicleHelpers.GetCarDealerListWithVehicleModel(model, isOpen, isOpen).ConvertAll(static dealer => dealer.UniqueID);
    }

    [Fact]
    public void SeriesPlayerHasNoMapProgress()
    {
        _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new Zorvik.Kivo.Player.KivoPlayerProfile();
        Assert.Equal(0, QuorPlayerProgressionHelper.GetRaceStars(10, 101));
        Assert.True(QuorPlayerProgressionHelper.IsZoneUnlockedInProfile(2));
        Assert.Equal(-1, QuorPlayerProgressionHelper.GetNextUnfinishedChampionshipSoloId(0, false, false, false));
        Assert.Null(ChallengeTools.GetAllChallengesByRace(101));
        ExpectError("Player profile cast failed");
    }

    [Theory]
    [InlineData("""{ "UID": "7", "discovered": "True", "events": [] }""", true, 7, 0)]
    [InlineData(
        """{ "UID": "7", "discovered": "True", "events": [{ "UID": "10", "races": [{ "UID": "1", "stars": "2" }, { "UID": "2", "stars": "1" }] }] }""",
        true,
        7,
        3
    )]
    [InlineData("""{ "UID": "7", "discovered": "True" }""", false, 7, 0)]
    [InlineData(
        """{ "UID": "7", "discovered": "True", "events": [{ "UID": "10", "races": [{ "UID": "1", "stars": "2" }] }, {}, { "UID": "11" }] }""",
        false,
        7,
        2
    )]
    [InlineData("""{ "UID": "7" }""", false, int.MaxValue, 0)]
    public void ZoneProgressionIsReadFromJson(string text, bool isRead, int uid, int stars)
    {
        var zone = new QuorZoneProgressionProfile();
        Assert.Equal(isRead, zone.SetFromJSON(JSONNode.Parse(text)));
        Assert.Equal((uid, (uint)stars), (zone.UID, zone.GetTotalStars()));
        if (!isRead)
            return;
        Assert.False(zone.IsDirty());
        var copy = new QuorZoneProgressionProfile();
        Assert.True(copy.SetFromJSON(zone.ToJSONString(ignoreDirty: false)) && copy.Equals(zone));
        if (stars == 0)
            return;
        copy.GetRace(1)!.Stars = 3;
        Assert.True(copy.IsDirty() && !copy.Equals(zone));
    }

    /// <summary>Only what has appeared on the world map since the player's last visit is announced.</summary>
    [Fact]
    public void NewMapEventsAreAnnouncedOnce()
    {
        var news = new News();
        var manager = new SceneObject("News").AddComponent<NewEventsManager>();
        manager.NewContent = news;
        QuorPlayerProgressionHelper.AddEmptyZoneIfNeeded(2);
        QuorEventProfile contest = _player.MapProfile.Zones[^1].GetOrCreateEvent(20);
        var map = new Map.Map
        {
            MapInfoList =
            {
                new Map.MapInfo { UniqueID = 12 },
                new Map.MapInfo { UniqueID = 11, IsLocked = true },
            },
        };
        GameLoop.Step();
        Look();
        Assert.Equal("+20", news.Take());
        for (int i = 101; i < 106; i++)
            QuorPlayerProgressionHelper.SetRaceStars(10, i, 3);
        Look();
        // Championship 12 isn't announced: it has no races, so it counts as finished.
        Assert.Equal("", news.Take());
        contest.EndDate = ZorvikTime.UtcNow.AddSeconds(-1);
        Look();
        Assert.Equal("-20", news.Take());
        Map.MapClouds.NotifyDisappeared(2);
        Assert.Equal("+32", news.Take());

        void Look() =>
            typeof(NewEventsManager).GetMethod("OnGameModeStarted", BindingFlags.NonPublic | BindingFlags.Instance)!.Invoke(manager, [map]);
    }

    [Fact]
    public void MapIconsShowThePlayersRanks()
    {
        QuorPlayerProgressionHelper.AddEmptyZoneIfNeeded(2);
        MapElementCatalog.Current!.AddElement(new EventPvP { _uniqueID = 22 });
        _player.MapProfile.Zones[^1].GetOrCreateEvent(22).IsRegistered = true;
        Map.MapInfo[] places = [Place(22, true, false), Place(21, true, false), Place(22, true, true), Place(10, false, false)];
        var ranks = new RankingBoard();
        ranks.SetRank(22, 3, "");
        ranks.SetRank(21, 4, "");
        Map.MapUtils.FillIconRanks(ranks, [.. places], isEvent: true);
        Assert.Equal(["3", "", "(3", "(old"], places.Select(static place => Read(place.DaridIcon!.TextRank!)));

        static string Read(Label rank) => (rank.SceneObject.ActiveSelf ? "" : "(") + rank.Text.Split('<')[0];

        static Map.MapInfo Place(int id, bool isPvP, bool isLocked)
        {
            var icon = new SceneObject("Icon", typeof(UiRect)).AddComponent<UIMapDaridIcon>();
            icon._textRank = new SceneObject("Rank", typeof(UiRect)).AddComponent<Label>();
            icon._textRank.Text = "old";
            icon._textRank.SceneObject.SetActive(isPvP);
            var place = new SceneObject("Place").AddComponent<Map.MapInfo>();
            place.UniqueID = id;
            place.Type = Map.MapInfo.MapInfoType.Championship;
            place.IsPvP = isPvP;
            place.IsLocked = isLocked;
            place.DaridIcon = icon;
            return place;
        }
    }

    [Theory]
    [InlineData(MapCondition.ZoneSpecificValidation.AnyZone, -1, 12, true)]
    [InlineData(MapCondition.ZoneSpecificValidation.AnyZone, -1, 9, false)]
    [InlineData(MapCondition.ZoneSpecificValidation.SpecificZone, 2, 12, true)]
    [InlineData(MapCondition.ZoneSpecificValidation.SpecificZone, 1, 12, false)]
    public void MapConditionIsMetByAZoneReadyToUnlock(MapCondition.ZoneSpecificValidation which, int zone, int stars, bool waits)
    {
        QuorPlayerProgressionHelper.AddEmptyZoneIfNeeded(2);
        for (int i = 0; i < stars / 3; i++)
            QuorPlayerProgressionHelper.SetRaceStars(10, 101 + i, 3);
        var condition = new MapCondition { _specificZoneValidation = which, _zoneId = zone };
        Assert.Equal(waits, condition.Evaluate());
        condition._invertCondition = true;
        Assert.Equal(!waits, condition.Evaluate());
    }

    private sealed class News : INewContent
    {
        private string _lastText = "";

        public void Announce(int uniqueId) => _lastText += $"+{uniqueId}";

        public void Withdraw(int uniqueId) => _lastText += $"-{uniqueId}";

        public string Take()
        {
            string said = _lastText;
            _lastText = "";
            return said;
        }
    }
}

/// <summary>Challenges between the world map's players, with a service that responds immediately.</summary>
public sealed class ChallengeTests : GameTest
{
    private readonly Manager _manager = new SceneObject("Manager").AddComponent<Manager>();
    private readonly QuorPlayerProfile _player = new() { AuthLogin = "ada" };

    public ChallengeTests() =>
        new SceneObject("Game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = _player;

    public override void Dispose()
    {
        ClearErrors();
        base.Dispose();
    }

    [Theory]
    [InlineData("ada", 3, "ReceiverTurn 2")]
    [InlineData("ada", 1, "finished 80")]
    [InlineData("ben", 1, "SenderTurn 1")]
    public void FinishedRacePassesTheTurnToTheOpponent(string sender, int rounds, string expected)
    {
        var challenge = new QuorChallengeProfile
        {
            Sender = sender,
            Receiver = sender == "ada" ? "ben" : "ada",
            RoundLeft = rounds,
            State = ChallengeState.SenderTurn,
        };
        Assert.Equal(sender == "ada", ChallengeTools.IsPlayerTurn(challenge));
        ChallengeTools.FinishRace(challenge, 80f);
        Assert.Equal(expected, _manager.Service.LastRequest);
    }

    [Theory]
    [InlineData(0f, "finished 90")]
    [InlineData(70f, "finished 70")]
    public void FinishedChallengeRoundReportsThePlayersBestTimeOnce(float best, string expected)
    {
        CarDynamics car = RoadCar.MakeUnplaced(instantiate: static car =>
            car.SceneObject.AddComponent<Actor>().Initialize("Ada", profile: null)
        );
        var race = new SceneObject("race").AddComponent<RaceDebug>();
        race.Data = new RaceModeData(null, null, RaceModeModifier.Challenge)
        {
            Challenge = new QuorChallengeProfile { Sender = "ada", RoundLeft = 1 },
        };
        Actor actor = car.GetComponent<Actor>()!;
        VehicleManager.Instance.SetPlayerVehicles(actor);
        car.FrameCount = 90f * 60f;
        actor.SetRaceTimeFromDynamicsTime();
        VehicleManager.Instance.PlayerVehicles[0].BestTime = best;
        var finish = race.SceneObject.AddComponent<GenericFinishSequence<RaceDebug, RaceModeSettings>>();
        finish.InitSequence(race, null);
        finish.Initialize(FinishState.PlayerGaveUp);
        Assert.Equal("", _manager.Service.LastRequest);
        finish.Initialize(FinishState.RaceComplete);
        Assert.Equal(expected, _manager.Service.LastRequest);
        // The round is over, so another run doesn't count.
        VehicleManager.Instance.PlayerVehicles[0].BestTime = 60f;
        finish.Initialize(FinishState.RaceComplete);
        Assert.Equal(expected, _manager.Service.LastRequest);
    }

    [Theory]
    [InlineData(ChallengeState.Pending, true, "give up")]
    [InlineData(ChallengeState.Pending, false, "accept refuse")]
    [InlineData(ChallengeState.SenderTurn, true, "give up race")]
    [InlineData(ChallengeState.SenderTurn, false, "give up")]
    [InlineData(ChallengeState.ReceiverTurn, true, "give up")]
    [InlineData(ChallengeState.ReceiverTurn, false, "give up race")]
    [InlineData(ChallengeState.Finished, true, "")]
    public void ChallengeRowShowsButtonsForItsState(ChallengeState state, bool isSent, string offered)
    {
        var row = new SceneObject("Row").AddComponent<UIChallenge>();
        row._playerName = Text();
        row._status = Text();
        row._round = Text();
        row._acceptButton = new SceneObject("accept");
        row._refuseButton = new SceneObject("refuse");
        row._giveUpButton = new SceneObject("give up");
        row._raceButton = new SceneObject("race");
        SceneObject[] buttons = [row._acceptButton, row._refuseButton, row._giveUpButton, row._raceButton];
        row.Init(
            new QuorChallengeProfile
            {
                Sender = isSent ? "ada" : "ben",
                SenderNickname = "Ben",
                ReceiverNickname = "Cat",
                State = state,
                RoundCount = 3,
                RoundLeft = 1,
            },
            null
        );
        Assert.Equal(offered, string.Join(' ', buttons.Where(static button => button.ActiveSelf).Select(static button => button.Name)));
        Assert.Equal((isSent ? "Cat" : "Ben", "3/3"), (row._playerName.Text, row._round.Text));

        static Label Text() => new SceneObject("Text", typeof(UiRect)).AddComponent<Label>();
    }

    [Fact]
    public void ChallengeCreationIsReportedOnce()
    {
        var heard = new List<string>();
        ChallengeTools.ChallengeCreatedEvent += (status, _) => heard.Add($"event {status}");
        ChallengeTools.PushChallenge(new QuorChallengeProfile(), (status, _) => heard.Add($"asker {status}"));
        ChallengeTools.PushChallenge(new QuorChallengeProfile(), null);
        Assert.Equal(["event Success", "asker Success", "event Success"], heard);
    }

    private sealed class Service : QuorChallengeService
    {
        public string LastRequest { get; private set; } = "";

        public override void PerformGetChallenges(
            QuorPlayerProfile player,
            Action<bool>? callback,
            TimeSpan? delay,
            IHttpRequestEmitter? requestEmitter
        ) => callback!(true);

        public override void PerformCreateChallenge(
            QuorPlayerProfile player,
            QuorChallengeProfile challenge,
            Action<CreationStatus, QuorChallengeProfile?>? callback,
            TimeSpan? delay,
            IHttpRequestEmitter? requestEmitter
        ) => callback!(CreationStatus.Success, challenge);

        public override void PerformUpdateChallenge(
            QuorPlayerProfile player,
            QuorChallengeProfile challenge,
            ChallengeState newState,
            Action<bool, QuorChallengeProfile?>? callback,
            TimeSpan? delay,
            IHttpRequestEmitter? requestEmitter
        )
        {
            LastRequest = $"{newState} {challenge.RoundLeft}";
            callback!(true, challenge);
        }

        public override void PerformFinishChallenge(
            QuorPlayerProfile player,
            QuorChallengeProfile challenge,
            float bestSenderTime,
            Action<bool, RewardList?>? callback,
            TimeSpan? delay,
            IHttpRequestEmitter? requestEmitter
        )
        {
            LastRequest = $"finished {bestSenderTime:0}";
            callback!(true, null);
        }
    }

    private sealed class Manager : QuorNetworkManager
    {
        public Service Service { get; } = new();

        public override T? GetService<T>()
            where T : class => Service as T;
    }
}
