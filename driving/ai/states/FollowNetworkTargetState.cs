/*
 * Moves the car's path sideways towards a reference offset from the racing line, and adapts its
 * speed to the other player's game. UpdatePathToFollowTarget requests a path if there is none, and
 * otherwise shifts the existing one when an update is due. FollowPathToFollowTarget then steers
 * along that path and passes the speed that the road allows through GetSyncedAnticipatedVelocity.
 * This also changes the car's extra acceleration and damping, which keep their values until the
 * state is left or the driver stops.
 */
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Drives the opponent's car in an online duel, and keeps it close to its position in the opponent's game.</summary>
public abstract partial class FollowNetworkTargetState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId)
    where T : FollowNetworkTargetStateSettings
{
    /// <summary>
    /// Must exist before this state drives, unlike in IsNetworkCurrentState, which accepts null.
    /// </summary>
    protected AiNetworkSynchronizationData SynchronizationData => AiBehaviour.AiNetworkSynchronizationData!;

    /// <summary>
    /// ComputeLateralSynchronizationCancelPosition moves this offset towards 0 step by step, so a
    /// value kept from an earlier run would pull the car aside.
    /// </summary>
    public override void OnStart() => _lastSyncedLateralDeviationDistance = 0f;

    /// <summary>
    /// Also called while another state drives. The car's acceleration and damping are then left
    /// alone, because only a state that changed them resets them.
    /// </summary>
    public override void OnStop() => StopSpeedSynchronization();

    public override void OnExitState() => StopSpeedSynchronization();

    /// <summary>Updates the path to the target. Returns false if there is no path.</summary>
    protected bool UpdatePathToFollowTarget(Vector3 targetPosition, float referenceLateralDeviationDistance, float time)
    {
        float caution = AvoidanceSystem.LateralMinSafetyDistance;
        if (PathFinder.IsPathInvalid)
            return RequestPathToFollowTarget(targetPosition, referenceLateralDeviationDistance, time, caution, useAvoidance: !IsFaked);
        // A faked car keeps the offset and braking speeds that its path got when it was requested.
        if (IsFaked)
            return true;
        if (PathFinder.CanUpdateLateralDeviation(time))
        {
            // The returned time step scales the sideways movement: at 2 m/s, a step of 0.1 s
            // allows 0.2 m. Before a standing start, the path isn't shifted here.
            float span = PathFinder.OnPathDeviationUpdated(time);
            if (!IsInStartRaceContext(time))
                UpdateDeviationToFollowTarget(targetPosition, referenceLateralDeviationDistance, caution, span);
        }
        RefreshBrakingPointsVelocity(time);
        return true;
    }

    protected bool RequestPathToFollowTarget(
        Vector3 targetPosition,
        float referenceLateralDeviationDistance,
        float time,
        float lateralCautionDistance,
        bool useAvoidance
    )
    {
        // Only a path that was driven to its end is continued. After any other invalidity, this is
        // false.
        bool goesOn = PathFinder.InvalidityType == RacePathfinder.PathInvalidityType.EndReached;
        // The exact comparison holds only for a request at time 0 itself. On failure, neither the
        // offset nor the braking speeds are touched.
        if (!PathFinder.RequestContinuousPath(targetPosition, goesOn, isFirstPath: !useAvoidance && time == START_TIME))
            return false;
        float span = PathFinder.OnPathDeviationUpdated(time);
        if (!useAvoidance)
        {
            MoveFreely(referenceLateralDeviationDistance, span);
        }
        else if (IsInStartRaceContext(time))
        {
            // Before a standing start, the reference offset and the corridor between other cars
            // are ignored.
            PathFinder.UpdateStartPathDeviation(
                span * StateSettings.LateralDistanceDecreaseSpeed,
                AvoidanceSystem.VehicleHalfWidth,
                PathFinder.WallsSafetyDistance
            );
        }
        else
        {
            UpdateDeviationToFollowTarget(targetPosition, referenceLateralDeviationDistance, lateralCautionDistance, span);
        }
        // Comes after the sideways shift in all three cases, so the speeds are computed for the
        // path as it will be driven.
        UpdateBrakingPointsVelocity(time);
        return true;
    }

    /// <param name="lateralDeviationUpdateTime">The time step of the path's sideways movement, in seconds.</param>
    protected void UpdateDeviationToFollowTarget(
        Vector3 targetPosition,
        float referenceLateralDeviationDistance,
        float lateralCautionDistance,
        float lateralDeviationUpdateTime
    )
    {
        float halfWidth = AvoidanceSystem.VehicleHalfWidth;
        bool hasCorridor = AvoidanceSystem.FindPathCorridor(
            targetPosition,
            halfWidth,
            mapIndex: 0,
            StateSettings.PathMinAvoidanceInfluence,
            out float left,
            out float right,
            out _
        );
        // Without a corridor, the path still moves towards the reference offset, but by the rules
        // for a road without obstacles.
        if (!hasCorridor)
        {
            MoveFreely(referenceLateralDeviationDistance, lateralDeviationUpdateTime);
            return;
        }
        // Both speeds are multiplied by the time step, so they arrive as distances in metres,
        // while the emergency coefficient is passed unscaled.
        PathFinder.UpdatePathDeviation(
            referenceLateralDeviationDistance,
            useLateralDeviationDistance: false,
            lateralDeviationDistance: 0f,
            GetSafePathParameters(halfWidth, lateralCautionDistance),
            StateSettings.PathAvoidanceSettings,
            left,
            right,
            StateSettings.LateralFastMoveSpeed * lateralDeviationUpdateTime,
            StateSettings.LateralDistanceDecreaseSpeed * lateralDeviationUpdateTime,
            StateSettings.EmergencyLateralSpeedCoef,
            AvoidanceSystem.LateralOpponentsDistances,
            lateralDeviationUpdateTime,
            targetNode: true
        );
    }

    protected bool FollowPathToFollowTarget(float currentTime, float deltaTime, float extraBrakingDistanceCoef)
    {
        // Steering comes first because it returns the path target from which the speed is
        // determined.
        RacePathTarget target = SteerAlongPath(deltaTime);
        bool isKnown = GetAnticipatedVelocityToFollowTarget(target, currentTime, out float velocity, extraBrakingDistanceCoef);
        return SetAnticipatedVelocity(target, velocity, isKnown, deltaTime);
    }

    /// <summary>
    /// The result tells only whether the default speed calculation succeeded; synchronization
    /// doesn't change it. With a road speed of 50 and a coefficient of 1.1, a car that is behind
    /// can get 55 outside bends, but at most 50 in them. Call it once per decision, since it also
    /// writes to the car's dynamics.
    /// </summary>
    protected bool GetAnticipatedVelocityToFollowTarget(
        RacePathTarget target,
        float time,
        out float anticipatedMaxVelocity,
        float extraBrakingDistanceCoef
    )
    {
        bool isKnown = GetDefaultAnticipatedVelocity(target, time, out anticipatedMaxVelocity, extraBrakingDistanceCoef);
        anticipatedMaxVelocity = GetSyncedAnticipatedVelocity(anticipatedMaxVelocity);
        return isKnown;
    }

    /// <summary>
    /// Passes speed and time step separately, whereas UpdatePathDeviation gets their product.
    /// </summary>
    private void MoveFreely(float referenceLateralDeviationDistance, float span) =>
        UpdateDeviationNoObstacles(
            referenceLateralDeviationDistance,
            useLateralDeviationDistance: false,
            lateralDeviationDistance: 0f,
            StateSettings.LateralDistanceDecreaseSpeed,
            span,
            AvoidanceSystem.VehicleHalfWidth,
            AvoidanceSystem.LateralOpponentsDistances,
            checkStraightCurve: false
        );
}
