using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Merges the collision meshes of all blocks into a few colliders with one surface each, and creates the colliders of the sea.</summary>
public sealed class TrackMeshColliders : TrackPartComponent
{
    public const string MeshCollidersName = "MeshColliders";
    public const string WaterLayerName = "Water";
    private const string SeaColliderName = "SeaCollider";

    private static int _waterLayerIndex;

    private readonly ColliderGroups _mergeGroups = new();
    private readonly List<MeshCollider> _mergedColliders = [];
    private TrackMeshColliderToMaterial? _meshColliderToMaterial;
    private readonly List<SceneObject> _seaColliders = [];

    /// <summary>Whether tools show the collision meshes instead of the visible ones.</summary>
    public bool DebugMeshColliders { get; set; }

    /// <summary>The number of colliders that haven't been created yet.</summary>
    public int MergeGroupCount => _mergeGroups.Count;

    public static int WaterLayerIndex => _waterLayerIndex;
    public static int WaterLayerMask => 1 << _waterLayerIndex;

    private bool IsStreaming => Track!.Streaming.Active;

    /// <summary>Queues a collision mesh that has already been deformed.</summary>
    public void AddMeshCollider(MeshRendererData meshRenderer) => _mergeGroups.Add(meshRenderer, IsStreaming);

    /// <summary>Creates the colliders when all blocks exist. Streamed tracks get their colliders later, with each group of blocks.</summary>
    public void Create()
    {
        if (Track!.Transform!.Find(MeshCollidersName) is { } last)
            EngineObject.DestroyNow(last.SceneObject);
        if (!TrackTools.IsPlaying && !DebugMeshColliders)
            return;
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
            if (_mergeGroups.Count > 0)
                SendMeshColliderToMaterialUpdatedEvent();
        }
        Clear();
    }

    /// <param name="mergedMesh">Receives the triangles and is assigned to the collider.</param>
    public void MergeGroup(int index, MeshCollider meshCollider, Mesh mergedMesh) =>
        _mergeGroups.Merge(index, meshCollider, mergedMesh, _meshColliderToMaterial!, IsStreaming);

    /// <summary>Resets the surface of a collider before the collider is reused.</summary>
    public void ReleaseCollider(MeshCollider meshCollider) => _meshColliderToMaterial?.RemoveMeshCollider(meshCollider);

    public void SendMeshColliderToMaterialUpdatedEvent() => _meshColliderToMaterial?.SendUpdatedEvent();

    public void Clear() => _mergeGroups.Clear();

    public override void OnDestroy()
    {
        base.OnDestroy();
        DestroySeaColliders();
    }

    public static int FindWaterLayer() => _waterLayerIndex = Layers.Find(WaterLayerName);

    /// <summary>Finds the water surfaces by the names of their shaders.</summary>
    public static IEnumerable<MeshRenderer> FindWater(Transform root) =>
        root.GetComponentsInChildren<MeshRenderer>(includeInactive: true)
            .Where(static renderer => renderer.SharedMaterial?.Shader.Name.Contains("water", StringComparison.OrdinalIgnoreCase) == true);

    // Floating objects look for the water below them while the track is built, so the water's colliders are created first.
    protected override void OnTrackPreDeform(DeformContext context) => CreateSeaColliders();

    private void RemoveMergedColliders()
    {
        foreach (MeshCollider collider in _mergedColliders)
        {
            if (collider == null)
                continue;
            _meshColliderToMaterial!.RemoveMeshCollider(collider);
            EngineObject.DestroyNow(collider);
        }
        _mergedColliders.Clear();
    }

    private void CreateSeaColliders()
    {
        FindWaterLayer();
        DestroySeaColliders();
        foreach (MeshRenderer renderer in FindWater(Track!.Transform!.Root))
        {
            if (renderer.GetComponent<MeshCollider>() is { } own)
                EngineObject.DestroyNow(own);
            if (renderer.GetComponent<MeshFilter>()?.SharedMesh is not { } surface)
                continue;
            SceneObject sea = TrackTools.IsPlaying ? CreateSea(renderer.Transform) : renderer.SceneObject;
            sea.Layer = _waterLayerIndex;
            sea.AddComponent<MeshCollider>().Mesh = surface;
        }
    }

    private SceneObject CreateSea(Transform water)
    {
        var sea = new SceneObject(SeaColliderName) { IsStatic = true, Tag = DontSave.TagName };
        sea.Transform.SetPositionAndRotation(water.Position, water.Rotation);
        sea.Transform.LocalScale = water.LocalToWorld.GetScale();

        // Children of the track are deactivated together with the level.
        sea.Transform.SetParent(Track!.Transform, keepWorldPlace: true);
        _seaColliders.Add(sea);
        return sea;
    }

    private void DestroySeaColliders()
    {
        foreach (SceneObject sea in _seaColliders)
            if (sea != null)
                EngineObject.DestroyNow(sea);
        _seaColliders.Clear();
    }
}
