/*
 * Maps a platform to the name of its content folder: an editor shares the folder of its player,
 * tvOS shares that of the iPhone, and a platform without a case gets "NotImplemented" instead of
 * an exception.
 */
using EnginePlatform = Engine.Platform;

namespace Zorvik.Common;

/// <summary>The names of the folders for each platform's content.</summary>
public static class PlatformFolders
{
    public static string NameOf(EnginePlatform platform) =>
        platform switch
        {
            EnginePlatform.OSXEditor or EnginePlatform.OSXPlayer => "OSX",
            EnginePlatform.WindowsPlayer or EnginePlatform.WindowsEditor => "Windows",
            EnginePlatform.LinuxPlayer => "Linux",
            EnginePlatform.IPhonePlayer or EnginePlatform.tvOS => "IPhone",
            EnginePlatform.Android => "Android",
            EnginePlatform.PS4 => "PS4",
            EnginePlatform.XboxOne => "XboxOne",
            _ => "NotImplemented",
        };
}
