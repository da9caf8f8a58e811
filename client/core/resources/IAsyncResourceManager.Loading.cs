using System.Collections;
using System.Text;

namespace Zorvik.Common;

// Loads run in routines of the manager's own: whoever asked may be stopped or fail meanwhile, and the others still get the bundle.
public abstract partial class IAsyncResourceManager
{
    private readonly HashSet<string> _loadingPaths = [];

    /// <summary>
    /// Attaches a reference to the resource of its path and waits until that is loaded. When it is loaded already, all happens in the first
    /// step.
    /// </summary>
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
            if (reference.PersistantResource) resource.Persistant = true;
            if (resource.Status == AsyncResourceStatus.NotLoaded) Start(resource, reference.NoDependency);
            while (resource.Status == AsyncResourceStatus.Loading) yield return null;

            // Until now it may have been open for another bundle only, which held what both depend on.
            if (resource.Status == AsyncResourceStatus.Loaded && !reference.NoDependency)
            {
                RoutineEx dependencies = resource.DependenciesLoad ??= RoutineManager.Start(LoadDependencies(resource));
                while (!dependencies.IsDone) yield return null;
            }
            // A reference that has moved on meanwhile hears of its latest bundle only.
            if (!ReferenceEquals(resource, previous) && ReferenceEquals(reference.Resource, resource)) reference._FireLoadedEvent();
        }
        finally
        {
            // The old bundle is let go only now, unless the reference has gone back to it.
            if (!ReferenceEquals(reference.Resource, previous)) previous?._RemoveReference(reference);
        }
    }

    /// <summary>Fetches a bundle from elsewhere before it is looked for among the files.</summary>
    protected virtual IEnumerator PreLoadResource(AsyncResource resource)
    {
        yield break;
    }

    /// <param name="isLeaf">Its main asset, or a scene, came with it; otherwise the bundle only holds assets to be loaded by name.</param>
    protected virtual void PostLoadResource(AsyncResource resource, bool isLeaf)
    {
    }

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
        // An earlier resource of this path, removed while it was loading, has the bundle open until it is done.
        while (!_loadingPaths.Add(resource.FilePath)) yield return null;
        yield return LoadResourceAsyncRoutine(resource, noDependency);
        // A failure has ended that routine somewhere on its way.
        if (resource.Status == AsyncResourceStatus.Loading) Fail(resource);
        if (!IsCached(resource)) resource._Unload();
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
        if (resource.HasAssetBundle()) Log.Error("AssetBundle is not null");
        if (resource.FilePath.Length == 0)
        {
            resource._SetStatus(AsyncResourceStatus.Loaded);
            yield break;
        }
        string path = resource.FilePath.ToLowerInvariant();
        if (FullPathOf(path) is null)
        {
            Log.Error($"{path} leads out of the folder of the asset bundles");
            Fail(resource);
            yield break;
        }

        if (_manifest == null) yield return LoadManifest();
        if (!noDependency)
        {
            resource.DependenciesLoad = RoutineManager.Start(LoadDependencies(resource));
            yield return resource.DependenciesLoad;
        }
        yield return PreLoadResource(resource);

        if (EnableLog) Log.Info($"Begin load asset bundle : {path}");
        string url = GetResourceUrl(path, UseWWW);
        if (!resource.HasAssetBundle()) yield return OpenBundle(resource, url);
        if (resource.Status == AsyncResourceStatus.LoadingFailed) yield break;
        if (!resource.HasAssetBundle())
        {
            Log.Error($"AssetBundle is null: {url}");
            Fail(resource);
            yield break;
        }
        while (IsOpeningAny(path)) yield return null;
        yield return LoadMainAsset(resource, url);
    }

    /// <summary>
    /// Bundles needed by the same other one open side by side, but assets find each other only in open ones. Two that need each other don't
    /// wait.
    /// </summary>
    private bool IsOpeningAny(string path)
    {
        if (_manifest == null) return false;
        foreach (string needed in _manifest.GetAllDependencies(path))
        {
            if (_resourcesMap.GetValueOrDefault(needed) is { Status: AsyncResourceStatus.Loading } resource && !resource.HasAssetBundle()
                && !_manifest.GetAllDependencies(needed).Contains(path)) return true;
        }
        return false;
    }

    private IEnumerator OpenBundle(AsyncResource resource, string url)
    {
        if (!UseWWW)
        {
            BundleOpening? opening = LoadAssetBundleFromFileAsync(resource, url);
            if (opening is null) yield break;
            opening.IsSilent = true;
            yield return opening;
            resource._SetAssetBundle(opening.Bundle);
            if (opening.Error is null) yield break;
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
            if (error.Length == 0) resource._SetAssetBundle(ContentBundle.Open(transfer.Bytes));
        }
        if (error.Length == 0) yield break;
        Log.Error($"{url}  -{error}: {Device.Platform}");
        Fail(resource);
    }

    /// <summary>The cache tells bundles apart by the last part of their address only.</summary>
    private ContentHash VersionOf(string url) => ContentHash.Of(Encoding.UTF8.GetBytes($"{AssetBundlesVersion} {url}"));

    /// <summary>The asset that is named like its bundle comes along when it is the only one.</summary>
    private IEnumerator LoadMainAsset(AsyncResource resource, string url)
    {
        ContentBundle bundle = resource.AssetBundle!;
        bool isSingle = resource.IsLevel ? !bundle.ContainsScenes : bundle.AssetNames.Count == 1;
        if (isSingle)
        {
            AssetLoading loading = bundle.LoadInBackground<EngineObject>(Path.GetFileNameWithoutExtension(url));
            yield return loading;
            if (EnableLog && !resource.IsLevel) Log.Info($"Loaded asset bundle: {url} : ");
            if (!resource.IsLevel) resource._SetAssets([.. loading.All]);
            resource._SetAsset(loading.Asset);
        }
        resource._SetStatus(AsyncResourceStatus.Loaded);
        if (EnableLog && resource.IsLevel) Log.Info($"loaded asset bundle level: {resource.FilePath}");
        PostLoadResource(resource, resource.IsLevel || isSingle);
    }
}
