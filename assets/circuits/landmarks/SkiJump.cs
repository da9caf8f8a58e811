namespace Zorvik.Assets.Circuits;

/// <summary>A ski jump: a tower with a steep track, and the white landing hill below it.</summary>
internal static class SkiJump
{
    /// <summary>The track's course, seen from the side.</summary>
    private static readonly Vector2[] _track =
    [
        new(50f, 72f),
        new(40f, 63f),
        new(26f, 50f),
        new(12f, 39f),
        new(0f, 32f),
        new(-10f, 28.6f),
        new(-18f, 27.4f),
    ];

    /// <summary>The landing hill's course. It ends below the ground, which falls towards the road.</summary>
    private static readonly Vector2[] _hill =
    [
        new(-20f, 20f),
        new(-30f, 18f),
        new(-46f, 11.5f),
        new(-64f, 4.5f),
        new(-84f, -0.5f),
        new(-120f, -6f),
    ];

    public static void Add(Model solid, Model lit, Landscape landscape)
    {
        // The hill is longer than the tower is deep. The origin is in the middle of both, so that the hill ends before the road.
        const float back = 30f;
        solid = solid.Place(back, 0f, 0f);
        lit = lit.Place(back, 0f, 0f);
        solid.Place(20f, 0f, 0f).Rock(40f, 16f, landscape.Rock, landscape.Grass, seed: 5);
        solid.Color = Palette.Signal;
        AddBand(solid, _track, width: 7f, thick: 3f);
        solid.Color = Palette.Paper;
        AddBand(solid.Place(0f, 0.2f, 0f), _track, width: 5f, thick: 0.1f);
        solid.Color = Palette.Signal;
        for (int i = 0; i + 1 < _track.Length; i++)
        {
            foreach (float z in new[] { -3.2f, 3.2f })
                solid.Beam(new(_track[i].X, _track[i].Y + 0.6f, z), new(_track[i + 1].X, _track[i + 1].Y + 0.6f, z), 0.7f);
        }

        solid.Color = Color.FromHex(0x35506E);
        solid.Box(54f, -10f, 0f, 8f, 84f, 7f);
        foreach ((float x, float height) in new[] { (24f, 47f), (2f, 31f), (-14f, 26f) })
        {
            foreach (float z in new[] { -1f, 1f })
                solid.Beam(new(x, -4f, z * 6f), new(x, height, z * 2f), 1.2f);
        }
        solid.Color = Palette.Night;
        solid.Box(53f, 74f, 0f, 17f, 5f, 14f);
        solid.Color = Palette.Signal;
        solid.Box(53f, 79f, 0f, 19f, 1.2f, 16f);
        solid.Column(57f, 80f, 0f, 0.4f, 14f, 0.2f, sides: 6);
        lit.Color = Color.FromHex(0xFFE2A6);
        lit.Box(53f, 75.5f, 0f, 17.3f, 2f, 14.3f);

        solid.Color = Color.Lerp(landscape.Leaf, Palette.Night, 0.2f);
        AddBand(solid, _hill, width: 26f, thick: 24f);
        solid.Color = Color.White;
        AddBand(solid.Place(0f, 0.3f, 0f), _hill, width: 20f, thick: 0.1f);
        solid.Color = Palette.Sea;
        for (int i = 2; i < 5; i++)
            solid.Beam(new(_hill[i].X, _hill[i].Y + 0.5f, -10f), new(_hill[i].X, _hill[i].Y + 0.5f, 10f), 0.6f);
        solid.Color = Palette.Signal;
        solid.Box(-20f, 14f, 0f, 2f, 10f, 9f);
    }

    /// <summary>Adds a broad band along a course, with sides that reach down by its thickness.</summary>
    private static void AddBand(Model solid, Vector2[] course, float width, float thick)
    {
        float half = width * 0.5f;
        for (int i = 0; i + 1 < course.Length; i++)
        {
            Vector2 high = course[i];
            Vector2 low = course[i + 1];
            solid.Quad(new(low.X, low.Y, -half), new(low.X, low.Y, half), new(high.X, high.Y, half), new(high.X, high.Y, -half));
            solid.Quad(
                new(low.X, low.Y - thick, -half),
                new(low.X, low.Y, -half),
                new(high.X, high.Y, -half),
                new(high.X, high.Y - thick, -half)
            );
            solid.Quad(
                new(high.X, high.Y - thick, half),
                new(high.X, high.Y, half),
                new(low.X, low.Y, half),
                new(low.X, low.Y - thick, half)
            );
            solid.Quad(
                new(high.X, high.Y - thick, -half),
                new(high.X, high.Y - thick, half),
                new(low.X, low.Y - thick, half),
                new(low.X, low.Y - thick, -half)
            );
        }
    }
}
