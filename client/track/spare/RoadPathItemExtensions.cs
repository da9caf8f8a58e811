namespace Zorvik.TrackNetwork;

/// <summary>Questions about the road at a place on a path.</summary>
public static class RoadPathItemExtensions
{
    /// <summary>The road's edge on the right of the direction of travel.</summary>
    public static Vector3 GetRightPosition(this PathItem<RoadNode, RoadArc> roadPathItem) => roadPathItem.Reversed
        ? roadPathItem.Arc.GetLeftPosition(roadPathItem.BezierTime)
        : roadPathItem.Arc.GetRightPosition(roadPathItem.BezierTime);

    public static int GetBlockIndex(this PathItem<RoadNode, RoadArc> roadPathItem) => roadPathItem.Arc.ParentBlock!.Index;
}
