namespace Engine;

/// <summary>Text that stands in the world by itself, such as a name over a car.</summary>
public sealed class WorldText : Renderer
{
    /// <summary>World units of a font unit at a letter size of 1.</summary>
    private const float UnitsPerPoint = 0.1f;

    private const float SharpnessStep = 1.3f;

    [Authored] internal string _text = "";
    [Authored(Optional = true)] internal Font? _font;
    [Authored] internal float _fontSize = 40f;
    [Authored] internal float _letterSize = 1f;
    [Authored] internal UiAnchor _anchor = UiAnchor.MiddleCenter;
    [Authored] internal Color _color = Color.White;

    private static readonly List<WorldText> _all = [];

    private readonly TextLayout _layout = new();
    private readonly UiMesh _letters = new();
    private readonly UiBatches _packed = new();
    private readonly UiPicture _picture = new();
    private float _drawnScale;
    private int _edition = -1;
    private bool _isStale = true;

    public string Text { get => _text; set => Set(ref _text, value ?? ""); }
    public Font? Font { get => _font; set => Set(ref _font, value); }
    public float FontSize { get => _fontSize; set => Set(ref _fontSize, value); }

    /// <summary>Scales the letters: a tenth of it is the height in the world of one font unit.</summary>
    public float LetterSize { get => _letterSize; set => Set(ref _letterSize, value); }

    /// <summary>Which point of the text lies at the object's place.</summary>
    public UiAnchor Anchor { get => _anchor; set => Set(ref _anchor, value); }
    public Color Color { get => _color; set => Set(ref _color, value); }

    internal override Mesh? DrawnMesh => _text.Length > 0 ? _picture.Mesh : null;
    internal override Bounds LocalBounds => _picture.Mesh.Bounds;
    internal override long ShapeVersion => _picture.Mesh.BoundsVersion;

    internal static void UpdateAll()
    {
        for (int i = 0; i < _all.Count; i++) _all[i].Refresh();
    }

    internal static void Forget() => _all.Clear();

    protected override void OnEnable()
    {
        base.OnEnable();
        if (_materials.Length == 0) _materials = [UiPicture.StandardMaterial];
        _all.Add(this);
        _isStale = true;
    }

    protected override void OnDisable()
    {
        _all.Remove(this);
        base.OnDisable();
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        _isStale = true;
    }

    /// <summary>Draws the letters anew when they changed, or appear in quite another size than before.</summary>
    private void Refresh()
    {
        if (_text.Length == 0) return;
        float unit = _letterSize * UnitsPerPoint;
        float scale = Canvas.PixelsPerWorldUnit(Transform.Position, null) * Transform.LossyScale.Y * unit;
        bool isBlurred = scale > _drawnScale * SharpnessStep || scale * SharpnessStep < _drawnScale;
        if (!_isStale && !isBlurred && _edition == GlyphSheet.Edition) return;
        (_isStale, _drawnScale, _edition) = (false, scale, GlyphSheet.Edition);

        var setting = new TextSetting
        {
            Font = _font != null ? _font! : Font.Standard, Size = _fontSize, Alignment = _anchor, LineSpacing = 1f, IsRich = true,
        };
        _layout.Parse(_text, setting);
        _layout.Arrange(Vector2.Zero, setting);
        _letters.Clear();
        _letters.AddQuads(_layout.MakeQuads(default, _color, scale));
        _packed.Begin();
        _packed.Add(_letters, Matrix4x4.Scale(new Vector3(unit, unit, unit)));
        _packed.End();
        _picture.Take(_packed);
    }
}
