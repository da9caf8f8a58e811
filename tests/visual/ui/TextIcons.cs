/*
 * Shows the icon tags that TextIcon holds in public static fields, read by reflection, so that a
 * new one appears without a change here.
 */
using System.Reflection;
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class TextIcons : UiScene
{
    private const int Columns = 5;

    public override string Shows => "every text icon with its name";
    public override bool NeedsContent => true;

    public override void Build()
    {
        Canvas screen = AddScreen();
        screen.SceneObject.AddComponent<TextIconTester>();
        GridLayout grid = UiKit.Box(screen, "Pictures").Fill(40f, 20f, 40f, 30f).SceneObject.AddComponent<GridLayout>();
        grid.CellSize = new Vector2(360f, 44f);
        grid.Spacing = new Vector2(8f, 4f);
        grid.Limit = GridLimit.Columns;
        grid.LimitCount = Columns;
        foreach (FieldInfo icon in typeof(TextIcon).GetFields(BindingFlags.Public | BindingFlags.Static))
        {
            var tag = (string)icon.GetValue(null)!;
            // Fields without a sprite tag are skipped; one that isn't a string already fails in
            // the cast above.
            if (!tag.Contains("<sprite"))
                continue;
            UiKit.Text(grid, UiStyle.Action, $"12{tag} <size=15>{icon.Name}</size>");
        }
    }
}
