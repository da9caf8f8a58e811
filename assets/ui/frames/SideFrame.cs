using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>A menu on the left of the darkened screen, with a title and a column of rows.</summary>
public sealed class SideFrame : ScreenFrame
{
    public const float Width = 620f;
    public const float ChoiceWidth = 320f;

    public SideFrame(Component root, string title)
        : base(root)
    {
        Shade(UiStyle.SideShade);
        UiKit.Shape(Root, null, UiStyle.Ink.WithAlpha(0.9f), "Side").At(UiAnchor.MiddleLeft, -400f, 0f, 1260f, 1900f).Slant = UiStyle.Slant;
        UiKit.Shape(Root, null, UiStyle.Accent, "Edge").At(UiAnchor.MiddleLeft, 872f, 0f, 12f, 1900f).Slant = UiStyle.Slant;
        VerticalLayout whole = UiKit.Column(Root, UiStyle.Gap, UiAnchor.MiddleLeft);
        whole.UiRect.Pivot = new Vector2(0f, 0.5f);
        whole.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), new Vector2(UiStyle.Margin + 20f, 0f), new Vector2(Width, 0f));
        UiKit.Text(whole, UiStyle.Title, "").Sized(Width, 110f).WithText(title);
        Column = UiKit.Column(whole, UiStyle.Gap);
    }

    /// <summary>The rows below the title.</summary>
    public VerticalLayout Column { get; }

    public ButtonClassic Button(string text, Action pressed, bool isMain = false) =>
        AddButton(Column, isMain, Width).OnClick(pressed).WithText(text);

    public DropDown Choice(string text, params ReadOnlySpan<string> options) =>
        UiKit.Choice(Row(text), 0, options).Sized(ChoiceWidth, UiStyle.RowHeight);

    /// <summary>Adds a row with a text on the left. Controls that the caller adds are placed on the right.</summary>
    public HorizontalLayout Row(string text) => Row(Column, text);

    /// <summary>Adds a row with a text on the left to the given column.</summary>
    public static HorizontalLayout Row(VerticalLayout column, string text)
    {
        HorizontalLayout row = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        UiKit.Text(row, UiStyle.Action, "").Sized(260f, UiStyle.ButtonHeight, flexible: 1f).WithText(text);
        return row;
    }
}
