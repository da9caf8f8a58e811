namespace Zorvik.TrackNetwork;

/// <summary>Finds the shortest path between two positions in a graph.</summary>
public sealed class ShortestPathFinder<TNode, TArc> : DistanceRecorder<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private SplineLocation _endLocation;
    private TArc? _endArc;

    public ShortestPathFinder(SplineGraph<TNode, TArc> graph)
        : base(graph) => Visitor.VisitArc += StopAtEnd;

    /// <summary>Finds the shortest path. Leaves the path empty if the end can't be reached.</summary>
    public void FindPath(SplineLocation startLocation, SplineLocation endLocation, Path<TNode, TArc> path)
    {
        _endLocation = endLocation;
        _endArc = null;
        Clear();
        path.Clear();
        Start(startLocation);
        if (_endArc is not null)
            Visitor.CompletePath(path, _endArc);
    }

    private void StopAtEnd(TArc arc, bool reversed, VisitParameters parameters)
    {
        if (arc.Index != _endLocation.ArcIndex)
            return;
        _endArc = arc;
        parameters.Stop(removeFromVisited: false);
    }
}
