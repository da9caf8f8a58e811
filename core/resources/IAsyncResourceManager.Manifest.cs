/*
 * Reads the manifest, which names the bundles and their dependencies, and builds the paths and
 * URLs that bundles are loaded from. LoadManifest starts one read and lets callers that come
 * during it wait on the same flag. The read opens the manifest's bundle, takes the manifest out of
 * it, collects the full paths of the listed bundles and closes the bundle. HasBundle and
 * LoadDependencies rely on that result, so the manifest must be loaded before they are of use.
 */
using System.Collections;

namespace Zorvik.Common;

// The available bundles, their dependencies and their paths.
public abstract partial class IAsyncResourceManager
{
    private bool _loadingManifest;
    private ContentManifest? _manifest;
    /// <summary>
    /// Holds normalized full paths, not the names from the manifest. Null until a manifest has been
    /// read from a bundle.
    /// </summary>
    private HashSet<string>? _allBundlesTags;

    public ContentManifest? Manifest
    {
        get => _manifest;
        set => _manifest = value;
    }

    public bool LoadingManifest => _loadingManifest;
    /// <summary>
    /// Stays false if the first transfer fails, although Manifest is then a new object and not
    /// null.
    /// </summary>
    public bool AreBundleTagsRetrieved => _allBundlesTags is not null;

    /// <summary>Returns whether there is a bundle with this path, ignoring case. Always false until the manifest is loaded.</summary>
    public bool HasBundle(string? bundleTag) =>
        _allBundlesTags is not null
        && !string.IsNullOrEmpty(bundleTag)
        && FullPathOf(bundleTag.ToLowerInvariant()) is { } path
        && _allBundlesTags.Contains(path);

    /// <summary>Reads the manifest, or waits for a read in progress.</summary>
    public IEnumerator LoadManifest()
    {
        // A call during a read only waits for it. A call after the read has ended reads the
        // manifest again.
        if (!_loadingManifest)
        {
            // Must come before Start: if the routine ended within Start, setting the flag
            // afterwards would keep the callers waiting forever.
            _loadingManifest = true;
            RoutineManager.Start(ReadManifestOnce());
        }
        while (_loadingManifest)
            yield return null;
    }

    /// <summary>References all dependencies of a resource and waits until they have loaded or failed.</summary>
    public IEnumerator LoadDependencies(AsyncResource resource)
    {
        if (_manifest == null)
            yield break;
        var dependencies = new List<AsyncResource>();
        foreach (string name in _manifest.GetAllDependencies(resource.FilePath.ToLowerInvariant()))
        {
            // The list includes indirect dependencies, so the references needn't load their own.
            var reference = new IAsyncRef(noDependency: true) { FilePath = name };
            resource.AddParent(reference);
            RoutineManager.Start(LoadReferenceAsyncRoutine(reference));
            // Needs the reference to have its Resource as soon as Start returns, because the wait
            // below reads the Status.
            dependencies.Add(reference.Resource!);
        }
        // The wait begins only when all loads have been started, so the dependencies can load side
        // by side.
        while (dependencies.Exists(static dependency => dependency.Status == AsyncResourceStatus.Loading))
            yield return null;
    }

    public virtual string GetResourceUrlPrefix() => GetPlatformFolder(Device.Platform) is "OSX" or "Windows" or "IPhone" ? "file://" : "";

    public virtual string GetPlatformFolder(Engine.Platform platform) => PlatformFolders.NameOf(platform);

    public virtual string GetResourceUrl(string resourceFilePath, bool useWWW)
    {
        string path = Path.Join(Device.ReadOnlyFolder, GetPlatformBundlesPath(), resourceFilePath);
        return useWWW ? GetResourceUrlPrefix() + path : path;
    }

    /// <summary>
    /// With the default settings this is Platforms/Windows/AssetBundles on Windows, and the
    /// manifest's own bundle is the file AssetBundles in it.
    /// </summary>
    public virtual string GetPlatformBundlesPath() => Path.Join(PlatformsFolder, GetPlatformFolder(Device.Platform), AssetBundlesPath);

    /// <summary>Returns the normalized full path of a bundle, or null if the path is outside the bundles' folder.</summary>
    private string? FullPathOf(string path) =>
        ContentFolder.GetPathWithin(Path.Join(Device.ReadOnlyFolder, GetPlatformBundlesPath()), path);

    private IEnumerator ReadManifestOnce()
    {
        if (EnableLog)
            Log.Info("Begin load asset bundle manifest");
        yield return ReadManifest(GetResourceUrl(ManifestName, UseWWW));
        if (EnableLog)
            Log.Info("End load asset bundle manifest");
        // Also reached when no manifest could be read, since ReadManifest then simply ends. This
        // lets the waiting callers go on.
        _loadingManifest = false;
    }

    private IEnumerator ReadManifest(string url)
    {
        ContentBundle? bundle;
        if (UseWWW)
        {
            WebTransfer transfer = WebTransfer.Get(url);
            yield return transfer;
            bundle = transfer.Error.Length == 0 ? ContentBundle.Open(transfer.Bytes) : null;
            if (transfer.Error.Length > 0)
            {
                Log.Error($"{url}  -{transfer.Error}: {Device.Platform}");
                // Only a failed transfer puts a new manifest here. If a bundle can't be opened,
                // _manifest keeps its value.
                _manifest = Create<ContentManifest>();
            }
        }
        else
        {
            bundle = ContentBundle.Open(url);
            if (bundle == null)
                Log.Info("Failed to load AssetBundle!");
        }
        if (bundle == null)
            yield break;

        AssetLoading loading = bundle.LoadAllInBackground<ContentManifest>();
        yield return loading;
        _manifest = (ContentManifest?)loading.Asset;
        // FullPathOf returns null for names that lead outside the bundles' folder, and OfType
        // drops these.
        if (_manifest != null)
            _allBundlesTags = [.. _manifest.BundleNames.Select(FullPathOf).OfType<string>()];
        // The manifest is an asset of this bundle and remains in use, so it must not be destroyed
        // with it.
        bundle.Close(destroyLoaded: false);
    }
}
