using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>A running track: a chain or network of blocks, with the parts that build, show and animate it.</summary>
public partial class Track : TrackGraph, IAssetRefContainer
{
    // Environments of tracks that were stored before these became references.
    [DtdSerializeField] private DataAsset? _oldEnvironment;
    [DtdSerializeField] private DataAsset? _oldSubEnvironment;
    [DtdSerializeField] private readonly AssetRef<TrackEnvironment> _refEnvironment = new();
    [DtdSerializeField] private readonly AssetRef<TrackEnvironment> _refSubEnvironment = new();
    [DtdSerializeField] private readonly TrackSettings _settings;
    [DtdSerializeField] private uint _currentUniqueId;
    private TrackDeformer? _deformer;
    private TrackBlocksMerger? _blocksMerger;
    private TrackStreaming? _streaming;
    private TrackMeshColliders? _meshColliders;
    private TrackVisibility? _visibility;
    private TrackProfile? _profile;

    public Track() => _settings = new TrackSettings(this);

    /// <summary>The first track that came to life and still lives.</summary>
    public static Track? Current { get; private set; }

    /// <summary>The blocks in the order of their numbers.</summary>
    public NodeLinkCollection<Block> Blocks => BlockLinkGraph.Nodes;

    /// <summary>The blocks form a ring.</summary>
    public bool IsClosed => Blocks.Count == BlockSplineGraph.Nodes.Count;
    public bool HasJunctions => Blocks.Count != BlockSplineGraph.Arcs.Count;

    /// <summary>A ring, or a road with a roundabout at each end.</summary>
    public bool IsLooping => IsClosed || (Blocks.Count > 2 && Blocks.First.IsRoundAbout && Blocks.Last.IsRoundAbout);

    public TrackSettings Settings => _settings;

    /// <summary>What kind of track this is.</summary>
    public TrackProfile Profile => _profile ??= FindProfile();
    public TrackDeformer Deformer => _deformer ??= GetOrAddComponent<TrackDeformer>();
    public TrackBlocksMerger BlocksMerger => _blocksMerger ??= GetOrAddComponent<TrackBlocksMerger>();
    public TrackStreaming Streaming => _streaming ??= GetOrAddComponent<TrackStreaming>();
    public TrackMeshColliders MeshColliders => _meshColliders ??= GetOrAddComponent<TrackMeshColliders>();
    public TrackVisibility Visibility => _visibility ??= TryAddComponent<TrackVisibility, BreadthTrackVisibility>();

    /// <summary>The dark ground at the feet of things; none where there isn't any.</summary>
    public TrackShadowMeshes? ShadowMeshes => GetComponent<TrackShadowMeshes>();

    /// <summary>How the track is lit; none for one without baked light.</summary>
    public LightingManager? LightingManager => GetComponent<LightingManager>();
    public BlockFactory BlockFactory => new(this);

    public AssetRef<TrackEnvironment> RefEnvironment => _refEnvironment;
    public AssetRef<TrackEnvironment> RefSubEnvironment => _refSubEnvironment;
    public TrackEnvironment? Environment => _refEnvironment.Asset;
    public TrackEnvironment? SubEnvironment => _refSubEnvironment.Asset;

    /// <summary>The first number of a new track is 1.</summary>
    public uint GenerateNewUniqueId() => ++_currentUniqueId;

    public Block? FindBlockByUniqueId(uint uniqueId)
    {
        foreach (Block block in Blocks)
            if (block.UniqueId == uniqueId) return block;
        return null;
    }

    /// <summary>Numbers the blocks along the road and tells their scene objects.</summary>
    public void ReindexBlocks()
    {
        BlockLinkGraph.Reindex();
        BlockFactory.UpdateBlocksSceneObjects();
    }

    public void GetAssetRefs(List<AssetRef> assetRefs)
    {
        assetRefs.Add(_refEnvironment);
        assetRefs.Add(_refSubEnvironment);
        foreach (Block block in Blocks) block.GetAssetRefs(assetRefs);
    }

    /// <summary>Gives the track the parts of its kind.</summary>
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
        foreach (Block block in Blocks) EngineObject.DestroyNow(block.SceneObject);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Current == this) Current = null;
        ClearParts();
    }

    /// <summary>Brings older data up to date. Tracks that never numbered their blocks do so now.</summary>
    protected override void OnAfterDeserialize(int version)
    {
        Convert(ref _oldEnvironment, _refEnvironment);
        Convert(ref _oldSubEnvironment, _refSubEnvironment);
        foreach (Block block in Blocks) block.Versionning();
        if (_currentUniqueId != 0) return;
        foreach (Block block in Blocks) block.UniqueId = GenerateNewUniqueId();
    }

    protected override void OnComponentAdded(IComponent? component)
    {
        if (component is TrackPartComponent part) part.Track = this;
    }

    protected override void OnComponentRemoved(IComponent component)
    {
        if (component is TrackPartComponent part) part.Track = null;
    }

    /// <summary>Forgets the track's parts. They are found again among its components.</summary>
    private void ClearParts() =>
        (_deformer, _blocksMerger, _streaming, _meshColliders, _visibility) = (null, null, null, null, null);

    private static void Convert(ref DataAsset? old, AssetRef<TrackEnvironment> reference)
    {
        if (old != null && TrackPlugin.Proxy.ConvertToTrackNetworkEnvironment(old) is TrackEnvironment environment)
            reference.Versionning(environment);
        old = null;
    }
}

/// <summary>Holds a track in its scene.</summary>
public class TrackComponent : ComponentContainer<Track>
{
    public TrackComponent()
    {
    }

    protected TrackComponent(Type instanceType) : base(instanceType)
    {
    }
}
