namespace Zorvik.UI;

/// <summary>A page that shows subjects of the options as long as it is open.</summary>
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
