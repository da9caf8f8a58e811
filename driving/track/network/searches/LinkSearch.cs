namespace Zorvik.TrackNetwork;

/// <summary>Searches linked nodes. Visits each node once, and stores the previous node on the path.</summary>
public abstract class UndirectedSearch<TNode>
    where TNode : NodeLink<TNode>
{
    private readonly VisitParameters _visitParameters = new();
    private readonly Dictionary<TNode, TNode?> _visitedNodes = [];

    public event NodeAction<TNode>? VisitNode;

    public VisitParameters VisitParameters => _visitParameters;

    /// <summary>Runs the search to its end. Clear it before starting again from a visited node.</summary>
    public abstract void Visit(TNode startNode);

    public virtual void Clear() => _visitedNodes.Clear();

    public bool IsVisitedNode(TNode node) => _visitedNodes.ContainsKey(node);

    public void AddVisitedNode(TNode node, TNode? parentNode) => _visitedNodes.Add(node, parentNode);

    public void RemoveVisitedNode(TNode node) => _visitedNodes.Remove(node);

    /// <summary>Returns the node from which a node was first reached, or null for the start.</summary>
    public TNode? GetParentNode(TNode node) => _visitedNodes.GetValueOrDefault(node);

    /// <summary>Calls the handlers and returns whether the search continues beyond a node.</summary>
    protected bool OnVisitNode(TNode node, int depth)
    {
        _visitParameters.Depth = depth;
        if (VisitNode is null)
            return true;
        _visitParameters.Clear();
        VisitNode(node, _visitParameters);
        if (!_visitParameters.IsStopped)
            return true;
        if (_visitParameters.RemoveFromVisitedOnStop)
            RemoveVisitedNode(node);
        return false;
    }
}

/// <summary>Visits the nodes closest to the start first. The links of a node are followed from the last to the first.</summary>
public class UndirectedBreadthFirstSearch<TNode> : UndirectedSearch<TNode>
    where TNode : NodeLink<TNode>
{
    private readonly record struct SearchFrame(TNode Node, int Depth);

    private readonly Queue<SearchFrame> _queue = new();

    public bool Finished => _queue.Count == 0;

    public void SetStartNode(TNode startNode)
    {
        AddVisitedNode(startNode, null);
        _queue.Enqueue(new SearchFrame(startNode, 0));
    }

    public void Step()
    {
        (TNode node, int depth) = _queue.Dequeue();
        if (!OnVisitNode(node, depth))
            return;
        for (int i = node.Links.Count - 1; i >= 0; i--)
        {
            TNode link = node.Links[i];
            if (IsVisitedNode(link))
                continue;
            AddVisitedNode(link, node);
            _queue.Enqueue(new SearchFrame(link, depth + 1));
        }
    }

    public override void Visit(TNode startNode)
    {
        SetStartNode(startNode);
        while (!Finished)
            Step();
    }

    public override void Clear()
    {
        base.Clear();
        _queue.Clear();
    }
}

/// <summary>Follows each path to its end before the next one. The links of a node are followed from the first to the last.</summary>
public class UndirectedDepthFirstSearch<TNode> : UndirectedSearch<TNode>
    where TNode : NodeLink<TNode>
{
    private readonly record struct SearchFrame(TNode Node, TNode? ParentNode, int Depth);

    private readonly Stack<SearchFrame> _searchFrames = new();

    public override void Visit(TNode startNode)
    {
        _searchFrames.Push(new SearchFrame(startNode, null, 0));
        while (_searchFrames.TryPop(out SearchFrame frame))
        {
            TNode node = frame.Node;
            if (IsVisitedNode(node))
                continue;
            AddVisitedNode(node, frame.ParentNode);
            if (!OnVisitNode(node, frame.Depth))
                continue;
            for (int i = node.Links.Count - 1; i >= 0; i--)
                _searchFrames.Push(new SearchFrame(node.Links[i], node, frame.Depth + 1));
        }
    }

    public override void Clear()
    {
        base.Clear();
        _searchFrames.Clear();
    }
}
