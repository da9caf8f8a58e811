namespace Zorvik.UI;

// Appended rectangles are placed end to end, from the left or the top.
public static partial class ScrollRectExtension
{
    /// <summary>Adds a rectangle to the content at a position.</summary>
    /// <param name="parentTransform">A parent within the content; null for the content itself.</param>
    public static void AddContent(this ScrollView scrollRect, UiRect? content, Vector2 contentPosition, UiRect? parentTransform = null)
    {
        if (content == null)
            return;
        SetParent(scrollRect, content, parentTransform);
        content.AnchoredPosition = contentPosition;
        scrollRect.Rebuild();
    }

    /// <param name="distanceFromStart">Distance from the left end or the top.</param>
    /// <inheritdoc cref="AddContent(ScrollView, UiRect?, Vector2, UiRect?)"/>
    public static void AddContent(
        this ScrollView scrollRect,
        UiRect? content,
        UiAxis contentAxis,
        float distanceFromStart,
        UiRect? parentTransform = null
    )
    {
        if (content == null)
            return;
        Vector2 position = content.AnchoredPosition;
        position[(int)contentAxis] = contentAxis == UiAxis.Horizontal ? distanceFromStart : -distanceFromStart;
        scrollRect.AddContent(content, position, parentTransform);
    }

    /// <summary>Appends a rectangle and enlarges the content.</summary>
    /// <inheritdoc cref="AddContent(ScrollView, UiRect?, Vector2, UiRect?)"/>
    public static void AddContent(this ScrollView scrollRect, UiRect? content, UiAxis contentAxis, UiRect? parentTransform = null)
    {
        if (contentAxis == UiAxis.Vertical)
            scrollRect.AddContentVertical(content, parentTransform);
        else
            scrollRect.AddContentHorizontal(content, parentTransform);
    }

    /// <inheritdoc cref="AddContent(ScrollView, UiRect?, UiAxis, UiRect?)"/>
    public static void AddContentHorizontal(this ScrollView scrollRect, UiRect? content, UiRect? parentTransform = null)
    {
        if (content != null)
            Append(scrollRect, content, UiAxis.Horizontal, parentTransform);
    }

    /// <inheritdoc cref="AddContent(ScrollView, UiRect?, UiAxis, UiRect?)"/>
    public static void AddContentVertical(this ScrollView scrollRect, UiRect? content, UiRect? parentTransform = null)
    {
        if (content != null)
            Append(scrollRect, content, UiAxis.Vertical, parentTransform);
    }

    private static void Append(ScrollView scrollRect, UiRect item, UiAxis axis, UiRect? parentTransform)
    {
        int i = (int)axis;
        float end = scrollRect.Content!.Size[i];
        float edge = axis == UiAxis.Horizontal ? 0f : 1f;
        SetParent(scrollRect, item, parentTransform);

        Vector2 anchorMin = item.AnchorMin;
        Vector2 anchorMax = item.AnchorMax;
        Vector2 position = item.AnchoredPosition;
        anchorMin[i] = anchorMax[i] = edge;
        position[i] = 0f;
        item.Set(anchorMin, anchorMax, position, item.SizeDelta);

        float length = item.Size[i];
        scrollRect.Content.SetSize(axis, end + length);
        if (parentTransform != null)
            parentTransform.SetSize(axis, end + length);
        position[i] = axis == UiAxis.Horizontal ? end + length * item.Pivot.X : -end - length * (1f - item.Pivot.Y);
        item.AnchoredPosition = position;
        scrollRect.Rebuild();
    }

    private static void SetParent(ScrollView scrollRect, UiRect item, UiRect? parentTransform) =>
        item.SetParent(parentTransform.Alive ?? scrollRect.Content, keepWorldPlace: false);
}
