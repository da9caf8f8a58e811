/// <summary>Opens the first menus of a scene's user interface.</summary>
public abstract class BaseUIFlowManager : Component
{
    private bool _initialized;
    private Action? _initEvent;

    public bool Initialized => _initialized;

    /// <summary>Raised when the first menus are open.</summary>
    public event Action OnInit
    {
        add => _initEvent = _initEvent - value + value;
        remove => _initEvent -= value;
    }

    public virtual void PushFirstLevelContexts()
    {
        _initialized = true;
        if (Utils.IsActionValid(ref _initEvent)) _initEvent();
    }

    protected override void OnDestroy() => _initEvent = null;
}

/// <summary>A flow that knows its menus' manager and the mode that it serves.</summary>
public abstract class BaseUIFlowManager<T> : BaseUIFlowManager
{
    protected T? _menuContextManager;
    protected IGameMode? _gameMode;

    public T? MenuContextManager => _menuContextManager;
    public IGameMode? GameMode => _gameMode;
}
