using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A point in space where curves meet.</summary>
public abstract class SplineNode<TNode, TArc> : Node<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new() where TArc : SplineArc<TNode, TArc>
{
    [DtdSerializeField] private Vector3 _position;

    public new SplineGraph<TNode, TArc>? Graph => (SplineGraph<TNode, TArc>?)base.Graph;

    public Vector3 Position
    {
        get => _position;
        set => SetPosition(value, update: true);
    }

    public virtual bool Visible => true;

    /// <summary>Some arc here stays level.</summary>
    public bool SlopeLocked
    {
        get
        {
            foreach (TArc arc in Arcs)
                if (arc.SlopeLocked) return true;
            return false;
        }
    }

    /// <summary>Some arc here stays where it is.</summary>
    public bool Anchor
    {
        get
        {
            foreach (TArc arc in Arcs)
                if (arc.Anchor) return true;
            return false;
        }
    }

    public override void CopyDataFrom(TNode node)
    {
        base.CopyDataFrom(node);
        _position = node._position;
    }

    /// <param name="update">Whether what hangs on the node follows it, in graphs that know of such things.</param>
    public virtual void SetPosition(Vector3 position, bool update)
    {
        _position = position;
        Invalidate();
    }

    /// <summary>Tells every arc here that it changed.</summary>
    public void Invalidate()
    {
        foreach (TArc arc in Arcs) arc.Invalidate();
    }

    /// <summary>Moves and turns the node with the ends of its arcs.</summary>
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

    /// <summary>The frame that looks from here into the first arc, or away from it. Without arcs it looks along z either way.</summary>
    public Matrix4x4 GetTransform(bool reversed)
    {
        Vector3 direction = Vector3.Forward;
        if (GetFirstArc(outwardFirst: true) is { } arc)
        {
            direction = arc.GetTangent(ReferenceEquals(arc.SourceNode, this)).Normalized;
            if (reversed) direction = -direction;
        }
        return Matrix4x4.Compose(_position, Quaternion.LookRotation(direction), Vector3.One);
    }

    /// <summary>
    /// Lays this node on another so that the road goes on through both. Everything connected comes along, unless the other node is part of
    /// it.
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
        foreach (TNode node in moved) node.Transform(matrix, update: false);
    }

    /// <summary>Aligns this node to another and makes the two one.</summary>
    public void EditorWeldTo(TNode target)
    {
        AlignTo(target);
        SplineGraph<TNode, TArc> graph = Graph!;
        graph.Weld(target, This, postWeld: true);
        graph.OnEditorWeld();
    }
}
