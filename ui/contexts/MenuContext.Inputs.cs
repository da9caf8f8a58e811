using Zorvik.UI;

// Handles the player's input. The public methods check the input's flag, if it has one, and then call the protected methods.
public partial class MenuContext
{
    private static Listeners<Action> _menuKeyPressed;

    /// <summary>Raised when the player presses the menu key on a screen that doesn't use it.</summary>
    public static event Action MenuKeyPressed
    {
        add => _menuKeyPressed.Add(value);
        remove => _menuKeyPressed.Remove(value);
    }

    public ContextFlags Flags
    {
        get => _flags;
        set => _flags = value;
    }

    public bool _IsModal
    {
        get => GetFlagValue(ContextFlags.Modal);
        set => SetFlags(ContextFlags.Modal, value);
    }

    public bool IsBackable
    {
        get => GetFlagValue(ContextFlags.Backable);
        set => SetFlags(ContextFlags.Backable, value);
    }

    public bool IsUsingMenu
    {
        get => GetFlagValue(ContextFlags.UseMenu);
        set => SetFlags(ContextFlags.UseMenu, value);
    }

    public bool CanInteract
    {
        get => GetFlagValue(ContextFlags.UseInteraction);
        set => SetFlags(ContextFlags.UseInteraction, value);
    }

    public bool IsGameDriven
    {
        get => GetFlagValue(ContextFlags.GameDriven);
        set => SetFlags(ContextFlags.GameDriven, value);
    }

    public bool CanGoBackToMap
    {
        get => GetFlagValue(ContextFlags.BackToMap);
        set => SetFlags(ContextFlags.BackToMap, value);
    }

    public bool IsUsingSecondaryStick
    {
        get => GetFlagValue(ContextFlags.UseSecondary);
        set => SetFlags(ContextFlags.UseSecondary, value);
    }

    public bool IsUsingZoomAxis
    {
        get => GetFlagValue(ContextFlags.UseZoom);
        set => SetFlags(ContextFlags.UseZoom, value);
    }

    public bool IsUsingTabAxis
    {
        get => GetFlagValue(ContextFlags.UseTab);
        set => SetFlags(ContextFlags.UseTab, value);
    }

    public bool CanRewind
    {
        get => GetFlagValue(ContextFlags.UseRewind);
        set => SetFlags(ContextFlags.UseRewind, value);
    }

    public bool IsUsingPrimaryStick
    {
        get => GetFlagValue(ContextFlags.UsePrimary);
        set => SetFlags(ContextFlags.UsePrimary, value);
    }

    public bool IsUsingTouchNavigation
    {
        get => GetFlagValue(ContextFlags.UseTouchNavigation);
        set => SetFlags(ContextFlags.UseTouchNavigation, value);
    }

    public bool IsUsingSwipeNavigation
    {
        get => GetFlagValue(ContextFlags.UseSwipeNavigation);
        set => SetFlags(ContextFlags.UseSwipeNavigation, value);
    }

    public bool IsUsingCursorNavigation
    {
        get => GetFlagValue(ContextFlags.UseCursorNavigation);
        set => SetFlags(ContextFlags.UseCursorNavigation, value);
    }

    public void SetFlags(ContextFlags flagsToSet, bool value) => _flags = value ? _flags | flagsToSet : _flags & ~flagsToSet;

    /// <summary>Returns whether any of these flags is set.</summary>
    public bool GetFlagValue(ContextFlags flagToGet) => (_flags & flagToGet) != 0;

    // Touch gestures on a map.

    public virtual void OnSlide() { }

    public virtual void OnPinchOut() { }

    public virtual void OnTap(Vector2 position) { }

    // Keys and gamepads.

    public virtual void OnCancel(EventData? data)
    {
        if (!MenuContextManager.CanBack(this))
            return;
        data?.Use();
        _OnCancel(data);
    }

    public virtual void OnInteract(EventData? data)
    {
        if (CanInteract)
            _OnInteract(data);
    }

    public virtual void OnRewind(EventData? data)
    {
        if (CanRewind)
            _OnRewind(data);
    }

    public virtual void OnMenu(EventData? data)
    {
        if (IsOpenWith(ContextFlags.UseMenu))
            _OnMenu(data);
    }

    public virtual void OnPrimaryMove(AxisEventData data)
    {
        if (IsOpenWith(ContextFlags.UsePrimary))
            _OnPrimaryMove(data);
    }

    public virtual void OnSecondaryMove(AxisEventData data)
    {
        if (IsOpenWith(ContextFlags.UseSecondary))
            _OnSecondaryMove(data);
    }

    public virtual void OnPrimaryMoveStop()
    {
        if (IsOpenWith(ContextFlags.UsePrimary))
            _OnPrimaryMoveStop();
    }

    public virtual void OnSecondaryMoveStop()
    {
        if (IsOpenWith(ContextFlags.UseSecondary))
            _OnSecondaryMoveStop();
    }

    public virtual void OnZoom(AxisEventData data)
    {
        if (IsOpenWith(ContextFlags.UseZoom))
            _OnZoom(data);
    }

    public virtual void OnTabMove(AxisEventData data)
    {
        if (IsOpenWith(ContextFlags.UseTab))
            _OnTabMove(data);
    }

    public virtual void OnEscape(EventData? data) => _OnEscape(data);

    public virtual void OnAlternativeMenu(EventData? data) => _OnAlternativeMenu(data);

    public virtual void OnAlternativeMenu2(EventData? data) => _OnAlternativeMenu2(data);

    public virtual void OnAlternativeMenu3(EventData? data) => _OnAlternativeMenu3(data);

    public virtual void OnAlternativeAxisRight(EventData? data) => _OnAlternativeAxisRight(data);

    public virtual void OnAlternativeAxisLeft(EventData? data) => _OnAlternativeAxisLeft(data);

    public virtual void OnDebugMenu(EventData? data) => _OnDebugMenu(data);

    protected virtual void _OnCancel(EventData? data)
    {
        // Notify after closing, because listeners may open a new context.
        MenuContextManager manager = MenuContextManager;
        Pop();
        manager._NotifyOnCancel(this);
    }

    protected virtual void _OnEscape(EventData? data) => OnCancel(data);

    protected virtual void _OnMenu(EventData? data)
    {
        if (DeviceHelper.IsCyclicMenuNavigation())
            MenuContextManager.SwitchContextBranch(ignoreModal: false);
        else
            _menuKeyPressed.Alive?.Invoke();
    }

    protected virtual void _OnInteract(EventData? data) { }

    protected virtual void _OnRewind(EventData? data) { }

    protected virtual void _OnPrimaryMove(AxisEventData data) { }

    protected virtual void _OnSecondaryMove(AxisEventData data) { }

    protected virtual void _OnPrimaryMoveStop() { }

    protected virtual void _OnSecondaryMoveStop() { }

    protected virtual void _OnZoom(AxisEventData data) { }

    protected virtual void _OnTabMove(AxisEventData data) { }

    protected virtual void _OnAlternativeMenu(EventData? data) { }

    protected virtual void _OnAlternativeMenu2(EventData? data) { }

    protected virtual void _OnAlternativeMenu3(EventData? data) { }

    protected virtual void _OnAlternativeAxisRight(EventData? data) { }

    protected virtual void _OnAlternativeAxisLeft(EventData? data) { }

    protected virtual void _OnDebugMenu(EventData? data) { }

    /// <summary>Returns whether the context accepts this input. Pop-ups never do.</summary>
    private bool IsOpenWith(ContextFlags flag) => GetFlagValue(flag) && !_IsModal;
}
