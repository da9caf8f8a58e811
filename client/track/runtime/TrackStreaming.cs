using Zorvik.Common;
using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>Keeps only what is shown of a long track.</summary>
public sealed partial class TrackStreaming : TrackPartComponent
{
    [DtdSerializeField] private bool _enabled;
    private readonly Streamer _streamer;
    private DeformContext? _context;
    private bool _wasStreaming;

    public TrackStreaming() => _streamer = new Streamer(this);

    /// <summary>The track is one that streams.</summary>
    public bool Enabled { get => _enabled; set => _enabled = value; }
    public bool Active => _enabled && TrackTools.IsPlaying;
    public bool IsLoadingOrUnloading => Active && _streamer.HasWork;

    public StreamingStatus GetStatus(int rootMeshIndex) => _streamer.GetStatus(rootMeshIndex);

    /// <summary>Shows the track from a place. Called again, it goes on from there.</summary>
    /// <param name="synchroneStart">Everything that can be seen stands when the call returns.</param>
    public void Start(Vector3 position, Vector3 forward, bool synchroneStart)
    {
        if (!Active || Track is not { Deformer.Deformed: true }) return;
        _streamer.SynchroneStart = synchroneStart;
        Track.Visibility.Update(position, forward);
        if (_streamer.IsRunning)
        {
            _streamer.UpdateQueues();
            if (synchroneStart) _streamer.Update();
        }
        else
        {
            // A level that slept has ended the routines, but not what they built.
            Stop();
            _context = DeformContext.Default.Clone();
            _context.Streaming = true;
            FramePoolManager<Track>.Enabled = Track.Profile.EnabledPools;
            _streamer.Start();
        }
        _streamer.SynchroneStart = false;
    }

    /// <summary>Begins where the camera is, and follows it.</summary>
    public void ManualStart()
    {
        if (Track is null || Camera.Main is not { } camera) return;
        Track.Visibility.Enabled = true;
        Start(camera.Transform.Position, camera.Transform.Forward, synchroneStart: true);
    }

    /// <summary>Reads all meshes that a stored track names, so that nobody waits for them while racing.</summary>
    public static void PreCacheMeshData(DtdComponent holder, DeformContext context)
    {
        foreach (EngineObject? named in holder.DtdInstance?.Objects ?? [])
        {
            if (named is Mesh mesh) context.GetMeshData(mesh);
            if (named is not SceneObject template || TrackTools.GetCompiledObject(template) is not { } compiled) continue;
            foreach (MeshFilter filter in compiled.GetComponentsInChildren<MeshFilter>(includeInactive: true))
                if (filter.SharedMesh is { } seen) context.GetMeshData(seen);
            foreach (MeshCollider collider in compiled.GetComponentsInChildren<MeshCollider>(includeInactive: true))
                if (collider.Mesh is { } touched) context.GetMeshData(touched);
        }
    }

    /// <summary>Gives back everything that was built.</summary>
    public void Stop()
    {
        _streamer.Stop();
        Track!.MeshColliders.Clear();
        Track.Deformer.BlockDeformers.ClearCache();
        ClearCaches();
    }

    /// <summary>Ends the streaming. What was built goes with the track.</summary>
    public override void OnDestroy()
    {
        base.OnDestroy();
        if (_context is null) return;
        _streamer.StopRoutines();
        ClearCaches();
    }

    /// <summary>The groups are about to be made anew.</summary>
    protected override void OnTrackPreDeform(DeformContext context)
    {
        _wasStreaming = _streamer.IsRunning;
        if (_wasStreaming) Stop();
    }

    protected override void OnTrackPostDeform(DeformContext context)
    {
        if (_wasStreaming) ManualStart();
        _wasStreaming = false;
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
