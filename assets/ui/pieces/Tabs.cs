using Zorvik.UI;
using UISoundAction = Zorvik.UI.UISoundManager.UISoundAction;

namespace Zorvik.Assets.Ui;

/// <summary>Tabs side by side, above the panels that they open.</summary>
public sealed class Tabs
{
    private const float Height = 68f;

    private readonly HorizontalLayout _row;
    private readonly UiRect _room;

    internal Tabs(VerticalLayout parent)
    {
        _row = UiKit.Row(parent, 10f).Sized(height: Height);
        _row.ExpandsWidth = true;
        _room = UiKit.Box(parent, "Panels").FillsHeight();
        Controller = _row.SceneObject.AddComponent<TabPanelController>();
    }

    public TabPanelController Controller { get; }

    /// <summary>Adds a tab and returns the column of its panel.</summary>
    public VerticalLayout Add(string text) => Add(text, out _);

    public VerticalLayout Add(string text, out TabPanelButton tab)
    {
        bool isFirst = _room.ChildCount == 0;
        tab = UiKit.PanelTab(_row, Controller, isFirst).Sized(height: Height).WithSound(UISoundAction.Confirm).WithText(text);
        VerticalLayout panel = UiKit.Column(_room).Fill();
        panel.Name = text;
        Controller._buttonList.Add(tab);
        Controller._panelList.Add(panel.UiRect);
        panel.SceneObject.SetActive(isFirst);
        return panel;
    }
}
