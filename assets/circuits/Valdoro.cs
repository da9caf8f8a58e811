using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>A mountain circuit on an autumn evening: up through hairpins, along a fast ridge, and down again.</summary>
internal sealed class Valdoro : ContentPiece
{
    public static readonly CircuitDesign Design = new("Valdoro")
    {
        Plan =
        [
            Section.Straight(867f, climb: 8f) with
            {
                Width = 15f,
            },
            Section.Corner(46f, 75f),
            Section.Straight(154f, climb: 11f),
            Section.Corner(70f, 69f, banking: 4f),
            Section.Straight(110f, climb: 9f),
            Section.Corner(24f, 61f),
            Section.Straight(151f, climb: 11f),
            Section.Corner(22f, -93f),
            Section.Straight(92f, climb: 11f),
            Section.Corner(60f, -98f, banking: 4f),
            Section.Straight(108f, climb: 9f),
            Section.Corner(90f, -25f, banking: 4f),
            Section.Straight(187f, climb: 8f),
            Section.Corner(60f, 49f, banking: 4f),
            Section.Straight(150f, climb: 8f),
            Section.Corner(26f, 96f),
            Section.Straight(153f, climb: 5f),
            Section.Corner(22f, 74f),
            Section.Straight(162f),
            Section.Corner(30f, -85f),
            Section.Straight(67f, climb: -3f),
            Section.Corner(120f, -80f, banking: 4f),
            Section.Straight(43f, climb: -3f),
            Section.Corner(45f, 102f),
            Section.Straight(114f, climb: -5f),
            Section.Corner(60f, 58f, banking: 4f),
            Section.Straight(184f, climb: -16f),
            Section.Corner(180f, -29f, banking: 4f),
            Section.Straight(142f, climb: -18f),
            Section.Corner(38f, 108f),
            Section.Straight(129f, climb: -9f),
            Section.Corner(26f, -119f),
            Section.Straight(125f, climb: -9f),
            Section.Corner(50f, 76f),
            Section.Straight(143f, climb: -9f),
            Section.Corner(140f, 40f, banking: 4f),
            Section.Straight(161f, climb: -7f),
            Section.Corner(200f, -54f),
            Section.Straight(24f, climb: -1f),
            Section.Corner(60f, 88f, banking: 4f),
            Section.Straight(88f),
            Section.Corner(40f, 47f),
        ],
        View = (3200f, -150f, 90f, 2600f),
        Free = (0, 36),
        Decor = new()
        {
            Pits = (-190f, 250f),
            Stands =
            [
                new(-95f, -1, 70f, 12),
                new(-15f, -1, 70f, 12),
                new(65f, -1, 70f, 12),
                new(1287f, 1, 50f, 9),
                new(2061f, -1, 50f, 9, HasRoof: false),
                new(2242f, -1, 50f, 9),
                new(3652f, 1, 50f, 9, HasRoof: false),
            ],
            Bridges = [1700f, 3090f],
            Landmarks =
            [
                new(LandmarkKind.Castle, 200f, 620f, 40f),
                new(LandmarkKind.Church, 1760f, 0f, 70f),
                new(LandmarkKind.Church, 3360f, 0f, 60f),
            ],
            Sights = [LandmarkKind.Watchtower, LandmarkKind.Church, LandmarkKind.Farm],
            Villages = [new(1750f, 1, 110f, 60f, 10), new(3350f, 1, 100f, 80f, 14)],
        },
        Landscape = new()
        {
            Paint = Color.FromHex(0xF0A62E),
            Kerbs = Color.FromHex(0xD9442C),
            Flowers = [Color.FromHex(0xC24E8E), Color.FromHex(0xF0BE3C)],
            Undergrowth = [Plant.Shrub, Plant.Shrub, Plant.Fern, Plant.Reeds, Plant.Flowers],
            Crowns =
            [
                Color.FromHex(0xE8962E),
                Color.FromHex(0xD9602C),
                Color.FromHex(0xF0BE3C),
                Color.FromHex(0xC9472F),
                Color.FromHex(0xD98A2E),
                Color.FromHex(0x9FAA44),
            ],
            Grass = Color.FromHex(0xA3B24C),
            Leaf = Color.FromHex(0x8E9A40),
            Rock = Color.FromHex(0x858A9E),
            Verge = Color.FromHex(0xA9BD4C),
            VergeStripes = Color.FromHex(0x8FA93F),
            Hills = 170f,
            Mountains = 720f,
            SnowLine = 360f,
            Trees = 1900,
            WoodCover = 0.6f,
            Plants = [Plant.Leafy, Plant.Leafy, Plant.Birch, Plant.Fir, Plant.Leafy, Plant.Poplar, Plant.Fir, Plant.Bush, Plant.Boulder],
            Walls = [Color.FromHex(0xEAD9B8), Color.FromHex(0xD8B48A)],
            SunHeight = 21f,
            SunAzimuth = 20f,
            Sun = new(1f, 0.74f, 0.44f),
            SunStrength = 2.1f,
            Zenith = Color.FromHex(0x2F5AB0),
            Horizon = Color.FromHex(0xFFC79A),
        },
    };

    public override void Build(ContentOutput content) => Design.Build(content);
}
