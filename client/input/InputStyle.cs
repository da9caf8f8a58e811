namespace Zorvik.Inputs;

/// <summary>The family of a device: it decides on pictures of buttons and on bindings. Settings store these numbers.</summary>
public enum InputStyle
{
    Unknown = 0,

    /// <summary>Keys and mouse.</summary>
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
