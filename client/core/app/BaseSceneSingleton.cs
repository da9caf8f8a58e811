/// <summary>
/// A manager that lives in the scene and of which one serves the game or the level. The policy says what happens when it is missing.
/// </summary>
public abstract class BaseSceneSingleton<T, AutoCreatePolicy> : Component where T : BaseSceneSingleton<T, AutoCreatePolicy>
{
    private static readonly bool _isForLevel = typeof(AutoCreatePolicy) == typeof(SingletonNotAutoCreatableForLevel)
        || typeof(AutoCreatePolicy) == typeof(SingletonAutoCreatableForLevel);

    private static readonly bool _isMadeOnDemand = typeof(AutoCreatePolicy) == typeof(SingletonAutoCreatable)
        || typeof(AutoCreatePolicy) == typeof(SingletonAutoCreatableForLevel);

    private static T? _instance;

    private bool _initialized;

    /// <summary>
    /// The manager, searched for or made if need be. Null, with an error logged, when content forgot it:
    /// who can do without asks <see cref="HasInstance"/> first.
    /// </summary>
    public static T Instance => _instance != null ? _instance : FindOrMake()!;

    /// <summary>The registered manager or null; never searches.</summary>
    public static T? TryGetInstance => _instance != null ? _instance : null;

    public static bool HasInstance => _instance != null;

    /// <summary>Whether the scenes hold one, registered or not.</summary>
    public static bool CanInstance => Scenes.FindComponent<T>() != null;

    private static T? FindOrMake()
    {
        _instance = Scenes.FindComponent<T>();
        if (_instance != null) return _instance;
        if (!_isMadeOnDemand)
        {
            Log.Error($"An instance of {typeof(T)} is needed in the scene, but there is none.");
            return null;
        }
        SceneObject holder = Make();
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

    private static SceneObject Make()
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
        if (Enabled) Register();
    }

    /// <summary>The level component calls this on everything below it before the rest of the level wakes.</summary>
    protected virtual void OnLevelPreLoad()
    {
        if (Enabled) Register();
    }

    protected override void OnDestroy()
    {
        if (ReferenceEquals(_instance, this)) _instance = null;
    }

    /// <summary>The manager's own set-up; runs at most once.</summary>
    protected virtual void Initialize()
    {
    }

    /// <summary>Complains about a manager that content has switched off. Called by the wake-up hook of those that must never be.</summary>
    protected void ReportIfDisabled()
    {
        if (!Enabled) Logger.LogError(GetType().Name, "Singleton is disabled : this shouldn't happen !");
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
        if (_initialized) return;
        Initialize();
        RunStartUp();
        _initialized = true;
    }

    private protected virtual void RunStartUp() => StaticConstructorAttribute.Initialize();
}
