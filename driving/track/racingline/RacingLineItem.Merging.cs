namespace Zorvik.TrackNetwork;

/// <summary>
/// Merges the lines of parallel paths. Where the paths separate, one item contains the items of all paths. Distances are in metres.
/// </summary>
public partial class RacingLineItem
{
    /// <summary>Returns whether another item has almost the same position and direction as one of this item's paths.</summary>
    /// <param name="item">The item of that path; null if there is none.</param>
    public virtual bool CanMergeWith(
        RacingLineItem otherItem,
        float maxDistanceOffset,
        float minForwardDotProduct,
        out RacingLineItem? item
    )
    {
        bool runsAlong =
            Vector3.SquareDistance(Position, otherItem.Position) <= maxDistanceOffset * maxDistanceOffset
            && (Forward == Vector3.Zero || Vector3.Dot(Forward, otherItem.Forward) >= minForwardDotProduct);
        item = runsAlong ? this : null;
        return runsAlong;
    }

    /// <summary>Returns an item that represents both.</summary>
    internal RacingLineItem MergeWith(RacingLineItem otherItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        TryMergeWith(otherItem, maxDistanceOffset, minForwardDotProduct, out RacingLineItem item);
        return item;
    }

    /// <summary>
    /// Updates the link to the previous item after a merge. If the previous item now has several paths, links to the same path as before. Removes the
    /// link if that path is missing.
    /// </summary>
    internal virtual bool TryRebindWithPreviousItem(RacingLineItem previousItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        RacingLineItem? found = null;
        if (_previousItem is { } old)
            previousItem.CanMergeWith(old, maxDistanceOffset, minForwardDotProduct, out found);
        SetPreviousItem(found);
        return found is not null;
    }

    internal virtual bool TryRebindWithNextItem(RacingLineItem nextItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        RacingLineItem? found = null;
        if (_nextItem is { } old)
            nextItem.CanMergeWith(old, maxDistanceOffset, minForwardDotProduct, out found);
        SetNextItem(found);
        return found is not null;
    }

    /// <summary>Merges this item with another one.</summary>
    /// <returns>False if the two items lie on different paths. The merged item then contains both paths.</returns>
    protected virtual bool TryMergeWith(
        RacingLineItem otherItem,
        float maxDistanceOffset,
        float minForwardDotProduct,
        out RacingLineItem item
    )
    {
        if (otherItem.IsMultiWayItem)
            return otherItem.TryMergeWith(this, maxDistanceOffset, minForwardDotProduct, out item);
        if (CanMergeWith(otherItem, maxDistanceOffset, minForwardDotProduct, out RacingLineItem? found))
        {
            item = found!;
            return true;
        }
        item = new RacingLineItemCollection(_arcIndex, _arcTime, this, otherItem, _isInJunctionSection);
        return false;
    }
}
