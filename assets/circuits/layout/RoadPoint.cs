namespace Zorvik.Assets.Circuits;

/// <summary>A point in the middle of the road.</summary>
/// <param name="Distance">From the start line, along the middle.</param>
/// <param name="Curvature">1 / radius; positive to the right.</param>
/// <param name="Right">Along the surface, so it is tilted where the road is banked.</param>
internal readonly record struct RoadPoint(
    float Distance,
    Vector3 Position,
    Vector3 Forward,
    Vector3 Right,
    float HalfWidth,
    float Curvature
)
{
    public Vector3 Up => Vector3.Cross(Forward, Right);

    /// <summary>Returns a place beside the middle of the road. Positive offsets are to the right.</summary>
    public Vector3 Beside(float offset) => Position + Right * offset;

    /// <summary>Returns a place at the road's height, so many metres ahead in a straight line, and to the right.</summary>
    public Vector3 GetPlace(float ahead, float aside)
    {
        Vector3 forward = (Forward with { Y = 0f }).Normalized;
        return Position + forward * ahead + Vector3.Cross(Vector3.Up, forward) * aside;
    }
}
