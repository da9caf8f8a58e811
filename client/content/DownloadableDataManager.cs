using System.Collections;

namespace Zorvik.DownloadableData;

/// <summary>Brings bundles that didn't ship from the content server. Everything that stands under no tag did ship.</summary>
public class DownloadableDataManager : DataAsset
{
    private static DownloadableDataManager? _instance;

    static DownloadableDataManager() => GameLoop.Ended += static () => DestroyNow(_instance);

    /// <summary>The manager that content brings; null when it brings none.</summary>
    public static DownloadableDataManager? Instance
    {
        get
        {
            if (_instance == null) _instance = LoadedAssets.Find<DownloadableDataManager>();
            if (_instance == null) _instance = Resources.Load<DownloadableDataManager>("Singletons/Singleton_DownloadableDataManager");
            return _instance;
        }
    }

    public bool Enabled => true;

    /// <summary>Waits until a resource's bundle is on the device, and hands it over if it had to be fetched.</summary>
    public virtual IEnumerator PreloadAssetBundleRoutine(AsyncResource resource)
    {
        yield break;
    }
}
