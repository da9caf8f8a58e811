/*
 * Answers queries about the loaded track by passing them to whichever kind is current: a newer
 * Track first, otherwise the older one through Older. Since Older is null while a newer track
 * exists, a check that asks both kinds gets its answer from just one. Without a track, queries
 * return fallbacks such as null, 0, false or the identity matrix. Block queries go through
 * GetBlock. Deform and GetClimateNames ask OlderTrack.Current directly and so cover both tracks if
 * two are loaded. The aliases settle type names that would otherwise be ambiguous between the two
 * track namespaces.
 */
using Zorvik.Graphics;
using Zorvik.Kivo.Circuits;
using Zorvik.OlderTrack;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using NearestBlock = Zorvik.TrackNetwork.NearestBlock;
using OlderTrack = Zorvik.OlderTrack.Track;
using Track = Zorvik.TrackNetwork.Track;
using TrackAnimationManager = Zorvik.TrackNetwork.TrackAnimationManager;
using TrackPreviewMeshGenerator = Zorvik.TrackNetwork.TrackPreviewMeshGenerator;

/// <summary>
/// Gives access to the loaded track. What tracks need from a game has neutral values: there is no race and no player's car. A game derives its own proxy.
/// </summary>
public partial class LoadedTrackProxy : TrackProxy
{
    private static TrackAnimationManager? Animations => Track.Current?.GetComponent<TrackAnimationManager>();

    /// <summary>The loaded track of the older kind, or null if one of the newer kind is loaded.</summary>
    private static OlderTrack? Older => Track.Current is null ? OlderTrack.Current : null;

    /// <summary>The loaded track of either kind.</summary>
    private static IDeformedTrack? AnyTrack => (IDeformedTrack?)Track.Current ?? Older;

    public bool HasCurrentTrack => AnyTrack is not null;
    /// <summary>
    /// A newer track counts as a complex graph if it has a TrackRaces component, and as linear if
    /// not. An older track gives TrackCommon, and no track gives None.
    /// </summary>
    public TrackSystem CurrentTrackSystem
    {
        get
        {
            if (Track.Current is not { } track)
                return Older is null ? TrackSystem.None : TrackSystemCommon.TrackCommon;
            return track.GetComponent<TrackRaces>() is null
                ? TrackSystemNetwork.TrackNetworkLinear
                : TrackSystemNetwork.TrackNetworkComplexGraph;
        }
    }

    public SceneObject? SceneObject => AnyTrack?.SceneObject;
    public int BlockCount => AnyTrack?.BlockCount ?? 0;
    /// <summary>
    /// A KivoTrack counts the arcs of its road graph; other tracks count blocks.
    /// </summary>
    public int ItemCount => Track.Current is KivoTrack circuit ? circuit.RoadGraph.Arcs.Count : BlockCount;
    public bool IsClosed => Track.Current is { IsClosed: true } || Older is { IsClosed: true };
    public bool IsLooping => Track.Current is { IsLooping: true } || Older is { IsLooping: true };
    public bool IsStreaming => Track.Current is { Streaming.Active: true } || Older is { Streaming.Active: true };
    /// <summary>
    /// Asks only the newer kind, so an older track reports false even while IsStreaming is true.
    /// </summary>
    public bool IsStreamingLoadingOrUnloading => Track.Current is { Streaming.IsLoadingOrUnloading: true };
    public bool Deformed => Track.Current is { Deformer.Deformed: true } || Older is { Deformed: true };
    /// <summary>
    /// The fallback 0 is also a valid index, so check HasCurrentTrack first if the difference
    /// matters.
    /// </summary>
    public int CameraNearestBlockIndex => Track.Current?.Visibility.CameraNearestBlockIndex ?? Older?.CameraTargetNearestBlockIndex ?? 0;
    public DataAsset? SubEnvironment => AnyTrack?.SubEnvironment;

    /// <summary>
    /// Works on newer tracks only. With an older track or none, reading gives true and setting has
    /// no effect.
    /// </summary>
    public bool VisibiltyEnabled
    {
        get => Track.Current?.Visibility.Enabled ?? true;
        set
        {
            if (Track.Current is { } track)
                track.Visibility.Enabled = value;
        }
    }

    public bool EnableFirstRoundAboutSignAnimations
    {
        get =>
            Animations is { EnableFirstRoundAboutSignAnimations: true } || OlderAnimations is { EnableFirstRoundAboutSignAnimations: true };
        // Writes to one manager only. OlderAnimations is null while a newer track is loaded, so a
        // newer track without a manager ignores the value.
        set
        {
            if (Animations is { } animations)
                animations.EnableFirstRoundAboutSignAnimations = value;
            else if (OlderAnimations is { } older)
                older.EnableFirstRoundAboutSignAnimations = value;
        }
    }

    public bool EnableLastRoundAboutSignAnimations
    {
        get =>
            Animations is { EnableLastRoundAboutSignAnimations: true } || OlderAnimations is { EnableLastRoundAboutSignAnimations: true };
        set
        {
            if (Animations is { } animations)
                animations.EnableLastRoundAboutSignAnimations = value;
            else if (OlderAnimations is { } older)
                older.EnableLastRoundAboutSignAnimations = value;
        }
    }

    public bool IsBlockDeformable(int blockIndex) => GetBlock(blockIndex) is { Deformable: true };

    public bool IsBlockRoundAbout(int blockIndex) => GetBlock(blockIndex) is { IsRoundAbout: true };

    /// <summary>
    /// Reads the root mesh's own active flag; a block without a root mesh counts as not visible.
    /// </summary>
    public bool IsBlockVisible(int blockIndex) => GetBlockRootMesh(blockIndex) is { ActiveSelf: true };

    public SceneObject? GetBlockRootMesh(int blockIndex) => GetBlock(blockIndex)?.RootMesh;

    public SceneObject? GetBlockModel(int blockIndex) => GetBlock(blockIndex)?.Model;

    public Matrix4x4 GetBlockLocalToWorld(int blockIndex) => GetBlock(blockIndex)?.StartFrame ?? Matrix4x4.Identity;

    /// <summary>
    /// The time runs along the curve of this one block, unlike the time of GetTransformRoadCenter,
    /// which runs along the whole track.
    /// </summary>
    public Vector3 GetPosition(int blockIndex, float bezierTime) =>
        GetBlock(blockIndex)?.GetBezier().GetPosition(bezierTime) ?? Vector3.Zero;

    public Vector3 GetTangent(int blockIndex, float bezierTime) => GetBlock(blockIndex)?.GetBezier().GetTangent(bezierTime) ?? Vector3.Zero;

    public float GetRollAngle(int blockIndex) => GetBlock(blockIndex)?.Start.RollAngle ?? 0f;

    /// <summary>
    /// The result is bound to the track that is current now, so get a new one after another track
    /// is loaded.
    /// </summary>
    public INearestBlock? NewNearestBlock() =>
        Track.Current is { } track ? new NearestBlock(track)
        : Older is { } older ? new Zorvik.OlderTrack.NearestBlock(older)
        : null;

    /// <summary>
    /// Turns a time along the whole track into the road's matrix there. An older track with blocks
    /// resolves it through a spline request; a newer one needs the arc and the time within that
    /// arc. If neither works, the result is the identity matrix, which looks like a road at the
    /// origin.
    /// </summary>
    public Matrix4x4 GetTransformRoadCenter(float time)
    {
        if (Older is { Blocks.Count: > 0 } older)
            return BlockSplineRequest.Get(older, time, 0).GetTransformRoadCenter();
        if (Track.Current is not { } track || !NearestBlock.ContiniousTimeToArcTime(track, time, out int arcIndex, out float arcTime))
            return Matrix4x4.Identity;
        return track.RoadGraph.Arcs[arcIndex].GetTransformRoadCenter(arcTime);
    }

    /// <summary>
    /// For a newer track the scale is the X scale of the road matrix. If that matrix is the
    /// identity fallback, for instance on an older track without blocks, the scale is 1; only
    /// without any track is it 0.
    /// </summary>
    public float GetRoadScale(float time) =>
        Older is { Blocks.Count: > 0 } older ? BlockSplineRequest.Get(older, time, 0).GetRoadScale()
        : HasCurrentTrack ? GetTransformRoadCenter(time).GetScale().X
        : 0f;

    /// <summary>
    /// Covers the positions of an older track's spline vertices or a newer track's graph nodes, and
    /// not the width of the road or the meshes.
    /// </summary>
    public Bounds ComputeBounds()
    {
        var bounds = new Bounds(Vector3.Zero, Vector3.Zero);
        foreach (SplineVertex vertex in Older?.Vertices ?? [])
            bounds.Encapsulate(vertex.Position);
        // Older had vertices to offer only if there is no newer track, so the two loops never both
        // add points.
        if (Track.Current is not { } track)
            return bounds;
        foreach (BlockSplineNode node in track.BlockSplineGraph.Nodes)
            bounds.Encapsulate(node.Position);
        return bounds;
    }

    public MinorMaterials? GetMinorMaterials() => AnyTrack?.Environment?.MinorMaterials;

    /// <summary>Returns the names of all climates of the loaded tracks.</summary>
    public List<string> GetClimateNames() =>
        [.. GetClimates(Track.Current).Concat(GetClimates(OlderTrack.Current)).Select(static climate => climate.Name)];

    public IShadowProbesReceiver? GetShadowProbeReceiver(SceneObject sceneObject) => sceneObject.GetComponent<IShadowProbesReceiver>();

    public ITrackPreviewMeshGenerator? CreateMiniMapRenderer(int blockVisibility) =>
        Track.Current is { } track ? new TrackPreviewMeshGenerator(track, blockVisibility)
        : Older is { } older ? new Zorvik.OlderTrack.TrackPreviewMeshGenerator(older, blockVisibility)
        : null;

    /// <summary>
    /// Both kinds take the same arguments in the same order, so a change to this parameter list has
    /// to be made in both branches.
    /// </summary>
    public ITrackPreviewMeshGenerator? CreateMiniMapRenderer(
        int blockVisibility,
        float[] markersTime,
        bool isClosed,
        bool isReversed,
        float markerSizeInMeters,
        float directionSizeInMeters
    )
    {
        if (Track.Current is { } track)
        {
            return new TrackPreviewMeshGenerator(
                track,
                blockVisibility,
                markersTime,
                isClosed,
                isReversed,
                markerSizeInMeters,
                directionSizeInMeters
            );
        }
        if (Older is { } older)
        {
            return new Zorvik.OlderTrack.TrackPreviewMeshGenerator(
                older,
                blockVisibility,
                markersTime,
                isClosed,
                isReversed,
                markerSizeInMeters,
                directionSizeInMeters
            );
        }
        return null;
    }

    /// <summary>Builds the loaded track, or both if there are two.</summary>
    public void Deform()
    {
        Track.Current?.Deformer.Deform();
        OlderTrack.Current?.Deform();
    }

    /// <summary>
    /// Goes through Older, so unlike Deform it updates only the newer track when two are loaded.
    /// </summary>
    public void TryUpdateBlocksVisibility()
    {
        Track.Current?.Visibility.ForceUpdate();
        Older?.TryUpdateBlocksVisibility();
    }

    public void TryStartStreaming(Vector3 position, Vector3 forward, bool synchroneStart)
    {
        Track.Current?.Streaming.Start(position, forward, synchroneStart);
        // The older kind's Start takes no synchroneStart, so the flag affects newer tracks only.
        Older?.Streaming.Start(position, forward);
    }

    /// <summary>
    /// The check of Older comes first so that the older manager is ignored while a newer track is
    /// loaded.
    /// </summary>
    private static Zorvik.OlderTrack.TrackAnimationManager? OlderAnimations =>
        Older is null ? null : Zorvik.OlderTrack.TrackAnimationManager.TryGetInstance;

    /// <summary>
    /// Gives null only when no track is loaded. The index is not checked here, so callers must pass
    /// one that exists in the track's Blocks.
    /// </summary>
    private static IDeformedBlock? GetBlock(int index) => Track.Current is { } track ? track.Blocks[index] : Older?.Blocks[index];

    /// <summary>
    /// A missing track, environment or climate list gives an empty list, so GetClimateNames can
    /// join both kinds without null checks.
    /// </summary>
    private static List<Climates.Climate> GetClimates(IDeformedTrack? track) => track?.Environment?.Climates?.Items ?? [];
}
