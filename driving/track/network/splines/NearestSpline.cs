/*
 * Searches arcs for the curve position closest to a point and returns it as a `SplineLocation`.
 * The `GetNearest` overloads pass candidate arcs to a local `Result`, which keeps the best hit so
 * far and finally becomes the location. `Try` first compares a cheap bounding box with that hit,
 * so the curve is sampled just for arcs that could still win. Given a previous result, the search
 * covers that arc and its neighbours, or the whole graph if the result is unset or too far away.
 */
namespace Zorvik.TrackNetwork;

/// <summary>Finds the position on a graph that is nearest to a given point.</summary>
public static class NearestSpline
{
    private const int Samples = 20;

    /// <summary>The nearest position so far.</summary>
    private struct Result()
    {
        public int ArcIndex;
        public float Time;
        public float Length;
        /// <summary>
        /// Starts at the maximum so that the first measurable arc wins. Create the struct with
        /// `new`: `default` skips this initializer and leaves 0, which no distance can beat.
        /// </summary>
        public float SquaredDistance = float.MaxValue;

        public void Try<TNode, TArc>(SplineArc<TNode, TArc> arc, Vector3 position)
            where TNode : SplineNode<TNode, TArc>, new()
            where TArc : SplineArc<TNode, TArc>
        {
            if (SquareDistanceToBox(arc, position) > SquaredDistance)
                return;
            float time = arc.GetBezier().ComputeNearestTime(position, out float squaredDistance, out float length, Samples);
            // The strict comparison keeps the earlier arc on a tie and rejects a curve without
            // length, which reports `float.MaxValue`.
            if (squaredDistance < SquaredDistance)
            {
                ArcIndex = arc.Index;
                Time = time;
                Length = length;
                SquaredDistance = squaredDistance;
            }
        }

        public readonly SplineLocation ToLocation<TNode, TArc>(SplineArc<TNode, TArc> arc)
            where TNode : SplineNode<TNode, TArc>, new()
            where TArc : SplineArc<TNode, TArc>
        {
            Vector3 position = arc.GetBezier().GetPosition(Time);
            return new()
            {
                ArcIndex = ArcIndex,
                BezierTime = Time,
                BezierLength = Length,
                Position = position,
                Initialized = true,
            };
        }
    }

    public static SplineLocation GetNearest<TNode, TArc>(SplineArc<TNode, TArc> arc, Vector3 position)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        // Presets the index because `Try` stores nothing for a curve without length; the result is
        // then time 0 on this arc.
        var best = new Result { ArcIndex = arc.Index };
        best.Try(arc, position);
        return best.ToLocation(arc);
    }

    /// <summary>Finds the nearest position by checking every arc. The graph must have at least one arc.</summary>
    public static SplineLocation GetNearest<TNode, TArc>(SplineGraph<TNode, TArc> graph, Vector3 position)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        var best = new Result();
        foreach (TArc arc in graph.Arcs)
            best.Try(arc, position);
        return best.ToLocation(graph.Arcs[best.ArcIndex]);
    }

    /// <summary>
    /// Finds the nearest position for a moving object. While the object is near the previous result, only the arcs there are checked.
    /// </summary>
    public static SplineLocation GetNearest<TNode, TArc>(SplineGraph<TNode, TArc> graph, Vector3 position, in SplineLocation previousResult)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (!previousResult.Initialized)
            return GetNearest(graph, position);
        TArc arc = graph.Arcs[previousResult.ArcIndex];
        float squareChord = Vector3.SquareDistance(arc.SourceNode.Position, arc.TargetNode.Position);
        // The chord limits how far the neighbourhood is trusted: with nodes 30 m apart and a point
        // 40 m from the previous position, 900 < 1600 starts a full scan. The negated `>=` sends
        // NaN there too.
        if (!(squareChord >= Vector3.SquareDistance(position, previousResult.Position)))
            return GetNearest(graph, position);

        var best = new Result();
        best.Try(arc, position);
        foreach (TArc neighbour in arc.SourceNode.Arcs)
            if (!ReferenceEquals(neighbour, arc))
                best.Try(neighbour, position);
        foreach (TArc neighbour in arc.TargetNode.Arcs)
            if (!ReferenceEquals(neighbour, arc))
                best.Try(neighbour, position);
        return best.ToLocation(graph.Arcs[best.ArcIndex]);
    }

    /// <summary>Returns the squared distance to a box around the curve. The curve is never closer than the box.</summary>
    private static float SquareDistanceToBox<TNode, TArc>(SplineArc<TNode, TArc> arc, Vector3 position)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        Vector3 start = arc.SourceNode.Position;
        Vector3 end = arc.TargetNode.Position;
        Vector3 afterStart = start + arc.TangentIn;
        Vector3 beforeEnd = end + arc.TangentOut;
        // A cubic Bézier curve stays within the convex hull of its four control points, so their
        // minimum and maximum enclose it.
        Vector3 min = Vector3.Min(Vector3.Min(start, afterStart), Vector3.Min(beforeEnd, end));
        Vector3 max = Vector3.Max(Vector3.Max(start, afterStart), Vector3.Max(beforeEnd, end));
        // Clamping gives the nearest point of the box, and a position inside it gives 0. If X runs
        // from 0 to 10, a position that is outside just by X = 13 gives 9.
        return Vector3.SquareDistance(position, Vector3.Min(Vector3.Max(position, min), max));
    }
}
