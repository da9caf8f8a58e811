namespace Zorvik.TrackNetwork;

/// <summary>
/// Positions across the road, given by coefficients. Lateral coefficient: 0 at the left edge of the drivable width, 1 at the right edge. Lateral
/// deviation coefficient: 0 on the racing line, -1 and 1 at the limits for a vehicle's centre. Lerp coefficient: 0 at this item, -1 at the previous
/// one, 1 at the next one.
/// </summary>
public partial class RacingLineItem
{
    public const float NotGiven = float.MaxValue;

    /// <summary>Returns the lateral coefficient of a point. It is negative to the left of the drivable width, but never greater than 1.</summary>
    internal float GetLateralCoefficient(Vector3 point) =>
        TotalWidth == 0f ? 0f : MathF.Min(1f, Vector3.Dot(point - ExtremeLeftPosition, Right) / TotalWidth);

    internal Vector3 GetPositionFromLateralCoefficient(float lateralCoefficient) =>
        Vector3.Lerp(ExtremeLeftPosition, ExtremeRightPosition, lateralCoefficient);

    /// <param name="signedWidth">The available width on the point's side; negative on the left.</param>
    internal float GetLateralDeviationCoefficient(Vector3 point, out float signedWidth)
    {
        float deviation = Vector3.Dot(point - Position, Right);
        if (deviation < 0f)
        {
            signedWidth = -EffectiveLeftWidth;
            return EffectiveLeftWidth == 0f ? 0f : MathF.Max(-1f, deviation / EffectiveLeftWidth);
        }
        signedWidth = EffectiveRightWidth;
        return EffectiveRightWidth == 0f ? 0f : MathF.Min(1f, deviation / EffectiveRightWidth);
    }

    internal Vector3 GetPositionFromLateralDeviationCoefficient(float lateralDeviationCoefficient) =>
        lateralDeviationCoefficient < 0f
            ? Vector3.Lerp(Position, EffectiveLeftPosition, -lateralDeviationCoefficient)
            : Vector3.Lerp(Position, EffectiveRightPosition, lateralDeviationCoefficient);

    /// <summary>Returns a position across the road. If both coefficients are given, the first one is used.</summary>
    public Vector3 GetPosition(float lateralCoefficient, float lateralDeviationCoefficient)
    {
        if (float.IsNaN(lateralCoefficient))
            Log.Error("RacingLineItem.GetPosition: lateralCoefficient is invalid");
        else if (lateralCoefficient != NotGiven)
            return GetPositionFromLateralCoefficient(lateralCoefficient);
        if (float.IsNaN(lateralDeviationCoefficient))
            Log.Error("RacingLineItem.GetPosition: lateralDeviationCoefficient is invalid");
        else if (lateralDeviationCoefficient != NotGiven)
            return GetPositionFromLateralDeviationCoefficient(lateralDeviationCoefficient);
        return Position;
    }

    public Vector3 GetLeftPosition(float lerpCoefficient)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Vector3.Lerp(_leftPosition, other._leftPosition, share);
    }

    public Vector3 GetRightPosition(float lerpCoefficient)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Vector3.Lerp(_rightPosition, other._rightPosition, share);
    }

    public Vector3 GetExtremeLeftPosition(float lerpCoefficient)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Vector3.Lerp(ExtremeLeftPosition, other.ExtremeLeftPosition, share);
    }

    public Vector3 GetExtremeRightPosition(float lerpCoefficient)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Vector3.Lerp(ExtremeRightPosition, other.ExtremeRightPosition, share);
    }

    public Vector3 GetEffectiveLeftPosition(float lerpCoefficient)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Vector3.Lerp(EffectiveLeftPosition, other.EffectiveLeftPosition, share);
    }

    public Vector3 GetEffectiveRightPosition(float lerpCoefficient)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Vector3.Lerp(EffectiveRightPosition, other.EffectiveRightPosition, share);
    }

    public Vector3 GetRight(float lerpCoefficient, bool useSlerp)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Turn(Right, other.Right, share, useSlerp);
    }

    public Vector3 GetUp(float lerpCoefficient, bool useSlerp)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Turn(Up, other.Up, share, useSlerp);
    }

    public Vector3 GetForward(float lerpCoefficient, bool useSlerp)
    {
        RacingLineItem other = GetNeighbour(lerpCoefficient, out float share);
        return Turn(Forward, other.Forward, share, useSlerp);
    }

    /// <summary>Returns the rotation of an object that looks along the line.</summary>
    public Quaternion GetRotation(float lerpCoefficient) =>
        Quaternion.LookRotation(GetForward(lerpCoefficient, useSlerp: false), GetUp(lerpCoefficient, useSlerp: false));

    /// <summary>Sets this item to a position between two others. The links of the others stay unchanged.</summary>
    internal void Lerp(RacingLineItem previousItem, RacingLineItem nextItem, float coefficient)
    {
        _index = previousItem._index;
        _arcIndex = previousItem._arcIndex;
        _arcTime = previousItem._arcTime;
        _blockIndex = previousItem._blockIndex;
        _isInJunctionSection = previousItem._isInJunctionSection;
        _previousItem = previousItem;
        _nextItem = nextItem;
        _coefficient = Maths.Lerp(previousItem._coefficient, nextItem._coefficient, coefficient);
        _vehicleHalfWidth = Maths.Lerp(previousItem._vehicleHalfWidth, nextItem._vehicleHalfWidth, coefficient);
        _wallOffset = Maths.Lerp(previousItem._wallOffset, nextItem._wallOffset, coefficient);
        _weight = Maths.Lerp(previousItem._weight, nextItem._weight, coefficient);
        _leftPosition = Vector3.Lerp(previousItem._leftPosition, nextItem._leftPosition, coefficient);
        _rightPosition = Vector3.Lerp(previousItem._rightPosition, nextItem._rightPosition, coefficient);
        EffectiveLeftPosition = Vector3.Lerp(previousItem.EffectiveLeftPosition, nextItem.EffectiveLeftPosition, coefficient);
        EffectiveRightPosition = Vector3.Lerp(previousItem.EffectiveRightPosition, nextItem.EffectiveRightPosition, coefficient);
        Position = Vector3.Lerp(previousItem.Position, nextItem.Position, coefficient);
        Right = Vector3.Lerp(previousItem.Right, nextItem.Right, coefficient).Normalized;
        UpdatePrecomputedData();
    }

    /// <summary>Gets the neighbour for a lerp coefficient, and the fraction of the distance to this neighbour.</summary>
    private RacingLineItem GetNeighbour(float lerpCoefficient, out float share)
    {
        share = lerpCoefficient is < 0f and >= -1f ? -lerpCoefficient : MathF.Max(0f, lerpCoefficient);
        return (lerpCoefficient is < 0f and >= -1f ? _previousItem : _nextItem) ?? this;
    }

    private static Vector3 Turn(Vector3 from, Vector3 to, float share, bool useSlerp)
    {
        if (share == 0f)
            return from;
        Vector3 turned = useSlerp ? Vector3.Slerp(from, to, share) : Vector3.Lerp(from, to, share);
        return turned.Normalized;
    }
}
