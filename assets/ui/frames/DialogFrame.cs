using Zorvik.UI;

namespace Zorvik.Assets.Ui;

/// <summary>A question or a message in the centre of the screen. Its height follows from its content.</summary>
public sealed class DialogFrame : ScreenFrame
{
    private readonly Image _panel;
    private readonly Image _shade;
    private readonly VerticalLayout _column;
    private readonly HorizontalLayout _answers;

    // In display order. Each is created on first use.
    private readonly Component?[] _sections = new Component?[4];

    public DialogFrame(Component root, float width = UiStyle.DialogWidth)
        : base(root)
    {
        _shade = Shade(UiStyle.DialogShade);
        _panel = UiKit
            .Panel(Root, UiStyle.Panel.WithAlpha(1f), throwsShadow: true, name: "Dialog")
            .At(UiAnchor.MiddleCenter, 0f, 0f, width, 400f);
        _column = _panel.SceneObject.AddComponent<VerticalLayout>();
        _column.Padding = new Padding(60, 60, 50, 50);
        _column.Spacing = UiStyle.Gap;
        _column.ExpandsWidth = true;
        _panel.SceneObject.AddComponent<ContentFitter>().Vertical = FitMode.Preferred;
        _answers = UiKit.Row(_column, UiStyle.Gap, UiAnchor.MiddleRight).Sized(height: UiStyle.ButtonHeight + 36f);
        _answers.Padding = new Padding(0, 0, 36, 0);
    }

    /// <summary>The row that contains the answers.</summary>
    public HorizontalLayout Answers => _answers;

    public Label Title => Section(1, () => UiKit.Fit(UiKit.Text(_column, UiStyle.Heading, "", UiStyle.Gold)).Sized(height: 56f));

    /// <summary>Adds an image above the title.</summary>
    public Image Icon(Sprite? picture)
    {
        Image icon = Section(0, () => UiKit.Shape(_column, picture, Color.White, "Icon").Sized(height: 112f));
        icon.KeepsAspectRatio = true;
        return icon;
    }

    public Label Body => Section(2, () => UiKit.Paragraph(_column, UiStyle.Plain));

    /// <summary>Any additional content between the text and the answers.</summary>
    public VerticalLayout Content => Section(3, () => UiKit.Column(_column));

    /// <summary>Adds a button. The order is from left to right.</summary>
    /// <param name="isMain">The most common choice: highlighted, and selected first.</param>
    public ButtonClassic AddAnswer(Action pressed, bool isMain = false) =>
        AddButton(_answers, isMain, UiStyle.AnswerWidth).OnClick(pressed);

    /// <summary>Adds a button without an action. Another component handles its presses.</summary>
    public ButtonClassic AddAnswer(bool isMain = false) => AddButton(_answers, isMain, UiStyle.AnswerWidth);

    /// <summary>Adds a loading indicator beside the answers, shown while its object is active.</summary>
    public SceneObject Spinner() => UiKit.Spinner(_answers, UiStyle.Gold).Sized(56f, 56f).SceneObject;

    /// <summary>Adds a close button in the corner.</summary>
    public ButtonClassic Cross(Action pressed) => UiKit.CloseCross(_panel, pressed);

    /// <summary>Calls an action when the player clicks outside the panel.</summary>
    public void OnClickOutside(Action pressed)
    {
        _panel.BlocksPointers = true;
        var entry = new EventTriggerEntry { Kind = EventTriggerKind.PointerClick };
        entry.Event.Bind(pressed);
        _shade.SceneObject.AddComponent<EventTrigger>()._entries.Add(entry);
    }

    private T Section<T>(int place, Func<T> make)
        where T : Component
    {
        if (_sections[place] is T existing)
            return existing;
        T made = make();
        _sections[place] = made;
        // The panel's first children are its shadow and its face. The sections follow in display order.
        int before = _sections.Take(place).Count(static section => section is not null);
        made.Transform.SiblingIndex = _panel.Transform.Count(static child => child.Name is "Shadow" or "Face") + before;
        return made;
    }
}
