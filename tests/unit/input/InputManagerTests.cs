using SDL;
using Zorvik.Inputs;
using static SDL.SDL_GamepadAxis;
using static SDL.SDL_GamepadButton;
using static SDL.SDL_GamepadType;
using Machine = Engine.Platform;

namespace Zorvik.Tests.Input;

public sealed class InputManagerTests : GameTest
{
    private const int FirstPad = 1;
    private const int SecondPad = 2;
    private const int SearchFrames = 62;

    private readonly List<string> _log = [];

    public InputManagerTests()
    {
        Log.Written += Read;
        Assert.NotNull(ZorvikInputManager.Instance);
        StepFrames(2);
    }

    public override void Dispose()
    {
        Log.Written -= Read;
        base.Dispose();
    }

    [Fact]
    public void LastUsedDeviceSetsInputStyle()
    {
        _ = new CarControllerActionSet(InputManager.MainDevice);
        var styles = new List<InputStyle>();
        InputManager.MainInputStyleChangedEvent += (_, now) => styles.Add(now);
        Assert.Equal("Keyboard", InputManager.MainDevice.Name);
        PlugIn(FirstPad, SDL_GAMEPAD_TYPE_XBOXONE);
        PlugIn(SecondPad, SDL_GAMEPAD_TYPE_PS5);
        Assert.Equal(InputStyle.Windows, InputManager.CurrentMainInputStyle);
        Press(FirstPad, SDL_GAMEPAD_BUTTON_SOUTH);
        Press(SecondPad, SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(1);
        Assert.Equal(
            InputControlType.RightTrigger,
            InputManager.GetInputControlTypeFromInputActionType(InputActionType.Accel, InputManager.MainDevice)
        );
        // A stick that doesn't centre properly doesn't count as used.
        InputDriver.Push(FirstPad, SDL_GAMEPAD_AXIS_LEFTX, 0.3f);
        StepFrames(1);
        Assert.Equal(2, InputManager.MainDevice.JoystickId);
        InputDriver.Tap(Key.K);
        StepFrames(1);
        Assert.Equal([InputStyle.XBoxOne, InputStyle.PS4, InputStyle.Windows], styles);
        Assert.Equal(2, _log.Count(static line => line.Contains(" matched profile ")));
        Assert.DoesNotContain(_log, static line => line.Contains("unknown controller"));
    }

    [Fact]
    public void UnpluggedGamepadReleasesThrottle()
    {
        var car = new CarControllerActionSet(InputManager.MainDevice);
        PlugIn(FirstPad);
        PlugIn(SecondPad);
        InputDriver.Push(FirstPad, SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(2);
        Assert.Equal(1f, car.accel.Value);
        InputDevice pulled = InputManager.MainDevice;
        InputDriver.Unplug(FirstPad);
        StepFrames(1);
        Assert.Equal(0f, car.accel.Value);
        StepFrames(SearchFrames);
        Assert.False(pulled.IsAttached);
        Assert.NotNull(InputManager.GetActiveDeviceById(2));
        Assert.NotSame(pulled, InputManager.MainDevice);
        InputDriver.Press(Key.W);
        StepFrames(1);
        Assert.Equal(1f, car.accel.Value);
        Assert.Equal(BindingSourceType.KeyBindingSource, car.accel.LastInputType);
        InputDriver.Release(Key.W);

        PlugIn(FirstPad);
        InputDriver.Push(FirstPad, SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        StepFrames(1);
        Assert.Equal(1f, car.accel.Value);
    }

    [Fact]
    public void TwoPlayersEachGetTheirOwnGamepad()
    {
        PlugIn(FirstPad);
        PlugIn(SecondPad);
        Assert.Equal(3, InputManager.ActiveDevices.Count);
        bool? isNeeded = null;
        InputManager.OnInputDeviceNeeded += needed => isNeeded = needed;
        InputManager.SetMinMaxActiveDevices(2, 2, false);
        Assert.Equal([1, 2], InputManager.ActiveDevices.Select(static device => device.JoystickId));
        var second = new CarControllerActionSet(InputManager.ActiveDevices[1]);
        InputDriver.Push(FirstPad, SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 1f);
        InputDriver.Press(Key.W);
        StepFrames(1);
        Assert.Equal(0f, second.accel.Value);
        InputDriver.Unplug(FirstPad);
        InputDriver.Unplug(SecondPad);
        StepFrames(SearchFrames);
        Assert.True(isNeeded);
        PlugIn(FirstPad);
        Assert.False(isNeeded);
    }

    /// <summary>
    /// Gamepads are unplugged and plugged in again in random order, sometimes several in the same frame. There are two more gamepads than players.
    /// </summary>
    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void PlayerWithoutDeviceGetsNextOneUsed(int players)
    {
        // The number of each player's gamepad, or 0 for a player without one.
        int[] hands = [.. Enumerable.Range(1, players)];
        foreach (int pad in hands)
            InputDriver.PlugIn(pad);
        StepFrames(2);
        InputManager.SetMinMaxActiveDevices(players, players, false);
        InputManager.ChoosePlayersDevices([.. InputManager.ActiveDevices]);
        HashSet<int> plugged = [.. hands];
        var random = new Random(players);
        for (int i = 0; i < 500; i++)
        {
            int pad = random.Next(1, players + 3);
            if (plugged.Add(pad))
                InputDriver.PlugIn(pad);
            else if (random.Next(2) == 0)
            {
                plugged.Remove(pad);
                InputDriver.Unplug(pad);
                if (Array.IndexOf(hands, pad) is var loser and >= 0)
                    hands[loser] = 0;
            }
            if (random.Next(3) == 0)
                continue;
            StepFrames(1);
            Assert.Equal(Array.IndexOf(hands, 0), InputManager.LostPlayer);
            if (plugged.Count > 0)
                UsePad(plugged.ElementAt(random.Next(plugged.Count)), hands);
        }
        foreach (int pad in plugged)
            InputDriver.Unplug(pad);
        SwitchToTheKeyboard();
        PlugInPadsForTheOtherPlayers(players);
        KeepTheChosenKeyboard();
    }

    /// <summary>Presses a button. If the gamepad has no player yet, the first player without one gets it, and the press does nothing else.</summary>
    private static void UsePad(int pad, int[] hands)
    {
        int owner = Array.IndexOf(hands, pad) + 1;
        InputDriver.Press(pad, SDL_GAMEPAD_BUTTON_SOUTH);
        for (int frame = 0; frame < 4; frame++)
        {
            if (frame == 2)
                InputDriver.Release(pad, SDL_GAMEPAD_BUTTON_SOUTH);
            StepFrames(1);
            InputDevice? pressed = InputManager.ActiveDevices.SingleOrDefault(static device =>
                device.Action1.IsPressed || device.Action1.WasReleased
            );
            Assert.Equal(frame < 3 ? owner : 0, pressed?.JoystickId ?? 0);
        }
        if (owner == 0 && Array.IndexOf(hands, 0) is var lost and >= 0)
            hands[lost] = pad;
        if (InputManager.GetActiveDeviceById(Array.IndexOf(hands, pad) + 1) is not { } own)
            return;
        own.Vibrate(1f);
        StepFrames(1);
        Assert.Equal(Vector2.One, Joysticks.GetRumble(own.Slot));
    }

    /// <summary>
    /// Presses a key as a player who has lost their gamepad. A mouse click isn't enough, because it may be meant for the dialog about the missing
    /// device.
    /// </summary>
    private static void SwitchToTheKeyboard()
    {
        InputDriver.Click(default);
        StepFrames(3);
        Assert.Empty(InputManager.ActiveDevices);
        InputDriver.Tap(Key.K);
        StepFrames(3);
        Assert.IsType<KeyboardInputDevice>(InputManager.GetActiveDeviceById(1));
    }

    /// <summary>Checks that new gamepads go to the other players first, because the first player uses the keyboard.</summary>
    private static void PlugInPadsForTheOtherPlayers(int players)
    {
        for (int pad = 1; pad <= players; pad++)
        {
            TakeUp(pad);
            Assert.Equal(pad % players + 1, InputManager.ActiveDevices.Single(device => device.Slot == pad).JoystickId);
        }
        Assert.Equal(players, InputManager.ActiveDevices.Count);
    }

    /// <summary>Chooses the keyboard deliberately. The player keeps it when a gamepad is plugged in.</summary>
    private static void KeepTheChosenKeyboard()
    {
        InputDriver.Unplug(1);
        InputDriver.Tap(Key.K);
        StepFrames(3);
        InputManager.ChoosePlayersDevices();
        InputManager.ChoosePlayersDevices([.. InputManager.ActiveDevices]);
        TakeUp(1);
        Assert.Contains(InputManager.ActiveDevices, static device => device is KeyboardInputDevice);
    }

    private static void TakeUp(int pad)
    {
        InputDriver.PlugIn(pad);
        StepFrames(1);
        InputDriver.Press(pad, SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(1);
        InputDriver.Release(pad, SDL_GAMEPAD_BUTTON_SOUTH);
        StepFrames(3);
    }

    [Fact]
    public void TypingDoesNotTriggerActions()
    {
        var car = new CarControllerActionSet(InputManager.MainDevice);
        Keyboard.IsTyping = true;
        InputDriver.Press(Key.W);
        InputDriver.Press(Key.Return);
        StepFrames(2);
        Assert.False(car.accel.IsPressed || InputManager.MainDevice.GetControl(KeyboardProfile.Submit).IsPressed);
        // The Return key has ended the text input. It must not press a button as well.
        Keyboard.IsTyping = false;
        StepFrames(2);
        Assert.False(car.accel.IsPressed || InputManager.MainDevice.GetControl(KeyboardProfile.Submit).IsPressed);
        InputDriver.Release(Key.W);
        StepFrames(1);
        InputDriver.Press(Key.W);
        StepFrames(1);
        Assert.True(car.accel.WasPressed);
    }

    [Fact]
    public void TouchStaysActiveUntilNextKey()
    {
        Assert.False(InputManager.IsTouchActive);
        InputDriver.Click(default);
        StepFrames(3);
        Assert.False(InputManager.IsTouchActive, "the mouse is no finger");
        InputDriver.PutFinger(4, default);
        StepFrames(2);
        Assert.True(InputManager.IsTouchActive);
        InputDriver.LiftFinger(4, default);
        StepFrames(3);
        Assert.True(InputManager.IsTouchActive);
        InputDriver.Tap(Key.A);
        StepFrames(1);
        Assert.False(InputManager.IsTouchActive);
    }

    [Theory]
    [InlineData(Machine.LinuxPlayer, "Wireless Controller", "PS4InputDeviceProfile")]
    [InlineData(Machine.LinuxPlayer, "Controller (XBOX One For Windows)", "XboxOneWinProfile")]
    [InlineData(Machine.OSXPlayer, "My XBOX pad", "Xbox360WinProfile")]
    [InlineData(Machine.WindowsPlayer, "AIRFLO", "UnknownEngineDeviceProfile")]
    [InlineData(Machine.Android, "WIRELESS CONTROLLER", "PS4AndroidProfile")]
    [InlineData(Machine.Android, "DualShock 4", "PS4AndroidProfile")]
    [InlineData(Machine.tvOS, "Remote", "AppleSiriRemoteProfile")]
    [InlineData(Machine.LinuxPlayer, "HD WebCam", null)]
    public void DeviceNameSelectsGamepadProfile(Machine platform, string name, string? profile)
    {
        Machine before = Device.Platform;
        Device.Platform = platform;
        try
        {
            InputManager.Reload();
            var device = (EngineInputDevice?)InputManager.GetDeviceManager<EngineInputDeviceManager>()!.DetectNewJoystickDevice(3, name);
            Assert.Equal(profile, device?.Profile!.GetType().Name);
        }
        finally
        {
            Device.Platform = before;
        }
    }

    [Fact]
    public void SecondInputManagerIsRejected()
    {
        ZorvikInputManager first = ZorvikInputManager.Instance!;
        SceneObject second = new("second", typeof(ZorvikInputManager));
        Assert.True(second == null, "the first one stays");
        Assert.Same(first, ZorvikInputManager.Instance);
        InputManager.AddDeviceManager<EngineInputDeviceManager>();
        ExpectError("A device manager of type 'EngineInputDeviceManager' already exists");
        EngineObject.DestroyNow(first.SceneObject);
        Assert.Throws<InvalidOperationException>(InputManager.UpdateInternal);
        Assert.NotSame(first, ZorvikInputManager.Instance);

        var queue = new RingBuffer<char>(2);
        foreach (char letter in "abc")
            queue.Enqueue(letter);
        Assert.Equal("bcc", $"{queue.Dequeue()}{queue.Dequeue()}{queue.Dequeue()}");
    }

    [Fact]
    public void ReadingAllDevicesAllocatesNothing()
    {
        PlugIn(FirstPad);
        _ = new CarControllerActionSet(InputManager.MainDevice);
        _ = new StandaloneActionSet(0.4f, 2f, InputManager.MainDevice);
        // The measured calls don't include the search for gamepads, which only runs once a second.
        StepFrames(10);
        for (int i = 0; i < 10; i++)
            InputManager.UpdateInternal();
        Assert.Equal(
            0,
            Allocations.Of(() =>
            {
                for (int i = 0; i < 100; i++)
                    InputManager.UpdateInternal();
            })
        );
    }

    private static void PlugIn(int pad, SDL_GamepadType type = SDL_GAMEPAD_TYPE_XBOXONE)
    {
        InputDriver.PlugIn(pad, type);
        StepFrames(SearchFrames);
    }

    private static void Press(int pad, SDL_GamepadButton button)
    {
        InputDriver.Press(pad, button);
        StepFrames(1);
    }

    private void Read(string message, string stackTrace, LogLevel level) => _log.Add(message);
}
