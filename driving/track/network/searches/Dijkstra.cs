using System.Runtime.InteropServices;

namespace Zorvik.TrackNetwork;

/// <summary>Finds the path with the lowest cost to each node. Costs must not be negative.</summary>
public class Dijkstra<TNode, TArc> : IUndirectedSearch<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    private record struct NodeData(TNode Node, float Cost, TArc? ParentArc);

    private readonly Dictionary<TNode, int> _nodeToDataIndex = [];
    private readonly IndexedPriorityQueue _queue;
    private readonly List<NodeData> _datas;
    private readonly Func<TArc, float> _costFunction;

    public Dijkstra(Func<TArc, float> costFunction, int initialBufferSize)
    {
        _costFunction = costFunction;
        _datas = new List<NodeData>(initialBufferSize);
        _queue = new IndexedPriorityQueue(initialBufferSize, (a, b) => _datas[a].Cost.CompareTo(_datas[b].Cost));
    }

    public bool Finished => _queue.Count == 0;

    /// <summary>Runs the search to its end. Results of earlier runs stay until the search is cleared.</summary>
    public void Visit(TNode startNode)
    {
        SetStartNode(startNode);
        while (!Finished)
            Step();
    }

    /// <summary>Starts the search at a node. Calls the handlers of `VisitNode`, but they can't stop the search at this node.</summary>
    public void SetStartNode(TNode startNode)
    {
        _queue.Add(AddData(startNode, 0f, null));
        OnVisitNode(startNode);
    }

    /// <summary>Takes the pending node with the lowest cost, and follows its arcs.</summary>
    public void Step()
    {
        NodeData data = _datas[_queue.ExtractMin()];
        foreach (TArc arc in data.Node.Arcs)
        {
            if (IsVisitedArc(arc))
                continue;
            bool reversed = ReferenceEquals(arc.TargetNode, data.Node);
            AddVisitedArc(arc, reversed);
            if (OnVisitArc(arc, reversed))
                UpdateNode(reversed ? arc.SourceNode : arc.TargetNode, data.Cost + _costFunction(arc), arc);
        }
    }

    public bool HasCost(TNode node) => _nodeToDataIndex.ContainsKey(node);

    public float GetCost(TNode node) => _datas[_nodeToDataIndex[node]].Cost;

    public override bool IsVisitedNode(TNode node) => HasCost(node);

    public override TArc? GetParentArc(TNode node) => _nodeToDataIndex.TryGetValue(node, out int index) ? _datas[index].ParentArc : null;

    /// <summary>Does nothing, because <see cref="UpdateNode"/> removes nodes itself.</summary>
    public override void RemoveVisitedNode(TNode node) { }

    public override void Clear()
    {
        base.Clear();
        _datas.Clear();
        _nodeToDataIndex.Clear();
        _queue.Clear();
    }

    private void UpdateNode(TNode node, float cost, TArc arc)
    {
        if (_nodeToDataIndex.TryGetValue(node, out int index))
        {
            // The handlers of `VisitNode` must see the previous cost, so the new one is stored afterwards.
            if (!(cost < _datas[index].Cost) || !OnVisitNode(node))
                return;
            CollectionsMarshal.AsSpan(_datas)[index] = new NodeData(node, cost, arc);
            if (_queue.Contains(index))
                _queue.Update(index);
            else
                _queue.Add(index);
            return;
        }
        index = AddData(node, cost, arc);
        if (OnVisitNode(node))
            _queue.Add(index);
        else if (VisitParameters.RemoveFromVisitedOnStop)
        {
            _datas.RemoveAt(index);
            _nodeToDataIndex.Remove(node);
        }
    }

    private int AddData(TNode node, float cost, TArc? arc)
    {
        int index = _datas.Count;
        _datas.Add(new NodeData(node, cost, arc));
        _nodeToDataIndex.Add(node, index);
        return index;
    }
}
