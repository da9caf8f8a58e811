namespace Engine;

/// <summary>What happens to text that doesn't fit its rectangle.</summary>
public enum TextOverflow
{
    /// <summary>The text continues beyond the edges.</summary>
    Overflow = 0,

    /// <summary>The text ends with an ellipsis.</summary>
    Ellipsis = 1,

    /// <summary>Text that doesn't fit is omitted.</summary>
    Cut = 2,
}

/// <summary>The settings of a text layout.</summary>
internal struct TextSetting
{
    public Font Font;
    public float Size;
    public float MinSize;
    public float MaxSize;
    public bool IsAutoSized;
    public bool Wraps;
    public TextOverflow Overflow;
    public UiAnchor Alignment;
    public float LetterSpacing;

    /// <summary>Distance between lines, as a multiple of the font's own line distance.</summary>
    public float LineSpacing;
    public bool IsRich;
}

/// <summary>Breaks a text into lines and positions its glyphs. Reuses its buffers, so that changing text doesn't allocate.</summary>
internal sealed partial class TextLayout
{
    /// <summary>Height of an inline picture as a fraction of the font size.</summary>
    public const float SpriteHeight = 0.9f;

    /// <summary>How far inline pictures reach below the baseline, which centres them on capital letters.</summary>
    private const float SpriteDrop = 0.09f;

    private const int EllipsisCodePoint = 0x2026;
    private const float Tolerance = 0.01f;

    private struct Line
    {
        public int First;
        public int End;
        public float Width;

        /// <summary>The size of the largest characters in the line, in units.</summary>
        public float Size;
    }

    private TextItem[] _items = [];
    private Line[] _lines = new Line[1];
    private int _itemCount;
    private int _lineCount;
    private TextSetting _setting;
    private Vector2 _area;

    /// <summary>The font size in use, including an automatically chosen one.</summary>
    public float Size { get; private set; }

    /// <summary>
    /// Parses a text. Must be called before each <see cref="Measure"/> or <see cref="Arrange"/>, because arranging changes the result.
    /// </summary>
    public void Parse(ReadOnlySpan<char> text, in TextSetting setting)
    {
        _setting = setting;
        _itemCount = TextMarkup.Parse(text, setting.IsRich, setting.Font, ref _items);
        ShapeWords();
    }

    /// <summary>Returns the size of the text, with lines broken at a maximum width.</summary>
    public Vector2 Measure(float widest)
    {
        BreakLines(_setting.IsAutoSized ? _setting.MaxSize : _setting.Size, widest);
        return Extent();
    }

    public void Arrange(Vector2 area, in TextSetting setting)
    {
        _setting = setting;
        _area = area;
        float widest = setting.Wraps ? area.X : float.PositiveInfinity;
        if (setting.IsAutoSized)
            FindFittingSize(widest);
        else
            BreakLines(setting.Size, widest);
        if (setting.Overflow != TextOverflow.Overflow)
            Truncate(widest);
        if (_hasShapedWords)
            ReorderRightToLeftText();
    }

    /// <summary>Returns the X position at which a character of the first line begins.</summary>
    /// <param name="item">The character's index. An index after the last character gives the end of the line.</param>
    public float EdgeOf(int item, Rect rect)
    {
        Line line = _lines[0];
        float start = rect.XMin + (rect.Width - line.Width) * AlignX;
        if (line.End == line.First)
            return start;
        // Convert the index, because a character with several glyphs has several items.
        for (int i = line.First; i <= item && i < line.End; i++)
            if ((_items[i].Marks & TextMarks.SameLetter) != 0)
                item++;
        bool isPast = item >= line.End;
        TextItem at = _items[isPast ? line.End - 1 : item];
        return start + at.X + (isPast == ((at.Marks & TextMarks.RightToLeft) != 0) ? 0f : at.Width);
    }

    private float AlignX => (int)_setting.Alignment % 3 * 0.5f;
    private float AlignY => (int)_setting.Alignment / 3 * 0.5f;

    private float LineHeight(float size) => size * (_setting.Font.Face.Ascent + _setting.Font.Face.Descent);

    private Vector2 Extent()
    {
        float width = 0f;
        for (int i = 0; i < _lineCount; i++)
            width = MathF.Max(width, _lines[i].Width);
        return new Vector2(width, HeightOf(_lineCount));
    }

    private float HeightOf(int lines)
    {
        float height = 0f;
        for (int i = 0; i < lines; i++)
            height += LineHeight(_lines[i].Size) * (i == 0 ? 1f : _setting.LineSpacing);
        return height;
    }

    /// <summary>Uses the largest size, in steps of half a unit, at which the text fits.</summary>
    private void FindFittingSize(float widest)
    {
        int low = (int)(_setting.MinSize * 2f);
        int high = Math.Max(low, (int)(_setting.MaxSize * 2f));
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            if (Fits(middle * 0.5f, widest))
                low = middle;
            else
                high = middle - 1;
        }
        BreakLines(low * 0.5f, widest);
    }

    private bool Fits(float size, float widest)
    {
        bool keepsWords = BreakLines(size, widest);
        Vector2 extent = Extent();
        return keepsWords && extent.X <= _area.X + Tolerance && extent.Y <= _area.Y + Tolerance;
    }

    /// <summary>Removes what doesn't fit, and adds an ellipsis if configured.</summary>
    private void Truncate(float widest)
    {
        int lines = _lineCount;
        while (lines > 1 && HeightOf(lines) > _area.Y + Tolerance)
            lines--;
        bool isTooLong = lines < _lineCount;
        for (int i = 0; i < lines && !isTooLong; i++)
            isTooLong = _lines[i].Width > _area.X + Tolerance;
        if (!isTooLong)
            return;

        _lineCount = lines;
        for (int i = 0; i < lines; i++)
        {
            bool isLast = i == lines - 1;
            if (isLast || _lines[i].Width > _area.X + Tolerance)
                Shorten(ref _lines[i], isLast && _setting.Overflow == TextOverflow.Ellipsis);
        }
    }

    private void Shorten(ref Line line, bool addsDots)
    {
        FaceGlyph dots = _setting.Font.Face.GetGlyph(EllipsisCodePoint);
        float room = _area.X - (addsDots ? dots.Advance * line.Size : 0f);
        int end = line.End;
        while (end > line.First && (_items[end - 1].IsBlank || _items[end - 1].X + _items[end - 1].Width > room + Tolerance))
            end--;
        line.End = end;
        line.Width = end > line.First ? _items[end - 1].X + _items[end - 1].Width : 0f;
        if (!addsDots)
            return;

        // The ellipsis takes the place of the first omitted item.
        if (end == _items.Length)
            Array.Resize(ref _items, end + 4);
        TextItem sign = end > line.First ? _items[end - 1] : new TextItem { Scale = 1f };
        sign.Face = _setting.Font.Face;
        sign.CodePoint = EllipsisCodePoint;
        sign.Glyph = dots.Id;
        sign.Sprite = -1;
        sign.Advance = dots.Advance;
        sign.Marks = sign.Marks & TextMarks.HasColor;
        sign.Rise = 0f;
        sign.Shift = 0f;
        sign.X = line.Width;
        sign.Width = dots.Advance * sign.SizeAt(Size);
        _items[end] = sign;
        line.End = end + 1;
        line.Width += sign.Width;
    }
}
