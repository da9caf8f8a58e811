using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

public enum StreamingStatus
{
    Notloaded = 0,
    Loaded = 1,
    Loading = 2,
    Unloading = 3,
}

/// <summary>
/// Keeps only what is shown of a long track: groups of blocks are built as they come into view and given back to pools when they leave it.
/// </summary>
public sealed partial class TrackStreaming : TrackPartComponent
{
    /// <summary>What stands for one group of blocks, with all that it took from the pools.</summary>
    private sealed class RootMesh
    {
        public readonly List<SceneObject> Renderers = [], Colliders = [];
        public StreamingStatus Status;
    }

    [DtdSerializeField] private bool _enabled;
    private readonly List<RootMesh> _streamingStatus = [];
    private readonly Queue<int> _blocksToLoad = [], _blocksToUnload = [];
    private RoutineEx? _updateStreamingRoutine, _loadBlocksRoutine, _unloadBlocksRoutine;
    private DeformContext? _context;

    /// <summary>The current start wants everything at once.</summary>
    private bool _synchroneStart;

    /// <summary>Nothing is taken away while a group is being built.</summary>
    private bool _loadindColliders;
    private bool _wasStreaming;

    /// <summary>The track is one that streams.</summary>
    public bool Enabled { get => _enabled; set => _enabled = value; }
    public bool Active => _enabled && TrackTools.IsPlaying;
    public bool IsLoadingOrUnloading => Active && _blocksToLoad.Count + _blocksToUnload.Count > 0;

    private bool IsRunning => _updateStreamingRoutine is { IsDone: false };
    private bool IsTrackAlive => Track?.Component is { IsActiveAndEnabled: true };

    public StreamingStatus GetStatus(int rootMeshIndex) => _streamingStatus[rootMeshIndex].Status;

    /// <summary>Shows the track from a place. Called again, it goes on from there.</summary>
    /// <param name="synchroneStart">Everything that can be seen stands when the call returns.</param>
    public void Start(Vector3 position, Vector3 forward, bool synchroneStart)
    {
        if (!Active || Track is not { Deformer.Deformed: true }) return;
        _synchroneStart = synchroneStart;
        Track.Visibility.Update(position, forward);
        if (IsRunning)
        {
            UpdateQueues(Track.BlocksMerger.RootBlockMeshes);
            if (synchroneStart)
            {
                _loadBlocksRoutine?.Update();
                _unloadBlocksRoutine?.Update();
            }
        }
        else
        {
            // A level that slept has ended the routines, but not what they built.
            Stop();
            Prepare();
            _updateStreamingRoutine = RoutineManager.Start(UpdateStreaming());
            _loadBlocksRoutine = RoutineManager.Start(LoadBlocks(_context!));
            _unloadBlocksRoutine = RoutineManager.Start(UnloadBlocks());
        }
        _synchroneStart = false;
    }

    /// <summary>Begins where the camera is, and follows it.</summary>
    public void ManualStart()
    {
        if (Track is null || Camera.Main is not { } camera) return;
        Track.Visibility.Enabled = true;
        Start(camera.Transform.Position, camera.Transform.Forward, synchroneStart: true);
    }

    /// <summary>Gives back everything that was built.</summary>
    public void Stop()
    {
        StopRoutines();
        for (int i = 0; i < _streamingStatus.Count; i++)
            if (_streamingStatus[i].Status != StreamingStatus.Notloaded) Release(i);
        _streamingStatus.Clear();
        Track!.MeshColliders.Clear();
        Track.Deformer.BlockDeformers.ClearCache();
        ClearCaches();
    }

    /// <summary>Notes which groups came into view and which left it.</summary>
    public void UpdateQueues(Transform rootBlockMeshes)
    {
        for (int i = 0; i < _streamingStatus.Count; i++)
        {
            RootMesh root = _streamingStatus[i];
            bool isShown = rootBlockMeshes.GetChild(i).SceneObject.ActiveSelf;
            if (isShown && root.Status == StreamingStatus.Notloaded)
            {
                root.Status = StreamingStatus.Loading;
                _blocksToLoad.Enqueue(i);
            }
            else if (!isShown && root.Status == StreamingStatus.Loaded)
            {
                root.Status = StreamingStatus.Unloading;
                _blocksToUnload.Enqueue(i);
            }
        }
    }

    /// <summary>What was built goes with the track.</summary>
    public override void OnDestroy()
    {
        base.OnDestroy();
        if (_context is null) return;
        StopRoutines();
        ClearCaches();
    }

    /// <summary>The groups are about to be made anew.</summary>
    protected override void OnTrackPreDeform(DeformContext context)
    {
        _wasStreaming = IsRunning;
        if (_wasStreaming) Stop();
    }

    protected override void OnTrackPostDeform(DeformContext context)
    {
        if (_wasStreaming) ManualStart();
        _wasStreaming = false;
    }

    private void StopRoutines()
    {
        RoutineManager.Stop(_updateStreamingRoutine);
        RoutineManager.Stop(_loadBlocksRoutine);
        RoutineManager.Stop(_unloadBlocksRoutine);
        (_updateStreamingRoutine, _loadBlocksRoutine, _unloadBlocksRoutine) = (null, null, null);
        _blocksToLoad.Clear();
        _blocksToUnload.Clear();
        _loadindColliders = false;
    }

    /// <summary>The pools of this work serve tracks that stream only.</summary>
    private void ClearCaches()
    {
        FramePoolManager<Track>.Instance.Clear();
        FramePoolManager<Track>.Enabled = false;
        DeformContext.Default.ClearMeshData();
        _context?.ClearMeshData();
        _context = null;
    }
}
