using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>What scroll views are asked for besides moving: where something in their content lies, whether it is in sight.</summary>
public static partial class ScrollRectExtension
{
    /// <summary>Sideways, also for a view that goes both ways.</summary>
    public static UiAxis GetPrincipalScrollAxis(this ScrollView scrollRect) => scrollRect.Horizontal ? UiAxis.Horizontal : UiAxis.Vertical;

    /// <param name="entirelyVisible">With all of its corners, else with any part of it.</param>
    /// <param name="corners">Four points to work with, for callers that ask in every frame.</param>
    public static bool IsItemVisible(this ScrollView scrollRect, UiRect? itemTransform, bool entirelyVisible, Vector3[]? corners = null)
    {
        if (!CheckItem(scrollRect, itemTransform)) return false;
        return entirelyVisible ? scrollRect.Viewport.Contains(itemTransform!, corners) : scrollRect.Viewport.Overlaps(itemTransform!, corners);
    }

    /// <summary>Brings an item into sight at once, by the shortest way.</summary>
    public static void MoveContentToShowItem(this ScrollView scrollRect, UiRect? itemTransform, UiAxis contentAxis)
    {
        if (!CheckItem(scrollRect, itemTransform)) return;
        Vector2 position = scrollRect.Content!.AnchoredPosition;
        position[(int)contentAxis] -= scrollRect.GetItemDeltaFromViewport(itemTransform, contentAxis);
        scrollRect.Content.AnchoredPosition = position;
    }

    /// <summary>What keys or a gamepad select comes into sight. A pointer only reaches what is there already.</summary>
    /// <param name="translator">Glides there.</param>
    public static void ShowSelected(this ScrollView scrollRect, UiRect? itemTransform, ScrollRectTranslator? translator, Vector3[]? corners = null)
    {
        if (!InputManager.UsesSelection || !CheckItem(scrollRect, itemTransform) || scrollRect.IsItemVisible(itemTransform, entirelyVisible: true, corners)) return;
        UiAxis axis = scrollRect.GetPrincipalScrollAxis();
        if (translator == null) scrollRect.MoveContentToShowItem(itemTransform, axis);
        else translator.TranslateBy(-scrollRect.GetItemDeltaFromViewport(itemTransform, axis));
    }

    /// <summary>How far an item sticks out: less than 0 below or on the left, which counts first.</summary>
    public static float GetItemDeltaFromViewport(this ScrollView? scrollRect, UiRect? itemTransform, UiAxis contentAxis)
    {
        if (scrollRect == null || itemTransform == null) return 0f;
        UiRect viewport = scrollRect.Viewport;
        return viewport.GetDelta(viewport.BoundsOf(itemTransform), contentAxis);
    }

    // Sideways.

    public static void FocusOnItemCenter(this ScrollView scroll, UiRect item) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForCenteredItem(item, UiAxis.Horizontal);

    public static void FocusOnItemLeft(this ScrollView scroll, UiRect item, float margin) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForLeftItem(item, margin);

    public static void FocusOnItemRight(this ScrollView scroll, UiRect item, float margin) =>
        scroll.HorizontalNormalizedPosition = scroll.ComputeNormalizedPositionForRightItem(item, margin);

    private static bool CheckItem(ScrollView scrollRect, UiRect? item)
    {
        if (item != null) return true;
        Logger.LogError(scrollRect.GetType().FullName, "Could not find item transform !");
        return false;
    }
}
