using Zorvik.Network;

namespace Zorvik.Assets;

/// <summary>Where things lie in the content folder.</summary>
public static class ContentPaths
{
    /// <summary>What doesn't ship but is offered for download. Each bundle there has a text manifest beside it.</summary>
    public const string Downloads = DownloadFolder.Name;

    public const string ManifestName = "AssetBundles";

    /// <summary>The folder of the content bundles for the platform that this program runs on.</summary>
    public static string Bundles => $"Platforms/{PlatformFolders.NameOf(Device.Platform)}/AssetBundles";

    /// <summary>The name of the bundle with a piece's resources.</summary>
    public static string ResourcesOf(string piece) => $"{ContentFolder.ResourcesFolder}/{piece}";
}
