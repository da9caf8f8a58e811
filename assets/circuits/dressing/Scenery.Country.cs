namespace Zorvik.Assets.Circuits;

/// <summary>Man-made objects in the landscape: houses, avenues, lighthouses, boats.</summary>
internal sealed partial class Scenery
{
    /// <summary>The windows that are lit at night, for each trunk.</summary>
    private readonly SortedDictionary<int, MeshBuilder> _litWindows = [];

    /// <summary>For each house in a street, its distance along the lap and the place below its eaves, in the middle of its front.</summary>
    private readonly List<(float Distance, int Side, Vector3 Eaves)> _fronts = [];

    private void AddVillage(Village village, Random random)
    {
        RoadPoint beside = _road.At(village.Distance);
        Vector3 middle = beside.Beside(village.Side * village.Away);
        int built = 0;
        for (int tries = 0; built < village.Houses && tries < village.Houses * 30; tries++)
        {
            float away = village.Radius * MathF.Sqrt(random.NextSingle());
            float turn = random.NextSingle() * MathF.Tau;
            var at = new Vector3(middle.X + MathF.Sin(turn) * away, 0f, middle.Z + MathF.Cos(turn) * away);
            if (!_land.IsFree(at.X, at.Z, away: 14f, out int nearest, steepest: 0.9f) || IsOccupied(at.X, at.Z, room: 13f))
                continue;
            built++;
            int floors = 1 + random.Next(3);
            // Most houses face the road.
            Vector3 outward = at - _road[nearest].Position;
            float facing = MathF.Atan2(outward.X, outward.Z) * Maths.ToDegrees + (random.Next(4) == 0 ? 90f : 0f) + random.Next(-7, 8);
            Matrix4x4 place = Matrix4x4.Compose(at with { Y = _land.HeightAt(at.X, at.Z) }, Quaternion.Euler(0f, facing, 0f), Vector3.One);
            AddHouse(nearest, place, width: 7f + random.Next(5), depth: 6.5f + random.Next(3), floors, isInStreet: false, random);
        }
    }

    private void AddHouseRow(HouseRow row, Random random)
    {
        const float front = 3.2f;
        const float gap = 3f;
        float width;
        for (float distance = row.From; distance < row.To; distance += width + (random.Next(4) == 0 ? gap : 0.1f))
        {
            width = 7f + random.Next(6);
            float depth = 7f + random.Next(3);
            int number = _road.IndexAt(distance + width * 0.5f);
            int floors = 2 + random.Next(3);
            Vector3 forward = _road[number].Forward;
            // The house is behind the barrier along its whole length, even in a bend.
            float away =
                Enumerable.Range(-3, 7).Max(i => _sides.Barrier(number + i, row.Side)) + front + random.NextSingle() * 0.7f + depth * 0.5f;
            var place = Matrix4x4.Compose(
                _sides.Ground(number, row.Side, away),
                Quaternion.LookRotation(new Vector3(forward.X, 0f, forward.Z)) * Quaternion.Euler(0f, 90f * row.Side, 0f),
                Vector3.One
            );
            AddHouse(number, place, width, depth, floors, isInStreet: true, random);
            _fronts.Add(
                (
                    distance + width * 0.5f,
                    row.Side,
                    place.MultiplyPoint3x4(new Vector3(0f, floors * Houses.FloorHeight - 0.4f, -depth * 0.5f - 0.1f))
                )
            );
        }
    }

    private void AddHouse(int number, in Matrix4x4 place, float width, float depth, int floors, bool isInStreet, Random random)
    {
        _occupied.Add(place.Position);
        Extras extras = ExtrasAt(number);
        _houses.Add(extras.Solid, GetLitWindows(place.Position), extras.Written, place, width, depth, floors, isInStreet, random);
    }

    private MeshBuilder GetLitWindows(Vector3 at)
    {
        int trunk = _road.Nearest(at.X, at.Z, out _) / TrunkPoints;
        if (!_litWindows.TryGetValue(trunk, out MeshBuilder? lit))
            _litWindows.Add(trunk, lit = new MeshBuilder());
        return lit;
    }

    private void AddAvenue(Avenue avenue, Random random)
    {
        for (float distance = avenue.From; distance < avenue.To; distance += avenue.Spacing)
        {
            int number = _road.IndexAt(distance);
            Vector3 foot = _sides.Ground(number, avenue.Side, _sides.Barrier(number, avenue.Side) + 2.4f);
            if (!IsOccupied(foot.X, foot.Z, room: 7f))
                AddPlant(number, avenue.Plant, foot with { Y = foot.Y - 0.4f }, random, isFar: false);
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
            float away = 60f + random.NextSingle() * 330f;
            float turn = random.NextSingle() * MathF.Tau;
            float x = near.Position.X + MathF.Sin(turn) * away;
            float z = near.Position.Z + MathF.Cos(turn) * away;
            if (_land.WaterAt(x, z) < 4f)
                continue;
            boats++;
            float size = 0.8f + random.NextSingle() * 0.9f;
            Matrix4x4 place = Matrix4x4.Compose(
                new Vector3(x, _design.Landscape.WaterLevel, z),
                Quaternion.Euler(0f, random.Next(360), 4f),
                Vector3.One * size
            );
            AddBoat(mesh, place, boats);
        }
        return mesh.Build("Boats");
    }

    private static void AddBoat(MeshBuilder mesh, Matrix4x4 place, int number)
    {
        mesh.Color =
            number % 3 == 0 ? Palette.Signal
            : number % 3 == 1 ? Palette.Paper
            : Palette.Night;
        mesh.Add(Shapes.Box(2.4f, 1.1f, 6f, 0.3f), place * Matrix4x4.Translate(new Vector3(0f, 0.35f, 0f)));
        mesh.Add(
            Shapes.Cylinder(1.2f, 2.4f, 3, 0.1f, smooth: false),
            place * Matrix4x4.Compose(new Vector3(0f, 0.4f, 3.9f), Quaternion.Euler(90f, 0f, 0f), new Vector3(1f, 1f, 0.45f))
        );
        mesh.Color = Palette.Stone;
        mesh.Add(Shapes.Cylinder(0.07f, 9f, 5), place * Matrix4x4.Translate(new Vector3(0f, 5f, 0.8f)));
        mesh.Color = Palette.Paper;
        Vector3 top = At(0f, 9.3f, 0.7f);
        Vector3 tack = At(0f, 1.7f, 0.7f);
        Vector3 clew = At(0.5f, 1.7f, -2.9f);
        Vector3 bow = At(0f, 1.3f, 4.4f);
        mesh.Triangle(top, tack, clew).Triangle(top, clew, tack).Triangle(top, bow, tack).Triangle(top, tack, bow);

        Vector3 At(float ax, float ay, float az) => place.MultiplyPoint3x4(new Vector3(ax, ay, az));
    }
}
