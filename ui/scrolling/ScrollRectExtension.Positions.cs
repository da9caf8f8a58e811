namespace Zorvik.UI;

// Converts between points of the content and scroll positions.
public static partial class ScrollRectExtension
{
    public static float ComputeNormalizedPositionForCenteredItem(this ScrollView scroll, UiRect item, UiAxis axis) =>
        scroll.ComputeNormalizedPosition(item, axis, 0.5f, 0.5f, 0f);

    public static float ComputeNormalizedPositionForLeftItem(this ScrollView scroll, UiRect item, float margin) =>
        scroll.ComputeNormalizedPosition(item, UiAxis.Horizontal, 0f, 0f, -margin);

    public static float ComputeNormalizedPositionForRightItem(this ScrollView scroll, UiRect item, float margin) =>
        scroll.ComputeNormalizedPosition(item, UiAxis.Horizontal, 1f, 1f, margin);

    public static float ComputeNormalizedPositionForTopItem(this ScrollView scroll, UiRect item, float margin) =>
        scroll.ComputeNormalizedPosition(item, UiAxis.Vertical, 1f, 1f, margin);

    public static float ComputeNormalizedPositionForBottomItem(this ScrollView scroll, UiRect item, float margin) =>
        scroll.ComputeNormalizedPosition(item, UiAxis.Vertical, 0f, 0f, -margin);

    /// <summary>Converts a point of an item to the content's coordinates.</summary>
    /// <param name="itemPivot">A point of the item: 0 is its left or bottom edge, 1 its right or top edge.</param>
    public static Vector3 GetItemPositionRelativeToContent(this ScrollView scroll, UiRect item, UiAxis axis, float itemPivot)
    {
        int i = (int)axis;
        Vector3 point = Vector3.Zero;
        point[i] = (itemPivot - item.Pivot[i]) * item.Size[i];
        return scroll.Content!.InverseTransformPoint(item.TransformPoint(point));
    }

    /// <inheritdoc cref="ComputeNormalizedPosition(ScrollView, Vector2, UiAxis, float, float)"/>
    /// <inheritdoc cref="GetItemPositionRelativeToContent" path="/param"/>
    public static float ComputeNormalizedPosition(
        this ScrollView scroll,
        UiRect item,
        UiAxis axis,
        float viewportRatio,
        float itemPivot,
        float offset
    ) =>
        scroll.ComputeNormalizedPosition(
            (Vector2)scroll.GetItemPositionRelativeToContent(item, axis, itemPivot),
            axis,
            viewportRatio,
            offset
        );

    /// <summary>Returns where to scroll so that a point of the content reaches a point of the viewport. The result is from 0 to 1.</summary>
    /// <param name="viewportRatio">A point of the viewport: 0 is its left or bottom edge, 1 its right or top edge.</param>
    /// <param name="offset">Additional distance to scroll, in units of the content.</param>
    public static float ComputeNormalizedPosition(
        this ScrollView scroll,
        Vector2 localPosition,
        UiAxis axis,
        float viewportRatio,
        float offset
    )
    {
        int i = (int)axis;
        UiRect content = scroll.Content!;
        float view = scroll.Viewport.Size[i];
        float way = content.Size[i] - view;
        // If the content is exactly as large as the viewport, the position has no effect.
        if (way == 0f)
            return 0f;
        return Maths.Clamp01((localPosition[i] + content.Size[i] * content.Pivot[i] - view * viewportRatio + offset) / way);
    }

    /// <summary>Returns which point of the content appears at a point of the viewport, for a scroll position from 0 to 1.</summary>
    /// <param name="offset">Additional distance, in units of the content.</param>
    /// <inheritdoc cref="ComputeNormalizedPosition(ScrollView, Vector2, UiAxis, float, float)"/>
    public static float ComputePositionFromNormalized(
        this ScrollView scroll,
        Vector2 normalizedPosition,
        UiAxis axis,
        float viewportRatio,
        float offset
    )
    {
        int i = (int)axis;
        UiRect content = scroll.Content!;
        float view = scroll.Viewport.Size[i];
        float length = content.Size[i];
        float point = view * viewportRatio + (length - view) * normalizedPosition[i] - length * content.Pivot[i] + offset;
        return Maths.Clamp(point, content.Rect.Min[i], content.Rect.Max[i]);
    }
}
