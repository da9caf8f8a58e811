using SDL;
using Zorvik.Kivo.UI;
using Zorvik.UI;
using Zorvik.UI.RaceHUD;
using static SDL.SDL_GamepadButton;

namespace Zorvik.Tests.Game;

/// <summary>Operates the game like a player who has a single device: "pad", "keys", "mouse" or "finger".</summary>
public sealed class OneDevice(string device)
{
    private const int Pad = 1;

    /// <summary>Frames to wait after a press, until an experienced player has seen its effect.</summary>
    private const int FramesPerPress = 24;

    private static readonly (MoveDirection Way, Key Key, SDL_GamepadButton Button)[] _steps =
    [
        (MoveDirection.Down, Key.DownArrow, SDL_GAMEPAD_BUTTON_DPAD_DOWN),
        (MoveDirection.Up, Key.UpArrow, SDL_GAMEPAD_BUTTON_DPAD_UP),
        (MoveDirection.Right, Key.RightArrow, SDL_GAMEPAD_BUTTON_DPAD_RIGHT),
        (MoveDirection.Left, Key.LeftArrow, SDL_GAMEPAD_BUTTON_DPAD_LEFT),
    ];

    private int _presses;

    public bool IsPointer => device is "mouse" or "finger";

    /// <summary>Whether <see cref="Press()"/> presses twice, with a varying pause in between.</summary>
    public bool DoublesPresses { get; init; }

    /// <summary>The control that a press would activate now.</summary>
    public static Selectable? Selected =>
        EventSystem.Current?.Selected is { } selected && selected != null ? selected.GetComponent<Selectable>() : null;

    public static string Describe(Selectable? control) =>
        control == null ? "nothing" : control.GetComponentInChildren<Label>()?.Text ?? control.Name;

    public void PlugIn()
    {
        if (device == "pad")
            InputDriver.PlugIn(Pad);
    }

    /// <summary>Goes to the control with this text or name, and presses it.</summary>
    public void Choose(string text) => Choose(control => IsCalled(control, text), text);

    public void Choose(Selectable control) => Choose(other => ReferenceEquals(other, control), Describe(control));

    public void Choose(Func<Selectable, bool> isWanted, string what)
    {
        if (IsPointer)
        {
            Point(
                Selectable.All.FirstOrDefault(control =>
                    control.IsActiveAndEnabled && control.IsInteractable() && isWanted(control) && IsVisible(control)
                ) ?? throw new Xunit.Sdk.XunitException($"\"{what}\" isn't on the screen, or can't be pressed")
            );
        }
        else
        {
            GoTo(isWanted, what);
            Press();
        }
    }

    /// <summary>
    /// Selects a control and presses it only once, even with <see cref="DoublesPresses"/>. A second press would switch a toggle back.
    /// </summary>
    public void ChooseOnce(Selectable control) => ChooseOnce(other => ReferenceEquals(other, control), Describe(control));

    public void ChooseOnce(string text) => ChooseOnce(control => IsCalled(control, text), text);

    /// <summary>
    /// Moves the selection to a matching control by the shortest path of single steps. Doesn't find controls that only appear after a press.
    /// </summary>
    public void GoTo(Func<Selectable, bool> isWanted, string what)
    {
        for (int i = 0; i < 60; i++)
        {
            if (Selected is { } here && isWanted(here))
                return;
            if (FindStep(isWanted) is not { } step)
                break;
            Step(step);
        }
        throw new Xunit.Sdk.XunitException(
            $"no way from \"{Describe(Selected)}\" to \"{what}\" by {device}. Within reach: "
                + string.Join(", ", Reach().Select(static found => Describe(found.Control)))
        );
    }

    public void Step(MoveDirection way)
    {
        (_, Key key, SDL_GamepadButton button) = Array.Find(_steps, step => step.Way == way);
        if (device == "pad")
            Tap(button);
        else
            Tap(key);
    }

    /// <summary>Presses the selected control.</summary>
    public void Press()
    {
        // These pauses are so short that the game must ignore the second press.
        if (DoublesPresses)
            Press(pause: 5 * (1 + _presses++ % 3));
        Press(FramesPerPress);
    }

    /// <param name="pause">Frames until the next action.</param>
    public void Press(int pause)
    {
        if (device == "pad")
            Tap(SDL_GAMEPAD_BUTTON_SOUTH, pause);
        else
            Tap(Key.Return, pause);
    }

    public void GoBack()
    {
        if (device == "pad")
            Tap(SDL_GAMEPAD_BUTTON_EAST);
        else if (device == "keys")
            Tap(Key.Escape);
        else
            Choose("Back");
    }

    /// <summary>Turns the cards of a reward one after the other, until all have been seen.</summary>
    public void SkipReveal()
    {
        KivoRewardFeedbackManager reveal = KivoRewardFeedbackManager.Instance;
        for (int i = 0; i < 60 && reveal.IsShowing; i++)
        {
            if (!IsPointer)
                Press();
            else if (reveal._closeClicker.SceneObject.ActiveInHierarchy)
                Point(reveal._closeClicker);
            else
                Point(new Vector2(Screen.Width, Screen.Height) * 0.5f);
        }
        Assert.False(reveal.IsShowing);
    }

    public void Pause()
    {
        if (device == "pad")
            Tap(SDL_GAMEPAD_BUTTON_START);
        else if (device == "keys")
            Tap(Key.Escape);
        else
            Point(Scenes.FindComponent<IUIRaceHud>()!._pauseButton!);
        StepFrames(30);
    }

    /// <summary>Holds or releases the throttle in a race.</summary>
    public void Accelerate(bool accelerates)
    {
        Vector2 road = new(700f, 380f);
        if (device == "pad")
            InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, accelerates ? 1f : 0f);
        else if (device == "keys" && accelerates)
            InputDriver.Press(Key.W);
        else if (device == "keys")
            InputDriver.Release(Key.W);
        else if (device == "mouse" && accelerates)
            InputDriver.PressMouse(road);
        else if (device == "mouse")
            InputDriver.ReleaseMouse(road);
        // The first touch switches to the touch controls, with which the car accelerates by itself.
        else if (accelerates)
            Point(road);
        StepFrames(2);
    }

    /// <summary>Brakes and steers to the right until called with false.</summary>
    public void BrakeAndSteerRight(bool does)
    {
        const int brakes = 6;
        const int steers = 7;
        Vector2 road = new(Screen.Width * 0.7f, Screen.Height * 0.1f);
        Vector2 edge = new(Screen.Width * 0.95f, Screen.Height * 0.1f);
        switch (device)
        {
            case "pad":
                InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, does ? 1f : 0f);
                InputDriver.Push(Pad, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, does ? 1f : 0f);
                break;
            case "keys" when does:
                InputDriver.Press(Key.DownArrow);
                InputDriver.Press(Key.RightArrow);
                break;
            case "keys":
                InputDriver.Release(Key.DownArrow);
                InputDriver.Release(Key.RightArrow);
                break;
            case "mouse" when does:
                InputDriver.MoveMouse(edge);
                InputDriver.PressMouse(edge, Mouse.Right);
                break;
            case "mouse":
                InputDriver.ReleaseMouse(edge, Mouse.Right);
                break;
            case "finger" when does:
                InputDriver.PutFinger(brakes, road);
                InputDriver.PutFinger(steers, edge);
                break;
            case "finger":
                InputDriver.LiftFinger(brakes, road);
                InputDriver.LiftFinger(steers, edge);
                break;
        }
    }

    /// <summary>Drags from one element to another, slowly enough for code that follows the pointer's movement.</summary>
    public void Drag(Component what, Component target)
    {
        const int finger = 5;
        const int steps = 30;
        Vector2 from = FindMiddle(what);
        Vector2 to = FindMiddle(target);
        if (device == "finger")
            InputDriver.PutFinger(finger, from);
        else
        {
            InputDriver.MoveMouse(from);
            StepFrames(2);
            InputDriver.PressMouse(from);
        }
        for (int i = 1; i <= steps + 5; i++)
        {
            StepFrames(1);
            Vector2 at = Vector2.Lerp(from, to, MathF.Min(1f, (float)i / steps));
            if (device == "finger")
                InputDriver.MoveFinger(finger, at);
            else
                InputDriver.MoveMouse(at);
        }
        StepFrames(2);
        if (device == "finger")
            InputDriver.LiftFinger(finger, to);
        else
            InputDriver.ReleaseMouse(to);
        StepFrames(20);
    }

    /// <summary>
    /// Scrolls a row until a control in it is visible. Does nothing for keys and gamepads, because selecting the control scrolls the row.
    /// </summary>
    public void Scroll(ScrollView row, Component target)
    {
        if (!IsPointer)
            return;
        InputDriver.MoveMouse(FindMiddle(row.Viewport));
        for (int i = 0; i < 100 && !IsVisible(target); i++)
        {
            InputDriver.Scroll(new Vector2(0f, FindMiddle(target).X < Screen.Width * 0.5f ? 1f : -1f));
            StepFrames(10);
        }
    }

    public void Point(Component target) => Point(FindMiddle(target));

    public static Vector2 FindMiddle(Component target)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((UiRect)target.Transform).GetWorldCorners(corners);
        return (corners[0] + corners[2]) * 0.5f;
    }

    /// <summary>Returns whether the control is on the screen, and not covered by another one.</summary>
    private static bool IsVisible(Component target) =>
        EventSystem.HitAt(FindMiddle(target)).Target is { } hit && hit != null && hit.Transform.IsChildOf(target.Transform);

    public void Point(Vector2 place)
    {
        if (device == "finger")
        {
            InputDriver.PutFinger(5, place);
            StepFrames(4);
            InputDriver.LiftFinger(5, place);
            StepFrames(2);
        }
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

    public static void Tap(Key key, int pause = FramesPerPress)
    {
        InputDriver.Press(key);
        StepFrames(4);
        InputDriver.Release(key);
        StepFrames(pause);
    }

    public static void Tap(SDL_GamepadButton button, int pause = FramesPerPress)
    {
        InputDriver.Press(Pad, button);
        StepFrames(4);
        InputDriver.Release(Pad, button);
        StepFrames(pause);
    }

    private static bool IsCalled(Selectable control, string text) =>
        control.Name == text || control.GetComponentInChildren<Label>()?.Text == text;

    private void ChooseOnce(Func<Selectable, bool> isWanted, string what)
    {
        if (IsPointer)
            Choose(isWanted, what);
        else
        {
            GoTo(isWanted, what);
            Press(FramesPerPress);
        }
    }

    private static void StepFrames(int count) => EngineTest.StepFrames(count);

    private static MoveDirection? FindStep(Func<Selectable, bool> isWanted) =>
        Reach().FirstOrDefault(found => isWanted(found.Control)).First;

    /// <summary>Returns all controls within reach, the nearest first, each with the first step towards it.</summary>
    private static IEnumerable<(Selectable Control, MoveDirection? First)> Reach()
    {
        if (Selected is not { } here)
            yield break;
        HashSet<Selectable> seen = [here];
        Queue<(Selectable Control, MoveDirection? First)> open = new([(here, null)]);
        while (open.TryDequeue(out (Selectable Control, MoveDirection? First) place))
        {
            if (place.First is not null)
                yield return place;
            foreach ((MoveDirection way, _, _) in _steps)
            {
                // These directions change the slider's own value.
                if (place.Control is Slider && way is (MoveDirection.Left or MoveDirection.Right))
                    continue;
                Selectable? next = way switch
                {
                    MoveDirection.Down => place.Control.FindSelectableOnDown(),
                    MoveDirection.Up => place.Control.FindSelectableOnUp(),
                    MoveDirection.Right => place.Control.FindSelectableOnRight(),
                    _ => place.Control.FindSelectableOnLeft(),
                };
                if (next != null && seen.Add(next))
                    open.Enqueue((next, place.First ?? way));
            }
        }
    }
}
