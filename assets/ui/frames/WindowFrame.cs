using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>A large panel in front of the current screen, with a title, any content, and answers at the bottom.</summary>
public sealed class WindowFrame : ScreenFrame
{
    private const float Edge = 56f;
    private const float TitleHeight = 84f;

    private readonly Image _panel;
    private readonly ButtonClassic? _cross;
    private HorizontalLayout? _answers;

    public WindowFrame(
        Component root,
        string title,
        Action? close = null,
        float width = UiStyle.WindowWidth,
        float height = UiStyle.WindowHeight
    )
        : base(root)
    {
        Shade(UiStyle.DialogShade);
        _panel = UiKit
            .Panel(Root, UiStyle.Panel.WithAlpha(1f), throwsShadow: true, name: "Window")
            .At(UiAnchor.MiddleCenter, 0f, 0f, width, height);
        Title = UiKit
            .Fit(UiKit.Text(_panel, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, Edge, -44f, width - 2f * Edge - 70f, TitleHeight);
        if (title.Length > 0)
            Title.WithText(title);
        Content = UiKit.Column(_panel, UiStyle.SmallGap).Fill(Edge, Edge, Edge, 44f + TitleHeight + UiStyle.Gap);
        // Without a main answer, the first control is preselected, so the close button is added last.
        if (close is not null)
            _cross = UiKit.CloseCross(_panel, close);
    }

    public Label Title { get; }

    /// <summary>The area between the title and the answers, filled from top to bottom.</summary>
    public VerticalLayout Content { get; }

    /// <param name="isMain">The most common choice: highlighted, and selected first.</param>
    public ButtonClassic AddAnswer(Action pressed, bool isMain = false)
    {
        if (_answers is null)
        {
            _answers = UiKit.Row(_panel, UiStyle.Gap, UiAnchor.MiddleRight);
            _answers.UiRect.Pivot = new Vector2(0.5f, 0f);
            _answers.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, Edge), new Vector2(-2f * Edge, UiStyle.ButtonHeight));
            _cross?.Transform.SetAsLastSibling();
            Content.Fill(Edge, Edge + UiStyle.ButtonHeight + UiStyle.Gap, Edge, 44f + TitleHeight + UiStyle.Gap);
        }
        return AddButton(_answers, isMain, UiStyle.AnswerWidth).OnClick(pressed);
    }
}
