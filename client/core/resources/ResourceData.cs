using System.Collections;

namespace Zorvik.AsyncResources;

/// <summary>
/// A picture or model that someone shows out of a bundle. Keep one for each place and load the next asset through it: the old bundle is let
/// go when the new one is there. Only the latest load counts; those that it overtakes end in silence.
/// </summary>
public class ResourceData : IDeletable
{
    private bool _hasLoadedBundle;
    private IAsyncRef? _resourceRef = new();
    private bool _isLoading;
    private EngineObject? _loadedAsset;
    private int _lastLoad;

    /// <summary>The last load named a bundle and an asset in it, and hasn't failed.</summary>
    public bool HasLoadedBundle => _hasLoadedBundle;
    public bool IsLoading => _isLoading;
    public IAsyncRef? ResourceRef => _resourceRef;

    public IEnumerator LoadAssetRoutine<T>(ResourcePath path, Action<T?, object?>? callback, object? data) where T : EngineObject =>
        path.BundlePath.Length == 0 ? Load(path.AssetPath, null, callback, data) : Load(path.BundlePath, path.AssetPath, callback, data);

    /// <summary>Hands over the first asset of the type that a bundle with a single asset brings. Without one nobody is called.</summary>
    public IEnumerator LoadAssetRoutine<T>(string path, Action<T?, object?>? callback, object? data) where T : EngineObject =>
        Load(path, null, callback, data);

    /// <summary>
    /// Hands over one asset of a bundle, or none when the bundle can't be loaded. When only the asset is missing nobody is called.
    /// </summary>
    public IEnumerator LoadAssetRoutine<T>(string bundlePath, string assetPath, Action<T?, object?>? callback, object? data)
        where T : EngineObject => Load(bundlePath, assetPath, callback, data);

    public T? GetAsset<T>() where T : EngineObject => _loadedAsset as T;

    public static T? GetFirstAssetOfType<T>(EngineObject[]? assets) where T : EngineObject => assets?.OfType<T>().FirstOrDefault();

    public bool IsAssetLoaded() => _loadedAsset != null;

    /// <summary>Lets go of the bundle. The next load takes a new one.</summary>
    public void UnloadAll()
    {
        EndLoad();
        _resourceRef?.Unref();
    }

    public virtual void Delete()
    {
        UnloadAll();
        _loadedAsset = null;
        _resourceRef = null;
    }

    private void EndLoad()
    {
        _lastLoad++;
        _isLoading = false;
    }

    private IEnumerator Load<T>(string bundlePath, string? assetPath, Action<T?, object?>? callback, object? data) where T : EngineObject
    {
        int load = ++_lastLoad;
        _isLoading = true;
        _hasLoadedBundle = assetPath is not null;
        _resourceRef ??= new IAsyncRef();
        _resourceRef.FilePath = bundlePath;
        yield return _resourceRef.LoadAsync();
        if (load != _lastLoad) yield break;

        AsyncResource resource = _resourceRef.Resource!;
        // A claim on what has failed would keep everybody from trying again.
        if (resource.Status == AsyncResourceStatus.LoadingFailed) _resourceRef.Unref();
        T? asset = null;
        if (assetPath is null) asset = GetFirstAssetOfType<T>(resource.Assets);
        else if (resource.Status == AsyncResourceStatus.Loaded)
        {
            AsyncLoadAssetRequest<T> request = resource.LoadAssetAsyncFromAssetBundle<T>(assetPath);
            yield return request;
            if (load != _lastLoad) yield break;
            asset = request.Asset;
        }
        else
        {
            _isLoading = _hasLoadedBundle = false;
            callback.Alive?.Invoke(null, data);
            yield break;
        }
        _isLoading = false;
        _loadedAsset = asset;
        if (asset != null) callback.Alive?.Invoke(asset, data);
    }
}
