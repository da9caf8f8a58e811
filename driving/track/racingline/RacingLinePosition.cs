namespace Zorvik.TrackNetwork;

/// <summary>The parameters of a search for the nearest position on the racing line.</summary>
/// <param name="Direction">The viewing direction at the point; zero if it isn't relevant.</param>
/// <param name="RejectReversedItem">Whether to skip items that run against the direction.</param>
/// <param name="StayOnItemSeries">Whether to stay on the same path at junctions.</param>
/// <param name="WidthLimit">Whether the point has to be on the road, not only near it.</param>
/// <param name="ExploreAllItems">Whether to check all paths everywhere instead of only at junctions.</param>
public readonly record struct RacingLineQuery(
    Vector3 Point,
    Vector3 Direction,
    bool RejectReversedItem,
    bool StayOnItemSeries,
    bool WidthLimit,
    bool ExploreAllItems
);

/// <summary>The position on the racing line nearest to a point, and the point's position across the road.</summary>
public struct RacingLinePosition
{
    /// <summary>The last item before the nearest position. The lerp coefficient is 0 at this item and 1 at the next one.</summary>
    public RacingLineItem? NearestItem;
    public Vector3 NearestPosition;
    public float NearestPositionLerpCoefficient;

    /// <summary>The nearest position on the main path, which is the first path of the road.</summary>
    public Vector3 MainItemNearestPosition;
    public float MainItemNearestPositionLerpCoefficient;

    public float LateralCoefficient;
    public float LateralDeviationCoefficient;

    /// <summary>The available width on the point's side of the line; negative on the left.</summary>
    public float SignedWidth;

    /// <summary>The distance from the point in metres.</summary>
    public float Distance;

    /// <summary>Whether the item runs against the requested direction.</summary>
    public bool IsReversedItem;
}
