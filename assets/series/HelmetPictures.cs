/*
 * Paints each helmet of HelmetPlan.All onto a shared sheet and registers the sprites under the
 * helmets' names. Build hands the sheet one drawing callback per helmet, and Draw layers the
 * plan's pattern, a shading and the visor. Sprites are matched to helmets by position, so the
 * array must keep its order between the two loops.
 */
using SkiaSharp;

namespace Zorvik.Assets.Series;

/// <summary>Every helmet from the side, for cards and lists.</summary>
internal sealed class HelmetPictures : ContentPiece
{
    private const string Shell =
        "M22 118 C18 52 62 14 112 16 C160 18 184 58 182 108 C182 132 176 150 168 168 L112 180 C84 182 70 168 58 158 L34 150 C26 142 23 132 22 118 Z";
    private const string Visor = "M104 74 C134 66 164 72 180 86 C184 104 182 120 178 130 C150 136 122 130 106 118 C98 104 98 86 104 74 Z";

    public override void Build(ContentOutput content)
    {
        var sheet = new SpriteAtlas("Helmets", 1024);
        HelmetPlan[] helmets = HelmetPlan.All;
        foreach (HelmetPlan helmet in helmets)
            sheet.Add(helmet.Name, (int)HelmetPlan.Size, (int)HelmetPlan.Size, canvas => Draw(canvas, helmet));
        Sprite[] sprites = sheet.Build();
        for (int i = 0; i < sprites.Length; i++)
            content.Resource(SeriesPictures.HelmetOf(helmets[i].Name), sprites[i]);
    }

    private static void Draw(SKCanvas canvas, HelmetPlan helmet)
    {
        using SKPath shell = SKPath.ParseSvgPathData(Shell);
        using SKPath visor = SKPath.ParseSvgPathData(Visor);
        using (new SKAutoCanvasRestore(canvas))
        {
            // Paint covers the whole square, so this clip is what gives the helmet its outline. It
            // also bounds the DrawPaint call below.
            canvas.ClipPath(shell, antialias: true);
            helmet.Paint(canvas);
            // Lighter at the top, darker at the bottom.
            using SKPaint light = Picture.Fill(Color.White);
            light.Shader = SKShader.CreateLinearGradient(
                new SKPoint(70f, 10f),
                new SKPoint(110f, 190f),
                [SKColors.White.WithAlpha(70), SKColors.White.WithAlpha(0), SKColors.Black.WithAlpha(110)],
                [0f, 0.4f, 1f],
                SKShaderTileMode.Clamp
            );
            canvas.DrawPaint(light);
        }
        using SKPaint frame = Picture.Stroke(Palette.Night, 9f);
        using SKPaint glass = Picture.Fill(Color.White);
        // Drawn outside the clip, because the frame reaches past the shell at the front. The glass
        // then covers the stroke's inner half, which leaves about 4.5 of its 9 units visible.
        canvas.DrawPath(visor, frame);
        glass.Shader = SKShader.CreateLinearGradient(
            new SKPoint(110f, 70f),
            new SKPoint(160f, 135f),
            [Color.FromHex(0x7FA9D8).ToSkia(), Color.FromHex(0x1B2440).ToSkia()],
            SKShaderTileMode.Clamp
        );
        canvas.DrawPath(visor, glass);
    }
}
