using System.Collections;

namespace Zorvik.Common;

/// <summary>A content bundle that all its users share, with its assets and loading status.</summary>
public sealed class AsyncResource
{
    private readonly string _filePath;

    // Weak references, so that an IAsyncRef no longer counts when its owner has dropped it.
    private readonly List<WeakReference<IAsyncRef>> _references = [];

    // References that keep the dependencies open.
    private readonly List<IAsyncRef> _parentRefs = [];

    private AsyncResourceStatus _status;
    private ContentBundle? _assetBundle;
    private EngineObject[]? _assets;
    private EngineObject? _mainAsset;
    private float _unrefTime = Clock.FixedTime;

    public AsyncResource(string filePath) => _filePath = filePath;

    public string Name => _filePath;
    public string FilePath => _filePath;
    public AsyncResourceStatus Status => _status;
    public ContentBundle? AssetBundle => _assetBundle;

    /// <summary>The bundle's main asset, which has the bundle's name; null if there is none.</summary>
    public EngineObject? Asset => _mainAsset;

    /// <summary>The main asset and its parts, or all assets after <see cref="LoadAllAssetsAsyncFromAssetBundle"/>.</summary>
    public EngineObject[]? Assets => _assets;

    /// <summary>Whether the assets stay alive when the bundle is closed.</summary>
    public bool Persistant { get; set; }
    public bool IsLevel { get; set; }

    public IReadOnlyList<IAsyncRef> ParentRefs => _parentRefs;

    /// <summary>The <see cref="Clock.FixedTime"/> at which the last reference was removed. At first, the time of creation.</summary>
    public float _UnrefTime => _unrefTime;

    /// <summary>The routine that loads this bundle's dependencies; null if it hasn't been started.</summary>
    internal RoutineEx? DependenciesLoad { get; set; }

    public override string ToString() => _filePath;

    public bool HasAssetBundle() => _assetBundle != null;

    public bool IsStreamedSceneAssetBundle() => _assetBundle != null && _assetBundle.ContainsScenes;

    /// <summary>Returns the path of the scene in a level's bundle. Returns an empty string if there is none.</summary>
    public string GetFirstScenePathFromAssetBundle()
    {
        if (_assetBundle == null)
            Logger.LogError(nameof(AsyncResource), "This resource has no assetBundle");
        else if (_assetBundle.ContainsScenes)
            return _assetBundle.ScenePaths[0];
        else
            Logger.LogError(nameof(AsyncResource), $"No scene in the AssetBundle :{_assetBundle.Name}");
        return "";
    }

    /// <summary>Loads all assets of the bundle into <see cref="Assets"/>.</summary>
    public IEnumerator LoadAllAssetsAsyncFromAssetBundle()
    {
        AssetLoading loading = _assetBundle!.LoadAllInBackground<EngineObject>();
        yield return loading;
        _assets = [.. loading.All];
    }

    /// <summary>Loads one asset synchronously. Returns null if the bundle doesn't contain it.</summary>
    public T? LoadAssetFromAssetBundle<T>(string assetName)
        where T : EngineObject
    {
        return _assetBundle!.Load<T>(assetName);
    }

    /// <summary>Loads one asset in the background. If the name is empty, the request returns the first asset of the given type.</summary>
    public AsyncLoadAssetRequest<T> LoadAssetAsyncFromAssetBundle<T>(string assetName)
        where T : EngineObject
    {
        return new(this, assetName);
    }

    public bool AssetBundleContains(string assetName) => _assetBundle!.Contains(assetName);

    /// <summary>Opens a bundle that was downloaded for this resource. The load in progress uses it instead of opening a bundle itself.</summary>
    public void SetAssetBundle(BundleDownload? engineWebRequest)
    {
        if (engineWebRequest is { IsDone: true })
            _assetBundle = engineWebRequest.Open();
        else
            Logger.LogError(nameof(AsyncResource), "engineWebRequest is null or not finished");
    }

    /// <summary>Creates a reference to this resource. Doesn't load the resource, but keeps it from being closed.</summary>
    public IAsyncRef CreateNewRef()
    {
        var reference = new IAsyncRef { FilePath = _filePath, IsLevel = IsLevel };
        reference._SetResource(this);
        _AddReference(reference);
        return reference;
    }

    public void _AddReference(IAsyncRef reference)
    {
        if (!_FindReference(reference))
            _references.Add(new WeakReference<IAsyncRef>(reference));
    }

    public bool _FindReference(IAsyncRef reference) => IndexOf(reference) >= 0;

    public void _RemoveReference(IAsyncRef reference)
    {
        int index = IndexOf(reference);
        if (index >= 0)
            RemoveReferenceAt(index);
    }

    public void RemoveReferenceAt(int index)
    {
        _references.RemoveAt(index);
        if (_references.Count == 0)
            _unrefTime = Clock.FixedTime;
    }

    /// <summary>Removes references that their owners have dropped.</summary>
    public void _RemoveInvalidReferences()
    {
        for (int i = _references.Count - 1; i >= 0; i--)
            if (!_references[i].TryGetTarget(out _))
                RemoveReferenceAt(i);
    }

    public bool _HasReferences() => _references.Count > 0;

    public void _SetStatus(AsyncResourceStatus status) => _status = status;

    public void _SetAsset(EngineObject? asset) => _mainAsset = asset;

    public void _SetAssets(EngineObject[]? assets) => _assets = assets;

    public void _SetAssetBundle(ContentBundle? bundle) => _assetBundle = bundle;

    internal void AddParent(IAsyncRef reference) => _parentRefs.Add(reference);

    /// <summary>Closes the bundle and releases its dependencies. References stay attached.</summary>
    public void _Unload()
    {
        foreach (IAsyncRef parent in _parentRefs)
            parent.Unref();
        _parentRefs.Clear();
        DependenciesLoad = null;
        _status = AsyncResourceStatus.NotLoaded;
        _assets = null;
        _mainAsset = null;
        if (_assetBundle != null)
            _assetBundle.Close(destroyLoaded: !Persistant);
        _assetBundle = null;
    }

    private int IndexOf(IAsyncRef reference)
    {
        for (int i = _references.Count - 1; i >= 0; i--)
            if (_references[i].TryGetTarget(out IAsyncRef? target) && ReferenceEquals(target, reference))
                return i;
        return -1;
    }
}
