namespace Zorvik.Assets.Circuits;

/// <summary>Adds simple solids to a mesh, at positions relative to one object. A solid's height counts from its foot.</summary>
internal sealed class Model(MeshBuilder mesh, Matrix4x4 place)
{
    public Color Color
    {
        set => mesh.Color = value;
    }

    public Vector3 At(float x, float y, float z) => place.MultiplyPoint3x4(new Vector3(x, y, z));

    /// <summary>Returns a model whose origin is at this position, turned clockwise by some degrees. It uses the same mesh.</summary>
    public Model Place(float x, float y, float z, float turn = 0f) =>
        new(mesh, place * Matrix4x4.Compose(new Vector3(x, y, z), Quaternion.Euler(0f, turn, 0f), Vector3.One));

    public void Box(float x, float y, float z, float width, float height, float depth) =>
        mesh.Add(Shapes.Box(width, height, depth), place * Matrix4x4.Translate(new Vector3(x, y + height * 0.5f, z)));

    /// <summary>Adds an upright column. It is a cone if <paramref name="topRadius"/> is 0.</summary>
    public void Column(float x, float y, float z, float radius, float height, float? topRadius = null, int sides = 12) =>
        mesh.Add(
            Shapes.Cylinder(radius, height, sides, MathF.Max(0.05f, topRadius ?? radius), smooth: sides > 8),
            place * Matrix4x4.Translate(new Vector3(x, y + height * 0.5f, z))
        );

    /// <summary>Adds a cylinder that lies along the z axis, around this position.</summary>
    public void Roll(float x, float y, float z, float radius, float length, int sides = 12) =>
        mesh.Add(
            Shapes.Cylinder(radius, length, sides, smooth: false),
            place * Matrix4x4.Compose(new Vector3(x, y, z), Quaternion.Euler(90f, 0f, 0f), Vector3.One)
        );

    public void Beam(Vector3 from, Vector3 to, float thick)
    {
        Vector3 way = to - from;
        Vector3 up = MathF.Abs(way.Normalized.Y) > 0.99f ? Vector3.Forward : Vector3.Up;
        mesh.Add(
            Shapes.Box(thick, thick, way.Length),
            place * Matrix4x4.Compose((from + to) * 0.5f, Quaternion.LookRotation(way, up), Vector3.One)
        );
    }

    /// <summary>Adds a face. Its corners are clockwise, seen from the front.</summary>
    public void Quad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, bool isTwoSided = false)
    {
        a = At(a.X, a.Y, a.Z);
        b = At(b.X, b.Y, b.Z);
        c = At(c.X, c.Y, c.Z);
        d = At(d.X, d.Y, d.Z);
        mesh.Quad(a, b, c, d);
        if (isTwoSided)
            mesh.Quad(a, b, c, d, reverse: true);
    }

    /// <summary>Adds a round hill with firs, which also reaches below the ground.</summary>
    public void Hill(float radius, float height, Color grass, Color fir, int seed)
    {
        const int around = 14;
        (float Height, float Radius)[] rings = [(-0.5f, 1.9f), (0f, 1.45f), (0.35f, 1.1f), (0.7f, 0.76f), (0.92f, 0.42f), (1f, 0.05f)];
        var random = new Random(seed);
        float[] outline = [.. Enumerable.Range(0, around).Select(_ => 0.85f + random.NextSingle() * 0.3f)];
        for (int ring = 0; ring + 1 < rings.Length; ring++)
        {
            for (int i = 0; i < around; i++)
            {
                Color = Color.Lerp(grass, Palette.Night, random.NextSingle() * 0.1f);
                Quad(GetPoint(ring, i + 1), GetPoint(ring + 1, i + 1), GetPoint(ring + 1, i), GetPoint(ring, i));
            }
        }
        for (int i = 0; i < 46; i++)
        {
            int ring = 1 + random.Next(4);
            int turn = random.Next(around);
            Vector3 foot = Vector3.Lerp(
                Vector3.Lerp(GetPoint(ring, turn), GetPoint(ring + 1, turn), random.NextSingle()),
                GetPoint(ring, turn + 1),
                random.NextSingle() * 0.4f
            );
            float size = 6f + random.NextSingle() * 5f;
            Color = Color.Lerp(fir, Palette.Night, random.NextSingle() * 0.3f);
            Column(foot.X, foot.Y - 1f, foot.Z, size * 0.32f, size, 0f, sides: 6);
        }

        Vector3 GetPoint(int ring, int i)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
            float away = radius * rings[ring].Radius * outline[i % around];
            return new Vector3(sin * away, rings[ring].Height * height, cos * away);
        }
    }

    /// <summary>Adds a tall rock of soft and hard layers.</summary>
    public void Needle(float radius, float height, Color rock, Color layer, int seed)
    {
        var random = new Random(seed);
        float y = -4f;
        while (y < height)
        {
            float thick = 2f + random.NextSingle() * 4f;
            float share = Maths.Clamp01(y / height);
            float wide = radius * (1.15f - 0.6f * MathF.Sin(share * 2.4f)) * (0.85f + random.NextSingle() * 0.3f);
            Color = Color.Lerp(Color.Lerp(rock, Palette.Night, 0.1f), layer, random.NextSingle() * 0.6f);
            Place((random.NextSingle() - 0.5f) * 1.2f, 0f, 0f, turn: random.Next(360))
                .Column(0f, y, 0f, wide, thick + 0.3f, wide * 0.9f, sides: 7);
            y += thick;
        }
    }

    /// <summary>Adds a rock with steep sides and a flat top, which also reaches below the ground.</summary>
    /// <param name="slope">How much wider the foot is, as a fraction of the radius.</param>
    public void Rock(float radius, float height, Color rock, Color top, int seed, float slope = 0.3f)
    {
        const int around = 15;
        (float Height, float Radius)[] rings =
        [
            (-30f, 1f + 2f * slope),
            (0f, 1f + slope),
            (0.3f, 1f + 0.35f * slope),
            (0.55f, 1f),
            (0.85f, 0.94f),
            (1f, 0.86f),
        ];
        var random = new Random(seed);
        float[] outline = [.. Enumerable.Range(0, around).Select(_ => 0.85f + random.NextSingle() * 0.3f)];
        Vector3[][] points = rings
            .Select(ring =>
                outline
                    .Select(
                        (reach, i) =>
                        {
                            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
                            float away =
                                radius * ring.Radius * reach * (ring.Height is > 0f and < 1f ? 0.93f + random.NextSingle() * 0.14f : 1f);
                            float rough = ring.Height is > 0f and < 1f ? (random.NextSingle() - 0.5f) * height * 0.14f : 0f;
                            return new Vector3(sin * away, (ring.Height < 0f ? ring.Height : ring.Height * height) + rough, cos * away);
                        }
                    )
                    .ToArray()
            )
            .ToArray();
        for (int ring = 0; ring + 1 < rings.Length; ring++)
        {
            for (int i = 0; i < around; i++)
            {
                int next = (i + 1) % around;
                Color = Color.Lerp(rock, Palette.Night, random.NextSingle() * 0.16f);
                Quad(points[ring][next], points[ring + 1][next], points[ring + 1][i], points[ring][i]);
            }
        }
        Color = top;
        for (int i = 0; i < around; i++)
            Quad(Vector3.Up * height, points[^1][i], points[^1][(i + 1) % around], Vector3.Up * height);
    }
}
