/*
 * Bends a copy of each collider mesh with the block's shared vertex deformer and hands it to the
 * track. TryAdd accepts models that have a collider mesh, and Deform later processes those in
 * Models outside the editor. The bending itself is done by MeshesRendererDeformer.Deform, after
 * the model's transform is set on the shared cache.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Deforms collider meshes along the road and passes them to the track.</summary>
public sealed class MeshCollidersDeformer : BlockDeformer
{
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        addModel = model.GetComponent<MeshCollider>() is { Mesh: not null };
        if (!addModel || !track.DebugMeshColliders)
            return addModel;

        // The debug view draws each collider as a separate object.
        model.NotMergeable = true;
        // Returns false while addModel stays true, so the model is declined here without being
        // reported as unusable.
        return false;
    }

    public override void Deform()
    {
        if (Models.Count == 0 || TrackTools.EditorMode)
            return;
        VerticesDeformerCache cache = Block.GetVerticesDeformer(Location);
        foreach (BlockModel model in Models)
        {
            if (model.GetComponent<MeshCollider>()?.Mesh is not { } mesh)
            {
                Log.Error($"Null mesh collider on block: {Block.Name}");
                continue;
            }
            MeshData source = Context.GetMeshData(mesh);
            MeshData bent = FrameObjectPool<MeshData, Track>.New(frame: true);
            // The zero offset means that the block's position isn't subtracted, unlike for
            // rendered meshes.
            cache.Data.SetTransform(GetLocalToWorldMatrix(model), Vector3.Zero);
            bent.CopyReferences(source);
            MeshesRendererDeformer.Deform(cache, source, bent, model.Transition, model.Scale, Part);
            MeshRendererData data = FrameObjectPool<MeshRendererData, Track>.New(frame: true);
            data.MeshData = bent;
            SetColMaterials(model, data, model.RendererMaterials);
            Block.Track.AddMeshCollider(data);
        }
    }
}
