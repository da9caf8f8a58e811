namespace Engine;

/// <summary>Hears that a renderer beside it is about to be drawn by a camera. Values set now are still drawn.</summary>
public interface IDrawHook
{
    void BeforeDraw(Camera camera);
}

/// <summary>Something that cameras see: a mesh with a material for each of its parts.</summary>
public abstract class Renderer : Component
{
    private const int NeverSeen = int.MinValue / 2;

    private static Renderer[] _enabled = new Renderer[64];
    private static int _enabledCount;

    [Authored] internal Material?[] _materials = [];
    [Authored] internal int _sortingOrder;
    [Authored] internal int _lightmapIndex = -1;
    [Authored] internal Vector4 _lightmapScaleOffset = new(1f, 1f, 0f, 0f);

    private int _slot = -1;
    private PropertyBlock? _block, _drawnBlock;
    private PropertyBlock?[] _partBlocks = [];
    private int _lastSeen = NeverSeen;
    private Bounds _bounds;
    private int _boundsTransformVersion = -1;
    private long _boundsShapeVersion = -1;

    internal LodGroup? LodGroup;

    /// <summary>The levels of detail that show this renderer, as bits.</summary>
    internal int LodLevels;

    internal static ReadOnlySpan<Renderer> AllEnabled => _enabled.AsSpan(0, _enabledCount);

    /// <summary>The materials as they are, shared with others.</summary>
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

    /// <summary>Copies that belong to this renderer alone. The first reading makes them.</summary>
    public Material?[] Materials
    {
        get
        {
            for (int i = 0; i < _materials.Length; i++) MakeOwn(i);
            return [.. _materials];
        }
        set => _materials = [.. value];
    }

    public Material? Material
    {
        get
        {
            if (_materials.Length == 0) return null;
            MakeOwn(0);
            return _materials[0];
        }
        set => SetMaterial(0, value);
    }

    /// <summary>The box around it in the world, right after any move.</summary>
    public Bounds Bounds
    {
        get
        {
            int move = Transform.Version;
            long shape = ShapeVersion;
            if (move == _boundsTransformVersion && shape == _boundsShapeVersion) return _bounds;
            (_boundsTransformVersion, _boundsShapeVersion) = (move, shape);
            return _bounds = LocalBounds.Transformed(Placement);
        }
    }

    /// <summary>Among transparent things of one queue number, lower ones draw first, whatever their distance.</summary>
    public int SortingOrder { get => _sortingOrder; set => _sortingOrder = value; }

    /// <summary>The object throws a shadow of the sun. False for what throws it in another way.</summary>
    public bool CastsSunShadow { get; set; } = true;

    /// <summary>The number of the scene's lightmap that covers the object; -1 for none.</summary>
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

    /// <summary>Some camera kept it in this frame or the last one.</summary>
    public bool IsVisible => _lastSeen >= Clock.FrameCount - 1;

    /// <summary>The one camera that sees the object; none means all whose mask fits.</summary>
    public Camera? OnlyCamera { get; set; }

    internal abstract Mesh? DrawnMesh { get; }

    /// <summary>The mesh that the renderer would draw, also while it shows nothing.</summary>
    internal virtual Mesh? MeshToWarmUp => DrawnMesh;
    internal virtual Matrix4x4 Placement => Transform.LocalToWorld;
    internal abstract Bounds LocalBounds { get; }

    /// <summary>Changes whenever the local bounds do.</summary>
    internal abstract long ShapeVersion { get; }

    public bool HasPropertyBlock => _block is { IsEmpty: false };

    /// <summary>Takes a copy of the values. None clears them.</summary>
    public void SetPropertyBlock(PropertyBlock? block)
    {
        _drawnBlock = null;
        if (block is null) _block?.Clear();
        else (_block ??= new PropertyBlock()).CopyFrom(block);
    }

    /// <summary>Copies the values into a block of the caller's.</summary>
    public void GetPropertyBlock(PropertyBlock into)
    {
        if (_block is null) into.Clear();
        else into.CopyFrom(_block);
    }

    /// <summary>Sets the values of one material; they stand instead of the whole renderer's.</summary>
    public void SetPropertyBlock(PropertyBlock? block, int materialIndex)
    {
        if (materialIndex >= _partBlocks.Length) Array.Resize(ref _partBlocks, materialIndex + 1);
        if (block is null) _partBlocks[materialIndex] = null;
        else (_partBlocks[materialIndex] ??= new PropertyBlock()).CopyFrom(block);
    }

    internal void MarkSeen() => _lastSeen = Clock.FrameCount;

    /// <summary>The values over a material's: a part's own, else the renderer's with its lightmap.</summary>
    internal PropertyBlock? BlockFor(int material)
    {
        if (material < _partBlocks.Length && _partBlocks[material] is { } own) return own;
        if (_drawnBlock is not null) return _drawnBlock;
        if (_lightmapIndex < 0) return _block is { IsEmpty: false } ? _block : null;
        _drawnBlock = new PropertyBlock();
        Lightmaps.Fill(_drawnBlock, _lightmapIndex, _lightmapScaleOffset);
        if (_block is not null) _drawnBlock.Table.Merge(_block.Table);
        return _drawnBlock;
    }

    internal void ResetLightmap() => _drawnBlock = null;

    protected override void OnEnable()
    {
        if (_enabledCount == _enabled.Length) Array.Resize(ref _enabled, _enabledCount * 2);
        _slot = _enabledCount;
        _enabled[_enabledCount++] = this;
    }

    protected override void OnDisable()
    {
        if (_slot < 0) return;
        _enabled[_slot] = _enabled[--_enabledCount];
        _enabled[_slot]._slot = _slot;
        _enabled[_enabledCount] = null!;
        _slot = -1;
    }

    private void SetMaterial(int index, Material? material)
    {
        if (index >= _materials.Length) Array.Resize(ref _materials, index + 1);
        _materials[index] = material;
    }

    private void MakeOwn(int index)
    {
        Material? material = _materials[index];
        if (material == null || ReferenceEquals(material.Owner, this)) return;
        _materials[index] = new Material(material) { Owner = this };
    }
}
