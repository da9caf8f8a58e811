/*
 * Describes an Xbox One pad with Mac numbering, where the directional pad consists of buttons and
 * the triggers are axes.
 */
namespace Zorvik.Inputs;

/// <summary>An Xbox One pad as a Mac lists it. Never used, because the game treats all desktops as Windows.</summary>
public sealed class XboxOneMacProfile : EngineInputDeviceProfile
{
    public XboxOneMacProfile()
    {
        Name = "XBox One Controller";
        Meta = "XBox One Controller on OSX";
        SupportedPlatforms = ["OS X"];
        // XboxAndroidProfile lists the same name, so the platform has to decide between them. No
        // pattern is set, so other names don't fit.
        JoystickNames = ["Microsoft Xbox One Wired Controller"];
        // Shares no number with XboxButtonMappings for the same control: A is 16 here, not 0.
        ButtonMappings =
        [
            Press("A", InputControlType.Action1, 16),
            Press("B", InputControlType.Action2, 17),
            Press("X", InputControlType.Action3, 18),
            Press("Y", InputControlType.Action4, 19),
            Press("DPad Up", InputControlType.DPadUp, 5),
            Press("DPad Down", InputControlType.DPadDown, 6),
            Press("DPad Left", InputControlType.DPadLeft, 7),
            Press("DPad Right", InputControlType.DPadRight, 8),
            Press("Left Bumper", InputControlType.LeftBumper, 13),
            Press("Right Bumper", InputControlType.RightBumper, 14),
            Press("Left Stick Button", InputControlType.LeftStickButton, 11),
            Press("Right Stick Button", InputControlType.RightStickButton, 12),
            Press("Back", InputControlType.Back, 10),
            Press("Start", InputControlType.Start, 9),
            Press("Guide", InputControlType.System, 15),
        ];
        // The triggers use their full axis and ignore a first 0, so they don't look half pulled
        // before they are touched.
        AnalogMappings = [.. StickMappings(0, 1, 2, 3), LeftTriggerMapping(Analogs[4]), RightTriggerMapping(Analogs[5])];
    }

    public override InputStyle Platform => InputStyle.XBoxOne;
}
