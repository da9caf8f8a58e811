namespace Zorvik.Common;

public static class Intersection
{
    /// <summary>
    /// Maximum deviation of a direction's squared length from 1. Also the sine of the angle up to which a line counts as parallel to a plane.
    /// </summary>
    private const float Tolerance = 1e-4f;

    public static bool EqualWithEpsilon(float first, float second, float epsilon) => epsilon >= 0f && MathF.Abs(first - second) <= epsilon;

    /// <summary>Intersects an infinite line with a plane. Returns false if they are parallel. Both directions must have unit length.</summary>
    public static bool TryIntersectLinePlane(
        Vector3 lineStart,
        Vector3 lineDirection,
        Vector3 planePoint,
        Vector3 planeNormal,
        out Vector3 hitPosition
    )
    {
        hitPosition = Vector3.Zero;
        if (!EqualWithEpsilon(lineDirection.SquareLength, 1f, Tolerance))
            return false;
        if (!EqualWithEpsilon(planeNormal.SquareLength, 1f, Tolerance))
            return false;
        float slope = Vector3.Dot(planeNormal, lineDirection);
        if (MathF.Abs(slope) <= Tolerance)
            return false;
        hitPosition = lineStart + lineDirection * (Vector3.Dot(planeNormal, planePoint - lineStart) / slope);
        return true;
    }
}
