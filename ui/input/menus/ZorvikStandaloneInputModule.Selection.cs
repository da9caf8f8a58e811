namespace Zorvik.Inputs;

// Selects another element when the selected one disappears.
public partial class ZorvikStandaloneInputModule
{
    private readonly List<Selectable> _selectableHistory = [];
    private SceneObject? _current;
    private Selectable? _currentSelectable;
    private Listeners<Action<SceneObject?>> _selectChangeEvent;

    public event Action<SceneObject?> SelectChangeEvent
    {
        add => _selectChangeEvent.Add(value);
        remove => _selectChangeEvent.Remove(value);
    }

    private void UpdateSelection()
    {
        ReturnSelectionToWindow();
        // The previously selected element. If no element is selected any more, the search below looks for a similar one.
        Selectable? before = _currentSelectable;
        if (_current == null || !ReferenceEquals(_current, EventSystem.Selected))
        {
            _current = EventSystem.Selected;
            _selectChangeEvent.Alive?.Invoke(_current);
            _currentSelectable = _current.Alive?.GetComponent<Selectable>();
            StartVisibility();
            if (_currentSelectable is { } selectable)
            {
                // Store each element once, so that the list stays short in long menus.
                _selectableHistory.Remove(selectable);
                _selectableHistory.Add(selectable);
                StartFollowing();
            }
        }
        if (_currentSelectable == null || !_currentSelectable.Interactable || !_current!.ActiveInHierarchy)
            FindNewSelectable(_currentSelectable.Alive ?? before);
    }

    /// <summary>
    /// Moves the selection back to the open window if an element behind it is selected. Does nothing while the player touches or clicks.
    /// </summary>
    private void ReturnSelectionToWindow()
    {
        if (
            Touches.Count > 0
            || EventSystem.Selected is not { } selected
            || selected == null
            || selected.GetComponent<Selectable>() is null
            || MenuContextContainer.Instance.MenuContextManager.GetLastModalContext()?.Handler is not { } window
            || selected.Transform.IsChildOf(window.Transform)
        )
            return;
        if (UINavigationUtils.CanBeSelected(_currentSelectable) && _current!.Transform.IsChildOf(window.Transform))
            EventSystem.Select(_current, GetBaseEvent());
        else
            window.RefreshSelection();
    }

    private void FindNewSelectable(Selectable? gone)
    {
        if (gone != null && FindNearestSimilar(gone) is { } next)
        {
            EventSystem.Select(next.SceneObject, GetBaseEvent());
            return;
        }
        for (int i = _selectableHistory.Count - 1; i >= 0; i--)
        {
            Selectable previous = _selectableHistory[i];
            if (!UINavigationUtils.CanBeSelected(previous))
                continue;
            _selectableHistory.RemoveRange(i, _selectableHistory.Count - i);
            EventSystem.Select(previous.SceneObject, GetBaseEvent());
            return;
        }
        _selectableHistory.Clear();
        MenuContextContainer.Instance.MenuContextManager.GetLastContext()?.Handler?.RefreshSelection();
    }

    /// <summary>Returns the nearest element of the same kind, such as another card or row.</summary>
    private static Selectable? FindNearestSimilar(Selectable gone)
    {
        Selectable? next = null;
        float nearest = float.MaxValue;
        foreach (Selectable other in Selectable.All)
        {
            float distance = (other.Transform.Position - gone.Transform.Position).SquareLength;
            if (
                distance >= nearest
                || ReferenceEquals(other, gone)
                || !UINavigationUtils.CanBeSelected(other)
                || !AreSimilar(gone.Transform, other.Transform)
            )
                continue;
            next = other;
            nearest = distance;
        }
        return next;
    }

    private static bool AreSimilar(Transform one, Transform other)
    {
        // Adjacent buttons without a name may be unrelated.
        if (ReferenceEquals(one.Parent, other.Parent) && one.Name.Length == 0)
            return false;
        while (one.Parent is { } above && other.Parent is { } otherAbove && KindOf(one).SequenceEqual(KindOf(other)))
        {
            if (ReferenceEquals(above, otherAbove))
                return true;
            one = above;
            other = otherAbove;
        }
        return false;

        static ReadOnlySpan<char> KindOf(Transform part) => part.Name.AsSpan().TrimEnd("(Clone)");
    }

    private void ClearSelectionState()
    {
        _current = null;
        _currentSelectable = null;
        _holdEventData = null;
        _selectableHistory.Clear();
        _selectChangeEvent = default;
        _failedMoveEvent = default;
    }
}
