namespace Zorvik.UI;

/// <summary>Keeps keys and gamepads off a control where menus don't go round in circles.</summary>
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
