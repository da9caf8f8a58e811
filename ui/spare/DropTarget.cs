/*
 * Shows when an object can be dropped here and reports the drop through ObjectDropped. While
 * enabled, it listens to the static events of Draggable: a drag or tap selection calls
 * BeginEligibleState, and its end calls EndEligibleState. During a drag, the pointer switches the
 * look between Eligible and Highlighted. OnDrop is reached as a drop handler after a drag, and
 * from OnPointerClick or OnDraggableSelected after a tap.
 */
using UISoundAction = Zorvik.UI.UISoundManager.UISoundAction;

namespace Zorvik.UI;

/// <summary>Receives dragged objects, and indicates when something can be dropped.</summary>
public class DropTarget : Component, IPointerClickHandler, IDropHandler, IPointerEnterHandler, IPointerExitHandler
{
    public enum State
    {
        Disabled = 0,
        Regular = 1,

        /// <summary>An object is being dragged over it.</summary>
        Highlighted = 2,

        /// <summary>An object is being dragged or is selected.</summary>
        Eligible = 3,
    }

    /// <summary>
    /// What made the target eligible. None also means that AnyDragEnded isn't subscribed and
    /// EndEligibleState has nothing to undo.
    /// </summary>
    public enum EligibleType
    {
        None = 0,
        Drop = 1,
        Tap = 2,
    }

    [Authored]
    internal SceneObject? ActiveTransformRegular;

    [Authored]
    internal SceneObject? ActiveTransformHighlighted;

    [Authored]
    internal SceneObject? ActiveTransformEligible;

    /// <summary>Whether the canvas ignores pointers while nothing can be dropped.</summary>
    [Authored]
    internal bool EnableRaycastingOnlyWhenEligible;

    /// <summary>
    /// Starts as Disabled, so the first change to Regular in OnEnable isn't skipped by SetState.
    /// </summary>
    private State _currentState;
    /// <summary>
    /// Kept apart from _currentState, which changes to Highlighted and back during one drag.
    /// OnPointerExit uses it to choose the state to return to.
    /// </summary>
    private EligibleType _ongoingEligibleDrag;
    private GraphicRaycaster? _graphicRaycaster;
    /// <summary>
    /// The raycaster's setting before OnEnable turned it off, for OnDisable to restore.
    /// </summary>
    private bool _defaultRaycastingEnabled = true;

    public event Action<SceneObject?>? ObjectDropped;

    public State CurrentState => _currentState;

    public virtual void OnPointerClick(PointerEventData data)
    {
        if (
            EventSystem.Current is not { Selected: { } chosen } events
            || chosen == null
            || chosen.GetComponent<Draggable>() is not { HandleSelectDrop: true }
        )
            return;
        // Fills in the object as a drag would, so OnDrop treats both ways alike. The selection is
        // cleared first, so listeners of ObjectDropped no longer find the object selected.
        data.Dragged = chosen;
        events.Select(null);
        OnDrop(data);
    }

    public virtual void OnDrop(PointerEventData data)
    {
        Play(UISoundAction.ActionRelease);
        // Only the look changes here. _ongoingEligibleDrag stays set until the end of the drag or
        // selection reaches EndEligibleState.
        SetState(State.Regular);
        ObjectDropped?.Invoke(data.Dragged);
    }

    public virtual void OnPointerEnter(PointerEventData data)
    {
        // Hovering with a tap selection doesn't highlight the target, since no drag is running.
        if (!data.IsDragging || _currentState != State.Eligible)
            return;
        SetState(State.Highlighted);
        Play(UISoundAction.Locked);
    }

    public virtual void OnPointerExit(PointerEventData data)
    {
        if (data.IsDragging)
            SetState(_ongoingEligibleDrag != EligibleType.None ? State.Eligible : State.Regular);
    }

    protected override void OnEnable()
    {
        SetState(State.Regular);
        Draggable.AnyDragBegan += OnDragBegan;
        Draggable.AnyTapTapDraggableSelected += OnDraggableSelected;
        _graphicRaycaster = GetComponentInParent<Canvas>()?.GetComponent<GraphicRaycaster>();
        if (!EnableRaycastingOnlyWhenEligible || _graphicRaycaster == null)
            return;
        _defaultRaycastingEnabled = _graphicRaycaster.Enabled;
        _graphicRaycaster.Enabled = false;
    }

    protected override void OnDisable()
    {
        // Must come before the steps below: it turns the raycaster off and sets Regular, which
        // would otherwise override the restored setting and the Disabled state.
        EndEligibleState();
        if (EnableRaycastingOnlyWhenEligible && _graphicRaycaster != null)
            _graphicRaycaster.Enabled = _defaultRaycastingEnabled;
        SetState(State.Disabled);
        Draggable.AnyDragBegan -= OnDragBegan;
        Draggable.AnyTapTapDraggableSelected -= OnDraggableSelected;
    }

    private void OnDragBegan(Draggable item) => BeginEligibleState(EligibleType.Drop);

    private void OnDragEnded(Draggable item) => EndEligibleState();

    private void OnDraggableSelected(Draggable item, bool isSelected, EventData data)
    {
        if (isSelected)
        {
            BeginEligibleState(EligibleType.Tap);
            return;
        }
        // The tap that ends the selection may have been on this target.
        if (data is PointerEventData pointer && pointer.CurrentHit.Target is { } hit && hit != null && Transform.IsParentOf(hit.Transform))
        {
            pointer.Dragged = item.SceneObject;
            OnDrop(pointer);
        }
        EndEligibleState();
    }

    private void BeginEligibleState(EligibleType type)
    {
        // Ends an earlier phase first, so that AnyDragEnded isn't subscribed twice.
        EndEligibleState();
        _ongoingEligibleDrag = type;
        SetState(State.Eligible);
        // A tap selection needs no extra subscription, because its end arrives through
        // AnyTapTapDraggableSelected.
        if (type == EligibleType.Drop)
            Draggable.AnyDragEnded += OnDragEnded;
        if (EnableRaycastingOnlyWhenEligible && _graphicRaycaster != null)
            _graphicRaycaster.Enabled = true;
    }

    private void EndEligibleState()
    {
        if (_ongoingEligibleDrag == EligibleType.None)
            return;
        // Has no effect after a tap selection, as removing a handler that isn't subscribed is
        // allowed.
        Draggable.AnyDragEnded -= OnDragEnded;
        _ongoingEligibleDrag = EligibleType.None;
        SetState(State.Regular);
        if (EnableRaycastingOnlyWhenEligible && _graphicRaycaster != null)
            _graphicRaycaster.Enabled = false;
    }

    private void SetState(State state)
    {
        if (state == _currentState)
            return;
        // Hides the old look before showing the new one, so an object assigned to both states ends
        // up active.
        Activate(_currentState, false);
        Activate(state, true);
        _currentState = state;
    }

    private void Activate(State state, bool isShown)
    {
        // Disabled has no look of its own, so entering it only hides the previous one.
        SceneObject? look = state switch
        {
            State.Regular => ActiveTransformRegular,
            State.Highlighted => ActiveTransformHighlighted,
            State.Eligible => ActiveTransformEligible,
            _ => null,
        };
        if (look != null)
            look.SetActive(isShown);
    }

    private static void Play(UISoundAction sound) => UISoundManager.TryGetInstance?.PlayUIAction(sound);
}
