using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

public sealed partial class Block
{
    /// <summary>
    /// Creates the objects of landmarks, as children of the landmarks' handles. Does nothing in the game, because only editors create handles.
    /// </summary>
    public void CreateLandMarks(DeformContext context)
    {
        CreateLandMarks(_instances, context.LandmarkVisibility);
        if (TrackTools.EditorMode && context is { LandmarkVisibility: true, CalculateLightmaps: false })
            Locators.UpdateVisibiltyFromLandmarks(context);
    }

    /// <param name="touchable">Whether the objects get colliders. These are used to hide decor that overlaps landmarks.</param>
    public static void CreateLandMarks(List<BlockInstance> instances, bool touchable)
    {
        foreach (BlockInstance instance in instances)
        {
            BlockModel model = instance.Model!;
            if (model.LandMarkInstance == null || instance.MeshRendererData is not { } data)
                continue;
            if ((model.AmbiantOccluder && TrackTools.EditorMode) || AnimationPivotDeformer.HasOwnRenderers(model))
                continue;
            Transform handle = model.LandMarkInstance!.Transform;
            SceneObject made = CreateMeshInstance(instance);
            made.Transform.SetParent(handle, keepWorldPlace: false);
            made.Transform.SetLocalMatrix(handle.GetLocalMatrix().Inverse * data.LocalToWorld);
            if (touchable)
                made.AddComponent<MeshCollider>().Mesh = made.GetComponent<MeshFilter>()?.SharedMesh;
        }
    }

    /// <summary>Creates objects for the meshes that aren't merged.</summary>
    public void CreateRenderers(DeformContext context)
    {
        bool merge = Track!.Settings.MergeMeshes;

        // Invisible meshes that only darken the ground when the lighting is computed get a separate parent. They aren't created in editors, or if
        // blocks are loaded during the race.
        SceneObject? shadowMeshes = context.Streaming ? null : Track.ShadowMeshes?.SceneObject;
        foreach (BlockInstance instance in _instances)
        {
            BlockModel model = instance.Model!;
            bool isMerged = merge && !model.NotMergeable;
            if (isMerged || model.LandMarkInstance != null || AnimationPivotDeformer.HasOwnRenderers(model))
                continue;
            if (instance.MeshRendererData is not { } data || (model.AmbiantOccluder && shadowMeshes is null))
                continue;
            SceneObject made = CreateMeshInstance(instance);
            made.Transform.SetLocalMatrix(Transform!.LocalToWorld * data.LocalToWorld);
            if (model.AmbiantOccluder)
                made.IsStatic = false;
            made.Transform.SetParent((model.AmbiantOccluder ? shadowMeshes! : RootMesh!).Transform, keepWorldPlace: true);
        }
    }

    /// <summary>Creates an object that renders one instance. Objects with levels of detail are copied as a whole.</summary>
    public static SceneObject CreateMeshInstance(BlockInstance instance)
    {
        BlockModel model = instance.Model!;
        if (model.LodGroup)
        {
            SceneObject copy = EngineObject.Clone(model.SceneObject!);
            copy.IsStatic = true;
            return copy;
        }
        SceneObject made = BlockDeformer.CreateNewSceneObject();
        made.Name = model.Name;
        MeshRendererData data = instance.MeshRendererData!;
        var renderer = made.AddComponent<MeshRenderer>();
        renderer.SharedMaterials = data.Materials ?? [];
        renderer.LightmapIndex = data.LightmapIndex;
        renderer.LightmapScaleOffset = data.LightmapTilingOffset;
        Mesh? mesh = data.Mesh;
        if (data.MeshData is { } bent)
        {
            mesh = new Mesh(made.Name);
            bent.ToMesh(mesh);
        }
        made.AddComponent<MeshFilter>().SharedMesh = mesh;
        return made;
    }
}
