/*
 * Builds and releases a track's blocks around a moving position while the game is playing. Start
 * updates the track's visibility and then either refreshes the running streamer or sets up a new
 * context and starts it. The nested Streamer carries out the work on the track's blocks, using the
 * _context that Start creates and ClearCaches drops. When the track is deformed again, streaming
 * is stopped beforehand and resumed at the camera afterwards.
 */
using Zorvik.Common;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Keeps only the visible part of a long track in memory.</summary>
public sealed class TrackStreaming : TrackPartComponent
{
    [DtdSerializeField]
    private bool _enabled;
    private readonly Streamer _streamer;
    /// <summary>
    /// Set from Start until ClearCaches. The streamer's callbacks read it without a null check, and
    /// OnDestroy takes null to mean that there is nothing to release.
    /// </summary>
    private DeformContext? _context;
    /// <summary>
    /// Carries the streamer's state from OnTrackPreDeform to OnTrackPostDeform, as Stop is called
    /// in between.
    /// </summary>
    private bool _wasStreaming;

    public TrackStreaming() => _streamer = new Streamer(this);

    /// <summary>Whether the track supports streaming.</summary>
    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public bool Active => _enabled && TrackTools.IsPlaying;
    /// <summary>
    /// False whenever streaming isn't active, even if the streamer still has work queued.
    /// </summary>
    public bool IsLoadingOrUnloading => Active && _streamer.HasWork;

    public StreamingStatus GetStatus(int rootMeshIndex) => _streamer.GetStatus(rootMeshIndex);

    /// <summary>Starts streaming at a position. Further calls continue from the new position.</summary>
    /// <param name="synchroneStart">Whether all visible blocks are built before the call returns.</param>
    public void Start(Vector3 position, Vector3 forward, bool synchroneStart)
    {
        // The pattern also fails for a missing track or deformer, so a call before the track is
        // deformed does nothing.
        if (!Active || Track is not { Deformer.Deformed: true })
            return;
        _streamer.SynchroneStart = synchroneStart;
        // The position is passed on only through Visibility, so this must come before the streamer
        // is updated or started.
        Track.Visibility.Update(position, forward);
        if (_streamer.IsRunning)
        {
            // A running streamer keeps its context and pools. Only its queues are renewed, and a
            // synchronous call also does an update at once instead of waiting for the next one.
            _streamer.UpdateQueues();
            if (synchroneStart)
                _streamer.Update();
        }
        else
        {
            // Blocks may remain from before the level was deactivated. Release them first.
            Stop();
            // Must follow Stop, which sets _context to null. Streaming is switched on in a clone,
            // so that the shared default context isn't marked as streaming.
            _context = DeformContext.Default.Clone();
            _context.Streaming = true;
            // Also has to come after Stop, because ClearCaches turns the pools off.
            FramePoolManager<Track>.Enabled = Track.Profile.EnabledPools;
            _streamer.Start();
        }
        // The flag holds for this call only, so later updates don't build everything at once.
        _streamer.SynchroneStart = false;
    }

    /// <summary>Starts streaming at the camera and follows it.</summary>
    public void ManualStart()
    {
        if (Track is null || Camera.Main is not { } camera)
            return;
        Track.Visibility.Enabled = true;
        Start(camera.Transform.Position, camera.Transform.Forward, synchroneStart: true);
    }

    /// <summary>Loads all meshes of a stored track, to avoid delays during a race.</summary>
    public static void PreCacheMeshData(DtdComponent holder, DeformContext context)
    {
        // A holder without an instance gives an empty list. GetMeshData is called for its effect
        // on the context, and its result is dropped.
        foreach (EngineObject? named in holder.DtdInstance?.Objects ?? [])
        {
            if (named is Mesh mesh)
                context.GetMeshData(mesh);
            // Meshes end here too, since they aren't scene objects. Templates without a compiled
            // object are skipped.
            if (named is not SceneObject template || TrackTools.GetCompiledObject(template) is not { } compiled)
                continue;
            // Inactive children are included, so meshes that are hidden at first are loaded as
            // well.
            foreach (MeshFilter filter in compiled.GetComponentsInChildren<MeshFilter>(includeInactive: true))
                if (filter.SharedMesh is { } seen)
                    context.GetMeshData(seen);
            foreach (MeshCollider collider in compiled.GetComponentsInChildren<MeshCollider>(includeInactive: true))
                if (collider.Mesh is { } touched)
                    context.GetMeshData(touched);
        }
    }

    /// <summary>Releases everything that was built.</summary>
    public void Stop()
    {
        // The streamer stops first, because its callbacks use the colliders and the context that
        // are cleared below.
        _streamer.Stop();
        Track!.MeshColliders.Clear();
        Track.Deformer.BlockDeformers.ClearCache();
        ClearCaches();
    }

    /// <summary>Ends the streaming. Built blocks are destroyed with the track.</summary>
    public override void OnDestroy()
    {
        base.OnDestroy();
        // Without a context, streaming never started or has already been stopped, so the caches
        // are left alone.
        if (_context is null)
            return;
        // Only the routines are ended here, unlike in Stop, which also clears the colliders and
        // the deformers' cache.
        _streamer.StopRoutines();
        ClearCaches();
    }

    /// <summary>Stops streaming before the track is rebuilt. Streaming starts again afterwards.</summary>
    protected override void OnTrackPreDeform(DeformContext context)
    {
        // Read before Stop, which ends the run that this records.
        _wasStreaming = _streamer.IsRunning;
        if (_wasStreaming)
            Stop();
    }

    protected override void OnTrackPostDeform(DeformContext context)
    {
        // Resumes at the main camera, not at the position last given to Start, and builds the
        // visible blocks before returning.
        if (_wasStreaming)
            ManualStart();
        _wasStreaming = false;
    }

    /// <summary>Clears the pools, which only streamed tracks use.</summary>
    private void ClearCaches()
    {
        // The pool manager is static, so this affects its users beyond this object. The method can
        // run without a context, as on the first Start.
        FramePoolManager<Track>.Instance.Clear();
        FramePoolManager<Track>.Enabled = false;
        DeformContext.Default.ClearMeshData();
        _context?.ClearMeshData();
        _context = null;
    }

    /// <summary>
    /// Holds no state of its own and reaches the track through the outer object at each call, so a
    /// context replaced by Start is picked up without a new Streamer.
    /// </summary>
    private sealed class Streamer(TrackStreaming streaming) : BlockStreamer(unloadDelay: 0.25f)
    {
        private Track Owner => streaming.Track!;

        protected override bool IsTrackAlive => streaming.Track?.Component is { IsActiveAndEnabled: true };
        protected override Transform Track => Owner.Transform!;
        protected override Transform Roots => Owner.BlocksMerger.RootBlockMeshes;
        protected override int ColliderCount => Owner.MeshColliders.MergeGroupCount;

        protected override List<IDeformedBlock> GetBlocks(int group) =>
            [.. Owner.BlocksMerger.Topologies[group].Where(static block => block.Enabled)];

        protected override void PreDeform(IDeformedBlock block) => ((Block)block).PreDeform(streaming._context!);

        /// <summary>
        /// The caller's flag picks one of the block's two sets of sub-blocks, and the chosen set
        /// must not be null.
        /// </summary>
        protected override void Deform(IDeformedBlock block, bool dynamic) =>
            (dynamic ? block.DynamicSubBlocks! : block.SubBlocks!).Deform(block, streaming._context!);

        protected override void PostDeform(IDeformedBlock block) => ((Block)block).PostDeform(streaming._context!);

        protected override void PrepareMerge(StreamingBlockMergeMeshesOperations merge, List<IDeformedBlock> blocks, SceneObject root) =>
            Owner.BlocksMerger.MergeBlocks(merge, blocks.ConvertAll(static block => (Block)block), root, streaming._context!);

        protected override void MergeCollider(int index, MeshCollider collider, Mesh mesh) =>
            Owner.MeshColliders.MergeGroup(index, collider, mesh);

        protected override void ReleaseCollider(MeshCollider collider) => Owner.MeshColliders.ReleaseCollider(collider);

        protected override void OnCollidersMerged()
        {
            Owner.MeshColliders.SendMeshColliderToMaterialUpdatedEvent();
            Owner.MeshColliders.Clear();
        }

        /// <summary>
        /// The group number isn't needed here, as the blocks of the group are passed along with it.
        /// </summary>
        protected override void OnGroupInstalled(int group, List<IDeformedBlock> blocks)
        {
            var installed = new NodeLinkList<Block>();
            foreach (IDeformedBlock block in blocks)
                installed.Add((Block)block);
            Block.PostInstall(installed, streaming._context!);
        }

        protected override void PreUninstall(IDeformedBlock block) => Block.PreUninstall((Block)block, streaming._context!);

        protected override void ClearDeform(IDeformedBlock block) => ((Block)block).ClearDeform();
    }
}
