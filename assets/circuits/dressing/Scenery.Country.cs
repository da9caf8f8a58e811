namespace Zorvik.Assets.Circuits;

/// <summary>Man-made objects in the landscape: houses, avenues, lighthouses, boats.</summary>
internal sealed partial class Scenery
{
    private static readonly Color _window = Color.FromHex(0x3F5A78);

    private static readonly Color[] _shutters = [Color.FromHex(0x4E7F7A), Color.FromHex(0x5B7FA6), Color.FromHex(0xA8573F), Color.FromHex(0x6E8A55), Palette.Paper];

    /// <summary>The windows that are lit at night, for each trunk.</summary>
    private readonly SortedDictionary<int, MeshBuilder> _litWindows = [];

    private void AddVillage(Village village, Random random)
    {
        RoadPoint beside = _road.At(village.Distance);
        Vector3 middle = beside.Beside(village.Side * village.Away);
        int built = 0;
        for (int tries = 0; built < village.Houses && tries < village.Houses * 30; tries++)
        {
            float away = village.Radius * MathF.Sqrt(random.NextSingle()), turn = random.NextSingle() * MathF.Tau;
            var at = new Vector3(middle.X + MathF.Sin(turn) * away, 0f, middle.Z + MathF.Cos(turn) * away);
            if (!_land.IsFree(at.X, at.Z, away: 14f, out int nearest, steepest: 0.9f) || IsOccupied(at.X, at.Z, room: 13f)) continue;
            built++;
            int floors = 1 + random.Next(3);
            // Houses are roughly aligned with the road.
            float facing = MathF.Atan2(_road[nearest].Forward.X, _road[nearest].Forward.Z) * Maths.ToDegrees + random.Next(4) * 90f
                + random.Next(-7, 8);
            Matrix4x4 place = Matrix4x4.Compose(at with { Y = _land.HeightAt(at.X, at.Z) }, Quaternion.Euler(0f, facing, 0f), Vector3.One);
            AddHouse(ExtrasAt(nearest).Solid, place, width: 7f + random.Next(5), depth: 6.5f + random.Next(3), floors, random);
        }
    }

    private void AddHouseRow(HouseRow row, Random random)
    {
        const float front = 3.2f, gap = 3f;
        float width;
        for (float distance = row.From; distance < row.To; distance += width + (random.Next(4) == 0 ? gap : 0.1f))
        {
            width = 7f + random.Next(6);
            float depth = 7f + random.Next(3);
            int number = _road.IndexAt(distance + width * 0.5f);
            Vector3 forward = _road[number].Forward;
            // The house is behind the barrier along its whole length, even in a bend.
            float away = Enumerable.Range(-3, 7).Max(i => _sides.Barrier(number + i, row.Side)) + front + depth * 0.5f;
            AddHouse(ExtrasAt(number).Solid, Matrix4x4.Compose(_sides.Ground(number, row.Side, away),
                Quaternion.LookRotation(new Vector3(forward.X, 0f, forward.Z)) * Quaternion.Euler(0f, 90f, 0f), Vector3.One), width, depth,
                2 + random.Next(3), random);
        }
    }

    /// <summary>Adds a house with windows on all sides and a roof or a terrace.</summary>
    private void AddHouse(MeshBuilder solid, Matrix4x4 place, float width, float depth, int floors, Random random)
    {
        Landscape country = _design.Landscape;
        const float floor = 3f, cellar = 4f;
        float height = floors * floor;
        _occupied.Add(place.Position);
        MeshBuilder lit = GetLitWindows(place.Position);
        Color wall = country.Walls[random.Next(country.Walls.Length)];
        solid.Color = wall;
        solid.Add(Shapes.Box(width, height + cellar, depth), place * Matrix4x4.Translate(Vector3.Up * (height - cellar) * 0.5f));
        Color shutter = Color.Lerp(_shutters[random.Next(_shutters.Length)], wall, 0.25f);
        for (int i = 0; i < floors; i++)
        {
            float y = i * floor + 1.6f;
            for (float x = -width * 0.5f + 1.7f; x < width * 0.5f - 1f; x += 2.6f)
            {
                Matrix4x4 window = place * Matrix4x4.Translate(new Vector3(x, y, 0f));
                solid.Color = shutter;
                solid.Add(Shapes.Box(1.75f, 1.3f, depth + 0.07f), window);
                solid.Color = _window;
                solid.Add(Shapes.Box(0.95f, 1.25f, depth + 0.14f), window);
                AddLitWindow(lit, window, depth);
            }
            solid.Add(Shapes.Box(width + 0.12f, 1.25f, 0.95f), place * Matrix4x4.Translate(new Vector3(0f, y, 0f)));
        }
        if (country.Roofs.Length == 0)
        {
            solid.Color = Color.Lerp(wall, Palette.Stone, 0.2f);
            solid.Add(Shapes.Box(width + 0.5f, 0.7f, depth + 0.5f), place * Matrix4x4.Translate(Vector3.Up * (height + 0.2f)));
            return;
        }
        solid.Color = country.Roofs[random.Next(country.Roofs.Length)];
        float x0 = width * 0.5f + 0.5f, z0 = depth * 0.5f + 0.6f, eaves = height - 0.2f, ridge = height + depth * 0.42f;
        Vector3 a = At(-x0, eaves, -z0), b = At(-x0, ridge, 0f), c = At(-x0, eaves, z0), d = At(x0, eaves, -z0), e = At(x0, ridge, 0f),
            f = At(x0, eaves, z0);
        solid.Quad(a, b, e, d).Quad(f, e, b, c).Triangle(c, b, a).Triangle(d, e, f).Quad(a, d, f, c);

        Vector3 At(float x, float y, float z) => place.MultiplyPoint3x4(new Vector3(x, y, z));
    }

    private MeshBuilder GetLitWindows(Vector3 at)
    {
        int trunk = _road.Nearest(at.X, at.Z, out _) / TrunkPoints;
        if (!_litWindows.TryGetValue(trunk, out MeshBuilder? lit)) _litWindows.Add(trunk, lit = new MeshBuilder());
        return lit;
    }

    /// <summary>Adds the light in about half of the windows, which is only visible at night.</summary>
    private static void AddLitWindow(MeshBuilder lit, in Matrix4x4 window, float depth)
    {
        const float before = 0.12f;
        Vector3 at = window.Position;
        float chance = Maths.Repeat(at.X * 7.31f + at.Y * 3.17f + at.Z * 5.53f, 1f);
        if (chance > 0.5f) return;
        lit.Color = Color.Lerp(Color.FromHex(0xFFB257), Color.FromHex(0xFFE2A6), chance * 2f);
        Matrix4x4 place = window;
        for (int side = -1; side <= 1; side += 2)
        {
            float z = side * (depth * 0.5f + before);
            lit.Quad(At(-0.42f, -0.57f), At(-0.42f, 0.57f), At(0.42f, 0.57f), At(0.42f, -0.57f), reverse: side > 0);

            Vector3 At(float x, float y) => place.MultiplyPoint3x4(new Vector3(x, y, z));
        }
    }

    private void AddLighthouse(Lighthouse house)
    {
        int number = _road.IndexAt(house.Distance);
        Vector3 at = _road[number].Beside(house.Side * house.Away);
        at.Y = _land.HeightAt(at.X, at.Z);
        MeshBuilder solid = ExtrasAt(number).Solid;
        for (int i = 0; i < 6; i++)
        {
            solid.Color = i % 2 == 0 ? Palette.Paper : Palette.Signal;
            solid.Add(Shapes.Cylinder(3.6f - i * 0.3f, 4.6f, 12, 3.3f - i * 0.3f), Matrix4x4.Translate(at + Vector3.Up * (i * 4.6f + 1f)));
        }
        solid.Color = Palette.Night;
        solid.Add(Shapes.Cylinder(2.9f, 0.5f, 12), Matrix4x4.Translate(at + Vector3.Up * 26.4f));
        solid.Add(Shapes.Cylinder(2.2f, 1.8f, 12, 0.1f), Matrix4x4.Translate(at + Vector3.Up * 30.2f));
        solid.Color = Palette.Sun;
        solid.Add(Shapes.Cylinder(1.5f, 2.8f, 10), Matrix4x4.Translate(at + Vector3.Up * 28f));
    }

    private void AddAvenue(Avenue avenue, Random random)
    {
        for (float distance = avenue.From; distance < avenue.To; distance += avenue.Spacing)
        {
            int number = _road.IndexAt(distance);
            Vector3 foot = _sides.Ground(number, avenue.Side, _sides.Barrier(number, avenue.Side) + 2.4f);
            if (!IsOccupied(foot.X, foot.Z, room: 7f)) AddPlant(number, avenue.Plant, foot with { Y = foot.Y - 0.4f }, random, isFar: false);
        }
    }

    /// <summary>Builds sailing boats near the circuit.</summary>
    private Mesh MakeBoats()
    {
        var mesh = new MeshBuilder();
        var random = new Random(5);
        int boats = 0;
        for (int tries = 0; boats < _design.Landscape.Boats && tries < 4000; tries++)
        {
            RoadPoint near = _road[random.Next(_road.Count)];
            float away = 60f + random.NextSingle() * 330f, turn = random.NextSingle() * MathF.Tau;
            float x = near.Position.X + MathF.Sin(turn) * away, z = near.Position.Z + MathF.Cos(turn) * away;
            if (_land.WaterAt(x, z) < 4f) continue;
            boats++;
            float size = 0.8f + random.NextSingle() * 0.9f;
            Matrix4x4 place = Matrix4x4.Compose(new Vector3(x, _design.Landscape.WaterLevel, z), Quaternion.Euler(0f, random.Next(360), 4f),
                Vector3.One * size);
            mesh.Color = boats % 3 == 0 ? Palette.Signal : boats % 3 == 1 ? Palette.Paper : Palette.Night;
            mesh.Add(Shapes.Box(2.4f, 1.1f, 6f, 0.3f), place * Matrix4x4.Translate(new Vector3(0f, 0.35f, 0f)));
            mesh.Add(Shapes.Cylinder(1.2f, 2.4f, 3, 0.1f, smooth: false), place * Matrix4x4.Compose(new Vector3(0f, 0.4f, 3.9f),
                Quaternion.Euler(90f, 0f, 0f), new Vector3(1f, 1f, 0.45f)));
            mesh.Color = Palette.Stone;
            mesh.Add(Shapes.Cylinder(0.07f, 9f, 5), place * Matrix4x4.Translate(new Vector3(0f, 5f, 0.8f)));
            mesh.Color = Palette.Paper;
            Vector3 top = At(0f, 9.3f, 0.7f), tack = At(0f, 1.7f, 0.7f), clew = At(0.5f, 1.7f, -2.9f), bow = At(0f, 1.3f, 4.4f);
            mesh.Triangle(top, tack, clew).Triangle(top, clew, tack).Triangle(top, bow, tack).Triangle(top, tack, bow);

            Vector3 At(float ax, float ay, float az) => place.MultiplyPoint3x4(new Vector3(ax, ay, az));
        }
        return mesh.Build("Boats");
    }
}
