using System.Collections;

namespace Zorvik.Odr;

/// <summary>Fetches content when it is first needed. Everything that stands under no tag ships with the game.</summary>
public class OdrManager : DataAsset
{
    private static OdrManager? _instance;

    [Authored] internal bool _simulate;

    static OdrManager() => GameLoop.Ended += static () => DestroyNow(_instance);

    /// <summary>The manager that content brings; null when it brings none.</summary>
    public static OdrManager? Instance
    {
        get
        {
            if (_instance == null) _instance = LoadedAssets.Find<OdrManager>();
            if (_instance == null) _instance = Resources.Load<OdrManager>("Singletons/Singleton_OdrManager");
            return _instance;
        }
    }

    public bool Enabled => _simulate;

    public virtual bool HasOdrTag(string name) => false;

    /// <summary>Waits until the bundle of this path is on the device.</summary>
    public virtual IEnumerator PreloadAssetBundleRoutine(string assetBundleFilePath)
    {
        yield break;
    }
}
