namespace Zorvik.Inputs;

/// <summary>The controls of a gamepad on an Apple phone or tablet that no other profile fits.</summary>
public sealed class UnknownIOSProfile : EngineInputDeviceProfile
{
    public UnknownIOSProfile(string joystickName)
    {
        (Name, Meta) = ("Unknown Controller IOS", $"\"{joystickName}\"");
        ButtonMappings = AppleButtonMappings();
        AnalogMappings = StickMappings(0, 1, 2, 3);
    }

    public override bool IsJoystick => true;
}
