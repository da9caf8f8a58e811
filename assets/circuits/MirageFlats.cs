using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>A fast circuit in the savanna, with long straights and wide corners.</summary>
internal sealed class MirageFlats : ContentPiece
{
    public static readonly CircuitDesign Design = new("Mirage Flats")
    {
        Plan =
        [
            Section.Straight(1253f) with
            {
                Width = 15f,
            },
            Section.Corner(60f, -68f, banking: 4f),
            Section.Straight(259f, climb: 2f),
            Section.Corner(200f, -31f),
            Section.Straight(345f, climb: 2f),
            Section.Corner(34f, -93f),
            Section.Straight(225f, climb: 1f),
            Section.Corner(60f, 75f, banking: 4f),
            Section.Straight(57f, climb: 1f),
            Section.Corner(220f, 66f),
            Section.Straight(107f),
            Section.Corner(60f, -77f, banking: 4f),
            Section.Straight(182f, climb: -1f),
            Section.Corner(180f, -64f, banking: 4f),
            Section.Straight(283f, climb: -2f),
            Section.Corner(45f, -89f),
            Section.Straight(206f, climb: -1f),
            Section.Corner(130f, 61f, banking: 4f),
            Section.Straight(213f, climb: -1f),
            Section.Corner(55f, 69f),
            Section.Straight(231f, climb: -1f),
            Section.Corner(60f, -92f, banking: 4f),
            Section.Straight(233f),
            Section.Corner(400f, -18f),
            Section.Straight(279f),
            Section.Corner(130f, -37f, banking: 4f),
            Section.Straight(186f),
            Section.Corner(110f, -62f, banking: 4f),
        ],
        View = (-330f, 190f, 130f, 300f),
        Free = (0, 4),
        Decor = new()
        {
            Pits = (-190f, 250f),
            Stands =
            [
                new(-95f, -1, 70f, 12),
                new(-15f, -1, 70f, 12),
                new(65f, -1, 70f, 12),
                new(1892f, 1, 50f, 9),
                new(2694f, 1, 50f, 9, HasRoof: false),
                new(3429f, 1, 50f, 9),
                new(4380f, 1, 50f, 9, HasRoof: false),
            ],
            Bridges = [1420f, 3120f],
            Arches = [2330f, 4750f],
            Sights = [LandmarkKind.RadioDish, LandmarkKind.RockNeedle, LandmarkKind.Turbine, LandmarkKind.RockNeedle],
            Balloons = 5,
        },
        Landscape = new()
        {
            Paint = Color.FromHex(0xE8A02C),
            Kerbs = Color.FromHex(0x1C9C9C),
            Undergrowth = [Plant.Agave, Plant.Reeds, Plant.Shrub, Plant.Agave, Plant.Boulder],
            WoodPlants = [Plant.Acacia],
            Crowns = [Color.FromHex(0x7E9A38), Color.FromHex(0x95A83E), Color.FromHex(0x6C8C3A)],
            Grass = Color.FromHex(0xE0A552),
            Leaf = Color.FromHex(0x8FA03C),
            Rock = Color.FromHex(0xC2492A),
            Verge = Color.FromHex(0xD08848),
            VergeStripes = Color.FromHex(0xC67A3C),
            Soil = Color.FromHex(0x9A5A36),
            Gravel = Color.FromHex(0xA4683F),
            Hills = 42f,
            Mountains = 170f,
            Summit = new(0f, 2150f, 60f, 780f, 1080f),
            SnowLine = 330f,
            HasTables = true,
            Trees = 800,
            WoodCover = 0.3f,
            Plants = [Plant.Acacia, Plant.Cactus, Plant.Bush, Plant.Acacia, Plant.Boulder, Plant.Crag, Plant.Cactus],
            SunHeight = 58f,
            SunAzimuth = 200f,
            Sun = new(1f, 0.93f, 0.78f),
            SunStrength = 1.15f,
            Zenith = Color.FromHex(0x155AB4),
            Horizon = Color.FromHex(0xCFE2EE),
            FogEnd = 3800f,
        },
    };

    public override void Build(ContentOutput content) => Design.Build(content);
}
