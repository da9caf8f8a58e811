using Analytics;
using Database;
using MessageBoard;
using QuorProfile;
using RaceData;
using SDL;
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Brenik.Race;
using Zorvik.Catalogs;
using Zorvik.Driving;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Tools;
using Zorvik.Race;
using Zorvik.Race.UI;
using Zorvik.Tests.Game;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Arcade;

/// <summary>Several players on one screen, each with their own device.</summary>
public sealed class SharedRaceTests : ShippedGameTest
{
    private const int Pad = 1;

    [Fact]
    public void DevicesControlOnlyTheirPlayersCar()
    {
        DerbyMode race = Begin(2, laps: 1, GameDifficulty.Easy);
        Racer[] players = [.. race.RetrieveRacers(ActorType.RacePlayer)];
        Assert.Equal(["Player 1", "Player 2"], players.Select(static player => player.Actor!.Nickname));
        Assert.Equal(["P1", "P2"], players.Select(static player => player.Actor!.ShortName));
        Assert.True(race.RetrieveRacers(ActorType.RaceAI).Count is > 2 and <= 7, $"{race.RacersCount} cars");
        Assert.Distinct(race.Racers.Select(static racer => racer.Actor!.Profile!.UniqueID));

        DriveWithPadAndKeys(players);
        DriveWithMouseAndFinger(players);
        LookAsideWithTheStick(players);

        // The bar around the driver's head is only hidden for the player with the internal camera.
        players[0].View!.ChooseCamera(RaceModeCameraType.Internal);
        players[1].View!.ChooseCamera(RaceModeCameraType.Cockpit);
        Assert.Equal(
            [Vector3.Zero, Vector3.One],
            players.Select(static player => player.Actor!.Transform.FindChildRecursively("H_Roof", allowIncompleteName: false)!.LocalScale)
        );
    }

    /// <summary>Accelerates with the first player's gamepad, and then with the second player's keyboard.</summary>
    private static void DriveWithPadAndKeys(Racer[] players)
    {
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(120);
        Assert.True(players[0].Actor!.Dynamics.LongitudinalVelocity > 10f);
        Assert.True(players[1].Actor!.Dynamics.LongitudinalVelocity < 1f);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0f);
        InputDriver.Press(Key.W);
        StepFrames(120);
        Assert.True(players[1].Actor!.Dynamics.LongitudinalVelocity > 10f);
        // The cars are far apart by now, but each car has its own camera close by.
        Assert.All(players, static player => Assert.True(player.Actor!.Dynamics is { IsVisible: true, DistanceFromCamera: < 2f }));
        InputDriver.Release(Key.W);
        StepFrames(2);
    }

    /// <summary>Checks that only the player with the keyboard also drives with the mouse. A touch doesn't change the players' controls.</summary>
    private void DriveWithMouseAndFinger(Racer[] players)
    {
        Vector2 road = new(0.5f * Screen.Width, 300f);
        InputDriver.PressMouse(road, Mouse.Left);
        StepFrames(2);
        Assert.Equal([0f, 1f], players.Select(static player => player.TouchController!.EnginePedalPosition));
        InputDriver.ReleaseMouse(road, Mouse.Left);
        InputDriver.PutFinger(11, road);
        StepFrames(2);
        Assert.All(players, static player =>
            Assert.Equal(TouchController.SteeringControlType.PhysicalPad, player.TouchController!.SteeringType)
        );
        InputDriver.LiftFinger(11, road);
        TouchController.Config own = Manager.PlayerProfile!.SettingsProfile.ControllerConfig;
        InputDriver.Tap(Key.G);
        StepFrames(2);
        Assert.Equal([false, true], players.Select(static player => player.Config.HasFlag(TouchController.Config.ManualTransmission)));
        Assert.Equal(own, Manager.PlayerProfile.SettingsProfile.ControllerConfig);
    }

    /// <summary>Turns only the first player's view with the stick. A stick that is bound to braking doesn't turn the view.</summary>
    private static void LookAsideWithTheStick(Racer[] players)
    {
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, 1f);
        StepFrames(60);
        Assert.Equal([true, false], players.Select(LooksAside));
        ControlBindings.Set(InputActionType.Brake, InputControlType.RightStickDown);
        StepFrames(60);
        Assert.Equal([false, false], players.Select(LooksAside));

        static bool LooksAside(Racer player) =>
            Vector3.Angle(player.View!.CurrentCamera!.Transform.Forward, player.Actor!.Transform.Forward) > 45f;
    }

    [Fact]
    public void RaceEventDeterminesThePermittedMenuActions()
    {
        DerbyMode race = Begin(1, laps: 1, GameDifficulty.Easy);
        Assert.Equal(1, race.RetrieveRacers(ActorType.RacePlayer).Count);
        Manager.RemovePermissions(GamePermissionFlags.MenuPauseRetry);
        RaceModePermissions always =
            RaceModePermissions.OptionsPauseMenu
            | RaceModePermissions.CanGiveUp
            | RaceModePermissions.CanQuitLeaderboard
            | RaceModePermissions.CanGoShopLeaderboard
            | RaceModePermissions.AllowPause;
        RaceModePermissions map = RaceModePermissions.UseGoToMapButtonForExit;
        Assert.Equal(always | map | RaceModePermissions.CanRetryLeaderboard, Ask(null, RaceModeModifier.None));
        Assert.Equal(always | RaceModePermissions.CanRetryLeaderboard, Ask(null, RaceModeModifier.CarEvent));
        Assert.Equal(always | RaceModePermissions.CanRetryLeaderboard, Ask(new Tuto(), RaceModeModifier.None));
        Assert.Equal(always | map | RaceModePermissions.CanReCompete, Ask(null, RaceModeModifier.DailyEvent));
        Assert.Equal(
            always | map | RaceModePermissions.CanReCompete | RaceModePermissions.CanPractice,
            Ask(new EventPvP { TicketsNeeded = true }, RaceModeModifier.None)
        );
        // Practice is free, so the player may retry at any time.
        race.RaceModeData!.SetParameterState(RaceModeDataParameters.PracticeMode, true);
        Assert.Equal(
            always | map | RaceModePermissions.CanCompete | RaceModePermissions.CanRetryPauseMenu | RaceModePermissions.CanRetryLeaderboard,
            Ask(new EventPvP { TicketsNeeded = true }, RaceModeModifier.None)
        );

        RaceModePermissions Ask(IRaceEvent? raceEvent, RaceModeModifier modifier)
        {
            race.RaceModeData!.Event = raceEvent;
            race.RaceModeData.Modifier = modifier;
            return ((RacePermissions)race.GetPermissions()!).Internal;
        }
    }

    /// <summary>If a player's gamepad turns off while the race loads, no other player gets their car.</summary>
    [Fact]
    public void LoadingRaceWaitsForALostGamepad()
    {
        Choose(2, laps: 1, GameDifficulty.Easy);
        InputDriver.Unplug(Pad);
        Await(static () => ConfirmDialogManager.Instance.TopMessage?.DialogUID == "MENUMULTIPLAYER_MISSINGDEVICE", "the question");
        var race = (DerbyMode)Manager.CurrentGameMode!;
        Await(() => race.Sequencer?.CurrentSequence is IIntroSequence && Manager.IsPaused(), "the lamps");
        StepFrames(300);
        Assert.False(race.IsRaceStarted);
        InputDriver.PlugIn(Pad, SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5);
        StepFrames(2);
        OneDevice.Tap(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Await(() => race.IsRaceStarted, "the start");
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
        Racer[] players = [.. race.RetrieveRacers(ActorType.RacePlayer)];
        // Each player sees the hints for their current device.
        Assert.Equal(
            ["R2  L ←  L2  L →", "W  A  S  D"],
            players.Select(static player =>
                player.View!.RaceHud!.GetComponentInChildren<UIDriveHints>()!.GetComponentInChildren<ControlHint>()!._label.Text
            )
        );
        InputDriver.Press(Key.W);
        StepFrames(2);
        Assert.Equal([0f, 1f], players.Select(static player => player.TouchController!.EnginePedalPosition));
        InputDriver.Release(Key.W);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(2);
        Assert.Equal([1f, 0f], players.Select(static player => player.TouchController!.EnginePedalPosition));

        // Driving doesn't answer the question.
        InputDriver.Unplug(Pad);
        Await(() => ConfirmDialogManager.Instance.TopMessage is not null && Manager.IsPaused(), "the question");
        InputDriver.Press(Key.W);
        DriveOn("keys");
        InputDriver.Release(Key.W);
        Quit("keys");
    }

    /// <summary>Another player still drives when the game asks for a lost gamepad. Their inputs must not end the race.</summary>
    [Fact]
    public void DrivingInputDoesNotAnswerTheLostGamepadDialog()
    {
        Begin(3, laps: 1, rivals: null, pads: 3);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0.4f);
        InputDriver.PressMouse(new Vector2(700f, 380f), Mouse.Right);
        StepFrames(2);
        InputDriver.Unplug(Pad + 1);
        Await(() => ConfirmDialogManager.Instance.TopMessage is not null && Manager.IsPaused(), "the question");
        DriveOn("pad");
        new OneDevice("mouse").Choose("Quit");
        InputDriver.ReleaseMouse(new Vector2(700f, 380f), Mouse.Right);
        DriveOn("pad");
        // The player releases the throttle for a moment and tries again.
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0f);
        StepFrames(60);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(40);
        DriveOn("pad");
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0f);

        // A press also counts if the player holds the button for a second.
        OneDevice hand = new("pad");
        StepFrames(50);
        hand.Step(MoveDirection.Right);
        InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(60);
        InputDriver.Release(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(50);
        Assert.Equal("GIVE_UP_SHARED", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
        hand.Choose("Cancel");

        // These constant inputs don't count as answers: a gamepad that lies on its trigger, a pedal that never returns to zero, and a worn stick.
        InputDriver.Push(Pad + 2, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, 0.4f);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, 0.3f);
        Quit("pad", pause: 700);
    }

    /// <summary>
    /// One player holds the throttle, the stick and the button that confirms in menus. The other can still answer the question about closing the window.
    /// </summary>
    [Fact]
    public void PlayerWhoHoldsTheControlsDoesNotBlockTheAnswersOfOthers()
    {
        DerbyMode race = Begin(2, laps: 1, GameDifficulty.Easy);
        OneDevice keys = new("keys");
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -1f);
        InputDriver.Press(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(30);
        CloseWindow();
        StepFrames(60);
        Assert.Equal("QUIT_SHARED", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
        keys.Step(MoveDirection.Right);
        Assert.Equal("Quit", OneDevice.Describe(OneDevice.Selected));
        keys.Choose("Cancel");
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);

        // Releasing the button doesn't press anything in the pause menu, and the held throttle still accelerates after the pause.
        Await(static () => Scenes.FindComponent<UIPauseMenu>() is { } menu && menu.IsEnabled(), "the pause menu");
        StepFrames(30);
        InputDriver.Release(Pad, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(120);
        Assert.True(Manager.IsPaused());
        Assert.Equal("Resume", OneDevice.Describe(OneDevice.Selected));
        keys.Press();
        Await(() => !Manager.IsPaused(), "the race");
        StepFrames(5);
        Assert.Equal(1f, race.RetrieveRacers(ActorType.RacePlayer)[0].TouchController!.EnginePedalPosition);
    }

    /// <summary>Steers now and then, and presses the button that would answer a question.</summary>
    private static void DriveOn(string device)
    {
        OneDevice hand = new(device);
        for (int i = 0; i < 8; i++)
        {
            StepFrames(40);
            hand.Step(MoveDirection.Right);
            hand.Press();
        }
        Assert.Equal("MENUMULTIPLAYER_MISSINGDEVICE", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
    }

    /// <summary>Quits the race instead of waiting for the lost gamepad. The game asks twice, so that no race ends by mistake.</summary>
    private void Quit(string device, int pause = 50)
    {
        OneDevice hand = new(device);
        foreach (string answer in new[] { "Quit", "Cancel", "Quit", "Retire" })
        {
            StepFrames(pause);
            Assert.Equal(
                answer == "Quit" ? "MENUMULTIPLAYER_MISSINGDEVICE" : "GIVE_UP_SHARED",
                ConfirmDialogManager.Instance.TopMessage?.DialogUID
            );
            hand.Choose(answer);
            // An extra press must not answer the next question.
            hand.Step(MoveDirection.Right);
            hand.Press();
        }
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
        Assert.False(Manager.IsPaused());
    }

    /// <summary>Players who have finished don't need their gamepads. They keep their position when the others quit.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FinishedPlayersNeedNoGamepad(bool isDeviceLost)
    {
        DerbyMode race = Begin(3, laps: 1, rivals: null, pads: 3);
        Racer[] players = [.. race.RetrieveRacers(ActorType.RacePlayer)];
        players[0].Actor!.IsAutomatic = true;
        Await(() => !players[0].TouchController!.IsEngineRunning, "the first player's finish");
        InputDriver.Unplug(Pad);
        StepFrames(30);
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
        Assert.False(Manager.IsPaused());

        // A player who still drives is asked for a device. Any key assigns them the keyboard, even Alt.
        InputDriver.Unplug(Pad + 1);
        Await(() => ConfirmDialogManager.Instance.TopMessage is not null && Manager.IsPaused(), "the question");
        OneDevice.Tap(Key.LeftAlt);
        Assert.Null(ConfirmDialogManager.Instance.TopMessage);
        // The player with the keyboard may take over the first player's gamepad, but only during a pause.
        InputDriver.PlugIn(Pad);
        foreach (bool isPaused in new[] { false, true })
        {
            if (isPaused)
                Manager.PauseGame();
            else if (Manager.IsPaused())
                Manager.ResumeGame();
            Await(() => Manager.IsPaused() == isPaused, "the pause or its end");
            OneDevice.Tap(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
            Assert.Equal(
                [-1, isPaused ? Pad : EngineInputDeviceManager.KeyboardId, Pad + 2],
                players.Select(static player => player.TouchController!.InputDevice.Slot)
            );
        }

        OneDevice hand = new("pad");
        if (isDeviceLost)
        {
            Manager.ResumeGame();
            InputDriver.Unplug(Pad + 2);
            Await(() => ConfirmDialogManager.Instance.TopMessage is not null && Manager.IsPaused(), "the question");
            StepFrames(60);
            hand.Choose("Quit");
            StepFrames(50);
        }
        else
        {
            StepFrames(60);
            hand.Choose("Retire");
            StepFrames(50);
        }
        Assert.Equal("GIVE_UP_SHARED", ConfirmDialogManager.Instance.TopMessage?.DialogUID);
        hand.Choose("Retire");
        Await(static () => Scenes.FindComponent<DerbyModeUI>() is { _screen.ActiveSelf: true }, "the result");
        Assert.Equal("Player 1", Scenes.FindComponent<DerbyModeUI>()!._leaderboard.WinnerName);
        Assert.False(Manager.IsPaused());
    }

    /// <summary>Starts a race from the main menu and waits for the start. The gamepads are assigned first, then the keyboard.</summary>
    private DerbyMode Begin(int players, int laps, GameDifficulty? rivals, int? pads = null)
    {
        Choose(players, laps, rivals, pads);
        AwaitMode(DunvikGameModes.Derby);
        var mode = (DerbyMode)Manager.CurrentGameMode!;
        Await(() => mode.Sequencer?.CurrentSequence is IIntroSequence, "the lamps");
        StepFrames(2);
        Assert.False(GamepadConnectionUI.Instance._bindingsPanelGo.ActiveSelf, "what the pad's buttons do lies over the lamps");
        Await(() => mode.IsRaceStarted, "the start");
        return mode;
    }

    /// <param name="pads">Number of gamepads. By default, all players except one have a gamepad.</param>
    private void Choose(int players, int laps, GameDifficulty? rivals, int? pads = null)
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        for (int pad = 1; pad <= (pads ?? players - 1); pad++)
            InputDriver.PlugIn(pad);
        StepFrames(90);
        InputManager.SetMinMaxActiveDevices(players, players, false);
        QuorVehicleProfile car = new VehicleProfileGeneratorSettings().GenerateProfile()!;
        // The car in the garage has the same ID as a player's car. Its rating must not affect the choice of AI rivals.
        AnalyticsManager
            .Instance.GetService<GameService>()!
            .VehicleStatistics.ComputeVehicleIP(new QuorVehicleProfile(car, 0), VehicleChange.Add);
        Await(static () => VehicleHelpers.GetVehicleIP(0, RoadType.Circuit) > 0, "its strength");
        var data = new MainMenuData
        {
            PlayerInformations =
            [
                .. InputManager.ActiveDevices.Select(device => new MainMenuData.PlayerInformationsContainer
                {
                    _inputdevice = device,
                    _vehicleProfile = car,
                }),
            ],
        };
        KivoRace race = FindSingleRace("Larkmoor");
        Manager.PushGameMode(
            DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!.FindTrack(race.TrackUID)!.LevelName,
            DunvikGameModes.Derby,
            new RaceModeData(
                null,
                race,
                RaceModeModifier.LocalMultiplayerArcade,
                RaceDataPresets.Default,
                RaceModeData.NoWearDownPerBlock,
                new RaceSettingsOverride(laps, true, true, rivals),
                data,
                data.MakePlayerVehicles()
            )
        );
    }
}
