namespace Zorvik.TrackCommon;

/// <summary>A mesh as plain arrays: either a source for copying, or the target for merging an area's billboards.</summary>
public sealed class BillboardMeshData : IResetable
{
    public Vector3[] Vertices = [];
    public Vector3[] Normals = [];
    public Vector4[] Tangents = [];
    public Color32[] Colors = [];
    public Vector2[] Uv = [];

    /// <summary>The lightmap coordinates.</summary>
    public Vector2[] Uv1 = [];
    public int[] Indices = [];
    public int VertexCount;

    /// <summary>The type of the primitives. Always triangles for data that was read from a mesh.</summary>
    public MeshTopology Topology;

    /// <summary>The index of the next billboard's first vertex.</summary>
    public int VertexOffset;
    public BillboardTrackManager? Manager;

    public void FromMesh(Mesh mesh)
    {
        Vertices = mesh.Vertices;
        Normals = mesh.Normals;
        Tangents = mesh.Tangents;
        Colors = mesh.Colors32;
        Uv = mesh.Uv;
        Uv1 = mesh.Uv2;
        VertexCount = mesh.VertexCount;
        Indices = mesh.GetTriangles(0);
    }

    public int ReserveVertexSlot(int vertexCount)
    {
        int slot = VertexOffset;
        VertexOffset += vertexCount;
        return slot;
    }

    public void Clear()
    {
        Topology = MeshTopology.Triangles;
        Vertices = [];
        Normals = [];
        Tangents = [];
        Colors = [];
        Uv = [];
        Uv1 = [];
        Indices = [];
    }

    public void Reset() => Clear();
}

/// <summary>Caches the data of each mesh while a track is built.</summary>
public sealed class BillboardMeshCache
{
    private readonly Dictionary<Mesh, BillboardMeshData> _meshToData = new(ReferenceEqualityComparer.Instance);

    public BillboardMeshData GetMeshData(Mesh mesh)
    {
        if (_meshToData.TryGetValue(mesh, out BillboardMeshData? data))
            return data;
        data = new BillboardMeshData();
        data.FromMesh(mesh);
        _meshToData.Add(mesh, data);
        return data;
    }

    public void ClearMeshData() => _meshToData.Clear();
}
