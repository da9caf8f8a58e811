/*
 * Lends the objects, meshes and arrays that billboards are built from and takes them back for
 * reuse. The getters and release methods for objects first call CheckPools, which creates the
 * pools if they are missing, while the array pools exist as long as the manager. CreateObjectPools
 * discards the earlier object pools, makes new ones and, outside the editor, stocks them according
 * to the measured statistics. What a getter lent must come back through the matching release
 * method.
 */
namespace Zorvik.TrackCommon;

// Pools for all parts of the billboards. Their sizes depend on the track's statistics.
public partial class BillboardTrackManager
{
    private const string PoolRootName = "BillboardPools";

    /// <summary>Two triangles.</summary>
    private const int IndicesPerBillboard = 6;

    private readonly ArrayPool<int> _intArrayPool = new();
    private readonly ArrayPool<Vector2> _vector2ArrayPool = new();
    private readonly ArrayPool<Vector3> _vector3ArrayPool = new();
    private readonly ArrayPool<Vector4> _vector4ArrayPool = new();
    private readonly ArrayPool<Color32> _vectorColorsPool = new();
    private readonly ArrayPool<Billboard?> _billboardArrayPool = new();
    private readonly ArrayPool<BillboardBlock?> _billboardBlockArrayPool = new();
    private Transform? _poolRoot;
    /// <summary>
    /// Also serves as the mark that the object pools exist, because CheckPools tests this field
    /// alone.
    /// </summary>
    private SceneObjectPool? _sceneObjectPool;
    private MeshPool? _meshPool;
    private ObjectPool<BillboardMeshData>? _meshDataPool;
    private ObjectPool<Billboard>? _billboardPool;
    private ObjectPool<BillboardBlock>? _billboardBlockPool;
    private ObjectPool<BillboardArea>? _billboardAreaPool;

    public Billboard GetBillboard(BillboardBlock block)
    {
        CheckPools();
        Billboard billboard = _billboardPool!.New();
        // Set on each loan, because a reused billboard may still refer to an earlier block.
        billboard.BillboardBlock = block;
        return billboard;
    }

    public void ReleaseBillboard(Billboard data)
    {
        CheckPools();
        _billboardPool!.Store(data);
    }

    public BillboardBlock GetBillboardBlock(int blockIndex, BillboardArea area)
    {
        CheckPools();
        BillboardBlock block = _billboardBlockPool!.New();
        // Initialize reaches the manager through the area and takes a sorting array from the pool,
        // so the area must already know its manager.
        block.Initialize(blockIndex, area);
        return block;
    }

    public void ReleaseBillboardBlock(BillboardBlock data)
    {
        CheckPools();
        _billboardBlockPool!.Store(data);
    }

    public BillboardArea GetBillboardArea(Material material, int renderQueueOffset, Transform? root)
    {
        CheckPools();
        BillboardArea area = _billboardAreaPool!.New();
        // Areas stocked by CreateObjectPools have already been through AllocateMemory, so that
        // method must accept a repeated call on the same area.
        area.AllocateMemory(this, BlockCountByArea);
        area.Initialize(material, renderQueueOffset, root);
        return area;
    }

    public void ReleaseBillboardArea(BillboardArea data)
    {
        CheckPools();
        _billboardAreaPool!.Store(data);
    }

    public BillboardMeshData GetMeshData()
    {
        CheckPools();
        BillboardMeshData data = _meshDataPool!.New();
        data.Manager = this;
        return data;
    }

    public void ReleaseMeshData(BillboardMeshData data)
    {
        CheckPools();
        _meshDataPool!.Store(data);
    }

    public Mesh GetMesh(string name)
    {
        CheckPools();
        Mesh mesh = _meshPool!.New();
        mesh.Name = name;
        return mesh;
    }

    public void ReleaseMesh(Mesh mesh)
    {
        CheckPools();
        // A null mesh is left out, since GetMesh would fail on it later when it sets the name.
        if (mesh != null)
            _meshPool!.Store(mesh);
    }

    public SceneObject GetSceneObject(string name)
    {
        CheckPools();
        SceneObject sceneObject = _sceneObjectPool!.New();
        sceneObject.Name = name;
        return sceneObject;
    }

    /// <summary>Returns an object to its pool. Objects that were destroyed with their scene are ignored.</summary>
    public void ReleaseSceneObject(SceneObject sceneObject)
    {
        CheckPools();
        if (sceneObject != null)
            _sceneObjectPool!.Store(sceneObject);
    }

    /// <summary>
    /// The array getters do without CheckPools, because the array pools are created together with
    /// the manager.
    /// </summary>
    public int[] GetIntArray(int length) => _intArrayPool.New(length);

    public Vector2[] GetVector2Array(int length) => _vector2ArrayPool.New(length);

    public Vector3[] GetVector3Array(int length) => _vector3ArrayPool.New(length);

    public Vector4[] GetVector4Array(int length) => _vector4ArrayPool.New(length);

    public Color32[] GetColorsArray(int length) => _vectorColorsPool.New(length);

    public Billboard?[] GetBillboardArray(int length) => _billboardArrayPool.New(length);

    public BillboardBlock?[] GetBillboardBlockArray(int length) => _billboardBlockArrayPool.New(length);

    // These methods give arrays back to their pools. The result is always null, for the owner's field.
    public int[]? ReleaseArray(int[]? array) => Store(_intArrayPool, array);

    public Vector2[]? ReleaseArray(Vector2[]? array) => Store(_vector2ArrayPool, array);

    public Vector3[]? ReleaseArray(Vector3[]? array) => Store(_vector3ArrayPool, array);

    public Vector4[]? ReleaseArray(Vector4[]? array) => Store(_vector4ArrayPool, array);

    public Color32[]? ReleaseArray(Color32[]? array) => Store(_vectorColorsPool, array);

    public Billboard?[]? ReleaseArray(Billboard?[]? array) => Store(_billboardArrayPool, array);

    public BillboardBlock?[]? ReleaseArray(BillboardBlock?[]? array) => Store(_billboardBlockArrayPool, array);

    /// <summary>
    /// Null and empty arrays are dropped, such as the empty ones in a BillboardMeshData that was
    /// never filled. A caller that ignores the result must clear its own field, as
    /// BillboardBlock.Clear does, or it would go on using an array that may be lent to another
    /// owner.
    /// </summary>
    private static T[]? Store<T>(ArrayPool<T> pool, T[]? array)
    {
        if (array is { Length: > 0 })
            pool.Store(array);
        return null;
    }

    /// <summary>
    /// Stops the update routine first, because the routine walks through the list by index and
    /// would otherwise resume among released areas.
    /// </summary>
    private void Clear()
    {
        StopUpdateRoutine();
        foreach (BillboardArea area in _billboardsArea)
            ReleaseBillboardArea(area);
        _billboardsArea.Clear();
    }

    /// <summary>
    /// Covers requests that come before the first build, when OnTrackPreDeformEvent has not created
    /// the pools yet.
    /// </summary>
    private void CheckPools()
    {
        if (_sceneObjectPool is null)
            CreateObjectPools(_billboardRoot);
    }

    private void CreateObjectPools(Transform? root)
    {
        ClearObjectPools();
        var holder = new SceneObject(PoolRootName) { Tag = DontSave.TagName };
        holder.HideFlags |= HideFlags.DontSave;
        holder.Transform.SetParent(root, keepWorldPlace: true);
        _poolRoot = holder.Transform;
        int areas = MaxEstimatedLoadedArea;
        int blocks = MaxEstimatedLoadedBlock;
        _meshPool = new MeshPool(areas);
        _meshPool.Store(areas);
        _meshDataPool = new ObjectPool<BillboardMeshData>(areas);
        _meshDataPool.Store(areas);
        // Must be set before the areas are stocked below. If AllocateMemory calls a getter,
        // CheckPools would otherwise find no pool and start this method again.
        _sceneObjectPool = new SceneObjectPool(_poolRoot, areas, [typeof(MeshRenderer), typeof(MeshFilter)]);
        // Unlike the other object pools, this one gets its stock only in FillPools.
        _billboardPool = new ObjectPool<Billboard>(_billboardStats.MaxBillboardsByBlock * blocks);
        if (!EditorMode && _billboardStats.IsReady())
            FillPools(areas, blocks);
        // Stocks two arrays for each estimated area, so 5 areas give 10 arrays of BlockCountByArea
        // elements.
        _billboardBlockArrayPool.Store(BlockCountByArea, 2 * areas);
        _billboardBlockPool = new ObjectPool<BillboardBlock>(blocks);
        _billboardBlockPool.Store(blocks);
        _billboardAreaPool = new ObjectPool<BillboardArea>(areas);
        _billboardAreaPool.Store(areas, area => area.AllocateMemory(this, BlockCountByArea));
    }

    /// <summary>
    /// Needs statistics that are ready, since they give both lengths and counts. The array pools
    /// take the length first and then the number of arrays: with 10 blocks of at most 40
    /// billboards, this stocks 400 billboards and 400 arrays of six indices.
    /// </summary>
    private void FillPools(int areas, int blocks)
    {
        BillboardsStats stats = _billboardStats;
        _billboardPool!.Store(blocks * stats.MaxBillboardsByBlock);
        _intArrayPool.Store(IndicesPerBillboard, blocks * stats.MaxBillboardsByBlock);
        _intArrayPool.Store(stats.MaxIndicesByArea, areas);
        _vector2ArrayPool.Store(stats.MaxVertexByArea, areas);
        _vector3ArrayPool.Store(stats.MaxVertexByArea, areas);
        _vector4ArrayPool.Store(stats.MaxVertexByArea, areas);
        _vectorColorsPool.Store(stats.MaxVertexByArea, areas);
        // Two kinds of array share this pool: one holds the billboards of a block, the other is
        // the hash map that the block's sorter fills.
        _billboardArrayPool.Store(stats.MaxBillboardsByBlock, blocks);
        _billboardArrayPool.Store(SortDimension, blocks);
    }

    private void ClearObjectPools()
    {
        // Destroying the holder also destroys the scene objects below it, so the pool that refers
        // to them must be dropped as well.
        if (_poolRoot != null)
            DestroyNow(_poolRoot.SceneObject);
        _meshPool?.Clear();
        _poolRoot = null;
        _sceneObjectPool = null;
        _meshPool = null;
        _meshDataPool = null;
        _billboardPool = null;
        _billboardBlockPool = null;
        _billboardAreaPool = null;
        _intArrayPool.Clear();
        _vector2ArrayPool.Clear();
        _vector3ArrayPool.Clear();
        _vector4ArrayPool.Clear();
        _vectorColorsPool.Clear();
        _billboardArrayPool.Clear();
    }
}
