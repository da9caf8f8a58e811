namespace Zorvik.TrackNetwork;

/// <summary>The curves of a track's blocks. Joining or separating curves also connects or disconnects their blocks.</summary>
public sealed class BlockSplineGraph : RoadGraph<BlockSplineNode, BlockSplineArc>
{
    /// <summary>Marks all blocks as changed, so that they are rebuilt.</summary>
    public void Invalidate()
    {
        foreach (BlockSplineArc arc in Arcs)
            arc.Invalidate();
    }

    /// <summary>Merges the source node into the target node, and connects the first block at one node with the first block at the other.</summary>
    public override void Weld(BlockSplineNode source, BlockSplineNode target, bool postWeld)
    {
        if (ReferenceEquals(source, target))
            return;
        Block sourceBlock = source.Arcs.First.ParentBlock!;
        Block targetBlock = target.Arcs.First.ParentBlock!;
        sourceBlock.Connections.Replace(source, target);
        targetBlock.Track!.BlockLinkGraph.AddLink(sourceBlock, targetBlock);
        base.Weld(source, target, postWeld);
        if (!postWeld)
            return;
        sourceBlock.Create(editor: true);
        targetBlock.Create(editor: true);
    }

    /// <summary>
    /// Separates the first block at a node from the other blocks. Returns the new node of the other blocks, or null if there are none.
    /// </summary>
    /// <param name="splitFunction">Not used.</param>
    public override BlockSplineNode? Split(BlockSplineNode node, Func<BlockSplineArc, bool>? splitFunction, bool postSplit)
    {
        Block? first = node.GetFirstBlock();
        Block? second = node.GetSecondBlock();
        BlockSplineNode? newNode = base.Split(node, arc => !ReferenceEquals(arc.ParentBlock, first), postSplit);
        if (newNode is null || first is null)
            return newNode;
        if (second is not null)
        {
            first.Track!.BlockLinkGraph.RemoveLink(first, second);
            second.Connections.Replace(node, newNode);
        }
        if (postSplit)
        {
            first.Create(editor: true);
            second?.Create(editor: true);
        }
        return newNode;
    }

    public override void OnEditorWeld()
    {
        base.OnEditorWeld();
        Arcs.First.ParentBlock!.Track!.ReindexBlocks();
    }
}
