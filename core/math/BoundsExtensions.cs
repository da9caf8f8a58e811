namespace Zorvik.Common;

public static class BoundsExtensions
{
    /// <summary>Returns the eight corners. Bit 0 of the index selects the maximum x, bit 1 the maximum y, bit 2 the maximum z.</summary>
    public static Vector3[] GetCorners(this Bounds bounds)
    {
        Vector3 min = bounds.Min;
        Vector3 max = bounds.Max;
        var corners = new Vector3[8];
        for (int i = 0; i < corners.Length; i++)
        {
            corners[i] = new Vector3((i & 1) != 0 ? max.X : min.X, (i & 2) != 0 ? max.Y : min.Y, (i & 4) != 0 ? max.Z : min.Z);
        }
        return corners;
    }

    /// <summary>Returns the squared distance from a point to the box; 0 inside.</summary>
    public static float SquareDistance(this Bounds bounds, Vector3 point) => Vector3.SquareDistance(bounds.ClosestPoint(point), point);

    /// <summary>Returns the squared distance from a point to the farthest corner.</summary>
    public static float SquareDistanceToFarthestCorner(this Bounds bounds, Vector3 point)
    {
        Vector3 low = point - bounds.Min;
        Vector3 high = bounds.Max - point;
        return Vector3.Max(low, high).SquareLength;
    }
}
