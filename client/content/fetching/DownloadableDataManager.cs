/*
 * Holds the content settings and the list of tags, and finds the one manager that the game uses.
 * Callers get it from Instance, look up a tag by path, name or identifier, and pass that tag to
 * the download and version methods. Single-tag lookups fall back to DefaultTag, which is
 * preinstalled unless configured otherwise, so an unknown bundle counts as being on the device and
 * starts no download.
 */
using System.Diagnostics.CodeAnalysis;
using Zorvik.Graphics;
using Zorvik.Network;

namespace Zorvik.DownloadableData;

/// <summary>The folder on the content server that the game uses.</summary>
public enum ServerType
{
    Release = 0,
    Test = 1,
    Production = 2,
}

/// <summary>Downloads bundles that don't ship with the game. A tag identifies a bundle.</summary>
public partial class DownloadableDataManager : DataAsset
{
    private static DownloadableDataManager? _instance;

    [Authored]
    internal List<DownloadableDataVersionInfos> _listVersionInfos = [];

    /// <summary>
    /// Follows the platform's folder name without a separator, and must equal the
    /// TextureCompression of a version info exactly for that info to be found.
    /// </summary>
    [Authored]
    internal string _textureCompression = "";

    /// <summary>
    /// Must end with a slash, because ComputeDownloadServerUrl appends the server's name directly.
    /// </summary>
    [Authored]
    internal string _urlDownloadServer = $"{ServiceAddress.Root}{ServiceAddress.Downloads}/";

    [Authored]
    internal string _urlUploadServer = ""; // Stored; nothing reads it.

    [Authored]
    internal ServerType _serverType;

    /// <summary>
    /// Controls DebugLog only; warnings and errors are logged regardless.
    /// </summary>
    [Authored]
    internal bool _enableLog = true;

    [Authored]
    internal string _defaultTagName = "default";

    [Authored]
    internal DownloadableDataDownloadType _defaultTagDownloadType = DownloadableDataDownloadType.PreInstalled;

    /// <summary>
    /// Limits visible downloads only; silent ones have their own limit of one. With 0, a download
    /// requested as visible would wait until it is aborted.
    /// </summary>
    [Authored]
    internal uint _simultaneousDownload = 1;

    /// <summary>
    /// Name and Path must be lower case, because lookups lower only the text they search for. If
    /// two tags match, the first one wins.
    /// </summary>
    [Authored]
    internal List<DownloadableDataTag> _tags = [];

    [Authored]
    internal List<DownloadableDataTagsLockedTarget> _downloadableDataTagsLockedPlatforms = [];

    /// <summary>
    /// Built on first use and then kept, so later changes to the default tag's settings don't reach
    /// it.
    /// </summary>
    private DownloadableDataTag? _defaultTag;

    /// <summary>
    /// Registered once for the type. The handler reads _instance when the loop ends, so it destroys
    /// whichever manager is cached then.
    /// </summary>
    static DownloadableDataManager() => GameLoop.Ended += static () => DestroyNow(_instance);

    /// <summary>
    /// Created here because a field initialiser can't pass this.
    /// </summary>
    public DownloadableDataManager() => _versioning = new DownloadableDataVersioning(this);

    /// <summary>The manager that is stored in the game's content; null if the content has none.</summary>
    public static DownloadableDataManager? Instance
    {
        get
        {
            // A manager that is already loaded takes precedence over the stored one. If neither is
            // found, nothing is cached and the next access searches again.
            if (_instance == null)
                _instance = LoadedAssets.Find<DownloadableDataManager>();
            if (_instance == null)
                _instance = Resources.Load<DownloadableDataManager>("Singletons/Singleton_DownloadableDataManager");
            return _instance;
        }
    }

    /// <summary>Always true.</summary>
    [SuppressMessage("Performance", "CA1822", Justification = "Asked of the manager, like that of contents on demand")]
    public bool Enabled
    {
        get => true;
        set { }
    }

    /// <summary>Represents everything that ships with the game. Never downloaded.</summary>
    public DownloadableDataTag DefaultTag =>
        _defaultTag ??= new DownloadableDataTag(
            "",
            _defaultTagName,
            _defaultTagName,
            _defaultTagDownloadType,
            ResourceQualitiesFormatting.Mode.None
        );

    public List<DownloadableDataTag> Tags => _tags;
    public DownloadableDataParallelAsyncOperations ParallelOperations => _parallelOperations;
    public bool EnableLog => _enableLog;

    /// <summary>The id of the text that describes the last failed download. Ignores downloads that are hidden or can't be cancelled.</summary>
    public string LastError => _lastError;
    public string UrlUploadServer => _urlUploadServer;
    public List<DownloadableDataTagsLockedTarget> DownloadableDataTagsLockedPlatforms => _downloadableDataTagsLockedPlatforms;

    public static void DebugLog(string message)
    {
        // Without a manager there is no setting to read, so the message is dropped.
        if (Instance is { EnableLog: true })
            Logger.Log(nameof(DownloadableDataManager), message);
    }

    public static void DebugLogWarning(string message) => Logger.LogWarning(nameof(DownloadableDataManager), message);

    public static void DebugLogError(string message) => Logger.LogError(nameof(DownloadableDataManager), message);

    // Methods that find a single tag return the default tag if there is no match.

    public DownloadableDataTag FindDownloadableDataTagByAssetBundleFilePath(string path) => FindByPath(path) ?? DefaultTag;

    /// <summary>
    /// Compares the label with the paths of tags. Without a match it returns false and sets tag to
    /// the default tag.
    /// </summary>
    public bool FindDownloadableDataTagByLabel(string label, out DownloadableDataTag tag) => IsFound(FindByPath(label), out tag);

    public bool TryFindDownloadableDataTagByName(string name, out DownloadableDataTag tag)
    {
        // "Level_A" is searched for as "level_a", in line with the lower-case keys of the running
        // downloads.
        name = name.ToLowerInvariant();
        return IsFound(_tags.Find(tag => tag.Name == name), out tag);
    }

    /// <summary>
    /// Unlike names and paths, identifiers are compared exactly, including case.
    /// </summary>
    public DownloadableDataTag FindDownloadableDataTag(string identifier) => _tags.Find(tag => tag.Guid == identifier) ?? DefaultTag;

    public List<DownloadableDataTag> FindDownloadableDataTagsByDownloadType(DownloadableDataDownloadType type) =>
        _tags.FindAll(tag => tag.DownloadType == type);

    /// <summary>Returns whether the current graphics settings use this bundle.</summary>
    public bool IsDownlodableDataTagValidWithQualitiesFormating(DownloadableDataTag tag)
    {
        // A bundle without a quality mode suits all settings. Others need a quality profile and
        // its formatting; until both exist the result is false, and LoadAllDownloadableData skips
        // the tag.
        if (tag.QualitiesFormatingMode == ResourceQualitiesFormatting.Mode.None)
            return true;
        return GraphicsQualityManager.HasQualityProfile
            && GraphicsQualityManager.ResourceQualitiesFormatting is { } formatting
            && Rendering.GraphicsQualityHelper.IsAssetBundleWithFormatRules(tag.Path, formatting.GetFormatting(tag.QualitiesFormatingMode));
    }

    /// <summary>
    /// A null tag, or a platform without an entry, counts as not locked.
    /// </summary>
    public bool DownloadableDataTagLocked(DownloadableDataTag? tag) =>
        tag is not null && FindDownloadableDataTagsLocked(Device.Platform) is { } target && target.DownloadableDataTagLocked(tag.Name);

    public DownloadableDataTagsLockedTarget? FindDownloadableDataTagsLocked(Engine.Platform platform) =>
        _downloadableDataTagsLockedPlatforms.Find(target => target.BuildPlatofrm == platform);

    private DownloadableDataTag? FindByPath(string path)
    {
        path = path.ToLowerInvariant();
        foreach (DownloadableDataTag tag in _tags)
            if (tag.Path == path)
                return tag;
        return null;
    }

    private bool IsFound(DownloadableDataTag? found, out DownloadableDataTag tag)
    {
        // The tag is set even on failure, so only the return value tells a real match from the
        // fallback.
        tag = found ?? DefaultTag;
        return found is not null;
    }
}
