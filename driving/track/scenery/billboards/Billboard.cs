using Zorvik.Graphics;

namespace Zorvik.TrackCommon;

/// <summary>
/// A flat image along the track, for example of a tree. Its vertices are merged into the mesh of a <see cref="BillboardArea"/>. After that, it only
/// keeps its position and its indices in this mesh.
/// </summary>
public sealed class Billboard : IIndexSortable, IResetable
{
    private const int DefaultLightmapCells = 8192;

    private IIndexSortable? _previous;
    private IIndexSortable? _next;
    private float _cameraDistance;
    private BillboardBlock? _billboardBlock;
    private int _indexByPrimitive = 3;
    private MeshTopology _topology;
    private BillboardMeshData? _mesh;
    private Matrix4x4 _localToWorldMatrix = Matrix4x4.Identity;

    /// <summary>The point about which the billboard rotates. W is 1 if the billboard rotates towards the camera.</summary>
    private Vector4 _pivotPosition = new(0f, 0f, 0f, 1f);
    private Vector3 _worldPosition;
    private int[]? _indices;

    public Matrix4x4 LocalToWorldMatrix
    {
        get => _localToWorldMatrix;
        set => _localToWorldMatrix = value;
    }

    /// <summary>The centre of the billboard. Valid after merging.</summary>
    public Vector3 WorldPosition
    {
        get => _worldPosition;
        set => _worldPosition = value;
    }

    /// <summary>The point about which the billboard rotates.</summary>
    public Vector3 PivotPosition
    {
        set => _pivotPosition = new Vector4(value.X, value.Y, value.Z, _pivotPosition.W);
    }

    public bool CanRotate
    {
        get => _pivotPosition.W == 1f;
        set => _pivotPosition.W = value ? 1f : 0f;
    }

    /// <summary>Vertex indices in the area's mesh.</summary>
    public int[]? Indices
    {
        get => _indices;
        set => _indices = value;
    }

    public BillboardBlock? BillboardBlock
    {
        get => _billboardBlock;
        set => _billboardBlock = value;
    }

    public Vector3 CameraPosition => Manager.CameraPosition;
    public int VertexCount => _mesh?.VertexCount ?? 0;
    public BillboardTrackManager Manager => _billboardBlock!.Area!.Manager!;

    private bool IsBackToFront => Manager.BillboardSortMode is BillboardTrackManager.SortMode.BackToFront;

    public void SetInfoFromMesh(BillboardMesh billboardMesh)
    {
        _mesh = billboardMesh.GetMesh() is { } mesh ? Manager.MeshCache.GetMeshData(mesh) : null;
        _topology = _mesh?.Topology ?? _topology;
        _indexByPrimitive = _mesh is null ? 0 : GraphicsHelper.IndexCountFromTopology(_topology);
    }

    /// <summary>Writes the billboard's vertices to the area's arrays and stores their indices.</summary>
    public void AddToBlockMesh(BillboardMeshData target, ref int indexOffset, ref int vertexOffset)
    {
        BillboardMeshData source = _mesh!;
        int count = source.VertexCount;
        MeshCombineUtility.MultiplyPoints(_localToWorldMatrix, source.Vertices, target.Vertices, count, vertexOffset);
        if (source.Normals.Length > 0)
            MeshCombineUtility.MultiplyVectors(_localToWorldMatrix.Inverse.Transposed, source.Normals, target.Normals, count, vertexOffset);
        source.Colors.CopyTo(target.Colors, vertexOffset);
        source.Uv.CopyTo(target.Uv, vertexOffset);
        if (source.Uv1.Length > 0)
            AddLightmapUv(source.Uv1, target.Uv1, vertexOffset);
        AddIndices(source.Indices, target, vertexOffset);
        indexOffset += source.Indices.Length;
        vertexOffset += count;
    }

    /// <summary>Moves a billboard's lightmap coordinates into its own cell of the lightmap. The cells are numbered row by row.</summary>
    public static void ComputeLightmapUv(int indexQuad, int quadCount, Vector2[] source, Vector2[] destination)
    {
        int cells = (int)MathF.Ceiling(MathF.Sqrt(quadCount));
        float scale = 1f / cells;
        var offset = new Vector2(indexQuad % cells * scale, indexQuad / cells * scale);
        for (int i = 0; i < source.Length; i++)
            destination[i] = source[i] * scale + offset;
    }

    public void Show(int[]? indices, ref int indexOffset)
    {
        if (indices is null || _indices is null)
            return;
        if (indices.Length < _indices.Length + indexOffset)
        {
            Logger.LogError(
                nameof(Billboard),
                $"Block_{_billboardBlock!.BlockIndex} : Cannot add my index into this buffer : {_indices.Length} + "
                    + $"{indexOffset} >= {indices.Length}. Difference = {indices.Length - _indices.Length - indexOffset}"
            );
            return;
        }
        _indices.CopyTo(indices, indexOffset);
        indexOffset += _indices.Length;
    }

    /// <summary>Clears data that is needed only for merging.</summary>
    public void CleanAfterDeform()
    {
        _indexByPrimitive = 0;
        _topology = MeshTopology.Triangles;
        _mesh = null;
        _localToWorldMatrix = Matrix4x4.Identity;
        _pivotPosition = new Vector4(0f, 0f, 0f, 1f);
    }

    public void Clear()
    {
        CleanAfterDeform();
        if (_indices is not null && _billboardBlock is not null)
            Manager.ReleaseArray(_indices);
        _indices = null;
    }

    public void Reset()
    {
        Clear();
        _billboardBlock = null;
    }

    public void SetPrevious(IIndexSortable? previous) => _previous = previous;

    public IIndexSortable? GetPrevious() => _previous;

    public void SetNext(IIndexSortable? next) => _next = next;

    public IIndexSortable? GetNext() => _next;

    public float GetValue() => _cameraDistance;

    /// <summary>Compares the distances from the camera. Never returns 0, even if the distances are equal.</summary>
    public int CompareTo(IIndexSortable? other)
    {
        bool isFirst = other is null || _cameraDistance > other.GetValue();
        return isFirst == IsBackToFront ? -1 : 1;
    }

    /// <summary>Returns the bucket for sorting. Near distances have more buckets than far ones.</summary>
    public int GetIndex(float dimension)
    {
        _cameraDistance = Vector3.Distance(_worldPosition, CameraPosition) - _billboardBlock!.SortAreaOffset;
        float span = _billboardBlock.SortAreaSize;
        float near = (span > 0f ? Maths.Clamp01(_cameraDistance / span) : 0f) - 1f;
        float eased = 1f + near * near * near;
        return Math.Clamp((int)(IsBackToFront ? dimension - eased * dimension : eased * dimension), 0, (int)dimension - 1);
    }

    public void DebugLog(float dimension) =>
        Logger.Log(nameof(Billboard), $"Insert : ({_indices![0]}, {_indices[1]}, {_indices[2]}) => {dimension}");

    private void AddLightmapUv(Vector2[] source, Vector2[] target, int vertexOffset)
    {
        BillboardTrackManager manager = Manager;
        Vector2[] placed = manager.GetVector2Array(source.Length);
        int cells = manager.BillboardStats.IsReady() ? manager.BillboardStats.TotalBillboards : DefaultLightmapCells;
        ComputeLightmapUv(BillboardTrackManager.CurrentMesh++, cells, source, placed);
        placed.CopyTo(target, vertexOffset);
        manager.ReleaseArray(placed);
    }

    private void AddIndices(int[] source, BillboardMeshData target, int vertexOffset)
    {
        int size = _indexByPrimitive;
        int primitives = source.Length / size;
        _indices = Manager.GetIntArray(primitives * size);
        _worldPosition = Vector3.Zero;
        for (int i = 0; i < _indices.Length; i++)
        {
            int vertex = source[i] + vertexOffset;
            _indices[i] = vertex;
            target.Tangents[vertex] = _pivotPosition;
            _worldPosition += target.Vertices[vertex];
        }
        // The average of the primitives' centres.
        if (_indices.Length > 0)
            _worldPosition /= _indices.Length;
    }
}
