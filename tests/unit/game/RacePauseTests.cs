using MessageBoard;
using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Inputs;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.Network;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Tests pauses, restarts and dialogs during a race.</summary>
public sealed class RacePauseTests : ShippedGameTest
{
    [Fact]
    public void CameraIsKeptAfterAPauseAndHeldClutchIsReleasedByRestart()
    {
        SingleRaceMode race = StartRace();
        PauseInTheCockpit(race);
        RestartWithHeldClutch(race);
        PauseDuringTheCountdown(race);
        UIKivoSpecialCommand command = ((UIKivoHUD)race.MainRacer!.View!.RaceHud!.SpecializedHud!).SpecialCommand!;
        Assert.False(command.IsClutchEngaged);
        Await(() => race.IsRaceStarted, "the next start");
        StepFrames(3);
        command.ShowAvailableDRS();
        StepFrames(2);
        Assert.True(command.IsDRSEngaged);

        // A message that arrives during a race waits until the player is back in a menu.
        FullscreenMessageManager messages = FullscreenMessageManager.Instance;
        messages.DisplayMessage(
            new UserMessage(FullscreenMessageManager.MessageType.UserMessage, new UserMessageContainer("NEWS", "NEWS", "", "", ""), null),
            null
        );
        StepFrames(30);
        Assert.Null(messages.CurrentMessage);
    }

    /// <summary>Changes the camera twice, and checks that the cockpit's display is the same after a pause.</summary>
    private void PauseInTheCockpit(SingleRaceMode race)
    {
        var display = (UIKivoHUD)race.MainRacer!.View!.RaceHud!.SpecializedHud!;
        race.MainRacer.View.ChooseCamera(RaceModeCameraType.Internal);
        Assert.True(display.Speedometer!.SceneObject.ActiveSelf);
        // The player's helmet and the car's halo (H_Roof) are hidden, because they would block the view.
        Assert.Equal(Vector3.Zero, race.MainRacer.Actor!.Transform.FindChildRecursively("H_Roof", allowIncompleteName: false)!.LocalScale);
        Assert.All(race.Racers, racer => Assert.Equal(racer != race.MainRacer, IsHelmetShown(racer)));
        // In the cockpit view, the steering wheel shows the speed instead of the speedometer. The clutch button moves aside to keep the wheel
        // visible.
        var button = (UiRect)display.SpecialCommand!.Transform;
        float place = button.AnchoredPosition.X;
        race.MainRacer.View.ChooseCamera(RaceModeCameraType.Cockpit);
        Assert.False(display.Speedometer.SceneObject.ActiveSelf);
        Assert.True(button.AnchoredPosition.X > place + 400f);
        Pause().Resume();
        Await(() => display.IsEnabled() && !Manager.IsPaused(), "the display");
        Assert.False(display.Speedometer.SceneObject.ActiveSelf);

        static bool IsHelmetShown(Racer racer) =>
            racer.Transform.SceneObject.GetComponent<RacerModelInitializer>()!.PilotAnimation!.HelmetObject!.ActiveInHierarchy;
    }

    /// <summary>Turns off the vibration in the pause menu, and restarts the race from there. The clutch is released on the grid.</summary>
    private void RestartWithHeldClutch(SingleRaceMode race)
    {
        InputDriver.Press(Key.F);
        StepFrames(3);
        UIPauseMenu menu = Pause();
        Assert.True(race.MainRacer!.VibrationController!.IsStarted);
        menu.ShowGameParametersMenu();
        StepFrames(3);
        Scenes.FindComponent<VibrationChoice>()!._choice.IsOn = false;
        Scenes.FindComponent<UIGameParametersMenu>()!.Hide();
        Await(menu.IsEnabled, "the pause menu");
        menu.Retry();
        Await(() => !race.IsRaceStarted && !Manager.IsPaused() && race.Sequencer!.CurrentSequence is IIntroSequence, "the grid");
        StepFrames(3);
        Assert.False(race.MainRacer.VibrationController!.IsStarted);
        Assert.False(((UIKivoHUD)race.MainRacer.View!.RaceHud!.SpecializedHud!).SpecialCommand!.IsClutchEngaged);
    }

    private void PauseDuringTheCountdown(SingleRaceMode race)
    {
        var display = (UIKivoHUD)race.MainRacer!.View!.RaceHud!.SpecializedHud!;
        var countdown = (IIntroSequence)race.Sequencer!.CurrentSequence!;
        float left = countdown.CurrentCountDownValue;
        Pause().Resume();
        Await(() => !Manager.IsPaused() && display.IsEnabled(), "the countdown");
        Assert.InRange(countdown.CurrentCountDownValue, left - 0.3f, left);
    }

    [Fact]
    public void RaceResumesAfterAPauseWithEachDevice()
    {
        SingleRaceMode race = StartRace();
        Assert.Equal(0, MeasureKeys());
        InputDriver.PlugIn(Pad);
        PauseAndResume(race, PressEscape, PressEscape, HitQuitByMistake);
        AssertKeysDrive(race);
        // The menu covers the pause button on the screen, so the Escape key ends the pause.
        PauseAndResume(race, () => InputDriver.Click(Middle(race.MainRacer!.View!.RaceHud!.PauseButton!)), PressEscape);
        AssertKeysDrive(race);
        PauseAndResume(race, PressPad, PressPad, CheckDrivingAids);
        BindThePauseButtonToDriving();
        UnplugThePad();
        AssertKeysDrive(race);
        PauseAndResume(race, PressEscape, PressEscape);
        AssertKeysDrive(race);
        HideAndReturn(race);

        EliteLeagueRewardPopup reward = AnswerQueuedWindows();
        RegainTheConnectionDuringAPause();
        LoseTheConnection(reward);
    }

    /// <summary>Pauses the race, and checks that all cars continue with the same speed from the same place.</summary>
    private void PauseAndResume(SingleRaceMode race, Action pause, Action resume, Action<UIPauseMenu>? meanwhile = null)
    {
        IUIRaceHud display = race.MainRacer!.View!.RaceHud!;
        StepFrames(20);
        float time = race.MainRacer.Progression!.TotalTimeInSeconds;
        pause();
        Await(() => Scenes.FindComponent<UIPauseMenu>() is { } shown && shown.IsEnabled() && Manager.IsPaused(), "the pause menu");
        UIPauseMenu menu = Scenes.FindComponent<UIPauseMenu>()!;
        StepFrames(20);
        Assert.False(display.IsEnabled());
        Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(menu.Transform));
        Assert.InRange(race.MainRacer.Progression.TotalTimeInSeconds, time, time + 0.1f);
        meanwhile?.Invoke(menu);

        CarDynamics[] cars = [.. race.Racers.Select(static racer => (CarDynamics)racer.Actor!.Dynamics)];
        (Vector3 Place, Vector3 Velocity)[] stood = [.. cars.Select(static car => (car.Transform.Position, car.Velocity))];
        resume();
        Await(() => menu.ResumeLogic is not null, "the countdown");
        // Input is ignored until the countdown is over.
        resume();
        Await(() => !Manager.IsPaused(), "the race");
        for (int i = 0; i < cars.Length; i++)
        {
            float way = Vector3.Distance(cars[i].Transform.Position, stood[i].Place);
            Assert.InRange(Vector3.Distance(cars[i].Velocity, stood[i].Velocity), 0f, 1f);
            Assert.InRange(way, 0f, stood[i].Velocity.Length * 3f / 60f + 0.02f);
        }
        StepFrames(5);
        Assert.True(display.IsEnabled());
        Assert.Null(Scenes.FindComponent<UIPauseMenu>());
    }

    private static void PressEscape() => InputDriver.Tap(Key.Escape);

    private static void AssertKeysDrive(SingleRaceMode race)
    {
        InputDriver.Press(Key.UpArrow);
        StepFrames(20);
        Assert.True(race.MainRacer!.TouchController!.EnginePedalPosition > 0.5f);
        InputDriver.Release(Key.UpArrow);
    }

    /// <summary>Checks that the gamepad's pause button doesn't pause the race if the player has bound it to driving.</summary>
    private void BindThePauseButtonToDriving()
    {
        ControlBindings.Set(InputActionType.Accel, InputControlType.Start);
        PressPad();
        StepFrames(20);
        Assert.False(Manager.IsPaused());
        ControlBindings.Reset();
    }

    /// <summary>Checks that the race waits if the gamepad is unplugged.</summary>
    private void UnplugThePad()
    {
        InputDriver.Unplug(Pad);
        Await(() => Scenes.FindComponent<UIPauseMenu>() is { } shown && shown.IsEnabled(), "the pause menu");
        StepFrames(20);
        PressEscape();
        Await(() => !Manager.IsPaused(), "the race");
        StepFrames(5);
    }

    /// <summary>
    /// The pause menu opens with the resume button selected, even if the player still holds the Down key to brake. The next button would restart the
    /// race.
    /// </summary>
    [Fact]
    public void PauseMenuOpensWithTheResumeButtonSelected()
    {
        SingleRaceMode race = StartRace();
        IUIRaceHud display = race.MainRacer!.View!.RaceHud!;
        for (int i = 0; i < 3; i++)
        {
            Await(() => !Manager.IsPaused() && display.IsEnabled(), "the race");
            InputDriver.Press(Key.DownArrow);
            StepFrames(30);
            InputDriver.Tap(Key.Escape);
            Await(() => Scenes.FindComponent<UIPauseMenu>() is { } shown && shown.IsEnabled(), "the pause menu");
            StepFrames(60);
            UIPauseMenu menu = Scenes.FindComponent<UIPauseMenu>()!;
            Assert.Equal((i, menu._buttonResume!.SceneObject), (i, EventSystem.Current!.Selected));
            InputDriver.Release(Key.DownArrow);
            StepFrames(2);
            for (int down = 0; down < 3; down++)
            {
                InputDriver.Tap(Key.DownArrow);
                StepFrames(3);
            }
            Assert.NotSame(menu._buttonResume.SceneObject, EventSystem.Current.Selected);
            InputDriver.Tap(Key.Escape);
            StepFrames(3);
        }
    }

    /// <summary>
    /// Checks that the gamepad's pause button does nothing while the driving aids cover the pause menu, and that opening them doesn't change the
    /// rivals' cars.
    /// </summary>
    private static void CheckDrivingAids(UIPauseMenu menu)
    {
        (float, float)[] grips = ReadGrips();
        menu.ShowAssistancesMenu();
        StepFrames(20);
        PressPad();
        StepFrames(20);
        Assert.Null(menu.ResumeLogic);
        Assert.Equal(grips, ReadGrips());
        Scenes.FindComponent<IUIAssistancesMenu>()!.Hide();
        StepFrames(20);

        static (float, float)[] ReadGrips() =>
            [
                .. VehicleManager.Instance.AIVehicleActors.Select(static rival =>
                    (
                        rival.Dynamics.CollisionInvolvingHeroContext.OpponentExtraFrictionScale,
                        rival.Dynamics.AirContext.OpponentExtraGravityCoefficient
                    )
                ),
            ];
    }

    private static void HitQuitByMistake(UIPauseMenu menu)
    {
        menu.QuitGame();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is { } asking && asking.IsEnabled(), "the question");
        StepFrames(5);
        Scenes.FindComponent<UIMessageBoard>()!._buttonClose.Clicked.Invoke();
        Await(() => Scenes.FindComponent<UIMessageBoard>() is null, "the end of the dialog");
        Assert.True(menu.IsEnabled());
    }

    /// <summary>Opens several windows during a pause, and checks that keys only reach the topmost one.</summary>
    /// <returns>One of these windows, which is closed again.</returns>
    private EliteLeagueRewardPopup AnswerQueuedWindows()
    {
        UIPauseMenu pause = Pause();
        Canvas screen = UiKit.Screen("Popups");
        // This screen is destroyed with the race.
        screen.Transform.SetParent(Manager.CurrentGameMode!.Transform);
        EliteLeagueRewardPopup reward = EliteSeasonWindow.Add(screen.SceneObject, screen).RewardPopup;
        reward.OpenEliteResultPanel("2026", new KivoPlayerRanking.EliteSeasonResult());
        AsyncOperationWaiting wait = AsyncOperationWaitingManager.Instance.CreateNewWaiter(
            IconPosition.Center,
            useAlpha: true,
            isModal: true,
            null
        );
        List<string> answered = [];
        foreach (string message in new[] { "SOCIAL_CONNECTIONERROR", "NETWORKERROR_PURCHASEERROR" })
        {
            ConfirmDialogManager.Instance.QueueDialog(
                message,
                _ => answered.Add(message),
                removeCloseButton: true,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            );
        }
        for (int i = 1; i <= 2; i++)
        {
            Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true } board && IsOnTop(board), "the message");
            StepFrames(40);
            InputDriver.Tap(Key.Return);
            Await(() => answered.Count >= i, "an answer");
            Assert.Equal(i, answered.Count);
        }
        Assert.Equal(["SOCIAL_CONNECTIONERROR", "NETWORKERROR_PURCHASEERROR"], answered);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is null, "the messages to go");
        InputDriver.Tap(Key.Escape);
        StepFrames(20);
        Assert.True(reward.ModalPanel.ActiveSelf && Manager.IsPaused(), "nothing behind a wait can be left");
        AsyncOperationWaitingManager.Instance.RemoveWaiter(wait);
        StepFrames(20);
        Assert.True(IsOnTop(reward));
        InputDriver.Tap(Key.Escape);
        StepFrames(20);
        Assert.True(!reward.ModalPanel.ActiveSelf && Manager.IsPaused() && IsOnTop(pause));
        InputDriver.Tap(Key.Return);
        Await(() => !Manager.IsPaused(), "the race");

        return reward;
    }

    /// <summary>Pauses the race. It stays paused when the connection is lost and soon restored.</summary>
    private void RegainTheConnectionDuringAPause()
    {
        StepFrames(20);
        Pause();
        IErrorGameContext errors = Manager.GetGameContext<IErrorGameContext>()!;
        errors.RaiseError(NetworkError.NetworkErrorType.LightServerError, replaceIfAny: false);
        Await(() => errors.NetworkError.Type == NetworkError.NetworkErrorType.None, "the connection");
        StepFrames(5);
        Assert.True(Manager.IsPaused() && Scenes.FindComponent<UIPauseMenu>() is { IsActiveAndEnabled: true });
    }

    /// <summary>Loses the connection, which ends the race. Nothing that was open stays behind.</summary>
    private void LoseTheConnection(EliteLeagueRewardPopup reward)
    {
        reward.OpenEliteResultPanel("2026", new KivoPlayerRanking.EliteSeasonResult());
        AsyncOperationWaitingManager.Instance.CreateNewWaiter(IconPosition.Center, useAlpha: true, isModal: true, null);
        INetworkManager.Instance._internetConnectionTestIntervalInMinutes = 0.02f;
        IsNetworkCut = true;
        GSManager.Instance._connectionTimeout = 3f;
        Manager.GetGameContext<IErrorGameContext>()!.RaiseError(NetworkError.NetworkErrorType.LightServerError, replaceIfAny: false);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true } board && IsOnTop(board), "the message");
        StepFrames(40);
        InputDriver.Tap(Key.Return);
        Await(static () => ConfirmDialogManager.Instance.TopMessage?.DialogUID == "NETWORKERROR_WAITINGINTERNET", "the next message");
        IsNetworkCut = false;
        AwaitMode(DunvikGameModes.MainMenu);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is null, "the messages to go");
        StepFrames(60);
        InputDriver.Tap(Key.DownArrow);
        StepFrames(20);
        string? top = MenuContext.MenuContextManager.GetLastContext()?.Handler?.Name;
        Assert.True(IsOnTop(Scenes.FindComponent<UIMainMenu>()!), $"{top} has the keys");
        ClearErrors();
    }

    /// <summary>Returns whether the keys reach this screen, and one of its controls is selected.</summary>
    private static bool IsOnTop(BaseUIHandler screen) =>
        ReferenceEquals(MenuContext.MenuContextManager.GetLastContext()?.Handler, screen)
        && EventSystem.Current!.Selected is { } chosen
        && chosen != null
        && chosen.Transform.IsChildOf(screen.Transform);

    [Fact]
    public void DialogDuringARacePausesIt()
    {
        SingleRaceMode race = StartRace();
        foreach (Key answer in new[] { Key.Return, Key.Escape })
        {
            InputDriver.Press(Key.W);
            ConfirmDialogManager.Instance.QueueDialog(
                "SOCIAL_CONNECTIONERROR",
                null,
                removeCloseButton: false,
                removeDefaultButton: false,
                shouldCloseMessageBoardAfterClick: true
            );
            Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
            StepFrames(60);
            // An answer is ignored while the player is still driving, because they haven't read the question.
            InputDriver.Tap(answer);
            StepFrames(10);
            Assert.True(ConfirmDialogManager.Instance.HaveCurrentMessage);
            InputDriver.Release(Key.W);
            float time = race.MainRacer!.Progression!.TotalTimeInSeconds;
            StepFrames(60);
            Assert.Equal(time, race.MainRacer.Progression.TotalTimeInSeconds);
            InputDriver.Tap(answer);
            Await(static () => Scenes.FindComponent<UIMessageBoard>() is null, "the end of the dialog");
            Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } shown && shown.IsEnabled(), "the pause menu");
            StepFrames(60);
            Assert.Equal(time, race.MainRacer.Progression.TotalTimeInSeconds);
            InputDriver.Tap(Key.Return);
            Await(() => !Manager.IsPaused(), "the race");
            StepFrames(30);
            Assert.True(race.MainRacer.Progression.TotalTimeInSeconds > time);
        }
    }

    /// <summary>
    /// The race doesn't start before the player has answered the dialog. The dialog appears during loading or during the cinematic.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void RaceDoesNotStartUntilADialogIsAnswered(bool isFilmed)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        Await(
            () =>
                isFilmed
                    ? Manager.CurrentGameMode is SingleRaceMode { Sequencer.CurrentSequence: ICinematicIntroSequence }
                    : Manager.CurrentGameLoopState == GameLoopState.LevelLoading,
            "the moment"
        );
        ConfirmDialogManager.Instance.QueueDialog(
            "SOCIAL_CONNECTIONERROR",
            null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        Await(() => Manager.CurrentGameMode is SingleRaceMode { Sequencer.CurrentSequence: IIntroSequence }, "the countdown");
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        StepFrames(900);
        Assert.False(race.IsRaceStarted, "the others are gone");
        InputDriver.Tap(Key.Return);
        Await(() => race.IsRaceStarted, "the start");
        Pause().Resume();
        Await(() => !Manager.IsPaused(), "the race");
    }

    [Fact]
    public void RestartedRaceHasTheSameGridAndOneCountdown()
    {
        SingleRaceMode race = StartRace();
        int countdowns = 0;
        race.Sequencer!.SequenceChanged += (sequence, change) =>
        {
            if (sequence is IIntroSequence && change == Sequencer.SequenceEventType.Started)
                countdowns++;
        };
        (Vector3, Quaternion)[]? grid = null;
        long settled = 0;
        string[] moments = ["run", "pause", "countdown", "result"];
        for (int i = 0; i < 10; i++)
        {
            string moment = moments[i % moments.Length];
            if (moment != "countdown")
                Await(() => race.IsRaceStarted, "the start");
            StepFrames(60);
            if (i > 0)
                Assert.Equal(1, countdowns);
            if (moment == "pause")
                Pause().Retry();
            else if (moment == "result")
                Finish();
            else
                race.OnRetry();
            countdowns = 0;
            Await(() => countdowns > 0 && !Manager.IsPaused() && !race.IsFinished, "the grid");
            StepFrames(20);
            (Vector3, Quaternion)[] places =
            [
                .. race.Racers.Select(static racer => (racer.Actor!.Transform.Position, racer.Actor.Transform.Rotation)),
            ];
            Assert.Equal(grid ??= places, places);
            if (i == 3)
                settled = GC.GetTotalMemory(forceFullCollection: true);
        }
        Await(() => race.IsRaceStarted, "the last start");
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - settled, long.MinValue, 1_000_000);
        AwaitMusic("Race");
        // No other music plays over the menu's.
        race.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
        AwaitMusic("Menu");

        void Finish()
        {
            IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
            ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
            race.Sequencer!.PushSequence(finish);
            Await(() => Scenes.FindComponent<SingleModeEndRacePanel>() is { _panelParent.ActiveInHierarchy: true }, "the result");
            SceneObject result = Scenes.FindComponent<SingleModeEndRacePanel>()!._panelParent;
            ((Button)result.GetComponent<FocusKeeper>()!._main).Clicked.Invoke();
        }
    }

    /// <summary>The cinematic ends while the player uses another window or has hidden the game's window.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void RaceWaitsBeforeTheCountdownWhileTheWindowIsInactive(bool hidesWindow)
    {
        Action<bool> leave = hidesWindow ? GameLoop.SetPaused : static isAway => GameLoop.SetFocused(!isAway);
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.Sequencer!.CurrentSequence is ICinematicIntroSequence, "the film");
        leave(true);
        Await(() => race.Sequencer!.CurrentSequence is IIntroSequence, "the film's end");
        StepFrames(900);
        leave(false);
        StepFrames(30);
        Assert.True(Manager.IsPaused() && !race.IsRaceStarted && Scenes.FindComponent<UIPauseMenu>()!.IsEnabled());
        // If the player resumes while the window is still in the background, the race pauses again and shows the menu.
        leave(true);
        Scenes.FindComponent<UIPauseMenu>()!.Resume();
        StepFrames(60);
        Assert.True(Manager.IsPaused() && Scenes.FindComponent<UIPauseMenu>()!.IsEnabled(), "a pause without its menu can't be ended");
        leave(false);
        StepFrames(2);
        Scenes.FindComponent<UIPauseMenu>()!.Resume();
        Await(() => race.IsRaceStarted, "the start");
    }

    private const int Pad = 1;

    /// <summary>Returns the number of bytes that the menus allocate while a steering key is held.</summary>
    private static long MeasureKeys()
    {
        InputDriver.Press(Key.LeftArrow);
        StepFrames(5);
        long allocated = Allocations.Of(static () =>
        {
            for (int i = 0; i < 50; i++)
                EventSystem.Current!.CurrentModule!.Process();
        });
        InputDriver.Release(Key.LeftArrow);
        return allocated;
    }

    /// <summary>Hides the window at several moments, and checks that only the player resumes the race.</summary>
    private void HideAndReturn(SingleRaceMode race)
    {
        float time = race.MainRacer!.Progression!.TotalTimeInSeconds;
        Hide();
        Assert.InRange(race.MainRacer.Progression.TotalTimeInSeconds, time, time + 0.1f);
        Scenes.FindComponent<UIPauseMenu>()!.Retry();
        Await(() => race.Sequencer!.CurrentSequence is IIntroSequence { IsCountDownStarted: true } && !Manager.IsPaused(), "the countdown");
        var countdown = (IIntroSequence)race.Sequencer!.CurrentSequence!;
        float left = countdown.CurrentCountDownValue;
        Hide();
        Assert.InRange(countdown.CurrentCountDownValue, left - 0.1f, left);
        Scenes.FindComponent<UIPauseMenu>()!.Resume();
        Await(() => race.IsRaceStarted, "the start");
        // Another window takes the keyboard. If the player resumes nevertheless, the race isn't paused again.
        GameLoop.SetFocused(false);
        StepFrames(60);
        Assert.True(Manager.IsPaused());
        Scenes.FindComponent<UIPauseMenu>()!.Resume();
        Await(() => !Manager.IsPaused(), "the race");
        StepFrames(60);
        Assert.False(Manager.IsPaused());
        // The race also stays paused if the player leaves the window while the game waits for the services, or during the countdown to resume.
        GameLoop.SetFocused(true);
        Manager.PauseGame();
        StepFrames(10);
        GameLoop.SetFocused(false);
        StepFrames(10);
        Manager.ResumeGame();
        StepFrames(60);
        Assert.True(Manager.IsPaused());
        GameLoop.SetFocused(true);
        Scenes.FindComponent<UIPauseMenu>()!.Resume();
        StepFrames(10);
        GameLoop.SetFocused(false);
        StepFrames(120);
        Assert.True(Manager.IsPaused() && Scenes.FindComponent<UIPauseMenu>()!.IsEnabled());
        GameLoop.SetFocused(true);
        Scenes.FindComponent<UIPauseMenu>()!.Resume();
        Await(() => !Manager.IsPaused(), "the race again");

        void Hide()
        {
            GameLoop.SetPaused(true);
            StepFrames(60);
            GameLoop.SetPaused(false);
            StepFrames(120);
            Assert.True(Manager.IsPaused() && Scenes.FindComponent<UIPauseMenu>()!.IsEnabled());
        }
    }

    private static void PressPad()
    {
        InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
        StepFrames(1);
        InputDriver.Release(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START);
        StepFrames(1);
    }

    private static Vector2 Middle(Component control)
    {
        var place = (UiRect)control.Transform;
        return (Vector2)place.TransformPoint(new Vector3(place.Rect.Center.X, place.Rect.Center.Y, 0f));
    }

    private SingleRaceMode StartRace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        StepFrames(30);
        return race;
    }

    private UIPauseMenu Pause()
    {
        Manager.PauseGame();
        Await(() => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        return Scenes.FindComponent<UIPauseMenu>()!;
    }
}
