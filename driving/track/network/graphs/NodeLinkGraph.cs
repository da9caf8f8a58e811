using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Nodes with direct links between neighbours. A node's index is its position in the list.</summary>
public class NodeLinkGraph<TNode>
    where TNode : NodeLink<TNode>
{
    [DtdSerializeField]
    private readonly NodeLinkList<TNode> _nodes = new();

    public NodeLinkCollection<TNode> Nodes => _nodes;

    /// <summary>Returns the node's own list: changes affect the node.</summary>
    public NodeLinkList<TNode> GetLinks(TNode node) => node.LinkList;

    public void AddNode(TNode node) => InsertNode(_nodes.Count, node);

    public void InsertNode(int index, TNode node)
    {
        node._InternalSetGraph(this);
        _nodes.Insert(index, node);
        Renumber(index);
    }

    /// <summary>Removes a node from the graph and from its neighbours' lists. The node keeps its own list of neighbours.</summary>
    public void RemoveNode(TNode node)
    {
        for (int i = node.Links.Count - 1; i >= 0; i--)
            node.Links[i].LinkList.Remove(node);
        int index = _nodes.IndexOf(node);
        if (index >= 0)
        {
            _nodes.Remove(node);
            Renumber(index);
        }
        node._InternalSetGraph(null);
    }

    public void AddLink(TNode source, TNode target)
    {
        source.LinkList.Add(target);
        target.LinkList.Add(source);
    }

    public void RemoveLink(TNode source, TNode target)
    {
        source.LinkList.Remove(target);
        target.LinkList.Remove(source);
    }

    public void Clear() => _nodes.Clear();

    /// <summary>Moves all nodes from another graph to this one.</summary>
    public void AddGraph(NodeLinkGraph<TNode> graph)
    {
        foreach (TNode node in graph._nodes.ToList())
            AddNode(node);
        graph.Clear();
    }

    /// <summary>Sorts the nodes along their links, starting with the first node in the list.</summary>
    public void Reindex()
    {
        var order = new List<TNode>(_nodes.Count);
        var search = new UndirectedDepthFirstSearch<TNode>();
        search.VisitNode += (node, _) => order.Add(node);
        foreach (TNode node in _nodes)
            if (!search.IsVisitedNode(node))
                search.Visit(node);
        _nodes.Clear();
        foreach (TNode node in order)
            AddNode(node);
    }

    private void Renumber(int start)
    {
        for (int i = start; i < _nodes.Count; i++)
            _nodes[i]._InternalSetIndex(i);
    }
}
