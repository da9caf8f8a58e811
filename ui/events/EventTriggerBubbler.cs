namespace Zorvik.UI.EventSystems;

/// <summary>An event trigger that also passes its events on to the ancestors, unless another component of the object handles them.</summary>
public sealed class EventTriggerBubbler : EventTrigger
{
    public override void OnPointerEnter(PointerEventData data)
    {
        base.OnPointerEnter(data);
        Pass(EventTriggerKind.PointerEnter, data, UiEvents.PointerEnter);
    }

    public override void OnPointerExit(PointerEventData data)
    {
        base.OnPointerExit(data);
        Pass(EventTriggerKind.PointerExit, data, UiEvents.PointerExit);
    }

    public override void OnPointerDown(PointerEventData data)
    {
        base.OnPointerDown(data);
        Pass(EventTriggerKind.PointerDown, data, UiEvents.PointerDown);
    }

    public override void OnPointerUp(PointerEventData data)
    {
        base.OnPointerUp(data);
        Pass(EventTriggerKind.PointerUp, data, UiEvents.PointerUp);
    }

    public override void OnPointerClick(PointerEventData data)
    {
        base.OnPointerClick(data);
        Pass(EventTriggerKind.PointerClick, data, UiEvents.PointerClick);
    }

    public override void OnDrag(PointerEventData data)
    {
        base.OnDrag(data);
        Pass(EventTriggerKind.Drag, data, UiEvents.Drag);
    }

    public override void OnDrop(PointerEventData data)
    {
        base.OnDrop(data);
        Pass(EventTriggerKind.Drop, data, UiEvents.Drop);
    }

    public override void OnScroll(PointerEventData data)
    {
        base.OnScroll(data);
        Pass(EventTriggerKind.Scroll, data, UiEvents.Scroll);
    }

    public override void OnUpdateSelected(EventData data)
    {
        base.OnUpdateSelected(data);
        Pass(EventTriggerKind.UpdateSelected, data, UiEvents.UpdateSelected);
    }

    public override void OnSelect(EventData data)
    {
        base.OnSelect(data);
        Pass(EventTriggerKind.Select, data, UiEvents.Select);
    }

    public override void OnDeselect(EventData data)
    {
        base.OnDeselect(data);
        Pass(EventTriggerKind.Deselect, data, UiEvents.Deselect);
    }

    public override void OnMove(AxisEventData data)
    {
        base.OnMove(data);
        Pass(EventTriggerKind.Move, data, UiEvents.Move);
    }

    public override void OnPotentialDrag(PointerEventData data)
    {
        base.OnPotentialDrag(data);
        Pass(EventTriggerKind.InitializePotentialDrag, data, UiEvents.PotentialDrag);
    }

    public override void OnBeginDrag(PointerEventData data)
    {
        base.OnBeginDrag(data);
        data.EligibleForClick = false;
        Pass(EventTriggerKind.BeginDrag, data, UiEvents.BeginDrag);
    }

    public override void OnEndDrag(PointerEventData data)
    {
        base.OnEndDrag(data);
        Pass(EventTriggerKind.EndDrag, data, UiEvents.EndDrag);
    }

    public override void OnSubmit(EventData data)
    {
        base.OnSubmit(data);
        Pass(EventTriggerKind.Submit, data, UiEvents.Submit);
    }

    public override void OnCancel(EventData data)
    {
        base.OnCancel(data);
        Pass(EventTriggerKind.Cancel, data, UiEvents.Cancel);
    }

    public bool IsEventTypeUsed(EventTriggerKind eventType)
    {
        for (int i = 0; i < Entries.Count; i++)
            if (Entries[i].Kind == eventType)
                return true;
        return false;
    }

    protected override void OnWake()
    {
        base.OnWake();
        this.AddEventListener(EventTriggerKind.Cancel, null);
    }

    private void Pass<T>(EventTriggerKind kind, EventData data, EventFunction<T> function)
        where T : class, IEventHandler
    {
        if (IsEventTypeUsed(kind) && !HasOtherHandler<T>())
            UiEvents.ExecuteUpwards(Transform.Parent?.SceneObject, data, function);
    }

    private bool HasOtherHandler<T>()
        where T : class, IEventHandler
    {
        // Reuse the list, because scrolling passes on an event in every frame.
        List<T> takers = OtherHandlers<T>.Buffer;
        SceneObject.GetComponents(takers);
        bool isTaken = takers.Exists(static taker => taker is Component and not EventTrigger and { IsActiveAndEnabled: true });
        takers.Clear();
        return isTaken;
    }

    private static class OtherHandlers<T>
    {
        public static readonly List<T> Buffer = [];
    }
}
