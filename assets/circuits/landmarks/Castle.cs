namespace Zorvik.Assets.Circuits;

/// <summary>A castle on a rock.</summary>
internal static class Castle
{
    private const float Rock = 30f;
    private static readonly Color _wall = Color.FromHex(0xE7CFA6);
    private static readonly Color _roof = Color.FromHex(0xB4503A);
    private static readonly Color _dark = Color.FromHex(0x4A3E46);

    public static void Add(Model solid, Model lit, Landscape landscape)
    {
        solid.Rock(44f, Rock, landscape.Rock, landscape.Grass, seed: 3, slope: 0.15f);
        solid = solid.Place(0f, Rock, 0f);
        lit = lit.Place(0f, Rock, 0f);
        AddWalls(solid);
        foreach (float x in new[] { -21f, 21f })
        {
            foreach (float z in new[] { -15f, 15f })
                AddTower(solid, lit, x, z, radius: 4.2f, height: 17f);
        }

        solid.Color = _wall;
        solid.Box(3f, -4f, 4f, 16f, 28f, 13f);
        AddTower(solid, lit, -7f, 4f, radius: 4.6f, height: 40f);
        AddTower(solid, lit, 12f, 8f, radius: 3.1f, height: 32f);
        solid.Color = _roof;
        AddRoof(solid, 3f, 24f, 4f, 9f, 7.5f, 9f);
        AddWindows(solid, lit, 3f, 4f, 4f - 6.6f);

        // The gate.
        solid.Color = _wall;
        solid.Box(0f, -4f, -16f, 10f, 18f, 6f);
        solid.Color = _dark;
        solid.Box(0f, -1f, -16.2f, 4f, 8f, 6f);
        solid.Color = Palette.Signal;
        solid.Box(-3.6f, 5f, -16.1f, 1.2f, 6f, 6f);
        solid.Box(3.6f, 5f, -16.1f, 1.2f, 6f, 6f);
    }

    /// <summary>Adds a watchtower with the remains of a wall.</summary>
    public static void AddWatchtower(Model solid, Model lit, Landscape landscape)
    {
        solid.Rock(15f, 11f, Color.Lerp(landscape.Rock, _wall, 0.5f), landscape.Grass, seed: 6, slope: 0.5f);
        solid = solid.Place(0f, 11f, 0f);
        lit = lit.Place(0f, 11f, 0f);
        AddTower(solid, lit, 0f, 0f, radius: 4f, height: 19f);
        solid.Color = _wall;
        foreach ((float x, float height) in new[] { (5f, 7f), (7.5f, 4.5f), (10f, 5.5f), (-5f, 4f), (-7.5f, 2.5f) })
            solid.Box(x, -3f, 1f, 2.5f, height + 3f, 1.6f);
    }

    private static void AddWalls(Model solid)
    {
        const float width = 42f;
        const float depth = 30f;
        const float height = 9f;
        const float thick = 2.2f;
        const float gap = 3.2f;
        solid.Color = _wall;
        foreach (float side in new[] { -0.5f, 0.5f })
        {
            solid.Box(0f, -6f, side * depth, width, height + 6f, thick);
            solid.Box(side * width, -6f, 0f, thick, height + 6f, depth);
            for (float along = -width * 0.5f + gap; along < width * 0.5f; along += gap)
                solid.Box(along, height, side * depth, gap * 0.5f, 1.5f, thick);
            for (float along = -depth * 0.5f + gap; along < depth * 0.5f; along += gap)
                solid.Box(side * width, height, along, thick, 1.5f, gap * 0.5f);
        }
    }

    private static void AddTower(Model solid, Model lit, float x, float z, float radius, float height)
    {
        solid.Color = _wall;
        solid.Column(x, -8f, z, radius * 1.06f, height + 8f, radius * 0.94f);
        solid.Column(x, height - 3f, z, radius * 1.22f, 4f);
        solid.Color = _roof;
        solid.Column(x, height + 1f, z, radius * 1.5f, radius * 2.7f, topRadius: 0f);
        float top = height + 1f + radius * 2.7f;
        solid.Color = _dark;
        solid.Box(x, top - 0.5f, z, 0.25f, 5f, 0.25f);
        solid.Color = Palette.Sun;
        solid.Quad(
            new(x, top + 2.4f, z),
            new(x, top + 4.4f, z),
            new(x + 3.2f, top + 4f, z + 0.4f),
            new(x + 3f, top + 2.6f, z + 0.3f),
            isTwoSided: true
        );
        for (float y = height - 7f; y > 3f; y -= 8f)
        {
            solid.Color = _dark;
            solid.Box(x, y, z, 1.1f, 2.4f, radius * 2.12f);
            lit.Color = Color.FromHex(0xFFC46B);
            lit.Box(x, y + 0.2f, z, 0.9f, 2f, radius * 2.14f);
        }
    }

    private static void AddWindows(Model solid, Model lit, float x, float floors, float front)
    {
        for (int floor = 0; floor < floors; floor++)
        {
            for (float aside = -5f; aside <= 5f; aside += 3.4f)
            {
                solid.Color = _dark;
                solid.Box(x + aside, 5f + floor * 5f, front, 1.2f, 2.6f, 0.4f);
                lit.Color = Color.FromHex(0xFFB257);
                if ((floor + (int)(aside + 5f)) % 3 != 0)
                    lit.Box(x + aside, 5.2f + floor * 5f, front - 0.1f, 1f, 2.2f, 0.4f);
            }
        }
    }

    /// <summary>Adds a hipped roof above the foot at this position.</summary>
    private static void AddRoof(Model solid, float x, float y, float z, float halfWidth, float halfDepth, float height)
    {
        Vector3 a = new(x - halfWidth, y, z - halfDepth);
        Vector3 b = new(x - halfWidth, y, z + halfDepth);
        Vector3 c = new(x + halfWidth, y, z + halfDepth);
        Vector3 d = new(x + halfWidth, y, z - halfDepth);
        Vector3 left = new(x - halfWidth * 0.4f, y + height, z);
        Vector3 right = new(x + halfWidth * 0.4f, y + height, z);
        solid.Quad(a, left, right, d);
        solid.Quad(c, right, left, b);
        solid.Quad(b, left, left, a);
        solid.Quad(d, right, right, c);
    }
}
