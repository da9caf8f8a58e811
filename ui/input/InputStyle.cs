namespace Zorvik.Inputs;

/// <summary>The family of a device, which determines icons and bindings. Settings store these values.</summary>
public enum InputStyle
{
    Unknown = 0,

    /// <summary>Keyboard and mouse.</summary>
    Windows = 1,
    Android = 2,
    iOS = 3,
    PS3 = 4,
    PS4 = 5,
    XBox360 = 6,
    XBoxOne = 7,
    SwitchHandheld = 8,
    SwitchDual = 9,
    SwitchPro = 10,
    SwitchJoyconLeft = 11,
    SwitchJoyconRight = 12,
    SiriRemote = 13,
    DefaultGamepad = 14,
}
