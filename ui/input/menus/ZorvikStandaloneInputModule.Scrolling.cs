using Zorvik.UI;

namespace Zorvik.Inputs;

// Scrolls lists until the selected element is visible.
public partial class ZorvikStandaloneInputModule
{
    /// <summary>
    /// Unscaled seconds for which lists follow the selection after it has changed or moved within its list. Afterwards, code may scroll the lists
    /// elsewhere.
    /// </summary>
    private const float FollowSeconds = 0.5f;

    private readonly Vector3[] _corners = new Vector3[4];
    private float _followSeconds;

    /// <summary>Whether lists follow the selection. False after the player has scrolled or used the mouse, until they use the selection again.</summary>
    private bool _isFollowing;

    /// <summary>Whether lists scroll back to an invisible selection because of a key. Moving the mouse doesn't interrupt that.</summary>
    private bool _isScrollingBack;

    /// <summary>Position of the selected element in its list.</summary>
    private Vector3 _placeInList;

    /// <summary>Lets lists follow the selection. Called when the selection has changed, and when the player presses a direction.</summary>
    private void StartFollowing()
    {
        _isFollowing = true;
        _isScrollingBack = false;
        _followSeconds = FollowSeconds;
    }

    /// <summary>Scrolls back if the player has scrolled the selected element out of sight. Returns whether that was necessary.</summary>
    private bool TryScrollBack()
    {
        if (
            _isFollowing
            || _current.Alive?.Transform is not UiRect element
            || FindList(element) is not { } list
            || list.IsItemVisible(element, entirelyVisible: false, _corners)
        )
            return false;
        StartFollowing();
        _isScrollingBack = true;
        return true;
    }

    private void ScrollToSelection()
    {
        // Lists must not move under the mouse, nor scroll back when the player scrolls them.
        bool isPointing = !InputManager.UsesSelection && !_isScrollingBack;
        if (isPointing || Mouse.Scroll != Vector2.Zero || Mouse.WasPressed(Mouse.Left))
        {
            _isFollowing = false;
            _isScrollingBack = false;
        }
        if (!_isFollowing || _current.Alive?.Transform is not UiRect element || FindList(element) is not { } list)
            return;
        // Other items can appear or grow at any time, for example when a response arrives.
        Vector3 place = list.Content!.InverseTransformPoint(element.Position);
        if ((place - _placeInList).SquareLength > 1f)
            _followSeconds = FollowSeconds;
        _placeInList = place;
        if (_followSeconds <= 0f)
        {
            _isScrollingBack = false;
            return;
        }
        _followSeconds -= Clock.UnscaledFrameTime;
        for (ScrollView? each = list; each is not null; each = FindList(each.Transform))
            each.ScrollTowards(element, _corners);
    }

    /// <summary>Returns the innermost list that scrolls this element. Ignores views that stop at whole pages: they don't follow the selection.</summary>
    private static ScrollView? FindList(Transform element)
    {
        for (Transform? at = element.Parent; at?.GetComponentInParent<ScrollView>() is { } list; at = list.Transform.Parent)
        {
            bool hasPages = list is ScrollRectSnap || list.GetComponent<UIScrollRectStepped>() is not null;
            if (!hasPages && list.Content is { } content && element.IsChildOf(content))
                return list;
        }
        return null;
    }
}
