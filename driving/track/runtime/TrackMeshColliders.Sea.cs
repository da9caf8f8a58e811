/*
 * Gives the water surfaces below the track's scene root mesh colliders on the water layer.
 * CreateSeaColliders looks up the layer, drops the colliders of the last run and walks the
 * renderers that FindWater yields. In play, CreateSea makes a separate object for each surface and
 * lists it in _seaColliders; outside play, the collider goes onto the water object itself, which
 * is not listed.
 */
namespace Zorvik.TrackNetwork;

// Floating objects look for the water below them while the track is built, so the water's colliders are created first.
public sealed partial class TrackMeshColliders
{
    public const string WaterLayerName = "Water";

    private const string SeaColliderName = "SeaCollider";

    private readonly List<SceneObject> _seaColliders = [];
    private static int _waterLayerIndex;

    public static int WaterLayerIndex => _waterLayerIndex;
    /// <summary>
    /// A layer index of 4 gives the mask 16. Until FindWaterLayer has run, the index is 0 and the
    /// mask is 1.
    /// </summary>
    public static int WaterLayerMask => 1 << _waterLayerIndex;

    public static int FindWaterLayer() => _waterLayerIndex = Layers.Find(WaterLayerName);

    /// <summary>Finds the water surfaces by the names of their shaders.</summary>
    public static IEnumerable<MeshRenderer> FindWater(Transform root) =>
        root.GetComponentsInChildren<MeshRenderer>(includeInactive: true)
            .Where(static renderer => renderer.SharedMaterial?.Shader.Name.Contains("water", StringComparison.OrdinalIgnoreCase) == true);

    private void CreateSeaColliders()
    {
        FindWaterLayer();
        DestroySeaColliders();
        foreach (MeshRenderer renderer in FindWater(Track!.Transform!.Root))
        {
            // Outside play this also removes the collider that an earlier run put on the water
            // object, so colliders don't pile up. It runs before the mesh check, so a surface
            // without a mesh loses its collider too.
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
        // The new object has no parent yet, so its local scale can take the world scale of the
        // water.
        sea.Transform.LocalScale = water.LocalToWorld.GetScale();

        // Children of the track are deactivated together with the level.
        sea.Transform.SetParent(Track!.Transform, keepWorldPlace: true);
        _seaColliders.Add(sea);
        return sea;
    }

    private void DestroySeaColliders()
    {
        // Entries that compare equal to null are skipped.
        foreach (SceneObject sea in _seaColliders)
            if (sea != null)
                EngineObject.DestroyNow(sea);
        _seaColliders.Clear();
    }
}
