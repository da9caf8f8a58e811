namespace Zorvik.Inputs;

/// <summary>An Xbox pad on an Apple phone or tablet, where triggers and directional pad are buttons.</summary>
public sealed class XboxIOSProfile : EngineInputDeviceProfile
{
    public XboxIOSProfile()
    {
        Name = "XBox Controller IOS";
        Meta = "XBox Controller on IOS";
        SupportedPlatforms = ["iPhone", "iPad"];
        JoystickNames = ["Microsoft Xbox One Wired Controller", "[extended,wireless] joystick 1 by Xbox Wireless Controller"];
        LastResortRegex = "360|xbox|one";
        ButtonMappings = AppleButtonMappings();
        AnalogMappings = StickMappings(0, 1, 2, 3);
    }

    public override InputStyle Platform => InputStyle.XBoxOne;
}
