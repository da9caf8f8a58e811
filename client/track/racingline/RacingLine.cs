using System.Runtime.CompilerServices;

namespace Zorvik.TrackNetwork;

/// <summary>
/// The line through a track in one direction: its items in driving order, on a circuit closed to a ring. Stored are only the items;
/// <see cref="Initialize"/> makes a line of them.
/// </summary>
[Storable]
public sealed partial class RacingLine
{
    /// <summary>No line is longer than this, in metres.</summary>
    public const float MaxLength = 10000f;

    /// <summary>How well the end of a line has to point at its start for the two to join.</summary>
    private const float MinClosingDotProduct = 0.7f;

    /// <summary>Bends are smoothed over this many items.</summary>
    private const int RadiusFilterOrder = 5;

    [Authored] internal List<RacingLineItemCollection> _itemCollections = [];
    [Authored] internal List<RacingLineItem> _pureItems = [];
    private readonly List<RacingLineItem> _items = [];
    private RacingLineItem? _distanceOrigin;

    public RacingLine()
    {
    }

    /// <summary>Copies what a line stores. The copy has to be initialised.</summary>
    public RacingLine(RacingLine racingLine)
    {
        foreach (RacingLineItemCollection item in racingLine._itemCollections) _itemCollections.Add((RacingLineItemCollection)item.Clone());
        foreach (RacingLineItem item in racingLine._pureItems) _pureItems.Add(item.Clone());
    }

    public bool HasSerializedItems => _itemCollections.Count + _pureItems.Count > 0;
    public bool IsValid => _items.Count > 1;
    public bool IsInitialized { get; private set; }
    public int ItemCount => _items.Count;
    public RacingLineItem[] Items => [.. _items];
    public RacingLineItem? FirstItem => _items.Count > 0 ? _items[0] : null;
    public RacingLineItem? LastItem => _items.Count > 0 ? _items[^1] : null;

    /// <summary>The line's length in metres; of a ring, the whole lap.</summary>
    public float Length { get; private set; }

    /// <summary>A ring has at least three items. Setting it joins the ends or parts them.</summary>
    public bool IsClosed
    {
        get => _items.Count > 2 && _items[^1].NextItem == _items[0];
        set
        {
            if (_items.Count == 0) return;
            RacingLineItem last = _items[^1];
            RacingLineItem? first = value && _items.Count > 2 ? _items[0] : null;
            first?.BindWithPreviousItem(last);
            last.BindWithNextItem(first);
        }
    }

    /// <summary>A copy that is ready when this line is.</summary>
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

    /// <summary>Puts an item at the end, without links.</summary>
    public void Add(RacingLineItem item)
    {
        _items.Add(item);
        if (item is RacingLineItemCollection collection) _itemCollections.Add(collection);
        else _pureItems.Add(item);
    }

    public static void BindItems(RacingLineItem? previousItem, RacingLineItem? item)
    {
        item?.BindWithPreviousItem(previousItem);
        previousItem?.BindWithNextItem(item);
    }

    public RacingLineItem Item(int index) => _items[index];

    /// <summary>Puts the stored items in order, links and measures them.</summary>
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
            if (previous is not null) BindItems(previous, item);
            item.InitializeInternalData();
            distance += item.PositionOffsetFromPreviousItemMagnitude;
            item.Distance = distance;
            _items.Add(item);
            previous = item;
        }

        // The ends of a ring bend like the rest: without their neighbours they would read as straight, and the first bends with them.
        IsClosed = isClosed;
        SmoothRadii();
        Length = _items.Sum(static item => item.PositionOffsetToNextItemMagnitude);
        IsInitialized = true;
    }

    /// <summary>Whether the end of the line leads on into its start.</summary>
    public bool CanBeClosed() => _items.Count > 2
        && RacingLineItem.TryGetForward(_items[^1].Position, _items[0].Position, out Vector3 forward, out _)
        && Vector3.Dot(forward, _items[0].Forward) > MinClosingDotProduct;

    /// <summary>Somewhere the line bends more sharply than that radius.</summary>
    public bool IsBroken(float minCurvatureRadius) => _items.Exists(item => MathF.Abs(item.CurvatureRadius) < minCurvatureRadius);

    /// <summary>
    /// Counts distances from an item on, such as the one at the start of a race. Vehicles share the line, so this is done once:
    /// a line that counts from there already stays as it is.
    /// </summary>
    public void MeasureDistancesFrom(RacingLineItem firstItem)
    {
        if (_distanceOrigin == firstItem) return;
        _distanceOrigin = firstItem;
        firstItem.Distance = 0f;
        RacingLineItem item = firstItem;
        while (item.NextItem is { } next && next.MainOrSelf != firstItem.MainOrSelf)
        {
            next.Distance = item.Distance + Vector3.Dot(next.Position - item.Position, next.Forward);
            item = next;
        }
    }

    /// <summary>
    /// One line for two ways through the same track. Both have the same number of items, which belong together in pairs.
    /// </summary>
    public RacingLine MergeWith(RacingLine otherRacingLine, float maxDistanceOffset, float minForwardDotProduct)
    {
        bool isClosed = IsClosed;
        var merged = new RacingLine();
        for (int i = 0; i < _items.Count; i++)
            merged.Add(_items[i].MergeWith(otherRacingLine._items[i], maxDistanceOffset, minForwardDotProduct));

        List<RacingLineItem> items = merged._items;
        for (int i = 1; i < items.Count; i++) items[i].TryRebindWithPreviousItem(items[i - 1], maxDistanceOffset, minForwardDotProduct);
        for (int i = 0; i < items.Count - 1; i++) items[i].TryRebindWithNextItem(items[i + 1], maxDistanceOffset, minForwardDotProduct);
        if (isClosed)
        {
            items[0].TryRebindWithPreviousItem(items[^1], maxDistanceOffset, minForwardDotProduct);
            items[^1].TryRebindWithNextItem(items[0], maxDistanceOffset, minForwardDotProduct);
        }
        merged.IsClosed = isClosed;
        return merged;
    }

    /// <summary>Lets go of all items. Only the owner of the line may do that.</summary>
    public void Destroy()
    {
        foreach (RacingLineItem item in _items) item.Unlink();
        foreach (RacingLineItem item in _pureItems) item.Unlink();
        foreach (RacingLineItem item in _itemCollections) item.Unlink();
        _items.Clear();
        _pureItems.Clear();
        _itemCollections.Clear();
        _distanceOrigin = null;
        IsInitialized = false;
    }

    public void SetVehicleHalfWidth(float vehicleHalfWidth)
    {
        foreach (RacingLineItem item in _items) item.SetVehicleHalfWidth(vehicleHalfWidth);
    }

    public void SetWallOffset(float wallOffset)
    {
        foreach (RacingLineItem item in _items) item.SetWallOffset(wallOffset);
    }

    public void RestoreInitialPosition()
    {
        foreach (RacingLineItem item in _items) item.RestoreInitialPosition();
    }

    public override bool Equals(object? obj) => obj is RacingLine other
        && _itemCollections.DtdEquals(other._itemCollections) && _pureItems.DtdEquals(other._pureItems);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>Items store their block under the name of the road's piece.</summary>
    private static void RestoreBlockIndices(RacingLineItem item)
    {
        foreach (RacingLineItem way in item.GetItems())
            way.BlockIndex = way.ArcIndex >= 0 ? way.ArcIndex : RacingLineItem.NoBlock;
    }

    /// <summary>
    /// Takes the steps out of the bends: each radius becomes the mean of the last few, twice. The second pass starts with what the end of
    /// the first has left, so that the line's first items are smoothed too.
    /// </summary>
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
                if (!curvatureRadii.IsValid) continue;
                item.CurvatureRadius = Maths.Sign(item.CurvatureRadius) * curvatureRadii.FilteredValue;
                item.SlopeRadius = Maths.Sign(item.SlopeRadius) * slopeRadii.FilteredValue;
            }
        }
    }
}
