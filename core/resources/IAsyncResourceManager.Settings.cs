namespace Zorvik.Common;

// Settings from content: where bundles are and how they were built.
public abstract partial class IAsyncResourceManager
{
    [Authored]
    internal bool _enableLog;

    [Authored]
    internal int _assetBundlesVersion = 1;

    [Authored]
    internal bool _useWWW;

    [Authored]
    internal bool _loadFromCache;

    [Authored]
    internal string _manifestName = "AssetBundles";

    [Authored]
    internal string _assetBundlesPath = "AssetBundles";

    [Authored]
    internal string _platformsFolder = "Platforms";

    [Authored]
    internal BuildMode _buildMode;

    [Authored]
    internal bool _deterministicAssetBundle;

    [Authored]
    internal AssetBundleCompressionMode _assetBundleCompression; // Stored; nothing reads it.

    [Authored]
    internal string[] _levelPrefixs = []; // Stored; nothing reads it.

    /// <summary>How the game's content is built. In both full modes, each level is also a bundle.</summary>
    public enum BuildMode
    {
        Normal = 0,
        FullAssetBundleLevelTemplatized = 1,
        FullAssetBundle = 2,
    }

    public enum AssetBundleCompressionMode
    {
        None = 0,
        LZMA = 1,
        LZ4 = 2,
    }

    /// <summary>Whether each step of loading and unloading is logged.</summary>
    public bool EnableLog
    {
        get => _enableLog;
        set => _enableLog = value;
    }

    /// <summary>The version of the bundles. Changing it invalidates the cache of transferred bundles.</summary>
    public int AssetBundlesVersion
    {
        get => _assetBundlesVersion;
        set => _assetBundlesVersion = value;
    }

    /// <summary>Whether bundles are transferred like web content instead of being opened as files.</summary>
    public bool UseWWW
    {
        get => _useWWW;
        set => _useWWW = value;
    }

    /// <summary>Whether transferred bundles are cached on this device.</summary>
    public bool LoadFromCache
    {
        get => _loadFromCache;
        set => _loadFromCache = value;
    }

    public string ManifestName
    {
        get => _manifestName;
        set => _manifestName = value;
    }

    public string AssetBundlesPath
    {
        get => _assetBundlesPath;
        set => _assetBundlesPath = value;
    }

    public string PlatformsFolder
    {
        get => _platformsFolder;
        set => _platformsFolder = value;
    }

    public AssetBundleCompressionMode AssetBundleCompression => _assetBundleCompression;
    public string[] LevelPrefixs => _levelPrefixs;
    public bool FullAssetBundlesActivated => IsFullAssetBundlesActivated();

    public BuildMode GetBuildMode() => _buildMode;

    public virtual bool IsFullAssetBundlesActivated() =>
        _buildMode is BuildMode.FullAssetBundleLevelTemplatized or BuildMode.FullAssetBundle;

    public virtual bool TemplatizedLevel => _buildMode == BuildMode.FullAssetBundleLevelTemplatized;

    public virtual bool DeterministicAssetBundle() => _deterministicAssetBundle;
}
