/// <summary>Copies the width or height of another rectangle.</summary>
public sealed class RectTransformSizeFitter : Component
{
    [Authored]
    internal UiRect? _targetRect;

    [Authored]
    internal bool _fitHeight;

    [Authored]
    internal bool _fitWidth;

    private UiRect? _thisTransform;

    /// <summary>
    /// Does nothing until OnWake has run, or if this object's transform isn't a UiRect. An axis
    /// whose flag is off keeps its size.
    /// </summary>
    public void FitToRect()
    {
        if (_targetRect == null || _thisTransform == null)
            return;
        if (_fitWidth)
            _thisTransform.SetSize(UiAxis.Horizontal, _targetRect.SizeDelta.X);
        if (_fitHeight)
            _thisTransform.SetSize(UiAxis.Vertical, _targetRect.SizeDelta.Y);
    }

    protected override void OnWake() => _thisTransform = Transform as UiRect;

    /// <summary>
    /// Repeated on each frame, so later changes of the target are followed without an event.
    /// </summary>
    protected override void OnFrame() => FitToRect();
}
