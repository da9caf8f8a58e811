/*
 * Turns many renderers into fewer objects by sorting their submeshes into groups that can share a
 * mesh. The Add methods read the meshes and fill _mergeGroups through FindGroup. Then Merge or
 * MergeGroup lets MeshCombineUtility join the arrays, and PostMergeMeshes makes a scene object
 * from the result. RootObject and DontMergeLightmap are read while meshes are added, so they have
 * to be set before. _hasBones and _rootBone apply to all groups and last until Clear.
 */
using System.Collections;

namespace Zorvik.TrackCommon;

/// <summary>
/// Merges meshes that have the same material. <see cref="Merge"/> merges all of them in one frame. To distribute the work over several frames, call
/// <see cref="MergeGroup"/> for each group.
/// </summary>
/// <typeparam name="T">Identifies the <see cref="FramePoolManager{Context}"/> that provides the arrays if <see cref="UsePool"/> is true.</typeparam>
public partial class MergeMeshesOperation<T>(ISubmeshCombineDataExtractor submeshCombineDataExtractor) : IAsyncOperation
    where T : class
{
    private readonly List<SceneObject> _meshesToMerge = [];
    private readonly List<CombineGroup> _mergeGroups = [];
    private readonly CombineGroup[] _subGroup = new CombineGroup[1];
    private readonly MeshCombineUtility _meshCombine = new();
    /// <summary>
    /// Refers to the arrays of the latest merge. The next merge replaces them, so PostMergeMeshes
    /// has to write them to a Mesh before that.
    /// </summary>
    private readonly MeshData _mergedMeshData = new();

    /// <summary>Whether any of the meshes has bones. If so, all merged meshes get bones.</summary>
    private bool _hasBones;
    /// <summary>
    /// Taken from the skinned renderer that was added last, because each one overwrites it.
    /// </summary>
    private Transform? _rootBone;

    public MergeMeshesOperation()
        : this(new SubmeshCombineDataExtractor()) { }

    /// <summary>The parent of merged objects. Their meshes are in its local space.</summary>
    public SceneObject RootObject { get; set; } = null!;

    /// <summary>Whether <see cref="Merge"/> also destroys the original objects. <see cref="MergeGroup"/> never does.</summary>
    public bool DestroyChildren { get; set; } = true;

    /// <summary>The new objects in the order of their creation.</summary>
    public List<SceneObject> MergedMeshes { get; } = [];

    /// <summary>Whether all objects are merged into one mesh with a submesh for each material.</summary>
    public bool GenerateSubMeshes { get; set; }
    public bool IgnoreTangents { get; set; }

    /// <summary>Whether merged meshes are kept only on the graphics card.</summary>
    public bool UploadMeshDataNoLongerReadable { get; set; }
    public bool GenerateName { get; set; } = true;
    public bool UsePool { get; set; }

    /// <summary>Whether only objects with the same lightmap are merged.</summary>
    public bool DontMergeLightmap { get; set; }
    /// <summary>
    /// The limit for the index of MergeGroup, which doesn't remove groups. Merge and Clear set it
    /// back to 0.
    /// </summary>
    public int MergeGroupCount => _mergeGroups.Count;

    /// <summary>Adds the renderers of the objects and all their children, including inactive ones.</summary>
    public void AddMeshesToMerge(IReadOnlyList<SceneObject> meshesToMerge)
    {
        foreach (SceneObject sceneObject in meshesToMerge)
        {
            foreach (Renderer renderer in sceneObject.GetComponentsInChildren<Renderer>(includeInactive: true))
            {
                // Renderers that are neither skinned with a mesh nor MeshRenderers are skipped
                // without a warning. A MeshRenderer without a filter or mesh is logged.
                if (renderer is SkinnedMeshRenderer { SharedMesh: { } skin } skinned)
                {
                    _hasBones = true;
                    _rootBone = skinned.RootBone;
                    AddRenderer(renderer, skin);
                }
                else if (renderer is not MeshRenderer)
                    continue;
                else if (renderer.GetComponent<MeshFilter>()?.SharedMesh is { } mesh)
                    AddRenderer(renderer, mesh);
                else
                    Logger.LogWarning("TrackCommon.MergeMeshOperation", $"Mesh filter isn't set properly for {renderer.Name}");
            }
        }
        _meshesToMerge.AddRange(meshesToMerge);
    }

    /// <summary>
    /// Reads the mesh anew for each renderer, because the bones stored in the data belong to the
    /// renderer and not to the mesh.
    /// </summary>
    public MeshData AddRenderer(Renderer renderer, Mesh mesh)
    {
        MeshData data = Read(mesh);
        if (renderer is SkinnedMeshRenderer skinned)
            data.bones = skinned.Bones!;
        // LocalToWorld leads from the mesh to RootObject here, not to the world, so that merged
        // vertices end up in RootObject's space. The identity adds no further transform.
        AddMeshRenderer(
            new MeshRendererData
            {
                LocalToWorld = RootObject.Transform.WorldToLocal * renderer.Transform.LocalToWorld,
                LightmapTilingOffset = renderer.LightmapScaleOffset,
                LightmapIndex = renderer.LightmapIndex,
                Materials = renderer.SharedMaterials,
                MeshData = data,
            },
            Matrix4x4.Identity
        );
        return data;
    }

    /// <param name="transform">Applied in addition to the transform in the data.</param>
    public void AddMeshRenderer(MeshRendererData meshRenderer, in Matrix4x4 transform)
    {
        MeshData data = meshRenderer.MeshData ?? Read(meshRenderer.Mesh!);
        Material?[] materials = meshRenderer.Materials ?? [];
        for (int part = 0; part < data.subMeshes.Length; part++)
        {
            // With 3 submeshes and 2 materials, parts 0 and 1 get their materials and part 2 gets
            // null. Surplus materials are ignored.
            Material? material = part < materials.Length ? materials[part] : null;
            MeshCombineData combine = CreateNewCombineData();
            // The product applies LocalToWorld first and transform second.
            submeshCombineDataExtractor.Extract(
                data,
                part,
                transform * meshRenderer.LocalToWorld,
                meshRenderer.LightmapTilingOffset,
                combine
            );
            FindGroup(combine, material, meshRenderer.LightmapIndex).AddInstance(combine);
        }
    }

    public void Merge()
    {
        // PostCombine makes one submesh for each group in list order, so materials listed in the
        // same order match their submeshes. The null keeps material names out of the object's
        // name.
        if (GenerateSubMeshes)
            MergeMeshes(_mergeGroups, null).SharedMaterials = [.. _mergeGroups.Select(static group => group.Material)];
        else
            for (int i = 0; i < _mergeGroups.Count; i++)
                MergeGroup(i);
        if (DestroyChildren)
        {
            foreach (SceneObject sceneObject in _meshesToMerge)
            {
                if (GameLoop.IsRunning)
                    EngineObject.Destroy(sceneObject);
                else
                    EngineObject.DestroyNow(sceneObject);
            }
        }
        _mergeGroups.Clear();
    }

    /// <summary>Merges one of the groups. Call <see cref="Clear"/> after the last one.</summary>
    public void MergeGroup(int groupIndex)
    {
        // The group stays in the list, so the other indices remain valid until Clear.
        CombineGroup group = _mergeGroups[groupIndex];
        _subGroup[0] = group;
        Renderer renderer = MergeMeshes(_subGroup, group.Material);
        // This is the index of the submesh that opened the group. If DontMergeLightmap is false,
        // others in the group may have had a different one.
        renderer.LightmapIndex = group.lightmapIndex;
        renderer.SharedMaterial = group.Material;
    }

    /// <summary>
    /// Prepares the instance for another batch. Without it, one skinned mesh would make all later
    /// merges skinned, too. The merged objects and the settings stay.
    /// </summary>
    public void Clear()
    {
        _meshesToMerge.Clear();
        MergedMeshes.Clear();
        _mergeGroups.Clear();
        _hasBones = false;
        _rootBone = null;
    }

    /// <summary>
    /// Merges everything in the first step of the enumerator, and nothing before that step.
    /// </summary>
    public override IEnumerator OnExecute()
    {
        Merge();
        yield break;
    }

    protected virtual SceneObject CreateNewSceneObject() => new("MergedMesh");

    protected virtual Mesh CreateNewMesh() => new();

    protected virtual MeshCombineData CreateNewCombineData() => new();

    protected virtual CombineGroup CreateNewCombineGroup() => new();

    private MeshData Read(Mesh mesh)
    {
        // With false, MeshCombineUtility copies the tangents as they are instead of transforming
        // them.
        var data = new MeshData { transformTangents = false };
        data.FromMesh(mesh, IgnoreTangents);
        return data;
    }

    private CombineGroup FindGroup(MeshCombineData combine, Material? material, int lightmapIndex)
    {
        // The first group that fits wins. New groups are appended, so the list keeps the order in
        // which they were opened. With DontMergeLightmap, submeshes of the same material with
        // lightmaps 0 and 1 go to two groups.
        foreach (CombineGroup group in _mergeGroups)
            if ((!DontMergeLightmap || group.lightmapIndex == lightmapIndex) && group.CanMerge(combine, material))
                return group;
        CombineGroup opened = CreateNewCombineGroup();
        opened.Material = material;
        opened.lightmapIndex = lightmapIndex;
        _mergeGroups.Add(opened);
        return opened;
    }

    private Renderer MergeMeshes(IReadOnlyList<CombineGroup> groups, Material? material)
    {
        _meshCombine.IgnoreTangents = IgnoreTangents;
        _meshCombine.UsePool = UsePool;
        _meshCombine.HasBones = _hasBones;
        _meshCombine.RootBone = _rootBone;
        _meshCombine.Combine<T>(_mergedMeshData, groups);
        return PostMergeMeshes(_mergedMeshData, material);
    }

    /// <summary>
    /// An object named MergedMesh and a material named Road give the name "MergedMesh Road".
    /// </summary>
    private string ComputeMergeName(SceneObject merged, Material? material) =>
        !GenerateName ? ""
        : material is null ? merged.Name
        : $"{merged.Name} {material.Name}";

    private Renderer PostMergeMeshes(MeshData meshData, Material? material)
    {
        SceneObject merged = CreateNewSceneObject();
        merged.Name = ComputeMergeName(merged, material);
        // The vertices are already in RootObject's space, so the object must sit at its parent's
        // origin without rotation or scale.
        merged.Transform.SetParent(RootObject.Transform, keepWorldPlace: false);
        merged.Transform.SetLocalMatrix(Matrix4x4.Identity);
        MergedMeshes.Add(merged);
        Mesh mesh = CreateNewMesh();
        mesh.Name = merged.Name;
        meshData.ToMesh(mesh);
        if (_hasBones)
        {
            SkinnedMeshRenderer skinned = merged.GetComponent<SkinnedMeshRenderer>() ?? merged.AddComponent<SkinnedMeshRenderer>();
            skinned.SharedMesh = mesh;
            skinned.Bones = meshData.bones ?? [];
            skinned.RootBone = _rootBone;
            return skinned;
        }
        // Has to follow ToMesh, because the copy in memory is dropped. Skinned meshes have
        // returned above and keep theirs.
        if (UploadMeshDataNoLongerReadable)
            mesh.Upload(dropMemoryCopy: true);
        (merged.GetComponent<MeshFilter>() ?? merged.AddComponent<MeshFilter>()).SharedMesh = mesh;
        return merged.GetComponent<MeshRenderer>() ?? merged.AddComponent<MeshRenderer>();
    }
}

/// <summary>Merges objects and their children.</summary>
public class MergeMeshesOperation : MergeMeshesOperation<MergeMeshesOperation>
{
    public MergeMeshesOperation(SceneObject rootObject, IReadOnlyList<SceneObject> meshesToMerge)
    {
        // The settings come first, because adding meshes reads RootObject for the transform and
        // DontMergeLightmap for the grouping.
        RootObject = rootObject;
        DontMergeLightmap = true;
        AddMeshesToMerge(meshesToMerge);
    }
}
