using EnginePlatform = Engine.Platform;

namespace Zorvik.Odr;

/// <summary>
/// Fetches content from a service of the platform when it is first needed. No current platform has such a service, so fetching is only simulated, and
/// only if `_simulate` is set. Each tag stands for a group of bundles that are fetched together.
/// </summary>
public partial class OdrManager : DataAsset, IAfterLoad
{
    private static OdrManager? _instance;

    [Authored]
    internal string _version = "";

    [Authored]
    internal bool _enableLog = true;

    [Authored]
    internal bool _simulate;

    // Seconds.
    [Authored]
    internal float _simulateTimeMin;

    [Authored]
    internal float _simulateTimeMax;

    [Authored]
    internal float _simulateTimeCheckDisk;

    [Authored]
    internal string _defaultTagName = "default";

    [Authored]
    internal uint _odrSimultaneousDownload = 5;

    /// <summary>Bytes.</summary>
    [Authored]
    internal long _odrSimultaneousDonwloadSizeMax = 1_000_000_000;

    [Authored]
    internal string _forcedInitialOdrTagName = ""; // Stored; nothing reads it.

    [Authored]
    internal List<OdrFolderTag> _odrFolderTags = [];

    [Authored]
    internal List<OdrTag> _odrTags = [];

    private OdrTag? _defaultOdrTag;

    static OdrManager() => GameLoop.Ended += static () => DestroyNow(_instance);

    /// <summary>The manager that is stored in the game's content; null if the content has none.</summary>
    public static OdrManager? Instance
    {
        get
        {
            if (_instance == null)
                _instance = LoadedAssets.Find<OdrManager>();
            if (_instance == null)
                _instance = Resources.Load<OdrManager>("Singletons/Singleton_OdrManager");
            return _instance;
        }
    }

    public string Version => _version;
    public bool EnableLog => _enableLog;
    public bool Enabled => _simulate;
    public float SimulateTimeCheckDisk => _simulateTimeCheckDisk;

    /// <summary>Represents everything that ships with the game. Never fetched.</summary>
    public OdrTag DefaultOdrTag =>
        _defaultOdrTag ??= new OdrTag("", _defaultTagName) { Label = _defaultTagName, DownloadType = OdrTag.OdrDownloadType.PreInstalled };

    public List<OdrTag> OdrTags => _odrTags;
    public List<OdrFolderTag> FolderTags => _odrFolderTags;

    public static void InitInstance(OdrManager? manager) => _instance = manager;

    public static string GetFolderName() => "ODR";

    public static string GetPath() => "res://";

    public static void DebugLog(string message)
    {
        if (Instance is { EnableLog: true })
            Logger.Log(nameof(OdrManager), message);
    }

    public static void DebugLogWarning(string message) => Logger.LogWarning(nameof(OdrManager), message);

    public static void DebugLogError(string message) => Logger.LogError(nameof(OdrManager), message);

    /// <summary>Assigns the tags to their folders.</summary>
    void IAfterLoad.AfterLoad()
    {
        foreach (OdrFolderTag folder in _odrFolderTags)
            folder.Tag = FindOdrTag(folder.TagGuid);
    }

    // Methods that find a single tag return the default tag if there is no match.

    public OdrTag? FindOdrTagByAssetBundleFilePath(string path)
    {
        path = path.ToLowerInvariant();
        if (_odrFolderTags.Find(folder => folder.HasAssetBundle(path)) is { } found)
            return found.Tag;
        return _odrTags.Find(tag => tag.Label == path) ?? DefaultOdrTag;
    }

    public bool FindOdrTagByLabel(string label, out OdrTag tag)
    {
        label = label.ToLowerInvariant();
        return IsFound(_odrTags.Find(tag => tag.Label == label), out tag);
    }

    public bool FindOdrTagByName(string name, out OdrTag tag)
    {
        name = name.ToLowerInvariant();
        return IsFound(_odrTags.Find(tag => tag.Name == name), out tag);
    }

    public OdrTag FindOdrTag(string guid) => _odrTags.Find(tag => tag.Guid == guid) ?? DefaultOdrTag;

    public List<OdrFolderTag> FindOdrFolderTagsByTag(OdrTag tag) => _odrFolderTags.FindAll(folder => ReferenceEquals(folder.Tag, tag));

    public List<OdrTag> FindOdrTagsByDownloadType(OdrTag.OdrDownloadType type) => _odrTags.FindAll(tag => tag.DownloadType == type);

    // For tools that create the list of folders.

    public void AddFolderTag(string folder, OdrTag tag, bool strictFolderName, List<OdrTag> listExcludeTagFolder) =>
        AddFolderTag(
            folder,
            tag,
            strictFolderName,
            [.. listExcludeTagFolder.SelectMany(FindOdrFolderTagsByTag).Select(static excluded => excluded.Folder)]
        );

    public void AddFolderTag(string folder, OdrTag tag, bool strictFolderName, List<string> listExcludeFolder)
    {
        if (_odrFolderTags.Exists(folderTag => folderTag.HasAssetBundle(folder)))
            return;
        var added = new OdrFolderTag
        {
            Folder = folder,
            Tag = tag,
            StrictFolderName = strictFolderName,
        };
        added.AddFoldersToExclude(listExcludeFolder);
        _odrFolderTags.Add(added);
    }

    /// <summary>Returns the duration of the next simulated operation, in seconds.</summary>
    public float ComputeSimulateTime() => _simulate ? SharedRandom.Range(_simulateTimeMin, _simulateTimeMax) : 0f;

    private static long GetPlatformSize(OdrTag tag) => tag.GetSize(Device.Platform);

    private bool IsFound(OdrTag? found, out OdrTag tag)
    {
        tag = found ?? DefaultOdrTag;
        return found is not null;
    }
}
