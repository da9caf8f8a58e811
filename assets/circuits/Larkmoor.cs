using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>
/// A circuit with a long start straight, a climb to a fast ridge, a hairpin at its end, and a return through esses with a second hairpin.
/// </summary>
internal sealed class Larkmoor : ContentPiece
{
    public static readonly CircuitDesign Design = new("Larkmoor")
    {
        Plan =
        [
            Section.Straight(760f) with
            {
                Width = 15f,
            },
            Section.Corner(38f, 108f, climb: 1f, banking: 3f) with
            {
                Width = 14f,
            },
            Section.Straight(150f, climb: 5f),
            Section.Corner(70f, -68f, climb: 3f),
            Section.Straight(80f, climb: 3f),
            Section.Corner(150f, 65f, climb: 4f, banking: 4f),
            Section.Straight(470f, climb: 4f),
            Section.Corner(25f, 155f, banking: 2f) with
            {
                Width = 14f,
            },
            Section.Straight(170f, climb: -6f),
            Section.Corner(66f, -115f, climb: -4f, banking: 3.5f),
            Section.Straight(110f, climb: -5f),
            Section.Corner(240f, 28f, climb: -5f),
            Section.Straight(210f, climb: -3f),
            Section.Corner(46f, 87f, climb: -1f),
            Section.Straight(50f),
            Section.Corner(50f, -70f),
            Section.Straight(45f),
            Section.Corner(55f, 78f, climb: 1f),
            Section.Straight(200f, climb: 2f),
            Section.Corner(70f, 72f, climb: 3f, banking: 3.5f),
            Section.Straight(210f, climb: 6f),
            Section.Corner(30f, -148f, climb: 1f, banking: 3f) with
            {
                Width = 14f,
            },
            Section.Straight(190f, climb: -7f),
            Section.Corner(95f, 112f, climb: -3f, banking: 4.5f),
            Section.Straight(130f, climb: 1f),
            Section.Corner(58f, 56f),
            Section.Straight(40f) with
            {
                Width = 15f,
            },
        ],
        View = (360f, -150f, 70f, 760f),
        Free = (0, 18),
        Decor = new()
        {
            Pits = (-190f, 250f),
            Stands =
            [
                new(-95f, -1, 70f, 12),
                new(-15f, -1, 70f, 12),
                new(65f, -1, 70f, 12),
                new(478f, -1, 40f, 9),
                new(1270f, -1, 60f, 10, HasRoof: false),
                new(2420f, -1, 50f, 9),
                new(3080f, 1, 60f, 10),
                new(3560f, -1, 55f, 9, HasRoof: false),
            ],
            Bridges = [1060f, 2830f],
            Landmarks =
            [
                new(LandmarkKind.Viaduct, 100f, 560f, 0f),
                new(LandmarkKind.Turbine, 1250f, 0f, 160f),
                new(LandmarkKind.Turbine, 1400f, 0f, 190f),
                new(LandmarkKind.Turbine, 1550f, 0f, 170f),
                new(LandmarkKind.Church, 2900f, 0f, -90f),
            ],
            Sights = [LandmarkKind.Windmill, LandmarkKind.Farm, LandmarkKind.Church],
            Balloons = 3,
        },
    };

    public override void Build(ContentOutput content) => Design.Build(content);
}
