using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A point in space that connects curves.</summary>
public abstract class SplineNode<TNode, TArc> : Node<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    [DtdSerializeField]
    private Vector3 _position;

    public new SplineGraph<TNode, TArc>? Graph => (SplineGraph<TNode, TArc>?)base.Graph;

    public Vector3 Position
    {
        get => _position;
        set => SetPosition(value, update: true);
    }

    public virtual bool Visible => true;

    /// <summary>Whether any arc at the node must stay level.</summary>
    public bool SlopeLocked
    {
        get
        {
            foreach (TArc arc in Arcs)
                if (arc.SlopeLocked)
                    return true;
            return false;
        }
    }

    /// <summary>Whether any arc at the node must stay in place.</summary>
    public bool Anchor
    {
        get
        {
            foreach (TArc arc in Arcs)
                if (arc.Anchor)
                    return true;
            return false;
        }
    }

    public override void CopyDataFrom(TNode node)
    {
        base.CopyDataFrom(node);
        _position = node._position;
    }

    /// <param name="update">Whether connected objects follow the node, in graphs that support this.</param>
    public virtual void SetPosition(Vector3 position, bool update)
    {
        _position = position;
        Invalidate();
    }

    /// <summary>Marks all arcs of the node as changed.</summary>
    public void Invalidate()
    {
        foreach (TArc arc in Arcs)
            arc.Invalidate();
    }

    /// <summary>Transforms the node and the ends of its arcs.</summary>
    public virtual void Transform(in Matrix4x4 matrix, bool update)
    {
        Vector3 newPosition = matrix.MultiplyPoint3x4(_position);
        foreach (TArc arc in Arcs)
        {
            bool isSource = ReferenceEquals(arc.SourceNode, this);
            arc.SetTangent(matrix.MultiplyPoint3x4(_position + arc.GetTangent(isSource)) - newPosition, isSource, update: false);
        }
        SetPosition(newPosition, update: false);
    }

    /// <summary>Returns a transform at the node, looking into the first arc.</summary>
    /// <param name="reversed">Whether the transform looks away from the arc instead.</param>
    public Matrix4x4 GetTransform(bool reversed)
    {
        Vector3 direction = Vector3.Forward;
        if (GetFirstArc(outwardFirst: true) is { } arc)
        {
            direction = arc.GetTangent(ReferenceEquals(arc.SourceNode, this)).Normalized;
            if (reversed)
                direction = -direction;
        }
        return Matrix4x4.Compose(_position, Quaternion.LookRotation(direction), Vector3.One);
    }

    /// <summary>
    /// Moves this node to `target`, so that the road continues smoothly. Everything connected moves along, unless that includes `target`.
    /// </summary>
    public void AlignTo(TNode target)
    {
        bool isConnected = false;
        var moved = new List<TNode>();
        var search = new UndirectedDepthFirstSearch<TNode, TArc>();
        search.VisitNode += (node, parameters) =>
        {
            if (!ReferenceEquals(node, target))
            {
                moved.Add(node);
                return;
            }
            isConnected = true;
            parameters.Stop(removeFromVisited: false);
        };
        search.Visit(This);

        Matrix4x4 matrix = target.GetTransform(reversed: true) * GetTransform(reversed: false).Inverse;
        if (isConnected)
        {
            Transform(matrix, update: true);
            return;
        }
        foreach (TNode node in moved)
            node.Transform(matrix, update: false);
    }

    /// <summary>Aligns this node with another one and merges the two.</summary>
    public void EditorWeldTo(TNode target)
    {
        AlignTo(target);
        SplineGraph<TNode, TArc> graph = Graph!;
        graph.Weld(target, This, postWeld: true);
        graph.OnEditorWeld();
    }
}
