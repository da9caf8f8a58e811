using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>Draws bold text in pictures, for example on cars, boards and icons.</summary>
public static class Lettering
{
    /// <summary>The typeface of text in pictures.</summary>
    public const string Family = "Inter";

    private const int Weight = 900;

    internal static readonly SKTypeface Upright = Find(slanted: false);
    internal static readonly SKTypeface Slanted = Find(slanted: true);

    /// <summary>The typeface in use: <see cref="Family"/>, or a substitute if that isn't installed.</summary>
    internal static string FamilyInUse => Slanted.FamilyName;

    /// <summary>Draws one line of text, centred on a point.</summary>
    /// <param name="height">Height of capital letters, in the canvas's units.</param>
    public static void Write(SKCanvas canvas, string text, float x, float y, float height, Color color)
    {
        // The letters are drawn in a large size and scaled down, because they would be distorted in a small size.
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
