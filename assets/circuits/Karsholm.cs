using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>A circuit along a fjord and through the forest above it, with fast corners and a hairpin at the far end.</summary>
internal sealed class Karsholm : ContentPiece
{
    public static readonly CircuitDesign Design = new("Karsholm")
    {
        Plan =
        [
            Section.Straight(894f) with
            {
                Width = 15f,
            },
            Section.Corner(52f, 47f),
            Section.Straight(121f, climb: 2f),
            Section.Corner(70f, -50f, banking: 4f),
            Section.Straight(114f, climb: 4f),
            Section.Corner(38f, 82f),
            Section.Straight(128f, climb: 6f),
            Section.Corner(150f, 39f, banking: 4f),
            Section.Straight(134f, climb: 5f),
            Section.Corner(60f, 51f, banking: 4f),
            Section.Straight(132f, climb: 4f),
            Section.Corner(46f, 87f),
            Section.Straight(157f, climb: -3f),
            Section.Corner(24f, -117f),
            Section.Straight(158f, climb: -4f),
            Section.Corner(34f, -72f),
            Section.Straight(165f, climb: 1f),
            Section.Corner(85f, 68f, banking: 4f),
            Section.Straight(140f, climb: -3f),
            Section.Corner(60f, 62f, banking: 4f),
            Section.Straight(157f, climb: -5f),
            Section.Corner(120f, -27f, banking: 4f),
            Section.Straight(136f, climb: -3f),
            Section.Corner(40f, 86f),
            Section.Straight(161f, climb: -1f),
            Section.Corner(55f, 54f),
            Section.Straight(139f),
            Section.Corner(40f, -77f),
            Section.Straight(117f, climb: -2f),
            Section.Corner(60f, -63f, banking: 4f),
            Section.Straight(172f, climb: -1f),
            Section.Corner(48f, 72f),
            Section.Straight(110f),
            Section.Corner(90f, 56f, banking: 4f),
            Section.Straight(112f),
            Section.Corner(55f, 62f),
        ],
        View = (-300f, 140f, 70f, 500f),
        Free = (0, 24),
        Decor = new()
        {
            Pits = (-190f, 250f),
            Stands =
            [
                new(-95f, -1, 70f, 12),
                new(-15f, -1, 70f, 12),
                new(65f, -1, 70f, 12),
                new(1087f, -1, 50f, 9),
                new(1912f, 1, 50f, 9, HasRoof: false),
                new(2113f, 1, 50f, 9),
                new(2993f, -1, 50f, 9, HasRoof: false),
            ],
            Bridges = [1580f, 3080f],
            Landmarks =
            [
                new(LandmarkKind.SkiJump, 200f, 560f, -20f),
                new(LandmarkKind.Church, 830f, 0f, -60f),
                new(LandmarkKind.Church, 2900f, 0f, 75f),
                new(LandmarkKind.Turbine, 2400f, 0f, -190f),
                new(LandmarkKind.Turbine, 2550f, 0f, -170f),
            ],
            Sights = [LandmarkKind.Farm, LandmarkKind.Windmill, LandmarkKind.Church],
            Villages = [new(820f, -1, 80f, 70f, 14), new(2900f, 1, 110f, 90f, 16), new(4000f, 1, 90f, 70f, 12)],
        },
        Landscape = new()
        {
            Paint = Color.FromHex(0x2F62B0),
            Flowers = [Color.FromHex(0xF6F1E7), Color.FromHex(0xD8483A)],
            Undergrowth = [Plant.Fern, Plant.Fern, Plant.Shrub, Plant.Flowers, Plant.Boulder],
            Grass = Color.FromHex(0x78B450),
            Leaf = Color.FromHex(0x3F8A4C),
            Rock = Color.FromHex(0x8A9199),
            Verge = Color.FromHex(0x82C052),
            VergeStripes = Color.FromHex(0x62A844),
            Beach = Color.FromHex(0xA9ABA6),
            Hills = 120f,
            Mountains = 480f,
            SnowLine = 230f,
            Lakes = [new(300f, -1, 48f, 620f)],
            Shallows = Color.FromHex(0x52BDB8),
            Depths = Color.FromHex(0x1A5F8C),
            Boats = 12,
            Trees = 2400,
            WoodCover = 0.65f,
            Plants = [Plant.Fir, Plant.Fir, Plant.Fir, Plant.Birch, Plant.Fir, Plant.Leafy, Plant.Birch, Plant.Bush, Plant.Boulder],
            Walls = [Color.FromHex(0xA93A2E), Color.FromHex(0xA93A2E), Palette.Paper, Color.FromHex(0xD9A441)],
            Roofs = [Color.FromHex(0x3E434C)],
            SunHeight = 27f,
            SunAzimuth = 160f,
            Sun = new(1f, 0.94f, 0.84f),
            Zenith = Color.FromHex(0x1F62BC),
            Horizon = Color.FromHex(0xD2E4F0),
        },
    };

    public override void Build(ContentOutput content) => Design.Build(content);
}
