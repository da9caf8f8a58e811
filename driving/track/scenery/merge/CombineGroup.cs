namespace Zorvik.TrackCommon;

/// <summary>A submesh that is being merged.</summary>
public sealed class MeshCombineData : IResetable
{
    /// <summary>The mesh that contains the submesh. Other submeshes may share it.</summary>
    public MeshData data = null!;
    public Matrix4x4 transform = Matrix4x4.Identity;
    public Vector4 lightmapTilingOffset = new(1f, 1f, 0f, 0f);
    public int subMeshIndex;

    public void Reset() => data = null!;
}

/// <summary>Submeshes with the same material, which are merged into one list of triangles.</summary>
public sealed class CombineGroup : IResetable
{
    private const int DefaultLimit = 65535;

    /// <summary>The triangles of all submeshes. Set when the group is combined.</summary>
    public int[] triangles = [];
    public int vertexCount;
    public int indiceCount;

    /// <summary>The lightmap of the group's first renderer.</summary>
    public int lightmapIndex = -1;

    public Material? Material { get; set; }
    public List<MeshCombineData> Combines { get; } = [];

    private static int Limit => MemoryTools.MergeMeshMaxIndexSize is > 0 and var limit ? limit : DefaultLimit;

    /// <summary>Returns whether a submesh can be added to the group. Materials with the same name count as equal.</summary>
    public bool CanMerge(MeshCombineData combine, Material? material)
    {
        if (vertexCount + combine.data.vertexCount > Limit)
            return false;
        if (indiceCount + combine.data.subMeshes[combine.subMeshIndex].Length > Limit)
            return false;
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
        Material = null;
        triangles = [];
        vertexCount = 0;
        indiceCount = 0;
        lightmapIndex = -1;
        Combines.Clear();
    }

    /// <summary>Returns the name of a material, or an empty string if the material is only named after its shader.</summary>
    private static string GetName(Material? material) => material is null || material.Name == material.Shader.Name ? "" : material.Name;
}
