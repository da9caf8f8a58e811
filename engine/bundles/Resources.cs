namespace Engine;

/// <summary>Assets that ship with the game and can be loaded by their path at any time.</summary>
public static class Resources
{
    private static readonly List<ContentBundle> _bundles = [];
    private static bool _isOpen;

    static Resources() => GameLoop.Ended += Close;

    /// <summary>
    /// Returns the asset at a path, or null if there is none. If T is a component type, returns this component of the template at the path.
    /// </summary>
    public static T? Load<T>(string path)
        where T : class
    {
        return Load(path, typeof(T)) as T;
    }

    public static EngineObject? Load(string path, Type type)
    {
        Open();
        foreach (ContentBundle bundle in _bundles)
            if (bundle.ContainsExactly(path) && bundle.Load(path, type) is { } found)
                return found;
        return null;
    }

    /// <summary>Returns all assets of a type whose path begins with <paramref name="folder"/>, sorted by path.</summary>
    public static List<T> LoadAll<T>(string folder)
        where T : class
    {
        Open();
        List<T> found = [];
        IEnumerable<string> paths = _bundles
            .SelectMany(static bundle => bundle.AssetNames)
            .Where(path => path.StartsWith(folder, StringComparison.OrdinalIgnoreCase))
            .Distinct()
            .Order(StringComparer.Ordinal);
        foreach (string path in paths)
            if (Load<T>(path) is { } asset)
                found.Add(asset);
        return found;
    }

    public static bool Exists(string path)
    {
        Open();
        return _bundles.Exists(bundle => bundle.ContainsExactly(path));
    }

    /// <summary>Destroys a loaded asset. The next request loads the asset again.</summary>
    public static void Unload(EngineObject? asset)
    {
        if (asset == null)
            return;
        if (asset is Component component)
            asset = component.Transform.Root.SceneObject;
        if (asset.IsStoredAsset)
            EngineObject.DestroyNow(asset);
        else
            Log.Error($"Resources: {asset.Name} was created at runtime and can't be unloaded", asset);
    }

    /// <summary>Frees the memory of unused assets, with a full garbage collection in the background.</summary>
    public static LoadOperation UnloadUnused() => UnusedSweep.Request();

    internal static void Open()
    {
        if (_isOpen)
            return;
        _isOpen = true;
        foreach (string file in ContentFolder.Bundles(ContentFolder.ResourcesFolder))
            if (ContentBundle.Open(file) is { } bundle)
                _bundles.Add(bundle);
    }

    /// <summary>Closes all bundles. The next request reads the files again.</summary>
    internal static void Close()
    {
        StandIns.Clear();
        foreach (ContentBundle bundle in _bundles)
            bundle.Close(destroyLoaded: false);
        _bundles.Clear();
        _isOpen = false;
    }
}

/// <summary>A garbage collection that frees unused assets. All pending requests share it.</summary>
internal sealed class UnusedSweep : LoadOperation
{
    private static UnusedSweep? _next;

    public static LoadOperation Request()
    {
        if (_next is { IsDone: false })
            return _next;
        _next = new UnusedSweep();
        _next.Start();
        return _next;
    }

    private protected override void Prepare() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);

    private protected override void Finish() => LoadedAssets.Prune();
}
