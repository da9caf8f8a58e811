using Platform = Engine.Platform;

namespace Zorvik.Common;

/// <summary>Content is made for each platform apart, and lies in a folder of that name.</summary>
public static class PlatformFolders
{
    public static string NameOf(Platform platform) => platform switch
    {
        Platform.OSXEditor or Platform.OSXPlayer => "OSX",
        Platform.WindowsPlayer or Platform.WindowsEditor => "Windows",
        Platform.LinuxPlayer => "Linux",
        Platform.IPhonePlayer or Platform.tvOS => "IPhone",
        Platform.Android => "Android",
        Platform.PS4 => "PS4",
        Platform.XboxOne => "XboxOne",
        _ => "NotImplemented",
    };
}
