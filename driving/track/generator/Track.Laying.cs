/*
 * Lets generators work on a track through two interfaces instead of its own classes.
 * IGeneratedTrack lays and bends the road, while IDecoratedTrack lets the scenery step swap side
 * models and have the affected blocks deformed again. The members are explicit, so callers need an
 * interface reference, and they mostly pass the work to BlockFactory, Deformer or TrackGenerator.
 */
using System.Collections;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.TrackNetwork;

// The interfaces for track generators.
public partial class Track : IGeneratedTrack, IDecoratedTrack
{
    int IGeneratedTrack.BlockCount => Blocks.Count;
    Vector3 IGeneratedTrack.StartDirection => Blocks.First.TangentIn.Normalized;

    /// <summary>
    /// A track with n blocks has n + 1 vertices. With 5 blocks, indices 0 to 4 give block starts
    /// and 5 gives the end of the last block.
    /// </summary>
    Vector3 IGeneratedTrack.GetVertexPosition(int index) =>
        index < Blocks.Count ? Blocks[index].SourceNode.Position : Blocks.Last.TargetNode.Position;

    CubicBezier IGeneratedTrack.GetCurve(int blockIndex) => Blocks[blockIndex].GetBezier();

    float IGeneratedTrack.GetLocalCurvature(int blockIndex) => TrackGenerator.GetLocalCurvature(Blocks[blockIndex].SplineArc);

    void IGeneratedTrack.SetLocalCurvature(int blockIndex, float angleInDeg) =>
        TrackGenerator.SetLocalCurvature(Blocks[blockIndex].SplineArc, angleInDeg);

    void IGeneratedTrack.RemoveAllBlocks() => BlockFactory.RemoveAllBlocks();

    void IGeneratedTrack.AddBlocks(int count) => BlockFactory.AddBlock(count);

    void IGeneratedTrack.SetStart(Vector3 position) => TrackGenerator.GetFirstVertex(this).SetPosition(position, update: true);

    /// <summary>
    /// Keeps the given block: with index 3 on a track of 6 blocks, 4 and 5 go. The matches are
    /// collected first, so deleting can't disturb the enumeration.
    /// </summary>
    void IGeneratedTrack.RemoveBlocksBehind(int blockIndex) =>
        BlockFactory.DeletedBlocks([.. Blocks.Where(block => block.Index > blockIndex)]);

    IReadOnlyList<IDeformedBlock> IDecoratedTrack.Blocks => [.. Blocks];
    bool IDecoratedTrack.ShowObjects
    {
        get => Settings.ShowObjects;
        set => Settings.ShowObjects = value;
    }

    Func<IDeformedBlock, string, bool, IEnumerator?> IDecoratedTrack.CreateSideEditor()
    {
        var models = new SubBlockModelsEditor(this, null);
        return (block, name, isLeft) => models.SetPart(models.GetSideDesc(isLeft), name, isLeft ? 1 : 0, [(Block)block]);
    }

    IEnumerator IDecoratedTrack.DeformInvalidBlocks(Action<IDeformedBlock>? prepareBlock)
    {
        // Runs at the first step of the routine, not at the call. The event is static, so the
        // handler must be detached even if the routine fails or is disposed early.
        Block.PreDeformEvent += Prepare;
        try
        {
            yield return Deformer.DeformInvalidBlocks(new DeformContext { SynchroneDeform = true }, int.MaxValue);
        }
        finally
        {
            Block.PreDeformEvent -= Prepare;
        }

        void Prepare(Block block, DeformContext context) => prepareBlock?.Invoke(block);
    }

    IEnumerator IDecoratedTrack.DeformAll() =>
        Deformer.DeformRoutine(new DeformContext { RebuildLocator = true, DisableVersionning = true });
}
