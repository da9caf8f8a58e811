namespace Zorvik.Inputs;

// Something is always selected: when it goes away, what was selected before it is selected again.
public sealed partial class ZorvikStandaloneInputModule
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

    private void FollowSelection()
    {
        if (_current == null || !ReferenceEquals(_current, EventSystem.Selected))
        {
            _current = EventSystem.Selected;
            _selectChangeEvent.Alive?.Invoke(_current);
            _currentSelectable = _current != null ? _current!.GetComponent<Selectable>() : null;
            if (_currentSelectable is { } selectable)
            {
                // Once is enough, or a long walk through a menu would fill the list.
                _selectableHistory.Remove(selectable);
                _selectableHistory.Add(selectable);
            }
        }
        if (_currentSelectable == null || !_currentSelectable!.Interactable || !_current!.ActiveInHierarchy) FindNewSelectable();
    }

    private void FindNewSelectable()
    {
        for (int i = _selectableHistory.Count - 1; i >= 0; i--)
        {
            Selectable known = _selectableHistory[i];
            if (!UINavigationUtils.CanBeSelected(known)) continue;
            _selectableHistory.RemoveRange(i, _selectableHistory.Count - i);
            EventSystem.Select(known.SceneObject, GetBaseEvent());
            return;
        }
        _selectableHistory.Clear();
        MenuContextContainer.Instance.MenuContextManager.GetLastContext()?.Handler?.RefreshSelection();
    }

    private void ForgetSelection()
    {
        (_current, _currentSelectable, _holdEventData) = (null, null, null);
        _selectableHistory.Clear();
        (_selectChangeEvent, _failedMoveEvent) = (default, default);
    }
}
