using System.Collections;

namespace Zorvik.Common;

// What the game asks of the open bundle itself.
public sealed partial class AsyncResource
{
    public bool IsStreamedSceneAssetBundle() => _assetBundle != null && _assetBundle.ContainsScenes;

    /// <summary>The scene of a level's bundle; empty, with an error logged, when there is none.</summary>
    public string GetFirstScenePathFromAssetBundle()
    {
        if (_assetBundle == null) Logger.LogError(nameof(AsyncResource), "This resource has no assetBundle");
        else if (_assetBundle.ContainsScenes) return _assetBundle.ScenePaths[0];
        else Logger.LogError(nameof(AsyncResource), $"No scene in the AssetBundle :{_assetBundle.Name}");
        return "";
    }

    /// <summary>Loads everything that the bundle holds into <see cref="Assets"/>.</summary>
    public IEnumerator LoadAllAssetsAsyncFromAssetBundle()
    {
        AssetLoading loading = _assetBundle!.LoadAllInBackground<EngineObject>();
        yield return loading;
        _assets = [.. loading.All];
    }

    /// <summary>Loads one asset inside this call; none when the bundle doesn't hold it.</summary>
    public T? LoadAssetFromAssetBundle<T>(string assetName) where T : EngineObject => _assetBundle!.Load<T>(assetName);

    /// <summary>Loads one asset in the background, or the first of its type when the name is empty.</summary>
    public AsyncLoadAssetRequest<T> LoadAssetAsyncFromAssetBundle<T>(string assetName) where T : EngineObject => new(this, assetName);

    public bool AssetBundleContains(string assetName) => _assetBundle!.Contains(assetName);

    /// <summary>Takes over a bundle that was downloaded, so that the load in work needn't look for a file.</summary>
    public void SetAssetBundle(BundleDownload? engineWebRequest)
    {
        if (engineWebRequest is { IsDone: true }) _assetBundle = engineWebRequest.Open();
        else Logger.LogError(nameof(AsyncResource), "engineWebRequest is null or not finished");
    }
}
