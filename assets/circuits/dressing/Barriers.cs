namespace Zorvik.Assets.Circuits;

/// <summary>
/// Barriers along the circuit: steel rails, tyre stacks at likely impact points, and concrete along the pits and on street circuits.
/// </summary>
internal sealed class Barriers(Road road, Roadside sides, bool isStreet)
{
    // How far the collision surface reaches above and below the ground. It is much higher than the visible barrier, so that no car flies over it.
    private const float SolidHeight = 6f;
    private const float SolidDepth = 1f;

    public const float FenceHeight = 3.4f;

    /// <summary>Height of each of a steel rail's four folds.</summary>
    private const float FoldHeight = 0.085f;

    private static readonly Color _steel = Color.FromHex(0xB9C0C8);
    private static readonly Color _post = Color.FromHex(0x7B828C);
    private static readonly Color _concrete = Color.FromHex(0xD6D3CA);

    public Mesh Build(int from, int to)
    {
        var mesh = new MeshBuilder();
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = from; i < to; i++)
            {
                int start = i;
                TrackSurface kind = KindAt(i, side);
                while (i + 1 < to && ReferenceEquals(KindAt(i + 1, side), kind))
                    i++;
                Add(mesh, start, i + 1, side, kind);
            }
        }
        return mesh.Build("Barriers");
    }

    /// <summary>Builds the collision surface for barriers of one kind.</summary>
    public Mesh Solid(int from, int to, TrackSurface kind)
    {
        var mesh = new MeshBuilder();
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = from; i < to; i++)
                if (ReferenceEquals(KindAt(i, side), kind))
                    Upright(mesh, i, i + 1, side, -0.02f, -0.02f, -SolidDepth, SolidHeight, Color.White);
        }
        return mesh.Build(kind.Name);
    }

    /// <summary>Builds the fence that protects spectators who are close to the road.</summary>
    public Mesh Fence(int from, int to, Func<int, int, bool> isNeeded)
    {
        var mesh = new MeshBuilder();
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = from; i < to; i++)
            {
                if (!isNeeded(i, side))
                    continue;
                int way = side;
                foreach (bool isBack in new[] { false, true })
                {
                    mesh.AddRibbon(i, i + 1, number =>
                    {
                        Vector3 foot = sides.Ground(number, way, sides.Barrier(number, way) + 0.5f);
                        Spot low = new(foot + Vector3.Up, Color.White, new Vector2(number * road.Step, 0f));
                        Spot high = new(foot + Vector3.Up * FenceHeight, Color.White, new Vector2(number * road.Step, FenceHeight));
                        return (way > 0) != isBack ? [low, high] : [high, low];
                    });
                }
            }
        }
        return mesh.Build("Fence");
    }

    public Mesh FencePosts(int from, int to, Func<int, int, bool> isNeeded)
    {
        var mesh = new MeshBuilder { Color = _post };
        for (int side = -1; side <= 1; side += 2)
        {
            for (int i = from; i < to; i += 2)
                if (isNeeded(i, side))
                {
                    mesh.Add(
                        Shapes.Box(0.09f, FenceHeight + 0.3f, 0.09f),
                        Matrix4x4.Translate(sides.Ground(i, side, sides.Barrier(i, side) + 0.56f) + Vector3.Up * (FenceHeight * 0.5f))
                    );
                }
        }
        return mesh.Build("Fence posts");
    }

    public TrackSurface KindAt(int number, int side)
    {
        if (side > 0 && sides.IsPitWall(number))
            return TrackSurface.Concrete;
        if (sides.Gravel(number, side) > 0.4f || sides.Paved(number, side) > 0.4f)
            return TrackSurface.Tyres;
        return isStreet ? TrackSurface.Concrete : TrackSurface.Steel;
    }

    private void Add(MeshBuilder mesh, int from, int to, int side, TrackSurface kind)
    {
        if (ReferenceEquals(kind, TrackSurface.Concrete))
            Wall(mesh, from, to, side, 0.35f, 1.1f, static _ => _concrete);
        else if (ReferenceEquals(kind, TrackSurface.Tyres))
        {
            Wall(mesh, from, to, side, 0.9f, 0.5f, static i => i % 4 < 2 ? Palette.Night : Palette.Paper);
            Wall(mesh, from, to, side, 0.8f, 1.05f, static i => i % 4 < 2 ? Palette.Signal : Palette.Paper, inset: 0.08f);
        }
        else
        {
            for (int i = from; i < to; i += 2)
            {
                Vector3 foot = sides.Ground(i, side, sides.Barrier(i, side) + 0.12f);
                mesh.Color = _post;
                mesh.Add(Shapes.Box(0.1f, 1.1f, 0.14f), Matrix4x4.Translate(foot + Vector3.Up * 0.4f));
            }
            foreach (float low in new[] { 0.2f, 0.62f })
            {
                for (int fold = 0; fold < 4; fold++)
                {
                    Upright(
                        mesh,
                        from,
                        to,
                        side,
                        fold % 2 == 0 ? 0.07f : 0f,
                        fold % 2 == 0 ? 0f : 0.07f,
                        low + fold * FoldHeight,
                        low + (fold + 1) * FoldHeight,
                        _steel
                    );
                }
                Upright(mesh, from, to, side, 0.08f, 0.08f, low + 4f * FoldHeight, low, _post);
            }
        }
    }

    /// <summary>Adds a wall with front, top and back.</summary>
    private void Wall(MeshBuilder mesh, int from, int to, int side, float depth, float height, Func<int, Color> colorAt, float inset = 0f)
    {
        for (int i = from; i < to; i++)
        {
            Color color = colorAt(road.Wrap(i));
            Upright(mesh, i, i + 1, side, inset, inset, -0.4f, height, color);
            Upright(mesh, i, i + 1, side, inset, depth, height, height, color);
            Upright(mesh, i, i + 1, side, depth, depth, height, -0.4f, color);
        }
    }

    /// <summary>
    /// Adds a band between two lines along the barrier. Each line has a distance behind the barrier's front, and a height above the ground. The band
    /// faces the road if the second line is higher.
    /// </summary>
    private void Upright(MeshBuilder mesh, int from, int to, int side, float awayLow, float awayHigh, float low, float high, Color color) =>
        mesh.AddRibbon(from, to, i =>
        {
            float barrier = sides.Barrier(i, side);
            Spot first = new(sides.Ground(i, side, barrier + awayLow) + Vector3.Up * low, color);
            Spot second = new(sides.Ground(i, side, barrier + awayHigh) + Vector3.Up * high, color);
            return side > 0 ? [first, second] : [second, first];
        });
}
