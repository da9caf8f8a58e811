using SDL;
using Zorvik.Inputs;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.Kivo.Tools;
using Zorvik.Race;
using Zorvik.UI.RaceHUD;
using Zorvik.Vehicle;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>The player can switch between devices at any time during a race.</summary>
public sealed class RaceControlsTests : ShippedGameTest
{
    private readonly List<(ITouchController.Control Control, bool IsShown)> _controlEvents = [];
    private SingleRaceMode _race = null!;
    private TouchController _controls = null!;

    private Racer Player => _race.MainRacer!;

    [Fact]
    public void PlayerCanSwitchDevicesDuringARace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        _race = (SingleRaceMode)Manager.CurrentGameMode!;
        HoldTheClutchWithAFinger();
        LoseAPad();
        Await(() => _race.IsRaceStarted, "the start");
        _controls = Player.TouchController!;
        StepFrames(30);
        Assert.Equal(0f, _controls.EnginePedalPosition);
        LookAround(Player);
        _controls.ShowControlEvent += (control, isShown) => _controlEvents.Add((control, isShown));

        DriveWithKeys();
        SwitchFromKeysToAStick();
        CloseTheBindingsOfTheGamepad();
        FeelTheWall();
        PauseWhileACrashShakesTheView();
        UnplugTheGamepadWhileLookingBack();
        foreach (bool inPause in new[] { false, true })
        {
            LoseAPad(inPause);
            Assert.Equal(0f, _controls.EnginePedalPosition);
        }
        BrakeWithAKey();
        DriveWithFingers();
        DriveWithTheMouse();
        LoseAPad();
        Assert.Equal(0f, _controls.EnginePedalPosition);
        FinishWhileLookingBack();
        _race.OnQuit();
        AwaitMode(DunvikGameModes.MainMenu);
    }

    /// <summary>The player starts the race with a key and picks up the gamepad while the race loads.</summary>
    [Fact]
    public void RightStickTurnsTheViewEvenIfTheRaceWasStartedWithAKey()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        InputDriver.PlugIn(1);
        StepFrames(90);
        OneDevice.Tap(Key.K);
        OpenSingleRacePage().OnPlayButtonClicked();
        Await(() => Manager.CurrentGameMode is null, "the end of the menu");
        OneDevice.Tap(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        Racer player = race.MainRacer!;
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, 1f);
        StepFrames(90);
        Assert.True(Vector3.Angle(player.View!.CurrentCamera!.Transform.Forward, player.Actor!.Transform.Forward) > 45f);
    }

    /// <summary>Holds the clutch with a finger while the car waits on the grid.</summary>
    private void HoldTheClutchWithAFinger()
    {
        UIKivoSpecialCommand command = null!;
        Await(
            () =>
                (command = Scenes.FindComponent<UIKivoSpecialCommand>()!) is { _clutchSceneObject.ActiveInHierarchy: true }
                && !_race.IsInCinematic,
            "the clutch"
        );
        StepFrames(30);
        Span<Vector3> corners = stackalloc Vector3[4];
        ((UiRect)command._clutchSceneObject!.Transform).GetWorldCorners(corners);
        Vector2 clutch = (corners[0] + corners[2]) * 0.5f;
        InputDriver.PutFinger(9, clutch);
        StepFrames(5);
        Assert.False(command.IsClutchEngaged);
        InputDriver.LiftFinger(9, clutch);
        StepFrames(5);
        Assert.True(command.IsClutchEngaged);
    }

    private void DriveWithKeys()
    {
        InputDriver.Press(Key.W);
        InputDriver.Press(Key.A);
        StepFrames(10);
        Assert.True(_controls.SteeringControlPosition < -0.2f);
        Assert.Equal(1f, _controls.EnginePedalPosition);
        Assert.Empty(_controlEvents);
        // The player's setting for stability also applies to keys.
        Player.ChooseStabilityAssistance(0.25f);
        StepFrames(2);
        Assert.Equal(0.25f, Player.Actor!.Dynamics.StabilityAssistanceCoefficient);
        Player.ApplyAssistancesSettings();
    }

    /// <summary>Changes from the held keys to a stick. The steering continues from its current position.</summary>
    private void SwitchFromKeysToAStick()
    {
        InputDriver.PlugIn(1);
        StepFrames(90);
        float left = _controls.SteeringControlPosition;
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -1f);
        InputDriver.Release(Key.A);
        InputDriver.Release(Key.W);
        for (int i = 0; i < 5; i++)
        {
            StepFrames(1);
            Assert.Equal(left, _controls.SteeringControlPosition, 0.1f);
        }
    }

    /// <summary>Checks that the gamepad's bindings are shown until the player closes them, and that the trigger then accelerates.</summary>
    private void CloseTheBindingsOfTheGamepad()
    {
        GamepadConnectionUI panel = GamepadConnectionUI.Instance;
        Assert.True(panel._bindingsPanelGo.ActiveInHierarchy);
        Assert.True(panel.Container.ActiveSelf);
        Assert.True(panel.ConnectedGamepadGo.ActiveSelf);
        string trigger = MultiplatformInputsUIManager.Instance.GetIconFromCommand(InputActionType.Accel, InputManager.MainDevice);
        Assert.Contains(trigger, panel._captions[0].GetComponent<Label>()!.Text);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(2);
        InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Assert.False(panel._bindingsPanelGo.ActiveSelf);
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0.5f);
        StepFrames(2);
        Assert.InRange(_controls.EnginePedalPosition, 0.3f, 0.7f);
    }

    /// <summary>Checks that the gamepad vibrates more strongly at higher speed, and not because of a gentle touch.</summary>
    private void FeelTheWall()
    {
        Vector2 slow = Scrape(50f);
        Vector2 quick = Scrape(200f);
        Assert.True(slow.X > 0.1f && quick.X > slow.X + 0.2f && quick.Y < 0.1f, $"{slow}, {quick}");
        // The vibration ends when the car stands still.
        Assert.True(Scrape(0f).X < slow.X);
        Assert.All((bool[])[false, true], static isOpponent =>
            Assert.Null(CarVibrationManager.Instance.FindCollisionImpactVibrationParameters(isOpponent, 0.5f))
        );
    }

    /// <summary>Pauses during a crash. The view stays still during the pause and is level afterwards.</summary>
    private void PauseWhileACrashShakesTheView()
    {
        Dynamics car = Player.Actor!.Dynamics;
        car.TryRaiseFxEvent(
            new CollisionEventArgs(car)
            {
                CollisionType = CollisionType.Impact,
                Normal = car.Transform.Right,
                NormalVelocityInKmph = 200f,
                SlowdownCoefficient = 0.6f,
            },
            isEventRaisedOnMainThread: true
        );
        StepFrames(2);
        Manager.PauseGame();
        StepFrames(3);
        Assert.Equal(Vector2.Zero, Joysticks.GetRumble(1));
        Transform eye = CameraManager.MainFrameCurrentCameraTransform!;
        Vector3 place = eye.Position;
        Vector3 side = eye.Right;
        StepFrames(20);
        Assert.Equal((place, side), (eye.Position, eye.Right));
        Assert.True(MathF.Abs(side.Y) > 0.005f, $"{side}");
        Manager.ResumeGame();
        Await(() => !Manager.IsPaused(), "the race to go on");
        StepFrames(120);
        Assert.InRange(eye.Right.Y, -0.001f, 0.001f);
    }

    /// <summary>Looks back with the gamepad and unplugs it. The player then steers with a key and looks ahead again.</summary>
    private void UnplugTheGamepadWhileLookingBack()
    {
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK);
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Rear, Player.View!.CameraType);
        Vector3 sight = CameraManager.MainFrameCurrentCameraTransform!.Forward;
        Assert.True(Vector3.Dot(sight, Player.Actor!.Dynamics.ForwardVector) < -0.9f);
        InputDriver.Unplug(1);
        AssertPausedAndResume();
        InputDriver.Press(Key.D);
        StepFrames(20);
        Assert.Equal(RaceModeCameraType.Follow, Player.View.CameraType);
        GamepadConnectionUI panel = GamepadConnectionUI.Instance;
        Assert.True(panel.Container.ActiveInHierarchy);
        Assert.True(panel.DisconnectedGamepagGo.ActiveSelf);
        Assert.False(panel.ConnectedGamepadGo.ActiveSelf);
        Assert.True(_controls.SteeringControlPosition > 0.2f);
        Assert.Equal(0f, _controls.EnginePedalPosition);
        InputDriver.Release(Key.D);
        StepFrames(5);
    }

    private void BrakeWithAKey()
    {
        InputDriver.Press(Key.S);
        StepFrames(5);
        AssertPedals(engine: 0f, brake: 1f);
        InputDriver.Release(Key.S);
        StepFrames(5);
    }

    /// <summary>Steers and brakes with two fingers. The car accelerates by itself, and the touch controls are shown for a while.</summary>
    private void DriveWithFingers()
    {
        Assert.Equal("", SeenPedals());
        InputDriver.PutFinger(5, new Vector2(60f, 400f));
        StepFrames(20);
        Assert.Equal("Brake SteerLeft SteerRight", SeenPedals());
        Assert.True(_controls.SteeringControlPosition < -0.1f);
        Assert.Equal(1f, _controls.EnginePedalPosition);
        InputDriver.PutFinger(6, new Vector2(700f, 330f));
        StepFrames(2);
        AssertPedals(engine: 0f, brake: 1f);
        InputDriver.LiftFinger(6, new Vector2(700f, 330f));
        InputDriver.LiftFinger(5, new Vector2(60f, 400f));
        StepFrames(3);
        AssertPedals(engine: 1f, brake: 0f);
        Assert.Contains((ITouchController.Control.SteerLeft, true), _controlEvents);
        Assert.Contains((ITouchController.Control.Brake, true), _controlEvents);
    }

    /// <summary>Steers with the pointer and brakes with the right mouse button. The touch controls disappear.</summary>
    private void DriveWithTheMouse()
    {
        InputDriver.PressMouse(new Vector2(1000f, 300f), Mouse.Right);
        StepFrames(20);
        Assert.True(_controls.SteeringControlPosition > 0.2f);
        AssertPedals(engine: 0f, brake: 1f);
        InputDriver.ReleaseMouse(new Vector2(1000f, 300f), Mouse.Right);
        StepFrames(2);
        Assert.Equal(0f, _controls.BrakingControlPedalPosition);
        StepFrames(90);
        Assert.Equal("", SeenPedals());
    }

    /// <summary>Finishes with the rear view and a vibrating gamepad. Both end after the finish.</summary>
    private void FinishWhileLookingBack()
    {
        InputDriver.PlugIn(1);
        StepFrames(90);
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(5);
        Assert.True(Scrape(200f).X > 0.1f);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK);
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Rear, Player.View!.CameraType);
        IRaceModeSequence finish = _race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        _race.Sequencer!.PushSequence(finish);
        Await(() => _race.IsFinished, "the finish");
        StepFrames(5);
        Assert.Equal(Vector2.Zero, Scrape(200f));
        Assert.Equal(RaceModeCameraType.Follow, Player.View.CameraType);
    }

    /// <summary>Checks the keys for changing the view and for looking back, also with a pause or a rewind.</summary>
    private void LookAround(Racer player)
    {
        string seen = "";
        for (int i = 0; i < 5; i++)
            seen += $"{Tap(Key.C)} ";
        Assert.Equal("Cockpit Internal Bumper Follow Cockpit ", seen);

        InputDriver.Press(Key.B);
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Rear, player.View!.CameraType);
        // If the game ended now, the next race mustn't begin with the rear view.
        Assert.True(StoredPrefsHelper.TryGetInt(KivoConstants.CAMERA_VIEW_CHOICE, out int stored));
        Assert.Equal(RaceModeCameraType.Cockpit, (RaceModeCameraType)stored);
        Manager.PauseGame();
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Cockpit, player.View.CameraType);
        InputDriver.Release(Key.B);
        Manager.ResumeGame();
        Await(() => !Manager.IsPaused(), "the race to go on");
        StepFrames(30);

        InputDriver.Press(Key.B);
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Rear, player.View.CameraType);
        player.OnRewindStarted(true, 1, true);
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Cockpit, player.View.CameraType);
        player.OnRewindStarted(false, 0, false);
        InputDriver.Release(Key.B);
        StepFrames(3);
        for (int i = 0; i < 3; i++)
            Tap(Key.C);
        Assert.Equal(RaceModeCameraType.Follow, player.View.CameraType);

        RaceModeCameraType Tap(Key key)
        {
            InputDriver.Press(key);
            StepFrames(3);
            InputDriver.Release(key);
            StepFrames(3);
            return player.View!.CameraType;
        }
    }

    /// <summary>Disconnects the gamepad while the player accelerates, then resumes the paused race.</summary>
    private void LoseAPad(bool inPause = false)
    {
        InputDriver.PlugIn(1);
        StepFrames(90);
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(5);
        if (_controls is not null)
            Assert.Equal(1f, _controls.EnginePedalPosition);
        if (inPause)
            Manager.PauseGame();
        InputDriver.Unplug(1);
        AssertPausedAndResume();
    }

    /// <summary>Checks that the loss of the gamepad has paused the race, and resumes it.</summary>
    private void AssertPausedAndResume()
    {
        StepFrames(5);
        Assert.True(Manager.IsPaused());
        Manager.ResumeGame();
        Await(() => !Manager.IsPaused(), "the race to go on");
        StepFrames(5);
    }

    private void AssertPedals(float engine, float brake)
    {
        Assert.Equal(engine, _controls.EnginePedalPosition);
        Assert.Equal(brake, _controls.BrakingControlPedalPosition);
    }

    private static string SeenPedals() =>
        string.Join(
            ' ',
            Scenes
                .FindComponents<UIRacePedal>()
                .Where(static pedal => pedal._canvasGroup.Alpha > 0f)
                .Select(static pedal => pedal._controlType.ToString())
                .Order()
        );

    /// <summary>Returns the gamepad's vibration while the car's left side scrapes along a wall.</summary>
    private Vector2 Scrape(float speed)
    {
        Dynamics car = _controls.RacerView!.Racer!.Actor!.Dynamics;
        for (int i = 0; i < 4; i++)
        {
            car.TryRaiseFxEvent(
                new CollisionEventArgs(car)
                {
                    CollisionType = CollisionType.Friction,
                    LocalPosition = new Vector3(-1f, 0f, 0f),
                    TangentialVelocityInKmph = speed,
                },
                isEventRaisedOnMainThread: true
            );
            StepFrames(1);
        }
        return Joysticks.GetRumble(1);
    }
}
