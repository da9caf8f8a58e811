namespace Zorvik.UI;

/// <summary>Gives a rectangle a fixed aspect ratio and centres it in its parent.</summary>
public sealed class AspectRatioFitter : UiBehaviour, ILayoutArranger
{
    public enum AspectMode
    {
        /// <summary>Makes the rectangle as large as possible within the parent.</summary>
        FitInParent = 0,

        /// <summary>Fills the parent completely. The rectangle extends beyond it on two sides.</summary>
        EnvelopeParent = 1,
    }

    private static readonly Vector2 _middle = new(0.5f, 0.5f);

    [Authored]
    internal AspectMode _aspectMode;

    /// <summary>Width divided by height.</summary>
    [Authored]
    internal float _aspectRatio = 1f;

    public AspectMode Mode
    {
        get => _aspectMode;
        set => Change(ref _aspectMode, value);
    }

    public float AspectRatio
    {
        get => _aspectRatio;
        set => Change(ref _aspectRatio, MathF.Max(value, 0.01f));
    }

    bool ILayoutArranger.ArrangesChildren => false;

    /// <summary>Arranges both axes in the vertical pass, when the parent's height is known.</summary>
    void ILayoutArranger.Arrange(UiAxis axis)
    {
        if (axis != UiAxis.Vertical || UiRect.Parent is not UiRect { Size: { X: > 0f, Y: > 0f } room })
            return;
        bool isRoomNarrower = room.X / room.Y < _aspectRatio;
        bool mustFit = _aspectMode == AspectMode.FitInParent;
        bool isFullWidth = isRoomNarrower == mustFit;
        UiRect.Pivot = _middle;
        UiRect.Set(
            _middle,
            _middle,
            Vector2.Zero,
            isFullWidth ? new Vector2(room.X, room.X / _aspectRatio) : new Vector2(room.Y * _aspectRatio, room.Y)
        );
    }

    protected override void OnEnable() => UiLayout.MarkDirty(UiRect);

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsActiveAndEnabled)
            UiLayout.MarkDirty(UiRect);
    }
}
