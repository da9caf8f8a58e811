/*
 * Describes an Xbox pad as Android numbers it, with the same face buttons, bumpers and sticks as
 * PS4AndroidProfile.
 */
namespace Zorvik.Inputs;

/// <summary>An Xbox pad on a phone or tablet. Its triggers are buttons and axes at once.</summary>
public sealed class XboxAndroidProfile : EngineInputDeviceProfile
{
    public XboxAndroidProfile()
    {
        Name = "XBox Controller Android";
        Meta = "XBox Controller on Android";
        SupportedPlatforms = ["Android"];
        JoystickNames = ["Microsoft Xbox One Wired Controller", "[extended,wireless] joystick 1 by Xbox Wireless Controller"];
        // Each part fits anywhere in a name, so "one" is also found inside a longer word.
        // HasJoystickName is much stricter.
        LastResortRegex = "360|xbox|one";
        // LeftTrigger and RightTrigger get a button here and an axis below. The numbers are 6 and
        // 7 both times, but Buttons and Analogs are counted separately.
        ButtonMappings =
        [
            Press("A", InputControlType.Action1, 0),
            Press("B", InputControlType.Action2, 1),
            Press("X", InputControlType.Action3, 2),
            Press("Y", InputControlType.Action4, 3),
            Press("Left Bumper", InputControlType.LeftBumper, 4),
            Press("Right Bumper", InputControlType.RightBumper, 5),
            Press("Left Trigger", InputControlType.LeftTrigger, 6),
            Press("Right Trigger", InputControlType.RightTrigger, 7),
            Press("Left Stick Button", InputControlType.LeftStickButton, 8),
            Press("Right Stick Button", InputControlType.RightStickButton, 9),
            Press("Start", InputControlType.Start, 10),
        ];
        AnalogMappings =
        [
            .. StickMappings(0, 1, 2, 3),
            AnalogMapping("Left Trigger", InputControlType.LeftTrigger, 6),
            AnalogMapping("Right Trigger", InputControlType.RightTrigger, 7),
        ];
    }

    public override InputStyle Platform => InputStyle.XBoxOne;
}
