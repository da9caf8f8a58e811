using System.Globalization;
using Zorvik.Vehicle;

namespace Zorvik.Ai;

/// <summary>Something that a driver decided.</summary>
public abstract class IAiDebugHistoryEvent
{
    /// <summary>In seconds of the driver's clock.</summary>
    public float EventTime { get; private set; }

    public void Init(float eventTime) => EventTime = eventTime;
}

public sealed class FSMStateChangedEvent : IAiDebugHistoryEvent
{
    public int FromStateId { get; private set; }
    public int ToStateId { get; private set; }
    public float FromPriorityCoef { get; private set; }
    public float ToPriorityCoef { get; private set; }
    public Type? FromStateType { get; private set; }
    public Type? ToStateType { get; private set; }

    public void Init(float eventTime, int fromState, float fromPriority, Type fromStateType, int toState, float toPriority, Type toStateType)
    {
        Init(eventTime);
        (FromStateId, FromPriorityCoef, FromStateType) = (fromState, fromPriority, fromStateType);
        (ToStateId, ToPriorityCoef, ToStateType) = (toState, toPriority, toStateType);
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $"{FromStateType?.Name}({FromStateId}) -priority : {FromPriorityCoef} => {ToStateType?.Name}({ToStateId}) -priority : {ToPriorityCoef}");
}

public sealed class OvertakingStartDataEvent : IAiDebugHistoryEvent
{
    /// <summary>None when the driver finds nobody to pass.</summary>
    public OpponentAvoidanceData? BestCandidate { get; private set; }
    public OvertakingCandidatesDataContainer? OvertakingCandidatesContainer { get; private set; }
    public string Name { get; private set; } = "";

    public void Init(float eventTime, OpponentAvoidanceData? bestCandidate, OvertakingCandidatesDataContainer? container, string name)
    {
        Init(eventTime);
        (BestCandidate, OvertakingCandidatesContainer, Name) = (bestCandidate, container, name);
    }

    public override string ToString() => BestCandidate is not { } best ? "No overtaking candidate" : string.Create(CultureInfo.InvariantCulture,
        $"TTC : {best.TTC} / Clr : {best.CLR} / Best candidate : {Name} /Candidates count : {OvertakingCandidatesContainer?.CurrentOvertakingCandidatesCount}");
}

public sealed class OvertakingCancelledEvent : IAiDebugHistoryEvent
{
    public CancellationReason CancellationReason { get; private set; }

    public void Init(float eventTime, CancellationReason reason)
    {
        Init(eventTime);
        CancellationReason = reason;
    }

    public override string ToString() => $"Overtaking Cancelled : {CancellationReason}";
}

public sealed class PathGeneratedEvent : IAiDebugHistoryEvent
{
    public override string ToString() => "Path Generated";
}

public sealed class DynamicsSimulationModeChangedEvent : IAiDebugHistoryEvent
{
    public DynamicsSimulationMode SimulationMode { get; private set; } = DynamicsSimulationMode.Count;

    public void Init(float eventTime, DynamicsSimulationMode mode)
    {
        Init(eventTime);
        SimulationMode = mode;
    }

    public override string ToString() => $"SimulationMode => {SimulationMode}";
}
