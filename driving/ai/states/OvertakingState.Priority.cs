namespace Zorvik.Ai;

/// <summary>Computes the priority of starting to overtake, and of continuing.</summary>
public abstract partial class OvertakingState<T>
{
    /// <summary>From this priority on, a driver tries to overtake the same car again without waiting.</summary>
    private const float RetryPriority = 90f;

    /// <summary>Cars slower than this, in m/s, count as crawling.</summary>
    private const float MaxSlowSpeed = 10f;

    /// <summary>The last computed priority, without the bonus that this state gets while it is active.</summary>
    private float _lastComputedPriorityCoef;

    protected bool CanComputeOvertakingPriorityCoef(float time) =>
        !IsFaked && AiBehaviour.IsControlledByAi && (AiData.HasJustStartedSlowingDown || !IsInStartRaceContext(time));

    /// <summary>Returns a bonus on the priority, for example if DRS is available.</summary>
    protected virtual float GetPriorityBonus() => 0f;

    protected float GetOvertakingPriorityCoef(float time, bool isActive, bool forceUpdate)
    {
        if (!forceUpdate && !CanComputeOvertakingPriorityCoef(time))
            return 0f;
        if (TryStartPriorityUpdate(time))
        {
            _lastComputedPriorityCoef = ComputeOvertakingPriorityCoef(isActive);
        }
        else if (!isActive && HasNoReachableTarget())
        {
            return 0f;
        }
        return _lastComputedPriorityCoef + (isActive ? StateSettings.ActiveStatePriority : 0f);
    }

    private bool HasNoReachableTarget() =>
        OvertakingHandler.OvertakingCandidatesDataContainer is { CurrentOvertakingCandidatesCount: 0 }
        || OvertakingHandler.CurrentOvertakingTarget?.OpponentAvoidanceData is { TimeToOvertake: float.MaxValue };

    protected float ComputeOvertakingPriorityCoef(bool isActive) =>
        isActive ? ComputeOngoingOvertakingPriority(isDefault: false) : ComputeConsideredOvertakingPriority();

    /// <summary>Returns whether it is time to update the priority. After a rewind, also sets the stored times back.</summary>
    private bool TryStartPriorityUpdate(float time)
    {
        if (time < _previousPriorityUpdateTime)
        {
            _previousPriorityUpdateTime = time;
            if (PreviousOvertakingEndTime >= 0f)
                PreviousOvertakingEndTime = time;
        }
        if (time - _previousPriorityUpdateTime < StateSettings.OvertakingPriorityUpdatePeriod)
            return false;
        _previousPriorityUpdateTime = time;
        return true;
    }

    /// <summary>Chooses the car to overtake, and the side. Returns the priority; 0 if no car is worth overtaking.</summary>
    private float ComputeConsideredOvertakingPriority()
    {
        if (
            !TryFindBestCandidate(isDefault: false, out float best, out OvertakingCandidateData? chosen, out OvertakingCorridorResults way)
            || chosen is null
        )
            return 0f;
        OvertakingHandler.TryChangeOvertakingTarget(chosen, isOvertakingStarting: true);
        UpdateOvertakingSide(chosen, way);
        return best + GetPriorityBonus();
    }

    /// <param name="isDefault">Whether to use the simpler rules of <see cref="GetDefaultOvertakingPriorityCoef"/>.</param>
    /// <param name="chosen">Null if no car is worth overtaking now. This can happen even if the method returns true.</param>
    /// <returns>False if there are no cars to consider, or no room to overtake.</returns>
    private bool TryFindBestCandidate(
        bool isDefault,
        out float best,
        out OvertakingCandidateData? chosen,
        out OvertakingCorridorResults way
    )
    {
        best = 0f;
        chosen = null;
        way = OvertakingCorridorResults.Null;
        OvertakingHandler handler = OvertakingHandler;
        // The handler may have been created before there was data about the other cars.
        if (handler.OvertakingCandidatesDataContainer is null)
            handler.Reset();
        OvertakingCandidatesDataContainer? container = handler.OvertakingCandidatesDataContainer;
        float minWidth = handler.GetOvertakingMinWidth(StateSettings.OvertakingLateralCautionCoef);
        if (!GetOvertakingCandidates(StateSettings.MinTtcToStartOvertake, container))
            return false;
        bool hasClearPath = AvoidanceSystem.FindClearPathForOvertaking(
            AvoidanceSystem.VehicleWidth,
            StateSettings.MaxOvertakingCorridorAvoidance,
            out float left,
            out float leftOffset,
            out float right,
            out float rightOffset
        );
        if (!hasClearPath || !handler.ComputeDistancesToCheck(StateSettings.TimeToCheckAhead))
            return false;
        if (!handler.GetAvailableOvertakingCorridors(right, rightOffset, left, leftOffset, minWidth))
            return false;
        float room = GetDistanceToBraking();
        for (int i = 0; i < handler.CorridorsResults.Count; i++)
        {
            OvertakingCorridorResults corridors = handler.CorridorsResults[i];
            OvertakingCandidateData candidate = container!.GetCurrentOvertakingCandidateData(i);
            OpponentAvoidanceData opponent = candidate.OpponentAvoidanceData!;
            if (!corridors._canGoLeft && !corridors._canGoRight)
                continue;
            bool isExempt = IsExempt(opponent, isDefault);
            if (!isExempt && !IsGoodMoment(candidate, room))
                continue;
            if (opponent.NoseToTail < -AvoidanceSystem.VehicleLength)
                continue;
            float priority =
                StateSettings.GetTTCPriorityCurve(StateSettings.TtcPriorityCurve, opponent.TTC)
                + GetClosingPriority(opponent, isDefault)
                + GetEasePriority(candidate)
                + GetNetworkPriority(opponent);
            bool isIrresistible = isExempt || (!isDefault && priority >= RetryPriority);
            if (priority <= best || (!isIrresistible && WasJustTried(candidate)))
                continue;
            best = priority;
            chosen = candidate;
            way = corridors;
        }
        return true;
    }

    private void UpdateOvertakingSide(OvertakingCandidateData target, in OvertakingCorridorResults way) =>
        OvertakingHandler.UpdateOvertakingSide(
            target.OpponentAvoidanceData!,
            way._smallestLeftWidth,
            way._smallestRightWidth,
            OvertakingHandler.GetOvertakingMinWidth(StateSettings.OvertakingLateralCautionCoef)
        );

    /// <summary>
    /// Removes the cars that can no longer be overtaken, and chooses the best remaining car. Returns the priority; 0 if no car is left.
    /// </summary>
    private float ComputeOngoingOvertakingPriority(bool isDefault)
    {
        if (OvertakingHandler.OvertakingCandidatesDataContainer is not { } container)
            return 0f;
        float room = GetDistanceToBraking();
        float best = 0f;
        OvertakingCandidateData? chosen = null;
        for (int i = container.CurrentOvertakingCandidatesCount - 1; i >= 0; i--)
        {
            OvertakingCandidateData candidate = container.GetCurrentOvertakingCandidateData(i);
            OpponentAvoidanceData opponent = candidate.OpponentAvoidanceData!;
            float priority = 0f;
            if (opponent.IsValid)
            {
                TryEstimatePass(opponent, out StraightLineOvertakingData estimate);
                candidate.UpdateStraightLineOvertakingData(estimate);
                priority = GetOngoingPriority(opponent, isDefault);
            }
            if (priority == 0f || (!IsExempt(opponent, isDefault) && !IsPossibleBeforeBend(candidate, room)))
            {
                container.RemoveCandidate(i);
                continue;
            }
            priority += GetEasePriority(candidate);
            if (priority > best)
            {
                best = priority;
                chosen = candidate;
            }
        }
        OvertakingHandler.TryChangeOvertakingTarget(chosen, isOvertakingStarting: false);
        return container.CurrentOvertakingCandidatesCount == 0
            ? 0f
            : MathF.Max(StateSettings.MinOngoingOvertakingPriority, isDefault ? best : best + GetPriorityBonus());
    }

    /// <summary>Returns whether a car may be overtaken anywhere, because it is much slower or crawls.</summary>
    private bool IsExempt(OpponentAvoidanceData opponent, bool isDefault) =>
        opponent.RelativeLongitudinalVelocity < StateSettings.MinAvoidanceOvertakingDeltaSpeed
        || (!isDefault && opponent.RelativeLongitudinalVelocity < MaxSlowSpeed && opponent.Dynamics.LongitudinalVelocity < MaxSlowSpeed);

    /// <summary>
    /// Returns whether the driver can start to overtake: without hard steering or braking, and with enough room before the next tight bend.
    /// </summary>
    private bool IsGoodMoment(OvertakingCandidateData candidate, float room)
    {
        const float hardSteering = 0.5f;
        if (MathF.Abs(AiSteeringData.PathSteering) > hardSteering)
            return false;
        bool isBrakingHard =
            Dynamics.GetLocalVectorZ(Dynamics.Acceleration) < AiBehaviour.MaxBrakingDeceleration * StateSettings.MaxBrakingAccelerationCoef;
        if (isBrakingHard && (AiData.LongitudinalVelocity >= AiData.PathAnticipatedVelocity || AiData.IsBrakingBeforeCurve))
            return false;
        return IsPossibleBeforeBend(candidate, room);
    }

    /// <summary>Returns the metres until the car has to brake for a tight bend.</summary>
    private float GetDistanceToBraking() =>
        PathFinder.GetNextValidBrakingPoint(
            StateSettings.DangerousBrakingPointMaxCurvatureRadius,
            out RacePathBrakingPoint? point,
            out float distance
        )
            ? distance - GetBrakingDistanceToBrakingPoint(AiData.LongitudinalVelocity, point!)
            : float.MaxValue;

    private bool IsPossibleBeforeBend(OvertakingCandidateData candidate, float room)
    {
        if (room == float.MaxValue)
            return true;
        if (candidate.HasEstimate)
            return candidate.StraightLineOvertakingData._requiredDistance <= room;
        OpponentAvoidanceData opponent = candidate.OpponentAvoidanceData!;
        return AiData.LongitudinalVelocity
                * EstimateTimeToCrossDistance(opponent.CLR, opponent.NoseToTail + StateSettings.StraightLineOvertakingDistance)
            <= room;
    }

    private bool WasJustTried(OvertakingCandidateData candidate) =>
        OvertakingHandler.PreviousOvertakingOpponent == candidate
        && AiBehaviour.DynamicsTime - PreviousOvertakingEndTime < StateSettings.MinTimeBetweenOvertakings;

    private float GetOngoingPriority(OpponentAvoidanceData opponent, bool isDefault) =>
        MathF.Max(
            StateSettings.GetTTCPriorityCurve(
                StateSettings.TtcPriorityCurve,
                isDefault ? opponent.TimeToOvertake : MathF.Min(opponent.TTC, opponent.TimeToOvertake)
            ),
            StateSettings.GetOnGoingSiPriorityCurve(StateSettings.SiTimeOngoingPriorityCurve, opponent.SiTime)
        )
        + MathF.Max(0f, GetClosingPriority(opponent, isDefault))
        + GetNetworkPriority(opponent);

    private float GetClosingPriority(OpponentAvoidanceData opponent, bool isDefault)
    {
        float priority = StateSettings.GetCLRPriorityCurve(StateSettings.ClrPriorityCurve, opponent.CLR);
        return !isDefault && opponent.Dynamics.LongitudinalVelocity < MaxSlowSpeed
            ? MathF.Max(priority, StateSettings.ClrPriorityCoef)
            : priority;
    }

    /// <summary>Returns a bonus for overtaking that takes little time.</summary>
    private float GetEasePriority(OvertakingCandidateData candidate) =>
        !candidate.HasEstimate || candidate.OpponentAvoidanceData!.NoseToTail < 0f
            ? 0f
            : MathF.Max(0f, StateSettings.MaxRequiredTimeForPriorityBonus - candidate.StraightLineOvertakingData._requiredTime)
                * StateSettings.RequiredTimePriorityBonusCoef;

    /// <summary>Returns a bonus for overtaking a car that slows down to match its position in another player's game.</summary>
    private float GetNetworkPriority(OpponentAvoidanceData opponent)
    {
        Vector2 range = StateSettings.NetworkVelocityModifierPriorityRange;
        return
            opponent.AiBehaviour is { } behaviour && behaviour.TryGetNetworkSynchronizationVelocityCoef(out float modifier) && modifier < 0f
            ? Maths.Lerp(range.X, range.Y, -modifier)
            : 0f;
    }
}
