namespace Zorvik.TrackNetwork;

/// <summary>Visits each node once, and stores the arc that led to the node.</summary>
public abstract class UndirectedSearch<TNode, TArc> : IUndirectedSearch<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    private readonly Dictionary<TNode, TArc?> _visitedNodes = [];

    /// <summary>Whether no nodes are left to visit.</summary>
    public abstract bool Finished { get; }

    public abstract void SetStartNode(TNode startNode);
    public abstract void Step();

    /// <summary>Runs the search to its end. Clear it before starting again.</summary>
    public void Visit(TNode startNode)
    {
        SetStartNode(startNode);
        while (!Finished)
            Step();
    }

    public override void Clear()
    {
        base.Clear();
        _visitedNodes.Clear();
    }

    public override bool IsVisitedNode(TNode node) => _visitedNodes.ContainsKey(node);

    public override TArc? GetParentArc(TNode node) => _visitedNodes.GetValueOrDefault(node);

    public override void RemoveVisitedNode(TNode node) => _visitedNodes.Remove(node);

    public void AddVisitedNode(TNode node, TArc? parentArc) => _visitedNodes.Add(node, parentArc);
}
