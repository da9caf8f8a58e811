/*
 * Turns moments in a driver's decision making into timestamped events in one bounded history. Each
 * Add method takes an empty event of its type from the history, fills it with the driver's clock
 * and its arguments, and then adds it. The history is null until Init has run and again after
 * Delete, and an Add call then records nothing.
 */
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>A driver's recent decisions. Only recorded with <see cref="IAiManager.DebugAI"/>.</summary>
public sealed class AiDebugData(IStatesAiBehaviour aiBehaviour)
{
    /// <summary>
    /// Once 64 events are held, the next one replaces the oldest, which goes back to the pool of
    /// its type.
    /// </summary>
    private const int MaxEvents = 64;
    /// <summary>
    /// Starting capacity of each type's pool, not a limit, as the stack behind it grows.
    /// </summary>
    private const int PoolSize = 32;

    /// <summary>The driver's decisions, in order; null before the race is initialised.</summary>
    public AiDebugHistory? History { get; private set; }

    public void OnRaceIntialization() => Init();

    public void OnRetry() => Init();

    public void Init()
    {
        if (History is not null)
        {
            // Keeps the same history object, its listener and its pooled events, so a reference to
            // it stays usable after a retry.
            History.Clear();
            return;
        }
        History = new AiDebugHistory();
        History.Init(MaxEvents, PoolSize);
    }

    public void AddFsmStateChangedEvent(
        int fromState,
        float fromPriority,
        Type fromStateType,
        int toState,
        float toPriority,
        Type toStateType
    )
    {
        if (History?.GetEmptyHistoryEvent<FSMStateChangedEvent>() is not { } change)
            return;
        // Filled before it is added, because AddEvent hands the event to the listener at once and
        // a reused event still holds its old values.
        change.Init(aiBehaviour.DynamicsTime, fromState, fromPriority, fromStateType, toState, toPriority, toStateType);
        History.AddEvent(change);
    }

    public void AddOvertakingStartData(OpponentAvoidanceData? bestCandidate, string name, OvertakingCandidatesDataContainer? container)
    {
        if (History?.GetEmptyHistoryEvent<OvertakingStartDataEvent>() is not { } start)
            return;
        start.Init(aiBehaviour.DynamicsTime, bestCandidate, container, name);
        History.AddEvent(start);
    }

    public void AddOvertakingCancelledEvent(CancellationReason reason)
    {
        if (History?.GetEmptyHistoryEvent<OvertakingCancelledEvent>() is not { } cancellation)
            return;
        cancellation.Init(aiBehaviour.DynamicsTime, reason);
        History.AddEvent(cancellation);
    }

    public void AddPathGeneratedChangedEvent()
    {
        if (History?.GetEmptyHistoryEvent<PathGeneratedEvent>() is not { } path)
            return;
        path.Init(aiBehaviour.DynamicsTime);
        History.AddEvent(path);
    }

    public void AddDynamicsSimulationModeChangedEvent(DynamicsSimulationMode mode)
    {
        if (History?.GetEmptyHistoryEvent<DynamicsSimulationModeChangedEvent>() is not { } change)
            return;
        change.Init(aiBehaviour.DynamicsTime, mode);
        History.AddEvent(change);
    }

    public void Delete()
    {
        History?.Delete();
        History = null;
    }
}
