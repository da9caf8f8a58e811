/// <summary>Opens the first menus of a scene's user interface.</summary>
public abstract class BaseUIFlowManager : Component
{
    private bool _initialized;
    private Listeners<Action> _initEvent;

    public bool Initialized => _initialized;

    /// <summary>Raised when the first menus are open.</summary>
    public event Action OnInit
    {
        add => _initEvent.Add(value);
        remove => _initEvent.Remove(value);
    }

    public virtual void PushFirstLevelContexts()
    {
        _initialized = true;
        _initEvent.Alive?.Invoke();
    }

    protected override void OnDestroy() => _initEvent = default;
}

/// <summary>A flow manager that also stores the scene's menu context manager and game mode.</summary>
public abstract class BaseUIFlowManager<T> : BaseUIFlowManager
{
    protected T? _menuContextManager;
    protected IGameMode? _gameMode;

    public T? MenuContextManager => _menuContextManager;
    public IGameMode? GameMode => _gameMode;
}
