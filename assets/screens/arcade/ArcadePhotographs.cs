using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Assets.WorldMap;

namespace Zorvik.Assets.Screens;

/// <summary>Images of the world map's island, and of four cars for local multiplayer.</summary>
internal sealed class ArcadePhotographs : ContentPiece
{
    public const string Island = "Kivo/Sprites/Arcade/Island";
    public const string Cars = "Kivo/Sprites/Arcade/Cars";

    private const int Width = 1600;
    private const int Height = 900;

    // Half the width of the road, and the width of the kerb, in metres.
    private const float RoadHalf = 8f;
    private const float Kerb = 0.9f;

    private const int Trees = 170;

    private static readonly Vector3[] _grid = [new(-4.6f, 0f, -2f), new(-1.4f, 0f, 0.6f), new(1.6f, 0f, -2.2f), new(4.6f, 0f, 0f)];

    public override void Build(ContentOutput content)
    {
        Add(Island, TakeIsland());
        Add(Cars, TakeCars(content));

        void Add(string path, Texture picture)
        {
            var sprite = new Sprite(picture, new Rect(0f, 0f, picture.Width, picture.Height), new Vector2(0.5f, 0.5f))
            {
                Name = picture.Name,
            };
            content.Resource(path, picture, sprite);
        }
    }

    private static Texture TakeIsland()
    {
        var island = new SceneObject("Island");
        MapLand.Add(island, out _);
        Landscape country = SeriesCircuits.All[1].Design.Landscape;
        return new MeshRasterizer(Width, Height, new Vector3(-40f, 96f, -235f), new Vector3(0f, 0f, -8f), 34f)
            .Haze(country.Horizon, 900f)
            .Behind(look => SkyOf(country, look), _ => country.Depths)
            .Add(island, Matrix4x4.Identity, gloss: 0.02f, throwsShadow: false)
            .Finish("Island");
    }

    private static Texture TakeCars(ContentOutput content)
    {
        Landscape country = SeriesCircuits.All[0].Design.Landscape;
        MeshRasterizer picture = new MeshRasterizer(
            Width,
            Height,
            new Vector3(-0.4f, 1.15f, 13.4f),
            new Vector3(0f, 1.5f, 0f),
            31f,
            lean: -1.5f
        )
            .Haze(country.Horizon, 260f)
            .Behind(look => SkyOf(country, look), place => GroundAt(country, place));
        for (int i = 0; i < _grid.Length; i++)
        {
            TeamPlan team = SeriesTeams.All[i];
            CarPlan car = VehicleModels.Cars[VehicleModels.ShapeOf(team)] with { Livery = VehicleModels.LiveryOf(team) };
            picture.Add(CarModel.Build(car, content), Matrix4x4.Translate(_grid[i]));
        }
        picture.Add(GrowWoods(country), Matrix4x4.Identity, gloss: 0f, throwsShadow: false);
        return picture.Finish("Cars");
    }

    /// <summary>Places trees on both sides of the road behind the cars.</summary>
    private static Mesh GrowWoods(Landscape country)
    {
        var woods = new MeshBuilder();
        var luck = new Random(4);
        for (int i = 0; i < Trees; i++)
        {
            float away = 16f + 90f * luck.NextSingle();
            float size = 2.6f + 2.4f * luck.NextSingle();
            var foot = new Vector3(luck.Next(2) == 0 ? away : -away, 0f, -12f - 190f * luck.NextSingle());
            woods.Color = Color.FromHex(0x7A5A44);
            woods.Add(Shapes.Cylinder(0.3f, size, 5, smooth: false), Matrix4x4.Translate(foot + Vector3.Up * (size * 0.5f)));
            woods.Color = Color.Lerp(country.Leaf, country.Grass, luck.NextSingle() * 0.6f);
            woods.Add(Shapes.Sphere(size * 0.7f, 8, 6), Matrix4x4.Translate(foot + Vector3.Up * (size * 1.3f)));
        }
        return woods.Build("Woods");
    }

    private static Color SkyOf(Landscape country, Vector3 look) =>
        Color.Lerp(country.Horizon, country.Zenith, MathF.Pow(Maths.Clamp01(look.Y * 2.2f), 0.7f));

    private static Color GroundAt(Landscape country, Vector3 place)
    {
        float aside = MathF.Abs(place.X);
        if (aside > RoadHalf + Kerb)
            return country.Grass;
        if (aside > RoadHalf)
            return Maths.Repeat(place.Z, 3f) < 1.5f ? Palette.Signal : Palette.Paper;
        return aside > RoadHalf - 0.35f ? Palette.Paper : Palette.Asphalt;
    }
}
