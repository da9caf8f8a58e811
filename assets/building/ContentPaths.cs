using Zorvik.Network;

namespace Zorvik.Assets;

/// <summary>Paths in the content folder.</summary>
public static class ContentPaths
{
    /// <summary>The folder of the bundles that players download, each with a text manifest beside it.</summary>
    public const string Downloads = DownloadFolder.Name;

    public const string ManifestName = "AssetBundles";

    private const string Platforms = "Platforms/";

    /// <summary>The folder of the content bundles for the current platform.</summary>
    public static string Bundles => $"{OwnPlatform}/AssetBundles";

    /// <summary>Returns the name of the bundle with the resources of a <see cref="ContentPiece"/>.</summary>
    public static string ResourcesOf(string piece) => $"{ContentFolder.ResourcesFolder}/{piece}";

    /// <summary>
    /// Returns whether only another platform uses this file. The current platform may have several folders, such as Linux and LinuxPlayer.
    /// </summary>
    public static bool IsForOtherPlatform(string file) =>
        file.StartsWith(Platforms, StringComparison.Ordinal) && !file.StartsWith(OwnPlatform, StringComparison.Ordinal);

    private static string OwnPlatform => $"{Platforms}{PlatformFolders.NameOf(Device.Platform)}";
}
