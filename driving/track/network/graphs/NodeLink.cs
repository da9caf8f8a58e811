using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A graph node that refers to its neighbours directly, without an <see cref="Arc{TNode, TArc}"/> between them.</summary>
public abstract class NodeLink<TNode>
    where TNode : NodeLink<TNode>
{
    [DtdSerializeField]
    private readonly NodeLinkList<TNode> _links = new();

    [DtdSerializeField]
    private int _index;

    [DtdSerializeField]
    private NodeLinkGraph<TNode>? _graph;

    public NodeLinkCollection<TNode> Links => _links;
    public int Index => _index;
    public NodeLinkGraph<TNode>? Graph => _graph;

    internal NodeLinkList<TNode> LinkList => _links;

    public bool HasLink(TNode targetNode) => _links.Contains(targetNode);

    internal void _InternalSetIndex(int index) => _index = index;

    internal void _InternalSetGraph(NodeLinkGraph<TNode>? graph) => _graph = graph;
}
