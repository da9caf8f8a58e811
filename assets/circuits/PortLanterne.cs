using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>
/// A street circuit in a harbour town: along the quay, up through the old streets to the cape, and down again through tight corners.
/// </summary>
internal sealed class PortLanterne : ContentPiece
{
    public static readonly CircuitDesign Design = new("Port Lanterne")
    {
        Plan =
        [
            Section.Straight(701f), Section.Corner(24f, 82f),
            Section.Straight(66f), Section.Corner(30f, -77f),
            Section.Straight(72f, climb: 2f), Section.Corner(60f, -36f),
            Section.Straight(132f, climb: 5f), Section.Corner(30f, 76f),
            Section.Straight(122f, climb: 7f), Section.Corner(48f, 54f),
            Section.Straight(130f, climb: 6f), Section.Corner(26f, 94f),
            Section.Straight(136f, climb: 3f), Section.Corner(24f, 49f),
            Section.Straight(43f, climb: 1f), Section.Corner(20f, -114f),
            Section.Straight(92f, climb: 2f), Section.Corner(32f, -72f),
            Section.Straight(193f, climb: 4f), Section.Corner(24f, 61f),
            Section.Straight(96f, climb: 1f), Section.Corner(30f, 77f),
            Section.Straight(127f, climb: -6f), Section.Corner(90f, -29f),
            Section.Straight(85f, climb: -7f), Section.Corner(22f, 118f),
            Section.Straight(162f, climb: -5f), Section.Corner(28f, -60f),
            Section.Straight(169f, climb: -5f), Section.Corner(34f, -60f),
            Section.Straight(117f, climb: -3f), Section.Corner(60f, -54f),
            Section.Straight(135f, climb: -2f), Section.Corner(24f, 89f),
            Section.Straight(109f, climb: -2f), Section.Corner(60f, 60f),
            Section.Straight(111f, climb: -1f), Section.Corner(150f, -29f),
            Section.Straight(139f), Section.Corner(45f, 76f),
            Section.Straight(105f), Section.Corner(34f, 55f),
        ],
        Width = 11.5f,
        Free = (0, 26),
        Decor = new()
        {
            Pits = (-190f, 190f),
            Verge = 3f,
            RunOff = 0.45f,
            IsStreet = true,
            Stands = [new(-120f, -1, 60f, 8), new(-50f, -1, 60f, 8), new(20f, -1, 60f, 8)],
            Landmarks =
            [
                new(LandmarkKind.Harbour, 150f, 330f, -190f), new(LandmarkKind.BigWheel, 150f, 410f, 0f), new(LandmarkKind.Lighthouse, 870f, 0f, -40f),
                new(LandmarkKind.Church, 1010f, 0f, 60f), new(LandmarkKind.Church, 2800f, 0f, 75f),
            ],
            Sights = [LandmarkKind.Church, LandmarkKind.Windmill, LandmarkKind.Watchtower],
            Villages =
            [
                new(150f, 1, 110f, 90f, 34), new(560f, 1, 90f, 80f, 34), new(1000f, 1, 70f, 70f, 26), new(1500f, -1, 80f, 90f, 26),
                new(1900f, 1, 90f, 80f, 26), new(2400f, -1, 80f, 80f, 24), new(2800f, 1, 90f, 90f, 30), new(3300f, -1, 80f, 90f, 26),
            ],
            HouseRows =
            [
                new(539f, 577f, 1), new(539f, 577f, -1), new(646f, 690f, 1), new(646f, 690f, -1),
                new(755f, 859f, 1), new(927f, 1021f, 1), new(927f, 1021f, -1), new(1094f, 1196f, -1),
                new(1267f, 1375f, 1), new(1506f, 1570f, 1), new(1639f, 1804f, 1), new(1639f, 1804f, -1),
                new(1857f, 1925f, 1), new(1857f, 1925f, -1), new(1993f, 2092f, -1), new(2166f, 2223f, 1),
                new(2166f, 2223f, -1), new(2296f, 2430f, 1), new(2296f, 2430f, -1), new(2488f, 2629f, 1),
                new(2488f, 2629f, -1), new(2692f, 2781f, 1), new(2866f, 2973f, 1), new(2866f, 2973f, -1),
                new(3038f, 3119f, -1), new(3210f, 3293f, -1),
            ],
            Avenues = [new(130f, 460f, -1, Plant.Palm), new(2630f, 2760f, 1, Plant.Cypress, 9f)],
        },
        Landscape = new()
        {
            Paint = Color.FromHex(0xFFB81F),
            Kerbs = Color.FromHex(0x1E78C8),
            Flowers = [Color.FromHex(0x8C63C8), Color.FromHex(0xE2508C), Color.FromHex(0x8C63C8)],
            Undergrowth = [Plant.Flowers, Plant.Agave, Plant.Shrub, Plant.Flowers, Plant.Reeds],
            Grass = Color.FromHex(0xA9BE5C),
            Leaf = Color.FromHex(0x5F9A44),
            Rock = Color.FromHex(0xD8BE93),
            Verge = Color.FromHex(0xCBC3B2),
            VergeStripes = Color.FromHex(0xBFB6A3),
            Soil = Color.FromHex(0x9C968A),
            Hills = 150f,
            Lakes = [new(100f, -1, 17f, 3000f)],
            Boats = 26,
            Trees = 800,
            Plants = [Plant.Cypress, Plant.Pine, Plant.Cypress, Plant.Bush, Plant.Leafy, Plant.Palm, Plant.Pine],
            Walls =
            [
                Palette.Paper, Color.FromHex(0xF4DDA6), Color.FromHex(0xF0B765), Color.FromHex(0xE58E6B), Color.FromHex(0xF2C9B8), Color.FromHex(0xBFDBD8),
                Color.FromHex(0xEFE3CC), Color.FromHex(0xD9705A),
            ],
            SunHeight = 46f,
            SunAzimuth = 12f,
            Zenith = Color.FromHex(0x1768CC),
            Horizon = Color.FromHex(0xC6E4F4),
            Floodlit = new()
            {
                Sun = new Color(0.66f, 0.78f, 1f),
                SunStrength = 0.34f,
                LightFromAbove = Color.FromHex(0x33447C),
                LightFromBelow = Color.FromHex(0x34344C),
                Zenith = Color.FromHex(0x0A1230),
                Horizon = Color.FromHex(0x2A3C70),
                FogStart = 160f,
                FogEnd = 1900f,
                Rain = 1f,
                GlowFrom = 0.88f,
                Clouds = 0.7f,
            },
        },
    };

    public override void Build(ContentOutput content) => Design.Build(content);
}
