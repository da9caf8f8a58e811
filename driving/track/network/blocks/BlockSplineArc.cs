/*
 * Passes changes of a curve on to the block that owns it and to the blocks connected at its ends.
 * Slope lock, deformability and anchoring are read from ParentBlock on each access, so the curve
 * stores no copy of them. The tangent setters first turn the connected rigid blocks through
 * BlockSplineNode.TransformBlock, then hand the tangent to the base class.
 */
namespace Zorvik.TrackNetwork;

/// <summary>The curve of a block. Rotating the curve at one end also rotates the rigid blocks that are connected there.</summary>
public sealed class BlockSplineArc : RoadArc<BlockSplineNode, BlockSplineArc>
{
    public BlockSplineArc(BlockSplineNode sourceNode, BlockSplineNode targetNode, Block parentBlock)
        : base(sourceNode, targetNode) => ParentBlock = parentBlock;

    public override bool Visible => ParentBlock is { Deformable: true, Enabled: true };
    public override bool SlopeLocked => !ParentBlock!.Deformable;
    public override bool Deformable => ParentBlock!.Deformable;
    public override bool Anchor => ParentBlock!.Anchor;

    public override Vector3 GetPivotPosition()
    {
        List<BlockSplineNode> connections = ParentBlock!.Connections;
        Vector3 sum = Vector3.Zero;
        foreach (BlockSplineNode node in connections)
            sum += node.Position;
        return sum / connections.Count;
    }

    /// <summary>Marks the block as changed, so that it is rebuilt.</summary>
    public override void Invalidate()
    {
        base.Invalidate();
        ParentBlock?.Invalidate();
    }

    public override void SetTangentIn(Vector3 tangent, bool update)
    {
        // TangentIn must still be the old tangent here, because the turn is measured from it to
        // the new one.
        if (update)
            tangent = RotateBlocks(SourceNode, TangentIn, tangent);
        base.SetTangentIn(tangent, update);
    }

    public override void SetTangentOut(Vector3 tangent, bool update)
    {
        if (update)
            tangent = RotateBlocks(TargetNode, TangentOut, tangent);
        base.SetTangentOut(tangent, update);
    }

    /// <summary>
    /// Pivots around the node, so the node itself stays in place. On a slope-locked node, Y is
    /// cleared before the turn is computed, so blocks and returned tangent agree: (3, 4, 0) becomes
    /// (3, 0, 0).
    /// </summary>
    private static Vector3 RotateBlocks(BlockSplineNode node, Vector3 from, Vector3 to)
    {
        if (node.SlopeLocked)
            to.Y = 0f;
        Quaternion turn = Quaternion.FromToRotation(from.Normalized, to.Normalized);
        node.TransformBlock(Matrix4x4Extensions.RotateAround(node.Position, turn));
        return to;
    }
}
