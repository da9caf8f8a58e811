using SkiaSharp;

namespace Engine;

/// <summary>Position of a glyph on the sheet and its offset from the pen, in pixels.</summary>
internal struct SheetGlyph
{
    public short X;
    public short Y;
    public short Width;
    public short Height;
    public short Left;
    public short Bottom;
}

/// <summary>A texture with the glyphs of all texts. Each glyph is rasterised when a text first needs it.</summary>
internal static class GlyphSheet
{
    /// <summary>Number of subpixel positions at which small glyphs can start.</summary>
    public const int SubpixelSteps = 4;

    private const int MinSide = 1024;
    private const int MaxSide = 4096;
    private const int Gap = 1;
    private const int MaxGlyphSize = 512;

    private struct Shelf
    {
        public int Y;
        public int Height;
        public int Used;
    }

    // These collections are large enough for all menus, so that they don't have to grow later.
    private static readonly Dictionary<ulong, SheetGlyph> _glyphs = new(2048);
    private static readonly List<Shelf> _shelves = new(64);
    private static readonly byte[] _flipped = new byte[MaxGlyphSize * MaxGlyphSize];
    private static int _top;
    private static SKBitmap? _bitmap;
    private static SKCanvas? _canvas;
    private static SKPaint? _paint;

    public static int Side { get; private set; } = MinSide;

    public static Texture Texture { get; private set; } = MakeTexture();

    /// <summary>Incremented when glyphs move on the sheet. All text must be rebuilt then.</summary>
    public static int Version { get; private set; }

    /// <summary>Returns a glyph, and rasterises it if it isn't on the sheet yet.</summary>
    /// <param name="eighths">Font size in eighths of a pixel.</param>
    /// <param name="quarter">Horizontal shift in quarters of a pixel.</param>
    public static SheetGlyph Get(FontFace face, ushort glyph, int eighths, int quarter)
    {
        ulong key = ((ulong)face.Number << 40) | ((ulong)glyph << 24) | ((ulong)(uint)eighths << 4) | (uint)quarter;
        if (!_glyphs.TryGetValue(key, out SheetGlyph found))
            _glyphs[key] = found = Draw(face, glyph, eighths / 8f, quarter / (float)SubpixelSteps);
        return found;
    }

    private static SheetGlyph Draw(FontFace face, ushort glyph, float pixels, float shift)
    {
        if (face.GetOutline(glyph, pixels) is not { } outline)
            return default;
        SKRect bounds = outline.TightBounds;
        int left = (int)MathF.Floor(bounds.Left + shift);
        int right = (int)MathF.Ceiling(bounds.Right + shift);
        int top = (int)MathF.Floor(bounds.Top);
        int bottom = (int)MathF.Ceiling(bounds.Bottom);
        int width = Math.Min(right - left, MaxGlyphSize);
        int height = Math.Min(bottom - top, MaxGlyphSize);
        if (width <= 0 || height <= 0)
            return default;
        (int x, int y) = Reserve(width + Gap * 2, height + Gap * 2);

        _bitmap ??= new SKBitmap(new SKImageInfo(MaxGlyphSize, MaxGlyphSize, SKColorType.Alpha8, SKAlphaType.Premul));
        _canvas ??= new SKCanvas(_bitmap);
        _paint ??= new SKPaint { IsAntialias = true, Color = SKColors.White };
        _canvas.Save();
        _canvas.ClipRect(new SKRect(0f, 0f, width, height));
        _canvas.Clear(SKColors.Transparent);
        _canvas.Translate(shift - left, -top);
        _canvas.DrawPath(outline, _paint);
        _canvas.Restore();

        ReadOnlySpan<byte> drawn = _bitmap.GetPixelSpan();
        Span<byte> turned = _flipped.AsSpan(0, width * height);
        for (int row = 0; row < height; row++)
            drawn.Slice(row * _bitmap.RowBytes, width).CopyTo(turned[((height - 1 - row) * width)..]);
        Texture.SetBlock(x + Gap, y + Gap, width, height, turned);
        return new SheetGlyph
        {
            X = (short)(x + Gap),
            Y = (short)(y + Gap),
            Width = (short)width,
            Height = (short)height,
            Left = (short)left,
            Bottom = (short)-bottom,
        };
    }

    /// <summary>Reserves space on the sheet. Glyphs of similar height share a shelf.</summary>
    private static (int X, int Y) Reserve(int width, int height)
    {
        int best = -1;
        for (int i = 0; i < _shelves.Count; i++)
        {
            Shelf shelf = _shelves[i];
            if (shelf.Height < height || shelf.Height > height * 5 / 4 + 4 || shelf.Used + width > Side)
                continue;
            if (best < 0 || shelf.Height < _shelves[best].Height)
                best = i;
        }
        if (best < 0)
        {
            int shelfHeight = (height + 3) & ~3;
            if (_top + shelfHeight > Side)
                ClearAndGrow();
            _shelves.Add(new Shelf { Y = _top, Height = shelfHeight });
            _top += shelfHeight;
            best = _shelves.Count - 1;
        }
        Shelf chosen = _shelves[best];
        (int, int) place = (chosen.Used, chosen.Y);
        chosen.Used += width;
        _shelves[best] = chosen;
        return place;
    }

    private static void ClearAndGrow()
    {
        if (Side < MaxSide)
            Side *= 2;
        Texture = MakeTexture();
        _glyphs.Clear();
        _shelves.Clear();
        _top = 0;
        Version++;
    }

    private static Texture MakeTexture() => new(Side, Side, TextureFormat.Alpha8) { Name = "Letters", Wrap = WrapMode2D.Clamp };
}
