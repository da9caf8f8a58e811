using System.Collections;

/// <summary>Lists the content bundles that are loaded at the start, or that stay open after their last use.</summary>
public sealed class AssetBundlesCache : SingletonDataAsset<AssetBundlesCache>
{
    [Authored]
    internal bool _enableOnAllPlatforms;

    [Authored]
    internal List<Item> _items = [];

    /// <summary>Settings for all bundles whose paths start with the given path.</summary>
    [Storable]
    public sealed class Item
    {
        [Authored]
        internal string _path = "";

        /// <summary>How many bundles stay open in addition to the newest one. The oldest are released first. 0 means no limit.</summary>
        [Authored]
        internal int _maxCache;

        [Authored]
        internal bool _preload;

        [Authored]
        internal bool _cached;

        // Parallel lists, oldest first: the open bundles, and the assets preloaded from each.
        internal readonly List<IAsyncRef> _references = [];
        internal readonly List<EngineObject[]> _assets = [];
    }

    public bool IsActive => _enableOnAllPlatforms;

    public IReadOnlyList<Item> Items => _items;

    public Item AddItem(string filePath, bool preload, bool cached, int maxCache)
    {
        var item = new Item
        {
            _path = filePath,
            _preload = preload,
            _cached = cached,
            _maxCache = maxCache,
        };
        _items.Add(item);
        return item;
    }

    /// <summary>Returns the first item whose path is a prefix of the bundle's path.</summary>
    public Item? FindItem(string filePath)
    {
        string path = Normalize(filePath);
        return _items.Find(item => path.StartsWith(Normalize(item._path), StringComparison.Ordinal));
    }

    /// <summary>Routine that loads the preloaded bundles one after the other.</summary>
    public IEnumerator PreloadRoutine()
    {
        foreach (Item item in _items)
            if (item._preload)
                yield return LoadAssetBundle(item);
    }

    private static void StaticConstructor()
    {
        AsyncResourceManager.PostLoadResourceEvent -= PostLoadResourceEvent;
        AsyncResourceManager.PostLoadResourceEvent += PostLoadResourceEvent;
    }

    private static void PostLoadResourceEvent(AsyncResource resource)
    {
        if (!Instance.IsActive || Instance.FindItem(resource.FilePath) is not { _cached: true } item)
            return;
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
        if (reference.Resource is not { } resource || !resource.HasAssetBundle())
            yield break;
        bool hasSeveral = !resource.IsLevel && resource.Asset == null;
        if (hasSeveral)
            yield return resource.LoadAllAssetsAsyncFromAssetBundle();
        AddToItem(item, reference, hasSeveral ? resource.Assets ?? [] : []);
    }

    private static void AddToItem(Item item, IAsyncRef reference, EngineObject[] assets)
    {
        item._references.Add(reference);
        item._assets.Add(assets);
    }

    private static string Normalize(string path) => AsyncResourceManager.NormalizePath(path).ToLowerInvariant();
}
