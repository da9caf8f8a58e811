/*
 * Rebuilds parts of a track while it is edited. Invalidate, InvalidateZone and SetBounds only mark
 * blocks. A routine, started by Update or EditorAutoDeform, then collects the marked blocks and
 * their neighbours in a queue and builds a few in each pass. A full build stops this routine and
 * empties the queue.
 */
using System.Collections;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

// In tools, only changed blocks and those near them are rebuilt.
public sealed partial class TrackDeformer
{
    private const int BlocksAtOnce = 3;

    [DtdSerializeField]
    private bool _editorAutoDeform = true;

    /// <summary>The area that tools work on, initially a square of 4 km around the origin.</summary>
    [DtdSerializeField]
    private Bounds _bounds = new(Vector3.Zero, new Vector3(4000f, float.MaxValue, 4000f));
    /// <summary>
    /// The queue holds no duplicates or blocks disabled when added, but it can hold valid blocks,
    /// queued as neighbours.
    /// </summary>
    private readonly List<Block> _invalidBlocks = [];
    private RoutineEx? _editorAutoDeformRoutine;

    public Bounds Bounds => _bounds;

    /// <summary>The width of the square area, in metres.</summary>
    public float BoundsSize
    {
        get => _bounds.Size.X;
        set => SetBounds(new Bounds(_bounds.Center, new Vector3(value, float.MaxValue, value)));
    }

    public bool EditorAutoDeform
    {
        get => _editorAutoDeform;
        set
        {
            _editorAutoDeform = value;
            if (value)
                StartEditorAutoDeform();
            else
                StopEditorAutoDeform();
        }
    }

    /// <summary>
    /// Does nothing while a routine is stored, so Update can call it repeatedly.
    /// </summary>
    public void StartEditorAutoDeform() => _editorAutoDeformRoutine ??= RoutineManager.Start(EditorAutoDeformRoutine());

    public void StopEditorAutoDeform()
    {
        RoutineManager.Stop(_editorAutoDeformRoutine);
        _editorAutoDeformRoutine = null;
        // Queued neighbours are forgotten, but blocks still marked invalid are found again by the
        // next pass.
        _invalidBlocks.Clear();
    }

    /// <summary>Rebuilds changed blocks and their neighbours up to two blocks away.</summary>
    public IEnumerator DeformInvalidBlocks(DeformContext context, int maxBlockCount)
    {
        foreach (Block block in Track!.Blocks)
        {
            if (block.IsValid)
                continue;
            AddInvalidBlock(block);
            foreach (Block neighbour in block.Links)
            {
                // Invalid neighbours are skipped here, because the outer loop adds them itself.
                if (neighbour.IsValid)
                    AddInvalidBlock(neighbour);
                foreach (Block next in neighbour.Links)
                    if (next.IsValid)
                        AddInvalidBlock(next);
            }
        }
        // If only block 5 of a simple chain is invalid, blocks 3 to 7 are queued. With a limit of
        // 3, this pass builds three and the next one the other two.
        List<Block> blocks = _invalidBlocks[..Math.Min(maxBlockCount, _invalidBlocks.Count)];
        _invalidBlocks.RemoveRange(0, blocks.Count);
        foreach (Block block in blocks)
        {
            block.Create(editor: false);
            // Without this, the next pass would queue the block and its neighbours again.
            block.SetValid();
        }
        BlockListDeformer.Deform(Track, blocks, context);
        yield break;
    }

    public void AddInvalidBlock(Block block)
    {
        if (block.Enabled && !_invalidBlocks.Contains(block))
            _invalidBlocks.Add(block);
    }

    /// <summary>Returns the blocks with an end inside the bounds.</summary>
    public List<Block> FindBlock(Bounds bounds) =>
        [.. Track!.Blocks.Where(block => bounds.Contains(block.SourceNode.Position) || bounds.Contains(block.TargetNode.Position))];

    public static void Invalidate(IEnumerable<Block> blocks)
    {
        foreach (Block block in blocks)
            block.Invalidate();
    }

    public void InvalidateZone() => Invalidate(FindBlock(_bounds));

    /// <summary>Changes the area. Blocks that enter or leave it are rebuilt.</summary>
    public void SetBounds(Bounds bounds)
    {
        List<Block> former = FindBlock(_bounds);
        List<Block> now = FindBlock(bounds);
        _bounds = bounds;
        // If the area held blocks 1, 2, 3 and now holds 2, 3, 4, this marks 1 and 4. Blocks 2 and
        // 3 may still be rebuilt as neighbours.
        Invalidate(former.Except(now).Concat(now.Except(former)).ToList());
    }

    public override void Update()
    {
        if (TrackTools.EditorMode && _editorAutoDeform && Deformed)
            StartEditorAutoDeform();
    }

    public override void Reload() => RoutineManager.Start(ReloadRoutine());

    private IEnumerator EditorAutoDeformRoutine()
    {
        DeformContext context = DeformContext.Default.Clone();
        context.SynchroneDeform = true;
        context.LandmarkVisibility = Track!.Profile.LandmarkVisibility;
        while (true)
        {
            // DeformInvalidBlocks has no pause of its own, so this one spreads the passes over
            // time.
            yield return null;
            yield return DeformInvalidBlocks(context, BlocksAtOnce);
        }
    }

    private IEnumerator ReloadRoutine()
    {
        yield return null;
        // The component may have been removed from its track during the wait.
        if (Track is not { } track)
            yield break;
        // Marking the zone builds nothing by itself; the blocks wait for the editing routine.
        if (track.Profile.EnabledZoneDeformation)
            InvalidateZone();
        else
            Deform();
    }
}
