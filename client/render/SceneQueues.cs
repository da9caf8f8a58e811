namespace Zorvik.Graphics;

/// <summary>Places in the order of drawing that areas of the game must agree on, beside those of <see cref="RenderQueue"/>.</summary>
public static class SceneQueues
{
    /// <summary>The place in the order of drawing of what finds out whether the sun is hidden, just after the sky.</summary>
    public const int SunOccluder = RenderQueue.Background + 1;

    public const int ShadowReceiver = RenderQueue.Geometry - 2;
    public const int BehindVegetation = RenderQueue.Geometry + 2;

    /// <summary>Flat trees and people, farther ones first, lie from here on: after the ground.</summary>
    public const int FirstBillboard = RenderQueue.Geometry + 1;
    public const int LastBillboard = RenderQueue.Geometry + 23;

    /// <summary>What ghosts add to a shader's own place: they come after all billboards, the farthest first.</summary>
    public const int GhostOffset = 24;

    /// <summary>The player on the minimap lies over its roads and rivals.</summary>
    public const int MinimapPlayer = RenderQueue.Overlay + 2;

    /// <summary>The places of what cars throw on the road, over everything solid.</summary>
    public const int CarShadow = RenderQueue.LastOpaque + 1, CarLight = CarShadow + 1;
}
