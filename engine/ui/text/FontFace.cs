using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Engine;

/// <summary>A glyph of one face. Its advance is a fraction of the font size.</summary>
internal readonly record struct FaceGlyph(ushort Id, float Advance);

/// <summary>A glyph of a shaped word. Its advance and offset are fractions of the font size.</summary>
/// <param name="CharacterIndex">Index of the first character that the glyph represents.</param>
internal readonly record struct ShapedGlyph(ushort Id, int CharacterIndex, float Advance, Vector2 Offset);

/// <summary>A typeface and its metrics, which are fractions of the font size.</summary>
internal sealed class FontFace
{
    private const float MeasureSize = 1000f;
    private const float MinShift = 0.03f;

    /// <summary>Maximum number of cached outlines, and initial capacity of the kerning cache.</summary>
    private const int CacheSize = 512;

    /// <summary>Last code point of the scripts that need kerning.</summary>
    private const int LastKernedCodePoint = 0x52F;

    private static readonly Buffer _buffer = new();

    private readonly SKTypeface _typeface;
    private readonly SKFont _font;
    private readonly FaceGlyph[] _latin = new FaceGlyph[0x180];
    private readonly Dictionary<int, FaceGlyph> _glyphs = [];

    // Some slanted faces draw their q too far to the left, over the previous letter.
    private readonly ushort _q;
    private readonly float _qShift;

    private readonly Dictionary<uint, float> _kerning = new(CacheSize);

    /// <summary>Cached outlines at the size <see cref="MeasureSize"/>; null for glyphs without an outline.</summary>
    private readonly Dictionary<ushort, SKPath?> _outlines = [];
    private readonly SKPath _scaled = new();
    private HarfBuzzSharp.Font? _shaper;
    private ShapedGlyph[] _shaped = [];

    public readonly int Number;
    public readonly int Weight;
    public readonly bool IsSlanted;
    public readonly float Ascent;
    public readonly float Descent;
    public readonly float CapHeight;
    public readonly float StrikePosition;
    public readonly float LineThickness;

    public FontFace(SKTypeface typeface, int weight, bool slanted, int number)
    {
        _typeface = typeface;
        Weight = weight;
        IsSlanted = slanted;
        Number = number;
        _font = new SKFont(typeface, MeasureSize)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
            LinearMetrics = true,
        };
        SKFontMetrics metrics = _font.Metrics;
        Ascent = -metrics.Ascent / MeasureSize;
        Descent = metrics.Descent / MeasureSize;
        CapHeight = metrics.CapHeight > 0f ? metrics.CapHeight / MeasureSize : 0.7f;
        StrikePosition = metrics.StrikeoutPosition is { } strike ? -strike / MeasureSize : CapHeight * 0.45f;
        LineThickness = Maths.Clamp((metrics.UnderlineThickness ?? 60f) / MeasureSize, 0.04f, 0.09f);
        Array.Fill(_latin, new FaceGlyph(0, float.NaN));
        if (slanted)
        {
            _q = _font.GetGlyph('q');
            _qShift = MathF.Min(GetLeftEdge('d'), GetLeftEdge('g')) - GetLeftEdge('q');
        }
        if (_qShift < MinShift)
            _qShift = 0f;
    }

    public bool IsSame(SKTypeface typeface, int weight, bool slanted) =>
        Weight == weight && IsSlanted == slanted && (ReferenceEquals(typeface, _typeface) || HasSameStyle(typeface));

    /// <summary>Returns the glyph of a character; glyph 0 if the face lacks the character.</summary>
    public FaceGlyph GetGlyph(int codePoint)
    {
        if ((uint)codePoint < (uint)_latin.Length)
        {
            ref FaceGlyph glyph = ref _latin[codePoint];
            if (float.IsNaN(glyph.Advance))
                glyph = Measure(codePoint);
            return glyph;
        }
        if (!_glyphs.TryGetValue(codePoint, out FaceGlyph other))
        {
            other = Measure(codePoint);
            _glyphs[codePoint] = other;
        }
        return other;
    }

    /// <summary>Returns the kerning between two characters; negative if they move closer.</summary>
    public float GetKerning(int left, int right)
    {
        if (left > LastKernedCodePoint || right > LastKernedCodePoint || left <= ' ' || right <= ' ')
            return 0f;
        uint key = ((uint)left << 16) | (uint)right;
        if (!_kerning.TryGetValue(key, out float distance))
        {
            distance = MeasureKerning(left, right);
            _kerning[key] = distance;
        }
        return distance;
    }

    /// <summary>Returns the glyphs of a word in reading order. They are valid until the next call.</summary>
    public ReadOnlySpan<ShapedGlyph> ShapeWord(ReadOnlySpan<TextItem> letters)
    {
        _buffer.Reset();
        _buffer.ContentType = ContentType.Unicode;
        for (int i = 0; i < letters.Length; i++)
            _buffer.Add(letters[i].CodePoint, i);
        Shape();
        if (_buffer.Direction == Direction.RightToLeft)
            _buffer.Reverse();
        ReadOnlySpan<GlyphInfo> glyphs = _buffer.GetGlyphInfoSpan();
        ReadOnlySpan<GlyphPosition> places = _buffer.GetGlyphPositionSpan();
        if (_shaped.Length < glyphs.Length)
            _shaped = new ShapedGlyph[glyphs.Length * 2];
        for (int i = 0; i < glyphs.Length; i++)
        {
            _shaped[i] = new ShapedGlyph(
                (ushort)glyphs[i].Codepoint,
                (int)glyphs[i].Cluster,
                places[i].XAdvance / MeasureSize,
                new Vector2(places[i].XOffset, places[i].YOffset) / MeasureSize
            );
        }
        return _shaped.AsSpan(0, glyphs.Length);
    }

    /// <summary>Returns the outline of a glyph, or null if it has none. The next call overwrites the path.</summary>
    public SKPath? GetOutline(ushort glyph, float pixels)
    {
        bool isKept = _outlines.TryGetValue(glyph, out SKPath? outline);
        if (!isKept)
        {
            outline = ReadOutline(glyph);
            isKept = _outlines.Count < CacheSize;
            if (isKept)
                _outlines[glyph] = outline;
            if (isKept && IsDigit(glyph))
                CacheDigits();
        }
        if (outline is null)
            return null;
        float scale = pixels / MeasureSize;
        outline.Transform(SKMatrix.CreateScaleTranslation(scale, scale, glyph == _q ? _qShift * pixels : 0f, 0f), _scaled);
        if (!isKept)
            outline.Dispose();
        return _scaled;
    }

    private bool HasSameStyle(SKTypeface typeface) =>
        typeface.FamilyName == _typeface.FamilyName
        && typeface.FontWeight == _typeface.FontWeight
        && typeface.FontSlant == _typeface.FontSlant;

    private SKPath? ReadOutline(ushort glyph)
    {
        SKPath? path = _font.GetGlyphPath(glyph);
        if (path is not { IsEmpty: true })
            return path;
        path.Dispose();
        return null;
    }

    private bool IsDigit(ushort glyph)
    {
        for (char digit = '0'; digit <= '9'; digit++)
            if (GetGlyph(digit).Id == glyph)
                return true;
        return false;
    }

    /// <summary>Caches the outlines of all digits at once, so that changing numbers don't allocate later.</summary>
    private void CacheDigits()
    {
        for (char digit = '0'; digit <= '9'; digit++)
        {
            ushort glyph = GetGlyph(digit).Id;
            if (!_outlines.ContainsKey(glyph))
                _outlines[glyph] = ReadOutline(glyph);
        }
    }

    private float GetLeftEdge(int codePoint)
    {
        using SKPath? path = _font.GetGlyphPath(_font.GetGlyph(codePoint));
        return path is null ? 0f : path.Bounds.Left / MeasureSize;
    }

    private FaceGlyph Measure(int codePoint)
    {
        ushort id = _font.GetGlyph(codePoint);
        return new FaceGlyph(id, _font.GetGlyphWidths([id])[0] / MeasureSize);
    }

    private float MeasureKerning(int left, int right)
    {
        _buffer.Reset();
        _buffer.AddCodepoints([left, right]);
        Shape();
        // The shaper may join the pair into a ligature, which has no kerning.
        if (_buffer.Length != 2)
            return 0f;
        return _buffer.GetGlyphPositionSpan()[0].XAdvance / MeasureSize - GetGlyph(left).Advance;
    }

    private void Shape()
    {
        _buffer.GuessSegmentProperties();
        (_shaper ??= OpenShaper()).Shape(_buffer);
    }

    private unsafe HarfBuzzSharp.Font OpenShaper()
    {
        using SKStreamAsset stream = _typeface.OpenStream(out int index);
        byte[] content = new byte[stream.Length];
        stream.Read(content, content.Length);
        // The shaper needs its own copy, because the array may move in memory later.
        fixed (byte* start = content)
        {
            using var blob = new Blob((nint)start, content.Length, MemoryMode.Duplicate);
            var face = new Face(blob, index);
            var font = new HarfBuzzSharp.Font(face);
            font.SetScale((int)MeasureSize, (int)MeasureSize);
            return font;
        }
    }
}
