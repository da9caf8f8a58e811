using Zorvik.Inputs;
using Zorvik.UI;

/// <summary>Represents an open screen, with its accepted inputs and its selected control.</summary>
public partial class MenuContext
{
    [Flags]
    public enum ContextFlags
    {
        None = 0,

        /// <summary>Covers everything else until it is closed.</summary>
        Modal = 1,

        /// <summary>Can be closed with cancel.</summary>
        Backable = 2,
        UseMenu = 4,
        UseInteraction = 8,

        /// <summary>Stays above contexts without this flag, even if they open later. Used for loading screens, for example.</summary>
        GameDriven = 16,

        /// <summary>Shows the header's map button instead of its back button.</summary>
        BackToMap = 32,
        UseSecondary = 64,
        UseZoom = 128,
        UseTab = 256,
        UseTouchNavigation = 512,
        UseRewind = 1024,
        UseSwipeNavigation = 2048,
        UsePrimary = 4096,
        UseCursorNavigation = 8192,
    }

    public enum EContextState
    {
        None = 0,

        /// <summary>On top since it was pushed.</summary>
        ContextPushed = 1,

        /// <summary>On top again after it had lost the focus.</summary>
        MenuFocused = 2,
        MenuUnfocused = 3,
        Removed = 4,

        /// <summary>Will be removed instead of regaining the focus.</summary>
        PendingRemove = 5,
    }

    public const ContextFlags DEFAULT_FLAGS = ContextFlags.Backable | ContextFlags.UseMenu;
    public const ContextFlags NO_FLAGS = ContextFlags.None;

    private ContextFlags _flags;
    private MenuContext? _ownerContext;
    private BaseUIHandler? _handler;
    private SceneObject? _lastSelectable;
    private EContextState _state;

    /// <summary>Creates the context of a screen.</summary>
    /// <param name="handler">The screen. Null while it is loading, or if the context has none.</param>
    /// <param name="ownerContext">The context on top of which this one is opened.</param>
    public MenuContext(BaseUIHandler? handler, MenuContext? ownerContext, ContextFlags flags = DEFAULT_FLAGS)
    {
        SetUpHandler(handler);
        _ownerContext = ownerContext;
        _flags = flags | ContextFlags.UseTouchNavigation | ContextFlags.UseSwipeNavigation;
    }

    public BaseUIHandler? Handler => _handler.Alive;
    public MenuContext? OwnerContext
    {
        get => _ownerContext;
        set => _ownerContext = value;
    }

    /// <summary>The object that is selected again when the screen regains the focus.</summary>
    public SceneObject? LastSelectable
    {
        get => _lastSelectable;
        set => _lastSelectable = value;
    }

    public static MenuContextManager MenuContextManager => MenuContextContainer.Instance.MenuContextManager;

    public bool IsPushed => _state == EContextState.ContextPushed;

    /// <summary>Whether the context has regained the focus after losing it.</summary>
    public bool IsFocused => _state == EContextState.MenuFocused;
    public bool IsRemoved => _state == EContextState.Removed;
    public bool IsPendingRemove => _state == EContextState.PendingRemove;

    private bool IsHeld => _state is not (EContextState.None or EContextState.Removed);

    public bool IsLastContext() => MenuContextManager.IsLastContext(this, ignoreModal: false);

    public bool IsFirstContext() => MenuContextManager.IsFirstContext(this);

    /// <summary>Called after the manager has removed the context.</summary>
    public virtual void Destroy()
    {
        if (Handler is { } handler && ReferenceEquals(handler.MenuContext, this))
            handler.MenuContext = null;
        _handler = null;
        _lastSelectable = null;
        _ownerContext = null;
        _state = EContextState.Removed;
    }

    public virtual void OnContextPushed()
    {
        SetupHelpBar();
        _state = EContextState.ContextPushed;
        TakeFocus();
    }

    /// <summary>Called before the manager removes the context.</summary>
    public virtual void OnRemove()
    {
        ZorvikStandaloneInputModule.Module()?.ShowHelp(false);
        _state = EContextState.Removed;
        if (Handler is { } handler)
        {
            handler.TearDownCallbacks();
            handler.OnFocusExit();
            // The handler may already belong to another context.
            if (ReferenceEquals(handler.MenuContext, this))
                handler.MenuContext = null;
        }
    }

    public virtual void OnMenuHasFocus(MenuContextFocusInfos focusInfos)
    {
        SetupHelpBar();
        _state = EContextState.MenuFocused;
        TakeFocus();
    }

    public virtual void OnMenuLostFocus(MenuContextFocusInfos focusInfos)
    {
        ZorvikStandaloneInputModule.Module()?.ShowHelp(false);
        _state = EContextState.MenuUnfocused;
        if (Handler is { } handler)
        {
            handler.TearDownHandlerCallbacks();
            SaveSelectionState();
            handler.OnFocusExit();
        }
    }

    public virtual void ForceSelectionState(SceneObject? selection)
    {
        if (EventSystem.Current is null || Handler is null)
            return;
        _lastSelectable = selection;
        Select(selection);
    }

    public virtual void SetupSelectionState()
    {
        if (Handler is not { } handler)
            return;
        if (_lastSelectable == null || !_lastSelectable.ActiveInHierarchy)
            _lastSelectable = handler.GetFirstSelectable();
        if (_lastSelectable?.GetComponent<PurchaseButton>() is { Alternative: { } neighbour })
            _lastSelectable = neighbour;
        Select(_lastSelectable);
    }

    public virtual void SaveSelectionState()
    {
        if (IsLastContext() && EventSystem.Current is { } events)
            _lastSelectable = events.Selected;
    }

    /// <summary>Called when the screen has loaded. The context may have lost the focus in the meantime.</summary>
    public virtual void OnHandlerLoaded(BaseUIHandler? handler)
    {
        if (handler == null)
            return;
        SetUpHandler(handler);
        switch (_state)
        {
            case EContextState.ContextPushed:
                OnContextPushed();
                break;
            case EContextState.MenuFocused:
                OnMenuHasFocus(new MenuContextFocusInfos(MenuContextFocusType.PopNonModal, this));
                break;
            case EContextState.MenuUnfocused:
                MenuContextFocusType reason = MenuContextManager.HasModalMenuContextSet
                    ? MenuContextFocusType.ModalSet
                    : MenuContextFocusType.PushNonModal;
                OnMenuLostFocus(new MenuContextFocusInfos(reason, MenuContextManager.GetLastModalContext()));
                break;
            case EContextState.Removed:
                OnRemove();
                break;
        }
    }

    /// <summary>Sets up the help bar with the keys for this screen.</summary>
    public virtual void SetupHelpBar() { }

    public virtual void OnClear() { }

    /// <summary>Called each frame while the context is on top.</summary>
    public virtual void LateUpdate() { }

    public virtual void SetUpHandler(BaseUIHandler? handler)
    {
        _handler = handler;
        if (handler == null)
            return;
        if (handler.MenuContext is { } old && !ReferenceEquals(old, this))
        {
            old.Pop();
            old._handler = null;
            Logger.Log(GetType().Name, $"Replaced \"{old.GetType().FullName}\" by \"{GetType().FullName}\"", handler);
        }
        handler.MenuContext = this;
    }

    /// <summary>
    /// Closes the context if it is on top or only covered by dialogs. Otherwise returns false, and the context closes when it would regain the focus.
    /// </summary>
    public virtual bool Pop()
    {
        MenuContextManager manager = MenuContextManager;
        if (manager.IsLastContext(this, ignoreModal: false))
        {
            manager.PopCurrentContext(ignoreModal: false);
            return true;
        }
        if (manager.HasModalMenuContextSet && !_IsModal && manager.IsLastNonModalContext(this))
            return Remove();
        if (_state == EContextState.MenuUnfocused)
            _state = EContextState.PendingRemove;
        return false;
    }

    public virtual bool Remove()
    {
        MenuContextManager.RemoveContext(this, searchAllHierarchy: false);
        return true;
    }

    /// <summary>Called when a screen is destroyed. Its context must not keep the focus.</summary>
    public virtual void OnHandlerDestroyed(BaseUIHandler handler)
    {
        // Parts of a screen may share its context.
        if (ReferenceEquals(_handler, handler))
            Leave();
    }

    public virtual bool ShouldShowBackButton() => !CanGoBackToMap && MenuContextManager.CanBack(this);

    public virtual bool ShouldShowMapButton() => IsFirstContext() || CanGoBackToMap;

    /// <summary>Returns whether the player may leave to the device's home screen. Nothing calls this method.</summary>
    public virtual bool AllowExitToHome() => false;

    /// <summary>Removes the context immediately, even if other contexts cover it.</summary>
    internal void Leave()
    {
        if (IsHeld)
            MenuContextManager.RemoveContextInAllHierarchy(this);
    }

    private void TakeFocus()
    {
        if (Handler is not { } handler)
        {
            // Clear the selection, so that controls below this screen can't be pressed.
            if (EventSystem.Current is { IsSelecting: false } covered)
                covered.Select(null);
            return;
        }
        if (EventSystem.Current is { } events)
            events.NavigationRoot = handler.Transform;
        handler.OnFocusEnter();
        SetupSelectionState();
        handler.SetupCallbacks();
    }

    private static void Select(SceneObject? selection)
    {
        if (EventSystem.Current is not { } events)
            return;
        events.FirstSelected = selection;
        if (!events.IsSelecting)
            events.Select(selection);
    }
}

/// <summary>The context of a screen that belongs to a game mode, such as a race or the world map.</summary>
public class GameUIMenuContext(BaseUIHandler? handler, MenuContext? ownerContext) : MenuContext(handler, ownerContext);
