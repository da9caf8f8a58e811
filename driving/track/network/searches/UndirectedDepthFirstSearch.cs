/*
 * Walks the graph with an explicit stack, whose frames hold a node, the arc leading to it and its
 * depth. Step pops a frame, crosses its arc, visits the node and pushes its arcs. Nothing is
 * marked when pushed, so Step has to discard repeated arcs and nodes.
 */
namespace Zorvik.TrackNetwork;

/// <summary>Follows each path to its end before the next one. Every arc is reported once.</summary>
public class UndirectedDepthFirstSearch<TNode, TArc> : UndirectedSearch<TNode, TArc>
    where TNode : Node<TNode, TArc>, new()
    where TArc : Arc<TNode, TArc>
{
    private readonly record struct SearchFrame(TNode Node, TArc? Arc, int Depth);

    private readonly Stack<SearchFrame> _searchFrames = new();

    public override bool Finished => _searchFrames.Count == 0;

    public override void SetStartNode(TNode startNode) => _searchFrames.Push(new SearchFrame(startNode, null, 0));

    public override void Step()
    {
        (TNode node, TArc? arc, int depth) = _searchFrames.Pop();
        if (arc is not null)
        {
            if (IsVisitedArc(arc))
                return;
            // The node is the far end here, so arriving at the arc's source means crossing it
            // backwards.
            bool reversed = ReferenceEquals(arc.SourceNode, node);
            AddVisitedArc(arc, reversed);
            if (!OnVisitArc(arc, reversed))
                return;
        }
        // An arc that closes a loop ends here, already reported, without visiting its far node
        // twice.
        if (IsVisitedNode(node))
            return;
        AddVisitedNode(node, arc);
        VisitParameters.Depth = depth;
        if (!OnVisitNode(node))
            return;

        // The last arc on the stack is followed first.
        for (int i = node.Arcs.Count - 1; i >= 0; i--)
            _searchFrames.Push(new SearchFrame(node.Arcs[i].GetOppositeNode(node), node.Arcs[i], depth + 1));
    }

    public override void Clear()
    {
        base.Clear();
        _searchFrames.Clear();
    }
}
