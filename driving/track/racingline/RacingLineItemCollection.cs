/*
 * Holds the parallel paths of one road point: the object is the first path's item, and an array
 * holds the others. Operations on the point run on the inherited item and also on the co-items, so
 * the paths stay in step. Searches and merge tests visit the paths in turn and pick the one that
 * fits. Merging extends the array in place with copies of paths it lacks; the rebind methods then
 * restore the links to the neighbours. Co-items point back through MainItem, and their CoItemIndex
 * is their array position.
 */
using System.Runtime.CompilerServices;

namespace Zorvik.TrackNetwork;

/// <summary>An item where the road has several paths. It is the item of the first path, and contains the items of the other paths.</summary>
[Storable]
public sealed class RacingLineItemCollection : RacingLineItem
{
    /// <summary>
    /// Starts empty, in which case the loops do nothing and the object acts on its own path alone.
    /// </summary>
    [Authored]
    internal RacingLineItem[] _coItems = [];

    /// <summary>
    /// Lets Contains check the other paths even if the query doesn't ask for all of them.
    /// </summary>
    [Authored]
    internal bool _isJunctionItem;

    public RacingLineItemCollection() { }

    public RacingLineItemCollection(int arcIndex, float arcTime, RacingLineItem item, RacingLineItem coItem, bool isJunctionItem)
        : this(arcIndex, arcTime, item, [coItem], isJunctionItem) { }

    /// <summary>
    /// Copies the values and links of the first path's item, but keeps the given array and changes
    /// its items. The caller must therefore not pass co-items that still belong to another
    /// collection.
    /// </summary>
    public RacingLineItemCollection(int arcIndex, float arcTime, RacingLineItem item, RacingLineItem[] coItems, bool isJunctionItem)
        : base(arcIndex, arcTime, item)
    {
        _isJunctionItem = isJunctionItem;
        _coItems = coItems;
        for (int i = 0; i < coItems.Length; i++)
            AttachCoItem(coItems[i], i);
    }

    public override bool IsMultiWayItem => true;
    public override bool IsJunctionItem => _isJunctionItem;
    public RacingLineItem[] CoItems => _coItems;
    public int CoItemCount => _coItems.Length;

    internal override void InitializeSerializedData(int index, bool isJunctionItem)
    {
        base.InitializeSerializedData(index, isJunctionItem);
        // These are stored indices, not co-item indices: co-item 0 gets -1 and co-item 1 gets -2,
        // whereas CoItemIndex -1 means the first path.
        for (int i = 0; i < _coItems.Length; i++)
            _coItems[i].InitializeSerializedData(-1 - i, isJunctionItem: false);
        _isJunctionItem = isJunctionItem;
    }

    /// <summary>
    /// A path at a right angle to the first one still passes, because a dot product of 0 counts as
    /// aligned.
    /// </summary>
    public override bool IsValid() => Array.TrueForAll(_coItems, item => item.HasItemAlignedTo(Forward));

    /// <summary>
    /// Builds a new array in which a path's position is its co-item index plus 1.
    /// </summary>
    public override RacingLineItem[] GetItems() => [this, .. _coItems];

    /// <summary>
    /// Any index other than -1 goes straight to the array, so -2 or CoItemCount throws.
    /// </summary>
    public override RacingLineItem GetItem(int coItemIndex) => coItemIndex == -1 ? this : _coItems[coItemIndex];

    /// <summary>
    /// The co-items have to be cloned too, as the constructor sets their MainItem; sharing them
    /// would detach them from this collection. The neighbour links still lead to the same items as
    /// before.
    /// </summary>
    internal override RacingLineItem Clone() =>
        new RacingLineItemCollection(ArcIndex, ArcTime, this, Array.ConvertAll(_coItems, static item => item.Clone()), _isJunctionItem);

    public override bool HasItemAlignedTo(Vector3 forward) =>
        base.HasItemAlignedTo(forward) || Array.Exists(_coItems, item => item.HasItemAlignedTo(forward));

    /// <summary>Returns whether a point is on the segment of any path that the query allows. Gets the position on the nearest path.</summary>
    public override bool Contains(in RacingLineQuery query, out RacingLinePosition place)
    {
        bool isContained = base.Contains(in query, out place);
        // Being on the first path settles the search only under a width limit. Without one,
        // another path may be nearer, so the distances have to be compared.
        bool isFound = query.WidthLimit && isContained;
        bool hasOtherPaths = query.ExploreAllItems || _isJunctionItem;
        if (isFound || query.StayOnItemSeries || !hasOtherPaths)
            return isContained;
        foreach (RacingLineItem coItem in _coItems)
        {
            isContained |= coItem.Contains(in query, out RacingLinePosition other);
            // On equal distances the earlier path wins. With 3 m to the first path and 1 m to a
            // co-item, the co-item's result replaces the place.
            if (other.Distance >= place.Distance)
                continue;
            // These two fields describe the first path, so they must survive when a co-item's
            // result replaces the rest.
            other.MainItemNearestPosition = place.MainItemNearestPosition;
            other.MainItemNearestPositionLerpCoefficient = place.MainItemNearestPositionLerpCoefficient;
            place = other;
        }
        return isContained;
    }

    internal override void InitializeInternalData()
    {
        base.InitializeInternalData();
        foreach (RacingLineItem coItem in _coItems)
        {
            coItem.InitializeInternalData();
            // MainItem isn't an authored field, so the link back is set again here.
            coItem.MainItem = this;
        }
    }

    internal override void SetVehicleHalfWidth(float vehicleHalfWidth)
    {
        base.SetVehicleHalfWidth(vehicleHalfWidth);
        foreach (RacingLineItem coItem in _coItems)
            coItem.SetVehicleHalfWidth(vehicleHalfWidth);
    }

    internal override void SetWallOffset(float wallOffset)
    {
        base.SetWallOffset(wallOffset);
        foreach (RacingLineItem coItem in _coItems)
            coItem.SetWallOffset(wallOffset);
    }

    internal override void Translate(Vector3 offset)
    {
        base.Translate(offset);
        foreach (RacingLineItem coItem in _coItems)
            coItem.Translate(offset);
    }

    public override void RestoreInitialPosition()
    {
        base.RestoreInitialPosition();
        foreach (RacingLineItem coItem in _coItems)
            coItem.RestoreInitialPosition();
    }

    internal override void BindWithPreviousItem(RacingLineItem? item)
    {
        base.BindWithPreviousItem(item);
        foreach (RacingLineItem coItem in _coItems)
            coItem.BindWithPreviousItem(item);
    }

    internal override void BindWithNextItem(RacingLineItem? item)
    {
        base.BindWithNextItem(item);
        foreach (RacingLineItem coItem in _coItems)
            coItem.BindWithNextItem(item);
    }

    public override bool CanMergeWith(
        RacingLineItem otherItem,
        float maxDistanceOffset,
        float minForwardDotProduct,
        out RacingLineItem? item
    )
    {
        // The co-items come first, so the first path is returned only if none of them matches.
        foreach (RacingLineItem coItem in _coItems)
            if (coItem.CanMergeWith(otherItem, maxDistanceOffset, minForwardDotProduct, out item))
                return true;
        return base.CanMergeWith(otherItem, maxDistanceOffset, minForwardDotProduct, out item);
    }

    protected override bool TryMergeWith(
        RacingLineItem otherItem,
        float maxDistanceOffset,
        float minForwardDotProduct,
        out RacingLineItem item
    )
    {
        item = this;
        bool wasHere = TryAdd(otherItem, maxDistanceOffset, minForwardDotProduct);
        // The &= operator evaluates TryAdd even after a false, so no path is skipped. The result
        // is true only if nothing was added.
        if (otherItem is RacingLineItemCollection others)
            foreach (RacingLineItem coItem in others._coItems)
                wasHere &= TryAdd(coItem, maxDistanceOffset, minForwardDotProduct);
        return wasHere;
    }

    /// <summary>Restores the links of all paths after a merge. Stops at the first path without a matching neighbour.</summary>
    internal override bool TryRebindWithPreviousItem(RacingLineItem previousItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        // Nothing is undone on failure: paths handled before the failing one keep their new links.
        foreach (RacingLineItem coItem in _coItems)
            if (!coItem.TryRebindWithPreviousItem(previousItem, maxDistanceOffset, minForwardDotProduct))
                return false;
        return base.TryRebindWithPreviousItem(previousItem, maxDistanceOffset, minForwardDotProduct);
    }

    internal override bool TryRebindWithNextItem(RacingLineItem nextItem, float maxDistanceOffset, float minForwardDotProduct)
    {
        foreach (RacingLineItem coItem in _coItems)
            if (!coItem.TryRebindWithNextItem(nextItem, maxDistanceOffset, minForwardDotProduct))
                return false;
        return base.TryRebindWithNextItem(nextItem, maxDistanceOffset, minForwardDotProduct);
    }

    /// <summary>Compares the items of the other paths and the junction flag, but not this item's own values.</summary>
    public override bool Equals(object? obj) =>
        obj is RacingLineItemCollection other && _isJunctionItem == other._isJunctionItem && Utils.Equals(_coItems, other._coItems);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>Adds a copy of a path's item. Returns true if the path was already included.</summary>
    private bool TryAdd(RacingLineItem way, float maxDistanceOffset, float minForwardDotProduct)
    {
        if (CanMergeWith(way, maxDistanceOffset, minForwardDotProduct, out _))
            return true;
        // Takes this collection's arc index and time, and becomes a plain item even if the path's
        // item is a collection.
        var coItem = new RacingLineItem(ArcIndex, ArcTime, way);
        _coItems = [.. _coItems, coItem];
        // The array has already grown, so its last position is the new index: 2 after adding to
        // two co-items.
        AttachCoItem(coItem, _coItems.Length - 1);
        return false;
    }

    private void AttachCoItem(RacingLineItem coItem, int coItemIndex)
    {
        // A copied item still carries the index and MainItem of its source, so both must be
        // replaced together.
        coItem.CoItemIndex = coItemIndex;
        coItem.MainItem = this;
    }
}
