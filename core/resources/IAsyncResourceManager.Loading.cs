using System.Collections;
using System.Text;

namespace Zorvik.Common;

// Bundles are loaded in the manager's own routines, so that loading finishes even if the first caller is stopped or fails.
public abstract partial class IAsyncResourceManager
{
    private readonly HashSet<string> _loadingPaths = [];

    /// <summary>Attaches a reference to the resource at its path. Waits until the resource and its dependencies have loaded or failed.</summary>
    public IEnumerator LoadReferenceAsyncRoutine(IAsyncRef reference)
    {
        AsyncResource? previous = reference.Resource;
        AsyncResource resource = _GetResource(reference.FilePath);
        if (!ReferenceEquals(resource, previous))
        {
            resource._AddReference(reference);
            resource.IsLevel = reference.IsLevel;
            reference._SetResource(resource);
        }
        try
        {
            if (reference.PersistantResource)
                resource.Persistant = true;
            if (resource.Status == AsyncResourceStatus.NotLoaded)
                Start(resource, reference.NoDependency);
            while (resource.Status == AsyncResourceStatus.Loading)
                yield return null;

            // If the bundle was opened as a dependency, it doesn't keep its own dependencies open yet.
            if (resource.Status == AsyncResourceStatus.Loaded && !reference.NoDependency)
            {
                RoutineEx dependencies = resource.DependenciesLoad ??= RoutineManager.Start(LoadDependencies(resource));
                while (!dependencies.IsDone)
                    yield return null;
            }
            // If the reference has changed its bundle in the meantime, only the latest bundle raises the event.
            if (!ReferenceEquals(resource, previous) && ReferenceEquals(reference.Resource, resource))
                reference._FireLoadedEvent();
        }
        finally
        {
            // Release the old bundle only now, unless the reference has returned to it.
            if (!ReferenceEquals(reference.Resource, previous))
                previous?._RemoveReference(reference);
        }
    }

    /// <summary>Called before the file of a bundle is opened, so that a subclass can fetch the bundle from elsewhere.</summary>
    protected virtual IEnumerator PreLoadResource(AsyncResource resource)
    {
        yield break;
    }

    /// <param name="isLeaf">Whether the bundle is a level or contains only one asset.</param>
    protected virtual void PostLoadResource(AsyncResource resource, bool isLeaf) { }

    protected virtual BundleOpening? LoadAssetBundleFromFileAsync(AsyncResource resource, string bundleUrl) =>
        ContentBundle.OpenInBackground(bundleUrl);

    protected virtual ContentBundle? LoadAssetBundleFromFile(AsyncResource resource, string bundleUrl) => ContentBundle.Open(bundleUrl);

    private void Start(AsyncResource resource, bool noDependency)
    {
        resource._SetStatus(AsyncResourceStatus.Loading);
        RoutineManager.Start(Load(resource, noDependency));
    }

    private IEnumerator Load(AsyncResource resource, bool noDependency)
    {
        // An earlier resource with this path may have been removed while it was loading. Wait until its bundle is closed.
        while (!_loadingPaths.Add(resource.FilePath))
            yield return null;
        yield return LoadResourceAsyncRoutine(resource, noDependency);
        // The status is still Loading if an exception has ended the routine.
        if (resource.Status == AsyncResourceStatus.Loading)
            Fail(resource);
        if (!IsCached(resource))
            resource._Unload();
        _loadingPaths.Remove(resource.FilePath);
    }

    private bool IsCached(AsyncResource resource) => ReferenceEquals(_resourcesMap.GetValueOrDefault(resource.FilePath), resource);

    private static void Fail(AsyncResource resource)
    {
        resource._Unload();
        resource._SetStatus(AsyncResourceStatus.LoadingFailed);
    }

    private IEnumerator LoadResourceAsyncRoutine(AsyncResource resource, bool noDependency)
    {
        if (resource.HasAssetBundle())
            Log.Error("AssetBundle is not null");
        if (resource.FilePath.Length == 0)
        {
            resource._SetStatus(AsyncResourceStatus.Loaded);
            yield break;
        }
        string path = resource.FilePath.ToLowerInvariant();
        if (FullPathOf(path) is null)
        {
            Log.Error($"{path} is outside the folder of the asset bundles");
            Fail(resource);
            yield break;
        }

        if (_manifest == null)
            yield return LoadManifest();
        if (!noDependency)
        {
            resource.DependenciesLoad = RoutineManager.Start(LoadDependencies(resource));
            yield return resource.DependenciesLoad;
        }
        yield return PreLoadResource(resource);

        if (EnableLog)
            Log.Info($"Begin load asset bundle : {path}");
        string url = GetResourceUrl(path, UseWWW);
        if (!resource.HasAssetBundle())
            yield return OpenBundle(resource, url);
        if (resource.Status == AsyncResourceStatus.LoadingFailed)
            yield break;
        if (!resource.HasAssetBundle())
        {
            Log.Error($"AssetBundle is null: {url}");
            Fail(resource);
            yield break;
        }
        while (IsOpeningAny(path))
            yield return null;
        yield return LoadMainAsset(resource, url);
    }

    /// <summary>Returns whether the bundle must wait until a dependency is open. Bundles that depend on each other don't wait.</summary>
    private bool IsOpeningAny(string path)
    {
        if (_manifest == null)
            return false;
        foreach (string needed in _manifest.GetAllDependencies(path))
        {
            if (
                _resourcesMap.GetValueOrDefault(needed) is { Status: AsyncResourceStatus.Loading } resource
                && !resource.HasAssetBundle()
                && !_manifest.GetAllDependencies(needed).Contains(path)
            )
                return true;
        }
        return false;
    }

    private IEnumerator OpenBundle(AsyncResource resource, string url)
    {
        if (!UseWWW)
        {
            BundleOpening? opening = LoadAssetBundleFromFileAsync(resource, url);
            if (opening is null)
                yield break;
            opening.IsSilent = true;
            yield return opening;
            resource._SetAssetBundle(opening.Bundle);
            if (opening.Error is null)
                yield break;
            Log.Error($"AssetBundle is null: {url}: {opening.Error}");
            Fail(resource);
            yield break;
        }

        string error;
        if (LoadFromCache)
        {
            BundleDownload download = BundleCache.Download(url, VersionOf(url));
            yield return download;
            error = download.Error;
            resource._SetAssetBundle(download.Open());
        }
        else
        {
            WebTransfer transfer = WebTransfer.Get(url);
            yield return transfer;
            error = transfer.Error;
            if (error.Length == 0)
                resource._SetAssetBundle(ContentBundle.Open(transfer.Bytes));
        }
        if (error.Length == 0)
            yield break;
        Log.Error($"{url}  -{error}: {Device.Platform}");
        Fail(resource);
    }

    /// <summary>Returns a bundle's version for the cache. The version depends on the whole address, because the cache ignores the folder.</summary>
    private ContentHash VersionOf(string url) => ContentHash.Of(Encoding.UTF8.GetBytes($"{AssetBundlesVersion} {url}"));

    /// <summary>Loads the bundle's main asset, if there is one.</summary>
    private IEnumerator LoadMainAsset(AsyncResource resource, string url)
    {
        ContentBundle bundle = resource.AssetBundle!;
        bool isSingle = resource.IsLevel ? !bundle.ContainsScenes : bundle.AssetNames.Count == 1;
        if (isSingle)
        {
            AssetLoading loading = bundle.LoadInBackground<EngineObject>(Path.GetFileNameWithoutExtension(url));
            yield return loading;
            if (EnableLog && !resource.IsLevel)
                Log.Info($"Loaded asset bundle: {url} : ");
            if (!resource.IsLevel)
                resource._SetAssets([.. loading.All]);
            resource._SetAsset(loading.Asset);
        }
        resource._SetStatus(AsyncResourceStatus.Loaded);
        if (EnableLog && resource.IsLevel)
            Log.Info($"loaded asset bundle level: {resource.FilePath}");
        PostLoadResource(resource, resource.IsLevel || isSingle);
    }
}
