namespace Zorvik.UI;

/// <summary>The game parameters, such as language and units. Opened from the pause menu.</summary>
public sealed class UIGameParametersMenu : ISubMenu
{
    [Authored]
    internal List<OptionPanel> _panels = [];

    public override void Show(BaseUIHandler? parentMenu)
    {
        base.Show(parentMenu);
        foreach (OptionPanel panel in _panels)
        {
            panel.ParentMenu = this;
            panel.InitializePanel();
        }
    }

    /// <summary>Closes the legal texts if they are open, otherwise the menu.</summary>
    public void GoBack()
    {
        if (_panels.Find(static panel => panel is HelpPanel { LegalPanelEnabled: true }) is HelpPanel reading)
            reading.OnQuitButtonPressed();
        else
            Hide();
    }

    public override void Hide()
    {
        foreach (OptionPanel panel in _panels)
            panel.TerminatePanel();
        base.Hide();
    }
}
