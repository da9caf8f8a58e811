using SkiaSharp;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.Screens;

/// <summary>Images for news that isn't about a circuit.</summary>
internal sealed class NewsPictures : ContentPiece
{
    public const string Parts = "news/parts", Island = "news/island", Cars = "news/cars";

    private const int Width = 1280, Height = 720, Cards = 5;
    private const float CardWidth = 250f, CardHeight = 350f, Sign = 180f;

    private static readonly Color[] _rarities = [UiStyle.Muted, UiStyle.Sky, UiStyle.Gold, UiStyle.Accent, UiStyle.Good];

    public override void Build(ContentOutput content)
    {
        Texture parts = Picture.Draw(Parts, Width, Height, DrawParts);
        content.Bundle(Parts, parts, Show(parts, Parts));
        content.Bundle(Island, Show(content.From<ArcadePhotographs, Texture>(ArcadePhotographs.Island), Island));
        content.Bundle(Cars, Show(content.From<ArcadePhotographs, Texture>(ArcadePhotographs.Cars), Cars));

        static Sprite Show(Texture picture, string name) => new(picture, new Rect(0f, 0f, picture.Width, picture.Height), new Vector2(0.5f, 0.5f)) { Name = name };
    }

    /// <summary>Draws a hand of cards in the rarities' colours.</summary>
    private static void DrawParts(SKCanvas canvas)
    {
        using SKPaint ground = Picture.Fill(Color.White);
        ground.Shader = SKShader.CreateLinearGradient(new SKPoint(0f, 0f), new SKPoint(Width, Height), [Color.FromHex(0x14324F).ToSkia(), Color.FromHex(0x0B1420).ToSkia()], SKShaderTileMode.Clamp);
        canvas.DrawRect(0f, 0f, Width, Height, ground);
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
}
