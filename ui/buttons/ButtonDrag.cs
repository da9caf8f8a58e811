namespace Zorvik.UI;

/// <summary>A list item that raises an event when it is swiped to the right. The game's content has no such items.</summary>
public sealed class ButtonDrag : BaseGridLayoutItem, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    [Authored]
    internal EngineEvent onDrag = new();

    /// <summary>Minimum horizontal movement between two pointer events, in pixels.</summary>
    [Authored]
    internal float _minDragDx = 10f;

    /// <summary>Seconds after a swipe in which further ones are ignored.</summary>
    [Authored]
    internal float _noInteractDuration = 1f;

    [Authored]
    internal bool _canSendEvent = true;

    [Authored]
    internal ScrollView? _scrollRectParent;

    private DateTime _lastDragEventDate = DateTime.MinValue;

    public ScrollView? ScrollRectParent
    {
        get => _scrollRectParent;
        set => _scrollRectParent = value;
    }

    private bool CanInteract => (DateTime.UtcNow - _lastDragEventDate).TotalSeconds >= _noInteractDuration;

    public void OnPotentialDrag(PointerEventData data)
    {
        if (_scrollRectParent != null && CanInteract)
            _scrollRectParent.OnPotentialDrag(data);
    }

    public void OnBeginDrag(PointerEventData data)
    {
        if (_scrollRectParent != null && CanInteract)
            _scrollRectParent.OnBeginDrag(data);
    }

    public void OnDrag(PointerEventData data)
    {
        if (_scrollRectParent == null || !CanInteract)
            return;
        _scrollRectParent.OnDrag(data);
        if (!_canSendEvent || data.Delta.X <= _minDragDx || data.Delta.X <= MathF.Abs(data.Delta.Y))
            return;
        _canSendEvent = false;
        onDrag.Invoke();
        if (_scrollRectParent == null)
            return;
        _lastDragEventDate = DateTime.UtcNow;
        _scrollRectParent.OnEndDrag(data);
    }

    public void OnEndDrag(PointerEventData data)
    {
        if (_scrollRectParent != null)
            _scrollRectParent.OnEndDrag(data);
    }

    public override void OnPointerExit(PointerEventData data)
    {
        base.OnPointerExit(data);
        _canSendEvent = true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _scrollRectParent = null;
    }
}
