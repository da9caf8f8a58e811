namespace Zorvik.Assets.Circuits;

/// <summary>A lighthouse with red and white rings.</summary>
internal static class Lighthouse
{
    public static void Add(Model solid, Model lit)
    {
        for (int i = 0; i < 6; i++)
        {
            solid.Color = i % 2 == 0 ? Palette.Paper : Palette.Signal;
            solid.Column(0f, i * 4.6f - 1.3f, 0f, 3.6f - i * 0.3f, 4.6f, 3.3f - i * 0.3f);
        }
        solid.Color = Palette.Night;
        solid.Column(0f, 26.1f, 0f, 2.9f, 0.5f);
        solid.Column(0f, 29.3f, 0f, 2.2f, 1.8f, 0.1f);
        solid.Box(0f, -1f, -3.4f, 1.6f, 3.6f, 0.8f);
        solid.Color = Palette.Sun;
        solid.Column(0f, 26.6f, 0f, 1.5f, 2.8f, sides: 10);
        lit.Color = Color.FromHex(0xFFE9B0);
        lit.Column(0f, 26.7f, 0f, 1.6f, 2.6f, sides: 10);
    }
}
