using SkiaSharp;

namespace Zorvik.Assets.Ui;

/// <summary>The white shapes that screens are put together from, drawn once onto one texture and coloured where they are used.</summary>
public static class UiShapes
{
    private const int Side = 1024;
    private const int Gap = 8;

    private static readonly SKBitmap _bitmap = new(new SKImageInfo(Side, Side, SKColorType.Alpha8, SKAlphaType.Premul));
    private static readonly SKCanvas _canvas = new(_bitmap);
    private static readonly Texture _texture = new(Side, Side, mipMaps: true) { Name = "UiShapes", Wrap = WrapMode2D.Clamp, Filter = FilterMode.Trilinear };
    private static int _x = Gap, _y = Gap, _rowHeight;

    /// <summary>A panel with round corners of 12 units; its middle stretches.</summary>
    public static readonly Sprite Round = Draw(96, 96, 36, canvas => canvas.DrawRoundRect(0f, 0f, 96f, 96f, 36f, 36f, Ink()));

    /// <summary>The edge of such a panel.</summary>
    public static readonly Sprite Outline = Draw(96, 96, 36, canvas => canvas.DrawRoundRect(3f, 3f, 90f, 90f, 33f, 33f, Pen(6f)));

    /// <summary>What a panel throws on the ground behind it.</summary>
    public static readonly Sprite Shadow = Draw(224, 224, 104, canvas =>
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 22f);
        using SKPaint paint = Ink();
        paint.MaskFilter = blur;
        canvas.DrawRoundRect(56f, 56f, 112f, 112f, 36f, 36f, paint);
    });

    public static readonly Sprite Disc = Draw(96, 96, 0, canvas => canvas.DrawCircle(48f, 48f, 48f, Ink()));
    public static readonly Sprite Ring = Draw(96, 96, 0, canvas => canvas.DrawCircle(48f, 48f, 42f, Pen(10f)));
    public static readonly Sprite Check = DrawLine(96, 14f, (20f, 50f), (41f, 71f), (78f, 26f));

    /// <summary>A filled box with the check cut out of it.</summary>
    public static readonly Sprite Ticked = Draw(96, 96, 0, canvas =>
    {
        canvas.DrawRoundRect(0f, 0f, 96f, 96f, 22f, 22f, Ink());
        using var path = new SKPathBuilder();
        path.MoveTo(26f, 50f);
        path.LineTo(42f, 66f);
        path.LineTo(71f, 32f);
        using SKPath shape = path.Detach();
        using SKPaint paint = Pen(13f);
        paint.BlendMode = SKBlendMode.DstOut;
        canvas.DrawPath(shape, paint);
    });

    public static readonly Sprite Next = DrawLine(96, 14f, (36f, 20f), (64f, 48f), (36f, 76f));
    public static readonly Sprite Down = DrawLine(96, 14f, (20f, 36f), (48f, 64f), (76f, 36f));
    public static readonly Sprite Cross = DrawLines(96, 14f, [(24f, 24f), (72f, 72f)], [(72f, 24f), (24f, 72f)]);

    /// <summary>Fades from nothing on the left to full on the right.</summary>
    public static readonly Sprite Fade = Draw(128, 16, 0, canvas =>
    {
        using SKPaint paint = Ink();
        SKColor[] colors = [SKColors.Transparent, SKColors.White];
        paint.Shader = SKShader.CreateLinearGradient(new SKPoint(0f, 0f), new SKPoint(128f, 0f), colors, SKShaderTileMode.Clamp);
        canvas.DrawRect(0f, 0f, 128f, 16f, paint);
    });

    /// <summary>Slanted bars, for speed.</summary>
    public static readonly Sprite Bars = Draw(256, 64, 0, canvas =>
    {
        for (int i = 0; i < 4; i++)
        {
            using var path = new SKPathBuilder();
            float x = i * 64f;
            path.MoveTo(x, 64f);
            path.LineTo(x + 32f, 64f);
            path.LineTo(x + 46f, 0f);
            path.LineTo(x + 14f, 0f);
            path.Close();
            using SKPath shape = path.Detach();
            canvas.DrawPath(shape, Ink());
        }
    });

    /// <summary>Units for a pixel of the shapes' borders: corners are drawn three times as large as they appear.</summary>
    public const float BorderScale = 1f / 3f;

    static UiShapes() => Copy();

    private static SKPaint Ink() => new() { IsAntialias = true, Color = SKColors.White };

    private static SKPaint Pen(float width) => new()
    {
        IsAntialias = true, Color = SKColors.White, IsStroke = true, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };

    private static Sprite DrawLine(int side, float width, params (float X, float Y)[] points) => DrawLines(side, width, points);

    private static Sprite DrawLines(int side, float width, params (float X, float Y)[][] lines) => Draw(side, side, 0, canvas =>
    {
        foreach ((float X, float Y)[] points in lines)
        {
            using var path = new SKPathBuilder();
            path.MoveTo(points[0].X, points[0].Y);
            foreach ((float x, float y) in points.Skip(1)) path.LineTo(x, y);
            using SKPath shape = path.Detach();
            canvas.DrawPath(shape, Pen(width));
        }
    });

    private static Sprite Draw(int width, int height, int border, Action<SKCanvas> draw)
    {
        if (_x + width + Gap > Side) (_x, _y, _rowHeight) = (Gap, _y + _rowHeight + Gap, 0);
        _canvas.Save();
        _canvas.Translate(_x, _y);
        _canvas.ClipRect(new SKRect(0f, 0f, width, height));
        draw(_canvas);
        _canvas.Restore();
        var place = new Rect(_x, Side - _y - height, width, height);
        var sprite = new Sprite(_texture, place, new Vector2(0.5f, 0.5f), border: new Vector4(border, border, border, border));
        _x += width + Gap;
        _rowHeight = Math.Max(_rowHeight, height);
        return sprite;
    }

    /// <summary>White everywhere, so that edges don't darken where they thin out.</summary>
    private static void Copy()
    {
        ReadOnlySpan<byte> alpha = _bitmap.GetPixelSpan();
        var pixels = new Color32[Side * Side];
        for (int row = 0; row < Side; row++)
            for (int x = 0; x < Side; x++) pixels[(Side - 1 - row) * Side + x] = new Color32(255, 255, 255, alpha[row * _bitmap.RowBytes + x]);
        _texture.SetPixels(pixels);
    }
}
