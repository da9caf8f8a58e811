using System.Collections;

namespace Zorvik.Common;

// Access to the open bundle.
public sealed partial class AsyncResource
{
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
}
