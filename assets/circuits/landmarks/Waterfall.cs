namespace Zorvik.Assets.Circuits;

/// <summary>A waterfall between basalt columns.</summary>
internal static class Waterfall
{
    private const float Height = 56f;
    private const float Pattern = 9f;

    /// <param name="water">The falling water. Its material isn't shaded, so that the water is white against the light, too.</param>
    /// <param name="streaks">Streaks on the water, which move.</param>
    public static void Add(Model solid, Model water, MeshBuilder streaks, Landscape landscape)
    {
        // Dark rock makes the water shine from far away.
        Color rock = Color.Lerp(landscape.Rock, Palette.Night, 0.45f);
        // The columns stand in a bay that opens towards the road.
        solid.Place(0f, 0f, 88f).Rock(54f, Height - 1f, rock, landscape.Grass, seed: 8, slope: 0.03f);
        var random = new Random(12);
        for (int row = 0; row < 3; row++)
        {
            for (float turn = -112f; turn <= 112f; turn += 6.6f)
            {
                float radius = 27f + row * 5.5f;
                float fallen = MathF.Abs(turn) / 112f;
                float height = Height * (1f - fallen * fallen * 0.72f) + row * 2f + random.NextSingle() * 6f;
                if (row == 0 && MathF.Abs(turn) > 20f)
                    height *= 0.55f + random.NextSingle() * 0.3f;
                AddColumn(turn + row * 3.3f, radius, height, row == 0 ? landscape.Leaf : landscape.Grass);
            }
        }
        // Low columns hold the pool where the ground falls towards the road.
        for (float turn = 112f; turn <= 248f; turn += 10f)
            AddColumn(turn, 21f, 1.5f + random.NextSingle() * 2f, landscape.Grass);

        solid.Color = landscape.Shallows;
        solid.Column(0f, -3f, 4f, 23f, 4.2f, 22f, sides: 16);
        AddFall(water, streaks, x: 0f, z: 21.6f, width: 17f);
        AddFall(water, streaks, x: -14f, z: 19f, width: 3f);
        AddFall(water, streaks, x: 14.5f, z: 18.6f, width: 4f);

        // Spray where the water meets the pool.
        for (int i = 0; i < 16; i++)
        {
            float size = 2f + random.NextSingle() * 3f;
            solid.Color = Color.Lerp(Palette.Paper, landscape.Shallows, random.NextSingle() * 0.35f);
            solid.Column(
                (random.NextSingle() - 0.5f) * 26f,
                0.8f,
                19f - random.NextSingle() * 7f,
                size,
                size * 0.8f,
                size * 0.4f,
                sides: 7
            );
        }

        void AddColumn(float turn, float radius, float height, Color top)
        {
            (float sin, float cos) = MathF.SinCos(turn / Maths.ToDegrees);
            solid.Color = Color.Lerp(rock, Palette.Stone, random.NextSingle() * 0.12f);
            solid.Column(sin * radius, -20f, cos * radius, 3.4f, height + 20f, sides: 6);
            solid.Color = top;
            solid.Column(sin * radius, height, cos * radius, 3.5f, 0.5f, sides: 6);
        }
    }

    /// <summary>Adds falling water, and streaks on it. These move down by the length of their pattern, again and again.</summary>
    private static void AddFall(Model water, MeshBuilder streaks, float x, float z, float width)
    {
        const float top = Height + 1f;
        var random = new Random((int)(width * 10f));
        water.Color = Color.FromHex(0xE4F0F6);
        water.Box(x, 0f, z + 0.6f, width, top, 1.2f);
        water.Box(x, top - 1f, z + 20f, width, 1f, 40f);
        var falling = new Model(streaks, Matrix4x4.Identity);
        for (float aside = -width * 0.5f + 0.4f; aside < width * 0.5f - 0.2f; aside += 0.9f)
        {
            float start = random.NextSingle() * Pattern;
            float length = Pattern * (0.35f + random.NextSingle() * 0.4f);
            float thick = 0.25f + random.NextSingle() * 0.5f;
            falling.Color = random.NextSingle() < 0.4f ? Color.FromHex(0xA9D3E2) : Color.FromHex(0xF8FCFF);
            for (float y = top - 2f * Pattern - start; y > Pattern; y -= Pattern)
                falling.Box(x + aside, y, z - 0.1f, thick, length, 0.2f);
        }
    }

    public static AnimationClip MakeClip(string part)
    {
        var clip = new AnimationClip(part) { WrapMode = WrapMode.Loop };
        clip.SetCurve(part, typeof(Transform), "localPosition.y", AnimationCurve.Linear((0f, 0f), (0.75f, -Pattern)));
        return clip;
    }
}
