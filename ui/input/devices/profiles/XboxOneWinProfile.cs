/*
 * Describes an Xbox One pad with the same buttons, sticks and directional pad as
 * Xbox360WinProfile.
 */
namespace Zorvik.Inputs;

/// <summary>An Xbox One pad on a desktop.</summary>
public sealed class XboxOneWinProfile : EngineInputDeviceProfile
{
    public XboxOneWinProfile()
    {
        Name = "XBox One Controller";
        Meta = "XBox One Controller on Windows";
        SupportedPlatforms = ["Windows 7", "Windows 8", "Windows"];
        JoystickNames = ["Controller (XBOX One For Windows)"];
        ButtonMappings = XboxButtonMappings();
        // The triggers are on axes 8 and 9 as in Xbox360WinProfile, but name no range: -1 to 1 is
        // passed on as it is, not only the half from 0 to 1.
        AnalogMappings =
        [
            .. StickMappings(0, 1, 3, 4),
            DPadLeftMapping(Analogs[5]),
            DPadRightMapping(Analogs[5]),
            DPadUpMapping2(Analogs[6]),
            DPadDownMapping2(Analogs[6]),
            AnalogMapping("Left Trigger", InputControlType.LeftTrigger, 8),
            AnalogMapping("Right Trigger", InputControlType.RightTrigger, 9),
        ];
    }

    public override InputStyle Platform => InputStyle.XBoxOne;
}
