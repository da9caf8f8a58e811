/*
 * Draws one emblem per tier into a shared sheet when the class is initialised, and offers the
 * sprites as assets under Leagues/. Draw picks the number of blades, and DrawTier paints them
 * above a checkered line. All keeps the order of the tiers, which LeagueMarkers passes on in its
 * list of elite images.
 */
using SkiaSharp;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Screens;

/// <summary>Emblems of the elite league: slanted blades over a finish line. Better tiers have more blades.</summary>
internal sealed class EliteEmblems : SharedAssets
{
    private const int Tiers = 4;
    private const int Width = 256;
    private const int Height = 192;

    /// <summary>The emblems, starting with tier 1.</summary>
    public static readonly Sprite[] All = Draw();

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        All.Select(static emblem => ($"Leagues/{emblem.Name}", (EngineObject)emblem));

    private static Sprite[] Draw()
    {
        var sheet = new SpriteAtlas("EliteEmblems", 1024);
        for (int tier = 1; tier <= Tiers; tier++)
        {
            // Tier 1 gets 4 blades, tier 4 gets 1. The local is new in each pass, so the callback
            // keeps its own count even if it runs after the loop.
            int blades = Tiers + 1 - tier;
            sheet.Add($"Elite{tier}", Width, Height, canvas => DrawTier(canvas, blades));
        }
        return sheet.Build();
    }

    private static void DrawTier(SKCanvas canvas, int blades)
    {
        const float Step = 44f;
        const float Blade = 28f;
        const float Lean = 30f;
        const float Foot = 150f;
        // Centres the blades including their lean: 4 blades start at (256 - 30 - 132 - 28) / 2 =
        // 33, a single one at 99.
        float left = (Width - Lean - (blades - 1) * Step - Blade) * 0.5f;
        for (int i = 0; i < blades; i++)
        {
            // The blades in the middle are the highest.
            float x = left + i * Step;
            float top = 14f + MathF.Abs(i - (blades - 1) * 0.5f) * 20f;
            // Shorter blades lean less, which keeps the edges parallel: a top of 24 gives 30 * 126
            // / 150 = 25.2, a top of 44 gives 21.2.
            float lean = Lean * (Foot - top) / Foot;
            using SKPaint paint = Picture.Fill(i == blades - 1 ? UiStyle.Accent : UiStyle.Gold);
            using SKPath blade = SKPath.ParseSvgPathData(
                FormattableString.Invariant($"M{x} {Foot} L{x + lean} {top} H{x + lean + Blade} L{x + Blade} {Foot} Z")
            );
            canvas.DrawPath(blade, paint);
        }
        using SKPaint light = Picture.Fill(UiStyle.Text);
        for (int row = 0; row < 2; row++)
        {
            // Starting at the row's number shifts the second row by one square, which makes the
            // checks.
            for (int i = row; i < 14; i += 2)
                canvas.DrawRect(30f + i * 14f, Foot + 10f + row * 10f, 14f, 10f, light);
        }
    }
}
