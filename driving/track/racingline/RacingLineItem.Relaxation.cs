namespace Zorvik.TrackNetwork;

/// <summary>
/// Shapes the line by relaxation. Every item is a mass that slides across the road. Springs between the items shorten and straighten the line. Only
/// one thread may simulate a line.
/// </summary>
public partial class RacingLineItem
{
    /// <summary>The upper limit for the stored curvature of an item.</summary>
    private const float MaxWeight = 100000f;

    internal Vector3 Impulse { get; private set; }
    internal Vector3 Velocity { get; private set; }
    internal Vector3 AngularVelocity { get; private set; }

    /// <summary>Stops the item and moves it to the centre of the road. A locked item keeps its position.</summary>
    internal void ClearPhysicalParameters()
    {
        AngularVelocity = Vector3.Zero;
        Velocity = Vector3.Zero;
        Impulse = Vector3.Zero;
        Coefficient = 0.5f;
    }

    /// <summary>Simulates one step of the item. Returns whether the simulation continues with the next item.</summary>
    internal bool TrySimulatePosition(bool isComputingShortestPath, float deltaTime, RacingLineItem? itemLimit)
    {
        if (_isCoefficientLocked)
        {
            TryUpdateData();
            return this != itemLimit;
        }
        if (_previousItem is not { } previous)
            return _nextItem is not null;
        if (_nextItem is not { } next)
        {
            ApplyImpulse(deltaTime);
            return false;
        }

        Vector3 pull =
            Forward
            * (
                PositionOffsetToNextItemMagnitude * RacingLineBuilder.GetStiffness(isComputingShortestPath) * deltaTime
                - Vector3.Dot(Velocity - next.Velocity, Forward) * RacingLineBuilder.GetDamping(isComputingShortestPath) * deltaTime
            );
        Impulse += pull;
        next.Impulse -= pull;

        Impulse -= Right * (RacingLineBuilder.GetDamping(isComputingShortestPath: false) * Vector3.Dot(Velocity, Right) * deltaTime);

        float angle = MathF.Asin(Maths.Clamp(Vector3.Dot(Vector3.Cross(previous.Forward, Forward), Up), -1f, 1f));
        float turn =
            angle * RacingLineBuilder.GetAngularStiffness(isComputingShortestPath, angle) * deltaTime
            - Vector3.Dot(AngularVelocity - previous.AngularVelocity, Up)
                * RacingLineBuilder.GetAngularDamping(isComputingShortestPath)
                * deltaTime;
        if (PositionOffsetFromPreviousItemMagnitude > 0f)
        {
            Vector3 bend = UpCrossForward * (turn / PositionOffsetFromPreviousItemMagnitude);
            Impulse += bend;
            previous.Impulse -= bend * 0.5f;
            next.Impulse -= bend * 0.5f;
        }

        ApplyImpulse(deltaTime);
        return this != itemLimit;
    }

    /// <summary>Simulates one step for this item and those after it, up to the limit.</summary>
    internal bool TrySimulatePositionRec(bool isComputingShortestPath, float deltaTime, RacingLineItem? itemLimit)
    {
        RacingLineItem? item = this;
        while (item is not null && item.TrySimulatePosition(isComputingShortestPath, deltaTime, itemLimit))
            item = item._nextItem;
        return true;
    }

    internal void ApplyImpulse(float deltaTime)
    {
        float most = Velocity.Length + RacingLineBuilder.GlobalMaxImpulseMagnitude;
        float magnitude = Impulse.Length;
        Vector3 velocity = Velocity + (magnitude > most ? Impulse * (most / magnitude) : Impulse);
        Impulse = Vector3.Zero;
        Velocity = Right * Vector3.Dot(velocity, Right);
        SetPosition(Position + Velocity * deltaTime);
    }

    /// <summary>Applies the item's impulse, or stops the item if it is locked.</summary>
    internal bool TryApplyImpulse(float deltaTime)
    {
        if (!_isCoefficientLocked)
        {
            ApplyImpulse(deltaTime);
            return true;
        }
        AngularVelocity = Vector3.Zero;
        Impulse = Vector3.Zero;
        Velocity = Vector3.Zero;
        TryUpdateData();
        return false;
    }

    /// <summary>Computes the angle by which the line turns here, in radians.</summary>
    internal bool TryComputeCurvature(out float curvature)
    {
        curvature = 0f;
        if (_previousItem is null || _nextItem is null)
            return false;
        curvature = CurvatureRadius == 0f ? float.MaxValue : PositionOffsetToNextItemMagnitude / MathF.Abs(CurvatureRadius);
        return true;
    }

    /// <summary>Computes and stores the curvature at this item, limited to a finite value.</summary>
    internal bool TryComputeWeight(out float weight)
    {
        bool isBetween = TryComputeCurvature(out float curvature);
        if (isBetween)
            _weight = MathF.Min(MaxWeight, curvature);
        weight = _weight;
        return isBetween;
    }

    /// <summary>Moves this item so that the line has the given radius at the previous one.</summary>
    /// <returns>Whether the radius there is correct, within the given variation.</returns>
    public bool TrySetPreviousItemCurvatureRadius(float curvatureRadius, float maxCurvatureRadiusVariation)
    {
        if (_previousItem is not { } previous)
            return false;
        bool isFound = TryGetNextItemPosition(
            previous.PositionOffsetFromPreviousItem,
            previous.Position,
            previous.Up,
            Position,
            Right,
            curvatureRadius,
            out Vector3 position
        );
        if (isFound)
            SetPosition(position);
        return MathF.Abs((curvatureRadius - previous.CurvatureRadius) / curvatureRadius) <= maxCurvatureRadiusVariation;
    }

    /// <summary>Moves this item so that the line has the given radius at the next one.</summary>
    /// <returns>Whether the radius there is correct, within the given variation.</returns>
    public bool TrySetNextItemCurvatureRadius(float curvatureRadius, float maxCurvatureRadiusVariation)
    {
        if (_previousItem is not { } previous || _nextItem is not { } next)
            return false;
        bool isFound = TryGetNextItemPosition(
            -next.PositionOffsetToNextItem,
            next.Position,
            previous.Up,
            Position,
            Right,
            -curvatureRadius,
            out Vector3 position
        );
        if (isFound)
            SetPosition(position);
        return MathF.Abs((curvatureRadius - next.CurvatureRadius) / curvatureRadius) <= maxCurvatureRadiusVariation;
    }

    /// <summary>Computes where the next item must lie so that the racing line has the given radius.</summary>
    /// <param name="nextItemOrigin">Any point on the next item's line across the road.</param>
    public static bool TryGetNextItemPosition(
        Vector3 positionOffsetFromPreviousItem,
        Vector3 position,
        Vector3 normal,
        Vector3 nextItemOrigin,
        Vector3 nextItemRight,
        float curvatureRadius,
        out Vector3 nextItemPosition
    )
    {
        Vector3 flatOffset = positionOffsetFromPreviousItem - normal * Vector3.Dot(normal, positionOffsetFromPreviousItem);
        float angle = MathF.Atan(flatOffset.Length / curvatureRadius);
        Vector3 direction = positionOffsetFromPreviousItem.Normalized.Rotate(normal, angle * Constants.RadToDeg);
        return Intersection.TryIntersectLinePlane(
            nextItemOrigin,
            nextItemRight,
            position,
            Vector3.Cross(direction, normal).Normalized,
            out nextItemPosition
        );
    }
}
