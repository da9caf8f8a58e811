using System.Runtime.CompilerServices;

namespace Zorvik.Graphics;

/// <summary>The layers that the game adds to the engine's own. Game and content use the same numbers.</summary>
public static class SceneLayers
{
    public const int Water = 4;
    public const int Car = 8;
    public const int IgnoreReflection = 9;
    public const int Lightmap = 10;
    public const int Minimap = 11;
    public const int MulProjector = 12;

    /// <summary>Objects from which the showroom's camera keeps its distance.</summary>
    public const int Clearance = 13;
    public const int OnlyReflection = 14;
    public const int Skybox = 15;
    public const int FirstSplit = 16;
    public const int WorldUi = 20;

    /// <summary>Visible only to the camera that takes snapshots of cars.</summary>
    public const int Snapshot = 21;

    /// <summary>Small objects beside the road that aren't visible from afar.</summary>
    public const int Details = 22;

    /// <summary>Small models of circuits in menus.</summary>
    public const int Track = 23;

    public const string DetailsName = "Details";

    /// <summary>The number of layers that are visible to only one player on a split screen.</summary>
    public const int SplitCount = 4;

    /// <summary>The mask of all split-screen layers.</summary>
    public const int AllSplits = ((1 << SplitCount) - 1) << FirstSplit;

    [ModuleInitializer]
    internal static void Define()
    {
        Layers.Define(Water, "Water");
        Layers.Define(Car, "Car");
        Layers.Define(IgnoreReflection, "IgnoreReflection");
        Layers.Define(Lightmap, "Lightmap");
        Layers.Define(Minimap, "Minimap");
        Layers.Define(MulProjector, "MulProjector");
        Layers.Define(OnlyReflection, "OnlyReflection");
        Layers.Define(Skybox, "Skybox");
        Layers.Define(WorldUi, "3dUI");
        Layers.Define(Snapshot, "Snapshot");
        Layers.Define(Details, DetailsName);
        Layers.Define(Track, "Track");
        for (int view = 0; view < SplitCount; view++)
            Layers.Define(FirstSplit + view, $"Split#{view}");
    }
}
