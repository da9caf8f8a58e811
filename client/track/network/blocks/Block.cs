using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>One piece of road with everything beside it, made from a whole template or put together from seven.</summary>
public sealed partial class Block : BlockNode, IAssetRefContainer
{
    /// <summary>A template with this in its name makes a roundabout.</summary>
    public const string RoundAboutName = "roundabout";

    [DtdSerializeField] private readonly BlockLocators _locators = new();
    [DtdSerializeField] private readonly List<BlockLandmark> _landMarks = [];
    [DtdSerializeField] private readonly BlockLightmapData _lightmapData = new();
    [DtdSerializeField] private BlockBounds _bounds;
    [DtdSerializeField] private readonly BlockModels _models = new();
    [DtdSerializeField] private readonly AssetRef<SceneObject> _refModel = new();
    [DtdSerializeField] private bool _versionned;

    // Former places of the templates, emptied after loading.
    [DtdSerializeField] private SceneObject? _model;
    [DtdSerializeField] private SubBlockModels _subBlockModels;
    [DtdSerializeField] private uint _uniqueId;
    private SubBlockCollection? _subBlocks;
    private SubBlockCollection? _dynamicSubBlocks;
    private bool _isRoundAbout;
    private bool _enabled = true;

    /// <summary>The places where decor stands along the block.</summary>
    public BlockLocators Locators
    {
        get
        {
            _locators.Block = this;
            return _locators;
        }
    }

    public List<BlockLandmark> LandMarks => _landMarks;
    public BlockLightmapData LightmapData => _lightmapData;
    public BlockBounds Bounds { get => _bounds; set => _bounds = value; }

    /// <summary>The templates of a block that is put together.</summary>
    public BlockModels SubBlockModels => _models;

    /// <summary>The template of a block that is made in one piece; empty for others.</summary>
    public AssetRef<SceneObject> RefModel => _refModel;
    public SceneObject? Model => _refModel.Asset;
    public SceneObject? CompiledModel => TrackTools.GetCompiledObject(Model);

    public bool Versionned { get => _versionned; set => _versionned = value; }

    /// <summary>Belongs to no other block of the track.</summary>
    public uint UniqueId { get => _uniqueId; set => _uniqueId = value; }

    /// <summary>The block's models; none until it is created.</summary>
    public SubBlockCollection? SubBlocks => _subBlocks;

    /// <summary>Models that are added while the track is built.</summary>
    public SubBlockCollection? DynamicSubBlocks => _dynamicSubBlocks;
    public bool IsRoundAbout => _isRoundAbout;

    /// <summary>Takes part in what the track builds and shows.</summary>
    public bool Enabled { get => _enabled; set => _enabled = value; }

    public Bounds RoadBounds => _subBlocks!.RoadBounds;

    /// <summary>How long the block's models are before they are bent; without any, as long as its curve.</summary>
    public float LocalLength => _subBlocks!.GetLength() is > 0f and var length ? length : SplineArc.Length;

    /// <summary>How long the handles of a curve are so that it runs evenly.</summary>
    public static float ComputeTangentLength(float length) => length / 3f;

    /// <summary>The road that belongs to the block's template; none without one.</summary>
    public RoadGraph? GetRoadGraphModel() => Model?.GetComponent<RoadComponent>()?.Instance;

    public void GetAssetRefs(List<AssetRef> assetRefs)
    {
        assetRefs.Add(_refModel);
        _locators.GetAssetRefs(assetRefs);
        _models.GetAssetRefs(assetRefs);
        foreach (BlockLandmark landmark in _landMarks) landmark.GetAssetRefs(assetRefs);
    }
}
