namespace Zorvik.Inputs;

/// <summary>A PlayStation pad on an Apple phone or tablet, where triggers and directional pad are buttons.</summary>
public sealed class PS4IOSProfile : EngineInputDeviceProfile
{
    public PS4IOSProfile()
    {
        Name = "PS4 Controller IOS";
        Meta = "PS4 Controller on IOS";
        SupportedPlatforms = ["iPhone", "iPad"];
        JoystickNames = ["Wireless Controller", "[extended,wireless] joystick 1 by Wireless Controller"];
        LastResortRegex = "PS4|Dualshock";
        ButtonMappings = AppleButtonMappings();
        AnalogMappings = StickMappings(0, 1, 2, 3);
    }

    public override InputStyle Platform => InputStyle.PS4;
}
