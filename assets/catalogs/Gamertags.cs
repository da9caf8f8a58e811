/*
 * Holds the badges and banners in two tables and makes both their records and their pictures from
 * them. BuildRecords creates the catalog entries with IDs, names and icon paths, and Build draws
 * the pictures. Both get the path from PathOf, which is what connects an entry with its picture.
 * The place in a table is the ID, so new entries belong at the end, where they don't shift the
 * others.
 */
using SkiaSharp;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Cars.Paint;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.AsyncResources;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Customization;

namespace Zorvik.Assets.Catalogs;

/// <summary>Badges and banners that identify players. The first one is the default.</summary>
internal sealed class Gamertags : ContentPiece
{
    private const string Folder = "gui/gamertags/";

    // In pixels. The ends of a banner are slanted.
    private const int Size = 96;
    private const int BannerWidth = 384;
    private const int Slant = 10;

    /// <summary>
    /// Lines is SVG path data in the pixels of the square picture, whose middle is at 48, 48. It is
    /// stroked and not filled, so open paths such as those of the wing work as well.
    /// </summary>
    private static readonly (string Name, Color Ground, string Lines)[] _badges =
    [
        ("Flag", UiStyle.Accent, "M34 76 V22 H68 L58 34 L68 46 H34"),
        ("Bolt", UiStyle.Sky, "M54 18 L32 52 H48 L42 78 L66 42 H50 Z"),
        ("Star", UiStyle.Gold, "M48 20 L56 40 L78 41 L61 54 L67 75 L48 63 L29 75 L35 54 L18 41 L40 40 Z"),
        ("Crown", Color.FromHex(0x8A4DE8), "M24 68 L20 32 L36 46 L48 24 L60 46 L76 32 L72 68 Z"),
        ("Wing", UiStyle.Good, "M22 40 H74 M28 54 H68 M36 68 H60"),
    ];

    private static readonly (string Name, Color From, Color To)[] _banners =
    [
        ("Night", UiStyle.Raised, UiStyle.Line),
        ("Dawn", UiStyle.Accent, UiStyle.Gold),
        ("Sea", UiStyle.Sky, UiStyle.Good),
    ];

    // The IDs of badges start at 0, and so do those of banners.
    public static int BadgesCount => _badges.Length;
    /// <summary>
    /// DuelRecords divides the pilots' numbers by this count and by BadgesCount and takes the
    /// remainder, so neither table may be empty.
    /// </summary>
    public static int BannersCount => _banners.Length;

    public static KivoCustomizationCatalogData BuildRecords()
    {
        var records = new KivoCustomizationDescription(SeriesIds.Customization);
        var data = new KivoCustomizationCatalogData { Description = records };
        for (int i = 0; i < _badges.Length; i++)
            Fill(data.AddGamerTagBadgeDesc(i), _badges[i].Name);
        for (int i = 0; i < _banners.Length; i++)
            Fill(data.AddGamerTagBannerDesc(i), _banners[i].Name);
        // The numbers and paints of cars go into the same catalog object as the gamertags, which
        // is why they are added here before it is returned.
        CarNumbersOnLiveries.AddTo(data);
        CarPaintRecords.Fill(data);
        return data;

        // Serves both kinds, because the entry already knows its type and PathOf puts that type
        // into the path.
        static void Fill(KivoGamertagDescription gamertag, string name)
        {
            gamertag._workName = name;
            gamertag._iconPath = new ResourcePath(PathOf(gamertag.GamertagType, name), "");
        }
    }

    public override void Build(ContentOutput content)
    {
        foreach ((string name, Color ground, string lines) in _badges)
            Add(GamertagType.Badge, name, Size, canvas => DrawBadge(canvas, ground, lines));
        foreach ((string name, Color from, Color to) in _banners)
            Add(GamertagType.Banner, name, BannerWidth, canvas => DrawBanner(canvas, from, to));

        void Add(GamertagType type, string name, int width, Action<SKCanvas> draw)
        {
            // Badges and banners have the same height and differ only in width.
            Texture texture = Picture.Draw(name, width, Size, draw);
            content.Bundle(
                PathOf(type, name),
                texture,
                new Sprite(texture, new Rect(0f, 0f, width, Size), new Vector2(0.5f, 0.5f)) { Name = name }
            );
        }
    }

    /// <summary>
    /// Lower case applies to the whole path, so a badge named "Flag" ends up at
    /// "gui/gamertags/badge_flag". The invariant form keeps the result independent of the
    /// computer's language.
    /// </summary>
    private static string PathOf(GamertagType type, string name) => $"{Folder}{type}_{name}".ToLowerInvariant();

    private static void DrawBadge(SKCanvas canvas, Color ground, string lines)
    {
        using SKPaint disc = Picture.Fill(ground);
        using SKPaint edge = Picture.Stroke(Color.White, 5f);
        using SKPaint pen = Picture.Stroke(Color.White, 7f);
        // The disc reaches a radius of 45. The edge, 5 wide around a radius of 44, covers 41.5 to
        // 46.5, so it hides the disc's rim and still fits into the 48 pixels to the border.
        canvas.DrawCircle(48f, 48f, 45f, disc);
        canvas.DrawCircle(48f, 48f, 44f, edge);
        using SKPath path = SKPath.ParseSvgPathData(lines);
        canvas.DrawPath(path, pen);
    }

    private static void DrawBanner(SKCanvas canvas, Color from, Color to)
    {
        using SKPaint ground = Picture.Fill(Color.White);
        using SKShader shade = SKShader.CreateLinearGradient(
            new SKPoint(0f, 0f),
            new SKPoint(BannerWidth, 0f),
            [from.ToSkia(), to.ToSkia()],
            SKShaderTileMode.Clamp
        );
        // The shader provides the colours from here on, and the white of the paint only
        // contributes its full opacity.
        ground.Shader = shade;
        using SKPath cloth = SKPath.ParseSvgPathData($"M{Slant} 0 H{BannerWidth} L{BannerWidth - Slant} {Size} H0 Z");
        // The clip has to be set before anything is drawn, because it gives both the ground and
        // the stripes the slanted ends.
        canvas.ClipPath(cloth, antialias: true);
        canvas.DrawRect(0f, 0f, BannerWidth, Size, ground);
        using SKPaint stripe = Picture.Stroke(Color.White.WithAlpha(0.18f), 22f);
        // Three slanted stripes, 52 pixels apart, which start at 250, 302 and 354. They run from
        // below the banner to above it, so that the clip cuts their ends off flush with the
        // border.
        for (int i = 0; i < 3; i++)
            canvas.DrawLine(250f + i * 52f, 120f, 290f + i * 52f, -24f, stripe);
    }
}
