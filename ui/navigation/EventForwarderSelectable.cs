using Zorvik.UI.EventSystems;

/// <summary>A selectable object that forwards presses and stick movements as events.</summary>
public sealed class EventForwarderSelectable
    : Selectable,
        ISubmitHandler,
        ISubmitHoldReadyHandler,
        IBeginSubmitHoldHandler,
        IEndSubmitHoldHandler,
        IPrimaryMoveHandler,
        ISecondaryMoveHandler,
        IPrimaryMoveStopHandler,
        ISecondaryMoveStopHandler
{
    private Listeners<Action<AxisEventData>> _move;
    private Listeners<Action<AxisEventData>> _primaryMove;
    private Listeners<Action<AxisEventData>> _secondaryMove;
    private Listeners<Action<EventData>> _submit;
    private Listeners<Action<HoldEventData>> _submitHoldReady;
    private Listeners<Action<HoldEventData>> _beginSubmitHold;
    private Listeners<Action<HoldEventData>> _endSubmitHold;
    private Listeners<Action> _primaryMoveStop;
    private Listeners<Action> _secondaryMoveStop;

    public event Action<AxisEventData> OnMoveEvent
    {
        add => _move.Add(value);
        remove => _move.Remove(value);
    }

    public event Action<EventData> OnSubmitEvent
    {
        add => _submit.Add(value);
        remove => _submit.Remove(value);
    }

    public event Action<HoldEventData> OnSubmitHoldReadyEvent
    {
        add => _submitHoldReady.Add(value);
        remove => _submitHoldReady.Remove(value);
    }

    public event Action<HoldEventData> OnBeginSubmitHoldEvent
    {
        add => _beginSubmitHold.Add(value);
        remove => _beginSubmitHold.Remove(value);
    }

    public event Action<HoldEventData> OnEndSubmitHoldEvent
    {
        add => _endSubmitHold.Add(value);
        remove => _endSubmitHold.Remove(value);
    }

    public event Action<AxisEventData> OnPrimaryMoveEvent
    {
        add => _primaryMove.Add(value);
        remove => _primaryMove.Remove(value);
    }

    public event Action<AxisEventData> OnSecondaryMoveEvent
    {
        add => _secondaryMove.Add(value);
        remove => _secondaryMove.Remove(value);
    }

    public event Action OnPrimaryMoveStopEvent
    {
        add => _primaryMoveStop.Add(value);
        remove => _primaryMoveStop.Remove(value);
    }

    public event Action OnSecondaryMoveStopEvent
    {
        add => _secondaryMoveStop.Add(value);
        remove => _secondaryMoveStop.Remove(value);
    }

    public override void OnMove(AxisEventData data)
    {
        _move.Alive?.Invoke(data);
        base.OnMove(data);
    }

    public void OnSubmit(EventData data) => _submit.Alive?.Invoke(data);

    public void OnSubmitHoldReady(HoldEventData data) => _submitHoldReady.Alive?.Invoke(data);

    public void OnBeginSubmitHold(HoldEventData data) => _beginSubmitHold.Alive?.Invoke(data);

    public void OnEndSubmitHold(HoldEventData data) => _endSubmitHold.Alive?.Invoke(data);

    public void OnPrimaryMove(AxisEventData data) => _primaryMove.Alive?.Invoke(data);

    public void OnSecondaryMove(AxisEventData data) => _secondaryMove.Alive?.Invoke(data);

    public void OnPrimaryMoveStop() => _primaryMoveStop.Alive?.Invoke();

    public void OnSecondaryMoveStop() => _secondaryMoveStop.Alive?.Invoke();

    protected override void OnDestroy()
    {
        _move = default;
        _submit = default;
        _submitHoldReady = default;
        _beginSubmitHold = default;
        _endSubmitHold = default;
        _primaryMove = default;
        _secondaryMove = default;
        _primaryMoveStop = default;
        _secondaryMoveStop = default;
        base.OnDestroy();
    }
}
