using System.Runtime.CompilerServices;

namespace Zorvik.TrackNetwork;

/// <summary>The racing line of a track in one direction. Only its items are stored. <see cref="Initialize"/> sorts and links them.</summary>
[Storable]
public sealed partial class RacingLine
{
    /// <summary>The maximum distance of a search along a line, in metres.</summary>
    public const float MaxLength = 10000f;

    /// <summary>The ends of a line can be joined if the dot product of their directions is greater than this.</summary>
    private const float MinClosingDotProduct = 0.7f;

    /// <summary>The number of items over which bends are smoothed.</summary>
    private const int RadiusFilterOrder = 5;

    [Authored]
    internal List<RacingLineItemCollection> _itemCollections = [];

    [Authored]
    internal List<RacingLineItem> _pureItems = [];
    private readonly List<RacingLineItem> _items = [];
    private RacingLineItem? _distanceOrigin;

    public RacingLine() { }

    /// <summary>Copies the stored items. The copy has to be initialized.</summary>
    public RacingLine(RacingLine racingLine)
    {
        foreach (RacingLineItemCollection item in racingLine._itemCollections)
            _itemCollections.Add((RacingLineItemCollection)item.Clone());
        foreach (RacingLineItem item in racingLine._pureItems)
            _pureItems.Add(item.Clone());
    }

    public bool HasSerializedItems => _itemCollections.Count + _pureItems.Count > 0;
    public bool IsValid => _items.Count > 1;
    public bool IsInitialized { get; private set; }
    public int ItemCount => _items.Count;
    public RacingLineItem[] Items => [.. _items];
    public RacingLineItem? FirstItem => _items.Count > 0 ? _items[0] : null;
    public RacingLineItem? LastItem => _items.Count > 0 ? _items[^1] : null;

    /// <summary>The length of the line in metres. For a ring it is the length of a lap.</summary>
    public float Length { get; private set; }

    /// <summary>Whether the line is a ring, which requires at least three items. Setting it joins or separates the ends.</summary>
    public bool IsClosed
    {
        get => _items.Count > 2 && _items[^1].NextItem == _items[0];
        set
        {
            if (_items.Count == 0)
                return;
            RacingLineItem last = _items[^1];
            RacingLineItem? first = value && _items.Count > 2 ? _items[0] : null;
            first?.BindWithPreviousItem(last);
            last.BindWithNextItem(first);
        }
    }

    /// <summary>Creates a copy, which is initialized if this line is.</summary>
    public RacingLine Clone()
    {
        var clone = new RacingLine { IsInitialized = IsInitialized, Length = Length };
        foreach (RacingLineItem item in _items)
        {
            RacingLineItem? previous = clone.LastItem;
            clone.Add(item.Clone());
            BindItems(previous, clone._items[^1]);
        }
        clone.IsClosed = IsClosed;
        return clone;
    }

    /// <summary>Adds an item to the end, without links.</summary>
    public void Add(RacingLineItem item)
    {
        _items.Add(item);
        if (item is RacingLineItemCollection collection)
            _itemCollections.Add(collection);
        else
            _pureItems.Add(item);
    }

    public static void BindItems(RacingLineItem? previousItem, RacingLineItem? item)
    {
        item?.BindWithPreviousItem(previousItem);
        previousItem?.BindWithNextItem(item);
    }

    public RacingLineItem Item(int index) => _items[index];

    /// <summary>Sorts the stored items, links them and computes their distances.</summary>
    public void Initialize(bool isClosed)
    {
        _items.Clear();
        _distanceOrigin = null;
        RacingLineItem? previous = null;
        float distance = 0f;
        for (int index = 0; TryFindItem(index, out RacingLineItem? item); index++)
        {
            RestoreBlockIndices(item);
            item.InitializeInternalData();
            if (previous is not null)
                BindItems(previous, item);
            item.InitializeInternalData();
            distance += item.PositionOffsetFromPreviousItemMagnitude;
            item.Distance = distance;
            _items.Add(item);
            previous = item;
        }

        // Close the line before smoothing, because the radius at each end depends on both neighbours.
        IsClosed = isClosed;
        SmoothRadii();
        Length = _items.Sum(static item => item.PositionOffsetToNextItemMagnitude);
        IsInitialized = true;
    }

    /// <summary>Returns whether the end of the line leads to its start.</summary>
    public bool CanBeClosed() =>
        _items.Count > 2
        && RacingLineItem.TryGetForward(_items[^1].Position, _items[0].Position, out Vector3 forward, out _)
        && Vector3.Dot(forward, _items[0].Forward) > MinClosingDotProduct;

    /// <summary>Returns whether the line has a bend with a radius below the minimum.</summary>
    public bool IsBroken(float minCurvatureRadius) => _items.Exists(item => MathF.Abs(item.CurvatureRadius) < minCurvatureRadius);

    /// <summary>Measures the distances of all items from the given item. All vehicles on the line share these distances.</summary>
    public void MeasureDistancesFrom(RacingLineItem firstItem)
    {
        if (_distanceOrigin == firstItem)
            return;
        _distanceOrigin = firstItem;
        firstItem.Distance = 0f;
        RacingLineItem item = firstItem;
        while (item.NextItem is { } next && next.MainOrSelf != firstItem.MainOrSelf)
        {
            next.Distance = item.Distance + Vector3.Dot(next.Position - item.Position, next.Forward);
            item = next;
        }
    }

    /// <summary>Merges two lines along the same track. Both must have the same number of items.</summary>
    public RacingLine MergeWith(RacingLine otherRacingLine, float maxDistanceOffset, float minForwardDotProduct)
    {
        bool isClosed = IsClosed;
        var merged = new RacingLine();
        for (int i = 0; i < _items.Count; i++)
            merged.Add(_items[i].MergeWith(otherRacingLine._items[i], maxDistanceOffset, minForwardDotProduct));

        List<RacingLineItem> items = merged._items;
        for (int i = 1; i < items.Count; i++)
            items[i].TryRebindWithPreviousItem(items[i - 1], maxDistanceOffset, minForwardDotProduct);
        for (int i = 0; i < items.Count - 1; i++)
            items[i].TryRebindWithNextItem(items[i + 1], maxDistanceOffset, minForwardDotProduct);
        if (isClosed)
        {
            items[0].TryRebindWithPreviousItem(items[^1], maxDistanceOffset, minForwardDotProduct);
            items[^1].TryRebindWithNextItem(items[0], maxDistanceOffset, minForwardDotProduct);
        }
        merged.IsClosed = isClosed;
        return merged;
    }

    /// <summary>Releases all items. Only the owner of the line may call this.</summary>
    public void Destroy()
    {
        foreach (RacingLineItem item in _items)
            item.Unlink();
        foreach (RacingLineItem item in _pureItems)
            item.Unlink();
        foreach (RacingLineItem item in _itemCollections)
            item.Unlink();
        _items.Clear();
        _pureItems.Clear();
        _itemCollections.Clear();
        _distanceOrigin = null;
        IsInitialized = false;
    }

    public void SetVehicleHalfWidth(float vehicleHalfWidth)
    {
        foreach (RacingLineItem item in _items)
            item.SetVehicleHalfWidth(vehicleHalfWidth);
    }

    public void SetWallOffset(float wallOffset)
    {
        foreach (RacingLineItem item in _items)
            item.SetWallOffset(wallOffset);
    }

    public void RestoreInitialPosition()
    {
        foreach (RacingLineItem item in _items)
            item.RestoreInitialPosition();
    }

    public override bool Equals(object? obj) =>
        obj is RacingLine other && _itemCollections.DtdEquals(other._itemCollections) && _pureItems.DtdEquals(other._pureItems);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>Sets the block indices, which aren't stored. They equal the stored arc indices.</summary>
    private static void RestoreBlockIndices(RacingLineItem item)
    {
        foreach (RacingLineItem way in item.GetItems())
            way.BlockIndex = way.ArcIndex >= 0 ? way.ArcIndex : RacingLineItem.NoBlock;
    }

    /// <summary>Smooths the radii with a moving average. The first pass skips the first items, because the average needs several values.</summary>
    private void SmoothRadii()
    {
        var curvatureRadii = new ValueLowPassFilter(RadiusFilterOrder, 0f);
        var slopeRadii = new ValueLowPassFilter(RadiusFilterOrder, 0f);
        for (int pass = 0; pass < 2; pass++)
        {
            foreach (RacingLineItem item in _items)
            {
                curvatureRadii.AddValue(MathF.Abs(item.CurvatureRadius));
                slopeRadii.AddValue(MathF.Abs(item.SlopeRadius));
                if (!curvatureRadii.IsValid)
                    continue;
                item.CurvatureRadius = Maths.Sign(item.CurvatureRadius) * curvatureRadii.FilteredValue;
                item.SlopeRadius = Maths.Sign(item.SlopeRadius) * slopeRadii.FilteredValue;
            }
        }
    }
}
