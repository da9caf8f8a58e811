/*
 * Lets deformers read a block through IDeformedBlock; the explicit members are reachable only
 * through that interface and forward to the block's current state instead of storing copies.
 */
namespace Zorvik.TrackNetwork;

public sealed partial class Block : IDeformedBlock
{
    IDeformedTrack IDeformedBlock.Track => Track!;
    IBlockLocators IDeformedBlock.Locators => Locators;
    BlockEnd IDeformedBlock.Start => ToEnd(VertexIn);
    BlockEnd IDeformedBlock.End => ToEnd(VertexOut);
    Matrix4x4 IDeformedBlock.StartFrame => BlockGraphUpdater.GetModelLocalToWorld(this);
    IDeformedBlock? IDeformedBlock.Previous => GetPreviousBlock();
    IDeformedBlock? IDeformedBlock.Next => GetNextBlock();

    SceneObject? IDeformedBlock.GetSlot(int index) => SubBlockModels.GetSceneObject(index).Asset;

    /// <summary>
    /// Copies the node's values, so later changes to the node don't reach it.
    /// </summary>
    private static BlockEnd ToEnd(BlockSplineNode node) =>
        new(node.RollAngle, node.RoadWidthRatio, node.LeftRoadSideWidthRatio, node.RightRoadSideWidthRatio);
}
