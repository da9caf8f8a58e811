namespace Zorvik.Assets;

/// <summary>
/// Builds solids from outlines. `soft` is the largest angle in degrees at which the edge between two faces looks smooth. `repeat` is how often the
/// texture repeats around the outline and along the length.
/// </summary>
public static class Solids
{
    private const float SoftAngle = 35f;

    /// <summary>
    /// Adds a surface that connects a row of outlines. All outlines have the same number of points. Closed outlines make a solid, whose faces point
    /// outwards.
    /// </summary>
    public static MeshBuilder Loft(
        this MeshBuilder builder,
        IReadOnlyList<Vector3[]> outlines,
        bool closed = true,
        bool caps = true,
        float soft = SoftAngle,
        Vector2? repeat = null
    )
    {
        int count = outlines[0].Length;
        if (outlines.Any(outline => outline.Length != count))
            throw new ArgumentException("The outlines of a loft must have equally many points");
        if (closed && Volume(outlines) < 0f)
            outlines = [.. outlines.Select(static outline => outline.Reverse().ToArray())];
        new LoftSkin(outlines, closed, soft, repeat ?? Vector2.One).AddTo(builder);
        if (!closed || !caps)
            return builder;
        builder.Cap([.. outlines[0].Reverse()]);
        return builder.Cap(outlines[^1]);
    }

    /// <summary>Extrudes an outline in x and y along z. A bevel cuts the edges off both ends.</summary>
    public static MeshBuilder Extrude(
        this MeshBuilder builder,
        IReadOnlyList<Vector2> outline,
        float depth,
        float bevel = 0f,
        float soft = SoftAngle
    )
    {
        float half = depth * 0.5f;
        if (bevel <= 0f)
            return builder.Loft([At(outline, -half), At(outline, half)], soft: soft);
        IReadOnlyList<Vector2> inner = Inset(outline, bevel);
        return builder.Loft([At(inner, -half), At(outline, bevel - half), At(outline, half - bevel), At(inner, half)], soft: soft);

        static Vector3[] At(IReadOnlyList<Vector2> points, float z) => [.. points.Select(point => new Vector3(point.X, point.Y, z))];
    }

    /// <summary>
    /// Rotates a profile around the y axis, for example for wheels, cones and helmets. In the profile, x is the radius and y is the height.
    /// </summary>
    public static MeshBuilder Lathe(this MeshBuilder builder, IReadOnlyList<Vector2> profile, int around = 24, float soft = SoftAngle) =>
        builder.Loft(
            [
                .. profile.Select(point =>
                    Enumerable
                        .Range(0, around)
                        .Select(i =>
                        {
                            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
                            return new Vector3(cos * point.X, point.Y, sin * point.X);
                        })
                        .ToArray()
                ),
            ],
            soft: soft
        );

    /// <summary>Moves an outline along a path, for example for kerbs and tubes. In the outline, x leads to the right and y leads up.</summary>
    /// <param name="upright">Whether the outline stays upright. Must be false if any part of the path is vertical.</param>
    public static MeshBuilder Sweep(
        this MeshBuilder builder,
        IReadOnlyList<Vector2> outline,
        IReadOnlyList<Vector3> path,
        bool closedOutline = true,
        bool closedPath = false,
        float soft = SoftAngle,
        Vector2? repeat = null,
        bool upright = true
    )
    {
        int count = path.Count;
        var outlines = new List<Vector3[]>();
        Quaternion along = Quaternion.LookRotation((path[1] - path[0]).Normalized);
        for (int i = 0; i < count + (closedPath ? 1 : 0); i++)
        {
            Vector3 at = path[i % count];
            Vector3 before = path[closedPath ? (i + count - 1) % count : Math.Max(i - 1, 0)];
            Vector3 after = path[closedPath ? (i + 1) % count : Math.Min(i + 1, count - 1)];
            Vector3 way = (after - before).Normalized;
            along = upright ? Quaternion.LookRotation(way) : Quaternion.FromToRotation(along * Vector3.Forward, way) * along;
            // In bends, the outline is widened, so that the solid keeps its width.
            Vector3 right = along * Vector3.Right;
            Vector3 incoming = (at - before).Normalized;
            float width = incoming == Vector3.Zero ? 1f : 1f / MathF.Max(0.3f, Vector3.Dot(incoming, along * Vector3.Forward));
            outlines.Add([.. outline.Select(point => at + right * (point.X * width) + along * Vector3.Up * point.Y)]);
        }
        return builder.Loft(outlines, closedOutline, caps: !closedPath, soft, repeat);
    }

    /// <summary>Fills a flat outline of any shape with faces. Its points run clockwise seen from the front.</summary>
    public static MeshBuilder Cap(this MeshBuilder builder, ReadOnlySpan<Vector3> outline)
    {
        Vector3 normal = Outlines.NormalOf(outline);
        if (normal == Vector3.Zero)
            return builder;
        Quaternion flat = Quaternion.LookRotation(normal, MathF.Abs(normal.Y) > 0.9f ? Vector3.Forward : Vector3.Up).Inverse;
        var points = new Vector2[outline.Length];
        for (int i = 0; i < points.Length; i++)
        {
            Vector3 turned = flat * outline[i];
            points[i] = new Vector2(turned.X, turned.Y);
        }
        Vector2 min = points[0];
        Vector2 max = points[0];
        foreach (Vector2 point in points)
        {
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        float size = MathF.Max(1e-5f, MathF.Max(max.X - min.X, max.Y - min.Y));
        int first = builder.VertexCount;
        for (int i = 0; i < points.Length; i++)
            builder.Add(outline[i], normal, (points[i] - min) / size);
        foreach ((int a, int b, int c) in Outlines.Triangles(points))
            builder.Face(first + a, first + b, first + c);
        return builder;
    }

    /// <summary>Moves every side of an outline inwards.</summary>
    public static Vector2[] Inset(IReadOnlyList<Vector2> outline, float by)
    {
        float side = Outlines.Area([.. outline]) > 0f ? 1f : -1f;
        var inner = new Vector2[outline.Count];
        for (int i = 0; i < inner.Length; i++)
        {
            Vector2 at = outline[i];
            Vector2 before = (at - outline[(i + inner.Length - 1) % inner.Length]).Normalized;
            Vector2 after = (outline[(i + 1) % inner.Length] - at).Normalized;
            Vector2 a = new(-before.Y, before.X);
            Vector2 b = new(-after.Y, after.X);
            Vector2 middle = (a + b).Normalized;
            inner[i] = at + middle * (side * by / MathF.Max(0.25f, Vector2.Dot(middle, a)));
        }
        return inner;
    }

    private static float Volume(IReadOnlyList<Vector3[]> outlines)
    {
        float sum = 0f;
        for (int i = 0; i + 1 < outlines.Count; i++)
        {
            for (int j = 0; j < outlines[i].Length; j++)
            {
                int next = (j + 1) % outlines[i].Length;
                Vector3 a = outlines[i][j];
                Vector3 b = outlines[i][next];
                Vector3 c = outlines[i + 1][next];
                Vector3 d = outlines[i + 1][j];
                sum += Vector3.Dot(a, Vector3.Cross(b, c)) + Vector3.Dot(a, Vector3.Cross(c, d));
            }
        }
        return sum + Fan(outlines[0], -1f) + Fan(outlines[^1], 1f);

        static float Fan(Vector3[] outline, float side)
        {
            float sum = 0f;
            for (int i = 1; i + 1 < outline.Length; i++)
                sum += side * Vector3.Dot(outline[0], Vector3.Cross(outline[i], outline[i + 1]));
            return sum;
        }
    }
}
