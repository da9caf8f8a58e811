/*
 * Finds where rigid objects stand on the bent road without bending their meshes. The base class
 * moves three points per model (its pivot, one above and one ahead) and rebuilds a rotation from
 * the moved points. It then passes position, rotation and scale to the abstract Deform, which
 * subclasses implement to create a mesh instance or attach data for a level-of-detail object.
 * Positions are relative to the block throughout.
 */
namespace Zorvik.TrackNetwork;

/// <summary>Places rigid objects along the deformed road.</summary>
public abstract class PivotDeformer : BlockDeformer
{
    public override void Deform()
    {
        if (Models.Count == 0)
            return;
        int count = Models.Count;
        Vector3[] pivots = FrameArrayPool<Vector3, Track>.New(count);
        Vector3[] ups = FrameArrayPool<Vector3, Track>.New(count);
        Vector3[] forwards = FrameArrayPool<Vector3, Track>.New(count);
        for (int i = 0; i < count; i++)
        {
            pivots[i] = GetLocalToWorldMatrix(Models[i]).GetPosition();
            ups[i] = pivots[i] + Vector3.Up;
            forwards[i] = pivots[i] + Vector3.Forward;
        }
        // The points already include each model's matrix, so the transform is the identity.
        // DeformVertices relies on this state when the road is bent, so it has to be set first.
        Block.GetVerticesDeformer(Location).Data.SetTransform(Matrix4x4.Identity, -Block.Transform!.Position);
        pivots = DeformVertices(pivots, count);
        ups = DeformVertices(ups, count);
        forwards = DeformVertices(forwards, count);

        for (int i = 0; i < count; i++)
        {
            BlockModel model = Models[i];
            Vector3 forward = (forwards[i] - pivots[i]).Normalized;
            Vector3 up = model.LockY ? Vector3.Up : (ups[i] - pivots[i]).Normalized;
            // Makes forward perpendicular to up while keeping its heading. With up (0, 1, 0) and
            // forward (0, 0.6, 0.8), the inner product vector becomes (1, 0, 0) and forward
            // becomes (0, 0, 1).
            forward = Vector3.Cross(Vector3.Cross(up, forward).Normalized, up).Normalized;
            Matrix4x4 place = GetLocalToWorldMatrix(model);
            // A floating model without water below it is left out altogether.
            if (model.LocWater && !TryFloat(ref pivots[i]))
                continue;
            // The model's own rotation applies first, then the road's. The scale comes from the
            // model's matrix before bending.
            Deform(model, pivots[i], Quaternion.LookRotation(forward, up) * place.GetRotation(), place.GetScale());
        }
    }

    /// <summary>Moves a position onto the water. Returns false if there is no water at this place.</summary>
    private bool TryFloat(ref Vector3 pivot)
    {
        // The ray starts this far above the pivot, so water higher than that isn't found.
        const float height = 100f;
        Vector3 origin = Block.Transform!.Position;
        bool hasWater = Physics.RayCast(
            origin + pivot + Vector3.Up * height,
            Vector3.Down,
            float.MaxValue,
            out RayHit hit,
            TrackMeshColliders.WaterLayerMask
        );
        if (!hasWater)
            return false;
        // The ray is in world space but the pivot is relative to the block. With the block at
        // height 20 and water at 25, the pivot's Y becomes 5.
        pivot.Y = hit.Point.Y - origin.Y;
        return true;
    }

    /// <param name="position">Relative to the block.</param>
    public abstract void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale);

    /// <summary>Moves points to their position along the bent road. Models that are `NotDeformable` only get the block's transform.</summary>
    protected Vector3[] DeformVertices(Vector3[] points, int count)
    {
        // The first model's flag decides for all points of the call.
        if (!Models[0].NotDeformable)
            return Block.GetVerticesDeformer(Location).Data.Deform(points, count, Part, transition: false, scale: true);
        Vector3[] moved = FrameArrayPool<Vector3, Track>.New(count);
        Matrix4x4 place = Matrix4x4.Translate(-Block.Transform!.Position) * Block.StartFrame;
        for (int i = 0; i < count; i++)
            moved[i] = place.MultiplyPoint3x4(points[i]);
        return moved;
    }
}

/// <summary>Places meshes without deforming them.</summary>
public class MeshesPivotDeformer : PivotDeformer
{
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        addModel = false;
        // MeshesRendererDeformer tests the opposite of Pivot, so a model is accepted by at most
        // one of the two.
        return model.Pivot && TryAddMesh(model, track, out addModel);
    }

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale) =>
        CreateMeshInstance(model, position, rotation, scale);
}

/// <summary>Places objects with levels of detail. The block copies them with all their children.</summary>
public sealed class LodGroupPivotDeformer : PivotDeformer
{
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel) => addModel = model.LodGroup;

    public override void Deform(BlockModel model, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var data = FrameObjectPool<TrackCommon.MeshRendererData, Track>.New(frame: true);
        data.LocalToWorld = Matrix4x4.Compose(position, rotation, scale);
        Attach(model, data);
    }
}
