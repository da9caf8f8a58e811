/*
 * Computes the priority with which a driver begins or continues to overtake.
 * GetOvertakingPriorityCoef is the entry: it recomputes a cached value once the update period has
 * passed, and answers from the cache in between. For an inactive state, the candidates are
 * filtered and scored, and the best one goes to OvertakingHandler as target, together with the
 * side. For an active state, the remaining candidates are scored again and those that no longer
 * qualify are removed. Both paths share the bend limit and the scoring helpers, and both can
 * change the handler, so asking for a priority has side effects.
 */
namespace Zorvik.Ai;

/// <summary>How much a driver wants to pass: first whether it is worth beginning, then whether it is worth finishing.</summary>
public abstract partial class OvertakingState<T>
{
    /// <summary>So good a chance is taken even when the same car was tried just before.</summary>
    private const float Irresistible = 90f;

    /// <summary>In m/s: slower cars are passed in any case.</summary>
    private const float Slow = 10f;

    /// <summary>Without what an active state gets.</summary>
    private float _lastComputedPriorityCoef;

    /// <summary>
    /// During the start of the race, a driver qualifies only if he has just started slowing down.
    /// </summary>
    protected bool CanComputeOvertakingPriorityCoef(float time) =>
        !IsFaked && AiBehaviour.IsControlledByAi && (AiData.HasJustStartedSlowingDown || !IsInStartRaceContext(time));

    /// <summary>What the car has left for it.</summary>
    protected virtual float GetPriorityBonus() => 0f;

    /// <summary>
    /// forceUpdate skips the permission test but not the period: with a period of 0.5 s and an
    /// update at 10.0, a forced call at 10.3 still gets the cached value.
    /// </summary>
    protected float GetOvertakingPriorityCoef(float time, bool isActive, bool forceUpdate)
    {
        if (!forceUpdate && !CanComputeOvertakingPriorityCoef(time)) return 0f;
        if (time < _previousPriorityUpdateTime)
        {
            // The clock has gone back. Without this, the cache and the wait after the last attempt
            // would last until the clock caught up. A negative end time is left as it is.
            _previousPriorityUpdateTime = time;
            if (PreviousOvertakingEndTime >= 0f) PreviousOvertakingEndTime = time;
        }
        if (time - _previousPriorityUpdateTime >= StateSettings.OvertakingPriorityUpdatePeriod)
        {
            _previousPriorityUpdateTime = time;
            _lastComputedPriorityCoef = ComputeOvertakingPriorityCoef(isActive);
        }
        else if (!isActive && (OvertakingHandler.OvertakingCandidatesDataContainer is { CurrentOvertakingCandidatesCount: 0 }
            || OvertakingHandler.CurrentOvertakingTarget?.OpponentAvoidanceData is { TimeToOvertake: float.MaxValue }))
        {
            // The cached value may stem from a chance that has since gone, so an inactive state
            // gets 0 until the next computation. The cache itself isn't cleared.
            return 0f;
        }
        // The bonus is added outside the cache, so a change between active and inactive counts at
        // once, even between two computations.
        return _lastComputedPriorityCoef + (isActive ? StateSettings.ActiveStatePriority : 0f);
    }

    protected float ComputeOvertakingPriorityCoef(bool isActive) =>
        isActive ? ComputeOngoingOvertakingPriority() : ComputeConsideredOvertakingPriority();

    /// <summary>Chooses the best car to pass, and the side. 0 without any.</summary>
    private float ComputeConsideredOvertakingPriority()
    {
        OvertakingHandler handler = OvertakingHandler;
        // The race may have begun before it knew its cars.
        if (handler.OvertakingCandidatesDataContainer is null) handler.Reset();
        OvertakingCandidatesDataContainer? container = handler.OvertakingCandidatesDataContainer;
        float minWidth = handler.GetOvertakingMinWidth(StateSettings.OvertakingLateralCautionCoef);
        // The path search returns left before right, but the corridor call takes right before
        // left. All four values are floats, so the compiler wouldn't notice a swap.
        if (!GetOvertakingCandidates(StateSettings.MinTtcToStartOvertake, container)
            || !AvoidanceSystem.FindClearPathForOvertaking(AvoidanceSystem.VehicleWidth, StateSettings.MaxOvertakingCorridorAvoidance,
                out float left, out float leftOffset, out float right, out float rightOffset)
            || !handler.ComputeDistancesToCheck(StateSettings.TimeToCheckAhead)
            || !handler.GetAvailableOvertakingCorridors(right, rightOffset, left, leftOffset, minWidth)) return 0f;
        float room = GetRoomBeforeBend();
        float best = 0f;
        OvertakingCandidateData? chosen = null;
        OvertakingCorridorResults way = OvertakingCorridorResults.Null;
        for (int i = 0; i < handler.CorridorsResults.Count; i++)
        {
            // Result i belongs to candidate i, so the candidate list must keep its order until the
            // loop ends.
            OvertakingCorridorResults corridors = handler.CorridorsResults[i];
            OvertakingCandidateData candidate = container!.GetCurrentOvertakingCandidateData(i);
            OpponentAvoidanceData opponent = candidate.OpponentAvoidanceData!;
            if (!corridors._canGoLeft && !corridors._canGoRight) continue;
            bool isExempt = IsExempt(opponent);
            if (!isExempt && !IsGoodMoment(candidate, room)) continue;
            // With a car length of 4.5 m, a NoseToTail of -5 rules the car out, while -4 still
            // lets it compete.
            if (opponent.NoseToTail < -AvoidanceSystem.VehicleLength) continue;
            float priority = StateSettings.GetTTCPriorityCurve(StateSettings.TtcPriorityCurve, opponent.TTC) + GetClosingPriority(opponent)
                + GetEasePriority(candidate) + GetNetworkPriority(opponent);
            // Since best starts at 0, only a positive score can win, and the first of two equal
            // scores is kept. A car tried just before is skipped at 89 but allowed at 90; an
            // exempt car needn't wait.
            if (priority <= best || (!isExempt && priority < Irresistible && WasJustTried(candidate))) continue;
            (best, chosen, way) = (priority, candidate, corridors);
        }
        if (chosen is null) return 0f;
        handler.TryChangeOvertakingTarget(chosen, isOvertakingStarting: true);
        handler.UpdateOvertakingSide(chosen.OpponentAvoidanceData!, way._smallestLeftWidth, way._smallestRightWidth, minWidth);
        return best + GetPriorityBonus();
    }

    /// <summary>Drops the cars that can't be passed any more. 0 when none is left.</summary>
    private float ComputeOngoingOvertakingPriority()
    {
        if (OvertakingHandler.OvertakingCandidatesDataContainer is not { } container) return 0f;
        float room = GetRoomBeforeBend(), best = 0f;
        OvertakingCandidateData? chosen = null;
        // Runs backwards so that removing entry i doesn't disturb the entries still to be visited.
        for (int i = container.CurrentOvertakingCandidatesCount - 1; i >= 0; i--)
        {
            OvertakingCandidateData candidate = container.GetCurrentOvertakingCandidateData(i);
            OpponentAvoidanceData opponent = candidate.OpponentAvoidanceData!;
            float priority = 0f;
            if (opponent.IsValid)
            {
                TryEstimatePass(opponent, out StraightLineOvertakingData estimate);
                // Stored before the bend test and the ease bonus, because both read the estimate
                // from the candidate.
                candidate.UpdateStraightLineOvertakingData(estimate);
                priority = GetOngoingPriority(opponent);
            }
            if (priority == 0f || (!IsExempt(opponent) && !IsPossibleBeforeBend(candidate, room)))
            {
                container.RemoveCandidate(i);
                continue;
            }
            priority += GetEasePriority(candidate);
            if (priority > best) (best, chosen) = (priority, candidate);
        }
        // When no candidate scores above 0, the handler gets null as its target. As long as
        // candidates remain, the result has a lower limit: with a minimum of 20, a best score of
        // 12 and no bonus still give 20.
        OvertakingHandler.TryChangeOvertakingTarget(chosen, isOvertakingStarting: false);
        return container.CurrentOvertakingCandidatesCount == 0
            ? 0f : MathF.Max(StateSettings.MinOngoingOvertakingPriority, best + GetPriorityBonus());
    }

    /// <summary>Much slower, or almost standing: that is no race.</summary>
    private bool IsExempt(OpponentAvoidanceData opponent) =>
        opponent.RelativeLongitudinalVelocity < StateSettings.MinAvoidanceOvertakingDeltaSpeed
        || (opponent.RelativeLongitudinalVelocity < Slow && opponent.Dynamics.LongitudinalVelocity < Slow);

    /// <summary>The car hardly steers or brakes, and gets past before the next bend.</summary>
    private bool IsGoodMoment(OvertakingCandidateData candidate, float room)
    {
        const float hardSteering = 0.5f;
        if (MathF.Abs(AiSteeringData.PathSteering) > hardSteering) return false;
        // With a limit of -10 and a coefficient of 0.5, an acceleration of -6 counts as hard
        // braking and -4 doesn't.
        bool isBrakingHard = Dynamics.GetLocalVectorZ(Dynamics.Acceleration)
            < AiBehaviour.MaxBrakingDeceleration * StateSettings.MaxBrakingAccelerationCoef;
        // Hard braking is accepted while the car is slower than the path's anticipated speed and
        // isn't braking for a curve.
        if (isBrakingHard && (AiData.LongitudinalVelocity >= AiData.PathAnticipatedVelocity || AiData.IsBrakingBeforeCurve)) return false;
        return IsPossibleBeforeBend(candidate, room);
    }

    /// <summary>Metres until the car has to brake for a tight bend.</summary>
    private float GetRoomBeforeBend() => PathFinder.GetNextValidBrakingPoint(
        StateSettings.DangerousBrakingPointMaxCurvatureRadius, out RacePathBrakingPoint? point, out float distance)
        ? distance - GetBrakingDistanceToBrakingPoint(AiData.LongitudinalVelocity, point!) : float.MaxValue;

    private bool IsPossibleBeforeBend(OvertakingCandidateData candidate, float room)
    {
        // float.MaxValue means that no braking point was found. Otherwise the room can even be
        // negative, when the braking distance exceeds what is left.
        if (room == float.MaxValue) return true;
        if (candidate.HasEstimate) return candidate.StraightLineOvertakingData._requiredDistance <= room;
        OpponentAvoidanceData opponent = candidate.OpponentAvoidanceData!;
        // Without an estimate, the distance is the car's own speed times the time to pass: 40 m/s
        // for 3 s needs 120 m, so 100 m of room isn't enough.
        return AiData.LongitudinalVelocity * EstimateTimeToCrossDistance(
            opponent.CLR, opponent.NoseToTail + StateSettings.StraightLineOvertakingDistance) <= room;
    }

    /// <summary>
    /// With a minimum of 5 s, an attempt that ended at 60 blocks the same candidate until 65.
    /// </summary>
    private bool WasJustTried(OvertakingCandidateData candidate) => OvertakingHandler.PreviousOvertakingOpponent == candidate
        && AiBehaviour.DynamicsTime - PreviousOvertakingEndTime < StateSettings.MinTimeBetweenOvertakings;

    /// <summary>
    /// Takes the stronger of the two curves rather than their sum. A negative closing priority is
    /// cut to 0 here, whereas it lowers the score of a pass that is only being considered.
    /// </summary>
    private float GetOngoingPriority(OpponentAvoidanceData opponent) =>
        MathF.Max(
            StateSettings.GetTTCPriorityCurve(StateSettings.TtcPriorityCurve, MathF.Min(opponent.TTC, opponent.TimeToOvertake)),
            StateSettings.GetOnGoingSiPriorityCurve(StateSettings.SiTimeOngoingPriorityCurve, opponent.SiTime))
        + MathF.Max(0f, GetClosingPriority(opponent)) + GetNetworkPriority(opponent);

    private float GetClosingPriority(OpponentAvoidanceData opponent)
    {
        float priority = StateSettings.GetCLRPriorityCurve(StateSettings.ClrPriorityCurve, opponent.CLR);
        // Against a car below 10 m/s, the curve's value can only be raised, to at least
        // ClrPriorityCoef.
        return opponent.Dynamics.LongitudinalVelocity < Slow ? MathF.Max(priority, StateSettings.ClrPriorityCoef) : priority;
    }

    /// <summary>For passes that take little time.</summary>
    private float GetEasePriority(OvertakingCandidateData candidate) =>
        !candidate.HasEstimate || candidate.OpponentAvoidanceData!.NoseToTail < 0f ? 0f
            : MathF.Max(0f, StateSettings.MaxRequiredTimeForPriorityBonus - candidate.StraightLineOvertakingData._requiredTime)
                * StateSettings.RequiredTimePriorityBonusCoef;

    /// <summary>For cars that wait for where another game has them.</summary>
    private float GetNetworkPriority(OpponentAvoidanceData opponent)
    {
        // Only a negative modifier earns a bonus: -0.5 with a range from 0 to 20 gives 10.
        Vector2 range = StateSettings.NetworkVelocityModifierPriorityRange;
        return opponent.AiBehaviour is { } behaviour && behaviour.TryGetNetworkSynchronizationVelocityCoef(out float modifier)
            && modifier < 0f ? Maths.Lerp(range.X, range.Y, -modifier) : 0f;
    }
}
