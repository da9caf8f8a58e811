using Zorvik.Inputs;

namespace Zorvik.Brenik.UI;

/// <summary>A panel of the menu for one screen.</summary>
public class MenuContextMainMenuPanel : MenuContext
{
    public MenuContextMainMenuPanel(MainMenuPanel panel) : base(panel, null, ContextFlags.Backable | ContextFlags.UseMenu) =>
        (_IsModal, IsBackable) = (false, true);

    public override void SetupHelpBar()
    {
        base.SetupHelpBar();
        if (Handler is MainMenuPanel panel) ZorvikStandaloneInputModule.SetHelpBarType(panel.HelpbarType);
    }
}

/// <summary>The first one: only its own button leads back.</summary>
public sealed class MenuContextMainMenuPanelMain : MenuContextMainMenuPanel
{
    public MenuContextMainMenuPanelMain(MainMenuPanel panel) : base(panel) => IsBackable = false;

    public override bool ShouldShowBackButton() => true;
}

/// <summary>Here every player has keys of his own.</summary>
public sealed class MenuContextMainMenuPanelCarSelection(MainMenuPanel panel) : MenuContextMainMenuPanel(panel);
