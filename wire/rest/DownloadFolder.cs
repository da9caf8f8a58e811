namespace Zorvik.Network;

/// <summary>The part of the game's content folder that the content service offers for download.</summary>
public static class DownloadFolder
{
    public const string Name = "downloads";

    /// <summary>The file with the version of the downloads and the checksums of their bundles.</summary>
    public const string VersionFile = "version.json";

    public const string VersionKey = "versionAssetBundle";
    public const string SumsKey = "assetBundleNameCRCs";
    public const string BundleKey = "AssetBundleName";
    public const string SumKey = "CRC";
}
