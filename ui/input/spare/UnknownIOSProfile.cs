namespace Zorvik.Inputs;

/// <summary>The controls of a gamepad without a matching profile, on an Apple phone or tablet.</summary>
public sealed class UnknownIOSProfile : EngineInputDeviceProfile
{
    public UnknownIOSProfile(string joystickName)
    {
        Name = "Unknown Controller IOS";
        Meta = $"\"{joystickName}\"";
        ButtonMappings = AppleButtonMappings();
        AnalogMappings = StickMappings(0, 1, 2, 3);
    }

    public override bool IsJoystick => true;
}
