using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A point where arcs meet. Its arcs stand in the order in which they were attached.</summary>
public abstract class Node<TNode, TArc> : Item<TNode, TArc> where TNode : Node<TNode, TArc>, new() where TArc : Arc<TNode, TArc>
{
    [DtdSerializeField] private readonly ArcList<TArc> _arcs = new();

    public TNode This => (TNode)this;
    public ArcCollection<TArc> Arcs => _arcs;

    internal ArcList<TArc> ArcList => _arcs;

    /// <summary>A node like this one, without arcs and in no graph.</summary>
    public virtual TNode Clone()
    {
        var clone = new TNode();
        clone.CopyDataFrom(This);
        return clone;
    }

    /// <summary>Takes over what the node is like, not its arcs.</summary>
    public virtual void CopyDataFrom(TNode node)
    {
    }

    /// <summary>The arc after this one, the first again after the last. None when there is no other.</summary>
    public TArc? GetNextArc(TArc arc)
    {
        int index = _arcs.IndexOf(arc);
        return _arcs.Count < 2 || index < 0 ? null : _arcs[(index + 1) % _arcs.Count];
    }

    /// <param name="oppositeNode">Where that arc leads from here.</param>
    public TArc? GetNextArc(TArc arc, out TNode? oppositeNode)
    {
        TArc? next = GetNextArc(arc);
        oppositeNode = next is null ? null : ReferenceEquals(next.TargetNode, this) ? next.SourceNode : next.TargetNode;
        return next;
    }

    /// <summary>The first arc that joins this node with another, in either direction.</summary>
    public TArc? GetFirstArc(TNode node)
    {
        foreach (TArc arc in _arcs)
            if (ReferenceEquals(arc.SourceNode, node) || ReferenceEquals(arc.TargetNode, node)) return arc;
        return null;
    }

    public TArc? GetFirstOutwardArc()
    {
        foreach (TArc arc in _arcs)
            if (ReferenceEquals(arc.SourceNode, this)) return arc;
        return null;
    }

    public TArc? GetFirstInwardArc()
    {
        foreach (TArc arc in _arcs)
            if (ReferenceEquals(arc.TargetNode, this)) return arc;
        return null;
    }

    /// <summary>The first arc of the wanted direction, else the first of the other.</summary>
    public TArc? GetFirstArc(bool outwardFirst) =>
        outwardFirst ? GetFirstOutwardArc() ?? GetFirstInwardArc() : GetFirstInwardArc() ?? GetFirstOutwardArc();

    /// <summary>Some way to another node, not always the shortest. Empty when there is none.</summary>
    public Path<TNode, TArc> ComputePath(TNode target)
    {
        var path = new Path<TNode, TArc>();
        var search = new UndirectedDepthFirstSearch<TNode, TArc>();
        search.VisitNode += (node, parameters) =>
        {
            if (!ReferenceEquals(node, target)) return;
            search.CompletePath(path, target);
            parameters.Stop(removeFromVisited: false);
        };
        search.Visit(This);
        return path;
    }
}
