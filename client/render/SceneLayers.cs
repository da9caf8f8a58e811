using System.Runtime.CompilerServices;

namespace Zorvik.Graphics;

/// <summary>The layers of the game beside the engine's own. Game and content use this one table; names are looked up with <see cref="Layers.Find"/>.</summary>
public static class SceneLayers
{
    public const int Water = 4,
        Car = 8, IgnoreReflection = 9, Lightmap = 10, Minimap = 11, MulProjector = 12,
        // What the camera of the showroom keeps its distance from.
        Clearance = 13,
        OnlyReflection = 14, Skybox = 15, FirstSplit = 16, WorldUi = 20,
        // Seen by the camera that photographs cars, and by no other.
        Snapshot = 21,
        // Thin things beside a road, which nobody misses from afar.
        Details = 22,
        // Small models of circuits, in menus.
        Track = 23;

    public const string DetailsName = "Details";

    /// <summary>How many layers show what one player alone sees on a divided screen.</summary>
    public const int SplitCount = 4;

    /// <summary>All of them, as a mask.</summary>
    public const int EverySplit = ((1 << SplitCount) - 1) << FirstSplit;

    [ModuleInitializer]
    internal static void Define()
    {
        foreach ((int layer, string name) in new[]
        {
            (Water, "Water"), (Car, "Car"), (IgnoreReflection, "IgnoreReflection"), (Lightmap, "Lightmap"), (Minimap, "Minimap"),
            (MulProjector, "MulProjector"), (OnlyReflection, "OnlyReflection"), (Skybox, "Skybox"), (WorldUi, "3dUI"), (Snapshot, "Snapshot"),
            (Details, DetailsName), (Track, "Track"),
        }) Layers.Define(layer, name);
        for (int view = 0; view < SplitCount; view++) Layers.Define(FirstSplit + view, $"Split#{view}");
    }
}
