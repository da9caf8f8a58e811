/*
 * Lists the profile classes by full type name, as text that the compiler can't check against the
 * classes.
 */
namespace Zorvik.Inputs;

/// <summary>The device profiles, in the order in which they are tried.</summary>
public static class EngineInputDeviceProfileList
{
    /// <summary>
    /// A renamed or moved class needs its entry changed by hand, and a new profile has to be added
    /// here.
    /// </summary>
    public static readonly string[] Profiles =
    [
        "Zorvik.Inputs.PS4AndroidProfile",
        "Zorvik.Inputs.XboxAndroidProfile",
        "Zorvik.Inputs.AppleMFiProfile",
        "Zorvik.Inputs.AppleSiriRemoteProfile",
        "Zorvik.Inputs.PS4IOSProfile",
        "Zorvik.Inputs.XboxIOSProfile",
        "Zorvik.Inputs.PS4InputDeviceProfile",
        "Zorvik.Inputs.Xbox360MacProfile",
        "Zorvik.Inputs.Xbox360WinProfile",
        "Zorvik.Inputs.XboxOneMacProfile",
        "Zorvik.Inputs.XboxOneWinProfile",
        "Zorvik.Inputs.KeyboardProfile",
    ];
}
