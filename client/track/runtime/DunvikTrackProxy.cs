/*
 * Passes the game's questions and orders on to Track.Current, which is read again at each call, so
 * the single Instance follows whichever track is loaded. Without a track, questions get a neutral
 * answer such as null, zero or an identity matrix, and orders are dropped. Block methods take an
 * index into the track's blocks, whereas road methods take a time along the whole track and
 * convert it to an arc first.
 */
using Zorvik.Graphics;
using Zorvik.Kivo.Circuits;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

/// <summary>The game's answers to its tracks, and the answers of whichever track is loaded to the game.</summary>
public sealed partial class DunvikTrackProxy : TrackProxy
{
    /// <summary>
    /// Null without a track or without this component on it; the sign switches below then read
    /// false and ignore writes.
    /// </summary>
    private static TrackAnimationManager? Animations => Track.Current?.GetComponent<TrackAnimationManager>();

    public static readonly DunvikTrackProxy Instance = new();

    private DunvikTrackProxy()
    {
    }

    public bool HasCurrentTrack => Track.Current is not null;
    /// <summary>
    /// A track counts as a complex graph as soon as it has a TrackRaces component, whatever its
    /// shape.
    /// </summary>
    public TrackSystem CurrentTrackSystem => Track.Current is not { } track ? TrackSystem.None
        : track.GetComponent<TrackRaces>() is null ? TrackSystemNetwork.TrackNetworkLinear : TrackSystemNetwork.TrackNetworkComplexGraph;
    public SceneObject? SceneObject => Track.Current?.SceneObject;
    public int BlockCount => Track.Current?.Blocks.Count ?? 0;
    /// <summary>
    /// A KivoTrack counts the arcs of its road, others their blocks: a circuit of 3 blocks and 12
    /// arcs gives 12, so this is no limit for block indices.
    /// </summary>
    public int ItemCount => Track.Current is KivoTrack circuit ? circuit.RoadGraph.Arcs.Count : BlockCount;
    public bool IsClosed => Track.Current is { IsClosed: true };
    public bool IsLooping => Track.Current is { IsLooping: true };
    /// <summary>
    /// Asking can change the track: its Streaming property adds the component if it is missing. The
    /// same goes for Deformer and Visibility.
    /// </summary>
    public bool IsStreaming => Track.Current is { Streaming.Active: true };
    public bool IsStreamingLoadingOrUnloading => Track.Current is { Streaming.IsLoadingOrUnloading: true };
    public bool Deformed => Track.Current is { Deformer.Deformed: true };
    public int CameraNearestBlockIndex => Track.Current?.Visibility.CameraNearestBlockIndex ?? 0;
    public DataAsset? SubEnvironment => Track.Current?.SubEnvironment;

    /// <summary>
    /// A value set while there is no track is lost and doesn't reach the next one.
    /// </summary>
    public bool VisibiltyEnabled
    {
        get => Track.Current?.Visibility.Enabled ?? true;
        set
        {
            if (Track.Current is { } track) track.Visibility.Enabled = value;
        }
    }

    public bool EnableFirstRoundAboutSignAnimations
    {
        get => Animations is { EnableFirstRoundAboutSignAnimations: true };
        set
        {
            if (Animations is { } animations) animations.EnableFirstRoundAboutSignAnimations = value;
        }
    }
    public bool EnableLastRoundAboutSignAnimations
    {
        get => Animations is { EnableLastRoundAboutSignAnimations: true };
        set
        {
            if (Animations is { } animations) animations.EnableLastRoundAboutSignAnimations = value;
        }
    }

    /// <summary>
    /// Here and below, the index has to belong to one of the current track's blocks; it is looked
    /// at only if there is a track.
    /// </summary>
    public bool IsBlockDeformable(int blockIndex) => Track.Current is { } track && track.Blocks[blockIndex].Deformable;
    public bool IsBlockRoundAbout(int blockIndex) => Track.Current is { } track && track.Blocks[blockIndex].IsRoundAbout;
    public bool IsBlockVisible(int blockIndex) => GetBlockRootMesh(blockIndex) is { ActiveSelf: true };
    public SceneObject? GetBlockRootMesh(int blockIndex) => Track.Current?.Blocks[blockIndex].RootMesh;
    public SceneObject? GetBlockModel(int blockIndex) => Track.Current?.Blocks[blockIndex].Model;

    public Matrix4x4 GetBlockLocalToWorld(int blockIndex) =>
        Track.Current is { } track ? BlockGraphUpdater.GetModelLocalToWorld(track.Blocks[blockIndex]) : Matrix4x4.Identity;

    public Vector3 GetPosition(int blockIndex, float bezierTime) =>
        Track.Current?.Blocks[blockIndex].GetBezier().GetPosition(bezierTime) ?? Vector3.Zero;

    public Vector3 GetTangent(int blockIndex, float bezierTime) =>
        Track.Current?.Blocks[blockIndex].GetBezier().GetTangent(bezierTime) ?? Vector3.Zero;

    public float GetRollAngle(int blockIndex) => Track.Current?.Blocks[blockIndex].SplineArc.GetRollAngle(0f) ?? 0f;

    /// <summary>
    /// The result is bound to the track that is current now and doesn't follow a later one.
    /// </summary>
    public INearestBlock? NewNearestBlock() => Track.Current is { } track ? new NearestBlock(track) : null;

    /// <summary>
    /// Identity also stands for a time that can't be converted to an arc. An ISplineRelativeObject
    /// would then stand at its bare offset from the world's origin.
    /// </summary>
    public Matrix4x4 GetTransformRoadCenter(float time)
    {
        if (Track.Current is not { } track || !NearestBlock.ContiniousTimeToArcTime(track, time, out int arcIndex, out float arcTime))
            return Matrix4x4.Identity;
        return track.RoadGraph.Arcs[arcIndex].GetTransformRoadCenter(arcTime);
    }

    /// <summary>
    /// The track is tested first because the identity matrix has scale 1: without the test, a
    /// missing track would give 1 instead of 0.
    /// </summary>
    public float GetRoadScale(float time) => HasCurrentTrack ? GetTransformRoadCenter(time).GetScale().X : 0f;

    /// <summary>
    /// Only the nodes of the block curves count, not the width of the road or the meshes.
    /// </summary>
    public Bounds ComputeBounds()
    {
        var bounds = new Bounds(Vector3.Zero, Vector3.Zero);
        if (Track.Current is not { } track) return bounds;
        foreach (BlockSplineNode node in track.BlockSplineGraph.Nodes) bounds.Encapsulate(node.Position);
        return bounds;
    }

    public MinorMaterials? GetMinorMaterials() => Track.Current?.Environment?.MinorMaterials;
    public List<string> GetClimateNames() => [.. Track.Current?.Environment?.Climates?.Items.Select(static climate => climate.Name) ?? []];
    public IShadowProbesReceiver? GetShadowProbeReceiver(SceneObject sceneObject) => sceneObject.GetComponent<IShadowProbesReceiver>();

    public ITrackPreviewMeshGenerator? CreateMiniMapRenderer(int blockVisibility) =>
        Track.Current is { } track ? new TrackPreviewMeshGenerator(track, blockVisibility) : null;

    public ITrackPreviewMeshGenerator? CreateMiniMapRenderer(int blockVisibility, float[] markersTime, bool isClosed, bool isReversed,
        float markerSizeInMeters, float directionSizeInMeters) => Track.Current is not { } track ? null
        : new TrackPreviewMeshGenerator(track, blockVisibility, markersTime, isClosed, isReversed, markerSizeInMeters, directionSizeInMeters);

    /// <summary>
    /// Starts a build with the default context. The tests for a running or finished build are made
    /// only when the deformer activates itself, not here, so callers should look at Deformed first.
    /// </summary>
    public void Deform() => Track.Current?.Deformer.Deform();
    public void TryUpdateBlocksVisibility() => Track.Current?.Visibility.ForceUpdate();

    public void TryStartStreaming(Vector3 position, Vector3 forward, bool synchroneStart) =>
        Track.Current?.Streaming.Start(position, forward, synchroneStart);
}
