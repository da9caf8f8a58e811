/*
 * Hands a track to the generators through two interfaces, one for laying blocks and one for
 * choosing scenery. The laying members go on to the blocks, BlockFactory and TrackGenerator; the
 * scenery members go to SubBlockModelsEditor, Deformer and Settings. All are explicit, so a caller
 * needs a reference of the interface's type to reach them.
 */
using System.Collections;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.TrackNetwork;

// The interfaces for track generators.
public partial class Track : ILaidTrack, IDecoratedTrack
{
    int ILaidTrack.BlockCount => Blocks.Count;
    Vector3 ILaidTrack.StartDirection => Blocks.First.TangentIn.Normalized;

    /// <summary>
    /// There is one vertex more than there are blocks: with 3 blocks, 0 to 2 are their starts and 3
    /// is the end of the last.
    /// </summary>
    Vector3 ILaidTrack.GetVertexPosition(int index) => index < Blocks.Count ? Blocks[index].SourceNode.Position : Blocks.Last.TargetNode.Position;
    CubicBezier ILaidTrack.GetCurve(int blockIndex) => Blocks[blockIndex].GetBezier();
    float ILaidTrack.GetLocalCurvature(int blockIndex) => TrackGenerator.GetLocalCurvature(Blocks[blockIndex].SplineArc);
    void ILaidTrack.SetLocalCurvature(int blockIndex, float angleInDeg) => TrackGenerator.SetLocalCurvature(Blocks[blockIndex].SplineArc, angleInDeg);

    void ILaidTrack.RemoveAllBlocks() => BlockFactory.RemoveAllBlocks();
    void ILaidTrack.AddBlocks(int count) => BlockFactory.AddBlock(count);
    void ILaidTrack.SetStart(Vector3 position) => TrackGenerator.GetFirstVertex(this).SetPosition(position, update: true);
    void ILaidTrack.RemoveBlocksBehind(int blockIndex) => BlockFactory.DeletedBlocks([.. Blocks.Where(block => block.Index > blockIndex)]);

    IReadOnlyList<IDeformedBlock> IDecoratedTrack.Blocks => [.. Blocks];
    bool IDecoratedTrack.ShowObjects { get => Settings.ShowObjects; set => Settings.ShowObjects = value; }

    Func<IDeformedBlock, string, bool, IEnumerator?> IDecoratedTrack.CreateSideEditor()
    {
        var models = new SubBlockModelsEditor(this, null);
        return (block, name, isLeft) => models.SetPart(models.GetSideDesc(isLeft), name, isLeft ? 1 : 0, [(Block)block]);
    }

    IEnumerator IDecoratedTrack.DeformInvalidBlocks(Action<IDeformedBlock>? prepareBlock)
    {
        // An iterator's body waits for the first step, so Prepare is attached only then. The
        // finally also runs when the routine is disposed of halfway; left attached, Prepare would
        // go on calling prepareBlock in later deformations.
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

    IEnumerator IDecoratedTrack.DeformAll() => Deformer.DeformRoutine(new DeformContext { RebuildLocator = true, DisableVersionning = true });
}
