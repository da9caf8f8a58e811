/*
 * Traces each circuit as a ring of points on the map's land, and builds one mesh from these rings
 * and the dashed career path. Lines is traced when the class is first used, and Add and DistanceAt
 * read it from then on. Add lays three ribbons and a start area per circuit, then the dashes,
 * setting the builder's Color before the shapes that need it. An index has to mean the same
 * circuit in Lines, SeriesCircuits.All and MapRecords.Places.
 */
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.WorldMap;

/// <summary>The circuits on the map's land, and the career's path from one championship to the next.</summary>
internal static class MapRoads
{
    // The maximum size of a circuit, in metres of the map.
    private const float MaxWidth = 27f;
    private const float MaxDepth = 22f;

    /// <summary>
    /// The ribbons lie on top of each other. The edge shows (1.65 - 1.15) / 2 = 0.25 on each side
    /// of the road, and the verge (3.4 - 1.65) / 2 = 0.875 beyond that.
    /// </summary>
    private const float RoadWidth = 1.15f;
    private const float EdgeWidth = 1.65f;
    private const float VergeWidth = 3.4f;
    /// <summary>
    /// An even number lets the stripes in bends alternate across the join from step 199 to step 0.
    /// </summary>
    private const int RoadSteps = 200;

    // Dimensions of the dashes on the career's path, and their distance from icons.
    private const float Dash = 1.5f;
    private const float Gap = 1.3f;
    private const float DashWidth = 0.5f;
    private const float SignRoom = 7.5f;

    /// <summary>Each circuit as a ring of points on the ground.</summary>
    public static readonly Vector3[][] Lines = [.. SeriesCircuits.All.Select(TraceCircuit)];

    /// <summary>Returns the distance to the nearest circuit, or <see cref="float.MaxValue"/> if none is near.</summary>
    public static float DistanceAt(float x, float z)
    {
        float nearest = float.MaxValue;
        for (int i = 0; i < Lines.Length; i++)
        {
            // A circuit fits into 27 by 22 metres around its place, so its points are at most
            // about 17.4 metres from there. A circuit skipped here is thus more than 9 metres
            // away, and results below that are reliable. Larger ones may leave a circuit out.
            if (MapLand.GetDistance(x, z, MapRecords.Places[i].X, MapRecords.Places[i].Z) > MaxWidth)
                continue;
            foreach (Vector3 point in Lines[i])
                nearest = MathF.Min(nearest, MapLand.GetDistance(x, z, point.X, point.Z));
        }
        return nearest;
    }

    public static void Add(SceneObject level)
    {
        var roads = new MeshBuilder();
        for (int i = 0; i < Lines.Length; i++)
        {
            Landscape country = SeriesCircuits.All[i].Design.Landscape;
            // The wider a ribbon, the lower it lies: 0.08, 0.14 and 0.2. This keeps the narrower
            // ones visible.
            AddRibbon(roads, Lines[i], VergeWidth, 0.08f, _ => Color.Lerp(country.Verge, Palette.Paper, 0.12f));
            AddRibbon(roads, Lines[i], EdgeWidth, 0.14f, step => IsBend(Lines[i], step) && step % 2 == 0 ? Palette.Signal : Palette.Paper);
            AddRibbon(roads, Lines[i], RoadWidth, 0.2f, static _ => Color.Lerp(Palette.Asphalt, Palette.Night, 0.35f));
            AddStart(roads, Lines[i]);
        }
        AddCareerPath(roads);
        level.Child("Roads").WithMesh(roads.Build("Roads"), MapLand.Matte("Roads", 0.1f));
    }

    private static Vector3[] TraceCircuit(CircuitPlan circuit)
    {
        Rect area = circuit.Road.AreaAround(0f);
        // The smaller scale makes both sides fit and keeps the proportions. An area of 1350 by 880
        // gives min(0.02, 0.025) = 0.02, so 27 by 17.6 metres.
        float scale = MathF.Min(MaxWidth / area.Width, MaxDepth / area.Height);
        Vector3 place = MapRecords.Places[circuit.Id];
        return Enumerable
            .Range(0, RoadSteps)
            .Select(i =>
            {
                // The last step stops one step short of the full lap, so the start isn't repeated.
                // Users of the ring close it with a modulo.
                Vector3 point = circuit.Road.At(circuit.Road.Length * i / RoadSteps).Position;
                float x = place.X + (point.X - area.Center.X) * scale;
                float z = place.Z + (point.Z - area.Center.Y) * scale;
                return new Vector3(x, MapLand.HeightAt(x, z), z);
            })
            .ToArray();
    }

    /// <summary>
    /// Uses the neighbours on both sides, which smooths the direction. Adding the length before
    /// subtracting keeps the index from becoming negative at step 0.
    /// </summary>
    private static Vector3 GetDirection(Vector3[] line, int step) =>
        (line[(step + 1) % line.Length] - line[(step + line.Length - 1) % line.Length]).Normalized;

    /// <summary>
    /// Compares the directions two steps before and two steps after. A dot product below 0.93 means
    /// a turn of more than about 21.6 degrees.
    /// </summary>
    private static bool IsBend(Vector3[] line, int step) =>
        Vector3.Dot(GetDirection(line, (step + line.Length - 2) % line.Length), GetDirection(line, step + 2)) < 0.93f;

    private static void AddRibbon(MeshBuilder mesh, Vector3[] line, float width, float above, Func<int, Color> color)
    {
        // Neighbouring quads compute their common edge in the same way, so no gap opens. On the
        // last step, Sides(i + 1) wraps round to the first point and closes the ring.
        for (int i = 0; i < line.Length; i++)
        {
            mesh.Color = color(i);
            (Vector3 a, Vector3 b) = Sides(i);
            (Vector3 c, Vector3 d) = Sides(i + 1);
            mesh.Quad(a, c, d, b);
        }

        (Vector3 Left, Vector3 Right) Sides(int i)
        {
            Vector3 way = GetDirection(line, i);
            Vector3 aside = new Vector3(-way.Z, 0f, way.X).Normalized * (width * 0.5f);
            Vector3 at = line[i % line.Length] + Vector3.Up * above;
            return (at + aside, at - aside);
        }
    }

    /// <summary>Adds the start line, the garages in their teams' colours, and a stand on the other side.</summary>
    private static void AddStart(MeshBuilder mesh, Vector3[] line)
    {
        const int garages = 7;
        Vector3 forward = GetDirection(line, 0);
        Vector3 right = new(forward.Z, 0f, -forward.X);
        Quaternion turn = Quaternion.LookRotation(forward);
        mesh.Color = Palette.Paper;
        mesh.Add(Shapes.Box(RoadWidth, 0.05f, 0.3f), Matrix4x4.Compose(line[0] + Vector3.Up * 0.22f, turn, Vector3.One));
        Color[] teams = [Palette.Signal, Palette.Night, Palette.Sun, Palette.Sea, Palette.Plum, Palette.Leaf, Palette.Clay];
        for (int i = 0; i < garages; i++)
        {
            // The seven garages stand 0.75 apart, from 2.625 behind the start line to 1.875 ahead
            // of it. Teams needs at least as many colours as there are garages.
            Vector3 at = line[0] + right * 2.3f + forward * ((i - garages * 0.5f) * 0.75f);
            mesh.Color = teams[i];
            mesh.Add(Shapes.Box(0.9f, 0.7f, 0.66f), Matrix4x4.Compose(at + Vector3.Up * 0.3f, turn, Vector3.One));
            mesh.Color = Palette.Paper;
            mesh.Add(Shapes.Box(1.2f, 0.12f, 0.74f), Matrix4x4.Compose(at + Vector3.Up * 0.7f, turn, Vector3.One));
        }
        for (int row = 0; row < 3; row++)
        {
            mesh.Color = row == 1 ? Palette.Signal : Palette.Paper;
            // Each row is 0.4 taller than the one before and its position 0.2 higher, so the rows
            // share one base and rise like steps.
            mesh.Add(
                Shapes.Box(0.5f, 0.5f + row * 0.4f, 4f),
                Matrix4x4.Compose(line[0] - right * (1.7f + row * 0.5f) + Vector3.Up * (0.2f + row * 0.2f), turn, Vector3.One)
            );
        }
    }

    /// <summary>Adds dashes on the ground, with gaps for the icons.</summary>
    private static void AddCareerPath(MeshBuilder mesh)
    {
        mesh.Color = Palette.Paper;
        Vector3[] stops = [.. MapRecords.CareerPath];
        float walked = 0f;
        float nextDash = 0f;
        // The first and last stops stand in for the missing neighbours at the ends. With fewer
        // than two stops, nothing is added.
        for (int leg = 0; leg + 1 < stops.Length; leg++)
        {
            Vector3 before = stops[Math.Max(leg - 1, 0)];
            Vector3 from = stops[leg];
            Vector3 to = stops[leg + 1];
            Vector3 after = stops[Math.Min(leg + 2, stops.Length - 1)];
            Vector3 last = from;
            for (float part = 0f; part <= 1f; part += 0.002f)
            {
                Vector3 at = Curve(before, from, to, after, part);
                Vector3 way = (at - last).Normalized;
                walked += Vector3.Distance(last, at);
                last = at;
                if (walked < nextDash)
                    continue;
                // Moves on even if the dash is then left out, so the spacing of 1.5 + 1.3 = 2.8
                // metres continues behind a gap and from leg to leg.
                nextDash = walked + Dash + Gap;
                // This also drops the point at part 0, where the way has no length and so gives no
                // direction.
                if (Vector3.Distance(at, from) < SignRoom || Vector3.Distance(at, to) < SignRoom || DistanceAt(at.X, at.Z) < VergeWidth)
                    continue;
                Vector3 ahead = way * (Dash * 0.5f);
                Vector3 aside = new Vector3(-way.Z, 0f, way.X) * (DashWidth * 0.5f);
                // The corners follow the same order as in AddRibbon, so the dashes face the same
                // way as the roads. Each corner takes its own height from the land.
                mesh.Quad(On(at - ahead + aside), On(at + ahead + aside), On(at + ahead - aside), On(at - ahead - aside));
            }
        }

        static Vector3 On(Vector3 at) => at with { Y = MapLand.HeightAt(at.X, at.Z) + 0.25f };
        // A Catmull-Rom curve, which runs from b at t = 0 to c at t = 1. The points a and d shape
        // its ends, so successive legs meet without a kink.
        static Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
            (b * 2f + (c - a) * t + (a * 2f - b * 5f + c * 4f - d) * (t * t) + (b * 3f - a - c * 3f + d) * (t * t * t)) * 0.5f;
    }
}
