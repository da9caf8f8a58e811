using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Switches the navigation with keys and gamepads off and on for all controls in this object.</summary>
public sealed class UINavigationGroup : Component
{
    private readonly List<Selectable> _found = [];
    private Dictionary<Selectable, NavigationMode>? _currentSelectablesDictionary;
    private int _currentHierarchyCount;
    private bool _navigationDisabled;

    public void DisableNavigation()
    {
        foreach (Selectable selectable in GetOriginalModes().Keys)
            UINavigationUtils.SetNavigationModeToSelectable(selectable, NavigationMode.None);
        _navigationDisabled = true;
    }

    public void EnableNavigation()
    {
        foreach ((Selectable selectable, NavigationMode mode) in GetOriginalModes())
            if (selectable != null)
                UINavigationUtils.SetNavigationModeToSelectable(selectable, mode);
        _navigationDisabled = false;
    }

    protected override void OnWake()
    {
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        _currentHierarchyCount = Count(Transform);
        GetOriginalModes();
    }

    protected override void OnFrame()
    {
        int count = Count(Transform);
        if (count == _currentHierarchyCount)
            return;
        _currentHierarchyCount = count;
        if (_currentSelectablesDictionary is not null && InputManager.HasMainDevice())
            Refresh();
    }

    protected override void OnDestroy()
    {
        InputManager.OnMainDeviceChanged -= OnMainDeviceChanged;
        _currentSelectablesDictionary = null;
    }

    private static int Count(Transform at)
    {
        int count = 1;
        for (int i = 0; i < at.ChildCount; i++)
            count += Count(at.GetChild(i));
        return count;
    }

    private Dictionary<Selectable, NavigationMode> GetOriginalModes()
    {
        if (_currentSelectablesDictionary is not null)
            return _currentSelectablesDictionary;
        _currentSelectablesDictionary = [];
        if (InputManager.HasMainDevice())
            StoreModes();
        return _currentSelectablesDictionary;
    }

    private void StoreModes()
    {
        foreach (Selectable selectable in GetComponentsInChildren<Selectable>())
            _currentSelectablesDictionary![selectable] = selectable.Navigation.Mode;
    }

    /// <summary>Updates the stored navigation modes: adds new controls, and removes controls that are inactive or destroyed.</summary>
    private void Refresh()
    {
        _found.Clear();
        _found.AddRange(GetComponentsInChildren<Selectable>());
        foreach (Selectable selectable in _found)
        {
            if (!_currentSelectablesDictionary!.TryAdd(selectable, selectable.Navigation.Mode) || !_navigationDisabled)
                continue;
            UINavigationUtils.SetNavigationModeToSelectable(selectable, NavigationMode.None);
        }
        foreach (Selectable selectable in _currentSelectablesDictionary!.Keys.ToArray())
            if (!_found.Contains(selectable))
                _currentSelectablesDictionary.Remove(selectable);
    }

    private void OnMainDeviceChanged(InputDevice old, InputDevice now)
    {
        bool hadDevice = !ReferenceEquals(old, InputDevice.Null);
        bool hasDevice = !ReferenceEquals(now, InputDevice.Null);
        if (hadDevice == hasDevice)
            return;
        if (hadDevice)
            EnableNavigation();
        _currentSelectablesDictionary?.Clear();
        if (hasDevice && _currentSelectablesDictionary is not null)
            StoreModes();
    }
}
