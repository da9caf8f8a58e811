namespace Zorvik.Assets.Circuits;

/// <summary>A quay in the water with cranes and a container ship.</summary>
internal static class Harbour
{
    private const float Quay = 2.4f;
    private const float Length = 190f;
    private const float Boom = 37f;

    private static readonly Color[] _containers =
    [
        Palette.Signal,
        Palette.Sea,
        Palette.Sun,
        Palette.Leaf,
        Palette.Clay,
        Palette.Stone,
        Palette.Plum,
        Color.FromHex(0x2F5D8C),
    ];

    public static void Add(Model solid, Model lit)
    {
        var random = new Random(21);
        solid.Color = Palette.Stone;
        solid.Box(0f, -16f, 12f, Length, 16f + Quay, 44f);
        AddCrane(solid, lit, -62f, Palette.Signal, isRaised: false);
        AddCrane(solid, lit, -14f, Palette.Sea, isRaised: true);
        AddCrane(solid, lit, 44f, Palette.Signal, isRaised: false);
        AddShip(solid, lit, random);
        for (int i = 0; i < 26; i++)
            AddStack(solid, random, -Length * 0.5f + 8f + i * 6.9f, Quay, 27f, rows: 1 + random.Next(4));
    }

    private static void AddCrane(Model solid, Model lit, float x, Color color, bool isRaised)
    {
        const float half = 8f;
        const float front = -7f;
        const float back = 12f;
        const float top = 56f;
        solid.Color = color;
        foreach (float side in new[] { x - half, x + half })
        {
            foreach (float z in new[] { front, back })
                solid.Beam(new(side, Quay, z), new(side, Boom, z), 1.7f);
            solid.Beam(new(side, 17f, front), new(side, 17f, back), 1.3f);
            solid.Beam(new(side, 17f, front), new(side, Boom, back), 0.9f);
            solid.Beam(new(side, Boom, front), new(x, top, front), 1.1f);
        }
        foreach (float z in new[] { front, back })
            solid.Beam(new(x - half, 18f, z), new(x + half, 18f, z), 1.5f);
        Vector3 hinge = new(x, Boom, front);
        Vector3 tip = isRaised ? new(x, Boom + 44f, front - 20f) : new(x, Boom, front - 48f);
        foreach (float aside in new[] { -2.2f, 2.2f })
        {
            Vector3 right = Vector3.Right * aside;
            solid.Beam(new Vector3(x, Boom, back + 16f) + right, hinge + right, 1.3f);
            solid.Beam(hinge + right, tip + right, 1.3f);
        }
        solid.Beam(new(x, top, front), Vector3.Lerp(hinge, tip, 0.9f), 0.4f);
        solid.Beam(new(x, top, front), Vector3.Lerp(hinge, tip, 0.5f), 0.4f);
        solid.Beam(new(x, top, front), new(x, Boom, back + 14f), 0.5f);
        solid.Color = Palette.Paper;
        solid.Box(x, Boom + 0.6f, back + 6f, 6f, 5f, 11f);
        lit.Color = Color.FromHex(0xFF5A3C);
        lit.Box(x, top, front, 1.6f, 1.6f, 1.6f);
        lit.Box(tip.X, tip.Y + 0.7f, tip.Z, 1.4f, 1.4f, 1.4f);
        lit.Color = Color.FromHex(0xFFE2A6);
        for (float share = 0.1f; share < 1f; share += 0.2f)
            lit.Box(x, Maths.Lerp(hinge.Y, tip.Y, share) - 1.4f, Maths.Lerp(hinge.Z, tip.Z, share), 1.2f, 0.7f, 1.2f);
    }

    private static void AddShip(Model solid, Model lit, Random random)
    {
        const float middle = -27f;
        const float half = 11f;
        const float deck = 9f;
        // From the stern to the bow: position, half the width, and height of the deck.
        (float X, float Half, float Deck)[] hull =
        [
            (-76f, 0.75f, 10f),
            (-70f, 1f, deck),
            (50f, 1f, deck),
            (68f, 0.7f, 10.5f),
            (82f, 0.06f, 13f),
        ];
        ReadOnlySpan<(Color, float, float)> stripes = [(Palette.Signal, -0.3f, 0.15f), (Palette.Night, 0.15f, 1f)];
        for (int i = 0; i + 1 < hull.Length; i++)
        {
            (float x0, float half0, float deck0) = hull[i];
            (float x1, float half1, float deck1) = hull[i + 1];
            half0 *= half;
            half1 *= half;
            foreach ((Color color, float low, float high) in stripes)
            {
                solid.Color = color;
                solid.Quad(
                    new(x0, deck0 * low, middle - half0),
                    new(x0, deck0 * high, middle - half0),
                    new(x1, deck1 * high, middle - half1),
                    new(x1, deck1 * low, middle - half1)
                );
                solid.Quad(
                    new(x1, deck1 * low, middle + half1),
                    new(x1, deck1 * high, middle + half1),
                    new(x0, deck0 * high, middle + half0),
                    new(x0, deck0 * low, middle + half0)
                );
            }
            solid.Color = Palette.Clay;
            solid.Quad(
                new(x0, deck0, middle - half0),
                new(x0, deck0, middle + half0),
                new(x1, deck1, middle + half1),
                new(x1, deck1, middle - half1)
            );
        }
        solid.Color = Palette.Night;
        solid.Box(-76f, -2f, middle, 0.5f, 12f, 1.5f * half);
        for (float x = -48f; x < 52f; x += 6.9f)
        {
            for (float z = -8f; z <= 8f; z += 2.7f)
                AddStack(solid, random, x, deck, middle + z, rows: 2 + random.Next(4));
        }
        solid.Color = Palette.Paper;
        solid.Box(-62f, deck, middle, 11f, 20f, 19f);
        solid.Box(-61f, deck + 20f, middle, 6f, 3f, 22f);
        solid.Color = Palette.Signal;
        solid.Box(-70f, deck, middle, 4f, 22f, 6f);
        solid.Color = Palette.Night;
        for (float y = deck + 3f; y < deck + 20f; y += 3.6f)
            solid.Box(-62f, y, middle, 9f, 1.1f, 19.3f);
        lit.Color = Color.FromHex(0xFFD58A);
        for (float y = deck + 3.1f; y < deck + 20f; y += 3.6f)
        {
            for (float x = -65.5f; x < -58f; x += 2.2f)
                lit.Box(x, y, middle, 1.1f, 0.9f, 19.6f);
        }
    }

    /// <summary>Adds containers on top of each other.</summary>
    private static void AddStack(Model solid, Random random, float x, float y, float z, int rows)
    {
        for (int row = 0; row < rows; row++)
        {
            solid.Color = _containers[random.Next(_containers.Length)];
            solid.Box(x, y + row * 2.6f, z, 6.1f, 2.5f, 2.5f);
        }
    }
}
