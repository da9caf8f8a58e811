namespace Zorvik.UI;

/// <summary>Moves with the pointer that drags it.</summary>
public class DraggableUI : UiBehaviour, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    private UiRect? _draggedObject;
    private Vector3 _offset;

    public virtual void OnBeginDrag(PointerEventData data)
    {
        _draggedObject = data.Entered != null ? data.Entered.Transform as UiRect : null;
        if (_draggedObject is { } plane && UiPoint.TryToWorld(plane, data.Position, data.PressCamera, out Vector3 point))
            _offset = point - plane.Position;
    }

    public virtual void OnDrag(PointerEventData data)
    {
        if (_draggedObject == null || !UiPoint.TryToWorld(_draggedObject, data.Position, data.PressCamera, out Vector3 point))
            return;
        UiRect.Position = point - _offset;
        UiRect.Rotation = _draggedObject.Rotation;
    }

    public virtual void OnEndDrag(PointerEventData data) => _draggedObject = null;
}
