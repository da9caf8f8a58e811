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

    public override void Hide()
    {
        foreach (OptionPanel panel in _panels) panel.TerminatePanel();
        base.Hide();
    }
}
