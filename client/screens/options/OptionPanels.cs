namespace Zorvik.UI;

/// <summary>Opens and closes option panels together with the page that contains them.</summary>
public sealed class OptionPanels : Component
{
    [Authored]
    internal List<OptionPanel> _panels = [];

    protected override void OnEnable()
    {
        foreach (OptionPanel panel in _panels)
            panel.InitializePanel();
    }

    protected override void OnDisable()
    {
        foreach (OptionPanel panel in _panels)
            panel.TerminatePanel();
    }
}
