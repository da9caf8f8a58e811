using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A piece of road with everything beside it. Built from one template for the whole block, or from seven templates for its parts.</summary>
public sealed partial class Block : BlockNode, IAssetRefContainer
{
    /// <summary>Templates whose name contains this are roundabouts.</summary>
    public const string RoundAboutName = "roundabout";

    [DtdSerializeField]
    private readonly BlockLocators _locators = new();

    [DtdSerializeField]
    private readonly List<BlockLandmark> _landMarks = [];

    [DtdSerializeField]
    private readonly BlockLightmapData _lightmapData = new();

    [DtdSerializeField]
    private BlockBounds _bounds;

    [DtdSerializeField]
    private readonly BlockModels _models = new();

    [DtdSerializeField]
    private readonly AssetRef<SceneObject> _refModel = new();

    [DtdSerializeField]
    private bool _versionned;

    // The next two fields contain the templates in data from older versions. They are cleared after loading.
    [DtdSerializeField]
    private SceneObject? _model;

    [DtdSerializeField]
    private SubBlockModels _subBlockModels;

    [DtdSerializeField]
    private uint _uniqueId;
    private SubBlockCollection? _subBlocks;
    private SubBlockCollection? _dynamicSubBlocks;
    private bool _isRoundAbout;
    private bool _enabled = true;

    /// <summary>The positions for decor along the block.</summary>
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
    public BlockBounds Bounds
    {
        get => _bounds;
        set => _bounds = value;
    }

    /// <summary>The templates of the block's parts. Only used if <see cref="RefModel"/> is empty.</summary>
    public BlockModels SubBlockModels => _models;

    /// <summary>The template of a block that consists of a single piece; empty for others.</summary>
    public AssetRef<SceneObject> RefModel => _refModel;
    public SceneObject? Model => _refModel.Asset;
    public SceneObject? CompiledModel => TrackTools.GetCompiledObject(Model);

    public bool Versionned
    {
        get => _versionned;
        set => _versionned = value;
    }

    /// <summary>Unique among the blocks of the track.</summary>
    public uint UniqueId
    {
        get => _uniqueId;
        set => _uniqueId = value;
    }

    /// <summary>The block's models. Null until <see cref="Create"/> has collected them from the templates.</summary>
    public SubBlockCollection? SubBlocks => _subBlocks;

    /// <summary>Models that are added while the track is built.</summary>
    public SubBlockCollection? DynamicSubBlocks => _dynamicSubBlocks;
    public bool IsRoundAbout => _isRoundAbout;

    /// <summary>Whether the block is built and displayed.</summary>
    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    public Bounds RoadBounds => _subBlocks!.RoadBounds;

    /// <summary>The length of the block's undeformed models, or the length of its curve if it has no models.</summary>
    public float LocalLength => _subBlocks!.GetLength() is > 0f and var length ? length : SplineArc.Length;

    /// <summary>
    /// Returns the length of the tangents for a curve of the given length. With these tangents, equal steps of the curve's parameter cover about
    /// equal distances.
    /// </summary>
    public static float ComputeTangentLength(float length) => length / 3f;

    /// <summary>Returns the road of the block's template, or null if it has none.</summary>
    public RoadGraph? GetRoadGraphModel() => Model?.GetComponent<RoadComponent>()?.Instance;

    public void GetAssetRefs(List<AssetRef> assetRefs)
    {
        assetRefs.Add(_refModel);
        _locators.GetAssetRefs(assetRefs);
        _models.GetAssetRefs(assetRefs);
        foreach (BlockLandmark landmark in _landMarks)
            landmark.GetAssetRefs(assetRefs);
    }
}
