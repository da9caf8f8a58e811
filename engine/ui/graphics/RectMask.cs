namespace Engine;

/// <summary>Cuts off whatever below it reaches out of its rectangle, for the eye and for pointers.</summary>
public sealed class RectMask : UiBehaviour
{
    protected override void OnEnable() => Canvas.MarkChanged(Transform);
    protected override void OnDisable() => Canvas.MarkChanged(Transform);
    protected internal override void OnRectChanged() => Canvas.MarkContentChanged(Transform);
}
