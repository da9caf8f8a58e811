namespace Zorvik.TrackCommon;

/// <summary>One part of a mesh on its way into a merged one.</summary>
public readonly record struct MeshCombineData(MeshData Data, int SubMeshIndex, Matrix4x4 Transform, Vector4 LightmapTilingOffset);

/// <summary>Parts with one material that become one mesh.</summary>
public sealed class CombineGroup(Material? material, int lightmapIndex)
{
    private const int DefaultLimit = 65535;

    private readonly List<MeshCombineData> _instances = [];
    private int _vertexCount, _indiceCount;

    public Material? Material => material;
    public int LightmapIndex => lightmapIndex;

    private static int Limit => MemoryTools.MergeMeshMaxIndexSize is > 0 and var limit ? limit : DefaultLimit;

    /// <summary>Materials of one name count as one. A single part may exceed the limit, but then it stays alone.</summary>
    public bool CanMerge(in MeshCombineData combine, Material? other)
    {
        if (_vertexCount + combine.Data.vertexCount > Limit) return false;
        if (_indiceCount + combine.Data.subMeshes[combine.SubMeshIndex].Length > Limit) return false;
        return ReferenceEquals(material, other) || (material?.Name is { Length: > 0 } name && name == other?.Name);
    }

    public void AddInstance(in MeshCombineData combine)
    {
        _instances.Add(combine);
        _vertexCount += combine.Data.vertexCount;
        _indiceCount += combine.Data.subMeshes[combine.SubMeshIndex].Length;
    }

    /// <summary>Puts all parts in place. Where only some have a channel, it is zero for the others.</summary>
    public MeshData Combine()
    {
        var merged = new MeshData { vertexCount = _vertexCount, vertices = new Vector3[_vertexCount], subMeshes = [new int[_indiceCount]] };
        int vertex = 0, index = 0;
        foreach ((MeshData data, int part, Matrix4x4 transform, Vector4 tile) in _instances)
        {
            int count = data.vertexCount;
            for (int i = 0; i < count; i++) merged.vertices[vertex + i] = transform.MultiplyPoint3x4(data.vertices[i]);
            if (Room(data.normals, ref merged.normals))
            {
                Matrix4x4 turn = transform.Inverse.Transposed;
                for (int i = 0; i < count; i++) merged.normals[vertex + i] = turn.MultiplyVector(data.normals[i]).Normalized;
            }
            Copy(data.tangents, ref merged.tangents);
            Copy(data.colors, ref merged.colors);
            Copy(data.uv, ref merged.uv);
            Copy(data.uv3, ref merged.uv3);
            Copy(data.uv4, ref merged.uv4);
            if (Room(data.uv2, ref merged.uv2))
                for (int i = 0; i < count; i++)
                    merged.uv2[vertex + i] = new Vector2(data.uv2[i].X * tile.X + tile.Z, data.uv2[i].Y * tile.Y + tile.W);
            foreach (int at in data.subMeshes[part]) merged.subMeshes[0][index++] = at + vertex;
            vertex += count;

            void Copy<T>(T[] source, ref T[] target)
            {
                if (Room(source, ref target)) Array.Copy(source, 0, target, vertex, count);
            }
        }
        return merged;
    }

    private bool Room<T>(T[] source, ref T[] target)
    {
        if (source.Length == 0) return false;
        if (target.Length == 0) target = new T[_vertexCount];
        return true;
    }
}
