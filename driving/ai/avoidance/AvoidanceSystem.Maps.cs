/*
 * Refreshes two layers of each map on separate periods: the attraction towards the racing line and
 * the repulsion from other cars. TryUpdateMaps is the entry point; it moves the maps and writes
 * the attraction first, then updates the data about the opponents and turns it into blocked cells.
 * The repulsion relies on the map bounds that the attraction step has set, and on opponent data
 * from the same update. Cars simulated in the simplest way get their maps reset instead of a
 * repulsion.
 */
using Zorvik.Ai.Settings;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>
/// Marks the racing line and the other cars on the driver's maps. Each <see cref="TrackAvoidanceMap"/> is a row of cells across the road, at a
/// certain distance ahead.
/// </summary>
public sealed partial class AvoidanceSystem
{
    /// <param name="time">In seconds of the driver's clock.</param>
    public bool IsExtrapolationDataRequired(float time) =>
        time < _previousAvoidanceInfluenceUpdateTime
        || time - _previousAvoidanceInfluenceUpdateTime >= _avoidanceMapSettings.AvoidanceInfluenceUpdatePeriod;

    /// <summary>Updates the maps if their periods have elapsed.</summary>
    /// <param name="time">In seconds of the driver's clock.</param>
    /// <param name="maxBrakingDecelerationCoef">Fraction of the maximum braking that the driver would use.</param>
    public void TryUpdateMaps(float time, float maxBrakingDecelerationCoef)
    {
        // The methods below use NearestItem without checking it again.
        if (RacingLineAnalyzer?.NearestItem is null)
            return;
        UpdateAttraction(time);
        float period = _avoidanceMapSettings.AvoidanceInfluenceUpdatePeriod;
        if (_aiBehaviour.IsControlledByAi && _dynamics.IsFakeSimulationEnabled && !_aiBehaviour.UseFullAiInFakedPhysics)
        {
            // The simplest simulation moves the car along its line, regardless of other cars.
            HasObstacles = false;
            if (!IsExtrapolationDataRequired(time))
                return;
            ResetMaps();
            _previousAvoidanceInfluenceUpdateTime = time;
            return;
        }
        // The clock has gone back, so the stored time is set one period before now. Otherwise
        // adding periods to it would keep it ahead of the clock, and each call would update the
        // maps.
        if (_previousAvoidanceInfluenceUpdateTime > time)
            _previousAvoidanceInfluenceUpdateTime = time - period;
        if (!IsExtrapolationDataRequired(time))
            return;
        UpdateAvoidance(maxBrakingDecelerationCoef);
        // Adding the period instead of storing the current time keeps the rhythm when a call comes
        // late. With a period of 0.1, a previous time of 2.0 and an update at 2.13, the next one
        // is due at 2.2, not at 2.23. A stored time of zero or less starts the rhythm at the
        // current time.
        _previousAvoidanceInfluenceUpdateTime =
            _previousAvoidanceInfluenceUpdateTime > 0f ? _previousAvoidanceInfluenceUpdateTime + period : time;
    }

    /// <summary>Returns the point of a car's box that is farthest in a direction.</summary>
    /// <param name="matrix">The car's position and rotation.</param>
    public static Vector3 GetFarthestPosition(Dynamics dynamics, Vector3 direction, Matrix4x4 matrix) =>
        dynamics.Collider.GetFarthestPosition(direction, in matrix, Vector3.One);

    public static bool ProjectOnPlaneBothSides(Plane plane, Vector3 rayOrigin, Vector3 rayForward, out Vector3 projectedPoint) =>
        ProjectOnPlaneBothSides(plane, rayOrigin, rayForward, out projectedPoint, out _);

    /// <param name="distance">Along the ray, in metres. Negative if the plane is behind the ray's origin.</param>
    public static bool ProjectOnPlaneBothSides(
        Plane plane,
        Vector3 rayOrigin,
        Vector3 rayForward,
        out Vector3 projectedPoint,
        out float distance
    )
    {
        // A nonzero distance counts as a hit even if RayCast returns false, which lets in planes
        // behind the origin. With a distance of -3, the point lies 3 m behind the origin.
        bool isHit = plane.RayCast(new Ray(rayOrigin, rayForward), out distance) || distance != 0f;
        projectedPoint = isHit ? rayOrigin + rayForward * distance : Vector3.Zero;
        if (!isHit)
            distance = 0f;
        return isHit;
    }

    private void UpdateAttraction(float time)
    {
        float period = _avoidanceMapSettings.RacingLineUpdatePeriod;
        if (_previousRacingLineUpdateTime > time)
            _previousRacingLineUpdateTime = time - period;
        if (time - _previousRacingLineUpdateTime < period)
        {
            // Between full updates, a first map at distance 0 still follows the car; its
            // attraction cells keep their values.
            if (_maps.Length > 0 && GetMapDistance(0) == 0f)
                MoveMap(_maps[0], 0f);
            return;
        }
        for (int i = 0; i < _maps.Length; i++)
            UpdateRacingLineInfluence(_maps[i], GetMapDistance(i));
        _previousRacingLineUpdateTime = time + GetRandomTimeOffset() * period * (_previousRacingLineUpdateTime == Never ? 1f : 0.5f);
    }

    private void MoveMap(TrackAvoidanceMap map, float distance)
    {
        RacingLineItem item = RacingLineAnalyzer!.NearestItem!;
        float lerpCoef = RacingLineAnalyzer.NearestPositionLerpCoefficient;
        if (distance != 0f)
            RacePathfinderHelper.GetAfterPathRacingLineItemPosition(item, lerpCoef, distance, out item, out lerpCoef);
        map.ComputeBounds(item, lerpCoef, _dynamics.Position, MAP_BORDER_ADDITIONAL_WIDTH);
    }

    /// <summary>Sets the attraction, which rises from both sides of the road towards the racing line.</summary>
    private void UpdateRacingLineInfluence(TrackAvoidanceMap map, float distance)
    {
        // The map has to be moved first, because the widths and the cell size read below depend on
        // its bounds.
        MoveMap(map, distance);
        RacingLineInfluenceSettings settings = _avoidanceMapSettings.RacingLineInfluenceSettings;
        float cell = map.GetDistanceRatio();
        float rate = settings.AttractionDecreaseRate;
        float border = map.AdditionalBorderWidth / cell;
        float[] cells = map.AttractionMap;
        // From here on, positions are cell indices. Example: 40 cells of 0.5 m, a border of 1 m,
        // 10 m to the left of the line, a centre half width of 1.5 m and road sides of 2 m give
        // start 2, end 38, center 20, centerStart 17, centerEnd 23, roadStart 6 and roadEnd 34.
        int start = (int)MathF.Floor(border);
        int end = cells.Length - (int)MathF.Ceiling(border);
        int center = Math.Clamp(Maths.RoundToInt(map.TotalLeftWidth / cell), start, end);
        int halfWidth = (int)MathF.Floor(settings.RacingLineCenterHalfWidth / cell);
        int centerStart = Math.Max(start, center - halfWidth);
        int centerEnd = Math.Min(end, center + halfWidth);
        // If the racing line runs over the side of the road, the limit by centerStart shortens the
        // road side's range and leaves the base range empty, so the ranges stay in order.
        int roadStart = Math.Min(centerStart, start + (int)MathF.Floor(map.LeftRoadSideWidth / cell));
        int roadEnd = Math.Max(centerEnd, end - (int)MathF.Ceiling(map.RightRoadSideWidth / cell));
        map.PreviousRacingLineCenterIndex = center;

        // The ranges are half-open and adjoin each other, so together with the two cleared borders
        // they overwrite the whole row, and no value of the previous position remains.
        Array.Clear(cells, 0, start);
        Rise(start, roadStart, settings.RoadSideAttractionAttraction);
        Rise(roadStart, centerStart, settings.RacingLineBaseAttraction);
        Rise(centerStart, center, settings.RacingLineCenterAttraction);
        Fall(center, centerEnd, settings.RacingLineCenterAttraction);
        Fall(centerEnd, roadEnd, settings.RacingLineBaseAttraction);
        Fall(roadEnd, end, settings.RoadSideAttractionAttraction);
        Array.Clear(cells, end, cells.Length - end);

        void Rise(int from, int to, float attraction)
        {
            // The last cell stays one step below attraction + rate. With 3 cells and a rate of 3,
            // the values are attraction + 0, + 1 and + 2. An empty range skips the loop, so the
            // division by zero can't occur.
            for (int i = from; i < to; i++)
                cells[i] = attraction + rate * (i - from) / (to - from);
        }

        void Fall(int from, int to, float attraction)
        {
            // Starts at the full attraction + rate, so the peak is on the first cell, and ends at
            // the plain attraction. With 3 cells and a rate of 3, the additions are 3, 1.5 and 0.
            // The lower limit of 1 is for a range of a single cell.
            for (int i = from; i < to; i++)
                cells[i] = attraction + rate - rate * (i - from) / Math.Max(1, to - from - 1);
        }
    }

    private void UpdateAvoidance(float maxBrakingDecelerationCoef)
    {
        if (_opponentsAvoidanceData is not { } opponents)
            return;
        // Has to run before the loop, because each map reads the times and offsets that it
        // calculates.
        UpdateOpponentsAvoidanceData(opponents, maxBrakingDecelerationCoef);
        foreach (TrackAvoidanceMap map in _maps)
        {
            UpdateAvoidanceInfluence(map, opponents);
            map.FillGaps(_vehicleWidth);
        }
    }

    private void UpdateAvoidanceInfluence(TrackAvoidanceMap map, OpponentAvoidanceData[] opponents)
    {
        // Comes before the check of the container, so that without predictions the map has no old
        // repulsion left.
        map.ResetRepulsion();
        ProjectVehicleOnMap(map, out Vector3 origin, out float width);
        map.UpdateVehicleBounds(origin, width, cautionDistance: 0f);
        if (AiExtrapolationDataContainer is not { } container)
            return;
        for (int i = 0; i < opponents.Length; i++)
        {
            OpponentAvoidanceData opponent = opponents[i];
            int start = 0;
            int end = 0;
            float force = 0f;
            if (!IsIgnored(opponent))
            {
                float repulsion = GetRepulsion(opponent);
                float nose = opponent.NoseToTail;
                // A slow car shortly ahead gets at least MaxTtcAvoidance, however small the
                // repulsion from its times is.
                force =
                    nose > 0f
                    && nose < SLOW_EMERGENCY_AVOIDANCE_DISTANCE
                    && opponent.Dynamics.LongitudinalVelocity < SLOW_EMERGENCY_AVOIDANCE_SPEED
                        ? MathF.Max(repulsion, _avoidanceMapSettings.AvoidanceInfluenceSettings.MaxTtcAvoidance)
                        : repulsion;
                if (repulsion > 0f)
                {
                    ComputeProjection(container, opponent.Dynamics, map, out start, out end);
                    // The driver mustn't cross closely behind this car, so the road beyond it is blocked too.
                    if (nose >= 0f && nose <= _raceAvoidanceSettings.MinNoseToTailToCross)
                    {
                        // Cell 0 is at the left edge. A car exactly in the middle, with an offset
                        // of 0, blocks only its own cells.
                        if (opponent.LocalOffsetX < 0f)
                            start = 0;
                        else if (opponent.LocalOffsetX > 0f)
                            end = map.MapResolution - 1;
                    }
                }
            }
            map.SetRepulsion(start, end, force, opponent.IsLateralOpponent, i);
        }
        map.ComputeRepulsionMap();
    }

    private bool IsIgnored(OpponentAvoidanceData opponent)
    {
        if (opponent.Dynamics.IsDestroyed || opponent.IsObstacle)
            return true;
        if (!opponent.IsValid || opponent.IsHavingPriority || opponent.IsLateralOpponent)
            return false;
        float ttc = opponent.TTC;
        // Only cars without priority that aren't beside the driver get here. EstimateTimes divides
        // their negative gap by a positive closing rate, so a gap of -4 m closing at 2 m/s gives
        // -2 s. float.MaxValue means that the gap isn't closing. Both are ignored.
        if (ttc < 0f || ttc == float.MaxValue)
            return true;
        return ttc < _avoidanceMapSettings.AvoidanceInfluenceSettings.MinTtcForRearObstacles && !opponent.IsCollidableOnSameLane;
    }

    private float GetRepulsion(OpponentAvoidanceData opponent)
    {
        AvoidanceInfluenceSettings settings = _avoidanceMapSettings.AvoidanceInfluenceSettings;
        // The two parts add up. If neither threshold is met, the result is 0 and the caller
        // doesn't project the car at all.
        float repulsion = opponent.SiTime <= settings.MinSiTimeToAvoid ? settings.MinAvoidanceRepulsion : 0f;
        return opponent.TTC <= settings.TtcForMinAvoidance
            ? repulsion + settings.GetTtcAvoidance(_ttcAvoidanceCurve, opponent.TTC)
            : repulsion;
    }

    /// <summary>Projects the driver's car on the map. The result covers the current and the predicted position.</summary>
    private void ProjectVehicleOnMap(TrackAvoidanceMap map, out Vector3 projectedOrigin, out float projectedWidth)
    {
        Vector3 right = map.RightDirection;
        Vector3 normal = map.PlaneNormal;
        Vector3 leftmost = GetFarthestPosition(_dynamics, -right, _dynamics.LocalToWorld);
        Vector3 rightmost = GetFarthestPosition(_dynamics, right, _dynamics.LocalToWorld);
        if (_avoidanceMapSettings.OpponentsExtrapolationTime > 0f && GetMaxExtrapolationData() is { _isValid: true } then)
        {
            Vector3 nextLeft = GetFarthestPosition(_dynamics, -right, then._extrapolatedMatrix);
            Vector3 nextRight = GetFarthestPosition(_dynamics, right, then._extrapolatedMatrix);
            // Each side is compared separately, so the two ends may come from different times. If
            // the car covers -1 to 1 m now and 0.5 to 2.5 m later, the origin is at -1 m and the
            // width is 3.5 m.
            if (Vector3.Dot(nextLeft - leftmost, right) < 0f)
                leftmost = nextLeft;
            if (Vector3.Dot(nextRight - rightmost, right) > 0f)
                rightmost = nextRight;
        }
        // The ray follows the plane's normal and can't be parallel to it, so a failure means a
        // distance of 0: the point is already on the plane and is used as it is.
        if (!ProjectOnPlaneBothSides(new Plane(normal, map.PlaneOrigin), leftmost, normal, out projectedOrigin))
            projectedOrigin = leftmost;
        projectedWidth = Vector3.Dot(rightmost - leftmost, right);
    }

    /// <summary>Returns the cells that a car occupies now and at the predicted time.</summary>
    private void ComputeProjection(
        AiExtrapolationDataContainer container,
        Dynamics dynamics,
        TrackAvoidanceMap map,
        out int startIndex,
        out int endIndex
    )
    {
        // The range starts inverted, so the first prediction included replaces both ends.
        startIndex = map.MapResolution - 1;
        endIndex = 0;
        bool isOnMap = false;
        if (container.GetExtrapolationData(dynamics, out AiExtrapolationData data))
        {
            isOnMap = Include(0f, ref startIndex, ref endIndex);
            // The operator doesn't short-circuit, so the second position is included even if the
            // first was found.
            isOnMap |= Include(_avoidanceMapSettings.OpponentsExtrapolationTime, ref startIndex, ref endIndex);
        }
        if (!isOnMap)
        {
            startIndex = 0;
            endIndex = 0;
        }

        bool Include(float time, ref int start, ref int end)
        {
            if (!data.GetPositionExtrapolationData(time, out PositionExtrapolationData place))
                return false;
            // If the road is wider at the car than at the map, scale the distances down.
            float border = map.AdditionalBorderWidth;
            // Example: a map 14 m wide with borders of 1 m has 12 m of road. If the road is 15 m
            // wide at the car, the factor is 0.8, and 5 m free on the left become 4 m, or 5 m from
            // the map's edge. On a narrower road the distances stay as they are.
            Vector2 free = MathF.Min(1f, (map.TrackWidth - 2f * border) / place._racingLineTotalWidth) * place._freeRacingLineDistances;
            start = Math.Min(start, map.GetIndexFromDistanceToLeft(free.X + border));
            end = Math.Max(end, map.GetIndexFromDistanceToRight(free.Y + border));
            return true;
        }
    }
}
