using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>Bold slanted writing on things of the world: cars, boards, walls.</summary>
public static class Lettering
{
    private static readonly SKTypeface _face =
        SKFontManager.Default.MatchFamily("Inter", new SKFontStyle(900, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Italic))
        ?? SKTypeface.Default;

    /// <summary>Writes a line around a point; its capitals are as high as told, in the canvas's units.</summary>
    public static void Write(SKCanvas canvas, string text, float x, float y, float height, Color color)
    {
        // Hinted for a large size, or small letters would come out crooked.
        using var font = new SKFont(_face, 200f) { Hinting = SKFontHinting.None, Subpixel = true };
        using SKPath letters = font.GetTextPath(text);
        SKRect box = letters.TightBounds;
        float scale = height / font.Metrics.CapHeight;
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.Translate(-box.MidX, font.Metrics.CapHeight * 0.5f);
        using SKPaint paint = Picture.Fill(color);
        canvas.DrawPath(letters, paint);
    }
}
