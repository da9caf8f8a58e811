using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadAxis;
using static SDL.SDL_GamepadButton;
using static SDL.SDL_Scancode;

namespace Zorvik.Tests.Input;

public sealed class InputDevicesTests : EngineTest
{
    private static string Fingers() =>
        string.Join(" ", Enumerable.Range(0, Touches.Count).Select(Touches.Get).Select(touch => $"{touch.FingerId}{touch.Phase}"));

    private static string[] Frames(int count)
    {
        string[] seen = new string[count];
        for (int i = 0; i < count; i++)
        {
            GameLoop.Step();
            seen[i] = Fingers();
        }
        return seen;
    }

    [Fact]
    public void KeyStatesChangeOnlyBetweenFrames()
    {
        InputDriver.Press(Key.A);
        InputDriver.Tap(Key.Escape);
        Assert.False(Keyboard.IsHeld(Key.A));
        GameLoop.Step();
        Assert.True(Keyboard.IsHeld(Key.A) && Keyboard.WasPressed(Key.A) && !Keyboard.WasReleased(Key.A));
        Assert.True(Keyboard.IsHeld(Key.Escape) && Keyboard.WasPressed(Key.Escape), "a quick tap must not get lost");
        GameLoop.Step();
        Assert.True(Keyboard.IsHeld(Key.A) && !Keyboard.WasPressed(Key.A));
        Assert.True(!Keyboard.IsHeld(Key.Escape) && Keyboard.WasReleased(Key.Escape));
        InputDriver.LoseFocus();
        GameLoop.Step();
        Assert.True(!Keyboard.IsHeld(Key.A) && Keyboard.WasReleased(Key.A));
    }

    /// <summary>All taps are counted, even when a frame takes longer than a tap.</summary>
    [Fact]
    public void QuickTapsOfOneKeyAreAllCounted()
    {
        int taps = 0;
        for (int frame = 0; frame < 12; frame++)
        {
            if (frame < 4)
            {
                // Release the key, and press it again before the next frame.
                InputDriver.Release(Key.DownArrow);
                InputDriver.Press(Key.DownArrow);
            }
            if (frame == 4)
                InputDriver.Release(Key.DownArrow);
            GameLoop.Step();
            if (Keyboard.WasPressed(Key.DownArrow))
                taps++;
        }
        Assert.Equal((4, false), (taps, Keyboard.IsHeld(Key.DownArrow)));
    }

    [Fact]
    public void TextIsReceivedOnlyWhileTyping()
    {
        InputDriver.Type("lost");
        GameLoop.Step();
        Assert.Empty(Keyboard.Strokes);
        Keyboard.IsTyping = true;
        InputDriver.Type("é");
        InputDriver.Tap(Key.Backspace);
        GameLoop.Step();
        Assert.Equal([new KeyStroke(Key.None, "é"), new KeyStroke(Key.Backspace, "")], Keyboard.Strokes);
    }

    [Fact]
    public void QuickDoubleTapGivesTwoTouches()
    {
        for (int i = 0; i < 2; i++)
        {
            InputDriver.PutFinger(77, new Vector2(10f, 20f));
            InputDriver.LiftFinger(77, new Vector2(10f, 20f));
        }
        Assert.Equal(["0Began", "0Ended", "0Began", "0Ended", ""], Frames(5));
    }

    [Fact]
    public void NewFingerGetsLowestFreeId()
    {
        InputDriver.PutFinger(5, default);
        InputDriver.PutFinger(9, default);
        GameLoop.Step();
        InputDriver.LiftFinger(5, default);
        InputDriver.MoveFinger(9, new Vector2(3f, 4f));
        GameLoop.Step();
        Assert.Equal("0Ended 1Moved", Fingers());
        Assert.Equal(new Vector2(3f, 4f), Touches.Get(1).Delta);
        InputDriver.PutFinger(12, default);
        GameLoop.Step();
        Assert.Equal("1Stationary 0Began", Fingers());
        InputDriver.LoseFocus();
        Assert.Equal(["1Canceled 0Canceled", ""], Frames(2));
    }

    [Fact]
    public void LeftMouseButtonCountsAsTouch()
    {
        InputDriver.MoveMouse(new Vector2(100f, 50f));
        InputDriver.Click(new Vector2(110f, 50f), Mouse.Right);
        InputDriver.Scroll(Vector2.Up);
        GameLoop.Step();
        Assert.Equal(0, Touches.Count);
        Assert.True(Mouse.WasPressed(Mouse.Right));
        Assert.Equal(1f, Mouse.Scroll.Y);

        InputDriver.PressMouse(new Vector2(110f, 50f));
        Assert.Equal(["0Began", "0Stationary"], Frames(2));
        InputDriver.MoveMouse(new Vector2(130f, 50f));
        GameLoop.Step();
        Assert.Equal((new Vector2(20f, 0f), new Vector2(20f, 0f)), (Touches.Get(0).Delta, Mouse.Delta));
        Assert.Equal(1f, NamedInputs.GetAxis("Mouse X"));
        InputDriver.ReleaseMouse(new Vector2(130f, 50f));
        Assert.Equal(["0Ended", ""], Frames(2));
    }

    [Theory]
    [InlineData(SDL_GamepadType.SDL_GAMEPAD_TYPE_STANDARD, "Controller (XBOX One For Windows)", 0, 7, 6, 9)]
    [InlineData(SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5, "Wireless Controller", 1, 9, 7, 4)]
    public void GamepadUsesButtonLayoutOfItsName(SDL_GamepadType type, string name, int south, int start, int padY, int rightTrigger)
    {
        InputDriver.PlugIn(3, type);
        InputDriver.Press(3, SDL_GAMEPAD_BUTTON_SOUTH);
        InputDriver.Press(3, SDL_GAMEPAD_BUTTON_START);
        InputDriver.Press(3, SDL_GAMEPAD_BUTTON_DPAD_UP);
        InputDriver.Push(3, SDL_GAMEPAD_AXIS_LEFTX, -0.5f);
        InputDriver.Push(3, SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        GameLoop.Step();
        Assert.Equal([name], Joysticks.Names);
        Assert.Equal([south, start], Enumerable.Range(0, 20).Where(button => NamedInputs.IsHeld($"joystick 1 button {button}")));
        Assert.Equal(
            [(0, -0.5f), .. new[] { (padY, 1f), (rightTrigger, 1f) }.Order()],
            Enumerable.Range(0, 20).Select(axis => (axis, NamedInputs.GetAxis($"joystick 1 analog {axis}"))).Where(pair => pair.Item2 != 0f)
        );
    }

    [Fact]
    public void GamepadsKeepTheirNumbersWhenAnotherIsUnplugged()
    {
        InputDriver.PlugIn(1);
        InputDriver.PlugIn(2, SDL_GamepadType.SDL_GAMEPAD_TYPE_PS4);
        GameLoop.Step();
        InputDriver.Unplug(1);
        InputDriver.Press(2, SDL_GAMEPAD_BUTTON_SOUTH);
        GameLoop.Step();
        Assert.Equal(["", "Wireless Controller"], Joysticks.Names);
        Assert.True(Joysticks.IsHeld(2, 1));
        InputDriver.PlugIn(8);
        InputDriver.Unplug(2);
        GameLoop.Step();
        Assert.Equal(["Controller (XBOX One For Windows)"], Joysticks.Names);
    }

    [Fact]
    public void RumbleStopsUnlessSetInEachFrame()
    {
        InputDriver.PlugIn(1);
        GameLoop.Step();
        Joysticks.SetRumble(1, Joysticks.LeftMotor, 0.5f);
        Joysticks.SetRumble(1, Joysticks.RightMotor, 2f);
        GameLoop.Step();
        Assert.Equal(new Vector2(0.5f, 1f), Joysticks.GetRumble(1));
        GameLoop.Step();
        Assert.Equal(Vector2.Zero, Joysticks.GetRumble(1));
    }

    [Fact]
    public void SystemEventsReachKeyboardMouseAndTouches()
    {
        Screen.SetSize(800, 600);
        foreach (SDL_Scancode place in new[] { SDL_SCANCODE_KP_3, SDL_SCANCODE_NONUSBACKSLASH })
        {
            NativeEvents.Raise(
                new SDL_Event
                {
                    key =
                    {
                        type = SDL_EVENT_KEY_DOWN,
                        scancode = place,
                        down = true,
                    },
                }
            );
        }
        var click = new SDL_Event
        {
            button =
            {
                type = SDL_EVENT_MOUSE_BUTTON_DOWN,
                button = 3,
                down = true,
                x = 10f,
                y = 100f,
            },
        };
        NativeEvents.Raise(click);
        var finger = new SDL_Event
        {
            tfinger =
            {
                type = SDL_EVENT_FINGER_DOWN,
                x = 0.5f,
                y = 0.25f,
            },
        };
        NativeEvents.Raise(finger);
        GameLoop.Step();
        Assert.True(Keyboard.IsHeld(Key.Keypad3) && Keyboard.IsHeld(Key.Less));
        Assert.True(Mouse.IsHeld(Mouse.Right));
        Assert.Equal(new Vector2(10f, 500f), Mouse.Position);
        Assert.Equal(new Vector2(400f, 450f), Touches.Get(0).Position);
        Screen.SetSize(1280, 720);
    }

    [Fact]
    public void UiInputCombinesGamepadAndKeyboard()
    {
        DeviceUiInput ui = DeviceUiInput.Instance;
        InputDriver.PlugIn(1, SDL_GamepadType.SDL_GAMEPAD_TYPE_PS4);
        InputDriver.Push(1, SDL_GAMEPAD_AXIS_LEFTY, -1f);
        InputDriver.Press(1, SDL_GAMEPAD_BUTTON_SOUTH);
        InputDriver.Press(Key.LeftArrow);
        GameLoop.Step();
        Assert.Equal(new Vector2(-1f, 1f), ui.Move);
        Assert.True(ui.IsSubmitPressed);
        Assert.False(ui.IsCancelPressed);

        Keyboard.IsTyping = true;
        InputDriver.Tap(Key.Space);
        GameLoop.Step();
        Assert.Equal((new Vector2(0f, 1f), false), (ui.Move, ui.IsSubmitPressed));
    }

    [Fact]
    public void RolledDeviceReportsTiltedGravity()
    {
        Assert.Equal(0f, Motion.Gravity.X);
        Motion.SetRoll(30f);
        Assert.Equal(0.5f, Motion.Gravity.X, 1e-5f);
        Assert.Equal(1f, Motion.Gravity.Length, 1e-5f);
    }
}
