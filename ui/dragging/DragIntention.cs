namespace Zorvik.UI;

/// <summary>Raises an event for drags in one direction. Ancestors receive all other drags.</summary>
public class DragIntention : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    [Authored]
    internal Vector2 _dragDirection = Vector2.Right;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _dragDirectionTolerance = 15f;

    private bool _isOwnDirection;

    public event Action<PointerEventData>? DragOccured;

    public Vector2 DragDirection
    {
        get => _dragDirection;
        set => _dragDirection = value.Normalized;
    }

    public float DragDirectionTolerance
    {
        get => _dragDirectionTolerance;
        set => _dragDirectionTolerance = Math.Clamp(value, 0f, 180f);
    }

    public virtual void OnBeginDrag(PointerEventData data)
    {
        _isOwnDirection = DragHelpers.IsAlong(data, _dragDirection, _dragDirectionTolerance);
        if (_isOwnDirection)
            DragOccured?.Invoke(data);
        else
            this.Pass(data, UiEvents.BeginDrag);
    }

    // The handler that received the start of a drag also gets the rest.

    public void OnDrag(PointerEventData data)
    {
        if (!_isOwnDirection)
            this.Pass(data, UiEvents.Drag);
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (!_isOwnDirection)
            this.Pass(data, UiEvents.EndDrag);
    }
}
