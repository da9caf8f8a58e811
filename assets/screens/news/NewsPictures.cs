using SkiaSharp;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Screens;

/// <summary>Pictures for news that no circuit can show.</summary>
internal sealed class NewsPictures : ContentPiece
{
    public const string Parts = "news/parts", Island = "news/island", Pads = "news/pads";

    private const int Width = 1280, Height = 720, Cards = 5;
    private const float CardWidth = 250f, CardHeight = 350f, Sign = 180f;

    private static readonly Color[] _rarities = [UiStyle.Quiet, UiStyle.Sky, UiStyle.Gold, UiStyle.Accent, UiStyle.Good];

    public override void Build(ContentOutput content)
    {
        foreach ((string name, Action<SKCanvas> draw) in (ReadOnlySpan<(string, Action<SKCanvas>)>)[(Parts, DrawParts), (Island, DrawIsland), (Pads, DrawPads)])
        {
            Texture picture = Picture.Draw(name, Width, Height, draw);
            content.Bundle(name, picture, new Sprite(picture, new Rect(0f, 0f, Width, Height), new Vector2(0.5f, 0.5f)) { Name = name });
        }
    }

    private static void FillGround(SKCanvas canvas, uint top, uint bottom)
    {
        using SKPaint ground = Picture.Fill(Color.White);
        ground.Shader = SKShader.CreateLinearGradient(new SKPoint(0f, 0f), new SKPoint(Width, Height), [Color.FromHex(top).ToSkia(), Color.FromHex(bottom).ToSkia()], SKShaderTileMode.Clamp);
        canvas.DrawRect(0f, 0f, Width, Height, ground);
    }

    /// <summary>A hand of cards in the colours of the rarities.</summary>
    private static void DrawParts(SKCanvas canvas)
    {
        FillGround(canvas, 0x14324F, 0x0B1420);
        for (int i = 0; i < Cards; i++)
        {
            canvas.Save();
            canvas.Translate(Width * 0.5f, Height * 1.5f);
            canvas.RotateDegrees((i - (Cards - 1) * 0.5f) * 12f);
            canvas.Translate(-CardWidth * 0.5f, -Height * 1.3f);
            using SKPaint card = Picture.Fill(Color.FromHex(0x1C2B3C)), edge = Picture.Stroke(_rarities[i], 8f);
            canvas.DrawRoundRect(0f, 0f, CardWidth, CardHeight, 20f, 20f, card);
            canvas.DrawRoundRect(0f, 0f, CardWidth, CardHeight, 20f, 20f, edge);
            canvas.Translate((CardWidth - Sign) * 0.5f, (CardHeight - Sign) * 0.5f);
            PartPictures.Draw(canvas, 3 * i, Sign, _rarities[i]);
            canvas.Restore();
        }
    }

    /// <summary>Seen from the sea, with its road and what waits beside it.</summary>
    private static void DrawIsland(SKCanvas canvas)
    {
        FillGround(canvas, 0x2E86B8, 0x12395F);
        Area("M120 470 L250 330 L470 250 L700 235 L930 260 L1110 360 L1180 480 L1040 590 L760 640 L430 625 L210 570 Z", 0xE6CF95);
        Area("M165 465 L275 350 L480 275 L700 260 L915 282 L1080 375 L1135 475 L1015 565 L755 608 L440 595 L240 545 Z", 0x5FA35B);
        Area("M440 595 L240 545 L165 465 L275 350 L480 275 L560 420 Z", 0x4F9150);
        foreach ((float x, float size) in (ReadOnlySpan<(float, float)>)[(470f, 190f), (840f, 170f), (650f, 270f)])
        {
            float foot = 330f + size * 0.2f;
            Area(FormattableString.Invariant($"M{x} {foot - size} L{x - size * 0.8f} {foot} L{x + size * 0.1f} {foot + size * 0.08f} Z"), 0x8E97AE);
            Area(FormattableString.Invariant($"M{x} {foot - size} L{x + size * 0.1f} {foot + size * 0.08f} L{x + size * 0.8f} {foot} Z"), 0x6B7590);
            Area(FormattableString.Invariant($"M{x} {foot - size} L{x - size * 0.24f} {foot - size * 0.7f} L{x} {foot - size * 0.62f} L{x + size * 0.24f} {foot - size * 0.7f} Z"), 0xF4F7FF);
        }
        using SKPath road = SKPath.ParseSvgPathData("M290 470 C330 400 450 400 540 440 C640 485 760 400 900 400 C1030 400 1060 490 950 530 C820 575 650 500 520 545 C400 580 260 540 290 470 Z");
        using SKPaint asphalt = Picture.Stroke(Color.FromHex(0x2B3246), 26f), line = Picture.Stroke(Color.White, 4f);
        line.PathEffect = SKPathEffect.CreateDash([18f, 20f], 0f);
        canvas.DrawPath(road, asphalt);
        canvas.DrawPath(road, line);
        foreach ((float x, float y, int sign, Color color) in (ReadOnlySpan<(float, float, int, Color)>)
            [(300f, 440f, 1, UiStyle.Accent), (560f, 470f, 4, UiStyle.Ink), (790f, 520f, 2, Color.FromHex(0x7A5CE0)), (1000f, 420f, 1, Color.FromHex(0x1F6FB2))])
        {
            using SKPaint edge = Picture.Fill(Color.White), face = Picture.Fill(color);
            canvas.DrawCircle(x, y - 40f, 50f, edge);
            canvas.DrawCircle(x, y - 40f, 43f, face);
            TextPictures.DrawAt(canvas, sign, x, y - 40f, 58f);
        }

        void Area(string path, uint color)
        {
            using SKPath shape = SKPath.ParseSvgPathData(path);
            using SKPaint fill = Picture.Fill(Color.FromHex(color));
            canvas.DrawPath(shape, fill);
        }
    }

    /// <summary>One for each on the sofa.</summary>
    private static void DrawPads(SKCanvas canvas)
    {
        FillGround(canvas, 0x3A2352, 0x0F1428);
        foreach ((float x, float y, float turn, Color color) in (ReadOnlySpan<(float, float, float, Color)>)
            [(330f, 250f, -14f, UiStyle.Accent), (930f, 240f, 12f, UiStyle.Sky), (390f, 520f, 8f, UiStyle.Gold), (900f, 510f, -10f, UiStyle.Good)])
        {
            // The holes for its buttons show what lies behind it.
            canvas.SaveLayer();
            canvas.Translate(x, y);
            canvas.RotateDegrees(turn);
            ArcadePictures.DrawPad(canvas, 0f, 0f, 2.3f, color);
            canvas.Restore();
        }
    }
}
