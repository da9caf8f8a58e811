namespace Engine;

/// <summary>Alignment within a rectangle, row by row from the top left.</summary>
public enum UiAnchor
{
    TopLeft = 0,
    TopCenter = 1,
    TopRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    BottomLeft = 6,
    BottomCenter = 7,
    BottomRight = 8,
}

/// <summary>Space between a layout's edges and its children, in whole units. Negative values let the children stick out.</summary>
[Storable]
public struct Padding(int left, int right, int top, int bottom) : IEquatable<Padding>
{
    [Authored]
    public int Left = left;

    [Authored]
    public int Right = right;

    [Authored]
    public int Top = top;

    [Authored]
    public int Bottom = bottom;

    public Padding(int all)
        : this(all, all, all, all) { }

    public readonly int Horizontal => Left + Right;
    public readonly int Vertical => Top + Bottom;

    public readonly bool Equals(Padding other) => Left == other.Left && Right == other.Right && Top == other.Top && Bottom == other.Bottom;

    public override readonly bool Equals(object? obj) => obj is Padding other && Equals(other);

    public override readonly int GetHashCode() => HashCode.Combine(Left, Right, Top, Bottom);
}

/// <summary>Arranges its children and requests the space for them from its own parent.</summary>
public abstract class LayoutGroup : UiBehaviour, ILayoutMeasured, ILayoutArranger
{
    [Authored]
    internal Padding _padding;

    [Authored]
    internal UiAnchor _childAlignment;

    private Vector2 _min = Vector2.Zero;
    private Vector2 _preferred = Vector2.Zero;
    private Vector2 _flexible = Vector2.Zero;

    public Padding Padding
    {
        get => _padding;
        set => Set(ref _padding, value);
    }

    public UiAnchor ChildAlignment
    {
        get => _childAlignment;
        set
        {
            if (_childAlignment == value)
                return;
            _childAlignment = value;
            MarkDirty();
        }
    }

    public int LayoutPriority => 0;
    bool ILayoutArranger.ArrangesChildren => true;

    /// <summary>The children that are arranged, in order.</summary>
    protected List<UiRect> Children { get; } = [];

    public float GetMinSize(UiAxis axis) => _min[(int)axis];

    public float GetPreferredSize(UiAxis axis) => _preferred[(int)axis];

    public float GetFlexibleSize(UiAxis axis) => _flexible[(int)axis];

    public virtual void Measure(UiAxis axis)
    {
        if (axis == UiAxis.Horizontal)
            CollectChildren();
        (_min[(int)axis], _preferred[(int)axis], _flexible[(int)axis]) = MeasureChildren(axis);
    }

    public abstract void Arrange(UiAxis axis);

    /// <summary>Returns the sizes that the children need on one axis, including padding.</summary>
    protected abstract (float Min, float Preferred, float Flexible) MeasureChildren(UiAxis axis);

    protected void MarkDirty()
    {
        if (IsActiveAndEnabled)
            UiLayout.MarkDirty(UiRect);
    }

    protected int PaddingOf(UiAxis axis) => axis == UiAxis.Horizontal ? _padding.Horizontal : _padding.Vertical;

    /// <summary>Returns the alignment on an axis: 0 for left or top, 1 for right or bottom.</summary>
    protected float AlignmentOn(UiAxis axis) =>
        axis == UiAxis.Horizontal ? (int)_childAlignment % 3 * 0.5f : (int)_childAlignment / 3 * 0.5f;

    /// <summary>Returns the offset of content from the left or the top.</summary>
    protected float StartOf(UiAxis axis, float contentSize)
    {
        float room = UiRect.Size[(int)axis] - PaddingOf(axis) - contentSize;
        return (axis == UiAxis.Horizontal ? _padding.Left : _padding.Top) + room * AlignmentOn(axis);
    }

    /// <summary>Places a child at an offset from the left or the top. A negative size keeps the child's current size.</summary>
    protected static void PlaceChild(UiRect child, UiAxis axis, float start, float size)
    {
        int i = (int)axis;
        float edge = axis == UiAxis.Horizontal ? 0f : 1f;
        Vector2 low = child.AnchorMin;
        Vector2 high = child.AnchorMax;
        Vector2 delta = child.SizeDelta;
        Vector2 position = child.AnchoredPosition;
        if (size < 0f)
            size = child.Size[i];
        low[i] = high[i] = edge;
        delta[i] = size;
        position[i] = axis == UiAxis.Horizontal ? start + size * child.Pivot.X : -start - size * (1f - child.Pivot.Y);
        child.Set(low, high, position, delta);
    }

    protected override void OnEnable() => UiLayout.MarkDirty(UiRect);

    protected override void OnDisable() => UiLayout.MarkDirty(UiRect);

    protected internal override void OnRectChanged()
    {
        if (!UiLayout.IsArranging)
            MarkDirty();
    }

    protected void Set<T>(ref T field, T value)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkDirty();
    }

    private void CollectChildren()
    {
        Children.Clear();
        for (int i = 0; i < UiRect.ChildCount; i++)
            if (UiRect.GetChild(i) is UiRect child && child.SceneObject.ActiveSelf && !IsIgnored(child))
                Children.Add(child);
    }

    private static bool IsIgnored(UiRect child)
    {
        List<Component> components = child.SceneObject.Components;
        for (int i = 1; i < components.Count; i++)
            if (components[i] is ILayoutIgnorer { IgnoresLayout: true } && components[i].Enabled)
                return true;
        return false;
    }
}
