/*
 * Builds a fallback profile around one listed name, with Xbox button numbers and several possible
 * axes for the triggers.
 */
namespace Zorvik.Inputs;

/// <summary>The controls of a gamepad without a matching profile. Most such gamepads behave like an Xbox pad.</summary>
public sealed class UnknownEngineDeviceProfile : EngineInputDeviceProfile
{
    public UnknownEngineDeviceProfile(string joystickName)
    {
        Name = "Unknown Controller";
        Meta = $"\"{joystickName}\"";
        // Makes HasJoystickName accept this one name.
        JoystickNames = [joystickName];
        ButtonMappings = XboxButtonMappings();
        // Each trigger has two possible axes: 2 or 8 for the left, 7 or 9 for the right. On axis 7
        // the negative half counts, so -1 becomes 1.
        AnalogMappings =
        [
            .. StickMappings(0, 1, 3, 4),
            DPadLeftMapping(Analogs[5]),
            DPadRightMapping(Analogs[5]),
            DPadUpMapping2(Analogs[6]),
            DPadDownMapping2(Analogs[6]),
            AnalogMapping("Left Trigger", InputControlType.LeftTrigger, 2, InputRange.ZeroToOne),
            AnalogMapping("Right Trigger", InputControlType.RightTrigger, 7, InputRange.ZeroToMinusOne, InputRange.ZeroToOne),
            AnalogMapping("Left Trigger", InputControlType.LeftTrigger, 8),
            AnalogMapping("Right Trigger", InputControlType.RightTrigger, 9),
        ];
    }

    public override bool IsKnown => false;
}
