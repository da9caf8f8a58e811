using Zorvik.Assets.Circuits;
using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>A circuit over black lava at dusk, with sharp corners between rock walls and snow above them.</summary>
internal sealed class Skarfjall : ContentPiece
{
    public static readonly CircuitDesign Design = new("Skarfjall")
    {
        Arrival = DownloadableDataDownloadType.Normal,
        Plan =
        [
            Section.Straight(922f, climb: 3f) with
            {
                Width = 15f,
            },
            Section.Corner(34f, -71f),
            Section.Straight(124f, climb: 5f),
            Section.Corner(60f, 57f, banking: 4f),
            Section.Straight(150f, climb: 7f),
            Section.Corner(45f, -55f),
            Section.Straight(161f, climb: 9f),
            Section.Corner(80f, -53f, banking: 4f),
            Section.Straight(155f, climb: 7f),
            Section.Corner(26f, -98f),
            Section.Straight(133f, climb: 2f),
            Section.Corner(24f, 84f),
            Section.Straight(144f, climb: 3f),
            Section.Corner(50f, 77f),
            Section.Straight(119f, climb: 4f),
            Section.Corner(110f, -58f, banking: 4f),
            Section.Straight(139f, climb: -4f),
            Section.Corner(34f, -95f),
            Section.Straight(144f, climb: -6f),
            Section.Corner(30f, 70f),
            Section.Straight(145f, climb: -5f),
            Section.Corner(60f, -78f, banking: 4f),
            Section.Straight(171f, climb: -7f),
            Section.Corner(36f, -78f),
            Section.Straight(185f, climb: -2f),
            Section.Corner(44f, 56f),
            Section.Straight(136f, climb: -4f),
            Section.Corner(50f, 68f),
            Section.Straight(160f, climb: -5f),
            Section.Corner(26f, 67f),
            Section.Straight(114f, climb: -2f),
            Section.Corner(80f, -81f, banking: 4f),
            Section.Straight(104f, climb: -3f),
            Section.Corner(40f, -90f),
            Section.Straight(217f, climb: -2f),
            Section.Corner(60f, 46f, banking: 4f),
            Section.Straight(140f),
            Section.Corner(80f, -76f, banking: 4f),
            Section.Straight(219f),
            Section.Corner(50f, -52f),
        ],
        View = (-330f, 190f, 130f, 300f),
        Free = (0, 34),
        Decor = new()
        {
            Pits = (-190f, 250f),
            Stands =
            [
                new(-95f, -1, 70f, 12),
                new(-15f, -1, 70f, 12),
                new(65f, -1, 70f, 12),
                new(1576f, 1, 50f, 9),
                new(1744f, -1, 50f, 9, HasRoof: false),
                new(2381f, 1, 50f, 9),
                new(3622f, -1, 50f, 9, HasRoof: false),
            ],
            Gallery = (3, 5),
            Bridges = [2880f, 4130f],
            Landmarks =
            [
                new(LandmarkKind.Waterfall, 200f, 620f, 40f),
                new(LandmarkKind.Lighthouse, 690f, 0f, 60f),
                new(LandmarkKind.Church, 1250f, 0f, 60f),
                new(LandmarkKind.Church, 3900f, 0f, -65f),
            ],
            Sights = [LandmarkKind.Farm, LandmarkKind.Church, LandmarkKind.Turbine],
            Villages = [new(1250f, 1, 90f, 60f, 9), new(3900f, -1, 100f, 60f, 9)],
        },
        Landscape = new()
        {
            Paint = Color.FromHex(0xE8503A),
            Kerbs = Color.FromHex(0x2E5FA8),
            Flowers = [Color.FromHex(0xA763C4), Color.FromHex(0xD77BC0), Color.FromHex(0xF6F1E7)],
            Undergrowth = [Plant.Flowers, Plant.Reeds, Plant.Flowers, Plant.Shrub, Plant.Boulder],
            Soil = Color.FromHex(0x7C8478),
            Grass = Color.FromHex(0x84BC58),
            Leaf = Color.FromHex(0x4E9556),
            Rock = Color.FromHex(0x737E92),
            Verge = Color.FromHex(0x8CC858),
            VergeStripes = Color.FromHex(0x6EB04A),
            Gravel = Color.FromHex(0x8B929E),
            Beach = Color.FromHex(0x8E979C),
            Hills = 150f,
            Mountains = 560f,
            SnowLine = 240f,
            Lakes = [new(520f, -1, 55f, 190f), new(700f, -1, 90f, 150f)],
            Shallows = Color.FromHex(0x6FE0D6),
            Depths = Color.FromHex(0x1E86B4),
            Trees = 1500,
            WoodPlants = [Plant.Fir, Plant.Fir, Plant.Birch, Plant.Fir],
            WoodCover = 0.45f,
            Plants = [Plant.Fir, Plant.Birch, Plant.Birch, Plant.Boulder, Plant.Fir, Plant.Crag, Plant.Bush],
            Walls = [Palette.Paper, Palette.Signal, Color.FromHex(0x3F7FA8)],
            Roofs = [Color.FromHex(0x3A3D45), Palette.Signal],
            SunHeight = 19f,
            SunAzimuth = 250f,
            Sun = new(1f, 0.72f, 0.44f),
            SunStrength = 2.2f,
            LightFromAbove = Color.FromHex(0x848FCA),
            Zenith = Color.FromHex(0x3556AC),
            Horizon = Color.FromHex(0xFFC09A),
        },
    };

    public override void Build(ContentOutput content) => Design.Build(content);
}
