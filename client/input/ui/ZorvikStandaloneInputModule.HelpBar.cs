using Zorvik.UI;
using static HelpBarSettings;

namespace Zorvik.Inputs;

// The help bar explains the buttons. Each screen asks for the type that suits it when it gets the focus.
public sealed partial class ZorvikStandaloneInputModule
{
    private BundledMenuContainer<UIHelpBar>? _helpbarMenuUIContainer;

    /// <summary>The last type that anybody asked for. A bar that comes later shows it.</summary>
    public HelpBarType LastHelpbarType { get; set; }

    public UIHelpBar? HelpBar => _helpbarMenuUIContainer?.ContainedMenu;

    /// <summary>Answers whether there is a bar that shows it.</summary>
    public static bool SetHelpBarType(HelpBarType type)
    {
        if (Module() is not { } module) return false;
        module.LastHelpbarType = type;
        module.HelpBar?.SetHelpBarType(type);
        return module.HelpBar is not null;
    }

    /// <summary>Shows the help bar from the first mode on, when there is something to explain.</summary>
    private void OnGameModeStarted(IGameMode mode)
    {
        if (_helpbarMenuUIContainer is not null || !InputManager.HasMainDevice()) return;
        _helpbarMenuUIContainer = new BundledMenuContainer<UIHelpBar>(
            Transform.Parent, BundlePaths.HelpBar, bar => bar.SetHelpBarType(LastHelpbarType));
        _helpbarMenuUIContainer.LoadMenu();
    }

    private void DestroyHelpBar()
    {
        _helpbarMenuUIContainer?.Delete();
        _helpbarMenuUIContainer = null;
    }
}
