using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Additional functions of scroll views, for example to add items and to scroll to them.</summary>
public static partial class ScrollRectExtension
{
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

    /// <summary>Scrolls immediately by the shortest distance that makes an item visible.</summary>
    public static void MoveContentToShowItem(this ScrollView scrollRect, UiRect? itemTransform, UiAxis contentAxis)
    {
        if (!CheckItem(scrollRect, itemTransform))
            return;
        Vector2 position = scrollRect.Content!.AnchoredPosition;
        position[(int)contentAxis] -= scrollRect.GetItemDeltaFromViewport(itemTransform, contentAxis);
        scrollRect.Content.AnchoredPosition = position;
    }

    /// <summary>Scrolls to an item that the player has selected with keys or a gamepad.</summary>
    /// <param name="translator">Animates the movement. If null, the view jumps to the item.</param>
    public static void ShowSelected(
        this ScrollView scrollRect,
        UiRect? itemTransform,
        ScrollRectTranslator? translator,
        Vector3[]? corners = null
    )
    {
        if (
            !InputManager.UsesSelection
            || !CheckItem(scrollRect, itemTransform)
            || scrollRect.IsItemVisible(itemTransform, entirelyVisible: true, corners)
        )
            return;
        UiAxis axis = scrollRect.GetPrincipalScrollAxis();
        if (translator == null)
            scrollRect.MoveContentToShowItem(itemTransform, axis);
        else
            translator.TranslateBy(-scrollRect.GetItemDeltaFromViewport(itemTransform, axis));
    }

    /// <summary>Returns how far an item extends beyond the viewport. Negative at the left or bottom edge.</summary>
    public static float GetItemDeltaFromViewport(this ScrollView? scrollRect, UiRect? itemTransform, UiAxis contentAxis)
    {
        if (scrollRect == null || itemTransform == null)
            return 0f;
        UiRect viewport = scrollRect.Viewport;
        return viewport.GetDelta(viewport.BoundsOf(itemTransform), contentAxis);
    }

    // Horizontal scrolling.

    public static void FocusOnItemCenter(this ScrollView scroll, UiRect item) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForCenteredItem(item, UiAxis.Horizontal);

    public static void FocusOnItemLeft(this ScrollView scroll, UiRect item, float margin) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForLeftItem(item, margin);

    public static void FocusOnItemRight(this ScrollView scroll, UiRect item, float margin) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForRightItem(item, margin);

    private static bool CheckItem(ScrollView scrollRect, UiRect? item)
    {
        if (item != null)
            return true;
        Logger.LogError(scrollRect.GetType().FullName, "Could not find item transform !");
        return false;
    }
}
