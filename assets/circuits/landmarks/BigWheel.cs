namespace Zorvik.Assets.Circuits;

/// <summary>A fairground's big wheel.</summary>
internal static class BigWheel
{
    public const float Hub = 30f;
    public const float Seconds = 60f;
    private const float Radius = 26f;
    private const int Cabins = 18;
    private static readonly Color[] _cabins = [Palette.Signal, Palette.Sun, Palette.Sea, Palette.Plum, Palette.Paper, Palette.Leaf];
    private static readonly Color[] _bulbs = [Color.FromHex(0xFFD58A), Color.FromHex(0xFF7A5C), Color.FromHex(0x7FE0FF)];

    /// <summary>Adds the stand, and the wheel around its hub.</summary>
    public static void Add(Model stand, Model wheel, Model lit)
    {
        stand.Color = Palette.Paper;
        foreach (float z in new[] { -3.2f, 3.2f })
        {
            foreach (float x in new[] { -11f, 11f })
                stand.Beam(new(x, -3f, z * 1.8f), new(0f, Hub, z), 0.9f);
        }
        stand.Color = Palette.Signal;
        stand.Box(0f, Hub - 1.4f, 0f, 2.8f, 2.8f, 8f);
        stand.Color = Palette.Night;
        stand.Box(0f, -3f, 0f, 16f, 5.5f, 9f);
        for (int i = 0; i < Cabins; i++)
        {
            Vector3 rim = GetPlace(i, Cabins);
            Vector3 next = GetPlace(i + 1, Cabins);
            wheel.Color = Palette.Paper;
            foreach (float z in new[] { -1.7f, 1.7f })
            {
                Vector3 side = Vector3.Forward * z;
                wheel.Beam(rim + side, next + side, 0.5f);
                wheel.Beam(side, rim + side, 0.22f);
            }
            wheel.Color = _cabins[i % _cabins.Length];
            wheel.Column(rim.X, rim.Y - 1.7f, 0f, 1.5f, 3.4f, sides: 8);
        }

        // The bulbs stand still, which doesn't show, because there are so many.
        const int bulbs = 54;
        for (int i = 0; i < bulbs; i++)
        {
            Vector3 rim = GetPlace(i, bulbs);
            lit.Color = _bulbs[i % _bulbs.Length];
            lit.Box(rim.X, Hub + rim.Y - 0.35f, 0f, 0.7f, 0.7f, 4.4f);
            if (i % 3 != 0)
                continue;
            for (float share = 0.25f; share < 0.9f; share += 0.2f)
                lit.Box(rim.X * share, Hub + rim.Y * share - 0.2f, 0f, 0.4f, 0.4f, 4f);
        }
    }

    private static Vector3 GetPlace(int number, int count)
    {
        (float sin, float cos) = MathF.SinCos(MathF.Tau * number / count);
        return new Vector3(sin * Radius, cos * Radius, 0f);
    }
}
