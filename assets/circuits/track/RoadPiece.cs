/*
 * Splits a stretch of road, given as numbered points, into cubic curves that stay close to it. Cut
 * moves from start to end and takes the longest piece that FindLongest can offer; Fit chooses the
 * two handle lengths, and Follows judges the result. Each curve leaves and arrives along the
 * road's direction at its end points, so neighbouring pieces, which share a point, join without a
 * kink. A piece holds point numbers, not positions, so it needs the road it was fitted to.
 */
namespace Zorvik.Assets.Circuits;

/// <summary>A piece of a circuit's road, described by a single curve between two road points.</summary>
/// <param name="HandleIn">The distance from the start of the curve to its first inner control point, in metres.</param>
internal readonly record struct RoadPiece(int From, int To, float HandleIn, float HandleOut)
{
    /// <summary>The minimum length of a piece, in metres.</summary>
    private const float MinLength = 12f;

    // How far a piece may deviate from the road's middle, edges and barriers, in metres.
    private const float MiddleTolerance = 0.06f;
    private const float EdgeTolerance = 0.25f;
    private const float BarrierTolerance = 1.5f;

    /// <summary>Cuts a stretch of road into as few pieces as its bends allow.</summary>
    public static List<RoadPiece> Cut(Road road, Roadside sides, int from, int to)
    {
        // Counted in steps between points and rounded up: steps of 5 m give 3. A piece from 0 that
        // would end at 18 of 20 is then refitted to end at 17, which leaves 3 steps for the last
        // one.
        int shortest = (int)MathF.Ceiling(MinLength / road.Step);
        var pieces = new List<RoadPiece>();
        while (from < to)
        {
            RoadPiece piece = FindLongest(road, sides, from, Math.Min(from + shortest, to), to);

            // Prevents a last piece that is too short.
            if (piece.To < to && to - piece.To < shortest)
                piece = Fit(road, from, Math.Max(from + 1, to - shortest));
            pieces.Add(piece);
            from = piece.To;
        }
        return pieces;
    }

    /// <summary>Returns the piece whose curve is closest to the road's points. Each round improves the curve of the previous round.</summary>
    public static RoadPiece Fit(Road road, int from, int to)
    {
        const int rounds = 4;
        float third = (to - from) * road.Step / 3f;
        var piece = new RoadPiece(from, to, third, third);
        for (int round = 0; round < rounds; round++)
        {
            Bezier curve = piece.CurveOn(road);
            RoadPoint start = road[from];
            RoadPoint end = road[to];
            float inIn = 0f;
            float inOut = 0f;
            float outOut = 0f;
            float missingIn = 0f;
            float missingOut = 0f;
            for (int i = from + 1; i < to; i++)
            {
                // The nearest times depend on the curve's shape, so each round measures them again
                // on the improved curve.
                float t = curve.ComputeNearestTime(road[i].Position, out _, Samples(from, to));
                float u = 1f - t;
                float shareIn = 3f * u * u * t;
                float shareOut = 3f * u * t * t;
                // Least squares with two unknowns, the handle lengths, since the end points and
                // directions are fixed. The share of `b` is negative because HandleOut is measured
                // backwards from the end.
                Vector3 a = start.Forward * shareIn;
                Vector3 b = end.Forward * -shareOut;
                Vector3 missing = road[i].Position - start.Position * (u * u * u + shareIn) - end.Position * (t * t * t + shareOut);
                inIn += Vector3.Dot(a, a);
                inOut += Vector3.Dot(a, b);
                outOut += Vector3.Dot(b, b);
                missingIn += Vector3.Dot(a, missing);
                missingOut += Vector3.Dot(b, missing);
            }
            float area = inIn * outOut - inOut * inOut;
            // Without inner points all sums are zero and the equations can't be solved. The
            // handles then stay at a third of the length.
            if (area < 1e-6f)
                break;
            float handleIn = (missingIn * outOut - missingOut * inOut) / area;
            float handleOut = (missingOut * inIn - missingIn * inOut) / area;
            // A handle of zero or less would make the curve start or arrive the wrong way, so the
            // last usable handles are kept.
            if (handleIn <= 0f || handleOut <= 0f)
                break;
            piece = piece with { HandleIn = handleIn, HandleOut = handleOut };
        }
        return piece;
    }

    public Bezier CurveOn(Road road)
    {
        RoadPoint start = road[From];
        RoadPoint end = road[To];
        return new Bezier(start.Position, start.Position + start.Forward * HandleIn, end.Position - end.Forward * HandleOut, end.Position);
    }

    private static RoadPiece FindLongest(Road road, Roadside sides, int from, int least, int most)
    {
        RoadPiece best = Fit(road, from, most);
        if (best.Follows(road, sides))
            return best;
        // The shortest piece is accepted even if it doesn't follow the road, so Cut always moves
        // on.
        best = Fit(road, from, least);
        while (most - least > 1)
        {
            // Halves the gap between the longest end accepted so far and the shortest one refused:
            // with 3 and 20 it tries 11, then 15 or 7.
            int to = (least + most) / 2;
            RoadPiece piece = Fit(road, from, to);
            if (piece.Follows(road, sides))
            {
                best = piece;
                least = to;
            }
            else
                most = to;
        }
        return best;
    }

    private bool Follows(Road road, Roadside sides)
    {
        Bezier curve = CurveOn(road);
        RoadPoint start = road[From];
        RoadPoint end = road[To];
        for (int i = From + 1; i < To; i++)
        {
            RoadPoint point = road[i];
            float time = curve.ComputeNearestTime(point.Position, out float square, Samples(From, To));
            float rise = Maths.Lerp(start.Right.Y, end.Right.Y, time) - point.Right.Y;
            float width = Maths.Lerp(start.HalfWidth, end.HalfWidth, time) - point.HalfWidth;
            if (square > MiddleTolerance * MiddleTolerance)
                return false;
            // `rise` is an error in height per metre across the road, so the half-width turns it
            // into metres at the edge. An error of 0.02 at 6 m gives 0.12 m, which leaves 0.13 m
            // for the width.
            if (MathF.Abs(width) + MathF.Abs(rise) * point.HalfWidth > EdgeTolerance)
                return false;
            for (int side = -1; side <= 1; side += 2)
            {
                float barrier = Maths.Lerp(sides.Barrier(From, side), sides.Barrier(To, side), time);
                if (MathF.Abs(barrier - sides.Barrier(i, side)) > BarrierTolerance)
                    return false;
            }
        }
        return true;
    }

    private static int Samples(int from, int to) => Math.Max(8, (to - from) / 2);
}
