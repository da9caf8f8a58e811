namespace Zorvik.TrackCommon;

/// <summary>
/// A mesh as plain arrays, for deforming and merging. Arrays may be longer than <see cref="vertexCount"/>, or empty if the mesh lacks the data.
/// </summary>
public sealed class MeshData : IResetable
{
    public int vertexCount;
    public Vector3[] vertices = [];
    public Vector3[] normals = [];
    public Vector4[] tangents = [];
    public Color32[] colors = [];

    // The second set contains the lightmap coordinates.
    public Vector2[] uv = [];
    public Vector2[] uv2 = [];
    public Vector2[] uv3 = [];
    public Vector2[] uv4 = [];

    public Matrix4x4[] bindposes = [];
    public BoneWeight[] boneWeights = [];

    /// <summary>The triangles of each submesh.</summary>
    public int[][] subMeshes = [];
    public Transform[]? bones;

    /// <summary>Whether merging transforms the tangents.</summary>
    public bool transformTangents = true;

    public void FromMesh(Mesh mesh, bool ignoreTangents)
    {
        vertexCount = mesh.VertexCount;
        vertices = mesh.Vertices;
        normals = mesh.Normals;
        tangents = ignoreTangents ? [] : mesh.Tangents;
        colors = mesh.Colors32;
        uv = mesh.Uv;
        uv2 = mesh.Uv2;
        uv3 = mesh.Uv3;
        uv4 = mesh.Uv4;
        bindposes = mesh.BindPoses;
        boneWeights = mesh.BoneWeights;
        subMeshes = new int[mesh.SubMeshCount][];
        for (int i = 0; i < subMeshes.Length; i++)
            subMeshes[i] = mesh.GetTriangles(i);
    }

    /// <summary>Shares the arrays of another instance. Before you change an array, replace it by a copy.</summary>
    public void CopyReferences(MeshData source)
    {
        vertexCount = source.vertexCount;
        vertices = source.vertices;
        normals = source.normals;
        tangents = source.tangents;
        colors = source.colors;
        uv = source.uv;
        uv2 = source.uv2;
        uv3 = source.uv3;
        uv4 = source.uv4;
        bindposes = source.bindposes;
        boneWeights = source.boneWeights;
        subMeshes = source.subMeshes;
    }

    public void ToMesh(Mesh mesh)
    {
        mesh.Clear();
        mesh.SetVertices(Used(vertices));
        mesh.SetNormals(Used(normals));
        mesh.SetTangents(Used(tangents));
        mesh.SetColors(Used(colors));
        mesh.SetUv(0, Used(uv));
        mesh.SetUv(1, Used(uv2));
        mesh.SetUv(2, Used(uv3));
        mesh.SetUv(3, Used(uv4));
        mesh.BindPoses = bindposes;
        mesh.BoneWeights = Used(boneWeights).ToArray();
        mesh.SubMeshCount = subMeshes.Length;
        for (int i = 0; i < subMeshes.Length; i++)
            mesh.SetTriangles(subMeshes[i], i, updateBounds: false);
        mesh.RecalculateBounds();
    }

    /// <summary>Returns the size of the mesh in bytes, without bones.</summary>
    public int ComputeMemory() =>
        (vertices.Length + normals.Length) * 12
        + subMeshes.Sum(static indices => indices.Length) * 4
        + colors.Length * 4
        + tangents.Length * 16
        + (uv.Length + uv2.Length + uv3.Length + uv4.Length) * 8;

    public void Clear()
    {
        vertexCount = 0;
        vertices = [];
        normals = [];
        tangents = [];
        colors = [];
        uv = [];
        uv2 = [];
        uv3 = [];
        uv4 = [];
        bindposes = [];
        boneWeights = [];
        subMeshes = [];
        bones = [];
    }

    public void Reset()
    {
        Clear();
        bones = null;
        transformTangents = true;
    }

    private ReadOnlySpan<T> Used<T>(T[] channel) => channel.AsSpan(0, Math.Min(vertexCount, channel.Length));
}
