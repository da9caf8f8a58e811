using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>A track in the game: a chain or network of blocks, with the parts that build, show and animate it.</summary>
public partial class Track : TrackGraph, IAssetRefContainer
{
    // The environments from older files. They are converted to the next two fields.
    [DtdSerializeField]
    private DataAsset? _oldEnvironment;

    [DtdSerializeField]
    private DataAsset? _oldSubEnvironment;

    [DtdSerializeField]
    private readonly AssetRef<TrackEnvironment> _refEnvironment = new();

    [DtdSerializeField]
    private readonly AssetRef<TrackEnvironment> _refSubEnvironment = new();

    [DtdSerializeField]
    private readonly TrackSettings _settings;

    [DtdSerializeField]
    private uint _currentUniqueId;
    private TrackDeformer? _deformer;
    private TrackBlocksMerger? _blocksMerger;
    private TrackStreaming? _streaming;
    private TrackMeshColliders? _meshColliders;
    private TrackVisibility? _visibility;
    private TrackProfile? _profile;

    public Track() => _settings = new TrackSettings(this);

    /// <summary>The current track, or null. A new track doesn't replace the current one.</summary>
    public static Track? Current { get; private set; }

    /// <summary>The blocks, sorted by index.</summary>
    public NodeLinkCollection<Block> Blocks => BlockLinkGraph.Nodes;

    /// <summary>Whether the blocks form a ring.</summary>
    public bool IsClosed => Blocks.Count == BlockSplineGraph.Nodes.Count;
    public bool HasJunctions => Blocks.Count != BlockSplineGraph.Arcs.Count;

    /// <summary>Whether the track is a ring or has a roundabout at each end.</summary>
    public bool IsLooping => IsClosed || (Blocks.Count > 2 && Blocks.First.IsRoundAbout && Blocks.Last.IsRoundAbout);

    public TrackSettings Settings => _settings;

    public TrackProfile Profile => _profile ??= FindProfile();
    public TrackDeformer Deformer => _deformer ??= GetOrAddComponent<TrackDeformer>();
    public TrackBlocksMerger BlocksMerger => _blocksMerger ??= GetOrAddComponent<TrackBlocksMerger>();
    public TrackStreaming Streaming => _streaming ??= GetOrAddComponent<TrackStreaming>();
    public TrackMeshColliders MeshColliders => _meshColliders ??= GetOrAddComponent<TrackMeshColliders>();
    public TrackVisibility Visibility => _visibility ??= TryAddComponent<TrackVisibility, BreadthTrackVisibility>();

    /// <summary>The meshes that darken the ground around objects, or null if there are none.</summary>
    public TrackShadowMeshes? ShadowMeshes => GetComponent<TrackShadowMeshes>();

    /// <summary>The track's lighting, or null without baked lighting.</summary>
    public LightingManager? LightingManager => GetComponent<LightingManager>();
    public BlockFactory BlockFactory => new(this);

    public AssetRef<TrackEnvironment> RefEnvironment => _refEnvironment;
    public AssetRef<TrackEnvironment> RefSubEnvironment => _refSubEnvironment;
    public TrackEnvironment? Environment => _refEnvironment.Asset;
    public TrackEnvironment? SubEnvironment => _refSubEnvironment.Asset;

    /// <summary>Returns a new block id. The first one of a track is 1.</summary>
    public uint GenerateNewUniqueId() => ++_currentUniqueId;

    public Block? FindBlockByUniqueId(uint uniqueId)
    {
        foreach (Block block in Blocks)
            if (block.UniqueId == uniqueId)
                return block;
        return null;
    }

    /// <summary>Numbers the blocks again in their order along the road, and updates the indices in their scene objects.</summary>
    public void ReindexBlocks()
    {
        BlockLinkGraph.Reindex();
        BlockFactory.UpdateBlocksSceneObjects();
    }

    public void GetAssetRefs(List<AssetRef> assetRefs)
    {
        assetRefs.Add(_refEnvironment);
        assetRefs.Add(_refSubEnvironment);
        foreach (Block block in Blocks)
            block.GetAssetRefs(assetRefs);
    }

    /// <summary>Finds the profile for this kind of track and updates the track's parts to match it.</summary>
    public void UpdateProfile()
    {
        _profile = FindProfile();
        _profile.UpdateTrack(this);
        ClearParts();
    }

    protected virtual TrackProfile FindProfile() => TrackProfileManager.Instance.FindProfile(this);

    protected override void OnCreate()
    {
        Current ??= this;
        UpdateProfile();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        ClearParts();
        foreach (Block block in Blocks)
            EngineObject.DestroyNow(block.SceneObject);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Current == this)
            Current = null;
        ClearParts();
    }

    /// <summary>Converts data from older versions. Blocks get ids if the track has never assigned any.</summary>
    protected override void OnAfterDeserialize(int version)
    {
        Convert(ref _oldEnvironment, _refEnvironment);
        Convert(ref _oldSubEnvironment, _refSubEnvironment);
        foreach (Block block in Blocks)
            block.Versionning();
        if (_currentUniqueId != 0)
            return;
        foreach (Block block in Blocks)
            block.UniqueId = GenerateNewUniqueId();
    }

    protected override void OnComponentAdded(IComponent? component)
    {
        if (component is TrackPartComponent part)
            part.Track = this;
    }

    protected override void OnComponentRemoved(IComponent component)
    {
        if (component is TrackPartComponent part)
            part.Track = null;
    }

    /// <summary>Clears the cached parts. They are looked up among the components again.</summary>
    private void ClearParts()
    {
        _deformer = null;
        _blocksMerger = null;
        _streaming = null;
        _meshColliders = null;
        _visibility = null;
    }

    private static void Convert(ref DataAsset? old, AssetRef<TrackEnvironment> reference)
    {
        if (old != null && TrackPlugin.Proxy.ConvertToTrackNetworkEnvironment(old) is TrackEnvironment environment)
            reference.Versionning(environment);
        old = null;
    }
}

/// <summary>The component that holds a track in a scene.</summary>
public class TrackComponent : ComponentContainer<Track>
{
    public TrackComponent() { }

    protected TrackComponent(Type instanceType)
        : base(instanceType) { }
}
