using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>A screen, panel or widget that receives input. Players with keys or a gamepad can only use the focused handler.</summary>
public partial class BaseUIHandler : Component
{
    [Authored]
    internal SceneObject? _defaultSelectable;

    /// <summary>Whether the handler is shown without a context and doesn't take the focus.</summary>
    [Authored]
    internal bool _contextLess;

    /// <summary>The screen that contains this one and handles the input of both.</summary>
    [Authored]
    internal BaseUIHandler? _partOf;

    /// <summary>How controls are disabled while the handler has no focus: true removes them from the navigation, false greys them out.</summary>
    [Authored]
    internal bool _disableNavigationInNonCyclic;

    private readonly List<(Selectable Selectable, NavigationMode Mode)> _selectableStateList = [];
    private MenuContext? _menuContext;
    private CanvasGroup? _canvasGroup;
    private bool _shouldBeInteractable = true;
    private Listeners<Action<bool>> _interactableChangedEvent;
    private Listeners<Action> _pendingDestroyEvent;

    /// <summary>Raised whenever <see cref="IsInteractable"/> is set, even if the value hasn't changed.</summary>
    public event Action<bool> InteractableChanged
    {
        add => _interactableChangedEvent.Add(value);
        remove => _interactableChangedEvent.Remove(value);
    }

    public event Action MenuPendingDestroyEvent
    {
        add => _pendingDestroyEvent.Add(value);
        remove => _pendingDestroyEvent.Remove(value);
    }

    public SceneObject? DefaultSelectable => _defaultSelectable.Alive;
    public bool ContextLess => _contextLess;
    public virtual MenuContext? MenuContext
    {
        get => _menuContext ?? (IsPart ? _partOf!.MenuContext : null);
        set => _menuContext = value;
    }

    public CanvasGroup? CanvasGroup
    {
        get
        {
            if (_canvasGroup == null)
                _canvasGroup = GetComponent<CanvasGroup>();
            return _canvasGroup;
        }
    }

    protected bool IsPart => _partOf != null;

    public virtual bool IsInteractable
    {
        get => _disableNavigationInNonCyclic ? _shouldBeInteractable : CanvasGroup?.Interactable ?? true;
        set
        {
            _shouldBeInteractable = value;
            if (_disableNavigationInNonCyclic)
                SetSelectablesNavigation(value);
            else if (CanvasGroup is { } group)
                group.Interactable = value;
            _interactableChangedEvent.Alive?.Invoke(value);
        }
    }

    // Called by the context when the focus changes.

    public void OnFocusEnter()
    {
        if (MenuContext is not null)
            _OnFocusEnter();
    }

    public void OnFocusExit()
    {
        if (MenuContext is not null)
            _OnFocusExit();
    }

    public void SetupCallbacks()
    {
        TearDownCallbacks();
        InputManager.PointingChanged += OnPointingChanged;
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        SetupHandlerCallbacks();
    }

    public void TearDownCallbacks()
    {
        UnsubscribeFromDevices();
        TearDownHandlerCallbacks();
    }

    /// <summary>Called when the screen gets the focus. Override it to subscribe to the screen's own events.</summary>
    public virtual void SetupHandlerCallbacks() { }

    public virtual void TearDownHandlerCallbacks() { }

    /// <summary>Called before the menu's container destroys the menu.</summary>
    public virtual void OnStartDestroying() => _pendingDestroyEvent.Alive?.Invoke();

    public void DebugLog(string message) => Logger.Log(GetType().Name, message, this);

    // Selection.

    /// <summary>Returns the control to select first: the default control or, if that can't be used, the first usable control.</summary>
    public virtual SceneObject? GetFirstSelectable()
    {
        SceneObject? chosen =
            DefaultSelectable is { ActiveSelf: true } active ? active
            : GetComponentInChildren<FocusKeeper>() is { Main: { ActiveSelf: true } main } ? main
            : null;
        if (chosen is not null && chosen.GetComponent<Selectable>()?.IsInteractable() != false)
            return chosen;
        return FindSelectable(Transform, mustBeReady: true)?.SceneObject
            ?? chosen
            ?? FindSelectable(Transform, mustBeReady: false)?.SceneObject;
    }

    public virtual void ForceSelectable(SceneObject? selectable)
    {
        if (MenuContext is not { } context)
            return;
        context.LastSelectable = selectable;
        if (IsInteractable)
            context.ForceSelectionState(selectable);
    }

    /// <summary>Selects an object, or stores it for later if the screen doesn't have the focus.</summary>
    public virtual void SetCurrentSelectable(SceneObject? selectable)
    {
        if (MenuContext is not { } context)
            return;
        context.LastSelectable = selectable;
        if (IsInteractable && context.IsLastContext())
            context.SetupSelectionState();
    }

    public virtual void RefreshSelection() => SetCurrentSelectable(GetFirstSelectable());

    public void DisableInteractionWithSelectable(Selectable? selectable)
    {
        if (selectable == null)
            return;
        bool wasSelected = ReferenceEquals(EventSystem.Current?.Selected, selectable.SceneObject);
        selectable.Interactable = false;
        if (wasSelected && IsInteractable)
            RefreshSelection();
    }

    public void EnableInteractionWithSelectable(Selectable? selectable)
    {
        if (selectable != null)
            selectable.Interactable = true;
    }

    protected virtual void _OnFocusEnter()
    {
        IsInteractable = true;
        if (InputManager.UsesSelection)
            _OnGamepadConnected(InputManager.MainDevice);
    }

    protected virtual void _OnFocusExit()
    {
        if (InputManager.UsesSelection)
            IsInteractable = false;
    }

    /// <summary>Called when the player starts to use keys or a gamepad. Only the topmost screen can be used then.</summary>
    protected virtual void _OnGamepadConnected(InputDevice device) => IsInteractable = MenuContext?.IsLastContext() ?? true;

    protected virtual void _OnGamepadDisconnected(InputDevice device) => IsInteractable = true;

    protected virtual void _OnMainGamepadChanged(InputDevice? oldDevice, InputDevice? newDevice)
    {
        bool hadDevice = IsReal(oldDevice);
        bool hasDevice = IsReal(newDevice);
        if (hasDevice && !hadDevice)
            _OnGamepadConnected(newDevice!);
        else if (hadDevice && !hasDevice)
            _OnGamepadDisconnected(oldDevice!);

        static bool IsReal(InputDevice? device) => device is not null && !ReferenceEquals(device, InputDevice.Null);
    }

    protected override void OnWake() => _canvasGroup = GetComponent<CanvasGroup>();

    protected override void OnDisable() => TearDownCallbacks();

    protected override void OnDestroy()
    {
        UnsubscribeFromDevices();
        _defaultSelectable = null;
        MenuContext?.OnHandlerDestroyed(this);
        _menuContext = null;
        _canvasGroup = null;
        _interactableChangedEvent = default;
        _pendingDestroyEvent = default;
        _selectableStateList.Clear();
    }

    private void UnsubscribeFromDevices()
    {
        InputManager.PointingChanged -= OnPointingChanged;
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
    }

    /// <summary>Treats a switch to mouse or touch like a disconnected gamepad.</summary>
    private void OnPointingChanged(bool isPointing)
    {
        InputDevice device = InputManager.MainDevice;
        _OnMainGamepadChanged(isPointing ? device : InputDevice.Null, isPointing ? InputDevice.Null : device);
    }

    private void OnMainDeviceChanged(InputDevice old, InputDevice now)
    {
        if (!InputManager.IsPointing)
            _OnMainGamepadChanged(old, now);
    }

    private void SetSelectablesNavigation(bool enable)
    {
        if (DeviceHelper.IsCyclicMenuNavigation())
            return;
        foreach (Selectable selectable in GetComponentsInChildren<Selectable>(includeInactive: true))
        {
            int saved = _selectableStateList.FindIndex(pair => ReferenceEquals(pair.Selectable, selectable));
            NavigationMode mode = selectable.Navigation.Mode;
            if (enable && saved >= 0)
                UINavigationUtils.SetNavigationModeToSelectable(selectable, _selectableStateList[saved].Mode);
            if (enable || saved >= 0 || mode == NavigationMode.None)
                continue;
            if (selectable.GetComponent<SelectableNavigationOptions>() is not { NoNavigationInNonCyclicMode: true })
                _selectableStateList.Add((selectable, mode));
            UINavigationUtils.SetNavigationModeToSelectable(selectable, NavigationMode.None);
        }
        if (enable)
            _selectableStateList.Clear();
    }

    /// <summary>Returns the first control in hierarchy order. Doesn't allocate, as it may be called every frame.</summary>
    private static Selectable? FindSelectable(Transform at, bool mustBeReady)
    {
        if (!at.SceneObject.ActiveSelf)
            return null;
        if (at.SceneObject.GetComponent<Selectable>() is { } own && (!mustBeReady || IsReady(own)))
            return own;
        for (int i = 0; i < at.ChildCount; i++)
            if (FindSelectable(at.GetChild(i), mustBeReady) is { } found)
                return found;
        return null;

        // Controls without navigation are for the mouse only: keys couldn't leave them.
        static bool IsReady(Selectable control) =>
            UINavigationUtils.CanBeSelected(control) && control.Navigation.Mode != NavigationMode.None;
    }
}
