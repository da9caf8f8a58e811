namespace Zorvik.Ai;

/// <summary>A car that stands, crawls or limps on the road, from the point of view of a driver who has to pass it. In metres.</summary>
internal struct RoadObstacle
{
    /// <summary>Distance between the centres of the own car and the obstacle along the road, and half of the obstacle's length.</summary>
    public float Distance, HalfLength;

    /// <summary>The edges of the obstacle, in metres to the right of the racing line.</summary>
    public float Left, Right;

    /// <summary>Speed of the obstacle along the road in m/s, or the speed that it will soon have if it brakes. Never negative.</summary>
    public float Velocity;

    /// <summary>The side on which the driver passes the obstacle: -1 for the left, 1 for the right, 0 before the choice.</summary>
    public float Side;

    /// <summary>Whether the driver can pass the obstacle. Narrow roads and tight bends may prevent passing.</summary>
    public bool IsPassable;

    /// <summary>The edge to keep clear of.</summary>
    public readonly float Edge => Side < 0f ? Left : Right;
}
