namespace Zorvik.TrackNetwork;

/// <summary>A graph whose nodes have positions and whose arcs are curves.</summary>
public class SplineGraph<TNode, TArc> : Graph<TNode, TArc>, IComponent
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private ComponentContainer? _container;

    /// <summary>The scene component that contains the graph or its track.</summary>
    public ComponentContainer? Container => _container;

    /// <summary>Returns the nodes within a distance, in the graph's order.</summary>
    public static List<TNode> FindNearestNodes(IndexedCollection<TNode> nodes, Vector3 position, float maxDistance)
    {
        var found = new List<TNode>();
        foreach (TNode node in nodes)
            if ((node.Position - position).Length < maxDistance)
                found.Add(node);
        return found;
    }

    public void Transform(in Matrix4x4 matrix) => Transform(Arcs, matrix);

    /// <summary>Transforms arcs and their nodes, each node once.</summary>
    public void Transform(IndexedCollection<TArc> arcs, in Matrix4x4 matrix)
    {
        var handles = new (Vector3 In, Vector3 Out)[arcs.Count];
        for (int i = 0; i < handles.Length; i++)
            handles[i] = (arcs[i].SourceNode.Position + arcs[i].TangentIn, arcs[i].TargetNode.Position + arcs[i].TangentOut);

        var moved = new HashSet<TNode>();
        for (int i = 0; i < handles.Length; i++)
        {
            TArc arc = arcs[i];
            if (moved.Add(arc.SourceNode))
                Move(arc.SourceNode, matrix);
            if (moved.Add(arc.TargetNode))
                Move(arc.TargetNode, matrix);
            arc.SetTangentIn(matrix.MultiplyPoint3x4(handles[i].In) - arc.SourceNode.Position, update: false);
            arc.SetTangentOut(matrix.MultiplyPoint3x4(handles[i].Out) - arc.TargetNode.Position, update: false);
        }

        static void Move(TNode node, in Matrix4x4 matrix) => node.SetPosition(matrix.MultiplyPoint3x4(node.Position), update: false);
    }

    public virtual void OnAttachToContainer(ComponentContainer container) => _container = container;

    /// <summary>Called when two ends were joined in the editor.</summary>
    public virtual void OnEditorWeld() { }

    public virtual void OnEditorScene() { }
}
