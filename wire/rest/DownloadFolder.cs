namespace Zorvik.Network;

/// <summary>How the content that players download lies in the game's own content folder.</summary>
public static class DownloadFolder
{
    public const string Name = "downloads";

    /// <summary>Tells the version and the sum of each bundle.</summary>
    public const string VersionFile = "version.json";

    public const string VersionKey = "versionAssetBundle", SumsKey = "assetBundleNameCRCs", BundleKey = "AssetBundleName", SumKey = "CRC";
}
