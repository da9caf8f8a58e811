using System.Collections;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

public delegate void TrackContextDelegate(Track track, DeformContext context);

/// <summary>Builds the blocks of a track when its level starts, and tells everyone before and after.</summary>
public sealed class TrackDeformer : TrackPartComponent
{
    [DtdSerializeField] private bool _tempDeformOnPlay = true;
    private readonly BlockDeformers _blockDeformers = new();
    private DeformContext _context = DeformContext.Default;
    private bool _isDeforming;

    /// <summary>A track is about to be built.</summary>
    public static TrackContextDelegate? StaticPreDeformEvent { get; set; }

    /// <summary>A track is complete.</summary>
    public static TrackContextDelegate? StaticPostDeformEvent { get; set; }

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
        _blockDeformers.Create(Track!, _context);
        StaticPreDeformEvent?.Invoke(Track!, _context);
        foreach (Block block in Track!.Blocks)
        {
            if (!block.Enabled) continue;
            block.Create(editor: false);
            block.SetValid();
        }
        Deformed = true;
        StaticPostDeformEvent?.Invoke(Track, _context);
        _blockDeformers.ClearCache();
        _isDeforming = false;
        yield break;
    }

    private void TryDeformOnActivation()
    {
        if (!_isDeforming && !Deformed && (_tempDeformOnPlay || TrackTools.EditorMode)) Deform();
    }
}
