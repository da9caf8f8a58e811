/*
 * Merges blocks into the area's single mesh. PreBlockIntegration creates the renderer, mesh and
 * index array; without the mesh, the later steps neither reserve indices nor upload anything.
 * IncreaseToContain provides arrays with room for a block's vertices, _IntegrateBlock reserves
 * space for its indices, and PostBlockIntegration uploads the vertices. Once the area is full and
 * its blocks are finalized, the arrays go back to the manager and only the index array is still
 * rewritten, when billboards are shown.
 */
namespace Zorvik.TrackCommon;

// Adds blocks to the area.
public sealed partial class BillboardArea
{
    /// <summary>Creates the area's renderer if there is anything to draw.</summary>
    public void PreBlockIntegration()
    {
        // An existing scene object is kept, so repeated calls do nothing. An area whose blocks
        // have no billboards gets no object.
        if (_sceneObject is not null || !Array.Exists(_billboardBlocks!, static block => block?.Billboards is { Length: > 0 }))
            return;
        _sceneObject = _manager!.GetSceneObject(ObjectName);
        _sceneObject.HideFlags |= HideFlags.DontSave;
        _sceneObject.Tag = DontSave.TagName;
        _sceneObject.Transform.SetParent(_root, keepWorldPlace: true);
        // The tangents of this mesh hold the billboards' pivots instead of surface tangents, with
        // W = 1 for those that rotate.
        if (_instantiatedMaterial!.HasProperty(BillboardTrackManager.Uniforms.TangentPositionPropertyId))
            _instantiatedMaterial.SetFloat(BillboardTrackManager.Uniforms.TangentPositionPropertyId, 1f);
        _sceneObject.GetComponent<MeshRenderer>()!.SharedMaterial = _instantiatedMaterial;
        _sceneObject.GetComponent<MeshFilter>()!.SharedMesh = CreateMesh();
    }

    /// <summary>Returns the arrays for merging blocks, with space for the given number of additional vertices.</summary>
    public BillboardMeshData IncreaseToContain(int increase)
    {
        BillboardMeshData data = GetMeshData();
        if (CanContainData(increase))
            return data;
        // Exactly the missing space: with 1000 elements, 900 used and 200 more needed, growth is
        // 100 and the new size 1100.
        int growth = data.VertexOffset + increase - data.Vertices.Length;
        if (data.Vertices.Length == 0)
        {
            // The first allocation takes the largest vertex count expected for an area, so that
            // later blocks need not enlarge the arrays again.
            growth = Math.Max(increase, _manager!.BillboardStats.MaxVertexByArea);
            data.VertexOffset = 0;
        }
        // Calculated before the first Grow, which replaces data.Vertices. The six arrays share one
        // vertex index and must grow together.
        int size = data.Vertices.Length + growth;
        Grow(ref data.Vertices, _manager!.GetVector3Array(size), _manager.ReleaseArray);
        Grow(ref data.Normals, _manager.GetVector3Array(size), _manager.ReleaseArray);
        Grow(ref data.Tangents, _manager.GetVector4Array(size), _manager.ReleaseArray);
        Grow(ref data.Colors, _manager.GetColorsArray(size), _manager.ReleaseArray);
        Grow(ref data.Uv, _manager.GetVector2Array(size), _manager.ReleaseArray);
        Grow(ref data.Uv1, _manager.GetVector2Array(size), _manager.ReleaseArray);
        return data;

        static void Grow<T>(ref T[] array, T[] larger, Func<T[]?, T[]?> release)
        {
            // Copy before releasing: afterwards the old array belongs to the manager again.
            array.CopyTo(larger, 0);
            release(array);
            array = larger;
        }
    }

    public BillboardMeshData GetMeshData() => _meshData ??= _manager!.GetMeshData();

    /// <summary>
    /// False while there are no arrays, even for 0 vertices. With 1000 elements and 900 used, 100
    /// more fit but 101 do not.
    /// </summary>
    public bool CanContainData(int vertexCount) =>
        _meshData is { Vertices.Length: > 0 and var room, VertexOffset: var used } && room >= used + vertexCount;

    /// <summary>Adds a block that has written its billboards to the arrays.</summary>
    public void _IntegrateBlock(BillboardBlock block, BillboardMeshData data)
    {
        // Empty blocks are skipped first, so they cause no error even in a finalized area.
        if (block.BillboardsCount <= 0)
            return;
        if (_finalized)
        {
            Logger.LogError(
                nameof(BillboardArea),
                $"This area ({Name}) is already finalized. You cannot add block Block_{block.BlockIndex}"
            );
            return;
        }
        ReserveIndices(block, data);
        _manager!.UpdateLightmap(_sceneObject);
    }

    /// <summary>Copies the arrays to the mesh. The arrays are released when all blocks of the area are complete.</summary>
    public void PostBlockIntegration()
    {
        if (_mesh is null || _meshData is not { } data)
            return;
        // The arrays can be longer than the merged data, so only the used part is uploaded.
        int used = data.VertexOffset;
        _mesh.SetVertices(data.Vertices.AsSpan(0, used));
        _mesh.SetNormals(data.Normals.AsSpan(0, used));
        _mesh.SetTangents(data.Tangents.AsSpan(0, used));
        _mesh.SetColors(data.Colors.AsSpan(0, used));
        _mesh.SetUv(0, data.Uv.AsSpan(0, used));
        _mesh.SetUv(1, data.Uv1.AsSpan(0, used));
        _topology = data.Topology;
        _mesh.Bounds = BoundsOf(data);
        _mesh.Upload();
        // Unlike the mesh's bounds, these are the union of the blocks' bounds; CompareTo uses them
        // for the drawing order.
        _bounds = default;
        bool isFirst = true;
        foreach (BillboardBlock? block in _billboardBlocks!)
        {
            if (block is null)
                continue;
            // The first block replaces the default value, since encapsulating into it would
            // include the origin.
            if (isFirst)
                _bounds = block.Bounds;
            else
                _bounds.Encapsulate(block.Bounds);
            isFirst = false;
        }
        if (CanFinalizeArea())
            FinalizeArea();
    }

    /// <summary>
    /// An empty slot fails the test. With room for 8 blocks and only 7 added, the arrays are kept
    /// so that the last one can still be merged.
    /// </summary>
    public bool CanFinalizeArea() =>
        !_finalized
        && _billboardBlockCount >= _blockMaxCount
        && Array.TrueForAll(_billboardBlocks!, static block => block is { IsFinalized: true });

    /// <summary>Completes the area. Only its indices can change afterwards.</summary>
    public void FinalizeArea()
    {
        if (_meshData is null)
        {
            Logger.LogError(nameof(BillboardArea), $"Error when finalize Area {Name} !");
            return;
        }
        // The uploaded mesh keeps its vertices. Setting the flag makes CanAddBillboardBlock refuse
        // further blocks, which would need the released arrays.
        ReleaseMeshData();
        _finalized = true;
    }

    private Mesh CreateMesh()
    {
        _mesh = _manager!.GetMesh(MeshName);
        _mesh.MarkDynamic();
        BillboardsStats stats = _manager.BillboardStats;
        // Without ready statistics the requested size is 0, and ReserveIndices has to enlarge the
        // array.
        _indices = _manager.GetIntArray(stats.IsReady() ? stats.MaxIndicesByArea : 0);
        _indicesCount = 0;
        return _mesh;
    }

    /// <summary>
    /// Only counts the space; Billboard.Show writes the indices later. If 600 are reserved and 300
    /// more are needed in an array of 800, an error is logged and a new array of 900 replaces it.
    /// Its zeros are overwritten when billboards are next shown.
    /// </summary>
    private void ReserveIndices(BillboardBlock block, BillboardMeshData data)
    {
        if (_mesh is null)
            return;
        _topology = data.Topology;
        int needed = _indicesCount + block.IndexCount;
        if (_indices!.Length < needed)
        {
            Logger.LogError(
                nameof(BillboardArea),
                $"Not enough indices in area {Name} to contain block {block.BlockIndex} "
                    + $"({_indicesCount} + {block.IndexCount} > {_indices.Length})"
            );
            Logger.LogError(nameof(BillboardArea), _manager!.BillboardStats.ToString());
            _indices = new int[needed];
        }
        _indicesCount = needed;
    }

    private void ReleaseMeshData()
    {
        if (_meshData is not { } data)
            return;
        BillboardTrackManager manager = _manager!;
        manager.ReleaseArray(data.Vertices);
        manager.ReleaseArray(data.Normals);
        manager.ReleaseArray(data.Tangents);
        manager.ReleaseArray(data.Colors);
        manager.ReleaseArray(data.Uv);
        manager.ReleaseArray(data.Uv1);
        // Reset before the object returns to the manager, so that its next user starts at vertex
        // 0.
        data.VertexOffset = 0;
        manager.ReleaseMeshData(data);
        _meshData = null;
    }

    /// <summary>Returns the bounds of all vertices for any rotation of the billboards.</summary>
    private static Bounds BoundsOf(BillboardMeshData data)
    {
        // Without vertices, there is no first element to start from.
        if (data.VertexOffset == 0)
            return default;
        Vector3 min = data.Vertices[0];
        Vector3 max = min;
        for (int i = 0; i < data.VertexOffset; i++)
        {
            Vector3 low = data.Vertices[i];
            Vector3 high = low;
            // A rotating vertex moves on a horizontal circle around its pivot, so the circle's
            // whole square is included and Y stays unchanged. For a pivot at X 10, Z 5 and a
            // vertex at X 13, Z 9, the reach is 5, giving X from 5 to 15 and Z from 0 to 10.
            if (data.Tangents[i] is { W: 1f } pivot)
            {
                float x = low.X - pivot.X;
                float z = low.Z - pivot.Z;
                float reach = MathF.Sqrt(x * x + z * z);
                low.X = pivot.X - reach;
                high.X = pivot.X + reach;
                low.Z = pivot.Z - reach;
                high.Z = pivot.Z + reach;
            }
            min = Vector3.Min(min, low);
            max = Vector3.Max(max, high);
        }
        return Bounds.FromMinMax(min, max);
    }
}
