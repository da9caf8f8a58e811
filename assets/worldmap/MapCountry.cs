/*
 * Scatters trees, paved squares, houses and boats over the map and merges them into a few meshes.
 * Add runs one step for each kind, and the steps ask At for the mesh builder of the grid cell
 * around a place. When all have finished, each used cell becomes one child object. The random
 * steps have a Random with a fixed seed, so the map comes out the same at each build, but an added
 * or removed draw changes what follows it in that step.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.WorldMap;

/// <summary>Small low-poly objects on the map's land and in the water around it, such as trees, houses and boats.</summary>
internal static class MapCountry
{
    /// <summary>The size of the island's pieces, of which only the visible ones are drawn.</summary>
    private const float PieceSize = 64f;

    /// <summary>
    /// An upper limit, since AddWoods gives up after a number of tries. The number of boats below
    /// is exact.
    /// </summary>
    private const int Trees = 2000;
    private const int Boats = 34;

    /// <summary>Houses beside each circuit, in the order of the calendar.</summary>
    private static readonly int[] _houses = [16, 60, 10, 12, 4, 12, 8];

    // Town squares are round. Each has room for an icon and is surrounded by houses.
    private const float SquareRadius = 6.2f;
    /// <summary>
    /// Width of the light rim. The inner disc and the ring of flags both have a radius of 6.2 - 0.5
    /// = 5.7.
    /// </summary>
    private const float SquareEdge = 0.5f;

    private const int SquareHouses = 13;
    private const int SquareFlags = 12;

    /// <summary>The places of championships and of the car dealer.</summary>
    public static readonly Vector3[] Squares = [.. MapRecords.CupPlaces, MapRecords.DealerPlace];

    private static readonly Color _fir = Color.FromHex(0x3F7F55);
    private static readonly Color _dark = Color.FromHex(0x2F6B47);

    public static void Add(SceneObject level)
    {
        Dictionary<(int, int), MeshBuilder> pieces = [];
        AddWoods(At);
        AddSquares(At);
        AddVillages(At);
        AddBoats(At);
        // One material is enough for all pieces, because the colours are set on the mesh builders.
        Material matte = MapLand.Matte("Country", 0.05f);
        foreach (MeshBuilder piece in pieces.Values)
            level.Child("Country").WithMesh(piece.Build("Country"), matte);

        // Finds or creates the builder of a cell. Rounding down keeps cells equally large around
        // zero: -10 falls into cell -1 and 10 into cell 0, while a cast would put both into 0. An
        // object goes whole into the cell of its foot, even if it reaches over the edge.
        MeshBuilder At(float x, float z)
        {
            (int, int) key = (Maths.FloorToInt(x / PieceSize), Maths.FloorToInt(z / PieceSize));
            return pieces.TryGetValue(key, out MeshBuilder? piece) ? piece : pieces[key] = new MeshBuilder();
        }
    }

    private static void AddWoods(Func<float, float, MeshBuilder> at)
    {
        var luck = new Random(7);
        int planted = 0;
        // At most 60,000 tries, so the loop ends even where too few places qualify.
        for (int tries = 0; planted < Trees && tries < Trees * 30; tries++)
        {
            float x = (luck.NextSingle() * 2f - 1f) * 150f;
            float z = (luck.NextSingle() * 2f - 1f) * 110f;
            // The first test thins the trees by chance: where WoodAt is 0, about 6 of 100 places
            // still pass. The coast ratio grows towards the sea, so 0.9 keeps trees off the shore.
            if (luck.NextSingle() > MapLand.WoodAt(x, z) + 0.06f || MapLand.GetCoastRatio(x, z) > 0.9f || !IsFree(x, z, room: 2.6f))
                continue;
            float height = MapLand.HeightAt(x, z);
            if (height > 8.5f)
                continue;
            Landscape country = MapLand.CountryAt(x, z);
            Plant[] plants = country.WoodPlants ?? country.Plants;
            // The sizes range from 0.75 to 1.25. The plant is drawn before the size, and AddTree
            // continues with the same Random.
            AddTree(at(x, z), plants[luck.Next(plants.Length)], country, new Vector3(x, height, z), 0.75f + luck.NextSingle() * 0.5f, luck);
            planted++;
        }
    }

    private static void AddTree(MeshBuilder mesh, Plant plant, Landscape country, Vector3 foot, float size, Random luck)
    {
        // The shapes are centred on their origin, so the second argument of Put is the height of a
        // part's middle. A cypress of 2.4 at 1.2 stands on the ground, while a boulder of 1.1 at
        // 0.4 is sunk by 0.15.
        switch (plant)
        {
            case Plant.Fir:
                mesh.Color = Color.Lerp(_fir, country.Leaf, luck.NextSingle() * 0.5f);
                Put(Shapes.Cylinder(0.75f, 1.5f, 6, 0.2f, smooth: false), 0.8f);
                Put(Shapes.Cylinder(0.55f, 1.3f, 6, 0.02f, smooth: false), 1.9f);
                break;
            case Plant.Cypress:
                mesh.Color = Color.Lerp(_dark, _fir, luck.NextSingle());
                Put(Shapes.Cylinder(0.34f, 2.4f, 5, 0.02f, smooth: false), 1.2f);
                break;
            case Plant.Boulder or Plant.Crag:
                mesh.Color = Color.Lerp(country.Rock, Palette.Stone, luck.NextSingle() * 0.4f);
                Put(Shapes.Cylinder(0.6f, 1.1f, 5, 0.25f, smooth: false), 0.4f);
                break;
            case Plant.Acacia or Plant.Pine or Plant.Palm:
                mesh.Color = Color.FromHex(0x7A5A44);
                Put(Shapes.Cylinder(0.09f, 1.4f, 4, smooth: false), 0.7f);
                mesh.Color = Color.Lerp(country.Leaf, _dark, luck.NextSingle() * 0.35f);
                Put(Shapes.Cylinder(0.95f, 0.5f, 7, 0.55f, smooth: false), 1.5f);
                break;
            default:
                mesh.Color = Color.Lerp(country.Leaf, luck.NextSingle() < 0.12f ? Palette.Sun : country.Grass, luck.NextSingle() * 0.5f);
                Put(Shapes.Sphere(plant == Plant.Bush ? 0.5f : 0.85f, 6, 4), plant == Plant.Bush ? 0.3f : 1.05f);
                break;
        }

        // The height grows with the size, so the parts of a large tree stay joined. Each part
        // draws its own turn, which twists the two tiers of a fir against each other.
        void Put(Mesh part, float up) =>
            mesh.Add(
                part,
                Matrix4x4.Compose(foot + Vector3.Up * (up * size), Quaternion.Euler(0f, luck.Next(360), 0f), Vector3.One * size)
            );
    }

    private static void AddVillages(Func<float, float, MeshBuilder> at)
    {
        var luck = new Random(12);
        // The index links three lists: the house counts, the places and the circuits. All have to
        // be in the same order, and the other two need at least as many entries as _houses.
        for (int i = 0; i < _houses.Length; i++)
            AddHouses(at, MapRecords.Places[i], SeriesCircuits.All[i].Design.Landscape, _houses[i], 4f, 20f, luck);
        // Houses stand 7.7 to 12.2 from the middle, outside the 7.2 that IsFree keeps clear around
        // a square.
        foreach (Vector3 square in Squares)
            AddHouses(at, square, MapLand.CountryAt(square.X, square.Z), SquareHouses, SquareRadius + 1.5f, SquareRadius + 6f, luck);
    }

    private static void AddHouses(
        Func<float, float, MeshBuilder> at,
        Vector3 middle,
        Landscape country,
        int count,
        float nearest,
        float farthest,
        Random luck
    )
    {
        // Holds the houses of this call, which are kept at least 2 apart. Houses of other groups
        // aren't compared.
        List<Vector3> built = [];
        for (int tries = 0; built.Count < count && tries < 4000; tries++)
        {
            float turn = luck.NextSingle() * MathF.Tau;
            // The distance is drawn evenly, not by area, so houses stand closer together near the
            // middle.
            float away = Maths.Lerp(nearest, farthest, luck.NextSingle());
            float x = middle.X + MathF.Sin(turn) * away;
            float z = middle.Z + MathF.Cos(turn) * away;
            if (
                !IsFree(x, z, room: 3f)
                || MapLand.GetCoastRatio(x, z) > 0.92f
                || built.Exists(other => MapLand.GetDistance(x, z, other.X, other.Z) < 2f)
            )
                continue;
            var foot = new Vector3(x, MapLand.HeightAt(x, z), z);
            built.Add(foot);
            AddHouse(at(x, z), Matrix4x4.Compose(foot, Quaternion.Euler(0f, luck.Next(12) * 30f, 0f), Vector3.One), country, luck);
        }
    }

    /// <summary>Adds paved squares with flags around them, so that no icon is in an empty meadow.</summary>
    private static void AddSquares(Func<float, float, MeshBuilder> at)
    {
        Color[] flags = [Palette.Signal, Palette.Sun, Palette.Sea];
        foreach (Vector3 square in Squares)
        {
            MeshBuilder mesh = at(square.X, square.Z);
            // Twelve places, 30 degrees apart. Their height isn't final: the loop below replaces
            // it with that of the middle, because the square is level even on sloping land.
            Vector3[] edge = Enumerable
                .Range(0, SquareFlags)
                .Select(i => square + Quaternion.Euler(0f, i * 360f / SquareFlags, 0f) * new Vector3(0f, 0f, SquareRadius - SquareEdge))
                .ToArray();
            Vector3 middle = square with { Y = MapLand.HeightAt(square.X, square.Z) };
            mesh.Color = Palette.Paper;
            mesh.Add(Shapes.Cylinder(SquareRadius, 0.6f, 32, smooth: false), Matrix4x4.Translate(middle));
            mesh.Color = Color.Lerp(Palette.Stone, Palette.Paper, 0.35f);
            // The rim's top is 0.3 above the middle and this disc's is 0.45, so the paving shows
            // above the rim's cylinder.
            mesh.Add(Shapes.Cylinder(SquareRadius - SquareEdge, 0.3f, 32, smooth: false), Matrix4x4.Translate(middle + Vector3.Up * 0.3f));
            for (int i = 0; i < edge.Length; i++)
            {
                Vector3 foot = edge[i] with { Y = middle.Y };
                mesh.Color = Palette.Paper;
                mesh.Add(Shapes.Box(0.1f, 2.2f, 0.1f), Matrix4x4.Translate(foot + Vector3.Up * 1.2f));
                mesh.Color = flags[i % flags.Length];
                // The flag is moved by half its width, so it starts at the pole. Both end at a
                // height of 2.3.
                mesh.Add(Shapes.Box(0.9f, 0.6f, 0.06f), Matrix4x4.Translate(foot + new Vector3(0.45f, 2f, 0f)));
            }
        }
    }

    private static void AddHouse(MeshBuilder mesh, Matrix4x4 place, Landscape country, Random luck)
    {
        // Width and depth are half sizes, measured from the middle of the house.
        float width = 0.65f + luck.NextSingle() * 0.35f;
        float depth = 0.5f;
        float height = 0.8f + luck.Next(3) * 0.3f;
        float ridge = height + 0.5f;
        mesh.Color = country.Walls[luck.Next(country.Walls.Length)];
        // The walls reach 0.6 into the ground to leave no gap on a slope: with a height of 0.8,
        // the box spans -0.6 to 0.8.
        mesh.Add(Shapes.Box(width * 2f, height + 0.6f, depth * 2f), place * Matrix4x4.Translate(Vector3.Up * (height * 0.5f - 0.3f)));
        mesh.Color = country.Roofs.Length > 0 ? country.Roofs[luck.Next(country.Roofs.Length)] : Palette.Clay;
        // Widened after the walls are added, so that just the roof juts out.
        width += 0.1f;
        depth += 0.12f;
        Vector3 a = On(-width, height, -depth);
        Vector3 b = On(-width, ridge, 0f);
        Vector3 c = On(-width, height, depth);
        Vector3 d = On(width, height, -depth);
        Vector3 e = On(width, ridge, 0f);
        Vector3 f = On(width, height, depth);
        // Two slopes and two gables. The order of the corners decides which side of a face is
        // visible, so it has to point outwards.
        mesh.Quad(a, b, e, d).Quad(f, e, b, c).Triangle(c, b, a).Triangle(d, e, f);

        Vector3 On(float x, float y, float z) => place.MultiplyPoint3x4(new Vector3(x, y, z));
    }

    private static void AddBoats(Func<float, float, MeshBuilder> at)
    {
        var luck = new Random(5);
        int boats = 0;
        // Unlike the other loops, this one has no limit on tries. It relies on the area having
        // water with a coast ratio from 1.1 to 1.4.
        while (boats < Boats)
        {
            float x = (luck.NextSingle() * 2f - 1f) * 200f;
            float z = (luck.NextSingle() * 2f - 1f) * 150f;
            if (MapLand.GetCoastRatio(x, z) is < 1.1f or > 1.4f)
                continue;
            boats++;
            MeshBuilder mesh = at(x, z);
            Matrix4x4 place = Matrix4x4.Compose(
                new Vector3(x, MapLand.SeaLevel, z),
                Quaternion.Euler(0f, luck.Next(360), 6f),
                Vector3.One * (0.8f + luck.NextSingle() * 0.5f)
            );
            // The count has already gone up, so boats 3, 6 and so on to 33 get the signal colour:
            // 11 of 34.
            mesh.Color = boats % 3 == 0 ? Palette.Signal : Palette.Night;
            mesh.Add(Shapes.Box(0.6f, 0.4f, 1.7f), place * Matrix4x4.Translate(Vector3.Up * 0.12f));
            mesh.Color = Palette.Paper;
            Vector3 top = On(2.7f, 0.15f);
            Vector3 tack = On(0.5f, 0.15f);
            Vector3 clew = On(0.5f, -0.95f);
            Vector3 bow = On(0.4f, 1.1f);
            // The sails are flat, so each triangle is added twice with opposite corner orders to
            // be visible from both sides.
            mesh.Triangle(top, tack, clew).Triangle(top, clew, tack).Triangle(top, bow, tack).Triangle(top, tack, bow);

            Vector3 On(float y, float z) => place.MultiplyPoint3x4(new Vector3(0f, y, z));
        }
    }

    /// <summary>Returns whether a place isn't on a road, a square or the arena's ground.</summary>
    private static bool IsFree(float x, float z, float room) =>
        MapRoads.DistanceAt(x, z) > room
        && MapLand.GetDistance(x, z, MapRecords.LeaguePlace.X, MapRecords.LeaguePlace.Z) > 9f
        && !Squares.Any(square => MapLand.GetDistance(x, z, square.X, square.Z) < SquareRadius + 1f);
}
