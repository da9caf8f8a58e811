namespace Zorvik.Assets.Circuits;

/// <summary>A village's church.</summary>
internal static class Church
{
    public static void Add(Model solid, Model lit, Landscape landscape)
    {
        Color window = Color.FromHex(0x3F5A78);
        Color glow = Color.FromHex(0xFFC46B);
        Color roof = landscape.Roofs is [var first, ..] ? first : Palette.Clay;
        solid.Color = Color.Lerp(landscape.Walls[0], Palette.Paper, 0.7f);
        solid.Box(0f, -4f, 0f, 7f, 30f, 7f);
        solid.Box(0f, -4f, 13f, 11f, 15f, 20f);
        solid.Color = window;
        lit.Color = glow;
        foreach (float y in new[] { 10.3f, 20.3f })
        {
            solid.Box(0f, y, 0f, 1.6f, 3.4f, 7.2f);
            solid.Box(0f, y, 0f, 7.2f, 3.4f, 1.6f);
        }
        lit.Box(0f, 20.5f, 0f, 1.4f, 3f, 7.3f);
        for (float z = 6f; z < 22f; z += 4.5f)
        {
            solid.Box(0f, 3.5f, z, 11.2f, 5f, 1.3f);
            lit.Box(0f, 3.7f, z, 11.3f, 4.6f, 1.1f);
        }
        solid.Color = roof;
        solid.Place(0f, 26f, 0f, turn: 45f).Column(0f, 0f, 0f, 5.6f, 11f, topRadius: 0f, sides: 4);
        Vector3 a = new(-6f, 10.8f, 3f);
        Vector3 b = new(0f, 17f, 3f);
        Vector3 c = new(6f, 10.8f, 3f);
        Vector3 d = new(-6f, 10.8f, 23.6f);
        Vector3 e = new(0f, 17f, 23.6f);
        Vector3 f = new(6f, 10.8f, 23.6f);
        solid.Quad(a, d, e, b);
        solid.Quad(b, e, f, c);
        solid.Quad(a, b, b, c);
        solid.Quad(f, e, e, d);
        solid.Color = Palette.Sun;
        solid.Column(0f, 36.8f, 0f, 0.5f, 1f, sides: 8);
    }
}
