namespace Zorvik.TrackNetwork;

// Operations for tools: angles in world space, and movements that start at a node.
public static partial class SplineTransformer
{
    /// <summary>Returns the horizontal direction at the end of an arc.</summary>
    public static float GetWorldCurvature<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return ToAngles(GetNodeWorldTransform(arc, ReverseMode)).Y;
    }

    /// <summary>Returns the slope at the end of an arc.</summary>
    public static float GetWorldSlope<TNode, TArc>(SplineArc<TNode, TArc> arc)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        return ToAngles(GetNodeWorldTransform(arc, ReverseMode)).X;
    }

    public static void SetWorldCurvature<TNode, TArc>(SplineArc<TNode, TArc> arc, float angleInDeg)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        SetLocalCurvatureSlope(arc, Between(ToAngles(GetArcWorldTransform(arc)).Y, angleInDeg), GetLocalSlope(arc));
    }

    public static void SetWorldSlope<TNode, TArc>(SplineArc<TNode, TArc> arc, float angleInDeg)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (!arc.SlopeLocked)
            SetLocalCurvatureSlope(arc, GetLocalCurvature(arc), Between(ToAngles(GetArcWorldTransform(arc)).X, angleInDeg));
    }

    /// <summary>Moves a node and everything after it. The first deformable arc before the node changes its shape.</summary>
    public static void SetPosition<TNode, TArc>(SplineNode<TNode, TArc> node, Vector3 position)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        Matrix4x4 world = GetNodeWorldTransform(node);
        world.SetPosition(position);
        SetNodeWorldTransform(node, world);
    }

    public static void SetNodeWorldTransform<TNode, TArc>(SplineNode<TNode, TArc> node, Matrix4x4 world)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        if (node.GetFirstArc(outwardFirst: true) is not { } arc)
        {
            node.SetPosition(world.GetPosition(), update: true);
            return;
        }
        bool isSource = ReferenceEquals(arc.SourceNode, node);
        Vector3 ahead = isSource ? arc.TangentIn.Normalized : -arc.TangentOut.Normalized;
        Transform(node, GetNodeWorldTransform(arc, isSource), world, ReverseMode ? -ahead : ahead);
    }

    /// <summary>
    /// Sets the tangent at one end of an arc, and rotates the road after this end. In reverse mode, rotates the road before this end instead.
    /// </summary>
    public static void SetTangent<TNode, TArc>(SplineArc<TNode, TArc> arc, Vector3 tangent, bool tangentIn)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        TNode node = tangentIn ? arc.SourceNode : arc.TargetNode;
        if (node.SlopeLocked)
            tangent.Y = 0f;
        Matrix4x4 before = GetNodeWorldTransform(arc, tangentIn);
        Quaternion turn = Quaternion.FromToRotation(arc.GetTangent(tangentIn).Normalized, tangent.Normalized);
        Vector3 direction = tangent.Normalized;
        Transform(
            node,
            before,
            Matrix4x4Extensions.RotateAround(before.GetPosition(), turn) * before,
            tangentIn == ReverseMode ? -direction : direction
        );
        arc.SetTangent(tangent, tangentIn, update: false);
    }

    /// <summary>Moves a node from one transform to another. Everything ahead in the given direction moves with the node.</summary>
    private static void Transform<TNode, TArc>(
        SplineNode<TNode, TArc> startNode,
        Matrix4x4 preMatrix,
        Matrix4x4 newMatrix,
        Vector3 direction
    )
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        HashSet<TNode> endNodes = FindDeformableEndNodes(startNode, direction);
        bool isLoop = FindLoopEndNodes(startNode, direction, endNodes);
        Transform(startNode, endNodes, preMatrix, newMatrix, updateFirstNode: isLoop);
    }

    /// <summary>
    /// Finds loops: roads that leave the start node in the given direction and return to it. Adds the nodes of the rigid arcs directly before a
    /// loop's last arc to `endNodes`, so that these arcs stay in place.
    /// </summary>
    /// <returns>Whether there are such rigid arcs.</returns>
    private static bool FindLoopEndNodes<TNode, TArc>(SplineNode<TNode, TArc> startNode, Vector3 direction, HashSet<TNode> endNodes)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        bool isFound = false;
        var search = new UndirectedBreadthFirstSearch<TNode, TArc>();
        search.VisitArc += (arc, reversed, parameters) =>
        {
            TNode near = reversed ? arc.TargetNode : arc.SourceNode;
            if (parameters.Depth == 0 && Vector3.Dot(arc.GetTangent(tangentIn: !reversed).Normalized, direction) < 0f)
            {
                parameters.Stop(removeFromVisited: true);
                return;
            }
            if (!ReferenceEquals(arc.GetOppositeNode(near), startNode))
                return;
            parameters.Stop(removeFromVisited: false);
            var path = new Path<TNode, TArc>();
            search.CompletePath(path, near);
            for (int i = path.Arcs.Count - 1; i >= 0 && !path.Arcs[i].Deformable; i--)
            {
                endNodes.Add(path.Arcs[i].SourceNode);
                endNodes.Add(path.Arcs[i].TargetNode);
                isFound = true;
            }
        };
        search.Visit(startNode.This);
        return isFound;
    }

    /// <summary>Returns the far ends of the first deformable arcs behind a node.</summary>
    private static HashSet<TNode> FindDeformableEndNodes<TNode, TArc>(SplineNode<TNode, TArc> startNode, Vector3 direction)
        where TNode : SplineNode<TNode, TArc>, new()
        where TArc : SplineArc<TNode, TArc>
    {
        var endNodes = new HashSet<TNode>();
        var rigid = new HashSet<TArc>();
        var search = new UndirectedBreadthFirstSearch<TNode, TArc>();
        search.VisitArc += (arc, reversed, parameters) =>
        {
            TNode near = reversed ? arc.TargetNode : arc.SourceNode;
            bool isBehind =
                parameters.Depth == 0
                    ? Vector3.Dot(arc.GetTangent(tangentIn: !reversed).Normalized, direction) < 0f
                    : search.GetParentArc(near) is { } before && rigid.Contains(before);
            if (!isBehind)
                return;
            if (!arc.Deformable)
            {
                rigid.Add(arc);
                return;
            }
            parameters.Stop(removeFromVisited: false);
            endNodes.Add(arc.GetOppositeNode(near));
        };
        search.Visit(startNode.This);
        return endNodes;
    }

    private static float Between(float from, float to) => GetNormalizedAngle(GetNormalizedAngle(to) - from);

    private static Vector3 ToAngles(in Matrix4x4 frame) => -GetNormalizedEuler(frame.GetRotation().EulerAngles);
}
