/*
 * Walks the graph outwards from the start with a first-in, first-out queue of nodes and their
 * depths. SetStartNode fills the queue, then each Step takes one node, reports it and queues its
 * unvisited neighbours. Nodes count as visited once queued, so before VisitNode reports them.
 */
namespace Zorvik.TrackNetwork;

/// <summary>Visits the nodes closest to the start first, by the number of arcs.</summary>
public class UndirectedBreadthFirstSearch<TNode, TArc> : UndirectedSearch<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    private readonly record struct SearchFrame(TNode Node, int Depth);

    private readonly Queue<SearchFrame> _queue = new();

    public override bool Finished => _queue.Count == 0;

    public override void SetStartNode(TNode startNode)
    {
        AddVisitedNode(startNode, null);
        _queue.Enqueue(new SearchFrame(startNode, 0));
    }

    /// <summary>Visits the next node, then crosses those of its arcs that haven't been crossed yet.</summary>
    public override void Step()
    {
        (TNode node, int depth) = _queue.Dequeue();
        VisitParameters.Depth = depth;
        if (!OnVisitNode(node))
            return;
        foreach (TArc arc in node.Arcs)
        {
            if (IsVisitedArc(arc))
                continue;
            bool reversed = ReferenceEquals(arc.TargetNode, node);
            AddVisitedArc(arc, reversed);
            if (!OnVisitArc(arc, reversed))
                continue;
            TNode far = reversed ? arc.SourceNode : arc.TargetNode;
            if (IsVisitedNode(far))
                continue;
            // Marking the node now, not when it is dequeued, keeps a second arc from queuing it
            // again, and makes the first arc to reach it its parent.
            AddVisitedNode(far, arc);
            _queue.Enqueue(new SearchFrame(far, depth + 1));
        }
    }

    public override void Clear()
    {
        base.Clear();
        _queue.Clear();
    }
}
