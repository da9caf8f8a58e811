/*
 * Describes a PlayStation pad as Android numbers its buttons and axes, with sticks, directional
 * pad and triggers read from axes.
 */
namespace Zorvik.Inputs;

/// <summary>A PlayStation pad on a phone or tablet.</summary>
public sealed class PS4AndroidProfile : EngineInputDeviceProfile
{
    public PS4AndroidProfile()
    {
        Name = "PS4 Controller Android";
        Meta = "PS4 Controller on Android";
        SupportedPlatforms = ["Android"];
        // PS4IOSProfile has the same names, so SupportedPlatforms has to tell the two apart.
        JoystickNames = ["Wireless Controller", "[extended,wireless] joystick 1 by Wireless Controller"];
        LastResortRegex = "PS4|Dualshock";
        // A, B, X and Y stand for cross, circle, square and triangle, which have the same targets
        // in AppleButtonMappings.
        ButtonMappings =
        [
            Press("A", InputControlType.Action1, 0),
            Press("B", InputControlType.Action2, 1),
            Press("X", InputControlType.Action3, 2),
            Press("Y", InputControlType.Action4, 3),
            Press("Left Bumper", InputControlType.LeftBumper, 4),
            Press("Right Bumper", InputControlType.RightBumper, 5),
            Press("Left Stick Button", InputControlType.LeftStickButton, 8),
            Press("Right Stick Button", InputControlType.RightStickButton, 9),
            Press("Start", InputControlType.Start, 10),
        ];
        // Axis 4 is the horizontal and axis 5 the vertical direction of the pad, with up negative.
        // The triggers name no range, so they take and give -1 to 1.
        AnalogMappings =
        [
            .. StickMappings(0, 1, 2, 3),
            DPadLeftMapping(Analogs[4]),
            DPadRightMapping(Analogs[4]),
            DPadUpMapping(Analogs[5]),
            DPadDownMapping(Analogs[5]),
            AnalogMapping("Left Trigger", InputControlType.LeftTrigger, 6),
            AnalogMapping("Right Trigger", InputControlType.RightTrigger, 7),
        ];
    }

    public override InputStyle Platform => InputStyle.PS4;
}
