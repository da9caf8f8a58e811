namespace Zorvik.UI;

/// <summary>Excludes a control from navigation with keys and gamepads.</summary>
public sealed class SelectableNavigationOptions : Component
{
    [Authored] internal bool _noNavigationInNonCyclicMode = true;
    [Authored(Optional = true)] internal Selectable? _selectable;

    public bool NoNavigationInNonCyclicMode => _noNavigationInNonCyclicMode;

    protected override void OnFirstFrame()
    {
        if (_selectable != null && _noNavigationInNonCyclicMode && !DeviceHelper.IsCyclicMenuNavigation())
            UINavigationUtils.SetNavigationModeToSelectable(_selectable, NavigationMode.None);
    }
}
