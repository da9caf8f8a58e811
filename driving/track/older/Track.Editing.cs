using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

// The methods for tools. They keep the track's spline and its blocks in agreement.
public sealed partial class Track
{
    private const int BlocksAtOnce = 3;

    private readonly List<int> _invalidBlocks = [];
    private RoutineEx? _autoDeformRoutine;

    /// <summary>Inserts a block, and a new vertex at its end.</summary>
    public Block InsertBlockAt(int index)
    {
        UndoRecord("Insert block");
        var holder = new SceneObject { IsStatic = true };
        holder.Transform.SetParent(Transform, keepWorldPlace: false);
        Block block = holder.AddComponent<Block>();
        block.Track = this;
        block.Index = index;
        Block? like = CurrentBlock;
        block._subBlockModels = like is null ? subBlocks : like.SubBlockModels;
        block._model = like is null ? _model : like.Model;
        bool isFirst = VertexCount == 0;
        if (isFirst)
        {
            AddVertex();
            AddVertex();
        }
        _blocks.Insert(index, block);
        block.Create(editor: true);
        float length = block.SubBlocks!.GetLength();
        if (length < float.Epsilon)
            length = Block.DefaultLength;
        float tangentLength = Block.ComputeTangentLength(length);
        if (isFirst)
        {
            foreach (SplineVertex vertex in Vertices)
            {
                vertex.TangentInLength = tangentLength;
                vertex.TangentOutLength = -tangentLength;
            }
            FirstVertex.InitialLocalForwardPosition = 0f;
            LastVertex.InitialLocalForwardPosition = length;
            UpdateVertex(0, computePosition: true);
        }
        else
        {
            SplineVertex start = GetVertex(index);
            InsertVertex(
                index + 1,
                new SplineVertex
                {
                    TangentInLength = tangentLength,
                    TangentOutLength = -tangentLength,
                    InitialLocalForwardPosition = length,
                    RollAngle = start.RollAngle,
                    LeftWidth = start.LeftWidth,
                    RightWidth = start.RightWidth,
                    SideWidth = start.SideWidth,
                }
            );
        }
        UpdateBlockIndexes();
        if (!block.Deformable)
            block.UpdateNotDeformableOut(isNextVertexFixed: false);
        return block;
    }

    public Block AddBlock() => InsertBlockAt(_blocks.Count);

    public void UpdateBlockIndexes()
    {
        for (int i = 0; i < _blocks.Count; i++)
        {
            _blocks[i].Index = i;
            _blocks[i].UpdateName();
        }
    }

    /// <summary>Removes blocks from their track, each with the vertex after it, and destroys them.</summary>
    public static void DeletedBlocks(List<Block> blocks)
    {
        if (blocks.Count == 0)
            return;
        Track track = blocks[0].Track;
        track.UndoRecord("Remove block");
        for (int i = blocks.Count - 1; i >= 0; i--)
        {
            track.RemoveVertexAt(blocks[i].Index + 1);
            track._blocks.Remove(blocks[i]);
            track.UpdateBlockIndexes();
        }
        foreach (Block block in blocks)
            DestroyNow(block.SceneObject);
    }

    /// <summary>Deletes the blocks among the given objects and removes them from the list.</summary>
    public static void DeleteObjects(List<SceneObject> selection)
    {
        List<Block> blocks = [.. selection.Select(static selected => selected.GetComponent<Block>()).OfType<Block>()];
        selection.RemoveAll(static selected => selected.GetComponent<Block>() is not null);
        DeletedBlocks(blocks);
    }

    /// <summary>Does nothing, because <see cref="DestroyableBehaviour.DeleteObjects"/> deletes nothing in a game.</summary>
    public void RemoveAllBlocks() => DestroyableBehaviour.DeleteObjects([.. _blocks.Select(static block => block.SceneObject)]);

    /// <summary>Computes the positions, bounds, tangents and widths of all blocks. These values are stored with the track.</summary>
    public void MeasureBlocks()
    {
        foreach (Block block in _blocks)
            block.Create(editor: true);
        foreach (Block block in _blocks)
        {
            block.UpdateBounds();
            block.ComputeSmoothTangents();
            block.UpdateWidths();
            block.Transform.Position = (block.VertexIn.Position + block.VertexOut.Position) * 0.5f;
        }
    }

    public void StartAutoDeform()
    {
        if (_autoDeformRoutine is { IsDone: false })
            return;
        _autoDeformRoutine = RoutineManager.Start(AutoDeformRoutine());
    }

    public void StopAutoDeform()
    {
        RoutineManager.Stop(_autoDeformRoutine);
        _autoDeformRoutine = null;
        _invalidBlocks.Clear();
    }

    /// <summary>Rebuilds the blocks whose ends have changed, and their neighbours.</summary>
    /// <param name="maxBlockCount">The maximum for this call. The remaining blocks follow in the next calls.</param>
    public IEnumerator DeformInvalidBlocks(DeformContext context, int maxBlockCount)
    {
        for (int i = 0; i < VertexCount; i++)
        {
            if (GetVertex(i).IsValid)
                continue;
            if (i >= 1)
                AddInvalidBlock(i - 1);
            if (i < _blocks.Count)
                AddInvalidBlock(i);
            if (i < VertexCount - 2)
                AddInvalidBlock(i + 1);
            if (i >= 2)
                AddInvalidBlock(i - 2);
            if (i <= 1 && IsClosed)
                AddInvalidBlock(_blocks.Count - 1);
            GetVertex(i).SetValid();
        }

        // Blocks may have been removed in the meantime.
        _invalidBlocks.RemoveAll(index => index < 0 || index >= _blocks.Count);
        _invalidBlocks.Sort();
        int count = Math.Min(maxBlockCount, _invalidBlocks.Count);
        List<Block> blocks = _invalidBlocks[..count].ConvertAll(index => _blocks[index]);
        _invalidBlocks.RemoveRange(0, count);
        foreach (Block block in blocks)
            block.Create(editor: false);
        yield return BlocksDeformer.Deform(blocks, context);
    }

    public void AddInvalidBlock(int index)
    {
        if (!_invalidBlocks.Contains(index))
            _invalidBlocks.Add(index);
    }

    public override void UndoRecord(string commandName)
    {
        base.UndoRecord(commandName);
        foreach (Block block in _blocks)
            block.UndoRecord(commandName);
    }

    /// <summary>
    /// Moves the other end of each rigid block that starts or ends at the changed vertex, so that the block keeps its shape. Doesn't move the end of
    /// the last block.
    /// </summary>
    public override void OnVertexChanged(int index)
    {
        base.OnVertexChanged(index);
        if (index < _blocks.Count && !_blocks[index].Deformable)
            _blocks[index].UpdateNotDeformableOut(isNextVertexFixed: true);
        if (index >= 1 && index <= _blocks.Count && !_blocks[index - 1].Deformable)
            _blocks[index - 1].UpdateNotDeformableIn();
    }

    public override bool RelativeRotationLocked(int index) => IsRigid(index);

    public override bool SlopeLocked(int index) => IsRigid(index == LastVertexIndex ? index - 1 : index);

    public override bool CurveVisible(int index) => !IsRigid(index);

    /// <summary>Returns whether tools show a vertex. The vertices inside a roundabout at an end of the track are hidden.</summary>
    public override bool VertexVisible(int index)
    {
        if (_blocks.Count == 0)
            return false;
        bool isInFirstRoundAbout = index == 0 && _blocks[0].IsRoundAbout;
        bool isInLastRoundAbout = index == LastVertexIndex && _blocks[^1].IsRoundAbout;
        return !isInFirstRoundAbout && !isInLastRoundAbout;
    }

    private bool IsRigid(int index) => index >= 0 && index < _blocks.Count && _blocks[index] is { SubBlocks: not null, Deformable: false };

    private IEnumerator AutoDeformRoutine()
    {
        DeformContext context = DeformContext.Default.Clone();
        context.SynchroneDeform = true;
        while (true)
        {
            yield return null;
            yield return DeformInvalidBlocks(context, BlocksAtOnce);
        }
    }
}
