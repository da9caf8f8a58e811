namespace Zorvik.Ai;

/// <summary>A standing or very slow car in the way of an AI driver.</summary>
internal struct RoadObstacle
{
    // The distance along the road between the centres of both cars, and half the length of the obstacle. In metres.
    public float Distance;
    public float HalfLength;

    // The edges of the obstacle, in metres to the right of the racing line.
    public float Left;
    public float Right;

    /// <summary>In metres per second along the road; never negative. If the obstacle brakes, this is its predicted speed.</summary>
    public float Velocity;

    /// <summary>The side on which the driver passes: -1 for the left, 1 for the right, 0 if not chosen yet.</summary>
    public float Side;

    /// <summary>Whether the driver can pass the obstacle. Narrow roads and tight bends may prevent passing.</summary>
    public bool IsPassable;

    /// <summary>The edge to keep clear of.</summary>
    public readonly float Edge => Side < 0f ? Left : Right;
}
