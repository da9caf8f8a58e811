using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Makes what cars touch of the collision meshes of all blocks: few colliders, each of one surface.</summary>
public sealed partial class TrackMeshColliders : TrackPartComponent
{
    public const string MeshCollidersName = "MeshColliders";

    private readonly ColliderGroups _mergeGroups = new();
    private readonly List<MeshCollider> _mergedColliders = [];
    private TrackMeshColliderToMaterial? _meshColliderToMaterial;

    /// <summary>Tools can see what cars touch, in place of what is drawn.</summary>
    public bool DebugMeshColliders { get; set; }

    /// <summary>Colliders that are still to be made.</summary>
    public int MergeGroupCount => _mergeGroups.Count;

    private bool IsStreaming => Track!.Streaming.Active;

    /// <summary>Queues a collision mesh that is bent already.</summary>
    public void AddMeshCollider(MeshRendererData meshRenderer) => _mergeGroups.Add(meshRenderer, IsStreaming);

    /// <summary>Makes the colliders when all blocks stand. A track that streams gets them later, with each group of blocks.</summary>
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
    public void MergeGroup(int index, MeshCollider meshCollider, Mesh mergedMesh) =>
        _mergeGroups.Merge(index, meshCollider, mergedMesh, _meshColliderToMaterial!, IsStreaming);

    /// <summary>The collider is about to serve somewhere else.</summary>
    public void ReleaseCollider(MeshCollider meshCollider) => _meshColliderToMaterial?.RemoveMeshCollider(meshCollider);

    public void SendMeshColliderToMaterialUpdatedEvent() => _meshColliderToMaterial?.SendUpdatedEvent();

    public void Clear() => _mergeGroups.Clear();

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
}
