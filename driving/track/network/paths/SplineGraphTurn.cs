namespace Zorvik.TrackNetwork;

/// <summary>A turn found along a path.</summary>
public sealed class SplineGraphTurn<TNode, TArc>
    where TNode : SplineNode<TNode, TArc>, new()
    where TArc : SplineArc<TNode, TArc>
{
    public float AngleInDeg;
    public float Length;
    public PathItem<TNode, TArc>? FirstItem;
    public PathItem<TNode, TArc>? LastItem;

    // The points of the turn and the centres of its curvature. Stored; nothing reads them.
    public List<Vector3>? DebugPositions1;
    public List<Vector3>? DebugPositions2;

    public SplineGraphTurn() { }

    public SplineGraphTurn(PathItem<TNode, TArc> firstItem, PathItem<TNode, TArc> lastItem, float length, float angleInDeg)
    {
        FirstItem = firstItem;
        LastItem = lastItem;
        Length = length;
        AngleInDeg = angleInDeg;
    }
}
