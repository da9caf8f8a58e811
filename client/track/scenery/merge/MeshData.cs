namespace Zorvik.TrackCommon;

/// <summary>
/// A mesh as plain arrays, to be bent and merged. Channels that the mesh lacks are empty; others may be longer than the mesh.
/// </summary>
public sealed class MeshData : IResetable
{
    public int vertexCount;
    public Vector3[] vertices = [];
    public Vector3[] normals = [];
    public Vector4[] tangents = [];
    public Color32[] colors = [];
    public Vector2[] uv = [], uv2 = [], uv3 = [], uv4 = [];

    /// <summary>The triangles of each part.</summary>
    public int[][] subMeshes = [];

    public void FromMesh(Mesh mesh, bool ignoreTangents)
    {
        vertexCount = mesh.VertexCount;
        vertices = mesh.Vertices;
        normals = mesh.Normals;
        tangents = ignoreTangents ? [] : mesh.Tangents;
        colors = mesh.Colors32;
        (uv, uv2, uv3, uv4) = (mesh.Uv, mesh.Uv2, mesh.Uv3, mesh.Uv4);
        subMeshes = new int[mesh.SubMeshCount][];
        for (int i = 0; i < subMeshes.Length; i++) subMeshes[i] = mesh.GetTriangles(i);
    }

    /// <summary>Shares the arrays of another. Replace what is to change.</summary>
    public void CopyReferences(MeshData source)
    {
        vertexCount = source.vertexCount;
        (vertices, normals, tangents, colors) = (source.vertices, source.normals, source.tangents, source.colors);
        (uv, uv2, uv3, uv4) = (source.uv, source.uv2, source.uv3, source.uv4);
        subMeshes = source.subMeshes;
    }

    public void ToMesh(Mesh mesh)
    {
        mesh.Clear();
        mesh.Vertices = vertices;
        (mesh.Normals, mesh.Tangents, mesh.Colors32) = (normals, tangents, colors);
        (mesh.Uv, mesh.Uv2, mesh.Uv3, mesh.Uv4) = (uv, uv2, uv3, uv4);
        mesh.SubMeshCount = subMeshes.Length;
        for (int i = 0; i < subMeshes.Length; i++) mesh.SetTriangles(subMeshes[i], i, updateBounds: false);
        mesh.RecalculateBounds();
    }

    public void Reset()
    {
        vertexCount = 0;
        (vertices, normals, tangents, colors) = ([], [], [], []);
        (uv, uv2, uv3, uv4) = ([], [], [], []);
        subMeshes = [];
    }
}

/// <summary>What becomes of a renderer: how its mesh is to be drawn, without an object in the scene.</summary>
public sealed class MeshRendererData : IResetable
{
    public Material?[]? Materials;
    public Vector4 LightmapTilingOffset = new(1f, 1f, 0f, 0f);
    public int LightmapIndex = -1;
    public Matrix4x4 LocalToWorld = Matrix4x4.Identity;

    /// <summary>The mesh itself, or plain data where it was changed.</summary>
    public MeshData? MeshData;
    public Mesh? Mesh;

    public void Reset()
    {
        (Materials, MeshData, Mesh) = (null, null, null);

        // The light of one thing must not fall on the next.
        (LightmapTilingOffset, LightmapIndex, LocalToWorld) = (new Vector4(1f, 1f, 0f, 0f), -1, Matrix4x4.Identity);
    }
}
