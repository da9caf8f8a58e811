/*
 * Loads one asset in two asynchronous steps: LoadBundle loads the bundle through a new IAsyncRef,
 * whose Loaded event starts TakeAsset to request the asset by name. The asset is then stored and
 * passed to the listeners of ResourceLoaded. _asyncRef identifies the load that still counts, so
 * results of an earlier one are dropped after another LoadBundle.
 */
using System.Collections;

namespace Zorvik.UI;

/// <summary>Loads a named asset from a bundle. <see cref="ResourceLoaded"/> isn't raised if the asset can't be loaded.</summary>
public sealed class AssetBundleLoader<T> : IDeletable
    where T : EngineObject
{
    private readonly string _assetBundlePath;
    private readonly string _resourceName;
    /// <summary>
    /// Starts as an empty reference instead of null, so ReleaseBundle and DropReference work before
    /// the first load.
    /// </summary>
    private IAsyncRef _asyncRef = new();
    private T? _loadedResource;
    private bool _resourceLoaded;
    private Listeners<Action<T>> _resourceLoadedEvent;

    public AssetBundleLoader(string assetBundlePath, string resourceName, Action<T>? onResourceLoaded)
    {
        _assetBundlePath = assetBundlePath;
        _resourceName = resourceName;
        _resourceLoadedEvent.Add(onResourceLoaded);
    }

    public event Action<T> ResourceLoaded
    {
        add => _resourceLoadedEvent.Add(value);
        remove => _resourceLoadedEvent.Remove(value);
    }

    public void LoadBundle()
    {
        // Must run before _asyncRef is replaced, because it unsubscribes from and gives up the
        // previous reference.
        DropReference();
        _asyncRef = new IAsyncRef { FilePath = _assetBundlePath };
        _asyncRef.Loaded += OnBundleLoaded;
        RoutineManager.Start(_asyncRef.LoadAsync());
    }

    public void ReleaseBundle() => _asyncRef.Unref();

    public void UnloadResources()
    {
        // Has no effect until the asset has arrived. Clearing the flag below keeps a second call
        // from releasing the reference again.
        if (!_resourceLoaded)
            return;
        _loadedResource = null;
        _resourceLoaded = false;
        ReleaseBundle();
    }

    public void Delete()
    {
        _loadedResource = null;
        _resourceLoaded = false;
        DropReference();
    }

    private void OnBundleLoaded(IAsyncRef reference) => RoutineManager.Start(TakeAsset(reference));

    private IEnumerator TakeAsset(IAsyncRef reference)
    {
        // A bundle that didn't load ends the routine here, without an event.
        if (reference.Resource is not { Status: AsyncResourceStatus.Loaded } resource)
            yield break;
        AsyncLoadAssetRequest<T> request = resource.LoadAssetAsyncFromAssetBundle<T>(_resourceName);
        yield return request;
        // The bundle may have been released in the meantime.
        if (!ReferenceEquals(reference, _asyncRef) || reference.Resource is null || request.Asset is not { } asset)
            yield break;
        _loadedResource = asset;
        _resourceLoaded = true;
        _resourceLoadedEvent.Alive?.Invoke(_loadedResource);
    }

    private void DropReference()
    {
        _asyncRef.Loaded -= OnBundleLoaded;
        _asyncRef.Unref();
    }
}
