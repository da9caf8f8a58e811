using System.Collections.Concurrent;
using System.Net.Http;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Map;
using MessageBoard;
using Microsoft.Data.Sqlite;
using Network;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Graphics;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.WorldMap;

/// <summary>What a player does on the world map: races, challenges, events, the league and the car dealer.</summary>
public sealed class CareerWayTests : ShippedGameTest
{
    /// <summary>Only services for developers give money away.</summary>
    protected override bool IsForDevelopers => true;

    /// <summary>Whether the services accept races that took hardly any time.</summary>
    private bool _areRacesShort;

    protected override GameRules Rules
    {
        get
        {
            GameRules rules = base.Rules;
            if (!_areRacesShort)
                return rules;
            CareerRules career = rules.GetAreaRules<CareerRules>();
            foreach ((int id, CareerRace race) in career.Races.ToArray())
                career.Races[id] = race with { MinSeconds = 0.1f };
            return rules with { Areas = new(rules.Areas) { [nameof(CareerRules)] = JsonSerializer.SerializeToElement(career) } };
        }
    }

    private static global::Map.Map Map => global::Map.Map.Current!;
    private static MenuContext? Top => MenuContext.MenuContextManager.GetLastContext();
    private static MapInfo Championship =>
        Map.MapInfoList.Find(static place => place is { Type: MapInfo.MapInfoType.Championship, IsLocked: false, IsPvP: false })!;

    private void OpenMap()
    {
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
    }

    /// <summary>Ends the race as if the player had finished it or given up.</summary>
    private static void EndRace(IRaceMode race, FinishState state)
    {
        IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(state);
        race.Sequencer!.PushSequence(finish);
    }

    [Fact]
    public void MapRaceStartsWithKeysOrMouseAlone()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        // No social network is available, so there is no button for friends.
        Assert.False(Map.HeaderMenu!.ButtonSocial!.SceneObject.ActiveInHierarchy);
        // Without a quality profile there is no anti-aliasing.
        Assert.True(GraphicsQualityLevel.HasQualityProfile);

        InputDriver.Tap(Key.Return);
        AwaitTop<MenuContextChampionship>();
        Assert.Equal(Championship.UsedEvent!.Name, Map.ChampionshipMenu!._textChampionshipName.Text);
        InputDriver.Tap(Key.Return);
        AwaitRaceMenu();
        // Only the race's own reward is shown.
        UIRewardItem promise = Assert.Single(Map.ChooseRaceMenu!._racePanel.SceneObject.GetComponentsInChildren<UIRewardItem>());
        Assert.Contains("185", promise.RewardGroups[0].Text!.Text);
        InputDriver.Tap(Key.Escape);
        AwaitTop<MenuContextChampionship>();
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();

        Click(Championship.DaridIcon!);
        AwaitTop<MenuContextChampionship>();
        Click(Map.HeaderMenu!.ButtonGoBack!);
        AwaitTop<MapUIMenuContext>();
        Click(Championship.DaridIcon!);
        AwaitTop<MenuContextChampionship>();
        Click(Championship.Childrens![0].DaridIcon!);
        AwaitRaceMenu();
        Click(Map.ChooseRaceMenu!.ButtonGo);
        AwaitMode(DunvikGameModes.Derby);

        ((IRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();
        // The map opens at the championship of the last race. After the mouse was used, the first key press only shows the selection.
        AwaitTop<MenuContextChampionship>();
        OneDevice.Tap(Key.Return);
        InputDriver.Tap(Key.Return);
        AwaitRaceMenu();
        InputDriver.Tap(Key.Return);
        AwaitMode(DunvikGameModes.Derby);
    }

    /// <summary>A star in each race opens the next championship, and a path grows to it.</summary>
    [Fact]
    public void CompletedChampionshipDrawsATrailToTheNext()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        const int First = SeriesIds.MapChampionships;
        const int Next = First + 1;
        foreach (int race in MapElementCatalog.Current!.FindChampionshipSolo(First)!.RacesUIDs)
            Zorvik.Race.CareerRuns.Count(First, race, rank: 3);
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        List<(int, int, bool)> ways = [];
        Map.ChampionshipTrailAnimFinished += (trail, start, target) =>
            ways.Add((start.UniqueID, target.UniqueID, trail.SceneObject.ActiveInHierarchy));
        Await(() => ways.Count > 0, "the way");
        AwaitMap();
        Assert.Equal([(First, Next, true)], ways);
        // The path is hidden while a championship is shown.
        var way = Map.MapInfoTransform.SceneObject.GetComponentInChildren<Zorvik.Rendering.Trail>()!;
        InputDriver.Tap(Key.Return);
        AwaitTop<MenuContextChampionship>();
        Assert.False(way.SceneObject.ActiveSelf);
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();
        Assert.True(way.SceneObject.ActiveSelf);
    }

    /// <summary>The reward waits beside the championship, and is paid once.</summary>
    [Fact]
    public void AllStarsOfAChampionshipGiveItsReward()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        ChampionshipSolo cup = MapElementCatalog.Current!.FindChampionshipSolo(SeriesIds.MapChampionships)!;
        foreach (int race in cup.RacesUIDs)
            Zorvik.Race.CareerRuns.Count(cup.UniqueID, race, rank: 1);
        OpenMap();
        MapInfo won = Assert.Single(Map.MapInfoList, static place => place.Type == MapInfo.MapInfoType.Reward);
        MapInfo place = Find();
        Assert.Equal((true, false), (ReferenceEquals(won, place.RewardIcon), place.IsComplete));
        float before = Manager.PlayerProfile!.WalletProfile.ResourcePoints;
        Click(won.DaridIcon!);
        Await(static () => Rewards.RewardMessageManager.Instance.RewardUIOpened, "the reward");
        Await(
            static () =>
            {
                InputDriver.Tap(Key.Return);
                StepFrames(30);
                return !Rewards.RewardMessageManager.Instance.RewardUIOpened;
            },
            "the map"
        );
        Await(() => Manager.PlayerProfile!.WalletProfile.ResourcePoints == before + cup.CompleteRewards[0].Value, "the points");
        Assert.Equal((true, true), (place.RewardIcon is null, place.IsComplete));

        Manager.PopCurrentGameMode();
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        Assert.Null(Find().RewardIcon);

        MapInfo Find() => Map.MapInfoList.Find(place => place.Type == MapInfo.MapInfoType.Championship && place.UniqueID == cup.UniqueID)!;
    }

    /// <summary>It is the player's turn in a challenge. After the turn, the services have stored the player's time.</summary>
    [Fact]
    public void PlayerCanDriveTheirTurnFromTheListOfChallenges()
    {
        _areRacesShort = true;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StoreChallenges("ReceiverTurn", SeriesIds.MapCareerRaces);
        bool isAsked = false;
        ChallengeTools.ChallengesRefreshedEvent += success => isAsked = success;
        OpenMap();
        Await(() => isAsked, "the request for the challenges");
        MapInfo race = Championship.Childrens!.Find(static race => race.UniqueID == SeriesIds.MapCareerRaces)!;
        // The challenge doesn't cover the race: keys still lead there.
        InputDriver.Tap(Key.Return);
        AwaitTop<MenuContextChampionship>();
        InputDriver.Tap(Key.Return);
        AwaitRaceMenu();
        InputDriver.Tap(Key.Escape);
        AwaitTop<MenuContextChampionship>();
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();

        Map.OpenChallenges(race);
        AwaitTop<MenuContextChallenges>();
        UIChallengesMenu menu = Map.ChallengesMenu!;
        UIChallenge row = Assert.Single(menu.Rows);
        Assert.Equal("Ben", row._playerName.Text);
        Assert.True(row._raceButton.ActiveInHierarchy);
        Assert.False(row._acceptButton.ActiveSelf);
        Click(row._raceButton.Transform);
        Await(() => menu._goButton.IsInteractable(), "a car");
        // The Escape key first leads back to the list, and then to the map.
        InputDriver.Tap(Key.Escape);
        Await(() => !menu.IsChoosingCar, "the list");
        Assert.IsType<MenuContextChallenges>(Top);
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();
        Assert.False(menu.Shown);

        Map.OpenChallenges(race);
        AwaitTop<MenuContextChallenges>();
        StepFrames(30);
        Assert.Same(menu.Rows[0]._raceButton, EventSystem.Current!.Selected);
        Click(menu.Rows[0]._raceButton.Transform);
        Await(() => menu._goButton.IsInteractable(), "a car");
        Click(menu._goButton);
        AwaitMode(DunvikGameModes.Derby);
        var driven = (IRaceMode)Manager.CurrentGameMode!;
        Assert.Equal("ben", driven.RaceModeData!.Challenge!.Sender);
        Await(() => driven.RaceTime > 0.5f, "the start");
        bool isOver = false;
        ChallengeTools.ChallengeUpdatedEvent += (success, _) => isOver = success;
        driven.MainRacer!.Actor!.SetRaceTimeFromDynamicsTime();
        EndRace(driven, FinishState.RaceComplete);
        Await(() => isOver, "the end of the turn");
        using var database = new BackendDatabase(Path.Combine(DataFolder, "servers", "backend.db"));
        JsonNode stored = JsonNode.Parse((string)database.Transact(static opened => opened.Row("SELECT data FROM challenges"))![0])!;
        Assert.Equal("SenderTurn", (string?)stored["state"]);
        Assert.InRange((double)stored["times"]![KivoPlayerProfile.Current!.ServerUID]![$"{SeriesIds.MapCareerRaces}"]!, 0.5, 60.0);
    }

    /// <summary>Two of the three challenges are withdrawn while the player looks at the map.</summary>
    [Fact]
    public void WithdrawnChallengesDisappearFromTheMap()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        // The first two races are on the same circuit, in different championships.
        StoreChallenges("ReceiverTurn", SeriesIds.MapCareerRaces, SeriesIds.MapCareerRaces + 12, SeriesIds.MapCareerRaces + 2);
        int answers = 0;
        ChallengeTools.ChallengesRefreshedEvent += success => answers += success ? 1 : 0;
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Await(() => answers == 1, "the first response");
        Assert.Equal(3, CountSigns());
        ChangeDatabase("DELETE FROM challenges WHERE id > 1");
        ChallengeTools.RefreshChallenges();
        Await(() => answers == 2, "the next response");
        StepFrames(2);
        Assert.Equal(1, CountSigns());

        // Signs at the same place would cover each other.
        static int CountSigns() =>
            Scenes
                .FindComponents<MapInfo>()
                .Where(static place => place.Type == MapInfo.MapInfoType.Challenge)
                .Select(static place => place.Transform.Position)
                .Distinct()
                .Count();
    }

    /// <summary>The services refund the stake when the map requests the challenges.</summary>
    [Fact]
    public void StakeOfAnExpiredChallengeCanBeSpentOnTheMap()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        StoreChallenges("ReceiverTurn", SeriesIds.MapCareerRaces);
        ChangeDatabase("UPDATE challenges SET ends = 0");
        float points = Manager.PlayerProfile!.WalletProfile.ResourcePoints;
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        AwaitServiceMessage(() => Manager.PlayerProfile.WalletProfile.ResourcePoints == points + 50f, "the stake");
        Assert.Equal(DunvikGameModes.Map, Manager.CurrentGameModeType);
    }

    /// <summary>Accepting a challenge and forfeiting it both need a confirmation. Pressing the same key again cancels.</summary>
    [Fact]
    public void DoublePressDoesNotAcceptOrForfeitAChallenge()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Earn(Consumable.ResourcePoint);
        StoreChallenges("Pending", SeriesIds.MapCareerRaces);
        bool isAsked = false;
        ChallengeTools.ChallengesRefreshedEvent += success => isAsked = success;
        OpenMap();
        Await(() => isAsked, "the request for the challenges");
        Map.OpenChallenges(Championship.Childrens!.Find(static race => race.UniqueID == SeriesIds.MapCareerRaces)!);
        AwaitTop<MenuContextChallenges>();
        OneDevice keys = new("keys");
        StepFrames(30);
        PressTwice("CHALLENGE_ASKACCEPT");
        Assert.Equal(QuorChallengeProfile.ChallengeState.Pending, FindState());

        keys.Press();
        AnswerDialog("CHALLENGE_ASKACCEPT");
        Await(static () => FindState() == QuorChallengeProfile.ChallengeState.ReceiverTurn, "the player's turn");
        StepFrames(60);
        Assert.Equal("Race", OneDevice.Describe(OneDevice.Selected));
        keys.GoTo(static control => OneDevice.Describe(control) == "Forfeit", "Forfeit");
        PressTwice("CHALLENGE_ASKGIVEUP");
        Assert.Equal(QuorChallengeProfile.ChallengeState.ReceiverTurn, FindState());
        keys.Press();
        AnswerDialog("CHALLENGE_ASKGIVEUP");
        AwaitTop<MapUIMenuContext>();
        Assert.Null(FindState());

        void PressTwice(string question)
        {
            keys.Press();
            Await(() => ConfirmDialogManager.Instance.TopMessage?.DialogUID == question, question);
            StepFrames(30);
            keys.Press();
            Await(static () => ConfirmDialogManager.Instance.TopMessage is null, "no question");
            StepFrames(60);
        }

        static QuorChallengeProfile.ChallengeState? FindState() =>
            ChallengeTools.GetAllChallengesByRace(SeriesIds.MapCareerRaces) is [var open, ..] ? open.State : null;
    }

    private void ChangeDatabase(string command)
    {
        using var services = new SqliteConnection($"Data Source={Path.Combine(DataFolder, "servers", "backend.db")};Pooling=false");
        services.Open();
        new SqliteCommand(command, services).ExecuteNonQuery();
    }

    /// <summary>Stores challenges from a player called Ben.</summary>
    private void StoreChallenges(string state, params int[] races)
    {
        string account = KivoPlayerProfile.Current!.ServerUID;
        using var database = new BackendDatabase(Path.Combine(DataFolder, "servers", "backend.db"));
        database.Transact(opened =>
        {
            JsonObject ben = Players.Read(opened, account);
            ben["nickname"] = "Ben";
            opened.Run("INSERT INTO accounts (id, user_name, password, created) VALUES ('ben', 'ben', '', 0)");
            opened.Run("INSERT INTO players (account, data) VALUES ('ben', @data)", ("data", ben.ToJsonString()));
            return races.Sum(race =>
                opened.Run(
                    "INSERT INTO challenges (sender, receiver, data, ends) VALUES ('ben', @account, @data, @ends)",
                    ("account", account),
                    ("ends", DateTimeOffset.UtcNow.AddDays(1).ToUnixTimeMilliseconds()),
                    (
                        "data",
                        new JsonObject
                        {
                            ["state"] = state,
                            ["races"] = new JsonArray(race),
                            ["roundCount"] = 1,
                            ["roundLeft"] = 1,
                            ["currency"] = "ResourcePoint",
                            ["amount"] = 50,
                        }.ToJsonString()
                    )
                )
            );
        });
    }

    /// <summary>The player tries the car first, and races in it once the event has begun.</summary>
    [Fact]
    public void CarEventRacesUseTheLentCar()
    {
        SetDate(2026, 12, 24);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GoTo(day: 2);
        OpenMap();
        Confirm();
        AwaitMode(DunvikGameModes.TimeAttack);
        ((IRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.Map);
        AwaitMap();

        // A finished tier pays its reward once, even if the player closes the event during the animation.
        GoTo(day: 10);
        CarEventUI screen = Map.CarEvents!.CarEventUI!;
        screen.CarEventProfile.CurrentRaceIndex = 2;
        Confirm(presses: 0);
        AwaitTop<CarEventMenuContext>();
        Await(() => screen._animButton.SceneObject.ActiveSelf, "the prize");
        StepFrames(60);
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();
        TierRewardsUI[] prizes =
        [
            .. screen
                .GetComponentsInChildren<TierUI>(includeInactive: true)
                .Where(static tier => tier.RewardsTile is not null)
                .Select(static tier => tier.RewardsTile),
        ];
        Await(() => prizes[0].AreRewardsAlreadyConsumed(), "the money");
        Assert.Equal([true, false, false], prizes.Select(static prize => prize.AreRewardsAlreadyConsumed()));

        // The button beside the map also opens the event, whatever was selected before.
        Map.SetLastSelectedMapInfo(Championship);
        screen.OnButtonOpenClicked();
        Press(2);
        AwaitMode(DunvikGameModes.Derby);
        var race = (IRaceMode)Manager.CurrentGameMode!;
        var data = (RaceData.CarEventRaceData)race.RaceModeData!;
        Assert.Equal((3, true), (race.GetRace()!.LapCount, data.IsNextRace));
        Assert.Equal(
            CarEventHelpers.GetVehicleModelId(data.EventDescription!, SeasonalContentPhase.Ongoing),
            race.MainRacer!.Actor!.Profile!.ModelDescUniqueID
        );
        // The player continues where they left.
        race.OnQuit();
        AwaitMode(DunvikGameModes.Map);
        AwaitTop<CarEventMenuContext>();

        static void Confirm(int presses = 1)
        {
            Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.CarEvent)!.DaridIcon!.ButtonPressed();
            Press(presses);
        }

        static void Press(int presses)
        {
            for (; presses > 0; presses--)
            {
                StepFrames(80);
                InputDriver.Tap(Key.Return);
            }
        }
    }

    /// <summary>The player has finished the first tier of an event, but only returns during the next event.</summary>
    [Fact]
    public void CarEventRewardIsPaidAfterTheEvent()
    {
        SetDate(2026, 12, 24);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GoTo(day: 10);
        OpenMap();
        QuorProfile.QuorCarEventProfile progress = Map.CarEvents!.CarEventUI!.CarEventProfile;
        progress.CurrentRaceIndex = 2;
        string[] prizes =
        [
            .. Map
                .CarEvents.CarEventUI.CarEventDesc.RacingTiers.Take(2)
                .Select(static tier => tier.GetPurchasableTierDescription()!.UniqueID),
        ];
        SeasonalManager.Instance.TimeOffset = new DateTime(2027, 1, 20, 0, 0, 0, DateTimeKind.Utc) - ZorvikTime.UtcNow;
        StepFrames(5);
        Assert.NotSame(progress, Map.CarEvents.CarEventUI!.CarEventProfile);
        Assert.False(InventoryHelper.IsAlreadyPossessed(prizes[0]));
        // Opening the map again calls this method, too.
        Map.CarEvents.Follow();
        Await(() => InventoryHelper.IsAlreadyPossessed(prizes[0]), "the prize");
        Assert.False(InventoryHelper.IsAlreadyPossessed(prizes[1]));

        // The services refuse the next event's prize, because by their clock the event hasn't begun. No message appears, because the player hasn't
        // requested anything.
        Map.CarEvents.CarEventUI.CarEventProfile.CurrentRaceIndex = 2;
        SeasonalManager.Instance.TimeOffset += TimeSpan.FromDays(31);
        StepFrames(5);
        Map.CarEvents.Follow();
        Await(static () => GSManager.Instance.IsWaitingFor<GSPurchaseVirtualGoodRequest>(), "the question");
        Await(static () => !GSManager.Instance.IsWaitingFor<GSPurchaseVirtualGoodRequest>(), "the answer");
        StepFrames(5);
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
    }

    /// <summary>Players keep a car that they buy during an event. Otherwise, the car is offered once more after the event.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void CarOfAnEventCanBeBoughtDuringAndAfterIt(bool isBoughtInTime)
    {
        SetDate(2026, 12, 24);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        GoTo(day: 10);
        Earn(Consumable.KivoTicket);
        OpenMap();
        CarEventUI screen = Map.CarEvents!.CarEventUI!;
        QuorProfile.QuorCarEventProfile progress = screen.CarEventProfile;
        QuorProfile.QuorVehicleProfile car = progress.Vehicles[0];
        int number = car.UniqueID;
        progress.CurrentRaceIndex = 2;
        if (isBoughtInTime)
        {
            Assert.True(screen.Agent.TryPurchaseVehicle(number));
            Agree();
            Await(() => progress.AlreadyPurchasedVehicles.Contains(number), "the car");
            Assert.False(screen.Agent.TryPurchaseVehicle(number));
            Assert.Same(car, Assert.Single(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: true), IsThatModel));
            Assert.IsType<QuorProfile.QuorPlayerCarEventGoalVehicle>(QuorPlayerHelper.GetAsExtraVehicle(car, Manager.PlayerProfile));
        }

        GoTo(day: 30);
        StepFrames(5);
        Assert.Null(Map.CarEvents!.CarEventUI);
        CustomDiscount? offer = DiscountManager.Instance.ActiveDiscounts.OfType<CustomDiscount>().FirstOrDefault();
        Assert.Equal(isBoughtInTime, offer is null);
        if (offer is not null)
        {
            // One finished tier brings this discount.
            Assert.Equal((15, DiscountType.Custom), (offer.DiscountPercent, offer.Type));
            Purchase.PurchaseResult? result = null;
            offer.DiscountPurchaseCallback!(offer, how => result = how);
            Agree();
            Await(() => result is not null, "the car");
            Assert.Equal(Purchase.PurchaseResult.Success, result);
        }
        Assert.Same(car, Assert.Single(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false), IsThatModel));
        Assert.Equal((0, null), (progress.Vehicles.Count, Manager.PlayerProfile!.ExtraVehicles));
        StepFrames(5);
        Assert.DoesNotContain(DiscountManager.Instance.ActiveDiscounts, static discount => discount is CustomDiscount);
        Await(() => VehicleHelpers.GetVehicleIP(car.UniqueID, RoadType.Circuit) > 0, "its index");

        bool IsThatModel(QuorProfile.QuorVehicleProfile each) => each.ModelDescUniqueID == car.ModelDescUniqueID;
    }

    private static void GoTo(int day) =>
        SeasonalManager.Instance.TimeOffset = new DateTime(2026, 12, day, 0, 0, 0, DateTimeKind.Utc) - ZorvikTime.UtcNow;

    [Fact]
    public void PlayerCanBuyEachCarOnlyOnceAtTheDealer()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        IPlayerProfile player = Manager.PlayerProfile!;
        Earn(Consumable.KivoTicket);
        OpenMap();
        UIMapDaridIcon sign = Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.CarDealer)!.DaridIcon!;
        Assert.Equal(("Car dealer", "Class A1"), (sign.Text!.Text, sign.Text2!.Text));
        sign.ButtonPressed();
        AwaitMode(DunvikGameModes.VehicleDealer);
        VehicleDealer dealer = VehicleDealer.Current!;
        if (Scenes.FindComponent<UICameraIntroCommon>() is { } film)
            film.SkipButton.Clicked.Invoke();
        Await(() => dealer.IsVehicleIndexSelectable(1), "the cars");
        StepFrames(60);
        int model = dealer.CurrentVehicleIds[1];
        Assert.DoesNotContain(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false), car => car.ModelDescUniqueID == model);
        float before = player.WalletProfile.KivoTickets;
        Select(car: 1);
        dealer.VehiclePurchaseMenu.OnButtonPurchasePressed();
        Agree();
        Await(
            () => dealer.Sequencer!.CurrentSequence is VehicleDealerInternal.BuyCarCinematicVehicleDealerSequence,
            "the film of the new car"
        );
        Assert.Contains(QuorPlayerHelper.RetrievePlayerCars(includeExtraVehicles: false), car => car.ModelDescUniqueID == model);
        Assert.InRange(player.WalletProfile.KivoTickets, 1f, before - 1f);
        UICongratsMenu congratulation = Scenes.FindComponent<UICongratsMenu>()!;
        Await(() => congratulation.State == UICongratsMenu.MenuState.End, "the end of the film");
        congratulation.OnSkipButtonPressed();

        // Each car can only be bought once.
        foreach (int car in new[] { 1, 2 })
        {
            Await(() => dealer.Sequencer!.CurrentSequence is VehicleDealerInternal.FreeRoamVehicleDealerSequence, "the whole hall");
            Select(car);
            Assert.Equal(car == 1, dealer.VehiclePurchaseMenu._ownedText!.ActiveSelf);
            Assert.Equal(car != 1, dealer.VehiclePurchaseMenu._purchaseButtons[0].SceneObject.ActiveSelf);
            Assert.NotNull(OneDevice.Selected);
            InputDriver.Tap(Key.Escape);
        }

        void Select(int car)
        {
            dealer.VehicleStandsMenu!.OnCarPressed(car);
            Await(
                () =>
                    dealer.Sequencer!.CurrentSequence
                        is VehicleDealerInternal.BuildingSelectedVehicleDealerSequence { SelectedVehicle: not null },
                "the car"
            );
        }
    }

    /// <summary>The player joins, drives in the competition of the day, and returns to it.</summary>
    [Fact]
    public void LeagueMenuOpensFromItsLandmark()
    {
        SetDate(2026, 12, 24);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        UnlockWholeMap();
        QuorPlayerProfile career = QuorPlayerProgressionHelper.FindProfile()!;
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        StepFrames(5);
        // The arena is under construction until the player looks at it.
        Transform arena = Map.LeagueDecor!.Transform.Find("Arena")!;
        Assert.InRange(arena.LocalScale.Y, 0.1f, 0.5f);
        AwaitMap();
        MapInfo landmark = Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.LeagueLandmark)!;
        Map.CameraFreeRoam!.AimAt(landmark.Transform.Position, 90f, travelDuration: 0f);
        Await(() => arena.LocalScale.Y > 0.99f, "the arena");

        // A gamepad button opens the league from anywhere on the map. After the first press on a gamepad, a hint shows this button.
        InputDriver.PlugIn(1);
        StepFrames(30);
        OneDevice.Tap(SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER);
        Await(
            static () =>
                Scenes.FindComponent<UIHelpBar>()!.GetComponentsInChildren<UIHelpBarItem>().Any(static hint => hint._text.Text == "League"),
            "the hint"
        );
        OneDevice.Tap(SDL.SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST);
        AwaitTop<MenuContextLeague>();
        var own = (MyLeaguePanel)League.GetPanel(UILeagueMenu.PanelType.MyLeague)!;
        Assert.False(League.GetTab(UILeagueMenu.PanelType.Friends)!.SceneObject.ActiveSelf, "the player has no friends here");
        Click(own._joinButton!);
        Await(() => own._leaderboardUI!.IsLeaderboardLoaded, "the board");
        StepFrames(5);
        Assert.True(career.MapProfile.LeagueProfile.Active && own._leaderboardUI!.PlayerIndex >= 0);
        Assert.Equal("0", own._progressionPanel!._pointsProgressBar!._playerPointsText!.Text);

        TimedTile running = Assert.Single(own._seasonCalendar!.GetCurrentTiles());
        Click(running);
        Assert.True(League.EventPanelActive);
        EventLeaguePanel competition = League.EventPanel!;
        Await(() => competition.EventLeaderboard!.IsLeaderboardLoaded, "who leads");
        competition.ShowRewardsPanel();
        StepFrames(5);
        // Keys now select rows of the ranking, and the back key closes the rewards first.
        Assert.True(competition._rewardListPanel!.ItemsLoaded);
        Assert.False(competition.IsCalendarNavigation);
        InputDriver.Tap(Key.Escape);
        StepFrames(5);
        Assert.Equal((true, false), (League.EventPanelActive, competition.RewardsPanelShown));
        Click(competition._eventCalendar!.GetCurrentTiles()[0]);
        AwaitRaceMenu();
        InputDriver.Tap(Key.Escape);
        AwaitTop<MenuContextLeague>();
        Click(League.EventPanel!._eventCalendar!.GetCurrentTiles()[0]);
        AwaitRaceMenu();
        Click(Map.ChooseRaceMenu!.ButtonGo);
        AwaitMode(DunvikGameModes.TimeAttack);

        ((IRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.Map);
        AwaitTop<MenuContextLeague>();
        Assert.True(League.EventPanelActive);
        InputDriver.Tap(Key.Escape);
        StepFrames(5);
        Assert.False(League.EventPanelActive);
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();
        Assert.Null(LeagueManager.Instance.LeagueMenu);
    }

    /// <summary>The race of a competition shows the player's rank, and how many places they have gained since their last run.</summary>
    [Fact]
    public void SecondLeagueRunShowsTheGainedRanks()
    {
        SetDate(2026, 12, 24);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        UnlockWholeMap();
        OpenMap();
        Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.LeagueLandmark)!.DaridIcon!.ButtonPressed();
        AwaitTop<MenuContextLeague>();
        var own = (MyLeaguePanel)League.GetPanel(UILeagueMenu.PanelType.MyLeague)!;
        Click(own._joinButton!);
        Await(() => own._leaderboardUI!.IsLeaderboardLoaded, "the board");
        // Names have the style of their league, and rows have alternating backgrounds.
        LeagueLeaderboardItem[] rows = own._leaderboardUI!.GetComponentsInChildren<LeagueLeaderboardItem>();
        Assert.All(rows, static row => Assert.StartsWith("<style=", row.TextPlayerName!.Text, StringComparison.Ordinal));
        Assert.Equal(2, rows.DistinctBy(static row => row._backgroundImage!._backgroundImage.Sprite).Count());
        Click(Assert.Single(own._seasonCalendar!.GetCurrentTiles()));
        (int first, _) = DriveLeagueRace(seconds: 125f);
        (int second, string gained) = DriveLeagueRace(seconds: 110f);
        Assert.True(second < first, $"{first}, then {second}");
        Assert.Equal($"{first - second}", gained);
    }

    /// <summary>Starts the race of the open competition, uploads a run instead of driving it, and returns to the league.</summary>
    /// <returns>The player's rank, and how many places they have gained.</returns>
    private (int Rank, string Gained) DriveLeagueRace(float seconds)
    {
        Click(League.EventPanel!._eventCalendar!.GetCurrentTiles()[0]);
        AwaitRaceMenu();
        Click(Map.ChooseRaceMenu!.ButtonGo);
        AwaitMode(DunvikGameModes.TimeAttack);
        var race = (IRaceMode)Manager.CurrentGameMode!;
        UploadRun(race, seconds);
        race.OnQuit();
        AwaitMode(DunvikGameModes.Map);
        AwaitTop<MenuContextLeague>();

        var tile = (EventRaceUITile)League.EventPanel!._eventCalendar!.GetCurrentTiles()[0];
        EventRaceUITile.PlayerInfos own = tile._activePlayerInfos!;
        Await(() => own.PlayerRankGroup!.ActiveSelf, "the player's rank");
        string rank = string.Concat(own.PlayerRankText!.Text.TakeWhile(char.IsDigit));
        Label[] gained = own._rankDeltaSwitcher!.GetComponentsInChildren<Label>();
        return (
            int.Parse(rank, System.Globalization.CultureInfo.InvariantCulture),
            string.Concat(gained.Select(static label => label.Text))
        );
    }

    private void UploadRun(IRaceMode race, float seconds)
    {
        global::Vehicle.Actor car = race.MainRacer!.Actor!;
        int model = car.ModelDescription!.UniqueID;
        string account = Manager.PlayerProfile!.ServerUID;
        Assert.False(car.ModelDescription.DontUploadGhosts, "the services hear of no run");
        QuorGhostUploadResult? result = null;
        var run = new QuorGhostInfo(
            account,
            "",
            race.RaceId,
            race.EventId,
            "",
            DunvikGameModes.TimeAttack,
            model,
            125f,
            car.Profile,
            seconds,
            1,
            0,
            Platform.PC,
            autoGenerated: false,
            noInstantRewards: false,
            ghostFile: null,
            customInfo: null
        );
        RequestHelper.Instance.PerformUploadGhost(Manager.PlayerProfile, run, null, how => result = how);
        Await(() => result is not null, "the services");
        Assert.Equal(QuorGhostUploadResult.Success, result);
        LeaderBoardManager.Instance.DiscardLeaderboard(
            race.EventId,
            race.RaceId,
            new Zorvik.Kivo.Leaderboards.RankFieldRace(account, "", seconds, model, 125f, "", "", global::Social.SocialType.Dunvik, 0)
        );
    }

    /// <summary>
    /// The player first sees the result of the competition, then the result of the season, and then the league. Keys are enough for this.
    /// </summary>
    [Fact]
    public void LeagueResultsAreShownBeforeTheLeagueMenu()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        QuorPlayerProfile career = Manager.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        career.Rewards.Add(LeagueResults.EndCompetition(SeriesIds.MapContests, isLocal: true));
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        // Only the league's own rewards wait until the league is opened. Others are shown immediately.
        Await(static () => Rewards.RewardMessageManager.Instance.RewardUIOpened, "the contest's prize");
        PressReturn();
        PressReturn();
        Await(static () => !Rewards.RewardMessageManager.Instance.RewardUIOpened, "the map");
        AwaitMap();
        career.Rewards.Clear();
        career.Rewards.AddRange([LeagueResults.EndCompetition(), LeagueResults.EndSeason("Rookie", "Amateur", 143)]);
        foreach (RewardList list in career.Rewards)
            list.IsLocal = true;
        LeagueManager league = LeagueManager.Instance;
        ReadResultsInTheLeague(league);

        // Calling `DisplayLeagueMenu` while the league is open closes it.
        career.Rewards.Clear();
        league.DisplayLeagueMenu();
        AwaitTop<MapUIMenuContext>();
        Assert.Null(league.LeagueMenu);

        List<bool> answers = [];
        league.LeagueConnexion += answers.Add;
        OpenLeagueDuringAnOutage(league, answers);
        OpenLeagueWithoutItsPage(league, answers);
        // Waiting for the league's page also ends if there is no connection.
        IsNetworkCut = true;
        league.DisplayLeagueMenu();
        Await(() => answers.Count > 3, "the end of the wait");
        Assert.Equal([false, true, true, false], answers);
        ClearErrors();
    }

    /// <summary>Opens the league and closes the results with keys, until the league's menu appears.</summary>
    private void ReadResultsInTheLeague(LeagueManager league)
    {
        List<LeagueLevel> promotions = [];
        league.PlayerPromotedEvent += promotions.Add;
        league.PlayerDemotedEvent += static level => Assert.Fail($"{level}");
        float before = Manager.PlayerProfile!.WalletProfile.ResourcePoints;

        league.DisplayLeagueMenu(UILeagueMenu.PanelType.TopPlayers);
        Await(() => league.CompetitionEndMenu is { _podiumImage: { SceneObject.ActiveInHierarchy: true } }, "the winners");
        StepFrames(10);
        Assert.Equal("4th place", league.CompetitionEndMenu!._rank!.Text);
        // The first press starts the animation of the amounts, and the second one skips it.
        PressReturn();
        PressReturn();
        Await(() => league.SeasonEndMenu is not null, "the season");
        LeagueSeasonEndMenu season = league.SeasonEndMenu!;
        Assert.Equal(LeagueSeasonEndMenu.EndSeasonPanels.SeasonSummary, season.CurrentPanel);
        PressReturn();
        Assert.Equal(LeagueSeasonEndMenu.EndSeasonPanels.Evolution, season.CurrentPanel);
        PressReturn();
        Assert.Equal(LeagueSeasonEndMenu.EndSeasonPanels.Rewards, season.CurrentPanel);
        PressReturn();
        Assert.Empty(promotions);
        PressReturn();
        AwaitTop<MenuContextLeague>();
        Assert.Equal([LeagueLevel.Amateur], promotions);
        Assert.Equal(UILeagueMenu.PanelType.TopPlayers, League.CurrentPanel);
        Assert.Equal(290f, Manager.PlayerProfile.WalletProfile.ResourcePoints - before);
        Await(() => league.SeasonEndMenu is null && league.CompetitionEndMenu is null, "the end of both");
    }

    /// <summary>If the map's services don't respond, the player gets a message. The next try works.</summary>
    private void OpenLeagueDuringAnOutage(LeagueManager league, List<bool> answers)
    {
        HttpMessageHandler line = WebTransfer.DefaultHandler;
        WebTransfer.DefaultHandler = new Outage(line);
        league.DisplayLeagueMenu();
        Await(() => answers.Count > 0, "the end of the wait");
        ClearErrors();
        Assert.False(answers[0]);
        Assert.Equal("LEAGUE_NOTAVAILABLE", ConfirmDialogManager.Instance.TopMessage?.DialogUID);

        WebTransfer.DefaultHandler = line;
        PressReturn();
        AwaitTop<MapUIMenuContext>();
        league.DisplayLeagueMenu();
        AwaitTop<MenuContextLeague>();
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();
    }

    /// <summary>If the league's page can't be loaded, the player can use the map again.</summary>
    private void OpenLeagueWithoutItsPage(LeagueManager league, List<bool> answers)
    {
        const BindingFlags own = BindingFlags.NonPublic | BindingFlags.Instance;
        object page = typeof(LeagueManager).GetField("_leagueMenuUIContainer", own)!.GetValue(league)!;
        page.GetType().GetField("_menuBundleRawPath", own)!.SetValue(page, "GUI/Nothing");
        league.DisplayLeagueMenu();
        Await(() => answers.Count > 2, "the end of the wait");
        Await(static () => !AsyncOperationWaitingManager.Instance.IsModal, "the map");
        ClearErrors();
    }

    private static void PressReturn()
    {
        StepFrames(30);
        InputDriver.Tap(Key.Return);
        StepFrames(10);
    }

    private static UILeagueMenu League => LeagueManager.Instance.LeagueMenu!;

    /// <summary>The player opens a daily event with the mouse, replaces it for tickets, and sees the reward after a win.</summary>
    [Fact]
    public void DailyEventIsRevealedDrivenAndRewarded()
    {
        var clock = new MovedClock();
        Time = clock;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Earn(Consumable.KivoTicket);
        UnlockWholeMap();
        OpenMap();
        int[] first = ListToday();
        Assert.NotEmpty(first);
        InterruptTheReveal();
        OpenToday();
        Click(Map.ChooseRaceMenu!._buttonReroll!);
        Agree();
        Await(() => ListToday() is { Length: > 0 } now && !now.Intersect(first).Any(), "other events");
        AwaitTop<MapUIMenuContext>();

        OpenToday();
        var today = (DailyEventSolo)Map.ChooseRaceMenu!.CurrentEvent!;
        Click(Map.ChooseRaceMenu.ButtonGo);
        AwaitMode(DunvikGameModes.Derby);
        var race = (IRaceMode)Manager.CurrentGameMode!;
        CheckRules(race, today);
        Await(() => race.IsRaceStarted, "the start");
        clock.Ahead = TimeSpan.FromMinutes(8);
        Zorvik.Race.CareerRuns.Instance.EndDailyEvent(isWon: true);
        EndRace(race, FinishState.CarBroken);
        Await(static () => Scenes.FindComponent<Zorvik.Race.UI.DerbyModeUI>() is { _screen.ActiveInHierarchy: true }, "the result");
        StepFrames(30);
        // A daily event can't be repeated from the result screen, so the only button leads back to the map.
        InputDriver.Tap(Key.Return);
        AwaitMode(DunvikGameModes.Map);
        Await(static () => Rewards.RewardMessageManager.Instance.RewardUIOpened, "the rewards");
        Assert.True(today.Complete);
        MapInfo won = Map.MapInfoList.Find(place => place.UniqueID == today.UniqueID)!;
        ReadRewards(won);
        CheckThatTheNextEventFollows(won);

        static int[] ListToday() =>
            [.. Map.MapInfoList.Where(static place => place.Type == MapInfo.MapInfoType.DailyEvent).Select(static place => place.UniqueID)];
    }

    /// <summary>Hiding the sign interrupts the reveal of the event. The player can then start the reveal again.</summary>
    private static void InterruptTheReveal()
    {
        MapInfo secret = Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.DailyEvent)!;
        var sign = (UIMapDaridIconFlashEvent)secret.DaridIcon!;
        sign.ButtonPressed();
        StepFrames(10);
        Assert.False(sign.ButtonNormal!.Interactable);
        secret.Visible = false;
        secret.Visible = true;
        Assert.True(sign.ButtonNormal.Interactable);
        Assert.False(sign.IsRevealed);
        Assert.Equal(UIMapDaridIconFlashEvent.SpriteState.Unrevealed, sign.CurrentSpriteState);
    }

    /// <summary>Checks that the race belongs to the daily event, and that the event determines the AI drivers' skill.</summary>
    private static void CheckRules(IRaceMode race, DailyEventSolo today)
    {
        Assert.Equal(today.UniqueID, race.EventId);
        Assert.Equal(RaceData.RaceModeModifier.DailyEvent, race.RaceModeData!.Modifier);
        RaceSettings.RaceSettingsCatalog settings = Database.DatabaseManager.Instance.GetCatalog<RaceSettings.RaceSettingsCatalog>()!;
        Assert.Equal(
            settings.Description!.GetRandomOpponentProfileFilteredByRarity(today.Rarity, today.Seed)!.DerbyAiSetup,
            race.SelectAiSetup()
        );
    }

    private static void ReadRewards(MapInfo won)
    {
        StepFrames(60);
        Label[] labels = Scenes.FindComponent<Rewards.RewardMessageUI>()!.GetComponentsInChildren<Label>();
        Assert.Contains("You won", labels.Select(static label => label.Text));
        Assert.Contains(won.IconName, labels.Select(static label => label.Text));
        // The reward was already paid at the finish, so the header must not add it again.
        float money = KivoPlayerProfile.Current!.WalletProfile.ResourcePoints;
        while (Rewards.RewardMessageManager.Instance.RewardUIOpened)
        {
            OneDevice.Tap(Key.Return);
            Assert.Equal(money, UIHeaderFinder.TryGetInstance!.Header!.PlayerDollars!.TargetValue);
        }
    }

    private static void CheckThatTheNextEventFollows(MapInfo won)
    {
        // The camera has moved on to the next event, and the shortcut leads there, too.
        MapInfo next = Map.MapInfoList.Find(place => place.Type == MapInfo.MapInfoType.DailyEvent && place != won)!;
        Vector3 seen = Map.CameraFreeRoam!.GetCurrentlyAimedPoint();
        Assert.True(Vector3.Distance(seen, next.Transform.Position) < Vector3.Distance(seen, won.Transform.Position));
        // The reward isn't promised again.
        Assert.Equal("You won", ((UIMapDaridIconFlashEvent)won.DaridIcon!).Text2!.Text);
        won.DaridIcon.ButtonPressed();
        AwaitTop<MenuContextDailyEvent>();
        Assert.Contains("You won", Map.ChooseRaceMenu!._racePanel.GetComponentsInChildren<Label>().Select(static label => label.Text));
        InputDriver.Tap(Key.Escape);
        AwaitTop<MapUIMenuContext>();
        Click(Map.ShortcutsMenu!._buttonDailyEvent);
        Await(() => ((UIMapDaridIconFlashEvent)next.DaridIcon!).IsRevealed, "what the next event is");
    }

    /// <summary>The player has one free try. Extra presses while the event is revealed must not start the race.</summary>
    [Fact]
    public void PressDuringTheDailyEventRevealStartsNoRace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        UnlockWholeMap();
        OpenMap();
        var sign = (UIMapDaridIconFlashEvent)Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.DailyEvent)!.DaridIcon!;
        Map.OnButtonDailyEventShortcutPressed();
        for (int i = 0; i < 30 && !sign.IsRevealed; i++)
        {
            OneDevice.Tap(Key.Return);
            StepFrames(15);
        }
        Assert.True(sign.IsRevealed);
        StepFrames(120);
        Assert.IsType<MapUIMenuContext>(Top);
        OneDevice.Tap(Key.Return, pause: 6);
        OneDevice.Tap(Key.Return);
        Await(static () => Map.ChooseRaceMenu!.IsEnabled(), "its page");
        StepFrames(30);
        Assert.Equal(DunvikGameModes.Map, Manager.CurrentGameModeType);
        Assert.Equal(typeof(MenuContextDailyEvent), Top!.GetType());
        StepFrames(60);
        OneDevice.Tap(Key.Return);
        Await(() => Manager.CurrentGameModeType != DunvikGameModes.Map, "the race");
    }

    private static void OpenToday()
    {
        var sign = (UIMapDaridIconFlashEvent)Map.MapInfoList.Find(static place => place.Type == MapInfo.MapInfoType.DailyEvent)!.DaridIcon!;
        if (!sign.IsRevealed)
        {
            Click(Map.ShortcutsMenu!._buttonDailyEvent);
            Await(() => sign.IsRevealed, "what it is");
        }
        Click(Map.ShortcutsMenu!._buttonDailyEvent);
        Await(
            static () =>
                Top is MenuContextDailyEvent
                && Map.ChooseRaceMenu!.IsEnabled()
                && Map.ChooseRaceMenu.ButtonGo.SceneObject.ActiveInHierarchy,
            "the event"
        );
        StepFrames(60);
    }

    /// <summary>
    /// The reward of the first race arrives late. The result of the second race must not show it. The stored time is the time at the finish line.
    /// </summary>
    [Fact]
    public void RaceResultDoesNotShowTheLateRewardOfThePreviousRace()
    {
        const float AtTheLine = 0.4f;
        _areRacesShort = true;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        Championship.DaridIcon!.ButtonPressed();
        AwaitTop<MenuContextChampionship>();
        Championship.Childrens![0].DaridIcon!.ButtonPressed();
        AwaitRaceMenu();
        Click(Map.ChooseRaceMenu!.ButtonGo);
        AwaitMode(DunvikGameModes.Derby);
        var race = (IRaceMode)Manager.CurrentGameMode!;
        HttpMessageHandler line = WebTransfer.DefaultHandler;
        SlowServices former = new(line, QuorServer.Actions.GetInstantRewards);
        SlowServices last = new(line, QuorServer.Actions.GetInstantRewards);
        Finish(former);
        Assert.Equal(95_000, KivoPlayerStats.GetTrackRecords(race.GetRace()!.TrackUID)!.LapTimeMS);
        race.OnRetry();
        Await(static () => !Find()._rewardsText.SceneObject.ActiveInHierarchy, "another race");
        former.Response.SetResult();
        Finish(last);
        Assert.Equal("", Find()._rewardsText.Text);
        last.Response.SetResult();
        Await(static () => Find()._rewardsText.Text.Length > 0, "what it has brought");
        using var database = new BackendDatabase(Path.Combine(DataFolder, "servers", "backend.db"));
        Assert.Equal(AtTheLine, (double)database.Transact(static opened => opened.Row("SELECT seconds FROM runs"))![0], 1e-3);

        void Finish(SlowServices services)
        {
            WebTransfer.DefaultHandler = services;
            Await(() => race is { IsRaceStarted: true, RaceTime: > 0.5f }, "the start");
            race.MainRacer!.Actor!.SetRaceTimeFromDynamicsTime();
            typeof(RacerProgression)
                .GetProperty(nameof(RacerProgression.FinishLineCrossTime))!
                .SetValue(race.MainRacer.Progression, AtTheLine);
            typeof(RacerProgression).GetProperty(nameof(RacerProgression.BestLapTime))!.SetValue(race.MainRacer.Progression, 95f);
            EndRace(race, FinishState.RaceComplete);
            Await(static () => Find()._rewardsText.SceneObject.ActiveInHierarchy, "the result");
        }

        static Zorvik.Race.UI.RunRewardsPanel Find() => Scenes.FindComponent<Zorvik.Race.UI.RunRewardsPanel>()!;
    }

    /// <summary>The services respond late. A map that stays open for a week shows new events and contests.</summary>
    [Fact]
    public void MapThatStaysOpenShowsTheEventsOfTheNextDay()
    {
        var clock = new MovedClock();
        Time = clock;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        UnlockWholeMap();
        var slow = new SlowServices(WebTransfer.DefaultHandler);
        WebTransfer.DefaultHandler = slow;
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Assert.Empty(List(MapInfo.MapInfoType.DailyEvent));
        slow.Response.SetResult();
        Await(static () => List(MapInfo.MapInfoType.DailyEvent).Length > 0, "the events that came late");
        int[] first = List(MapInfo.MapInfoType.DailyEvent);
        int[] contests = List(MapInfo.MapInfoType.Championship);
        Assert.NotEmpty(contests);

        clock.Ahead = TimeSpan.FromDays(7);
        ZorvikTime.Instance._InitializeReference(clock.GetUtcNow().UtcDateTime);
        Await(() => List(MapInfo.MapInfoType.DailyEvent) is { Length: > 0 } now && !now.Intersect(first).Any(), "the next day");
        Assert.NotEqual(contests, List(MapInfo.MapInfoType.Championship));
        Assert.All(Map.MapInfoList, static place => Assert.False(place.IsFinished()));

        static int[] List(MapInfo.MapInfoType type) =>
            [
                .. Map
                    .MapInfoList.Where(place => place.Type == type && place.IsPvP == (type == MapInfo.MapInfoType.Championship))
                    .Select(static place => place.UniqueID),
            ];
    }

    /// <summary>Delays the responses to one kind of request until the test completes <see cref="Response"/>.</summary>
    private sealed class SlowServices(HttpMessageHandler line, string slow = QuorServer.Actions.GetAvailableEventsAction)
        : DelegatingHandler(line)
    {
        public TaskCompletionSource Response { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public ConcurrentQueue<string> Requests { get; } = new();

        /// <summary>The kind of request that doesn't reach the services.</summary>
        public string Lost { get; set; } = "";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
        {
            Requests.Enqueue(request.RequestUri!.Segments[^1]);
            if (request.RequestUri.Segments[^1] == Lost)
                throw new HttpRequestException("The connection is lost");
            HttpResponseMessage answer = await base.SendAsync(request, cancel);
            if (request.RequestUri.AbsolutePath.EndsWith(slow, StringComparison.Ordinal))
                await Response.Task;
            return answer;
        }
    }

    /// <summary>The game is killed at the finish. The map reports the win when it is opened again, even days later.</summary>
    /// <param name="isPaid">Whether the services had already received the win.</param>
    [Theory]
    [InlineData(8, false)]
    [InlineData(3 * 24 * 60, false)]
    [InlineData(3 * 24 * 60, true)]
    public void DailyEventWinIsReportedAfterARestart(int minutes, bool isPaid)
    {
        var clock = new MovedClock();
        Time = clock;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        UnlockWholeMap();
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Await(static () => MapElementCatalog.Current!.GetDailyEvents().Any(), "the events of the day");
        DailyEventSolo today = MapElementCatalog.Current!.GetDailyEvents().OfType<DailyEventSolo>().First();
        bool? isStarted = null;
        FlashEventTools.FreeTry(today, success => isStarted = success);
        Await(() => isStarted == true, "the try");
        float points = Manager.PlayerProfile!.WalletProfile.ResourcePoints;
        PendingRuns.StoreWin(today.UniqueID);
        if (isPaid)
        {
            clock.Ahead = TimeSpan.FromMinutes(8);
            FlashEventTools.CompleteTry(today, success: true, (isTold, _) => isStarted = !isTold);
            Await(() => isStarted == false, "the pay");
        }
        Kill();

        clock.Ahead = TimeSpan.FromMinutes(minutes);
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        var line = new SlowServices(WebTransfer.DefaultHandler);
        line.Response.SetResult();
        WebTransfer.DefaultHandler = line;
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Await(static () => !PendingRuns.HasAny, "the upload of the win");
        Assert.True(Manager.PlayerProfile!.WalletProfile.ResourcePoints > points);
        // Finished races must be reported before the second request, which can end a league season. Races that are reported later don't count for
        // that season.
        Assert.Equal(
            [QuorServer.Actions.CompleteDailyEvent, QuorServer.Actions.GetAvailableEventsAction],
            line.Requests.Where(static question =>
                question is QuorServer.Actions.CompleteDailyEvent or QuorServer.Actions.GetAvailableEventsAction
            )
        );
        if (isPaid)
            ClearErrors();
    }

    /// <summary>The connection was lost at the finish, so the win is only reported when the player starts the event again.</summary>
    /// <param name="breaksAgain">Whether this report fails, too. The player then drives the event again, and loses.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void UnreportedDailyEventWinIsSentBeforeARetry(bool breaksAgain)
    {
        var clock = new MovedClock();
        Time = clock;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        UnlockWholeMap();
        OpenMap();
        OpenToday();
        var today = (DailyEventSolo)Map.ChooseRaceMenu!.CurrentEvent!;
        bool? isStarted = null;
        FlashEventTools.FreeTry(today, success => isStarted = success);
        Await(() => isStarted == true, "the try");
        PendingRuns.StoreWin(today.UniqueID);
        clock.Ahead = TimeSpan.FromMinutes(40);
        ZorvikTime.Instance._InitializeReference(clock.GetUtcNow().UtcDateTime);
        var line = new SlowServices(WebTransfer.DefaultHandler) { Lost = breaksAgain ? QuorServer.Actions.CompleteDailyEvent : "" };
        line.Response.SetResult();
        WebTransfer.DefaultHandler = line;
        Click(Map.ChooseRaceMenu.ButtonGo);
        if (breaksAgain)
        {
            AwaitMode(DunvikGameModes.Derby);
            line.Lost = "";
            clock.Ahead += TimeSpan.FromMinutes(8);
            Zorvik.Race.CareerRuns.Instance.EndDailyEvent(isWon: false);
            Await(static () => !PendingRuns.HasAny, "the upload of the win");
            Assert.True(today.Complete);
            ClearErrors();
            return;
        }
        Await(static () => Rewards.RewardMessageManager.Instance.RewardUIOpened, "the rewards");
        Assert.True(today.Complete);
        Assert.False(PendingRuns.HasAny);
        Assert.Equal(DunvikGameModes.Map, Manager.CurrentGameModeType);
        Assert.DoesNotContain(QuorServer.Actions.StartDailyEvent, line.Requests);
    }

    /// <summary>The question about the price stays open past midnight.</summary>
    [Fact]
    public void RetryConfirmedAfterTheDailyEventHasEndedCostsNothing()
    {
        var clock = new MovedClock();
        Time = clock;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Earn(Consumable.KivoTicket);
        UnlockWholeMap();
        Manager.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
        AwaitMode(DunvikGameModes.Map);
        Await(static () => MapElementCatalog.Current!.GetDailyEvents().Any(), "the events of the day");
        DailyEventSolo today = MapElementCatalog.Current!.GetDailyEvents().OfType<DailyEventSolo>().First();
        List<bool> results = [];
        FlashEventTools.FreeTry(today, results.Add);
        Await(() => results.Count == 1, "the free try");
        float tickets = Manager.PlayerProfile!.WalletProfile.KivoTickets;
        FlashEventTools.Retry(today, results.Add);
        Await(static () => ConfirmDialogManager.Instance.TopMessage is not null, "the question");
        clock.Ahead = TimeSpan.FromDays(1);
        ZorvikTime.Instance._InitializeReference(clock.GetUtcNow().UtcDateTime);
        Agree();
        Await(() => results.Count == 2, "the answer");
        Assert.Equal([true, false], results);
        Assert.Equal(tickets, Manager.PlayerProfile.WalletProfile.KivoTickets);
    }

    /// <summary>The connection is lost after the last replacement of the day has been paid for.</summary>
    [Fact]
    public void PaidReplacementOfDailyEventsIsKeptIfTheResponseIsLost()
    {
        Time = new MovedClock();
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Earn(Consumable.KivoTicket);
        UnlockWholeMap();
        ChangeDatabase(
            $$"""UPDATE players SET data = json_set(data, '$.shopProfile.boughtToday', json('{"{{PurchaseRecords.EventReroll}}":9}'), '$.shopProfile.usedToday', json('{"{{PurchaseRecords.EventReroll}}":9}'))"""
        );
        var line = new SlowServices(WebTransfer.DefaultHandler) { Lost = QuorServer.Actions.GetAvailableDailyEventsAction };
        line.Response.SetResult();
        WebTransfer.DefaultHandler = line;
        OpenMap();
        DailyEventSolo[] events = [.. MapElementCatalog.Current!.GetDailyEvents().OfType<DailyEventSolo>()];
        List<bool> results = [];
        FlashEventTools.Reroll(events[0], null, results.Add);
        Agree();
        Await(() => results.Count == 1, "the lost response");
        ClearErrors();
        line.Lost = "";
        Assert.True(KivoPlayerProfile.Current!.ShopProfile.IsSoldOut(PurchaseRecords.EventReroll));
        Assert.All(events, static today => Assert.True(FlashEventTools.CanReroll(today)));
        FlashEventTools.Reroll(events[1], null, results.Add);
        Await(() => results.Count == 2, "the new events");
        Assert.Equal([false, true], results);
        Assert.All(MapElementCatalog.Current.GetDailyEvents().OfType<DailyEvent>(), static today =>
            Assert.False(FlashEventTools.CanReroll(today))
        );
    }

    /// <summary>Starts at noon, so that a test never ends on another day.</summary>
    private sealed class MovedClock : TimeProvider
    {
        private readonly TimeSpan _toNoon = TimeSpan.FromHours(12) - DateTime.UtcNow.TimeOfDay;

        public TimeSpan Ahead { get; set; }

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + _toNoon + Ahead;
    }

    /// <summary>The player challenges a player who doesn't exist. A message reports the failure, and the map stays open.</summary>
    [Fact]
    public void ChallengeIsSentFromThePlayerInfoPanel()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        InputDriver.Tap(Key.Return);
        AwaitTop<MenuContextChampionship>();
        InputDriver.Tap(Key.Return);
        AwaitRaceMenu();
        MapInfo race = ((MenuContextRace)Top!).MapInfo!;
        var place = (UiRect)Map.ChooseRaceMenu!._racePanel.Transform;
        // There is no data about AI drivers, which isn't an error.
        bool isHidden = false;
        PlayerInfoManager.Instance.PlayerInfoPanelHiddenEvent += () => isHidden = true;
        ShowCard("driver-ASH");
        Await(() => isHidden, "the end of the search");

        // The selection is on the card, and the back key closes the card first.
        UIMapPlayerInfoPanel card = ShowOwnCard();
        Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(card.Transform));
        CloseCard();
        card = ShowCardOfAFriend();
        Assert.True(card._challengeButton!.ActiveSelf);
        StepFrames(5);
        Assert.Same(card._viewCarButton, EventSystem.Current!.Selected);
        CloseCard();

        card = ShowCardOfAFriend();
        card.OnButtonChallengeClicked();
        // A new player has no points, and a challenge without a stake needs none.
        card._challengeSetup!.CreateChallenge();
        Assert.IsType<MapUIMenuContext>(Top);
        Await(static () => ConfirmDialogManager.Instance.TopMessage?.DialogUID == "CHALLENGE_COULDNOTCREATE", "the answer");
        ConfirmDialogManager.Instance.DiscardTopDialog();
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
        ExpectError("Network.QuorCreateChallenge");

        // The race's menu is hidden while the panel for a new challenge is shown.
        Map.IsChallengeSetupDisplayed = false;
        Assert.True(Map.ChooseRaceMenu.IsEnabled());
        Map.IsChallengeSetupDisplayed = true;
        Assert.True(Map.ChooseRaceMenu.IsFadingOut());

        void ShowCard(string login) =>
            PlayerInfoManager.Instance.DisplayPlayerInfoPanel(
                new PlayerInfoParameters(
                    PlayerInfoPanelType.Regular,
                    login,
                    global::Social.SocialType.Dunvik,
                    place,
                    race.UsedEvent,
                    race.UsedRace,
                    CanViewCar: true,
                    HideOnOverflow: false
                )
            );

        UIMapPlayerInfoPanel ShowOwnCard()
        {
            ShowCard(QuorPlayerProgressionHelper.FindProfile()!.AuthLogin);
            Await(static () => PlayerInfoManager.Instance.PlayerInfoPanelUIContainer.ContainedMenu is not null, "the card");
            return PlayerInfoManager.Instance.PlayerInfoPanelUIContainer.ContainedMenu!;
        }

        UIMapPlayerInfoPanel ShowCardOfAFriend()
        {
            UIMapPlayerInfoPanel card = ShowOwnCard();
            card.Initialize(
                new QuorPlayerProfile { AuthLogin = "nobody", Nickname = "Ben" },
                isFriend: true,
                race.UsedEvent,
                race.UsedRace,
                canViewCar: true,
                hideOnOverflow: false
            );
            return card;
        }

        static void CloseCard()
        {
            InputDriver.Tap(Key.Escape);
            StepFrames(5);
            Assert.False(PlayerInfoManager.Instance.IsPlayerInfoPanelDisplayed);
            Assert.IsType<MenuContextRace>(Top);
        }
    }

    /// <summary>The header has a button that leads back, because a mouse has no Escape key.</summary>
    [Fact]
    public void HeaderButtonReturnsFromTheMapToTheMainMenu()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        // Each contest on the map shows its remaining time.
        UIMapDaridIconChampionship[] contests =
        [
            .. Map
                .MapInfoList.Where(static place => place.UsedEvent is EventPvP)
                .Select(static place => place.DaridIcon)
                .OfType<UIMapDaridIconChampionship>(),
        ];
        Assert.NotEmpty(contests);
        Assert.All(contests, static contest =>
            Assert.True(contest.Text2 is { Text.Length: > 0, SceneObject.ActiveSelf: true }, contest.Name)
        );
        // The button appears when the mouse moves, which takes two positions to notice.
        foreach (float x in new[] { 500f, 510f })
        {
            InputDriver.MoveMouse(new Vector2(x, 300f));
            StepFrames(1);
        }
        Await(static () => Map.HeaderMenu!._backButtonSlide!.State == TranslationState.End, "the button");
        Click(Map.HeaderMenu!.ButtonGoBack!);
        AwaitMode(DunvikGameModes.MainMenu);
    }

    /// <summary>If the request for the board fails, it is repeated while the panel stays open.</summary>
    [Fact]
    public void ContestLeaderboardIsRequestedAgainAfterAFailure()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        MapInfo contest = Map.MapInfoList.Find(static place => place.UsedEvent is EventPvP)!;
        contest.DaridIcon!.ButtonPressed();
        AwaitTop<MenuContextChampionship>();
        // Contests bring no stars.
        Assert.False(((UIMapDaridIconRace)contest.Childrens![0].DaridIcon!).Stars!.SceneObject.ActiveSelf);
        UIChampionshipMenu menu = Map.ChampionshipMenu!;
        Await(() => menu.PanelLeaderboard.Leaderboard is not null, "the board");
        menu.RefreshUI();
        menu.SetLeaderboard(null);
        menu.OnGetEventLeaderBoard(isSuccess: false, null, null, menu.MapInfo);
        StepFrames(60);
        Assert.Null(menu.PanelLeaderboard.Leaderboard);
        Await(() => menu.PanelLeaderboard.Leaderboard is not null, "the board, once more");

        // Players without a suitable car are told which classes are allowed.
        var other = new CarEvent();
        AllowClasses(other.VehicleClasses);
        menu.MapInfo!.UsedEvent = other;
        menu.Init(menu.MapInfo, haveRightVehicleClasses: false);
        Assert.Equal("You need a car of class B, C.", menu._textCantRegister.Text);
    }

    private void Earn(Consumable currency)
    {
        bool isRich = false;
        RequestHelper.Instance.PerformAddMoney(Manager.PlayerProfile!, currency, 1000f, (success, _) => isRich = success);
        Await(() => isRich, "the money");
    }

    /// <summary>Confirms a payment with tickets.</summary>
    private static void Agree() => AnswerDialog("PURCHASE_PREMIUMPAYMENT");

    [Fact]
    public void PlayerWithoutACarForARaceIsSentToTheDealer()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        InputDriver.Tap(Key.Return);
        AwaitTop<MenuContextChampionship>();
        InputDriver.Tap(Key.Return);
        AwaitRaceMenu();
        UIVehicleSelector cars = Map.ChooseRaceMenu!.VehicleSelectorMenu!;
        Assert.Null(cars.CarDealersHub!.GetFirstDealerButton());
        WalkThroughTenCars(cars);
        var classes = new UIVehicleSelectorFilter();
        AllowClasses(classes.FilteredClasses);
        Show(classes);
        Assert.Contains("B, C", cars._textNoCarClass!.Label!.Text);
        Show(new UIVehicleSelectorFilter { FilteredDescriptions = [Zorvik.Assets.Catalogs.MapRecords.SoldCars.First()] });
        Map.ChooseRaceMenu.RefreshSelection();
        StepFrames(20);
        Assert.Equal(cars.CarDealersHub.GetFirstDealerButton(), EventSystem.Current!.Selected);
        InputDriver.Tap(Key.Return);
        Await(() => Manager.StackedGameModes[0].ModeType == DunvikGameModes.VehicleDealer, "the dealer");

        void Show(UIVehicleSelectorFilter filter) =>
            cars.Display(
                Manager.PlayerProfile,
                [],
                RoadType.Circuit,
                null,
                useDefaultSelectedModelInstead: false,
                filter,
                forceStatisticsRefreshing: false,
                showWearBar: false
            );
    }

    private static void AllowClasses(VehicleClassList classes)
    {
        classes.AddByte(global::Vehicle.Class.B);
        classes.AddByte(global::Vehicle.Class.C);
    }

    /// <summary>Selects ten cars quickly, and checks that the name and figures of the last car are shown.</summary>
    private void WalkThroughTenCars(UIVehicleSelector cars)
    {
        List<QuorVehicleProfile> row =
        [
            .. Enumerable
                .Range(0, 10)
                .Select(static i =>
                {
                    QuorVehicleProfile car = global::Database
                        .DatabaseManager.Instance.GetCatalog<global::Vehicle.Catalog>()!
                        .FindModelDescription(SeriesIds.Cars + i)!
                        .CreateDefaultProfile(randomPaint: false);
                    car.UniqueID = i + 1;
                    return car;
                }),
        ];
        cars.Display(
            Manager.PlayerProfile,
            row,
            RoadType.Circuit,
            null,
            useDefaultSelectedModelInstead: false,
            null,
            forceStatisticsRefreshing: false,
            showWearBar: false
        );
        Assert.Equal(10, cars.GetVehicleProfileNumber());
        for (int i = 0; i < 10; i++)
        {
            cars.ForceSelection(cars.DisplayedVehicles[i]);
            StepFrames(i % 3);
        }
        string last = Read();
        cars.ForceSelection(cars.DisplayedVehicles[0]);
        Assert.NotEqual(last, Read());
        cars.ForceSelection(cars.DisplayedVehicles[9]);
        Assert.Equal(last, Read());

        string Read()
        {
            Await(() => cars.SelectedVehicleStatistics is { IsComputing: false }, "the figures");
            StepFrames(60);
            Assert.Equal(cars.SelectedProfile!.FindModelDescription()!.GetLocalizedName(), cars.TextCarName!.Text);
            return string.Join(
                ' ',
                cars.TextCarName.Text,
                cars.TextAnimatorSpeed?.Text?.Text,
                cars.TextAnimatorAcc?.Text?.Text,
                cars.TextAnimatorBrake?.Text?.Text,
                cars.TextAnimatorIP?.Text?.Text
            );
        }
    }

    /// <summary>Pressing a cloud briefly shows the events below it. They stay visible once the player has bought this part of the map.</summary>
    [Fact]
    public void PressedCloudOnTheMapBrieflyShowsTheEventsBelowIt()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenMap();
        MapInfo zone = Map.MapInfoList.Find(static place => place is { Type: MapInfo.MapInfoType.LockedZone, Childrens.Count: > 0 })!;
        MapInfo hidden = zone.Childrens![0];
        Assert.False(hidden.Visible);
        Map.CameraFreeRoam!.AimAt(zone.Transform.Position, 80f, travelDuration: 0f);
        AwaitMap();
        InputDriver.Click(new Vector2(Screen.Width * 0.5f, Screen.Height * 0.5f));
        Await(() => hidden.Visible, "what lies below the cloud");
        Assert.Equal(hidden.UsedEvent!.Name, hidden.DaridIcon!.Text!.Text);
        Assert.False(hidden.DaridIcon.CanUseIcon());
        Await(() => !hidden.Visible, "the cloud");

        typeof(global::Map.Map)
            .GetMethod("OnPurchaseDone", BindingFlags.NonPublic | BindingFlags.Instance)!
            .Invoke(Map, [new List<IPurchaseAction> { new PurchaseActionUnlockZone { _unlockedZoneId = zone.UniqueID } }]);
        Await(() => hidden.Visible && !hidden.NoInteraction, "the championship");
        Assert.Equal(hidden.IsNotEnoughStar, hidden.IsLocked);
        Assert.True(Map.MapInfoList.Contains(hidden));
    }

    private static void AwaitMap()
    {
        StepFrames(30);
        Await(static () => Map.CameraTravelManager is { } travel && !travel.IsTravelling() && Map.CanClickOnMapInfo(), "the camera");
        StepFrames(30);
    }

    private static void AwaitTop<T>()
        where T : MenuContext
    {
        Await(static () => Top is T, $"{typeof(T).Name} instead of {Top?.GetType().Name}");
        AwaitMap();
        Assert.IsType<T>(Top);
    }

    private static void AwaitRaceMenu()
    {
        Await(
            static () => Map.ChooseRaceMenu is { } menu && menu.IsEnabled() && menu.ButtonGo.SceneObject.ActiveInHierarchy,
            "the race's menu"
        );
        StepFrames(60);
        Assert.IsType<MenuContextRace>(Top);
    }

    private static void Click(Component shown)
    {
        var place = (UiRect)shown.Transform;
        var middle = (Vector2)place.TransformPoint(new Vector3(place.Rect.Center.X, place.Rect.Center.Y, 0f));
        InputDriver.MoveMouse(middle);
        StepFrames(2);
        InputDriver.Click(middle);
        StepFrames(2);
    }

    /// <summary>The services for events on the map are unavailable.</summary>
    private sealed class Outage(HttpMessageHandler line) : DelegatingHandler(line)
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            request.RequestUri!.AbsolutePath.Contains(Zorvik.Network.QuorServer.EndPoints.EventEndPoint, StringComparison.OrdinalIgnoreCase)
                ? Task.FromResult(new HttpResponseMessage(System.Net.HttpStatusCode.ServiceUnavailable))
                : base.SendAsync(request, cancel);
    }
}
