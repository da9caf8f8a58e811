using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Makes what cars touch of the collision meshes of all blocks: few colliders, each of one surface.</summary>
public sealed partial class TrackMeshColliders : TrackPartComponent
{
    public const string MeshCollidersName = "MeshColliders";

    /// <summary>Small enough that a ray finds its triangle fast.</summary>
    private const int MaxVertexCount = 5461;

    private readonly List<CombineGroup> _mergeGroups = [];
    private readonly CombineGroup[] _subGroups = new CombineGroup[1];
    private readonly List<MeshCollider> _mergedColliders = [];
    private readonly MeshCombineUtility _meshCombine = new() { IgnoreTangents = true };
    private readonly MeshData _mergedMeshData = new();
    private TrackMeshColliderToMaterial? _meshColliderToMaterial;

    /// <summary>Tools can see what cars touch, in place of what is drawn.</summary>
    public bool DebugMeshColliders { get; set; }

    /// <summary>Colliders that are still to be made.</summary>
    public int MergeGroupCount => _mergeGroups.Count;

    private bool IsStreaming => Track!.Streaming.Active;

    /// <summary>Queues a collision mesh that is bent already.</summary>
    public void AddMeshCollider(MeshRendererData meshRenderer)
    {
        MeshData data = meshRenderer.MeshData!;
        for (int part = 0; part < data.subMeshes.Length; part++)
        {
            Material? material = meshRenderer.Materials is { } materials && part < materials.Length ? materials[part] : null;
            MeshCombineData combine = FrameObjectPool<MeshCombineData, Track>.New(frame: true);
            (combine.data, combine.subMeshIndex, combine.transform) = (data, part, meshRenderer.LocalToWorld);
            FindGroup(data, material).AddInstance(combine);
        }
    }

    /// <summary>All blocks stand. A track that streams gets its colliders later, with each group of blocks.</summary>
    public void Create()
    {
        if (Track!.Transform!.Find(MeshCollidersName) is { } last) EngineObject.DestroyNow(last.SceneObject);
        if (!TrackTools.IsPlaying && !DebugMeshColliders) return;
        SceneObject holder = Track.SceneObject!;
        if (DebugMeshColliders)
        {
            holder = new SceneObject(MeshCollidersName) { Tag = DontSave.TagName };
            holder.Transform.SetParent(Track.Transform, keepWorldPlace: false);
        }
        _meshColliderToMaterial = holder.GetComponent<TrackMeshColliderToMaterial>() ?? holder.AddComponent<TrackMeshColliderToMaterial>();
        RemoveMergedColliders();
        if (!IsStreaming)
        {
            for (int i = 0; i < _mergeGroups.Count; i++)
            {
                MeshCollider collider = holder.AddComponent<MeshCollider>();
                _mergedColliders.Add(collider);
                MergeGroup(i, collider, new Mesh());
            }
            if (_mergeGroups.Count > 0) SendMeshColliderToMaterialUpdatedEvent();
        }
        Clear();
    }

    /// <param name="mergedMesh">Gets the triangles, and the collider gets it.</param>
    public void MergeGroup(int index, MeshCollider meshCollider, Mesh mergedMesh)
    {
        CombineGroup group = _subGroups[0] = _mergeGroups[index];
        if (group.Material is { } material)
        {
            _meshColliderToMaterial!.TryAddMaterial(meshCollider, material);
            if (!IsStreaming) mergedMesh.Name = material.Name;
        }
        _meshCombine.UsePool = IsStreaming;
        _meshCombine.Combine<Track>(_mergedMeshData, _subGroups);
        _mergedMeshData.ToMesh(mergedMesh);
        meshCollider.Mesh = mergedMesh;
    }

    /// <summary>The collider is about to serve somewhere else.</summary>
    public void ForgetCollider(MeshCollider meshCollider) => _meshColliderToMaterial?.RemoveMeshCollider(meshCollider);

    public void SendMeshColliderToMaterialUpdatedEvent() => _meshColliderToMaterial?.SendUpdatedEvent();

    public void Clear()
    {
        _mergeGroups.Clear();
        _subGroups[0] = null!;
        _mergedMeshData.Clear();
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        DestroySeaColliders();
    }

    protected override void OnTrackPreDeform(DeformContext context) => CreateSeaColliders();

    private void RemoveMergedColliders()
    {
        foreach (MeshCollider collider in _mergedColliders)
        {
            if (collider == null) continue;
            _meshColliderToMaterial!.RemoveMeshCollider(collider);
            EngineObject.DestroyNow(collider);
        }
        _mergedColliders.Clear();
    }

    private CombineGroup FindGroup(MeshData data, Material? material)
    {
        string name = material?.Name ?? "";
        if (!IsStreaming)
        {
            foreach (CombineGroup group in _mergeGroups)
                if (group.vertexCount + data.vertexCount <= MaxVertexCount && (group.Material?.Name ?? "") == name) return group;
        }
        CombineGroup opened = FrameObjectPool<CombineGroup, Track>.New(frame: true);
        opened.Material = material;
        _mergeGroups.Add(opened);
        return opened;
    }
}
