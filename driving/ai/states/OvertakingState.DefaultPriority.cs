/*
 * Rates overtaking with the simpler variant of the shared candidate search, which leaves out
 * GetPriorityBonus. The rating is renewed once per update period and kept in
 * _lastComputedPriorityCoef, which both sets of rules share.
 */
namespace Zorvik.Ai;

/// <summary>The default rules for the priority of overtaking. <see cref="GetOvertakingPriorityCoef"/> has more complex rules.</summary>
public abstract partial class OvertakingState<T>
{
    protected float GetDefaultOvertakingPriorityCoef(float time, bool isActive)
    {
        if (!CanComputeOvertakingPriorityCoef(time))
            return 0f;
        if (TryStartPriorityUpdate(time))
            _lastComputedPriorityCoef = ComputeDefaultOvertakingPriorityCoef(isActive);
        // The bonus is added to the result and not stored, so it can't pile up: a stored 40 with a
        // bonus of 10 gives 50 on each call.
        return _lastComputedPriorityCoef + (isActive ? StateSettings.ActiveStatePriority : 0f);
    }

    protected float ComputeDefaultOvertakingPriorityCoef(bool isActive)
    {
        // When no target is found, the caller stores the returned 0 over the field, which may
        // already hold the best candidate's priority.
        if (isActive)
            ComputeDefaultOngoingOvertakingPriority();
        else if (!ComputeDefaultConsideredOvertakingPriority())
            return 0f;
        return _lastComputedPriorityCoef;
    }

    /// <summary>Chooses the car to overtake. Returns false if there is no car to overtake, or no room.</summary>
    protected bool ComputeDefaultConsideredOvertakingPriority()
    {
        _lastComputedPriorityCoef = 0f;
        if (!TryFindBestCandidate(isDefault: true, out float best, out OvertakingCandidateData? chosen, out OvertakingCorridorResults way))
            return false;
        _lastComputedPriorityCoef = best;
        // The search can succeed without a choice. The priority is then 0, and an earlier target
        // may remain, so the target is read again below.
        if (chosen is not null)
            OvertakingHandler.TryChangeOvertakingTarget(chosen, isOvertakingStarting: true);
        if (OvertakingHandler.CurrentOvertakingTarget is not { OpponentAvoidanceData: not null } target)
            return false;
        UpdateOvertakingSide(target, way);
        return true;
    }

    protected void ComputeDefaultOngoingOvertakingPriority() =>
        _lastComputedPriorityCoef = ComputeOngoingOvertakingPriority(isDefault: true);
}
