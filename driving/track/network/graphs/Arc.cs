using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A connection from one node to another.</summary>
public abstract class Arc<TNode, TArc>(TNode sourceNode, TNode targetNode) : Item<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    [DtdSerializeField]
    private TNode _sourceNode = sourceNode;

    [DtdSerializeField]
    private TNode _targetNode = targetNode;

    public TArc This => (TArc)this;
    public TNode SourceNode => _sourceNode;
    public TNode TargetNode => _targetNode;

    /// <summary>Returns the node at the other end of the arc.</summary>
    public TNode GetOppositeNode(TNode node) => ReferenceEquals(node, _sourceNode) ? _targetNode : _sourceNode;

    /// <summary>Sets both nodes without changing their arc lists.</summary>
    internal void _InternalSetNodes(TNode sourceNode, TNode targetNode)
    {
        _sourceNode = sourceNode;
        _targetNode = targetNode;
    }

    /// <summary>Copies the arc's properties, but not its nodes.</summary>
    public virtual void CopyDataFrom(TArc arc) { }

    public virtual void Reverse() => (_sourceNode, _targetNode) = (_targetNode, _sourceNode);
}
