namespace Zorvik.TrackNetwork;

/// <summary>
/// Walks a graph whichever way its arcs lead and remembers how it came to each place. Each search keeps its own state, so threads may
/// search the same graph side by side.
/// </summary>
public abstract class IUndirectedSearch<TNode, TArc> where TNode : Node<TNode, TArc>, new() where TArc : Arc<TNode, TArc>
{
    /// <summary>Arcs that were crossed, with the direction of the first time.</summary>
    private readonly Dictionary<TArc, bool> _visitedArcs = [];
    private readonly VisitParameters _visitParameters = new();

    public event ArcAction<TArc>? VisitArc;
    public event NodeAction<TNode>? VisitNode;

    public VisitParameters VisitParameters => _visitParameters;

    public virtual void Clear() => _visitedArcs.Clear();
    public abstract void RemoveVisitedNode(TNode node);
    public abstract bool IsVisitedNode(TNode node);

    /// <summary>The arc that first led to a node; none for the start.</summary>
    public abstract TArc? GetParentArc(TNode node);

    public TNode? GetParentNode(TNode node) => GetParentArc(node)?.GetOppositeNode(node);

    public bool IsVisitedArc(TArc arc) => _visitedArcs.ContainsKey(arc);

    /// <summary>Whether a crossed arc was crossed against its direction.</summary>
    public bool IsReverseddArc(TArc arc) => _visitedArcs[arc];
    public void AddVisitedArc(TArc arc, bool reversed) => _visitedArcs.Add(arc, reversed);
    public void RemoveVisitedArc(TArc arc) => _visitedArcs.Remove(arc);

    /// <summary>Asks the handlers whether the search goes on past a node.</summary>
    public bool OnVisitNode(TNode node)
    {
        if (VisitNode is null) return true;
        _visitParameters.Clear();
        VisitNode(node, _visitParameters);
        if (!_visitParameters.IsStopped) return true;
        if (_visitParameters.RemoveFromVisitedOnStop) RemoveVisitedNode(node);
        return false;
    }

    /// <summary>Asks the handlers whether the search goes on through an arc.</summary>
    public bool OnVisitArc(TArc arc, bool reversed)
    {
        if (VisitArc is null) return true;
        _visitParameters.Clear();
        VisitArc(arc, reversed, _visitParameters);
        if (!_visitParameters.IsStopped) return true;
        if (_visitParameters.RemoveFromVisitedOnStop) RemoveVisitedArc(arc);
        return false;
    }

    /// <summary>Puts the way from the start to a node in front of a path.</summary>
    public void CompletePath(Path<TNode, TArc> path, TNode node)
    {
        while (GetParentArc(node) is { } arc)
        {
            bool reversed = ReferenceEquals(arc.SourceNode, node);
            path.AddArcAtBegin(arc, reversed);
            node = reversed ? arc.TargetNode : arc.SourceNode;
        }
    }

    /// <summary>Puts the way from the start through an arc in front of a path.</summary>
    public void CompletePath(Path<TNode, TArc> path, TArc arc)
    {
        bool reversed = IsReverseddArc(arc);
        path.AddArcAtBegin(arc, reversed);
        CompletePath(path, reversed ? arc.TargetNode : arc.SourceNode);
    }
}
