using Database;
using MessageBoard;
using RaceData;
using SDL;
using Vehicle;
using Zorvik.AI;
using Zorvik.Driving;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.Race;
using Zorvik.Racing.Rendering;
using Zorvik.UI;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Tests single races, from the main menu to the results.</summary>
public sealed class SingleRaceTests : ShippedGameTest
{
    [Fact]
    public void SingleRaceIsDrivenFromTheMenuToTheResults()
    {
        Launch(termsAreAccepted: true);
        Spectator spectator = Spectator.Create();
        AwaitMode(DunvikGameModes.MainMenu);
        AwaitMusic("Menu");
        KivoRace chosen = FindSingleRace("PortLanterne");
        SingleRaceMode race = StartWithUsualSettings(chosen);
        SkipTheFilm(race);
        Await(() => race.Sequencer!.CurrentSequence is IIntroSequence, "the countdown");
        Await(() => race.IsRaceStarted, "the start");
        AwaitMusic("Race");
        DriveToTheFinish(race);
        int bestLap = (int)(race.MainRacer!.Progression!.BestLapTime * 1000f);
        Assert.Equal(bestLap, KivoPlayerStats.GetTrackRecords(chosen.TrackUID)!.LapTimeMS);
        AssertResults(race);
        RaceAgain(race);
        race.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.True(spectator.Faults.Length == 0, spectator.Faults);
    }

    private SingleRaceMode StartWithUsualSettings(KivoRace chosen)
    {
        SinglePlayerMenuPanel menu = OpenSingleRacePage();
        int place = menu._tracksToggle.FindStateWithCustomData(chosen.UniqueID);
        while (menu._tracksToggle.ActiveStateIndex != place)
            menu._tracksToggle.ActivateNextState(1);
        menu.OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Assert.Equal(chosen.OpponentCount + 1, race.RacersCount);
        Assert.Equal(ActorType.RacePlayer, race.MainRacer!.Type);
        Await(() => race.RacerPilots.All(static pilot => HasOwnNumber(pilot!)), "each driver's number on their car");
        return race;

        static bool HasOwnNumber(KivoRacerPilot pilot) =>
            FindNumbers(pilot.Racer!.Actor!) is [var number, ..] && number == $"{pilot.PilotNumber}";
    }

    /// <summary>Skips the cinematic of the grid, which would take a while.</summary>
    private static void SkipTheFilm(SingleRaceMode race)
    {
        AwaitMusic("Start line");
        var film = (ICinematicIntroSequence)race.GetSequence(RaceModeSequence.CinematicIntro)!;
        Await(() => film.SkipButton is not null, "the button that skips the film");
        Assert.True(race.IsInCinematic);
        StepFrames(90);
        InputDriver.Tap(Key.Escape);
        StepFrames(90);
        Assert.False(race.IsInCinematic);
    }

    /// <summary>Drives the race, and checks what the display and the sector posts show. After the finish, the car drives by itself.</summary>
    private static void DriveToTheFinish(SingleRaceMode race)
    {
        // The start line has a gantry instead of posts.
        RaceMarkerMeshSides?[] posts =
        [
            .. race.RaceModeSettings!.Chrono!.Markers.Select(static marker =>
                marker.GetComponentInChildren<RaceMarkerMeshSides>(includeInactive: true)
            ),
        ];
        Assert.Equal([false, true, true], posts.Select(static post => post is not null));
        var car = (CarDynamics)race.MainRacer!.Actor!.Dynamics;
        var driver = new LineDriver(car);
        car.Inputs = driver;
        bool isLastPostSeen = false;
        for (int i = 0; i < 60 * 150 && !race.IsFinished; i++)
        {
            driver.UpdateInputs();
            StepFrames(1);
            isLastPostSeen |= posts[2]!.SceneObject.ActiveInHierarchy;
            if (i % 50 == 49 && !race.IsFinished)
                ShownRace.AssertTrue(race);
        }
        Assert.True(race.IsFinished);
        Assert.True(isLastPostSeen);
        StepFrames(60 * 6);
        Assert.True(car.LongitudinalVelocity > 10f);
    }

    private static void AssertResults(SingleRaceMode race)
    {
        Assert.All(race.Racers, static racer => Assert.True(racer.Actor!.RacingLineDistance > 1000f));
        var result = Scenes.FindComponent<SingleModeEndRacePanel>()!;
        Assert.True(result._panelParent.ActiveSelf);
        // The car is visible beside the results.
        Assert.InRange(FindInPicture(race), 0.65f, 0.95f);
        Assert.InRange(result._leaderboard.PlayerIndex, 0, race.RacersCount - 1);
        KivoUISingleModeLeaderboardItem player = result
            ._leaderboard.GetComponentsInChildren<KivoUISingleModeLeaderboardItem>(includeInactive: true)
            .Single(row => row._rankText!.Text == $"{result._leaderboard.PlayerIndex + 1}");
        Assert.Equal(race.MainRacer!.Progression!.FinalTimeInSeconds, ShownRace.Read(player._raceTime), ShownRace.Precision);
        AwaitMusic("Result");
        race.TriggerESportMissionResultFeedback(true);
        Assert.True(result._missionCompleteFeedback!.ActiveInHierarchy && !result._missionFailedFeedback!.ActiveSelf);
    }

    private static void RaceAgain(SingleRaceMode race)
    {
        var result = Scenes.FindComponent<SingleModeEndRacePanel>()!;
        ((Button)result._panelParent.GetComponent<FocusKeeper>()!._main).Clicked.Invoke();
        Await(() => race.IsRaceStarted && !race.IsFinished, "the next start");
        Assert.False(result._panelParent.ActiveInHierarchy || result._missionCompleteFeedback!.ActiveSelf);
        AwaitMusic("Race");
        Assert.InRange(FindInPicture(race), 0.35f, 0.65f);
        Assert.Equal(race.RacersCount, Scenes.FindComponent<UIGrandPrixPositionPanel>()!.Ranking!.SortedActors.Count);
    }

    /// <summary>Returns the position of the player's car on the screen, from 0 at the left edge to 1.</summary>
    private static float FindInPicture(SingleRaceMode race) =>
        CameraManager.MainFrameCurrentCamera!.WorldToViewportPoint(race.MainRacer!.Actor!.Transform.Position).X;

    /// <summary>The next race starts without returning to the menu.</summary>
    [Fact]
    public void NextRaceStartsWithoutReturningToTheMenu()
    {
        SingleRaceMode first = StartRaceOn("PortLanterne");
        foreach (bool isReplay in new[] { true, false })
        {
            first.EnableReplayCameraMode(isReplay);
            Assert.All(first.Racers, racer => Assert.Equal(isReplay, racer.Actor!.GetComponent<ShadowBlob>()!.ForceNoFade));
        }
        KivoRace next = FindSingleRace("Larkmoor");
        RaceModeData data = PlayerRaces.MakeData(next, SegmentType.RaceStart, GameDifficulty.Easy);
        foreach (bool isCancelled in new[] { true, false })
        {
            Assert.Same(first, Manager.CurrentGameMode);
            first.OnDownloadRaceElementsFinished(isCancelled, next, TestDriveHelper.GetSceneName(next), data);
            StepFrames(5);
        }
        Await(() => Manager.CurrentGameMode is SingleRaceMode { IsRaceStarted: true } race && race != first, "the next start");
        ((SingleRaceMode)Manager.CurrentGameMode!).OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
    }

    // The player only accelerates and hits the walls of this circuit, so all rivals get past.
    [Fact]
    public void RivalsSpeedDependsOnGridPositionAndDifficulty()
    {
        var strengths = new List<RuntimeAiProfile?>();
        float[] easy = Race(GameDifficulty.Easy);
        float[] hard = Race(GameDifficulty.Hard);
        Assert.NotEqual(strengths[0]!.VelocityCautionCoefficient, strengths[1]!.VelocityCautionCoefficient);
        Assert.True(easy[..3].Average() > easy[^3..].Average(), string.Join(" ", easy));
        // Only compare the faster half, because the other cars may have been held up.
        Assert.True(BetterHalf(hard) > BetterHalf(easy), $"{string.Join(" ", hard)} m, {string.Join(" ", easy)} m");

        static float BetterHalf(float[] ways) => ways.OrderDescending().Take(4).Average();

        // Returns how far each rival gets, in the order of the grid.
        float[] Race(GameDifficulty difficulty)
        {
            SingleRaceMode race = StartRaceOn("PortLanterne", difficulty);
            RuntimeAiProfile? strength = null;
            AiManager.Instance.FindProfile(1f, ref strength);
            strengths.Add(strength);
            Actor player = race.MainRacer!.Actor!;
            player.Dynamics.Inputs = new Tests.Vehicle.Driver { Throttle = 1f };
            Actor[] rivals =
            [
                .. race
                    .Racers.Select(static racer => racer.Actor!)
                    .Where(actor => actor != player)
                    .OrderByDescending(static actor => actor.RacingLineDistance),
            ];
            float[] starts = [.. rivals.Select(static rival => rival.RacingLineDistance)];
            StepFrames(45 * 60);
            Assert.All(rivals, rival => Assert.True(rival.RacingLineDistance > player.RacingLineDistance));
            return [.. rivals.Select((rival, i) => rival.RacingLineDistance - starts[i])];
        }
    }

    [Fact]
    public void PausedRaceCanBeRestartedOrGivenUp()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        SoundEventPlayer sounds = race.MainRacer!.Actor!.AudioObject!.GetComponent<SoundEventPlayer>()!;
        Assert.True(sounds.IsActive("Engine"));
        UIPauseMenu pause = Pause();
        Assert.False(sounds.IsActive("Engine"));
        pause.Retry();
        Await(() => !race.IsRaceStarted && !Manager.IsPaused(), "the grid");
        Await(() => race.IsRaceStarted, "the next start");
        Assert.True(sounds.IsActive("Engine"));
        Assert.True(race.MainRacer!.Progression!.TotalTimeInSeconds < 1f);
        Assert.Equal(race.RaceModeData!.RaceDifficulty, AiManager.Instance.RaceDifficulty);
        Pause().GiveUp();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Null(AiManager.Instance.RaceDifficulty);
        Assert.False(Manager.IsPaused());

        UIPauseMenu Pause()
        {
            StepFrames(30);
            Manager.PauseGame();
            Await(() => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
            return Scenes.FindComponent<UIPauseMenu>()!;
        }
    }

    [Fact]
    public void RaceCanBeLeftAtEveryMomentOfItsIntro()
    {
        Launch(termsAreAccepted: true);
        Spectator spectator = Spectator.Create();
        const int pad = 1;
        InputDriver.PlugIn(pad);
        foreach (string moment in new[] { "first shot", "film", "its end", "countdown", "start" })
        {
            AwaitMode(DunvikGameModes.MainMenu);
            OpenSingleRacePage().OnPlayButtonClicked();
            AwaitMode(DunvikGameModes.Single);
            var race = (SingleRaceMode)Manager.CurrentGameMode!;
            Await(() => race.IsInCinematic, "the film");
            if (moment == "film")
                StepFrames(200);
            if (moment is "its end" or "countdown" or "start")
            {
                var film = (ICinematicIntroSequence)race.GetSequence(RaceModeSequence.CinematicIntro)!;
                Await(() => film.SkipButton is not null, "the button that skips the film");
                StepFrames(60);
                // Both Escape and the gamepad's Start button skip the cinematic.
                if (moment == "start")
                    InputDriver.Press(pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
                else
                    InputDriver.Tap(Key.Escape);
                StepFrames(5);
                InputDriver.Release(pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
            }
            if (moment is "countdown")
                Await(() => race.Sequencer!.CurrentSequence is IIntroSequence, moment);
            if (moment is "start")
            {
                StepFrames(90);
                Assert.False(race.IsInCinematic);
                Await(() => race.IsRaceStarted, moment);
            }
            race.OnQuit();
            AwaitMode(DunvikGameModes.MainMenu);
            StepFrames(150);
            Assert.True(
                FadeManager.Instance._fullScreenQuad.Color.A == 0f && CameraManager.MainFrameCurrentCamera is null,
                $"Something stays after the {moment}"
            );
        }
        Assert.True(spectator.Faults.Length == 0, spectator.Faults);
    }

    /// <summary>Skips the cinematic in two steps. The first step starts the fade-out, and the second step lets the race begin.</summary>
    [Fact]
    public void CinematicSkippedInTwoStepsEnablesTheControls()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        foreach (int frames in new[] { 5, 90 })
        {
            OpenSingleRacePage().OnPlayButtonClicked();
            AwaitMode(DunvikGameModes.Single);
            var race = (SingleRaceMode)Manager.CurrentGameMode!;
            var film = (ICinematicIntroSequence)race.GetSequence(RaceModeSequence.CinematicIntro)!;
            Await(() => race.IsInCinematic, "the film");
            film.PreSkip();
            StepFrames(frames);
            Assert.True(race.IsInCinematic);
            film.Skip();
            Await(() => race.IsRaceStarted, "the start");
            StepFrames(60);
            ITouchController controls = race.MainRacer!.TouchController!;
            Assert.True(controls.IsSteeringControlEnabled());
            Assert.True(controls.IsBrakingControlEnabled());
            race.OnQuit();
            AwaitMode(DunvikGameModes.MainMenu);
        }
    }

    // The broken bundles contain the cinematic of the grid, the posts beside the road, dust and sparks.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RaceStartsWithMissingOrDamagedBundles(bool isDamaged)
    {
        string[] broken = ["RaceFilm", "TimingPosts", "DriveEffects"];
        string content = LinkContentWithout(broken);
        foreach (string name in broken)
            if (isDamaged)
                File.WriteAllBytes(Path.Combine(content, "resources", $"{name}.bundle"), new byte[500]);
        Launch(termsAreAccepted: true, content);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        race.MainRacer!.Actor!.IsAutomatic = true;
        StepFrames(600);
        Assert.True(race.MainRacer.Actor.Dynamics.LongitudinalVelocity > 10f);
        Assert.All(broken, name => Assert.Contains(Errors, error => error.Contains(name)));
        ClearErrors();
    }

    [Fact]
    public void RaceWithoutItsCircuitReturnsToTheMenu()
    {
        Launch(termsAreAccepted: true, LinkContentWithout("Larkmoor"));
        AwaitMode(DunvikGameModes.MainMenu);
        MainMenuRaceSelector.Instance.StartSinglePlayerMode(
            FindSingleRace("Larkmoor").UniqueID,
            SegmentType.RaceStart,
            1,
            GameDifficulty.Easy
        );
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is not null, "the board");
        Assert.Equal("NETWORKERROR_CODEEXCEPTIONERROR", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
        ExpectError("there is no scene Larkmoor");
        Scenes.FindComponent<UIMessageBoard>()!.DialogButtons[0].Button.Clicked.Invoke();
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
        ClearErrors();
    }

    /// <summary>Links the game's content into a folder of this test, without these bundles.</summary>
    private string LinkContentWithout(params string[] names)
    {
        string content = Path.Combine(DataFolder, "content");
        foreach (string file in Directory.EnumerateFiles(ShippedFolder, "*", SearchOption.AllDirectories))
        {
            string link = Path.Combine(content, Path.GetRelativePath(ShippedFolder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(link)!);
            if (!names.Contains(Path.GetFileNameWithoutExtension(file)))
                FileLink.Make(link, file);
        }
        return content;
    }

    [Theory]
    [InlineData(SegmentType.Overtaking)]
    [InlineData(SegmentType.Qualifying)]
    public void OvertakingAndQualifyingRacesHaveARollingStart(SegmentType kind)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        SingleRaceMode race = BeginSingleRace("Karsholm", kind);
        Assert.True(race.RaceModeData!.SegmentType == kind && race.RollingStartEnabled);
        Racer player = race.MainRacer!;
        Dynamics car = player.Actor!.Dynamics;
        player.ChangeConfig(TouchController.Config.ManualTransmission);
        float line = 0f;
        RacerProgression.StartLineCrossedEvent += racer => line = racer == player ? car.Distance : line;
        Await(() => race.IsRaceStarted, "the start");
        float start = car.Distance;
        float aSecond = car.LongitudinalVelocity;
        // Before the start, the car shifts automatically despite the manual gears. Its gear now suits its speed.
        Assert.InRange(car.GearBox.RatioId - car.GearBox.GetRatioIdFromVelocity(car.LongitudinalVelocity), 0, 1);
        StepFrames(60 * 8);
        Assert.InRange(line - start, -1.25f * aSecond, 1.25f * aSecond);
        Assert.All(race.Racers, static racer =>
            Assert.True(
                racer.Type == ActorType.RacePlayer || racer.Actor!.Dynamics.LongitudinalVelocity > 10f,
                $"{racer.Actor!.Nickname} drives at {racer.Actor.Dynamics.LongitudinalVelocity}"
            )
        );
    }
}
