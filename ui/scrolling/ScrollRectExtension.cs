namespace Zorvik.UI;

/// <summary>Additional functions of scroll views, for example to add items and to scroll to them.</summary>
public static partial class ScrollRectExtension
{
    /// <summary>Speed of <see cref="ScrollTowards"/> per unit of remaining distance, in 1/s.</summary>
    private const float FollowRate = 25f;

    /// <summary>Space between an item and the edge of the list, for the frame around the item and the start of the next one.</summary>
    private const float FollowMargin = 40f;

    /// <summary>Returns the axis on which the view scrolls, or the horizontal axis if it scrolls in both directions.</summary>
    public static UiAxis GetPrincipalScrollAxis(this ScrollView scrollRect) => scrollRect.Horizontal ? UiAxis.Horizontal : UiAxis.Vertical;

    /// <summary>Returns whether an item is visible in the viewport.</summary>
    /// <param name="entirelyVisible">Whether all corners must be visible, not just any part.</param>
    /// <param name="corners">A buffer for four points. Code that runs in every frame should pass one, to avoid allocations.</param>
    public static bool IsItemVisible(this ScrollView scrollRect, UiRect? itemTransform, bool entirelyVisible, Vector3[]? corners = null)
    {
        if (!CheckItem(scrollRect, itemTransform))
            return false;
        return entirelyVisible
            ? scrollRect.Viewport.Contains(itemTransform!, corners)
            : scrollRect.Viewport.Overlaps(itemTransform!, corners);
    }

    /// <summary>Scrolls smoothly until an item is visible, or as much of it as fits. Must be called each frame.</summary>
    /// <param name="corners">A buffer for four points.</param>
    public static void ScrollTowards(this ScrollView scrollRect, UiRect item, Vector3[] corners)
    {
        Rect window = scrollRect.Viewport.Rect;
        Rect place = scrollRect.Viewport.BoundsOf(item, corners);
        Vector2 way = Vector2.Zero;
        if (scrollRect.Horizontal)
            way.X = GetStep(window.XMin, window.XMax, place.XMin, place.XMax);
        if (scrollRect.Vertical)
            way.Y = GetStep(window.YMin, window.YMax, place.YMin, place.YMax);
        if (way != Vector2.Zero)
            scrollRect.ScrollBy(way);
    }

    // Horizontal scrolling.

    public static void FocusOnItemCenter(this ScrollView scroll, UiRect item) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForCenteredItem(item, UiAxis.Horizontal);

    public static void FocusOnItemLeft(this ScrollView scroll, UiRect item, float margin) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForLeftItem(item, margin);

    public static void FocusOnItemRight(this ScrollView scroll, UiRect item, float margin) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForRightItem(item, margin);

    /// <summary>Returns how far to move an item towards the window in this frame.</summary>
    private static float GetStep(float windowMin, float windowMax, float itemMin, float itemMax)
    {
        float margin = Math.Clamp((windowMax - windowMin - itemMax + itemMin) * 0.5f, 0f, FollowMargin);
        float low = windowMin - itemMin + margin;
        float high = windowMax - itemMax - margin;
        // The shortest way between these two, which is none if the item is inside the window or fills it.
        float way = Math.Clamp(0f, MathF.Min(low, high), MathF.Max(low, high));
        return MathF.Abs(way) < 1f ? way : way * (1f - MathF.Exp(-FollowRate * Clock.UnscaledFrameTime));
    }

    private static bool CheckItem(ScrollView scrollRect, UiRect? item)
    {
        if (item != null)
            return true;
        Logger.LogError(scrollRect.GetType().FullName, "Could not find item transform !");
        return false;
    }
}
