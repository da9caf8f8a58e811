namespace Zorvik.TrackNetwork;

/// <summary>The parameters of a search for the position on the racing line that is nearest to a point.</summary>
/// <param name="Direction">The viewing direction at the point; zero if it isn't relevant.</param>
/// <param name="RejectReversedItem">Whether to skip items that run against the direction.</param>
/// <param name="StayOnItemSeries">Whether to stay on the same path at junctions.</param>
/// <param name="WidthLimit">Whether the point has to be on the road, not only near it.</param>
/// <param name="ExploreAllItems">Whether to check all paths everywhere instead of only at junctions.</param>
public readonly record struct RacingLineQuery(
    Vector3 Point, Vector3 Direction, bool RejectReversedItem, bool StayOnItemSeries, bool WidthLimit, bool ExploreAllItems);

/// <summary>The position on the racing line nearest to a point, and the point's position across the road.</summary>
public struct RacingLinePosition
{
    /// <summary>
    /// The item at or before the nearest position. The lerp coefficient is the fraction of the distance from this item to the next one.
    /// </summary>
    public RacingLineItem? NearestItem;
    public Vector3 NearestPosition;
    public float NearestPositionLerpCoefficient;

    /// <summary>The nearest position on the main path. Where the road has several paths, this is the first one.</summary>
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
