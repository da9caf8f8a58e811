/*
 * Turns the colliders of a pivot model into colliders of the track. TryAdd selects the models, and
 * Deform then handles the colliders of one placed model in two ways. Mesh colliders go through
 * AddMesh to the track as mesh data with a matrix. Box, sphere and capsule colliders are copied by
 * Copy onto one new object for the model. Nothing is created in editor mode.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>
/// Creates the colliders of objects that are placed along the road but not bent with it. Mesh colliders are merged into those of the track.
/// </summary>
public sealed class CollidersPivotDeformer : PivotDeformer
{
    /// <summary>
    /// The result and addModel are the same value, so a model without a collider is turned down on
    /// both counts.
    /// </summary>
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) =>
        addModel = model.Pivot && model.GetComponent<Collider>() is not null;

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (TrackTools.EditorMode)
            return;
        SceneObject? holder = null;
        foreach (Collider collider in model.GetComponents<Collider>())
        {
            if (collider is MeshCollider touched)
            {
                // The block's position is added here because the track takes the mesh outside the
                // block's own object. The call below for the other shapes passes the position
                // without it.
                AddMesh(model, touched, Matrix4x4.Compose(position + Block.Transform!.Position, rotation, scale));
                continue;
            }
            // Created at the first collider that needs it and then shared. A model with two boxes
            // and a mesh gets one object, and a model with only meshes gets none.
            holder ??= CreateSceneObjectInstance(model, position, rotation, scale).SceneObject!;
            Copy(collider, holder).SharedMaterial = collider.SharedMaterial;
        }
    }

    private static Collider Copy(Collider collider, SceneObject holder)
    {
        switch (collider)
        {
            case BoxCollider box:
                BoxCollider boxCopy = holder.AddComponent<BoxCollider>();
                boxCopy.Center = box.Center;
                boxCopy.Size = box.Size;
                return boxCopy;
            case SphereCollider sphere:
                SphereCollider sphereCopy = holder.AddComponent<SphereCollider>();
                sphereCopy.Center = sphere.Center;
                sphereCopy.Radius = sphere.Radius;
                return sphereCopy;
            default:
                // Any type not handled above must be a capsule, otherwise this cast throws. A new
                // collider type needs its own case before this one.
                var capsule = (CapsuleCollider)collider;
                CapsuleCollider capsuleCopy = holder.AddComponent<CapsuleCollider>();
                capsuleCopy.Center = capsule.Center;
                capsuleCopy.Radius = capsule.Radius;
                capsuleCopy.Height = capsule.Height;
                capsuleCopy.Axis = capsule.Axis;
                return capsuleCopy;
        }
    }

    private void AddMesh(BlockModel model, MeshCollider collider, in Matrix4x4 place)
    {
        // A collider without a mesh is logged and skipped, so the model's other colliders are
        // still processed.
        if (collider.Mesh is not { } mesh)
        {
            Log.Warning($"MeshCollider has null mesh at block {Block.Name} {model.Transform!.Root.SceneObject.Name}");
            return;
        }
        MeshRendererData data = FrameObjectPool<MeshRendererData, Track>.New(frame: true);
        data.LocalToWorld = place;
        // Comes from the context's cache, so models that use the same mesh share one MeshData.
        // Only the matrix and materials belong to this placement, and changes to the vertices
        // would show in all of them.
        data.MeshData = Context.GetMeshData(mesh);
        if (model.Renderer != null)
            SetColMaterials(model, data, model.RendererMaterials);
        Block.Track.AddMeshCollider(data);
    }
}
