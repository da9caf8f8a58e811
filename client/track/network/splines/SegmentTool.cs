namespace Zorvik.TrackNetwork;

/// <summary>Straight lines between two points of a plane.</summary>
public static class SegmentTool
{
    private const float ParallelArea = 1e-8f;

    /// <summary>Where two of them cross; none for parallel ones.</summary>
    public static Vector2? GetSegments2DIntersection(Vector2 S1P0, Vector2 S1P1, Vector2 S2P0, Vector2 S2P1)
    {
        Vector2 u = S1P1 - S1P0, v = S2P1 - S2P0, w = S1P0 - S2P0;
        float area = Perp(u, v);
        if (MathF.Abs(area) < ParallelArea) return null;
        float first = Perp(v, w) / area, second = Perp(u, w) / area;
        return first is >= 0f and <= 1f && second is >= 0f and <= 1f ? S1P0 + u * first : null;
    }

    public static float Perp(Vector2 u, Vector2 v) => u.X * v.Y - u.Y * v.X;
}
