namespace Zorvik.UI;

/// <summary>Shows panels of the options while it's active.</summary>
public sealed class OptionPanels : Component
{
    [Authored] internal List<OptionPanel> _panels = [];

    protected override void OnEnable()
    {
        foreach (OptionPanel panel in _panels) panel.InitializePanel();
    }

    protected override void OnDisable()
    {
        foreach (OptionPanel panel in _panels) panel.TerminatePanel();
    }
}
