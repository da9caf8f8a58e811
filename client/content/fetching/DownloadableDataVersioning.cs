using System.Collections;
using Zorvik.Network;

namespace Zorvik.DownloadableData;

/// <summary>A bundle that this device has downloaded.</summary>
public sealed class DownloadableDataTagHash128
{
    public static readonly string Hash128Key = "hash128";
    public static readonly string DownloadableDataTagKey = "dowloadableDataTag";
    public static readonly string VersionAssetBundleKey = "versionAssetBundle";

    public static readonly ContentHash hashNull;

    private DownloadableDataTag? _dowloadableDataTag;

    public DownloadableDataTagHash128(JSONNode? json) => SetFromJSON(json);

    public DownloadableDataTagHash128(DownloadableDataTag? dowloadableDataTag, ContentHash hash128, string versionAssetBundleKey) =>
        (_dowloadableDataTag, Hash128, VersionAssetBundle) = (dowloadableDataTag, hash128, versionAssetBundleKey);

    public ContentHash Hash128 { get; set; }

    /// <summary>The latest version of the server's content at the time of the download.</summary>
    public string VersionAssetBundle { get; set; } = "";

    /// <summary>The bundle's tag; null if it no longer exists.</summary>
    public DownloadableDataTag? DownloadableDataTag => _dowloadableDataTag;

    public bool IsValid() => !Hash128.IsNone && _dowloadableDataTag is not null;

    public void SetFromJSON(JSONNode? json)
    {
        if (json is null)
            return;
        if (json.HasKey(Hash128Key))
            Hash128 = ContentHash.Parse(json[Hash128Key].AsText);
        if (
            json.HasKey(DownloadableDataTagKey)
            && DownloadableDataManager.Instance is { } manager
            && manager.TryFindDownloadableDataTagByName(json[DownloadableDataTagKey].AsText, out DownloadableDataTag tag)
        )
            _dowloadableDataTag = tag;
        if (json.HasKey(VersionAssetBundleKey))
            VersionAssetBundle = json[VersionAssetBundleKey].AsText;
    }

    public JSONNode ToJSON() =>
        new JSONClass
        {
            [Hash128Key] = Hash128.ToString(),
            [DownloadableDataTagKey] = _dowloadableDataTag?.Name ?? "",
            [VersionAssetBundleKey] = VersionAssetBundle,
        };
}

/// <summary>Keeps track of the latest version of the server's content, and of the hash that each bundle must have.</summary>
public sealed class DownloadableDataVersioning : IDisposable
{
    public const string DOWNLOADABLE_DATA_TAG_HASH_128_FILE_NAME = "downloadableDataTagsHash128FileName.json";
    public const string LIST_DOWNLOADABLE_DATA_TAGS_HASH_128_KEY = "listDownloadableDataTagsHash128";

    private const string Folder = "DownloadableData";
    private const float SecondsBetweenRetries = 10f;

    private readonly DownloadableDataManager _manager;
    private readonly DownloadableDataVersionFile _downloadableDataVersionFile = new();
    private readonly List<DownloadableDataTagHash128> _listDownloadableDataTagsHash128 = [];
    private bool _hasVersion;
    private RoutineEx? _versionRoutine;
    private Listeners<Action> _eventVersionDownloaded;

    internal DownloadableDataVersioning(DownloadableDataManager manager) => _manager = manager;

    public event Action EventVersionDownloaded
    {
        add => _eventVersionDownloaded.Add(value);
        remove => _eventVersionDownloaded.Remove(value);
    }

    public bool HasVersion => _hasVersion;
    public string VersionAssetBundle => _downloadableDataVersionFile.VersionAssetBundle;
    public List<DownloadableDataTagHash128> ListDownloadableDataTagsHash128 => _listDownloadableDataTagsHash128;

    private static string ListPath => FileManager.GetPersistentDataFilePath(Folder, DOWNLOADABLE_DATA_TAG_HASH_128_FILE_NAME);

    public void LaunchDownloadVersionningInfo()
    {
        _versionRoutine ??= RoutineManager.Start(DownloadVersionRoutine());
        LoadJSONDownloadableDataTagsHash128();
    }

    public void Dispose()
    {
        RoutineManager.Stop(_versionRoutine);
        _versionRoutine = null;
    }

    /// <summary>Requests the version repeatedly until it has arrived.</summary>
    public IEnumerator DownloadVersionRoutine()
    {
        while (!_hasVersion)
        {
            yield return DownloadVersionningInfoAsync();
            if (!_hasVersion)
                yield return SecondsBetweenRetries;
            if (!_hasVersion)
                yield return SecondsBetweenRetries;
        }
    }

    public IEnumerator DownloadVersionningInfoAsync()
    {
        LogIfEnabled("DownloadVersionningInfoAsync start");
        _hasVersion = false;
        string url = _manager.ComputeDownloadVersionFileUrl(Device.Platform);
        WebTransfer transfer = WebTransfer.Get(url, mostBytes: DownloadableDataRequestHash128.MaxBytes);
        yield return TransferTimeout.WaitWithTimeout(transfer);
        string error = transfer.Error;
        if (error.Length == 0 && !_downloadableDataVersionFile.SetFromFile(transfer.Text))
            error = "The answer is no version";
        if (error.Length > 0)
        {
            Logger.LogError(nameof(DownloadableDataVersioning), $"No version files found at URL : {url} error  : {error}");
            yield break;
        }
        _hasVersion = true;
        _eventVersionDownloaded.Alive?.Invoke();
        LogIfEnabled($"DownloadVersionningInfoAsync Version found : {VersionAssetBundle}");
    }

    /// <summary>Returns the hash that a bundle must have, or none if the game must first request it from the server.</summary>
    /// <param name="versionAssetBundleInApplication">The version that the game was built with.</param>
    public ContentHash GetHash128(DownloadableDataTag tag, string versionAssetBundleInApplication)
    {
        // Until the server answers, earlier downloads are valid.
        if (VersionAssetBundle.Length == 0)
            return GetDownloadableDataTagHash128(tag)?.Hash128 ?? default;
        if (
            versionAssetBundleInApplication.Length > 0
            && versionAssetBundleInApplication == VersionAssetBundle
            && !_manager.DownloadableDataTagLocked(tag)
        )
            return GetShippedHash(tag);
        return _listDownloadableDataTagsHash128
            .Find(record => record.DownloadableDataTag == tag && record.VersionAssetBundle == VersionAssetBundle)
            ?.Hash128
            ?? default;
    }

    public bool IsCached(DownloadableDataTag tag, string versionAssetBundleInApplication) =>
        GetHash128(tag, versionAssetBundleInApplication) is { IsNone: false } hash && BundleCache.Has(tag.ComputeDownloadUrl(), hash);

    /// <summary>Returns the checksum of a tag's bundle; 0 if it is unknown.</summary>
    public uint GetCRC(DownloadableDataTag? tag) => tag is null || !_hasVersion ? 0 : _downloadableDataVersionFile.GetCRC(tag.Path);

    public DownloadableDataTagHash128? GetDownloadableDataTagHash128(DownloadableDataTag tag) =>
        _listDownloadableDataTagsHash128.Find(record => record.DownloadableDataTag == tag);

    public void AddDownloadableDataTagDownloaded(DownloadableDataTag? tag, ContentHash hash) => AddDownloadableDataTagsHash128(tag, hash);

    public void AddDownloadableDataTagsHash128(DownloadableDataTag? tag, ContentHash hash)
    {
        if (tag is null || hash.IsNone)
            return;
        if (GetDownloadableDataTagHash128(tag) is { } stored)
        {
            stored.Hash128 = hash;
            stored.VersionAssetBundle = VersionAssetBundle;
        }
        else
            _listDownloadableDataTagsHash128.Add(new DownloadableDataTagHash128(tag, hash, VersionAssetBundle));
        SaveJSONDownloadableDataTagsHash128();
    }

    /// <summary>Reads the list of downloaded bundles. Returns false if there is none or it can't be read.</summary>
    public bool LoadJSONDownloadableDataTagsHash128()
    {
        if (!File.Exists(ListPath))
        {
            LogIfEnabled("File not found, maybe it's the first time this user launched the game.");
            return false;
        }
        LogIfEnabled("Reading the file...");
        if (JSONNode.Parse(ReadList())?[LIST_DOWNLOADABLE_DATA_TAGS_HASH_128_KEY] is not JSONArray records)
            return false;
        _listDownloadableDataTagsHash128.Clear();
        _listDownloadableDataTagsHash128.AddRange(
            records.Select(static record => new DownloadableDataTagHash128(record)).Where(static record => record.IsValid())
        );
        return true;
    }

    public void SaveJSONDownloadableDataTagsHash128()
    {
        var records = new JSONArray(
            _listDownloadableDataTagsHash128.Where(static record => record.IsValid()).Select(static record => record.ToJSON())
        );
        using var content = new MemoryStream();
        using (var writer = new BinaryWriter(content))
            writer.Write(new JSONClass { [LIST_DOWNLOADABLE_DATA_TAGS_HASH_128_KEY] = records }.ToString());
        try
        {
            SafeFile.Write(ListPath, content.ToArray());
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.LogError(nameof(DownloadableDataVersioning), $"The list of downloads can't be written: {error.Message}", error);
        }
    }

    private static ContentHash GetShippedHash(DownloadableDataTag tag) =>
        IAsyncResourceManager.Instance is { } resources && resources != null && resources.Manifest is { } manifest
            ? manifest.GetHash(tag.Path)
            : default;

    private static string ReadList()
    {
        try
        {
            using var reader = new BinaryReader(File.OpenRead(ListPath));
            return reader.ReadString();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException)
        {
            Logger.LogWarning(nameof(DownloadableDataVersioning), $"The list of downloads can't be read: {error.Message}", error);
            return "";
        }
    }

    private void LogIfEnabled(string message)
    {
        if (_manager.EnableLog)
            Logger.Log(nameof(DownloadableDataVersioning), message);
    }
}
