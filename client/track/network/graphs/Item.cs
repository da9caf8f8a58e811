using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A node or an arc: it knows its graph and its place in the graph's list. Those of the memory profiler are others.</summary>
public abstract class Item<TNode, TArc> where TNode : Node<TNode, TArc>, new() where TArc : Arc<TNode, TArc>
{
    [DtdSerializeField] private int _index;
    [DtdSerializeField] private Graph<TNode, TArc>? _graph;

    public int Index => _index;

    /// <summary>The graph to which the item belongs; none before it joins one and after it leaves.</summary>
    public Graph<TNode, TArc>? Graph => _graph;

    internal void _InternalSetIndex(int index) => _index = index;
    internal void _InternalSetGraph(Graph<TNode, TArc>? graph) => _graph = graph;

    public override string ToString() => $"{GetType().Name} ({_index})";
}
