/*
 * Checks where KivoCustomizer puts the characters of a text on a car and which part of the font
 * atlas each one shows. The constructor builds a tiny font whose glyph sizes make the expected
 * fractions easy to work out, and both tests lay out text in three places with it.
 */
using Zorvik.Kivo.Customization;

namespace Zorvik.Tests.Customization;

/// <summary>Names and numbers on cars.</summary>
public sealed class CarLetterTests : GameTest
{
    private readonly StickerFontAsset _font = DataAsset.Create<StickerFontAsset>();

    public CarLetterTests()
    {
        _font.Atlas = new Texture(100, 50);
        // Each glyph has its character, left, top, width and height in pixels. B is exactly twice
        // the size of I, and ? is left out on purpose.
        _font._glyphs = [new('A', 0f, 0f, 20f, 30f), new('B', 20f, 10f, 20f, 30f), new('I', 40f, 0f, 10f, 15f)];
    }

    /// <summary>
    /// Three places have their middles at 1/6, 1/2 and 5/6. Two letters are centred as a group, at
    /// 1/3 and 2/3. An unknown character takes up a place but yields no letter, so "A?B" uses the
    /// outer two.
    /// </summary>
    [Fact]
    public void LettersPaintedOnACarAreCentredInTheirPlace()
    {
        // A character that the font lacks leaves a gap.
        (string Text, Vector2 Direction, Vector2[] Middles)[] cases =
        [
            ("ABA", Vector2.Right, [new(1f / 6f, 0.5f), new(0.5f, 0.5f), new(5f / 6f, 0.5f)]),
            ("A", Vector2.Right, [new(0.5f, 0.5f)]),
            ("A?B", Vector2.Right, [new(1f / 6f, 0.5f), new(5f / 6f, 0.5f)]),
            ("AB", Vector2.Up, [new(0.5f, 1f / 3f), new(0.5f, 2f / 3f)]),
            ("", Vector2.Right, []),
            ("?", Vector2.Right, []),
        ];
        foreach ((string text, Vector2 direction, Vector2[] middles) in cases)
        {
            // The == operator allows small differences, Equals doesn't.
            Assert.Equal<Vector2>(
                middles,
                KivoCustomizer
                    .LayOutCharacters(text, _font, 3, direction)
                    .Select(static letter => letter.Place.Position + letter.Place.Size * 0.5f),
                (Vector2 a, Vector2 b) => a == b
            );
        }
    }

    /// <summary>
    /// B must be twice as wide and high as I, not stretched to fill its place. Its part of the 100
    /// x 50 atlas starts at 20 / 100 = 0.2 across and 1 - (10 + 30) / 50 = 0.2 up.
    /// </summary>
    [Fact]
    public void LettersPaintedOnACarKeepTheirProportions()
    {
        (int _, Rect wide, Rect part) = KivoCustomizer.LayOutCharacters("BI", _font, 3, Vector2.Right).First();
        (int _, Rect narrow, Rect _) = KivoCustomizer.LayOutCharacters("BI", _font, 3, Vector2.Right).Last();
        Assert.Equal((2f, 2f), (wide.Width / narrow.Width, wide.Height / narrow.Height), (a, b) =>
            MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 1e-4f
        );
        // Glyphs are measured from the top of the atlas, texture coordinates from the bottom.
        Assert.Equal(new Rect(0.2f, 0.2f, 0.2f, 0.6f), part);
    }
}
