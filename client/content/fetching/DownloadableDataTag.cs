using Zorvik.Graphics;

namespace Zorvik.DownloadableData;

/// <summary>How a bundle reaches the device.</summary>
public enum DownloadableDataDownloadType
{
    /// <summary>Downloaded when it is needed.</summary>
    Normal = 0,

    /// <summary>Ships with the game.</summary>
    PreInstalled = 1,

    /// <summary>Downloaded automatically before it is needed.</summary>
    Prefetch = 2,
}

/// <summary>One content bundle that can be downloaded.</summary>
[Storable]
public sealed class DownloadableDataTag
{
    private const char Separator = '#';

    [Authored]
    internal string _name = "";

    [Authored]
    internal string _path = "";

    [Authored]
    internal string _shortName = "";

    [Authored]
    internal DownloadableDataDownloadType _downloadType;

    [Authored]
    internal ResourceQualitiesFormatting.Mode _qualitiesFormatingMode;

    [Authored]
    internal string _guid = "";

    /// <param name="guid">Ignored: each tag gets a new one.</param>
    public DownloadableDataTag(
        string guid,
        string name,
        string path,
        DownloadableDataDownloadType downloadType,
        ResourceQualitiesFormatting.Mode qualitiesFormatingMode
    )
    {
        _guid = System.Guid.NewGuid().ToString();
        _name = name.ToLowerInvariant().Replace('/', Separator);
        _shortName = _name.Contains(Separator) ? _name[(_name.LastIndexOf(Separator) + 1)..] : "";
        _path = path;
        _downloadType = downloadType;
        _qualitiesFormatingMode = qualitiesFormatingMode;
    }

    private DownloadableDataTag() { }

    /// <summary>Name of the tag in lower case, with "#" for each "/".</summary>
    public string Name => _name;

    /// <summary>The bundle's path in the folder of a content version. Lists of bundles use the path as the bundle's name.</summary>
    public string Path => _path;

    /// <summary>The last part of the name if it has several; otherwise empty.</summary>
    public string ShortName => _shortName;
    public DownloadableDataDownloadType DownloadType => _downloadType;

    /// <summary>How the path shows the bundle's graphics quality. Bundles with `None` are used at every quality.</summary>
    public ResourceQualitiesFormatting.Mode QualitiesFormatingMode => _qualitiesFormatingMode;
    public string Guid => _guid;

    public override string ToString() => _name;

    public string ComputeDownloadUrl()
    {
        DownloadableDataManager manager = DownloadableDataManager.Instance!;
        return manager.ComputeDownloadServerUrlForDataTag(this) + manager.ComputeSuffix(this);
    }

    public string ComputeDownloadManifestUrl()
    {
        DownloadableDataManager manager = DownloadableDataManager.Instance!;
        return $"{manager.ComputeDownloadServerUrlForDataTag(this)}.manifest{manager.ComputeSuffix(this)}";
    }
}

/// <summary>
/// Stores whether a bundle is locked. The game requests the hash of a locked bundle from the server, even if the hash ships with the game.
/// </summary>
[Storable]
public sealed class DownloadableDataTagLocked
{
    [Authored]
    internal bool _locked;

    [Authored]
    internal string _downloadableDataTagName = "";

    public DownloadableDataTagLocked(bool locked, string downloadableDataTagName) =>
        (_locked, _downloadableDataTagName) = (locked, downloadableDataTagName);

    private DownloadableDataTagLocked() { }

    public bool Locked => _locked;
    public string DownloadableDataTagName => _downloadableDataTagName;
}

/// <summary>The locked tags of one platform.</summary>
[Storable]
public sealed class DownloadableDataTagsLockedTarget
{
    [Authored]
    internal Engine.Platform _platform;

    [Authored]
    internal List<DownloadableDataTagLocked> _downloadableDataTagsLocked = [];

    public Engine.Platform BuildPlatofrm => _platform;
    public List<DownloadableDataTagLocked> DownloadableDataTagsLocked => _downloadableDataTagsLocked;

    public DownloadableDataTagLocked? GetDownloadableDataTagLocked(string name) =>
        _downloadableDataTagsLocked.Find(tag => tag.DownloadableDataTagName == name);

    public bool DownloadableDataTagLocked(string name) => GetDownloadableDataTagLocked(name) is { Locked: true };
}

/// <summary>For one platform: the content version in this build, and the name of the server's file with the latest version.</summary>
[Storable]
public sealed class DownloadableDataVersionInfos
{
    [Authored]
    internal Engine.Platform _platform;

    [Authored]
    internal string _textureCompression = "";

    [Authored]
    internal string _versionFileName = "";

    [Authored]
    internal string _versionAssetBundle = "";

    public DownloadableDataVersionInfos(
        Engine.Platform runtimePlatform,
        string textureCompression,
        string versionFileName,
        string versionAssetBundle
    )
    {
        _platform = runtimePlatform;
        _textureCompression = textureCompression;
        _versionFileName = versionFileName;
        _versionAssetBundle = versionAssetBundle;
    }

    private DownloadableDataVersionInfos() { }

    public Engine.Platform Platform => _platform;
    public string TextureCompression => _textureCompression;

    /// <summary>The server's file with the latest version.</summary>
    public string VersionFileName => _versionFileName;

    /// <summary>The content version that the game was built with. Its hashes ship with the game.</summary>
    public string VersionAssetBundle => _versionAssetBundle;

    public void Set(string versionFileName, string versionAssetBundle)
    {
        _versionFileName = versionFileName;
        _versionAssetBundle = versionAssetBundle;
    }
}
