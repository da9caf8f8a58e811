using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Keeps only the visible part of a long track in memory.</summary>
public sealed class TrackStreaming(Track track) : BlockStreamer(unloadDelay: 1f)
{
    private static readonly PropertyId _lightmapId = Lightmaps.TextureName;

    private readonly PropertyBlock _block = new();
    private DeformContext? _context;

    /// <summary>Whether the track supports streaming.</summary>
    public bool Enabled { get; set; }
    public bool Active => Enabled && TrackTools.IsPlaying;

    /// <summary>Whether the first group of blocks still has to be loaded. Until then, the camera's movement doesn't show or hide blocks.</summary>
    public bool IsPreLoading => Active && (SynchroneStart || !IsRunning);

    protected override bool IsTrackAlive => track != null && track.IsActiveAndEnabled;
    protected override Transform Track => track.Transform;
    protected override Transform Roots => track.RootBlockMeshes;
    protected override int ColliderCount => track.MeshColliders.MergeGroupCount;

    /// <summary>Starts streaming at a position. Further calls continue from the new position.</summary>
    public void Start(Vector3 position, Vector3 forward)
    {
        if (!Active)
            return;
        SynchroneStart = true;
        track.UpdateBlocksVisibility(position, forward);
        if (IsRunning)
        {
            UpdateQueues();
            Update();
        }
        else
        {
            // Streaming ends when the track is deactivated, but the built blocks remain. Release them first.
            Stop();
            _context = DeformContext.Default.Clone();
            _context.Streaming = true;
            FramePoolManager<TrackNetwork.Track>.Enabled = true;
            base.Start();
        }

        // This is still set if all visible blocks existed already.
        SynchroneStart = false;
    }

    /// <summary>Releases everything that was built.</summary>
    public new void Stop()
    {
        if (_context is null)
            return;
        base.Stop();
        End();
    }

    /// <summary>Ends the streaming without releasing the built blocks. They are destroyed with the track.</summary>
    public void End()
    {
        if (_context is null)
            return;
        StopRoutines();
        FramePoolManager<TrackNetwork.Track>.Instance.Clear();
        FramePoolManager<TrackNetwork.Track>.Enabled = false;
        _context.ClearMeshData();
        _context = null;
    }

    protected override List<IDeformedBlock> GetBlocks(int group)
    {
        int first = group * track.MergeBlocksCount;
        return [.. track.Blocks[first..Math.Min(first + track.MergeBlocksCount, track.Blocks.Count)]];
    }

    protected override void PreDeform(IDeformedBlock block) => ((Block)block).PreDeform(_context!);

    protected override void Deform(IDeformedBlock block, bool dynamic) =>
        (dynamic ? block.DynamicSubBlocks! : block.SubBlocks!).Deform(block, _context!);

    protected override void PostDeform(IDeformedBlock block) => ((Block)block).PostDeform(_context!);

    protected override void PrepareMerge(StreamingBlockMergeMeshesOperations merge, List<IDeformedBlock> blocks, SceneObject root) =>
        track.PrepareMerge(merge, blocks.ConvertAll(static block => (Block)block), root, _context!);

    protected override void MergeCollider(int index, MeshCollider collider, Mesh mesh) =>
        track.MeshColliders.MergeGroup(index, collider, mesh);

    protected override void ReleaseCollider(MeshCollider collider) => track.MeshColliders.ReleaseCollider(collider);

    protected override void OnCollidersMerged() => track.MeshColliders.Clear();

    protected override void OnGroupInstalled(int group, List<IDeformedBlock> blocks)
    {
        SynchroneStart = false;
        foreach (IDeformedBlock block in blocks)
            Block.PostInstall((Block)block, _context!);
        if (blocks[0].LightmapData.Lightmap is not { } lightmap)
            return;
        foreach (Transform child in Roots.GetChild(group))
        {
            if (child.GetComponent<MeshRenderer>() is not { } renderer)
                continue;
            renderer.GetPropertyBlock(_block);
            _block.SetTexture(_lightmapId, lightmap);
            renderer.SetPropertyBlock(_block);
        }
    }

    protected override void PreUninstall(IDeformedBlock block) => Block.PreUninstall((Block)block, _context!);

    protected override void ClearDeform(IDeformedBlock block) => ((Block)block).ClearDeform();
}
