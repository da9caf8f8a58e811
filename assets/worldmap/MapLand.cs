using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.WorldMap;

/// <summary>The land of the world map: one island of hills with all circuits on it, each in the country that it comes from.</summary>
internal static class MapLand
{
    // Metres of the map.
    public const float HalfSize = 118f;
    private const float CellSize = 2.4f, Coast = 96f, SeaLevel = -1.6f, SeaFloor = -5f;

    /// <summary>How large a circuit is drawn.</summary>
    private const float CircuitSize = 17f;

    /// <summary>Level ground around the middle of the league's arena.</summary>
    private const float ArenaRoom = 9f;

    private const float RoadWidth = 0.55f, EdgeWidth = 0.95f;
    private const int RoadSteps = 150;

    private static readonly Color _grass = Color.FromHex(0x5E9A4A), _moor = Color.FromHex(0x7C8F4C), _sand = Color.FromHex(0xD9B873), _vine = Color.FromHex(0x97A24E);
    private static readonly Color _snow = Color.FromHex(0xEFF4F8), _rock = Color.FromHex(0x7E8590), _beach = Color.FromHex(0xE6D6A4), _fern = Color.FromHex(0x3F7F55);

    /// <summary>What grows around each circuit, in the order of the calendar.</summary>
    private static readonly Color[] _countries = [_grass, _vine, _moor, _vine, _sand, _fern, _snow];

    public static Vector3 PlaceOf(int circuit) => MapRecords.Places[circuit];

    /// <summary>Flat around circuits and the arena, higher towards the north, and under water at the edge.</summary>
    public static float HeightAt(float x, float z)
    {
        Vector3 arena = MapRecords.LeaguePlace;
        float hills = Maths.Lerp(HillsAt(arena.X, arena.Z), HillsAt(x, z), Maths.SmoothStep(0f, 1f, (DistanceToArena(x, z) - ArenaRoom) / 8f));
        return Maths.Lerp(hills, SeaFloor, Maths.SmoothStep(0f, 1f, (OutAt(x, z) - 0.9f) / 0.16f));
    }

    public static void Add(SceneObject level, out MeshCollider ground)
    {
        var land = new MeshBuilder();
        int cells = (int)(HalfSize * 2f / CellSize);
        for (int i = 0; i < cells; i++)
            for (int j = 0; j < cells; j++)
            {
                Vector3 a = At(i, j), b = At(i, j + 1), c = At(i + 1, j + 1), d = At(i + 1, j);
                land.Color = ColorAt((a + c) * 0.5f, b, d);
                land.Triangle(a, b, c);
                land.Color = ColorAt((a + c) * 0.5f, d, b);
                land.Triangle(a, c, d);
            }
        Mesh mesh = land.Build("Land");
        SceneObject floor = level.Child("Land").Shows(mesh, Matte("Land", 0.1f));
        ground = AddFlight(level);

        var sea = new MeshBuilder { Color = Color.FromHex(0x2F86B8) };
        float far = HalfSize * 4f;
        sea.Quad(new(-far, SeaLevel, -far), new(-far, SeaLevel, far), new(far, SeaLevel, far), new(far, SeaLevel, -far));
        level.Child("Sea").Shows(sea.Build("Sea"), Matte("Sea", 0.75f));
        AddCircuits(floor);
        AddTrees(floor);

        static Vector3 At(int i, int j)
        {
            // Uneven cells don't look like a grid.
            float x = -HalfSize + (i + MathF.Sin(i * 12.9f + j * 78.2f) * 0.28f) * CellSize, z = -HalfSize + (j + MathF.Sin(i * 39.3f + j * 11.1f) * 0.28f) * CellSize;
            return new Vector3(x, HeightAt(x, z), z);
        }
    }

    private static float HillsAt(float x, float z)
    {
        float hills = MathF.Sin(x * 0.075f + 1.3f) * MathF.Cos(z * 0.068f - 0.4f) * 3.4f + MathF.Sin(x * 0.19f - z * 0.13f) * 1.1f + MathF.Cos(z * 0.23f + x * 0.05f) * 0.8f;
        float north = Maths.SmoothStep(0f, 1f, (z - 30f) / 60f);
        hills = hills * 0.7f + 1.8f + north * (6f + MathF.Abs(MathF.Sin(x * 0.11f) * MathF.Cos(z * 0.14f)) * 14f);
        float nearest = float.MaxValue;
        foreach (Vector3 place in MapRecords.Places) nearest = MathF.Min(nearest, new Vector2(x - place.X, z - place.Z).Length);
        return Maths.Lerp(0.35f, hills, Maths.SmoothStep(0f, 1f, (nearest - CircuitSize * 0.62f) / 14f));
    }

    private static float DistanceToArena(float x, float z) => new Vector2(x - MapRecords.LeaguePlace.X, z - MapRecords.LeaguePlace.Z).Length;

    /// <summary>The camera follows a plane, so that it doesn't rise and fall with each hill.</summary>
    private static MeshCollider AddFlight(SceneObject level)
    {
        var plane = new MeshBuilder();
        plane.Quad(new(-HalfSize, 0f, -HalfSize), new(-HalfSize, 0f, HalfSize), new(HalfSize, 0f, HalfSize), new(HalfSize, 0f, -HalfSize));
        MeshCollider ground = level.Child("Flight").Has<MeshCollider>();
        ground.Mesh = plane.Build("Flight");
        return ground;
    }

    /// <summary>1 at the coast.</summary>
    private static float OutAt(float x, float z)
    {
        float angle = MathF.Atan2(z, x), reach = Coast * (1f + 0.07f * MathF.Sin(angle * 3f + 0.7f) + 0.05f * MathF.Sin(angle * 7f) + 0.03f * MathF.Sin(angle * 13f + 2f));
        return MathF.Sqrt(x * x * 0.94f + z * z) / reach;
    }

    private static Color ColorAt(Vector3 place, Vector3 b, Vector3 d)
    {
        if (place.Y < SeaLevel + 1.5f) return _beach;
        Color color = default;
        float weight = 0f;
        for (int i = 0; i < _countries.Length; i++)
        {
            float near = 1f / (60f + new Vector2(place.X - MapRecords.Places[i].X, place.Z - MapRecords.Places[i].Z).SquareLength);
            near *= near;
            color += _countries[i] * near;
            weight += near;
        }
        color = color * (1f / weight);
        float steep = MathF.Abs(b.Y - d.Y) / CellSize;
        if (place.Y > 9f) color = Color.Lerp(color, _snow, Maths.Clamp01((place.Y - 9f) / 4f));
        color = Color.Lerp(color, _rock, Maths.Clamp01((steep - 0.55f) * 1.6f));
        return (color * (0.95f + 0.05f * MathF.Sin(place.X * 3.1f + place.Z * 2.3f))).WithAlpha(1f);
    }

    private static void AddCircuits(SceneObject land)
    {
        var roads = new MeshBuilder();
        foreach (CircuitPlan circuit in SeriesCircuits.All)
        {
            Rect area = circuit.Road.AreaAround(0f);
            float scale = CircuitSize / area.Width;
            Vector3 place = PlaceOf(circuit.Id);
            Vector3[] line = new Vector3[RoadSteps];
            for (int i = 0; i < RoadSteps; i++)
            {
                Vector3 point = circuit.Road.At(circuit.Road.Length * i / RoadSteps).Position;
                float x = place.X + (point.X - area.Center.X) * scale, z = place.Z + (point.Z - area.Center.Y) * scale;
                line[i] = new Vector3(x, HeightAt(x, z), z);
            }
            roads.Color = Color.FromHex(0xF5F6FA);
            AddRibbon(roads, line, EdgeWidth, 0.16f);
            roads.Color = Color.FromHex(0x2A3040);
            AddRibbon(roads, line, RoadWidth, 0.22f);
        }
        land.Child("Circuits").Shows(roads.Build("Circuits"), Matte("Circuits", 0.2f));
    }

    private static void AddRibbon(MeshBuilder mesh, Vector3[] line, float width, float above)
    {
        for (int i = 0; i < line.Length; i++)
        {
            (Vector3 a, Vector3 b) = Sides(i);
            (Vector3 c, Vector3 d) = Sides(i + 1);
            mesh.Quad(a, c, d, b);
        }

        (Vector3 Left, Vector3 Right) Sides(int i)
        {
            Vector3 way = line[(i + 1) % line.Length] - line[(i + line.Length - 1) % line.Length], aside = new Vector3(-way.Z, 0f, way.X).Normalized * (width * 0.5f);
            Vector3 at = line[i % line.Length] + Vector3.Up * above;
            return (at + aside, at - aside);
        }
    }

    /// <summary>Woods where it is green, none in the sand or near a road.</summary>
    private static void AddTrees(SceneObject land)
    {
        var woods = new MeshBuilder();
        Mesh tree = Shapes.Cylinder(0.85f, 2.4f, 6, topRadius: 0f);
        var luck = new Random(7);
        for (int i = 0; i < 1500; i++)
        {
            float x = (luck.NextSingle() * 2f - 1f) * Coast, z = (luck.NextSingle() * 2f - 1f) * Coast, height = HeightAt(x, z);
            if (height is < 0.6f or > 11f || OutAt(x, z) > 0.88f || MathF.Sin(x * 0.11f + 2f) * MathF.Cos(z * 0.13f) < 0.12f) continue;
            if (Array.Exists(MapRecords.Places, place => new Vector2(x - place.X, z - place.Z).Length < CircuitSize * 0.68f) || DistanceToArena(x, z) < ArenaRoom) continue;
            if (new Vector2(x - PlaceOf(4).X, z - PlaceOf(4).Z).Length < 34f) continue;
            float size = 0.7f + luck.NextSingle() * 0.7f;
            woods.Color = Color.Lerp(Color.FromHex(0x2F6B3E), Color.FromHex(0x4C8A43), luck.NextSingle());
            woods.Add(tree, Matrix4x4.Compose(new Vector3(x, height + size, z), Quaternion.Identity, Vector3.One * size));
        }
        land.Child("Woods").Shows(woods.Build("Woods"), Matte("Woods", 0f));
    }

    internal static Material Matte(string name, float gloss)
    {
        var material = new Material(BuiltInShaders.Surface) { Name = name };
        material.SetFloat("_Gloss", gloss);
        material.SetFloat("_Shine", gloss * 0.3f);
        return material;
    }
}
