namespace Zorvik.UI;

/// <summary>Tells of drags that begin in one direction, and leaves all others to whoever is above.</summary>
public class DragIntention : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    [Authored] internal Vector2 _dragDirection = Vector2.Right;

    /// <summary>Degrees.</summary>
    [Authored] internal float _dragDirectionTolerance = 15f;

    private bool _isOwnDirection;

    public event Action<PointerEventData>? DragOccured;

    public Vector2 DragDirection { get => _dragDirection; set => _dragDirection = value.Normalized; }
    public float DragDirectionTolerance { get => _dragDirectionTolerance; set => _dragDirectionTolerance = Math.Clamp(value, 0f, 180f); }

    public virtual void OnBeginDrag(PointerEventData data)
    {
        _isOwnDirection = DragDirectionMath.IsAlong(data, _dragDirection, _dragDirectionTolerance);
        if (_isOwnDirection) DragOccured?.Invoke(data);
        else this.Pass(data, UiEvents.BeginDrag);
    }

    // Who takes the beginning of a drag gets the rest of it too.

    public void OnDrag(PointerEventData data)
    {
        if (!_isOwnDirection) this.Pass(data, UiEvents.Drag);
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (!_isOwnDirection) this.Pass(data, UiEvents.EndDrag);
    }
}
