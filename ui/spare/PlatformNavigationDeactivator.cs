/*
 * Takes a Selectable out of navigation if the current platform is in the list, and can also make
 * it non-interactable. OnWake must have found the Selectable before OnEnable uses it; without one,
 * nothing happens. The change is applied on each enabling and isn't undone on disabling.
 */
using Zorvik.Common;
using Zorvik.Defines;

namespace Zorvik.Inputs;

/// <summary>Excludes a control from navigation with keys and gamepads on some platforms.</summary>
public sealed class PlatformNavigationDeactivator : Component
{
    [Authored]
    internal List<Platform> _deactivateOnPlatforms =
    [
        Platform.PS3,
        Platform.PS4,
        Platform.Switch,
        Platform.XBox360,
        Platform.XBoxOne,
        Platform.PC,
    ];

    [Authored]
    internal bool _alsoMakeNonInterractable;

    private Selectable? _selectable;

    protected override void OnWake() => _selectable = GetComponent<Selectable>();

    protected override void OnEnable()
    {
        if (_selectable == null || !_deactivateOnPlatforms.Contains(PlatformManager.FindCurrentPlatform()))
            return;
        _selectable.Navigation = new Navigation { Mode = NavigationMode.None };
        if (_alsoMakeNonInterractable)
            _selectable.Interactable = false;
    }
}
