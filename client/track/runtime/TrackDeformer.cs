using System.Collections;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Builds the blocks of a track when its level starts, and tells everyone before and after.</summary>
public sealed class TrackDeformer : TrackPartComponent
{
    public delegate void TrackDelegate(Track track);
    public delegate void TrackContextDelegate(Track track, DeformContext context);

    [DtdSerializeField] private bool _tempDeformOnPlay = true;
    private readonly BlockDeformers _blockDeformers = new();
    private DeformContext _context = DeformContext.Default;
    private bool _isDeforming;

    /// <summary>A track is about to be built.</summary>
    public static TrackContextDelegate? StaticPreDeformEvent { get; set; }

    /// <summary>All blocks stand, but the track doesn't count as built yet.</summary>
    public static TrackContextDelegate? PostDeformBlocksEvent { get; set; }

    /// <summary>A track is complete.</summary>
    public static TrackContextDelegate? StaticPostDeformEvent { get; set; }

    /// <summary>This track is about to be built.</summary>
    public TrackDelegate? PreDeformEvent { get; set; }

    /// <summary>This track is complete.</summary>
    public TrackDelegate? PostDeformEvent { get; set; }

    public bool DeformOnPlay { get => _tempDeformOnPlay; set => _tempDeformOnPlay = value; }

    /// <summary>How the track was built last.</summary>
    public DeformContext Context => _context;
    public BlockDeformers BlockDeformers => _blockDeformers;

    /// <summary>Stays true once the track has been built.</summary>
    public bool Deformed { get; private set; }

    public override void Start() => TryDeformOnActivation();
    public override void OnLevelLoaded() => TryDeformOnActivation();

    public void Deform() => RoutineManager.Start(DeformRoutine(DeformContext.Default));

    public IEnumerator DeformRoutine(DeformContext context)
    {
        _isDeforming = true;
        _context = context.Clone();
        Track track = Track!;
        _blockDeformers.Create(track, _context);
        PreDeformEvent?.Invoke(track);
        StaticPreDeformEvent?.Invoke(track, _context);
        List<Block> blocks = track.Blocks.ToList();
        blocks.RemoveAll(static block => !block.Enabled);
        foreach (Block block in blocks)
        {
            block.Create(editor: false);
            if (_context.CalculateLightmaps) block.InitializeDeform(_context);
            block.SetValid();
        }
        track.BlocksMerger.CreateTopology();
        if (_context.MergeBlock(track)) track.BlocksMerger.MergeBlocks(_context);
        else BlockListDeformer.Deform(blocks, _context);
        track.Visibility.Initialize();
        PostDeformBlocksEvent?.Invoke(track, _context);
        ClearReferences(blocks);
        Deformed = true;
        PostDeformEvent?.Invoke(track);
        StaticPostDeformEvent?.Invoke(track, _context);
        foreach (Block block in blocks) block.Instances.Clear();
        _context.ClearMeshData();
        _blockDeformers.ClearCache();
        _isDeforming = false;
        yield break;
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        (PreDeformEvent, PostDeformEvent) = (null, null);
        _blockDeformers.Destroy();
    }

    /// <summary>A game builds its track once: the templates may go.</summary>
    private void ClearReferences(List<Block> blocks)
    {
        if (TrackTools.EditorMode) return;
        foreach (Block block in blocks) block.ClearReferences();
        _blockDeformers.Destroy();
    }

    private void TryDeformOnActivation()
    {
        if (!_isDeforming && !Deformed && (_tempDeformOnPlay || TrackTools.EditorMode)) Deform();
    }
}
