namespace Zorvik.TrackNetwork;

/// <summary>The position, directions, widths and radii of an item. The coefficient gives the item's position across the road.</summary>
public partial class RacingLineItem
{
    /// <summary>The direction from the left edge of the road to the right one.</summary>
    public Vector3 Right { get; private set; }

    /// <summary>The outermost drivable points.</summary>
    public Vector3 ExtremeLeftPosition { get; private set; }
    public Vector3 ExtremeRightPosition { get; private set; }

    /// <summary>The limits for the centre of a vehicle.</summary>
    public Vector3 EffectiveLeftPosition { get; private set; }
    public Vector3 EffectiveRightPosition { get; private set; }

    /// <summary>The position of the racing line.</summary>
    public Vector3 Position { get; private set; }

    public Vector3 PositionOffsetToNextItem { get; private set; }
    public float PositionOffsetToNextItemMagnitude { get; private set; }
    public Vector3 PositionOffsetFromPreviousItem { get; private set; }
    public float PositionOffsetFromPreviousItemMagnitude { get; private set; }

    // Widths in metres. "Effective" is the range for a vehicle's centre, "total" the drivable width. Left and right widths start at the racing line.
    public float LeftWidth { get; private set; }
    public float RightWidth { get; private set; }
    public float EffectiveLeftWidth { get; private set; }
    public float EffectiveRightWidth { get; private set; }
    public float EffectiveWidth { get; private set; }
    public float TotalLeftWidth { get; private set; }
    public float TotalRightWidth { get; private set; }
    public float TotalWidth { get; private set; }

    public Vector3 Up { get; private set; }

    /// <summary>The direction to the next item. Zero at the end of an open line.</summary>
    public Vector3 Forward { get; private set; }
    public Vector3 UpCrossForward { get; private set; }

    public float InitialCurvatureRadius { get; private set; }

    /// <summary>The radius of the line in metres, positive in right turns. Extremely large at the ends of an open line.</summary>
    public float CurvatureRadius { get; internal set; }

    /// <summary>The vertical radius of the line in metres, positive in a dip, negative on a crest.</summary>
    public float SlopeRadius { get; internal set; }

    public Vector3 GetPositionFromCoefficient(float coefficient) =>
        EffectiveLeftPosition * (1f - coefficient) + EffectiveRightPosition * coefficient;

    /// <summary>Returns the coefficient of a position: 0 at the left limit for a vehicle's centre, 1 at the right limit.</summary>
    public float GetCoefficientFromPosition(Vector3 position) =>
        EffectiveWidth == 0f ? _coefficient : Vector3.Dot(position - EffectiveLeftPosition, Right) / EffectiveWidth;

    public float GetClampedCoefficientFromPosition(Vector3 position) => Maths.Clamp01(GetCoefficientFromPosition(position));

    /// <summary>Moves the item, even if it is locked.</summary>
    public void SetPosition(Vector3 position)
    {
        _coefficient = GetClampedCoefficientFromPosition(position);
        UpdatePosition();
    }

    internal void LockCoefficient(float coefficient)
    {
        _isCoefficientLocked = false;
        Coefficient = coefficient;
        _isCoefficientLocked = true;
    }

    /// <summary>Moves the item, even if it is locked.</summary>
    public void ForceCoefficient(float coefficient)
    {
        bool isLocked = _isCoefficientLocked;
        _isCoefficientLocked = false;
        Coefficient = coefficient;
        _isCoefficientLocked = isLocked;
    }

    public virtual void RestoreInitialPosition()
    {
        _coefficient = _initialCoefficient;
        UpdatePosition();
    }

    /// <summary>Moves only the road's edges. Call <see cref="InitializeInternalData"/> afterwards.</summary>
    internal virtual void Translate(Vector3 offset)
    {
        _leftPosition += offset;
        _rightPosition += offset;
    }

    internal virtual void SetVehicleHalfWidth(float vehicleHalfWidth)
    {
        _vehicleHalfWidth = MathF.Max(0f, vehicleHalfWidth);
        InitializeInternalData();
    }

    internal virtual void SetWallOffset(float wallOffset)
    {
        _wallOffset = MathF.Max(0f, wallOffset);
        InitializeInternalData();
    }

    internal void SetPreviousItem(RacingLineItem? item)
    {
        _previousItem = item;
        _previousItemCoItemIndex = item?._coItemIndex ?? -1;
        TryUpdateData();
    }

    internal void SetNextItem(RacingLineItem? item)
    {
        _nextItem = item;
        _nextItemCoItemIndex = item?._coItemIndex ?? -1;
        TryUpdateData();
    }

    /// <summary>Sets the previous item. If that item has several paths, the stored index selects one of them.</summary>
    internal virtual void BindWithPreviousItem(RacingLineItem? item) => SetPreviousItem(item?.GetItem(_previousItemCoItemIndex));

    internal virtual void BindWithNextItem(RacingLineItem? item) => SetNextItem(item?.GetItem(_nextItemCoItemIndex));

    /// <summary>Removes the links to both neighbours, which may have been released already.</summary>
    internal void Unlink() => _previousItem = _nextItem = null;

    /// <summary>Computes all values from the road's edges. The current position becomes the initial one.</summary>
    internal virtual void InitializeInternalData()
    {
        _leftRoadSideWidth = MathF.Abs(_leftRoadSideWidth);
        _rightRoadSideWidth = MathF.Abs(_rightRoadSideWidth);
        Right = (_rightPosition - _leftPosition).Normalized;
        ExtremeLeftPosition = _leftPosition - Right * _leftRoadSideWidth;
        ExtremeRightPosition = _rightPosition + Right * _rightRoadSideWidth;
        EffectiveLeftPosition = _leftPosition + Right * GetInset(_leftRoadSideWidth);
        EffectiveRightPosition = _rightPosition - Right * GetInset(_rightRoadSideWidth);
        UpdatePosition();
        _initialCoefficient = _coefficient;
        InitialCurvatureRadius = CurvatureRadius;
    }

    /// <summary>Updates the position from the coefficient, and all values that depend on it.</summary>
    internal void UpdatePosition()
    {
        Position = GetPositionFromCoefficient(_coefficient);
        UpdatePrecomputedData();
        _previousItem?.TryUpdateData();
        _nextItem?.TryUpdateData();
    }

    internal void UpdatePrecomputedData()
    {
        TryUpdateData();
        UpdateWidths();
    }

    /// <summary>Computes the directions and radii. Returns false at the ends of a line, which have no curvature.</summary>
    internal bool TryUpdateData()
    {
        if (_previousItem is { } previous)
            MeasureOffsetFrom(previous);
        if (_nextItem is not { } next)
        {
            UpCrossForward = Vector3.Zero;
            Forward = Vector3.Zero;
            Up = Vector3.Zero;
            PositionOffsetToNextItem = Vector3.Zero;
            PositionOffsetToNextItemMagnitude = 0f;
            CurvatureRadius = float.MaxValue;
            return false;
        }
        MeasureOffsetTo(next.Position - Position);
        if (PositionOffsetToNextItemMagnitude == 0f && _previousItem is not null)
            MeasureOffsetTo(next.Position - _previousItem.Position);
        Up = Vector3.Cross(PositionOffsetToNextItem, Right).Normalized;
        if (Up.Y < 0f)
            SwapSides();

        float length = PositionOffsetToNextItemMagnitude;
        Forward = length == 0f ? Vector3.Zero : PositionOffsetToNextItem / length;
        UpCrossForward = Vector3.Cross(Up, Forward);
        AngularVelocity = length == 0f ? Vector3.Zero : Up * (Vector3.Dot(Velocity - next.Velocity, UpCrossForward) / length);
        if (_previousItem is null)
        {
            PositionOffsetFromPreviousItem = Vector3.Zero;
            PositionOffsetFromPreviousItemMagnitude = 0f;
            CurvatureRadius = float.MaxValue;
            SlopeRadius = float.MinValue;
            return false;
        }
        MeasureOffsetFrom(_previousItem);
        CurvatureRadius = GetCurvatureRadius(PositionOffsetFromPreviousItem, Up, PositionOffsetToNextItem);
        SlopeRadius = GetSlopeRadius(PositionOffsetFromPreviousItem, Up, PositionOffsetToNextItem);
        return true;
    }

    /// <summary>Gets the direction from one position to the next. Returns false if the positions are equal.</summary>
    public static bool TryGetForward(Vector3 position, Vector3 nextPosition, out Vector3 forward, out float length)
    {
        forward = nextPosition - position;
        length = forward.Length;
        if (length == 0f)
            return false;
        forward /= length;
        return true;
    }

    /// <summary>Returns the approximate radius of the curve through three consecutive points, seen along the normal.</summary>
    public static float GetCurvatureRadius(Vector3 offsetFromPrevious, Vector3 normal, Vector3 directionToNext) =>
        GetRadius(offsetFromPrevious, normal, directionToNext, normal);

    /// <summary>Returns the approximate radius of the curve through three consecutive points, seen from the side.</summary>
    public static float GetSlopeRadius(Vector3 offsetFromPrevious, Vector3 normal, Vector3 directionToNext) =>
        GetRadius(offsetFromPrevious, normal, directionToNext, Vector3.Cross(directionToNext, normal).Normalized);

    /// <summary>
    /// Returns the approximate radius of a curve about an axis. Avoids trigonometric functions, because this method is called millions of times for a
    /// racing line.
    /// </summary>
    private static float GetRadius(Vector3 offsetFromPrevious, Vector3 normal, Vector3 directionToNext, Vector3 axis)
    {
        const float parallel = 1e-12f;
        Vector3 from = offsetFromPrevious - axis * Vector3.Dot(axis, offsetFromPrevious);
        Vector3 to = directionToNext - axis * Vector3.Dot(axis, directionToNext);
        float rise = Vector3.Dot(axis, Vector3.Cross(from, to));
        if (
            rise == 0f
            || from.SquareLength <= parallel * offsetFromPrevious.SquareLength
            || to.SquareLength <= parallel * directionToNext.SquareLength
        )
            return MaxCurvatureRadius;
        float run = Vector3.Dot(from, to);
        if (run <= 0f)
            return 0f;
        float length = (offsetFromPrevious - normal * Vector3.Dot(normal, offsetFromPrevious)).Length;
        return Maths.Clamp(length * run / rise, -MaxCurvatureRadius, MaxCurvatureRadius);
    }

    /// <summary>
    /// Returns the minimum distance from the road's edge to a vehicle's centre, in metres. Negative values allow positions beyond the edge.
    /// </summary>
    private float GetInset(float roadSideWidth)
    {
        if (_roadSidesAsRoad)
            return _vehicleHalfWidth + _wallOffset - roadSideWidth;
        if (_forbiddenRoadSides)
            return MathF.Max(0f, _wallOffset - roadSideWidth) + _vehicleHalfWidth;
        // The vehicle may extend beyond the edge by at most its own width.
        return _vehicleHalfWidth - MathF.Min(roadSideWidth - _wallOffset, 2f * _vehicleHalfWidth);
    }

    /// <summary>Swaps edges that were given in the wrong order. The racing line keeps its position.</summary>
    private void SwapSides()
    {
        (_leftPosition, _rightPosition) = (_rightPosition, _leftPosition);
        (_leftRoadSideWidth, _rightRoadSideWidth) = (_rightRoadSideWidth, _leftRoadSideWidth);
        _coefficient = 1f - _coefficient;
        InitializeInternalData();
    }

    private void MeasureOffsetTo(Vector3 offset)
    {
        PositionOffsetToNextItem = offset;
        PositionOffsetToNextItemMagnitude = offset.Length;
    }

    private void MeasureOffsetFrom(RacingLineItem previous)
    {
        PositionOffsetFromPreviousItem = Position - previous.Position;
        PositionOffsetFromPreviousItemMagnitude = PositionOffsetFromPreviousItem.Length;
    }

    private void UpdateWidths()
    {
        LeftWidth = Vector3.Dot(Position - _leftPosition, Right);
        RightWidth = Vector3.Dot(_rightPosition - Position, Right);
        EffectiveLeftWidth = MathF.Max(0f, Vector3.Dot(Position - EffectiveLeftPosition, Right));
        EffectiveRightWidth = MathF.Max(0f, Vector3.Dot(EffectiveRightPosition - Position, Right));
        EffectiveWidth = EffectiveLeftWidth + EffectiveRightWidth;
        TotalLeftWidth = _leftRoadSideWidth + LeftWidth;
        TotalRightWidth = RightWidth + _rightRoadSideWidth;
        TotalWidth = TotalLeftWidth + TotalRightWidth;
    }

    private void SetGeometry(RacingLineItem item)
    {
        Right = item.Right;
        ExtremeLeftPosition = item.ExtremeLeftPosition;
        ExtremeRightPosition = item.ExtremeRightPosition;
        EffectiveLeftPosition = item.EffectiveLeftPosition;
        EffectiveRightPosition = item.EffectiveRightPosition;
        Position = item.Position;
        PositionOffsetToNextItem = item.PositionOffsetToNextItem;
        PositionOffsetToNextItemMagnitude = item.PositionOffsetToNextItemMagnitude;
        PositionOffsetFromPreviousItem = item.PositionOffsetFromPreviousItem;
        PositionOffsetFromPreviousItemMagnitude = item.PositionOffsetFromPreviousItemMagnitude;
        LeftWidth = item.LeftWidth;
        RightWidth = item.RightWidth;
        EffectiveLeftWidth = item.EffectiveLeftWidth;
        EffectiveRightWidth = item.EffectiveRightWidth;
        EffectiveWidth = item.EffectiveWidth;
        TotalLeftWidth = item.TotalLeftWidth;
        TotalRightWidth = item.TotalRightWidth;
        TotalWidth = item.TotalWidth;
        Up = item.Up;
        Forward = item.Forward;
        UpCrossForward = item.UpCrossForward;
        InitialCurvatureRadius = item.InitialCurvatureRadius;
        CurvatureRadius = item.CurvatureRadius;
        SlopeRadius = item.SlopeRadius;
    }
}
