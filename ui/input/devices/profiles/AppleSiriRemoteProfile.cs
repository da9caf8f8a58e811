/*
 * Describes the television remote as three buttons without axis mappings, and asks for a
 * SiriRemoteInputDevice to read it.
 */
namespace Zorvik.Inputs;

/// <summary>The remote of an Apple television.</summary>
public sealed class AppleSiriRemoteProfile : EngineInputDeviceProfile
{
    public AppleSiriRemoteProfile()
    {
        Name = "Apple Siri Remote";
        Meta = "Apple Siri Remote on tvOS";
        SupportedPlatforms = ["tvOS"];
        LowerDeadZone = 0.05f;
        UpperDeadZone = 0.95f;
        // Not anchored, so it fits a name that contains "Remote" anywhere, in upper or lower case.
        JoystickRegex = ["Remote"];
        ButtonMappings =
        [
            Press("A", InputControlType.Action1, 14),
            Press("B", InputControlType.Action2, 0),
            Press("Start", InputControlType.Start, 15),
        ];
    }

    public override InputStyle Platform => InputStyle.SiriRemote;
    public override Type GetWantedDeviceType => typeof(SiriRemoteInputDevice);
}
