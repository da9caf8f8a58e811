namespace Zorvik.Assets.Circuits;

/// <summary>A windmill with a gallery around its tower.</summary>
internal static class Windmill
{
    public const float Hub = 21f;
    public const float Seconds = 16f;

    /// <summary>Adds the tower, and the sails around their hub.</summary>
    public static void Add(Model tower, Model sails, Model lit, Landscape landscape)
    {
        const float sail = 15f;
        const float front = -5.4f;
        Color roof = landscape.Roofs is [var first, ..] ? first : Palette.Clay;
        Color wood = Color.FromHex(0x7A5238);
        tower.Color = Color.Lerp(landscape.Walls[0], Palette.Paper, 0.6f);
        tower.Column(0f, -5f, 0f, 5.8f, 24f, 3.7f, sides: 8);
        tower.Color = roof;
        tower.Column(0f, 19f, 0f, 4.4f, 5.5f, 0.9f, sides: 8);
        tower.Color = wood;
        tower.Column(0f, 7f, 0f, 7.4f, 0.4f, sides: 8);
        tower.Column(0f, 7.4f, 0f, 5.6f, 0.9f, sides: 8);
        tower.Beam(new(0f, Hub, 0f), new(0f, Hub, front), 0.8f);
        tower.Box(0f, -1f, -5f, 2f, 4f, 1.6f);
        tower.Color = Color.FromHex(0x3F5A78);
        lit.Color = Color.FromHex(0xFFC46B);
        foreach (float y in new[] { 10f, 14.5f })
        {
            tower.Box(0f, y, 0f, 1.3f, 1.9f, 9.8f - y * 0.08f);
            lit.Box(0f, y, 0f, 1.2f, 1.8f, 10f - y * 0.08f);
        }
        for (int i = 0; i < 4; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * (i + 0.3f) / 4f);
            Vector3 hub = new(0f, 0f, front);
            Vector3 tip = new(sin * sail, cos * sail, front);
            Vector3 aside = new Vector3(cos, -sin, 0f) * 2.7f;
            sails.Color = wood;
            sails.Beam(hub, tip, 0.4f);
            sails.Color = Palette.Paper;
            sails.Quad(Vector3.Lerp(hub, tip, 0.2f), tip, tip + aside, Vector3.Lerp(hub, tip, 0.2f) + aside, isTwoSided: true);
            sails.Color = Palette.Signal;
            sails.Quad(
                Vector3.Lerp(hub, tip, 0.88f),
                tip,
                tip + aside,
                Vector3.Lerp(hub, tip, 0.88f) + aside + Vector3.Back * 0.1f,
                isTwoSided: true
            );
        }
    }
}
