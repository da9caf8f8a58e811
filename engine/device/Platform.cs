namespace Engine;

/// <summary>The platform on which the game runs. Rules and settings store these numbers.</summary>
public enum Platform
{
    OSXEditor = 0,
    OSXPlayer = 1,
    WindowsPlayer = 2,
    WindowsEditor = 7,
    IPhonePlayer = 8,
    Android = 11,
    LinuxPlayer = 13,
    PS4 = 25,
    XboxOne = 27,
    tvOS = 31,
    Switch = 32,
}
