/*
 * Defines the actions for menus and race control, and links them to a TV remote if there is one.
 * CreateActionSet is the usual way in: it constructs the set and then fills in the default
 * controls from the authored bindings. The remote works beside the bindings: its taps and moves
 * trigger actions for one tick, while touches and swipes are passed on as events. The set stays
 * attached to the InputManager and subscribed to the remote until Destroy is called.
 */
namespace Zorvik.Inputs;

/// <summary>A player's actions in menus, and for pausing and rewinding a race.</summary>
public sealed class StandaloneActionSet : PlayerActionSet
{
    /// <summary>
    /// The longest tap of a key or stick, in seconds. In a menu above a running race, taps move the selection, and longer presses only drive the car.
    /// </summary>
    private const float MaxTapSeconds = 0.25f;

    public readonly PlayerAction left;
    public readonly PlayerAction right;
    public readonly PlayerAction up;
    public readonly PlayerAction down;
    /// <summary>
    /// Combines the four directions above. The remote also writes to it directly, in which case
    /// left, right, up and down do not change.
    /// </summary>
    public readonly PlayerTwoAxisAction move;
    public readonly PlayerAction secondaryLeft;
    public readonly PlayerAction secondaryRight;
    public readonly PlayerAction secondaryUp;
    public readonly PlayerAction secondaryDown;
    public readonly PlayerTwoAxisAction secondaryMove;
    public readonly PlayerAction submit;
    public readonly PlayerAction cancel;
    public readonly PlayerAction resume;
    public readonly PlayerAction rewind;
    public readonly PlayerAction interact;
    public readonly PlayerAction pause;
    public readonly PlayerAction menu;
    public readonly PlayerAction zoomIn;
    public readonly PlayerAction zoomOut;
    public readonly PlayerOneAxisAction zoom;
    /// <summary>
    /// Has no authored controls. A double tap on the remote triggers it.
    /// </summary>
    public readonly PlayerAction changeZoom;
    public readonly PlayerAction tabPrevious;
    public readonly PlayerAction tabNext;
    public readonly PlayerOneAxisAction tabMove;
    /// <summary>
    /// This and submitLongHold watch the same submit action, each with its own duration.
    /// </summary>
    public readonly PlayerHoldAction submitHold;
    public readonly PlayerHoldAction submitLongHold;
    public readonly PlayerAction alternativeMenu;
    public readonly PlayerAction alternativeMenu2;
    public readonly PlayerAction alternativeMenu3;
    public readonly PlayerAction alternativeAxisRight;
    public readonly PlayerAction alternativeAxisLeft;
    public readonly PlayerAction rewindBackward;
    public readonly PlayerAction rewindForward;
    public readonly PlayerAction debugMenu;

    /// <summary>
    /// Starts out as default, which means no listeners, and Destroy sets it back to that.
    /// </summary>
    private Listeners<Action<Vector2, Vector2, TouchPhase>> _touch;
    private Listeners<Action<Vector2, Vector2, float>> _swipeNavigation;

    /// <param name="holdDuration">Seconds after which submit counts as held.</param>
    /// <param name="longHoldDuration">Seconds from the press to a long hold.</param>
    public StandaloneActionSet(float holdDuration, float longHoldDuration, InputDevice? device)
        : base(device)
    {
        // The single actions must exist before the combined ones that use them. A combined action
        // accepts null and would silently read that side as 0.
        left = Create(InputActionType.Left, "left");
        right = Create(InputActionType.Right, "right");
        up = Create(InputActionType.Up, "up");
        down = Create(InputActionType.Down, "down");
        // Applies to the primary directions alone; the secondary ones keep the default delay and
        // threshold.
        foreach (PlayerAction way in new[] { left, right, up, down })
        {
            way.ClickDelay = MaxTapSeconds;
            way.StateThreshold = InputDevice.PressPoint;
        }
        // The negative side of each axis comes first, so down precedes up and pressing up gives a
        // positive Y.
        move = CreateTwoAxisPlayerAction((int)InputActionType.Move, "move", left, right, down, up);
        secondaryLeft = Create(InputActionType.SecondaryLeft, "secondaryLeft");
        secondaryRight = Create(InputActionType.SecondaryRight, "secondaryRight");
        secondaryUp = Create(InputActionType.SecondaryUp, "secondaryUp");
        secondaryDown = Create(InputActionType.SecondaryDown, "secondaryDown");
        secondaryMove = CreateTwoAxisPlayerAction(
            (int)InputActionType.SecondaryMove,
            "secondaryMove",
            secondaryLeft,
            secondaryRight,
            secondaryDown,
            secondaryUp
        );
        submit = Create(InputActionType.Submit, "submit");
        cancel = Create(InputActionType.Cancel, "cancel");
        resume = Create(InputActionType.Resume, "Resume");
        rewind = Create(InputActionType.Rewind, "rewind");
        interact = Create(InputActionType.Interact, "interact");
        pause = Create(InputActionType.Pause, "pause");
        menu = Create(InputActionType.Menu, "menu");
        zoomIn = Create(InputActionType.ZoomIn, "zoomIn");
        zoomOut = Create(InputActionType.ZoomOut, "zoomOut");
        // Zooming out is the negative side, so a positive value zooms in.
        zoom = CreateOneAxisPlayerAction((int)InputActionType.Zoom, "zoom", zoomOut, zoomIn);
        changeZoom = Create(InputActionType.ChangeZoom, "changeZoom");
        tabPrevious = Create(InputActionType.TabPrevious, "tabPrevious");
        tabNext = Create(InputActionType.TabNext, "tabNext");
        tabMove = CreateOneAxisPlayerAction((int)InputActionType.TabMove, "tabMove", tabPrevious, tabNext);
        // Both holds count from the same press, not one after the other. With durations of 0.5 and
        // 2 seconds, a press of 1 second brings submitHold to 1 and submitLongHold to 0.5.
        submitHold = CreateHoldPlayerAction((int)InputActionType.SubmitHold, "submitHold", submit, holdDuration);
        submitLongHold = CreateHoldPlayerAction((int)InputActionType.SubmitLongHold, "submitLongHold", submit, longHoldDuration);
        alternativeMenu = Create(InputActionType.AlternativeMenu, "alternativeMenu");
        alternativeMenu2 = Create(InputActionType.AlternativeMenu2, "alternativeMenu2");
        alternativeMenu3 = Create(InputActionType.AlternativeMenu3, "alternativeMenu3");
        alternativeAxisRight = Create(InputActionType.AlternativeAxisRight, "AlternativeAxisRight");
        alternativeAxisLeft = Create(InputActionType.AlternativeAxisLeft, "AlternativeAxisLeft");
        rewindBackward = Create(InputActionType.RewindBackward, "RewindBackward");
        rewindForward = Create(InputActionType.RewindForward, "RewindForward");
        debugMenu = Create(InputActionType.DebugMenu, "DebugMenu");
        // Comes last because the remote's handlers use move, interact and changeZoom, which must
        // exist by then.
        RegisterToSiriRemoteHandler();
    }

    /// <summary>Raised with the position, motion and phase of a finger on a TV remote.</summary>
    public event Action<Vector2, Vector2, TouchPhase> OnTouch
    {
        add => _touch.Add(value);
        remove => _touch.Remove(value);
    }

    /// <summary>Raised after a swipe on a TV remote, with its start, its movement and its duration in seconds.</summary>
    public event Action<Vector2, Vector2, float> OnSwipeNavigation
    {
        add => _swipeNavigation.Add(value);
        remove => _swipeNavigation.Remove(value);
    }

    /// <summary>
    /// Creates a set and gives its actions their default controls. No keys are added here, just
    /// device controls. An action that is missing from this list, such as changeZoom, starts
    /// without bindings.
    /// </summary>
    public static StandaloneActionSet CreateActionSet(
        StandaloneActionSetBindings bindings,
        float holdDuration,
        float longHoldDuration,
        InputDevice? inputDevice,
        bool hearsAll = false
    )
    {
        // AcceptsAllDevices can be set only during initialization, so it has to be passed here.
        var set = new StandaloneActionSet(holdDuration, longHoldDuration, inputDevice) { AcceptsAllDevices = hearsAll };
        set.left.AddDefaultBinding(bindings._primaryLeft);
        set.right.AddDefaultBinding(bindings._primaryRight);
        set.up.AddDefaultBinding(bindings._primaryUp);
        set.down.AddDefaultBinding(bindings._primaryDown);
        // The secondary directions have their own arrays, so they can sit on a second stick and
        // act independently of the primary ones.
        set.secondaryLeft.AddDefaultBinding(bindings._secondaryLeft);
        set.secondaryRight.AddDefaultBinding(bindings._secondaryRight);
        set.secondaryUp.AddDefaultBinding(bindings._secondaryUp);
        set.secondaryDown.AddDefaultBinding(bindings._secondaryDown);
        set.submit.AddDefaultBinding(bindings._submit);
        set.cancel.AddDefaultBinding(bindings._cancel);
        set.resume.AddDefaultBinding(bindings._resume);
        set.rewind.AddDefaultBinding(bindings._rewind);
        set.interact.AddDefaultBinding(bindings._interact);
        set.pause.AddDefaultBinding(bindings._pause);
        set.menu.AddDefaultBinding(bindings._menu);
        set.zoomIn.AddDefaultBinding(bindings._zoomIn);
        set.zoomOut.AddDefaultBinding(bindings._zoomOut);
        set.tabPrevious.AddDefaultBinding(bindings._tabPrevious);
        set.tabNext.AddDefaultBinding(bindings._tabNext);
        // A control may appear in several arrays, because each action gets its own binding object
        // for it.
        set.alternativeMenu.AddDefaultBinding(bindings._alternativeMenu);
        set.alternativeMenu2.AddDefaultBinding(bindings._alternativeMenu2);
        set.alternativeMenu3.AddDefaultBinding(bindings._alternativeMenu3);
        set.alternativeAxisRight.AddDefaultBinding(bindings._alternativeAxisRight);
        set.alternativeAxisLeft.AddDefaultBinding(bindings._alternativeAxisLeft);
        set.rewindBackward.AddDefaultBinding(bindings._rewindBackward);
        set.rewindForward.AddDefaultBinding(bindings._rewindForward);
        // When a new action is added to the set, it needs a line here as well as an array in the
        // bindings, or its controls have no effect.
        set.debugMenu.AddDefaultBinding(bindings._debugMenu);
        return set;
    }

    public override void Destroy()
    {
        // Unsubscribes first, so the remote can no longer trigger actions or hold a reference to a
        // destroyed set. The listeners are dropped next, and the base class then ends the updates.
        UnregisterToSiriRemoteHandler();
        _touch = default;
        _swipeNavigation = default;
        base.Destroy();
    }

    /// <summary>
    /// Does nothing without a remote. The constructor has already called it, so call it again only
    /// after unregistering; otherwise each touch and swipe would be raised twice.
    /// </summary>
    public void RegisterToSiriRemoteHandler()
    {
        if (InputManager.SiriRemoteHandler is not { } remote)
            return;
        remote.OnTap += Interact;
        remote.OnDoubleTap += ChangeZoom;
        // Goes straight to the action, so each move of the remote lasts one tick and then returns
        // to the earlier value.
        remote.OnMove += move.TriggerWithValue;
        remote.OnTouch += RaiseTouch;
        remote.OnSwipeNavigation += RaiseSwipe;
    }

    public void UnregisterToSiriRemoteHandler()
    {
        // Looks up the current remote again, so the handlers are removed only if it is still the
        // one they were added to.
        if (InputManager.SiriRemoteHandler is not { } remote)
            return;
        remote.OnTap -= Interact;
        remote.OnDoubleTap -= ChangeZoom;
        // This creates a new delegate, but delegates with the same target and method are equal, so
        // the earlier one is found and removed.
        remote.OnMove -= move.TriggerWithValue;
        remote.OnTouch -= RaiseTouch;
        remote.OnSwipeNavigation -= RaiseSwipe;
    }

    /// <summary>
    /// A tap has no duration, so it becomes a full press of one tick.
    /// </summary>
    private void Interact() => interact.TriggerWithValue(1f);

    private void ChangeZoom() => changeZoom.TriggerWithValue(1f);

    /// <summary>
    /// Without listeners, Alive gives null and the touch is dropped.
    /// </summary>
    private void RaiseTouch(Vector2 position, Vector2 motion, TouchPhase phase) => _touch.Alive?.Invoke(position, motion, phase);

    private void RaiseSwipe(Vector2 start, Vector2 movement, float duration) => _swipeNavigation.Alive?.Invoke(start, movement, duration);

    /// <summary>
    /// The enum value becomes the action's id. PlayerAction.ActionType casts it back, and the
    /// player's chosen bindings are looked up by it.
    /// </summary>
    private PlayerAction Create(InputActionType action, string name) => CreatePlayerAction((int)action, name);
}
