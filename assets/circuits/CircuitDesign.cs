using Zorvik.Assets.Circuits;

namespace Zorvik.Assets;

/// <summary>All that makes a circuit: its corners, what stands along it, and the country around it.</summary>
internal sealed record CircuitDesign(string Name)
{
    /// <summary>The first section is the straight with the pits.</summary>
    public required Section[] Plan { get; init; }

    /// <summary>The two straights that close the lap, by number.</summary>
    public required (int First, int Second) Free { get; init; }

    /// <summary>Metres from the beginning of the first section.</summary>
    public float StartLine { get; init; } = 210f;
    public required Decor Decor { get; init; }
    public Landscape Landscape { get; init; } = new();

    /// <summary>The scene that holds it.</summary>
    public string LevelName => Name.Replace(" ", "");

    public Road LayRoad() => CircuitLayout.Lay(Plan, StartLine, Free);
    public SceneObject Build(Road road) => new Scenery(this, road).Build();
    public void Build(ContentOutput content) => content.Scene($"Circuits/{LevelName}", Build(LayRoad()));
}
