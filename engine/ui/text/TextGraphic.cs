using System.Globalization;

namespace Engine;

/// <summary>Modifies the vertices of a text before they are drawn.</summary>
public interface IGlyphHook
{
    /// <summary>
    /// Modifies the vertices. The array may end with old vertices of a longer text. The hook must remove or replace them, because the whole array is
    /// drawn.
    /// </summary>
    /// <param name="characterCount">Number of glyphs. Each has four vertices, in text order.</param>
    void ModifyVertices(ref UiVertex[] vertices, int characterCount);
}

/// <summary>Base class of text on a canvas.</summary>
public abstract partial class TextGraphic : Graphic, ILayoutMeasured, IBeforeStore, IAfterLoad
{
    [Authored]
    internal string _text = "";

    [Authored]
    internal Font? _font;

    [Authored]
    internal float _fontSize = 36f;

    [Authored]
    internal bool _isAutoSized;

    [Authored]
    internal float _minSize = 12f;

    [Authored]
    internal float _maxSize = 72f;

    [Authored]
    internal UiAnchor _alignment;

    [Authored]
    internal bool _wraps = true;

    [Authored]
    internal TextOverflow _overflow;

    [Authored]
    internal float _letterSpacing;

    [Authored]
    internal float _lineSpacing = 1f;

    private readonly TextLayout _layout = new();
    private readonly List<IGlyphHook> _hooks = [];
    private char[] _characters = [];
    private int _characterCount;
    private bool _isStringStale;
    private UiVertex[] _hooked = [];
    private Vector2 _preferred = new(-1f, -1f);
    private float _preferredFor;

    public string Text
    {
        get
        {
            if (_isStringStale)
            {
                _text = new string(_characters, 0, _characterCount);
                _isStringStale = false;
            }
            return _text;
        }
        set
        {
            value ??= "";
            if (value.AsSpan().SequenceEqual(Characters))
                return;
            SetText(value.AsSpan());
            _text = value;
            _isStringStale = false;
        }
    }

    /// <summary>Copies the text, so that the caller can reuse the buffer.</summary>
    public void SetText(ReadOnlySpan<char> text)
    {
        if (text.SequenceEqual(Characters))
            return;
        if (text.Length > _characters.Length)
            _characters = new char[Math.Max(text.Length, _characters.Length * 2)];
        text.CopyTo(_characters);
        _characterCount = text.Length;
        _isStringStale = true;
        MarkTextDirty();
    }

    public void SetText(char[] text) => SetText(text.AsSpan());

    /// <summary>Shows an integer without allocating a string.</summary>
    public void SetNumber(int number)
    {
        Span<char> digits = stackalloc char[11];
        if (number.TryFormat(digits, out int length, provider: CultureInfo.InvariantCulture))
            SetText(digits[..length]);
    }

    /// <summary>The font of the text; null for the default font.</summary>
    public Font? Font
    {
        get => _font;
        set
        {
            if (ReferenceEquals(_font, value))
                return;
            _font = value;
            MarkTextDirty();
        }
    }

    /// <summary>The font size in canvas units. With <see cref="IsAutoSized"/> this is the automatically chosen size.</summary>
    public float FontSize
    {
        get => _fontSize;
        set => Set(ref _fontSize, value);
    }

    /// <summary>Whether the text uses the largest size between <see cref="MinSize"/> and <see cref="MaxSize"/> at which it fits.</summary>
    public bool IsAutoSized
    {
        get => _isAutoSized;
        set => Set(ref _isAutoSized, value);
    }

    public float MinSize
    {
        get => _minSize;
        set => Set(ref _minSize, value);
    }

    public float MaxSize
    {
        get => _maxSize;
        set => Set(ref _maxSize, value);
    }

    public UiAnchor Alignment
    {
        get => _alignment;
        set
        {
            if (_alignment == value)
                return;
            _alignment = value;
            MarkVerticesDirty();
        }
    }

    /// <summary>Whether lines are broken at the right edge.</summary>
    public bool Wraps
    {
        get => _wraps;
        set => Set(ref _wraps, value);
    }

    public TextOverflow Overflow
    {
        get => _overflow;
        set
        {
            if (_overflow == value)
                return;
            _overflow = value;
            MarkVerticesDirty();
        }
    }

    /// <summary>Additional space between letters, as a fraction of the font size.</summary>
    public float LetterSpacing
    {
        get => _letterSpacing;
        set => Set(ref _letterSpacing, value);
    }

    /// <summary>Distance between lines, as a multiple of the font's own line distance.</summary>
    public float LineSpacing
    {
        get => _lineSpacing;
        set => Set(ref _lineSpacing, value);
    }

    /// <summary>The width of the text without any wrapping.</summary>
    public float PreferredWidth => Preferred(UiAxis.Horizontal);

    /// <summary>The height of the text at its current width.</summary>
    public float PreferredHeight => Preferred(UiAxis.Vertical);

    public int LayoutPriority => 0;

    /// <summary>Whether tags are parsed.</summary>
    protected abstract bool IsRich { get; }

    internal override bool KeepsToPixels => true;

    internal override bool KeepsMesh =>
        _drawnGlyphVersion == GlyphSheet.Version && _drawnFonts == _fonts && _lastView == Canvas.ViewVersion;

    /// <summary>The texture of the inline pictures.</summary>
    protected internal override Texture? MainTexture =>
        IsRich && SpriteSheet.Standard is { } sheet && sheet.Sprites.Count > 0 && sheet.Sprites[0] is { } sprite ? sprite.Texture : null;

    private ReadOnlySpan<char> Characters => _characters.AsSpan(0, _characterCount);

    /// <summary>Returns the size that a text would have with the current settings.</summary>
    /// <param name="widest">Maximum width of a line.</param>
    public Vector2 GetPreferredSize(ReadOnlySpan<char> text, float widest = float.PositiveInfinity)
    {
        _layout.Parse(text, Setting());
        return _layout.Measure(widest);
    }

    /// <summary>
    /// Returns the local X position at which a character of the first line begins. An index after the last character gives the end of the line.
    /// </summary>
    public float GetCharacterEdge(int index)
    {
        // Measuring another text may have replaced the arrangement.
        Arrange();
        return _layout.EdgeOf(Count(Characters[..Math.Min(index, _characterCount)]), UiRect.Rect);

        static int Count(ReadOnlySpan<char> part)
        {
            int count = 0;
            foreach (char letter in part)
                if (!char.IsLowSurrogate(letter))
                    count++;
            return count;
        }
    }

    /// <summary>Returns the character boundary of the first line that is closest to a position.</summary>
    public int FindCharacter(float x)
    {
        int best = 0;
        for (int i = 1; i <= _characterCount; i++)
            if (
                (i == _characterCount || !char.IsLowSurrogate(_characters[i]))
                && MathF.Abs(GetCharacterEdge(i) - x) < MathF.Abs(GetCharacterEdge(best) - x)
            )
                best = i;
        return best;
    }

    void ILayoutMeasured.Measure(UiAxis axis) { }

    float ILayoutMeasured.GetMinSize(UiAxis axis) => 0f;

    float ILayoutMeasured.GetPreferredSize(UiAxis axis) => Preferred(axis);

    float ILayoutMeasured.GetFlexibleSize(UiAxis axis) => -1f;

    void IBeforeStore.BeforeStore() => _text = Text;

    void IAfterLoad.AfterLoad()
    {
        _characters = _text.ToCharArray();
        _characterCount = _characters.Length;
        _isStringStale = false;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        _all.Add(this);
    }

    protected override void OnDisable()
    {
        _all.Remove(this);
        base.OnDisable();
    }

    protected internal override void OnRectChanged()
    {
        _preferred.Y = -1f;
        base.OnRectChanged();
    }

    protected override void FillMesh(UiMesh mesh)
    {
        Rect rect = UiRect.Rect;
        Arrange();
        if (_isAutoSized)
            _fontSize = _layout.Size;
        _drawnScale = PixelsPerUnit();
        _drawnGlyphVersion = GlyphSheet.Version;
        _drawnFonts = _fonts;
        ReadOnlySpan<UiVertex> corners = _layout.MakeQuads(rect, Color, _drawnScale);
        _hooks.Clear();
        if (SceneObject.MayHave(ComponentTraits.MeshHook))
            SceneObject.GetComponents(_hooks);
        mesh.AddQuads(_hooks.Count == 0 ? corners : RunHooks(corners));
    }

    private void Arrange()
    {
        TextSetting setting = Setting();
        _layout.Parse(Characters, setting);
        _layout.Arrange(UiRect.Rect.Size, setting);
    }

    private ReadOnlySpan<UiVertex> RunHooks(ReadOnlySpan<UiVertex> corners)
    {
        if (_hooked.Length < corners.Length)
            _hooked = new UiVertex[corners.Length];
        corners.CopyTo(_hooked);
        int letters = corners.Length / 4;
        for (int i = 0; i < _hooks.Count; i++)
        {
            _hooks[i].ModifyVertices(ref _hooked, letters);
            letters = _hooked.Length / 4;
        }
        return _hooked;
    }

    private TextSetting Setting() =>
        new()
        {
            Font = _font.Alive ?? Font.Standard,
            Size = _fontSize,
            MinSize = _minSize,
            MaxSize = _maxSize,
            IsAutoSized = _isAutoSized,
            Wraps = _wraps,
            Overflow = _overflow,
            Alignment = _alignment,
            LetterSpacing = _letterSpacing,
            LineSpacing = _lineSpacing,
            IsRich = IsRich,
        };

    private float Preferred(UiAxis axis)
    {
        float widest = axis == UiAxis.Horizontal || !_wraps ? float.PositiveInfinity : UiRect.Size.X;
        int i = (int)axis;
        if (_preferred[i] < 0f || (i == 1 && _preferredFor != widest))
        {
            _preferred[i] = _characterCount == 0 ? 0f : GetPreferredSize(Characters, widest)[i];
            if (i == 1)
                _preferredFor = widest;
        }
        return _preferred[i];
    }

    private void MarkTextDirty()
    {
        _preferred = new Vector2(-1f, -1f);
        MarkVerticesDirty();
        MarkLayoutDirty();
    }

    private void Set<T>(ref T field, T value)
        where T : struct, IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        MarkTextDirty();
    }
}
