/*
 * Describes an MFi gamepad by tying its controls to the numbered buttons and axes that the base
 * constructor has created, with triggers and directional pad as buttons and axes for the sticks
 * alone.
 */
namespace Zorvik.Inputs;

/// <summary>A gamepad made for Apple devices.</summary>
public sealed class AppleMFiProfile : EngineInputDeviceProfile
{
    public AppleMFiProfile()
    {
        Name = "Apple MFi Controller";
        Meta = "Apple MFi Controller on iOS";
        SupportedPlatforms = ["iPhone", "tvOS"];
        // Replaces the 0.2 set by the base constructor, so smaller stick movements already count.
        LowerDeadZone = 0.05f;
        UpperDeadZone = 0.95f;
        LastResortRegex = "";
        ButtonMappings =
        [
            Press("A", InputControlType.Action1, 14),
            Press("B", InputControlType.Action2, 13),
            Press("X", InputControlType.Action3, 15),
            Press("Y", InputControlType.Action4, 12),
            Press("DPad Up", InputControlType.DPadUp, 4),
            Press("DPad Down", InputControlType.DPadDown, 6),
            Press("DPad Left", InputControlType.DPadLeft, 7),
            Press("DPad Right", InputControlType.DPadRight, 5),
            Press("Left Bumper", InputControlType.LeftBumper, 8),
            Press("Right Bumper", InputControlType.RightBumper, 9),
            Press("Start", InputControlType.Start, 0),
            Press("Left Trigger", InputControlType.LeftTrigger, 10),
            Press("Right Trigger", InputControlType.RightTrigger, 11),
        ];
        // Left stick on axes 0 and 1, right stick on 2 and 3, horizontal before vertical.
        AnalogMappings = StickMappings(0, 1, 2, 3);
    }

    public override InputStyle Platform => InputStyle.DefaultGamepad;
}
