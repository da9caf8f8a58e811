using System.Text.Json.Nodes;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.UI;
using Zorvik.Network;
using Zorvik.Servers;
using Zorvik.Tests.Game;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Tutorial;

/// <summary>
/// Plays a new player's first evening, from the lessons to a season. By default, the test runs twice with keys. In "twice", the player presses Enter
/// two times instead of once. In "always", the player keeps pressing Enter after each race. EVENING="keys pad mouse" runs the test with each of these
/// devices instead. EVENING_DUELS=driven makes the player drive all duels, which takes some minutes.
/// </summary>
public sealed class FirstEveningTests : NewcomerTest
{
    private static readonly bool _drivesAll = Environment.GetEnvironmentVariable("EVENING_DUELS") == "driven";

    private readonly DateTime _begin = new(2027, 3, 10, 18, 0, 0, DateTimeKind.Utc);

    public static TheoryData<string> Devices => [.. (Environment.GetEnvironmentVariable("EVENING") ?? "twice always").Split(' ')];

    private static KivoPlayerProfile Player => KivoPlayerProfile.Current!;
    private static WalletProfile Wallet => Player.WalletProfile;
    private static UIMainMenu Menu => Scenes.FindComponent<UIMainMenu>()!;
    private static CustoPanelPreviewer Garage => Scenes.FindComponent<CustoPanelPreviewer>()!;
    private static string Look => CustoPanelPreviewer.GetSelectedVehicleCustomization()!.ToJSONString(ignoreDirty: true).ToString();

    [Theory]
    [MemberData(nameof(Devices))]
    public void NewPlayerCanPlayFromTheLessonsToAGrandPrixSeason(string device)
    {
        SetDate(_begin);
        Begin(device);
        FinishLessons();
        WinDuel();
        float lap = TestCar();
        Research();
        // By then, the research has ended.
        SetDate(Time.GetUtcNow().UtcDateTime.AddMinutes(50));
        Kill();
        Resume();
        FitParts();
        float better = TestCar();
        Assert.True(better < lap, $"{lap} s, with the parts {better} s");
        Qualify();
        Assert.True(CollectMissions() > 0);

        // The cheapest car costs 2400 points.
        WinDuels(static (_, points) => points >= 2400f);
        CollectOnPath();
        CollectMissions();
        BuyCar();
        Paint();
        string look = Look;
        EnterSeason();
        int league = Player.Ranking.LeagueTier;
        WinDuels((cups, _) => cups >= SeriesLeagues.FirstCups[league - 1]);
        Assert.Equal(league - 1, Player.Ranking.LeagueTier);
        CollectOnPath();
        Assert.Equal(look, Look);
        Open(MainMenuPage.Event);
        Hand.Choose("Continue");
        Await(static () => GPEventManager.Instance.SeasonalContentProfiles?.Count > 0, "the player's seasons");
    }

    private void WinDuel()
    {
        int won = Player.Ranking.DuelsWon;
        while (Player.Ranking.DuelsWon == won)
        {
            Open(MainMenuPage.Duel);
            Hand.Choose("Find a rival");
            Duel(courage: 1f);
            ContinueToMenu();
            if (Menu.LeagueInfosPanel!.IsShown)
                CollectOnPath();
        }
    }

    /// <param name="isEnough">Called with the player's cups and points.</param>
    private void WinDuels(Func<int, float, bool> isEnough)
    {
        if (!_drivesAll)
            WinUnwatched(isEnough);
        else
            while (!isEnough(Player.Ranking.CupsPoints, Wallet.ResourcePoints))
                WinDuel();
    }

    /// <summary>Wins duels without driving them. The services store the results while the game is closed.</summary>
    private void WinUnwatched(Func<int, float, bool> isEnough)
    {
        string account = Player.ServerUID;
        Kill();
        ServiceHost host = GameServices.CreateHost(Path.Combine(DataFolder, "servers"), Rules, time: Time);
        using (var database = new BackendDatabase(Path.Combine(DataFolder, "servers", "backend.db")))
        {
            while (true)
            {
                JsonObject player = database.Transact(opened => Players.Read(opened, account));
                if (isEnough((int)player["ranking"]!["cupsPoints"]!, (float)player["wallet"]!["resourcePoints"]!))
                    break;
                var seat = new DuelSeat(2, account, player)
                {
                    Finish = DuelFinish.RaceComplete,
                    Safeness = 0.7f,
                    OwnTimes = { Chrono = 90 },
                    SubstituteTimes = { Chrono = 91 },
                };
                for (int i = 0; i < DuelTimes.SectorCount; i++)
                {
                    seat.OwnTimes.Sectors[i] = 30;
                    seat.SubstituteTimes.Sectors[i] = i < 2 ? 31 : 29;
                }
                host.LocalDuels!.Service.SaveResults([seat], "");
            }
        }
        host.Dispose();
        Resume();
    }

    /// <summary>Drives alone on the road, with steady input. Returns the lap time.</summary>
    private float TestCar()
    {
        Open(MainMenuPage.Custo);
        WalkTo(static () => Garage.DisplayedModelDescUID == Player.Car.ModelDescriptionUID);
        Hand.Choose("Test drive");
        AwaitMode(DunvikGameModes.TimeAttack);
        var drive = (IRaceMode)Manager.CurrentGameMode!;
        Assert.Equal(Player.Car.ModelDescriptionUID, drive.MainRacer!.Actor!.ModelDescription!.UniqueID);
        RacerProgression lap = drive.MainRacer.Progression!;
        Drive(courage: 1f, isSteady: true, () => lap.BestLapTime is > 0f and < 1000f);
        float time = lap.BestLapTime;
        if (!drive.IsFinished)
            Hand.Pause();
        Hand.Choose("Main menu");
        ReturnToMenu();
        ContinueToMenu();
        return time;
    }

    private void Qualify()
    {
        Open(MainMenuPage.Single);
        MultiStateToggleButton kind = Scenes.FindComponent<SinglePlayerMenuPanel>()!._raceTypeToggle;
        while (kind.GetState(kind.ActiveStateIndex)!.CustomData is not SegmentType.Qualifying)
            Hand.ChooseOnce(kind);
        Hand.Choose("Race");
        AwaitMode(DunvikGameModes.Single);
        Drive(courage: 1f);
        Await(static () => Scenes.FindComponent<SingleModeEndRacePanel>() is { _panelParent.ActiveInHierarchy: true }, "the result");
        StepFrames(60);
        Hand.Choose("Main menu");
        ReturnToMenu();
        ContinueToMenu();
    }

    /// <summary>Starts the research of a blueprint that the duels have brought.</summary>
    private void Research()
    {
        ResearchSlotUI place = ResearchManagerUI.Instance._slotUIs.First(static slot => slot.State == ResearchSlotState.Waiting);
        Open(MainMenuPage.Duel);
        Hand.Choose(place._button);
        StepFrames(30);
        Hand.Choose(place._researchPopup._root._defaultSelectable!.GetComponent<Selectable>()!);
        Await(() => place.State == ResearchSlotState.Researching && !GSManager.Instance.IsWaitingFor<GSResearchRequest>(), "the research");
    }

    /// <summary>Opens the researched parts and fits as many as possible.</summary>
    private void FitParts()
    {
        Hand.Choose(ResearchManagerUI.Instance._slotUIs.First(static slot => slot.State == ResearchSlotState.Finished)._button);
        Await(static () => KivoRewardFeedbackManager.Instance.IsShowing, "the parts");
        Hand.SkipReveal();
        StepFrames(60);
        ContinueToMenu();
        int index = KivoPlayerStats.PI;
        int fitted = 0;
        Open(MainMenuPage.RnD);
        RnDMenu page = Menu.RndPanel!;
        Hand.ChooseOnce("All parts");
        StepFrames(30);
        PerformancePartSocketUI[] places =
        [
            .. page.Deck.Sockets.Where(static place => place.PartUI is null && place._selectable!.IsInteractable()),
        ];
        foreach (PerformancePartSocketUI place in places)
        {
            if (page.InventoryPanel.Sockets.FirstOrDefault(static each => each.PartUI is { IsDraggable: true })?.PartUI is not { } card)
                break;
            if (Hand.IsPointer)
                Hand.Drag(card, place);
            else
            {
                Hand.ChooseOnce(card.GetComponent<Selectable>()!);
                Hand.ChooseOnce(place._selectable!);
            }
            Assert.Same(card, place.PartUI);
            fitted++;
            // The services store the change before the next card can be moved.
            Await(() => page.IsDragAuthorized, "the next card");
            StepFrames(30);
        }
        Hand.GoBack();
        StepFrames(60);
        Assert.True(fitted > 1 && KivoPlayerStats.PI > index, $"{fitted} parts: {index}, then {KivoPlayerStats.PI}");
    }

    /// <summary>Collects the rewards of finished missions. Returns their number.</summary>
    private int CollectMissions()
    {
        Open(MainMenuPage.Challenges);
        StepFrames(60);
        int collected = 0;
        MissionItemUI[] cards = [.. Scenes.FindComponent<MissionsMenuPanel>()!._missionItems.OfType<MissionItemUI>().Take(4)];
        while (Array.Find(cards, IsRewardReady) is { } done)
        {
            int mission = done.Mission!.UniqueID;
            Hand.Choose(done._collectRewardsButton);
            // The card then shows another mission, or the same one from its start.
            Await(() => done.Mission?.UniqueID != mission || !done.Mission.IsFinished(), "the reward");
            StepFrames(90);
            ContinueToMenu();
            StepFrames(60);
            collected++;
        }
        return collected;

        static bool IsRewardReady(MissionItemUI card) => card.Mission?.IsFinished() == true && card._collectRewardsButton.IsInteractable();
    }

    /// <summary>Collects the rewards on the league path. The path opens by itself when the player has reached a new league.</summary>
    private void CollectOnPath()
    {
        LeagueInfosWidget leagues = Menu.LeagueInfosPanel!;
        Assert.True(leagues.IsShown || _drivesAll);
        if (!leagues.IsShown)
            Hand.Choose("Leagues");
        StepFrames(150);
        while (leagues._leaguePath.StepRewardMarkers.FirstOrDefault(static marker => marker.Reached && !marker.Consumed) is { } marker)
        {
            Hand.Scroll(leagues._leaguePath._scrollView, marker._rewardButtonBis!);
            Hand.Choose(marker._rewardButtonBis!);
            Await(() => marker.Consumed && Player.Ranking.LeagueProgressionRewardsConsumed.Contains(marker.RewardIndex), "the services");
            StepFrames(60);
            if (KivoRewardFeedbackManager.Instance.IsShowing)
                Hand.SkipReveal();
            StepFrames(60);
            // Closes the window that appears if the reward has led to a new level.
            ContinueToMenu();
        }
        Assert.NotEmpty(Player.Ranking.LeagueProgressionRewardsConsumed);
        Hand.GoBack();
        StepFrames(60);
        ContinueToMenu();
    }

    /// <summary>Buys the cheapest car.</summary>
    private void BuyCar()
    {
        Open(MainMenuPage.Custo);
        while (!Garage._buyButton!.ActiveSelf || !Garage._buyButtonText!.Label!.Text.Contains("2400", StringComparison.Ordinal))
            Hand.ChooseOnce(Garage._leftArrowButton);
        int car = Garage.DisplayedModelDescUID;
        float money = Wallet.ResourcePoints;
        Hand.Choose(Garage._buyButton.GetComponent<Selectable>()!);
        Await(() => Wallet.ResourcePoints < money, "the services' answer");
        // A doubled press may show the next car, but must not buy it.
        StepFrames(60);
        Assert.Equal(money - 2400f, Wallet.ResourcePoints);
        while (Garage.DisplayedModelDescUID != car)
            Hand.ChooseOnce(Garage._leftArrowButton);
        Await(static () => Garage._selectButton.ActiveSelf, "the car");
        StepFrames(60);
        Hand.Choose(Garage._selectButton.GetComponent<Selectable>()!);
        Await(() => Player.Car.ModelDescriptionUID == car, "the services' answer");
    }

    /// <summary>Paints the academy's car, the only one whose livery players can change.</summary>
    private void Paint()
    {
        Open(MainMenuPage.Custo);
        WalkTo(static () => Garage._customizeButton!.ActiveSelf);
        Hand.Choose(Garage._customizeButton!.GetComponent<Selectable>()!);
        StepFrames(90);
        var livery = (MainLiveryCustoPanel)Garage._subPanels[0];
        string before = Look;
        Hand.Choose(
            livery
                .TextureList.DisplayedItems.First(item => item.IsSelectable && item != livery.TextureList.SelectedItem)
                .GetComponentInChildren<Selectable>()!
        );
        StepFrames(30);
        Hand.GoBack();
        StepFrames(60);
        Assert.NotEqual(before, Look);
        Await(static () => !CustoPanelPreviewer.GetCustomizationProfile()!.IsDirty(), "the services' answer");
    }

    /// <summary>Browses the cars until the condition holds. With keys or a gamepad, a car is displayed as soon as it's selected.</summary>
    private void WalkTo(Func<bool> isShown)
    {
        if (!Hand.IsPointer)
            Hand.Step(MoveDirection.Left);
        for (int i = 0; i < 30 && !isShown(); i++)
        {
            if (Hand.IsPointer)
                Hand.Choose(Garage._leftArrowButton);
            else
                Hand.Step(MoveDirection.Left);
        }
        Assert.True(isShown());
    }

    private void EnterSeason()
    {
        Open(MainMenuPage.Event);
        GPEventMainMenuPanel page = Menu.GPEventPanel!;
        Hand.Choose(
            page.GetComponentsInChildren<GPEventUISeasonOverviewItem>()
                .First(static tile => tile.ActionButton.SceneObject.ActiveInHierarchy && tile.ActionButton.IsInteractable())
                .ActionButton
        );
        Await(() => page.PeekSubPanel() is GPEventUISeasonSubPanel, "the season");
        StepFrames(30);
        Hand.Choose(
            ((GPEventUISeasonSubPanel)page.PeekSubPanel())
                .Calendar.Items.First(static card => card.ActionButton.SceneObject.ActiveInHierarchy)
                .ActionButton
        );
        StepFrames(30);
        if (GPEventJoinPopup.Instance._popup.IsOpen)
            Hand.Choose(GPEventJoinPopup.Instance._confirmText.GetComponentInParent<Selectable>()!);
        Await(() => page.PeekSubPanel() is GPEventUISeriesSubPanel, "the grand prix");
        StepFrames(30);
        while (page.PeekSubPanel() is not GPEventUISeasonOverviewSubPanel)
            Hand.GoBack();
    }

    private void Open(MainMenuPage page)
    {
        StepFrames(60);
        MainMenuNavigatorButton button = MainMenuNavigator.Instance.GetButton(page);
        if (MainMenuNavigator.Instance.FocusedButton?.Page != page)
            Hand.Choose(button.Button!);
        StepFrames(60);
        // The first press shows a page, the second moves into it.
        if (!Hand.IsPointer && OneDevice.Selected == button.Button)
            Hand.Press();
        StepFrames(30);
    }
}
