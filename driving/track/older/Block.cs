using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>A piece of road on an older track. Each piece has either a single template, or seven templates for its parts.</summary>
public sealed partial class Block : DestroyableBehaviour, IDeformedBlock
{
    /// <summary>The name of the child with the block's own splines.</summary>
    public const string BlockDataName = "BLOCK_DATA";
    public const string RoundAboutName = TrackNetwork.Block.RoundAboutName;

    /// <summary>The length of a new block without a template, in metres.</summary>
    public const float DefaultLength = 64f;

    [Authored(isOptional: false)]
    internal Track? _track;

    [Authored]
    internal int _index;

    [Authored]
    internal BlockLocators _locators = new();

    [Authored]
    internal SceneObject? _model;

    [Authored]
    internal SubBlockModels _subBlockModels;

    [Authored]
    internal List<BlockLandmark> _landMarks = [];

    [Authored]
    internal BlockLightmapData _lightmapData = new();

    /// <summary>The widths of the road and its sides. Measured in the editor and stored.</summary>
    [Authored]
    internal BlockBounds _bounds;

    private SubBlockCollection? _subBlocks;
    private SubBlockCollection? _dynamicSubBlocks;
    private List<BlockInstance>? _instances;
    private bool _deformable;
    private bool _isRoundAbout;
    private Spline[]? _subSplines;

    public Track Track
    {
        get => _track!;
        set => _track = value;
    }

    public int Index
    {
        get => _index;
        set => _index = value;
    }

    public SceneObject? Model
    {
        get => _model.Alive;
        set => _model = value;
    }

    public SceneObject? CompiledModel => TrackTools.GetCompiledObject(Model);

    /// <summary>The templates of an assembled block. Setting them removes the single-piece template.</summary>
    public SubBlockModels SubBlockModels
    {
        get => _subBlockModels;
        set
        {
            _subBlockModels = value;
            _model = null;
            Invalidate();
        }
    }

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

    /// <summary>The block's models, or null before <see cref="Create"/> is called.</summary>
    public SubBlockCollection? SubBlocks => _subBlocks;

    /// <summary>Models that are added while the track is built.</summary>
    public SubBlockCollection? DynamicSubBlocks => _dynamicSubBlocks;

    /// <summary>The results of the deformers. Removed when the whole track has been built.</summary>
    public List<BlockInstance> Instances => _instances ??= [];
    public bool Deformable => _deformable;
    public bool IsRoundAbout => _isRoundAbout;

    public SplineVertex VertexIn => Track.GetVertex(_index);
    public SplineVertex VertexOut => Track.GetVertex(_index + 1);
    public Bounds RoadBounds => _subBlocks!.RoadBounds;

    /// <summary>The length of the block's undeformed models, or the length of its curve if it has no models.</summary>
    public float LocalLength =>
        _subBlocks!.GetLength() is > 0f and var length ? length : Track.GetBezier(_index).ComputeLength(LengthChords);

    /// <summary>The transform from the coordinates of the block's template to world coordinates.</summary>
    public Matrix4x4 StartFrame =>
        Matrix4x4.Compose(VertexIn.Position, Quaternion.LookRotation(VertexIn.TangentIn.Normalized, Vector3.Up), Vector3.One);

    IDeformedTrack IDeformedBlock.Track => Track;
    IBlockLocators IDeformedBlock.Locators => Locators;
    SceneObject IDeformedBlock.RootMesh => GetRootMesh();
    BlockEnd IDeformedBlock.Start => ToEnd(VertexIn);
    BlockEnd IDeformedBlock.End => ToEnd(VertexOut);
    IDeformedBlock? IDeformedBlock.Previous => GetPreviousBlock();
    IDeformedBlock? IDeformedBlock.Next => GetNextBlock();

    private const int LengthChords = 50;

    /// <summary>Returns the length of tangents for a uniform speed along the curve.</summary>
    public static float ComputeTangentLength(float length) => length / 3f;

    public CubicBezier GetBezier() => Track.GetBezier(_index);

    public CubicBezier GetSmoothBezier() => Spline.GetSmoothBezier(VertexIn, VertexOut);

    /// <summary>Returns the block after this one, or null at the end of an open track.</summary>
    public Block? GetNextBlock() => Track.GetBlock(_index + 1);

    public Block? GetPreviousBlock() => Track.GetBlock(_index - 1);

    /// <summary>Returns the object with the block's meshes. If meshes are merged, it also contains the meshes of neighbouring blocks.</summary>
    public SceneObject GetRootMesh() => Track.GetBlockRootMesh(_index);

    /// <summary>Returns the child object that holds the block's own splines. Creates the object if needed.</summary>
    public SceneObject GetBlockData()
    {
        _subSplines = null;
        if (Transform.Find(BlockDataName) is { } found)
            return found.SceneObject;
        var data = new SceneObject(BlockDataName);
        data.Transform.SetParent(Transform, keepWorldPlace: false);
        return data;
    }

    /// <summary>Returns the block's own splines, which are the paths through it. Most blocks have none.</summary>
    public Spline[] GetSubSplines()
    {
        if (_subSplines is not null)
            return _subSplines;
        Spline[] found = Transform.Find(BlockDataName)?.SceneObject.GetComponents<Spline>() ?? [];
        if (!TrackTools.EditorMode)
            _subSplines = found;
        return found;
    }

    public int GetSplineCount() => Math.Max(1, GetSubSplines().Length);

    public void UpdateName() => Name = $"Block_{_index:000}";

    /// <summary>Marks the block as changed, so that the block and its neighbours are rebuilt.</summary>
    public void Invalidate()
    {
        if (_track == null)
            return;
        if (_index < Track.Blocks.Count)
            VertexIn.SetInvalid();
        if (_index < Track.Blocks.Count - 1)
            VertexOut.SetInvalid();
    }

    /// <summary>Marks the block as changed. A running game doesn't record undo steps.</summary>
    public void UndoRecord(string commandName) => Invalidate();

    /// <summary>Releases the templates and other objects that are needed only to build the block. The engine can then unload them.</summary>
    public void ClearReferences()
    {
        _locators = new BlockLocators();
        _model = null;
        _subBlockModels = default;
        _subBlocks?.ClearReferences();
        foreach (BlockInstance instance in _instances ?? [])
        {
            if (instance.MeshRendererData is { } data && !instance.Model!.NotMergeable)
                data.Mesh = null;
            instance.Model!._SetSceneObject(null);
            instance.SceneObject = null;
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _track = null;
        _model = null;
        _subBlockModels = default;
        _subSplines = null;
        _locators = new BlockLocators();
        _landMarks = [];
        _lightmapData = new BlockLightmapData();
        _subBlocks = null;
        _dynamicSubBlocks = null;
        _instances = null;
    }

    internal void ClearInstances() => _instances = null;

    SceneObject? IDeformedBlock.GetSlot(int index) => _subBlockModels.GetSceneObject(index);

    private static BlockEnd ToEnd(SplineVertex vertex) =>
        new(vertex.RollAngle, vertex.WidthRatio, vertex.LeftSideWidthRatio, vertex.RightSideWidthRatio);
}
