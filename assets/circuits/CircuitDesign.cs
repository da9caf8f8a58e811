using Zorvik.Assets.Circuits;
using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>The design of a circuit: its corners, the objects along the road, and the landscape.</summary>
internal sealed record CircuitDesign(string Name)
{
    /// <summary>The sections of the lap. The first one is the straight with the pits.</summary>
    public required Section[] Plan { get; init; }

    /// <summary>Width of the road in all sections, in metres. Null if each section has its own width.</summary>
    public float? Width { get; init; }

    /// <summary>Indices of the two straights whose lengths are adjusted to close the lap.</summary>
    public required (int First, int Second) Free { get; init; }

    /// <summary>In metres from the start of the first section.</summary>
    public float StartLine { get; init; } = 210f;
    public required Decor Decor { get; init; }
    public Landscape Landscape { get; init; } = new();

    /// <summary>
    /// Camera for the circuit's image, in metres: distance along the lap, offset to the right, and height. The camera looks at the road at the
    /// distance `Towards`.
    /// </summary>
    public (float Distance, float Aside, float High, float Towards) View { get; init; } = (-330f, -190f, 130f, 300f);

    /// <summary>How players receive the circuit. Its image and information for menus are always part of the game.</summary>
    public DownloadableDataDownloadType Arrival { get; init; } = DownloadableDataDownloadType.PreInstalled;

    /// <summary>Path of the scene, and of the bundle if it is downloaded.</summary>
    public string LevelPath => $"Circuits/{LevelName}";

    /// <summary>The name that identifies the download.</summary>
    public string TagName => LevelPath.ToLowerInvariant().Replace('/', '#');

    /// <summary>The scene that contains the circuit.</summary>
    public string LevelName
    {
        get => field ?? Name.Replace(" ", "");
        private init;
    }

    public string PicturePath => $"Kivo/Sprites/Tracks/{LevelName}";

    public Road BuildRoad() =>
        CircuitLayout.LayOut([.. Plan.Select(section => section with { Width = Width ?? section.Width })], StartLine, Free);

    public Roadside BuildRoadside(Road road) => new(road, Decor.Pits.From, Decor.Pits.To, Decor.Verge, Decor.RunOff);

    public SceneObject Build(Road road) => new Scenery(this, road).Build();

    /// <summary>
    /// Returns the circuit in the opposite direction. The pits change sides, so that they are on the right again. Circuits with water or houses can't
    /// be reversed.
    /// </summary>
    public CircuitDesign Reversed()
    {
        float length = BuildRoad().Length;
        return this with
        {
            LevelName = $"{LevelName}Reverse",
            Plan = [Plan[0].Reversed(), .. Plan.Skip(1).Reverse().Select(static section => section.Reversed())],
            Free = (Turn(Free.First), Turn(Free.Second)),
            View = (At(View.Distance), -View.Aside, View.High, At(View.Towards)),
            Decor = Decor with
            {
                Stands =
                [
                    .. Decor.Stands.Where(IsByPits),
                    .. Decor
                        .Stands.Where(stand => !IsByPits(stand))
                        .Select(stand => stand with { Distance = At(stand.Distance), Side = -stand.Side })
                        .Where(stand => !IsByPits(stand)),
                ],
                Bridges = [.. Decor.Bridges.Select(At)],
                Arches = [.. Decor.Arches.Select(At)],
                Landmarks = Decor
                    .Landmarks.Select(landmark =>
                        landmark with
                        {
                            Distance = At(landmark.Distance),
                            Ahead = -landmark.Ahead,
                            Aside = -landmark.Aside,
                        }
                    )
                    .ToArray(),
            },
        };

        int Turn(int section) => (Plan.Length - section) % Plan.Length;
        float At(float distance) => Maths.Repeat(Plan[0].Length - 2f * StartLine - distance, length);
        bool IsByPits(StandPlan stand)
        {
            float fromLine = Maths.Repeat(stand.Distance + length * 0.5f, length) - length * 0.5f;
            return fromLine + stand.Length > Decor.Pits.From && fromLine - stand.Length < Decor.Pits.To;
        }
    }

    /// <summary>Builds the circuit's scene, lighting and image.</summary>
    public void Build(ContentOutput content)
    {
        Road road = BuildRoad();
        var scenery = new Scenery(this, road);
        SceneObject circuit = scenery.Build();
        Texture view = CircuitPhotograph.Take(this, road, circuit);
        Scenery.RemovePlants(circuit);
        if (Arrival == DownloadableDataDownloadType.PreInstalled)
            content.Scene(LevelPath, circuit);
        else
            content.Bundle(LevelPath, Arrival).AddScene(LevelPath, circuit);
        new CircuitClimates(this).Build(content, scenery.AddLamps);
        var all = new Rect(0f, 0f, view.Width, view.Height);
        content.Bundle(PicturePath, view, new Sprite(view, all, new Vector2(0.5f, 0.5f)) { Name = Name });
    }
}
