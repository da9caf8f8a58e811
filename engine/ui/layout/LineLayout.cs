namespace Engine;

/// <summary>Arranges its children in a row or a column.</summary>
public abstract class LineLayout : LayoutGroup
{
    [Authored]
    internal float _spacing;

    [Authored]
    internal bool _controlsWidth = true;

    [Authored]
    internal bool _controlsHeight = true;

    [Authored]
    internal bool _expandsWidth;

    [Authored]
    internal bool _expandsHeight;

    public float Spacing
    {
        get => _spacing;
        set => Set(ref _spacing, value);
    }

    /// <summary>Whether the layout sets the widths of the children. Otherwise they keep their own.</summary>
    public bool ControlsWidth
    {
        get => _controlsWidth;
        set => Set(ref _controlsWidth, value);
    }

    public bool ControlsHeight
    {
        get => _controlsHeight;
        set => Set(ref _controlsHeight, value);
    }

    /// <summary>Whether surplus width goes to all children, not only to flexible ones.</summary>
    public bool ExpandsWidth
    {
        get => _expandsWidth;
        set => Set(ref _expandsWidth, value);
    }

    public bool ExpandsHeight
    {
        get => _expandsHeight;
        set => Set(ref _expandsHeight, value);
    }

    protected abstract UiAxis Direction { get; }

    protected override (float Min, float Preferred, float Flexible) MeasureChildren(UiAxis axis)
    {
        float min = 0f;
        float preferred = 0f;
        float flexible = 0f;
        bool isAlong = axis == Direction;
        for (int i = 0; i < Children.Count; i++)
        {
            (float childMin, float childPreferred, float childFlexible) = GetSizes(Children[i], axis);
            if (isAlong)
            {
                float gap = i > 0 ? _spacing : 0f;
                min += childMin + gap;
                preferred += childPreferred + gap;
                flexible += childFlexible;
            }
            else
            {
                min = MathF.Max(min, childMin);
                preferred = MathF.Max(preferred, childPreferred);
                flexible = MathF.Max(flexible, childFlexible);
            }
        }
        int padding = PaddingOf(axis);
        return (min + padding, MathF.Max(min, preferred) + padding, flexible);
    }

    public override void Arrange(UiAxis axis)
    {
        if (axis == Direction)
            ArrangeAlong(axis);
        else
            ArrangeAcross(axis);
    }

    private void ArrangeAcross(UiAxis axis)
    {
        float room = UiRect.Size[(int)axis] - PaddingOf(axis);
        bool controls = Controls(axis);
        for (int i = 0; i < Children.Count; i++)
        {
            UiRect child = Children[i];
            (float min, float preferred, float flexible) = GetSizes(child, axis);
            float size = Maths.Clamp(room, min, flexible > 0f ? MathF.Max(room, min) : preferred);
            PlaceChild(child, axis, StartOf(axis, controls ? size : child.Size[(int)axis]), controls ? size : -1f);
        }
    }

    /// <summary>Arranges the children one after the other. Flexible children share the surplus space.</summary>
    private void ArrangeAlong(UiAxis axis)
    {
        bool controls = Controls(axis);
        float size = UiRect.Size[(int)axis];
        float preferredTotal = GetPreferredSize(axis);
        float minTotal = GetMinSize(axis);
        float flexibleTotal = GetFlexibleSize(axis);
        float surplus = size - preferredTotal;
        float perFlexible = surplus > 0f && flexibleTotal > 0f ? surplus / flexibleTotal : 0f;
        float way = preferredTotal > minTotal ? Maths.Clamp01((size - minTotal) / (preferredTotal - minTotal)) : 0f;
        float start = StartOf(axis, (surplus > 0f && flexibleTotal <= 0f ? preferredTotal : size) - PaddingOf(axis));
        for (int i = 0; i < Children.Count; i++)
        {
            UiRect child = Children[i];
            (float min, float preferred, float flexible) = GetSizes(child, axis);
            float share = Maths.LerpUnclamped(min, preferred, way) + flexible * perFlexible;
            if (controls)
                PlaceChild(child, axis, start, share);
            else
                PlaceChild(child, axis, start + (share - child.Size[(int)axis]) * AlignmentOn(axis), -1f);
            start += share + _spacing;
        }
    }

    private bool Controls(UiAxis axis) => axis == UiAxis.Horizontal ? _controlsWidth : _controlsHeight;

    private (float Min, float Preferred, float Flexible) GetSizes(UiRect child, UiAxis axis)
    {
        bool expands = axis == UiAxis.Horizontal ? _expandsWidth : _expandsHeight;
        if (!Controls(axis))
            return (child.Size[(int)axis], child.Size[(int)axis], expands ? 1f : 0f);
        float min = UiLayout.MinSize(child, axis);
        float flexible = UiLayout.FlexibleSize(child, axis);
        return (min, MathF.Max(min, UiLayout.PreferredSize(child, axis)), expands ? MathF.Max(flexible, 1f) : flexible);
    }
}

/// <summary>Arranges its children from left to right.</summary>
public sealed class HorizontalLayout : LineLayout
{
    protected override UiAxis Direction => UiAxis.Horizontal;
}

/// <summary>Arranges its children from top to bottom.</summary>
public sealed class VerticalLayout : LineLayout
{
    protected override UiAxis Direction => UiAxis.Vertical;
}
