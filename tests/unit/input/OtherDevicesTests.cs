/*
 * Checks input and feedback code for devices other than a gamepad by standing in for their
 * hardware. The remote tests send finger touches through Tap and Step, and the handler's events
 * write text into one shared list, whose order is then compared. The phone test swaps the vibrator
 * for Motor, which keeps the last request as text. The remaining tests call conversions between
 * controller styles and the lookup of control icons directly, without running frames.
 */
using Zorvik.Common.Haptics;
using Zorvik.Common.Haptics.Internal;
using Zorvik.Inputs;
using Zorvik.Inputs.Switch;
using Zorvik.Kivo.Catalogs.HapticFeedback;

namespace Zorvik.Tests.Input;

/// <summary>Devices that desktops don't have: a television's remote, a phone's motor, a console's controllers.</summary>
public sealed class OtherDevicesTests : GameTest
{
    private readonly List<string> _received = [];
    private readonly SiriRemoteInputDevice _remote = new();
    private ulong _tick;

    /// <summary>
    /// Three events share one list, so a test sees their order as well as their number. The test
    /// runner creates a new object for each test, so the list starts empty.
    /// </summary>
    public OtherDevicesTests()
    {
        var handler = new SiriRemoteHandler();
        handler.AttachDevice(_remote);
        handler.OnTap += () => _received.Add("tap");
        handler.OnDoubleTap += () => _received.Add("double");
        handler.OnMove += way => _received.Add($"move {way.X:0.0} {way.Y:0.0}");
    }

    [Fact]
    public void SiriRemoteDistinguishesTapsFromMoves()
    {
        Tap(0.1f, 0f);
        Step(4);
        // Six frames after the finger was lifted, a single tap is still held back, because a
        // second one could turn it into a double tap. It has been reported by the time 12 more
        // frames have passed.
        Assert.Empty(_received);
        Step(12);
        Tap(0f, 0f);
        Tap(0f, 0f);
        Step(20);
        Tap(0.7f, -0.9f);
        Tap(0.8f, 0.3f);
        Step(20);
        Tap(0.8f, 0.3f);
        // Values near the edge become full steps: 0.7 gives 1.0 and -0.9 gives -1.0, while 0.3
        // stays as it is. Three taps off the centre give only two moves, since just one of the two
        // at (0.8, 0.3) is reported.
        Assert.Equal(["tap", "double", "move 1.0 -1.0", "move 1.0 0.3"], _received);
    }

    /// <summary>Tests pauses around the limit between a double tap and two single ones.</summary>
    [Fact]
    public void SiriRemoteNeverLosesTheSecondOfTwoTaps()
    {
        // Tap itself waits 2 frames after lifting, so the finger is away for 8 to 13 frames.
        // Either reading of the two taps is accepted, but a lone "tap" or an empty list fails.
        for (int pause = 6; pause <= 11; pause++)
        {
            _received.Clear();
            Tap(0f, 0f);
            Step(pause);
            Tap(0f, 0f);
            // Gives a tap that is still held back time to be reported before the list is read and
            // then cleared for the next round.
            Step(20);
            Assert.Contains(string.Join(' ', _received), (string[])["double", "tap tap"]);
        }
    }

    /// <summary>
    /// The text shows what kind of call was made: "80" is a plain duration, "20 at 40" has an
    /// amplitude, and a row of numbers is a pattern. The repeat argument is not recorded.
    /// </summary>
    private sealed class Motor : IAndroidVibrator
    {
        public string Last = "";

        public void Vibrate(long duration) => Last = $"{duration}";

        public void Vibrate(long duration, int amplitude) => Last = $"{duration} at {amplitude}";

        public void Vibrate(long[] timings, int repeat) => Last = string.Join(' ', timings);

        public void Vibrate(long[] timings, int[] amplitudes, int repeat) =>
            Last = $"{string.Join(' ', timings)} at {string.Join(' ', amplitudes)}";
    }

    /// <summary>
    /// Amplitudes are passed with API 28 but not with API 25, nor when the text has no API number.
    /// Patterns alternate between pause and vibration, beginning with a pause: "0 20 20 80"
    /// vibrates for 20 ms, rests for 20 ms and vibrates for 80 ms.
    /// </summary>
    [Theory]
    [InlineData("Android OS 9 / API-28 (x)", HapticTypes.Selection, "20 at 40")]
    [InlineData("Android OS 9 / API-28 (x)", HapticTypes.Success, "0 20 20 80 at 0 40 0 255")]
    [InlineData("Android OS 7 / API-25 (x)", HapticTypes.HeavyImpact, "80")]
    [InlineData("Android OS 7 / API-25 (x)", HapticTypes.Success, "0 20 20 80")]
    [InlineData("Android", HapticTypes.LightImpact, "20")]
    public void PhoneVibrationDependsOnAndroidVersion(string system, HapticTypes type, string expected)
    {
        var motor = new Motor();
        var haptics = new HapticFeedbackManager_android(system, "Phone 1", () => motor);
        haptics.Haptic(new HapticFeedback(true) { Type = type });
        // A request before Initialize must not reach the motor.
        Assert.Equal("", motor.Last);
        Assert.True(haptics.Initialize());
        haptics.Haptic(new HapticFeedback(true) { Type = type });
        Assert.Equal(expected, motor.Last);

        var phones = new KivoHapticFeedbackDescription { _androidUnsupportedDevices = ["phone 1"] };
        Assert.True(haptics.IsHapticFeedbackSupported(phones));
        // The names are compared with their case: "phone 1" in the list does not exclude "Phone
        // 1".
        phones._androidUnsupportedDevices.Add("Phone 1");
        Assert.False(haptics.IsHapticFeedbackSupported(phones));
    }

    [Fact]
    public void SwitchControllerStylesConvertToInputStylesAndBack()
    {
        // None is left out because it is checked on its own below, as a fallback. A style that
        // belongs to no Switch controller, such as PS4, falls back to JoyDual.
        foreach (NpadStyle style in Enum.GetValues<NpadStyle>().Where(static style => style != NpadStyle.None))
            Assert.Equal(style, SwitchInputModule.ConvertInputStyleToNpadStyle(SwitchInputModule.ConvertNpadStyleToInputStyle(style)));
        Assert.Equal(InputStyle.SwitchDual, SwitchInputModule.ConvertNpadStyleToInputStyle(NpadStyle.None));
        Assert.Equal(NpadStyle.JoyDual, SwitchInputModule.ConvertInputStyleToNpadStyle(InputStyle.PS4));
    }

    [Theory]
    [InlineData(InputStyle.PS3, InputControlType.Action1, 12)]
    [InlineData(InputStyle.XBox360, InputControlType.LeftBumper, 38)]
    [InlineData(InputStyle.SwitchHandheld, InputControlType.Action3, 94)]
    [InlineData(InputStyle.SwitchJoyconLeft, InputControlType.Start, 104)]
    [InlineData(InputStyle.SwitchJoyconRight, InputControlType.Start, 105)]
    [InlineData(InputStyle.SiriRemote, InputControlType.Action1, 43)]
    public void ControlIconsMatchTheTypeOfTheInputDevice(InputStyle family, InputControlType control, int picture)
    {
        var icons = new SceneObject("Icons").AddComponent<MultiplatformInputsUIManager>();
        Assert.Equal($"<color=white><sprite={picture}></color>", icons.GetIconInputTypeDictionnary(family).dictionary[control]);
    }

    /// <param name="x">From -1 at the left edge to 1 at the right one.</param>
    private void Tap(float x, float y)
    {
        // Maps -1..1 to pixels on both axes, so x = 0.7 lies at 85% of the width and (0, 0) at the
        // centre of the screen.
        var place = new Vector2((x + 1f) / 2f * Screen.Width, (y + 1f) / 2f * Screen.Height);
        InputDriver.PutFinger(7, place, TouchKind.Indirect);
        Step(2);
        InputDriver.LiftFinger(7, place);
        Step(2);
    }

    private void Step(int frames)
    {
        // The engine frame comes before the remote's update, and the tick goes on rising across
        // calls, so each update has a new tick.
        for (int i = 0; i < frames; i++)
        {
            GameLoop.Step();
            _remote.Update(++_tick, 1f / 60f);
        }
    }
}
