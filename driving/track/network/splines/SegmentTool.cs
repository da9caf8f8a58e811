namespace Zorvik.TrackNetwork;

/// <summary>Intersects line segments in a plane.</summary>
public static class SegmentTool
{
    public enum Seg2DIntersResult
    {
        NoIntersection = 0,
        Intersection = 1,
        Overlap = 2,
    }

    /// <param name="point">The intersection, or the start of the overlap.</param>
    /// <param name="point2">The end of the overlap, if there is one.</param>
    public readonly record struct Seg2DIntersResultStruct(Seg2DIntersResult result, Vector2 point = default, Vector2 point2 = default);

    private const float ParallelArea = 1e-8f;

    /// <summary>Returns the points that two segments have in common. A segment may be a single point.</summary>
    public static Seg2DIntersResultStruct GetSegments2DIntersection(Vector2 S1P0, Vector2 S1P1, Vector2 S2P0, Vector2 S2P1)
    {
        Vector2 u = S1P1 - S1P0;
        Vector2 v = S2P1 - S2P0;
        Vector2 w = S1P0 - S2P0;
        float area = Perp(u, v);
        if (MathF.Abs(area) >= ParallelArea)
        {
            float first = Perp(v, w) / area;
            float second = Perp(u, w) / area;
            return first is >= 0f and <= 1f && second is >= 0f and <= 1f ? Meet(S1P0 + u * first) : default;
        }
        if (Perp(u, w) != 0f || Perp(v, w) != 0f)
            return default;
        if (Vector2.Dot(u, u) == 0f)
        {
            bool isMet = Vector2.Dot(v, v) == 0f ? S1P0 == S2P0 : IsPointInSegment(S1P0, S2P0, S2P1);
            return isMet ? Meet(S1P0) : default;
        }
        if (Vector2.Dot(v, v) == 0f)
            return IsPointInSegment(S2P0, S1P0, S1P1) ? Meet(S2P0) : default;

        // The segments are on the same line. Express the ends of the first segment as fractions of the second segment.
        Vector2 end = S1P1 - S2P0;
        (float from, float to) = v.X != 0f ? (w.X / v.X, end.X / v.X) : (w.Y / v.Y, end.Y / v.Y);
        if (from > to)
            (from, to) = (to, from);
        if (from > 1f || to < 0f)
            return default;
        from = MathF.Max(0f, from);
        to = MathF.Min(1f, to);
        return from == to ? Meet(S2P0 + v * from) : new(Seg2DIntersResult.Overlap, S2P0 + v * from, S2P0 + v * to);

        static Seg2DIntersResultStruct Meet(Vector2 point) => new(Seg2DIntersResult.Intersection, point);
    }

    /// <summary>Returns whether a point on the segment's line lies on the segment.</summary>
    public static bool IsPointInSegment(Vector2 P, Vector2 SP0, Vector2 SP1) =>
        SP0.X != SP1.X
            ? P.X >= MathF.Min(SP0.X, SP1.X) && P.X <= MathF.Max(SP0.X, SP1.X)
            : P.Y >= MathF.Min(SP0.Y, SP1.Y) && P.Y <= MathF.Max(SP0.Y, SP1.Y);

    public static float Perp(Vector2 u, Vector2 v) => u.X * v.Y - u.Y * v.X;
}
