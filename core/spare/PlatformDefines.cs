/// <summary>The build symbols of the platforms.</summary>
public static class PlatformDefines
{
    private static readonly Dictionary<Platform, string> DEFINES = new()
    {
        [Platform.PC] = "ZORVIK_PC",
        [Platform.IOS] = "ZORVIK_IOS",
        [Platform.Android] = "ZORVIK_ANDROID",
        [Platform.PS3] = "ZORVIK_PS3",
        [Platform.PS4] = "ZORVIK_PS4",
        [Platform.XBox360] = "ZORVIK_XBOX360",
        [Platform.XBoxOne] = "ZORVIK_XBOXONE",
        [Platform.Switch] = "ZORVIK_SWITCH",
        [Platform.AppleTV] = "ZORVIK_APPLETV",
    };

    /// <summary>Returns the symbol of a platform; empty for an unknown one.</summary>
    public static string GetPlatformDefine(Platform platform) => DEFINES.GetValueOrDefault(platform, "");
}
