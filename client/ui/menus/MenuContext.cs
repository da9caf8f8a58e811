using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>The part that a screen plays while it is open: whether it may be left, and what is selected in it.</summary>
public class MenuContext
{
    [Flags]
    public enum ContextFlags
    {
        None = 0,

        /// <summary>Lies over everything else until it is closed.</summary>
        Modal = 1,

        /// <summary>Cancel closes it.</summary>
        Backable = 2,
        UseMenu = 4,

        /// <summary>Opened by the game, not by the player.</summary>
        GameDriven = 16,
    }

    public const ContextFlags DEFAULT_FLAGS = ContextFlags.Backable | ContextFlags.UseMenu;

    private BaseUIHandler? _handler;

    /// <param name="handler">None while it is still loading.</param>
    public MenuContext(BaseUIHandler? handler, MenuContext? ownerContext, ContextFlags flags = DEFAULT_FLAGS)
    {
        SetUpHandler(handler);
        (OwnerContext, Flags) = (ownerContext, flags);
    }

    public BaseUIHandler? Handler => _handler != null ? _handler : null;
    public MenuContext? OwnerContext { get; }
    public ContextFlags Flags { get; set; }
    public bool IsModal => (Flags & ContextFlags.Modal) != 0;

    /// <summary>Selected again when the screen gets the focus back.</summary>
    public SceneObject? LastSelectable { get; set; }

    private static MenuContextManager Manager => MenuContextContainer.Instance.MenuContextManager;

    public virtual void OnHandlerLoaded(BaseUIHandler handler)
    {
        SetUpHandler(handler);
        if (Manager.IsLastContext(this)) OnMenuHasFocus();
    }

    public virtual void OnMenuHasFocus()
    {
        SetupHelpBar();
        if (Handler is not { } handler || EventSystem.Current is not { } events) return;
        if (LastSelectable == null || !LastSelectable!.ActiveInHierarchy) LastSelectable = handler.GetFirstSelectable();
        events.MovesWithin = handler.Transform;
        events.FirstSelected = LastSelectable;
        events.Select(LastSelectable);
    }

    public virtual void OnMenuLostFocus()
    {
        if (EventSystem.Current is { } events) LastSelectable = events.Selected;
    }

    /// <summary>The context has left the manager.</summary>
    public virtual void OnRemove()
    {
        if (Handler is { } handler && ReferenceEquals(handler.MenuContext, this)) handler.MenuContext = null;
    }

    public void OnCancel(EventData data)
    {
        if ((Flags & ContextFlags.Backable) != 0) _OnCancel(data);
    }

    /// <summary>The button that opens menus was pressed.</summary>
    public void OnMenu(EventData data)
    {
        if ((Flags & ContextFlags.UseMenu) != 0) _OnMenu(data);
    }

    /// <summary>Closes the context, if it is the one on top.</summary>
    public bool Pop()
    {
        if (!Manager.IsLastContext(this)) return false;
        Manager.PopCurrentContext();
        return true;
    }

    public void Remove() => Manager.RemoveContext(this);

    /// <summary>Has the keys named that matter here.</summary>
    protected virtual void SetupHelpBar() => ZorvikStandaloneInputModule.SetHelpBarType(HelpBarType.None);

    protected virtual void _OnCancel(EventData data) => Pop();

    protected virtual void _OnMenu(EventData data)
    {
    }

    private void SetUpHandler(BaseUIHandler? handler)
    {
        _handler = handler;
        if (handler == null) return;
        handler!.MenuContext?.Remove();
        handler.MenuContext = this;
    }
}

/// <summary>The screen of a running mode.</summary>
public class GameUIMenuContext(BaseUIHandler? handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext);
