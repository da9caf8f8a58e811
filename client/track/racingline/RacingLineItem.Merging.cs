namespace Zorvik.TrackNetwork;

/// <summary>
/// Merges the lines of parallel paths. Where the paths coincide, one item remains; where they separate, a multi-way item contains the items of all
/// paths. Two items coincide if they are close together and have similar directions. Distances are in metres.
/// </summary>
public partial class RacingLineItem
{
    /// <summary>Returns whether another item coincides with this one, and gets the matching member of this item.</summary>
    public virtual bool CanMergeWith(RacingLineItem otherItem, float maxDistanceOffset, float minForwardDotProduct,
        out RacingLineItem? item)
    {
        bool runsAlong = Vector3.SquareDistance(Position, otherItem.Position) <= maxDistanceOffset * maxDistanceOffset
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
    /// Restores the link to the previous item after a merge: finds the member of the merged item that coincides with the old neighbour. Removes the
    /// link if there is none.
    /// </summary>
    internal virtual bool TryRebindWithPreviousItem(RacingLineItem previousItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        RacingLineItem? found = null;
        if (_previousItem is { } old) previousItem.CanMergeWith(old, maxDistanceOffset, minForwardDotProduct, out found);
        SetPreviousItem(found);
        return found is not null;
    }

    internal virtual bool TryRebindWithNextItem(RacingLineItem nextItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        RacingLineItem? found = null;
        if (_nextItem is { } old) nextItem.CanMergeWith(old, maxDistanceOffset, minForwardDotProduct, out found);
        SetNextItem(found);
        return found is not null;
    }

    /// <summary>
    /// Merges this item with another one, and gets the item that contains the paths of both. Returns true if no path had to be added.
    /// </summary>
    protected virtual bool TryMergeWith(RacingLineItem otherItem, float maxDistanceOffset, float minForwardDotProduct,
        out RacingLineItem item)
    {
        if (otherItem.IsMultiWayItem) return otherItem.TryMergeWith(this, maxDistanceOffset, minForwardDotProduct, out item);
        if (CanMergeWith(otherItem, maxDistanceOffset, minForwardDotProduct, out RacingLineItem? found))
        {
            item = found!;
            return true;
        }
        item = new RacingLineItemCollection(_arcIndex, _arcTime, this, otherItem, _isInJunctionSection);
        return false;
    }
}
