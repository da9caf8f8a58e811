/*
 * Describes a PlayStation pad by its desktop numbering, and overrides two mappings so that the
 * vertical axis of the directional pad counts up as positive.
 */
namespace Zorvik.Inputs;

/// <summary>A PlayStation pad on a desktop.</summary>
public sealed class PS4InputDeviceProfile : EngineInputDeviceProfile
{
    public PS4InputDeviceProfile()
    {
        Name = "PS4 Controller";
        Meta = "PS4 Controller";
        SupportedPlatforms = ["Windows", "PS4"];
        JoystickNames = ["Wireless Controller"];
        LastResortRegex = "PS4";
        // Back has two sources, buttons 13 and 8. The face buttons are numbered differently than
        // on Android: A is 1 and X is 0.
        ButtonMappings =
        [
            Press("A", InputControlType.Action1, 1),
            Press("B", InputControlType.Action2, 2),
            Press("X", InputControlType.Action3, 0),
            Press("Y", InputControlType.Action4, 3),
            Press("Left Bumper", InputControlType.LeftBumper, 4),
            Press("Right Bumper", InputControlType.RightBumper, 5),
            Press("Left Stick Button", InputControlType.LeftStickButton, 10),
            Press("Right Stick Button", InputControlType.RightStickButton, 11),
            Press("Back", InputControlType.Back, 13),
            Press("Share", InputControlType.Back, 8),
            Press("Start", InputControlType.Start, 9),
        ];
        // The vertical axis of the right stick is 5, because the triggers occupy 3 and 4.
        AnalogMappings =
        [
            .. StickMappings(0, 1, 2, 5),
            DPadLeftMapping(Analogs[6]),
            DPadRightMapping(Analogs[6]),
            DPadUpMapping(Analogs[7]),
            DPadDownMapping(Analogs[7]),
            AnalogMapping("Left Trigger", InputControlType.LeftTrigger, 3, InputRange.ZeroToOne),
            AnalogMapping("Right Trigger", InputControlType.RightTrigger, 4, InputRange.ZeroToOne),
        ];
    }

    public override InputStyle Platform => InputStyle.PS4;

    /// <summary>
    /// On this pad 1 means up on axis 7. The calls in the constructor already reach this override.
    /// Change it only together with DPadDownMapping, so that the two keep opposite halves.
    /// </summary>
    protected override InputControlMapping DPadUpMapping(InputControlSource analog) => DPadUpMapping2(analog);

    protected override InputControlMapping DPadDownMapping(InputControlSource analog) => DPadDownMapping2(analog);
}
