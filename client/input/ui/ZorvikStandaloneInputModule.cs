using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Zorvik.Inputs;

/// <summary>
/// Turns what the player's devices do into events for whatever is selected, keeps something selected, and has the help bar name the
/// buttons. Who acts on an event marks it as used; nobody else hears of that press then.
/// </summary>
public sealed partial class ZorvikStandaloneInputModule : ZorvikPointerInputModule
{
    [Authored(Optional = true)] internal StandaloneActionSetBindings? _defaultBindings;

    /// <summary>The first that fits counts.</summary>
    [Authored(Optional = true)] internal List<BindingRuleInputStyleMenuContext> _bindingsRules = [];

    /// <summary>Shares of the screen: shorter swipes mean nothing, longer ones move further.</summary>
    [Authored] internal float _swipeInertiaLowThreshold = 0.4f, _swipeInertiaHighThreshold = 0.7f;

    /// <summary>How often a held direction moves, after the seconds that it takes to begin.</summary>
    [Authored] internal float _inputActionsPerSecond = 10f, _repeatDelay = 0.5f;

    /// <summary>Works without mouse and touch screen.</summary>
    [Authored] internal bool _forceModuleActive;

    /// <summary>Seconds after which a held submit means more, and still more.</summary>
    [Authored] internal float _holdDuration = 0.4f, _longHoldDuration = 2f;

    private readonly Preventer<object> _inputPreventers = new(), _helpBarPreventer = new();
    private float _lastEventTimeInSeconds;

    /// <summary>How the player walks through menus; none before there are devices.</summary>
    public StandaloneActionSet? ActionSet { get; set; }

    public StandaloneActionSetBindings? DefaultBindings => _defaultBindings;
    public List<BindingRuleInputStyleMenuContext> BindingRules => _bindingsRules;
    public float HoldDuration => _holdDuration;
    public float LongHoldDuration => _longHoldDuration;

    /// <summary>Real seconds since the start when the player last did something.</summary>
    public float LastEventDate => _lastEventTimeInSeconds;

    public bool CanProcess => _inputPreventers.IsEmpty();

    protected override bool AcceptsPresses => CanProcess;

    /// <summary>Who wants the help bar hidden.</summary>
    public Preventer<object> HelpBarPreventer => _helpBarPreventer;

    public override bool IsSupported => _forceModuleActive || Input.HasMouse || Input.HasTouch;

    /// <summary>The module in use, if it is the game's.</summary>
    public static ZorvikStandaloneInputModule? Module() => EventSystem.Current?.CurrentModule as ZorvikStandaloneInputModule;

    public static bool IsDeviceAnAppleTVRemote(InputDevice? device) => device is EngineInputDevice { Profile: AppleSiriRemoteProfile };
    public static bool IsCurrentDeviceAnAppleTVRemote() => IsDeviceAnAppleTVRemote(InputManager.MainDevice);

    /// <summary>A finger lies on the television's remote.</summary>
    public static bool IsSiriRemoteTouching() => InputManager.MainDevice is SiriRemoteInputDevice remote && remote.IsTouching();

    /// <summary>A double tap on it brings a camera nearer, or back.</summary>
    public static bool IsRemoteZoomRequested() =>
        IsCurrentDeviceAnAppleTVRemote() && InputManager.HasMainDevice() && Module()?.ActionSet is { changeZoom.Value: > 0f };

    /// <summary>The direction of the stick that is pushed further.</summary>
    public static MoveDirection GetHorizontalMoveDirection()
    {
        if (Module()?.ActionSet is not { } actions) return MoveDirection.None;
        float x = MathF.Abs(actions.secondaryMove.X) > MathF.Abs(actions.move.X) ? actions.secondaryMove.X : actions.move.X;
        return x > 0f ? MoveDirection.Right : x < 0f ? MoveDirection.Left : MoveDirection.None;
    }

    /// <summary>The player lets the back key go, and no screen has acted on that press. Who asks first has it.</summary>
    public static bool TryConsumeBack() => TryConsumeRelease(static actions => actions.cancel);

    /// <summary>The player lets the key go that belongs to no screen, and nobody has acted on that press.</summary>
    public static bool TryConsumeExtra() => TryConsumeRelease(static actions => actions.alternativeMenu3);

    /// <summary>Acts as if the player had tapped the key of an action, for what stands for keys on the screen.</summary>
    public void Tap(InputActionType action)
    {
        _visibleSince = AlwaysVisible;
        (ActionSet?.GetPlayerAction((int)action) as PlayerAction)?.TriggerWithValue(1f);
    }

    /// <summary>Nothing at all can be pressed until it is taken away. What is still held then means nothing either.</summary>
    public void AddModulePreventer(object preventer) => _inputPreventers.Add(preventer);

    public void RemoveModulePreventer(object preventer) => _inputPreventers.Remove(preventer);

    private static bool TryConsumeRelease(Func<StandaloneActionSet, PlayerAction> find)
    {
        if (Module() is not { CanProcess: true, EventSystem.SendsNavigation: true, ActionSet: { } actions } || find(actions) is not { WasReleased: true } action
            || InputManager.IsPressConsumed(action)) return false;
        InputManager.ConsumePress(action);
        return true;
    }

    public override void ActivateModule()
    {
        base.ActivateModule();
        EventSystem.Select(EventSystem.Selected != null ? EventSystem.Selected : EventSystem.FirstSelected, GetBaseEvent());
        if (ActionSet is null) CreateActionSet(InputManager.MainDevice);
    }

    public override void Process()
    {
        if (CanProcess) ProcessKeys();
        else DiscardPresses();
        ProcessPointers();
    }

    protected override void OnFirstFrame()
    {
        _lastEventTimeInSeconds = Clock.RealTime;
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted += OnGameModeStarted;
            game.GameModeStopped += OnGameModeStopped;
        }
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        MenuContextContainer.Instance.OnSetNewManager += OnSetNewManager;
        OnSetNewManager();
    }

    protected override void OnFrame()
    {
        if (ActionSet is null) CreateActionSet(InputManager.MainDevice);
        UpdateVisibility();
        if (!InputManager.HasMainDevice() || EventSystem.Current != EventSystem) return;
        if (InputManager.MainDevice.LastChangeTick >= InputManager.CurrentTick) _lastEventTimeInSeconds = Clock.RealTime;
        FollowSelection();
    }

    protected override void OnDestroy()
    {
        if (GameManager.TryGetInstance is { } game)
        {
            game.GameModeStarted -= OnGameModeStarted;
            game.GameModeStopped -= OnGameModeStopped;
        }
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
        if (MenuContextContainer.HasInstance)
        {
            MenuContextContainer.Instance.OnSetNewManager -= OnSetNewManager;
            MenuContextContainer.Instance.MenuContextManager.ContextChange -= OnContextChange;
        }
        DestroyActionSet();
        DestroyHelpBar();
        ClearSelectionState();
        _inputPreventers.Delete();
        _helpBarPreventer.Delete();
        base.OnDestroy();
    }

    private void ProcessKeys()
    {
        EventData update = GetBaseEvent();
        UiEvents.Execute(EventSystem.Selected, update, UiEvents.UpdateSelected);
        // Escape ends typing as it goes down, and must not close the screen as it comes up.
        if (update.Used) InputManager.ConsumePresses();
        bool isHeard = EventSystem.Selected is { } selected && selected != null && InputManager.HasMainDevice();
        if (!update.Used && isHeard && ActionSet is { } actions)
        {
            bool isUsed = EventSystem.SendsNavigation
                && (SendMove(actions) || SendSubmit(actions) || SendCancel(actions) || SendZorvikCustomNavigationEventsToSelectedObject());
            if (!isUsed) SendZorvikCustomActionEventsToSelectedObject();
        }
    }

    private void OnSetNewManager() => MenuContextContainer.Instance.MenuContextManager.ContextChange += OnContextChange;

    private void OnContextChange(MenuContext? context)
    {
        _accumulatedSwipeInertia = Vector2.Zero;
        _selectableHistory.Clear();
        if (ActionSet is not { } actions) return;
        _moveHeldBefore = actions.move.Vector;
        CreateActionSet(actions.Device);
    }

    private void OnGameModeStopped(IGameMode mode)
    {
        _inputPreventers.Delete();
        _helpBarPreventer.Delete();
        // The mode took all who listened to its menus along.
        OnSetNewManager();
    }

    private void OnMainDeviceChanged(InputDevice old, InputDevice now)
    {
        if (ReferenceEquals(now, InputDevice.Null)) DestroyActionSet();
        else CreateActionSet(now);
        _lastEventTimeInSeconds = Clock.RealTime;
    }
}
