namespace Zorvik.Assets.Cars;

/// <summary>A cross-section of a hull: a box with round corners. Its width may change from the foot to the shoulder.</summary>
internal readonly record struct Cut(float Z, float Low, float High, float FootHalf, float ShoulderHalf, float Round)
{
    /// <summary>Distance from the car's centre line.</summary>
    public float X { get; init; }

    /// <summary>Depth of the opening at the top, and half of its width. A depth of 0 closes the opening.</summary>
    public float Hole { get; init; }
    public float HoleHalf { get; init; }
}

/// <summary>The basic shapes of single-seaters.</summary>
internal static class CarSolids
{
    /// <summary>Adds a surface over a row of cross-sections, with an opening at the top if requested.</summary>
    public static MeshBuilder AddHull(this MeshBuilder car, int steps, ReadOnlySpan<Cut> cuts, bool hasOpening = false, bool caps = true)
    {
        var outlines = new Vector3[cuts.Length][];
        for (int i = 0; i < cuts.Length; i++)
            outlines[i] = OutlineOf(cuts[i], steps, hasOpening);
        return car.Loft(outlines, caps: caps, soft: 40f);
    }

    /// <summary>Adds a shell inside a row of cross-sections. The shell is open at the bottom.</summary>
    public static MeshBuilder AddShell(this MeshBuilder car, int steps, float inside, float thickness, ReadOnlySpan<Cut> cuts)
    {
        var outlines = new Vector3[cuts.Length][];
        for (int i = 0; i < cuts.Length; i++)
            outlines[i] = [.. ArchOf(cuts[i], steps, inside), .. ArchOf(cuts[i], steps, inside + thickness).Reverse()];
        return car.Loft(outlines, soft: 40f);
    }

    /// <summary>Adds a wing element between stations across the car. Each has its leading edge, chord length, and angle in degrees.</summary>
    public static MeshBuilder AddWing(
        this MeshBuilder car,
        float thickness,
        params ReadOnlySpan<(Vector3 Lead, float Chord, float Angle)> stations
    )
    {
        // The profile: thick at the front and sharp at the rear.
        ReadOnlySpan<(float Along, float Up)> drop =
        [
            (0f, 0f),
            (0.06f, 0.5f),
            (0.3f, 0.62f),
            (0.65f, 0.4f),
            (1f, 0.12f),
            (1f, -0.08f),
            (0.6f, -0.35f),
            (0.25f, -0.6f),
            (0.05f, -0.42f),
        ];
        var outlines = new Vector3[stations.Length][];
        for (int i = 0; i < stations.Length; i++)
        {
            (Vector3 lead, float chord, float angle) = stations[i];
            (float sin, float cos) = MathF.SinCos(angle * Maths.ToRadians);
            outlines[i] = new Vector3[drop.Length];
            for (int j = 0; j < drop.Length; j++)
            {
                float back = drop[j].Along * chord;
                float up = drop[j].Up * thickness;
                outlines[i][j] = lead + new Vector3(0f, back * sin + up * cos, up * sin - back * cos);
            }
        }
        return car.Loft(outlines, soft: 50f);
    }

    /// <summary>Adds a vertical plate along the car. Its outline consists of z and y.</summary>
    public static MeshBuilder AddPlate(this MeshBuilder car, float x, float thickness, params ReadOnlySpan<Vector2> outline)
    {
        var faces = new Vector3[2][];
        for (int side = 0; side < 2; side++)
        {
            faces[side] = new Vector3[outline.Length];
            for (int i = 0; i < outline.Length; i++)
                faces[side][i] = new Vector3(x + (side - 0.5f) * thickness, outline[i].Y, outline[i].X);
        }
        return car.Loft(faces, soft: 25f);
    }

    /// <summary>Adds a symmetrical horizontal plate.</summary>
    /// <param name="rightHalf">The right half of the outline as x and z, from front to rear.</param>
    public static MeshBuilder AddBoard(this MeshBuilder car, float low, float high, params ReadOnlySpan<Vector2> rightHalf)
    {
        int count = rightHalf.Length;
        var faces = new Vector3[2][];
        for (int side = 0; side < 2; side++)
        {
            faces[side] = new Vector3[count * 2];
            for (int i = 0; i < count; i++)
            {
                float y = side == 0 ? low : high;
                faces[side][i] = new Vector3(rightHalf[i].X, y, rightHalf[i].Y);
                faces[side][count * 2 - 1 - i] = new Vector3(-rightHalf[i].X, y, rightHalf[i].Y);
            }
        }
        return car.Loft(faces, soft: 25f);
    }

    /// <summary>Adds a strut. It is flat if width and height differ.</summary>
    public static MeshBuilder AddRod(this MeshBuilder car, Vector3 from, Vector3 to, float width, float height = 0f, int corners = 6)
    {
        Quaternion along = Quaternion.LookRotation((to - from).Normalized);
        Vector2[] outline = Outlines.Round(width * 0.5f, (height > 0f ? height : width) * 0.5f, corners);
        return car.Loft([Place(from), Place(to)], soft: 70f);

        Vector3[] Place(Vector3 at) => [.. outline.Select(point => at + along * new Vector3(point.X, point.Y, 0f))];
    }

    /// <summary>Adds a curved tube through points, with smooth interpolation.</summary>
    public static MeshBuilder AddTube(
        this MeshBuilder car,
        float width,
        float height,
        int corners,
        int steps,
        params ReadOnlySpan<Vector3> points
    )
    {
        var path = new List<Vector3>();
        for (int i = 0; i + 1 < points.Length; i++)
        {
            Vector3 a = points[Math.Max(i - 1, 0)];
            Vector3 b = points[i];
            Vector3 c = points[i + 1];
            Vector3 d = points[Math.Min(i + 2, points.Length - 1)];
            for (int step = 0; step < steps; step++)
                path.Add(Interpolate(a, b, c, d, (float)step / steps));
        }
        path.Add(points[^1]);
        return car.Sweep(Outlines.Round(width * 0.5f, height * 0.5f, corners), path, soft: 70f, upright: width != height);
    }

    private static Vector3 Interpolate(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        (b * 2f + (c - a) * t + (a * 2f - b * 5f + c * 4f - d) * (t * t) + (b * 3f - a - c * 3f + d) * (t * t * t)) * 0.5f;

    /// <summary>Returns the outline from the right foot over both shoulders to the left foot.</summary>
    private static Vector3[] ArchOf(Cut cut, int steps, float inside)
    {
        Cut smaller = cut with
        {
            High = cut.High - inside,
            FootHalf = cut.FootHalf - inside,
            ShoulderHalf = cut.ShoulderHalf - inside,
            Round = cut.Round - inside,
        };
        return
        [
            new(cut.X + smaller.FootHalf, cut.Low, cut.Z),
            .. OutlineOf(smaller, steps, hasOpening: false)[..(2 * (steps + 1))],
            new(cut.X - smaller.FootHalf, cut.Low, cut.Z),
        ];
    }

    private static Vector3[] OutlineOf(Cut cut, int steps, bool hasOpening)
    {
        var points = new List<Vector3>();
        float round = MathF.Min(cut.Round, MathF.Min(MathF.Min(cut.FootHalf, cut.ShoulderHalf), (cut.High - cut.Low) * 0.5f) * 0.999f);
        Corner(cut.ShoulderHalf, cut.High, 0);
        if (hasOpening)
        {
            float half = cut.HoleHalf > 0f ? cut.HoleHalf : (cut.ShoulderHalf - round) * 0.9f;
            foreach ((float side, float down) in new[] { (1f, 0f), (1f, 1f), (-1f, 1f), (-1f, 0f) })
                points.Add(new Vector3(cut.X + side * half, cut.High - down * cut.Hole, cut.Z));
        }
        Corner(-cut.ShoulderHalf, cut.High, 1);
        Corner(-cut.FootHalf, cut.Low, 2);
        Corner(cut.FootHalf, cut.Low, 3);
        return [.. points];

        void Corner(float x, float y, int quarter)
        {
            float inX = x - MathF.Sign(x) * round;
            float inY = y + (quarter < 2 ? -round : round);
            for (int i = 0; i <= steps; i++)
            {
                (float sin, float cos) = MathF.SinCos((quarter + (float)i / steps) * MathF.PI / 2f);
                points.Add(new Vector3(cut.X + inX + cos * round, inY + sin * round, cut.Z));
            }
        }
    }
}
