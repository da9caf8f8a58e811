/*
 * Fills a MeshCombineData with one submesh, its placement and the vertices that CombineGroup will
 * count and merge. The two implementations trade memory for vertices: one refers to the whole
 * source mesh, while the other builds a reduced mesh with renumbered indices.
 */
namespace Zorvik.TrackCommon;

/// <summary>Determines which vertices of a mesh are merged along with one of its submeshes.</summary>
public interface ISubmeshCombineDataExtractor
{
    /// <param name="combine">Receives the data.</param>
    void Extract(MeshData meshData, int submeshIndex, in Matrix4x4 transform, Vector4 lightmapTilingOffset, MeshCombineData combine);
}

/// <summary>Uses all vertices of the mesh for each submesh. Nothing is copied.</summary>
public sealed class SubmeshCombineDataExtractor : ISubmeshCombineDataExtractor
{
    public void Extract(MeshData meshData, int submeshIndex, in Matrix4x4 transform, Vector4 lightmapTilingOffset, MeshCombineData combine)
    {
        // The whole mesh counts for each submesh: three submeshes of a mesh with 1000 vertices add
        // 3000 to a group's vertexCount.
        combine.data = meshData;
        combine.subMeshIndex = submeshIndex;
        combine.transform = transform;
        combine.lightmapTilingOffset = lightmapTilingOffset;
    }
}

/// <summary>Copies only the vertices that the submesh uses.</summary>
public sealed class MemoryOptimizedSubmeshCombineDataExtractor : ISubmeshCombineDataExtractor
{
    public void Extract(MeshData meshData, int submeshIndex, in Matrix4x4 transform, Vector4 lightmapTilingOffset, MeshCombineData combine)
    {
        combine.data = CreateSubmeshData(meshData, submeshIndex);
        // The submesh is the only one in the new mesh, whatever its index was in the source.
        combine.subMeshIndex = 0;
        combine.transform = transform;
        combine.lightmapTilingOffset = lightmapTilingOffset;
    }

    /// <summary>Returns a mesh that contains only one submesh and its vertices.</summary>
    public static MeshData CreateSubmeshData(MeshData meshData, int submeshIndex)
    {
        // The source itself is returned here, including any unused vertices, so callers must not
        // modify the result.
        if (meshData.subMeshes.Length == 1)
            return meshData;
        int[] source = meshData.subMeshes[submeshIndex];
        int[] indices = new int[source.Length];
        // Maps old vertex numbers to new ones; -1 marks a vertex that hasn't been used yet. New
        // numbers follow the order of first use: the indices 7, 2, 5, 5, 2, 9 become 0, 1, 2, 2,
        // 1, 3, and usedVertices holds 7, 2, 5, 9.
        int[] newNumbers = new int[meshData.vertexCount];
        Array.Fill(newNumbers, -1);
        var usedVertices = new List<int>();
        for (int i = 0; i < source.Length; i++)
        {
            // A reference, so that assigning the number below also stores it in the array.
            ref int number = ref newNumbers[source[i]];
            if (number < 0)
            {
                number = usedVertices.Count;
                usedVertices.Add(source[i]);
            }
            indices[i] = number;
        }
        return new MeshData
        {
            vertexCount = usedVertices.Count,
            vertices = Keep(meshData.vertices),
            normals = Keep(meshData.normals),
            tangents = Keep(meshData.tangents),
            colors = Keep(meshData.colors),
            uv = Keep(meshData.uv),
            uv2 = Keep(meshData.uv2),
            uv3 = Keep(meshData.uv3),
            uv4 = Keep(meshData.uv4),
            boneWeights = Keep(meshData.boneWeights),
            bindposes = meshData.bindposes,
            bones = meshData.bones,
            subMeshes = [indices],
        };

        // A channel that the mesh lacks stays empty. Any other needs an entry for each used
        // vertex. Bones and bind poses aren't per vertex and are shared with the source.
        T[] Keep<T>(T[] channel) => channel.Length == 0 ? [] : [.. usedVertices.Select(vertex => channel[vertex])];
    }
}
