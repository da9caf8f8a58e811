using System.Collections;
using EnginePlatform = Engine.Platform;

/// <summary>A platform's service for a large expansion file next to a game's package.</summary>
public interface IExpansionFileService
{
    /// <summary>The folder for expansion files; null if there is none.</summary>
    string? Folder { get; }

    /// <summary>Returns the path of the main file in a folder; null while the file is missing.</summary>
    string? FindMainFile(string folder);

    string? FindPatchFile(string folder);

    /// <summary>Requests the download of the file. The system shows its own page in the meantime.</summary>
    void RequestDownload();
}

/// <summary>Finds content bundles in the expansion file of an Android package.</summary>
public sealed class ObbManager : SingletonDataAsset<ObbManager>
{
    public static readonly string ObbFileName = "ObbExpansion.obb";

    private const float SecondsBetweenChecks = 0.5f;

    [Authored]
    internal bool _enabled;

    /// <summary>Whether the bundles are in the patch file instead of the main one.</summary>
    [Authored]
    internal bool _hasPatch = true;

    [Authored]
    internal ItemDictionary _items = new();

    private string _log = "";
    private FileStream? _stream;

    /// <summary>The position of a bundle in the file.</summary>
    [Storable]
    public struct Item
    {
        [Authored]
        internal ulong _offset;

        [Authored]
        internal int _length;

        public ulong Offset
        {
            readonly get => _offset;
            set => _offset = value;
        }

        public int Length
        {
            readonly get => _length;
            set => _length = value;
        }
    }

    /// <summary>Items by the bundle's path in lower case, with forward slashes.</summary>
    public sealed class ItemDictionary : SerializableDictionary<string, Item>;

    /// <summary>Fetches the expansion file before the game begins.</summary>
    public sealed class ObbPrefetchOperation(ObbManager manager) : IAsyncOperation
    {
        public override string FormatName => "";

        public override IEnumerator OnExecute() => manager.PrefetchRoutine();
    }

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public bool HasPatch
    {
        get => _hasPatch;
        set => _hasPatch = value;
    }

    public ItemDictionary Items => _items;
    public bool IsActive => _enabled && Device.Platform == EnginePlatform.Android;

    /// <summary>The path of the expansion file, once the system has reported it. In editors, always <see cref="ObbFileName"/>.</summary>
    public string? AssetBundlesPath { get; internal set; }

    /// <summary>All log messages of the prefetch.</summary>
    public string LogMessage => _log;

    /// <summary>The platform's service for expansion files. No current system has one.</summary>
    internal static IExpansionFileService Service { get; set; } = new NoService();

    public static string NormalizeZipFilePath(string filePath) => filePath.Replace('\\', '/').ToLowerInvariant();

    public ObbPrefetchOperation CreatePrefetchOperation() => new(this);

    /// <summary>On Android, waits until the system has provided the file, without a timeout.</summary>
    public IEnumerator PrefetchRoutine()
    {
        Log("Begin Prefetch");
        if (Device.Platform != EnginePlatform.Android)
            Log("The expansion file is downloaded on Android devices only");
        else if (Service.Folder is not { } folder)
            Log("External storage is not available!");
        else
        {
            Log($"ExpansionFilePath {folder}");
            string? main = Service.FindMainFile(folder);
            string? patch = _hasPatch ? Service.FindPatchFile(folder) : null;
            if (main is null || (_hasPatch && patch is null))
                Service.RequestDownload();
            while (true)
            {
                main ??= Service.FindMainFile(folder);
                if (_hasPatch)
                    patch ??= Service.FindPatchFile(folder);
                if (main is not null && (!_hasPatch || patch is not null))
                    break;
                yield return SecondsBetweenChecks;
            }
            AssetBundlesPath = _hasPatch ? patch : main;
            Log($"AssetBundlePath {AssetBundlesPath}");
        }
        Log("End Prefetch");
    }

    public BundleOpening? GetAssetBundleAsync(string assetBundleFilePath) =>
        Read(assetBundleFilePath) is { } content ? ContentBundle.OpenInBackground(content) : null;

    public ContentBundle? GetAssetBundle(string assetBundleFilePath) =>
        Read(assetBundleFilePath) is { } content ? ContentBundle.Open(content) : null;

    public bool GetAssetBundle(string assetBundleFilePath, out ulong fileOffset, out int length)
    {
        bool isKnown = _items.TryGetValue(NormalizeZipFilePath(assetBundleFilePath), out Item item);
        fileOffset = item.Offset;
        length = item.Length;
        return isKnown;
    }

    public void Log(string message)
    {
        _log += $"{message}\r\n";
        Engine.Log.Info(message);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _log = "";
        AssetBundlesPath = Device.Platform is EnginePlatform.WindowsEditor or EnginePlatform.OSXEditor ? ObbFileName : null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _stream?.Dispose();
        _stream = null;
    }

    /// <summary>Returns the content of a bundle; null if it can't be read.</summary>
    private byte[]? Read(string assetBundleFilePath)
    {
        if (!GetAssetBundle(assetBundleFilePath, out ulong offset, out int length))
        {
            Engine.Log.Error($"[Obb] Failed to find entry for asset bundle: {assetBundleFilePath}");
            return null;
        }
        try
        {
            _stream ??= File.OpenRead(AssetBundlesPath ?? throw new FileNotFoundException("there is no expansion file"));
            byte[] content = new byte[length];
            _stream.Position = (long)offset;
            _stream.ReadExactly(content);
            return content;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Engine.Log.Error($"[Obb] Failed to read {assetBundleFilePath}: {error.Message}", error);
            return null;
        }
    }

    private sealed class NoService : IExpansionFileService
    {
        public string? Folder => null;

        public string? FindMainFile(string folder) => null;

        public string? FindPatchFile(string folder) => null;

        public void RequestDownload() { }
    }
}
