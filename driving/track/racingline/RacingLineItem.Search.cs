/*
 * Locates a point by testing one segment and then walking along the linked items until a segment
 * contains the point or the search distance runs out. TryGetNearestPosition tests the start item,
 * measures the offsets up to the edge of its segment, and hands over to the forward or backward
 * walk with the distance that is left. Both walks rely on Contains filling the position even on a
 * miss, so that the closest miss can be kept. The running result and offsets are passed by
 * reference instead of being stored in the items, and the offsets must match the item under test
 * at each step.
 */
namespace Zorvik.TrackNetwork;

/// <summary>
/// Finds the position on the line nearest to a point. A segment reaches from an item to the next one. Where the road has several paths, the first one
/// is the main path. Several threads may search at once.
/// </summary>
public partial class RacingLineItem
{
    /// <summary>The maximum distance from the line if the road's width is ignored, in metres.</summary>
    private const float MaxLateralDistance = 50f;

    /// <summary>Returns whether the point is on the road at this item, on any path.</summary>
    public bool Contains(Vector3 point)
    {
        // The zero direction gives a dot product of 0 with any forward vector, so no item counts
        // as reversed here.
        var query = new RacingLineQuery(
            point,
            Vector3.Zero,
            RejectReversedItem: false,
            StayOnItemSeries: false,
            WidthLimit: true,
            ExploreAllItems: true
        );
        return Contains(in query, out _);
    }

    /// <summary>Returns whether the point is on this item's segment. The position is set in any case.</summary>
    public virtual bool Contains(in RacingLineQuery query, out RacingLinePosition place)
    {
        bool isContained = ContainsOnSegment(in query, out place);
        // Here the item stands for the main path too, so both sets of values are equal. Callers
        // read the main values even after a miss.
        place.MainItemNearestPosition = place.NearestPosition;
        place.MainItemNearestPositionLerpCoefficient = place.NearestPositionLerpCoefficient;
        return isContained;
    }

    /// <summary>Searches for the segment that contains a point, for at most one lap from this item.</summary>
    /// <param name="mainItemMaxLengthOffset">The search distance in metres along the main path.</param>
    /// <param name="previous">The last position, from which the distances are measured.</param>
    /// <param name="mainItemNearestLengthOffset">The distance from the last position along the main path, in metres; negative backwards.</param>
    /// <param name="nearestLengthOffset">The same distance along the path on which the point lies.</param>
    /// <returns>False if no segment contains the point. The position is then the nearest one that was found.</returns>
    public bool TryGetNearestPosition(
        in RacingLineQuery query,
        bool isForwardSearch,
        bool previousOnWrongWayState,
        float mainItemMaxLengthOffset,
        in RacingLinePosition previous,
        out RacingLinePosition place,
        out bool isOnWrongWay,
        out float mainItemNearestLengthOffset,
        out float nearestLengthOffset
    )
    {
        isOnWrongWay = false;
        RacingLineItem main = MainOrSelf;
        bool isContained = GetTestedItem(in query).Contains(in query, out place);
        // The nearest item can differ from this one, because a junction's main item may have been
        // tested instead. The path offset and the walk go on from the nearest item.
        RacingLineItem item = place.NearestItem!;
        if (isContained)
        {
            // Projecting on the forward vector gives a signed distance along the road and drops
            // the sideways part. A point 3 m further on gives 3, one 3 m back gives -3.
            mainItemNearestLengthOffset = Vector3.Dot(place.MainItemNearestPosition - previous.MainItemNearestPosition, main.Forward);
            nearestLengthOffset = Vector3.Dot(place.NearestPosition - previous.NearestPosition, item.Forward);
            isOnWrongWay = IsOnWrongWay(previousOnWrongWayState, query.Direction, item, nearestLengthOffset);
            return true;
        }
        mainItemNearestLengthOffset = 0f;
        nearestLengthOffset = 0f;
        RacingLineItem? next = item._nextItem;
        if (next is not null && isForwardSearch)
        {
            // The forward walk expects offsets that reach to the start of the item it tests first,
            // so they are measured to the next item and not to the point.
            if (main._nextItem is { } mainNext)
                mainItemNearestLengthOffset = Vector3.Dot(mainNext.Position - previous.MainItemNearestPosition, mainNext.Forward);
            nearestLengthOffset = Vector3.Dot(next.Position - previous.NearestPosition, item.Forward);
            // An early miss leaves these values at zero, so they are taken at the item itself in
            // case the walk finds nothing closer.
            place.LateralCoefficient = item.GetLateralCoefficient(query.Point);
            place.LateralDeviationCoefficient = item.GetLateralDeviationCoefficient(query.Point, out place.SignedWidth);
            // With a limit of 100 m and 12 m to the next item, 88 m are left for the walk.
            float budget = mainItemMaxLengthOffset - mainItemNearestLengthOffset;
            if (budget > 0f)
            {
                return next.TryGetNextNearestPositionRec(
                    in query,
                    previousOnWrongWayState,
                    budget,
                    ref place,
                    ref isOnWrongWay,
                    ref mainItemNearestLengthOffset,
                    ref nearestLengthOffset
                );
            }
        }
        else
        {
            if (next is not null)
            {
                // Going backwards, the offsets reach to the start of this segment and are normally
                // negative. An offset of -8 m therefore has to be added to the limit: 100 m leaves
                // 92 m.
                mainItemNearestLengthOffset = Vector3.Dot(main.Position - previous.MainItemNearestPosition, main.Forward);
                nearestLengthOffset = Vector3.Dot(item.Position - previous.NearestPosition, item.Forward);
                float budget = mainItemMaxLengthOffset + mainItemNearestLengthOffset;
                if (budget > 0f && item._previousItem is { } before)
                {
                    return before.TryGetPreviousNearestPositionRec(
                        in query,
                        previousOnWrongWayState,
                        budget,
                        ref place,
                        ref isOnWrongWay,
                        ref mainItemNearestLengthOffset,
                        ref nearestLengthOffset
                    );
                }
            }
            place.LateralCoefficient = 0f;
            place.LateralDeviationCoefficient = 0f;
            place.SignedWidth = 0f;
        }
        // Reached when no walk was started. There is no new movement to judge, so the earlier
        // state stays.
        isOnWrongWay = previousOnWrongWayState;
        return false;
    }

    private bool TryGetNextNearestPositionRec(
        in RacingLineQuery query,
        bool previousOnWrongWayState,
        float budget,
        ref RacingLinePosition best,
        ref bool isOnWrongWay,
        ref float mainItemNearestLengthOffset,
        ref float nearestLengthOffset
    )
    {
        RacingLineItem? at = this;
        for (int recursionLevel = 0; at is not null; recursionLevel++)
        {
            if (!at.CanBeSearched("TryGetNextNearestPositionRec", recursionLevel))
                return false;
            RacingLineItem main = at.MainOrSelf;
            bool isContained = at.GetTestedItem(in query).Contains(in query, out RacingLinePosition place);
            RacingLineItem item = place.NearestItem!;
            if (isContained)
            {
                // Up to here the offset ends at the start of this segment, so only the part from
                // there to the nearest point is missing.
                mainItemNearestLengthOffset += Vector3.Dot(place.MainItemNearestPosition - main.Position, main.Forward);
                nearestLengthOffset += Vector3.Dot(place.NearestPosition - item.Position, item.Forward);
                isOnWrongWay = IsOnWrongWay(previousOnWrongWayState, query.Direction, item, nearestLengthOffset);
                best = place;
                return true;
            }
            // Keeps the closest miss as the fallback result. A rejected reversed item has the
            // distance float.MaxValue and so can't replace it.
            if (place.Distance < best.Distance)
            {
                best = place;
                isOnWrongWay = IsOnWrongWay(previousOnWrongWayState, query.Direction, item, nearestLengthOffset);
            }
            // Goes on from the nearest item, so the walk follows the path on which the point came
            // closest.
            at = item._nextItem;
            if (at is null)
                return false;
            float step = main._nextItem is { } mainNext ? Vector3.Dot(mainNext.Position - main.Position, mainNext.Forward) : 0f;
            mainItemNearestLengthOffset += step;
            nearestLengthOffset += Vector3.Dot(at.Position - item.Position, at.Forward);
            // The budget is counted along the main path, whichever path is walked. From 88 m, a
            // step of 10 m leaves 78 m.
            budget -= step;
            // Coming back to the main item of the first tested item means that a full lap is done.
            if (budget <= 0f || at.MainOrSelf == MainOrSelf)
                return false;
        }
        return false;
    }

    private bool TryGetPreviousNearestPositionRec(
        in RacingLineQuery query,
        bool previousOnWrongWayState,
        float budget,
        ref RacingLinePosition best,
        ref bool isOnWrongWay,
        ref float mainItemNearestLengthOffset,
        ref float nearestLengthOffset
    )
    {
        RacingLineItem? at = this;
        for (int recursionLevel = 0; at is not null; recursionLevel++)
        {
            if (!at.CanBeSearched("TryGetPreviousNearestPositionRec", recursionLevel))
                return false;
            RacingLineItem main = at.MainOrSelf;
            bool isContained = at.GetTestedItem(in query).Contains(in query, out RacingLinePosition place);
            RacingLineItem item = place.NearestItem!;
            // An item without a next one stands in for its own end, which makes the step zero
            // instead of failing.
            Vector3 mainNext = (main._nextItem ?? main).Position;
            Vector3 next = (item._nextItem ?? item).Position;
            if (isContained)
            {
                // In this walk the offset ends at the far end of the segment, so the part added is
                // negative. With -8 m so far and a point 4 m before that end, the result is -12 m.
                mainItemNearestLengthOffset += Vector3.Dot(place.MainItemNearestPosition - mainNext, main.Forward);
                nearestLengthOffset += Vector3.Dot(place.NearestPosition - next, item.Forward);
                isOnWrongWay = IsOnWrongWay(previousOnWrongWayState, query.Direction, item, nearestLengthOffset);
                best = place;
                return true;
            }
            if (place.Distance < best.Distance)
            {
                best = place;
                isOnWrongWay = IsOnWrongWay(previousOnWrongWayState, query.Direction, item, nearestLengthOffset);
            }
            float step = Vector3.Dot(main.Position - mainNext, main.Forward);
            mainItemNearestLengthOffset += step;
            nearestLengthOffset += Vector3.Dot(item.Position - next, item.Forward);
            // The step is negative here, so adding it uses up the budget: 92 m and a step of -10 m
            // leave 82 m.
            budget += step;
            at = item._previousItem;
            if (budget <= 0f || at?.MainOrSelf == MainOrSelf)
                return false;
        }
        return false;
    }

    /// <summary>Returns whether the point is on this item's own segment. Other paths aren't checked.</summary>
    protected bool ContainsOnSegment(in RacingLineQuery query, out RacingLinePosition place)
    {
        place = new RacingLinePosition
        {
            NearestItem = this,
            NearestPosition = Position,
            IsReversedItem = Vector3.Dot(Forward, query.Direction) < 0f,
        };
        if (place.IsReversedItem && query.RejectReversedItem)
        {
            // The largest distance keeps a rejected item from being chosen as the closest miss.
            place.Distance = float.MaxValue;
            return false;
        }
        Vector3 point = query.Point;
        Vector3 fromHere = point - Position;
        float ahead = Vector3.Dot(Forward, fromHere);
        // The point lies behind this item, or there is no segment to measure on. The nearest
        // position stays at the item, with a coefficient of 0.
        if (_nextItem is not { } next || ahead < 0f)
        {
            place.Distance = fromHere.Length;
            return false;
        }
        Vector3 toNext = next.Position - point;
        float left = Vector3.Dot(next.Forward, toNext);
        float facing = Vector3.Dot(Forward, next.Forward);
        // The point is past the plane through the next item, or the bend is 90 degrees or more.
        // Returning here also keeps the division below away from zero and negative values.
        if (left <= 0f || facing <= 0f)
        {
            place.Distance = toNext.Length;
            place.NearestPosition = next.Position;
            place.NearestPositionLerpCoefficient = 1f;
            return false;
        }
        // Dividing by the facing turns the distance left, measured along the next item's
        // direction, into one along this item's direction. With 4 m ahead, 3 m left and a 60
        // degree bend (facing 0.5), the share is 4 / (4 + 6) = 0.4.
        float share = ahead / (ahead + left / facing);
        place.NearestPositionLerpCoefficient = share;
        place.LateralCoefficient = Maths.LerpUnclamped(GetLateralCoefficient(point), next.GetLateralCoefficient(point), share);
        place.LateralDeviationCoefficient = Maths.LerpUnclamped(
            GetLateralDeviationCoefficient(point, out float width),
            next.GetLateralDeviationCoefficient(point, out float nextWidth),
            share
        );
        place.SignedWidth = Maths.LerpUnclamped(width, nextWidth, share);
        place.NearestPosition = Vector3.Lerp(Position, next.Position, share);
        Vector3 offset = point - place.NearestPosition;
        place.Distance = offset.Length;
        // Negative to the left and positive to the right, which selects the road width to compare
        // with below.
        float side = Vector3.Dot(offset, Vector3.Lerp(Right, next.Right, share).Normalized);
        if (!query.WidthLimit)
            return MathF.Abs(side) <= MaxLateralDistance;
        // For left widths of 4 m and 6 m and a share of 0.4, the limit is 4.8 m, so a side of -4.5
        // is still on the road.
        float roadWidth =
            side < 0f ? Maths.Lerp(TotalLeftWidth, next.TotalLeftWidth, share) : Maths.Lerp(TotalRightWidth, next.TotalRightWidth, share);
        return MathF.Abs(side) <= roadWidth;
    }

    /// <summary>
    /// Returns whether a driver is on the wrong way. This state begins when they move and face backwards, and ends when they move and face forwards.
    /// </summary>
    private static bool IsOnWrongWay(bool previousOnWrongWayState, Vector3 direction, RacingLineItem item, float nearestLengthOffset)
    {
        float facing = Vector3.Dot(item.Forward, direction);
        // Leaving the state takes both values above zero, and entering it takes both below zero.
        // Standing still or facing exactly sideways therefore changes nothing, and neither does
        // reversing while facing forwards.
        if (previousOnWrongWayState)
            return nearestLengthOffset <= 0f || facing <= 0f;
        return nearestLengthOffset < 0f && facing < 0f;
    }

    /// <summary>
    /// At a junction the main item answers for its paths, unless the query has to stay on this
    /// series of items.
    /// </summary>
    private RacingLineItem GetTestedItem(in RacingLineQuery query) =>
        !query.StayOnItemSeries && MainOrSelf.IsJunctionItem ? MainOrSelf : this;

    private bool CanBeSearched(string walk, int recursionLevel)
    {
        // Comparisons with NaN are false, so an invalid position would defeat the budget check
        // that ends a walk.
        if (!Position.IsValid())
        {
            Logger.LogWarning(LogTag, $"\"{walk}()\" invalid posotion in item (NAN)");
            return false;
        }
        // The walks are loops, and the level counts their steps. This limit ends a walk whose
        // links never lead back to its first item.
        if (recursionLevel > MaxRecursionLevel)
        {
            LogTooDeep(walk);
            return false;
        }
        return true;
    }
}
