namespace Zorvik.TrackNetwork;

/// <summary>
/// Searches a graph regardless of the arcs' directions, and stores the path to each node. Threads may share the graph, but not the search.
/// </summary>
public abstract class IUndirectedSearch<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    /// <summary>The crossed arcs, and whether each was crossed against its direction.</summary>
    private readonly Dictionary<TArc, bool> _visitedArcs = [];
    private readonly VisitParameters _visitParameters = new();

    public event ArcAction<TArc>? VisitArc;
    public event NodeAction<TNode>? VisitNode;

    public VisitParameters VisitParameters => _visitParameters;

    public virtual void Clear() => _visitedArcs.Clear();

    public abstract void RemoveVisitedNode(TNode node);
    public abstract bool IsVisitedNode(TNode node);

    /// <summary>Returns the arc that led to a node. Returns null for the start node and for unvisited nodes.</summary>
    public abstract TArc? GetParentArc(TNode node);

    public TNode? GetParentNode(TNode node) => GetParentArc(node)?.GetOppositeNode(node);

    public bool IsVisitedArc(TArc arc) => _visitedArcs.ContainsKey(arc);

    /// <summary>Returns whether a visited arc was crossed against its direction.</summary>
    public bool IsReverseddArc(TArc arc) => _visitedArcs[arc];

    public void AddVisitedArc(TArc arc, bool reversed) => _visitedArcs.Add(arc, reversed);

    public void RemoveVisitedArc(TArc arc) => _visitedArcs.Remove(arc);

    /// <summary>Calls the handlers and returns whether the search continues beyond a node.</summary>
    public bool OnVisitNode(TNode node)
    {
        if (VisitNode is null)
            return true;
        _visitParameters.Clear();
        VisitNode(node, _visitParameters);
        if (!_visitParameters.IsStopped)
            return true;
        if (_visitParameters.RemoveFromVisitedOnStop)
            RemoveVisitedNode(node);
        return false;
    }

    /// <summary>Calls the handlers and returns whether the search continues through an arc.</summary>
    public bool OnVisitArc(TArc arc, bool reversed)
    {
        if (VisitArc is null)
            return true;
        _visitParameters.Clear();
        VisitArc(arc, reversed, _visitParameters);
        if (!_visitParameters.IsStopped)
            return true;
        if (_visitParameters.RemoveFromVisitedOnStop)
            RemoveVisitedArc(arc);
        return false;
    }

    /// <summary>Extends a path at its beginning with the arcs that led from the start of the search to a node.</summary>
    public void CompletePath(Path<TNode, TArc> path, TNode node)
    {
        while (GetParentArc(node) is { } arc)
        {
            bool reversed = ReferenceEquals(arc.SourceNode, node);
            path.AddArcAtBegin(arc, reversed);
            node = reversed ? arc.TargetNode : arc.SourceNode;
        }
    }

    /// <summary>Extends a path at its beginning with an arc and all arcs that led to it from the start of the search.</summary>
    public void CompletePath(Path<TNode, TArc> path, TArc arc)
    {
        bool reversed = IsReverseddArc(arc);
        path.AddArcAtBegin(arc, reversed);
        CompletePath(path, reversed ? arc.TargetNode : arc.SourceNode);
    }
}
