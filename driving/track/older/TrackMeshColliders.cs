using System.Collections;
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Merges the collision meshes of all blocks into a few colliders with one surface each.</summary>
public sealed class TrackMeshColliders(Track track)
{
    public const string WaterLayerName = TrackNetwork.TrackMeshColliders.WaterLayerName;
    public const string MeshCollidersName = TrackNetwork.TrackMeshColliders.MeshCollidersName;

    private readonly ColliderGroups _mergeGroups = new();
    private TrackMeshColliderToMaterial? _meshColliderToMaterial;

    /// <summary>The number of colliders that haven't been created yet.</summary>
    public int MergeGroupCount => _mergeGroups.Count;

    /// <summary>Queues a collision mesh that has already been deformed.</summary>
    public void AddMeshCollider(MeshRendererData meshRenderer) => _mergeGroups.Add(meshRenderer, track.Streaming.Active);

    public void Clear() => _mergeGroups.Clear();

    /// <summary>Creates the water colliders. Called before the blocks are built, because floating objects need the water below them.</summary>
    public void CreateSeaColliders()
    {
        int layer = TrackNetwork.TrackMeshColliders.FindWaterLayer();
        foreach (MeshRenderer renderer in TrackNetwork.TrackMeshColliders.FindWater(track.Transform.Root))
        {
            renderer.SceneObject.Layer = layer;
            MeshCollider? collider = renderer.GetComponent<MeshCollider>();
            if (collider is not null && TrackTools.IsPlaying)
                continue;
            if (collider is not null)
                EngineObject.DestroyNow(collider);
            renderer.SceneObject.AddComponent<MeshCollider>().Mesh = renderer.GetComponent<MeshFilter>()?.SharedMesh;
        }
    }

    /// <summary>Creates the colliders when all blocks exist. Streamed tracks get them later, with each group of blocks.</summary>
    public IEnumerator Create()
    {
        if (track.Transform.Find(MeshCollidersName) is { } last)
            EngineObject.DestroyNow(last.SceneObject);
        if (TrackTools.EditorMode && !track.DebugMeshColliders)
            yield break;
        SceneObject holder = track.SceneObject;
        if (track.DebugMeshColliders)
        {
            holder = new SceneObject(MeshCollidersName) { Tag = DontSave.TagName };
            holder.Transform.SetParent(track.Transform, keepWorldPlace: false);
        }
        _meshColliderToMaterial = holder.GetComponent<TrackMeshColliderToMaterial>() ?? holder.AddComponent<TrackMeshColliderToMaterial>();
        for (int i = 0; i < MergeGroupCount; i++)
            MergeGroup(i, holder.AddComponent<MeshCollider>(), new Mesh());
        _meshColliderToMaterial.SendUpdatedEvent();
        Clear();
    }

    /// <param name="mergedMesh">Receives the triangles and is assigned to the collider.</param>
    public void MergeGroup(int index, MeshCollider meshCollider, Mesh mergedMesh) =>
        _mergeGroups.Merge(index, meshCollider, mergedMesh, _meshColliderToMaterial!, track.Streaming.Active, isDefault: static material =>
            material.Name.Contains("_Wall", StringComparison.Ordinal)
        );

    /// <summary>Resets the surface of a collider before the collider is reused.</summary>
    public void ReleaseCollider(MeshCollider meshCollider) => _meshColliderToMaterial?.RemoveMeshCollider(meshCollider);
}
