namespace Zorvik.Assets.Circuits;

/// <summary>A radio telescope that looks at the sky.</summary>
internal static class RadioDish
{
    public static void Add(Model solid, Model lit)
    {
        const int around = 16;
        const int rings = 3;
        const float radius = 17f;
        const float deep = 6.5f;
        const float axis = 17f;
        solid.Color = Palette.Stone;
        solid.Column(0f, -4f, 0f, 7f, 9f, 5.6f, sides: 10);
        solid.Color = Palette.Paper;
        foreach (float x in new[] { -4.6f, 4.6f })
            solid.Beam(new(x, 4f, 0f), new(x * 0.7f, axis, 1f), 2.2f);
        solid.Box(0f, axis - 2f, 2.6f, 8f, 3.2f, 5f);
        for (int ring = 0; ring < rings; ring++)
        {
            for (int i = 0; i < around; i++)
            {
                solid.Color = (ring + i) % 2 == 0 ? Color.FromHex(0xC4CAD2) : Color.FromHex(0xB2BAC4);
                solid.Quad(At(ring, i), At(ring + 1, i), At(ring + 1, i + 1), At(ring, i + 1));
                solid.Color = Palette.Stone;
                solid.Quad(At(ring, i + 1), At(ring + 1, i + 1), At(ring + 1, i), At(ring, i));
            }
        }
        Vector3 focus = Turn(new Vector3(0f, 0f, -12f));
        solid.Color = Palette.Signal;
        for (int i = 0; i < around; i += 4)
            solid.Beam(At(2, i + 1), focus, 0.45f);
        solid.Box(focus.X, focus.Y - 1f, focus.Z, 2f, 2f, 2f);
        lit.Color = Color.FromHex(0xFF5A3C);
        lit.Box(focus.X, focus.Y + 1f, focus.Z, 1f, 1f, 1f);

        Vector3 At(int ring, int i)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / around);
            float share = ring / (float)rings;
            return Turn(new Vector3(sin * radius * share, cos * radius * share, deep * (1f - share * share) - deep));
        }

        // The dish leans back, and a little aside.
        static Vector3 Turn(Vector3 at) => Quaternion.Euler(38f, 18f, 0f) * at + Vector3.Up * (axis + 2f);
    }
}
