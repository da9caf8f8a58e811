/*
 * Adds a panel at the left edge of the screen and connects its columns to an OpponentVisualizer.
 * AddTo creates the screen, the panel and a row, and the local function Add puts a titled column
 * into that row for each field of the visualizer. The code here writes only the titles, no rows.
 */
using Zorvik.Assets.Startup;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Race;

/// <summary>A small table for developers, shown over the race. It lists how well each AI rival drives.</summary>
internal static class RivalsTable
{
    /// <summary>
    /// Higher than the orders of the menus (5) and the rewind (4) in the race scenes.
    /// </summary>
    private const int Order = 20;
    private const float Width = 720f;
    private const float Height = 210f;
    private const float NameWidth = 130f;

    public static void AddTo(SceneObject level)
    {
        Canvas screen = LevelRoot.Screen(level, Order);
        screen.SceneObject.GetOrAdd<GraphicRaycaster>();
        Image face = UiKit.Panel(screen, UiStyle.Panel, name: "Rivals").At(UiAnchor.MiddleLeft, UiStyle.Margin, 0f, Width, Height);
        face.BlocksPointers = true;
        HorizontalLayout columns = UiKit
            .Row(face, UiStyle.SmallGap, UiAnchor.TopLeft)
            .Fill(UiStyle.SmallGap, UiStyle.SmallGap, UiStyle.SmallGap, UiStyle.SmallGap);
        columns.ExpandsWidth = true;
        var table = face.SceneObject.AddComponent<OpponentVisualizer>();
        table._nameColumn = Add("Name", NameWidth);
        table._ratioColumn = Add("Ratio");
        table._stateColumn = Add("State");
        table._baseRatioColumn = Add("Base");
        table._behaviourRatioColumn = Add("Behaviour");
        table._assistancesRatioColumn = Add("Assistances");
        table._autoLevelRatioColumn = Add("Auto level");
        table._exhaustionColumn = Add("Exhaustion");

        // A negative width means flexible: the column then shares the remaining space equally with
        // the others. Only the name column passes a width, 130, and gets -1 as its flexible value,
        // so it doesn't grow.
        UiRect Add(string title, float width = -1f)
        {
            VerticalLayout column = UiKit.Column(columns, spacing: 4f).Sized(width, flexible: width < 0f ? 1f : -1f);
            UiKit.Text(column, new TypeStyle(UiStyle.Strong, 14f), title, UiStyle.Muted, UiAnchor.MiddleCenter);
            return column.UiRect;
        }
    }
}
