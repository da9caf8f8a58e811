using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Nodes joined by arcs. Every node and arc carries its place in the graph's lists as its number, without gaps.</summary>
public partial class Graph<TNode, TArc> where TNode : Node<TNode, TArc>, new() where TArc : Arc<TNode, TArc>
{
    [DtdSerializeField] private readonly NodeList<TNode> _nodes = new();
    [DtdSerializeField] private readonly ArcList<TArc> _arcs = new();

    public NodeCollection<TNode> Nodes => _nodes;
    public ArcCollection<TArc> Arcs => _arcs;

    /// <summary>The node's own list: changes reach the node.</summary>
    public ArcList<TArc> GetArcs(TNode node) => node.ArcList;

    public void AddNode(TNode node)
    {
        node._InternalSetGraph(this);
        node._InternalSetIndex(_nodes.Count);
        _nodes.Add(node);
    }

    /// <summary>Takes the node's arcs with it.</summary>
    public void RemoveNode(TNode node)
    {
        for (int i = node.Arcs.Count - 1; i >= 0; i--)
        {
            // An arc that leads back to its own node stands in the list twice.
            if (i < node.Arcs.Count) RemoveArc(node.Arcs[i]);
        }
        int index = _nodes.IndexOf(node);
        if (index >= 0)
        {
            _nodes.Remove(node);
            for (int i = index; i < _nodes.Count; i++) _nodes[i]._InternalSetIndex(i);
        }
        node._InternalSetGraph(null);
    }

    /// <summary>Attaches the arc to its two nodes.</summary>
    public void AddArc(TArc arc)
    {
        arc._InternalSetGraph(this);
        arc._InternalSetIndex(_arcs.Count);
        arc.SourceNode.ArcList.Add(arc);
        arc.TargetNode.ArcList.Add(arc);
        _arcs.Add(arc);
    }

    public void RemoveArc(TArc arc)
    {
        arc.SourceNode.ArcList.Remove(arc);
        arc.TargetNode.ArcList.Remove(arc);
        int index = _arcs.IndexOf(arc);
        if (index >= 0)
        {
            _arcs.Remove(arc);
            for (int i = index; i < _arcs.Count; i++) _arcs[i]._InternalSetIndex(i);
        }
        arc._InternalSetGraph(null);
    }

    /// <summary>Removes an arc, and its nodes when they have no other one.</summary>
    public void RemoveArcAndNodesWithNoArcs(TArc arc)
    {
        (TNode source, TNode target) = (arc.SourceNode, arc.TargetNode);
        RemoveArc(arc);
        if (source.Arcs.IsEmpty) RemoveNode(source);
        if (target.Arcs.IsEmpty) RemoveNode(target);
    }

    /// <summary>Empties the graph only: what was in it stays connected.</summary>
    public void Clear()
    {
        _nodes.Clear();
        _arcs.Clear();
    }

    /// <summary>The first arc between two nodes, whichever way it leads.</summary>
    public TArc? GetArc(TNode sourceNode, TNode targetNode)
    {
        foreach (TArc arc in sourceNode.Arcs)
            if (ReferenceEquals(arc.GetOppositeNode(sourceNode), targetNode)) return arc;
        return null;
    }

    /// <summary>Takes over everything in another graph, which ends empty.</summary>
    public void AddGraph(Graph<TNode, TArc> graph)
    {
        foreach (TNode node in graph._nodes.ToList()) AddNode(node);
        foreach (TArc arc in graph._arcs.ToList())
        {
            arc._InternalSetGraph(this);
            arc._InternalSetIndex(_arcs.Count);
            _arcs.Add(arc);
        }
        graph.Clear();
    }
}
