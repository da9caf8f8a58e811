namespace Engine;

/// <summary>Clips the descendants of its object to its rectangle, for display and for pointers.</summary>
public sealed class RectMask : UiBehaviour
{
    protected override void OnEnable() => Canvas.MarkChanged(Transform);

    protected override void OnDisable() => Canvas.MarkChanged(Transform);

    protected internal override void OnRectChanged() => Canvas.MarkContentChanged(Transform);
}
