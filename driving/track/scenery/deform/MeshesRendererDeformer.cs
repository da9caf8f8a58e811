/*
 * Bends the meshes of models that aren't pivots, and turns each into renderer data attached to its
 * model. Deform sets the model's transform on the vertex deformer that the block provides for this
 * location, then bends a pooled copy, so each model's transform must be set before its vertices
 * are computed. The static Deform does the vertex work and also serves MeshCollidersDeformer.
 */
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>Deforms meshes along the road.</summary>
public sealed class MeshesRendererDeformer : BlockDeformer
{
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        addModel = false;
        return !model.Pivot && TryAddMesh(model, track, out addModel);
    }

    public override void Deform()
    {
        if (Models.Count == 0)
            return;
        VerticesDeformerCache cache = Block.GetVerticesDeformer(Location);
        foreach (BlockModel model in Models)
        {
            // Subtracting the block's position makes the bent vertices relative to the block.
            cache.Data.SetTransform(GetLocalToWorldMatrix(model), -Block.Transform!.Position);
            MeshData source = Context.GetMeshData(GetMesh(model)!);
            MeshData bent = FrameObjectPool<MeshData, Track>.New(frame: true);
            // Must come before Deform, which replaces the vertex arrays in the copy; afterwards it
            // would put the source's arrays back.
            bent.CopyReferences(source);
            Deform(cache, source, bent, model.Transition, model.Scale, Part);
            MeshRendererData data = CreateRendererData(model);
            if (Block.Track.DebugMeshColliders)
                SetColMaterials(model, data, model.RendererMaterials);
            // The vertices already contain the model's transform, so another matrix here would
            // apply it twice.
            data.LocalToWorld = Matrix4x4.Identity;
            data.MeshData = bent;
            Attach(model, data);
        }
    }

    /// <summary>Writes deformed vertices, normals and tangents to the second mesh.</summary>
    public static void Deform(
        VerticesDeformerCache deformerCache,
        MeshData meshData,
        MeshData instanceMeshData,
        bool transition,
        bool scale,
        DeformPart part
    )
    {
        int count = meshData.vertexCount;
        // New arrays keep the source mesh unchanged, since the copy refers to the source's data
        // until then. Without normals or tangents in the source, those arrays aren't replaced.
        instanceMeshData.vertices = FrameArrayPool<Vector3, Track>.NewFixed(count);
        if (meshData.normals.Length > 0)
            instanceMeshData.normals = FrameArrayPool<Vector3, Track>.NewFixed(count);
        if (meshData.tangents.Length > 0)
            instanceMeshData.tangents = FrameArrayPool<Vector4, Track>.NewFixed(count);
        deformerCache.Data.Deform(
            count,
            part,
            transition,
            scale,
            meshData.vertices,
            instanceMeshData.vertices,
            meshData.normals,
            instanceMeshData.normals,
            meshData.tangents,
            instanceMeshData.tangents
        );
    }
}
