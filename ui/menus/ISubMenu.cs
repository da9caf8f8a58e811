namespace Zorvik.UI;

/// <summary>A menu that replaces another one until it is closed.</summary>
public abstract class ISubMenu : BaseUIHandler
{
    private BaseUIHandler? _parentMenu;
    private Listeners<Action<ISubMenu>> _subMenuShownEvent;
    private Listeners<Action<ISubMenu>> _subMenuHidEvent;

    public event Action<ISubMenu> SubMenuShown
    {
        add => _subMenuShownEvent.Add(value);
        remove => _subMenuShownEvent.Remove(value);
    }

    public event Action<ISubMenu> SubMenuHid
    {
        add => _subMenuHidEvent.Add(value);
        remove => _subMenuHidEvent.Remove(value);
    }

    public virtual void Show(BaseUIHandler? parentMenu)
    {
        _parentMenu = parentMenu;
        if (parentMenu != null)
            parentMenu.SceneObject.EnableChildren(false);
        SceneObject.EnableChildren(true);
        _subMenuShownEvent.Alive?.Invoke(this);
    }

    /// <summary>Closes the menu and shows the parent menu again.</summary>
    public virtual void Hide()
    {
        if (_parentMenu != null)
            _parentMenu.SceneObject.EnableChildren(true);
        SceneObject.EnableChildren(false);
        MenuContext?.Leave();
        _subMenuHidEvent.Alive?.Invoke(this);
    }

    /// <summary>Hides the menu until it is opened. A menu that is part of a screen is shown with that screen.</summary>
    protected override void OnEnable()
    {
        if (!IsPart)
            SceneObject.EnableChildren(false);
    }

    protected override void OnDisable() { }

    protected override void OnDestroy()
    {
        _parentMenu = null;
        _subMenuShownEvent = default;
        _subMenuHidEvent = default;
        base.OnDestroy();
    }
}
