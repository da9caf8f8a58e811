/*
 * Copies each spline of the block's models to the block's data object and bends the copy along the
 * road. Deform makes the copies and hands each vertex to Bend, which gets its new points from
 * DeformVertex. The copy in a block that isn't deformable is only moved to the block's start.
 */
using Zorvik.TrackCommon;
using Zorvik.TrackNetwork;

namespace Zorvik.OlderTrack;

/// <summary>Deforms the splines of templates along the road and stores them with the block. Only used in tools.</summary>
public sealed class SplineDeformer : BlockDeformer
{
    /// <summary>Returns false, so that the other deformers also process the model.</summary>
    public override bool TryAdd(BlockModel model, IDeformedTrack track, out bool addModel)
    {
        addModel = model.GetComponent<Spline>() is not null;
        return false;
    }

    public override void Deform()
    {
        var block = (Block)Block;
        VerticesDeformerCache deformer = block.GetVerticesDeformer(Location);
        foreach (BlockModel model in Models)
        {
            foreach (Spline template in model.GetComponents<Spline>())
            {
                Spline way = block.GetBlockData().AddComponent<Spline>();
                template.CopyTo(way);
                if (!block.Deformable)
                {
                    block.MoveToStart(way);
                    continue;
                }
                deformer.Data.SetTransform(Matrix4x4.Identity, Vector3.Zero);
                foreach (SplineVertex vertex in way.Vertices)
                    Bend(deformer, vertex);
            }
        }
    }

    /// <summary>Deforms a position of the straight block.</summary>
    private Vector3 DeformVertex(VerticesDeformerCache deformer, Vector3 position) =>
        deformer.Data.DeformRoad(position with { Z = 0f }, position.Z / Block.LocalLength);

    private void Bend(VerticesDeformerCache deformer, SplineVertex vertex)
    {
        // Read first, because all three points are computed from the straight position, which
        // SetPosition replaces at the end.
        Vector3 straight = vertex.Position;
        Vector3 position = DeformVertex(deformer, straight);
        // A tangent is an offset from its vertex, so its end point is bent and the bent vertex
        // subtracted. With a LocalLength of 20, a vertex at Z 5 is bent at 0.25, a tangent end at
        // Z 7 at 0.35.
        Vector3 tangentIn = DeformVertex(deformer, straight + vertex.TangentIn) - position;
        Vector3 tangentOut = DeformVertex(deformer, straight + vertex.TangentOut) - position;
        vertex.SetTangentIn(tangentIn, isNextVertexFixed: true);
        vertex.SetTangentOut(tangentOut, isNextVertexFixed: true);
        vertex.SetPosition(position, isNextVertexFixed: true);
    }
}
