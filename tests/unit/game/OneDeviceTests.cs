using MessageBoard;
using SDL;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using static GameManager;
using static SDL.SDL_GamepadButton;

namespace Zorvik.Tests.Game;

/// <summary>A player's whole way with one device alone: terms, menu, race, pause, result, another race, and home.</summary>
public sealed class OneDeviceTests : ShippedGameTest
{
    private static string Chosen => EventSystem.Current!.Selected is { } selected && selected != null
        ? selected.GetComponentInChildren<Label>()?.Text ?? selected.Name : "nothing";

    [Theory]
    [InlineData("pad")]
    [InlineData("keys")]
    [InlineData("mouse")]
    [InlineData("finger")]
    public void ItIsEnoughForARace(string device)
    {
        Launch();
        Learner.HasDoneLessons();
        if (device == "pad") InputDriver.PlugIn(1);
        AwaitMode(DunvikGameModes.EULA);
        StepFrames(30);
        Choose(device, "Accept");
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(90);
        if (device is "mouse" or "finger")
        {
            Choose(device, "Settings");
            Assert.True(Scenes.FindComponent<SettingsMenuPanel>()!.SceneObject.ActiveInHierarchy);
            Leave(device);
            Assert.False(Scenes.FindComponent<QuitGamePopup>()!._root.ActiveSelf, "one press closes one thing");
        }
        Choose(device, "Single race", stepsDown: 2);
        StepFrames(60);
        // The first press shows a page, the second leads into it.
        if (device == "pad") Tap(SDL_GAMEPAD_BUTTON_SOUTH);
        else if (device == "keys") Tap(Key.Return);
        Choose(device, "Race");
        AwaitMode(DunvikGameModes.Single);
        var race = (SingleRaceMode)Manager.CurrentGameMode!;
        Await(() => race.IsRaceStarted, "the start");
        Drive(device, accelerates: true);
        StepFrames(180);
        Assert.True(race.MainRacer!.Actor!.Dynamics.LongitudinalVelocity > 15f,
            $"{race.MainRacer.Actor.Dynamics.LongitudinalVelocity} m/s");
        Drive(device, accelerates: false);

        Pause(device);
        Assert.True(Manager.IsPaused());
        UIPauseMenu pause = Scenes.FindComponent<UIPauseMenu>()!;
        Choose(device, "Settings");
        AssertTop("Game parameters");
        bool isAnswered = false;
        ConfirmDialogManager.Instance.QueueDialog("RETURN_TITLE_SCREEN", _ => isAnswered = true, true, false, true);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is { IsInteractable: true }, "the question");
        StepFrames(40);
        AssertTop(Scenes.FindComponent<UIMessageBoard>()!.Name);
        Choose(device, "Cancel");
        Assert.True(isAnswered);
        Await(static () => Scenes.FindComponent<UIMessageBoard>() is null, "the question to go");
        AssertTop("Game parameters");
        Leave(device);
        AssertTop(pause.Name);
        Choose(device, "Drive on", isAbove: true);
        Await(() => !Manager.IsPaused(), "the race to go on");
        StepFrames(120);
        Finish();
        Choose(device, "Race again");
        Await(() => race.IsRaceStarted && !race.IsFinished, "the next start");
        StepFrames(60);
        if (device is "keys" or "pad")
        {
            Finish();
            Leave(device);
        }
        else
        {
            Pause(device);
            Choose(device, "Give up");
        }
        AwaitMode(DunvikGameModes.MainMenu);

        void Finish()
        {
            IRaceModeSequence finish = race.GetSequence(RaceModeSequence.Finish)!;
            ((IFinishSequence)finish).Initialize(FinishState.RaceComplete);
            race.Sequencer!.PushSequence(finish);
            Await(static () => Scenes.FindComponent<SingleModeEndRacePanel>() is { _panelParent.ActiveInHierarchy: true }, "the result");
            StepFrames(60);
        }
    }

    /// <summary>The screen that holds the keys, and what they would press.</summary>
    private static void AssertTop(string screen)
    {
        MenuContext top = MenuContext.MenuContextManager.GetLastContext()!;
        Assert.StartsWith(screen, top.Handler!.Name, StringComparison.Ordinal);
        Assert.True(EventSystem.Current!.Selected!.Transform.IsChildOf(top.Handler.Transform), $"{Chosen} lies elsewhere");
    }

    private static void Leave(string device)
    {
        if (device == "pad") Tap(SDL_GAMEPAD_BUTTON_EAST);
        else if (device == "keys") Tap(Key.Escape);
        else Choose(device, "Back");
    }

    private static void Drive(string device, bool accelerates)
    {
        Vector2 road = new(700f, 380f);
        if (device == "pad") InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, accelerates ? 1f : 0f);
        else if (device == "keys" && accelerates) InputDriver.Press(Key.W);
        else if (device == "keys") InputDriver.Release(Key.W);
        else if (device == "mouse" && accelerates) InputDriver.PressMouse(road);
        else if (device == "mouse") InputDriver.ReleaseMouse(road);
        // A finger only brakes and steers.
        else if (accelerates) Touch(road);
        StepFrames(2);
    }

    private static void Pause(string device)
    {
        if (device == "pad") Tap(SDL_GAMEPAD_BUTTON_START);
        else if (device == "keys") Tap(Key.Escape);
        else Point(device, Scenes.FindComponent<IUIRaceHud>()!._pauseButton!);
        StepFrames(30);
    }

    /// <param name="stepsDown">From there on it lies beside.</param>
    private static void Choose(string device, string text, int stepsDown = 10, bool isAbove = false)
    {
        if (device is "mouse" or "finger")
        {
            Point(device, Selectable.All.First(control => control.IsActiveAndEnabled
                && control.GetComponentInChildren<Label>()?.Text == text));
            return;
        }
        for (int i = 0; i < 10 && Chosen != text; i++)
        {
            bool isDown = i < stepsDown;
            if (device == "pad") Tap(isAbove ? SDL_GAMEPAD_BUTTON_DPAD_UP : isDown ? SDL_GAMEPAD_BUTTON_DPAD_DOWN : SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
            else Tap(isAbove ? Key.UpArrow : isDown ? Key.DownArrow : Key.RightArrow);
        }
        Assert.Equal(text, Chosen);
        if (device == "pad") Tap(SDL_GAMEPAD_BUTTON_SOUTH);
        else Tap(Key.Return);
    }

    private static void Point(string device, Component target)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((UiRect)target.Transform).GetWorldCorners(corners);
        Vector2 place = (corners[0] + corners[2]) * 0.5f;
        if (device == "finger") Touch(place);
        else
        {
            InputDriver.MoveMouse(place);
            StepFrames(2);
            InputDriver.PressMouse(place);
            StepFrames(3);
            InputDriver.ReleaseMouse(place);
        }
        StepFrames(20);
    }

    private static void Touch(Vector2 place)
    {
        InputDriver.PutFinger(5, place);
        StepFrames(4);
        InputDriver.LiftFinger(5, place);
        StepFrames(2);
    }

    private static void Tap(Key key)
    {
        InputDriver.Press(key);
        StepFrames(4);
        InputDriver.Release(key);
        StepFrames(20);
    }

    private static void Tap(SDL_GamepadButton button)
    {
        InputDriver.Press(1, button);
        StepFrames(4);
        InputDriver.Release(1, button);
        StepFrames(20);
    }
}
