namespace Zorvik.Assets.Circuits;

/// <summary>A large barn with silos.</summary>
internal static class Farm
{
    public static void Add(Model solid, Model lit)
    {
        const float half = 7f;
        const float length = 24f;
        const float wall = 7f;
        const float knee = 11.5f;
        const float ridge = 14.5f;
        const float front = -length * 0.5f;
        Color red = Color.FromHex(0xB23A2C);
        Color roof = Color.FromHex(0x4A4F5A);
        solid.Color = red;
        solid.Box(0f, -4f, 0f, 2f * half, wall + 4f, length);
        // The gables, then the four slopes of the roof.
        foreach (float z in new[] { front, -front })
        {
            float x = z < 0f ? -1f : 1f;
            solid.Quad(new(x * half, wall, z), new(x * half * 0.62f, knee, z), new(-x * half * 0.62f, knee, z), new(-x * half, wall, z));
            solid.Quad(new(x * half * 0.62f, knee, z), new(0f, ridge, z), new(0f, ridge, z), new(-x * half * 0.62f, knee, z));
        }
        solid.Color = roof;
        foreach (float x in new[] { -1f, 1f })
        {
            float z = -x * (front - 0.8f);
            solid.Quad(
                new(x * (half + 0.7f), wall - 0.8f, -z),
                new(x * half * 0.64f, knee + 0.2f, -z),
                new(x * half * 0.64f, knee + 0.2f, z),
                new(x * (half + 0.7f), wall - 0.8f, z),
                isTwoSided: true
            );
            solid.Quad(
                new(x * half * 0.64f, knee + 0.2f, -z),
                new(0f, ridge + 0.2f, -z),
                new(0f, ridge + 0.2f, z),
                new(x * half * 0.64f, knee + 0.2f, z),
                isTwoSided: true
            );
        }
        solid.Color = Palette.Paper;
        solid.Box(0f, 0f, front, 5.4f, 5.2f, 0.3f);
        solid.Box(0f, 8f, front, 2.4f, 2.4f, 0.3f);
        foreach (float x in new[] { -half, half })
            solid.Box(x, 0f, front, 0.5f, wall, 0.3f);
        solid.Color = red;
        solid.Box(0f, 0.3f, front - 0.1f, 4.6f, 4.5f, 0.3f);
        solid.Color = Palette.Paper;
        solid.Beam(new(-2.2f, 0.4f, front - 0.3f), new(2.2f, 4.7f, front - 0.3f), 0.3f);
        solid.Beam(new(2.2f, 0.4f, front - 0.3f), new(-2.2f, 4.7f, front - 0.3f), 0.3f);
        lit.Color = Color.FromHex(0xFFC46B);
        lit.Box(0f, 8.3f, front - 0.1f, 1.8f, 1.8f, 0.3f);
        foreach ((float x, float height) in new[] { (11f, 19f), (17f, 15f) })
        {
            solid.Color = Color.FromHex(0xDDE2E6);
            solid.Column(x, -4f, -4f, 2.7f, height + 4f, sides: 10);
            solid.Color = Palette.Sea;
            solid.Column(x, height, -4f, 2.9f, 2.4f, 0.5f, sides: 10);
        }
    }
}
