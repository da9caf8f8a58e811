namespace Engine;

/// <summary>Lets a component change the renderer on the same object just before a camera draws it.</summary>
public interface IDrawHook
{
    void BeforeDraw(Camera camera);
}

/// <summary>A visible object: a mesh with a material for each of its parts.</summary>
public abstract class Renderer : Component
{
    private const int NeverSeen = int.MinValue / 2;

    private static Renderer[] _enabled = new Renderer[64];
    private static int _enabledCount;

    [Authored]
    internal Material?[] _materials = [];

    [Authored]
    internal int _sortingOrder;

    [Authored]
    internal int _lightmapIndex = -1;

    [Authored]
    internal Vector4 _lightmapScaleOffset = new(1f, 1f, 0f, 0f);

    private int _slot = -1;
    private PropertyBlock? _block;
    private PropertyBlock? _drawnBlock;
    private PropertyBlock?[] _partBlocks = [];
    private int _lastSeen = NeverSeen;
    private Bounds _bounds;
    private int _boundsTransformVersion = -1;
    private long _boundsShapeVersion = -1;

    internal LodGroup? LodGroup;

    /// <summary>The levels of detail that contain this renderer, as bits.</summary>
    internal int LodLevels;

    internal static ReadOnlySpan<Renderer> AllEnabled => _enabled.AsSpan(0, _enabledCount);

    /// <summary>The materials themselves, which may be shared with other renderers.</summary>
    public Material?[] SharedMaterials
    {
        get => [.. _materials];
        set => _materials = [.. value];
    }

    public Material? SharedMaterial
    {
        get => _materials.Length > 0 ? _materials[0] : null;
        set => SetMaterial(0, value);
    }

    /// <summary>Copies of the materials for this renderer only, created by the first access.</summary>
    public Material?[] Materials
    {
        get
        {
            for (int i = 0; i < _materials.Length; i++)
                MakeOwn(i);
            return [.. _materials];
        }
        set => _materials = [.. value];
    }

    public Material? Material
    {
        get
        {
            if (_materials.Length == 0)
                return null;
            MakeOwn(0);
            return _materials[0];
        }
        set => SetMaterial(0, value);
    }

    /// <summary>The bounding box in world space. Up to date immediately after a move.</summary>
    public Bounds Bounds
    {
        get
        {
            int move = Transform.Version;
            long shape = ShapeVersion;
            if (move == _boundsTransformVersion && shape == _boundsShapeVersion)
                return _bounds;
            _boundsTransformVersion = move;
            _boundsShapeVersion = shape;
            return _bounds = LocalBounds.Transformed(Placement);
        }
    }

    /// <summary>Drawing order of transparent objects in the same queue. Lower values are drawn first, regardless of the distance.</summary>
    public int SortingOrder
    {
        get => _sortingOrder;
        set => _sortingOrder = value;
    }

    /// <summary>Whether the object is drawn into the sun's shadow map. False for objects whose shadow is created in another way.</summary>
    public bool CastsSunShadow { get; set; } = true;

    /// <summary>Index of the lightmap that contains the object; -1 for none.</summary>
    public int LightmapIndex
    {
        get => _lightmapIndex;
        set
        {
            _lightmapIndex = value;
            _drawnBlock = null;
        }
    }

    public Vector4 LightmapScaleOffset
    {
        get => _lightmapScaleOffset;
        set
        {
            _lightmapScaleOffset = value;
            _drawnBlock = null;
        }
    }

    /// <summary>Whether any camera saw the object in this frame or the last one.</summary>
    public bool IsVisible => _lastSeen >= Clock.FrameCount - 1;

    /// <summary>The only camera that sees the object; null for all cameras whose mask matches.</summary>
    public Camera? OnlyCamera { get; set; }

    internal abstract Mesh? DrawnMesh { get; }

    /// <summary>The mesh that <see cref="DrawWarmUp"/> draws, even if the renderer shows nothing at the moment.</summary>
    internal virtual Mesh? MeshToWarmUp => DrawnMesh;
    internal virtual Matrix4x4 Placement => Transform.LocalToWorld;
    internal abstract Bounds LocalBounds { get; }

    /// <summary>Changes whenever the local bounds do.</summary>
    internal abstract long ShapeVersion { get; }

    public bool HasPropertyBlock => _block is { IsEmpty: false };

    /// <summary>Copies a block's values to the renderer. Null removes the renderer's values.</summary>
    public void SetPropertyBlock(PropertyBlock? block)
    {
        _drawnBlock = null;
        if (block is null)
            _block?.Clear();
        else
            (_block ??= new PropertyBlock()).CopyFrom(block);
    }

    /// <summary>Copies the values into the given block.</summary>
    public void GetPropertyBlock(PropertyBlock into)
    {
        if (_block is null)
            into.Clear();
        else
            into.CopyFrom(_block);
    }

    /// <summary>Sets the values for one material. They replace those of the whole renderer.</summary>
    public void SetPropertyBlock(PropertyBlock? block, int materialIndex)
    {
        if (materialIndex >= _partBlocks.Length)
            Array.Resize(ref _partBlocks, materialIndex + 1);
        if (block is null)
            _partBlocks[materialIndex] = null;
        else
            (_partBlocks[materialIndex] ??= new PropertyBlock()).CopyFrom(block);
    }

    internal void MarkSeen() => _lastSeen = Clock.FrameCount;

    /// <summary>Returns the values that override a material. Values for a single part replace the renderer's values and its lightmap.</summary>
    internal PropertyBlock? BlockFor(int material)
    {
        if (material < _partBlocks.Length && _partBlocks[material] is { } own)
            return own;
        if (_drawnBlock is not null)
            return _drawnBlock;
        if (_lightmapIndex < 0)
            return _block is { IsEmpty: false } ? _block : null;
        _drawnBlock = new PropertyBlock();
        Lightmaps.Fill(_drawnBlock, _lightmapIndex, _lightmapScaleOffset);
        if (_block is not null)
            _drawnBlock.Table.Merge(_block.Table);
        return _drawnBlock;
    }

    internal void ResetLightmap() => _drawnBlock = null;

    protected override void OnEnable()
    {
        if (_enabledCount == _enabled.Length)
            Array.Resize(ref _enabled, _enabledCount * 2);
        _slot = _enabledCount;
        _enabled[_enabledCount++] = this;
    }

    protected override void OnDisable()
    {
        if (_slot < 0)
            return;
        _enabled[_slot] = _enabled[--_enabledCount];
        _enabled[_slot]._slot = _slot;
        _enabled[_enabledCount] = null!;
        _slot = -1;
    }

    private void SetMaterial(int index, Material? material)
    {
        if (index >= _materials.Length)
            Array.Resize(ref _materials, index + 1);
        _materials[index] = material;
    }

    private void MakeOwn(int index)
    {
        Material? material = _materials[index];
        if (material == null || ReferenceEquals(material.Owner, this))
            return;
        _materials[index] = new Material(material) { Owner = this };
    }
}
