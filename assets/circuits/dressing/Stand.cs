namespace Zorvik.Assets.Circuits;

/// <summary>A grandstand full of people, optionally with a roof.</summary>
internal static class Stand
{
    private const float RowDepth = 0.95f;
    private const float RowHeight = 0.55f;
    private const float SeatWidth = 0.75f;

    private static readonly Color[] _shirts =
    [
        Palette.Signal,
        Palette.Sun,
        Palette.Sea,
        Palette.Paper,
        Palette.Plum,
        Palette.Night,
        Palette.Paper,
    ];

    public static float DepthOf(int rows) => rows * RowDepth + 2f;

    /// <param name="place">The middle of the stand's front edge; x leads to the back, z along the edge.</param>
    public static void Add(MeshBuilder solid, MeshBuilder crowd, in Matrix4x4 place, float length, int rows, bool hasRoof, Random random)
    {
        Color seat = _shirts[random.Next(3)];
        float front = 1.6f;
        float depth = rows * RowDepth;
        for (int row = 0; row < rows; row++)
        {
            float x = row * RowDepth;
            float top = front + row * RowHeight;
            solid.Color = row % 2 == 0 ? Palette.Stone : seat;
            // Extends into the ground, which isn't quite level.
            solid.Add(
                Shapes.Box(RowDepth, top + 3f, length),
                place * Matrix4x4.Translate(new Vector3(x + RowDepth * 0.5f, (top - 3f) * 0.5f, 0f))
            );
            for (float z = -length * 0.5f + 0.5f; z < length * 0.5f - 0.4f; z += SeatWidth)
            {
                if (random.NextSingle() < 0.22f)
                    continue;
                crowd.Color = _shirts[random.Next(_shirts.Length)];
                AddPerson(
                    crowd,
                    place,
                    new Vector3(x + 0.45f + random.NextSingle() * 0.15f, top, z + random.NextSingle() * 0.2f),
                    0.7f + random.NextSingle() * 0.3f
                );
            }
        }
        solid.Color = Palette.Night;
        solid.Add(
            Shapes.Box(0.3f, front + rows * RowHeight + 5f, length),
            place * Matrix4x4.Translate(new Vector3(depth + 0.15f, (front + rows * RowHeight - 1f) * 0.5f, 0f))
        );
        if (!hasRoof)
            return;
        float roof = front + rows * RowHeight + 4.2f;
        solid.Color = Palette.Paper;
        solid.Add(
            Shapes.Box(depth + 2.5f, 0.35f, length + 2f),
            place * Matrix4x4.Compose(new Vector3(depth * 0.5f - 0.6f, roof, 0f), Quaternion.Euler(0f, 0f, -6f), Vector3.One)
        );
        solid.Color = Palette.Stone;
        for (float z = -length * 0.5f; z <= length * 0.5f + 0.1f; z += length / MathF.Max(1f, MathF.Round(length / 14f)))
            solid.Add(Shapes.Box(0.35f, roof + 3f, 0.35f), place * Matrix4x4.Translate(new Vector3(depth - 0.4f, (roof - 3f) * 0.5f, z)));
    }

    /// <summary>
    /// Adds a person who stands close to the road, in a shirt of the mesh's colour. Some cheer or wave a flag. The back isn't visible from the road.
    /// </summary>
    /// <param name="place">The person's feet; x leads away from the road.</param>
    public static void AddStanding(MeshBuilder crowd, in Matrix4x4 place, Random random)
    {
        const float hips = 0.85f;
        const float neck = 1.46f;
        const float head = 1.76f;
        Color shirt = crowd.Color;
        Color skin = Color.Lerp(Color.FromHex(0xE0B090), Color.FromHex(0x7A4E36), random.NextSingle());
        float size = 0.92f + random.NextSingle() * 0.14f;
        Matrix4x4 person = place * Matrix4x4.Scale(Vector3.One * size);
        crowd.Color = random.Next(3) == 0 ? Color.FromHex(0xB9A684) : Color.FromHex(0x34425E);
        AddFace(crowd, person, new(0.05f, -0.1f, -0.17f), new(0.05f, hips, -0.19f), new(0.05f, hips, 0.19f), new(0.05f, -0.1f, 0.17f));
        crowd.Color = shirt;
        AddBody(crowd, person, hips, neck, 0.19f, 0.25f);
        AddFace(crowd, person, new(0f, neck, -0.25f), new(0.22f, neck, -0.25f), new(0.22f, neck, 0.25f), new(0f, neck, 0.25f));
        crowd.Color = skin;
        AddBody(crowd, person, neck, head, 0.1f, 0.11f);
        crowd.Color = random.Next(2) == 0 ? _shirts[random.Next(_shirts.Length)] : Color.FromHex(0x4A3428);
        AddFace(
            crowd,
            person,
            new(-0.03f, head - 0.06f, -0.12f),
            new(-0.03f, head + 0.08f, -0.1f),
            new(-0.03f, head + 0.08f, 0.1f),
            new(-0.03f, head - 0.06f, 0.12f)
        );
        AddFace(
            crowd,
            person,
            new(-0.03f, head + 0.08f, -0.1f),
            new(0.22f, head + 0.08f, -0.1f),
            new(0.22f, head + 0.08f, 0.1f),
            new(-0.03f, head + 0.08f, 0.1f)
        );
        int pose = random.Next(8);
        foreach (float side in new[] { -1f, 1f })
        {
            // Raised arms, or hanging ones.
            float hand = pose < 3 || (pose == 3 && side > 0f) ? neck + 0.42f : neck - 0.55f;
            float reach = hand > neck ? 0.44f : 0.33f;
            crowd.Color = hand > neck ? skin : shirt;
            Vector3 shoulder = new(-0.02f, neck - 0.06f, side * 0.25f);
            Vector3 fingers = new(-0.04f, hand, side * reach);
            Vector3 thick = new(0f, 0f, 0.05f);
            AddFace(crowd, person, shoulder - thick, fingers - thick, fingers + thick, shoulder + thick);
            AddFace(crowd, person, shoulder + thick, fingers + thick, fingers - thick, shoulder - thick);
            if (pose != 3 || side < 0f)
                continue;
            crowd.Color = shirt;
            Vector3 pole = fingers + Vector3.Up * 0.15f;
            Vector3 down = Vector3.Up * 0.5f;
            Vector3 away = new(0.1f, 0.1f, 0.75f);
            AddFace(crowd, person, pole, pole + down, pole + down + away, pole + away);
            AddFace(crowd, person, pole + away, pole + down + away, pole + down, pole);
        }
        crowd.Color = shirt;
    }

    /// <summary>Adds the front and the sides of a part of the body, which is wider or narrower at its top.</summary>
    private static void AddBody(MeshBuilder crowd, in Matrix4x4 place, float low, float high, float halfLow, float halfHigh)
    {
        const float back = 0.22f;
        Vector3 a = new(0f, low, -halfLow);
        Vector3 b = new(0f, high, -halfHigh);
        Vector3 c = new(0f, high, halfHigh);
        Vector3 d = new(0f, low, halfLow);
        Vector3 e = a with { X = back };
        Vector3 f = b with { X = back };
        Vector3 g = c with { X = back };
        Vector3 h = d with { X = back };
        AddFace(crowd, place, a, b, c, d);
        AddFace(crowd, place, e, f, b, a);
        AddFace(crowd, place, d, c, g, h);
    }

    /// <summary>Adds a seated spectator with only the parts that are visible from the road: a front, a top and a head.</summary>
    private static void AddPerson(MeshBuilder crowd, in Matrix4x4 place, Vector3 at, float height)
    {
        const float half = 0.21f;
        Vector3 a = at + new Vector3(0f, 0f, -half);
        Vector3 b = at + new Vector3(0f, height, -half);
        Vector3 c = at + new Vector3(0f, height, half);
        Vector3 d = at + new Vector3(0f, 0f, half);
        var back = new Vector3(0.25f, 0f, 0f);
        AddFace(crowd, place, a, b, c, d);
        AddFace(crowd, place, b, b + back, c + back, c);
        Color shirt = crowd.Color;
        crowd.Color = height > 0.85f ? Color.FromHex(0xD9A989) : Color.FromHex(0x9C6B4E);
        Vector3 neck = at + new Vector3(0.02f, height, 0f);
        AddFace(
            crowd,
            place,
            neck + new Vector3(0f, 0f, -0.1f),
            neck + new Vector3(0f, 0.24f, -0.1f),
            neck + new Vector3(0f, 0.24f, 0.1f),
            neck + new Vector3(0f, 0f, 0.1f)
        );
        crowd.Color = shirt;
    }

    private static void AddFace(MeshBuilder crowd, in Matrix4x4 place, Vector3 a, Vector3 b, Vector3 c, Vector3 d) =>
        crowd.Quad(
            place.MultiplyPoint3x4(a),
            place.MultiplyPoint3x4(b),
            place.MultiplyPoint3x4(c),
            place.MultiplyPoint3x4(d),
            reverse: place.Determinant > 0f
        );
}
