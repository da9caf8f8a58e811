using SkiaSharp;
using Zorvik.Achievements.UI;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Catalogs;

/// <summary>The icons of the achievements. Achievements that differ only in the required number share an icon.</summary>
internal sealed class AchievementPictures : ContentPiece
{
    private const int Size = 96;

    private static readonly (string Row, Color Ground, string Lines)[] _signs =
    [
        ("RACES", UiStyle.Accent, "M32 78 V20 M32 24 H70 V50 H32 M51 24 V50 M32 37 H70"),
        ("DUELS", UiStyle.Sky, "M24 28 L46 48 L24 68 M72 28 L50 48 L72 68"),
        ("LEAGUES", UiStyle.Gold, "M26 50 L48 28 L70 50 M26 70 L48 48 L70 70"),
        ("DISTANCE", UiStyle.Good, "M34 76 L44 20 M62 76 L52 20 M48 68 V58 M48 46 V38"),
        ("CLEAN", UiStyle.Good, "M48 18 L72 28 V48 C72 62 62 72 48 78 C34 72 24 62 24 48 V28 Z M37 48 L46 57 L60 39"),
        (
            "STARTS",
            UiStyle.Accent,
            "M22 48 A7 7 0 1 0 36 48 A7 7 0 1 0 22 48 M41 48 A7 7 0 1 0 55 48 A7 7 0 1 0 41 48 M60 48 A7 7 0 1 0 74 48 A7 7 0 1 0 60 48"
        ),
    ];

    public override void Build(ContentOutput content)
    {
        foreach ((string row, Color ground, string lines) in _signs)
            content.Bundle(AchievementPopup.GetIconPath(row), Picture.Draw(row, Size, Size, canvas => Draw(canvas, ground, lines)));
    }

    private static void Draw(SKCanvas canvas, Color ground, string lines)
    {
        using SKPaint disc = Picture.Fill(ground);
        using SKPaint pen = Picture.Stroke(Color.White, 6f);
        canvas.DrawCircle(Size / 2f, Size / 2f, Size / 2f - 1f, disc);
        using SKPath path = SKPath.ParseSvgPathData(lines);
        canvas.DrawPath(path, pen);
    }
}
