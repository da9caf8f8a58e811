/*
 * Runs the sideways part of an overtaking manoeuvre, computes the speed for following other cars,
 * and collects the cars worth overtaking. UpdateOvertakingPath asks the OvertakingHandler for a
 * position and checks its corridor; FollowCorridor then requests a new path or shifts the current
 * one, while an unsafe corridor leads to cancellation. The sideways update stores whether the
 * driver is still changing lane, and ComputeOvertakingFollowingData reads this to choose the
 * urgency of speed changes. Init or OnStart must run before the handler is used, because
 * ResetOvertakingData creates it.
 */
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Overtakes slower cars.</summary>
public abstract partial class OvertakingState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId)
    where T : OvertakingStateSettings
{
    /// <summary>
    /// Marks a time that isn't set. It is only assigned, not computed, so an exact comparison
    /// works. It must be tested before subtracting, since the elapsed time from it would be huge
    /// and exceed any timeout.
    /// </summary>
    private const float Never = float.MinValue;

    /// <summary>Seconds for which the corridor may look too narrow before the driver cancels.</summary>
    private const float NarrowPathTimeout = 0.2f;

    /// <summary>
    /// Null until ResetOvertakingData creates it, and null again after Delete.
    /// </summary>
    private OvertakingHandler? _overtakingHandler;

    // In seconds of the driver's clock.
    private float _previousPriorityUpdateTime = Never;
    /// <summary>
    /// The start of the current unbroken spell without a safe corridor, or Never when no such spell
    /// is being timed.
    /// </summary>
    private float _overtakingCancelStartTime = Never;

    /// <summary>Whether the driver is still moving sideways to overtake, and no car is alongside yet.</summary>
    private bool _isChangingLane;

    /// <summary>
    /// The null-forgiving operator does no check at run time, so this returns null before Init or
    /// OnStart and after Delete.
    /// </summary>
    public OvertakingHandler OvertakingHandler => _overtakingHandler!;

    /// <summary>The reason why the driver last cancelled overtaking.</summary>
    public CancellationReason LastCancellation { get; private set; }

    /// <summary>The end of the last overtaking manoeuvre, in seconds of the driver's clock.</summary>
    public float PreviousOvertakingEndTime { get; set; } = Never;

    public override void Init()
    {
        base.Init();
        ResetOvertakingData();
    }

    public override void OnStart() => ResetOvertakingData();

    public override void OnEnterState()
    {
        base.OnEnterState();
        _previousPriorityUpdateTime = 0f;
        if (AiBehaviour.DebugData is { } debug)
            RecordStart(debug, OvertakingHandler.CurrentOvertakingTarget?.OpponentAvoidanceData);
    }

    /// <summary>
    /// Dropping the target here means a later entry needs a newly chosen one. The end time is kept
    /// until ResetOvertakingData clears it.
    /// </summary>
    public override void OnExitState()
    {
        OvertakingHandler.Reset();
        _lastComputedPriorityCoef = 0f;
        PreviousOvertakingEndTime = AiBehaviour.DynamicsTime;
    }

    /// <summary>
    /// The null-conditional call lets this run without a handler. Clearing the field makes a later
    /// ResetOvertakingData create a new handler instead of reusing the deleted one.
    /// </summary>
    public override void Delete()
    {
        base.Delete();
        _overtakingHandler?.Delete();
        _overtakingHandler = null;
    }

    /// <summary>
    /// Reuses an existing handler, so references to it stay valid across resets.
    /// </summary>
    public virtual void ResetOvertakingData()
    {
        _overtakingCancelStartTime = Never;
        _previousPriorityUpdateTime = Never;
        PreviousOvertakingEndTime = Never;
        _lastComputedPriorityCoef = 0f;
        if (_overtakingHandler is null)
            _overtakingHandler = new OvertakingHandler(AiBehaviour);
        else
            _overtakingHandler.Reset();
    }

    public bool IsOvertakingTarget(Dynamics opponent) => OvertakingHandler.IsOvertakingTarget(opponent);

    /// <summary>Returns the metres to keep free beside the other car.</summary>
    protected float GetOvertakingLateralCautionDistance() =>
        AvoidanceSystem.LateralMinSafetyDistance * StateSettings.OvertakingLateralCautionCoef;

    /// <summary>Moves the path past the other car, or cancels overtaking. Returns false if there is no path.</summary>
    protected bool UpdateOvertakingPath(Vector3 vehiclePosition, float time)
    {
        float caution = GetOvertakingLateralCautionDistance();
        if (OvertakingHandler.HasOvertakingTargetChanged)
        {
            bool canOvertake = OvertakingHandler.OnOvertakingTargetChanged(
                StateSettings.MaxOvertakingCorridorAvoidance,
                StateSettings.OvertakingLateralCautionCoef,
                StateSettings.TimeToCheckAhead,
                out CancellationReason reason
            );
            // The method doesn't return here; the search below still runs in this update.
            if (!canOvertake)
                CancelOvertaking(reason);
        }
        bool isFound = OvertakingHandler.TryFindOvertakingPosition(
            vehiclePosition,
            StateSettings.MaxOvertakingCorridorAvoidance,
            caution,
            out Vector3 position,
            out float width,
            out float fromOppositeBorder
        );
        // The corridor check needs the border distance from the search, so it must run only after
        // a position was found.
        bool isSafe =
            isFound
            && OvertakingHandler.IsOvertakingCorridorSafe(
                fromOppositeBorder,
                StateSettings.StraightLineOvertakingDistance,
                StateSettings.TimeToCheckAhead,
                StateSettings.OvertakingLateralCautionCoef
            );
        if (isSafe)
        {
            // Narrow moments don't add up: 0.15 s of narrow road, one safe update and another 0.15
            // s don't cancel overtaking.
            _overtakingCancelStartTime = Never;
            return FollowCorridor(position, time, caution);
        }
        // The timer starts at the first failing update. It also restarts if the clock has gone
        // back, because a negative elapsed time would otherwise delay the cancellation.
        if (_overtakingCancelStartTime == Never || time < _overtakingCancelStartTime)
            _overtakingCancelStartTime = time;
        // If the corridor fails from 12.0 s on, the driver waits at 12.1 s and cancels at 12.3 s.
        // A width that doesn't exceed half the car's width cancels at once, even in the first
        // failing update.
        if (time - _overtakingCancelStartTime > NarrowPathTimeout)
            CancelOvertaking(isFound ? CancellationReason.PathGoingThin : CancellationReason.ObsoleteOvertaking);
        else if (width <= AvoidanceSystem.VehicleHalfWidth)
            CancelOvertaking(CancellationReason.Danger);
        // Also true after a cancellation or while waiting, when the path is left as it was. False
        // comes only from a failed path request in FollowCorridor.
        return true;
    }

    protected bool RequestOvertakingPath(Vector3 overtakingPosition, float time, float lateralCautionDistance)
    {
        // Only a path that ran out at its end is requested as a continuation; other kinds of
        // invalidity aren't.
        bool goesOn = PathFinder.InvalidityType == RacePathfinder.PathInvalidityType.EndReached;
        if (!PathFinder.RequestContinuousPath(overtakingPosition, goesOn, isFirstPath: false))
            return false;
        UpdatePossibleOvertakingDeviation(overtakingPosition, lateralCautionDistance, PathFinder.OnPathDeviationUpdated(time));
        return true;
    }

    /// <param name="lateralDeviationUpdateTime">The time step of the path's sideways movement, in seconds.</param>
    protected void UpdatePossibleOvertakingDeviation(
        Vector3 overtakingPosition,
        float lateralCautionDistance,
        float lateralDeviationUpdateTime
    )
    {
        const float hurry = 1.2f;
        bool hasCorridor = CheckOvertakingObstacles(
            overtakingPosition,
            mapIndex: 0,
            StateSettings.MaxOvertakingCorridorAvoidance,
            out float left,
            out float right,
            out bool isLateralAvoidance
        );
        if (!hasCorridor)
        {
            // Without a corridor, the path moves back towards zero deviation. Callers aren't told,
            // so RequestOvertakingPath still returns true.
            ReturnTowards(0f, Dynamics.Position, lateralDeviationUpdateTime);
            return;
        }
        _isChangingLane = !isLateralAvoidance;
        // Speed times time step gives the largest sideways move for this update. With a speed of 2
        // and a step of 0.05 s it is 0.1, or 0.12 while changing lane.
        float move = StateSettings.LateralFastMoveSpeed * lateralDeviationUpdateTime * (_isChangingLane ? hurry : 1f);
        PathFinder.UpdatePathDeviation(
            0f,
            useLateralDeviationDistance: true,
            GetLateralDistance(Dynamics.Position),
            GetSafePathParameters(AvoidanceSystem.VehicleHalfWidth, lateralCautionDistance),
            StateSettings.PathAvoidanceSettings,
            left,
            right,
            move,
            StateSettings.LateralDistanceDecreaseSpeed * lateralDeviationUpdateTime,
            StateSettings.EmergencyLateralSpeedCoef,
            AvoidanceSystem.LateralOpponentsDistances,
            lateralDeviationUpdateTime,
            targetNode: false
        );
    }

    protected bool CheckOvertakingObstacles(
        Vector3 overtakingPosition,
        int mapIndex,
        float minAvoidance,
        out float leftDistance,
        out float rightDistance,
        out bool isLateralAvoidance
    )
    {
        bool hasCorridor = AvoidanceSystem.FindPathCorridor(
            overtakingPosition,
            AvoidanceSystem.VehicleHalfWidth,
            mapIndex,
            minAvoidance,
            out leftDistance,
            out rightDistance,
            out isLateralAvoidance
        );
        if (!hasCorridor)
            return false;
        // The borders can reduce a corridor that is free of cars, so the test for zero must come
        // afterwards. One usable side is enough: 0 on the left and 1.5 on the right is still a
        // corridor.
        CheckDistancesToRoadBorders(ref leftDistance, ref rightDistance);
        return leftDistance != 0f || rightDistance != 0f;
    }

    /// <summary>
    /// Doesn't leave the state or set PreviousOvertakingEndTime, which OnExitState does. Clearing
    /// the timer gives the next attempt the full timeout.
    /// </summary>
    protected void CancelOvertaking(CancellationReason cancellationReason)
    {
        OvertakingHandler.OnOvertakingCancelled();
        LastCancellation = cancellationReason;
        _lastComputedPriorityCoef = 0f;
        _overtakingCancelStartTime = Never;
        AiBehaviour.DebugData?.AddOvertakingCancelledEvent(cancellationReason);
    }

    /// <summary>Computes the speed for following other cars. The car that is being overtaken only counts if it is close and in the way.</summary>
    protected void ComputeOvertakingFollowingData(float time)
    {
        const float least = 0.01f;
        const float whileMovingOver = 5f;
        float speed = AvoidanceSystem.FollowSpeed;
        float emergency = StateSettings.FollowSpeedEmergencyCoef;
        if (AvoidanceSystem.FollowedOpponent is not { } followed)
        {
            AiData.UpdateFollowSpeed(speed, 1f, time);
            return;
        }
        float ttc = followed.TTC;
        // Only the current target gets this treatment. Another followed car, or a target that is
        // close and in the way, keeps its own time to collision and the normal limit.
        if (followed == OvertakingHandler.CurrentOvertakingTarget?.OpponentAvoidanceData && CanPassWithoutSlowing(followed))
        {
            AvoidanceSystem.GetFollowedOpponentData(followed, out speed, out OpponentAvoidanceData? other);
            if (other is not null)
            {
                ttc = other.TTC;
            }
            else if (_isChangingLane && followed.AiBehaviour?.AiData is not { IsShownBrakingBeforeCurve: true })
            {
                AiData.UpdateFollowSpeed(
                    speed,
                    Maths.Clamp(followed.TimeToOvertake * emergency * whileMovingOver, least, 2f * StateSettings.MaxFollowSpeedEmergency),
                    time
                );
                // Returning keeps the final update from replacing this urgency, which may reach
                // twice the normal limit.
                return;
            }
        }
        // With a coefficient of 0.2, a time of 3 s gives 0.6, if the limit allows it. A negative
        // time gives 0.01.
        AiData.UpdateFollowSpeed(speed, Maths.Clamp(ttc * emergency, least, StateSettings.MaxFollowSpeedEmergency), time);
    }

    /// <summary>Finds the cars that are worth overtaking.</summary>
    /// <param name="maxTTC">A car ahead is a candidate if the driver will reach it within this time, in seconds.</param>
    protected bool GetOvertakingCandidates(float maxTTC, OvertakingCandidatesDataContainer? overtakingCandidatesDataContainer)
    {
        const float behind = -10f;
        if (overtakingCandidatesDataContainer is null || AvoidanceSystem.OpponentsAvoidanceData is not { } opponents)
            return false;
        for (int i = 0; i < opponents.Length; i++)
        {
            OpponentAvoidanceData opponent = opponents[i];
            if (!opponent.IsValid || opponent.IsLateralOpponent || opponent.IsObstacle)
                continue;
            bool isInTheWay = opponent.IsHavingPriority && opponent.TTC >= 0f && opponent.TTC <= maxTTC;
            // The estimate needs a value here because the conditions below may stop before
            // TryEstimatePass runs. A car in the way is added even if no pass could be estimated.
            StraightLineOvertakingData estimate = StraightLineOvertakingData.INVALID;
            bool isPossible = opponent.RacingLineDistanceOffset >= behind && IsNear(opponent) && TryEstimatePass(opponent, out estimate);
            if (isInTheWay || isPossible)
                overtakingCandidatesDataContainer.AddCandidateFromOpponentIndex(i).UpdateStraightLineOvertakingData(estimate);
        }
        // The container isn't cleared here, so candidates that it already held count as well.
        return overtakingCandidatesDataContainer.CurrentOvertakingCandidatesCount > 0;
    }

    protected float GetBrakingDistanceToBrakingPoint(float longitudinalVelocity, RacePathBrakingPoint brakingPoint) =>
        ComputeBrakingDistance(
            longitudinalVelocity,
            AiBehaviour.MaxBrakingDeceleration,
            brakingPoint.Velocity,
            StateSettings.BrakingPointsDistanceMultiplier
        );

    private bool FollowCorridor(Vector3 position, float time, float caution)
    {
        bool hasPath = true;
        if (PathFinder.IsPathInvalid)
        {
            // The request also updates the deviation, so the other branch must not run in the same
            // update.
            hasPath = RequestOvertakingPath(position, time, caution);
            if (hasPath)
                UpdateBrakingPointsVelocity(time);
        }
        else if (PathFinder.CanUpdateLateralDeviation(time))
        {
            UpdatePossibleOvertakingDeviation(position, caution, PathFinder.OnPathDeviationUpdated(time));
        }
        RefreshBrakingPointsVelocity(time);
        return hasPath;
    }

    /// <summary>Returns whether the driver can pass without slowing down: the other car isn't directly ahead, or is still far enough away.</summary>
    private bool CanPassWithoutSlowing(OpponentAvoidanceData target)
    {
        float overlap = target.LocalOverlappingCoefficient.X;
        Vector2 range = StateSettings.OvertakingReducedCautionLateralOverlappingCoefRange;
        Vector2 times = StateSettings.OvertakingReducedCautionDistanceCoefRange;
        // The required time depends on the overlap, whichever side it is on. With an overlap range
        // of 0.2 to 1 and times of 0.5 to 2.5 s, an overlap of -0.6 needs 1.5 s. No overlap needs
        // no time at all.
        return overlap == 0f
            || Utils.ClampedIntervalLerp(MathF.Abs(overlap), range.X, range.Y, times.X, times.Y) <= target.RawTimeToOvertake;
    }

    private bool IsNear(OpponentAvoidanceData opponent)
    {
        const float range = 30f;
        // The lower bound is included and the upper one isn't. With an overtaking distance of 15,
        // a value of -15 passes and 30 doesn't.
        return opponent.NoseToTail >= -StateSettings.StraightLineOvertakingDistance && opponent.NoseToTail < range;
    }

    private bool TryEstimatePass(OpponentAvoidanceData opponent, out StraightLineOvertakingData estimate)
    {
        const float longest = 10f;
        const float step = 0.2f;
        return OvertakingHandler.TryGetStraightLineOvertakingExtrapolatedData(
            Dynamics,
            opponent.Dynamics,
            opponent.NoseToTail,
            StateSettings.StraightLineOvertakingDistance,
            out estimate,
            longest,
            step
        );
    }

    private void RecordStart(AiDebugData debug, OpponentAvoidanceData? opponent)
    {
        // Stays null without an opponent, without avoidance debug data or without an entry for the
        // car; the recorded name is then empty.
        DebugOpponentAvoidanceData? shown = null;
        if (opponent is not null)
            AvoidanceSystem.DebugData?.DebugDynamicsToOpponentData.TryGetValue(opponent.Dynamics, out shown);
        debug.AddOvertakingStartData(opponent, shown?.Name ?? "", OvertakingHandler.OvertakingCandidatesDataContainer);
    }
}
