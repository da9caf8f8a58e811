/// <summary>
/// Shows a button in a developer panel that opens a list of texts and reports a new choice. Show
/// must run first: it keeps the label and makes a button of the label's parent. A click closes
/// whichever list is open, then Open builds this box's list unless it was the one just closed. Each
/// line leads to Choose, which closes the list, updates the index and raises Selection. The static
/// field _open is shared by all boxes and holds the one whose list is showing.
/// </summary>
public delegate void DebugComboBoxDelegate(DebugComboBox box);

/// <summary>A drop-down list for developer panels. Only one is open at a time.</summary>
/// <param name="initialButtonContent">Shown until an item is selected.</param>
public sealed class DebugComboBox(string initialButtonContent, IReadOnlyList<string> listContent)
{
    private const float ListWidth = 1.5f;

    private static readonly Vector2 _topLeftAnchor = new(0f, 1f);
    private static readonly Color _ground = new(0.05f, 0.06f, 0.08f, 0.98f);
    private static readonly Color _highlightColor = new(0.7f, 0.1f, 0.12f, 1f);

    private static DebugComboBox? _open;

    private int selectedItemIndex;
    private Listeners<DebugComboBoxDelegate> _selectionEvent;
    private string? _chosen;
    private Label? _button;
    private SceneObject? _list;

    /// <summary>
    /// The static field would otherwise keep the last open box and its objects referenced after the
    /// game loop has ended.
    /// </summary>
    static DebugComboBox() => GameLoop.Ended += static () => _open = null;

    /// <summary>Position of the list relative to the button.</summary>
    public enum DropBoxPosition
    {
        Bottom = 0,
        Right = 1,
        Left = 2,
    }

    /// <summary>Raised when the developer selects another item.</summary>
    public event DebugComboBoxDelegate Selection
    {
        add => _selectionEvent.Add(value);
        remove => _selectionEvent.Remove(value);
    }

    /// <summary>
    /// Index of the selected item. An invalid index shows the initial text. Setting the index doesn't raise <see cref="Selection"/>.
    /// </summary>
    public int SelectedItemIndex
    {
        get => selectedItemIndex;
        set
        {
            selectedItemIndex = value;
            // The cast turns a negative index into a huge number, -1 into 4294967295, so one
            // comparison rejects both negative and too large values.
            _chosen = (uint)value < (uint)listContent.Count ? listContent[value] : null;
            if (_button != null)
                _button.Text = ButtonContent;
        }
    }

    public string ButtonContent => _chosen ?? initialButtonContent;
    public bool IsOpen => _list != null;

    /// <summary>Turns the background of a text into the button that opens and closes the list.</summary>
    public int Show(Label button, DropBoxPosition position)
    {
        _button = button;
        button.Text = ButtonContent;
        // The label needs a parent that carries an Image; without either, Show fails with a null
        // reference.
        SceneObject face = button.Transform.Parent!.SceneObject;
        face.GetComponent<Image>()!.BlocksPointers = true;
        face.AddComponent<Button>()
            .Clicked.AddListener(() =>
            {
                // Read before closing, because Close clears _list. Checked afterwards, a click on
                // an open box would open it again at once.
                bool wasOpen = IsOpen;
                _open?.Close();
                if (!wasOpen)
                    Open((UiRect)face.Transform, position);
            });
        return selectedItemIndex;
    }

    /// <summary>Returns the area of the list. This area and the button's area are relative to the upper left corner of the screen.</summary>
    internal static Rect PlaceList(Rect button, int count, DropBoxPosition position, float screenHeight)
    {
        float width = button.Width * ListWidth;
        float height = button.Height * count;
        if (position == DropBoxPosition.Bottom)
            return new Rect(button.X, button.Y + button.Height, width, height);
        // Moves a side list up until it fits. With a button at 500, a height of 300 and a screen
        // of 600, the top is 300. A list taller than the screen starts at 0.
        float top = MathF.Max(0f, MathF.Min(button.Y, screenHeight - height));
        // For a button 100 wide at x 200, the list is 150 wide and starts at 300 on the right or
        // at 50 on the left.
        return new Rect(position == DropBoxPosition.Right ? button.X + button.Width : button.X - width, top, width, height);
    }

    private void Open(UiRect button, DropBoxPosition position)
    {
        if (Canvas.Of(button) is not { } canvas)
            return;
        var screen = (UiRect)canvas.Root.Transform;
        Span<Vector3> corners = stackalloc Vector3[4];
        button.GetWorldCorners(corners);
        Vector3 corner = screen.InverseTransformPoint(corners[1]);
        // PlaceList counts downwards from the top edge, while y grows upwards here. With YMax at
        // 300, a corner at y 250 becomes 50.
        Rect place = PlaceList(
            new Rect(corner.X - screen.Rect.XMin, screen.Rect.YMax - corner.Y, button.Size.X, button.Size.Y),
            listContent.Count,
            position,
            screen.Size.Y
        );

        UiRect view = DeveloperOverlay.Add(screen, "List");
        view.Pivot = _topLeftAnchor;
        _list = view.SceneObject;
        _open = this;
        // A long list scrolls.
        view.Set(
            _topLeftAnchor,
            _topLeftAnchor,
            new Vector2(place.X, -place.Y),
            new Vector2(place.Width, MathF.Min(place.Height, screen.Size.Y - place.Y))
        );
        Paint(view, _ground);
        _list.AddComponent<RectMask>();
        UiRect content = DeveloperOverlay.Add(view, "Content");
        content.Pivot = _topLeftAnchor;
        // Keeps the full height of all lines, while the view around it is cut off at the lower
        // edge of the screen. The difference is what can be scrolled.
        content.Set(_topLeftAnchor, Vector2.One, Vector2.Zero, new Vector2(0f, place.Height));
        var scroll = _list.AddComponent<ScrollView>();
        scroll.Horizontal = false;
        scroll.Movement = ScrollMovement.Clamped;
        scroll.Content = content;
        for (int i = 0; i < listContent.Count; i++)
            AddItem(content, i, button.Size.Y);
    }

    private void AddItem(UiRect content, int index, float height)
    {
        UiRect line = DeveloperOverlay.Add(content, "Item");
        line.Pivot = _topLeftAnchor;
        // Lines are stacked downwards: at a height of 30, index 2 lies at -60.
        line.Set(_topLeftAnchor, Vector2.One, new Vector2(0f, -index * height), new Vector2(0f, height));
        Paint(line, index == selectedItemIndex ? _highlightColor : _ground);
        UiRect inner = DeveloperOverlay.Add(line, "Text");
        inner.Stretch(8f);
        var label = inner.SceneObject.AddComponent<Label>();
        label.Text = listContent[index];
        // The label is set here, because Open runs only from the click handler that Show installs.
        label.FontSize = _button!.FontSize;
        label.Alignment = UiAnchor.MiddleLeft;
        // Captures the parameter, which is separate for each call. Capturing the loop variable in
        // Open would give every line the final count.
        line.SceneObject.AddComponent<Button>().Clicked.AddListener(() => Choose(index));
    }

    internal void Choose(int index)
    {
        // Comes first so that picking the current item again still closes the list.
        Close();
        if (index == selectedItemIndex)
            return;
        // Set before the event, so that listeners read the new index and text from the box.
        SelectedItemIndex = index;
        _selectionEvent.Alive?.Invoke(this);
    }

    private void Close()
    {
        EngineObject.Destroy(_list);
        _list = null;
        // Leaves the field alone if another box has become the open one.
        if (_open == this)
            _open = null;
    }

    private static void Paint(UiRect place, Color color)
    {
        var image = place.SceneObject.AddComponent<Image>();
        image.Color = color;
        image.BlocksPointers = true;
    }
}
