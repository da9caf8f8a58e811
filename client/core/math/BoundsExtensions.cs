namespace Zorvik.Common;

public static class BoundsExtensions
{
    /// <summary>Eight corners: bit 0 of the index chooses the far x, bit 1 the far y, bit 2 the far z.</summary>
    public static Vector3[] GetCorners(this Bounds bounds)
    {
        Vector3 min = bounds.Min, max = bounds.Max;
        var corners = new Vector3[8];
        for (int i = 0; i < corners.Length; i++)
        {
            corners[i] = new Vector3((i & 1) != 0 ? max.X : min.X, (i & 2) != 0 ? max.Y : min.Y, (i & 4) != 0 ? max.Z : min.Z);
        }
        return corners;
    }

    /// <summary>The squared distance of a point from the nearest one of the box; 0 inside.</summary>
    public static float SquareDistance(this Bounds bounds, Vector3 point) => Vector3.SquareDistance(bounds.ClosestPoint(point), point);

    /// <summary>The squared distance of a point from the corner that is farthest away.</summary>
    public static float SquareDistanceToFarthestCorner(this Bounds bounds, Vector3 point)
    {
        Vector3 low = point - bounds.Min, high = bounds.Max - point;
        return Vector3.Max(low, high).SquareLength;
    }
}
