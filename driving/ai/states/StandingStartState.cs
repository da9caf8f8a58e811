/*
 * Gives the state its configured ActiveStatePriority as long as the race has no rolling start,
 * DynamicsTime is at most MaxStartTime and the AI controls the car, and 0 otherwise; both
 * arguments are ignored.
 */
using Zorvik.Ai.Settings;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Drives the car off the grid in a standing start.</summary>
public abstract class StandingStartState<T>(IAiBehaviour aiBehaviour, T stateSettings, int stateId)
    : DrivingState<T>(aiBehaviour, stateSettings, stateId)
    where T : StandingStartStateSettings
{
    public override float UpdatePriorityCoef(bool isActive, bool forceUpdate)
    {
        float priority =
            !AiBehaviour.IsRollingStartRace && AiBehaviour.DynamicsTime <= StateSettings.MaxStartTime && AiBehaviour.IsControlledByAi
                ? StateSettings.ActiveStatePriority
                : 0f;
        if (IAiManager.DebugAI)
            _lastPriorityCoef = priority;
        return priority;
    }
}
