/*
 * Shows a block to the deforming code as an IDeformedBlock, working out each answer from the
 * block's current nodes, models and neighbours when asked.
 */
namespace Zorvik.TrackNetwork;

public sealed partial class Block : IDeformedBlock
{
    /// <summary>
    /// The mark checks nothing at run time: without a track this yields null.
    /// </summary>
    IDeformedTrack IDeformedBlock.Track => Track!;
    SceneObject? IDeformedBlock.RoadModel => SubBlockModels.Road;
    BlockEnd IDeformedBlock.Start => ToEnd(VertexIn);
    BlockEnd IDeformedBlock.End => ToEnd(VertexOut);
    Matrix4x4 IDeformedBlock.StartFrame => BlockGraphUpdater.GetModelLocalToWorld(this);
    IDeformedBlock? IDeformedBlock.Previous => GetPreviousBlock();
    IDeformedBlock? IDeformedBlock.Next => GetNextBlock();

    private static BlockEnd ToEnd(BlockSplineNode node) =>
        new(node.RollAngle, node.RoadWidthRatio, node.LeftRoadSideWidthRatio, node.RightRoadSideWidthRatio);
}
