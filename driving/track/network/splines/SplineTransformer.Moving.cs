namespace Zorvik.TrackNetwork;

public static partial class SplineTransformer
{
    public static void SetNodeWorldTransform<TNode, TArc>(SplineArc<TNode, TArc> arc, Matrix4x4 world)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        SetNodeWorldTransform(arc, world, ReverseMode, ReverseMode);
    }

    /// <summary>Moves the target node of an arc, with everything connected to the node. The source node stays in place.</summary>
    /// <param name="reverseArc">Whether to move the source instead of the target.</param>
    /// <param name="reverseDirection">Whether the transform looks against the arc's direction.</param>
    public static void SetNodeWorldTransform<TNode, TArc>(
        SplineArc<TNode, TArc> arc,
        Matrix4x4 world,
        bool reverseArc,
        bool reverseDirection
    )
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        Matrix4x4 before = GetNodeWorldTransform(arc, reverseArc, reverseDirection);
        (TNode moved, TNode fixedNode) = reverseArc ? (arc.SourceNode, arc.TargetNode) : (arc.TargetNode, arc.SourceNode);
        HashSet<TNode> endNodes = FindLoopEndNodes(moved, fixedNode);
        endNodes.Add(fixedNode);
        Transform(moved, endNodes, before, world, updateFirstNode: false);
    }

    /// <summary>
    /// Moves a node and everything connected to it to a new transform. Anchors, `endNodes` and everything behind them stay in place.
    /// </summary>
    public static void Transform<TNode, TArc>(
        SplineNode<TNode, TArc> startNode,
        HashSet<TNode> endNodes,
        Matrix4x4 preMatrix,
        Matrix4x4 newMatrix,
        bool updateFirstNode
    )
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (startNode.SlopeLocked)
            MathTools.RemovePitchAngle(ref newMatrix);
        MathTools.RemoveRollAngle(ref newMatrix);
        var frames = new Dictionary<TNode, (Matrix4x4 Old, Matrix4x4 New)> { [startNode.This] = (preMatrix, newMatrix) };
        var search = new UndirectedDepthFirstSearch<TNode, TArc>();
        search.VisitNode += (node, parameters) =>
        {
            if (node.Anchor || endNodes.Contains(node))
            {
                parameters.Stop(removeFromVisited: true);
                return;
            }
            if (search.GetParentArc(node) is not { } arc)
            {
                node.Transform(newMatrix * preMatrix.Inverse, updateFirstNode);
                return;
            }

            (Matrix4x4 parentOld, Matrix4x4 parentNew) = frames[arc.GetOppositeNode(node)];
            Matrix4x4 before = GetNodeWorldTransform(arc, ReferenceEquals(arc.SourceNode, node));
            Matrix4x4 after = ComputeWorldMatrix(parentNew, parentOld.Inverse * before);
            if (node.SlopeLocked)
                MathTools.RemovePitchAngle(ref after);
            node.Transform(after * before.Inverse, update: false);
            frames[node] = (before, after);
        };
        search.Visit(startNode.This);
    }

    /// <summary>Combines a local transform with its parent's and removes the roll.</summary>
    public static Matrix4x4 ComputeWorldMatrix(in Matrix4x4 parentWorld, in Matrix4x4 localMatrix)
    {
        MathTools.Decompose(localMatrix, out _, out Matrix4x4 pitch, out Matrix4x4 yaw, out Matrix4x4 roll);
        Matrix4x4 world = parentWorld * (yaw * pitch * roll);
        MathTools.RemoveRollAngle(ref world);
        world.SetPosition(parentWorld.MultiplyPoint3x4(localMatrix.GetPosition()));
        return world;
    }

    /// <summary>
    /// Returns the nodes that must stay in place with `endNode`: the ends of the rigid arcs directly before it on the path from `startNode`.
    /// </summary>
    public static HashSet<TNode> FindLoopEndNodes<TNode, TArc>(SplineNode<TNode, TArc> startNode, SplineNode<TNode, TArc> endNode)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        var endNodes = new HashSet<TNode>();
        var search = new UndirectedDepthFirstSearch<TNode, TArc>();
        search.VisitNode += (node, parameters) =>
        {
            if (!ReferenceEquals(node, endNode))
                return;
            var path = new Path<TNode, TArc>();
            search.CompletePath(path, node);
            for (int i = path.Arcs.Count - 1; i >= 0 && !path.Arcs[i].Deformable; i--)
            {
                endNodes.Add(path.Arcs[i].SourceNode);
                endNodes.Add(path.Arcs[i].TargetNode);
            }
            parameters.Stop(removeFromVisited: true);
        };
        search.Visit(startNode.This);
        return endNodes;
    }
}
