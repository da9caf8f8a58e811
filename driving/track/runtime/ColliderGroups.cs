using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Groups deformed collision meshes by surface, so that few colliders are needed.</summary>
public sealed class ColliderGroups
{
    /// <summary>Limits the size of a collider, so that ray casts stay fast.</summary>
    private const int MaxVertexCount = 5461;

    private readonly List<CombineGroup> _groups = [];
    private readonly CombineGroup[] _subGroups = new CombineGroup[1];
    private readonly MeshCombineUtility _meshCombine = new() { IgnoreTangents = true };
    private readonly MeshData _mergedMeshData = new();

    public int Count => _groups.Count;

    /// <param name="isStreaming">Whether each part gets a collider of its own, because streamed blocks are released separately.</param>
    public void Add(MeshRendererData meshRenderer, bool isStreaming)
    {
        MeshData data = meshRenderer.MeshData!;
        for (int part = 0; part < data.subMeshes.Length; part++)
        {
            Material? material = meshRenderer.Materials is { } materials && part < materials.Length ? materials[part] : null;
            MeshCombineData combine = FrameObjectPool<MeshCombineData, Track>.New(frame: true);
            combine.data = data;
            combine.subMeshIndex = part;
            combine.transform = meshRenderer.LocalToWorld;
            FindGroup(data, material, isStreaming).AddInstance(combine);
        }
    }

    /// <param name="mergedMesh">Receives the triangles and is assigned to the collider.</param>
    /// <param name="isDefault">Returns whether a surface becomes the track's default one. With null, none does.</param>
    public void Merge(
        int index,
        MeshCollider meshCollider,
        Mesh mergedMesh,
        TrackMeshColliderToMaterial surfaces,
        bool isStreaming,
        Predicate<Material>? isDefault = null
    )
    {
        CombineGroup group = _groups[index];
        _subGroups[0] = group;
        if (group.Material is { } material)
        {
            surfaces.TryAddMaterial(meshCollider, material, isDefault?.Invoke(material) == true);
            if (!isStreaming)
                mergedMesh.Name = material.Name;
        }
        _meshCombine.UsePool = isStreaming;
        _meshCombine.Combine<Track>(_mergedMeshData, _subGroups);
        _mergedMeshData.ToMesh(mergedMesh);
        meshCollider.Mesh = mergedMesh;
    }

    public void Clear()
    {
        _groups.Clear();
        _subGroups[0] = null!;
        _mergedMeshData.Clear();
    }

    private CombineGroup FindGroup(MeshData data, Material? material, bool isStreaming)
    {
        string name = TrackMeshColliderToMaterial.GetMaterialName(material);
        if (!isStreaming)
        {
            foreach (CombineGroup group in _groups)
                if (
                    group.vertexCount + data.vertexCount <= MaxVertexCount
                    && TrackMeshColliderToMaterial.GetMaterialName(group.Material) == name
                )
                    return group;
        }
        CombineGroup opened = FrameObjectPool<CombineGroup, Track>.New(frame: true);
        opened.Material = material;
        _groups.Add(opened);
        return opened;
    }
}
