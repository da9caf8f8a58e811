using Database;
using MessageBoard;
using SDL;
using Transitions;
using Vehicle;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Missions;
using Zorvik.Kivo.Multiplayer;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.DuelInternals;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.Social;
using Zorvik.Kivo.Tools;
using Zorvik.Network;
using Zorvik.Tests.Duels;
using Zorvik.TrackNetwork;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Tests races of duels through the services, against an AI rival or a simulated second player.</summary>
public sealed class DuelRaceTests : ShippedGameTest
{
    [Fact]
    public void RewardsOfAFinishedDuelAreShownAndKeptAfterARestart()
    {
        // The player is in a higher league, because new players see no progress bars.
        DuelRaceMode duel = FindDuel(league: 5, laps: 2);
        var player = (KivoPlayerProfile)Manager.PlayerProfile!;
        int cups = player.Ranking.CupsPoints;
        Assert.Equal(2, duel.RacersCount);
        Assert.True(duel.IsAiRival() && duel.RivalRacer!.Pilot!.IsRival);
        AwaitCountdown(duel);
        DriveToTheFinish(duel);
        Await(() => duel.DuelRewards is { AreMainRewardsReceived: true, AreAllRewardsReceived: true }, "the results");
        DuelRewardsHolder rewards = duel.DuelRewards!;
        Assert.True(rewards.IsPlayerWinner != rewards.IsOpponentWinner);
        Assert.Equal(cups + rewards.DeltaCupsPoints, player.Ranking.CupsPoints);
        AssertSectorTimes(duel, rewards);

        DuelEndRacePanel shown = AwaitResults(duel);
        // These were the player's first laps on this circuit, so the best one is a personal best.
        Assert.True(shown._recapPanel._newPersonalBestText.Enabled);
        Assert.Equal($"{Math.Abs(rewards.DeltaCupsPoints)}", shown._rewardPanel._cupsPointsValueText.Text.Trim(' ', '+', '-'));
        Await(() => shown._progressionRewards._xpProgression._amountText!.Text == $"{player.WalletProfile.XP}", "the bars");
        Assert.Equal($"{player.Ranking.CupsPoints}", shown._progressionRewards._leagueProgression._amountText!.Text);
        (int, float, float, float) credited = Read(player);
        LeaveThroughResults(duel);
        // What the services have credited is still there after a restart.
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(credited, Read((KivoPlayerProfile)Manager.PlayerProfile!));

        static (int, float, float, float) Read(KivoPlayerProfile player) =>
            (
                player.Ranking.CupsPoints,
                player.WalletProfile.XP,
                player.WalletProfile.GetCurrency(Consumable.KivoTicket),
                player.WalletProfile.GetCurrency(Consumable.ResourcePoint)
            );
    }

    /// <summary>Waits for the start, and checks that the display counts down to it.</summary>
    private static void AwaitCountdown(DuelRaceMode duel)
    {
        bool isCounted = false;
        Await(
            () =>
            {
                RaceCountdownWidget? countdown = Scenes.FindComponent<RaceCountdownWidget>();
                isCounted |= countdown?._digitSequence.Exists(static digit => digit.SceneObject.ActiveInHierarchy) == true;
                return duel.IsRaceStarted;
            },
            "the start"
        );
        Assert.True(isCounted);
        // The lights must go out 6 s after the start time, when the services begin to count the duel as a race.
        Assert.InRange((ZorvikTime.UtcNow - duel.GetStartRaceTime()).TotalSeconds, 5.9, 6.5);
        Assert.Equal(duel.RivalRacer!.Pilot!.ShortName, Assert.Single(Scenes.FindComponents<KivoNicknameAR>())._nickname!.Text);
    }

    private static void DriveToTheFinish(DuelRaceMode duel)
    {
        var car = (CarDynamics)duel.MainRacer!.Actor!.Dynamics;
        Assert.False(car.IsOnRoadSide || duel.RivalRacer!.Actor!.Dynamics.IsOnRoadSide);
        var driver = new LineDriver(car);
        car.Inputs = driver;
        for (int i = 0; i < 60 * 300 && !duel.IsFinished; i++)
        {
            driver.UpdateInputs();
            StepFrames(1);
        }
        Assert.True(duel.IsFinished);
    }

    /// <summary>Checks that the sector panel shows the values that the services have stored.</summary>
    private static void AssertSectorTimes(DuelRaceMode duel, DuelRewardsHolder rewards)
    {
        Assert.All([.. rewards.PlayerSectorTicks, .. rewards.OpponentSectorTicks], static ticks => Assert.True(ticks > 0));
        List<UIKivoSectorPanelItem> sectors = ((UIKivoHUD)duel.MainRacer!.View!.RaceHud!.SpecializedHud!).SectorPanel._sectors;
        for (int i = 0; i < sectors.Count; i++)
            Assert.True(rewards.GetPlayerSectorChrono(i, out float own) && own == sectors[i].PlayerChrono);
    }

    [Fact]
    public void GivingUpInThePauseMenuLosesTheDuel()
    {
        DuelRaceMode duel = FindDuel();
        Await(() => duel.IsRaceStarted, "the start");
        Manager.PauseGame();
        Await(() => Manager.CurrentGameLoopState == GameLoopState.Paused, "the pause");
        // Giving up needs a confirmation.
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        Assert.False(Scenes.FindComponent<UIPauseMenu>()!._raceContinuesText!.ActiveSelf);
        Scenes.FindComponent<UIPauseMenu>()!._buttonGiveUp!.Clicked.Invoke();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        Assert.False(duel.IsFinished);
        Scenes.FindComponent<UIMessageBoard>()!.DialogButtons[1].Button.Clicked.Invoke();
        Await(() => duel.DuelRewards is { AreMainRewardsReceived: true }, "the results");
        Assert.False(duel.DuelRewards!.IsPlayerWinner);
        Assert.All(duel.DuelRewards.PlayerSectorTicks, static ticks => Assert.Equal(-1, ticks));
        AwaitResults(duel);
        SearchAgainByKeys();
    }

    /// <summary>Until the race starts the car drives automatically, and its collisions cost the player nothing.</summary>
    [Fact]
    public void SafetyPenaltiesCountOnlyWhileThePlayerDrives()
    {
        BeginDuel(KivoConstants.TUTORIAL_LEAGUE, laps: 1, "Karsholm");
        AwaitMode(DunvikGameModes.Duel);
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Dynamics car = duel.MainRacer!.Actor!.Dynamics;
        SafetyRating rating = duel.MainRacer.GetBehaviourAnalyzer<SafetyRating>()!;
        Await(() => duel.Sequencer?.CurrentSequence is IIntroSequence, "the intro");
        HitWall();
        Await(
            () =>
            {
                if (!duel.IsRaceStarted)
                    Hit(new CollisionEventArgs(car) { OpponentDynamics = duel.RivalRacer!.Actor!.Dynamics });
                return duel.IsRaceStarted && !car.IsAutomatic;
            },
            "the start"
        );
        // Leaving the road costs nothing if the rival has pushed the player off it.
        rating.ForceShortcutPenalty(gainTime: 1f, durationNotDetectShortCut: 0f);
        Assert.Equal(0f, rating.TotalRacePenalty);
        HitWall();
        Assert.Equal(2f, rating.TotalRacePenalty);

        void HitWall() => Hit(new CollisionEventArgs(car) { WallMaterialData = new TrackMaterialData() });

        void Hit(CollisionEventArgs collision)
        {
            collision.CollisionType = CollisionType.Impact;
            collision.NormalVelocityInKmph = 60f;
            car.TryRaiseFxEvent(collision, true);
        }
    }

    /// <summary>A faster rival who starts behind the player is more than 10 m ahead after 30 s.</summary>
    /// <param name="courage">The player's speed as a fraction of the possible speed.</param>
    [Theory]
    [InlineData("PortLanterne", 0, 700, 1f)]
    [InlineData("Karsholm", 3, 510, 1f)]
    [InlineData("Karsholm", 8, 270, 0.9f)]
    public void FasterAiRivalOvertakesThePlayer(string circuit, int league, int strength, float courage)
    {
        BeginDuel(league, laps: 1, circuit);
        AwaitMode(DunvikGameModes.Duel);
        var duel = (DuelRaceMode)Manager.CurrentGameMode!;
        Await(() => duel.IsRaceStarted, "the start");
        Actor own = duel.MainRacer!.Actor!;
        Actor rival = duel.RivalRacer!.Actor!;
        own.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(125));
        rival.Dynamics.DynamicSettings = RnDHelpers.GenerateDynamicSettings(new RuntimePerformanceStats(strength));
        Assert.True(rival.RacingLineDistance < own.RacingLineDistance);
        var driver = new LineDriver((CarDynamics)own.Dynamics) { SpeedShare = courage };
        own.Dynamics.Inputs = driver;
        for (int i = 0; i < 60 * 30; i++)
        {
            driver.UpdateInputs();
            StepFrames(1);
        }
        Assert.True(
            rival.RacingLineDistance > own.RacingLineDistance + 10f,
            $"The rival is {own.RacingLineDistance - rival.RacingLineDistance} m behind"
        );
    }

    /// <summary>
    /// Except in the tutorial, a duel continues while the pause menu is open. Braking and steering must not select anything in the menu.
    /// </summary>
    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    [InlineData("finger")]
    public void DuelContinuesWhileThePauseMenuIsOpen(string device)
    {
        DuelRaceMode duel = FindDuel(league: 5);
        OneDevice hand = new(device);
        hand.PlugIn();
        Await(() => duel.IsRaceStarted, "the start");
        StepFrames(60);
        RaceModeCameraType before = duel.MainRacer!.View!.CameraType;
        TouchController controls = duel.MainRacer.TouchController!;
        hand.Pause();
        UIPauseMenu menu = Scenes.FindComponent<UIPauseMenu>()!;
        Assert.True(menu.IsEnabled() && menu._raceContinuesText!.ActiveSelf);
        DriveThroughBend();
        menu.ConfirmGiveUp();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(30);
        DriveThroughBend();
        if (!hand.IsPointer)
        {
            // A press shortly after steering is ignored, because steering may have selected the wrong answer.
            hand.Step(MoveDirection.Right);
            StepFrames(25);
            hand.Press();
            Assert.False(duel.IsFinished);
            hand.Step(MoveDirection.Left);
        }
        if (hand.IsPointer)
            hand.Choose("Cancel");
        else
            hand.Press();
        Assert.False(duel.IsFinished);
        Assert.True(menu.IsEnabled());
        Assert.False(ConfirmDialogManager.Instance.HaveCurrentMessage);
        if (hand.IsPointer)
            hand.Choose("Resume");
        else
            hand.GoBack();
        StepFrames(60);
        // The back button doesn't change the view, either.
        Assert.False(Manager.IsPaused());
        Assert.Equal(before, duel.MainRacer.View.CameraType);
        Assert.True(duel.MainRacer.CameraController!.IsFree);

        void DriveThroughBend()
        {
            Selectable? selected = OneDevice.Selected;
            hand.BrakeAndSteerRight(true);
            StepFrames(60);
            Assert.Equal(0f, controls.EnginePedalPosition);
            Assert.True(
                controls is { BrakingControlPedalPosition: > 0.9f, SteeringControlPosition: > 0.2f },
                $"{controls.BrakingControlPedalPosition} {controls.SteeringControlPosition}"
            );
            hand.BrakeAndSteerRight(false);
            StepFrames(60);
            Assert.Equal((0f, 0f), (controls.BrakingControlPedalPosition, controls.SteeringControlPosition));
            Assert.True(hand.IsPointer || ReferenceEquals(selected, OneDevice.Selected));
        }
    }

    /// <summary>The player can give up while holding the throttle key, which also means "up" in menus.</summary>
    [Fact]
    public void PlayerCanGiveUpWhileHoldingTheThrottleKey()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        OneDevice hand = new("keys");
        Await(() => duel.IsRaceStarted, "the start");
        InputDriver.Press(Key.UpArrow);
        InputDriver.Press(Key.RightArrow);
        StepFrames(60);
        hand.Pause();
        Scenes.FindComponent<UIPauseMenu>()!.ConfirmGiveUp();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(30);
        InputDriver.Release(Key.RightArrow);
        StepFrames(30);
        hand.Step(MoveDirection.Right);
        StepFrames(60);
        hand.Press();
        Await(() => duel.IsFinished, "the end");
    }

    /// <summary>Except in the tutorial, a duel doesn't put a stuck car back on the track automatically.</summary>
    [Fact]
    public void StuckPlayerSeesWhichKeyPutsTheCarBack()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        Await(() => duel.IsRaceStarted, "the start");
        Dynamics car = duel.MainRacer!.Actor!.Dynamics;
        // The rival would otherwise hit and break the car, which stands across the road.
        DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = false;
        car.BackOnTrack(new LiteMotion { Position = car.Position, Rotation = car.Rotation * Quaternion.Euler(0f, 90f, 0f) });
        InputDriver.Press(Key.UpArrow);
        HUDMessageItem? message = null;
        Await(
            () =>
                (message = Scenes.FindComponents<HUDMessageItem>().FirstOrDefault(static item => item.MessageType == HUDMessageType.Stuck))
                != null,
            "the message"
        );
        Assert.Equal("Stuck? Press R", message!._message.Text);
        Assert.True(car.BackOnTrackContext.IsPushing);
        InputDriver.Press(Key.R);
        Await(() => car.LongitudinalVelocity > 20f, "the car to go on");
        Await(() => message == null, "the end of the message");
    }

    /// <summary>
    /// While the game asks whether to give up a duel, small movements of the stick only steer the car. The directional pad selects an answer, even if
    /// a worn stick never quite centres.
    /// </summary>
    [Fact]
    public void SmallStickMovementsDoNotSelectAGiveUpAnswer()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        OneDevice hand = new("pad");
        hand.PlugIn();
        Await(() => duel.IsRaceStarted, "the start");
        hand.Pause();
        Scenes.FindComponent<UIPauseMenu>()!.ConfirmGiveUp();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(30);
        Selectable stay = OneDevice.Selected!;
        Push(0.4f);
        Push(0.2f);
        Assert.Same(stay, OneDevice.Selected);
        // The directional pad doesn't steer. Each press selects once, however long the button is held.
        (SDL_GamepadButton Way, int Frames)[] presses =
        [
            (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT, 20),
            (SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT, 4),
        ];
        foreach ((SDL_GamepadButton way, int frames) in presses)
        {
            Selectable before = OneDevice.Selected!;
            InputDriver.Press(1, way);
            StepFrames(frames);
            InputDriver.Release(1, way);
            StepFrames(8);
            Assert.NotSame(before, OneDevice.Selected);
        }
        Assert.Same(stay, OneDevice.Selected);

        static void Push(float way)
        {
            InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, way);
            StepFrames(8);
        }
    }

    /// <summary>The window's close button was clicked by mistake, at full speed.</summary>
    [Fact]
    public void DuelResumesIfThePlayerCancelsClosingTheWindow()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        Await(() => duel.IsRaceStarted, "the start");
        InputDriver.Press(Key.W);
        CloseWindow();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(30);
        new OneDevice("keys").GoBack();
        StepFrames(60);
        Assert.Equal((false, false), (GameLoop.IsQuitting, Manager.IsPaused()));
    }

    /// <summary>Giving up on the grid returns the player to the menu immediately and costs nothing.</summary>
    [Fact]
    public void GivingUpADuelOnTheGridCostsNoCups()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        Await(() => duel.Sequencer?.CurrentSequence is IIntroSequence, "the countdown");
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300);
        Manager.PauseGame();
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        Scenes.FindComponent<UIPauseMenu>()!.ConfirmGiveUp();
        AwaitMode(DunvikGameModes.MainMenu);
        // The player has still lost nothing after a restart.
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal(300, KivoPlayerProfile.Current!.Ranking.CupsPoints);
        Assert.Equal(0, KivoPlayerProfile.Current.Ranking.MatchsCount);
    }

    /// <summary>The race also starts while the pause menu is open. From then on, giving up needs a confirmation.</summary>
    [Fact]
    public void DuelStartsWhileThePauseMenuIsOpen()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        Await(() => duel.Sequencer?.CurrentSequence is IIntroSequence { CurrentCountDownValue: < 2.9f }, "the countdown");
        Manager.PauseGame();
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        Await(() => ZorvikTime.UtcNow > duel.GetStartRaceTime().AddSeconds(6.5), "the race");
        InputDriver.Press(Key.W);
        StepFrames(60);
        Assert.Equal(1f, duel.MainRacer!.TouchController!.EnginePedalPosition);
        Scenes.FindComponent<UIPauseMenu>()!.ConfirmGiveUp();
        Assert.True(duel.IsRaceStarted);
        Assert.Equal("GIVE_UP_DUEL", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
        ConfirmDialogManager.Instance.DiscardDialog(ConfirmDialogManager.Instance.TopMessage!);
        StepFrames(60);
        Scenes.FindComponent<UIPauseMenu>()!.Resume();
        StepFrames(10);
        Assert.DoesNotContain(Scenes.FindComponent<RaceCountdownWidget>()!._digitSequence, static digit =>
            digit.SceneObject.ActiveInHierarchy
        );
    }

    /// <summary>Players who are far behind get help. The help ends when they catch up, even while the menu is open.</summary>
    [Fact]
    public void CatchUpHelpEndsOnceThePlayerCatchesUpEvenInThePauseMenu()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        var own = (CarDynamics)duel.MainRacer!.Actor!.Dynamics;
        Dynamics rival = duel.RivalRacer!.Actor!.Dynamics;
        Await(() => own.Engine.ExtraTorqueScale > 0f, "the help");
        Manager.PauseGame();
        own.Teleport(new LiteMotion { Position = rival.Position + rival.ForwardVector * 20f, Rotation = rival.Rotation });
        StepFrames(30);
        Assert.Equal(0f, own.Engine.ExtraTorqueScale);
    }

    /// <summary>Killing the game counts as one lost duel. After the restart, a message shows the lost cups.</summary>
    [Fact]
    public void KillingTheGameCountsAsOneLostDuel()
    {
        DuelRaceMode duel = FindDuel();
        // Players who disconnect less than 8 s after the start time count as having left before the race, because the lights may go out late.
        Await(() => duel.IsRaceStarted && ZorvikTime.UtcNow > duel.GetStartRaceTime().AddSeconds(8.5), "the race");
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300);
        for (int start = 0; start < 2; start++)
        {
            Kill();
            Launch(termsAreAccepted: true);
            string message = "";
            if (start == 0)
            {
                Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the board that says so");
                message = Scenes.FindComponent<UIMessageBoard>()!._locTextBody!.Label!.Text;
                InputDriver.Tap(Key.Return);
            }
            AwaitMode(DunvikGameModes.MainMenu);
            KivoPlayerRanking ranking = ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking;
            Assert.InRange(ranking.CupsPoints, 250, 299);
            Assert.Equal((1, -1), (ranking.MatchsCount, ranking.WinLoseStreak));
            if (start == 0)
                Assert.EndsWith($": {300 - ranking.CupsPoints}.", message);
        }
    }

    [Fact]
    public void DuelEndsByTimeoutWhileTheGiveUpQuestionIsOpen()
    {
        DuelRaceMode duel = FindDuel();
        // In a tutorial race the countdown follows the time scale of the game.
        GSRTManager.Instance.RTSessionInfo!.OnBoardingRaceIndex = 0;
        WatchCinematic(duel);
        Await(() => duel.Sequencer!.CurrentSequence is IIntroSequence { IsCountDownStarted: true }, "the countdown");
        var countdown = (IIntroSequence)duel.Sequencer!.CurrentSequence!;
        float left = countdown.CurrentCountDownValue;
        Clock.TimeScale = 0.25f;
        StepFrames(60);
        Assert.Equal(left - 0.25f, countdown.CurrentCountDownValue, 0.02f);
        Clock.TimeScale = 1f;
        Await(() => duel.IsRaceStarted, "the start");
        AssertRetiredRivalHasNoTime(duel);
        // The duel ends while the game still asks whether to give up.
        Manager.PauseGame();
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        Scenes.FindComponent<UIPauseMenu>()!.ConfirmGiveUp();
        CloseWindow();
        Assert.Equal("QUIT_RACE", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        duel.DuelRewards!.MainQuestRewardsReceived(-10, 0, PartRarity.None, FinishState.Timeout, 0, 0);
        duel.DuelRewards.SideQuestRewardsReceived(0, 0, 0);
        Await(() => duel.IsFinished, "the end");
        Assert.Equal(FinishState.Timeout, duel.FinishState);
        Await(static () => !ConfirmDialogManager.Instance.HaveCurrentMessage, "the end of the question");
        LeaveThroughResults(duel);
    }

    [Fact]
    public void BrokenCarEndsTheDuelOnceAndTheRivalFinishes()
    {
        DuelRaceMode duel = FindDuel(laps: 2);
        string finish = "";
        Log.Written += Listen;
        Await(() => duel.IsRaceStarted, "the start");
        int ends = 0;
        duel.RaceFinishedEvent += _ => ends++;
        Dynamics car = duel.MainRacer!.Actor!.Dynamics;
        car.TryRaiseEvent(EventType.BrokenWheel, isEventRaisedOnMainThread: true);
        Assert.Equal(1, ends);
        // The car slides over the line.
        ((DuelRunSequence)duel.Sequencer!.CurrentSequence!).LapEvent(
            new RacerProgression.LapData(duel.MainRacer, 2, 80f, 160f, isBestLap: false, 0, isEnd: true)
        );
        // Only the player's own car is a wreck.
        Assert.True(duel.MainRacer.GetBehaviourAnalyzer<SafetyRating>()!.TotalRacePenalty > 1e9f);
        Assert.False(duel.RivalRacer!.GetBehaviourAnalyzer<SafetyRating>()!.TotalRacePenalty > 1e9f);
        float[] history = duel.MainRacer.GetBehaviourAnalyzer<SafetyRating>()!.SafenessValues;
        Await(() => duel.IsFinished, "the end");
        Assert.Equal((1, FinishState.CarBroken), (ends, duel.FinishState));
        Assert.Equal(history, duel.MainRacer.GetBehaviourAnalyzer<SafetyRating>()!.SafenessValues);
        float lap = car.RacingLineAnalyzer!.RaceLapLength;
        // Leaving doesn't wait for the rival.
        duel.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        Log.Written -= Listen;
        Assert.InRange(
            float.Parse(finish, System.Globalization.CultureInfo.InvariantCulture),
            2f * 0.9f * lap / 70f,
            2f * 1.1f * lap / 70f
        );

        void Listen(string message, string stackTrace, LogLevel level)
        {
            const string prefix = "Sending fake AI finish time : ";
            if (message.Contains(prefix))
                finish = message[(message.IndexOf(prefix, StringComparison.Ordinal) + prefix.Length)..].Split(' ')[0];
        }
    }

    /// <summary>The car loses a wheel while the menu is open. The results then open, and the player can leave them.</summary>
    [Fact]
    public void DuelResultsOpenIfTheCarBreaksWhileThePauseMenuIsOpen()
    {
        DuelRaceMode duel = FindDuel(league: 5);
        OneDevice hand = new("keys");
        Await(() => duel.IsRaceStarted, "the start");
        hand.Pause();
        Assert.True(Manager.IsPaused());
        duel.MainRacer!.Actor!.Dynamics.TryRaiseEvent(EventType.BrokenWheel, isEventRaisedOnMainThread: true);
        Await(() => duel.IsFinished, "the end");
        LeaveThroughResults(duel);
    }

    /// <summary>
    /// Players who drop out of a duel find the result in the menu. Disconnected players first wait until the services have decided the duel.
    /// </summary>
    /// <param name="frames">For how many frames the player reads the first message. After 300 frames, the result has already arrived.</param>
    [Theory]
    [InlineData(true, 20)]
    [InlineData(false, 20)]
    [InlineData(false, 300)]
    public void PlayerWhoDropsOutOfADuelSeesTheResultInTheMenu(bool isSentAway, int frames)
    {
        DuelRaceMode duel = FindDuel();
        Await(() => duel.IsRaceStarted, "the start");
        // A connection that is lost in the first 2 s may count as lost before the race.
        StepFrames(150);
        int cupsBefore = KivoPlayerProfile.Current!.Ranking.CupsPoints;
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300);
        GSRTManager session = GSRTManager.Instance;
        if (isSentAway)
            session.SendRaceQuitToServer(session.RTSessionInfo!.PeerId);
        else
            session.Disconnect("the line broke", triggerError: true);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the board that says why");
        Assert.Equal(isSentAway, session.SecondsToDecision == 0f);
        Assert.EndsWith($" {cupsBefore} cups.", Scenes.FindComponent<UIMessageBoard>()!._locTextBody!.Label!.Text);
        StepFrames(frames);
        InputDriver.Tap(Key.Return);
        if (!isSentAway)
        {
            Await(
                static () =>
                    ConfirmDialogManager.Instance.TopMessage?.DialogUID == "DUEL_LEFT"
                    && Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true },
                "what it has cost"
            );
            Assert.EndsWith(
                $" {300 - KivoPlayerProfile.Current!.Ranking.CupsPoints}.",
                Scenes.FindComponent<UIMessageBoard>()!._locTextBody!.Label!.Text
            );
            StepFrames(20);
            InputDriver.Tap(Key.Return);
        }
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.InRange(KivoPlayerProfile.Current!.Ranking.CupsPoints, 250, 299);
        ClearErrors();
    }

    /// <summary>While the result is on its way, the back key leaves the duel, but the Enter key doesn't.</summary>
    [Fact]
    public void PlayerWaitingForTheResultLeavesWithBackButNotWithEnter()
    {
        DuelRaceMode duel = FindDuel();
        Await(() => duel.IsRaceStarted, "the start");
        IRaceModeSequence finish = duel.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        duel.Sequencer!.PushSequence(finish);
        Await(() => ((DuelEndRacePanel)((KivoRaceModeUI)duel.RaceModeUI!).EndRacePanel)._exitButton.ActiveInHierarchy, "the exit button");
        StepFrames(90);
        OneDevice.Tap(Key.Return);
        StepFrames(60);
        Assert.Same(duel, Manager.CurrentGameMode);
        OneDevice.Tap(Key.Escape);
        AwaitMode(DunvikGameModes.MainMenu);
    }

    [Fact]
    public void PlayerReturnsToTheMenuIfTheServicesStopDuringADuel()
    {
        DuelRaceMode duel = FindDuel();
        Await(() => duel.IsRaceStarted, "the start");
        (int cups, float experience) = ReadCredit();
        StopServices();
        IRaceModeSequence finish = duel.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        duel.Sequencer!.PushSequence(finish);
        Await(() => ((DuelEndRacePanel)((KivoRaceModeUI)duel.RaceModeUI!).EndRacePanel)._exitButton.ActiveInHierarchy, "the exit button");
        Await(() => Scenes.FindComponent<Zorvik.UI.UIMessageBoard>() is not null, "the board that says why");
        InputDriver.Tap(Key.Return);
        StepFrames(60);
        StartServices();
        IsNetworkCut = false;
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Equal((cups, experience), ReadCredit());
        ClearErrors();

        (int, float) ReadCredit() =>
            Manager.PlayerProfile is KivoPlayerProfile player ? (player.Ranking.CupsPoints, player.WalletProfile.XP) : default;
    }

    /// <summary>The player has finished a duel in 263 seconds, and leaves while the rival is still driving.</summary>
    /// <param name="seconds">Race time at which the player leaves. After 263 seconds, the rival's time may already be on its way.</param>
    /// <param name="quits">Whether the player closes the game instead of returning to the menu.</param>
    [Theory]
    [InlineData(270f, false, 1)]
    [InlineData(270f, true, 1)]
    [InlineData(263f, false, 0)]
    public void MissionsCountAVictoryEvenIfThePlayerLeavesBeforeTheRivalFinishes(float seconds, bool quits, int counted)
    {
        (DuelRaceMode duel, SecondPlayer ada) = MeetInDuel();
        // The simulated rival sends no car data, which would count as a lost connection.
        DatabaseManager
            .Instance.GetCatalog<GameSettings.GameSettingsCatalog>()!
            .Description!.DynamicsMultiplayerSettings._maxTimeMotionExtrapolationFailureBeforeError = float.MaxValue;
        KivoWinDuelMission[] missions =
        [
            new(),
            new KivoWinConsecutiveDuelMission(),
            new KivoWinDuelWithTimeOffsetMission { _minTimeOffset = 3f },
        ];
        foreach (KivoWinDuelMission mission in missions)
        {
            mission._raceCount = 5;
            mission.Activate();
            mission.OnGameModeStarted(duel);
        }
        Await(ada, () => duel.IsRaceStarted, "the start");
        GSRTManager session = GSRTManager.Instance;
        session.SendRaceFinishedToServer(session.RTSessionInfo!.PeerId, 263 * TimeSpan.TicksPerSecond, 1f, 1f, 1f);
        Await(ada, () => duel.DuelRewards is { PlayerChronoTicks: > 0 }, "the player's time");
        duel.MainRacer!.Progression!.SetRaceZeroTime(duel.MainRacer.Actor!.Dynamics.Time - seconds);
        Assert.All(missions, static mission => Assert.Equal(0, mission.TypedData!.FinishedRaces));
        if (quits)
            Launch();
        else
            duel.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        if (!quits)
        {
            ada.Finish(ada.PeerId, 267 * TimeSpan.TicksPerSecond);
            Await(static () => KivoPlayerProfile.Current!.Ranking.DuelsWon == 1, "the official result");
        }
        Assert.All(missions, mission => Assert.Equal(counted, mission.TypedData!.FinishedRaces));
    }

    /// <summary>The player's game receives nothing more about the rival's car. The rival's real time still decides the duel.</summary>
    /// <param name="leavesEarly">Whether the player leaves before the rival finishes.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TimesDecideTheDuelIfTheRivalsConnectionIsLost(bool leavesEarly)
    {
        (DuelRaceMode duel, SecondPlayer ada) = MeetInDuel();
        RollBesideLateNews(duel, ada);
        AwaitLostConnection(duel, ada);
        GSRTManager session = GSRTManager.Instance;
        int own = session.RTSessionInfo!.PeerId;
        long second = TimeSpan.TicksPerSecond;
        session.SendRaceAbandonedToServer(ada.PeerId);
        session.SendRaceFinishedToServer(ada.PeerId, 200 * second, 0f, 0f, 0f);
        session.SendRaceFinishedToServer(own, 263 * second, 1f, 1f, 1f);
        Run(ada, 60);
        if (leavesEarly)
        {
            duel.OnQuit();
            AwaitMode(DunvikGameModes.MainMenu);
            int cups = KivoPlayerProfile.Current!.Ranking.CupsPoints;
            ada.Finish(ada.PeerId, 264 * second);
            Await(() => KivoPlayerProfile.Current.Ranking.CupsPoints > cups, "the cups");
            return;
        }
        // Minimise the game while the rival is still driving. The connection must stay open for the result.
        KivoPlayerProfile.Current!.Ranking.LeagueTier = 5;
        duel.FinishRace(FinishState.RaceComplete);
        GameLoop.SetPaused(true);
        GameLoop.SetPaused(false);
        Run(ada, 30);
        ada.Finish(ada.PeerId, 264 * second);
        Await(ada, () => duel.DuelRewards is { AreAllRewardsReceived: true }, "the results");
        Assert.NotNull(session.RTSessionInfo);
        Assert.True(duel.DuelRewards!.IsPlayerWinner);
        Assert.Equal(264 * second, duel.DuelRewards.OpponentChronoTicks);
        duel.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
    }

    /// <summary>
    /// Starts the race while each player sees the rival's car a metre too far back, because messages arrive late. In a rolling start, the cars must not
    /// slow down to wait for each other.
    /// </summary>
    private static void RollBesideLateNews(DuelRaceMode duel, SecondPlayer ada)
    {
        Dynamics own = duel.MainRacer!.Actor!.Dynamics;
        Dynamics other = duel.RivalRacer!.Actor!.Dynamics;
        bool isAhead = duel.MainRacer.Pilot!.InitialRanking < duel.RivalRacer.Pilot!.InitialRanking;
        Vector3 place = isAhead ? new(4f, 0f, -14f) : new(-4f, 0f, 12f);
        while (!duel.IsRaceStarted)
        {
            other.SetTransform(own.Position, own.Rotation, place);
            other.LongitudinalVelocity = own.LongitudinalVelocity;
            ada.Step();
            GameLoop.Step();
        }
        Assert.True(own.LongitudinalVelocity > 50f, $"{own.LongitudinalVelocity} m/s");
    }

    /// <summary>Waits until the game notices that the rival is silent. The display then says so, and shows no positions any more.</summary>
    private static void AwaitLostConnection(DuelRaceMode duel, SecondPlayer ada)
    {
        var display = (UIKivoHUD)duel.MainRacer!.View!.RaceHud!.SpecializedHud!;
        UIPositionPanelItem[] rows = [.. display.PositionPanel.GetComponentsInChildren<UIPositionPanelItem>()];
        Await(ada, () => duel.IsRivalDisconnected, "the end of the line");
        Run(ada, 10);
        Assert.Contains(Scenes.FindComponents<HUDMessageItem>(), static item =>
            item.GetComponentInChildren<Label>()!.Text == "Connection lost: times decide"
        );
        Await(ada, () => Array.TrueForAll(rows, static row => row._rankText!.Text.Trim().Length == 0), "no places");
    }

    private static void Run(SecondPlayer other, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            other.Step();
            StepFrames(1);
        }
    }

    /// <summary>
    /// Once the other player is out, giving up costs no cups. If the rival was an AI driver from the start, giving up still costs cups.
    /// </summary>
    [Theory]
    [InlineData("gives up", "Rival out: finish and you win", "GIVE_UP_LAST", "QUIT_LAST", "No winner")]
    [InlineData("leaves the grid", "Rival left: nothing to lose", "GIVE_UP_LAST", "QUIT_LAST", "No winner")]
    [InlineData("is cut off", "Rival left: nothing to lose", "GIVE_UP_LAST", "QUIT_LAST", "No winner")]
    [InlineData("is no player", "Rival out: finish and you win", "GIVE_UP_DUEL", "QUIT_RACE", "Duel lost")]
    [InlineData("drives on", null, "GIVE_UP_DUEL", "QUIT_RACE", "Duel lost")]
    public void GivingUpCostsNoCupsIfTheOtherPlayerIsOut(string rival, string? news, string question, string atTheCross, string title)
    {
        (DuelRaceMode duel, SecondPlayer? ada) = rival == "is no player" ? (FindDuel(league: 5), null) : MeetInDuel();
        Dynamics car = duel.RivalRacer!.Actor!.Dynamics;
        float strength = car.DynamicSettings.Level;
        if (rival == "leaves the grid")
            ada!.Disconnect();
        Await(ada, () => duel.IsRaceStarted, "the start");
        if (rival == "gives up")
            ada!.Send(GSRTServer.OPCodes.PlayerGiveUp);
        if (rival == "is cut off")
        {
            Await(ada, () => ZorvikTime.UtcNow > duel.GetStartRaceTime().AddSeconds(12), "the race");
            // The services hang, so they may be to blame for the lost connection.
            BackendRTComponent.DuelConnector!.Step(3.0);
            ada!.Disconnect();
        }
        if (rival == "is no player")
            car.TryRaiseEvent(EventType.BrokenWheel, isEventRaisedOnMainThread: true);
        if (news is not null)
            Await(ada, () => Scenes.FindComponents<HUDMessageItem>().Any(item => item.GetComponentInChildren<Label>()!.Text == news), news);
        Assert.Equal(rival == "leaves the grid", car.DynamicSettings.Level > strength);
        var own = (CarDynamics)duel.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(own);
        own.Inputs = driver;
        Await(
            ada,
            () =>
            {
                driver.UpdateInputs();
                return own.RacingLineAnalyzer!.RaceCompleteCoefficient > 0.15f;
            },
            "a part of the way"
        );
        Manager.PauseGame();
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        Scenes.FindComponent<UIPauseMenu>()!.ConfirmGiveUp();
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        Assert.Equal(question, ConfirmDialogManager.Instance.TopMessage!.DialogUID);
        Assert.Equal(atTheCross, QuitConfirmation.Find());
        ChangePlayer(static player => player["ranking"]!["cupsPoints"] = 300);
        SafetyRating safety = duel.MainRacer.GetBehaviourAnalyzer<SafetyRating>()!;
        float[] before = safety.SafenessValues;
        Scenes.FindComponent<UIMessageBoard>()!.DialogButtons[1].Button.Clicked.Invoke();
        Await(() => duel.DuelRewards is { AreMainRewardsReceived: true }, "the results");
        Assert.Equal(title == "No winner", duel.DuelRewards!.DeltaCupsPoints == 0);
        Assert.Equal(title, AwaitResults(duel)._recapPanel._titleText[0].Text);
        Assert.Equal(rival == "drives on" || safety.TotalRacePenalty > 0f, !before.SequenceEqual(safety.SafenessValues));
        // The result is known, so a lost connection no longer matters.
        GSRTManager.Instance.Disconnect("the line broke", triggerError: true);
        LeaveThroughResults(duel);
    }

    /// <summary>Checks that the cinematic shows both cars, and skips it.</summary>
    private static void WatchCinematic(DuelRaceMode duel)
    {
        Await(() => duel.IsInCinematic, "the film");
        int seen = 0;
        for (int i = 0; i < 120; i++)
        {
            StepFrames(1);
            if (duel.Racers.All(racer => IsInView(racer.Actor!)))
                seen++;
        }
        Assert.True(seen > 60, $"Both cars are in {seen} pictures");
        Await(
            () => ((ICinematicIntroSequence)duel.GetSequence(RaceModeSequence.CinematicIntro)!).SkipButton is not null,
            "the button that skips the film"
        );
        StepFrames(60);
        InputDriver.Tap(Key.Escape);
        StepFrames(90);
        Assert.False(duel.IsInCinematic);

        static bool IsInView(Actor car) =>
            CameraManager.MainFrameCurrentCamera!.IsSphereInFrustum(car.Transform.Position, 1f) != CameraExtensions.FrustumState.Outside;
    }

    /// <summary>A race that is abandoned while it loads must leave nothing behind. Otherwise the next race would start with the old rules.</summary>
    [Fact]
    public void RaceAbandonedWhileLoadingLeavesNoSettingsBehind()
    {
        BeginDuel(KivoConstants.TUTORIAL_LEAGUE, laps: 1);
        BreakOff<DuelRaceMode>();
        Assert.Null(SyncMultiplayerManager.Instance.Wrapper);
        Assert.Null(DynamicsManager.Instance.StartContextType);
        Assert.Null(DynamicsManager.Instance.BehaviourAnalyzerType);
        Assert.True(DynamicsManager.Instance.BehaviourAnalyzerOnlyOnHero);

        SingleRaceMode.CapPi(500);
        KivoPlayerInfoManager.Instance.OverrideSeasonYear(2019);
        OpenSingleRacePage().OnPlayButtonClicked();
        BreakOff<SingleRaceMode>();
        Assert.Equal(int.MaxValue, SingleRaceMode.GetCappedPI());
        Assert.Equal(KivoConstants.SEASON_YEAR, KivoPlayerInfoManager.GetSeasonYear());
        Assert.Empty(VehicleManager.Instance.VehicleActors);

        void BreakOff<T>()
            where T : IKivoRaceMode
        {
            Await(() => Manager.CurrentGameMode is T { CurrentState: IGameMode.State.PreStart }, "the preparation");
            var race = (T)Manager.CurrentGameMode!;
            StepFrames(3);
            Manager.PopCurrentGameMode();
            Assert.Empty(race.Racers);
            AwaitMode(DunvikGameModes.MainMenu);
        }
    }

    /// <summary>Checks that a rival who is out has no time and no rank on the display, although their car drives on.</summary>
    private static void AssertRetiredRivalHasNoTime(DuelRaceMode duel)
    {
        var display = (UIKivoHUD)duel.MainRacer!.View!.RaceHud!.SpecializedHud!;
        UIKivoSectorPanelItem first = display.SectorPanel._sectors[0];
        UIKivoSectorPanelItem second = display.SectorPanel._sectors[1];
        Await(() => first.RivalChrono > 1f && duel.MainRacer.Actor!.RaceRanking == 2, "the rival");
        duel.DuelRewards!.ChronoTicksReceived(isPlayer: false, -1);
        StepFrames(10);
        Assert.Equal("-", first._rivalChronoText.Text);
        UIPositionPanelItem[] rows = [.. display.PositionPanel.GetComponentsInChildren<UIPositionPanelItem>()];
        Assert.Equal(["1", ""], rows.Select(static row => row._rankText!.Text.Trim()));
        Await(() => duel.RivalRacer!.Progression!.GetSectorById(0)!.IsSet, "the end of the rival's sector");
        StepFrames(10);
        Assert.Equal("-", second._rivalChronoText.Text);
    }

    private DuelRaceMode FindDuel(int league = KivoConstants.TUTORIAL_LEAGUE, int laps = 1)
    {
        BeginDuel(league, laps);
        AwaitMode(DunvikGameModes.Duel);
        return (DuelRaceMode)Manager.CurrentGameMode!;
    }

    /// <param name="circuit">Defaults to the one that the services have chosen.</param>
    private void BeginDuel(int league, int laps, string? circuit = null)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        MatchMaker search = MatchMaker.Instance;
        search.SearchOpponent();
        AwaitRival();
        var catalog = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        KivoRace race = circuit is null
            ? catalog.FindRace(search.RaceUID)!
            : catalog.Races.Values.First(race =>
                race is { GameMode: DunvikGameModes.Duel, LapCount: > 1 } && race.TrackUID == catalog.FindTrack(circuit)!.UniqueID
            );
        race.LapCount = laps;
        ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.LeagueTier = league;
        MainMenuRaceSelector.Instance.StartDuelMode(race.UniqueID);
    }

    /// <summary>Starts a duel against another player, up to the countdown.</summary>
    private (DuelRaceMode Duel, SecondPlayer Rival) MeetInDuel()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        var rival = new SecondPlayer("ada");
        MatchMaker.Instance.SearchOpponent();
        rival.Search();
        AwaitServiceMessage(
            () =>
            {
                rival.Step();
                return MatchMaker.Instance.Status == MatchMakerStatus.Found;
            },
            "the match"
        );
        ((KivoPlayerProfile)Manager.PlayerProfile!).Ranking.LeagueTier = 5;
        MainMenuRaceSelector.Instance.StartDuelMode(MatchMaker.Instance.RaceUID);
        Await(rival, () => Manager.CurrentGameMode is DuelRaceMode { Sequencer.CurrentSequence: IIntroSequence }, "the countdown");
        return ((DuelRaceMode)Manager.CurrentGameMode!, rival);
    }

    private static void Await(SecondPlayer? other, Func<bool> isTrue, string what) =>
        Await(
            () =>
            {
                other?.Step();
                return isTrue();
            },
            what
        );

    private static DuelEndRacePanel AwaitResults(DuelRaceMode duel)
    {
        var panel = (DuelEndRacePanel)((KivoRaceModeUI)duel.RaceModeUI!).EndRacePanel;
        Button wayOut = panel._resultsPanel._quitButton;
        Await(() => wayOut.SceneObject.ActiveInHierarchy && EventSystem.Current!.Selected == wayOut.SceneObject, "the exit button");
        return panel;
    }

    /// <summary>
    /// Goes from the results to the menu, and starts and cancels searches there. A page accepts presses half a second after it has faded in.
    /// </summary>
    private void SearchAgainByKeys()
    {
        OneDevice keys = new("keys");
        StepFrames(30);
        keys.Press(pause: 0);
        do keys.Press(pause: 2);
        while (TransitionManager.Instance.IsInTransition || Manager.CurrentGameModeType != DunvikGameModes.MainMenu);
        UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
        for (int i = 0; i < 4; i++)
        {
            Assert.Equal(i % 2 == 1, menu.CurrentPanel is MainMenuMatchMakerPanel);
            StepFrames(i == 0 ? 24 : 10);
            keys.Press();
        }
    }

    private void LeaveThroughResults(DuelRaceMode duel)
    {
        AwaitResults(duel)._resultsPanel._quitButton.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
        // Nothing keeps the duel in memory.
        Assert.Null(DynamicsManager.Instance.HeroNetworkClientPlayer);
        Assert.All(Scenes.FindComponents<AppRatingManager>(), static rating => Assert.Null(rating.RaceMode));
    }
}
