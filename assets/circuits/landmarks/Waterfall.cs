namespace Zorvik.Assets.Circuits;

/// <summary>A waterfall between basalt columns.</summary>
internal static class Waterfall
{
    private const float Height = 56f, Pattern = 9f;

    public static void Add(Model solid, MeshBuilder streaks, Landscape landscape)
    {
        // The columns stand in a bay that opens towards the road.
        solid.Place(0f, 0f, 88f).Rock(54f, Height - 1f, landscape.Rock, landscape.Grass, seed: 8, slope: 0.03f);
        var random = new Random(12);
        for (int row = 0; row < 3; row++)
            for (float turn = -112f; turn <= 112f; turn += 6.6f)
            {
                (float sin, float cos) = MathF.SinCos((turn + row * 3.3f) / Maths.ToDegrees);
                float radius = 27f + row * 5.5f, fallen = MathF.Abs(turn) / 112f;
                float height = Height * (1f - fallen * fallen * 0.72f) + row * 2f + random.NextSingle() * 6f;
                if (row == 0 && MathF.Abs(turn) > 20f) height *= 0.55f + random.NextSingle() * 0.3f;
                solid.Color = Color.Lerp(landscape.Rock, Palette.Stone, random.NextSingle() * 0.3f);
                solid.Column(sin * radius, -20f, cos * radius, 3.4f, height + 20f, sides: 6);
                solid.Color = row == 0 ? landscape.Leaf : landscape.Grass;
                solid.Column(sin * radius, height, cos * radius, 3.5f, 0.5f, sides: 6);
            }

        solid.Color = landscape.Shallows;
        solid.Column(0f, -3f, 4f, 23f, 4.2f, 22f, sides: 16);
        AddFall(solid, streaks, x: 0f, z: 22.6f, width: 11f);
        AddFall(solid, streaks, x: -10.5f, z: 20.6f, width: 2.6f);
        AddFall(solid, streaks, x: 11f, z: 20.2f, width: 3.4f);

        // Spray where the water meets the pool.
        for (int i = 0; i < 16; i++)
        {
            float size = 2f + random.NextSingle() * 3f;
            solid.Color = Color.Lerp(Palette.Paper, landscape.Shallows, random.NextSingle() * 0.35f);
            solid.Column((random.NextSingle() - 0.5f) * 26f, 0.8f, 19f - random.NextSingle() * 7f, size, size * 0.8f, size * 0.4f, sides: 7);
        }
    }

    /// <summary>Adds falling water, and streaks on it. These move down by the length of their pattern, again and again.</summary>
    private static void AddFall(Model solid, MeshBuilder streaks, float x, float z, float width)
    {
        const float top = Height + 1f;
        var random = new Random((int)(width * 10f));
        solid.Color = Color.FromHex(0xCFEFF4);
        solid.Box(x, 0f, z + 0.6f, width, top, 1.2f);
        solid.Box(x, top - 1f, z + 20f, width, 1f, 40f);
        var falling = new Model(streaks, Matrix4x4.Identity);
        for (float aside = -width * 0.5f + 0.4f; aside < width * 0.5f - 0.2f; aside += 0.9f)
        {
            float start = random.NextSingle() * Pattern, length = Pattern * (0.35f + random.NextSingle() * 0.4f), thick = 0.25f + random.NextSingle() * 0.5f;
            falling.Color = Color.Lerp(Palette.Paper, Color.FromHex(0x9BD6E4), random.NextSingle() < 0.4f ? 0.8f : 0f);
            for (float y = top - 2f * Pattern - start; y > Pattern; y -= Pattern) falling.Box(x + aside, y, z - 0.1f, thick, length, 0.2f);
        }
    }

    public static AnimationClip MakeClip(string part)
    {
        var clip = new AnimationClip(part) { WrapMode = WrapMode.Loop };
        clip.SetCurve(part, typeof(Transform), "localPosition.y", AnimationCurve.Linear((0f, 0f), (0.75f, -Pattern)));
        return clip;
    }
}
