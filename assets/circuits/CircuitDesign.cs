using Zorvik.Assets.Circuits;
using Zorvik.DownloadableData;

namespace Zorvik.Assets;

/// <summary>All that makes a circuit: its corners, what stands along it, and the country around it.</summary>
internal sealed record CircuitDesign(string Name)
{
    /// <summary>The first section is the straight with the pits.</summary>
    public required Section[] Plan { get; init; }

    /// <summary>Width of the whole road, in metres; without it each section has its own.</summary>
    public float? Width { get; init; }

    /// <summary>The two straights that close the lap, by number.</summary>
    public required (int First, int Second) Free { get; init; }

    /// <summary>Metres from the beginning of the first section.</summary>
    public float StartLine { get; init; } = 210f;
    public required Decor Decor { get; init; }
    public Landscape Landscape { get; init; } = new();

    /// <summary>The circuit's picture is taken from a place along the lap, so far to the right and up, and shows another place.</summary>
    public (float Distance, float Aside, float High, float Towards) View { get; init; } = (-330f, -190f, 130f, 300f);

    /// <summary>How players get it. Its picture and all that races say of it ship in any case.</summary>
    public DownloadableDataDownloadType Arrival { get; init; } = DownloadableDataDownloadType.PreInstalled;

    /// <summary>Path of the scene, and of the bundle in which it comes later.</summary>
    public string LevelPath => $"Circuits/{LevelName}";

    /// <summary>Name by which the game knows the download.</summary>
    public string TagName => LevelPath.ToLowerInvariant().Replace('/', '#');

    /// <summary>The scene that holds it.</summary>
    public string LevelName { get => field ?? Name.Replace(" ", ""); private init; }

    public string PicturePath => $"Kivo/Sprites/Tracks/{LevelName}";

    public Road LayRoad() => CircuitLayout.Lay(
        [.. Plan.Select(section => section with { Width = Width ?? section.Width })], StartLine, Free);

    public Roadside LaySides(Road road) => new(road, Decor.Pits.From, Decor.Pits.To, Decor.Verge, Decor.RunOff);

    public SceneObject Build(Road road) => new Scenery(this, road).Build();

    /// <summary>
    /// The same circuit the other way round, for one without water and houses. Pits lie on the right again: what stood there is gone, and the
    /// stands by the pits change the side of the road with them.
    /// </summary>
    public CircuitDesign Reversed()
    {
        float length = LayRoad().Length;
        return this with
        {
            LevelName = $"{LevelName}Reverse",
            Plan = [Plan[0].Reversed(), .. Plan.Skip(1).Reverse().Select(static section => section.Reversed())],
            Free = (Turn(Free.First), Turn(Free.Second)),
            View = (At(View.Distance), -View.Aside, View.High, At(View.Towards)),
            Decor = Decor with
            {
                Stands = [.. Decor.Stands.Where(IsByPits), .. Decor.Stands.Where(stand => !IsByPits(stand))
                    .Select(stand => stand with { Distance = At(stand.Distance), Side = -stand.Side }).Where(stand => !IsByPits(stand))],
                Bridges = [.. Decor.Bridges.Select(At)],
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

    /// <summary>Makes the circuit's scene and its picture.</summary>
    public void Build(ContentOutput content)
    {
        Road road = LayRoad();
        SceneObject circuit = Build(road);
        Texture view = CircuitPhotograph.Take(this, road, circuit);
        Scenery.RemovePlants(circuit);
        if (Arrival == DownloadableDataDownloadType.PreInstalled) content.Scene(LevelPath, circuit);
        else content.Bundle(LevelPath, Arrival).AddScene(LevelPath, circuit);
        new CircuitClimates(this).Build(content);
        var all = new Rect(0f, 0f, view.Width, view.Height);
        content.Bundle(PicturePath, view, new Sprite(view, all, new Vector2(0.5f, 0.5f)) { Name = Name });
    }
}
