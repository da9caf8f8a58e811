namespace Zorvik.TrackNetwork;

/// <summary>A position on a path. Time and length count from the arc's own source node, even if the path follows the arc backwards.</summary>
public sealed class PathItem<TNode, TArc>(Path<TNode, TArc> path, int arcIndex, float bezierTime, float bezierLength)
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private const int LengthSamples = 100;

    public Path<TNode, TArc> Path { get; } = path;

    /// <summary>The index of the arc in the path.</summary>
    public int ArcIndex { get; set; } = arcIndex;
    public float BezierTime { get; set; } = bezierTime;
    public float BezierLength { get; set; } = bezierLength;

    public TArc Arc => Path.Arcs[ArcIndex];
    public bool Reversed => Path.IsReversed(ArcIndex);
    public TNode SourceNode => Path.GetArcSourceNode(ArcIndex);
    public TNode TargetNode => Path.GetArcTargetNode(ArcIndex);
    public Vector3 Position => Arc.GetBezier().GetPosition(BezierTime);

    /// <summary>The direction of travel.</summary>
    public Vector3 Forward => Reversed ? -Arc.GetBezier().GetTangent(BezierTime) : Arc.GetBezier().GetTangent(BezierTime);

    /// <summary>Despite the name, points to the left of the direction of travel. Used only for display.</summary>
    public Vector3 Right => Vector3.Cross(Forward, Vector3.Up).Normalized;

    public static PathItem<TNode, TArc> GetBegin(Path<TNode, TArc> path, int index) => GetItem(path, index, reverse: false);

    public static PathItem<TNode, TArc> GetEnd(Path<TNode, TArc> path, int index) => GetItem(path, index, reverse: true);

    public static PathItem<TNode, TArc> GetFirst(Path<TNode, TArc> path) => GetBegin(path, 0);

    public static PathItem<TNode, TArc> GetLast(Path<TNode, TArc> path) => GetEnd(path, path.Arcs.Count - 1);

    /// <summary>Returns the position where the path enters an arc.</summary>
    /// <param name="reverse">Whether to return the position where the path leaves the arc instead.</param>
    public static PathItem<TNode, TArc> GetItem(Path<TNode, TArc> path, int index, bool reverse) =>
        path.IsReversed(index) == reverse ? new(path, index, 0f, 0f) : new(path, index, 1f, path.Arcs[index].Length);

    /// <summary>Returns the distance from the point where the path enters the arc.</summary>
    /// <param name="reverse">Whether to measure from the point where the path leaves the arc instead.</param>
    public float GetBezierLength(bool reverse) => Reversed == reverse ? BezierLength : Arc.Length - BezierLength;

    /// <summary>Returns the distance along the path to another position on it.</summary>
    public float ComputeDistance(PathItem<TNode, TArc> item)
    {
        if (ArcIndex == item.ArcIndex)
            return MathF.Abs(item.BezierLength - BezierLength);
        (PathItem<TNode, TArc> first, PathItem<TNode, TArc> last) = ArcIndex < item.ArcIndex ? (this, item) : (item, this);
        float distance = first.GetBezierLength(reverse: true) + last.GetBezierLength(reverse: false);
        for (int i = first.ArcIndex + 1; i < last.ArcIndex; i++)
            distance += Path.Arcs[i].Length;
        return distance;
    }

    /// <summary>Returns the position at a distance along the path, or the current position if the path is too short.</summary>
    /// <param name="length">The distance in metres; negative to go backwards.</param>
    public void GetPositionRec(float length, out PathItem<TNode, TArc> item)
    {
        item = new PathItem<TNode, TArc>(Path, ArcIndex, BezierTime, BezierLength);

        // The distance from the start of the arc, in the path's direction.
        float distance = GetBezierLength(reverse: false) + length;
        int index = ArcIndex;
        if (length >= 0f)
        {
            for (; distance > Path.Arcs[index].Length; index++)
            {
                if (index + 1 == Path.Arcs.Count)
                    return;
                distance -= Path.Arcs[index].Length;
            }
        }
        else
        {
            while (distance < 0f)
            {
                index--;
                if (index < 0)
                    return;
                distance += Path.Arcs[index].Length;
            }
        }

        TArc arc = Path.Arcs[index];
        if (Path.IsReversed(index))
            distance = arc.Length - distance;
        item.ArcIndex = index;
        item.BezierTime = new ArcLengths(arc.GetBezier(), LengthSamples).GetLinearTime(distance);
        item.BezierLength = distance;
    }
}
