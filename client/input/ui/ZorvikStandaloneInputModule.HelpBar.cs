using Zorvik.UI;
using static HelpBarSettings;

namespace Zorvik.Inputs;

// The help bar, which explains the buttons. Each screen chooses the type of help bar when it gets the focus.
public sealed partial class ZorvikStandaloneInputModule
{
    private BundledMenuContainer<UIHelpBar>? _helpbarMenuUIContainer;

    /// <summary>The type that was set last. A help bar that is loaded later shows it.</summary>
    public HelpBarType LastHelpbarType { get; set; }

    public UIHelpBar? HelpBar => _helpbarMenuUIContainer?.ContainedMenu;

    /// <summary>Sets the type of the help bar. Returns whether the help bar is loaded.</summary>
    public static bool SetHelpBarType(HelpBarType type)
    {
        if (Module() is not { } module)
            return false;
        module.LastHelpbarType = type;
        module.HelpBar?.SetHelpBarType(type);
        return module.HelpBar is not null;
    }

    /// <summary>Loads the help bar, which only players with an input device need.</summary>
    private void OnGameModeStarted(IGameMode mode)
    {
        if (_helpbarMenuUIContainer is not null || !InputManager.HasMainDevice())
            return;
        _helpbarMenuUIContainer = new BundledMenuContainer<UIHelpBar>(Transform.Parent, BundlePaths.HelpBar, bar =>
            bar.SetHelpBarType(LastHelpbarType)
        );
        _helpbarMenuUIContainer.LoadMenu();
    }

    private void DestroyHelpBar()
    {
        _helpbarMenuUIContainer?.Delete();
        _helpbarMenuUIContainer = null;
    }
}
