using Zorvik.Assets.Circuits;
using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>A circuit around a bay between green hills.</summary>
internal sealed class HollowSound : ContentPiece
{
    public static readonly CircuitDesign Design = new("Hollow Sound")
    {
        Arrival = DownloadableDataDownloadType.Prefetch,
        Plan =
        [
            Section.Straight(861f, climb: 2f) with
            {
                Width = 15f,
            },
            Section.Corner(75f, -33f, banking: 4f),
            Section.Straight(179f, climb: 6f),
            Section.Corner(48f, 75f),
            Section.Straight(195f, climb: 7f),
            Section.Corner(60f, 64f, banking: 4f),
            Section.Straight(154f, climb: 5f),
            Section.Corner(140f, -45f, banking: 4f),
            Section.Straight(127f, climb: 4f),
            Section.Corner(32f, 65f),
            Section.Straight(181f, climb: -2f),
            Section.Corner(28f, 73f),
            Section.Straight(114f, climb: -6f),
            Section.Corner(80f, -69f, banking: 4f),
            Section.Straight(130f, climb: -4f),
            Section.Corner(60f, -61f, banking: 4f),
            Section.Straight(142f, climb: 1f),
            Section.Corner(36f, 92f),
            Section.Straight(159f, climb: -3f),
            Section.Corner(110f, 46f, banking: 4f),
            Section.Straight(180f, climb: -3f),
            Section.Corner(50f, -43f),
            Section.Straight(189f, climb: -2f),
            Section.Corner(60f, 56f, banking: 4f),
            Section.Straight(193f, climb: -2f),
            Section.Corner(80f, 59f, banking: 4f),
            Section.Straight(145f, climb: -1f),
            Section.Corner(150f, -57f, banking: 4f),
            Section.Straight(121f, climb: -1f),
            Section.Corner(34f, 31f),
            Section.Straight(185f, climb: -1f),
            Section.Corner(90f, 44f, banking: 4f),
            Section.Straight(150f),
            Section.Corner(60f, 63f, banking: 4f),
        ],
        View = (2330f, -90f, 60f, 500f),
        Free = (0, 30),
        Decor = new()
        {
            Pits = (-190f, 250f),
            Stands =
            [
                new(-95f, -1, 70f, 12),
                new(-15f, -1, 70f, 12),
                new(65f, -1, 70f, 12),
                new(946f, -1, 50f, 9),
                new(1635f, -1, 50f, 9, HasRoof: false),
                new(1852f, -1, 50f, 9),
                new(2456f, -1, 50f, 9, HasRoof: false),
            ],
            Bridges = [1500f, 3260f],
            Landmarks =
            [
                new(LandmarkKind.CableBridge, 560f, 0f, 0f),
                new(LandmarkKind.Church, 1900f, 0f, -65f),
                new(LandmarkKind.Church, 3300f, 0f, -65f),
            ],
            Sights = [LandmarkKind.Lighthouse, LandmarkKind.Church, LandmarkKind.Windmill, LandmarkKind.Farm, LandmarkKind.Church],
            Villages = [new(1900f, -1, 90f, 70f, 12), new(3300f, -1, 90f, 80f, 14)],
        },
        Landscape = new()
        {
            Paint = Color.FromHex(0x1C9C8C),
            Kerbs = Color.FromHex(0xE8862C),
            Flowers = [Color.FromHex(0xF2743C), Color.FromHex(0xF6F1E7)],
            Undergrowth = [Plant.Fern, Plant.Fern, Plant.Reeds, Plant.Shrub, Plant.Flowers],
            Grass = Color.FromHex(0x62B450),
            Leaf = Color.FromHex(0x2C9054),
            Rock = Color.FromHex(0x76857A),
            Verge = Color.FromHex(0x70C05A),
            VergeStripes = Color.FromHex(0x54A84E),
            Hills = 170f,
            Mountains = 260f,
            Lakes = [new(560f, 1, 90f, 250f), new(2250f, 1, 70f, 190f), new(3250f, 1, 70f, 120f), new(1200f, -1, 70f, 300f)],
            Boats = 14,
            Trees = 2100,
            WoodCover = 0.48f,
            WoodPlants = [Plant.Leafy, Plant.Leafy, Plant.Leafy, Plant.Leafy, Plant.Palm],
            Plants = [Plant.Leafy, Plant.Palm, Plant.Leafy, Plant.Pine, Plant.Bush, Plant.Leafy, Plant.Poplar, Plant.Bush],
            Walls = [Palette.Paper, Color.FromHex(0xBFD3D6), Color.FromHex(0xE7D9B0)],
            Roofs = [Color.FromHex(0x4C6B70), Color.FromHex(0x8C4A3A)],
            SunHeight = 44f,
            SunAzimuth = 300f,
            Zenith = Color.FromHex(0x1C68C2),
            Horizon = Color.FromHex(0xC8E6EE),
        },
    };

    public override void Build(ContentOutput content) => Design.Build(content);
}
