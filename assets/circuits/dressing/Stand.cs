namespace Zorvik.Assets.Circuits;

/// <summary>A grandstand full of people, optionally with a roof.</summary>
internal static class Stand
{
    private const float RowDepth = 0.95f, RowHeight = 0.55f, SeatWidth = 0.75f;

    private static readonly Color[] _shirts = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Paper, Palette.Plum, Palette.Night,
        Palette.Paper];

    public static float DepthOf(int rows) => rows * RowDepth + 2f;

    /// <param name="place">The middle of the stand's front edge; x leads to the back, z along the edge.</param>
    public static void Add(MeshBuilder solid, MeshBuilder crowd, in Matrix4x4 place, float length, int rows, bool hasRoof, Random random)
    {
        Color seat = _shirts[random.Next(3)];
        float front = 1.6f, depth = rows * RowDepth;
        for (int row = 0; row < rows; row++)
        {
            float x = row * RowDepth, top = front + row * RowHeight;
            solid.Color = row % 2 == 0 ? Palette.Stone : seat;
            // Extends into the ground, which isn't quite level.
            solid.Add(Shapes.Box(RowDepth, top + 3f, length), place * Matrix4x4.Translate(new Vector3(x + RowDepth * 0.5f,
                (top - 3f) * 0.5f, 0f)));
            for (float z = -length * 0.5f + 0.5f; z < length * 0.5f - 0.4f; z += SeatWidth)
            {
                if (random.NextSingle() < 0.22f) continue;
                crowd.Color = _shirts[random.Next(_shirts.Length)];
                AddPerson(crowd, place, new Vector3(x + 0.45f + random.NextSingle() * 0.15f, top, z + random.NextSingle() * 0.2f), 0.7f
                    + random.NextSingle() * 0.3f);
            }
        }
        solid.Color = Palette.Night;
        solid.Add(Shapes.Box(0.3f, front + rows * RowHeight + 5f, length), place * Matrix4x4.Translate(new Vector3(depth + 0.15f,
            (front + rows * RowHeight - 1f) * 0.5f, 0f)));
        if (!hasRoof) return;
        float roof = front + rows * RowHeight + 4.2f;
        solid.Color = Palette.Paper;
        solid.Add(Shapes.Box(depth + 2.5f, 0.35f, length + 2f), place * Matrix4x4.Compose(new Vector3(depth * 0.5f - 0.6f, roof, 0f),
            Quaternion.Euler(0f, 0f, -6f), Vector3.One));
        solid.Color = Palette.Stone;
        for (float z = -length * 0.5f; z <= length * 0.5f + 0.1f; z += length / MathF.Max(1f, MathF.Round(length / 14f)))
            solid.Add(Shapes.Box(0.35f, roof + 3f, 0.35f), place * Matrix4x4.Translate(new Vector3(depth - 0.4f, (roof - 3f) * 0.5f, z)));
    }

    /// <summary>Adds a spectator with only the parts that are visible from the road: a front, a top and a head.</summary>
    public static void AddPerson(MeshBuilder crowd, in Matrix4x4 place, Vector3 at, float height, bool isStanding = false)
    {
        const float half = 0.21f;
        Vector3 a = at + new Vector3(0f, 0f, -half), b = at + new Vector3(0f, height, -half), c = at + new Vector3(0f, height, half), d =
            at + new Vector3(0f, 0f, half);
        var back = new Vector3(0.25f, 0f, 0f);
        AddFace(crowd, place, a, b, c, d);
        AddFace(crowd, place, b, b + back, c + back, c);
        Color shirt = crowd.Color;
        if (isStanding)
        {
            crowd.Color = Palette.Night;
            AddFace(crowd, place, a + Vector3.Down * at.Y, a, d, d + Vector3.Down * at.Y);
        }
        crowd.Color = height > 0.85f ? Color.FromHex(0xD9A989) : Color.FromHex(0x9C6B4E);
        Vector3 neck = at + new Vector3(0.02f, height, 0f);
        AddFace(crowd, place, neck + new Vector3(0f, 0f, -0.1f), neck + new Vector3(0f, 0.24f, -0.1f), neck + new Vector3(0f, 0.24f, 0.1f),
            neck + new Vector3(0f, 0f, 0.1f));
        crowd.Color = shirt;
    }

    private static void AddFace(MeshBuilder crowd, in Matrix4x4 place, Vector3 a, Vector3 b, Vector3 c, Vector3 d) =>
        crowd.Quad(place.MultiplyPoint3x4(a), place.MultiplyPoint3x4(b), place.MultiplyPoint3x4(c), place.MultiplyPoint3x4(d),
            reverse: place.Determinant > 0f);
}
