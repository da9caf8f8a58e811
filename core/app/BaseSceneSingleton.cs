/// <summary>
/// A manager in the scene, with one instance per game or per level. `AutoCreatePolicy` determines whether a missing manager is created.
/// </summary>
public abstract class BaseSceneSingleton<T, AutoCreatePolicy> : Component
    where T : BaseSceneSingleton<T, AutoCreatePolicy>
{
    private static readonly bool _isForLevel =
        typeof(AutoCreatePolicy) == typeof(SingletonNotAutoCreatableForLevel)
        || typeof(AutoCreatePolicy) == typeof(SingletonAutoCreatableForLevel);

    private static readonly bool _isCreatedOnDemand =
        typeof(AutoCreatePolicy) == typeof(SingletonAutoCreatable) || typeof(AutoCreatePolicy) == typeof(SingletonAutoCreatableForLevel);

    private static T? _instance;

    private bool _initialized;

    /// <summary>The manager. A missing manager is created if the policy allows it. Otherwise, an error is logged and null is returned.</summary>
    public static T Instance => _instance.Alive ?? FindOrCreate()!;

    /// <summary>The registered manager or null. Never searches the scenes.</summary>
    public static T? TryGetInstance => _instance.Alive;

    public static bool HasInstance => _instance != null;

    /// <summary>Whether the scenes contain this manager, registered or not.</summary>
    public static bool CanInstance => Scenes.FindComponent<T>() != null;

    private static T? FindOrCreate()
    {
        _instance = Scenes.FindComponent<T>();
        if (_instance != null)
            return _instance;
        if (!_isCreatedOnDemand)
        {
            Log.Error($"An instance of {typeof(T)} is needed in the scene, but there is none.");
            return null;
        }
        SceneObject holder = CreateHolder();
        if (!_isForLevel)
        {
            KeepAcrossScenes(holder);
            holder.HideFlags |= HideFlags.DontSave | HideFlags.DontUnload;
        }
        else if (SingletonAutoCreatableForLevel.CurrentLevel != null)
        {
            holder.Transform.SetParent(SingletonAutoCreatableForLevel.CurrentLevel.Transform);
        }
        return _instance;
    }

    private static SceneObject CreateHolder()
    {
        var holder = new SceneObject(typeof(T).Name)
        {
            HideFlags = HideFlags.HideInHierarchy | HideFlags.HideInInspector,
            Tag = DontSave.TagName,
        };
        _instance = (T)holder.AddComponent(typeof(T));
        return holder;
    }

    protected override void OnWake()
    {
        if (Enabled)
            Register();
    }

    /// <summary>Called for all components of a level, before the level is activated.</summary>
    protected virtual void OnLevelPreLoad()
    {
        if (Enabled)
            Register();
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(_instance, this))
            _instance = null;
    }

    /// <summary>Called once, to set the manager up.</summary>
    protected virtual void Initialize() { }

    /// <summary>Logs an error if this manager is disabled. Called by managers that must always be enabled.</summary>
    protected void ReportIfDisabled()
    {
        if (!Enabled)
            Logger.LogError(GetType().Name, "Singleton is disabled : this shouldn't happen !");
    }

    private void Register()
    {
        if (_instance != null && !ReferenceEquals(_instance, this))
        {
            if (!_isForLevel)
            {
                Log.Warning($"Singleton {typeof(T)} already present");
                DestroyNow(this);
                InitializeOnce();
                return;
            }
            DestroyNow(_instance);
        }
        _instance = (T)this;
        InitializeOnce();
    }

    private void InitializeOnce()
    {
        if (_initialized)
            return;
        Initialize();
        RunStartUp();
        _initialized = true;
    }

    private protected virtual void RunStartUp() => StaticConstructorAttribute.Initialize();
}
