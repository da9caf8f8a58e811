using Zorvik.Network;

namespace Zorvik.Assets;

/// <summary>Where things lie in the content folder.</summary>
public static class ContentPaths
{
    /// <summary>What doesn't ship but is offered for download. Each bundle there has a text manifest beside it.</summary>
    public const string Downloads = DownloadFolder.Name;

    public const string ManifestName = "AssetBundles";

    private const string Platforms = "Platforms/";

    /// <summary>The folder of the content bundles for the platform that this program runs on.</summary>
    public static string Bundles => $"{OwnPlatform}/AssetBundles";

    /// <summary>The name of the bundle with a piece's resources.</summary>
    public static string ResourcesOf(string piece) => $"{ContentFolder.ResourcesFolder}/{piece}";

    /// <summary>Another platform looks for this file. Each has several folders, whose names begin alike: Linux, LinuxPlayer.</summary>
    public static bool IsForOtherPlatform(string file) =>
        file.StartsWith(Platforms, StringComparison.Ordinal) && !file.StartsWith(OwnPlatform, StringComparison.Ordinal);

    private static string OwnPlatform => $"{Platforms}{PlatformFolders.NameOf(Device.Platform)}";
}
