/*
 * Shifts the path nodes, from just behind the car to the path's end, sideways to keep clear of
 * cars alongside. UpdatePathDeviation finds the side of the opponents, then walks the nodes in
 * ascending order: it works out the free corridor, picks a target distance from the racing line
 * and takes a limited step towards it. The step limit and the emergency factor carry over from
 * node to node, so the order matters. The limit also depends on how the gaps to other cars changed
 * since the previous update, which OnPathMoved stores at the end of each call.
 */
using Zorvik.Ai.Settings;

namespace Zorvik.Ai;

/// <summary>Moves the path sideways to avoid other cars. The closer they are, the faster it moves.</summary>
public sealed partial class RacePathfinder
{
    /// <summary>The limit of the path's sideways speed, before the factors for emergencies. In m/s.</summary>
    private const float MaxMoveSpeed = 5f;

    /// <summary>How far a node may aim sideways from the previous node, in metres.</summary>
    private const float MaxOffsetChange = 0.5f;

    /// <summary>
    /// Starting value for the search of the smallest radius. It lies far above the 500 m at which
    /// MustApproachOpponent can first return true, so a path without bends never forces the car
    /// towards an opponent.
    /// </summary>
    private const float MAX_CURVATURE_RADIUS = 10000f;
    /// <summary>
    /// Limits how much a gap may change between two updates. A jump of 8 m, for example when
    /// another car becomes the nearest one, counts as 3 m.
    /// </summary>
    private const float MAX_DELTA_LATERAL_DISTANCE = 3f;

    /// <param name="distanceToLeftBorder">Metres to keep from the left border to avoid other cars; 0 if no car is on the left.</param>
    /// <param name="lateralAvoidanceMaxDistance">The largest movement of a node in metres, as long as no car is close.</param>
    /// <param name="lateralMaxDecreaseDistance">The largest movement of a node in metres on the way back to the racing line.</param>
    /// <param name="lateralOpponentsDistances">Metres to the nearest car on the left and on the right.</param>
    /// <param name="targetNode">Whether the path has to reach a certain position instead of the racing line.</param>
    public void UpdatePathDeviation(
        float targetRacingLineDistance,
        bool useLateralDeviationDistance,
        float lateralDeviationDistance,
        SafePathParameters safePathParameters,
        PathAvoidanceSettings pathAvoidanceSettings,
        float distanceToLeftBorder,
        float distanceToRightBorder,
        float lateralAvoidanceMaxDistance,
        float lateralMaxDecreaseDistance,
        float emergencyAvoidanceSpeedCoef,
        Vector2 lateralOpponentsDistances,
        float lateralDeviationUpdateTime,
        bool targetNode
    )
    {
        float halfWidth = safePathParameters.vehicleHalfWith;
        float walls = safePathParameters.wallsSafetyDistance;
        float caution = safePathParameters.lateralCautionDistance;
        GetObstacleSideData(
            distanceToLeftBorder,
            distanceToRightBorder,
            lateralOpponentsDistances,
            out float side,
            out float opponentDistance
        );
        // Lower bound of the emergency factor for the whole path. With cars on both sides the
        // distance is 0, which gives the full coefficient.
        float leastHurry = GetEmergencyAvoidanceSpeedCoef(opponentDistance, caution, emergencyAvoidanceSpeedCoef);
        float sideSpeed =
            side == 0f ? 1f
            : side > 0f ? safePathParameters.rightAvoidanceSpeedCoef
            : safePathParameters.leftAvoidanceSpeedCoef;
        PathCorrection pull = GetPathCorrection(useLateralDeviationDistance, lateralDeviationDistance);
        float before = GetCrossedNodeDistance();
        float most = lateralAvoidanceMaxDistance;
        // Only rises during the loop. Once a node needs a high factor, the nodes after it move at
        // least as urgently.
        float hurry = 1f;
        float minRadius = MAX_CURVATURE_RADIUS;
        bool isHeld = false;
        int crossed = _racePath.PreviousCrossedNodeIndex;
        for (int i = FirstMovableNode; i < _racePath.NodesInPath; i++)
        {
            ref RacePathNode node = ref _racePath.Nodes[i];
            // Nodes up to the crossed one all start from the crossed node's distance, because
            // before is loaded with it ahead of the loop and is handed on unchanged. Nodes farther
            // ahead start from their own distance, which CorrectDistance adjusts if the car is far
            // from its path.
            float start = i > crossed ? CorrectDistance(ref pull, i) : before;
            float distance = start;
            if (IsTooNarrow(in node, halfWidth, walls))
            {
                // A narrow node copies the distance of the node before it, and node 0 takes
                // _previousDistanceToRacingLine. From here on, wider nodes keep their start
                // distance and take no avoidance step.
                distance = GetDistanceBefore(i);
                isHeld = true;
            }
            else if (!isHeld)
            {
                GetWidthsAhead(in node, out float left, out float right);
                RacePathfinderHelper.GetSafeLateralDistances(
                    left,
                    right,
                    distanceToLeftBorder,
                    distanceToRightBorder,
                    halfWidth,
                    walls,
                    out float a,
                    out float b
                );
                // Sorted, so that the code below can rely on low <= high whatever the order of a
                // and b.
                float low = MathF.Min(a, b);
                float high = MathF.Max(a, b);
                // The smallest radius from the crossed node up to this one, so a tight bend also
                // counts for the nodes beyond it. Bends behind the car are ignored.
                if (i >= crossed)
                    minRadius = MathF.Min(minRadius, MathF.Abs(node._racingLineItem!.CurvatureRadius));
                bool isCloser = false;
                float target;
                if (side == 0f)
                {
                    // After the first pass of the loop, the node before has already been moved, so
                    // targets between two cars build on each other along the path. Nodes 0 and 1
                    // use their own start.
                    float previous = i > 1 ? _racePath.Nodes[i - 1]._signedDistanceToRacingLine : start;
                    target = RacePathfinderHelper.ComputeSurroundedTargetRacingLineDistance(caution, low, high, previous, out _);
                }
                else if (side > 0f)
                {
                    target = GetTargetLateralDeviationDistanceRightObstacle(
                        start,
                        targetRacingLineDistance,
                        caution,
                        lateralMaxDecreaseDistance,
                        low,
                        high,
                        2f * halfWidth,
                        minRadius,
                        out _,
                        out isCloser,
                        targetNode
                    );
                }
                else
                {
                    target = GetTargetLateralDeviationDistanceLeftObstacle(
                        start,
                        targetRacingLineDistance,
                        caution,
                        lateralMaxDecreaseDistance,
                        low,
                        high,
                        2f * halfWidth,
                        minRadius,
                        out _,
                        out isCloser,
                        targetNode
                    );
                }
                // Stores the full target, before the limits on offset and step reduce the actual
                // movement.
                node._targetLateralDeviation = target;
                // Limits the bend between neighbouring nodes. With before = 1, start = 1.2 and
                // target = 3, the aim is cut to 1.5 and way is 0.3. A node that starts more than
                // 0.5 m from its neighbour is drawn back towards it, even if it is already at its
                // target.
                float way = Maths.Clamp(target, before - MaxOffsetChange, before + MaxOffsetChange) - start;
                if (way > 0f)
                {
                    ComputeEmergencyAvoidanceDataToRight(
                        caution,
                        lateralOpponentsDistances,
                        lateralDeviationUpdateTime,
                        isCloser,
                        ref most,
                        safePathParameters,
                        pathAvoidanceSettings
                    );
                }
                else
                {
                    ComputeEmergencyAvoidanceDataToLeft(
                        caution,
                        lateralOpponentsDistances,
                        lateralDeviationUpdateTime,
                        isCloser,
                        ref most,
                        safePathParameters,
                        pathAvoidanceSettings
                    );
                }
                float step = ClampLateralMaxAvoidance(most, lateralDeviationUpdateTime);
                // Metres by which the node would still miss the corridor after a normal step. With
                // low = 2, start = 0 and step = 0.5 it is 1.5. A negative value means the step is
                // enough and adds no urgency.
                float outside = way > 0f ? low - step - start : start - (high + step);
                hurry = MathF.Max(
                    hurry,
                    MathF.Max(leastHurry, GetEmergencyTargetDistanceSpeedCoef(outside, caution, emergencyAvoidanceSpeedCoef))
                );
                // The factors come after the clamp to MaxMoveSpeed, so an emergency can move the
                // path faster than that limit.
                step *= sideSpeed * hurry;
                distance = RacePathfinderHelper.GetSafeRacingLineDistancesFromWalls(
                    left,
                    right,
                    start + Maths.Clamp(way, -step, step),
                    halfWidth,
                    walls
                );
            }
            node.MoveTo(distance);
            // Hands on the distance from before the move, so MaxOffsetChange is measured against
            // the old shape of the path, not the one being built.
            before = start;
        }
        // Has to stay after the loop: it replaces the stored gaps to other cars, and the loop
        // still compares the new gaps with the old ones.
        OnPathMoved(lateralOpponentsDistances);
    }

    /// <param name="obstacleSide">-1 for a car on the left, 1 for a car on the right, 0 for cars on both sides.</param>
    public static void GetObstacleSideData(
        float distanceToLeftBorder,
        float distanceToRightBorder,
        Vector2 lateralOpponentsDistances,
        out float obstacleSide,
        out float lateralOpponentDistance
    )
    {
        // A border distance of 0 means no car on that side, so the side follows from which of the
        // two values are set.
        if (distanceToLeftBorder != 0f && distanceToRightBorder != 0f)
        {
            obstacleSide = 0f;
            lateralOpponentDistance = 0f;
        }
        else if (distanceToLeftBorder != 0f)
        {
            obstacleSide = -1f;
            lateralOpponentDistance = lateralOpponentsDistances.X;
        }
        else
        {
            // Also reached when both distances are 0: without any car, the result is the right
            // side with the right-hand gap.
            obstacleSide = 1f;
            lateralOpponentDistance = lateralOpponentsDistances.Y;
        }
    }

    /// <summary>
    /// Returns a factor for the speed of avoidance. It rises from 1 at the caution distance to the full coefficient when the cars touch.
    /// </summary>
    public static float GetEmergencyAvoidanceSpeedCoef(float distance, float lateralCautionDistance, float emergencyAvoidanceSpeedCoef)
    {
        // Squaring keeps the factor low until the cars are really close. At half the caution
        // distance and a coefficient of 3, closeness is 0.5 and the result is 1 + 2 * 0.25 = 1.5.
        // Beyond the caution distance it stays 1.
        float closeness = Utils.ClampedIntervalLerp(distance, 0f, lateralCautionDistance, 1f, 0f);
        return Maths.Lerp(1f, emergencyAvoidanceSpeedCoef, closeness * closeness);
    }

    /// <param name="emergencyDeltaPosition">Metres between the node's next position and the free part of the road.</param>
    public static float GetEmergencyTargetDistanceSpeedCoef(
        float emergencyDeltaPosition,
        float lateralCautionDistance,
        float emergencyAvoidanceSpeedCoef
    )
    {
        // A negative distance, for a node that reaches the corridor, is clamped to 0 and gives 1.
        // With 1.5 m left, a caution distance of 2 m and a coefficient of 3, the share is 0.75 and
        // the result 2.125.
        float share = Maths.Clamp01(emergencyDeltaPosition / lateralCautionDistance);
        return Maths.Lerp(1f, emergencyAvoidanceSpeedCoef, share * share);
    }

    // Return a node's target position beside another car. The node keeps the caution distance from the car if there is enough room.

    /// <param name="leftmostLateralDeviationDistance">The left limit of the corridor that the other car leaves free.</param>
    /// <param name="absCurvatureRadius">The smallest radius of the racing line between the driver's own car and the node, in metres.</param>
    public static float GetTargetLateralDeviationDistanceRightObstacle(
        float signedLateralDeviationDistance,
        float referenceLateralDeviationDistance,
        float lateralCautionDistance,
        float lateralMaxDecreaseDistance,
        float leftmostLateralDeviationDistance,
        float rightmostLateralDeviationDistance,
        float vehicleWidth,
        float absCurvatureRadius,
        out bool isTryingToStickOnRacingLine,
        out bool isGoingCloserToOpponent,
        bool targetNode
    )
    {
        float now = signedLateralDeviationDistance;
        float reference = referenceLateralDeviationDistance;
        float beside = rightmostLateralDeviationDistance - lateralCautionDistance;
        // In a corridor narrower than the caution distance, beside lies left of the corridor, so
        // its left limit is used instead.
        float limit = MathF.Max(leftmostLateralDeviationDistance, beside);
        isTryingToStickOnRacingLine = false;
        isGoingCloserToOpponent = false;
        // Too close to the other car: retreat to the limit, or directly to the reference if that
        // lies even farther left.
        if (now > limit)
            return MathF.Min(limit, reference);
        // The reference can be reached without entering the caution distance, so the node returns
        // to it by at most lateralMaxDecreaseDistance at a time.
        if (reference <= limit && now >= leftmostLateralDeviationDistance)
        {
            isTryingToStickOnRacingLine = true;
            return Maths.Clamp(Maths.MoveTowards(now, reference, lateralMaxDecreaseDistance), leftmostLateralDeviationDistance, beside);
        }
        // Spare room on the left beyond the caution distance. The node stays where it is if there
        // is some, unless it has to reach a target on its right or a bend is too tight for that
        // room. With a corridor from -4 to 3, a caution distance of 1, now = 0 and reference = 3,
        // the room is 3 m: a radius of 1000 m returns 0, one of 300 m returns 2.
        float room = now - leftmostLateralDeviationDistance - lateralCautionDistance;
        bool mustReachTarget = targetNode && now < reference;
        if (room >= 0f && !mustReachTarget && !MustApproachOpponent(room, absCurvatureRadius))
            return now;
        isGoingCloserToOpponent = beside > now;
        return MathF.Max(beside, now);
    }

    /// <summary>
    /// Mirrors the case of a car on the right. Negating the distances swaps left and right, so the
    /// two corridor limits also change places, and the result is negated back. The radius is
    /// absolute and stays as it is. Changes to the rules belong in the other method, so that both
    /// sides behave alike.
    /// </summary>
    public static float GetTargetLateralDeviationDistanceLeftObstacle(
        float signedLateralDeviationDistance,
        float referenceLateralDeviationDistance,
        float lateralCautionDistance,
        float lateralMaxDecreaseDistance,
        float leftmostLateralDeviationDistance,
        float rightmostLateralDeviationDistance,
        float vehicleWidth,
        float absCurvatureRadius,
        out bool isTryingToStickOnRacingLine,
        out bool isGoingCloserToOpponent,
        bool targetNode
    ) =>
        -GetTargetLateralDeviationDistanceRightObstacle(
            -signedLateralDeviationDistance,
            -referenceLateralDeviationDistance,
            lateralCautionDistance,
            lateralMaxDecreaseDistance,
            -rightmostLateralDeviationDistance,
            -leftmostLateralDeviationDistance,
            vehicleWidth,
            absCurvatureRadius,
            out isTryingToStickOnRacingLine,
            out isGoingCloserToOpponent,
            targetNode
        );

    /// <summary>
    /// The less room there is, the gentler the bend that already sends the car closer to its
    /// opponent.
    /// </summary>
    public static bool MustApproachOpponent(float availableLateralDistance, float absCurvatureRadius) =>
        absCurvatureRadius < GetMinCurvatureRadiusToApproachOpponent(MathF.Abs(availableLateralDistance));

    /// <summary>
    /// The interval runs backwards: 1 m or less gives 500 m, 10 m or more gives 150 m, and 5.5 m,
    /// halfway, gives 325 m.
    /// </summary>
    public static float GetMinCurvatureRadiusToApproachOpponent(float absAvailableLateralDistance) =>
        Utils.ClampedIntervalLerp(absAvailableLateralDistance, 10f, 1f, 150f, 500f);

    // Make the path move faster when another car is close.

    /// <param name="lateralAvoidanceMaxDistance">The largest movement of a node. It is only increased, never reduced.</param>
    public void ComputeEmergencyAvoidanceDataToRight(
        float lateralCautionDistance,
        Vector2 lateralOpponentsDistances,
        float lateralDeviationUpdateTime,
        bool isGoingCloserToOpponent,
        ref float lateralAvoidanceMaxDistance,
        SafePathParameters safePathParameters,
        PathAvoidanceSettings pathAvoidanceSettings
    ) =>
        IncreaseMoveSpeed(
            lateralOpponentsDistances.X,
            _previousLateralOpponentsDistances.X,
            lateralCautionDistance,
            lateralDeviationUpdateTime,
            isGoingCloserToOpponent,
            ref lateralAvoidanceMaxDistance,
            pathAvoidanceSettings
        );

    /// <summary>
    /// Uses the Y components, so the gap to the car on the right drives a move to the left.
    /// </summary>
    public void ComputeEmergencyAvoidanceDataToLeft(
        float lateralCautionDistance,
        Vector2 lateralOpponentsDistances,
        float lateralDeviationUpdateTime,
        bool isGoingCloserToOpponent,
        ref float lateralAvoidanceMaxDistance,
        SafePathParameters safePathParameters,
        PathAvoidanceSettings pathAvoidanceSettings
    ) =>
        IncreaseMoveSpeed(
            lateralOpponentsDistances.Y,
            _previousLateralOpponentsDistances.Y,
            lateralCautionDistance,
            lateralDeviationUpdateTime,
            isGoingCloserToOpponent,
            ref lateralAvoidanceMaxDistance,
            pathAvoidanceSettings
        );

    /// <summary>
    /// Turns the speed limit into a distance for one update: with 0.1 s between updates, a node
    /// moves at most 0.5 m before the emergency factors.
    /// </summary>
    public static float ClampLateralMaxAvoidance(float lateralMaxAvoidance, float lateralDeviationUpdateTime) =>
        MathF.Min(lateralMaxAvoidance, MaxMoveSpeed * lateralDeviationUpdateTime);

    private static void IncreaseMoveSpeed(
        float opponent,
        float previousOpponent,
        float caution,
        float time,
        bool isGoingCloser,
        ref float mostMove,
        PathAvoidanceSettings settings
    )
    {
        // Without an earlier gap there is no change to measure. The subtraction below would give
        // the full 3 m and look like a car closing in fast.
        if (previousOpponent == float.MaxValue)
            return;
        Vector2 approaching = settings.ApproachingLateralCautionDistanceCoefRange * caution;
        Vector2 avoiding = settings.AvoidingLateralCautionDistanceCoefRange * caution;
        if (isGoingCloser && opponent < approaching.Y)
        {
            float coef = Utils.ClampedIntervalLerp(
                opponent,
                approaching.X,
                approaching.Y,
                settings.ApproachingEmergencyCoefRange.X,
                settings.ApproachingEmergencyCoefRange.Y
            );
            // Counts only a gap that has grown. If it has shrunk, the product is negative for a
            // positive coef, and the maximum keeps the present limit.
            mostMove = MathF.Max(mostMove, coef * MathF.Min(opponent - previousOpponent, MAX_DELTA_LATERAL_DISTANCE) / time);
        }
        else if (opponent < avoiding.Y)
        {
            float coef = Utils.ClampedIntervalLerp(
                opponent,
                avoiding.X,
                avoiding.Y,
                settings.AvoidingEmergencyCoefRange.X,
                settings.AvoidingEmergencyCoefRange.Y
            );
            float bonus = Utils.ClampedIntervalLerp(
                opponent,
                settings.EmergencyBonusMinDistance,
                caution,
                settings.EmergencyBonusCoefRange.X,
                settings.EmergencyBonusCoefRange.Y
            );
            // Here a shrinking gap counts: from 2 m to 1.5 m gives 0.5 m. The caller passes the
            // same variable for each node, so the bonus multiplies again with every node that gets
            // here, until ClampLateralMaxAvoidance caps the step.
            mostMove = MathF.Max(bonus * mostMove, coef * MathF.Min(previousOpponent - opponent, MAX_DELTA_LATERAL_DISTANCE) / time);
        }
    }
}
