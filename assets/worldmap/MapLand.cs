using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.WorldMap;

/// <summary>The land of the world map: an island with all circuits, each in the colours of its own landscape.</summary>
internal static class MapLand
{
    // In metres of the map. The island is wider than deep, like a screen.
    public const float SeaLevel = -1f;
    private const float HalfWidth = 172f;
    private const float HalfDepth = 128f;
    private const float CoastWide = 146f;
    private const float CoastDeep = 106f;
    private const float Cell = 2f;
    private const float SeaCell = 6f;
    private const float SeaFloor = -9f;

    /// <summary>Height of the ground between the hills.</summary>
    private const float PlainHeight = 0.9f;

    // Number of cells along each side of a square piece of land or sea. Only visible pieces are drawn.
    private const int PieceCells = 32;
    private const int SeaPieceCells = 22;

    // The radius of level ground around circuits, the league's arena and squares.
    private const float CircuitRoom = 16f;
    private const float ArenaRoom = 9f;
    private const float SquareRoom = 7f;

    private const float SnowLine = 10.5f;

    /// <summary>Positions, radii and heights. No mountain is near an icon.</summary>
    private static readonly (float X, float Z, float Reach, float Height)[] _mountains =
    [
        (-88f, 78f, 20f, 13f),
        (-14f, 98f, 20f, 12f),
        (-104f, 60f, 20f, 9f),
        (44f, 84f, 22f, 15f),
        (76f, 76f, 18f, 11f),
        (116f, 20f, 20f, 9f),
        (2f, -86f, 18f, 10f),
        (64f, -84f, 17f, 9f),
        (14f, 32f, 12f, 6f),
        (-56f, 34f, 15f, 6f),
    ];

    private static readonly Landscape[] _countries = [.. SeriesCircuits.All.Select(static circuit => circuit.Design.Landscape)];

    /// <summary>Returns the height of the land: flat around circuits and the arena, hilly between them, and under water beyond the coast.</summary>
    public static float HeightAt(float x, float z)
    {
        float hills = PlainHeight + MathF.Max(0f, Noise.Cloudy(x / 34f + 30f, z / 34f + 30f, 4, seed: 2) - 0.34f) * 11f;
        float ridges = 1f - MathF.Abs(Noise.Cloudy(x / 17f + 70f, z / 17f + 70f, 3, seed: 31) * 2f - 1f);
        foreach ((float middleX, float middleZ, float reach, float height) in _mountains)
        {
            float near = 1f - GetDistance(x, z, middleX, middleZ) / reach;
            if (near > 0f)
                hills += height * Maths.SmoothStep(0f, 1f, near) * (0.35f + 0.75f * ridges);
        }
        float room = Maths.SmoothStep(0f, 1f, (GetDistance(x, z, MapRecords.LeaguePlace.X, MapRecords.LeaguePlace.Z) - ArenaRoom) / 8f);
        foreach (Vector3 square in MapCountry.Squares)
            room = MathF.Min(room, Maths.SmoothStep(0f, 1f, (GetDistance(x, z, square.X, square.Z) - SquareRoom) / 8f));
        foreach (Vector3 place in MapRecords.Places)
            room = MathF.Min(room, Maths.SmoothStep(0f, 1f, (GetDistance(x, z, place.X, place.Z) - CircuitRoom) / 12f));
        float land = Maths.Lerp(PlainHeight, hills, room);
        float out_ = GetCoastRatio(x, z);
        land = Maths.Lerp(land, SeaLevel, Maths.SmoothStep(0f, 1f, (out_ - 0.86f) / 0.14f));
        return Maths.Lerp(land, SeaFloor, Maths.SmoothStep(0f, 1f, (out_ - 0.985f) / 0.22f));
    }

    /// <summary>Returns how far a place is from the middle of the island: 1 at the coast, and more in the sea.</summary>
    public static float GetCoastRatio(float x, float z)
    {
        float bays = Noise.Cloudy(x / 40f + 60f, z / 40f + 60f, 4, seed: 23) - 0.5f;
        return new Vector2(x / CoastWide, z / CoastDeep).Length + bays * 0.2f;
    }

    /// <summary>Returns the landscape of the nearest circuit.</summary>
    public static Landscape CountryAt(float x, float z) =>
        _countries[Enumerable.Range(0, _countries.Length).MinBy(i => GetDistance(x, z, MapRecords.Places[i].X, MapRecords.Places[i].Z))];

    /// <summary>Returns the density of the woods, up to 1.</summary>
    public static float WoodAt(float x, float z) =>
        Maths.SmoothStep(0f, 1f, (Noise.Cloudy(x / 24f + 9f, z / 24f + 9f, 3, seed: 21) - 0.5f) * 6f);

    public static float GetDistance(float x, float z, float otherX, float otherZ) => new Vector2(x - otherX, z - otherZ).Length;

    public static void Add(SceneObject level, out MeshCollider ground)
    {
        Material matte = Matte("Land", 0.05f);
        IEnumerable<Mesh> land = Pieces(
            "Land",
            Cell,
            PieceCells,
            HalfWidth,
            HalfDepth,
            static (x, z) => HeightAt(x, z) > SeaLevel - 1.2f,
            AddVertex
        );
        foreach (Mesh piece in land)
            level.Child("Land").WithMesh(piece, matte);
        var water = Matte("Sea", 0.82f);
        IEnumerable<Mesh> sea = Pieces(
            "Sea",
            SeaCell,
            SeaPieceCells,
            5f * SeaCell * SeaPieceCells,
            4f * SeaCell * SeaPieceCells,
            static (x, z) => HeightAt(x, z) < SeaLevel + 1.5f,
            AddWater
        );
        foreach (Mesh piece in sea)
            level.Child("Sea").WithMesh(piece, water);
        ground = AddCameraPlane(level);
        MapRoads.Add(level);
        MapCountry.Add(level);
    }

    internal static Material Matte(string name, float gloss)
    {
        var material = new Material(BuiltInShaders.Surface) { Name = name };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", gloss * 0.3f);
        return material;
    }

    /// <param name="isThere">Cells are omitted if this is false for all their corners.</param>
    /// <param name="add">Adds the vertex at a place.</param>
    private static IEnumerable<Mesh> Pieces(
        string name,
        float cell,
        int cells,
        float halfWidth,
        float halfDepth,
        Func<float, float, bool> isThere,
        Action<MeshBuilder, float, float> add
    )
    {
        float side = cell * cells;
        for (float left = -halfWidth; left < halfWidth; left += side)
        {
            for (float near = -halfDepth; near < halfDepth; near += side)
            {
                var mesh = new MeshBuilder();
                var there = new bool[cells + 1, cells + 1];
                for (int i = 0; i <= cells; i++)
                {
                    for (int j = 0; j <= cells; j++)
                    {
                        float x = left + i * cell;
                        float z = near + j * cell;
                        there[i, j] = isThere(x, z);
                        add(mesh, x, z);
                    }
                }
                bool isEmpty = true;
                for (int i = 0; i < cells; i++)
                {
                    for (int j = 0; j < cells; j++)
                    {
                        if (!there[i, j] && !there[i, j + 1] && !there[i + 1, j] && !there[i + 1, j + 1])
                            continue;
                        int a = i * (cells + 1) + j;
                        int d = a + cells + 1;
                        mesh.Face(a, a + 1, d + 1).Face(a, d + 1, d);
                        isEmpty = false;
                    }
                }
                if (!isEmpty)
                    yield return mesh.Build(name);
            }
        }
    }

    private static void AddVertex(MeshBuilder mesh, float x, float z)
    {
        const float step = 1f;
        var at = new Vector3(x, HeightAt(x, z), z);
        Vector3 normal = new Vector3(
            HeightAt(x - step, z) - HeightAt(x + step, z),
            2f * step,
            HeightAt(x, z - step) - HeightAt(x, z + step)
        ).Normalized;
        mesh.Color = ColorAt(at, normal);
        mesh.Add(at, normal, default);
    }

    private static Color ColorAt(Vector3 at, Vector3 normal)
    {
        float patch = Noise.Cloudy(at.X / 15f + 50f, at.Z / 15f + 50f, 3, seed: 4);
        float leafy = Maths.SmoothStep(0f, 1f, patch * 2.4f - 0.7f) * 0.75f;
        Color ground = default;
        Color rock = default;
        Color beach = default;
        Color shade = default;
        float weight = 0f;
        for (int i = 0; i < _countries.Length; i++)
        {
            Vector3 place = MapRecords.Places[i];
            float near = 1f / (90f + (at.X - place.X) * (at.X - place.X) + (at.Z - place.Z) * (at.Z - place.Z));
            near *= near;
            ground += Color.Lerp(_countries[i].Grass, _countries[i].Leaf, leafy) * near;
            rock += _countries[i].Rock * near;
            beach += _countries[i].Beach * near;
            shade += _countries[i].Leaf * near;
            weight += near;
        }
        weight = 1f / weight;
        Color color = Color.Lerp(ground * weight, shade * weight * new Color(0.7f, 0.74f, 0.68f), WoodAt(at.X, at.Z) * 0.55f);
        color = Color.Lerp(color, rock * weight, Maths.Clamp01((0.84f - normal.Y) * 5f));
        color = Color.Lerp(beach * weight, color, Maths.Clamp01((at.Y - SeaLevel - 0.7f) * 1.6f));
        float snow = Maths.Clamp01((at.Y + patch * 4f - 2f - SnowLine) / 1.6f) * Maths.Clamp01((normal.Y - 0.35f) * 4f);
        return Color.Lerp(color, Palette.Paper, snow).WithAlpha(1f);
    }

    /// <summary>Adds a vertex of the water. Deeper water is darker.</summary>
    private static void AddWater(MeshBuilder mesh, float x, float z)
    {
        Landscape sea = _countries[1];
        float deep = Maths.Clamp01((SeaLevel - HeightAt(x, z)) / (SeaLevel - SeaFloor));
        float swell = Noise.Cloudy(x / 26f + 90f, z / 26f + 90f, 2, seed: 17) - 0.5f;
        float lean = Noise.Cloudy(x / 11f + 90f, z / 11f + 90f, 1, seed: 18) - 0.5f;
        mesh.Color = Color
            .Lerp(Color.Lerp(sea.Shallows, sea.Depths, MathF.Sqrt(deep)), Palette.Paper, MathF.Max(0f, swell) * 0.14f)
            .WithAlpha(1f);
        mesh.Add(new Vector3(x, SeaLevel, z), new Vector3(lean * 0.1f, 1f, swell * 0.1f).Normalized, default);
    }

    /// <summary>Adds a flat plane for the camera to follow, so that hills don't move the camera up and down.</summary>
    private static MeshCollider AddCameraPlane(SceneObject level)
    {
        var plane = new MeshBuilder();
        plane.Quad(
            new(-HalfWidth, 0f, -HalfDepth),
            new(-HalfWidth, 0f, HalfDepth),
            new(HalfWidth, 0f, HalfDepth),
            new(HalfWidth, 0f, -HalfDepth)
        );
        MeshCollider ground = level.Child("Flight").GetOrAdd<MeshCollider>();
        ground.Mesh = plane.Build("Flight");
        return ground;
    }
}
