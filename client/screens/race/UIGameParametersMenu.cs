namespace Zorvik.UI;

/// <summary>How the game speaks and counts. Opened from the pause menu.</summary>
public sealed class UIGameParametersMenu : ISubMenu
{
    [Authored(Optional = true)] internal List<OptionPanel> _panels = [];

    public override void Show(BaseUIHandler? parentMenu)
    {
        base.Show(parentMenu);
        foreach (OptionPanel panel in _panels)
        {
            panel.ParentMenu = this;
            panel.InitializePanel();
        }
    }

    /// <summary>Out of the texts that one reads here first.</summary>
    public void GoBack()
    {
        if (_panels.Find(static panel => panel is HelpPanel { LegalPanelEnabled: true }) is HelpPanel reading) reading.OnQuitButtonPressed();
        else Hide();
    }

    public override void Hide()
    {
        foreach (OptionPanel panel in _panels) panel.TerminatePanel();
        base.Hide();
    }
}
