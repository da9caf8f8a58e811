using System.Collections;

namespace Zorvik.AsyncResources;

/// <summary>
/// Loads one asset at a time, such as an image or a model. The old bundle is released when the new bundle has loaded. If loads overlap, only the last
/// load calls its callback.
/// </summary>
public class ResourceData : IDeletable
{
    private bool _hasLoadedBundle;
    private IAsyncRef? _resourceRef = new();
    private bool _isLoading;
    private EngineObject? _loadedAsset;
    private int _lastLoad;

    /// <summary>Whether the last load was for a specific asset of a bundle. False if the bundle couldn't be loaded.</summary>
    public bool HasLoadedBundle => _hasLoadedBundle;
    public bool IsLoading => _isLoading;
    public IAsyncRef? ResourceRef => _resourceRef;

    public IEnumerator LoadAssetRoutine<T>(ResourcePath path, Action<T?, object?>? callback, object? data)
        where T : EngineObject
    {
        return path.BundlePath.Length == 0
            ? Load(path.AssetPath, null, callback, data)
            : Load(path.BundlePath, path.AssetPath, callback, data);
    }

    /// <summary>
    /// Loads a bundle with a single asset and passes the asset to the callback. Without a suitable asset, the callback isn't called.
    /// </summary>
    public IEnumerator LoadAssetRoutine<T>(string path, Action<T?, object?>? callback, object? data)
        where T : EngineObject
    {
        return Load(path, null, callback, data);
    }

    /// <summary>
    /// Loads one asset of a bundle and passes it to the callback. Passes null if the bundle can't be loaded. If only the asset is missing, the
    /// callback isn't called.
    /// </summary>
    public IEnumerator LoadAssetRoutine<T>(string bundlePath, string assetPath, Action<T?, object?>? callback, object? data)
        where T : EngineObject
    {
        return Load(bundlePath, assetPath, callback, data);
    }

    public T? GetAsset<T>()
        where T : EngineObject
    {
        return _loadedAsset as T;
    }

    public static T? GetFirstAssetOfType<T>(EngineObject[]? assets)
        where T : EngineObject
    {
        return assets?.OfType<T>().FirstOrDefault();
    }

    public bool IsAssetLoaded() => _loadedAsset != null;

    /// <summary>Releases the bundle and ignores a load in progress.</summary>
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

    private IEnumerator Load<T>(string bundlePath, string? assetPath, Action<T?, object?>? callback, object? data)
        where T : EngineObject
    {
        int load = ++_lastLoad;
        _isLoading = true;
        _hasLoadedBundle = assetPath is not null;
        _resourceRef ??= new IAsyncRef();
        _resourceRef.FilePath = bundlePath;
        yield return _resourceRef.LoadAsync();
        if (load != _lastLoad)
            yield break;

        AsyncResource resource = _resourceRef.Resource!;
        // A reference to a failed bundle would prevent others from loading it again.
        if (resource.Status == AsyncResourceStatus.LoadingFailed)
            _resourceRef.Unref();
        T? asset = null;
        if (assetPath is null)
            asset = GetFirstAssetOfType<T>(resource.Assets);
        else if (resource.Status == AsyncResourceStatus.Loaded)
        {
            AsyncLoadAssetRequest<T> request = resource.LoadAssetAsyncFromAssetBundle<T>(assetPath);
            yield return request;
            if (load != _lastLoad)
                yield break;
            asset = request.Asset;
        }
        else
        {
            _isLoading = false;
            _hasLoadedBundle = false;
            callback.Alive?.Invoke(null, data);
            yield break;
        }
        _isLoading = false;
        _loadedAsset = asset;
        if (asset != null)
            callback.Alive?.Invoke(asset, data);
    }
}
