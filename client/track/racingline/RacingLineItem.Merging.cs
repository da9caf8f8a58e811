namespace Zorvik.TrackNetwork;

/// <summary>
/// Lines of parallel ways become one: where the ways run together one item stays, where they part a multi-way item holds all of them.
/// Two items run together when they are close enough, in metres, and look the same way.
/// </summary>
public partial class RacingLineItem
{
    /// <summary>Whether the other item lies here too, and which member here it belongs to.</summary>
    public virtual bool CanMergeWith(RacingLineItem otherItem, float maxDistanceOffset, float minForwardDotProduct,
        out RacingLineItem? item)
    {
        bool runsAlong = Vector3.SquareDistance(Position, otherItem.Position) <= maxDistanceOffset * maxDistanceOffset
            && (Forward == Vector3.Zero || Vector3.Dot(Forward, otherItem.Forward) >= minForwardDotProduct);
        item = runsAlong ? this : null;
        return runsAlong;
    }

    /// <summary>An item that stands for both.</summary>
    internal RacingLineItem MergeWith(RacingLineItem otherItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        TryMergeWith(otherItem, maxDistanceOffset, minForwardDotProduct, out RacingLineItem item);
        return item;
    }

    /// <summary>After a merge, finds the member of the new neighbour that the old link led to. Without one the link is cut.</summary>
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

    /// <summary>Takes another item in. True when all of it was here already.</summary>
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
