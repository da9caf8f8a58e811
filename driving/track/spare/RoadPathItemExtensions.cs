namespace Zorvik.TrackNetwork;

/// <summary>Extensions for the road at a position on a path.</summary>
public static class RoadPathItemExtensions
{
    /// <summary>Returns the right edge of the road in the direction of travel.</summary>
    public static Vector3 GetRightPosition(this PathItem<RoadNode, RoadArc> roadPathItem) =>
        roadPathItem.Reversed
            ? roadPathItem.Arc.GetLeftPosition(roadPathItem.BezierTime)
            : roadPathItem.Arc.GetRightPosition(roadPathItem.BezierTime);

    public static int GetBlockIndex(this PathItem<RoadNode, RoadArc> roadPathItem) => roadPathItem.Arc.ParentBlock!.Index;
}
