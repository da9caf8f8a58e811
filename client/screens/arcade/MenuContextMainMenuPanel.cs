using Zorvik.Inputs;

namespace Zorvik.Brenik.UI;

/// <summary>The context of a local multiplayer panel.</summary>
public class MenuContextMainMenuPanel : MenuContext
{
    public MenuContextMainMenuPanel(MainMenuPanel panel)
        : base(panel, null, ContextFlags.Backable | ContextFlags.UseMenu) => (_IsModal, IsBackable) = (false, true);

    public override void SetupHelpBar()
    {
        base.SetupHelpBar();
        if (Handler is MainMenuPanel panel)
            GameInputModule.SetHelpBarType(panel.HelpbarType);
    }

    /// <summary>Closes the panel together with its context.</summary>
    protected override void _OnCancel(EventData? data) => Handler?.OnCancel(data);
}

/// <summary>The context of the first panel, which has no previous panel to go back to. Its back button closes the menu instead.</summary>
public sealed class MenuContextMainMenuPanelMain : MenuContextMainMenuPanel
{
    public MenuContextMainMenuPanelMain(MainMenuPanel panel)
        : base(panel) => IsBackable = false;

    public override bool ShouldShowBackButton() => true;
}

/// <summary>The context of the panel in which players choose their cars. The panel's key bindings are selected by the name of this type.</summary>
public sealed class MenuContextMainMenuPanelCarSelection(MainMenuPanel panel) : MenuContextMainMenuPanel(panel);
