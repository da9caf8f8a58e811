using SkiaSharp;

namespace Zorvik.Assets;

/// <summary>Bold writing on things of the world: cars, boards, walls.</summary>
public static class Lettering
{
    /// <summary>The typeface that all content is meant to be written with.</summary>
    public const string Family = "Inter";

    private const int Weight = 900;

    internal static readonly SKTypeface Upright = Find(slanted: false), Slanted = Find(slanted: true);

    /// <summary>What stands in for it where it isn't installed.</summary>
    internal static string FamilyInUse => Slanted.FamilyName;

    /// <summary>Writes a line around a point; its capitals are as high as told, in the canvas's units.</summary>
    public static void Write(SKCanvas canvas, string text, float x, float y, float height, Color color)
    {
        // Hinted for a large size, or small letters would come out crooked.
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

    private static SKTypeface Find(bool slanted) => Fonts.Match(Family, Weight, slanted) ?? Fonts.StandIn(Weight, slanted);
}
