/*
 * Turns the raw race data into what the driver needs to know about each opponent: distance,
 * priority, time to collision and the speed for following it. UpdateOpponentsAvoidanceData matches
 * each race entry with its stored opponent and passes it to Update, which runs the steps in a
 * fixed order. A RelativePosition carries the distances from step to step, while the results are
 * stored in the opponent for the maps and the obstacle handling. Distances and gaps are positive
 * ahead and negative behind. The nearest cars on both sides are gathered along the way and handed
 * on after the loop.
 */
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Updates the data about the other cars.</summary>
public sealed partial class AvoidanceSystem
{
    /// <summary>The state of the own car during an update.</summary>
    private readonly ref struct Look
    {
        public required float Velocity { get; init; }
        public required float Acceleration { get; init; }

        /// <summary>The hardest braking that the driver would use; negative.</summary>
        public required float Braking { get; init; }
        /// <summary>
        /// 0 if the racing line isn't closed, which turns off the wrapping in GetShortestLapOffset.
        /// </summary>
        public required float LapLength { get; init; }
    }

    /// <summary>The position of another car relative to the own one.</summary>
    private ref struct RelativePosition
    {
        // Distances along the road: Distance between the cars' centres, and NoseToTail between their ends.
        // RawGap is NoseToTail minus the safety distance. Gap is the same with a lower limit.
        public float Distance;
        public float NoseToTail;
        public float Gap;
        /// <summary>
        /// Comparing it with Gap shows whether the lower limit was applied, which GetFollowSpeed
        /// uses to detect a car that is too close.
        /// </summary>
        public float RawGap;
        public float SafetyDistance;

        public bool IsInRange;
        public bool IsTouching;
    }

    /// <summary>Returns the speed at which the driver closes the gap in the given time.</summary>
    /// <param name="ttc">The time in seconds. With 0 and a positive distance, the result is infinite.</param>
    public static float ComputeFollowSpeed(
        float brakingDeceleration,
        float distance,
        float ttc,
        float defenderVelocity,
        float defenderAcceleration,
        float attackerAcceleration,
        float attackerVelocity,
        bool isOpponentHavingPriority
    )
    {
        const float slowest = 0.1f;
        // Braking is negative. With braking of -8, an own acceleration of 3 gives -5, while one of
        // -2 gives -8, because the second term keeps the sum from going below the harder of the
        // two.
        float acceleration = MathF.Max(brakingDeceleration + attackerAcceleration, MathF.Min(brakingDeceleration, attackerAcceleration));
        // Example: 10 m to close in 2 s behind a car with a steady 20 m/s, at an acceleration of
        // -8, gives (16 + 10) / 2 + 20 = 33 m/s.
        return MathF.Max(slowest, ((defenderAcceleration - acceleration) * 0.5f * ttc * ttc + distance) / ttc + defenderVelocity);
    }

    private void UpdateOpponentsAvoidanceData(OpponentAvoidanceData[] opponents, float maxBrakingDecelerationCoef)
    {
        // Starts at the maximum, because UpdateLateralDistance only ever lowers the two distances.
        _lateralOpponentsDistances = AiAvoidanceData.MAX_VECTOR2;
        HasObstacles = false;
        var look = new Look
        {
            Velocity = _dynamics.GetLocalVectorZ(_dynamics.Velocity),
            Acceleration = _dynamics.GetLocalVectorZ(_dynamics.Acceleration),
            Braking = _dynamicsAnalyzer.MaxBrakingDeceleration * maxBrakingDecelerationCoef,
            LapLength = RacingLineAnalyzer!.RacingLine is { IsClosed: true } ? RacingLineAnalyzer.RaceLapLength : 0f,
        };
        // The stored opponents have to be at least as many as the entries, because both are read
        // with the same index.
        OpponentRaceData[] entries = _dynamicsAnalyzer.OpponentRaceDataArray;
        for (int i = 0; i < entries.Length; i++)
        {
            if (entries[i].Dynamics is not { } dynamics || dynamics.IsDestroyed || _noAvoidanceDynamics.Contains(dynamics))
                continue;
            // The indices may differ, because only `opponents` still contains cars that have left the race.
            OpponentAvoidanceData? opponent = opponents[i];
            if (!ReferenceEquals(opponent.Dynamics, dynamics) && !_dynamicsToOpponentData!.TryGetValue(dynamics, out opponent))
                continue;
            Update(opponent, in entries[i], in look);
        }
        // The loop above skips these cars and would leave their last data in place. This one goes
        // through the stored opponents, so it also reaches cars that no longer have an entry.
        foreach (OpponentAvoidanceData opponent in opponents)
            if (opponent.Dynamics.IsDestroyed || _noAvoidanceDynamics.Contains(opponent.Dynamics))
                opponent.Invalidate();
        _aiBehaviour.AiAvoidanceData!.UpdateLateralDistance(_lateralOpponentsDistances, _aiBehaviour.DynamicsTime);
        GetFollowedOpponentData(_dynamics.MaxVelocity, out _followSpeed, out _followedOpponent, opponentToExclude: null);
    }

    private void Update(OpponentAvoidanceData opponent, in OpponentRaceData entry, in Look look)
    {
        // The overlap is still that of the previous update, because Locate replaces it later. A
        // car that overlapped then is therefore processed once more, even if its entry is no
        // longer valid.
        opponent.IsValid = entry.IsValid || entry.LocalOffset != Vector3.Zero || opponent.LocalOverlappingCoefficient != Vector3.Zero;
        if (!opponent.IsValid)
        {
            // Has to be cleared, because GetObstacleSpeed checks IsObstacle without checking
            // IsValid.
            opponent.IsObstacle = false;
            return;
        }
        // The order matters: Classify reads IsAhead from Locate and IsObstacle, MeasureGap reads
        // the priority from Classify, EstimateTimes reads the gap, and GetFollowSpeed reads the
        // resulting TTC.
        RelativePosition relation = Locate(opponent, in entry, look.LapLength);
        UpdateObstacle(opponent, in look);
        Classify(opponent, in entry, in look, ref relation);
        MeasureGap(opponent, ref relation);
        float velocity = GetExpectedVelocity(opponent.Dynamics, in look, relation.IsInRange);
        // Negative for a car behind while driving forwards. 30 m at 20 m/s give 1.5 s.
        opponent.SiTime = look.Velocity == 0f ? float.MaxValue : relation.Distance / look.Velocity;
        EstimateTimes(opponent, in relation);
        opponent.FollowSpeed = GetFollowSpeed(opponent, in look, in relation, velocity);
        if (opponent.IsLateralOpponent)
            UpdateLateralDistance(entry.LocalOffset.X, entry.LocalOverlappingCoefficient.X);
    }

    /// <summary>
    /// Measures the distance to another car: along the own car's forward axis if the other car is near, otherwise along the racing line.
    /// </summary>
    private RelativePosition Locate(OpponentAvoidanceData opponent, in OpponentRaceData entry, float lapLength)
    {
        const float near = 10f;
        const float nearInLine = 30f;
        const float inLine = 0.8f;
        const float behindEachOther = 0.3f;
        Vector3 offset = entry.LocalOffset;
        Vector3 overlap = entry.LocalOverlappingCoefficient;
        Vector3 way = opponent.Dynamics.Position - _dynamics.Position;
        float straight = way.Length;
        float along = Vector3.Dot(_dynamics.ForwardVector, way);
        float distance;
        // Up to 30 m, the other car has to be within about 37 degrees of the own car's axis, in
        // front or behind. A distance of 0 already passes the first test, so the division is never
        // by zero.
        bool isNear = straight < near || (straight < nearInLine && MathF.Abs(along / straight) > inLine);
        float lapDistance = GetLapDistance(in entry, lapLength);
        opponent.SetMeasurementMode(isNear, along - lapDistance);
        if (isNear)
        {
            distance = along;
            // Cars whose lengths overlap count as ahead only if they are almost exactly in line.
            opponent.IsAhead = offset.Z > 0f || (overlap.Z > 0f && MathF.Abs(offset.X) < behindEachOther);
        }
        else
        {
            distance = lapDistance;
            opponent.IsAhead = distance >= 0f;
        }
        opponent.RacingLineDistanceOffset = distance;
        // One own car length stands for half of each car. With 4.5 m, a distance of 20 becomes
        // 15.5, -20 becomes -15.5, and 3 becomes 0, because the limit keeps overlapping cars from
        // changing the sign.
        float nose = opponent.IsAhead ? MathF.Max(0f, distance - _vehicleLength) : MathF.Min(0f, distance + _vehicleLength);
        opponent.NoseToTail = nose;
        opponent.LocalOffset = offset;
        opponent.LocalOverlappingCoefficient = overlap;
        opponent.RelativeLongitudinalVelocity = entry.LocalRelativeVelocity.Z;
        opponent.Distance = straight;
        return new RelativePosition { Distance = distance, NoseToTail = nose };
    }

    /// <summary>Returns the distance between the centres along the road. The race data only contains the gap between the cars.</summary>
    private float GetLapDistance(in OpponentRaceData entry, float lapLength)
    {
        // Half of each car is added away from the own car: with halves of 2.2 and 2.3 m, a gap of
        // 10 becomes 14.5 and one of -10 becomes -14.5.
        float gap = entry.RacingLineLapDistanceOffset;
        return GetShortestLapOffset(
            gap + Maths.Sign(gap) * (VehicleHalfLength + entry.Dynamics!.Collider.LocalBounds.Extents.Z),
            lapLength
        );
    }

    /// <summary>
    /// Takes the shorter way around a closed lap. On a lap of 5000 m, a car 4900 m ahead is 100 m
    /// behind, so the result is -100.
    /// </summary>
    private static float GetShortestLapOffset(float distance, float lapLength) =>
        lapLength > 0f ? distance - lapLength * MathF.Round(distance / lapLength) : distance;

    private void Classify(OpponentAvoidanceData opponent, in OpponentRaceData entry, in Look look, ref RelativePosition relation)
    {
        const float alwaysInRange = 40f;
        const float range = 200f;
        const float sameWay = 0.3f;
        const float parallel = 0.8f;
        const float almostParallel = 0.95f;
        const float lateralRange = 10f;
        const float inLine = 0.1f;
        const float almostInLine = 0.3f;
        const float secondsToLook = 1.1f;
        const float sameLaneCaution = 0.2f;
        Vector3 offset = entry.LocalOffset;
        Vector3 overlap = entry.LocalOverlappingCoefficient;
        float aside = MathF.Abs(offset.X);
        float covered = MathF.Abs(overlap.X);
        float distance = relation.Distance;
        float alignment = Vector3.Dot(_dynamics.ForwardVector, opponent.Dynamics.ForwardVector);
        // Beyond 40 m, only cars that point roughly the same way count, which leaves out oncoming
        // ones.
        bool isInRange = MathF.Abs(distance) < alwaysInRange || (alignment > sameWay && MathF.Abs(distance) < range);
        // A car that partly overlaps lengthwise has priority even if it isn't ahead.
        opponent.IsHavingPriority = opponent.IsAhead || overlap.Z is > 0f and < 1f;
        bool hasNoGap = overlap.Z > 0f || offset.Z is >= 0f and < 0.005f || relation.NoseToTail == 0f;
        bool isTouching = isInRange && opponent.IsHavingPriority && overlap.X != 0f && hasNoGap;
        bool isInFront = offset.Z > 0f || (isInRange && overlap.Z > 0.2f && aside < almostInLine);
        bool isAheadInLine = isTouching || (opponent.IsAhead && aside < inLine && isInFront);
        bool isReachedSoon = isInRange && opponent.IsAhead && distance < secondsToLook * look.Velocity;
        // Cars that are almost parallel, within about 18 degrees, pass only if their widths hardly
        // overlap. Up to about 37 degrees, the overlap doesn't matter.
        bool isOnSimilarCourse = alignment > parallel && (covered < inLine || alignment < almostParallel);
        opponent.IsCollidableOnSameLane =
            isReachedSoon
            && isOnSimilarCourse
            && opponent.RacePathfinder is { } other
            && _aiBehaviour.Pathfinder!.IsOnSameLane(other, _vehicleWidth, sameLaneCaution, out _);
        opponent.CanBeCollidedAhead = !opponent.IsObstacle && (isAheadInLine || opponent.IsCollidableOnSameLane);
        // The lap offset is wrapped first, so cars on both sides of the finish line are still
        // found: on a lap of 5000 m, 4995 becomes -5, which is within the range.
        opponent.IsLateralOpponent =
            MathF.Abs(overlap.Z) > 0.01f
            && covered < inLine
            && MathF.Abs(GetShortestLapOffset(entry.RacingLineLapDistanceOffset, look.LapLength)) < lateralRange;
        // Locate has stored the plain distance, so from here the sign tells whether the car has
        // priority.
        if (!opponent.IsHavingPriority)
            opponent.Distance = -opponent.Distance;
        relation.IsInRange = isInRange;
        relation.IsTouching = isTouching;
    }

    /// <summary>Measures the gap to another car. Drivers keep a larger distance to the local player's car.</summary>
    private void MeasureGap(OpponentAvoidanceData opponent, ref RelativePosition relation)
    {
        float keep = _raceAvoidanceSettings.FollowSafetyDistance * (opponent.Dynamics.IsHero ? 2f : 1f);
        float raw = relation.NoseToTail - keep * Maths.Sign(relation.NoseToTail);
        relation.SafetyDistance = keep;
        relation.RawGap = raw;
        // The limit keeps the sign of the side. With 2 m to keep, a nose distance of 15 gives 13,
        // while one of 1 gives a raw gap of -1 and a gap of MIN_SAFETY_DISTANCE.
        relation.Gap = opponent.IsHavingPriority ? MathF.Max(MIN_SAFETY_DISTANCE, raw) : MathF.Min(-MIN_SAFETY_DISTANCE, raw);
    }

    /// <summary>Predicts a car's velocity from its current braking.</summary>
    private float GetExpectedVelocity(Dynamics opponent, in Look look, bool isInRange)
    {
        const float slow = 10f;
        const float fast = 50f;
        const float longest = 0.5f;
        Vector3 velocity = opponent.Velocity;
        float pedal = opponent.BrakingControl.PedalPosition;
        // The braking is applied for 0 s at an own speed of 10 m/s and up to 0.5 s at 50. At 30
        // m/s, a car braking fully at -12 is expected to lose 3 m/s.
        if (isInRange && look.Velocity > slow && pedal != 0f)
        {
            // Brakes can't make the car drive backwards.
            velocity +=
                opponent.ForwardVector
                * MathF.Max(
                    -MathF.Max(0f, opponent.LongitudinalVelocity),
                    Utils.ClampedIntervalLerp(look.Velocity, slow, fast, 0f, longest) * opponent.Analyzer.MaxBrakingDeceleration * pedal
                );
        }
        // Measured along the own car's axis, so an oncoming car gets a negative velocity.
        return _dynamics.GetLocalVectorZ(velocity);
    }

    private static void EstimateTimes(OpponentAvoidanceData opponent, in RelativePosition relation)
    {
        float ttc = float.MaxValue;
        float gapTime = float.MaxValue;
        float noseTime = float.MaxValue;
        if (
            relation.IsInRange
            && relation.NoseToTail is >= 0f and < SLOW_EMERGENCY_AVOIDANCE_DISTANCE
            && opponent.Dynamics.LongitudinalVelocity < SLOW_EMERGENCY_AVOIDANCE_SPEED
        )
        {
            // A slow car shortly ahead is urgent even if the gap isn't closing. The times to
            // overtake stay at float.MaxValue.
            ttc = MIN_TTC;
        }
        else if (relation.IsInRange)
        {
            float side = opponent.IsHavingPriority ? 1f : -1f;
            float aside = opponent.LocalOffsetX;
            // Uses the larger of the latest rate and the average of the last two, so a rise counts
            // at once and a fall with a delay: 2 then 4 gives 4, but 4 then 2 gives 3.
            float rate = MathF.Max(side * (opponent.PreviousCLR + opponent.CLR) / 2f, side * opponent.CLR);
            // Without any closing rate, a car exactly in line at the minimum gap is still treated
            // as about to collide.
            if (rate == 0f && MathF.Abs(relation.Gap) == MIN_SAFETY_DISTANCE && aside == 0f)
            {
                gapTime = MIN_TTC;
                noseTime = MIN_TTC;
            }
            else if (rate > 0f)
            {
                gapTime = relation.Gap / rate;
                noseTime = relation.NoseToTail / rate;
            }
            // Touching comes before being alongside, so a car that is both gets MIN_TTC rather
            // than 0.
            ttc =
                relation.IsTouching ? MIN_TTC
                : opponent.IsLateralOpponent && MathF.Abs(aside) < 10f ? 0f
                : gapTime;
        }
        opponent.TTC = ttc;
        opponent.TimeToOvertake = gapTime;
        opponent.RawTimeToOvertake = noseTime;
    }

    private float GetFollowSpeed(OpponentAvoidanceData opponent, in Look look, in RelativePosition relation, float opponentVelocity)
    {
        float fastest = _dynamics.MaxVelocity;
        float ttc = opponent.TTC;
        // A time of 0 or less passes only for a car alongside or touching. With 0 and a positive
        // gap, ComputeFollowSpeed returns infinity, which the last line limits to the top speed.
        if (
            !opponent.CanBeCollidedAhead
            || ttc >= _avoidanceMapSettings.AvoidanceInfluenceSettings.MaxTtcToAvoid
            || (ttc <= 0f && !opponent.IsLateralOpponent && !relation.IsTouching)
        )
            return fastest;
        float speed = ComputeFollowSpeed(
            look.Braking,
            relation.Gap,
            ttc,
            opponentVelocity,
            _dynamics.GetLocalVectorZ(opponent.Dynamics.Acceleration),
            look.Acceleration,
            look.Velocity,
            opponent.IsHavingPriority
        );
        // Stay slow enough to brake in time behind the other car.
        if (opponent.IsHavingPriority && !opponent.IsLateralOpponent)
            speed = MathF.Min(speed, opponentVelocity + MathF.Sqrt(-2f * look.Braking * relation.Gap));
        // The gap was limited, so the driver is too close and falls back a little. With 2 m to
        // keep, the factor is 0.96 up to a raw gap of 0.2 m and would reach 1 at 1.4 m. Behind a
        // car at 50 m/s, 0.96 means 48 m/s.
        if (opponent.IsHavingPriority && relation.Gap != relation.RawGap)
        {
            speed = MathF.Min(
                speed,
                opponentVelocity
                    * Utils.ClampedIntervalLerp(relation.RawGap, 0.1f * relation.SafetyDistance, 0.7f * relation.SafetyDistance, 0.96f, 1f)
            );
        }
        return MathF.Min(fastest, speed);
    }

    private void UpdateLateralDistance(float aside, float overlap)
    {
        // Writes through the reference change the field itself.
        ref Vector2 distances = ref _lateralOpponentsDistances;
        // X is the distance to the left and Y to the right, both positive, so an offset of -1.8
        // lowers X to at most 1.8. With an offset of exactly 0, the sign of the overlap decides.
        if (aside < 0f || (aside == 0f && overlap < 0f))
            distances.X = MathF.Min(distances.X, -aside);
        else
            distances.Y = MathF.Min(distances.Y, aside);
    }
}
