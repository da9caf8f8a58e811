using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Nodes that are connected by arcs. The index of each node and arc is its position in the graph's list.</summary>
public class Graph<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    [DtdSerializeField]
    private readonly NodeList<TNode> _nodes = new();

    [DtdSerializeField]
    private readonly ArcList<TArc> _arcs = new();

    public NodeCollection<TNode> Nodes => _nodes;
    public ArcCollection<TArc> Arcs => _arcs;

    /// <summary>Returns the node's own list: changes affect the node.</summary>
    public ArcList<TArc> GetArcs(TNode node) => node.ArcList;

    public void AddNode(TNode node)
    {
        node._InternalSetGraph(this);
        node._InternalSetIndex(_nodes.Count);
        _nodes.Add(node);
    }

    /// <summary>Removes a node and its arcs.</summary>
    public void RemoveNode(TNode node)
    {
        for (int i = node.Arcs.Count - 1; i >= 0; i--)
        {
            // An arc from a node to itself is in the list twice.
            if (i < node.Arcs.Count)
                RemoveArc(node.Arcs[i]);
        }
        int index = _nodes.IndexOf(node);
        if (index >= 0)
        {
            _nodes.Remove(node);
            for (int i = index; i < _nodes.Count; i++)
                _nodes[i]._InternalSetIndex(i);
        }
        node._InternalSetGraph(null);
    }

    /// <summary>Adds an arc to the graph and to its two nodes.</summary>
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
            for (int i = index; i < _arcs.Count; i++)
                _arcs[i]._InternalSetIndex(i);
        }
        arc._InternalSetGraph(null);
    }

    /// <summary>Removes an arc. Its nodes are removed, too, if they have no other arc.</summary>
    public void RemoveArcAndNodesWithNoArcs(TArc arc)
    {
        TNode source = arc.SourceNode;
        TNode target = arc.TargetNode;
        RemoveArc(arc);
        if (source.Arcs.IsEmpty)
            RemoveNode(source);
        if (target.Arcs.IsEmpty)
            RemoveNode(target);
    }

    /// <summary>Clears the lists of nodes and arcs. The nodes and arcs stay connected.</summary>
    public void Clear()
    {
        _nodes.Clear();
        _arcs.Clear();
    }

    /// <summary>Returns the first arc between two nodes, in either direction.</summary>
    public TArc? GetArc(TNode sourceNode, TNode targetNode)
    {
        foreach (TArc arc in sourceNode.Arcs)
            if (ReferenceEquals(arc.GetOppositeNode(sourceNode), targetNode))
                return arc;
        return null;
    }

    /// <summary>Moves everything from another graph to this one.</summary>
    public void AddGraph(Graph<TNode, TArc> graph)
    {
        foreach (TNode node in graph._nodes.ToList())
            AddNode(node);
        foreach (TArc arc in graph._arcs.ToList())
        {
            arc._InternalSetGraph(this);
            arc._InternalSetIndex(_arcs.Count);
            _arcs.Add(arc);
        }
        graph.Clear();
    }

    /// <summary>Merges one node into another. Arcs between the two nodes are removed.</summary>
    /// <param name="postWeld">Whether subclasses rebuild the affected parts.</param>
    public virtual void Weld(TNode source, TNode target, bool postWeld)
    {
        if (ReferenceEquals(source, target))
            return;
        for (int i = source.Arcs.Count - 1; i >= 0; i--)
        {
            TArc arc = source.Arcs[i];
            if (ReferenceEquals(arc.GetOppositeNode(source), target))
            {
                RemoveArc(arc);
                continue;
            }
            if (ReferenceEquals(arc.SourceNode, source))
                arc._InternalSetNodes(target, arc.TargetNode);
            else
                arc._InternalSetNodes(arc.SourceNode, target);
            target.ArcList.Add(arc);
        }
        source.ArcList.Clear();
        RemoveNode(source);
    }

    /// <summary>Moves arcs of a node to a new copy of the node. Returns the copy, or null if no arc was moved.</summary>
    /// <param name="splitFunction">Selects the arcs to move. If null, only the last arc is moved.</param>
    /// <param name="postSplit">Whether subclasses rebuild the affected parts.</param>
    public virtual TNode? Split(TNode node, Func<TArc, bool>? splitFunction, bool postSplit)
    {
        TNode? newNode = null;
        for (int i = node.Arcs.Count - 1; i >= 0; i--)
        {
            TArc arc = node.Arcs[i];
            if (splitFunction is not null && !splitFunction(arc))
                continue;
            if (newNode is null)
            {
                newNode = node.Clone();
                AddNode(newNode);
            }
            if (ReferenceEquals(arc.SourceNode, node))
                arc._InternalSetNodes(newNode, arc.TargetNode);
            else
                arc._InternalSetNodes(arc.SourceNode, newNode);
            node.ArcList.Remove(arc);
            newNode.ArcList.Add(arc);
            if (splitFunction is null)
                break;
        }
        return newNode;
    }
}
