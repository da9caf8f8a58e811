/*
 * Lets generators lay the road and decorate its sides through two explicitly implemented
 * interfaces, which work on the same blocks and vertices as the editing methods. Blocks must be
 * added before the start is set or read, because both use the first vertex. The deforming members
 * return routines that do nothing until they are run.
 */
using System.Collections;
using Zorvik.TrackNetwork;
using Zorvik.TrackNetwork.Generator;

namespace Zorvik.OlderTrack;

// The interfaces for track generators. The road isn't a ring while it is generated.
public sealed partial class Track : IGeneratedTrack, IDecoratedTrack
{
    int IGeneratedTrack.BlockCount => _blocks.Count;
    Vector3 IGeneratedTrack.StartDirection => FirstVertex.Forward;

    Vector3 IGeneratedTrack.GetVertexPosition(int index) => GetVertex(index).Position;

    CubicBezier IGeneratedTrack.GetCurve(int blockIndex) => GetBezier(blockIndex);

    float IGeneratedTrack.GetLocalCurvature(int blockIndex) => GetVertex(blockIndex).GetLocalCurvature();

    /// <summary>Bends a block and moves the next one. The rest of the road is updated when the next blocks are bent.</summary>
    void IGeneratedTrack.SetLocalCurvature(int blockIndex, float angleInDeg)
    {
        GetVertex(blockIndex).SetLocalCurvature(angleInDeg);
        // With 5 blocks the last vertex is 5, so bending block 3 updates vertex 4, but bending
        // block 4 updates none.
        if (blockIndex + 1 < LastVertexIndex)
            UpdateVertex(blockIndex + 1, computePosition: true);
    }

    void IGeneratedTrack.RemoveAllBlocks()
    {
        IsClosed = false;
        DeletedBlocks([.. _blocks]);
        // DeletedBlocks removes only the vertex after each block, so the first one would remain.
        // Without vertices, InsertBlockAt creates the first two itself.
        _vertices.Clear();
    }

    void IGeneratedTrack.AddBlocks(int count)
    {
        for (int i = 0; i < count; i++)
            AddBlock();
    }

    void IGeneratedTrack.SetStart(Vector3 position) => FirstVertex.SetPosition(position, isNextVertexFixed: false);

    /// <summary>
    /// The range is a copy, so DeletedBlocks can shorten _blocks while it goes through it. For the
    /// last block it is empty and nothing happens.
    /// </summary>
    void IGeneratedTrack.RemoveBlocksBehind(int blockIndex) => DeletedBlocks(_blocks[(blockIndex + 1)..]);

    IReadOnlyList<IDeformedBlock> IDecoratedTrack.Blocks => _blocks;
    bool IDecoratedTrack.ShowObjects
    {
        get => Settings.ShowObjects;
        set => Settings.ShowObjects = value;
    }

    Func<IDeformedBlock, string, bool, IEnumerator?> IDecoratedTrack.CreateSideEditor()
    {
        var models = new SubBlockModelsEditor();
        return (block, name, isLeft) =>
        {
            bool isSet = models.SetPart(models.GetSideDesc(isLeft), name, isLeft ? 1 : 0, [(Block)block]);
            // SetPart has already run to its end, so the empty enumerator only reports that a
            // model changed.
            return isSet ? Array.Empty<object>().GetEnumerator() : null;
        };
    }

    void IDecoratedTrack.Invalidate() => SetInvalid();

    IEnumerator IDecoratedTrack.DeformInvalidBlocks(Action<IDeformedBlock>? prepareBlock)
    {
        // Subscribed when the routine first runs. The event belongs to Block as a whole, so the
        // handler must be removed at the end.
        Block.PreDeformEvent += Prepare;
        try
        {
            yield return DeformInvalidBlocks(new DeformContext { SynchroneDeform = true }, int.MaxValue);
        }
        finally
        {
            Block.PreDeformEvent -= Prepare;
        }

        void Prepare(Block block, TrackNetwork.DeformContext context) => prepareBlock?.Invoke(block);
    }

    IEnumerator IDecoratedTrack.DeformAll() => DeformBlocks(new DeformContext { RebuildLocator = true });
}
