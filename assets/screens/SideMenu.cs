using Zorvik.Assets.Ui;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Menus that stand on the left, in front of what they interrupt.</summary>
internal static class SideMenu
{
    public const float Width = 620f, ChoiceWidth = 320f;

    public static T Make<T>(string name, string title, float titleHeight) where T : IMenu, new()
    {
        UiRect root = UiKit.Root(name);
        var menu = root.SceneObject.AddComponent<T>();
        menu._fadeDuration = 0.15f;
        UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.55f), "Shade").Fill().CatchesPointers = true;
        Image side = UiKit.Shape(root, null, UiStyle.Ink.WithAlpha(0.9f), "Side").At(UiAnchor.MiddleLeft, -320f, 0f, 1180f, 1600f);
        side.Slant = UiStyle.Slant;
        Image edge = UiKit.Shape(root, null, UiStyle.Accent, "Edge").At(UiAnchor.MiddleLeft, 872f, 0f, 12f, 1600f);
        edge.Slant = UiStyle.Slant;
        UiKit.Text(root, UiStyle.Title, "").At(UiAnchor.MiddleLeft, UiStyle.Margin + 18f, titleHeight, Width, 110f).Says(title);
        return menu;
    }

    public static VerticalLayout AddColumn(IMenu menu) =>
        UiKit.Column(menu, UiStyle.Gap).At(UiAnchor.MiddleLeft, UiStyle.Margin + 20f, -40f, Width, 600f);

    public static DropDown AddChoice(VerticalLayout column, string text, params ReadOnlySpan<string> options) =>
        UiKit.Choice(AddRow(column, text), 0, options).Sized(ChoiceWidth, UiStyle.RowHeight);

    /// <summary>What is chosen in it stands on the right and is as wide as in the other rows.</summary>
    public static HorizontalLayout AddRow(VerticalLayout column, string text)
    {
        HorizontalLayout row = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        UiKit.Text(row, UiStyle.Action, "").Sized(260f, UiStyle.ButtonHeight, flexible: 1f).Says(text);
        return row;
    }

    public static void AddButton(VerticalLayout column, string text, Action pressed, bool isMain = false) =>
        UiKit.Button(column, "", isMain).Sized(Width, UiStyle.ButtonHeight).Says(text).Clicked.Bind(pressed);

    /// <summary>Keys and gamepads go from row to row; where rows hold several controls, the nearest one would leave some out.</summary>
    public static void ConnectRows(VerticalLayout column)
    {
        Selectable[][] rows = [.. column.Transform.Select(static row => ControlsOf(row).ToArray())];
        for (int row = 0; row < rows.Length; row++)
            for (int place = 0; place < rows[row].Length; place++)
                rows[row][place].Navigation = new Navigation
                {
                    Mode = NavigationMode.Explicit,
                    SelectOnUp = At(row - 1, place), SelectOnDown = At(row + 1, place),
                    SelectOnLeft = rows[row].ElementAtOrDefault(place - 1), SelectOnRight = rows[row].ElementAtOrDefault(place + 1),
                };

        Selectable? At(int row, int place) => rows.ElementAtOrDefault(row) is { } found ? found[Math.Min(place, found.Length - 1)] : null;
    }

    /// <summary>What a control is made of isn't looked into.</summary>
    private static IEnumerable<Selectable> ControlsOf(Transform place) =>
        place.GetComponent<Selectable>() is { } control ? [control] : place.SelectMany(ControlsOf);
}
