using System.Collections;

/// <summary>Names content bundles that are loaded at the start, or stay open for a while after their last use.</summary>
public sealed class AssetBundlesCache : SingletonDataAsset<AssetBundlesCache>
{
    [Authored] internal bool _enableOnAllPlatforms;
    [Authored] internal List<Item> _items = [];

    /// <summary>A bundle, or all whose paths begin alike.</summary>
    [Storable]
    public sealed class Item
    {
        [Authored] internal string _path = "";

        /// <summary>Older bundles are let go beyond this many; 0 keeps all.</summary>
        [Authored] internal int _maxCache;
        [Authored] internal bool _preload;
        [Authored] internal bool _cached;

        // The oldest first; of each, the assets that are kept with it.
        internal readonly List<IAsyncRef> _references = [];
        internal readonly List<EngineObject[]> _assets = [];
    }

    public bool IsActive => _enableOnAllPlatforms;

    public IReadOnlyList<Item> Items => _items;

    public Item AddItem(string filePath, bool preload, bool cached, int maxCache)
    {
        var item = new Item { _path = filePath, _preload = preload, _cached = cached, _maxCache = maxCache };
        _items.Add(item);
        return item;
    }

    /// <summary>The first whose path a bundle's path begins with.</summary>
    public Item? FindItem(string filePath)
    {
        string path = Normalize(filePath);
        return _items.Find(item => path.StartsWith(Normalize(item._path), StringComparison.Ordinal));
    }

    /// <summary>The routine that loads what must be there from the start, one after the other.</summary>
    public IEnumerator PreloadRoutine()
    {
        foreach (Item item in _items)
            if (item._preload) yield return LoadAssetBundle(item);
    }

    private static void StaticConstructor()
    {
        AsyncResourceManager.PostLoadResourceEvent -= PostLoadResourceEvent;
        AsyncResourceManager.PostLoadResourceEvent += PostLoadResourceEvent;
    }

    private static void PostLoadResourceEvent(AsyncResource resource)
    {
        if (!Instance.IsActive || Instance.FindItem(resource.FilePath) is not { _cached: true } item) return;
        while (item._maxCache != 0 && item._references.Count > item._maxCache)
        {
            item._references[0].Unref();
            item._references.RemoveAt(0);
            item._assets.RemoveAt(0);
        }
        AddToItem(item, resource.CreateNewRef(), []);
    }

    private static IEnumerator LoadAssetBundle(Item item)
    {
        var reference = new IAsyncRef { FilePath = item._path };
        yield return reference.LoadAsync();
        if (reference.Resource is not { } resource || !resource.HasAssetBundle()) yield break;
        bool hasSeveral = !resource.IsLevel && resource.Asset == null;
        if (hasSeveral) yield return resource.LoadAllAssetsAsyncFromAssetBundle();
        AddToItem(item, reference, hasSeveral ? resource.Assets ?? [] : []);
    }

    private static void AddToItem(Item item, IAsyncRef reference, EngineObject[] assets)
    {
        item._references.Add(reference);
        item._assets.Add(assets);
    }

    private static string Normalize(string path) => AsyncResourceManager.NormalizePath(path).ToLowerInvariant();
}
