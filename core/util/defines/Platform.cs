/// <summary>The platforms that builds are made for. Settings store these numbers.</summary>
public enum Platform
{
    PC = 0,
    IOS = 1,
    Android = 2,
    PS3 = 3,
    PS4 = 4,
    XBox360 = 5,
    XBoxOne = 6,
    Switch = 7,
    AppleTV = 8,
    Unknown = 9,
}
