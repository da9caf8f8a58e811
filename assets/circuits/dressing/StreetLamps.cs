/*
 * Places lamps along the circuit and later builds their light. PlaceLamps must run first: it adds
 * the posts to the caller's builders and records each lamp's road point and side, and AddLights
 * goes through that list. Both take their transforms from GetLampMatrix, so the bright faces meet
 * the heads. At night each lamp also gets a cone of lit air and a pool of light on the ground.
 */
using Zorvik.Graphics;

namespace Zorvik.Assets.Circuits;

/// <summary>Street lamps. They are also visible by day, but only light the road at night.</summary>
internal sealed class StreetLamps(Road road, Roadside sides)
{
    public const float BehindBarrier = 1f;

    // In metres.
    private const float Spacing = 30f;
    private const float Arm = 2.2f;
    private const float Height = 7.3f;
    private const float PoolRadius = 15f;
    private const float PoolCell = 2.6f;

    /// <summary>The number of lamps that are shown or hidden together.</summary>
    private const int GroupSize = 12;

    private static readonly Color _light = Color.FromHex(0xFFDFA0);
    private static readonly Color _pool = Color.FromHex(0xFFB46C);

    private readonly List<(int Number, int Side)> _lamps = [];

    public IReadOnlyList<(int Number, int Side)> All => _lamps;

    /// <summary>Places lamps on alternating sides, behind the barriers.</summary>
    public void PlaceLamps(Func<int, int, bool> isFree, Func<int, MeshBuilder> solidAt)
    {
        int every = sides.Steps(Spacing);
        for (int i = 0; i < road.Count; i += every)
        {
            // The side follows from the position, not from the number of lamps placed, so a
            // skipped spot leaves a gap without changing the sides of later lamps. With 15 points
            // between lamps, 0 is on side 1, 15 on side -1 and 30 on side 1.
            int side = i / every % 2 == 0 ? 1 : -1;
            if (!isFree(i, side))
                continue;
            _lamps.Add((i, side));
            MeshBuilder solid = solidAt(i);
            Matrix4x4 place = GetLampMatrix(i, side);
            solid.Color = Palette.Night;
            solid.Add(Shapes.Cylinder(0.11f, 8f, 6, 0.07f), place * Matrix4x4.Translate(new Vector3(0f, 3.4f, 0f)));
            // Negative x leads to the road on both sides. The post stands 1 m behind the barrier
            // and the head 2.2 m nearer, so it hangs 1.2 m in front of the barrier.
            solid.Add(Shapes.Box(2.6f, 0.1f, 0.12f), place * Matrix4x4.Translate(new Vector3(-1.2f, Height + 0.1f, 0f)));
            solid.Color = Palette.Paper;
            solid.Add(Shapes.Box(0.9f, 0.14f, 0.34f), place * Matrix4x4.Translate(new Vector3(-Arm, Height, 0f)));
        }
    }

    /// <summary>Adds the lights as children of the parent, in the circuit's coordinates. In the evening, only the lamps themselves are bright.</summary>
    public void AddLights(SceneObject parent, bool isNight)
    {
        if (_lamps.Count == 0)
            return;
        var glow = new Material(BuiltInShaders.Unlit) { Name = "Street lamps" };
        var air = new Material(BuiltInShaders.UnlitTransparent) { Name = "Light below street lamps" };
        var pool = new Material(Shader.Find(GameShaders.LampPool)!) { Name = "Light on the street" };
        // Each group has its own object and meshes, while the materials are shared. 30 lamps make
        // groups of 12, 12 and 6.
        foreach ((int Number, int Side)[] group in _lamps.Chunk(GroupSize))
        {
            var heads = new MeshBuilder { Color = _light };
            var beams = new MeshBuilder();
            var pools = new MeshBuilder();
            foreach ((int number, int side) in group)
            {
                Matrix4x4 place = GetLampMatrix(number, side);
                heads.Add(Shapes.Box(0.86f, 0.08f, 0.3f), place * Matrix4x4.Translate(new Vector3(-Arm, Height - 0.1f, 0f)));
                if (!isNight)
                    continue;
                // Starts at 7.16 m, exactly the underside of the bright face, which is 0.08 high
                // around 7.2 m.
                AddBeam(beams, place * Matrix4x4.Translate(new Vector3(-Arm, Height - 0.14f, 0f)));
                AddPool(pools, number, side);
            }
            SceneObject lamps = parent.Child("Street lamps");
            lamps.Child("Heads").WithMesh(heads.Build("Heads"), glow);
            if (!isNight)
                continue;
            lamps.Child("Air").WithMesh(beams.Build("Air"), air).Layer = SceneLayers.IgnoreReflection;
            lamps.Child("Street").WithMesh(pools.Build("Street"), pool).Layer = SceneLayers.IgnoreReflection;
        }
    }

    private Matrix4x4 GetLampMatrix(int number, int side) => sides.Place(number, side, sides.Barrier(number, side) + BehindBarrier);

    /// <summary>Adds the faint glow of damp air, which fades towards the ground.</summary>
    private static void AddBeam(MeshBuilder mesh, in Matrix4x4 at)
    {
        const int Sides = 8;
        const float Length = 5.5f;
        const float Wide = 2.6f;
        for (int i = 0; i < Sides; i++)
        {
            // Each side has four corners of its own. Corner i + 1 = 8 is a full turn and meets
            // corner 0 again, so no wrapping is needed.
            int a = Corner(i, 0.22f, 0f, 0.13f, at);
            int b = Corner(i + 1, 0.22f, 0f, 0.13f, at);
            int c = Corner(i + 1, Wide, -Length, 0f, at);
            int d = Corner(i, Wide, -Length, 0f, at);
            // Visible from both sides.
            mesh.Face(a, b, c).Face(a, c, d).Face(a, c, b).Face(a, d, c);
        }

        int Corner(int turn, float radius, float height, float strength, in Matrix4x4 at)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * turn / Sides);
            mesh.Color = _light.WithAlpha(strength);
            return mesh.Add(at.MultiplyPoint3x4(new Vector3(sin * radius, height, cos * radius)), Vector3.Up, default);
        }
    }

    /// <summary>Adds the lamp's light as a mesh that follows the road's surface.</summary>
    private void AddPool(MeshBuilder mesh, int number, int side)
    {
        float barrier = sides.Barrier(number, side);
        // The head's distance from the road's edge. It is negative when the head hangs over the
        // road, which On allows for.
        float below = barrier + BehindBarrier - Arm;
        int around = Math.Max(1, (int)MathF.Ceiling(PoolRadius / road.Step));
        // 15 / 2.6 gives 5 cells to each side, so a row has 11 points and reaches up to 13 m from
        // the lamp.
        int across = (int)(PoolRadius / PoolCell);
        Vector3 middle = On(number, below);
        int[]? before = null;
        for (int i = -around; i <= around; i++)
        {
            var row = new int[2 * across + 1];
            for (int j = -across; j <= across; j++)
            {
                // The lamp's light ends at the wall.
                Vector3 point = On(road.Wrap(number + i), MathF.Min(below + j * PoolCell, barrier - 0.1f));
                float away = new Vector2(point.X - middle.X, point.Z - middle.Z).Length / PoolRadius;
                // The fade is quadratic: 7.5 m away, alpha is 0.25. Max must come before the
                // power, since squaring a negative value would make corners beyond the radius
                // bright again.
                mesh.Color = _pool.WithAlpha(MathF.Pow(MathF.Max(0f, 1f - away), 2f));
                row[j + across] = mesh.Add(point, Vector3.Up, default);
            }
            // The first row has none before it to join, so faces start with the second. Points
            // held back at the wall coincide, and the faces between them have no area.
            for (int j = 0; before is not null && j < row.Length - 1; j++)
                mesh.Face(before[j], row[j], row[j + 1]).Face(before[j], row[j + 1], before[j + 1]);
            before = row;
        }

        // Beyond the road's edge the point lies on the ground, otherwise on the road itself. With
        // a half width of 6, -4 is 2 m from the middle.
        Vector3 On(int at, float away) => away >= 0f ? sides.Ground(at, side, away) : road[at].Beside(side * (road[at].HalfWidth + away));
    }
}
