namespace Zorvik.Common;

public static class Intersection
{
    /// <summary>How far a squared unit length may be off, and how flat a line may meet a plane.</summary>
    private const float Tolerance = 1e-4f;

    public static bool EqualWithEpsilon(float first, float second, float epsilon) => epsilon >= 0f && MathF.Abs(first - second) <= epsilon;

    /// <summary>Where an endless line meets a plane. Both directions must have unit length, and the line must not run along the plane.</summary>
    public static bool TryIntersectLinePlane(
        Vector3 lineStart, Vector3 lineDirection, Vector3 planePoint, Vector3 planeNormal, out Vector3 hitPosition)
    {
        hitPosition = Vector3.Zero;
        if (!EqualWithEpsilon(lineDirection.SquareLength, 1f, Tolerance)) return false;
        if (!EqualWithEpsilon(planeNormal.SquareLength, 1f, Tolerance)) return false;
        float slope = Vector3.Dot(planeNormal, lineDirection);
        if (MathF.Abs(slope) <= Tolerance) return false;
        hitPosition = lineStart + lineDirection * (Vector3.Dot(planeNormal, planePoint - lineStart) / slope);
        return true;
    }
}
