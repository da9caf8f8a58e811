using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.OlderTrack;

/// <summary>The older type of track. One block of road lies between every two adjacent vertices of the spline.</summary>
public sealed partial class Track : Spline, IDeformedTrack
{
    public const string MergedBlocksName = "MergedBlocks";

    /// <summary>The template of new blocks. If null, new blocks are assembled from <see cref="subBlocks"/>.</summary>
    [Authored]
    internal SceneObject? _model;

    [Authored]
    internal SubBlockModels subBlocks;

    [Authored]
    internal List<Block> _blocks = [];

    [Authored]
    internal Block? _currentBlock;

    [Authored]
    internal bool _forceBlockMerge;

    [Authored]
    internal int _mergeBlocksCount = 4;

    [Authored]
    internal TrackEnvironment? _environment;

    [Authored]
    internal TrackEnvironment? _subEnvironment;

    [Authored]
    internal bool _debugMeshColliders;

    [Authored]
    internal bool _debugVisibility;

    [Authored]
    internal bool _autoDeform = true;

    [Authored]
    internal bool _streamingEnabled;

    private readonly BlockDeformers _blockDeformers = new();
    private readonly TrackMeshColliders _meshColliders;
    private readonly TrackStreaming _streaming;

    static Track()
    {
        DestroyableBehaviour.OnDeleteDelegate += DeleteObjects;
        RuntimeLightmapping.CreateEvent += TrackRuntimeLightmap.CreateLightmapping;
    }

    public Track()
    {
        _meshColliders = new TrackMeshColliders(this);
        _streaming = new TrackStreaming(this);
    }

    /// <summary>The track of this type that was activated last, or null if it has been destroyed.</summary>
    public static Track? Current { get; private set; }

    public static bool MergeBlocksEnabled => TrackTools.IsPlaying;

    public SceneObject? Model
    {
        get => _model.Alive;
        set => _model = value;
    }

    /// <summary>The blocks of road. Each block starts at the vertex with the same index.</summary>
    public List<Block> Blocks => _blocks;

    /// <summary>The block selected in tools. New blocks get its models.</summary>
    public Block? CurrentBlock
    {
        get => _currentBlock.Alive;
        set => _currentBlock = value;
    }

    /// <summary>Whether blocks are also merged in tools.</summary>
    public bool ForceBlockMerge
    {
        get => _forceBlockMerge;
        set => _forceBlockMerge = value;
    }

    /// <summary>The number of consecutive blocks in a group. A group shares its meshes, and is shown or hidden as a whole.</summary>
    public int MergeBlocksCount
    {
        get => _mergeBlocksCount;
        set => _mergeBlocksCount = value;
    }

    public TrackEnvironment? Environment
    {
        get => _environment.Alive;
        set => _environment = value;
    }

    /// <summary>The environment that determines the type of road and its signs, if set.</summary>
    public TrackEnvironment? SubEnvironment
    {
        get => _subEnvironment.Alive;
        set => _subEnvironment = value;
    }

    public bool DebugMeshColliders
    {
        get => _debugMeshColliders;
        set => _debugMeshColliders = value;
    }

    /// <summary>
    /// Whether to show the blocks around the block that is nearest to the camera. If false, the racing line determines the camera's block.
    /// </summary>
    public bool DebugVisibility
    {
        get => _debugVisibility;
        set => _debugVisibility = value;
    }

    public TrackStreaming Streaming => _streaming;
    public TrackMeshColliders MeshColliders => _meshColliders;
    public BlockDeformers BlockDeformers => _blockDeformers;

    /// <summary>The parent of meshes that only cast baked shadows. Null in tools, and after the light has been computed.</summary>
    public SceneObject? ShadowMeshes { get; internal set; }

    /// <summary>Whether the track is a ring or has a roundabout at each end.</summary>
    public bool IsLooping => IsClosed || (_blocks.Count > 2 && _blocks[0].IsRoundAbout && _blocks[^1].IsRoundAbout);
    public Transform? MergedBlocks => Transform.Find(MergedBlocksName);

    /// <summary>Contains a child for each group of blocks, or for each block if blocks aren't merged.</summary>
    public Transform RootBlockMeshes => _forceBlockMerge || MergeBlocksEnabled ? MergedBlocks! : Transform;

    /// <summary>The size in bytes of the lightmap areas that are stored with the blocks: 16 for each area.</summary>
    public int LightmapSize => _blocks.Sum(static block => 16 * block.LightmapData.TilingOffsets.Count);

    TrackNetwork.TrackEnvironment? IDeformedTrack.Environment => Environment;
    TrackNetwork.TrackEnvironment? IDeformedTrack.SubEnvironment => SubEnvironment;
    TrackNetwork.BlockDeformers IDeformedTrack.BlockDeformers => _blockDeformers;
    int IDeformedTrack.BlockCount => _blocks.Count;
    bool IDeformedTrack.ShowRoad => Settings.ShowRoad;
    bool IDeformedTrack.ShowSide => Settings.ShowSide;
    bool IDeformedTrack.ShowObjects => Settings.ShowObjects;
    bool IDeformedTrack.MergeMeshes => Settings.MergeMeshes;
    bool IDeformedTrack.StreamingEnabled => _streaming.Enabled;

    List<ShadowProbes>? IDeformedTrack.ShadowProbes => GetComponent<TrackShadowProbes>()?.ShadowProbes;

    void IDeformedTrack.AddMeshCollider(MeshRendererData meshRenderer) => _meshColliders.AddMeshCollider(meshRenderer);

    SceneObject? IDeformedTrack.AddAnimation(
        BlockModel model,
        IDeformedBlock block,
        Vector3 position,
        Quaternion rotation,
        Vector3 scale
    ) => TrackAnimationManager.Instance.AddAnimation(model, (Block)block, position, rotation, scale);

    void IDeformedTrack.AddSound(BlockModel model, IDeformedBlock block, Vector3 position, Quaternion rotation, Vector3 scale) =>
        TrackAudioManager.Instance.TryAddAudioSources((Block)block, model, position, rotation, scale);

    /// <summary>Returns a block's area in lightmap coordinates. Four areas are used in turn, so that consecutive blocks don't overlap.</summary>
    Vector4 IDeformedTrack.GetLightmapTilingOffset(IDeformedBlock block)
    {
        const int columns = 2;
        int place = block.Index % (columns * columns);
        return new Vector4(1f, 1f, place % columns, place / columns);
    }

    bool IDeformedTrack.TryFindRoad(float time, out int probesIndex, out Vector3 position)
    {
        probesIndex = 0;
        position = default;
        if (_blocks.Count == 0)
            return false;
        BlockSplineRequest road = BlockSplineRequest.Get(this, time, 0);
        probesIndex = road.Block.Index;
        position = road.GetTransformRoadCenter().GetPosition();
        return true;
    }

    /// <summary>Returns a block by its index. Indices wrap on a ring. Beyond the ends of an open track, returns null.</summary>
    public Block? GetBlock(int index)
    {
        if (IsClosed && _blocks.Count > 0)
            return _blocks[(index + _blocks.Count) % _blocks.Count];
        return index >= 0 && index < _blocks.Count ? _blocks[index] : null;
    }

    /// <summary>Returns the object with the meshes of a block.</summary>
    public SceneObject GetBlockRootMesh(int index) =>
        _forceBlockMerge || MergeBlocksEnabled
            ? RootBlockMeshes.GetChild(index / _mergeBlocksCount).SceneObject
            : _blocks[index].SceneObject;

    /// <summary>Gets the items of the racing line at equal distances, starting at a position.</summary>
    public static bool TryGetRacingLineItems(Vector3 position, Vector3 direction, float delta, out List<RacingLineItem>? items)
    {
        items = null;
        return Current?.GetComponent<RacingLineComponent>() is { } line && line.TryGetItems(position, direction, delta, out items);
    }

    /// <summary>Called when the track's level has been loaded.</summary>
    public void OnLevelLoaded()
    {
        Current = this;
        TryDeformOnActivation();
    }

    public void Reload() => Deform();

    protected override void OnWake()
    {
        base.OnWake();
        Current = this;
        _streaming.Enabled = _streamingEnabled;
        if (!TrackTools.EditorMode)
            return;
        Transform.SetPositionAndRotation(Vector3.Zero, Quaternion.Identity);
        Transform.LocalScale = Vector3.One;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Current = this;
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        TryDeformOnActivation();
        StartEvent?.Invoke(this);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!_deformed)
            return;
        if (TrackTools.EditorMode && _autoDeform)
            StartAutoDeform();
        if (TrackTools.IsPlaying && !_streaming.IsPreLoading)
            TryUpdateBlocksVisibility();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopCurrentDeform();
        _streaming.End();
        StopAutoDeform();
        _environment = null;
        _subEnvironment = null;
        subBlocks = default;
        _blockDeformers.Destroy();
        _racingLineAnalyzer?.Destroy();
        _blocks = [];
        _racingLineAnalyzer = null;
        PreDeformEvent = null;
        PostDeformEvent = null;
        _visibilityChanged = default;
        // Another track may have become the current one in the meantime.
        if (ReferenceEquals(Current, this))
            Current = null;
    }
}
