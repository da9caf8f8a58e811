namespace Zorvik.Graphics;

/// <summary>Render queues that several areas of the game share.</summary>
public static class SceneQueues
{
    /// <summary>The object that detects whether the sun is hidden. Drawn just after the sky.</summary>
    public const int SunOccluder = RenderQueue.Background + 1;

    public const int ShadowReceiver = RenderQueue.Geometry - 2;
    public const int BehindVegetation = RenderQueue.Geometry + 2;

    /// <summary>The first queue of billboards, such as flat trees and people. Distant billboards are drawn first.</summary>
    public const int FirstBillboard = RenderQueue.Geometry + 1;
    public const int LastBillboard = RenderQueue.Geometry + 23;

    /// <summary>Added to the queue of a ghost's shader, so that ghosts are drawn after all billboards.</summary>
    public const int GhostOffset = 24;

    /// <summary>The player's marker on the minimap, above roads and rivals.</summary>
    public const int MinimapPlayer = RenderQueue.Overlay + 2;

    // Shadows and lights of cars on the road. They are drawn after all opaque objects.
    public const int CarShadow = RenderQueue.LastOpaque + 1;
    public const int CarLight = CarShadow + 1;
}
