namespace Zorvik.Ai;

/// <summary>A car that stands, crawls or limps on the road, as a driver sees it who has to get past. In metres.</summary>
internal struct RoadObstacle
{
    /// <summary>Along the road, from the middle of the own car to the middle of this one, and to both ends of it from there.</summary>
    public float Distance, HalfLength;

    /// <summary>Its edges, to the right of the racing line.</summary>
    public float Left, Right;

    /// <summary>Along the road, in m/s: in a moment, for one that brakes. Never below 0.</summary>
    public float Velocity;

    /// <summary>Where the driver goes past it: -1 for the left, 1 for the right, 0 before he has chosen.</summary>
    public float Side;

    /// <summary>The road is wide enough there.</summary>
    public bool IsPassable;

    /// <summary>The edge that the driver has to keep clear of.</summary>
    public readonly float Edge => Side < 0f ? Left : Right;
}
