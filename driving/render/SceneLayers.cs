using System.Runtime.CompilerServices;

namespace Zorvik.Graphics;

/// <summary>The layers that the game adds to the engine's own. Game and content use the same numbers.</summary>
public static class SceneLayers
{
    public const int Water = 4,
        Car = 8,
        IgnoreReflection = 9,
        Lightmap = 10,
        Minimap = 11,
        MulProjector = 12,
        // Objects from which the showroom's camera keeps its distance.
        Clearance = 13,
        OnlyReflection = 14,
        Skybox = 15,
        FirstSplit = 16,
        WorldUi = 20,
        // Visible only to the camera that takes snapshots of cars.
        Snapshot = 21,
        // Small objects beside the road that aren't visible from afar.
        Details = 22,
        // Small models of circuits in menus.
        Track = 23;

    public const string DetailsName = "Details";

    /// <summary>The number of layers that are visible to only one player on a split screen.</summary>
    public const int SplitCount = 4;

    /// <summary>The mask of all split-screen layers.</summary>
    public const int AllSplits = ((1 << SplitCount) - 1) << FirstSplit;

    [ModuleInitializer]
    internal static void Define()
    {
        foreach (
            (int layer, string name) in new[]
            {
                (Water, "Water"),
                (Car, "Car"),
                (IgnoreReflection, "IgnoreReflection"),
                (Lightmap, "Lightmap"),
                (Minimap, "Minimap"),
                (MulProjector, "MulProjector"),
                (OnlyReflection, "OnlyReflection"),
                (Skybox, "Skybox"),
                (WorldUi, "3dUI"),
                (Snapshot, "Snapshot"),
                (Details, DetailsName),
                (Track, "Track"),
            }
        )
            Layers.Define(layer, name);
        for (int view = 0; view < SplitCount; view++)
            Layers.Define(FirstSplit + view, $"Split#{view}");
    }
}
