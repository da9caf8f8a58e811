using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Zorvik.Inputs;

/// <summary>Sends the player's input as events to the selected element. If a handler marks an event as used, the press is consumed.</summary>
public partial class ZorvikStandaloneInputModule : ZorvikPointerInputModule
{
    [Authored]
    internal StandaloneActionSetBindings? _defaultBindings;

    /// <summary>The first matching rule is used.</summary>
    [Authored]
    internal List<BindingRuleInputStyleMenuContext> _bindingsRules = [];

    // The shortest swipes that move two and three steps, as fractions of the screen.
    [Authored]
    internal float _swipeInertiaLowThreshold = 0.4f;

    [Authored]
    internal float _swipeInertiaHighThreshold = 0.7f;

    // Repeated moves per second while a direction is held, and seconds before they begin.
    [Authored]
    internal float _inputActionsPerSecond = 10f;

    [Authored]
    internal float _repeatDelay = 0.5f;

    /// <summary>Whether the module works without mouse and touch screen.</summary>
    [Authored]
    internal bool _forceModuleActive;

    // Seconds after which a submit counts as a hold, and as a long hold.
    [Authored]
    internal float _holdDuration = 0.4f;

    [Authored]
    internal float _longHoldDuration = 2f;

    private readonly Preventer<object> _inputPreventers = new();
    private float _lastEventTimeInSeconds;

    /// <summary>The actions for menu navigation. Null without a device.</summary>
    public StandaloneActionSet? ActionSet { get; set; }

    public StandaloneActionSetBindings? DefaultBindings => _defaultBindings;
    public List<BindingRuleInputStyleMenuContext> BindingRules => _bindingsRules;
    public float HoldDuration => _holdDuration;
    public float LongHoldDuration => _longHoldDuration;

    /// <summary>Time of the player's last input, in real seconds since the start.</summary>
    public float LastEventDate => _lastEventTimeInSeconds;

    public bool CanProcess => _inputPreventers.IsEmpty();

    protected override bool AcceptsPresses => CanProcess && !InputManager.IsPointerIgnored;

    public override bool IsSupported => _forceModuleActive || Input.HasMouse || Input.HasTouch;

    /// <summary>Returns the current module if it is the game's own, otherwise null.</summary>
    public static ZorvikStandaloneInputModule? Module() => EventSystem.Current?.CurrentModule as ZorvikStandaloneInputModule;

    public static bool IsDeviceAnAppleTVRemote(InputDevice? device) => device is EngineInputDevice { Profile: AppleSiriRemoteProfile };

    public static bool IsCurrentDeviceAnAppleTVRemote() => IsDeviceAnAppleTVRemote(InputManager.MainDevice);

    /// <summary>Returns whether a finger is on the TV remote.</summary>
    public static bool IsSiriRemoteTouching() => InputManager.MainDevice is SiriRemoteInputDevice remote && remote.IsTouching();

    /// <summary>Returns whether a double tap on the TV remote requests a zoom.</summary>
    public static bool IsRemoteZoomRequested() =>
        IsCurrentDeviceAnAppleTVRemote() && InputManager.HasMainDevice() && Module()?.ActionSet is { changeZoom.Value: > 0f };

    /// <summary>Returns the horizontal direction of the stick that is deflected further.</summary>
    public static MoveDirection GetHorizontalMoveDirection()
    {
        if (Module()?.ActionSet is not { } actions)
            return MoveDirection.None;
        float x = MathF.Abs(actions.secondaryMove.X) > MathF.Abs(actions.move.X) ? actions.secondaryMove.X : actions.move.X;
        return x > 0f ? MoveDirection.Right
            : x < 0f ? MoveDirection.Left
            : MoveDirection.None;
    }

    /// <summary>Returns whether the back key was released and no screen has used the press. Consumes the press.</summary>
    public static bool TryConsumeBack() => TryConsumeRelease(static actions => actions.cancel);

    /// <summary>
    /// Returns whether the key for the action `alternativeMenu3` was released and no screen has used the press. Consumes the press.
    /// </summary>
    public static bool TryConsumeExtra() => TryConsumeRelease(static actions => actions.alternativeMenu3);

    /// <summary>Acts as if the player had tapped the action's key. Used by the buttons of the help bar.</summary>
    public void Tap(InputActionType action)
    {
        _visibleSince = AlwaysVisible;
        (ActionSet?.GetPlayerAction((int)action) as PlayerAction)?.TriggerWithValue(1f);
    }

    /// <summary>Blocks all presses until the preventer is removed. If the player still holds a key then, they must press it again.</summary>
    public void AddModulePreventer(object preventer) => _inputPreventers.Add(preventer);

    public void RemoveModulePreventer(object preventer) => _inputPreventers.Remove(preventer);

    /// <summary>Shows or hides an explanation of the buttons for simple menus. The game overrides this.</summary>
    public virtual void ShowHelp(bool isShown) { }

    private static bool TryConsumeRelease(Func<StandaloneActionSet, PlayerAction> find)
    {
        if (
            Module() is not { CanProcess: true, EventSystem.SendsNavigation: true, ActionSet: { } actions }
            || find(actions) is not { WasReleased: true } action
            || InputManager.IsPressConsumed(action)
        )
            return false;
        InputManager.ConsumePress(action);
        return true;
    }

    public override void ActivateModule()
    {
        base.ActivateModule();
        EventSystem.Select(EventSystem.Selected.Alive ?? EventSystem.FirstSelected, GetBaseEvent());
        if (ActionSet is null)
            CreateActionSet(InputManager.MainDevice);
    }

    public override void Process()
    {
        if (CanProcess)
            ProcessKeys();
        else
            DiscardPresses();
        ProcessPointers();
    }

    protected override void OnFirstFrame()
    {
        _lastEventTimeInSeconds = Clock.RealTime;
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        MenuContextContainer.Instance.OnSetNewManager += OnSetNewManager;
        OnSetNewManager();
    }

    protected override void OnFrame()
    {
        if (ActionSet is null)
            CreateActionSet(InputManager.MainDevice);
        UpdateVisibility();
        if (!InputManager.HasMainDevice() || EventSystem.Current != EventSystem)
            return;
        if (InputManager.MainDevice.LastChangeTick >= InputManager.CurrentTick)
            _lastEventTimeInSeconds = Clock.RealTime;
        UpdateSelection();
        ScrollToSelection();
    }

    protected override void OnDestroy()
    {
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
        if (MenuContextContainer.HasInstance)
        {
            MenuContextContainer.Instance.OnSetNewManager -= OnSetNewManager;
            MenuContextContainer.Instance.MenuContextManager.ContextChange -= OnContextChange;
        }
        DestroyActionSet();
        ClearSelectionState();
        _inputPreventers.Delete();
        base.OnDestroy();
    }

    /// <summary>Removes all preventers. Called by the game when a mode has ended.</summary>
    protected void Reset()
    {
        _inputPreventers.Delete();
        // Leaving some screens removes the listeners of ContextChange, so subscribe again.
        OnSetNewManager();
    }

    private void ProcessKeys()
    {
        EventData update = GetBaseEvent();
        UiEvents.Execute(EventSystem.Selected, update, UiEvents.UpdateSelected);
        // Escape ends typing when it is pressed. Releasing it must not close the screen as well.
        if (update.Used)
            InputManager.ConsumePresses();
        bool isHeard = EventSystem.Selected is { } selected && selected != null && InputManager.HasMainDevice();
        if (!update.Used && isHeard && ActionSet is { } actions)
        {
            bool isUsed = EventSystem.SendsNavigation && SendNavigation(actions);
            if (!isUsed)
                SendZorvikCustomActionEventsToSelectedObject();
        }
    }

    /// <summary>Sends the first navigation event that applies. Returns whether one was used.</summary>
    private bool SendNavigation(StandaloneActionSet actions) =>
        SendMove(actions) || SendSubmit(actions) || SendCancel(actions) || SendZorvikCustomNavigationEventsToSelectedObject();

    private void OnSetNewManager() => MenuContextContainer.Instance.MenuContextManager.ContextChange += OnContextChange;

    private void OnContextChange(MenuContext? context)
    {
        _accumulatedSwipeInertia = Vector2.Zero;
        _selectableHistory.Clear();
        if (ActionSet is not { } actions)
            return;
        _moveHeldBefore = actions.move.Vector;
        CreateActionSet(actions.Device);
    }

    private void OnMainDeviceChanged(InputDevice old, InputDevice now)
    {
        if (ReferenceEquals(now, InputDevice.Null))
            DestroyActionSet();
        else
            CreateActionSet(now);
        _lastEventTimeInSeconds = Clock.RealTime;
    }
}
