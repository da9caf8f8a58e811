namespace Zorvik.UI;

/// <summary>
/// Excludes a control from navigation with keys and gamepads. Has no effect in cyclic mode, in which the navigation wraps around from the last item
/// to the first.
/// </summary>
public sealed class SelectableNavigationOptions : Component
{
    [Authored]
    internal bool _noNavigationInNonCyclicMode = true;

    [Authored]
    internal Selectable? _selectable;

    public bool NoNavigationInNonCyclicMode => _noNavigationInNonCyclicMode;

    protected override void OnFirstFrame()
    {
        if (_selectable != null && _noNavigationInNonCyclicMode && !DeviceHelper.IsCyclicMenuNavigation())
            UINavigationUtils.SetNavigationModeToSelectable(_selectable, NavigationMode.None);
    }
}
