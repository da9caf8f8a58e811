using System.Globalization;

namespace Zorvik.DownloadableData;

// The URLs and versions of content, and what this device has downloaded.
public partial class DownloadableDataManager
{
    private const string Folder = "DownloadableData";

    private readonly DownloadableDataVersioning _versioning;

    public void LaunchDownloadVersionningInfo() => _versioning.LaunchDownloadVersionningInfo();

    public void DownloadableDataVersioningAddEvent(Action handler) => _versioning.EventVersionDownloaded += handler;

    public void DownloadableDataVersioningRemoveEvent(Action handler) => _versioning.EventVersionDownloaded -= handler;

    /// <summary>Returns whether the server has reported the version of its content.</summary>
    public bool DownloadableDataVersioningDone() => _versioning.HasVersion;

    public uint GetCRC(DownloadableDataTag tag) => _versioning.GetCRC(tag);

    public DownloadableDataTagHash128? GetDownloadableDataTagHash128(DownloadableDataTag tag) =>
        _versioning.GetDownloadableDataTagHash128(tag);

    public void AddDownloadableDataTagDownloaded(DownloadableDataTag tag, ContentHash hash) =>
        _versioning.AddDownloadableDataTagDownloaded(tag, hash);

    /// <summary>Returns the tags of all downloaded bundles. Tags that no longer exist are omitted.</summary>
    public IEnumerable<DownloadableDataTag> ListDownloaded() =>
        _versioning.ListDownloadableDataTagsHash128.Select(static record => record.DownloadableDataTag).OfType<DownloadableDataTag>();

    /// <summary>Returns the hash that the tag's bundle must have; none if it isn't known yet.</summary>
    public ContentHash GetHash128(DownloadableDataTag tag) => _versioning.GetHash128(tag, VersionInApplication);

    public bool IsCached(DownloadableDataTag tag) => _versioning.IsCached(tag, VersionInApplication);

    /// <summary>Returns whether a bundle is on this device: it ships with the game or was downloaded.</summary>
    public bool IsOnDevice(string assetBundleFilePath)
    {
        DownloadableDataTag tag = FindDownloadableDataTagByAssetBundleFilePath(assetBundleFilePath);
        return tag.DownloadType == DownloadableDataDownloadType.PreInstalled || IsCached(tag);
    }

    public DownloadableDataVersionInfos? GetVersionInfo(Engine.Platform platform, string textureCompression) =>
        _listVersionInfos.Find(info => info.Platform == platform && info.TextureCompression == textureCompression);

    public void AddVersionInfo(Engine.Platform platform, string textureCompression, string versionFileName, string versionAssetBundle)
    {
        if (GetVersionInfo(platform, textureCompression) is { } info)
            info.Set(versionFileName, versionAssetBundle);
        else
            _listVersionInfos.Add(new DownloadableDataVersionInfos(platform, textureCompression, versionFileName, versionAssetBundle));
    }

    public string GetVersionFileName(Engine.Platform platform, string textureCompression) =>
        GetVersionInfo(platform, textureCompression)?.VersionFileName ?? "";

    public string GetServerName() =>
        _serverType switch
        {
            ServerType.Release => "Release",
            ServerType.Test => "Test",
            ServerType.Production => "Production",
            _ => "",
        };

    public string ComputeDownloadServerUrl() => $"{_urlDownloadServer}{GetServerName()}/";

    public string GetFolderNamePlatform(Engine.Platform platform, string textureCompression) =>
        $"{Folder}/{PlatformFolders.NameOf(platform)}{textureCompression}";

    public string GetVersionAssetBundle(Engine.Platform platform, string textureCompression) =>
        GameLoop.IsRunning ? _versioning.VersionAssetBundle : "NoVersion";

    public string GetFolderNamePlatformVersionAssetBundle(Engine.Platform platform, string textureCompression) =>
        $"{GetFolderNamePlatform(platform, textureCompression)}/{GetVersionAssetBundle(platform, textureCompression)}";

    public string GetFolderNamePlatformVersionFile(Engine.Platform platform, string textureCompression) =>
        $"{GetFolderNamePlatform(platform, _textureCompression)}/{GetVersionFileName(platform, _textureCompression)}";

    /// <summary>Returns a different suffix each time, so that no cache answers instead of the server.</summary>
    public string ComputeSuffix(DownloadableDataTag tag) => DateStamp();

    /// <summary>Returns the URL of a tag's bundle. The double slash after the server's URL is intended.</summary>
    public string ComputeDownloadServerUrlForDataTag(DownloadableDataTag tag) =>
        $"{ComputeDownloadServerUrl()}/{GetFolderNamePlatformVersionAssetBundle(Device.Platform, _textureCompression)}/{tag.Path}";

    public string ComputeDownloadVersionFileUrl(Engine.Platform platform) =>
        ComputeDownloadServerUrl() + GetFolderNamePlatformVersionFile(platform, _textureCompression) + DateStamp();

    private string VersionInApplication => GetVersionInfo(Device.Platform, _textureCompression)?.VersionAssetBundle ?? "";

    private static string DateStamp() => string.Create(CultureInfo.InvariantCulture, $"?date={DateTime.UtcNow.Ticks}");
}
