/// <summary>Adds buttons and texts over the whole screen, for components that only developers see.</summary>
internal static class DeveloperOverlay
{
    /// <summary>Distance between the controls of a column.</summary>
    public const float RowHeight = 50f;

    private static readonly Vector2 _size = new(240f, 44f);

    /// <summary>Multiplied with the background colour of controls and texts that are created from now on.</summary>
    public static Color BackgroundColor { get; set; } = Color.White;

    /// <summary>Text colour of controls and texts that are created from now on.</summary>
    public static Color ContentColor { get; set; } = Color.White;

    public static SceneObject Open(string name) => new(name, typeof(Canvas), typeof(GraphicRaycaster)) { Layer = Layers.Ui };

    /// <param name="corner">The distance is measured from this corner of the screen to the same corner of the text.</param>
    public static Label AddText(SceneObject screen, string text, Vector2 corner, Vector2 distance)
    {
        UiRect rect = Add(screen.Transform, text);
        rect.Pivot = corner;
        rect.Set(corner, corner, distance, _size);
        rect.SceneObject.AddComponent<Image>().Color = Color.Black.WithAlpha(0.6f) * BackgroundColor;
        UiRect inner = Add(rect, "Text");
        inner.Stretch();
        var label = inner.SceneObject.AddComponent<Label>();
        label.Text = text;
        label.FontSize = 20f;
        label.Alignment = UiAnchor.MiddleCenter;
        label.Color = ContentColor;
        return label;
    }

    public static Label AddButton(SceneObject screen, string text, Vector2 corner, Vector2 distance, Action pressed)
    {
        Label label = AddText(screen, text, corner, distance);
        AddControl<Button>(label).Clicked.AddListener(pressed);
        return label;
    }

    /// <summary>Adds a slider from 0 to 1 that reacts to a press anywhere on it.</summary>
    public static void AddSlider(SceneObject screen, string text, Vector2 corner, Vector2 distance, float value, Action<float> changed)
    {
        var slider = AddControl<Slider>(AddText(screen, text, corner, distance));
        UiRect fill = Add(slider.Transform, "Fill");
        fill.Stretch();
        fill.SiblingIndex = 0;
        fill.SceneObject.AddComponent<Image>().Color = Color.Grey;
        slider.Fill = fill;
        slider.Value = value;
        slider.ValueChanged.AddListener(changed);
    }

    /// <summary>Adds a drop-down list to a column at the right edge of the screen.</summary>
    /// <param name="anchor">Offset from the upper right corner. It advances to the next row.</param>
    public static void AddChoice(SceneObject screen, DebugComboBox box, ref Vector2 anchor)
    {
        box.Show(AddText(screen, "", Vector2.One, anchor), DebugComboBox.DropBoxPosition.Left);
        anchor.Y -= RowHeight;
    }

    private static T AddControl<T>(Label label)
        where T : Selectable, new()
    {
        SceneObject face = label.Transform.Parent!.SceneObject;
        face.GetComponent<Image>()!.BlocksPointers = true;
        return face.AddComponent<T>();
    }

    public static UiRect Add(Transform parent, string name)
    {
        var part = new SceneObject(name, typeof(UiRect)) { Layer = Layers.Ui };
        part.Transform.SetParent(parent, keepWorldPlace: false);
        return (UiRect)part.Transform;
    }
}
