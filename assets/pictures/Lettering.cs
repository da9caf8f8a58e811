using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>Bold text on objects in the world: cars, boards, walls.</summary>
public static class Lettering
{
    /// <summary>The typeface for all content.</summary>
    public const string Family = "Inter";

    private const int Weight = 900;

    internal static readonly SKTypeface Upright = Find(slanted: false), Slanted = Find(slanted: true);

    /// <summary>The typeface that is actually used, because the intended one may not be installed.</summary>
    internal static string FamilyInUse => Slanted.FamilyName;

    /// <summary>Draws a line centred on a point. The height is that of capitals, in the canvas's units.</summary>
    public static void Write(SKCanvas canvas, string text, float x, float y, float height, Color color)
    {
        // The font size is large, because hinting would distort small letters.
        using var font = new SKFont(Slanted, 200f) { Hinting = SKFontHinting.None, Subpixel = true };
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

    private static SKTypeface Find(bool slanted) => Fonts.Match(Family, Weight, slanted) ?? Fonts.GetDefaultTypeface(Weight, slanted);
}
