namespace Zorvik.UI;

// Shows an item immediately, without an animation.
public static partial class ScrollRectExtension
{
    /// <summary>Scrolls immediately by the shortest distance that makes an item visible.</summary>
    public static void MoveContentToShowItem(this ScrollView scrollRect, UiRect? itemTransform, UiAxis contentAxis)
    {
        if (!CheckItem(scrollRect, itemTransform))
            return;
        Vector2 position = scrollRect.Content!.AnchoredPosition;
        position[(int)contentAxis] -= scrollRect.GetItemDeltaFromViewport(itemTransform, contentAxis);
        scrollRect.Content.AnchoredPosition = position;
    }

    /// <summary>Returns how far an item extends beyond the viewport. Negative at the left or bottom edge.</summary>
    public static float GetItemDeltaFromViewport(this ScrollView? scrollRect, UiRect? itemTransform, UiAxis contentAxis)
    {
        if (scrollRect == null || itemTransform == null)
            return 0f;
        UiRect viewport = scrollRect.Viewport;
        return viewport.GetDelta(viewport.BoundsOf(itemTransform), contentAxis);
    }
}
