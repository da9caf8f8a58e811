namespace Zorvik.Assets.Circuits;

/// <summary>A wind turbine.</summary>
internal static class Turbine
{
    public const float Hub = 54f;
    public const float Seconds = 7f;

    /// <summary>Adds the mast, and the blades around the hub.</summary>
    public static void Add(Model mast, Model blades)
    {
        const float blade = 26f;
        const float front = -2.4f;
        mast.Color = Palette.Paper;
        mast.Column(0f, -4f, 0f, 1.7f, Hub + 4f, 0.9f, sides: 10);
        mast.Box(0f, Hub - 1.1f, 1.2f, 2f, 2.2f, 6f);
        for (int i = 0; i < 3; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / 3f);
            Vector3 root = new(0f, 0f, front);
            Vector3 tip = new(sin * blade, cos * blade, front);
            Vector3 aside = new Vector3(cos, -sin, 0f) * 1.9f;
            blades.Color = Palette.Paper;
            blades.Quad(root, tip, tip + aside * 0.25f, Vector3.Lerp(root, tip, 0.2f) + aside, isTwoSided: true);
            blades.Color = Palette.Signal;
            blades.Quad(
                Vector3.Lerp(root, tip, 0.86f),
                tip,
                tip + aside * 0.25f,
                Vector3.Lerp(root, tip, 0.86f) + aside * 0.38f,
                isTwoSided: true
            );
        }
        blades.Box(0f, -1f, front, 2f, 2f, 1.6f);
    }
}
