/*
 * Builds a titled, draggable panel on a screen and fills its scrolled content from top to bottom
 * with texts, buttons, toggles, text fields, pictures and combo boxes. The row methods share one
 * cursor, _height: they place cells at it through Cell and only then advance Height, which also
 * resizes the scrolled area. Button presses and toggle changes go through RunAction, which logs
 * exceptions. Texts and pictures given as delegates are kept in two lists and follow their source
 * only when Refresh is called. Clear removes the rows and resets the cursor, so that the window
 * can be filled again.
 */
using Zorvik.UI;

/// <summary>A window for developers, with controls in rows. It can be dragged by its title, and scrolls if its content doesn't fit.</summary>
internal sealed class DeveloperWindow
{
    /// <summary>
    /// Has to fit FontSize, so change both together. A text of three lines takes 66 units, plus
    /// Gap.
    /// </summary>
    public const float LineHeight = 22f;

    private const float TitleHeight = 30f;
    private const float RowHeight = 32f;
    private const float Gap = 6f;
    private const float Edge = 10f;
    private const float FontSize = 16f;
    private const float MarkSize = 16f;
    private const float PictureSize = 200f;

    /// <summary>
    /// Y grows upwards: 1 is the top edge, and rows further down have negative offsets.
    /// </summary>
    private static readonly Vector2 _topLeft = new(0f, 1f);
    private static readonly Color _ground = new(0.07f, 0.08f, 0.1f, 0.93f);
    private static readonly Color _bar = new(0.7f, 0.1f, 0.12f, 1f);
    private static readonly Color _buttonColor = new(0.2f, 0.23f, 0.29f, 1f);
    private static readonly Color _highlightColor = new(0.95f, 0.75f, 0.2f, 1f);

    private readonly List<(Label Label, Func<string> Text)> _changing = [];
    private readonly List<(RawImage Image, Func<Texture?> Find)> _pictures = [];
    private readonly UiRect _view;
    /// <summary>
    /// Distance from the top of Content to the next row. It includes the Gap after the last row.
    /// </summary>
    private float _height;

    /// <param name="place">Offset of the upper left corner from that of the screen.</param>
    public DeveloperWindow(SceneObject screen, string title, Vector2 place, Vector2 size)
    {
        UiRect face = DeveloperOverlay.Add(screen.Transform, title);
        face.Pivot = _topLeft;
        face.Set(_topLeft, _topLeft, place, size);
        Paint(face, _ground);
        face.SceneObject.AddComponent<DraggableUI>();
        UiRect bar = DeveloperOverlay.Add(face, "Title");
        bar.Pivot = _topLeft;
        bar.Set(_topLeft, Vector2.One, Vector2.Zero, new Vector2(0f, TitleHeight));
        Paint(bar, _bar);
        Write(bar, title, UiAnchor.MiddleCenter);

        _view = DeveloperOverlay.Add(face, "View");
        _view.Stretch(Edge, Edge, Edge, TitleHeight + Gap);
        // Invisible, but it blocks pointers, so that a press between the rows still lands on the
        // view that scrolls.
        Paint(_view, Color.Clear);
        _view.SceneObject.AddComponent<RectMask>();
        Content = DeveloperOverlay.Add(_view, "Content");
        Content.Pivot = _topLeft;
        // The anchors span the view's width, so a width of 0, here and in the setter of Height,
        // means as wide as the view.
        Content.Set(_topLeft, Vector2.One, Vector2.Zero, Vector2.Zero);
        var scroll = _view.SceneObject.AddComponent<ScrollView>();
        scroll.Horizontal = false;
        scroll.Movement = ScrollMovement.Clamped;
        scroll.Content = Content;
    }

    /// <summary>The scrolled area.</summary>
    public UiRect Content { get; }

    /// <summary>Total height of all rows.</summary>
    public float Height
    {
        get => _height;
        set
        {
            // Cell reads the field while the scroll view goes by the size of Content, so both have
            // to change together.
            _height = value;
            Content.SizeDelta = new Vector2(0f, value);
        }
    }

    /// <summary>
    /// Height minus this is the distance that the content can scroll, if it is positive.
    /// </summary>
    public float ViewHeight => _view.Size.Y;

    /// <summary>Returns the integer in a field. Throws a <see cref="FormatException"/> if there is none.</summary>
    public static int ReadNumber(TextField field) =>
        int.TryParse(field.Text, out int value) ? value : throw new FormatException($"\"{field.Text}\" is not an integer");

    public Label Text(string text, int lines = 1)
    {
        float height = lines * LineHeight;
        Label label = Write(Cell(0, 1, height), text, lines == 1 ? UiAnchor.MiddleLeft : UiAnchor.TopLeft);
        Height += height + Gap;
        return label;
    }

    /// <summary>Adds a text that is updated with each <see cref="Refresh"/>.</summary>
    public void Text(Func<string> text, int lines = 1) => _changing.Add((Text(text(), lines), text));

    /// <summary>Adds a row of buttons.</summary>
    public Button[] Buttons(params (string Text, Action Pressed)[] buttons)
    {
        var made = new Button[buttons.Length];
        for (int i = 0; i < made.Length; i++)
        {
            (string text, Action pressed) = buttons[i];
            UiRect cell = Cell(i, made.Length, RowHeight);
            Paint(cell, _buttonColor * DeveloperOverlay.BackgroundColor);
            Write(cell, text, UiAnchor.MiddleCenter);
            made[i] = cell.SceneObject.AddComponent<Button>();
            // The lambda captures a variable declared inside the loop body, so each button keeps
            // its own action. Reading buttons[i] in the lambda would use the final i, which is
            // past the end of the array.
            made[i].Clicked.AddListener(() => RunAction(pressed));
        }
        // Advanced only after the loop, because the cells of a row must start at the same height.
        Height += RowHeight + Gap;
        return made;
    }

    /// <summary>Adds buttons in several rows.</summary>
    public void Buttons(int inRow, params (string Text, Action Pressed)[] buttons)
    {
        // Seven buttons with three in a row give rows of 3, 3 and 1. The cells divide the width by
        // the row's own count, so the last button is as wide as the whole row.
        foreach ((string, Action)[] row in buttons.Chunk(inRow))
            Buttons(row);
    }

    /// <summary>Adds a row of toggles.</summary>
    public void Toggles(params (string Text, bool IsOn, Action<bool> Changed)[] toggles)
    {
        for (int i = 0; i < toggles.Length; i++)
        {
            (string text, bool isOn, Action<bool> changed) = toggles[i];
            UiRect cell = Cell(i, toggles.Length, RowHeight);
            Paint(cell, _buttonColor * DeveloperOverlay.BackgroundColor);
            // The indent of 32 keeps the text clear of the frame, which is 16 wide.
            Write(cell, text, UiAnchor.MiddleLeft, MarkSize * 2f);
            UiRect frame = DeveloperOverlay.Add(cell, "Frame");
            UiRect mark = DeveloperOverlay.Add(frame, "Mark");
            frame.Set(new Vector2(0f, 0.5f), new Vector2(0f, 0.5f), new Vector2(MarkSize, 0f), new Vector2(MarkSize, MarkSize));
            // Frame and mark let pointers through to the cell, which carries the toggle.
            Paint(frame, Color.Black, catches: false);
            mark.Stretch(2f, 2f, 2f, 2f);
            var toggle = cell.SceneObject.AddComponent<Toggle>();
            // Set without notification and before the listener is added, so that building the row
            // doesn't call the changed action.
            toggle.SetWithoutNotify(isOn);
            toggle.Mark = Paint(mark, _highlightColor, catches: false);
            toggle.ValueChanged.AddListener(value => RunAction(() => changed(value)));
        }
        Height += RowHeight + Gap;
    }

    /// <summary>Adds a row of text fields.</summary>
    public TextField[] Fields(params (string Hint, string Text)[] fields)
    {
        var made = new TextField[fields.Length];
        for (int i = 0; i < made.Length; i++)
        {
            UiRect cell = Cell(i, made.Length, RowHeight);
            Paint(cell, Color.Black);
            Label hint = Write(cell, fields[i].Hint, UiAnchor.MiddleLeft);
            hint.Color = Color.Grey;
            UiRect line = DeveloperOverlay.Add(cell, "Written");
            // The same insets as those of the hint, so that written text begins where the hint
            // was.
            line.Stretch(Gap, 0f, Gap);
            var written = line.SceneObject.AddComponent<PlainText>();
            written.FontSize = FontSize;
            written.Alignment = UiAnchor.MiddleLeft;
            written.Wraps = false;
            made[i] = cell.SceneObject.AddComponent<TextField>();
            made[i].Display = written;
            made[i].Placeholder = hint;
            // Assigned last, when the field already has the display and the placeholder that
            // depend on its text.
            made[i].Text = fields[i].Text;
        }
        Height += RowHeight + Gap;
        return made;
    }

    /// <summary>Adds an image that is updated with each <see cref="Refresh"/>. It keeps its aspect ratio.</summary>
    public void Picture(Func<Texture?> find)
    {
        UiRect picture = DeveloperOverlay.Add(AddRow(PictureSize), "Picture");
        picture.Pivot = _topLeft;
        // The picture has no size until the first Refresh, but its row takes the full PictureSize
        // from the start.
        picture.Set(_topLeft, _topLeft, Vector2.Zero, Vector2.Zero);
        _pictures.Add((picture.SceneObject.AddComponent<RawImage>(), find));
    }

    /// <summary>Adds an empty row for other content.</summary>
    public UiRect AddRow(float height)
    {
        UiRect room = Cell(0, 1, height);
        Height += height + Gap;
        return room;
    }

    public void Choice(DebugComboBox box)
    {
        UiRect cell = Cell(0, 1, RowHeight);
        Paint(cell, _buttonColor * DeveloperOverlay.BackgroundColor);
        // The box gets a label inside a painted parent, the same structure that
        // DeveloperOverlay.AddChoice passes to it.
        box.Show(Write(cell, "", UiAnchor.MiddleLeft), DebugComboBox.DropBoxPosition.Bottom);
        Height += RowHeight + Gap;
    }

    /// <summary>
    /// Exceptions from the delegates aren't caught here: they reach the caller, and the remaining
    /// entries keep their old content. A delegate must not call Clear or add changing texts or
    /// pictures, because that would modify a list during its enumeration.
    /// </summary>
    public void Refresh()
    {
        foreach ((Label label, Func<string> text) in _changing)
            label.Text = text();
        foreach ((RawImage image, Func<Texture?> find) in _pictures)
        {
            Texture? shown = find();
            image.Texture = shown;
            // Scales the longer side to PictureSize, up or down: 400 x 100 becomes 200 x 50, and
            // 50 x 100 becomes 100 x 200. Without a texture the size is zero, so that no blank
            // rectangle appears.
            image.UiRect.SizeDelta =
                shown == null ? Vector2.Zero : new Vector2(shown.Width, shown.Height) * (PictureSize / Math.Max(shown.Width, shown.Height));
        }
    }

    public void Clear()
    {
        // Backwards, because destroying a child at once shifts the indices of those after it.
        for (int i = Content.ChildCount - 1; i >= 0; i--)
            EngineObject.DestroyNow(Content.GetChild(i).SceneObject);
        // The lists refer to labels and images that are now destroyed, so the next Refresh must
        // not find them.
        _changing.Clear();
        _pictures.Clear();
        Height = 0f;
        // Scrolls back to the top, where the next rows will begin.
        Content.AnchoredPosition = Vector2.Zero;
    }

    /// <summary>Runs the action of a control. The control loses the focus first, so that the game receives the keys again.</summary>
    private static void RunAction(Action action)
    {
        // Skipped while the event system is in the middle of a selection, so that one change of
        // focus doesn't start inside another.
        if (EventSystem.Current is { IsSelecting: false } events)
            events.Select(null);
        // An exception ends here and is logged, such as the one that ReadNumber throws when an
        // action reads a field without an integer.
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    private static Image Paint(UiRect place, Color color, bool catches = true)
    {
        var image = place.SceneObject.AddComponent<Image>();
        image.Color = color;
        image.BlocksPointers = catches;
        return image;
    }

    /// <summary>
    /// The indent applies to the left side only. The colour is read once, so a later change of
    /// ContentColor doesn't affect existing labels.
    /// </summary>
    private static Label Write(UiRect place, string text, UiAnchor alignment, float indent = Gap)
    {
        UiRect inner = DeveloperOverlay.Add(place, "Text");
        inner.Stretch(indent, 0f, Gap);
        var label = inner.SceneObject.AddComponent<Label>();
        label.Text = text;
        label.FontSize = FontSize;
        label.Alignment = alignment;
        label.Color = DeveloperOverlay.ContentColor;
        return label;
    }

    /// <summary>
    /// Makes one of several equal columns at the current height, with the index counted from 0. It
    /// doesn't advance the height; the caller does so after the last cell. For index 1 of 4 the
    /// anchors run from 0.25 to 0.5 of the width, and the size of -Gap makes the cell 6 units
    /// narrower, which leaves a space at its right.
    /// </summary>
    private UiRect Cell(int index, int count, float height)
    {
        UiRect cell = DeveloperOverlay.Add(Content, "Cell");
        cell.Pivot = _topLeft;
        cell.Set(
            new Vector2((float)index / count, 1f),
            new Vector2((index + 1f) / count, 1f),
            new Vector2(0f, -_height),
            new Vector2(-Gap, height)
        );
        return cell;
    }
}
