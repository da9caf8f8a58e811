namespace Zorvik.TrackNetwork;

/// <summary>A point where blocks connect. Moving the point also moves the rigid blocks that are connected to it.</summary>
public sealed class BlockSplineNode : RoadNode<BlockSplineNode, BlockSplineArc>
{
    /// <summary>Whether any block at the node is enabled.</summary>
    public override bool Visible
    {
        get
        {
            foreach (BlockSplineArc arc in Arcs)
                if (arc.ParentBlock is { Enabled: true })
                    return true;
            return false;
        }
    }

    public override void SetPosition(Vector3 position, bool update)
    {
        if (update)
            TransformBlock(Matrix4x4.Translate(position - Position));
        else
            base.SetPosition(position, update: false);
    }

    public override void Transform(in Matrix4x4 matrix, bool update)
    {
        if (update)
            TransformBlock(matrix);
        else
            base.Transform(matrix, update: false);
    }

    /// <summary>Moves the node and all rigid blocks that are connected to it.</summary>
    public void TransformBlock(Matrix4x4 matrix)
    {
        var search = new UndirectedDepthFirstSearch<BlockSplineNode, BlockSplineArc>();
        search.VisitNode += (node, _) => node.Transform(matrix, update: false);
        search.VisitArc += static (arc, _, parameters) =>
        {
            if (arc.Deformable)
                parameters.Stop(removeFromVisited: false);
        };
        search.Visit(this);
    }

    /// <summary>Returns the block that ends at the node, otherwise the one that starts there.</summary>
    public Block? GetFirstBlock() => GetFirstArc(outwardFirst: false)?.ParentBlock;

    /// <summary>Returns the first block at the node other than <see cref="GetFirstBlock"/>.</summary>
    public Block? GetSecondBlock() => GetNextBlock(GetFirstBlock());

    public BlockSplineArc? GetFirstArcInBlock(Block? block)
    {
        foreach (BlockSplineArc arc in Arcs)
            if (ReferenceEquals(arc.ParentBlock, block))
                return arc;
        return null;
    }

    public BlockSplineArc? GetFirstArcInOtherBlock(Block? block)
    {
        foreach (BlockSplineArc arc in Arcs)
            if (!ReferenceEquals(arc.ParentBlock, block))
                return arc;
        return null;
    }

    public Block? GetNextBlock(Block? block) => GetFirstArcInOtherBlock(block)?.ParentBlock;
}
