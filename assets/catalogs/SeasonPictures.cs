using SkiaSharp;
using Zorvik.Kivo.Tools;
using Zorvik.UI;

namespace Zorvik.Assets.Catalogs;

internal enum SeasonLook
{
    Winter = 0,
    Spring = 1,
    Summer = 2,
    Autumn = 3,
    Haunted = 4,

    /// <summary>Hills at night, for the seasons of the best players.</summary>
    Masters = 5,
}

/// <summary>Draws the images of the seasons, for example a landscape and an emblem for each look.</summary>
internal sealed class SeasonPictures : ContentPiece
{
    public const string Prizes = "seasons/prizes";

    public static readonly string[] Cups = ["cup-bronze", "cup-silver", "cup-gold"];

    /// <summary>Backgrounds of the tiers' names, in the order of the cups.</summary>
    public static readonly string[] Banners = ["banner-bronze", "banner-silver", "banner-gold"];

    /// <summary>A glow behind a cup. Screens choose its colour.</summary>
    public const string Glow = "glow";

    private static readonly Color[] _metals = [new(0.82f, 0.5f, 0.28f), new(0.8f, 0.84f, 0.9f), new(0.98f, 0.78f, 0.24f)];

    private const int Width = 1024;
    private const int Height = 576;
    private const int MarkSize = 384;
    private const int PassHeight = 280;
    private const int BannerHeight = 48;
    private const int GlowSize = 192;

    /// <param name="High">Colour of the upper sky.</param>
    /// <param name="Low">Colour of the lower sky.</param>
    /// <param name="Land">Colour of the nearest hills. Distant ones fade into the sky.</param>
    private sealed record Colors(Color High, Color Low, Color Light, Color Land, Color Mark);

    private static readonly Colors[] _looks =
    [
        new(new(0.10f, 0.20f, 0.42f), new(0.62f, 0.80f, 0.95f), new(0.97f, 0.99f, 1f), new(0.83f, 0.90f, 0.97f), new(0.30f, 0.62f, 0.92f)),
        new(new(0.16f, 0.46f, 0.72f), new(0.95f, 0.86f, 0.80f), new(1f, 0.96f, 0.80f), new(0.36f, 0.66f, 0.34f), new(0.94f, 0.48f, 0.66f)),
        new(new(0.05f, 0.42f, 0.76f), new(1f, 0.80f, 0.46f), new(1f, 0.93f, 0.56f), new(0.10f, 0.48f, 0.52f), new(0.98f, 0.70f, 0.14f)),
        new(new(0.26f, 0.22f, 0.42f), new(0.98f, 0.62f, 0.34f), new(1f, 0.84f, 0.56f), new(0.58f, 0.27f, 0.16f), new(0.88f, 0.38f, 0.14f)),
        new(
            new(0.07f, 0.04f, 0.15f),
            new(0.44f, 0.16f, 0.46f),
            new(0.98f, 0.90f, 0.62f),
            new(0.09f, 0.06f, 0.14f),
            new(0.98f, 0.52f, 0.08f)
        ),
        new(
            new(0.02f, 0.05f, 0.13f),
            new(0.10f, 0.28f, 0.52f),
            new(0.98f, 0.84f, 0.40f),
            new(0.05f, 0.10f, 0.20f),
            new(0.90f, 0.66f, 0.16f)
        ),
    ];

    // Copies of the winter images for the cash shop, which needs textures instead of sprites.
    public const string Holidays = "seasons/holidays";
    public const string HolidaysMark = "seasons/holidays-mark";

    public static string TitleOf(SeasonLook look) => $"seasons/{NameOf(look)}-mark";

    public static string BackgroundOf(SeasonLook look) => $"seasons/{NameOf(look)}";

    public override void Build(ContentOutput content)
    {
        foreach (SeasonLook look in Enum.GetValues<SeasonLook>())
        {
            Add(content, BackgroundOf(look), Width, Height, canvas => DrawLand(canvas, look));
            Add(content, TitleOf(look), MarkSize, MarkSize, canvas => DrawMark(canvas, look));
        }
        content.Bundle(Holidays, Picture.Draw("holidays", Width, Height, static canvas => DrawLand(canvas, SeasonLook.Winter)));
        content.Bundle(
            HolidaysMark,
            Picture.Draw("holidays-mark", MarkSize, MarkSize, static canvas => DrawMark(canvas, SeasonLook.Winter))
        );
        Add(content, Prizes, MarkSize, MarkSize, canvas => DrawCup(canvas, _metals[^1]));
        for (int i = 0; i < _metals.Length; i++)
        {
            Color metal = _metals[i];
            Sprite cup = Make(Cups[i], MarkSize, MarkSize, canvas => DrawCup(canvas, metal), out Texture texture);
            content.Resource($"Kivo/Sprites/Cups/{Cups[i]}", texture, cup);
        }
        var banners = new SpriteAtlas("Banners", MarkSize + 64);
        for (int i = 0; i < _metals.Length; i++)
        {
            Color metal = _metals[i];
            banners.Add(Banners[i], MarkSize, BannerHeight, canvas => DrawBanner(canvas, metal));
        }
        banners.Add(Glow, GlowSize, GlowSize, DrawGlow);
        foreach (Sprite banner in banners.Build())
            content.Resource($"Kivo/Sprites/Cups/{banner.Name}", banner);
        Sprite pass = Make("pass", MarkSize, PassHeight, DrawPass, out Texture card);
        content.Resource(KivoConstants.PASS_ICON_PATH, card, pass);
    }

    private static string NameOf(SeasonLook look) => look.ToString().ToLowerInvariant();

    private static void Add(ContentOutput content, string path, int width, int height, Action<SKCanvas> draw)
    {
        Sprite sprite = Make(Path.GetFileName(path), width, height, draw, out Texture texture);
        content.Bundle(path, sprite, texture);
    }

    private static Sprite Make(string name, int width, int height, Action<SKCanvas> draw, out Texture texture)
    {
        texture = Picture.Draw(name, width, height, draw);
        return new Sprite(texture, new Rect(0f, 0f, width, height), new Vector2(0.5f, 0.5f)) { Name = name };
    }

    private static void DrawLand(SKCanvas canvas, SeasonLook look)
    {
        Colors colors = _looks[(int)look];
        using (
            SKShader sky = SKShader.CreateLinearGradient(
                new SKPoint(0f, 0f),
                new SKPoint(0f, Height),
                [colors.High.ToSkia(), colors.Low.ToSkia()],
                SKShaderTileMode.Clamp
            )
        )
        using (var paint = new SKPaint { Shader = sky })
            canvas.DrawRect(0f, 0f, Width, Height, paint);
        using (SKPaint glow = Picture.Fill(colors.Light.WithAlpha(0.18f)))
        using (SKPaint light = Picture.Fill(colors.Light))
        {
            canvas.DrawCircle(730f, 190f, 128f, glow);
            canvas.DrawCircle(730f, 190f, 84f, light);
        }
        var random = new Random((int)look + 1);
        for (int row = 0; row < 3; row++)
            DrawHills(canvas, random, 330f + 70f * row, 120f - 26f * row, Color.Lerp(colors.Low, colors.Land, 0.34f * (row + 1)));
        DrawRoad(canvas, colors);
        DrawAir(canvas, random, look, colors);
    }

    /// <summary>Draws hills. Each peak has a light and a dark side.</summary>
    private static void DrawHills(SKCanvas canvas, Random random, float foot, float height, Color color)
    {
        using SKPaint bright = Picture.Fill(color);
        using SKPaint dark = Picture.Fill(Color.Lerp(color, Color.Black, 0.16f));
        canvas.DrawRect(0f, foot, Width, Height - foot, bright);
        for (float x = -80f; x < Width + 80f; x += 90f + 70f * random.NextSingle())
        {
            float top = foot - height * (0.45f + 0.55f * random.NextSingle());
            float half = 90f + 60f * random.NextSingle();
            Fill(canvas, bright, new(x - half, foot + 1f), new(x, top), new(x + half, foot + 1f));
            Fill(canvas, dark, new(x, top), new(x + half * 0.24f, foot + 1f), new(x + half, foot + 1f));
        }
    }

    private static void DrawRoad(SKCanvas canvas, Colors colors)
    {
        using SKPaint road = Picture.Fill(new Color(0.16f, 0.17f, 0.21f));
        using SKPaint kerb = Picture.Fill(colors.Mark);
        using SKPaint line = Picture.Fill(Color.White.WithAlpha(0.85f));
        Fill(canvas, kerb, new(396f, Height), new(520f, 440f), new(560f, 440f), new(824f, Height));
        Fill(canvas, road, new(424f, Height), new(526f, 440f), new(554f, 440f), new(796f, Height));
        for (int dash = 0; dash < 4; dash++)
        {
            float from = 452f + 30f * dash + 4f * dash * dash;
            float to = from + 12f + 5f * dash;
            Fill(
                canvas,
                line,
                new(At(from) - 1f - dash, from),
                new(At(from) + 1f + dash, from),
                new(At(to) + 2f + dash, to),
                new(At(to) - 2f - dash, to)
            );
        }

        static float At(float y) => 540f + 70f * (y - 440f) / (Height - 440f);
    }

    /// <summary>Draws what fills the air in a season: snow, petals, birds, leaves, bats or confetti.</summary>
    private static void DrawAir(SKCanvas canvas, Random random, SeasonLook look, Colors colors)
    {
        Color color = look switch
        {
            SeasonLook.Haunted => Color.Black,
            SeasonLook.Winter => Color.White.WithAlpha(0.9f),
            _ => colors.Mark,
        };
        using SKPaint paint = Picture.Fill(color);
        for (int i = 0; i < (look is SeasonLook.Summer or SeasonLook.Haunted ? 9 : 60); i++)
        {
            float x = Width * random.NextSingle();
            float y = Height * 0.72f * random.NextSingle();
            float size = 3f + 6f * random.NextSingle();
            if (look == SeasonLook.Winter)
                canvas.DrawCircle(x, y, size * 0.6f, paint);
            else if (look is SeasonLook.Summer or SeasonLook.Haunted)
            {
                size *= 3f;
                Fill(
                    canvas,
                    paint,
                    new(x, y + size * 0.35f),
                    new(x - size, y - size * 0.3f),
                    new(x - size * 0.4f, y),
                    new(x, y - size * 0.12f),
                    new(x + size * 0.4f, y),
                    new(x + size, y - size * 0.3f)
                );
            }
            else
                Fill(canvas, paint, new(x - size, y), new(x, y - size * 0.6f), new(x + size, y), new(x, y + size * 0.6f));
        }
    }

    /// <summary>Draws a slanted shield with the season's icon.</summary>
    private static void DrawMark(SKCanvas canvas, SeasonLook look)
    {
        Colors colors = _looks[(int)look];
        using SKPaint edge = Picture.Fill(Color.White);
        using SKPaint ground = Picture.Fill(colors.Mark);
        using SKPaint dark = Picture.Fill(Color.Lerp(colors.Mark, Color.Black, 0.2f));
        using SKPaint sign = Picture.Fill(Color.White);
        using SKPaint line = Picture.Stroke(Color.White, 16f);
        using SKPaint hole = Picture.Fill(colors.Mark);
        Fill(canvas, edge, new(86f, 24f), new(366f, 24f), new(320f, 270f), new(170f, 362f), new(42f, 270f));
        Fill(canvas, ground, new(98f, 38f), new(350f, 38f), new(308f, 262f), new(172f, 345f), new(57f, 262f));
        Fill(canvas, dark, new(224f, 38f), new(350f, 38f), new(308f, 262f), new(172f, 345f));
        canvas.Translate(200f, 166f);
        switch (look)
        {
            case SeasonLook.Winter:
                for (int arm = 0; arm < 6; arm++)
                {
                    canvas.DrawLine(0f, 0f, 0f, -92f, line);
                    canvas.DrawLine(0f, -56f, -24f, -78f, line);
                    canvas.DrawLine(0f, -56f, 24f, -78f, line);
                    canvas.RotateDegrees(60f);
                }
                break;
            case SeasonLook.Spring:
                for (int petal = 0; petal < 5; petal++)
                {
                    canvas.DrawOval(0f, -54f, 28f, 40f, sign);
                    canvas.RotateDegrees(72f);
                }
                canvas.DrawCircle(0f, 0f, 22f, hole);
                break;
            case SeasonLook.Summer:
                canvas.DrawCircle(0f, 0f, 48f, sign);
                for (int ray = 0; ray < 8; ray++)
                {
                    canvas.DrawLine(0f, -68f, 0f, -92f, line);
                    canvas.RotateDegrees(45f);
                }
                break;
            case SeasonLook.Autumn:
                Fill(
                    canvas,
                    sign,
                    new(0f, -96f),
                    new(28f, -50f),
                    new(76f, -56f),
                    new(54f, -6f),
                    new(78f, 30f),
                    new(12f, 42f),
                    new(0f, 92f),
                    new(-12f, 42f),
                    new(-78f, 30f),
                    new(-54f, -6f),
                    new(-76f, -56f),
                    new(-28f, -50f)
                );
                break;
            case SeasonLook.Masters:
                Fill(
                    canvas,
                    sign,
                    new(-84f, 62f),
                    new(-96f, -54f),
                    new(-44f, -8f),
                    new(0f, -88f),
                    new(44f, -8f),
                    new(96f, -54f),
                    new(84f, 62f)
                );
                canvas.DrawRect(-84f, 74f, 168f, 18f, sign);
                break;
            default:
                canvas.DrawOval(0f, 8f, 92f, 72f, sign);
                Fill(canvas, sign, new(-12f, -58f), new(8f, -94f), new(28f, -86f), new(16f, -56f));
                Fill(canvas, hole, new(-58f, 4f), new(-34f, -34f), new(-12f, 4f));
                Fill(canvas, hole, new(12f, 4f), new(34f, -34f), new(58f, 4f));
                Fill(
                    canvas,
                    hole,
                    new(-62f, 22f),
                    new(-30f, 34f),
                    new(-18f, 24f),
                    new(0f, 38f),
                    new(18f, 24f),
                    new(30f, 34f),
                    new(62f, 22f),
                    new(32f, 60f),
                    new(-32f, 60f)
                );
                break;
        }
    }

    /// <summary>Draws a banner that fades out to the right.</summary>
    private static void DrawBanner(SKCanvas canvas, Color metal)
    {
        using SKShader fade = SKShader.CreateLinearGradient(
            new SKPoint(0f, 0f),
            new SKPoint(MarkSize, 0f),
            [metal.WithAlpha(0.55f).ToSkia(), metal.WithAlpha(0f).ToSkia()],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint { Shader = fade };
        canvas.DrawRect(0f, 0f, MarkSize, BannerHeight, paint);
    }

    private static void DrawGlow(SKCanvas canvas)
    {
        const float middle = GlowSize / 2f;
        using SKShader light = SKShader.CreateRadialGradient(
            new SKPoint(middle, middle),
            middle,
            [SKColors.White, SKColors.White.WithAlpha(90), SKColors.White.WithAlpha(0)],
            [0f, 0.45f, 1f],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint { Shader = light };
        canvas.DrawRect(0f, 0f, GlowSize, GlowSize, paint);
    }

    /// <summary>Draws a slanted card with a dark strip, a star and a few lines.</summary>
    private static void DrawPass(SKCanvas canvas)
    {
        using SKPaint edge = Picture.Fill(Color.White);
        using SKPaint ground = Picture.Fill(_metals[^1]);
        using SKPaint dark = Picture.Fill(Color.Lerp(_metals[^1], Color.Black, 0.25f));
        using SKPaint ink = Picture.Fill(new Color(0.2f, 0.22f, 0.28f));
        Fill(canvas, edge, new(64f, 20f), new(376f, 20f), new(320f, 260f), new(8f, 260f));
        Fill(canvas, ground, new(74f, 32f), new(361f, 32f), new(310f, 248f), new(23f, 248f));
        Fill(canvas, dark, new(74f, 32f), new(361f, 32f), new(350f, 78f), new(63f, 78f));
        for (int line = 0; line < 3; line++)
        {
            float y = 132f + 34f * line;
            float x = 190f - 8f * line;
            Fill(canvas, ink, new(x + 4f, y), new(x + 124f - 26f * line, y), new(x + 120f - 26f * line, y + 16f), new(x, y + 16f));
        }
        canvas.Translate(112f, 164f);
        var star = new SKPoint[10];
        for (int i = 0; i < star.Length; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.PI * i / 5f);
            float radius = i % 2 == 0 ? 56f : 24f;
            star[i] = new SKPoint(radius * sin, -radius * cos);
        }
        Fill(canvas, edge, star);
    }

    private static void DrawCup(SKCanvas canvas, Color metal)
    {
        using SKPaint bright = Picture.Fill(metal);
        using SKPaint dark = Picture.Fill(Color.Lerp(metal, new Color(0.3f, 0.16f, 0.08f), 0.4f));
        using SKPaint foot = Picture.Fill(new Color(0.2f, 0.22f, 0.28f));
        using SKPaint handle = Picture.Stroke(metal, 22f);
        canvas.DrawOval(96f, 122f, 52f, 56f, handle);
        canvas.DrawOval(288f, 122f, 52f, 56f, handle);
        Fill(canvas, bright, new(92f, 48f), new(292f, 48f), new(264f, 190f), new(210f, 236f), new(174f, 236f), new(120f, 190f));
        Fill(canvas, dark, new(192f, 48f), new(292f, 48f), new(264f, 190f), new(210f, 236f), new(192f, 236f));
        Fill(canvas, bright, new(174f, 232f), new(210f, 232f), new(222f, 296f), new(162f, 296f));
        Fill(canvas, foot, new(126f, 292f), new(258f, 292f), new(276f, 346f), new(108f, 346f));
        Fill(canvas, dark, new(192f, 84f), new(205f, 118f), new(241f, 119f), new(213f, 141f), new(223f, 176f), new(192f, 155f));
        Fill(canvas, foot, new(192f, 84f), new(179f, 118f), new(143f, 119f), new(171f, 141f), new(161f, 176f), new(192f, 155f));
    }

    private static void Fill(SKCanvas canvas, SKPaint paint, params SKPoint[] points)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(points, close: true);
        using SKPath path = builder.Detach();
        canvas.DrawPath(path, paint);
    }
}
