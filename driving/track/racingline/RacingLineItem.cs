using System.Runtime.CompilerServices;

namespace Zorvik.TrackNetwork;

/// <summary>
/// One point of a racing line, several metres from the next one. The coefficient is the item's position across the road: 0 at the left limit for a
/// vehicle's centre, 1 at the right limit.
/// </summary>
[Storable]
public partial class RacingLineItem
{
    /// <summary>The current version, set when an item is created from the road.</summary>
    public const int Version = 0;

    /// <summary>The maximum number of items in a walk along the line.</summary>
    public const int MaxRecursionLevel = 1000;

    /// <summary>The maximum radius in metres, positive or negative. Straight lines have this radius.</summary>
    public const float MaxCurvatureRadius = 100000f;

    internal const int NoBlock = int.MinValue;

    [Authored]
    internal int _version = -1;

    [Authored]
    internal int _index = -1;

    [Authored]
    internal int _coItemIndex = -1;

    [Authored]
    internal int _arcIndex = -1;

    [Authored]
    internal float _arcTime = -1f;
    private int _blockIndex = NoBlock;
    private bool _isInJunctionSection;

    // Links to the neighbours. Only the indices are stored. If a neighbour has several paths, its index selects one of them: -1 is the first path, 0
    // the second.
    [Authored]
    internal int _previousItemCoItemIndex = -1;

    [Authored]
    internal int _nextItemCoItemIndex = -1;
    private RacingLineItem? _previousItem;
    private RacingLineItem? _nextItem;
    private RacingLineItem? _mainItem;

    private float _initialCoefficient = 0.5f;
    private bool _isCoefficientLocked;

    [Authored]
    internal float _coefficient = 0.5f;

    // The road at this item. Widths are in metres.
    [Authored]
    internal Vector3 _leftPosition;

    [Authored]
    internal float _leftRoadSideWidth;

    [Authored]
    internal Vector3 _rightPosition;

    [Authored]
    internal float _rightRoadSideWidth;

    [Authored]
    internal bool _isReversed;

    [Authored]
    internal bool _roadSidesAsRoad;

    [Authored]
    internal bool _forbiddenRoadSides;

    [Authored]
    internal float _vehicleHalfWidth;

    [Authored]
    internal float _wallOffset;

    [Authored]
    internal float _weight;

    [Authored]
    internal bool _isInTurn;

    [Authored]
    internal bool _isBrakingPoint;

    /// <summary>Creates an empty item, for copying and loading.</summary>
    public RacingLineItem() { }

    /// <param name="arcIndex">The index of the item's block.</param>
    /// <param name="arcTime">The position on the block, from 0 to 1.</param>
    public RacingLineItem(
        int arcIndex,
        float arcTime,
        bool isInJunctionSection,
        Vector3 leftPosition,
        float leftRoadSideWidth,
        Vector3 rightPosition,
        float rightRoadSideWidth,
        bool isReversed,
        bool roadSidesAsRoad,
        bool forbiddenRoadSides
    )
    {
        _version = Version;
        _arcIndex = arcIndex;
        _arcTime = arcTime;
        _isInJunctionSection = isInJunctionSection;
        _leftPosition = leftPosition;
        _leftRoadSideWidth = leftRoadSideWidth;
        _rightPosition = rightPosition;
        _rightRoadSideWidth = rightRoadSideWidth;
        _isReversed = isReversed;
        _roadSidesAsRoad = roadSidesAsRoad;
        _forbiddenRoadSides = forbiddenRoadSides;
        InitializeInternalData();
    }

    public RacingLineItem(int arcIndex, float arcTime, RacingLineItem item)
    {
        Set(item);
        _arcIndex = arcIndex;
        _arcTime = arcTime;
    }

    /// <summary>
    /// The index in the line, starting at 0. Where the road has several paths, the second path's item has the index -1, the third path's item -2.
    /// </summary>
    public int Index => _index;
    public int CoItemIndex
    {
        get => _coItemIndex;
        internal set => _coItemIndex = value;
    }

    public int ArcIndex => _arcIndex;
    public float ArcTime => _arcTime;

    /// <summary>The index of the item's block, the same as <see cref="ArcIndex"/>; int.MinValue if there is no block.</summary>
    public int BlockIndex
    {
        get => _blockIndex;
        internal set => _blockIndex = value;
    }

    public bool IsInJunctionSection => _isInJunctionSection;

    public int PreviousItemCoItemIndex
    {
        get => _previousItemCoItemIndex;
        internal set => _previousItemCoItemIndex = value;
    }

    public int NextItemCoItemIndex
    {
        get => _nextItemCoItemIndex;
        internal set => _nextItemCoItemIndex = value;
    }

    public RacingLineItem? PreviousItem
    {
        get => _previousItem;
        internal set => SetPreviousItem(value);
    }

    public RacingLineItem? NextItem
    {
        get => _nextItem;
        internal set => SetNextItem(value);
    }

    /// <summary>The multi-way item that contains this one, or null.</summary>
    public RacingLineItem? MainItem
    {
        get => _mainItem;
        internal set => _mainItem = value;
    }

    public RacingLineItem? NextMainItem => _nextItem?.MainOrSelf;

    /// <summary>The multi-way item that contains this one, or the item itself if there is none.</summary>
    internal RacingLineItem MainOrSelf => _mainItem ?? this;

    /// <summary>Whether the item represents several paths.</summary>
    public virtual bool IsMultiWayItem => false;

    /// <summary>Whether vehicles may change between paths here.</summary>
    public virtual bool IsJunctionItem => false;

    public float InitialCoefficient => _initialCoefficient;
    public bool IsCoefficientLocked => _isCoefficientLocked;
    public float CoefficientOffset => _coefficient - _initialCoefficient;

    /// <summary>The position across the road. Setting it moves the line, unless the item is locked.</summary>
    public float Coefficient
    {
        get => _coefficient;
        set
        {
            float coefficient = Maths.Clamp01(value);
            if (_isCoefficientLocked || coefficient == _coefficient)
                return;
            _coefficient = coefficient;
            UpdatePosition();
        }
    }

    public Vector3 LeftPosition => _leftPosition;
    public Vector3 RightPosition => _rightPosition;
    public float LeftRoadSideWidth => _leftRoadSideWidth;
    public float RightRoadSideWidth => _rightRoadSideWidth;

    /// <summary>Whether the racing line runs in the opposite direction to the road here.</summary>
    public bool IsReversed => _isReversed;
    public bool RoadSidesAsRoad => _roadSidesAsRoad;
    public bool ForbiddenRoadSides => _forbiddenRoadSides;
    public float VehicleHalfWidth => _vehicleHalfWidth;
    public float WallOffset => _wallOffset;

    /// <summary>The distance from the start of the line in metres. <see cref="RacingLine.MeasureDistancesFrom"/> can change the origin.</summary>
    public float Distance { get; set; }

    public float Weight => _weight;
    public bool IsInTurn
    {
        get => _isInTurn;
        set => _isInTurn = value;
    }

    public bool IsBrakingPoint
    {
        get => _isBrakingPoint;
        set => _isBrakingPoint = value;
    }

    /// <summary>
    /// Copies the values and links of another item, except its version, impulse and velocities. The copied coefficient also becomes the initial one.
    /// </summary>
    internal void Set(RacingLineItem item)
    {
        _index = item._index;
        _coItemIndex = item._coItemIndex;
        _arcIndex = item._arcIndex;
        _arcTime = item._arcTime;
        _blockIndex = item._blockIndex;
        _isInJunctionSection = item._isInJunctionSection;
        _previousItemCoItemIndex = item._previousItemCoItemIndex;
        _nextItemCoItemIndex = item._nextItemCoItemIndex;
        _previousItem = item._previousItem;
        _nextItem = item._nextItem;
        _mainItem = item._mainItem;
        _initialCoefficient = _coefficient = item._coefficient;
        _isCoefficientLocked = item._isCoefficientLocked;
        _leftPosition = item._leftPosition;
        _leftRoadSideWidth = item._leftRoadSideWidth;
        _rightPosition = item._rightPosition;
        _rightRoadSideWidth = item._rightRoadSideWidth;
        _isReversed = item._isReversed;
        _roadSidesAsRoad = item._roadSidesAsRoad;
        _forbiddenRoadSides = item._forbiddenRoadSides;
        _vehicleHalfWidth = item._vehicleHalfWidth;
        _wallOffset = item._wallOffset;
        Distance = item.Distance;
        _weight = item._weight;
        _isInTurn = item._isInTurn;
        _isBrakingPoint = item._isBrakingPoint;
        SetGeometry(item);
    }

    internal virtual RacingLineItem Clone()
    {
        var clone = new RacingLineItem();
        clone.Set(this);
        return clone;
    }

    /// <summary>Sets the index of the item before it is stored.</summary>
    internal virtual void InitializeSerializedData(int index, bool isJunctionItem) => _index = index;

    public virtual bool IsValid() => true;

    public virtual RacingLineItem[] GetItems() => [this];

    /// <summary>Returns the item of one of the road's paths at this point.</summary>
    /// <param name="coItemIndex">-1 for the first path, which is this item itself; 0 for the second path.</param>
    public virtual RacingLineItem GetItem(int coItemIndex) => this;

    /// <summary>Returns whether any path here points in the given direction, rather than against it.</summary>
    public virtual bool HasItemAlignedTo(Vector3 forward) => Vector3.Dot(Forward, forward) >= 0f;

    public override bool Equals(object? obj) =>
        obj is RacingLineItem other
        && other.GetType() == GetType()
        && _version == other._version
        && _index == other._index
        && _coItemIndex == other._coItemIndex
        && _arcIndex == other._arcIndex
        && _arcTime == other._arcTime
        && _blockIndex == other._blockIndex
        && _previousItemCoItemIndex == other._previousItemCoItemIndex
        && _nextItemCoItemIndex == other._nextItemCoItemIndex
        && _coefficient == other._coefficient
        && _leftPosition == other._leftPosition
        && _leftRoadSideWidth == other._leftRoadSideWidth
        && _rightPosition == other._rightPosition
        && _rightRoadSideWidth == other._rightRoadSideWidth
        && _isReversed == other._isReversed
        && _roadSidesAsRoad == other._roadSidesAsRoad
        && _forbiddenRoadSides == other._forbiddenRoadSides
        && _vehicleHalfWidth == other._vehicleHalfWidth
        && _wallOffset == other._wallOffset
        && _weight == other._weight
        && _isInTurn == other._isInTurn
        && _isBrakingPoint == other._isBrakingPoint;

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
