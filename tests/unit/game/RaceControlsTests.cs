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
    private TouchController _controls = null!;

    [Fact]
    public void PlayerCanSwitchDevicesDuringARace()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        OpenSingleRacePage().OnPlayButtonClicked();
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        // On the grid a finger can hold the clutch, too.
        UIKivoSpecialCommand command = null!;
        Await(
            () =>
                (command = Scenes.FindComponent<UIKivoSpecialCommand>()!) is { _clutchSceneObject.ActiveInHierarchy: true }
                && !race.IsInCinematic,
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
        LoseAPad();
        Await(() => race.IsRaceStarted, "the start");
        _controls = race.MainRacer!.TouchController!;
        StepFrames(30);
        Assert.Equal(0f, _controls.EnginePedalPosition);
        LookAround(race.MainRacer);
        List<(ITouchController.Control, bool)> shown = [];
        _controls.ShowControlEvent += (control, isShown) => shown.Add((control, isShown));

        InputDriver.Press(Key.W);
        InputDriver.Press(Key.A);
        StepFrames(10);
        float left = _controls.SteeringControlPosition;
        Assert.True(left < -0.2f && _controls.EnginePedalPosition == 1f);
        Assert.Empty(shown);
        // The player's setting for stability also applies to keys.
        race.MainRacer.ChooseStabilityAssistance(0.25f);
        StepFrames(2);
        Assert.Equal(0.25f, race.MainRacer.Actor!.Dynamics.StabilityAssistanceCoefficient);
        race.MainRacer.ApplyAssistancesSettings();

        // When the player changes to a stick, the steering continues from its current position.
        InputDriver.PlugIn(1);
        StepFrames(90);
        left = _controls.SteeringControlPosition;
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -1f);
        InputDriver.Release(Key.A);
        InputDriver.Release(Key.W);
        for (int i = 0; i < 5; i++)
        {
            StepFrames(1);
            Assert.Equal(left, _controls.SteeringControlPosition, 0.1f);
        }
        // The gamepad's bindings are shown until the player closes them.
        GamepadConnectionUI panel = GamepadConnectionUI.Instance;
        Assert.True(panel._bindingsPanelGo.ActiveInHierarchy && panel.Container.ActiveSelf && panel.ConnectedGamepadGo.ActiveSelf);
        Assert.Contains(
            MultiplatformInputsUIManager.Instance.GetIconFromCommand(InputActionType.Accel, InputManager.MainDevice),
            panel._captions[0].GetComponent<Label>()!.Text
        );
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(2);
        InputDriver.Release(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Assert.False(panel._bindingsPanelGo.ActiveSelf);
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 0.5f);
        StepFrames(2);
        Assert.InRange(_controls.EnginePedalPosition, 0.3f, 0.7f);
        Assert.True(
            Scrape(50f) is var slow && Scrape(200f) is var quick && slow.X > 0.1f && quick.X > slow.X + 0.2f && quick.Y < 0.1f,
            $"{slow}, {quick}"
        );
        // The vibration ends when the car stands still, and a gentle touch doesn't start one.
        Assert.True(Scrape(0f).X < slow.X);
        Assert.All((bool[])[false, true], static isOpponent =>
            Assert.Null(CarVibrationManager.Instance.FindCollisionImpactVibrationParameters(isOpponent, 0.5f))
        );
        // A crash shakes the view. The view stays still during a pause and is level afterwards.
        Dynamics car = race.MainRacer.Actor!.Dynamics;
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
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK);
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Rear, race.MainRacer.View!.CameraType);
        Assert.True(Vector3.Dot(CameraManager.MainFrameCurrentCameraTransform!.Forward, car.ForwardVector) < -0.9f);
        InputDriver.Unplug(1);
        AssertPausedAndResume();
        InputDriver.Press(Key.D);
        StepFrames(20);
        Assert.Equal(RaceModeCameraType.Follow, race.MainRacer.View.CameraType);
        Assert.True(panel.Container.ActiveInHierarchy && panel.DisconnectedGamepagGo.ActiveSelf && !panel.ConnectedGamepadGo.ActiveSelf);
        Assert.True(_controls.SteeringControlPosition > 0.2f && _controls.EnginePedalPosition == 0f);
        InputDriver.Release(Key.D);
        StepFrames(5);
        foreach (bool inPause in (bool[])[false, true])
        {
            LoseAPad(inPause);
            Assert.Equal(0f, _controls.EnginePedalPosition);
        }
        InputDriver.Press(Key.S);
        StepFrames(5);
        Assert.Equal((0f, 1f), (_controls.EnginePedalPosition, _controls.BrakingControlPedalPosition));
        InputDriver.Release(Key.S);
        StepFrames(5);

        // Touch controls: the car accelerates by itself, and the controls are shown for a while.
        Assert.Equal("", SeenPedals());
        InputDriver.PutFinger(5, new Vector2(60f, 400f));
        StepFrames(20);
        Assert.Equal("Brake SteerLeft SteerRight", SeenPedals());
        Assert.True(_controls.SteeringControlPosition < -0.1f && _controls.EnginePedalPosition == 1f);
        InputDriver.PutFinger(6, new Vector2(700f, 330f));
        StepFrames(2);
        Assert.Equal((0f, 1f), (_controls.EnginePedalPosition, _controls.BrakingControlPedalPosition));
        InputDriver.LiftFinger(6, new Vector2(700f, 330f));
        InputDriver.LiftFinger(5, new Vector2(60f, 400f));
        StepFrames(3);
        Assert.Equal((1f, 0f), (_controls.EnginePedalPosition, _controls.BrakingControlPedalPosition));
        Assert.Contains((ITouchController.Control.SteerLeft, true), shown);
        Assert.Contains((ITouchController.Control.Brake, true), shown);

        // The pointer steers, and the right mouse button brakes.
        InputDriver.PressMouse(new Vector2(1000f, 300f), Mouse.Right);
        StepFrames(20);
        Assert.True(_controls.SteeringControlPosition > 0.2f);
        Assert.Equal((0f, 1f), (_controls.EnginePedalPosition, _controls.BrakingControlPedalPosition));
        InputDriver.ReleaseMouse(new Vector2(1000f, 300f), Mouse.Right);
        StepFrames(2);
        Assert.Equal(0f, _controls.BrakingControlPedalPosition);
        StepFrames(90);
        Assert.Equal("", SeenPedals());
        LoseAPad();
        Assert.Equal(0f, _controls.EnginePedalPosition);

        // After the finish, the gamepad stops vibrating, and the rear view ends.
        InputDriver.PlugIn(1);
        StepFrames(90);
        InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(5);
        Assert.True(Scrape(200f).X > 0.1f);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK);
        StepFrames(3);
        Assert.Equal(RaceModeCameraType.Rear, race.MainRacer.View.CameraType);
        IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
        ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
        race.Sequencer!.PushSequence(finish);
        Await(() => race.IsFinished, "the finish");
        StepFrames(5);
        Assert.Equal(Vector2.Zero, Scrape(200f));
        Assert.Equal(RaceModeCameraType.Follow, race.MainRacer.View.CameraType);
        race.OnQuit();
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
        Assert.True(
            StoredPrefsHelper.TryGetInt(KivoConstants.CAMERA_VIEW_CHOICE, out int stored) && stored == (int)RaceModeCameraType.Cockpit
        );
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
