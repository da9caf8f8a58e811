using Zorvik.Serialization;

namespace Zorvik.TrackNetwork;

/// <summary>A curve between two nodes. Each tangent starts at a node and points into the curve.</summary>
public abstract class SplineArc<TNode, TArc>(TNode sourceNode, TNode targetNode) : Arc<TNode, TArc>(sourceNode, targetNode)
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    private const int LengthSamples = 50;

    [DtdSerializeField]
    private Vector3 _tangentIn;

    [DtdSerializeField]
    private Vector3 _tangentOut;
    private bool _computedLength;
    private float _length;

    public new SplineGraph<TNode, TArc>? Graph => (SplineGraph<TNode, TArc>?)base.Graph;

    public Vector3 TangentIn
    {
        get => _tangentIn;
        set => SetTangentIn(value, update: true);
    }

    public Vector3 TangentOut
    {
        get => _tangentOut;
        set => SetTangentOut(value, update: true);
    }

    /// <summary>The arc's length in metres. Reading it is thread-safe.</summary>
    public float Length
    {
        get
        {
            if (Volatile.Read(ref _computedLength))
                return _length;
            float length = GetBezier().ComputeLength(LengthSamples);
            _length = length;
            Volatile.Write(ref _computedLength, true);
            return length;
        }
    }

    public virtual bool Visible => true;
    public virtual bool SlopeLocked => false;
    public virtual bool Deformable => true;
    public virtual bool Anchor => false;

    /// <summary>The length of new arcs in metres.</summary>
    public virtual float DefaultLength => 64f;

    public CubicBezier GetBezier()
    {
        Vector3 start = SourceNode.Position;
        Vector3 end = TargetNode.Position;
        return new CubicBezier(start, start + _tangentIn, end + _tangentOut, end);
    }

    public Vector3 GetPosition(bool sourceNode) => (sourceNode ? SourceNode : TargetNode).Position;

    public Vector3 GetTangent(bool tangentIn) => tangentIn ? _tangentIn : _tangentOut;

    public virtual Vector3 GetPivotPosition() => (SourceNode.Position + TargetNode.Position) * 0.5f;

    public void SetTangent(Vector3 tangent, bool tangentIn, bool update)
    {
        if (tangentIn)
            SetTangentIn(tangent, update);
        else
            SetTangentOut(tangent, update);
    }

    /// <param name="update">Whether to make the tangent horizontal if the node's slope is locked, and to align the adjacent arc with it.</param>
    public virtual void SetTangentIn(Vector3 tangent, bool update)
    {
        _tangentIn = update && SourceNode.SlopeLocked ? tangent with { Y = 0f } : tangent;
        Invalidate();
        if (update)
            TryUpdateOppositeTangent(tangentIn: true, _tangentIn);
    }

    /// <param name="update">Whether to make the tangent horizontal if the node's slope is locked, and to align the adjacent arc with it.</param>
    public virtual void SetTangentOut(Vector3 tangent, bool update)
    {
        _tangentOut = update && TargetNode.SlopeLocked ? tangent with { Y = 0f } : tangent;
        Invalidate();
        if (update)
            TryUpdateOppositeTangent(tangentIn: false, _tangentOut);
    }

    public override void CopyDataFrom(TArc arc)
    {
        base.CopyDataFrom(arc);
        _tangentIn = arc._tangentIn;
        _tangentOut = arc._tangentOut;
    }

    /// <summary>Reverses the direction of the curve.</summary>
    public override void Reverse()
    {
        base.Reverse();
        (_tangentIn, _tangentOut) = (_tangentOut, _tangentIn);
    }

    /// <summary>Called when the arc's shape has changed.</summary>
    public virtual void Invalidate() => _computedLength = false;

    /// <summary>Makes the arc straight.</summary>
    public void SetDefaultTangents()
    {
        Vector3 way = TargetNode.Position - SourceNode.Position;
        if (way.Normalized == Vector3.Zero)
            way = Vector3.Forward * DefaultLength;
        SetTangentIn(way / 3f, update: false);
        SetTangentOut(-way / 3f, update: false);
    }

    /// <summary>Aligns the adjacent arc with a tangent of this arc. Does nothing at junctions and open ends.</summary>
    public void TryUpdateOppositeTangent(bool tangentIn, Vector3 tangent)
    {
        TNode node = tangentIn ? SourceNode : TargetNode;
        if (node.Arcs.Count != 2)
            return;
        TArc other = node.GetNextArc(This)!;
        if (ReferenceEquals(node, other.TargetNode))
            other._tangentOut = -tangent.Normalized * other._tangentOut.Length;
        else
            other._tangentIn = -tangent.Normalized * other._tangentIn.Length;
        other.Invalidate();
    }

    /// <summary>
    /// Rotates the tangents of this arc and the adjacent arc, so that the arcs connect smoothly. Returns false at junctions and open ends.
    /// </summary>
    public bool TryUpdateTangents(bool sourceNode)
    {
        TNode node = sourceNode ? SourceNode : TargetNode;
        if (node.Arcs.Count != 2)
            return false;

        // Arcs in a chain have the same direction: one arc ends at the node, and the next arc starts there.
        TArc other = node.GetNextArc(This)!;
        bool isOtherBefore = ReferenceEquals(node, other.TargetNode);
        ref Vector3 outwards = ref isOtherBefore ? ref _tangentIn : ref other._tangentIn;
        ref Vector3 inwards = ref isOtherBefore ? ref other._tangentOut : ref _tangentOut;
        Vector3 direction = (outwards.Normalized - inwards.Normalized).Normalized;
        outwards = direction * outwards.Length;
        inwards = -direction * inwards.Length;
        Invalidate();
        other.Invalidate();
        return true;
    }
}
