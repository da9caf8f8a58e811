namespace Zorvik.TrackNetwork;

/// <summary>The curves that the blocks of a track lie on. Joining and cutting them does the same to the blocks.</summary>
public sealed class BlockSplineGraph : RoadGraph<BlockSplineNode, BlockSplineArc>
{
    /// <summary>Every block has to be built again.</summary>
    public void Invalidate()
    {
        foreach (BlockSplineArc arc in Arcs) arc.Invalidate();
    }

    /// <summary>Joins the first block of one node to the first block of another, at the second node.</summary>
    public override void Weld(BlockSplineNode source, BlockSplineNode target, bool postWeld)
    {
        if (ReferenceEquals(source, target)) return;
        Block sourceBlock = source.Arcs.First.ParentBlock!, targetBlock = target.Arcs.First.ParentBlock!;
        sourceBlock.Connections.Replace(source, target);
        targetBlock.Track!.BlockLinkGraph.AddLink(sourceBlock, targetBlock);
        base.Weld(source, target, postWeld);
        if (!postWeld) return;
        sourceBlock.Create(editor: true);
        targetBlock.Create(editor: true);
    }

    /// <summary>Cuts the other blocks at a node off its first. None when there are no others.</summary>
    /// <param name="splitFunction">Has no say here.</param>
    public override BlockSplineNode? Split(BlockSplineNode node, Func<BlockSplineArc, bool>? splitFunction, bool postSplit)
    {
        Block? first = node.GetFirstBlock(), second = node.GetSecondBlock();
        BlockSplineNode? newNode = base.Split(node, arc => !ReferenceEquals(arc.ParentBlock, first), postSplit);
        if (newNode is null || first is null) return newNode;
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
