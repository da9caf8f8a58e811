using SkiaSharp;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.WorldMap;

/// <summary>What championships are announced with: a land, a crest and a car, one behind the other.</summary>
internal sealed class ChampionshipSlides : ContentPiece, IStartTables
{
    public const float Width = 560f, Height = 236f, Ratio = Width / Height;

    private const string Folder = "GUI/SpritesBundles/Menus/Map/ChampionshipDiapo/";
    private const string Shield = "M100 8 L186 40 V108 C186 160 146 194 100 212 C54 194 14 160 14 108 V40 Z";

    /// <summary>Sky above and below, the land, and the colour that stands out.</summary>
    private static readonly (uint High, uint Low, uint Land, uint Mark)[] _looks =
    [
        (0x1B3A6B, 0xA9D4F2, 0xE8F2FA, 0x38B6E8), (0x0F5FA8, 0xFFD9A0, 0x2D8C6A, 0xFFC23D), (0x12543F, 0xBFE8A8, 0x1F7A4C, 0x3DD68C), (0x3A2A63, 0xF7A660, 0x8A4A2B, 0xF2432F),
        (0x7A3B12, 0xFFD27A, 0xC98A3A, 0xFF6A4D), (0x2A3350, 0xC8CFE6, 0x56618C, 0xF7F8FC), (0x062A52, 0x4FC3D9, 0x0E6E8C, 0xFFC23D), (0x10153A, 0x6DE0C2, 0xC7E4F5, 0x7A5CE0),
    ];

    /// <summary>For what contests have brought, which is told anywhere.</summary>
    public static DataAsset[] Tables { get; } = [Name()];

    /// <summary>Names by the numbers that the records give.</summary>
    public static void FillNames(ChampionshipDiapoNames names)
    {
        names._backgrounds = [.. Enumerable.Range(0, _looks.Length).Select(static i => $"Land{i}")];
        names._blazons = [.. Enumerable.Range(0, _looks.Length).Select(static i => $"Crest{i}")];
        names._blazonsChallenge = [.. names._blazons];
        names._cars = [.. Enumerable.Range(0, _looks.Length).Select(static i => $"Car{i}")];
    }

    public override void Build(ContentOutput content)
    {
        for (int i = 0; i < _looks.Length; i++)
        {
            int number = i;
            Add(content, $"Land{i}", (int)Width, (int)Height, canvas => DrawLand(canvas, number));
            Add(content, $"Crest{i}", 200, 220, canvas => DrawCrest(canvas, number));
        }
        foreach (TeamPlan team in SeriesTeams.All) Add(content, Photograph(team, CarOf(team), content));
    }

    private static ChampionshipDiapoNames Name()
    {
        var names = new ChampionshipDiapoNames { Name = "Slides" };
        FillNames(names);
        return names;
    }

    public static string CarOf(TeamPlan team) => $"Car{team.Id}";

    /// <summary>A car of the series from its side, the nose ahead.</summary>
    public static Texture Photograph(TeamPlan team, string name, ContentOutput content)
    {
        const int width = 312, height = 136;
        CarPlan car = VehicleModels.Cars[VehicleModels.ShapeOf(team)] with { Livery = VehicleModels.LiveryOf(team) };
        return new MeshPicture(width, height, new Vector3(9.6f, 2.4f, 5.4f), new Vector3(0f, 0.36f, 0f), 12.4f).CutOut(isLit: true)
            .Add(CarModel.Build(car, content), Matrix4x4.Identity, throwsShadow: false).Finish(name);
    }

    private static void Add(ContentOutput content, string name, int width, int height, Action<SKCanvas> draw) => Add(content, Picture.Draw(name, width, height, draw));

    private static void Add(ContentOutput content, Texture texture) => content.Resource(
        Folder + texture.Name, texture, new Sprite(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f)) { Name = texture.Name });

    private static void DrawLand(SKCanvas canvas, int number)
    {
        (uint high, uint low, uint land, uint mark) = _looks[number];
        const int Bands = 12;
        for (int i = 0; i < Bands; i++)
            canvas.DrawRect(0f, i * Height / Bands, Width, Height / Bands + 1f, Picture.Fill(Color.Lerp(Color.FromHex(high), Color.FromHex(low), i / (Bands - 1f))));
        canvas.DrawCircle(Width * (0.55f + number * 0.04f), 76f, 34f, Picture.Fill(Color.White.WithAlpha(0.75f)));
        for (int range = 0; range < 3; range++)
        {
            string line = string.Concat(Enumerable.Range(0, (int)Width / 8 + 1).Select(step =>
            {
                float place = step * 0.096f + number * 1.7f + range * 2.1f;
                return FormattableString.Invariant($" L{step * 8} {128f + range * 34f - 26f * MathF.Sin(place) - 12f * MathF.Sin(place * 2.7f):0.#}");
            }));
            using SKPath hills = SKPath.ParseSvgPathData($"M0 {Height}{line} L{Width} {Height} Z");
            canvas.DrawPath(hills, Picture.Fill(Color.Lerp(Color.FromHex(low), Color.FromHex(land), 0.45f + range * 0.27f)));
        }
        // The road leads to the front.
        using SKPath road = SKPath.ParseSvgPathData("M300 236 C350 204 470 206 440 184 C420 170 400 170 414 160 L420 160 C412 172 452 172 474 188 C500 212 470 214 470 236 Z");
        canvas.DrawPath(road, Picture.Fill(UiStyle.Ink.WithAlpha(0.55f)));
        canvas.DrawRect(0f, Height - 6f, Width, 6f, Picture.Fill(Color.FromHex(mark)));
    }

    private static void DrawCrest(SKCanvas canvas, int number)
    {
        (uint high, uint low, uint _, uint mark) = _looks[number];
        using SKPath shield = SKPath.ParseSvgPathData(Shield);
        canvas.DrawPath(shield, Picture.Fill(Color.FromHex(high)));
        canvas.Save();
        canvas.ClipPath(shield, antialias: true);
        // Each has its own number of blades.
        for (int i = 0; i <= number % 4; i++)
        {
            float x = 100f - number % 4 * 18f + i * 36f;
            using SKPath blade = SKPath.ParseSvgPathData(FormattableString.Invariant($"M{x - 30f} 190 L{x + 10f} 44 H{x + 32f} L{x - 8f} 190 Z"));
            canvas.DrawPath(blade, Picture.Fill(Color.FromHex(number < 4 ? mark : low)));
        }
        canvas.Restore();
        canvas.DrawPath(shield, Picture.Stroke(Color.White, 9f));
    }
}
