/*
 * Answers questions about the racing line around the vehicle: positions, directions, distances and
 * room to the road's edges. Instance queries start from `_position`, the vehicle's place on the
 * line, and many pass its nearest item and lerp coefficient to static overloads that blend the
 * values of an item and its next item. Queries for a distance go through `Walk`, and queries for a
 * free point go through `TryFindTransform`, which searches from the nearest item.
 * `TrySetInterpolatedPosition` differs from the rest, as it changes the items themselves.
 * `GetAnticipationLength` and the parameterless `GetInterpolatedDistance` dereference the nearest
 * item unchecked, so check `HasNearestItem` before calling them.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>
/// Queries about the racing line near the vehicle. `lerpCoefficient` is the position between an item and the next one, from 0 to 1.
/// </summary>
public sealed partial class RacingLineAnalyzer
{
    /// <summary>Returns the position on the line at some distance ahead of the vehicle, or behind it.</summary>
    /// <param name="extrapolationTime">Seconds of driving to add to the distance.</param>
    /// <param name="initialLength">Distance in metres, at most 10 km. Negative behind the vehicle. Receives the total distance.</param>
    /// <param name="lateralCoefficient">
    /// Position across the road. `float.MaxValue` uses <paramref name="lateralDeviationCoefficient"/> instead.
    /// </param>
    /// <param name="lerpCoefficient">
    /// The start position: 0 at the nearest item, 1 at the next one. Receives the end position: 0 at <paramref name="item"/>, 1 at the next item, -1
    /// at the previous one.
    /// </param>
    public bool TryGetData(
        float extrapolationTime,
        ref float initialLength,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        out Vector3 position,
        out RacingLineItem? item,
        ref float lerpCoefficient,
        out RacingLineItem? nextBrakingPointItem
    )
    {
        // Without a nearest item there is no start for the walk. `initialLength` then keeps the
        // caller's value, while the coefficient becomes -1.
        if (!HasNearestItem)
        {
            position = Vector3.Zero;
            item = null;
            lerpCoefficient = -1f;
            nextBrakingPointItem = null;
            return false;
        }
        position = Walk(
            extrapolationTime,
            ref initialLength,
            lateralCoefficient,
            lateralDeviationCoefficient,
            lerpCoefficient,
            out RacingLineWalk walk
        );
        item = walk.Item;
        lerpCoefficient = walk.LerpCoefficient;
        nextBrakingPointItem = walk.NextBrakingPointItem;
        // A NaN coordinate marks a walk that found no position. The item, the coefficient and the
        // braking point are handed out even then, so callers must test the result before they use
        // them.
        return !float.IsNaN(position.X);
    }

    /// <summary>
    /// Starts at the vehicle's own place between the nearest item and the next one, and drops the
    /// end coefficient.
    /// </summary>
    public bool TryGetData(
        float extrapolationTime,
        ref float initialLength,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        out Vector3 position,
        out RacingLineItem? item,
        out RacingLineItem? nextBrakingPointItem
    )
    {
        float lerpCoefficient = _position.NearestPositionLerpCoefficient;
        return TryGetData(
            extrapolationTime,
            ref initialLength,
            lateralCoefficient,
            lateralDeviationCoefficient,
            out position,
            out item,
            ref lerpCoefficient,
            out nextBrakingPointItem
        );
    }

    /// <summary>
    /// Discards the item and the result of the walk. The return value depends on nothing but
    /// whether the vehicle has a nearest item.
    /// </summary>
    public bool TryGetData(
        float extrapolationTime,
        ref float initialLength,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        out Vector3 position,
        out RacingLineItem? nextBrakingPointItem
    )
    {
        TryGetData(
            extrapolationTime,
            ref initialLength,
            lateralCoefficient,
            lateralDeviationCoefficient,
            out position,
            out _,
            out nextBrakingPointItem
        );
        return HasNearestItem;
    }

    /// <summary>Returns how far the vehicle gets along the line in the given time, in metres.</summary>
    public float GetAnticipationLength(float minLength, float anticipationTime) =>
        MathF.Max(minLength, Vector3.Dot(_position.NearestItem!.Forward, _dynamics!.Velocity) * anticipationTime);

    /// <summary>Returns the vehicle's distance from the start of the line in metres, or -1 if the vehicle isn't on the line.</summary>
    public float GetNearestItemDistanceFromOrigin() =>
        _position.NearestItem is { } item ? item.Distance + Vector3.Distance(_position.MainItemNearestPosition, item.Position) : -1f;

    /// <summary>
    /// Projects the offset from the nearest item onto that item's right vector, so the result is
    /// positive on the right and negative on the left. It isn't blended with the next item, and it
    /// is 0 without a nearest item.
    /// </summary>
    public float GetLateralDeviation(Vector3 point) =>
        _position.NearestItem is { } item ? Vector3.Dot(point - item.Position, item.Right) : 0f;

    /// <summary>
    /// Fails with a zero position on the last item of a line, because there is no next item to
    /// blend with.
    /// </summary>
    public static bool TryGetInterpolatedPosition(
        RacingLineItem item,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        float lerpCoefficient,
        out Vector3 position
    )
    {
        // Both ends are first moved to the same lateral position and then blended, so the result
        // follows that lateral position along the segment rather than the line's centre.
        position = item.NextItem is { } next
            ? Vector3.Lerp(
                item.GetPosition(lateralCoefficient, lateralDeviationCoefficient),
                next.GetPosition(lateralCoefficient, lateralDeviationCoefficient),
                lerpCoefficient
            )
            : Vector3.Zero;
        return item.NextItem is not null;
    }

    /// <summary>Returns the normal of the road's surface.</summary>
    public static bool TryGetInterpolatedUp(RacingLineItem item, float lerpCoefficient, out Vector3 up)
    {
        // The last item has no direction to blend with, so the segment before it uses the up
        // vector of its first item throughout. Elsewhere the blend is normalised, because mixing
        // two different unit vectors gives a shorter one.
        up =
            item.NextItem is null ? Vector3.Zero
            : IsBeforeEnd(item) ? item.Up
            : Vector3.Lerp(item.Up, item.NextItem.Up, lerpCoefficient).Normalized;
        return item.NextItem is not null;
    }

    public static bool TryGetInterpolatedForward(RacingLineItem item, float lerpCoefficient, out Vector3 forward)
    {
        // Follows the same three cases as the up vector: zero on the last item, the item's own
        // direction on the last segment, and a normalised blend before that.
        forward =
            item.NextItem is null ? Vector3.Zero
            : IsBeforeEnd(item) ? item.Forward
            : Vector3.Lerp(item.Forward, item.NextItem.Forward, lerpCoefficient).Normalized;
        return item.NextItem is not null;
    }

    /// <summary>
    /// Evaluates the up vector at the vehicle's own place. The zero vector is assigned first
    /// because the call that sets it is skipped when there is no nearest item.
    /// </summary>
    public bool TryGetInterpolatedUp(out Vector3 up)
    {
        up = Vector3.Zero;
        return _position.NearestItem is { } item && TryGetInterpolatedUp(item, _position.NearestPositionLerpCoefficient, out up);
    }

    public bool TryGetInterpolatedForward(out Vector3 forward)
    {
        forward = Vector3.Zero;
        return _position.NearestItem is { } item && TryGetInterpolatedForward(item, _position.NearestPositionLerpCoefficient, out forward);
    }

    /// <summary>
    /// The results for up and forward can be ignored: all three calls fail on the same condition, a
    /// missing next item, so the last result speaks for all of them.
    /// </summary>
    public static bool TryGetInterpolatedTransform(
        RacingLineItem item,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        float lerpCoefficient,
        out Vector3 position,
        out Vector3 up,
        out Vector3 forward
    )
    {
        TryGetInterpolatedUp(item, lerpCoefficient, out up);
        TryGetInterpolatedForward(item, lerpCoefficient, out forward);
        return TryGetInterpolatedPosition(item, lateralCoefficient, lateralDeviationCoefficient, lerpCoefficient, out position);
    }

    /// <summary>
    /// Uses the analyser's own lateral position, so the result is the point that the vehicle should
    /// be compared with on its line, not the vehicle's position.
    /// </summary>
    public bool TryGetInterpolatedTransform(out Vector3 position, out Vector3 up, out Vector3 forward)
    {
        position = Vector3.Zero;
        up = Vector3.Zero;
        forward = Vector3.Zero;
        return _position.NearestItem is { } item
            && TryGetInterpolatedTransform(
                item,
                LateralCoefficient,
                LateralDeviationCoefficient,
                _position.NearestPositionLerpCoefficient,
                out position,
                out up,
                out forward
            );
    }

    /// <summary>Finds the nearest position on the line. The point must be near the vehicle, for example at a wheel.</summary>
    public bool TryGetInterpolatedTransform(
        Vector3 point,
        bool stayOnItemSeries,
        bool isForwardSearch,
        float mainItemMaxLengthOffset,
        out RacingLineItem? item,
        out Vector3 position,
        out Vector3 up,
        out Vector3 forward,
        out float interpolatedPositionLerpCoefficient
    )
    {
        // `isForwardSearch` only sets which direction is tried first. The other one is tried if
        // the first finds nothing.
        bool isFound = TryFindTransform(
            point,
            stayOnItemSeries,
            isForwardSearch,
            mainItemMaxLengthOffset,
            out RacingLinePosition place,
            out up,
            out forward
        );
        item = place.NearestItem;
        position = place.NearestPosition;
        // On the last segment, up and forward are those of the item itself, so the coefficient is
        // reported as 0 to match them. The position still lies at the place that was found.
        interpolatedPositionLerpCoefficient = isFound && !IsBeforeEnd(item!) ? place.NearestPositionLerpCoefficient : 0f;
        return isFound;
    }

    /// <summary>Finds the nearest position on the line, and moves it across the road to the given lateral position.</summary>
    public bool TryGetInterpolatedTransform(
        Vector3 point,
        bool stayOnItemSeries,
        bool isForwardSearch,
        float mainItemMaxLengthOffset,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        out RacingLineItem? item,
        out Vector3 position,
        out Vector3 up,
        out Vector3 forward
    )
    {
        bool isFound = TryFindTransform(
            point,
            stayOnItemSeries,
            isForwardSearch,
            mainItemMaxLengthOffset,
            out RacingLinePosition place,
            out up,
            out forward
        );
        item = place.NearestItem;
        position = place.NearestPosition;
        // Overwrites the position on the line with the one at the requested lateral position. A
        // successful search implies that the item has a next one, so the interpolation has both
        // ends it needs.
        return isFound
            && TryGetInterpolatedPosition(
                item!,
                lateralCoefficient,
                lateralDeviationCoefficient,
                place.NearestPositionLerpCoefficient,
                out position
            );
    }

    /// <summary>
    /// Passes the analyser's own lateral position, so the found place is moved across the road to
    /// where this vehicle's line runs.
    /// </summary>
    public bool TryGetInterpolatedTransform(
        Vector3 point,
        bool stayOnItemSeries,
        bool isForwardSearch,
        float mainItemMaxLengthOffset,
        out RacingLineItem? item,
        out Vector3 position,
        out Vector3 up,
        out Vector3 forward
    ) =>
        TryGetInterpolatedTransform(
            point,
            stayOnItemSeries,
            isForwardSearch,
            mainItemMaxLengthOffset,
            LateralCoefficient,
            LateralDeviationCoefficient,
            out item,
            out position,
            out up,
            out forward
        );

    /// <summary>Returns the vehicle's distances to both edges of the road, in metres. Negative beyond an edge.</summary>
    public void GetWallDistances(RacingLineItem item, out float leftWallDistance, out float rightWallDistance, bool clampNegativeToZero)
    {
        // On the last item both ends are the same item, so the blends below return its own edges.
        RacingLineItem next = item.NextItem ?? item;
        float share = _position.NearestPositionLerpCoefficient;
        Vector3 right = next == item ? item.Right : Vector3.Lerp(item.Right, next.Right, share).Normalized;
        Vector3 left = Vector3.Lerp(item.ExtremeLeftPosition, next.ExtremeLeftPosition, share);
        Vector3 limit = Vector3.Lerp(item.ExtremeRightPosition, next.ExtremeRightPosition, share);
        BaseCollider collider = _dynamics!.Collider;
        // `float.MinValue` as the lower bound leaves negative distances as they are; 0 hides how
        // far the vehicle is beyond an edge.
        float least = clampNegativeToZero ? 0f : float.MinValue;
        // Takes the collider's outermost point on each side and measures it along the right
        // vector, so the vehicle's width and rotation count. With the left edge at 0 m, the right
        // edge at 10 m and a body from 3 m to 5 m, the results are 3 and 5. A body that starts at
        // -0.5 m gives -0.5 on the left, or 0 when clamped.
        leftWallDistance = MathF.Max(least, Vector3.Dot(collider.GetFarthestPosition(-right) - left, right));
        rightWallDistance = MathF.Max(least, Vector3.Dot(limit - collider.GetFarthestPosition(right), right));
    }

    /// <summary>Returns the vehicle's smallest distance to each edge of the road ahead, in metres.</summary>
    /// <param name="itemCount">Number of items to check, starting at the nearest one.</param>
    public void GetWallDistances(int itemCount, out float leftWallDistance, out float rightWallDistance, bool clampNegativeToZero)
    {
        // Both distances stay at `float.MaxValue` if `itemCount` is 0 or less, or if there is no
        // nearest item.
        leftWallDistance = float.MaxValue;
        rightWallDistance = float.MaxValue;
        RacingLineItem? item = _position.NearestItem;
        // Stops early at the end of the line. The vehicle's present body is compared with the
        // edges at each item, so nothing here predicts how it will move or turn.
        for (int i = 0; i < itemCount && item is not null; i++, item = item.NextItem)
        {
            GetWallDistances(item, out float left, out float right, clampNegativeToZero);
            leftWallDistance = MathF.Min(leftWallDistance, left);
            rightWallDistance = MathF.Min(rightWallDistance, right);
        }
    }

    // The item that is passed to these methods must have a next item.

    public static float GetInterpolatedCoefficient(RacingLineItem item, float lerpCoefficient) =>
        Maths.Lerp(item.Coefficient, item.NextItem!.Coefficient, lerpCoefficient);

    public static Vector3 GetInterpolatedEffectiveLeftPosition(RacingLineItem item, float lerpCoefficient) =>
        Vector3.Lerp(item.EffectiveLeftPosition, item.NextItem!.EffectiveLeftPosition, lerpCoefficient);

    public static Vector3 GetInterpolatedRight(RacingLineItem item, float lerpCoefficient) =>
        Vector3.Lerp(item.Right, item.NextItem!.Right, lerpCoefficient).Normalized;

    public static float GetInterpolatedEffectiveWidth(RacingLineItem item, float lerpCoefficient) =>
        Maths.Lerp(item.EffectiveWidth, item.NextItem!.EffectiveWidth, lerpCoefficient);

    /// <summary>
    /// Projects the point onto the right vector, starting at the effective left border, and divides
    /// by the effective width. With a width of 8 m, a point 2 m right of the border gives 0.25. The
    /// result isn't clamped: it is below 0 left of the border and above 1 beyond the full width.
    /// The width must not be 0.
    /// </summary>
    public static float GetInterpolatedCoefficientFromPosition(RacingLineItem item, float lerpCoefficient, Vector3 point) =>
        Vector3.Dot(point - GetInterpolatedEffectiveLeftPosition(item, lerpCoefficient), GetInterpolatedRight(item, lerpCoefficient))
        / GetInterpolatedEffectiveWidth(item, lerpCoefficient);

    /// <summary>
    /// Blends the stored distances, so items at 100 m and 110 m give 103 m for a coefficient of
    /// 0.3.
    /// </summary>
    public static float GetInterpolatedDistance(RacingLineItem item, float lerpCoefficient) =>
        Maths.Lerp(item.Distance, item.NextItem!.Distance, lerpCoefficient);

    /// <summary>
    /// Requires a nearest item that has a next one.
    /// </summary>
    public float GetInterpolatedDistance() => GetInterpolatedDistance(_position.NearestItem!, _position.NearestPositionLerpCoefficient);

    /// <summary>Moves the line so that it contains the point. Only for lines that belong to a single vehicle.</summary>
    public static bool TrySetInterpolatedPosition(RacingLineItem item, float lerpCoefficient, Vector3 point)
    {
        if (item.NextItem is not { } next)
            return false;
        // The offset is the point's coefficient minus the line's coefficient at the same place. If
        // the two items have 0.4 and 0.6, the line is at 0.5 halfway; a point at 0.7 gives an
        // offset of 0.2.
        float offset =
            GetInterpolatedCoefficientFromPosition(item, lerpCoefficient, point) - GetInterpolatedCoefficient(item, lerpCoefficient);
        // Adding the same offset to both ends shifts the blended value by exactly that offset,
        // whatever the lerp coefficient is: 0.6 and 0.8 give 0.7 halfway. Both items also belong
        // to the neighbouring segments, so those bend too. The new coefficients aren't limited to
        // the road.
        item.Coefficient += offset;
        next.Coefficient += offset;
        return true;
    }

    /// <summary>
    /// Shifts the line at the vehicle's own place. Returns false and changes nothing without a
    /// nearest item or a next one.
    /// </summary>
    public bool TrySetInterpolatedPosition(Vector3 point) =>
        _position.NearestItem is { } item && TrySetInterpolatedPosition(item, _position.NearestPositionLerpCoefficient, point);

    /// <summary>Finds the position on the line next to a point. If this fails, only the item is set.</summary>
    private bool TryFindTransform(
        Vector3 point,
        bool stayOnItemSeries,
        bool isForwardSearch,
        float maxLength,
        out RacingLinePosition place,
        out Vector3 up,
        out Vector3 forward
    )
    {
        place = default;
        up = Vector3.Zero;
        forward = Vector3.Zero;
        if (_position.NearestItem is not { } nearest)
            return false;
        var query = new RacingLineQuery(
            point,
            Vector3.Zero,
            RejectReversedItem: false,
            stayOnItemSeries,
            WidthLimit: false,
            ExploreAllItems: true
        );
        // The second search runs only if the first fails, and it overwrites `place`. Both start at
        // the vehicle's nearest item and go no further than `maxLength`, which is why the point
        // has to be near the vehicle.
        bool isFound =
            TryGetNearestPosition(nearest, in query, isForwardSearch, maxLength, out place)
            || TryGetNearestPosition(nearest, in query, !isForwardSearch, maxLength, out place);
        if (!isFound)
        {
            // Keeps the item that the second search reported, and resets the positions and the
            // coefficient so that callers don't read a half-filled place.
            place = new RacingLinePosition { NearestItem = place.NearestItem };
            return false;
        }
        // Up and forward depend on the same next item, so the result of the second call covers
        // both.
        TryGetInterpolatedUp(place.NearestItem!, place.NearestPositionLerpCoefficient, out up);
        return TryGetInterpolatedForward(place.NearestItem!, place.NearestPositionLerpCoefficient, out forward);
    }

    /// <summary>
    /// Adds the vehicle's wrong-way state and its present place to the search, and drops the
    /// outputs that these queries don't need.
    /// </summary>
    private bool TryGetNearestPosition(
        RacingLineItem item,
        in RacingLineQuery query,
        bool isForwardSearch,
        float maxLength,
        out RacingLinePosition place
    ) => item.TryGetNearestPosition(in query, isForwardSearch, _isOnWrongWay, maxLength, in _position, out place, out _, out _, out _);

    /// <summary>Returns whether the next item is the last one. The last item of a line has no direction.</summary>
    private static bool IsBeforeEnd(RacingLineItem item) => item.NextItem is { NextItem: null };

    /// <summary>
    /// Requires a nearest item, which the caller has to check. `initialLength` is changed in place
    /// and ends as the distance requested from the walk, including the extrapolation.
    /// </summary>
    private Vector3 Walk(
        float extrapolationTime,
        ref float initialLength,
        float lateralCoefficient,
        float lateralDeviationCoefficient,
        float lerpCoefficient,
        out RacingLineWalk walk
    )
    {
        RacingLineItem item = _position.NearestItem!;
        // `float.MinValue` switches off the minimum length, so a vehicle that moves against the
        // line shortens the distance. At 20 m/s along the line, 1.5 s turn 10 m into 40 m. A time
        // of 0 or less adds nothing.
        if (extrapolationTime > 0f && _dynamics is not null)
            initialLength += GetAnticipationLength(float.MinValue, extrapolationTime);
        walk = RacingLineWalk.From(item, 0f);
        // The start item counts as the next braking point too, even if the vehicle is already past
        // it on the way to the next item.
        if (item.IsBrakingPoint)
            walk.NextBrakingPointItem = item;
        Vector3 position = item.GetPosition(lateralCoefficient, lateralDeviationCoefficient);
        // On the last item there is no segment to start from, so its own position is returned and
        // the distance is neither clamped nor walked.
        if (item.NextItem is not { } next)
            return position;
        position = Vector3.Lerp(position, next.GetPosition(lateralCoefficient, lateralDeviationCoefficient), lerpCoefficient);
        // Clamping comes after the extrapolation has been added, so a high speed or a long time
        // can't push the walk beyond the limit in either direction.
        initialLength = Maths.Clamp(initialLength, -RacingLine.MaxLength, RacingLine.MaxLength);
        // A coefficient of exactly 1 is the next item itself, so the walk starts there instead of
        // at the far end of the segment before it.
        if (lerpCoefficient == 1f)
            item = next;
        else
            walk.LerpCoefficient = lerpCoefficient;
        // `position` is already the blended start point, so the walk measures from there and not
        // from the item. The end item, its coefficient and the braking point come back through
        // `walk`.
        return item.GetPositionRec(position, initialLength, lateralCoefficient, lateralDeviationCoefficient, ref walk, itemLimit: null);
    }
}
