using Zorvik.UI;
using Zorvik.UI.EventSystems;

namespace Zorvik.Inputs;

// Sends moves, submits and cancels. The Send methods return whether the event was used.
public partial class ZorvikStandaloneInputModule
{
    private const float MoveDeadZone = 0.6f;

    private HoldEventData? _holdEventData;
    private Vector2 _lastMoveVector;

    /// <summary>The direction that was held before the menu opened. It was meant for the car or for another menu.</summary>
    private Vector2 _moveHeldBefore;

    /// <summary>Direction of the last swipe. The vector's length is the number of moves that are left.</summary>
    private Vector2 _accumulatedSwipeInertia;

    /// <summary>Unscaled time of the last move.</summary>
    private float _prevActionTime;

    /// <summary>Unscaled time of the last move that changed the selection.</summary>
    private float _lastStep = float.MinValue;
    private int _consecutiveMoveCount;
    private Listeners<Action<MoveDirection>> _failedMoveEvent;

    /// <summary>Raised when a move doesn't change the selection. Not raised for controls without navigation.</summary>
    public event Action<MoveDirection> OnFailedMove
    {
        add => _failedMoveEvent.Add(value);
        remove => _failedMoveEvent.Remove(value);
    }

    private bool SendMove(StandaloneActionSet actions)
    {
        bool hasInertia = _accumulatedSwipeInertia != Vector2.Zero;
        Vector2 movement =
            hasInertia ? _accumulatedSwipeInertia.Normalized
            : GameProxy.Current.RunsBehindMenu ? FindTap(actions)
            : actions.move.Vector;
        if (!ShouldMove(actions, movement, hasInertia))
            return false;
        AxisEventData data = GetAxisEvent(movement.X, movement.Y, MoveDeadZone);
        SceneObject? before = EventSystem.Selected;
        MoveDirection direction = data.Direction;
        // In long lists, the neighbours of an invisible row have no cells, and the selection would leave the list.
        bool hasScrolledBack = before.Alive?.GetComponentInParent<GridLayoutGroupDynamic>() is not null && TryScrollBack();
        if (!hasScrolledBack)
        {
            UiEvents.Execute(before, data, UiEvents.Move);
            StartFollowing();
        }
        bool isUsed = hasScrolledBack || data.Used;

        if (Vector2.Dot(movement, _lastMoveVector) <= 0f)
            _consecutiveMoveCount = 0;
        _consecutiveMoveCount++;
        _prevActionTime = Clock.UnscaledTime;
        _lastMoveVector = movement;
        if (hasInertia)
        {
            bool isLast = _accumulatedSwipeInertia.Length < 1.5f;
            _accumulatedSwipeInertia = isLast ? Vector2.Zero : _accumulatedSwipeInertia - movement;
        }
        bool hasStayed =
            before != null
            && ReferenceEquals(before, EventSystem.Selected)
            && before.GetComponent<Selectable>() is not { Navigation.Mode: NavigationMode.None };
        if (hasStayed && !hasScrolledBack)
            _failedMoveEvent.Alive?.Invoke(direction);
        if (!ReferenceEquals(before, EventSystem.Selected))
            _lastStep = Clock.UnscaledTime;
        return isUsed;
    }

    /// <summary>Returns whether to move the selection now. A held direction repeats after a delay, and then quickly.</summary>
    private bool ShouldMove(StandaloneActionSet actions, Vector2 movement, bool hasInertia)
    {
        // A worn stick never rests exactly at zero.
        if (DirectionOf(movement.X, movement.Y, MoveDeadZone) == MoveDirection.None)
        {
            _consecutiveMoveCount = 0;
            // Reset each axis by itself, because the player may still hold the other axis for driving.
            if (MathF.Abs(actions.move.X) < MoveDeadZone)
                _moveHeldBefore.X = 0f;
            if (MathF.Abs(actions.move.Y) < MoveDeadZone)
                _moveHeldBefore.Y = 0f;
            return false;
        }
        if (!hasInertia && actions.move.WasPressed)
            return true;
        if (!hasInertia && Vector2.Dot(movement, _moveHeldBefore) > 0f)
            return false;
        bool isSecond = !hasInertia && _consecutiveMoveCount == 1 && Vector2.Dot(movement, _lastMoveVector) > 0f;
        return Clock.UnscaledTime > _prevActionTime + (isSecond ? _repeatDelay : 1f / _inputActionsPerSecond);
    }

    /// <summary>
    /// Returns the direction in which to move the selection while the race continues behind the menu. Sticks and keys only count when tapped, because
    /// they also drive the car.
    /// </summary>
    private static Vector2 FindTap(StandaloneActionSet actions)
    {
        Vector2 pad = InputManager.MainDevice.DPad.Vector;
        if (pad != Vector2.Zero && !ControlBindings.IsDirectionalPadBound)
            return pad;
        return new Vector2(Find(actions.right) - Find(actions.left), Find(actions.up) - Find(actions.down));

        static float Find(PlayerAction way) => way.WasClick ? 1f : 0f;
    }

    /// <summary>Moves two or three steps, depending on the swipe's length.</summary>
    private void OnSwipe(Vector2 start, Vector2 movement, float duration)
    {
        if (_accumulatedSwipeInertia != Vector2.Zero || !MenuContextContainer.Instance.MenuContextManager.CanUseSwipeNavigation())
            return;
        var share = new Vector2(movement.X / Screen.Width, movement.Y / Screen.Height);
        if (share.Length < _swipeInertiaLowThreshold)
            return;
        _accumulatedSwipeInertia = share.Normalized * (share.Length < _swipeInertiaHighThreshold ? 2f : 3f);
    }

    /// <summary>Submits when the button is released on the object on which it was pressed.</summary>
    private bool SendSubmit(StandaloneActionSet actions)
    {
        PlayerAction submit = actions.submit;
        if (submit.WasPressed && (!IsPressIntended() || TryScrollBack()))
            InputManager.ConsumePress(submit);
        if (!(submit.IsPressed || submit.WasReleased) || InputManager.IsPressConsumed(submit))
            return false;
        HoldEventData hold = GetHoldEvent();
        EventData data = GetBaseEvent();
        if (submit.WasPressed)
        {
            hold.holdBegin = EventSystem.Selected;
            hold.holdEnd = null;
            UiEvents.Execute(hold.holdBegin, hold, ExecuteZorvikEvents.beginSubmitHoldHandler);
        }
        else
        {
            hold.holdEnd = EventSystem.Selected;
            if (!ReferenceEquals(hold.holdBegin, hold.holdEnd))
            {
                UiEvents.Execute(hold.holdBegin, hold, ExecuteZorvikEvents.endSubmitHoldHandler);
                submit.ClearInputState();
                actions.submitHold.ClearInputState();
                actions.submitLongHold.ClearInputState();
            }
            else if (submit.WasReleased)
                EndSubmit(actions, hold, data);
            else if (actions.submitLongHold.JustCompleteHold)
                UiEvents.Execute(hold.holdEnd, hold, ExecuteZorvikEvents.submitLongHoldReadyHandler);
            else if (actions.submitHold.JustCompleteHold)
                UiEvents.Execute(hold.holdEnd, hold, ExecuteZorvikEvents.submitHoldReadyHandler);
        }
        return data.Used || hold.Used;
    }

    private void DiscardPresses()
    {
        if (ActionSet is { submit: { LastState: true } submit } && !InputManager.IsPressConsumed(submit) && _holdEventData is { } hold)
            UiEvents.Execute(hold.holdBegin, hold, ExecuteZorvikEvents.endSubmitHoldHandler);
        InputManager.ConsumePresses();
    }

    private static void EndSubmit(StandaloneActionSet actions, HoldEventData hold, EventData data)
    {
        SceneObject? target = hold.holdEnd;
        UiEvents.Execute(target, hold, ExecuteZorvikEvents.endSubmitHoldHandler);
        if (actions.submitLongHold.WasHold && UiEvents.Execute(target, hold, ExecuteZorvikEvents.submitLongHoldHandler))
            return;
        if (actions.submitHold.WasHold && UiEvents.Execute(target, hold, ExecuteZorvikEvents.submitHoldHandler))
            return;
        UiEvents.Execute(target, data, UiEvents.Submit);
    }

    private bool SendCancel(StandaloneActionSet actions)
    {
        if (actions.cancel.WasPressed && _isCoveredByFade)
            InputManager.ConsumePress(actions.cancel);
        if (!actions.cancel.WasClick || InputManager.IsPressConsumed(actions.cancel))
            return false;
        EventData data = GetBaseEvent();
        UiEvents.ExecuteUpwards(EventSystem.Selected, data, UiEvents.Cancel);
        if (data.Used)
            InputManager.ConsumePress(actions.cancel);
        return data.Used;
    }

    private HoldEventData GetHoldEvent()
    {
        _holdEventData ??= new HoldEventData(EventSystem);
        _holdEventData.Reset();
        _holdEventData.holdDuration = _holdDuration;
        _holdEventData.longHoldDuration = _longHoldDuration;
        return _holdEventData;
    }
}
