using SkiaSharp;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Assets.Research;

/// <summary>White icons for the stats of cars.</summary>
public static class ResearchIcons
{
    private const int Size = 96;
    private const float Line = 8f;

    /// <summary>
    /// SVG paths of the icons in the order of <see cref="RnDPerformanceStat"/>. Lines stand before the | character, filled shapes after it.
    /// </summary>
    private static readonly string[] _shapes =
    [
        "|M54 6 L20 54 H42 L36 90 L76 38 H52 Z",
        "M12 66 C36 66 60 58 84 34 M12 84 C44 84 66 76 88 52|M10 22 L50 14 L88 14 L84 26 L14 40 Z",
        "M22 82 L62 34|M30 70 C24 42 46 14 82 12 C84 46 62 72 40 72 Z",
        "M48 10 A38 38 0 1 0 48 86 A38 38 0 1 0 48 10|M48 34 A14 14 0 1 0 48 62 A14 14 0 1 0 48 34 M66 22 L82 38 L72 46 L58 32 Z",
        "M48 10 A38 38 0 1 0 48 86 A38 38 0 1 0 48 10 M12 42 H84 M48 52 V84|M38 38 H58 V58 H38 Z",
        "M20 12 V88|M24 14 H80 L66 32 L80 50 H24 Z",
    ];

    public static readonly Sprite[] Stats = Build();

    private static Sprite[] Build()
    {
        var atlas = new SpriteAtlas("ResearchIcons", 512);
        for (int i = 0; i < _shapes.Length; i++)
        {
            string[] parts = _shapes[i].Split('|');
            atlas.Add($"{(RnDPerformanceStat)i}", Size, Size, canvas => Draw(canvas, parts[0], parts[1]));
        }
        return atlas.Build();
    }

    private static void Draw(SKCanvas canvas, string lines, string areas)
    {
        using SKPath strokes = SKPath.ParseSvgPathData(lines);
        using SKPath filled = SKPath.ParseSvgPathData(areas);
        using SKPaint pen = Picture.Stroke(Color.White, Line);
        using SKPaint brush = Picture.Fill(Color.White);
        canvas.DrawPath(strokes, pen);
        canvas.DrawPath(filled, brush);
    }
}
