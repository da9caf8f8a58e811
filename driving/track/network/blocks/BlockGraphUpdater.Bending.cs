/*
 * Fits the road arcs of a block to its current curve when a neighbour is rebuilt: WeldRoadNodes
 * calls UpdateArcTransform on adjacent curves before it merges road ends. A road without a
 * template takes over the ends of the curve, a deformable one is bent by DeformRoadGraph, and a
 * rigid one is placed again at the start of the block. Template arcs and road arcs are paired by
 * index, so RoadArcs must keep the template's order. Positions are read from the template each
 * time, so repeated calls don't add up.
 */
namespace Zorvik.TrackNetwork;

public readonly partial struct BlockGraphUpdater
{
    /// <summary>Aligns a block's road to its curve after the curve has moved.</summary>
    public static void UpdateArcTransform(BlockSplineArc arc)
    {
        Block block = arc.ParentBlock!;
        if (block.RoadArcs.IsEmpty)
            return;
        if (block.GetRoadGraphModel() is not { } template)
        {
            // CreateSingleArc gives a road without a template one arc, so the first arc spans the
            // whole curve.
            RoadArc road = block.RoadArcs.First;
            SetArc(road, arc.SourceNode.Position, arc.TargetNode.Position, arc.TangentIn, arc.TangentOut);
            road.SourceNode.CopyRoadFrom(arc.SourceNode);
            road.TargetNode.CopyRoadFrom(arc.TargetNode);
            return;
        }
        if (block.Deformable)
        {
            DeformRoadGraph(arc, template);
            return;
        }

        if (template.Arcs.IsEmpty)
            Log.Error($"[Track] Missing road graph nodes on model: {block.Model!.Name}", block.Model);
        // A reversed block swaps the ends and tangents of each template arc, matching the
        // ReverseGraph call that UpdateRoadGraph makes on its copy.
        bool isReversed = IsModelReversed(block);
        for (int i = 0; i < Math.Min(template.Arcs.Count, block.RoadArcs.Count); i++)
        {
            RoadArc model = template.Arcs[i];
            SetArc(
                block.RoadArcs[i],
                model.GetPosition(!isReversed),
                model.GetPosition(isReversed),
                model.GetTangent(!isReversed),
                model.GetTangent(isReversed)
            );
        }
        // The loop wrote positions in template space, so this step has to come after it.
        block.Track!.RoadGraph.Transform(block.RoadArcs, GetModelLocalToWorld(block));
    }

    /// <summary>Deforms the road of a straight template along the curve of its block. The template starts at z = 0.</summary>
    public static void DeformRoadGraph(BlockSplineArc arc, RoadGraph template)
    {
        CubicBezier curve = arc.GetBezier();
        float length = 0f;
        foreach (RoadNode node in template.Nodes)
            length = MathF.Max(length, node.Position.Z);
        ArcList<RoadArc> roads = arc.ParentBlock!.RoadArcs;
        for (int i = 0; i < Math.Min(template.Arcs.Count, roads.Count); i++)
        {
            RoadArc model = template.Arcs[i];
            Vector3 start = model.SourceNode.Position;
            Vector3 end = model.TargetNode.Position;
            SetArc(
                roads[i],
                curve.DeformPointZAxis(start, length),
                curve.DeformPointZAxis(end, length),
                BendTangent(curve, length, start, model.TangentIn),
                BendTangent(curve, length, end, model.TangentOut)
            );
        }
    }

    /// <summary>Returns a tangent of the template, rotated and stretched along the curve.</summary>
    private static Vector3 BendTangent(in CubicBezier curve, float length, Vector3 from, Vector3 handle)
    {
        // The node's share of the template length selects the rotation: z = 5 of 20 gives 0.25.
        // Clamping keeps nodes before z = 0 in the frame of the curve's start.
        Vector3 direction = curve.GetTransform(Maths.Clamp01(from.Z / length)).MultiplyVector(handle);
        // The new length is the distance between both ends of the handle after bending, so a
        // handle stretches or shrinks with the road around it.
        return direction.Normalized * (curve.DeformPointZAxis(from + handle, length) - curve.DeformPointZAxis(from, length)).Length;
    }

    private static void SetArc(RoadArc arc, Vector3 start, Vector3 end, Vector3 tangentIn, Vector3 tangentOut)
    {
        arc.SourceNode.SetPosition(start, update: false);
        arc.TargetNode.SetPosition(end, update: false);
        arc.SetTangentIn(tangentIn, update: false);
        arc.SetTangentOut(tangentOut, update: false);
    }
}
