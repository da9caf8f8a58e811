using System.Collections;
using Zorvik.DownloadableData;
using Zorvik.Odr;

/// <summary>The game's resource manager. Bundles can also come from downloads or from the expansion file of an Android package.</summary>
public sealed class AsyncResourceManager : IAsyncResourceManager
{
    /// <summary>Raised when a resource has been loaded. Any thread may subscribe.</summary>
    public static event Action<AsyncResource>? PostLoadResourceEvent;

    /// <summary>Replaces all slashes by the system's separator.</summary>
    public static string NormalizePath(string path) =>
        path.Replace('\\', Path.DirectorySeparatorChar).Replace('/', Path.DirectorySeparatorChar);

    protected override IEnumerator PreLoadResource(AsyncResource resource)
    {
        if (OdrManager.Instance is { Enabled: true } onDemand)
            yield return onDemand.PreloadAssetBundleRoutine(resource.FilePath.ToLowerInvariant());
        else if (DownloadableDataManager.Instance is { Enabled: true } downloads)
            yield return downloads.PreloadAssetBundleRoutine(resource);
    }

    protected override void PostLoadResource(AsyncResource resource, bool isLeaf)
    {
        Utils.InvokeEach(PostLoadResourceEvent.Alive, handler => handler(resource));
        if (!isLeaf || resource.Asset is not SceneObject template)
            return;
        foreach (CompressedMesh mesh in template.GetComponentsInChildren<CompressedMesh>(includeInactive: true))
            mesh.Decompress();
    }

    protected override BundleOpening? LoadAssetBundleFromFileAsync(AsyncResource resource, string bundleUrl) =>
        ObbManager.Instance.IsActive
            ? ObbManager.Instance.GetAssetBundleAsync(resource.FilePath.ToLowerInvariant())
            : base.LoadAssetBundleFromFileAsync(resource, bundleUrl);

    protected override ContentBundle? LoadAssetBundleFromFile(AsyncResource resource, string bundleUrl) =>
        ObbManager.Instance.IsActive
            ? ObbManager.Instance.GetAssetBundle(resource.FilePath.ToLowerInvariant())
            : base.LoadAssetBundleFromFile(resource, bundleUrl);
}
