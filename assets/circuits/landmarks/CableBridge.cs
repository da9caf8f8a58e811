namespace Zorvik.Assets.Circuits;

/// <summary>A long bridge over the road and the water, hung from two pylons.</summary>
internal static class CableBridge
{
    /// <summary>The distance of each pylon from the middle.</summary>
    public const float Pylon = 95f;

    private const float Deck = 24f;
    private const float Top = 104f;
    private const float Half = 190f;
    private const float End = 440f;

    public static void Add(Model solid, Model lit)
    {
        solid.Color = Color.FromHex(0xC9CED4);
        solid.Box(0f, Deck - 2.4f, 0f, 2f * Half, 2.4f, 15f);
        foreach (float side in new[] { -1f, 1f })
        {
            solid.Color = Color.FromHex(0xC9CED4);
            foreach (float z in new[] { -6f, -2f, 2f, 6f })
                solid.Beam(new(side * Half, Deck - 1.2f, z), new(side * End, -2f, z), 4f);
            for (float x = Half; x < End - 40f; x += 34f)
                solid.Box(side * x, -30f, 0f, 4f, Maths.Lerp(Deck, -2f, (x - Half) / (End - Half)) + 28f, 10f);
            AddPylon(solid, lit, side * Pylon);
        }
        solid.Color = Palette.Signal;
        foreach (float z in new[] { -7.5f, 7.5f })
            solid.Box(0f, Deck, z, 2f * Half, 1.1f, 0.4f);
        lit.Color = Color.FromHex(0xFFE2A6);
        for (float x = -Half; x <= Half; x += 19f)
            lit.Box(x, Deck + 1f, -7.8f, 1.2f, 1.2f, 0.4f);
    }

    private static void AddPylon(Model solid, Model lit, float x)
    {
        solid.Color = Palette.Stone;
        solid.Box(x, -30f, 0f, 12f, 33f, 26f);
        solid.Color = Palette.Signal;
        foreach (float side in new[] { -1f, 1f })
            solid.Beam(new(x, 0f, side * 11f), new(x, Top - 22f, side * 1.4f), 4.4f);
        solid.Box(x, Top - 26f, 0f, 4.4f, 26f, 5f);
        solid.Box(x, Deck - 6f, 0f, 4f, 3f, 19f);
        solid.Color = Color.FromHex(0xEDF2F5);
        for (int i = 1; i <= 10; i++)
        {
            foreach (float side in new[] { -1f, 1f })
            {
                foreach (float z in new[] { -1f, 1f })
                    solid.Beam(new(x, Top - 2f - (10 - i) * 2.2f, z), new(x + side * i * 9.2f, Deck, z * 7f), 0.45f);
            }
        }
        lit.Color = Color.FromHex(0xFF5A3C);
        lit.Box(x, Top, 0f, 2.4f, 2.4f, 2.4f);
    }
}
