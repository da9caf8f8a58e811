using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>Tabs side by side over the panels that they open.</summary>
public sealed class Tabs
{
    private const float Height = 68f;

    private readonly HorizontalLayout _row;
    private readonly ToggleGroup _group;
    private readonly UiRect _room;

    internal Tabs(VerticalLayout parent)
    {
        _row = UiKit.Row(parent, 10f).Sized(height: Height);
        _row.ExpandsWidth = true;
        _group = _row.SceneObject.AddComponent<ToggleGroup>();
        _room = UiKit.Box(parent, "Panels").Grows();
    }

    /// <summary>Answers the column of the new tab's panel.</summary>
    public VerticalLayout Add(string text) => Add(text, out _);

    public VerticalLayout Add(string text, out Toggle tab)
    {
        bool isFirst = _room.ChildCount == 0;
        tab = UiKit.Tab(_row, "", _group, isFirst).Sized(height: Height).Says(text);
        VerticalLayout panel = UiKit.Column(_room).Fill();
        panel.Name = text;
        tab.ValueChanged.Bind(panel.SceneObject.AddComponent<TabPanel>().Show);
        panel.SceneObject.SetActive(isFirst);
        return panel;
    }
}
