using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>
/// A full screen with a title at the top, columns in the middle and buttons at the bottom. Its content is as wide as a 16:9 screen.
/// </summary>
public sealed class PageFrame : ScreenFrame
{
    private const float TitleTop = 52f;
    private const float TitleHeight = 110f;
    private const float Width = 1920f - 2f * UiStyle.Margin;
    private const float FooterBottom = 64f;
    private const float HintHeight = 40f;
    private const float ColumnGap = 40f;

    private readonly UiRect _frame;
    private readonly UiRect _body;
    private HorizontalLayout? _actions;
    private VerticalLayout[]? _columns;

    /// <param name="title">ID of the title's text. If empty, the page has no title.</param>
    /// <param name="back">Called when the back button is pressed. If null, there is no such button.</param>
    public PageFrame(Component root, string title, Action? back = null, Ground ground = Ground.Dim)
        : base(root)
    {
        if (ground == Ground.Own)
            UiKit.Backdrop(Root);
        else if (ground == Ground.Dim)
            Shade(UiStyle.PageShade);
        _frame = UiKit.Box(Root, "Page");
        _frame.Set(new Vector2(0.5f, 0f), new Vector2(0.5f, 1f), Vector2.Zero, new Vector2(Width, 0f));
        UiKit.Shape(_frame, null, UiStyle.Accent, "Mark").At(UiAnchor.TopLeft, 10f, -TitleTop - 12f, 12f, 84f).Slant = UiStyle.Slant;
        Title = UiKit.Fit(UiKit.Text(_frame, UiStyle.Title, "")).At(UiAnchor.TopLeft, 52f, -TitleTop, 1150f, TitleHeight);
        if (title.Length > 0)
            Title.WithText(title);
        _body = UiKit
            .Box(_frame, "Body")
            .Fill(0f, FooterBottom + UiStyle.ButtonHeight + UiStyle.Gap, 0f, TitleTop + TitleHeight + UiStyle.Gap);
        if (back is not null)
        {
            Back = UiKit
                .Button(_frame, "")
                .At(UiAnchor.BottomLeft, 0f, FooterBottom, UiStyle.ButtonWidth, UiStyle.ButtonHeight)
                .WithText("COMMON_BACK");
            Back.OnClick(back).WithSound(UISoundManager.UISoundAction.Back);
        }
    }

    public Label Title { get; }
    public Button? Back { get; }

    /// <summary>The area between the title and the buttons, for layouts without columns.</summary>
    public UiRect Body => _body;

    /// <summary>A single column with the full width.</summary>
    public VerticalLayout Main => Columns(1f)[0];

    public VerticalLayout Left => (_columns ?? Columns(1f, 1f))[0];
    public VerticalLayout Right => (_columns ?? Columns(1f, 1f))[^1];

    /// <summary>Creates columns with these shares of the width. A page has only one set of columns.</summary>
    public VerticalLayout[] Columns(params ReadOnlySpan<float> shares)
    {
        if (_columns is not null)
        {
            return _columns.Length == shares.Length
                ? _columns
                : throw new InvalidOperationException($"{Root.Name} has {_columns.Length} columns already");
        }
        _columns = new VerticalLayout[shares.Length];
        float total = 0f;
        float before = 0f;
        foreach (float share in shares)
            total += share;
        float room = Width - ColumnGap * (shares.Length - 1);
        for (int i = 0; i < shares.Length; i++)
        {
            float width = room * shares[i] / total;
            _columns[i] = UiKit.Column(_body);
            _columns[i].UiRect.Pivot = new Vector2(0f, 1f);
            _columns[i].UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), new Vector2(before, 0f), new Vector2(width, 0f));
            before += width + ColumnGap;
        }
        return _columns;
    }

    /// <summary>Adds a hint between the columns and the buttons.</summary>
    public LocalizedRichText Hint(string text)
    {
        _body.Fill(0f, FooterBottom + UiStyle.ButtonHeight + 2f * UiStyle.Gap + HintHeight, 0f, TitleTop + TitleHeight + UiStyle.Gap);
        return UiKit
            .Text(_frame, UiStyle.Plain, "", UiStyle.Gold)
            .At(UiAnchor.BottomLeft, 8f, FooterBottom + UiStyle.ButtonHeight + UiStyle.Gap, Width - 16f, HintHeight)
            .WithText(text)
            .GetComponent<LocalizedRichText>()!;
    }

    /// <summary>Adds a button at the lower right. The order is from left to right.</summary>
    /// <param name="isMain">The page's main action: highlighted, and selected first.</param>
    public ButtonClassic Action(Action pressed, bool isMain = false)
    {
        _actions ??= UiKit
            .Row(_frame, UiStyle.Gap, UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, 0f, FooterBottom, Width - UiStyle.ButtonWidth - UiStyle.Gap, UiStyle.ButtonHeight);
        return AddButton(_actions, isMain, UiStyle.ButtonWidth).OnClick(pressed);
    }
}
