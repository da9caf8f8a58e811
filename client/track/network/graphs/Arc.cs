using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Leads from one node to another.</summary>
public abstract class Arc<TNode, TArc>(TNode sourceNode, TNode targetNode) : Item<TNode, TArc>
    where TNode : Node<TNode, TArc>, new() where TArc : Arc<TNode, TArc>
{
    [DtdSerializeField] private TNode _sourceNode = sourceNode;
    [DtdSerializeField] private TNode _targetNode = targetNode;

    public TArc This => (TArc)this;
    public TNode SourceNode => _sourceNode;
    public TNode TargetNode => _targetNode;

    /// <summary>The end that isn't this node. An arc that leads back to its node has that node at both ends.</summary>
    public TNode GetOppositeNode(TNode node) => ReferenceEquals(node, _sourceNode) ? _targetNode : _sourceNode;

    /// <summary>Leaves the arc lists of the nodes as they are.</summary>
    internal void _InternalSetNodes(TNode sourceNode, TNode targetNode) => (_sourceNode, _targetNode) = (sourceNode, targetNode);

    /// <summary>Takes over what the arc is like, not where it leads.</summary>
    public virtual void CopyDataFrom(TArc arc)
    {
    }

    public virtual void Reverse() => (_sourceNode, _targetNode) = (_targetNode, _sourceNode);
}
