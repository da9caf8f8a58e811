namespace Engine;

/// <summary>The kinds of events that a trigger handles. Content stores their names.</summary>
public enum EventTriggerKind
{
    PointerEnter = 0,
    PointerExit = 1,
    PointerDown = 2,
    PointerUp = 3,
    PointerClick = 4,
    Drag = 5,
    Drop = 6,
    Scroll = 7,
    UpdateSelected = 8,
    Select = 9,
    Deselect = 10,
    Move = 11,
    InitializePotentialDrag = 12,
    BeginDrag = 13,
    EndDrag = 14,
    Submit = 15,
    Cancel = 16,
}

/// <summary>The listeners for one kind of event.</summary>
[Storable]
public sealed class EventTriggerEntry
{
    [Authored]
    internal EventTriggerKind _kind = EventTriggerKind.PointerClick;

    [Authored]
    internal EngineEvent<EventData> _event = new();

    public EventTriggerKind Kind
    {
        get => _kind;
        set => _kind = value;
    }

    public EngineEvent<EventData> Event
    {
        get => _event;
        set => _event = value;
    }
}

/// <summary>Handles every kind of event and invokes the listeners registered for it.</summary>
public class EventTrigger
    : UiBehaviour,
        IPointerEnterHandler,
        IPointerExitHandler,
        IPointerDownHandler,
        IPointerUpHandler,
        IPointerClickHandler,
        IPotentialDragHandler,
        IBeginDragHandler,
        IDragHandler,
        IEndDragHandler,
        IDropHandler,
        IScrollHandler,
        IUpdateSelectedHandler,
        ISelectHandler,
        IDeselectHandler,
        IMoveHandler,
        ISubmitHandler,
        ICancelHandler
{
    [Authored]
    internal List<EventTriggerEntry> _entries = [];

    public List<EventTriggerEntry> Entries
    {
        get => _entries;
        set => _entries = value;
    }

    public virtual void OnPointerEnter(PointerEventData data) => Raise(EventTriggerKind.PointerEnter, data);

    public virtual void OnPointerExit(PointerEventData data) => Raise(EventTriggerKind.PointerExit, data);

    public virtual void OnPointerDown(PointerEventData data) => Raise(EventTriggerKind.PointerDown, data);

    public virtual void OnPointerUp(PointerEventData data) => Raise(EventTriggerKind.PointerUp, data);

    public virtual void OnPointerClick(PointerEventData data) => Raise(EventTriggerKind.PointerClick, data);

    public virtual void OnPotentialDrag(PointerEventData data) => Raise(EventTriggerKind.InitializePotentialDrag, data);

    public virtual void OnBeginDrag(PointerEventData data) => Raise(EventTriggerKind.BeginDrag, data);

    public virtual void OnDrag(PointerEventData data) => Raise(EventTriggerKind.Drag, data);

    public virtual void OnEndDrag(PointerEventData data) => Raise(EventTriggerKind.EndDrag, data);

    public virtual void OnDrop(PointerEventData data) => Raise(EventTriggerKind.Drop, data);

    public virtual void OnScroll(PointerEventData data) => Raise(EventTriggerKind.Scroll, data);

    public virtual void OnUpdateSelected(EventData data) => Raise(EventTriggerKind.UpdateSelected, data);

    public virtual void OnSelect(EventData data) => Raise(EventTriggerKind.Select, data);

    public virtual void OnDeselect(EventData data) => Raise(EventTriggerKind.Deselect, data);

    public virtual void OnMove(AxisEventData data) => Raise(EventTriggerKind.Move, data);

    public virtual void OnSubmit(EventData data) => Raise(EventTriggerKind.Submit, data);

    public virtual void OnCancel(EventData data) => Raise(EventTriggerKind.Cancel, data);

    private void Raise(EventTriggerKind kind, EventData data)
    {
        for (int i = 0; i < _entries.Count; i++)
            if (_entries[i].Kind == kind)
                _entries[i].Event.Invoke(data);
    }
}
