namespace Zorvik.TrackNetwork;

/// <summary>Ways to choose between several arcs that can continue a path.</summary>
public enum PathExpandAlgorithm
{
    /// <summary>Chooses the arc that deviates least from the path's direction.</summary>
    LeastDeviation = 0,
}

/// <summary>Extends paths at their ends. Extensions stop at dead ends and when the path has become a loop.</summary>
public static class PathExpander
{
    /// <summary>Extends a path at its start. Returns false if the extension is shorter than the given length.</summary>
    public static bool ExpandAtBegin<TNode, TArc>(Path<TNode, TArc>? path, float length, PathExpandAlgorithm algorithm)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return Expand(path, length, algorithm, atEnd: false);
    }

    /// <summary>Extends a path at its end. Returns false if the extension is shorter than the given length.</summary>
    public static bool ExpandAtEnd<TNode, TArc>(Path<TNode, TArc>? path, float length, PathExpandAlgorithm algorithm)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return Expand(path, length, algorithm, atEnd: true);
    }

    public static TArc? EvaluateBestExpandingArc<TNode, TArc>(Path<TNode, TArc> path, bool expandAtEnd, PathExpandAlgorithm algorithm)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (algorithm != PathExpandAlgorithm.LeastDeviation)
            throw new NotImplementedException($"{algorithm} is not supported");
        int index = expandAtEnd ? path.Arcs.Count - 1 : 0;
        return EvaluateLeastDeviationArc(path.Arcs[index], expandAtEnd ^ path.IsReversed(index));
    }

    /// <summary>Returns the arc that continues the given arc with the smallest change of direction, or null at a dead end.</summary>
    /// <param name="reversed">Whether to continue from the arc's target instead of its source.</param>
    public static TArc? EvaluateLeastDeviationArc<TNode, TArc>(SplineArc<TNode, TArc> followedArc, bool reversed)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        TNode node = reversed ? followedArc.TargetNode : followedArc.SourceNode;
        Vector3 direction = -followedArc.GetTangent(tangentIn: !reversed);
        TArc? arc = followedArc.This;
        TArc? best = null;
        float bestAngle = 0f;
        for (int i = 1; i < node.Arcs.Count; i++)
        {
            arc = node.GetNextArc(arc!, out TNode? opposite);
            float angle = Vector3.Angle(direction, opposite!.Position - node.Position);
            if (best is null || angle < bestAngle)
            {
                best = arc;
                bestAngle = angle;
            }
        }
        return best;
    }

    private static bool Expand<TNode, TArc>(Path<TNode, TArc>? path, float length, PathExpandAlgorithm algorithm, bool atEnd)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (path is null)
            return false;
        TNode? node = atEnd ? path.EndNode : path.StartNode;
        TNode? otherEnd = atEnd ? path.StartNode : path.EndNode;
        float added = 0f;
        while (node is not null && !ReferenceEquals(node, otherEnd) && added < length && node.Arcs.Count > 1)
        {
            if (EvaluateBestExpandingArc(path, atEnd, algorithm) is not { } arc)
                return false;
            if (atEnd)
                path.AddArcAtEnd(arc, reversed: !ReferenceEquals(node, arc.SourceNode));
            else
                path.AddArcAtBegin(arc, reversed: !ReferenceEquals(node, arc.TargetNode));
            added += arc.Length;
            node = atEnd ? path.EndNode : path.StartNode;
        }
        return length <= added;
    }
}
