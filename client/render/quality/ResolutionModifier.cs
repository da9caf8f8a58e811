/// <summary>Two buttons at the right edge with which developers try other resolutions. Pictures follow each other as fast as they can.</summary>
public sealed class ResolutionModifier : Component
{
    /// <summary>
    /// One press up multiplies both sides by this, one press down by its inverse. Fractions are cut
    /// off, so the way back can miss: a width of 1366 goes up to 1502 and comes down to 1365.
    /// </summary>
    private const float Step = 1.1f;

    private static readonly Vector2 _size = new(240f, 56f);

    /// <summary>
    /// Built on enabling and destroyed on disabling, with both buttons below it.
    /// </summary>
    private SceneObject? _screen;

    protected override void OnEnable()
    {
        _screen = new SceneObject("Resolution", typeof(Canvas), typeof(GraphicRaycaster)) { Layer = Layers.Ui };
        AddButton("Resolution Up", bottom: 0f, Step);
        // Three button heights down: 3 * 56 puts it 168 below the upper one.
        AddButton("Resolution Down", bottom: -3f * _size.Y, 1f / Step);
    }

    /// <summary>
    /// Written in each frame, so a limit set elsewhere lasts until the next one at most.
    /// </summary>
    protected override void OnFrame() => (QualitySettings.VSyncCount, Clock.TargetFrameRate) = (0, -1);

    protected override void OnDisable() => DestroyNow(_screen);

    private void AddButton(string text, float bottom, float scale)
    {
        UiRect rect = Add(_screen!.Transform, text);
        rect.Pivot = Vector2.Right;
        rect.Set(new Vector2(1f, 0.5f), new Vector2(1f, 0.5f), new Vector2(0f, bottom), _size);
        rect.SceneObject.AddComponent<Image>().Color = Color.Black.WithAlpha(0.6f);
        rect.SceneObject.AddComponent<Button>().Clicked.AddListener(() => Resize(scale));
        UiRect inner = Add(rect, "Text");
        inner.Stretch();
        var label = inner.SceneObject.AddComponent<Label>();
        (label.Text, label.Alignment) = (text, UiAnchor.MiddleCenter);

        static UiRect Add(Transform parent, string name)
        {
            // Made with a UiRect from the start, because the cast on return needs the part's
            // transform to be one.
            var part = new SceneObject(name, typeof(UiRect)) { Layer = Layers.Ui };
            part.Transform.SetParent(parent, keepWorldPlace: false);
            return (UiRect)part.Transform;
        }
    }

    /// <summary>
    /// Starts from the present size of the screen, so presses add up.
    /// </summary>
    private static void Resize(float scale)
    {
        (int width, int height) = ((int)(Screen.Width * scale), (int)(Screen.Height * scale));
        Logger.Log(nameof(ResolutionModifier), $"Set resolution : {width} x {height}");
        Screen.SetSize(width, height);
    }
}
