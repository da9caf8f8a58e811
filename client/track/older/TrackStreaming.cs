using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Keeps only what is shown of a long track.</summary>
public sealed class TrackStreaming(Track track) : BlockStreamer(unloadDelay: 1f)
{
    private static readonly PropertyId _lightmapId = Lightmaps.TextureName;

    private readonly PropertyBlock _block = new();
    private DeformContext? _context;

    /// <summary>The track is one that streams.</summary>
    public bool Enabled { get; set; }
    public bool Active => Enabled && TrackTools.IsPlaying;

    /// <summary>The first group stands as soon as streaming starts. Until then nothing else is shown or hidden.</summary>
    public bool IsPreLoading => Active && (SynchroneStart || !IsRunning);

    protected override bool IsTrackAlive => track != null && track.IsActiveAndEnabled;
    protected override Transform Track => track.Transform;
    protected override Transform Roots => track.RootBlockMeshes;
    protected override int ColliderCount => track.MeshColliders.MergeGroupCount;

    /// <summary>Shows the track from a place. Called again, it goes on from there.</summary>
    public void Start(Vector3 position, Vector3 forward)
    {
        if (!Active) return;
        SynchroneStart = true;
        track.UpdateBlocksVisibility(position, forward);
        if (IsRunning)
        {
            UpdateQueues();
            Update();
        }
        else
        {
            // A level that slept has ended the routines, but not what they built.
            Stop();
            _context = DeformContext.Default.Clone();
            _context.Streaming = true;
            FramePoolManager<TrackNetwork.Track>.Enabled = true;
            base.Start();
        }

        // Where everything stood already there is nothing to wait for.
        SynchroneStart = false;
    }

    /// <summary>Gives back everything that was built.</summary>
    public new void Stop()
    {
        if (_context is null) return;
        base.Stop();
        End();
    }

    /// <summary>Ends the streaming. What was built goes with the track.</summary>
    public void End()
    {
        if (_context is null) return;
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

    protected override void MergeCollider(int index, MeshCollider collider, Mesh mesh) => track.MeshColliders.MergeGroup(index, collider, mesh);
    protected override void ReleaseCollider(MeshCollider collider) => track.MeshColliders.ReleaseCollider(collider);
    protected override void OnCollidersMerged() => track.MeshColliders.Clear();

    protected override void OnGroupInstalled(int group, List<IDeformedBlock> blocks)
    {
        SynchroneStart = false;
        foreach (IDeformedBlock block in blocks) Block.PostInstall((Block)block, _context!);
        if (blocks[0].LightmapData.Lightmap is not { } lightmap) return;
        foreach (Transform child in Roots.GetChild(group))
        {
            if (child.GetComponent<MeshRenderer>() is not { } renderer) continue;
            renderer.GetPropertyBlock(_block);
            _block.SetTexture(_lightmapId, lightmap);
            renderer.SetPropertyBlock(_block);
        }
    }

    protected override void PreUninstall(IDeformedBlock block) => Block.PreUninstall((Block)block, _context!);
    protected override void ClearDeform(IDeformedBlock block) => ((Block)block).ClearDeform();
}
