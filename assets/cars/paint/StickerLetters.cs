using System.Globalization;
using SkiaSharp;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;

namespace Zorvik.Assets.Cars.Paint;

/// <summary>The fonts for names and numbers on cars, with all capital letters of Latin names.</summary>
internal sealed class StickerLetters : ContentPiece
{
    // Width, height and gap of the characters in pixels, and the number of characters in a row of the texture.
    private const int Width = 48;
    private const int Height = 72;
    private const int Gap = 2;
    private const int Columns = 12;

    private const float CapHeight = 48f;
    private const float MaxWidth = Width - 2f;

    /// <summary>Widens the characters to fill their area better.</summary>
    private const float Stretch = 1.1f;

    /// <summary>The last character of the Latin blocks that names use.</summary>
    private const char LastCharacter = '\u017F';

    private static char[] Characters =>
        Enumerable
            .Range('!', LastCharacter - '!')
            .Select(static code => (char)code)
            .Where(static letter =>
                char.GetUnicodeCategory(letter) is UnicodeCategory.UppercaseLetter or UnicodeCategory.DecimalDigitNumber
                || "!#&'*+-./?_ßĸŉſ".Contains(letter)
            )
            .ToArray();

    public static string PathOf(StickerFont font) => $"Vehicles/Letters/{font}";

    public override void Build(ContentOutput content)
    {
        foreach (StickerFont font in Enum.GetValues<StickerFont>())
        {
            char[] letters = Characters;
            var glyphs = new List<StickerGlyph>();
            int rows = (letters.Length + Columns - 1) / Columns;
            Texture atlas = Picture.Draw($"Letters {font}", Columns * (Width + Gap), rows * (Height + Gap), canvas =>
            {
                for (int i = 0; i < letters.Length; i++)
                {
                    float x = i % Columns * (Width + Gap);
                    float y = i / Columns * (Height + Gap);
                    using var restore = new SKAutoCanvasRestore(canvas);
                    canvas.ClipRect(SKRect.Create(x, y, Width, Height));
                    Write(canvas, font, $"{letters[i]}", x + Width * 0.5f, y + Height * 0.5f, CapHeight, Color.White, MaxWidth, Stretch);
                    glyphs.Add(new StickerGlyph(letters[i], x, y, Width, Height));
                }
            });
            Color32[] pixels = atlas.GetPixels32();
            for (int i = 0; i < pixels.Length; i++)
                pixels[i] = new Color32(255, 255, 255, pixels[i].A);
            atlas.SetPixels(pixels);
            string path = $"{PathOf(font)} letters";
            content.Resource(path, atlas);
            content.Resource(PathOf(font), content.Data<StickerFontAsset>($"{font}", asset =>
                {
                    asset._atlasPath = path;
                    asset._glyphs = glyphs;
                }));
        }
    }

    /// <summary>Writes a text centred at a point, with this height for capitals.</summary>
    /// <param name="widest">Wider texts are compressed.</param>
    /// <param name="stretch">Horizontal scale of the characters.</param>
    public static void Write(
        SKCanvas canvas,
        StickerFont font,
        string text,
        float x,
        float y,
        float height,
        Color color,
        float widest = float.MaxValue,
        float stretch = 1f
    )
    {
        using var face = new SKFont(font == StickerFont.Default ? Lettering.Slanted : Lettering.Upright, 200f)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
        };
        using SKPath letters = face.GetTextPath(text);
        SKRect box = letters.TightBounds;
        float cap = face.Metrics.CapHeight;
        float scale = height / cap;
        float rim = font == StickerFont.Oval ? cap * 0.1f : 0f;
        using var restore = new SKAutoCanvasRestore(canvas);
        canvas.Translate(x, y);
        canvas.Scale(MathF.Min(scale * stretch, widest / (box.Width + rim)), scale * cap / (cap + rim));
        canvas.Translate(-box.MidX, cap * 0.5f);
        if (font == StickerFont.OldSchoolKivo)
        {
            // Three lines cut through the lower half.
            using var gaps = new SKPathBuilder();
            for (int i = 0; i < 3; i++)
                gaps.AddRect(SKRect.Create(box.Left - 10f, -cap * (0.14f + i * 0.15f), box.Width + 20f, cap * (0.055f - i * 0.012f)));
            using SKPath cut = gaps.Detach();
            canvas.ClipPath(cut, SKClipOperation.Difference, antialias: true);
        }
        using SKPaint paint = Picture.Fill(color);
        if (rim > 0f)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = rim;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        canvas.DrawPath(letters, paint);
    }
}
