namespace Zorvik.TrackCommon;

/// <summary>One part of a mesh on its way into a merged one.</summary>
public sealed class MeshCombineData : IResetable
{
    /// <summary>The whole mesh, shared with other parts.</summary>
    public MeshData data = null!;
    public Matrix4x4 transform = Matrix4x4.Identity;
    public Vector4 lightmapTilingOffset = new(1f, 1f, 0f, 0f);
    public int subMeshIndex;

    public void Reset() => data = null!;
}

/// <summary>Parts with one material that become one list of triangles.</summary>
public sealed class CombineGroup : IResetable
{
    private const int DefaultLimit = 65535;

    /// <summary>The triangles of all parts, filled when the group is combined.</summary>
    public int[] triangles = [];
    public int vertexCount, indiceCount;

    /// <summary>The lightmap of the renderer that opened the group.</summary>
    public int lightmapIndex = -1;

    public Material? Material { get; set; }
    public List<MeshCombineData> Combines { get; } = [];

    private static int Limit => MemoryTools.MergeMeshMaxIndexSize is > 0 and var limit ? limit : DefaultLimit;

    /// <summary>Materials of one name count as one. A single part may exceed the limit, but then it stays alone.</summary>
    public bool CanMerge(MeshCombineData combine, Material? material)
    {
        if (vertexCount + combine.data.vertexCount > Limit) return false;
        if (indiceCount + combine.data.subMeshes[combine.subMeshIndex].Length > Limit) return false;
        return ReferenceEquals(material, Material) || (GetName(material) is { Length: > 0 } name && name == GetName(Material));
    }

    public void AddInstance(MeshCombineData combine)
    {
        Combines.Add(combine);
        vertexCount += combine.data.vertexCount;
        indiceCount += combine.data.subMeshes[combine.subMeshIndex].Length;
    }

    public void Reset()
    {
        (Material, triangles, vertexCount, indiceCount, lightmapIndex) = (null, [], 0, 0, -1);
        Combines.Clear();
    }

    /// <summary>A material that nobody named is called like its shader; that says nothing of its look.</summary>
    private static string GetName(Material? material) => material is null || material.Name == material.Shader.Name ? "" : material.Name;
}
