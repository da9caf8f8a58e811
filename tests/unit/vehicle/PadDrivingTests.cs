/*
 * Checks how TouchController turns simulated keys, mouse buttons, fingers and gamepads into pedal
 * positions, gear shifts and pointer visibility. The constructor builds the input devices with
 * their key bindings, then a controller without a car, which the tests reach through _controls. A
 * test feeds input through InputDriver, steps the game loop so that the input arrives, and reads
 * the controller. xUnit makes a new instance for each test case, so a changed mode or a disabled
 * controller doesn't carry over through the field.
 */
using SDL;
using Zorvik.Assets.Screens;
using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Input;

/// <summary>The player's controls with keys, gamepad and mouse, without a car.</summary>
public sealed class PadDrivingTests : EngineTest
{
    private readonly TouchController _controls;

    public PadDrivingTests()
    {
        var devices = new SceneObject(
            "devices",
            typeof(ZorvikInputManager),
            typeof(TouchDeviceInputManager),
            typeof(CarControllerActionSetCreator)
        );
        var sheet = DataAsset.Create<CarControllerActionSetBindings>();
        ControlSheets.FillDriving(sheet);
        // The binding sheet is filled and assigned before the first frames run, so the action set
        // can find its keys when it starts.
        devices.GetComponent<CarControllerActionSetCreator>()!.DefaultBinding = sheet;
        var setup = DataAsset.Create<ControllerSteeringSetup>();
        SteeringSetups.FillKeys(setup);
        // These frames let the device components start, because Initialize below needs the
        // identifier of InputManager.MainDevice.
        StepFrames(2);
        _controls = new SceneObject("controls").AddComponent<TouchController>();
        _controls._settings = DataAsset.Create<ControllerSettings>();
        // Keys and gamepad share one steering setup here, so the device in use doesn't change the
        // steering values.
        _controls._settings._defaultGamepadSteeringSetup = setup;
        _controls._settings._arrowSteeringSetup = setup;
        _controls.Initialize(InputManager.MainDevice.JoystickId, racerView: null);
    }

    /// <summary>Counts gear shifts. Reads the controls once per physics step, as a car does.</summary>
    private sealed class Gears : Component
    {
        public TouchController Controls = null!;
        public int Up;
        public int Down;

        protected override void OnPhysicsStep()
        {
            // Reading in the physics step matters: a frame may hold several physics steps or none,
            // and a press must still count exactly once.
            Up += Controls.ShiftUp() ? 1 : 0;
            Down += Controls.ShiftDown() ? 1 : 0;
        }
    }

    /// <summary>
    /// The frame rate changes how long a press lasts: three frames take 100 ms at 30 pictures per
    /// second, but only about 21 ms at 144. Neither may lose a shift or count it twice.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void ShiftButtonShiftsOneGearPerPress(int pictures)
    {
        var gears = new SceneObject("car").AddComponent<Gears>();
        gears.Controls = _controls;
        Press(Key.E, 3);
        // Presses made before manual gears are selected must be dropped and not saved up, or the
        // count of 10 below would be too high.
        Assert.Equal(0, gears.Up);
        // The player selects manual gears during the race.
        Press(Key.G, 1);
        Assert.Equal(GearBoxType.SemiAutomatic, _controls.GearBoxType);
        Press(Key.E, 10);
        Press(Key.Q, 4);
        Assert.Equal((10, 4), (gears.Up, gears.Down));

        // A held button still counts as one press when another device takes over.
        InputDriver.PlugIn(1);
        // The game looks for gamepads once a second, so a new one needs this many frames to be
        // noticed.
        StepFrames(90);
        InputDriver.Press(Key.E);
        StepFrames(5);
        InputDriver.Press(1, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER);
        StepFrames(5);
        // E is still held when the first device takes over again. It adds one shift up (10 + 1)
        // and the shoulder button one shift down (4 + 1), in spite of two changes of device.
        _controls.SetInputDevice(InputManager.MainDevice, true);
        StepFrames(5);
        Assert.Equal((11, 5), (gears.Up, gears.Down));

        void Press(Key key, int times)
        {
            for (int i = 0; i < times; i++)
            {
                InputDriver.Press(key);
                for (int frame = 0; frame < 3; frame++)
                    GameLoop.Step(1.0 / pictures);
                InputDriver.Release(key);
                for (int frame = 0; frame < 3; frame++)
                    GameLoop.Step(1.0 / pictures);
            }
        }
    }

    [Fact]
    public void AutomaticAccelerationStopsWhileBraking()
    {
        _controls.SetMode(ControllerMode.GamePadB);
        StepFrames(2);
        // No key is pressed yet, so the full engine pedal comes from the mode alone.
        Assert.Equal((1f, 0f), (_controls.EnginePedalPosition, _controls.BrakingControlPedalPosition));
        InputDriver.Press(Key.S);
        StepFrames(2);
        Assert.Equal((0f, 1f), (_controls.EnginePedalPosition, _controls.BrakingControlPedalPosition));
        object somebody = new();
        _controls.AddPreventerInputBrake(somebody);
        StepFrames(1);
        // S is still held, so the brake is released by the registered object and not by the key.
        Assert.Equal(0f, _controls.BrakingControlPedalPosition);
    }

    /// <summary>A mouse button that is held when the lights turn green counts as pressed, like a key.</summary>
    [Fact]
    public void MouseButtonHeldBeforeTheStartAcceleratesTheCar()
    {
        // The button goes down while the controls are disabled. They must read its state once
        // enabled, because no new press follows.
        _controls.Enabled = false;
        StepFrames(2);
        InputDriver.PressMouse(new Vector2(100f, 100f));
        StepFrames(5);
        _controls.Enabled = true;
        StepFrames(2);
        Assert.Equal(1f, _controls.EnginePedalPosition);
        InputDriver.ReleaseMouse(new Vector2(100f, 100f));
        StepFrames(2);
        Assert.Equal(0f, _controls.EnginePedalPosition);
    }

    [Fact]
    public void MousePointerIsHiddenWhileDrivingWithKeys()
    {
        InputDriver.MoveMouse(new Vector2(100f, 100f));
        StepFrames(1);
        InputDriver.MoveMouse(new Vector2(120f, 100f));
        StepFrames(2);
        Assert.True(Mouse.IsShown);
        InputDriver.Press(Key.W);
        StepFrames(2);
        Assert.False(Mouse.IsShown);
        _controls.Enabled = false;
        // No frame runs in between, so disabling the controls has to show the pointer at once.
        Assert.True(Mouse.IsShown);
    }

    [Fact]
    public void ReadingSteeringInputAllocatesNothing()
    {
        InputDriver.PlugIn(1);
        foreach (bool isFinger in new[] { false, true })
        {
            if (isFinger)
                InputDriver.PutFinger(3, new Vector2(30f, 300f));
            // Warm up for several seconds, because the game searches for gamepads once a second.
            Drive(400, isFinger);
            // The lambda's own objects are created before the measurement starts, so they don't
            // count.
            Assert.Equal(0, Allocations.Of(() => Drive(120, isFinger)));
        }

        static void Drive(int frames, bool isFinger)
        {
            // The input changes in each frame, so unchanged values can't hide an allocation. The
            // stick runs from 0 to 39 / 40 = 0.975 and starts again, and the finger moves from x =
            // 30 to 69.
            for (int i = 0; i < frames; i++)
            {
                if (isFinger)
                    InputDriver.MoveFinger(3, new Vector2(30f + i % 40, 300f));
                else
                    InputDriver.Push(1, SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, i % 40 / 40f);
                GameLoop.Step();
            }
        }
    }
}
