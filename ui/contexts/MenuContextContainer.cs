/// <summary>Stores the current menu context manager. A new manager takes over the contexts of the previous one.</summary>
public sealed class MenuContextContainer : TrueSingleton<MenuContextContainer>
{
    private MenuContextManager? _menuContextManager;
    private Listeners<Action> _setNewManagerEvent;

    public event Action OnSetNewManager
    {
        add => _setNewManagerEvent.Add(value);
        remove => _setNewManagerEvent.Remove(value);
    }

    public MenuContextManager MenuContextManager
    {
        get => _menuContextManager ??= new MenuContextManager();
        set
        {
            if (_menuContextManager is null)
                _menuContextManager = value;
            else if (!ReferenceEquals(_menuContextManager, value))
                SetNewManager(value);
        }
    }

    public void SetNewManager(MenuContextManager _newManager)
    {
        MenuContextManager old = MenuContextManager;
        _newManager.IntegrateContextManager(old);
        old.Destroy();
        _menuContextManager = _newManager;
        _setNewManagerEvent.Alive?.Invoke();
    }

    protected override void OnNullify()
    {
        base.OnNullify();
        _menuContextManager?.RemoveAll();
        _menuContextManager = null;
        _setNewManagerEvent = default;
    }
}
