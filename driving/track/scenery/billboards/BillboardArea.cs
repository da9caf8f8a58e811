using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>
/// The billboards of several track blocks with the same material. They share one mesh. After all blocks have been added, only the mesh's indices
/// change.
/// </summary>
public sealed partial class BillboardArea : IComparable<BillboardArea>, IResetable
{
    private const string MeshName = "Billboard Mesh";
    private const string ObjectName = "Billboard Area";

    private int _renderQueueOffset;
    private Material? _sourceMaterial;
    private Material? _instantiatedMaterial;
    private BillboardBlock?[]? _billboardBlocks;
    private int _billboardBlockCount;
    private BillboardBlock?[]? _visibleBillboardBlocks;
    private int _blockMaxCount = 8;
    private Transform? _root;
    private int _visibleBlockCount;
    private int _indexOffset;
    private Bounds _bounds;
    private BillboardTrackManager? _manager;
    private bool _finalized;
    private Mesh? _mesh;
    private SceneObject? _sceneObject;
    private int[]? _indices;
    private int _indicesCount;
    private MeshTopology _topology;
    private BillboardMeshData? _meshData;

    public BillboardTrackManager? Manager
    {
        get => _manager;
        set => _manager = value;
    }

    /// <summary>The blocks of the area. Elements may be null.</summary>
    public BillboardBlock?[]? Blocks
    {
        get => _billboardBlocks;
        set => _billboardBlocks = value;
    }

    public int RenderQueueOffset
    {
        get => _renderQueueOffset;
        set => _renderQueueOffset = value;
    }

    /// <summary>The original material of the billboards.</summary>
    public Material? Material
    {
        get => _sourceMaterial;
        set => _sourceMaterial = value;
    }

    /// <summary>The area's own copy of the material, with its own render queue.</summary>
    public Material? InstantiatedMaterial
    {
        get => _instantiatedMaterial;
        set => _instantiatedMaterial = value;
    }

    public Bounds Bounds
    {
        get => _bounds;
        set => _bounds = value;
    }

    public Vector3 CameraPosition => _manager!.CameraPosition;
    public int CameraCurrentBlockIndex => _manager!.CameraCurrentBlockIndex;
    public bool Finalized => _finalized;
    public string Name => "";
    public Mesh? Mesh => _mesh;

    public void AllocateMemory(BillboardTrackManager manager, int blockMaxCount)
    {
        _manager = manager;
        _blockMaxCount = blockMaxCount;
        _billboardBlocks ??= manager.GetBillboardBlockArray(blockMaxCount);
        _visibleBillboardBlocks ??= manager.GetBillboardBlockArray(blockMaxCount);
        _instantiatedMaterial ??= new Material(GraphicsManager.FindShader(BillboardTrackManager.DefaultShaderName)!);
    }

    public void Initialize(Material material, int renderQueueOffset, Transform? root)
    {
        _sourceMaterial = material;
        _renderQueueOffset = renderQueueOffset;
        _root = root;
        _instantiatedMaterial!.Shader = material.Shader;
        _instantiatedMaterial.CopyPropertiesFrom(material);
    }

    public bool ContainsBillboardBlock(int blockIndex) => GetBillboardBlock(blockIndex) is not null;

    public BillboardBlock? GetBillboardBlock(int blockIndex)
    {
        foreach (BillboardBlock? block in _billboardBlocks ?? [])
            if (block is not null && block.BlockIndex == blockIndex)
                return block;
        return null;
    }

    public BillboardBlock AddBillboardBlock(int blockIndex)
    {
        BillboardBlock block = _manager!.GetBillboardBlock(blockIndex, this);
        _billboardBlocks![Array.IndexOf(_billboardBlocks, null)] = block;
        _billboardBlockCount++;
        return block;
    }

    /// <summary>Returns whether a block can be added. A finalized area accepts no more blocks, even if there is space.</summary>
    public bool CanAddBillboardBlock(Material material, int renderQueueOffset) =>
        !_finalized
        && ReferenceEquals(_sourceMaterial, material)
        && _renderQueueOffset == renderQueueOffset
        && _billboardBlockCount < _blockMaxCount;

    /// <summary>Hides a block that is removed from the track. If no visible blocks remain, clears the area and returns true.</summary>
    public bool UninstallBlock(int blockIndex)
    {
        if (GetBillboardBlock(blockIndex) is { } leaving)
            leaving.Hidden = true;
        foreach (BillboardBlock? block in _billboardBlocks!)
            if (block is { Hidden: false })
                return false;
        Clear();
        return true;
    }

    /// <summary>
    /// Compares the drawing order. When drawing from back to front, higher render queue offsets come first, then far areas before near ones.
    /// </summary>
    public int CompareTo(BillboardArea? other)
    {
        bool isBackToFront = _manager!.BillboardSortMode is BillboardTrackManager.SortMode.BackToFront;
        if (other is null)
            return isBackToFront ? -1 : 1;
        if (other._renderQueueOffset != _renderQueueOffset)
            return Ordered(other._renderQueueOffset.CompareTo(_renderQueueOffset));
        bool isHere = ContainsBillboardBlock(CameraCurrentBlockIndex);
        if (isHere != other.ContainsBillboardBlock(CameraCurrentBlockIndex))
            return Ordered(isHere ? 1 : -1);
        float its = other._bounds.SquareDistance(CameraPosition);
        float own = _bounds.SquareDistance(CameraPosition);
        if (its == 0f && own == 0f)
        {
            its = other._bounds.SquareDistanceToFarthestCorner(CameraPosition);
            own = _bounds.SquareDistanceToFarthestCorner(CameraPosition);
        }
        return Ordered(its.CompareTo(own));

        int Ordered(int order) => isBackToFront ? order : -order;
    }

    /// <summary>Sets the area's position in the drawing order, starting at 0.</summary>
    public void SetSortPosition(int position) =>
        _instantiatedMaterial!.Queue = Math.Min(_instantiatedMaterial.Shader.Queue + position, SceneQueues.LastBillboard);

    public void SetLayer(int layer)
    {
        if (_sceneObject != null)
            _sceneObject.Layer = layer;
    }

    /// <summary>Releases everything except the area's own copy of the material.</summary>
    public void Clear()
    {
        foreach (BillboardBlock? block in _billboardBlocks ?? [])
            if (block is not null)
                _manager!.ReleaseBillboardBlock(block);
        _sourceMaterial = null;
        if (_manager is not { } manager)
            return;
        _billboardBlocks = manager.ReleaseArray(_billboardBlocks);
        _visibleBillboardBlocks = manager.ReleaseArray(_visibleBillboardBlocks);
        _indices = manager.ReleaseArray(_indices);
        _indicesCount = 0;
        ReleaseMeshData();
        if (_mesh is not null)
            manager.ReleaseMesh(_mesh);
        if (_sceneObject is not null)
            manager.ReleaseSceneObject(_sceneObject);
        _mesh = null;
        _sceneObject = null;
    }

    public void Reset()
    {
        Clear();
        _indexOffset = 0;
        _finalized = false;
        _billboardBlockCount = 0;
    }
}
