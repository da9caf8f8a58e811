using SkiaSharp;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;

namespace Zorvik.Assets.WorldMap;

/// <summary>The images that announce championships: a circuit, a crest and a car, in layers.</summary>
internal sealed class ChampionshipSlides : ContentPiece, IStartTables
{
    public const float Width = 560f;
    public const float Height = 236f;

    /// <summary>The aspect ratio of a circuit's image, which is cropped to the slide.</summary>
    public const float Ratio = 4f / 3f;

    private const string Folder = "GUI/SpritesBundles/Menus/Map/ChampionshipDiapo/";
    private const string Shield = "M100 8 L186 40 V108 C186 160 146 194 100 212 C54 194 14 160 14 108 V40 Z";

    /// <summary>The colours of each crest.</summary>
    private static readonly (uint Ground, uint Pale, uint Mark)[] _looks =
    [
        (0x1B3A6B, 0xA9D4F2, 0x38B6E8),
        (0x0F5FA8, 0xFFD9A0, 0xFFC23D),
        (0x12543F, 0xBFE8A8, 0x3DD68C),
        (0x3A2A63, 0xF7A660, 0xF2432F),
        (0x7A3B12, 0xFFD27A, 0xFF6A4D),
        (0x2A3350, 0xC8CFE6, 0xF7F8FC),
        (0x062A52, 0x4FC3D9, 0xFFC23D),
        (0x10153A, 0x6DE0C2, 0x7A5CE0),
    ];

    /// <summary>The table with the names of the images. It is always loaded, because the results of championships can appear on any screen.</summary>
    public static DataAsset[] Tables { get; } = [Name()];

    /// <summary>Sets the names of the images by index. A background has the same index as its circuit.</summary>
    public static void FillNames(ChampionshipDiapoNames names)
    {
        names._backgrounds = [.. SeriesCircuits.All.Select(static circuit => circuit.Design.PicturePath)];
        names._blazons = [.. Enumerable.Range(0, _looks.Length).Select(static i => $"Crest{i}")];
        names._blazonsChallenge = [.. names._blazons];
        names._cars = [.. Enumerable.Range(0, _looks.Length).Select(static i => $"Car{i}")];
    }

    public override void Build(ContentOutput content)
    {
        for (int i = 0; i < _looks.Length; i++)
        {
            int number = i;
            Add(content, $"Crest{i}", 200, 220, canvas => DrawCrest(canvas, number));
        }
        foreach (TeamPlan team in SeriesTeams.All)
            Add(content, Photograph(team, CarOf(team), content));
    }

    private static ChampionshipDiapoNames Name()
    {
        var names = new ChampionshipDiapoNames { Name = "Slides" };
        FillNames(names);
        return names;
    }

    public static string CarOf(TeamPlan team) => $"Car{team.Id}";

    /// <summary>Renders a team's car from its side, slightly from the front.</summary>
    public static Texture Photograph(TeamPlan team, string name, ContentOutput content)
    {
        const int width = 312;
        const int height = 136;
        CarPlan car = VehicleModels.Cars[VehicleModels.ShapeOf(team)] with { Livery = VehicleModels.LiveryOf(team) };
        return new MeshRasterizer(width, height, new Vector3(9.6f, 2.4f, 5.4f), new Vector3(0f, 0.36f, 0f), 12.4f)
            .CutOut(isLit: true)
            .Behind(static _ => Color.Clear, ShadeBelow)
            .Add(CarModel.Build(car, content), Matrix4x4.Identity, throwsShadow: false)
            .Finish(name);
    }

    /// <summary>Returns the shadow on an invisible ground. Without it, the car would seem to float.</summary>
    private static Color ShadeBelow(Vector3 place)
    {
        // In metres. The shadow is darkest under the car and fades out over the edge.
        const float halfWidth = 0.7f;
        const float halfLength = 2.3f;
        const float edge = 0.5f;
        var beside = new Vector2(MathF.Max(MathF.Abs(place.X) - halfWidth, 0f), MathF.Max(MathF.Abs(place.Z) - halfLength, 0f));
        float strength = 1f - Maths.Clamp01(beside.Length / edge);
        return Color.Black.WithAlpha(0.55f * strength * strength);
    }

    private static void Add(ContentOutput content, string name, int width, int height, Action<SKCanvas> draw) =>
        Add(content, Picture.Draw(name, width, height, draw));

    private static void Add(ContentOutput content, Texture texture) =>
        content.Resource(
            Folder + texture.Name,
            texture,
            new Sprite(texture, new Rect(0f, 0f, texture.Width, texture.Height), new Vector2(0.5f, 0.5f)) { Name = texture.Name }
        );

    private static void DrawCrest(SKCanvas canvas, int number)
    {
        (uint ground, uint pale, uint mark) = _looks[number];
        using SKPath shield = SKPath.ParseSvgPathData(Shield);
        canvas.DrawPath(shield, Picture.Fill(Color.FromHex(ground)));
        canvas.Save();
        canvas.ClipPath(shield, antialias: true);
        // Crests have one to four stripes.
        for (int i = 0; i <= number % 4; i++)
        {
            float x = 100f - number % 4 * 18f + i * 36f;
            using SKPath blade = SKPath.ParseSvgPathData(
                FormattableString.Invariant($"M{x - 30f} 190 L{x + 10f} 44 H{x + 32f} L{x - 8f} 190 Z")
            );
            canvas.DrawPath(blade, Picture.Fill(Color.FromHex(number < 4 ? mark : pale)));
        }
        canvas.Restore();
        canvas.DrawPath(shield, Picture.Stroke(Color.White, 9f));
    }
}
