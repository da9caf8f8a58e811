namespace Engine;

/// <summary>Base interface of all event handlers, including the game's own.</summary>
public interface IEventHandler;

public interface IPointerEnterHandler : IEventHandler
{
    void OnPointerEnter(PointerEventData data);
}

public interface IPointerExitHandler : IEventHandler
{
    void OnPointerExit(PointerEventData data);
}

public interface IPointerDownHandler : IEventHandler
{
    void OnPointerDown(PointerEventData data);
}

public interface IPointerUpHandler : IEventHandler
{
    void OnPointerUp(PointerEventData data);
}

public interface IPointerClickHandler : IEventHandler
{
    void OnPointerClick(PointerEventData data);
}

/// <summary>Handles a press that may become a drag.</summary>
public interface IPotentialDragHandler : IEventHandler
{
    void OnPotentialDrag(PointerEventData data);
}

public interface IBeginDragHandler : IEventHandler
{
    void OnBeginDrag(PointerEventData data);
}

public interface IDragHandler : IEventHandler
{
    void OnDrag(PointerEventData data);
}

public interface IEndDragHandler : IEventHandler
{
    void OnEndDrag(PointerEventData data);
}

public interface IDropHandler : IEventHandler
{
    void OnDrop(PointerEventData data);
}

public interface IScrollHandler : IEventHandler
{
    void OnScroll(PointerEventData data);
}

/// <summary>Called on the selected object each frame, before all other events.</summary>
public interface IUpdateSelectedHandler : IEventHandler
{
    void OnUpdateSelected(EventData data);
}

public interface ISelectHandler : IEventHandler
{
    void OnSelect(EventData data);
}

public interface IDeselectHandler : IEventHandler
{
    void OnDeselect(EventData data);
}

public interface IMoveHandler : IEventHandler
{
    void OnMove(AxisEventData data);
}

public interface ISubmitHandler : IEventHandler
{
    void OnSubmit(EventData data);
}

public interface ICancelHandler : IEventHandler
{
    void OnCancel(EventData data);
}
