using Zorvik.UI;

namespace Zorvik.Inputs;

// Scrolls lists until the selected element is visible.
public partial class ZorvikStandaloneInputModule
{
    /// <summary>Unscaled seconds for which lists follow the selection. Layouts and animations may still move the element in this time.</summary>
    private const float FollowSeconds = 0.5f;

    private readonly Vector3[] _corners = new Vector3[4];
    private float _followsUntil;

    /// <summary>Lets lists follow the selection. Called when the selection has changed, and when the player presses a direction.</summary>
    private void StartFollowing() => _followsUntil = Clock.UnscaledTime + FollowSeconds;

    private void ScrollToSelection()
    {
        if (Clock.UnscaledTime >= _followsUntil || _current.Alive?.Transform is not UiRect element)
            return;
        // Lists must not move under the mouse, nor scroll back when the player scrolls them.
        if (!InputManager.UsesSelection || Mouse.Scroll != Vector2.Zero)
        {
            _followsUntil = 0f;
            return;
        }
        for (Transform? at = element.Parent; at?.GetComponentInParent<ScrollView>() is { } list; at = list.Transform.Parent)
            // Stepped views stop at whole pages, and only elements of the visible page can be selected.
            if (list.Content is { } content && element.IsChildOf(content) && list.GetComponent<UIScrollRectStepped>() is null)
                list.ScrollTowards(element, _corners);
    }
}
