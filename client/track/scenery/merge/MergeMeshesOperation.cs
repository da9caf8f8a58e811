/*
 * Sorts the parts of many meshes into groups by material and lightmap, then builds one scene
 * object with one mesh from each group. Callers hand in their renderers through AddMeshRenderer,
 * which only fills the groups, and then call Merge, which builds the objects below the root and
 * empties the groups. Another round can follow, and its objects join the earlier ones in
 * MergedMeshes.
 */
namespace Zorvik.TrackCommon;

/// <summary>Makes few meshes of many: one for each material and lightmap, below one object.</summary>
public class MergeMeshesOperation(SceneObject rootObject)
{
    private readonly List<CombineGroup> _mergeGroups = [];

    public SceneObject RootObject => rootObject;

    /// <summary>What was made, in the order of the first use of each material.</summary>
    public List<SceneObject> MergedMeshes { get; } = [];

    /// <summary>Merged meshes live on the graphics card only.</summary>
    public bool UploadMeshDataNoLongerReadable { get; set; }

    /// <param name="transform">Comes on top of the record's own place.</param>
    public void AddMeshRenderer(MeshRendererData meshRenderer, in Matrix4x4 transform)
    {
        MeshData data = meshRenderer.MeshData ?? new MeshData();
        if (meshRenderer.MeshData is null) data.FromMesh(meshRenderer.Mesh!, ignoreTangents: false);
        Material?[] materials = meshRenderer.Materials ?? [];
        for (int part = 0; part < data.subMeshes.Length; part++)
        {
            // Parts beyond the end of the material list get null, and share groups with each
            // other.
            Material? material = part < materials.Length ? materials[part] : null;
            var combine = new MeshCombineData(data, part, transform * meshRenderer.LocalToWorld, meshRenderer.LightmapTilingOffset);
            // The first group with room wins, so one material can end up in several objects. At a
            // limit of 65535, parts with 40000 and 30000 vertices need two groups, yet a later one
            // with 20000 still joins the first.
            CombineGroup? group = _mergeGroups.Find(group =>
                group.LightmapIndex == meshRenderer.LightmapIndex && group.CanMerge(combine, material));
            if (group is null) _mergeGroups.Add(group = new CombineGroup(material, meshRenderer.LightmapIndex));
            group.AddInstance(combine);
        }
    }

    public void Merge()
    {
        foreach (CombineGroup group in _mergeGroups) Merge(group);
        _mergeGroups.Clear();
    }

    protected virtual SceneObject CreateNewSceneObject() => new("MergedMesh");

    private void Merge(CombineGroup group)
    {
        SceneObject merged = CreateNewSceneObject();
        merged.Name = group.Material is { } material ? $"{merged.Name} {material.Name}" : merged.Name;
        merged.Transform.SetParent(rootObject.Transform, keepWorldPlace: false);
        var mesh = new Mesh(merged.Name);
        group.Combine().ToMesh(mesh);
        // Has to follow ToMesh, since the memory copy is gone afterwards.
        if (UploadMeshDataNoLongerReadable) mesh.Upload(dropMemoryCopy: true);
        merged.AddComponent<MeshFilter>().SharedMesh = mesh;
        var renderer = merged.AddComponent<MeshRenderer>();
        renderer.SharedMaterials = [group.Material];
        renderer.LightmapIndex = group.LightmapIndex;
        MergedMeshes.Add(merged);
    }
}
