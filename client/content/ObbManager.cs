/// <summary>Finds content bundles inside the one large file that accompanies an Android package.</summary>
public sealed class ObbManager : SingletonDataAsset<ObbManager>
{
    [Authored] internal bool _enabled;
    [Authored] internal ItemDictionary _items = new();

    private FileStream? _stream;

    /// <summary>Where a bundle's bytes lie in the file.</summary>
    [Storable]
    public struct Item
    {
        [Authored] internal ulong _offset;
        [Authored] internal int _length;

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

    /// <summary>By the bundle's path in lower case, with forward slashes.</summary>
    public sealed class ItemDictionary : SerializableDictionary<string, Item>;

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public ItemDictionary Items => _items;
    public bool IsActive => _enabled && Device.Platform == Engine.Platform.Android;

    /// <summary>The expansion file, once the system has told where it lies.</summary>
    public string? AssetBundlesPath { get; internal set; }

    public static string NormalizeZipFilePath(string filePath) => filePath.Replace('\\', '/').ToLowerInvariant();

    public BundleOpening? GetAssetBundleAsync(string assetBundleFilePath) =>
        Read(assetBundleFilePath) is { } content ? ContentBundle.OpenInBackground(content) : null;

    public ContentBundle? GetAssetBundle(string assetBundleFilePath) =>
        Read(assetBundleFilePath) is { } content ? ContentBundle.Open(content) : null;

    public bool GetAssetBundle(string assetBundleFilePath, out ulong fileOffset, out int length)
    {
        bool isKnown = _items.TryGetValue(NormalizeZipFilePath(assetBundleFilePath), out Item item);
        (fileOffset, length) = (item.Offset, item.Length);
        return isKnown;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _stream?.Dispose();
        _stream = null;
    }

    private byte[]? Read(string assetBundleFilePath)
    {
        if (!GetAssetBundle(assetBundleFilePath, out ulong offset, out int length))
        {
            Log.Error($"[Obb] Failed to find entry for asset bundle: {assetBundleFilePath}");
            return null;
        }
        _stream ??= File.OpenRead(AssetBundlesPath!);
        byte[] content = new byte[length];
        _stream.Position = (long)offset;
        _stream.ReadExactly(content);
        return content;
    }
}
