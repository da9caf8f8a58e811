namespace Zorvik.Ai;

/// <summary>A car that stands, crawls or limps on the road, as a driver sees it who has to get past. In metres.</summary>
internal struct RoadObstacle
{
    /// <summary>The way along the road from the middle of the own car to that of the obstacle, and from there to both its ends.</summary>
    public float Distance, HalfLength;

    /// <summary>The obstacle's edges, in metres to the right of the racing line.</summary>
    public float Left, Right;

    /// <summary>How fast the obstacle moves along the road, in m/s: in a moment, for one that brakes. Never below 0.</summary>
    public float Velocity;

    /// <summary>The side on which the driver passes the obstacle: -1 for the left, 1 for the right, 0 before he has chosen.</summary>
    public float Side;

    /// <summary>The road is wide enough there.</summary>
    public bool IsPassable;

    /// <summary>The edge that the driver has to keep clear of.</summary>
    public readonly float Edge => Side < 0f ? Left : Right;
}
