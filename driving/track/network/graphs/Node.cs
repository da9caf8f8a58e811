using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A point that connects arcs. They are in the order in which they were added.</summary>
public abstract class Node<TNode, TArc> : Item<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    [DtdSerializeField]
    private readonly ArcList<TArc> _arcs = new();

    public TNode This => (TNode)this;
    public ArcCollection<TArc> Arcs => _arcs;

    internal ArcList<TArc> ArcList => _arcs;

    /// <summary>Returns a copy of the node without arcs and without a graph.</summary>
    public virtual TNode Clone()
    {
        var clone = new TNode();
        clone.CopyDataFrom(This);
        return clone;
    }

    /// <summary>Copies the node's properties, but not its arcs.</summary>
    public virtual void CopyDataFrom(TNode node) { }

    /// <summary>Returns the next arc at this node, or null if there is no other arc. The first arc follows the last one.</summary>
    public TArc? GetNextArc(TArc arc)
    {
        int index = _arcs.IndexOf(arc);
        return _arcs.Count < 2 || index < 0 ? null : _arcs[(index + 1) % _arcs.Count];
    }

    /// <param name="oppositeNode">The other end of the returned arc.</param>
    public TArc? GetNextArc(TArc arc, out TNode? oppositeNode)
    {
        TArc? next = GetNextArc(arc);
        oppositeNode =
            next is null ? null
            : ReferenceEquals(next.TargetNode, this) ? next.SourceNode
            : next.TargetNode;
        return next;
    }

    /// <summary>Returns the first arc between this node and another one, in either direction.</summary>
    public TArc? GetFirstArc(TNode node)
    {
        foreach (TArc arc in _arcs)
            if (ReferenceEquals(arc.SourceNode, node) || ReferenceEquals(arc.TargetNode, node))
                return arc;
        return null;
    }

    public TArc? GetFirstOutwardArc()
    {
        foreach (TArc arc in _arcs)
            if (ReferenceEquals(arc.SourceNode, this))
                return arc;
        return null;
    }

    public TArc? GetFirstInwardArc()
    {
        foreach (TArc arc in _arcs)
            if (ReferenceEquals(arc.TargetNode, this))
                return arc;
        return null;
    }

    /// <summary>Returns the first arc in the preferred direction, or in the opposite direction if there is none.</summary>
    public TArc? GetFirstArc(bool outwardFirst) =>
        outwardFirst ? GetFirstOutwardArc() ?? GetFirstInwardArc() : GetFirstInwardArc() ?? GetFirstOutwardArc();

    /// <summary>Finds a path to another node, not always the shortest. The path is empty if the nodes aren't connected.</summary>
    public Path<TNode, TArc> ComputePath(TNode target)
    {
        var path = new Path<TNode, TArc>();
        var search = new UndirectedDepthFirstSearch<TNode, TArc>();
        search.VisitNode += (node, parameters) =>
        {
            if (!ReferenceEquals(node, target))
                return;
            search.CompletePath(path, target);
            parameters.Stop(removeFromVisited: false);
        };
        search.Visit(This);
        return path;
    }
}
