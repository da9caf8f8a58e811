/*
 * Tests touch input by placing, moving and lifting simulated fingers with InputDriver and stepping
 * frames in between, because a change is only seen when a frame runs. The gesture tests compare
 * _received, which the constructor fills from the events of TouchDeviceInputManager. The control
 * tests get a ready TouchController from MakeControls and read its pedal and steering positions,
 * both while fingers are down and after they are lifted.
 */
using Zorvik.Assets.Ui;
using Zorvik.Inputs;

namespace Zorvik.Tests.Input;

/// <summary>Touch gestures outside of the menus, and touch controls of the car. The screen has 1280 x 720 pixels at 200 dpi.</summary>
public sealed class TouchTests : EngineTest
{
    private static readonly Vector2 _middle = new(640f, 360f);

    private readonly TouchDeviceInputManager _manager = new SceneObject("touches").AddComponent<TouchDeviceInputManager>();
    /// <summary>
    /// Events are stored as text in the order of their arrival, so that one comparison checks their
    /// kind, order and size.
    /// </summary>
    private readonly List<string> _received = [];

    /// <summary>
    /// The events are static, but xUnit creates a new instance of this class for each test case, so
    /// _received starts empty.
    /// </summary>
    public TouchTests()
    {
        TouchDeviceInputManager.Tap += _ => _received.Add("tap");
        TouchDeviceInputManager.DoubleTap += _ => _received.Add("double");
        TouchDeviceInputManager.Hold += _ => _received.Add("hold");
        // The way is rounded to tens of pixels, so 150 pixels become "swipe 15". This hides the
        // small differences between frame rates.
        TouchDeviceInputManager.Swiped += (_, way, _) => _received.Add($"swipe {MathF.Round(way.X / 10f)}");
        TouchDeviceInputManager.Pinched += pinch => _received.Add($"{pinch.phase} {MathF.Round(pinch.deltaMagnitude)}");
    }

    [Fact]
    public void QuickAndStillPressesAreTaps()
    {
        // The second press completes a double tap and is also reported as a tap. The third one
        // starts a new count, so it is a plain tap. Moving by 10 pixels doesn't spoil a tap.
        for (int i = 0; i < 3; i++)
            Press(0.1f, 10f);
        Assert.Equal(["tap", "tap", "double", "tap"], _received);
        // One second without touches separates the next press from the taps above.
        StepFrames(60);
        _received.Clear();
        // This press raises nothing: 0.3 s is too long for a tap and too short for a hold. The
        // next two give the swipe over 60 pixels and the hold.
        Press(0.3f, 0f);
        Press(0.1f, 60f);
        Press(0.6f, 0f);
        Assert.Equal(["swipe 6", "hold"], _received);
    }

    // At 200 dpi, a swipe needs 40 pixels and 200 pixels per second, and must begin soon after the touch.
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void SwipeIsDetectedEquallyAtAnyFrameRate(int pictures)
    {
        // The four gestures are a valid swipe over 150 pixels, one that is too slow at 150 pixels
        // per second, one that starts too late after resting for 0.5 s, and a valid one over 180
        // pixels after a short rest.
        Swipe(300f, 0.5f, 0f);
        Swipe(150f, 0.5f, 0f);
        Swipe(600f, 0.3f, 0.5f);
        Swipe(600f, 0.3f, 0.1f);
        // The finger that rests for 0.5 s may count as a hold. Remove does nothing if there is no
        // such entry, so the test accepts both outcomes.
        _received.Remove("hold");
        Assert.Equal(["swipe 15", "swipe 18"], _received);

        void Swipe(float speed, float seconds, float rest)
        {
            float way = 0f;
            InputDriver.PutFinger(3, _middle);
            GameLoop.Step(1.0 / pictures);
            for (float time = 0f; time < rest; time += 1f / pictures)
                GameLoop.Step(1.0 / pictures);
            // The number of frames follows from the duration, so the speed is the same at any
            // rate: 300 pixels per second for 0.5 s are 15 moves of 10 pixels at 30 frames per
            // second, or 72 moves of about 2 pixels at 144. Rounding can shorten the way a little:
            // 0.3 s at 144 are 43 frames, and 600 pixels per second then give 179 pixels, still
            // "swipe 18".
            for (int i = 1; i <= MathF.Round(seconds * pictures); i++)
            {
                way = speed * i / pictures;
                InputDriver.MoveFinger(3, _middle + new Vector2(way, 0f));
                GameLoop.Step(1.0 / pictures);
            }
            InputDriver.LiftFinger(3, _middle + new Vector2(way, 0f));
            // The lift must be processed before the next gesture puts the same finger down again.
            for (int i = 0; i < 3; i++)
                GameLoop.Step(1.0 / pictures);
        }
    }

    [Fact]
    public void PinchBeginsWhenFingersMoveApart()
    {
        InputDriver.PutFinger(1, _middle);
        InputDriver.PutFinger(2, _middle + new Vector2(20f, 0f));
        StepFrames(1);
        foreach (float apart in new[] { 50f, 80f })
        {
            InputDriver.MoveFinger(2, _middle + new Vector2(apart, 0f));
            StepFrames(1);
        }
        InputDriver.LiftFinger(2, _middle + new Vector2(80f, 0f));
        StepFrames(4);
        // The fingers start 20 pixels apart. Moving them to 50 pixels begins the pinch with a
        // change of 0, and only the way from 50 to 80 is reported, as 30.
        Assert.Equal(["Began 0", "Hold 30", "Hold 0", "Ended 0"], _received);
    }

    [Fact]
    public void TouchThatBeginsOnButtonBelongsToUi()
    {
        new SceneObject("events").AddComponent<EventSystem>();
        // The shape covers 100 x 100 pixels around the middle of the screen, so a finger put at
        // _middle lands on it.
        UiKit.Shape(UiKit.Screen("screen", 1), null, Color.White).At(UiAnchor.MiddleCenter, 0f, 0f, 100f, 100f).BlocksPointers = true;
        StepFrames(2);
        List<string> lone = [];
        List<string> all = [];
        TouchDeviceInputManager.Touch += (_, _, phase) => lone.Add(phase.ToString());
        TouchDeviceInputManager.MultiTouch += touch => all.Add($"{touch.FingerId}{touch.Phase}");
        InputDriver.PutFinger(1, _middle);
        StepFrames(1);
        // The finger leaves the shape but still belongs to the UI, because the place where a touch
        // begins decides.
        InputDriver.MoveFinger(1, new Vector2(100f, 100f));
        StepFrames(1);
        // The manager's finger numbers are one lower than those of InputDriver here: finger 1 is
        // reported as 0, and finger 2 as 1.
        Assert.True(TouchDeviceInputManager.IsTouchCatchByUI(0));
        InputDriver.LiftFinger(1, new Vector2(100f, 100f));
        StepFrames(2);
        Assert.Empty(_received.Concat(lone).Concat(all));

        // A second finger ends the single touch, which starts again when that finger is lifted.
        InputDriver.PutFinger(1, new Vector2(100f, 100f));
        StepFrames(1);
        InputDriver.PutFinger(2, new Vector2(1100f, 100f));
        StepFrames(1);
        InputDriver.LiftFinger(2, new Vector2(1100f, 100f));
        StepFrames(2);
        Assert.Equal(["Began", "Canceled", "Began"], lone);
        // A finger is reported once per frame. The four frames give 0Began, then 0Stationary with
        // 1Began, then 0Stationary with 1Ended, and finally 0Stationary.
        Assert.Equal(["0Began", "0Stationary", "1Began", "0Stationary", "1Ended", "0Stationary"], all);

        // A third finger ends the pinch, even if it touches a button.
        _received.Clear();
        // The fingers are 1000 pixels apart, and the pinch begins without any movement, unlike
        // with fingers that start close together.
        InputDriver.PutFinger(2, new Vector2(1100f, 100f));
        StepFrames(2);
        InputDriver.PutFinger(3, _middle);
        StepFrames(2);
        Assert.Equal(["Began 0", "Hold 0", "Ended 0"], _received);
    }

    [Fact]
    public void DeviceRotationFollowsAccelerometer()
    {
        _manager.AccelerometerSettings.Sensitivity = 2f;
        Motion.SetRoll(10f);
        StepFrames(1);
        Assert.Equal(20f, TouchDeviceInputManager.GetDeviceRoll(), 0.01f);
        // Components beyond 1 still have to give finite angles. The results stop at 180 degrees,
        // which is 90 degrees times the sensitivity of 2.
        Motion.Gravity = new Vector3(-1.2f, 1.5f, 1.1f);
        StepFrames(1);
        Assert.Equal(-180f, TouchDeviceInputManager.GetDeviceRoll());
        Assert.Equal(-180f, TouchDeviceInputManager.GetDeviceYaw());
        Assert.Equal(180f, TouchDeviceInputManager.GetDevicePitch());
    }

    /// <param name="expected">Throttle, brake and steering direction after the finger has moved 50 pixels to the right.</param>
    [Theory]
    [InlineData(ControllerMode.TiltA, 0.1f, 0.5f, "0 1 0")]
    [InlineData(ControllerMode.TiltA, 0.9f, 0.5f, "0 1 0")]
    [InlineData(ControllerMode.TiltB, 0.1f, 0.5f, "0 1 0")]
    [InlineData(ControllerMode.TiltB, 0.9f, 0.5f, "1 0 0")]
    [InlineData(ControllerMode.Buttons, 0.1f, 0.5f, "1 0 -1")]
    [InlineData(ControllerMode.Buttons, 0.5f, 0.5f, "0 1 0")]
    [InlineData(ControllerMode.Buttons, 0.9f, 0.5f, "1 0 1")]
    [InlineData(ControllerMode.VirtualSteeringWheelAutoL, 0.1f, 0.9f, "0 1 0")]
    [InlineData(ControllerMode.VirtualSteeringWheelAutoL, 0.7f, 0.5f, "1 0 1")]
    [InlineData(ControllerMode.VirtualSteeringWheelAutoR, 0.2f, 0.5f, "1 0 1")]
    [InlineData(ControllerMode.VirtualSteeringWheelManualL, 0.1f, 0.9f, "0 1 0")]
    [InlineData(ControllerMode.VirtualSteeringWheelManualL, 0.1f, 0.1f, "1 0 0")]
    [InlineData(ControllerMode.VirtualSteeringWheelManualR, 0.2f, 0.5f, "0 0 1")]
    [InlineData(ControllerMode.VirtualSteeringWheelManualR, 0.9f, 0.1f, "1 0 0")]
    [InlineData(ControllerMode.GamePadA, 0.9f, 0.1f, "0 0 0")]
    public void TouchZonesDependOnControllerMode(ControllerMode mode, float x, float y, string expected)
    {
        TouchController controls = MakeControls(mode);
        // The throttle without touches depends on the mode. With TiltA, for example, it is fully
        // pressed until a finger brakes. The test therefore compares with this value after the
        // finger is lifted, not with 0.
        float idle = controls.EnginePedalPosition;
        // The place is given as a fraction of the screen, so 0.1 and 0.5 mean the point (128,
        // 360).
        var place = new Vector2(x * Screen.Width, y * Screen.Height);
        InputDriver.PutFinger(1, place);
        StepFrames(1);
        // The movement turns a virtual wheel to the right. It doesn't matter for arrow buttons: a
        // touch at 0.1 in Buttons mode still steers left, which gives -1.
        InputDriver.MoveFinger(1, place + new Vector2(50f, 0f));
        StepFrames(3);
        Assert.Equal(
            expected,
            $"{controls.EnginePedalPosition} {controls.BrakingControlPedalPosition} {Math.Sign(controls.SteeringControlPosition)}"
        );
        InputDriver.LiftFinger(1, place);
        StepFrames(3);
        Assert.Equal(idle, controls.EnginePedalPosition);
        Assert.Equal(0f, controls.BrakingControlPedalPosition);
        Assert.Equal(0f, controls.SteeringControlPosition);
    }

    // Touches at the top press the brake, touches at the bottom the throttle. Around the middle, a touch presses the same pedal as the last touch,
    // unless it is at least 10 % of the screen's height above (brake) or below (throttle) the last touch.
    [Theory]
    [InlineData(320f, 380f, "1 0")]
    [InlineData(320f, 400f, "0 1")]
    [InlineData(400f, 340f, "0 1")]
    [InlineData(400f, 320f, "1 0")]
    [InlineData(370f, 433f, "0 1")]
    [InlineData(350f, 287f, "1 0")]
    public void TouchHeightSelectsThrottleOrBrakeRelativeToLastTouch(float first, float second, string expected)
    {
        // 10 % of the height are 72 pixels. After a throttle touch at 320, a touch at 380 is only
        // 60 pixels higher and keeps the throttle, whereas 400 is 80 pixels higher and brakes. In
        // the last two cases the touches are just 63 pixels apart, so the distance rule doesn't
        // decide them.
        TouchController controls = MakeControls(ControllerMode.VirtualSteeringWheelManualR);
        InputDriver.PutFinger(1, new Vector2(1200f, first));
        StepFrames(2);
        // The finger is lifted before the second touch, so the controls must remember the height
        // and pedal of a touch that has ended.
        InputDriver.LiftFinger(1, new Vector2(1200f, first));
        StepFrames(2);
        InputDriver.PutFinger(1, new Vector2(1200f, second));
        StepFrames(2);
        Assert.Equal(expected, $"{controls.EnginePedalPosition} {controls.BrakingControlPedalPosition}");
    }

    [Fact]
    public void PedalChangedDuringATouchIsReleasedWithTheFinger()
    {
        TouchController controls = MakeControls(ControllerMode.VirtualSteeringWheelManualR);
        Vector2 wheel = new(200f, 300f);
        Vector2 low = new(1200f, 350f);
        Vector2 middle = new(1200f, 400f);
        Vector2 high = new(1100f, 440f);
        // This finger stays on the wheel to the end, so the pedals must be released even though
        // the screen is still being touched.
        InputDriver.PutFinger(1, wheel);
        InputDriver.PutFinger(2, low);
        StepFrames(2);
        // 50 pixels up are less than the 72 that would change the pedal, so this finger keeps the
        // throttle.
        InputDriver.MoveFinger(2, middle);
        StepFrames(2);
        // This finger is 90 pixels above the place where the throttle was first pressed, so it
        // brakes while the other finger still holds the throttle.
        InputDriver.PutFinger(3, high);
        StepFrames(2);
        Assert.Equal((1f, 1f), Pedals());
        // The remaining finger now presses the brake, because the brake was last pressed near this place.
        InputDriver.LiftFinger(3, high);
        StepFrames(3);
        Assert.Equal((0f, 1f), Pedals());
        InputDriver.LiftFinger(2, middle);
        StepFrames(3);
        // Finger 2 has pressed first the throttle and then the brake. Neither may stay pressed
        // after it is lifted.
        Assert.Equal((0f, 0f), Pedals());

        (float, float) Pedals() => (controls.EnginePedalPosition, controls.BrakingControlPedalPosition);
    }

    [Fact]
    public void LastPressedArrowSteers()
    {
        TouchController controls = MakeControls(ControllerMode.Buttons);
        InputDriver.PutFinger(1, new Vector2(50f, 300f));
        StepFrames(2);
        InputDriver.PutFinger(2, new Vector2(1250f, 300f));
        StepFrames(2);
        // Both arrows are held here, and the later one wins. When it is lifted, the left arrow
        // steers again without a new touch, because its finger is still down.
        Assert.Equal(1f, controls.SteeringControlPosition);
        InputDriver.LiftFinger(2, new Vector2(1250f, 300f));
        StepFrames(2);
        Assert.Equal(-1f, controls.SteeringControlPosition);
    }

    [Fact]
    public void FlickOfBrakingFingerPullsHandbrake()
    {
        TouchController controls = MakeControls(ControllerMode.TiltA);
        // The settings are changed after MakeControls has initialised the controls and still take
        // effect.
        controls._settings!._useHandbrake = true;
        controls._settings._handbrakeDistanceThreshold = 30f;
        controls._settings._handbrakeSpeedThreshold = 10f;
        InputDriver.PutFinger(1, _middle);
        StepFrames(2);
        Assert.Equal((0f, 1f, 0f), Pedals());
        // Three frames with 20 pixels each move the finger by 60 pixels, which is beyond the
        // distance threshold of 30.
        for (int i = 1; i < 4; i++)
        {
            InputDriver.MoveFinger(1, _middle + new Vector2(0f, 20f * i));
            StepFrames(1);
        }
        // The flick turns the braking touch into a handbrake touch: the brake is released and the
        // automatic throttle of TiltA returns, although the finger is still down.
        Assert.Equal((1f, 0f, 0.8f), Pedals());
        InputDriver.LiftFinger(1, _middle);
        StepFrames(2);
        Assert.Equal((1f, 0f, 0f), Pedals());

        (float, float, float) Pedals() => (controls.EnginePedalPosition, controls.BrakingControlPedalPosition, controls.HandBrakePosition);
    }

    [Fact]
    public void EngineShutdownSetsBrakeRegardlessOfTouches()
    {
        TouchController controls = MakeControls(ControllerMode.TiltA);
        // The shutdown replaces both pedals. Without it, TiltA would give full throttle when idle
        // and full brake during a touch.
        controls.ShutEngineDown(true, 0.3f);
        InputDriver.PutFinger(1, _middle);
        StepFrames(2);
        Assert.Equal((0f, 0.3f), (controls.EnginePedalPosition, controls.BrakingControlPedalPosition));
        InputDriver.LiftFinger(1, _middle);
        StepFrames(2);
        Assert.Equal((0f, 0.3f), (controls.EnginePedalPosition, controls.BrakingControlPedalPosition));
        controls.ShutEngineDown(false, 0f);
        // No frame is stepped after the shutdown ends, so the automatic throttle must be back at
        // once.
        Assert.Equal((1f, 0f), (controls.EnginePedalPosition, controls.BrakingControlPedalPosition));
    }

    /// <summary>
    /// Creates controls without a view of a racer. The settings are assigned before Initialize,
    /// then the mode is set, and one frame runs so that the caller can read the idle positions
    /// straight away.
    /// </summary>
    private static TouchController MakeControls(ControllerMode mode)
    {
        var controls = new SceneObject("controls").AddComponent<TouchController>();
        controls._settings = DataAsset.Create<ControllerSettings>();
        // Both steering setups are the same asset, so a change to one applies to the other too.
        controls._settings._arrowSteeringSetup = controls._settings._virtualWheelSteeringSetup =
            DataAsset.Create<ControllerSteeringSetup>();
        controls.Initialize(-1, racerView: null);
        controls.SetMode(mode);
        StepFrames(1);
        return controls;
    }

    /// <summary>
    /// Holds a finger for the given time at 60 frames per second and moves it once, after the first
    /// frame. 0.1 s are 6 frames: one before the movement and five after it. The three frames at
    /// the end let the gesture be reported, and keep successive presses close enough for a double
    /// tap.
    /// </summary>
    private static void Press(float seconds, float way)
    {
        InputDriver.PutFinger(3, _middle);
        StepFrames(1);
        InputDriver.MoveFinger(3, _middle + new Vector2(way, 0f));
        StepFrames((int)(seconds * 60f) - 1);
        InputDriver.LiftFinger(3, _middle + new Vector2(way, 0f));
        StepFrames(3);
    }
}
