/// <summary>Settings with one asset for the whole game. If there is no asset, it is created.</summary>
public abstract class SingletonDataAsset<T> : DataAsset
    where T : SingletonDataAsset<T>, new()
{
    private static readonly Lock _locker = new();
    private static T? _instance;

    public static T Instance => _instance.Alive ?? FindOrCreate();

    public static bool HasInstance => _instance != null;

    private static T FindOrCreate()
    {
        lock (_locker)
        {
            T? asset = LoadedAssets.Find<T>();
            if (asset == null)
                asset = Resources.Load<T>($"Singletons/Singleton_{typeof(T)}");
            if (asset == null)
                asset = Create<T>();
            _instance = asset;
            return asset;
        }
    }

    /// <summary>Makes this asset the instance, and replaces any earlier instance.</summary>
    protected override void OnEnable()
    {
        lock (_locker)
            _instance = (T)this;
        GameLoop.Ended += DestroySelf;
    }

    protected override void OnDestroy()
    {
        GameLoop.Ended -= DestroySelf;
        lock (_locker)
        {
            if (ReferenceEquals(_instance, this))
                _instance = null;
        }
    }

    private void DestroySelf() => DestroyNow(this);
}
