using System.Collections;
using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Builds the blocks of a track when its level starts, and raises events before and afterwards.</summary>
public sealed partial class TrackDeformer : TrackPartComponent
{
    /// <summary>The key of the text on the loading screen while the track is built.</summary>
    public const string OperationName = "MENU_GENERATETRACK";

    /// <summary>The number of blocks created per frame while a long, streamed track is built.</summary>
    private const int BlocksPerFrame = 16;

    [DtdSerializeField]
    private bool _tempDeformOnPlay = true;
    private readonly BlockDeformers _blockDeformers = new();
    private DeformContext _context = DeformContext.Default;
    private IAsyncOperation? _currentDeformOperation;

    public bool DeformOnPlay
    {
        get => _tempDeformOnPlay;
        set => _tempDeformOnPlay = value;
    }

    /// <summary>The settings of the last build.</summary>
    public DeformContext Context => _context;
    public BlockDeformers BlockDeformers => _blockDeformers;

    /// <summary>Whether the track has been built. Reset only when building it again fails.</summary>
    public bool Deformed { get; private set; }

    /// <summary>Whether the last build failed, so that there is no track to wait for.</summary>
    public bool HasFailed { get; private set; }

    public override void Start() => TryDeformOnActivation();

    public override void OnLevelLoaded() => TryDeformOnActivation();

    /// <summary>Builds the whole track. In a running game, the operation is queued.</summary>
    public void Deform()
    {
        StopCurrentDeform();
        if (!TrackTools.IsPlaying)
        {
            _currentDeformOperation = new IAsyncOperation(DeformOrReport(), "");
            _currentDeformOperation.Execute();
            return;
        }
        if (IsFinal)
        {
            Logger.LogWarning(nameof(TrackDeformer), "The track can't be built again, because its templates have been released.");
            return;
        }
        _currentDeformOperation = AsyncOperationManager.Instance.AddQueuedOperation(DeformOrReport(), OperationName);
        _currentDeformOperation.ShowProgression = true;
    }

    /// <summary>Aborts the running build. A build that is still in the queue will run anyway.</summary>
    public void StopCurrentDeform()
    {
        _currentDeformOperation?.Abort();
        _currentDeformOperation = null;
    }

    public IEnumerator DeformRoutine() => DeformRoutine(DeformContext.Default);

    public IEnumerator DeformRoutine(DeformContext context)
    {
        Track track = Track!;
        _context = context.Clone();
        _context.Streaming = track.Streaming.Active;
        _context.LandmarkVisibility |= track.Profile.LandmarkVisibility;
        _blockDeformers.Create(track, _context);
        if (TrackTools.EditorMode)
        {
            StopEditorAutoDeform();
            ClearDeform();
        }
        PreDeformEvent?.Invoke(track);
        StaticPreDeformEvent?.Invoke(track, _context);
        yield return InvokeEventRoutine(PreDeformBlocksAsyncEvent);

        List<Block> blocks = GetEnabledBlocks();
        for (int i = 0; i < blocks.Count; i++)
        {
            if (_context.Streaming && i % BlocksPerFrame == 0)
                yield return null;
            blocks[i].Create(editor: false);
            if (_context.Streaming || _context.CalculateLightmaps)
                blocks[i].InitializeDeform(_context);
        }
        if (_context.Streaming)
            yield return null;
        yield return InvokeEventRoutine(PostCreateBlocksAsyncEvent);

        SetValid();
        track.BlocksMerger.CreateTopology();
        if (_context.MergeBlock(track))
            track.BlocksMerger.MergeBlocks(_context);
        else if (_editorAutoDeform || TrackTools.IsPlaying)
            BlockListDeformer.Deform(track, blocks, _context);
        track.Visibility.Initialize();
        PostDeformBlocksEvent?.Invoke(track, _context);
        yield return InvokeEventRoutine(PostDeformBlocksAsyncEvent);

        // An exception in a nested routine doesn't end this one, so check for a failure.
        if (_currentDeformOperation is { IsSuccessFull: false })
            yield break;
        ClearReferences(blocks);
        Deformed = true;
        PostDeformEvent?.Invoke(track);
        StaticPostDeformEvent?.Invoke(track, _context);
        foreach (Block block in blocks)
            block.Instances.Clear();
        _context.ClearMeshData();
        _blockDeformers.ClearCache();
    }

    public void ClearDeform()
    {
        foreach (Block block in Track!.Blocks)
            block.ClearDeform();
    }

    public void SetValid()
    {
        foreach (Block block in Track!.Blocks)
            block.SetValid();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        StopCurrentDeform();
        StopEditorAutoDeform();
        PreDeformEvent = null;
        PostDeformEvent = null;
        _blockDeformers.Destroy();
    }

    /// <summary>Whether the track can't be built again, because its templates have been released.</summary>
    private bool IsFinal => Deformed && TrackTools.IsPlaying && !Track!.Streaming.Active;

    private List<Block> GetEnabledBlocks() => [.. Track!.Blocks.Where(static block => block.Enabled)];

    private void TryDeformOnActivation()
    {
        bool isDeforming = _currentDeformOperation is { IsDone: false };
        bool isRequested = _tempDeformOnPlay || TrackTools.EditorMode;
        if (isRequested && !isDeforming && !Deformed)
            Deform();
    }

    /// <summary>Builds the track. If this fails, the player sees an error and returns to the menu.</summary>
    private IEnumerator DeformOrReport()
    {
        // While the operation was queued, the track may have been destroyed or built by another call.
        if (Track is null || IsFinal)
            yield break;
        HasFailed = false;
        yield return DeformRoutine();
        if (_currentDeformOperation is not { } operation || operation.IsSuccessFull)
            yield break;
        HasFailed = true;
        Deformed = false;
        ReportFailure(nameof(TrackDeformer), Track?.SceneObject?.Name, operation.Error);
    }

    internal static void ReportFailure(string reporter, string? track, string? error)
    {
        Logger.LogError(reporter, $"The track {track} could not be built: {error}");
        TrackPlugin.Proxy.ShowBuildError();
    }

    /// <summary>Releases the templates, because a game builds its track only once. Streamed tracks keep them.</summary>
    private void ClearReferences(List<Block> blocks)
    {
        if (TrackTools.EditorMode || _context.Streaming)
            return;
        foreach (Block block in blocks)
            block.ClearReferences();
        _blockDeformers.Destroy();
    }
}
