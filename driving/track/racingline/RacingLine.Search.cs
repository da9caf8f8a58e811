using System.Diagnostics.CodeAnalysis;

namespace Zorvik.TrackNetwork;

/// <summary>Finds items, turns and braking points of the line.</summary>
public sealed partial class RacingLine
{
    /// <summary>Finds an item by its index in the line. Also works before <see cref="Initialize"/> has sorted the items.</summary>
    public bool TryFindItem(int index, [NotNullWhen(true)] out RacingLineItem? item)
    {
        item = _pureItems.Find(each => each.Index == index) ?? _itemCollections.Find(each => each.Index == index);
        return item is not null;
    }

    public bool TryFindItem(Vector3 point, [NotNullWhen(true)] out RacingLineItem? item)
    {
        item = _items.Find(each => each.Contains(point));
        return item is not null;
    }

    /// <summary>Finds the item that contains the point. Where the road has several paths, each path has its own item.</summary>
    public bool TryFindRealItem(Vector3 point, [NotNullWhen(true)] out RacingLineItem? item)
    {
        var query = new RacingLineQuery(
            point,
            Vector3.Zero,
            RejectReversedItem: false,
            StayOnItemSeries: true,
            WidthLimit: true,
            ExploreAllItems: true
        );
        foreach (RacingLineItem each in _items)
        {
            item = each;
            if (each.Contains(in query, out _))
                return true;
            if (each is not RacingLineItemCollection { CoItems: var coItems })
                continue;
            foreach (RacingLineItem coItem in coItems)
            {
                item = coItem;
                if (coItem.Contains(in query, out _))
                    return true;
            }
        }
        item = null;
        return false;
    }

    /// <summary>
    /// Searches the whole line for the position nearest to a point. Returns false if the point isn't on any segment between two items. The position
    /// is set in any case.
    /// </summary>
    /// <param name="isOnWrongWay">Whether the query's direction points against the line.</param>
    public bool TryGetInitialNearestData(in RacingLineQuery query, bool isOnWrongWay, out RacingLinePosition place)
    {
        RacingLineQuery along = query with { Direction = isOnWrongWay ? -query.Direction : query.Direction, ExploreAllItems = true };
        place = new RacingLinePosition { NearestItem = FirstItem, Distance = float.MaxValue };
        bool isFound = false;
        foreach (RacingLineItem item in _items)
        {
            bool isContained = item.Contains(in along, out RacingLinePosition candidate);
            if (isFound && !isContained)
                continue;
            if (candidate.Distance >= place.Distance && isContained == isFound)
                continue;
            if (!isContained)
                candidate.SignedWidth = 0f;
            place = candidate;
            isFound = isContained;
        }
        return isFound;
    }

    /// <summary>Adds the turns of the line to a list. The search can be limited to the part between two items.</summary>
    public bool TryGetTurns(
        float minLength,
        float absMinAngleInDeg,
        float absMaxCurvatureRadius,
        ref List<RacingLineTurn>? turns,
        ref List<RacingLineItem>? items,
        RacingLineItem? firstItem = null,
        RacingLineItem? limitItem = null,
        float maxTotalLength = float.MaxValue
    )
    {
        if (!IsValid)
        {
            turns = null;
            return false;
        }
        return (firstItem ?? _items[0]).TryGetTurns(
            limitItem ?? _items[^1],
            minLength,
            absMinAngleInDeg,
            absMaxCurvatureRadius,
            turns ??= [],
            items ??= [],
            maxTotalLength
        );
    }

    public bool TryGetNextBrakingPointItemFrom(
        RacingLineItem initialItem,
        out RacingLineItem? nextBrakingPointItem,
        out float distance,
        float maxDistance
    ) => initialItem.TryGetNextBrakingPointItem(initialItem.PreviousItem, out nextBrakingPointItem, out distance, maxDistance);

    public bool TryGetPreviousBrakingPointItemFrom(
        RacingLineItem initialItem,
        out RacingLineItem? previousBrakingPointItem,
        out float distance,
        float maxDistance
    ) => initialItem.TryGetPreviousBrakingPointItem(initialItem.NextItem, out previousBrakingPointItem, out distance, maxDistance);
}
