namespace Zorvik.TrackNetwork;

/// <summary>Which place of the racing line belongs to a point.</summary>
/// <param name="Direction">Where the one at the point looks; zero when that doesn't matter.</param>
/// <param name="RejectReversedItem">Pass over items that run against the direction.</param>
/// <param name="StayOnItemSeries">Don't change to another way at junctions.</param>
/// <param name="WidthLimit">The point has to be on the road, not just near it.</param>
/// <param name="ExploreAllItems">Look at all ways everywhere, not only at junctions.</param>
public readonly record struct RacingLineQuery(
    Vector3 Point, Vector3 Direction, bool RejectReversedItem, bool StayOnItemSeries, bool WidthLimit, bool ExploreAllItems);

/// <summary>The place of the racing line nearest to a point, and how the point lies across the road there.</summary>
public struct RacingLinePosition
{
    /// <summary>The item of the way that the point is on, and the share of the way from it to its next item.</summary>
    public RacingLineItem? NearestItem;
    public Vector3 NearestPosition;
    public float NearestPositionLerpCoefficient;

    /// <summary>The nearest place on the main way, for which all members of a multi-way item are one.</summary>
    public Vector3 MainItemNearestPosition;
    public float MainItemNearestPositionLerpCoefficient;

    public float LateralCoefficient;
    public float LateralDeviationCoefficient;

    /// <summary>The room on the point's side of the line, below zero on the left.</summary>
    public float SignedWidth;

    /// <summary>The distance from the point to the place, in metres.</summary>
    public float Distance;

    /// <summary>The item runs against the direction that was asked for.</summary>
    public bool IsReversedItem;
}
