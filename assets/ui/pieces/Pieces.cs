using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>Adds the usual elements of screens, such as headings, buttons and lists. Most methods return the component that the game fills.</summary>
public static partial class Pieces
{
    /// <summary>Adds the heading of a section in a column.</summary>
    public static Label Heading(this Component parent, string text) =>
        UiKit.Text(parent, UiStyle.Heading, "", UiStyle.Gold).Sized(height: 56f).WithText(text);

    /// <summary>Adds a text whose height follows from its content.</summary>
    public static Label Body(this Component parent, string text = "") => WithOptionalText(UiKit.Paragraph(parent, UiStyle.Plain), text);

    /// <summary>Adds a note in small text.</summary>
    public static Label Note(this Component parent, string text = "") =>
        WithOptionalText(UiKit.Paragraph(parent, UiStyle.Small, UiStyle.Muted), text);

    /// <summary>Adds a row with a name on the left and a value on the right.</summary>
    public static Label Fact(this Component parent, string name)
    {
        Image row = UiKit.Panel(parent, UiStyle.Ink.WithAlpha(0.55f), UiStyle.Slant, name: name).Sized(height: UiStyle.FactHeight);
        UiKit.Text(row, UiStyle.Small, "", UiStyle.Muted).Part(0f, 0.56f, 24f, 0f).WithText(name);
        return UiKit.Fit(UiKit.Text(row, UiStyle.Action, "", UiStyle.Text, UiAnchor.MiddleRight)).Part(0.56f, 1f, 12f, 24f);
    }

    /// <summary>Returns the component that localises a label.</summary>
    public static LocalizedRichText Localized(this Component text)
    {
        Label label = text.GetComponentInChildren<Label>(includeInactive: true)!;
        return label.GetComponent<LocalizedRichText>() ?? label.SceneObject.AddComponent<LocalizedRichText>();
    }

    /// <summary>Adds a panel for related content, as high as the content.</summary>
    public static VerticalLayout Card(this Component parent, string title = "")
    {
        Image panel = UiKit.Panel(parent, UiStyle.Panel, name: "Card");
        var column = panel.SceneObject.AddComponent<VerticalLayout>();
        column.Padding = new Padding(28, 28, 24, 24);
        column.Spacing = UiStyle.SmallGap;
        column.ExpandsWidth = true;
        if (title.Length > 0)
            column.Heading(title);
        return column;
    }

    /// <summary>Adds a row of a list, with its parts side by side.</summary>
    public static HorizontalLayout ListRow(this Component parent, float height = UiStyle.RowHeight)
    {
        Image panel = UiKit.Panel(parent, UiStyle.Raised, UiStyle.Slant, name: "Row").Sized(height: height);
        var row = panel.SceneObject.AddComponent<HorizontalLayout>();
        row.Padding = new Padding(28, 28, 0, 0);
        row.Spacing = UiStyle.Gap;
        row.ChildAlignment = UiAnchor.MiddleLeft;
        return row;
    }

    /// <summary>Adds a part of the race display at a fixed position on the screen.</summary>
    public static Image DisplayPanel(
        this Component screen,
        UiAnchor corner,
        float x,
        float y,
        float width,
        float height,
        string name = "Panel"
    ) => UiKit.Panel(screen, UiStyle.Panel, UiStyle.Slant, name: name).At(corner, x, y, width, height);

    /// <summary>Covers a fraction of the parent's width, and its full height.</summary>
    private static T Part<T>(this T target, float from, float to, float left, float right)
        where T : Component
    {
        ((UiRect)target.Transform).Set(
            new Vector2(from, 0f),
            new Vector2(to, 1f),
            new Vector2((left - right) * 0.5f, 0f),
            new Vector2(-left - right, 0f)
        );
        return target;
    }

    private static Label WithOptionalText(Label label, string text) => text.Length > 0 ? label.WithText(text) : label;
}
